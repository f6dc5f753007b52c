/*
 * Supplies the deeds about residents, couples, families and Dozers that DoRarest picks from,
 * together with those from the other lists. Each entry joins a query for whom it could be done
 * with, an act that tries it, and the kinds of belongings that may change by it. The acts share
 * one contract: they check first and return false while nothing has changed, and only then call
 * the game's systems. After a deed that was done, DoRarest counts the realm's belongings, and a
 * change that the entry doesn't allow becomes a finding. Random choices go through the shared
 * dice.
 */
using model.research;
using model.resident;
using HumanComponent = ecs.HumanComponent;

namespace tests.books;

internal sealed partial class Deeds
{
    /// <summary>With fewer people nobody leaves a realm any more, and only so many wait to move: else it would soon be empty.</summary>
    private const int FewPeople = 20, MostWaiting = 2;

    /// <summary>
    /// DoRarest builds this list once and keeps it, so whatever depends on the realm's present
    /// state belongs inside the lambdas, which run anew at each pick. The name is also the key
    /// under which deeds are counted: two entries with one name would share their counts, and a
    /// renamed one starts again at zero.
    /// </summary>
    private Deed[] GetPeopleDeeds() =>
    [
        // Smiths who are called away leave their piece on the shelf. The house of an owner who leaves is cleared: its guests lose their home, and its Dozers
        // may go back into the wild.
        On("send to the moving office", () => People, Relocate, "home-", "post-", "goods-", "dozer-"),
        On("let somebody move to a town", () => Office.relocators, Settle),
        On("make somebody a master", () => Leaving, Master, "home-", "post-", "goods-", "dozer-", "married-", "child-"),
        // With the last of a family nobody knows its grown children any more.
        On("dismiss", () => Leaving, Dismiss, "home-", "post-", "goods-", "dozer-", "married-", "person-", "child-"),
        // What was put into a study is lost with its thinker.
        On("employ", () => People, Employ, "post", "study-", "material-", "goods-"),
        On("take off a post", () => Workplaces.Where(Books.IsPost).SelectMany(GetStaff), e => Relieve(e, Books.IsPost), "post-"),
        On("take out of a laboratory", () => Workplaces.Where(Books.IsLab).SelectMany(GetStaff), e => Relieve(e, Books.IsLab), "post-", "study-", "material-"),
        On("take somebody in as a guest", () => People.Where(e => !e.resident.isLivingHouse), TakeIn, "home+"),
        On("fall in love", () => People.Where(CoupleSystem.CanCouple), FallInLove),
        On("send on a date", () => Couples.EnumerateCouplesThatCanIncreaseFriendly().Where(Dates.CanDate), SendOnDate),
        On("call a date off", () => Dating, couple => Dates.CancelDate(Dates.SearchDate(couple)!)),
        On("end a date", () => Dating, couple => Do(() => Dates.CompleteDate(Dates.SearchDate(couple)!))),
        On("marry", () => Towns.SelectMany(Couples.EnumerateMarriageableCouples).Where(couple => !Dates.IsDating(couple)),
            couple => Do(() =>
            {
                MarriageSystem.Marry(couple);
                CoupleSystem.SetFriendlyValueToMax(couple);
            }), "married+"),
        On("bring up a child", RaiseChild, "child+", "person+", "skill+", "gear+"),
        On("learn a trade", () => People.Where(e => e.hasSkill), LearnTrade, "skill+"),
        On("change a skill", () => People.Where(e => e.hasSkill), ChangeSkill),
        On("go to bed", () => People.Where(e => !e.human.Check(HumanComponent.FLAG_LOOKOUT | AISystem.FlagsAway)
            && e.ai.state is not (HumanComponent.STATE_SLEEP or HumanComponent.STATE_GO_HOME) && Occupation.Hears(e, Occupation.Callers.Bed)),
            e => Do(() => AISystem.Sleep(e))),
        On("put on gear", () => People, ChangeGear),
        On("buy a Dozer", () => Any(Data.monsterData.Where(row => row.isOnSale)) is { } row && Towns.Any(town => Dozers.Buy(row, town)), "dozer+", "goods-"),
        On("send a Dozer to the farm", () => Dozers.allyMonsters.Where(e => !e.isDestroyed && e.hasAI), SendToFarm),
        On("fetch a Dozer from the farm", () => Dozers.GetMonstersInFarm(), FetchFromFarm),
    ];

    private static RelocationSystem Office => Get<RelocationSystem>();
    private static CoupleSystem Couples => Get<CoupleSystem>();
    private static DateSystem Dates => Get<DateSystem>();
    private static MonsterSystem Dozers => Get<MonsterSystem>();
    /// <summary>
    /// A date knows its couple only by id; OfType drops those whose couple isn't found.
    /// </summary>
    private static IEnumerable<Couple> Dating => Dates.dates.Select(date => Couples.SearchCoupleById(date.CoupleId)).OfType<Couple>();
    /// <summary>
    /// Skip(20).Any() needs a 21st resident: with 20 the list is empty, with 21 it holds all but a
    /// king.
    /// </summary>
    private static IEnumerable<Entity> Leaving => People.Skip(FewPeople).Any() ? People.Where(e => !e.human.job.isKing) : [];
    private static IEnumerable<Entity> Workplaces => Buildings.Where(e => e.facility.belongTown.IsAlive() && (Books.IsPost(e) || Books.IsLab(e)));
    private static IEnumerable<Entity> GetStaff(Entity place) => place.facility.EnumerateAssignedStaffs().Where(e => !e.isDestroyed);

