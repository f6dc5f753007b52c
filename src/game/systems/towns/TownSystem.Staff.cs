namespace ecs;

// The places that facilities have for those who work there.
public sealed partial class TownSystem
{
    /// <summary>What keeps somebody from working in a building. Null when nothing does.</summary>
    internal static string? FindStaffHindrance(Entity facility, Entity human)
    {
        if (facility.facility.data.Check(FacilityData.FLAG_RESEARCHABLE))
            return human.skill?.HasSkillTypeOf(SkillData.TYPE_RESEARCH) != true ? NameJob(JobData.FindGroupWith(SkillData.TYPE_RESEARCH))
                : human.human.Check(HumanComponent.FLAG_SURVEY) ? Occupation.FindErrand(human)
                : human.resident.houseData?.category == HouseData.CATEGORY_RESEARCH ? "すでに家があります"
                : human.world.GetEntity(human.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)) != null
                || ResearchSystem.SearchAvailableLabAtHomeOf(human) != null ? "Has work" : null;
        int category = facility.mapChip.data.category;
        return category switch
        {
            MapChipData.CATEGORY_TOWER when human.human.jobGroup?.Check(JobGroupData.FLAG_CAN_SET_LOOKOUT) != true =>
                NameJob(Data.jobGroupData[JobGroupData.GUARDS]),
            MapChipData.CATEGORY_MINE when human.skill?.HasSkillTypeOf(SkillData.TYPE_MINING) == false => NameJob(JobData.FindGroupWith(SkillData.TYPE_MINING)),
            MapChipData.CATEGORY_MINE when human.world.GetEntity(human.human.staffId)?.mapChip?.data.category == category => "Has work",
            _ => GetDuty(category) is not 0 and var duty ? StateTable.FindHindrance(human, duty) : "Wrong job",
        };
    }

    /// <summary>Says which group of jobs the work is for.</summary>
    private static string NameJob(JobGroupData? group) => group == null ? "Wrong job" : Language.LT("A job for <0>", group.name);

    public static void AttachStaff(Entity? facility, Entity? human, int index)
    {
        if (facility.IsNullOrDestroyed())
        {
            if (human?.human != null && index >= 0) human.human.staffId = -1;
            return;
        }
        Entity?[] staffs = facility.facility.staffs;
        if ((uint)index >= (uint)staffs.Length) return;
        if (human.IsNullOrDestroyed())
        {
            staffs[index] = null;
            return;
        }
        if (staffs[index] == human) return;
        if (staffs[index].IsAlive()) DetachStaff(facility, index);
        int category = facility.mapChip.data.category, duty = GetDuty(category);
        // Nobody has two posts: each would call them back from the other for ever.
        if (duty != 0 || category == MapChipData.CATEGORY_LAB)
            foreach (Entity post in facility.world.GetSubSet(ComponentType.Facility).entities)
                if (post != facility && post.hasMapChip && GetDuty(post.mapChip.data.category) != 0) DetachStaff(post, human);
        staffs[index] = human;
        human.human.staffId = facility.id;
        human.human.assignedXi = facility.cell.xi;
        human.human.assignedYi = facility.cell.yi;
        if (category == MapChipData.CATEGORY_LAB) human.ai.bl[BKL.LAB_ENTITY_ID] = facility.id;
        if (duty == 0) return;
        human.ai.priorityState = duty;
        // Who explores comes home for it, and their flag would stand for nobody.
        human.world.GetSystem<DispatchSystem>().RemoveExplorer(human);
        if (human.ai.state != HumanComponent.STATE_DOWN) human.ai.AddCommandState(duty, 0);
        if (category == MapChipData.CATEGORY_TOWER) human.human.FlagOn(HumanComponent.FLAG_LOOKOUT);
    }

    public static void DetachStaff(Entity? facility, int index)
    {
        // A pasture that was taken away is only ground now.
        if (facility is not { isDestroyed: false, hasFacility: true } || (uint)index >= (uint)facility.facility.staffs.Length
            || facility.facility.staffs[index] is not { isDestroyed: false } staff)
            return;
        facility.facility.staffs[index] = null;
        if (!staff.hasHuman) return;
        bool isOut = staff.human.Check(AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH);
        // Nobody is appointed to a bed or a bench. Whoever is out, or has a post elsewhere, goes on with that when it comes down.
        if (!facility.facility.data.Check(FacilityData.FLAG_ASSIGNABLE) && staff.human.staffId != facility.id && (staff.human.staffId != -1 || isOut))
            return;
        // Whoever has another post besides the laboratory keeps it when they lose the laboratory.
        if (facility.mapChip.data.category == MapChipData.CATEGORY_LAB && staff.human.staffId != facility.id && staff.human.staffId != -1)
        {
            staff.ai.bl.Remove(BKL.LAB_ENTITY_ID);
            return;
        }
        staff.human.staffId = -1;
        // Who is out with a party, exploring or on a date stays there: it's only their post that they lose.
        if (!isOut)
        {
            staff.ai.priorityState = AIComponent.NoState;
            if (staff.ai.state is not (HumanComponent.STATE_SLEEP or HumanComponent.STATE_DOWN))
                staff.ai.AddCommandState(HumanComponent.STATE_WANDER, 0);
        }
        // Else they would go back to it after a fight.
        else if (staff.ai.bi.Get(BKI.PRIORITY_STATE_BACK_UP, 0) == GetDuty(facility.mapChip.data.category)) staff.ai.bi.Remove(BKI.PRIORITY_STATE_BACK_UP);
        if (facility.mapChip.data.category == MapChipData.CATEGORY_TOWER)
            staff.human.FlagOff(HumanComponent.FLAG_LOOKOUT);
        else if (facility.facility.data.Check(FacilityData.FLAG_RESEARCHABLE)) staff.ai.bl.Remove(BKL.LAB_ENTITY_ID);
    }

    public static void DetachStaff(Entity? facility, Entity human) => DetachStaff(facility, GetStaffIndex(facility, human));

    public static void DetachAllStaffs(Entity facility)
    {
        for (int i = 0; i < facility.facility.staffs.Length; i++) DetachStaff(facility, i);
    }

    public static int GetStaffIndex(Entity? facility, Entity human) => facility?.facility?.IndexOf(human) ?? -1;

    public static Entity? SearchStaff(World world, Entity? mapChip)
    {
        if (mapChip.IsAlive())
            foreach (Entity human in world.GetSubSet(ComponentType.Human))
                if (human.human.staffId == mapChip.id) return human;
        return null;
    }

    /// <summary>Brings back to their duty all whom something else has led away.</summary>
    private void RepairStaffs()
    {
        foreach (List<Entity> buildings in buildings_.Values)
            for (int i = 0; i < buildings.Count; i++)
                if (buildings[i] is { isDestroyed: false, hasFacility: true, hasMapChip: true } building)
                    RepairStaffs(building);
    }

    private static void RepairStaffs(Entity building)
    {
        FacilityComponent facility = building.facility;
        int category = building.mapChip.data.category;
        if (category is not (MapChipData.CATEGORY_TOWER or MapChipData.CATEGORY_CART_PARK))
        {
            if (facility.AnyStaff() && (facility.GetRecoveryRate(Param.HP) >= 1 || facility.GetRecoveryRate(Param.MP) >= 1
                || facility.GetRecoveryRate(Param.Energy) >= 1))
                DropLostGuest(facility);
            return;
        }
        int duty = GetDuty(category);
        for (int i = 0; i < facility.staffs.Length; i++)
        {
            if (facility.staffs[i] is not { isDestroyed: false, hasHuman: true } human || human.ai.priorityState == duty
                || human.human.Check(AISystem.FlagsAway))
                continue;
            DetachStaff(building, i);
            AttachStaff(building, human, i);
            Log.Info(human.human.name + " を " + building.mapChip.data.name + " に再設定");
        }
    }

    /// <summary>Frees a guest's place in a facility if the guest is gone or has turned to something else.</summary>
    private static void DropLostGuest(FacilityComponent facility)
    {
        Entity? guest = facility.GetFirstStaff();
        if (guest.IsNullOrDestroyed()) facility.UnassignAllStaffs();
        else if (guest.hasHuman && !IsGuest(guest.ai.state) && !IsGuest(guest.ai.nextState))
            facility.UnassignStaff(guest);
    }

    private static bool IsGuest(int state) => Occupation.Get(state)?.Uses == Occupation.Building.Guest;

    /// <summary>The state in which somebody does the work of a facility; 0 when there is none.</summary>
    private static int GetDuty(int category) => category switch
    {
        MapChipData.CATEGORY_TOWER => HumanComponent.STATE_LOOKOUT,
        MapChipData.CATEGORY_CART_PARK => HumanComponent.STATE_TRANSPORT,
        MapChipData.CATEGORY_MINE => HumanComponent.STATE_MINING,
        _ => 0,
    };
}
