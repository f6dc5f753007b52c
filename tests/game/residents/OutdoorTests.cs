using static tests.residents.Life;

namespace tests.residents;

/// <summary>What takes people away from their houses, from the decision to what they bring home.</summary>
public class OutdoorTests
{
    private static World World => Realm.World;

    private static bool IsInTown(Realm realm, Entity e) => TownSystem.IsTownTerritory(realm.Town, e.cell.xi, e.cell.yi);

    [Fact]
    public void A_ranger_roams_around_the_town_and_stays_at_home_without_the_skill()
    {
        using var realm = new Realm(1);
        Entity ranger = realm.People[0];
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        Teach(ranger, SkillData.TYPE_RAID);
        const int gathering = 8;
        Await(realm, 12, () => ranger.ai is { state: HumanComponent.STATE_RAIDING, phase: gathering } && !IsInTown(realm, ranger));
        Assert.False(TownSystem.IsTownTerritory(realm.Town, ranger.ai.bi[BKI.RAID_XI], ranger.ai.bi[BKI.RAID_YI]));

        // A ranger who has forgotten the way, as after a fall, doesn't stand there for ever.
        const int toCell = 6;
        ranger.ai.RemoveAllCommands();
        (ranger.ai.state, ranger.ai.phase) = (HumanComponent.STATE_RAIDING, toCell);
        Assert.True(realm.Live(() => ranger.ai.phase != toCell, 100), Tell(ranger));

        // Rangers go on from one place to the next.
        const int nextCell = 5;
        Assert.Contains(Enumerable.Range(0, 50), _ =>
        {
            ranger.ai.RemoveAllCommands();
            ranger.ai.path!.Clear();
            (int xi, int yi) = (ranger.ai.bi[BKI.RAID_XI], ranger.ai.bi[BKI.RAID_YI]);
            (ranger.ai.state, ranger.ai.phase) = (HumanComponent.STATE_RAIDING, nextCell);
            Minds.UpdateRaiding(ranger);
            return ranger.ai is { state: HumanComponent.STATE_RAIDING, phase: 0 } && (xi, yi) != (ranger.ai.bi[BKI.RAID_XI], ranger.ai.bi[BKI.RAID_YI]);
        });

        // Rangers who have learnt more roam farther out.
        int reach = GetReach();
        Teach(ranger, SkillData.TYPE_RAID).value += 5;
        Assert.True(GetReach() > reach);

        // Whom the player sends elsewhere goes there.
        foreach (int order in new[] { HumanComponent.FLAG_CONQUEST, HumanComponent.FLAG_DISPATCH })
        {
            AISystem.ChangeState(ranger, HumanComponent.STATE_RAIDING, 0);
            ranger.human.FlagOn(order);
            Minds.UpdateRaiding(ranger);
            Assert.NotEqual(HumanComponent.STATE_RAIDING, ranger.ai.state);
            ranger.human.FlagOff(order);
        }
        AISystem.ChangeState(ranger, HumanComponent.STATE_RAIDING, 0);
        // Without the skill a ranger comes home, and doesn't roam any more.
        ranger.skill.RemoveAllSkills(ranger, force: true);
        Await(realm, 12, () => ranger.ai.state != HumanComponent.STATE_RAIDING && IsInTown(realm, ranger));
        Assert.False(AISystem.DecideRaid(ranger));

        int GetReach() => AISystem.GetRectsAroundTown(ranger)[0].height;
    }

