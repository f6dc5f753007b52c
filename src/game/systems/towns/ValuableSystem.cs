using model.resident;

namespace ecs;

/// <summary>
/// Adds up what the owned valuables do, for each kind of effect. Most of the game reads the totals when it needs them; residents
/// and facilities carry some in their parameters, and get the difference when a stock changes.
/// </summary>
[NotSerialized]
public sealed partial class ValuableSystem : BaseSystem, IInitSystem, IUpdateSystem
{
    private const int Stale = -1;

    private static readonly IFilter buildings_ = Filter.And(ComponentType.MapChip, ComponentType.Facility, ComponentType.Parameter);

    private static int[] effectList_ = CreateStaleList();
    private static int[] oldEffects_ = new int[ValuableData.VALUABLE_TYPE_END];

    public ValuableSystem(World world) : base(world)
    {
        effectList_ = new int[ValuableData.VALUABLE_TYPE_END];
        oldEffects_ = new int[ValuableData.VALUABLE_TYPE_END];
    }

    /// <summary>Only now has the save been read, with how many of each curio the player has: so all totals are reckoned anew.</summary>
    public void Init(World world) => effectList_ = CreateStaleList();

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    /// <summary>What all curios of the player add to an effect. <paramref name="kind"/> is one of the types of <see cref="ValuableData"/>.</summary>
    public static int GetSpEffect(int kind)
    {
        if ((uint)kind >= (uint)effectList_.Length) return 0;
        if (effectList_[kind] == Stale) effectList_[kind] = TotalEffect(kind);
        return effectList_[kind];
    }

    /// <summary>The total of an effect before the player last got or lost a curio that has this effect.</summary>
    public static int GetOldSpEffect(int kind) => (uint)kind < (uint)oldEffects_.Length ? oldEffects_[kind] : 0;

    public static void ResetEffectList(int kind)
    {
        if ((uint)kind < (uint)effectList_.Length) effectList_[kind] = Stale;
    }

    public static void OnBeforeChangeValuableStock(int kind)
    {
        if ((uint)kind < (uint)oldEffects_.Length) oldEffects_[kind] = GetSpEffect(kind);
        ResetEffectList(kind);
    }

    public static void OnAfterChangedValuableStock(int kind)
    {
        int diff = GetSpEffect(kind) - GetOldSpEffect(kind);
        if (diff != 0) ApplyEffectDifferenceToTargets(kind, diff);
    }

    /// <summary>The player's own residents.</summary>
    public static IEnumerable<Entity> GetTargetResidents()
    {
        foreach (Entity resident in RealmSystem.GetResidents(Worlds.Instance.Main, includeFriend: true))
            if (!resident.hasOwnerPlayer) yield return resident;
        // Whoever waits in the relocation shop keeps the effects, too, and so do grown children who wait for a town.
        foreach (Entity resident in Worlds.Instance.Main.GetSystem<RelocationSystem>().relocators) yield return resident;
        foreach (Child child in Worlds.Instance.Main.GetSystem<FamilySystem>().EnumerateAllChildren())
            if (child is { State: Child.STATE_WAITING, Entity: { isDestroyed: false } grown }) yield return grown;
    }

    /// <summary>Gives a new resident the bonuses of all curios that the player owns already.</summary>
    public static void AddBonuses(ParamSet resident)
    {
        resident[Param.HP].AddMaxValue(GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_HP_UP));
        resident[Param.MP].AddMaxValue(GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_MP_UP));
        resident[Param.Energy].AddMaxValue(GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_ENERGY_UP));
        resident[Param.Attack].Add(GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP));
        resident[Param.Defense].Add(GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_DEFENSE_UP));
    }

    public static void ApplyResidentsParamValueUp(int paramId, int diff)
    {
        foreach (Entity resident in GetTargetResidents()) Param.Get(resident, paramId)?.Add(diff);
    }

    public static void ApplyResidentsParamMaxValueUp(int paramId, int diff)
    {
        foreach (Entity resident in GetTargetResidents()) Param.Get(resident, paramId)?.AddMaxValue(diff);
    }

    public static void ApplyEffectDifferenceToTargets(int kind, int diff)
    {
        switch (kind)
        {
            case ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_HP_UP:
                ApplyResidentsParamMaxValueUp(Param.HP, diff);
                break;
            case ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_MP_UP:
                ApplyResidentsParamMaxValueUp(Param.MP, diff);
                break;
            case ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_ENERGY_UP:
                ApplyResidentsParamMaxValueUp(Param.Energy, diff);
                break;
            case ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP:
                ApplyResidentsParamValueUp(Param.Attack, diff);
                break;
            case ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_DEFENSE_UP:
                ApplyResidentsParamValueUp(Param.Defense, diff);
                break;
            case ValuableData.VALUABLE_TYPE_ALL_FACILITIES_HP_UP:
                foreach (Entity building in Worlds.Instance.Main.GetSubSet(buildings_))
                    if (!building.facility.data.Check(FacilityData.FLAG_NO_VALUABLE_EFFECT))
                        Param.Get(building, Param.HP)?.AddMaxValue(diff);
                break;
        }
    }

    private static int TotalEffect(int kind)
    {
        int total = 0;
        foreach (ValuableData? row in Data.valuableData ?? [])
            if (row?.bonusType == kind) total += row.stock * row.GetBonusValue();
        return total;
    }

    private static int[] CreateStaleList()
    {
        int[] list = new int[ValuableData.VALUABLE_TYPE_END];
        Array.Fill(list, Stale);
        return list;
    }
}
