using model.resident;

namespace ecs;

// Links that a save or a move to another town has lost. Residents know their family's id, so most can be found again.
public sealed partial class FamilySystem
{
    private void RepairFamilies()
    {
        foreach (Family family in familyTable_.Values)
            if (family.Couple is { Resident1: null, Resident2: null }) LinkLostCouple(family);
        RebuildMissingFamilies();
        foreach (Family family in familyTable_.Values)
            if (family.Couple is { } couple)
            {
                FindLostPartner(family, couple.Resident1, ref couple.Resident2);
                FindLostPartner(family, couple.Resident2, ref couple.Resident1);
            }
        foreach (Entity resident in Residents.entities.Where(IsChild)) FindLostChild(resident);
        NameChildren();
    }

    private void LinkLostCouple(Family family)
    {
        Entity[] partners = [.. Residents.entities.Where(resident => !IsChild(resident) && GetFamilyId(resident) == family.Id)];
        if (partners.Length == 2) Relink(family, partners[0], partners[1]);
    }

    private void RebuildMissingFamilies()
    {
        Entity[] orphans = [.. Residents.entities.Where(resident =>
            resident.ai.bi.ContainsKey(BKI.FAMILY_ID) && SearchFamilyOfResident(resident) == null && !IsChild(resident))];
        foreach (Entity resident in orphans)
        {
            FamilyId id = GetFamilyId(resident);
            if (SearchFamily(id) != null || Array.Find(orphans, other => other != resident && GetFamilyId(other) == id) is not { } partner)
                continue;
            Couple couple = world_.GetSystem<CoupleSystem>().CreateCouple(resident, partner);
            AddFamily(CreateFamily(couple, id));
            CoupleSystem.IncreaseFriendlyValue(couple, CoupleSystem.MaxFriendlyValue);
            MarriageSystem.SetPartner(resident, partner);
            MarriageSystem.SetPartner(partner, resident);
            LogRepair($"{resident.human.name} x {partner.human.name} の家族情報を修復");
        }
    }

    private void FindLostPartner(Family family, Entity? left, ref Entity? lost)
    {
        if (left.IsNullOrDestroyed() || lost.IsAlive()) return;
        if (Residents.entities.FirstOrDefault(other => other != left && !IsChild(other) && GetFamilyId(other) == family.Id) is not { } found)
            return;
        lost = found;
        MarriageSystem.SetPartner(left, found);
        LogRepair($"{left.human.name} のパートナーに {found.human.name} を再設定");
    }

    private void NameChildren()
    {
        foreach (Family family in familyTable_.Values)
            foreach (Child? child in family.Children ?? [])
            {
                if (child == null || !string.IsNullOrEmpty(child.Name)) continue;
                child.Name = NameData.GenerateName(child.Gender);
                LogRepair("名無しの子供に命名 " + child.Name);
            }
    }

    /// <summary>For a resident who comes to a town: partners of whom one or both had moved away find each other again.</summary>
    public void FixCouple(Entity resident)
    {
        if (IsChild(resident)) FindLostChild(resident);
        // Children belong to the family, too: one who comes before the second parent isn't taken for a partner.
        if (IsChild(resident) || SearchFamilyOfResident(resident) is not { Couple: { Resident1: null } or { Resident2: null } } family) return;
        if (Residents.entities.FirstOrDefault(other => other != resident && !IsChild(other) && GetFamilyId(other) == family.Id) is { } partner)
            Relink(family, resident, partner);
    }

    /// <summary>Grown children who move to another town leave the realm until they arrive. From then on their parents know where they are.</summary>
    private void FindLostChild(Entity resident)
    {
        Child?[] children = SearchFamilyOfResident(resident)?.Children ?? [];
        if (Array.Exists(children, child => child?.Entity == resident)
            // Where two have gone, the name tells which of them this is.
            || children.Where(child => child?.State == Child.STATE_GONE).MaxBy(child => child!.Name == resident.human.name) is not { } lost) return;
        (lost.State, lost.AgeGroup, lost.Entity) = (Child.STATE_LIVE_IN_TOWN, Child.AGE_GROUP_ADULT, resident);
    }

    private static void Relink(Family family, Entity resident1, Entity resident2)
    {
        family.Couple!.Resident1 = resident1;
        family.Couple.Resident2 = resident2;
        MarriageSystem.SetPartner(resident1, resident2);
        MarriageSystem.SetPartner(resident2, resident1);
        LogRepair($"{(int)family.Id} のカップルを修復 ({resident1.human.name} x {resident2.human.name})");
    }

    private static void LogRepair(string text)
    {
        if (Config.DEBUG) Log.Info(text);
    }
}