    /// <summary>Who is stopped there puts down what they carry, and what finds no room is gone.</summary>
    private static bool IsAtStore(Entity e) => MapSystem.GetMapChipBuild(World.map, e.cell.xi, e.cell.yi)?.mapChip.data.category
        is MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_TOWNHALL_BOUNDARY or MapChipData.CATEGORY_MATERIAL_PLACE;

    private static bool CanLeave(Entity e) => AISystem.CanRemoveResident(e) && !IsAtStore(e);

    /// <summary>
    /// The lower of the office's capacity and MostWaiting counts: with a capacity of 5, two who
    /// wait are enough to refuse a third. All checks stand before TakeOut, because by then the
    /// resident is already out of their town.
    /// </summary>
    private static bool Relocate(Entity e) => Office.relocatorsCount < Math.Min(Office.RelocationShopMaxCapacity, MostWaiting)
        && CanLeave(e) && Do(() => Office.AddRelocator(AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated)));

    /// <summary>
    /// Picks among the towns with room, and gives false when all are full.
    /// </summary>
    private bool Settle(Entity waiting) => Any(Towns.Where(town => !TownSystem.IsResidentsFull(World, town))) is { } town
        && Do(() => Note("settled", Office.MoveToTown(waiting, town)));

    /// <summary>
    /// A null from FindHindrance means that nothing stands in the way. Unlike a relocator, a master
    /// is taken out with returnsThings set.
    /// </summary>
    private static bool Master(Entity e) => Get<InheritSystem>().masterHumans.Count < InheritSystem.GetMaxMasterHuman()
        && InheritSystem.FindHindrance(e) == null && !IsAtStore(e)
        && Do(() => Get<InheritSystem>().AddMasterList(AISystem.TakeOut(e, returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited)));

    private static bool Dismiss(Entity e) => CanLeave(e)
        && Do(() => AISystem.RemoveResident(e, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss));

    private bool Employ(Entity e)
    {
        // Only a workplace in the resident's own town will do, and one that has no hindrance for
        // them.
        if (IsAtStore(e) || Any(Workplaces.Where(place => place.facility.belongTown == e.resident.town
            && TownSystem.FindStaffHindrance(place, e) == null)) is not { } post) return false;
        // This is the first step that changes something, so it has to stay below the checks: a
        // false after it would break the contract of a deed.
        Studies.CancelResearch(Studies.SearchFacilityResearch(post));
        // The place at the post is drawn from 0 to Length - 1, without a look at whether somebody
        // holds it. A cart park goes through HireCarter instead, which also takes a second town,
        // drawn from the others.
        if (post.mapChip.data.category != MapChipData.CATEGORY_CART_PARK) TownSystem.AttachStaff(post, e, dice.Next(post.facility.staffs.Length));
        else if (Any(Towns.Where(town => town != post.facility.belongTown)) is { } from) AISystem.HireCarter(post, e, from, Param.Wood, option: 0);
        return true;
    }

    private static bool Relieve(Entity e, Func<Entity, bool> isPlace)
    {
        // First throws when nothing matches. It relies on the deed's query having drawn the
        // resident from the staff of such places, so the query and the act must be given the same
        // isPlace.
        Entity post = Workplaces.First(place => isPlace(place) && place.facility.IsAssigned(e));
        Studies.CancelResearch(Studies.SearchFacilityResearch(post));
        // The counterpart to Employ: carters come by HireCarter and go by RetireCarter, all others
        // by AttachStaff and DetachStaff.
        if (post.mapChip.data.category == MapChipData.CATEGORY_CART_PARK) AISystem.RetireCarter(post, e);
        else TownSystem.DetachStaff(post, e);
        return true;
    }

    private bool TakeIn(Entity guest)
    {
        // Both the bed and the house around it must be found before the guest is assigned to
        // either.
        if (FindHome(guest.resident.town, FacilityData.FLAG_LODGER_ASSIGNABLE, FacilitySystem.AwaitsLodger) is not { } bed
            || LandSystem.GetLandHits(World, bed.cell) is not { } home) return false;
        bed.facility.AssignStaff(guest);
        return Do(() => LandPlaceSystem.AddLodger(home, guest));
    }

    private bool FallInLove(Entity e)
    {
        // Neither side may already be part of a couple. The test for another gender also keeps
        // residents from being paired with themselves.
        if (Couples.EnumerateCouplesOfResident(e).Any() || Any(People.Where(other => CoupleSystem.CanCouple(other) && other.human.gender != e.human.gender
            && !Couples.EnumerateCouplesOfResident(other).Any())) is not { } love) return false;
        // CreateCouple gets the one with gender 0 first, whichever of the two was picked.
        Couple couple = e.human.gender == 0 ? Couples.CreateCouple(e, love) : Couples.CreateCouple(love, e);
        Couples.AddCouple(couple);
        if (dice.Next(2) == 0) CoupleSystem.SetFriendlyValueToMax(couple);
        return true;
    }

    private static bool SendOnDate(Couple couple) => !Dates.IsFull && Do(() => Dates.StartDate(couple));

    /// <summary>A birth, or the next step of somebody's child.</summary>
    private bool RaiseChild()
    {
        FamilySystem families = Get<FamilySystem>();
        // Half of the tries look for a birth. When no expecting family has a cradle, the pattern
        // fails and an older child is tried instead.
        if (dice.Next(2) == 0 && families.EnumerateExpecting().FirstOrDefault(pair => pair.Cradle != null).Family is { } family)
            return Do(() => families.GiveBirth(family));
        if (Any(families.EnumerateAllChildren().Where(child => child.State is Child.STATE_GROWING or Child.STATE_GROWN or Child.STATE_WAITING))
            is not { } child) return false;
        // The child's state isn't set here, only the time at which its growth ends. A grown child
        // takes the first job group without a hindrance, counted up from 0, and a waiting one
        // moves to a town with room.
        if (child.State == Child.STATE_GROWING) child.GrowthFinishTimeMillis = 1;
        else if (child.State == Child.STATE_GROWN) families.GrowToAdult(child,
            Enumerable.Range(0, Child.JOB_GROUP_TYPE_END).First(kind => FamilySystem.FindHindrance(child, kind) == null));
        else if (Any(Towns.Where(town => !TownSystem.IsResidentsFull(World, town))) is { } town) Note("grown up", families.MoveToTown(child, town));
        return true;
    }

    /// <summary>Few can study, dig or tend animals, and without them little of that happens.</summary>
    private bool LearnTrade(Entity e)
    {
        int[] trades = [SkillData.TYPE_RESEARCH, SkillData.TYPE_MINING, SkillData.TYPE_DAIRY_FARM];
        int type = trades[dice.Next(trades.Length)];
        // An id of -1 marks a free slot, and the first one must lie below maxSlotNum: with ids 5,
        // -1, -1 and a maximum of 1, slot 1 is refused. The stock is left alone, so the realm
        // gains a skill, which the deed allows as "skill+".
        return !e.skill.HasSkillTypeOf(type) && e.skill.dataIds.IndexOf(-1) is var slot and >= 0 && slot < e.skill.maxSlotNum
            && e.skill.SetSkillAt(slot, Data.skillData.First(row => row?.type == type).id, e, force: false, changeStock: false).Can;
    }

    private bool ChangeSkill(Entity e)
    {
        // -1 empties the slot. It comes up half of the time, and also when no skill is in stock.
        int skill = dice.Next(2) == 0 ? -1 : Any(Data.skillData.Where(row => row is { stock: > 0 }))?.id ?? -1;
        // Here the stock changes too. The deed allows no change at all, so what leaves a slot must
        // turn up in the stock, and the other way round.
        return e.skill.SetSkillAt(dice.Next(e.skill.maxSlotNum), skill, e, force: false, changeStock: true).Can;
    }

    private static IEnumerable<Entity> Thinkers => GetStudies(Research.State.Running).Select(study => study.researcher!);

    /// <summary>
    /// The deed allows no gain or loss, so the piece must come out of the stock and whatever it
    /// replaces must still be owned.
    /// </summary>
    private bool ChangeGear(Entity e) => Any(Data.equipData.Where(row => row is { stock: > 0, slot: not -1 })) is { } piece
        && EquipData.CanEquip(e, piece) && !IsAtStore(e) && Do(() => AISystem.PutOn(e, piece));

    /// <summary>
    /// The entity is destroyed, yet the deed has no "dozer-": a Dozer in the farm must still count
    /// as owned.
    /// </summary>
    private static bool SendToFarm(Entity dozer) =>
        Dozers.isMonsterFarmAvailable && !Dozers.isMonsterFarmFull && Do(() => Dozers.AddMonsterToFarmAndDestroy(dozer));

    /// <summary>A room where an egg or a Dozer can live.</summary>
    private Entity? FindRoom(Entity? town) => FindHome(town, FacilityData.FLAG_MONSTER_EGG_SETTABLE, room =>
        room.facility.NotAnyStaff() && !room.cell.children.Exists(child => child is { isDestroyed: false, hasEgg: true }));

    private bool FetchFromFarm(Entity dozer)
    {
        // The room is sought before the Dozer leaves the farm; otherwise a failed search would
        // leave it in neither place.
        if (FindRoom(Any(Towns)) is not { } room) return false;
        Dozers.RemoveMonsterFromFarm(dozer);
        Note("from the farm", Dozers.RestoreMonsterEntity(dozer, room));
        return true;
    }
}
