using model.resident;

namespace ecs;

/// <summary>Weddings. Who is married knows the partner's id; there's no other list.</summary>
public sealed partial class MarriageSystem(World world) : BaseSystem(world)
{
    public static bool CanMarry(Couple couple) =>
        couple.FriendlyRate > 0
        && couple.Resident1.IsAlive() && couple.Resident2.IsAlive()
        && couple.Resident1.human.gender != couple.Resident2.human.gender
        && !IsMarried(couple.Resident1) && !IsMarried(couple.Resident2)
        && !FamilySystem.IsChild(couple.Resident1) && !FamilySystem.IsChild(couple.Resident2);

    /// <summary>A widow stays married.</summary>
    public static bool IsMarried(Entity resident) => resident.ai.bl.ContainsKey(BKL.MARRIAGE_PARTNER_ENTITY_ID);

    /// <summary>Makes the couple as close as two can be without being married. As a family they can then grow closer still.</summary>
    public static void Marry(Couple couple)
    {
        if (!CanMarry(couple)) return;
        CoupleSystem.SetFriendlyValueToMax(couple);
        SetPartner(couple.Resident1!, couple.Resident2!);
        SetPartner(couple.Resident2!, couple.Resident1!);
        apdat_.save.ints![AppData.SAVEI_MARRIAGES_TOTAL_NUM]++;
        couple.Resident1!.world.Send(EventType.Married, new MarriedEventArgs(couple));
    }

    /// <summary>The closer the two are, the cheaper.</summary>
    /// <param name="closer">For the price after a date: by how many percent their friendliness would be higher than it is.</param>
    public static int CalcMarriageDiaCost(Couple couple, int closer = 0)
    {
        int rate = Math.Clamp(couple.FriendlyRate + closer, 0, 100);
        return apdat_.DiscountCoinCost(Define.MARRIAGE_BASE_DIA_COST + Define.MARRIAGE_EXTRA_DIA_COST_PER_1_PERCENT * (100 - rate));
    }

    internal static void SetPartner(Entity resident, Entity partner) => resident.ai.bl[BKL.MARRIAGE_PARTNER_ENTITY_ID] = partner.id;
}
