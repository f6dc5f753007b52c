namespace balance;

// What stands in the houses, and who lives there.
internal sealed partial class Player
{
    /// <summary>Whenever a town has grown by this many people, it wants one more of each kind of furniture that trains them.</summary>
    private const int Trainees = 6;

    internal static IEnumerable<Entity> GetHomes(Entity town) =>
        World.GetSubSet(ComponentType.Land).entities.Where(land => land.land.isHouseSetupFinished && Game.Get<LandSystem>().FindTown(land) == town);

    private static int CountIn(Entity home, Predicate<MapChipData> isKind) =>
        home.land.furnitures.Count(e => e is { isDestroyed: false, hasMapChip: true } && isKind(e.mapChip.data));

    /// <summary>The house that lacks a piece of furniture. Null when none does.</summary>
    private Entity? FindHome(Entity town, MapChipData row)
    {
        if (row.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE))
            return GetHomes(town).FirstOrDefault(home => home.land.residents.Count < home.land.capacity
                && CountIn(home, chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) < home.land.capacity - 1);
        if (row.category == MapChipData.CATEGORY_BABY_BED)
            return Game.Get<FamilySystem>().FindFamilyWithoutCradle() is { } family && family.Father!.resident.town == town ? family.Father.resident.land
                : null;
        // Furniture that sells without the shopkeeper: each shop that has other furniture of the same category gets one piece.
        if (row.facilityData.Check(FacilityData.FLAG_AUTO_SERVICE))
            return GetHomes(town).FirstOrDefault(home => home.land.houseData.type == HouseData.TYPE_STORE && CountIn(home, chip => chip == row) == 0
                && CountIn(home, chip => chip.category == row.category) > 0);
        if (row.id == Define.CHURCH_DATA_ID) return FindPlaceForBell(town);
        if (row.facilityData.Check(FacilityData.FLAG_FOR_ADVENTURER))
            return GetHomes(town).FirstOrDefault(home => home.land.houseData.category == HouseData.CATEGORY_INN && CountIn(home, chip => chip == row) == 0);
        // The strongest get a corner for a Dozer first, as Dozers fight beside those with whom they live. The ruler gets none, as rulers stay out of caves.
        if (row.facilityData.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE))
            return GetHomes(town).Where(home => home.land.owner.IsAlive() && !home.land.owner!.human.job.isKing
                && game.Minutes >= cramped_.GetValueOrDefault(home)
                && CountIn(home, chip => chip.facilityData.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)) == 0)
                .MaxBy(home => GetStrength(home.land.owner!));
        return IsTrainer(row) && (row.category == MapChipData.CATEGORY_TRAINING || game.Rank >= Settled) && Count(town, row) < 1 + CountPeople(town) / Trainees
            ? GetHomes(town).MinBy(home => home.land.furnitures.Count) : null;
    }

    /// <summary>Whether people learn something by using this building or piece of furniture, as they also do from stoves and armchairs.</summary>
    private static bool IsTrainer(MapChipData row) =>
        row.facilityData.Check(FacilityData.FLAG_USE) && Array.Exists(row.facilityData.bonusParameters, pair => pair[0] > 0);

    private bool Furnish(Entity town, MapChipData row)
    {
        if (FindHome(town, row) is not { land: var land } home) return false;
        if (Place(row, land.xi + land.width / 2, land.yi + land.height / 2)) return true;
        if (row.facilityData.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)) cramped_[home] = game.Minutes + Hour;
        return false;
    }

    private const int Hour = 60;
    /// <summary>Homes without room for a Dozer's corner, with the minute at which they're looked at again.</summary>
    private readonly Dictionary<Entity, double> cramped_ = [];

    /// <summary>
    /// Lets people without a home move in with others, if possible with somebody whom they can fall in love with. Who can run a shop waits for a house instead.
    /// </summary>
    private static void FindLodgings(Entity town)
    {
        foreach (Entity home in GetHomes(town))
            while (FindGuestBed(home) is { } bed)
            {
                if (TownSystem.GetResidents(World, town, inFrined: false)
                    .Where(e => !e.resident.isLivingHouse && !GetShops(e).Any() && !HasCalling(e))
                    .MaxBy(e => home.land.owner is { } owner && owner.human.gender != e.human.gender
                        ? FamilySystem.GetAffinity(FamilySystem.SearchJobPair(owner.human.job, e.human.job)) : 0) is not { } lodger) return;
                bed.facility.AssignStaff(lodger);
                LandPlaceSystem.AddLodger(home, lodger);
            }
    }

    private static Entity? FindGuestBed(Entity home) => home.land.isFull ? null
        : home.land.furnitures.Find(e => e is { isDestroyed: false, hasFacility: true, hasConstruction: false }
            && e.facility.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) && e.facility.NotAnyStaff());

    /// <summary>
    /// Eggs hatch in baskets, where the Dozer then lives. An egg that finds none is fed to the Dozer with the lowest level, who could hardly fight.
    /// </summary>
    private static void HatchEggs(Entity town)
    {
        EggSystem eggs = Game.Get<EggSystem>();
        foreach (Entity room in World.GetSubSet(ComponentType.Facility).entities.Where(
            e => e is { isDestroyed: false, hasMapChip: true, hasConstruction: false }
            && e.facility.belongTown == town && e.facility.data.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE) && e.facility.NotAnyStaff()).ToArray())
            if (room.cell.children.Find(child => child is { isDestroyed: false, hasEgg: true }) is { } egg)
            {
                if (egg.egg.remainingHatchTimeSeconds < 1) eggs.Hatch(egg, destroyEgg: true);
            }
            else if (eggs.SearchEggsInWarehouse(town).FirstOrDefault() is { } next) eggs.Lay(next, room);
        if (eggs.SearchEggsInWarehouse(town).FirstOrDefault() is { } spare && Game.Get<MonsterSystem>().SearchAllyMonstersInTown(town)
            .Where(dozer => dozer.monster.level < dozer.monster.maxLevel).MinBy(dozer => dozer.monster.level) is { } youngest)
        {
            EggSystem.GiveTo(youngest, spare);
            EggSystem.Remove(spare);
        }
    }
}
