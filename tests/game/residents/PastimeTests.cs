using static tests.residents.Life;

namespace tests.residents;

/// <summary>What people do with what stands in their town.</summary>
public class PastimeTests
{
    private const int Herding = 31;

    [Fact]
    public void Herders_bring_animals_home_and_explorers_fly()
    {
        using var realm = new Realm(6);
        SetHour(9);
        foreach (string name in (string[])["Pasture", "Feed Trough", "Kite Roost"]) realm.Build(name);
        foreach (Entity e in realm.People.Take(4)) e.skill.SetSkillAt(0, Herding, e, force: true, changeStock: false);
        Entity explorer = realm.People[5];
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], hall.xi, realm.Town.town.yi - 2);
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, 0);
        bool flies = false;
        // Herders bring animals to the pasture, and explorers ride what their town's stables lend: here kites, on which they fly.
        Assert.True(realm.Run.Await(() =>
        {
            Realm.State.PopAllSubForms();
            flies |= AISystem.IsOnVehicle(explorer) && explorer.position.y > 0;
            return flies && Realm.World.GetSubSet(ComponentType.Monster).entities.Any(e => e.monster.data.type == MonsterData.TYPE_ANIMAL
                && e.ai.work1 + e.ai.work2 > 0
                && e.monster.Check(MonsterComponent.FLAG_KEPT));
        }, 3000), $"flies: {flies}, {string.Join(' ', realm.People.Select(e => $"{e.ai.state}/{e.ai.phase}"))}");
    }

    [Fact]
    public void Whoever_has_trained_learns()
    {
        const int training = 3;
        using var realm = new Realm(1);
        Entity person = realm.People[0],
            ground = realm.Build(Data.mapChipData.First(row => row?.facilityData?.bonusParameters.Count(lesson => lesson is [> 0, ..]) > 3));
        person.ai.RemoveAllCommands();
        person.ai.bl[global::ai.BKL.USE_FACILITY_ENTITY_ID] = ground.id;
        AISystem.ChangeState(person, HumanComponent.STATE_USE_OUTDOOR_FACILITY, training);
        foreach (int updates in new[] { Define.UPDATES_PER_SECOND, int.MaxValue })
        {
            // Training takes its time.
            Assert.Equal(training, person.ai.phase);
            person.ai.loopCounter = updates;
            Realm.World.GetSystem<AISystem>().UpdateUseOutdoorFacility(person);
        }
        // People say so when they've trained enough.
        Assert.True(Says(person, BalloonFlags.UseFurnitureEnd));
        // People learn one to three of the things that a place teaches, as much as it says.
        int[][] lessons = [.. person.ai.scripts.Where(command => command[0] == AISystem.SCR_EXP)];
        Assert.InRange(lessons.Length, 1, 3);
        Assert.All(lessons, lesson => Assert.Contains(ground.facility.GetAvailableBonusParams(),
            bonus => (bonus.ParamId, bonus.Value) == (lesson[2], lesson[3])));
        // Who has trained learns what the place has taught them.
        for (int i = 0; i < 2000 && person.ai.HasCommand(AISystem.SCR_EXP); i++) AISystem.Script(person);
        Assert.All(lessons, lesson => Assert.True(person.parameter[lesson[2]].expBuf > 0));

        int taught = ground.facility.GetAvailableBonusParams().Sum(bonus => bonus.Value);
        Param.SetValue(realm.Town, Param.Rank, 10, force: true);
        for (int i = 0; i < 9; i++) FacilitySystem.RaiseLevel(ground);
        Assert.True(ground.facility.GetAvailableBonusParams().Sum(bonus => bonus.Value) > taught, "A building of a higher level teaches no more.");
        // The training ground is free for the next one, but it's no use to the same person before tomorrow.
        Assert.False(ground.facility.AnyStaff());
        Assert.Contains(ground, person.resident.usedOutdoorFacilityOneday);
        // On a new day every place does them good again.
        EntitySet[] used = [person.resident.usedOutdoorFacilityOneday, person.resident.usedFurnituresOneday, person.resident.usedShopsOneday];
        foreach (EntitySet places in used) places.Add(ground);
        Realm.World.Send(EventType.ChangeMonth, 0, 1);
        Assert.All(used, Assert.Empty);
    }

    [Fact]
    public void Each_looks_for_a_place_where_nobody_is()
    {
        using var realm = new Realm(2);
        realm.Build(MapChipData.CATEGORY_TRAINING);
        // In the evening nobody goes out to train any more.
        SetHour(20);
        Assert.False(Finds(realm.People[0]));
        // In the afternoon people go out to train, but not where somebody else does already.
        SetHour(13);
        Assert.Equal([true, false], realm.People.Select(Finds));
        // Whoever is called away leaves the training ground to others.
        AISystem.ChangeState(realm.People[0], HumanComponent.STATE_WANDER, 0);
        Assert.True(Finds(realm.People[1]));

        static bool Finds(Entity person)
        {
            for (int i = 0; i < 200 && person.ai.state != HumanComponent.STATE_USE_OUTDOOR_FACILITY; i++) AISystem.DecideUseOutdoorFacility(person);
            return person.ai.state == HumanComponent.STATE_USE_OUTDOOR_FACILITY;
        }
    }

    [Fact]
    public void Some_places_do_those_good_who_come_by()
    {
        const int inUse = 3;
        using var realm = new Realm(1);
        Entity person = realm.People[0],
            place = realm.Build(Data.mapChipData.First(row => row?.facilityData?.Check(FacilityData.FLAG_EXTRA_RECOVERY_FACILITY) == true));
        foreach (int id in new[] { Param.HP, Param.MP, Param.Energy }) Param.SetValue(person, id, 1, force: false);
        person.ai.bl[BKL.USE_FACILITY_ENTITY_ID] = place.id;
        AISystem.ChangeState(person, HumanComponent.STATE_USE_OUTDOOR_FACILITY, inUse);
        person.ai.loopCounter = int.MaxValue;
        Realm.World.GetSystem<AISystem>().UpdateUseOutdoorFacility(person);
        // Who has spent some time in a place that does people good feels better afterwards.
        Assert.Contains(new[] { Param.HP, Param.MP, Param.Energy }, id => Param.GetValue(person, id) > 1);
        // A number tells how much better somebody feels.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_RECOVERY_NUM);
    }

    /// <summary>Its fog has to be worn down first.</summary>
    [Fact]
    public void An_explorer_wakes_the_ground()
    {
        const int there = 7;
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        areas.OpenArea(district.id);
        Location corner = areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(district))!.Value);
        (int xi, int yi) = (explorer.cell.xi, explorer.cell.yi) = (corner.x + 2, corner.y + 2);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], xi, yi);
        // The realm counts an explorer's journey as soon as it begins, but land only once it's awake.
        Assert.Equal((true, false), (Realm.Counts(Script.Type.DispatchCount), Realm.Counts(Script.Type.CloudRemovedNum)));
        explorer.parameter[Param.Love].Set(1, 1, force: true);
        Param.Full(explorer, Param.Energy);
        int rested = Param.GetValue(explorer, Param.Energy);
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, there);
        for (int i = 0; i < 40; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // Somebody who has little heart needs more than one stroke to drive the fog away, and gets tired.
        Assert.False(Realm.World.GetSystem<TerritorySystem>().IsTerritory(xi, yi));
        Assert.True(Param.GetValue(explorer, Param.Energy) < rested);
        explorer.parameter[Param.Love].Set(5000, 5000, force: true);
        for (int i = 0; i < 40; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // The more heart explorers have, the sooner the fog is gone.
        Assert.True(Realm.World.GetSystem<TerritorySystem>().IsTerritory(xi, yi), $"{explorer.ai.state}/{explorer.ai.phase}");
        // Explorers learn from the fog that they drive away.
        Assert.True(explorer.parameter[Param.Love].expBuf > 0);
        // The game counts the fog that explorers drive away.
        Assert.True(Realm.Counts(Script.Type.CloudRemovedNum));

        // Explorers take along what lies there.
        foreach (Vector2D<int> cell in CellUtil.GetRange(xi - 1, yi - 1, 3, 3, Direction.DOWN)) AreaSystem.ToTerritory(Realm.World, cell.x, cell.y, 0);
        Entity pile = Realm.World.CreateMaterial(xi * Realm.World.map.stepX, 0, yi * Realm.World.map.stepZ, 1, 5);
        explorer.ai.RemoveAllCommands();
        (explorer.ai.phase, explorer.ai.subject4) = (there, null);
        for (int i = 0; i < 20 && explorer.ai.phase == there; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        Assert.Equal((pile, true), (explorer.ai.subject4, explorer.ai.HasCommand(AISystem.SCR_LIFT)));

        pile.Destroy();
        explorer.ai.RemoveAllCommands();
        (explorer.ai.phase, explorer.ai.subject4) = (there, null);
        Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // Where nothing lies, explorers gather what grows there.
        Assert.True(explorer.ai.HasCommand(AISystem.SCR_GATHER));
    }

    [Fact]
    public void Animals_at_a_feed_do_not_hide_one_another()
    {
        using var realm = new Realm(1);
        Entity feed = realm.Build("Feed Trough");
        AnimalSystem animals = Realm.World.GetSystem<AnimalSystem>();
        for (int i = 0; i < 1000; i++) animals.Update(0);
        Entity[] herd = [.. Realm.World.GetSubSet(ComponentType.Monster).entities.Where(e => e.monster.data.type == MonsterData.TYPE_ANIMAL)];
        // Wild animals come to a Feed Trough.
        Assert.NotEmpty(herd);
        // No more than three animals are at a Feed Trough.
        Assert.Equal(3, herd.Length);
        // Each animal has a place of its own at the trough.
        Assert.Equal(3, herd.Select(animal => (animal.position.x, animal.position.z)).Distinct().Count());
        // Each animal that comes to a Feed Trough uses up some of the feed.
        Assert.Equal(3, Param.GetValue(feed, Param.UseCount));
        // A wild animal that nobody has caught goes away after six minutes.
        foreach (int seconds in (int[])[350, 360])
        {
            const int done = 2;
            (herd[0].ai.phase, herd[0].monster.elpasedFrames) = (done, seconds * Define.UPDATES_PER_SECOND);
            Realm.World.GetSystem<AISystem>().UpdateMonsterPatrol(herd[0]);
            Assert.Equal(seconds == 360, herd[0].hasGarbage);
        }
        realm.Run.Step(1);
        // When one animal goes away, the others stay at the trough.
        Assert.All(herd.Skip(1), animal => Assert.Equal((feed.cell.xi, feed.cell.yi), (animal.cell.xi, animal.cell.yi)));
    }

    [Fact]
    public void Guests_go_ashore_over_the_pier_and_the_quay()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        Entity port = world.GetSubSet(ComponentType.Facility).entities.First(e =>
            VisitorSystem.IsPort(e) && e.mapChip.data.category == MapChipData.CATEGORY_GATE);
        (int x, int y) = (port.cell.xi, port.cell.yi);
        Assert.DoesNotContain(PathFindingSystem.FindPath(x + 6, y + 1, x - 1, y + 1)!, node =>
            MapSystem.GetMapChip(world.map, node.xi_, node.yi_, building: true)!.mapChip.data.category == MapChipData.CATEGORY_WATER);
    }

    [Fact]
    public void A_ship_brings_guests()
    {
        using var realm = new Realm(0);
        VisitorSystem harbour = Realm.World.GetSystem<VisitorSystem>();
        Entity port = Realm.World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        // While a ship lies in a new port, somebody comes ashore every 16 seconds.
        Assert.Equal(16 * Define.UPDATES_PER_SECOND, harbour.GetVisitorAppearIntervalFrame(port));
        harbour.CallShip(port);
        for (int i = 0; i < 500; i++) harbour.Update(0);
        // Guests come ashore one after the other, as long as the ship stays.
        Assert.Equal(2, Realm.World.GetSubSet(ComponentType.Visitor).entities.Count);
        // The rich don't come by ship, but by air.
        Assert.All(Realm.World.GetSubSet(ComponentType.Visitor).entities, guest => Assert.False(guest.human.job.Check(JobData.FLAG_HAS_SILVER_COIN)));
        // The game counts each guest.
        Assert.True(Realm.Counts(Script.Type.TotalVisitorNum, 2));
        // The ship waits for a while, and leaves when its time is over.
        Assert.True(harbour.ships[0].RemainingStayTimeMillis > 10_000);
        harbour.ships[0].DepartureTimeMillis = 1;
        for (int i = 0; i < 50; i++) harbour.Update(0);
        Assert.Empty(harbour.ships);
        // A better port brings more guests in the same time.
        port.facility.belongTown = realm.Town;
        Param.SetValue(realm.Town, Param.Rank, 50, force: true);
        int pause = harbour.GetVisitorAppearIntervalFrame(port);
        Realm.RepeatWhile(() => port.facility.data.level < 50, () => port.facility.data.Levelup());
        Assert.InRange(harbour.GetVisitorAppearIntervalFrame(port), 1, pause - 20);
        // And stronger heroes.
        JobData hero = Data.jobData.First(row => row is { isWanderer: true });
        hero.Find(false);
        harbour.CallShip(port);
        for (int i = 0; i < 30; i++) harbour.Update(0);
        // At a better port ships stay longer.
        Assert.True(harbour.ships[0].RemainingStayTimeMillis > 180_000);
        for (int i = 0; i < 20_000 && FindHero() == null; i++) harbour.Update(0);
        // Guests are men and women.
        for (int i = 0; i < 20_000 && CountGenders() < 2; i++) harbour.Update(0);
        Assert.Equal(2, CountGenders());
        // The heroes at a great port are far stronger than beginners.
        Entity beginner = Realm.World.CreateHuman(0, 0, 0, Direction.UP, hero.id, 0, isDraft: true, isAdventurer: true, level: 1);
        Assert.True(Param.GetMaxValue(FindHero(), Param.HP) > 2 * Param.GetMaxValue(beginner, Param.HP));

        static int CountGenders() => Realm.World.GetSubSet(ComponentType.Visitor).entities.Select(guest => guest.human.gender).Distinct().Count();
        Entity? FindHero() => Realm.World.GetSubSet(ComponentType.Visitor).entities.FirstOrDefault(guest => guest.human.jobId == hero.id);
    }

    [Fact]
    public void Explorers_camp_where_they_are_but_not_in_the_wall_of_their_hall()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        explorer.ai.priorityState = HumanComponent.STATE_EXPLORE;
        CellComponent hall = realm.Town.town.townhall.cell;
        // Explorers who are at the hall when night falls put up no tent there.
        Assert.False(Camps(hall.xi, hall.yi));
        // Out in the land they camp where they are.
        Assert.True(Camps(2, yi: 2));

        world.LandTests.BuildHouse(realm, explorer);
        StandFarOut(realm, explorer);
        // Explorers far out camp there at night, also when they have a bed at home.
        Assert.True(Camps(explorer.cell.xi, explorer.cell.yi));
        // Who isn't on an outing sleeps at home.
        explorer.ai.priorityState = AIComponent.NoState;
        Assert.False(Camps(hall.xi + 6, hall.yi + 6));
        Assert.True(explorer.ai.HasCommandState(HumanComponent.STATE_GO_HOME));

        bool Camps(int xi, int yi)
        {
            (explorer.cell.xi, explorer.cell.yi) = (xi, yi);
            explorer.ai.RemoveAllCommands();
            AISystem.Sleep(explorer);
            return explorer.ai.HasCommandState(HumanComponent.STATE_SLEEP);
        }
    }

    [Fact]
    public void Pastures_and_exhibits_of_older_saves_follow_the_rules_of_today()
    {
        using var realm = new Realm(1);
        Entity pasture = realm.Build("Pasture"), stand = realm.Build("Bug Case");
        BlockSystem blocks = Realm.World.GetSystem<BlockSystem>();
        blocks.SearchBlockContains(pasture)!.Destroy();
        stand.parameter[Param.UseCount].SetMaxValue(30);
        Assert.Null(TownSystem.SearchEmptyPasture(realm.Town));
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        // An old pasture takes animals in.
        Assert.Equal(pasture, TownSystem.SearchEmptyPasture(realm.Town));
        // An old exhibit can be looked at as often as a new one.
        Param.AddValue(stand, Param.UseCount, 40);
        Assert.Equal(40, Param.GetValue(stand, Param.UseCount));
    }

    [Fact]
    public void Older_realms_get_new_land_and_people_who_can_learn_more()
    {
        using var realm = new Realm(1);
        MapComponent map = Realm.World.map;
        CellComponent hall = realm.Town.town.townhall.cell;
        (int x, int y) = (hall.xi - 20, hall.yi);
        Parameter health = realm.People[0].parameter[Param.HP];
        int limit = health.maxLevel;
        health.SetMaxLevel(limit - 1);
        Assert.True(MapSystem.ChangeMapChip(map, x, y, Data.mapChipData.First(row => row.category == MapChipData.CATEGORY_WATER).id));
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        Assert.NotEqual(MapChipData.CATEGORY_WATER, MapSystem.GetMapChip(map, x, y, building: false)!.mapChip.data.category);
        Assert.Equal(limit, health.maxLevel);
    }

    [Fact]
    public void A_field_ripens_again_and_again()
    {
        using var realm = new Realm(1);
        Entity field = realm.Build("Bread Field");
        GrowSystem nature = Realm.World.GetSystem<GrowSystem>();
        for (int harvest = 0; harvest < 2; harvest++)
        {
            // A field bears nothing until it's ripe, and then all that it can, also after a harvest.
            Assert.False(field.hasGatherable);
            Param.SetValue(field, Param.Vitality, 0, force: true);
            for (int i = 0; i < 50; i++) nature.Update(0);
            Assert.Equal((true, 100), (FarmingSystem.IsAvailableFarm(field), Param.GetRate(field, Param.Vitality)));
            // Each harvest wears a field a little.
            AISystem.Exhaust(realm.People[0], field, levels: true);
            Assert.Equal(harvest + 1, Param.GetValue(field, Param.UseCount));
            // That takes its time.
            for (int i = 0; i < 5; i++) nature.Update(0);
        }

        // A farmer goes to a ripe field in the afternoon.
        Entity farmer = realm.People[0];
        Teach(farmer, SkillData.TYPE_FARM);
        SetHour(14);
        Assert.False(AISystem.DecideFarming(farmer));
        for (int i = 0; i < 50; i++) nature.Update(0);
        Assert.True(AISystem.DecideFarming(farmer));
        // Who harvests a field takes along what it gives.
        Assert.Contains(farmer.ai.scripts, command => command[0] == AISystem.SCR_LIFT);
    }

    [Fact]
    public void An_animal_in_a_pasture_gives_what_its_herder_waits_for()
    {
        const int tending = 2, atPasture = 5, atFeed = 2;
        using var realm = new Realm(2);
        Entity herder = realm.People[0], pasture = realm.Build("Pasture"), feed = realm.Build("Feed Trough");
        Entity animal = Realm.World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false)!;
        // Nobody takes an animal from who has caught it.
        foreach (Entity person in realm.People)
        {
            person.ai.phase = atFeed;
            Realm.World.GetSystem<AISystem>().UpdateCaptureAnimal(person);
        }
        Assert.Equal(animal.id, herder.ai.bl[BKL.ANIMAL_ENTITY_ID]);
        Assert.False(realm.People[1].ai.bl.ContainsKey(BKL.ANIMAL_ENTITY_ID));
        herder.ai.bl[BKL.PASTURE_ENTITY_ID] = pasture.id;
        Realm.World.GetSystem<AISystem>().UpdateCaptureAnimal(herder);
        // Herders carry an animal on their shoulders.
        Assert.Equal((herder, true, animal.monster.data.img, AnimationSet.BEHAVIOR_LIFT_ANIMAL), (animal.position.parent, animal.hasInvisible,
            herder.human.imgIds[HumanComponent.IMG_LIFT], AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, herder.seb.id, 0)));
        // An animal that is brought fills a place in the pasture.
        (herder.ai.bl[BKL.PASTURE_ENTITY_ID], herder.ai.bl[BKL.ANIMAL_ENTITY_ID], herder.ai.phase) = (pasture.id, animal.id, atPasture);
        Realm.World.GetSystem<AISystem>().UpdateCaptureAnimal(herder);
        Assert.Equal(1, Param.GetValue(pasture, Param.Animal));
        // An animal that was brought to a pasture is seen there.
        Assert.False(animal.hasInvisible);
        // Tending takes a while, and brings as much as the animal gives.
        (herder.ai.bl[BKL.PASTURE_ENTITY_ID], herder.ai.bl[BKL.ANIMAL_ENTITY_ID], herder.ai.phase) = (pasture.id, animal.id, tending);
        animal.monster.data.dropNum = 3;
        int before = CountYield();
        Assert.InRange(Tend(), Define.UPDATES_PER_SECOND, 49_999);
        Assert.Equal(before + 3, CountYield());

        for (int i = 1; i < animal.monster.data.maxDropCount; i++)
        {
            // An animal stays in its pasture until it has given all that it can.
            Assert.Equal(1, Param.GetValue(pasture, Param.Animal));
            herder.ai.phase = tending;
            Tend();
        }
        // An animal that has given often enough is gone, and its pasture is free for another one.
        Assert.Equal(0, Param.GetValue(pasture, Param.Animal));
        // A herder who does something else leaves the pasture to others.
        TownSystem.AttachStaff(pasture, herder, 0);
        herder.ai.state = HumanComponent.STATE_BREEDING;
        AISystem.ChangeState(herder, HumanComponent.STATE_WANDER, 0);
        Assert.False(pasture.facility.AnyStaff());

        // An animal that was let go runs away.
        Entity other = Realm.World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false)!;
        (herder.ai.bl[BKL.ANIMAL_ENTITY_ID], herder.ai.state) = (other.id, HumanComponent.STATE_COLLECTING);
        AISystem.ChangeState(herder, HumanComponent.STATE_WANDER, 0);
        Assert.True(other.hasGarbage);

        (herder.ai.bl[BKL.PASTURE_ENTITY_ID], herder.ai.state) = (pasture.id, HumanComponent.STATE_BREEDING);
        DestructSystem.DestructChip(Realm.World, pasture.cell.xi, pasture.cell.yi, [new(pasture.cell.xi, pasture.cell.yi)]);
        Realm.World.GetSystem<AISystem>().UpdateBreeding(herder);
        // Whose pasture is taken away does something else.
        Assert.Equal(HumanComponent.STATE_WANDER, herder.ai.state);

        int Tend()
        {
            int updates = 0;
            for (; updates < 50_000 && herder.ai.phase == tending; updates++) Realm.World.GetSystem<AISystem>().UpdateBreeding(herder);
            return updates;
        }

        static int CountYield() => Realm.World.GetSubSet(ComponentType.Material).entities.ToArray().Sum(e => e.stock.num);
    }

    [Fact]
    public void What_is_caught_joins_the_collection()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        CollectionData fish = Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_FISH);
        int before = fish.stock;
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateProduct(hall.position.x, 0, hall.position.z, (int)DataTypes.Collection, fish.id, 1));
        Assert.Equal(before + 1, fish.stock);
        // Animals for the zoo join the collection, too.
        MonsterData animal = Data.monsterData.First(row => row?.Check(MonsterData.FLAG_FOR_ZOO) == true);
        before = animal.stock;
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateAnimal(hall.position.x, 0, hall.position.z, Direction.DOWN, animal.id, feed: null, 1, 1,
            maxLevel: 1, 0, areaIndexX: 0, areaIndexY: 0, isDraft: false));
        Assert.Equal(before + 1, animal.stock);
    }

    [Fact]
    public void A_chest_on_the_bench_gives_what_it_holds()
    {
        const int atDesk = 3, analysing = 4, done = 6;
        using var realm = new Realm(1);
        Entity thinker = realm.People[0], chest = Realm.World.CreateTreasure(0, 0, 0, 1);
        ItemData item = Data.itemData.First(row => row is { category: ItemData.CATEGORY_GLOBAL_ITEM });
        EquipData gear = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, isUnfound: true } && !row.Check(EquipData.FLAG_EMPTY));
        (int items, int pieces) = (item.stock, gear.stock);
        chest.treasure.resultQueue = new([new(new((int)DataTypes.Item, item.id), 2), new(new((int)DataTypes.Equip, gear.id), 3)]);
        (thinker.ai.subject2, thinker.ai.subject3, thinker.ai.phase) = (realm.Town.town.townhall, chest, atDesk);
        thinker.ai.state = HumanComponent.STATE_TREASURE_ANALYSING;
        // Somebody has begun with it, and taken the rest out already.
        Realm.World.GetSystem<AISystem>().UpdateTreasureAnalysing(thinker);
        Realm.World.GetSystem<AISystem>().UpdateTreasureAnalysing(thinker);
        // Who opens a chest sits at it.
        Assert.Equal(AnimationSet.BEHAVIOR_EQUIP_SIT, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, thinker.seb.id, 0));
        // The lid of a chest is down until something comes out.
        Assert.Equal(0, chest.seb.frame);
        // To open a chest takes some time.
        Assert.Equal((analysing, 2), (thinker.ai.phase, chest.treasure.resultQueue.Count));
        thinker.ai.work2 = 0;
        for (int i = 0; i < 2; i++) Realm.World.GetSystem<AISystem>().UpdateTreasureAnalysing(thinker);
        // The lid of a chest opens when something comes out.
        Assert.Equal(1, chest.seb.frame);
        // All that a chest held goes into stock.
        Assert.Equal((items + 2, pieces + 3), (item.stock, gear.stock));
        // New gear out of a chest is known from then on.
        Assert.True(gear.isFound);
        // A notice tells what a chest held.
        Assert.IsType<game.popupBar.Popup>(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));

        Entity bench = realm.Build(Data.mapChipData.First(row => row?.facilityData?.Check(FacilityData.FLAG_TREASURE_ANALYZABLE) == true));
        bench.facility.AssignStaff(thinker);
        thinker.ai.subject2 = bench;
        AISystem.ChangeState(thinker, HumanComponent.STATE_WANDER, 0);
        // An empty chest is gone.
        Assert.True(chest.isDestroyed);
        // Who has opened a chest leaves the bench to others.
        Assert.False(bench.facility.AnyStaff());

        Entity second = Realm.World.CreateTreasure(0, 0, 0, 1), third = Realm.World.CreateTreasure(0, 0, 0, 1);
        (thinker.ai.subject3, thinker.ai.phase) = (second, done);
        Realm.World.GetSystem<AISystem>().UpdateTreasureAnalysing(thinker);
        // Once somebody has finished with a chest it's gone.
        Assert.True(second.isDestroyed);
        // The game counts the chests that were opened.
        Assert.True(Realm.Counts(Script.Type.TreasureAnalysisCount));

        // Who is called away from a chest leaves the rest in it.
        third.treasure.resultQueue = new([new(new((int)DataTypes.Item, item.id), 2)]);
        (thinker.ai.subject3, thinker.ai.state) = (third, HumanComponent.STATE_TREASURE_ANALYSING);
        AISystem.ChangeState(thinker, HumanComponent.STATE_WANDER, 0);
        Assert.False(third.isDestroyed);

        // Chests have a store of their own.
        const int atStore = 1;
        Entity store = realm.Build(Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_WAREHOUSE }
            && Data.warehouseData[row.facilityData.dataId].materialType == Param.Treasure));
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateTreasure(store.position.x, 0, store.position.z, 1));
        Assert.Equal(1, Param.GetValue(store, Param.Treasure));
        // Only who knows how to open chests goes for the next one.
        thinker.skill.RemoveAllSkills(thinker, force: true);
        Assert.False(Decide());
        Teach(thinker, SkillData.TYPE_TREASURE_ANALYSIS);
        Assert.True(Decide());
        // Who goes for a chest has the bench from then on.
        Assert.True(bench.facility.IsAssigned(thinker));
        thinker.ai.phase = atStore;
        Realm.World.GetSystem<AISystem>().UpdateTreasureAnalysing(thinker);
        // Who goes for a chest takes it out of the store.
        Assert.Equal((0, true), (Param.GetValue(store, Param.Treasure), thinker.ai.subject3?.hasTreasure));

        world.LandTests.BuildHouse(realm, thinker, "Chest Office");
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateTreasure(store.position.x, 0, store.position.z, 1));
        for (int i = 0; i < 9; i++)
        {
            AISystem.ChangeState(thinker, HumanComponent.STATE_WANDER, 0);
            Assert.True(Decide());
            // Who has a Chest Office opens chests there, and leaves the bench in town to others.
            Assert.False(bench.facility.IsAssigned(thinker));
        }

        bool Decide() => Enumerable.Range(0, 100).Any(_ => AISystem.DecideTreasureAnalysing(thinker));
    }

    [Fact]
    public void A_chest_may_hold_glints_pep_and_materials()
    {
        using var realm = new Realm(0);
        Entity chest = Realm.World.CreateTreasure(realm.Town.town.townhall.position.x, 0, 0, 1);
        Realm.State.SubStamina(5);
        ItemData ticket = Data.itemData.First(row => row?.category == ItemData.CATEGORY_TICKET);
        int tickets = ticket.stock;
        (int glints, int pep, int wood) = (Realm.State.GetCoin(), Realm.State.GetStamina(), CountWood());
        Queue<TreasureData.TreasureResult> inside = new([Find(ItemData.CATEGORY_DIA, ItemData.TYPE_DIA, 7),
            Find(ItemData.CATEGORY_POINT, ItemData.TYPE_POINT_STAMINA, 3), Find(ItemData.CATEGORY_POINT, ItemData.TYPE_DIA + Param.Wood, 4),
            new(new((int)DataTypes.Item, ticket.id), 2)]);
        while (inside.Count > 0) AISystem.TreasureBoxResult(inside, chest, addsPopup: false);
        Assert.Equal((glints + 7, pep + 3, wood + 4, tickets + 2), (Realm.State.GetCoin(), Realm.State.GetStamina(), CountWood(), ticket.stock));
        // Numbers that rise out of a chest tell how many glints and how much pep it held.
        Assert.Equal([3, 7], Realm.World.GetSubSet(ComponentType.Effect).entities.Where(e => e.effect.type == EffectComponent.TYPE_GET_POINT)
            .Select(e => e.effect.value1).Order());

        static TreasureData.TreasureResult Find(int category, int type, int count) =>
            new(new((int)DataTypes.Item, Data.itemData.First(row => row != null && row.category == category && row.type == type).id), count);

        static int CountWood() => Realm.World.GetSubSet(ComponentType.Material).entities.Where(e => e.material.data.type == Param.Wood).Sum(e => e.stock.num);
    }

    [Fact]
    public void Worn_land_recovers_where_somebody_works()
    {
        const int atCell = 4, working = 6;
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        (person.cell.xi, person.cell.yi) = (hall.xi + 6, hall.yi + 6);
        // Whatever is taken from the ground wears it.
        AISystem.Exhaust(person, GetGround(), levels: false);
        Assert.Equal(MapChipData.CATEGORY_WASTELAND, GetGround().mapChip.data.category);
        person.ai.phase = atCell;
        Realm.World.GetSystem<AISystem>().UpdateWastelandRestoring(person);
        // Who levels worn ground has a tool in hand.
        Assert.Equal(AnimationSet.BEHAVIOR_EQUIP_LEVELING, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, person.seb.id, 0));
        Assert.NotEqual(person.equip.weapon.img, person.human.imgIds[HumanComponent.IMG_WEAPON]);
        // Who levels worn ground says so.
        Assert.True(Says(person, BalloonFlags.WastelandRestoring));
        // The more worn the ground is, the more steps it takes to level it.
        AISystem.Exhaust(person, GetGround(), levels: false);
        HashSet<int> looks = [];
        for (int i = 0; i < 20_000 && GetGround().mapChip.data.category == MapChipData.CATEGORY_WASTELAND; i++)
        {
            looks.Add(GetGround().image.texId);
            person.ai.phase = working;
            Realm.World.GetSystem<AISystem>().UpdateWastelandRestoring(person);
        }
        Assert.True(looks.Count > 1);
        // Numbers tell how well somebody levels the ground.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_JUMP_NUM);
        // Worn ground that was levelled for long enough is good ground again.
        Assert.NotEqual(MapChipData.CATEGORY_WASTELAND, GetGround().mapChip.data.category);

        Entity GetGround() => MapSystem.GetMapChip(Realm.World.map, person.cell.xi, person.cell.yi, building: false)!;
    }

    /// <summary>Towns may overlap, and the people of the other one would take it back.</summary>
    [Fact]
    public void What_a_carter_brings_is_for_the_own_town()
    {
        const int unloading = 7;
        using var realm = new Realm(1);
        Entity park = realm.Build("Cart Park"), carter = realm.People[0], load = Realm.World.CreateMaterial(park.position.x, 0, park.position.z, 1, 5);
        (carter.ai.subject4, carter.ai.phase) = (load, unloading);
        Realm.World.GetSystem<AISystem>().UpdateTransport(carter);
        Assert.Equal(realm.Town, load.gatherable.town);
    }

    [Fact]
    public void A_tower_of_two_storeys_is_built_and_taken_down_as_one()
    {
        using var realm = new Realm(1);
        Entity tower = realm.Build("Clock Tower");
        // What is built in a town belongs to it.
        Assert.Same(realm.Town, tower.facility.belongTown);
        Entity[] clocks = [.. Realm.World.GetSubSet(ComponentType.MapChip).entities.Where(e => e.mapChip.data.name == "Clock Face")];
        // The upper storey stands on the lower one.
        Assert.Equal(tower.position.y + tower.mapChip.data.height, Assert.Single(clocks).position.y);
        DestructSystem.DestructChip(Realm.World, tower.cell.xi, tower.cell.yi, [new(tower.cell.xi, tower.cell.yi)]);
        realm.Run.Step(40);
        Assert.True(tower.isDestroyed);
        // The upper storey goes with the lower one.
        Assert.True(clocks[0].isDestroyed);
    }

    [Fact]
    public void A_ruin_does_nothing_until_it_is_repaired()
    {
        using var realm = new Realm(1);
        AISystem minds = Realm.World.GetSystem<AISystem>();
        Entity swing = realm.Build("Big Swing"), bath = realm.Build("Old Bath"), well = realm.Build("Talkative Well");
        // Nobody gets well in a ruin.
        Assert.Empty(minds.SearchAvailableRecoveryHpFacilities(realm.People[0]));
        // A ruin does its surroundings no good.
        Assert.False(AroundEffectSystem.CanAffectSurroundingsAroundEffect(well));
        foreach (Entity ruin in new[] { bath, well })
        {
            Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(ruin);
            Realm.World.GetSystem<UpgradeSystem>().FinishUpgrade(ruin);
        }
        // Once a bath is repaired people get well there.
        Assert.Equal([bath], minds.SearchAvailableRecoveryHpFacilities(realm.People[0]));
        // Once a well is repaired it does its surroundings good.
        Assert.True(AroundEffectSystem.CanAffectSurroundingsAroundEffect(well));
        // What isn't a ruin can be used without a repair.
        Assert.True(swing.facility.isAvailable);
    }

    [Fact]
    public void A_spring_heals_one_at_a_time()
    {
        const int arrived = 2, resting = 3;
        using var realm = new Realm(2);
        Entity spring = realm.Build("Warm Spring"), person = realm.People[0];
        foreach (int id in new[] { Param.HP, Param.MP, Param.Energy }) Param.SetValue(person, id, 1, force: false);
        // Who is hurt goes to a spring by themselves.
        Assert.True(Realm.World.GetSystem<AISystem>().SearchAndRecovery(person));
        Assert.Equal((HumanComponent.STATE_RECOVERY, spring.id), (person.ai.nextState, person.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID]));
        AISystem.ChangeState(person, HumanComponent.STATE_RECOVERY, arrived);
        Realm.World.GetSystem<AISystem>().UpdateRecovery(person);
        // Who comes to a free spring gets in.
        Assert.Equal((resting, spring.facility.data.motion),
            (person.ai.phase, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, person.seb.id, 0)));
        // A bar shows how well somebody in a spring is.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Gauge).entities, e => e.gauge.parent == person);
        // While somebody is in a spring, nobody else sets out for it.
        Entity next = realm.People[1];
        Param.SetValue(next, Param.HP, 1, force: false);
        Assert.False(Realm.World.GetSystem<AISystem>().SearchAndRecovery(next));
        next.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID] = spring.id;
        (next.ai.state, next.ai.phase) = (HumanComponent.STATE_RECOVERY, arrived);
        Realm.World.GetSystem<AISystem>().UpdateRecovery(next);
        // Whoever comes to a spring that's taken says so.
        Assert.True(Says(next, BalloonFlags.SomeoneUsing));
        // Whoever comes to a spring that's taken goes again.
        Assert.NotEqual(HumanComponent.STATE_RECOVERY, next.ai.state);
        // Who rests in a spring gets well.
        for (int i = 0; i < 5000 && person.ai.phase == resting; i++) Realm.World.GetSystem<AISystem>().UpdateRecovery(person);
        Assert.Equal(100, Param.GetRate(person, Param.HP));
        // A spring also gives back vigour.
        Assert.True(Param.GetValue(person, Param.Energy) > 1);
        // A spring also gives back MP.
        Assert.True(Param.GetValue(person, Param.MP) > 1);

        // Who has learnt to rest gets well faster in a spring.
        Param.SetValue(person, Param.HP, 1, force: false);
        int rest = AISystem.CalcRecoveryValue(person, spring, Param.HP);
        SkillData skill = Data.skillData.First(row => row?.type == SkillData.TYPE_FACILITY_HP_RECOVERY_UP);
        person.skill.SetSkillAt(0, skill.id, person, force: true, changeStock: false);
        Assert.True(AISystem.CalcRecoveryValue(person, spring, Param.HP) > rest);
        person.parameter[Param.HP].SetMaxValue(1000);
        Entity bath = realm.Build("Old Bath");
        rest = AISystem.CalcRecoveryValue(person, bath, Param.HP);
        Realm.BuildBeside(bath, "Fountain");
        // Springs and baths near a Fountain heal faster.
        Assert.True(AISystem.CalcRecoveryValue(person, bath, Param.HP) > rest);

        // A scratch is enough to go to a spring.
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        (person.ai.nextState, person.ai.priorityState) = (0, 0);
        Param.SetValue(person, Param.HP, Param.GetMaxValue(person, Param.HP) * 9 / 10, force: false);
        Assert.True(Realm.World.GetSystem<AISystem>().SearchAndRecovery(person));

        // People outside the town go home to a spring only when they can hardly stand.
        Assert.Equal([false, true], new[] { 50, 10 }.Select(health =>
        {
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            person.ai.nextState = AIComponent.NoState;
            StandFarOut(realm, person);
            Param.SetValue(person, Param.HP, Param.GetMaxValue(person, Param.HP) * health / 100, force: false);
            return Realm.World.GetSystem<AISystem>().SearchAndRecovery(person);
        }));

        StandOutside(realm, person);
        Assert.True(Goes(50), "Who is hurt doesn't go to a spring.");
        Assert.False(Goes(100), "Who is well goes to a spring.");
        Assert.False(Goes(10, HumanComponent.FLAG_LOOKOUT), "Who keeps watch leaves the tower for a spring.");
        Assert.False(Goes(50, HumanComponent.FLAG_SURVEY), "Who was sent somewhere goes to a spring with a scratch.");
        Assert.False(Goes(50, next: HumanComponent.STATE_GATHER), "Who has something else to do goes to a spring first, with only a scratch.");

        bool Goes(int health, int flag = 0, int next = AIComponent.NoState)
        {
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            (person.ai.nextState, person.ai.priorityState) = (next, AIComponent.NoState);
            person.human.FlagOn(flag);
            Param.SetValue(person, Param.HP, Param.GetMaxValue(person, Param.HP) * health / 100, force: false);
            bool goes = Realm.World.GetSystem<AISystem>().SearchAndRecovery(person);
            person.human.FlagOff(flag);
            return goes;
        }
    }

    /// <summary>Many things gain the same from it. That's told once, and above them.</summary>
    [Fact]
    public void One_board_tells_what_a_scarecrow_is_good_for()
    {
        using var realm = new Realm(1);
        foreach (string name in new[] { "Big Swing", "Odds and Ends", "Parcel Store" }) _ = realm.Build(name);
        List<Entity> boards = [];
        Entity scarecrow = realm.Build("Scarecrow");
        Assert.True(realm.Run.Await(() =>
        {
            boards.AddRange(Realm.World.GetSubSet(ComponentType.Effect).entities
                .Where(e => e.effect.type == EffectComponent.TYPE_AROUND_EFFECT && !boards.Contains(e)));
            return boards.Count > 0;
        }, 300, seconds: 0), "No board tells what a new scarecrow is good for.");
        Assert.False(scarecrow.isDestroyed);
        // When several buildings gain the same from a new one beside them, only one board tells of that gain.
        Entity board = Assert.Single(boards);
        // Nothing hides the board that tells what a new building is good for.
        Assert.False(board.hasDepth);
    }

    [Fact]
    public void Nobody_makes_things_for_fun_that_have_no_room_in_the_stores()
    {
        using var realm = new Realm(8);
        SetHour(12);
        Entity bench = realm.Build("Odds and Ends");
        realm.Build("Parcel Store");
        ItemData tool = Data.itemData.First(row => row?.Check(ItemData.FLAG_TOOL) == true);
        // While there's room for it, people make something at a bench in their free time.
        Assert.Contains(Enumerable.Range(0, 200), _ => Makes(realm.People[0]));
        Realm.State.AddItem(realm.Town, tool, Realm.World.GetSystem<WarehouseSystem>().GetRoom(realm.Town, Param.Item));
        // Nobody makes what finds no room in the stores.
        Assert.DoesNotContain(Enumerable.Range(0, 200), _ => Makes(realm.People[0]));
        // When the stores are full, people still spend free time at a bench, but make nothing.
        Assert.True(realm.Live(() => bench.facility.AnyStaff(), 1500));

        bool Makes(Entity person)
        {
            const int arrived = 2;
            person.parameter[Param.Intelligence].Set(999, 999, force: true);
            person.ai.subject4 = null;
            person.ai.bl[BKL.USE_FACILITY_ENTITY_ID] = bench.id;
            AISystem.ChangeState(person, HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived);
            Realm.World.GetSystem<AISystem>().UpdateUseOutdoorFacility(person);
            person.ai.loopCounter = int.MaxValue;
            Realm.World.GetSystem<AISystem>().UpdateUseOutdoorFacility(person);
            bool hasMade = person.ai.subject4?.product?.itemData != null;
            Assert.True(hasMade == person.ai.scripts.Any(command => command[0] == AISystem.SCR_LIFT), "What's made in free time stays where it is.");
            person.ai.RemoveAllCommands();
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            return hasMade;
        }
    }
}
