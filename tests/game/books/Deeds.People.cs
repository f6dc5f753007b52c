using model.resident;

namespace tests.books;

internal sealed partial class Deeds
{
    private Deed[] GetPeopleDeeds() =>
    [
        // Smiths who are called away leave their piece on the shelf. The house of an owner who leaves is cleared: its guests lose their home, and its Dozers
        // may go back into the wild.
        new("send to the moving office", Relocate, "home-", "post-", "goods-", "dozer-"),
        new("let somebody move to a town", Settle),
        new("make somebody a master", Master, "home-", "post-", "goods-", "dozer-", "married-"),
        new("dismiss", Dismiss, "home-", "post-", "goods-", "dozer-", "married-", "person-"),
        // What was put into a study is lost with its thinker.
        new("employ", Employ, "post", "material-", "goods-"),
        new("take off a post", () => Relieve(Books.IsPost), "post-"),
        new("take out of a laboratory", () => Relieve(Books.IsLab), "post-", "material-"),
        new("send on a date", Date),
        new("end a date", EndDate),
        new("marry", Marry, "married+"),
        new("bring up a child", RaiseChild, "child+", "person+", "skill+", "gear+"),
        new("change a skill", ChangeSkill),
        new("put on gear", ChangeGear),
        new("send a Dozer to the farm", SendToFarm),
        new("fetch a Dozer from the farm", FetchFromFarm),
        new("wound", Wound, "goods-"),
    ];

    private static RelocationSystem Office => Get<RelocationSystem>();
    private static IEnumerable<Entity> Towns => Get<TownSystem>().townsCache;
    private static IEnumerable<Entity> Workplaces => Buildings.Where(e => e.facility.belongTown.IsAlive() && (Books.IsPost(e) || Books.IsLab(e)));

    /// <summary>Who is stopped there puts down what they carry, and what finds no room is gone.</summary>
    private static bool IsAtStore(Entity e) => MapSystem.GetMapChipBuild(World.map, e.cell.xi, e.cell.yi)?.mapChip.data.category
        is MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_TOWNHALL_BOUNDARY or MapChipData.CATEGORY_MATERIAL_PLACE;

    /// <summary>What may matter about somebody. The dice choose among these first, as few are in the middle of something.</summary>
    private static readonly Func<Entity, object>[] traits_ =
    [
        e => e.ai.state,
        e => e.human.flag & (AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH),
        e => e.hasModifyAnimation || e.hasInvisible,
        e => e.ai.bi.ContainsKey(BKI.FAMILY_ID),
        e => MarriageSystem.IsMarried(e),
        e => Get<ResearchSystem>().IsAttached(e),
    ];

    private Entity? AnyPerson(IEnumerable<Entity> all) => Any(all.GroupBy(traits_[dice_.Next(traits_.Length)])) is { } alike ? Any(alike) : null;

    private Entity? AnyOf(Predicate<Entity> may) => AnyPerson(People.Where(e => may(e) && !IsAtStore(e)));