    /// <summary>Beyond the gate.</summary>
    [Fact]
    public void Scouts_bring_home_what_they_find_and_others_mend_worn_land()
    {
        using var realm = new Realm(2);
        (Entity scout, Entity mender) = (realm.People[0], realm.People[1]);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        Entity gate = realm.Build("Gate");
        realm.Build(MapChipData.CATEGORY_EXPEDITION_HUT);
        Entity guide = realm.Build(MapChipData.CATEGORY_WASTELAND_GUIDE);
        SetHour(9);
        // In the morning nobody goes out to look around.
        Assert.False(Decides(AISystem.DecideScouting, scout));
        SetHour(12);
        // The gate of another town leads nowhere.
        gate.facility.belongTown = guide;
        Assert.False(Decides(AISystem.DecideScouting, scout));
        gate.facility.belongTown = realm.Town;
        // From noon on scouts go out through the gate.
        Assert.True(Decides(AISystem.DecideScouting, scout));
        // From noon on people go to mend worn land.
        Assert.True(Decides(AISystem.DecideWastelandRestoring, mender));
        Vector2D<int> place = CellUtil.GetRange(guide.cell.xi, guide.cell.yi, guide.facility.data.validRange, includeCenter: true)
            .Select(cells => cells[0]).First(cell => !TownSystem.IsTownTerritory(realm.Town, cell.x, cell.y) && PathFindingSystem.CanEnter(cell.x, cell.y)
            && MapSystem.GetMapChip(World, cell, building: true) is { mapChip.data.type: MapChipData.TYPE_TERRAIN });
        MapSystem.ChangeMapChip(World.map, place.x, place.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WASTELAND)!.id);
        (bool wasOut, bool hasMended) = (false, false);
        // Scouts bring something home from outside the town, and menders make worn land good ground again.
        Await(realm, 12, () =>
        {
            wasOut |= scout.ai is { state: HumanComponent.STATE_SCOUTING, subject4: not null } && !IsInTown(realm, scout);
            hasMended |= MapSystem.GetMapChip(World, place, building: true)!.mapChip.data.category != MapChipData.CATEGORY_WASTELAND;
            return wasOut && hasMended;
        });

        static bool Decides(Func<Entity, bool> decides, Entity person)
        {
            person.ai.RemoveAllCommands();
            return Enumerable.Range(0, 200).Any(_ => decides(person));
        }
    }

    [Fact]
    public void Fish_bugs_and_animals_are_caught_for_the_collection()
    {
        using var realm = new Realm(3);
        realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        (string House, int Spot)[] crafts = [("Aquarium", MapChipData.CATEGORY_FISHING_SPOT), ("Bug House", MapChipData.CATEGORY_INSECT_SPOT)];
        for (int i = 0; i < crafts.Length; i++)
        {
            realm.Build(crafts[i].Spot);
            world.LandTests.BuildHouse(realm, realm.People[i], crafts[i].House);
        }
        Entity feed = realm.Build("Feed Trough");
        Teach(realm.People[2], SkillData.TYPE_TAMING);
        MonsterData kind = Data.monsterData.First(row => row is { type: MonsterData.TYPE_ANIMAL } && row.Check(MonsterData.FLAG_FOR_ZOO));
        kind.DisableUnreleased();
        (kind.terrain, kind.areaLevelMin) = (-1, 0);
        World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: true);
        foreach (Entity person in realm.People) person.parameter[Param.Gathering].Set(999, 999, force: true);
        (int fish, int bugs, int animals) = (Count(CollectionData.CATEGORY_FISH), Count(CollectionData.CATEGORY_INSECT), kind.stock);
        EquipData net = Data.equipData.First(row => row?.Check(EquipData.FLAG_BUTTERFLY_NET) == true);
        bool hasNet = false;
        // Who lives in an Aquarium fishes, who lives in a Bug House catches bugs, and tamers catch animals for the collection.
        Await(realm, 9, () =>
        {
            foreach (Entity person in realm.People)
                if (person.ai.bi.ContainsKey(BKI.COLLECTING_FRAME)) person.ai.bi[BKI.COLLECTING_FRAME] += 100;
            hasNet |= realm.People[1].human.imgIds[HumanComponent.IMG_WEAPON] == net.img;
            return Count(CollectionData.CATEGORY_FISH) > fish && Count(CollectionData.CATEGORY_INSECT) > bugs && kind.stock > animals;
        });
        Assert.True(hasNet, "Nobody catches bugs with a net.");

        static int Count(int category) => Data.collectionData.Where(row => row?.category == category).Sum(row => row.stock);
    }
}