    private string? Relocate()
    {
        if (Office.relocatorsCount >= Office.RelocationShopMaxCapacity
            || AnyOf(AISystem.CanRemoveResident) is not { } e) return null;
        return Do("sent to the office", () => Office.AddRelocator(AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated)), e);
    }

    private string? Settle()
    {
        if (Any(Office.relocators) is not { } waiting || Any(Towns.Where(town => !TownSystem.IsResidentsFull(World, town))) is not { } town) return null;
        return Note("settled", Office.MoveToTown(waiting, town));
    }

    private string? Master()
    {
        InheritSystem hall = Get<InheritSystem>();
        if (hall.masterHumans.Count >= InheritSystem.GetMaxMasterHuman() || !Rarely(6)
            || AnyOf(e => InheritSystem.FindHindrance(e) == null) is not { } e) return null;
        return Do("made a master", () => hall.AddMasterList(AISystem.TakeOut(e, returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited)), e);
    }

    private string? Dismiss()
    {
        if (!Rarely(8) || AnyOf(AISystem.CanRemoveResident) is not { human.job.isKing: false } e) return null;
        return Do("dismissed", () =>
            AISystem.RemoveResident(e, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss), e);
    }

    private string? Employ()
    {
        if (Any(Workplaces) is not { } post
            || AnyOf(e => e.resident.town == post.facility.belongTown && TownSystem.FindStaffHindrance(post, e) == null) is not { } e) return null;
        string told = Note($"employed in {post.mapChip.data.name}", e);
        Get<ResearchSystem>().CancelResearch(Get<ResearchSystem>().SearchFacilityResearch(post));
        if (post.mapChip.data.category != MapChipData.CATEGORY_CART_PARK) TownSystem.AttachStaff(post, e, dice_.Next(post.facility.staffs.Length));
        else if (Any(Towns.Where(town => town != post.facility.belongTown)) is { } from) AISystem.HireCarter(post, e, from, Param.Wood, option: 0);
        return told;
    }

    private string? Relieve(Func<Entity, bool> isPlace)
    {
        if (!Rarely(3) || AnyPerson(Workplaces.Where(isPlace).SelectMany(place => place.facility.EnumerateAssignedStaffs())) is not { } e) return null;
        Entity post = Workplaces.First(place => place.facility.IsAssigned(e));
        string told = Note($"taken off {post.mapChip.data.name}", e);
        Get<ResearchSystem>().CancelResearch(Get<ResearchSystem>().SearchFacilityResearch(post));
        if (post.mapChip.data.category == MapChipData.CATEGORY_CART_PARK) AISystem.RetireCarter(post, e);
        else TownSystem.DetachStaff(post, e);
        return told;
    }

    private string? Date()
    {
        DateSystem dates = Get<DateSystem>();
        if (dates.IsFull || Any(Get<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly().Where(dates.CanDate)) is not { } couple) return null;
        dates.StartDate(couple);
        return Note("date", couple.Resident1, couple.Resident2);
    }

    private string? EndDate()
    {
        DateSystem dates = Get<DateSystem>();
        if (Any(dates.dates) is not { } date || Get<CoupleSystem>().SearchCoupleById(date.CoupleId) is not { } couple) return null;
        if (Rarely(2)) dates.CancelDate(date);
        else dates.CompleteDate(date);
        return Note("end of date", couple.Resident1, couple.Resident2);
    }

    private string? Marry()
    {
        if (Any(Get<CoupleSystem>().EnumerateMarriageableCouples(Any(Towns)).Where(couple => !Get<DateSystem>().IsDating(couple))) is not { } couple)
            return null;
        MarriageSystem.Marry(couple);
        return Note("married", couple.Resident1, couple.Resident2);
    }

    /// <summary>A birth, or the next step of somebody's child.</summary>
    private string? RaiseChild()
    {
        FamilySystem families = Get<FamilySystem>();
        if (Rarely(2) && families.EnumerateExpecting().FirstOrDefault(pair => pair.Cradle != null).Family is { } family)
        {
            families.GiveBirth(family);
            return Note("parents", family.Father, family.Mother);
        }
        if (Any(families.EnumerateAllChildren().Where(child => child.State is Child.STATE_GROWING or Child.STATE_GROWN or Child.STATE_WAITING))
            is not { } child) return null;
        if (child.State == Child.STATE_GROWING) child.GrowthFinishTimeMillis = 1;
        else if (child.State == Child.STATE_GROWN) families.GrowToAdult(child,
            Enumerable.Range(0, Child.JOB_GROUP_TYPE_END).First(kind => FamilySystem.FindHindrance(child, kind) == null));
        else if (Any(Towns.Where(town => !TownSystem.IsResidentsFull(World, town))) is { } town) return Note("grown up", families.MoveToTown(child, town));
        return child.Name;
    }

    private string? ChangeSkill()
    {
        if (Any(People.Where(e => e.hasSkill)) is not { } e) return null;
        int skill = Rarely(2) ? -1 : Any(Data.skillData.Where(row => row is { stock: > 0 }))?.id ?? -1;
        return e.skill.SetSkillAt(dice_.Next(e.skill.maxSlotNum), skill, e, force: false, changeStock: true).Can ? Note("skill", e) : null;
    }

    private string? ChangeGear()
    {
        if (Any(Data.equipData.Where(row => row is { stock: > 0, slot: not -1 })) is not { } piece
            || AnyOf(e => EquipData.CanEquip(e, piece)) is not { } e) return null;
        AISystem.PutOn(e, piece);
        return $"{piece.name} for {Findings.Describe(e)}";
    }

    private string? SendToFarm()
    {
        MonsterSystem dozers = Get<MonsterSystem>();
        if (!dozers.isMonsterFarmAvailable || dozers.isMonsterFarmFull
            || Any(dozers.allyMonsters.Where(e => !e.isDestroyed && e.hasAI)) is not { } dozer) return null;
        string told = Findings.Describe(dozer);
        dozers.AddMonsterToFarmAndDestroy(dozer);
        return told;
    }

    private string? FetchFromFarm()
    {
        MonsterSystem dozers = Get<MonsterSystem>();
        if (Any(dozers.GetMonstersInFarm()) is not { } dozer || Any(Buildings.Where(e => e.facility.data.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)
            && e.facility.NotAnyStaff() && !e.cell.children.Exists(child => child is { isDestroyed: false, hasEgg: true }))) is not { } room) return null;
        dozers.RemoveMonsterFromFarm(dozer);
        return Findings.Describe(dozers.RestoreMonsterEntity(dozer, room));
    }

    /// <summary>A wild Dozer beats somebody, wherever they are.</summary>
    private string? Wound()
    {
        if (!Rarely(3) || AnyPerson(People.Where(e => e.ai.state != HumanComponent.STATE_DOWN && !e.hasInvisible && !IsAtStore(e))) is not { } e
            || Any(All(ComponentType.Enemy).Where(enemy => enemy is { hasMonster: true, hasAI: true })) is not { } enemy) return null;
        return Beat(e, enemy);
    }
}
