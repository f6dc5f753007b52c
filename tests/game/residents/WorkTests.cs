using static tests.residents.Life;

namespace tests.residents;

/// <summary>What becomes of things, places and people by work.</summary>
public class WorkTests
{
    private static World World => Realm.World;

    private static Entity GetGround(Entity e) => MapSystem.GetMapChip(World.map, e.cell.xi, e.cell.yi, building: false)!;

    [Fact]
    public void People_sleep_by_night_and_take_their_tent_down_in_the_morning()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        StandOutside(realm, person);
        Param.SetValue(person, Param.Energy, 1, force: false);
        // It's time for bed from eight in the evening until six.
        Assert.Equal([false, true, true, false], new[] { 19, 20, 5, 6 }.Select(hour =>
        {
            SetHour(hour);
            return AISystem.IsSleepTime();
        }));
        // People go to bed at night; who is outside then sleeps in a tent.
        Await(realm, 21, () => person.ai.bl.ContainsKey(BKL.TENT_ENTITY_ID), 3000);
        Entity tent = World.GetEntity(person.ai.bl[BKL.TENT_ENTITY_ID])!;
        int closed = tent.seb.frame;
        // At dawn a tent is open, and who sleeps in it soon gets up.
        Await(realm, 6, () => tent.seb.frame != closed, 200);
        // In the morning people get up, and take their tent down.
        Await(realm, 7, () => person.ai.state != HumanComponent.STATE_SLEEP, 3000);
        Assert.True(tent.isDestroyed);
    }

    [Fact]
    public void Nobody_carries_more_than_they_can_and_the_rest_stays()
    {
        const int atStore = 2;
        using var realm = new Realm(1);
        Entity person = realm.People[0], store = realm.BuildStore(Data.materialData[1].GetParamId());
        StandOutside(realm, person);
        Entity pile = World.CreateMaterial(person.position.x, 0, person.position.z, 1, 50);
        person.parameter[Param.Movement].Set(7, 7, force: true);
        person.ai.subject4 = pile;
        person.ai.RemoveAllCommands();
        person.ai.AddCommandLift();
        AISystem.Script(person);
        // How good somebody is at lifting says how much they carry at once. The rest stays where it lies.
        Assert.Equal((43, 7), (pile.stock.num, person.ai.subject4.stock.num));

        Entity load = person.ai.subject4;
        person.ai.scripts[0][1] = atStore;
        AISystem.Script(person);
        // Whoever finds no way to the store puts the load down, and others can have it.
        Assert.True(load.gatherable.isFree && load.position.parent == null);
        person.ai.RemoveAllCommands();
        person.ai.AddCommandLift();
        AISystem.Script(person);
        Assert.Same(person, load.gatherable.carrier);

        Stand(person, store.cell.xi, store.cell.yi);
        person.ai.scripts[0][1] = atStore;
        AISystem.Script(person);
        World.GetSystem<MoveSystem>().Update(0);
        World.GetSystem<CellSystem>().Update(0);
        AISystem.Script(person);
        // A load follows its carrier a moment later, and still gets into the store.
        Assert.True(load.isDestroyed);
    }

    /// <summary>It would be gone with them else.</summary>
    [Fact]
    public void Whoever_is_called_away_leaves_their_load_for_others()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        StandOutside(realm, person);
        foreach (int state in new[]
        {
            HumanComponent.STATE_GATHER, HumanComponent.STATE_MINING, HumanComponent.STATE_FARMING, HumanComponent.STATE_LIFT, HumanComponent.STATE_TRANSPORT,
            HumanComponent.STATE_SUPPLY_MATERIAL, HumanComponent.STATE_EXPLORE, HumanComponent.STATE_SCOUTING, HumanComponent.STATE_WASTELAND_RESTORING,
            HumanComponent.STATE_RAIDING, HumanComponent.STATE_COLLECTING, HumanComponent.STATE_CRAFTING, HumanComponent.STATE_USE_OUTDOOR_FACILITY,
        })
        {
            Entity pile = World.CreateMaterial(person.position.x, 0, person.position.z, 1, 5);
            pile.gatherable.Reserve(person);
            pile.position.parent = person;
            pile.Hide();
            (person.ai.subject4, person.ai.state) = (pile, state);
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            Assert.Equal((state, true, null, false), (state, pile.gatherable.isFree, pile.position.parent, pile.hasInvisible));
        }
    }

    /// <summary>On the way home, in a fight, before a till: what somebody carries lies there for others when they fall.</summary>
    [Theory]
    [InlineData(HumanComponent.STATE_GO_HOME)]
    [InlineData(HumanComponent.STATE_BATTLE)]
    [InlineData(HumanComponent.STATE_BILLING)]
    public void Who_falls_drops_their_load(int state)
    {
        using var realm = new Realm(1);
        Entity carrier = realm.People[0];
        Entity logs = World.CreateMaterial(carrier.position.x, 0, carrier.position.z, Data.materialData.First(row => row?.type == Param.Wood).id, 3);
        logs.gatherable.Reserve(carrier);
        (carrier.ai.state, carrier.ai.phase, carrier.ai.subject4) = (state, 1, logs);
        AISystem.PickUp(carrier, 3, changesAnimation: true);
        World.Send(EventType.HumanDown, carrier, World.CreateEnemyMonster(0, 0, 0, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 10));
        realm.Live(100);
        Assert.True(logs.isDestroyed || !logs.hasInvisible);
    }

    [Fact]
    public void A_path_is_fast_and_a_hedge_is_in_the_way()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        TownComponent town = realm.Town.town;
        Vector2D<int> place = CellUtil.GetRange(town.xi + 2, town.yi + 2, town.width - 4, town.height - 4, 2).First(cell =>
            CellUtil.GetRange(cell.x - 1, cell.y - 1, 3, 3, 2).TrueForAll(near =>
                MapSystem.GetMapChip(World, near, building: true)!.mapChip.data is { category: MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_GRASS }));
        Stand(person, place.x, place.y);
        float before = AISystem.GetMoveSpeed(World, person);
        Place("Dirt Path");
        Assert.True(AISystem.GetMoveSpeed(World, person) > before);
        // People walk on a path.
        Assert.Contains(FindWay(), IsThere);
        Place("Hedge");
        // People go around a hedge.
        Assert.DoesNotContain(FindWay(), IsThere);
        // Who finds no way says so.
        Vector2D<int> sea = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).First(cell => !PathFindingSystem.CanEnter(cell.x, cell.y));
        Assert.False(AISystem.MoveStart(person, PathFindingSystem.graph_, sea.x * World.map.stepX, sea.y * World.map.stepZ, 0, through: false));
        Assert.True(Says(person, BalloonFlags.LostWay));
        Assert.True(MapSystem.ChangeMapChip(World.map, place.x + 1, place.y, Data.mapChipData.First(row => row?.name == "Swamp").id));
        Stand(person, place.x + 1, place.y);
        // In a swamp people are slower than on a meadow.
        Assert.True(AISystem.GetMoveSpeed(World, person) < before);

        void Place(string name)
        {
            MapChipData chip = Data.mapChipData.First(row => row?.name == name);
            Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.UP, chip, [place], skipConstruction: true));
        }

        lumet.tarn.ai.pathfinding.Node[] FindWay() => PathFindingSystem.FindPath(place.x - 1, place.y, place.x + 1, place.y)!;

        bool IsThere(lumet.tarn.ai.pathfinding.Node node) => (node.xi_, node.yi_) == (place.x, place.y);
    }

    [Fact]
    public void A_pile_says_how_much_there_is()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        Assert.True(realm.Shows(World.CreateMaterial((hall.xi - 2) * World.map.stepX, 0, (hall.yi - 2) * World.map.stepZ, 1, 137), "137"));
        // Stores and boxes say how much they hold, too, and so does the drop over the hall.
        Entity store = realm.BuildStore(Param.Wood), box = realm.Build("Penny Box");
        Param.SetValue(store, Param.Wood, 38, force: true);
        CoinSystem.AddDeposit(box, ItemData.CopperCoinItem!, 139);
        Assert.True(realm.Shows(store, "38"));
        Assert.True(realm.Shows(box, "139"));
        Realm.State.SubStamina(50);
        realm.Town.town.townhall.parameter[Param.StaminaStock].SetMaxValue(777);
        Param.Full(realm.Town.town.townhall, Param.StaminaStock);
        Assert.True(realm.Shows(realm.Town.town.townhall, "777"));
    }

    [Fact]
    public void What_lies_about_vanishes_after_a_while_unless_somebody_has_it()
    {
        using var realm = new Realm(1);
        Entity pile = World.CreateMaterial(0, 0, 0, 1, 5), carried = World.CreateMaterial(0, 0, 0, 1, 5);
        // What lies about stays for ten minutes.
        Assert.Equal(10 * 60 * Define.UPDATES_PER_SECOND, pile.gatherable.lifeFrame);
        realm.People[0].ai.subject4 = carried;
        AISystem.PickUp(realm.People[0], 5, changesAnimation: false);
        // A pile that somebody wanted to fetch, until something else came between.
        Entity forgotten = World.CreateMaterial(0, 0, 0, 1, 5), rare = World.CreateTreasure(0, 0, 0, Data.treasureData.First(row =>
            row?.Check(TreasureData.FLAG_NON_LOST) == true).id);
        if (!rare.hasGatherable) rare.AddGatherable(null, 40, null);
        forgotten.gatherable.Reserve(realm.People[0]);
        Entity[] all = [pile, forgotten, carried, rare];
        foreach (Entity thing in all) thing.gatherable.lifeFrame = 40;
        for (int i = 0; i < 60; i++)
        {
            // For a while everything that lies about stays there.
            if (i == 20) Assert.All(all, thing => Assert.True(thing.hasGatherable));
            World.GetSystem<MaterialSystem>().Update(0);
        }
        // Of what lay about only what is carried and what is rare is still there.
        Assert.Equal([false, false, true, true], all.Select(thing => thing.hasGatherable));
    }

    [Fact]
    public void A_tree_falls_after_some_blows_and_worn_ground_is_levelled()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        for (int i = 0; i < 200; i++) World.GetSystem<GrowSystem>().Update(0);
        Assert.InRange(Fell(), 10, 19_999);
        // Whoever fells a tree gets better at it.
        Assert.True(person.parameter[Param.Gathering] is { } practice && practice.level + practice.exp + practice.expBuf > 1);
        // The better somebody gathers, the sooner a tree has fallen.
        Assert.True(FellWith(skill: 100) < FellWith(skill: 10) / 2);
        // Some know how to fell a tree at one blow.
        Teach(person, SkillData.TYPE_GATHER_SKIP).flag |= SkillData.FLAG_FORCE_INVOCATION;
        Assert.InRange(Fell(vitality: 1_000_000), 0, 19_999);

        AISystem.Exhaust(person, GetGround(person), levels: false);
        // Ground that an explorer or a scout clears is worn afterwards.
        Assert.Equal(MapChipData.CATEGORY_WASTELAND, GetGround(person).mapChip.data.category);
        // Worn ground gets worse each time that something is taken from it.
        int look = GetGround(person).image.texId;
        AISystem.Exhaust(person, GetGround(person), levels: false);
        Assert.NotEqual(look, GetGround(person).image.texId);
        AISystem.Exhaust(person, GetGround(person), levels: true);
        // Ground that is levelled is no longer worn.
        Assert.Equal(MapChipData.CATEGORY_GROUND, GetGround(person).mapChip.data.category);

        int FellWith(int skill)
        {
            person.parameter[Param.Gathering].Set(skill, skill, force: true);
            return Fell(vitality: 1000);
        }

        int Fell(int vitality = 0)
        {
            Vector2D<int> place = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN)
                .First(cell => MapSystem.GetMapChip(World.map, cell.x, cell.y, building: false) is { hasParameter: true } chip
                    && MaterialSystem.HasNatureChild(chip) && Param.GetValue(chip, Param.Vitality) > 0);
            Stand(person, place.x, place.y);
            if (vitality > 0) GetGround(person).parameter[Param.Vitality].SetMaxValue(vitality);
            Param.Full(GetGround(person), Param.Vitality);
            person.ai.RemoveAllCommands();
            person.ai.AddCommandGather(leveling: true);
            int blows = 0;
            for (; blows < 20_000 && MaterialSystem.HasNatureChild(GetGround(person)); blows++)
            {
                Param.Full(person, Param.MP);
                AISystem.Script(person);
            }
            return blows;
        }
    }

    [Fact]
    public void The_ground_gives_its_own_material_and_chests_for_its_district()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        StandOutside(realm, person);
        AreaData district = World.GetSystem<AreaSystem>().GetArea(person.cell.xi, person.cell.yi)!.area.data;
        TerrainData meadow = AISystem.GetTerrainData(GetGround(person));
        Array.Clear(meadow.materialPoints);
        (meadow.materialPoints[Param.Wood], district.materialPoints[Param.Wood]) = (3, 2);
        (meadow.dropGroupId, meadow.materialDropRate, meadow.minDropNum, meadow.maxDropNum) = (-1, 1000, 2, 2);
        AISystem.Exhaust(person, GetGround(person), levels: false);
        // Whoever works on the ground finds the material of that ground, each time the ground's amount and the district's added up.
        Assert.Equal([(Param.Wood, 5), (Param.Wood, 5)], World.GetSubSet(ComponentType.Material).entities.ToArray()
            .Where(e => (e.cell.xi, e.cell.yi) == (person.cell.xi, person.cell.yi)).Select(e => (e.material.data.type, e.stock.num)));

        TreasureData rare = Data.treasureData.First(row => row != null && row.minLevel > district.level);
        TreasureData plain = Data.treasureData.First(row => row != null && row.minLevel <= district.level && row.maxLevel >= district.level);
        (rare.group, plain.group, meadow.dropGroupId, meadow.itemDropRate) = (999, 999, 999, 1000);
        for (int i = 1; i < 8; i++)
        {
            Stand(person, person.cell.xi + 1, person.cell.yi);
            if (AISystem.GetTerrainData(GetGround(person)) == meadow) AISystem.Exhaust(person, GetGround(person), levels: false);
        }
        Entity[] chests = World.GetSubSet(ComponentType.Treasure).entities.ToArray();
        // There are chests, and only such as fit the district.
        Assert.NotEmpty(chests);
        Assert.All(chests, chest => Assert.Same(plain, chest.treasure.data));
    }

    [Fact]
    public void Only_one_at_a_time_goes_to_a_tree()
    {
        using var realm = new Realm(2);
        Entity tree = World.GetSystem<TownNatureSystem>().EnumerateNaturesInTown(realm.Town).First();
        // Whoever finds somebody else at the nearest tree leaves it to them.
        Assert.Equal([true, false], realm.People.Take(2).Select(person =>
        {
            person.ai.RemoveAllCommands();
            Stand(person, tree.cell.xi, tree.cell.yi);
            AISystem.ChangeState(person, HumanComponent.STATE_GATHER, 0);
            return person.ai.HasCommand(AISystem.SCR_GATHER);
        }));
    }

    [Fact]
    public void Farmers_are_quick_in_the_fields_and_on_worn_ground_and_each_has_a_field_alone()
    {
        const int working = 6, stroke = 11;
        using var realm = new Realm(2);
        Entity farmer = realm.People[0], other = realm.People[1], field = realm.Build(MapChipData.CATEGORY_FARM, type: MapChipData.TYPE_FARMING);
        farmer.skill.RemoveAllSkills(farmer, force: true);
        field.parameter[Param.Vitality].SetMaxValue(1000);
        farmer.parameter[Param.Gathering].Set(100, 100, force: true);
        farmer.parameter[Param.Dexterity].Set(100, 100, force: true);
        (int harvest, int mended) = (Harvest(), Mend());
        foreach (Entity person in realm.People) Teach(person, SkillData.TYPE_FARM);
        // Who has learnt to farm is clearly quicker in the fields and on worn ground.
        Assert.True(Harvest() < harvest * 4 / 5);
        Assert.True(Mend() > mended * 5 / 4);

        SetHour(14);
        Ripen();
        // Only one farmer at a time goes to a field.
        Assert.Equal([true, false], new[] { farmer, other }.Select(AISystem.DecideFarming));
        field.gatherable.Cancel(farmer);
        // People harvest only the fields of their own town.
        Assert.Equal([false, true], new[] { null, realm.Town }.Select(town =>
        {
            field.facility.belongTown = town;
            return AISystem.DecideFarming(other);
        }));

        void Ripen()
        {
            for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
            // A field ripens by itself.
            Assert.True(field.hasGatherable);
        }

        int Harvest()
        {
            Ripen();
            Stand(farmer, field.cell.xi, field.cell.yi);
            farmer.ai.RemoveAllCommands();
            farmer.ai.AddCommandGather(leveling: true);
            int updates = 0;
            for (; updates < 20_000 && field.hasGatherable; updates++) AISystem.Script(farmer);
            return updates;
        }

        int Mend()
        {
            CellComponent hall = realm.Town.town.townhall.cell;
            Stand(farmer, hall.xi + 6, hall.yi + 6);
            if (GetGround(farmer).mapChip.data.category != MapChipData.CATEGORY_WASTELAND) AISystem.Exhaust(farmer, GetGround(farmer), levels: false);
            Parameter health = GetGround(farmer).parameter[Param.HP];
            health.SetMaxValue(10_000);
            health.Set(10_000, 10_000, force: false);
            (farmer.ai.state, farmer.ai.phase, farmer.ai.work1) = (HumanComponent.STATE_WASTELAND_RESTORING, working, stroke);
            Minds.UpdateWastelandRestoring(farmer);
            return 10_000 - health.value;
        }
    }

    [Fact]
    public void Scouts_look_around_outside_the_town()
    {
        const int atHut = 1;
        using var realm = new Realm(1);
        Entity scout = realm.People[0], hut = realm.Build(MapChipData.CATEGORY_EXPEDITION_HUT);
        (scout.ai.bl[BKL.EXPEDITION_HUT_ENTITY_ID], scout.ai.state, scout.ai.phase) = (hut.id, HumanComponent.STATE_SCOUTING, atHut);
        Minds.UpdateScouting(scout);
        // Scouts go to three places, all of them outside the town.
        Assert.Equal(3, scout.ai.path!.Count);
        Assert.DoesNotContain(scout.ai.path!, cell => TownSystem.IsTownTerritory(realm.Town, cell.x, cell.y));

        // Scouts take home what lies at the places where they look around.
        const int atCell = 4;
        Vector2D<int> place = scout.ai.path!.First();
        Stand(scout, place.x, place.y);
        Entity pile = World.CreateMaterial(scout.position.x, 0, scout.position.z, 1, 5);
        scout.ai.phase = atCell;
        Minds.UpdateScouting(scout);
        Assert.Equal((pile, scout, true), (scout.ai.subject4, pile.gatherable.carrier, scout.ai.HasCommand(AISystem.SCR_LIFT)));
    }

    [Fact]
    public void Who_has_nothing_to_do_strolls_in_town()
    {
        using var realm = new Realm(1);
        Entity idler = realm.People[0];
        // Strollers stay in town.
        Assert.All(StrollFrom(realm.Town.town.xi + 1, realm.Town.town.yi + 1), goal => Assert.True(TownSystem.IsTownTerritory(realm.Town, goal.Xi, goal.Yi)));
        Entity store = realm.Build("Wood Store");
        // Nobody strolls about on a store.
        Assert.DoesNotContain((store.cell.xi, store.cell.yi), StrollFrom(store.cell.xi, store.cell.yi));

        (int Xi, int Yi)[] StrollFrom(int xi, int yi) => [.. Enumerable.Range(0, 200).Select(_ =>
        {
            Stand(idler, xi, yi);
            idler.ai.RemoveAllCommands();
            AISystem.ChangeState(idler, HumanComponent.STATE_WANDER, 0);
            Minds.UpdateWander(idler);
            int[] way = idler.ai.scripts.Find(command => command[0] == AISystem.SCR_MOVE_ROUTE)!;
            return (way[AISystem.MoveCommand.X] / World.map.stepX, way[AISystem.MoveCommand.Z] / World.map.stepZ);
        })];
    }

    [Fact]
    public void Goods_that_find_their_store_full_go_to_another_one_or_lie_before_the_hall()
    {
        const int storing = 2, done = 1;
        using var realm = new Realm(1);
        Entity carrier = realm.People[0], store = BuildStore();
        ItemData parcel = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        Realm.State.AddItem(realm.Town, parcel, World.GetSystem<WarehouseSystem>().GetRoom(realm.Town, Param.Item));
        int owned = Realm.State.GetItemStock(realm.Town, parcel);
        Entity load = Bring();
        // While all stores are full, goods lie before the hall, where everybody can fetch them.
        Assert.True(realm.Live(() => load.gatherable?.isFree == true && !load.hasInvisible, 1000));
        Assert.InRange(CellUtil.MeasureManhattanDistance(load.cell, realm.Town.town.townhall.cell), 0, 4);
        Assert.Equal(owned, Realm.State.GetItemStock(realm.Town, parcel));

        load.Destroy();
        BuildStore();
        Bring();
        // As soon as another store has room, goods are brought there.
        Assert.True(realm.Live(() => Realm.State.GetItemStock(realm.Town, parcel) == owned + 1, 1000));

        Entity BuildStore() => realm.Build("Parcel Store");

        // It was full before they arrived.
        Entity Bring()
        {
            Stand(carrier, store.cell.xi, store.cell.yi);
            Entity goods = World.CreateProduct(carrier.position.x, 0, carrier.position.z, (int)DataTypes.Item, parcel.id, 1);
            goods.AddGatherable(carrier, 10_000, null);
            carrier.ai.RemoveAllCommands();
            (carrier.ai.state, carrier.ai.phase, carrier.ai.subject4) = (HumanComponent.STATE_GATHER, 0, goods);
            AISystem.PickUp(carrier, 1, changesAnimation: true);
            carrier.ai.AddCommandLift();
            carrier.ai.scripts[0][1] = storing;
            carrier.ai.AddCommandPhase(done);
            return goods;
        }
    }

    [Fact]
    public void Goods_that_fall_onto_their_like_join_them()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        int parcel = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM }).id;
        (Entity pile, Entity more) = (Create(2), Create(3));
        realm.Run.Step();
        World.Send(EventType.ProjectileImpact, more);
        Assert.Equal((true, 5), (more.isDestroyed, pile.stock.num));

        Entity Create(int count) =>
            World.CreateProduct((hall.xi + 5) * World.map.stepX, 0, (hall.yi + 5) * World.map.stepZ, (int)DataTypes.Item, parcel, count);
    }

    [Fact]
    public void Materials_are_carried_to_a_store_that_has_room()
    {
        const int done = 1;
        using var realm = new Realm(1);
        Entity carrier = realm.People[0], store = realm.Build(WarehouseSystem.GetStores(Param.Wood)[0]);
        StandOutside(realm, carrier);
        Entity logs = World.CreateMaterial(carrier.position.x, 0, carrier.position.z, Data.materialData.First(row => row?.type == Param.Wood).id, 3);
        logs.gatherable.Reserve(carrier);
        carrier.ai.RemoveAllCommands();
        (carrier.ai.state, carrier.ai.phase, carrier.ai.subject4) = (HumanComponent.STATE_GATHER, 0, logs);
        AISystem.PickUp(carrier, 3, changesAnimation: true);
        // It's seen that people carry something, and what.
        int load = logs.material.data.GetDropImgId();
        Assert.Equal((AnimationSet.BEHAVIOR_LIFT, load), GetHands());
        carrier.ai.AddCommandLift();
        carrier.ai.AddCommandPhase(done);
        // What people carry home ends in the store.
        Assert.True(realm.Live(() => Param.GetValue(store, Param.Wood) == 3, 1000), Tell(carrier));
        // Who has put a load into the store has empty hands.
        Assert.NotEqual(load, GetHands().Load);

        (int Pose, int Load) GetHands() =>
            (AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, carrier.seb.id, 0), carrier.human.imgIds[HumanComponent.IMG_LIFT]);
    }

    [Fact]
    public void Who_runs_gets_tired_and_walks_again_afterwards()
    {
        using var realm = new Realm(1);
        Entity runner = realm.People[0];
        runner.ai.RemoveAllCommands();
        runner.human.FlagOn(HumanComponent.FLAG_DASH);
        runner.ai.AddCommandMove((int)runner.position.x, (int)runner.position.z);
        int before = Param.GetValue(runner, Param.Energy);
        AISystem.Script(runner);
        Assert.Equal(before - 1, Param.GetValue(runner, Param.Energy));
        AISystem.ChangeState(runner, HumanComponent.STATE_WANDER, 0);
        // Whoever was running walks again when they begin something else.
        Assert.False(runner.human.Check(HumanComponent.FLAG_DASH));
    }

    [Fact]
    public void What_people_know_by_heart_helps_them_on_their_way_and_on_the_site()
    {
        const int arrived = 2;
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        SkillData skill = Teach(person, SkillData.TYPE_HP_AUTO_RECOVERY);
        Param.SetValue(person, Param.HP, 1, force: false);
        person.ai.RemoveAllCommands();
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 1);
        (person.speed.vx, person.ai.loopCounter) = (1, 5 * Define.UPDATES_PER_SECOND);
        Minds.UpdateResident(person);
        // Some get well by themselves on their way, a little every five seconds.
        Assert.Equal(1 + skill.value, Param.GetValue(person, Param.HP));
        // A number tells how much health somebody has got back.
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_RECOVERY_NUM);
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 1);
        (person.speed.vx, person.speed.vz, person.ai.loopCounter) = (0, 0, 10 * Define.UPDATES_PER_SECOND);
        Minds.UpdateResident(person);
        // Who gets well by walking gets no better while they stand still.
        Assert.Equal(1 + skill.value, Param.GetValue(person, Param.HP));

        Teach(person, SkillData.TYPE_TELEPORT);
        (int xi, int yi) = (person.cell.xi, person.cell.yi - 35);
        // Who has learnt to leap walks when the way is shorter than 35 cells.
        Assert.False(TryOften(() => AISystem.UseTeleportIfSatisfyConditions(person, xi, yi + 1)));
        // When the way is 35 cells long, who has learnt to leap is there at once.
        Assert.True(TryOften(() => AISystem.UseTeleportIfSatisfyConditions(person, xi, yi)));
        Assert.Equal((xi * World.map.stepX, yi * World.map.stepZ), ((int)person.position.x, (int)person.position.z));

        Teach(person, SkillData.TYPE_BUILD_SKIP);
        TownComponent town = realm.Town.town;
        MapChipData larder = Data.mapChipData.First(row => row?.name == "Larder");
        Vector2D<int> place = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell =>
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, larder, [cell], constructStart: true, constructEnd: false));
        Entity site = MapSystem.GetMapChip(World, place, building: true)!;
        // Some know how to end the work on a site at one blow.
        Assert.True(TryOften(() =>
        {
            (person.ai.subject, person.ai.state, person.ai.phase) = (site, HumanComponent.STATE_CONSTRUCT, arrived);
            Minds.UpdateConstruct(person);
            // Who builds has a hammer in hand.
            Assert.Equal(DataCache.hammer!.img, person.human.imgIds[HumanComponent.IMG_WEAPON]);
            return site.construction.passingFrame > site.construction.endFrame;
        }));
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        // Who is done with building takes their own weapon again.
        Assert.Equal(person.equip.weapon.img, person.human.imgIds[HumanComponent.IMG_WEAPON]);

        bool TryOften(Func<bool> succeeds)
        {
            for (int i = 0; i < 500; i++)
            {
                Param.Full(person, Param.MP);
                if (succeeds()) return true;
            }
            return false;
        }
    }

    [Fact]
    public void One_goes_for_the_fallen_who_lie_there_for_a_while_and_explorers_stay_out()
    {
        using var realm = new Realm(4);
        (Entity fallen, Entity explorer, Entity rescuer, Entity other) = (realm.People[0], realm.People[1], realm.People[2], realm.People[3]);
        int lives = Param.GetValue(fallen, Param.Life);
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        for (int i = 0; i < 50 * Define.UPDATES_PER_SECOND; i++) Minds.UpdateDown(fallen);
        // Who has fallen lies there for a while before it costs a life.
        Assert.Equal((AISystem.DownStep.Lying, lives), (fallen.ai.phase, Param.GetValue(fallen, Param.Life)));
        // Who has fallen says so.
        Assert.True(Says(fallen, BalloonFlags.Down));
        explorer.ai.priorityState = HumanComponent.STATE_EXPLORE;
        // Towns look for their fallen again and again, so that nobody is forgotten.
        TownSystem towns = World.GetSystem<TownSystem>();
        towns.GetWoundeds(realm.Town.town.id).Clear();
        for (int i = 0; i < 20; i++) towns.Update(0);
        Assert.Equal([fallen], towns.GetWoundeds(realm.Town.town.id));
        Param.SetValue(other, Param.HP, 0, force: true);
        // Who has no health left carries nobody home.
        Assert.False(Minds.SearchAndRescue(other));
        Param.Full(other, Param.HP);
        // Whoever helped to beat a landlord a moment ago is still hidden.
        rescuer.ai.state = HumanComponent.STATE_CONQUERING;
        rescuer.Hide();
        // Only one resident goes to the fallen, and nobody who explores.
        Assert.Equal([false, true, false], new[] { explorer, rescuer, other }.Select(Minds.SearchAndRescue));
        Assert.False(rescuer.hasInvisible);

        (fallen.ai.phase, fallen.position.parent) = (AISystem.DownStep.Carried, rescuer);
        AISystem.ChangeState(rescuer, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        Minds.UpdateDown(fallen);
        // When the rescuer falls, too, each of them lies where they are, and can be fetched.
        Assert.True(fallen is { ai.phase: AISystem.DownStep.Fall, position.parent: null });
    }

    /// <summary>They would be missing at their post, or in the way, for ever.</summary>
    [Fact]
    public void Who_was_led_away_goes_back_on_duty_and_leaves_the_spring_to_others()
    {
        using var realm = new Realm(2);
        (Entity guard, Entity bather) = (realm.People[0], realm.People[1]);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER), spring = realm.Build("Warm Spring");
        TownSystem.AttachStaff(tower, guard, 0);
        guard.ai.priorityState = AIComponent.NoState;
        spring.facility.AssignStaff(bather);
        Assert.True(spring.facility.IsAssigned(bather));
        AISystem.ChangeState(bather, HumanComponent.STATE_WANDER, 0);
        for (int i = 0; i < 20; i++) World.GetSystem<TownSystem>().Update(0);
        Assert.Equal((HumanComponent.STATE_LOOKOUT, false), (guard.ai.priorityState, spring.facility.IsAssigned(bather)));

        guard.ai.RemoveAllCommands();
        Minds.ToNextState(guard, 0);
        // Who is on duty goes back to the tower.
        Assert.True(guard.ai.HasCommandState(HumanComponent.STATE_LOOKOUT));

        // Who has rested in their own bed keeps it when they get up.
        Entity bed = world.LandTests.BuildHouse(realm, bather).land.furnitures.First(thing => thing.facility.IsAssigned(bather));
        (bather.ai.state, bather.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID]) = (HumanComponent.STATE_RECOVERY, bed.id);
        AISystem.ChangeState(bather, HumanComponent.STATE_WANDER, 0);
        Assert.True(bed.facility.IsAssigned(bather));
    }

    /// <summary>An empty mine rests for minutes, and its miners are free for something else meanwhile.</summary>
    [Fact]
    public void Miners_who_have_turned_to_something_else_stay_with_it_when_the_mine_is_full_again()
    {
        using var realm = new Realm(2);
        (Entity guard, Entity explorer) = (realm.People[0], realm.People[1]);
        Entity mine = realm.Build(MapChipData.CATEGORY_MINE), tower = realm.Build(MapChipData.CATEGORY_TOWER);
        TownSystem.AttachStaff(mine, guard, 0);
        TownSystem.AttachStaff(tower, guard, 0);
        // Nobody has two posts: each would call them back from the other for ever.
        Assert.Equal((false, true), (mine.facility.IsAssigned(guard), tower.facility.IsAssigned(guard)));
        ModifyAnimatinSystem.Play(guard, ModifyAnimationComponent.Type.FadeOutAndHide, 5);
        Minds.ExitMining(guard);
        for (int i = 0; i < 10; i++) World.GetSystem<ModifyAnimatinSystem>().Update(0);
        // Who is called away while going into the mine is seen.
        Assert.False(guard.hasInvisible);

        TownSystem.AttachStaff(mine, explorer, 0);
        mine.facility.FlagOn(FacilityComponent.FLAG_RECOVERING);
        mine.facility.recoveryFinishTimeMillis = 1;
        World.GetSystem<DispatchSystem>().Send([explorer], mine.cell.xi - 14, mine.cell.yi);
        for (int i = 0; i < 20; i++) World.GetSystem<MiningSystem>().Update(0);
        // Whoever explores was paid for.
        Assert.Equal((false, HumanComponent.STATE_EXPLORE), (mine.facility.isRecovering, explorer.ai.priorityState));
        TownSystem.DetachStaff(mine, explorer);
        // Whoever loses a post while exploring goes on exploring.
        Assert.Equal((HumanComponent.STATE_EXPLORE, false), (explorer.ai.priorityState, explorer.ai.HasCommandState(HumanComponent.STATE_WANDER)));
    }

    [Fact]
    public void A_hurt_guard_rests_first_and_one_without_a_tower_is_free()
    {
        using var realm = new Realm(1);
        MapChipData chip = Data.mapChipData.First(row => row?.name == "Warm Spring");
        Entity guard = realm.People[0], tower = realm.Build(MapChipData.CATEGORY_TOWER), spring = realm.Build(chip);
        SetHour(22);
        TownSystem.AttachStaff(tower, guard, 0);
        Param.SetValue(guard, Param.HP, Param.GetMaxValue(guard, Param.HP) / 2, force: false);
        guard.ai.RemoveAllCommands();
        AISystem.ChangeState(guard, HumanComponent.STATE_LOOKOUT, 0);
        Assert.Equal((HumanComponent.STATE_RECOVERY, true), (guard.ai.state, spring.facility.IsAssigned(guard)));
        TownSystem.DetachAllStaffs(spring);
        // Guards whose spring is torn down go back to their tower, and don't stroll about first.
        Assert.Empty(guard.ai.scripts);
        spring.facility.AssignStaff(guard);
        // Whoever is well again makes room in the spring.
        Param.Full(guard, Param.HP);
        AISystem.ChangeState(guard, HumanComponent.STATE_LOOKOUT, 0);
        Assert.Equal((HumanComponent.STATE_LOOKOUT, false), (guard.ai.state, spring.facility.AnyStaff()));

        // Who is called to a party leaves the tower.
        guard.human.FlagOn(HumanComponent.FLAG_CONQUEST);
        Minds.UpdateLookout(guard);
        Assert.NotEqual(HumanComponent.STATE_LOOKOUT, guard.ai.state);
        AISystem.ChangeState(guard, HumanComponent.STATE_LOOKOUT, 0);

        guard.human.staffId = -1;
        Minds.UpdateLookout(guard);
        // Who has no tower is no guard any more.
        Assert.False(guard.human.Check(HumanComponent.FLAG_LOOKOUT));
        // The hurt go to the better spring.
        Param.SetValue(guard, Param.HP, 1, force: false);
        Assert.Same(spring, Minds.SearchAvailableRecoveryHpFacility(guard));
        Entity better = realm.Build("Hot Spring");
        Assert.Same(better, Minds.SearchAvailableRecoveryHpFacility(guard));
        better.facility.AssignStaff(tower);
        spring.facility.belongTown = tower;
        // A spring heals only the people of its own town.
        Assert.Null(Minds.SearchAvailableRecoveryHpFacility(guard));
    }

    [Fact]
    public void A_carter_takes_coins_out_of_their_box_and_nothing_that_finds_no_room_at_home()
    {
        const int arrived = 4, back = 7;
        using var realm = new Realm(2);
        Entity carter = realm.People[0], fellow = realm.People[1], hall = realm.Town.town.townhall,
            box = realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        CoinSystem.AddDeposit(box, ItemData.CopperCoinItem!, 10);
        carter.parameter[Param.Movement].Set(4, 4, force: true);
        (carter.cell.xi, carter.cell.yi) = (box.cell.xi, box.cell.yi);
        Load(Param.CopperCoin);
        Assert.Equal((6, 4), (CoinSystem.GetDeposit(box), carter.ai.subject4?.stock.num));
        // Carters say that their load is heavy.
        Assert.True(Says(carter, BalloonFlags.Lift));

        Entity bits = realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Silver);
        CoinSystem.AddDeposit(bits, ItemData.SilverCoinItem!, 10);
        (carter.cell.xi, carter.cell.yi) = (bits.cell.xi, bits.cell.yi);
        Load(Param.SilverCoin);
        // Carters fetch the more valuable coins, too.
        Assert.Equal((6, 4), (CoinSystem.GetDeposit(bits), carter.ai.subject4?.stock.num));

        (carter.cell.xi, carter.cell.yi) = (hall.cell.xi - 3, hall.cell.yi);
        Param.Full(realm.Town, Param.Wood);
        Load(Param.Wood);
        // What finds no room at home isn't loaded.
        Assert.Equal((100, null), (Param.GetRate(realm.Town, Param.Wood), carter.ai.subject4));
        Param.AddValue(realm.Town, Param.Wood, -3);
        Load(Param.Wood);
        Assert.Equal(3, carter.ai.subject4?.stock.num);
        Param.AddValue(realm.Town, Param.Wood, 3);
        (fellow.cell.xi, fellow.cell.yi) = (carter.cell.xi, carter.cell.yi);
        Load(Param.Wood, by: fellow);
        // What one carter brings takes the room of what another would load.
        Assert.Null(fellow.ai.subject4);

        SetHour(22);
        carter.ai.RemoveAllCommands();
        carter.ai.phase = back;
        Minds.UpdateTransport(carter);
        // By night carters go home to sleep.
        Assert.True(carter.ai.HasCommandState(HumanComponent.STATE_SLEEP) || carter.ai.HasCommandState(HumanComponent.STATE_GO_HOME));

        Entity parcels = realm.BuildStore(Param.Item);
        ItemData food = Data.itemData.First(item => item is { category: ItemData.CATEGORY_ITEM } && item.Check(ItemData.FLAG_FOOD));
        World.GetSystem<ItemSystem>().PushItemToWarehouse(parcels, ItemData.GoldCoinItem!);
        foreach (Entity store in World.GetSystem<WarehouseSystem>().GetWarehouseTable(realm.Town)![Param.Item])
            while (Param.GetRate(store, Param.Item) < 100) World.GetSystem<ItemSystem>().PushItemToWarehouse(store, food);
        (carter.cell.xi, carter.cell.yi) = (parcels.cell.xi, parcels.cell.yi);
        Load(Param.Item, ItemData.FLAG_FOOD);
        // Goods that find no room at home stay where they are, too, and so do coins without a box there.
        Assert.Null(carter.ai.subject4);
        Load(Param.GoldCoin);
        Assert.Null(carter.ai.subject4);
        World.GetSystem<ItemSystem>().PopItemFromWarehouse(parcels, food, 3)!.Destroy();
        (fellow.cell.xi, fellow.cell.yi) = (box.cell.xi, box.cell.yi);
        Load(Param.CopperCoin, by: fellow);
        Assert.NotNull(fellow.ai.subject4);
        Load(Param.Item, ItemData.FLAG_FOOD);
        // Coins that go into a box take no room from goods.
        Assert.Equal(3, carter.ai.subject4?.stock.num);

        Entity wood = realm.BuildStore(Param.Wood);
        Param.AddValue(wood, Param.Wood, 10);
        Param.Full(realm.Town, Param.Wood);
        (carter.cell.xi, carter.cell.yi) = (wood.cell.xi, wood.cell.yi);
        Load(Param.Wood);
        // When the hall is full, there's still room in the stores.
        Assert.Equal(4, carter.ai.subject4?.stock.num);

        void Load(int cargo, int option = 0, Entity? by = null)
        {
            Entity loader = by ?? carter;
            AISystem.HireCarter(by == null ? hall : box, loader, realm.Town, cargo, option);
            (loader.ai.state, loader.ai.phase) = (HumanComponent.STATE_TRANSPORT, arrived);
            Minds.UpdateTransport(loader);
        }
    }

    [Fact]
    public void Who_comes_home_on_horseback_leaves_the_horse_in_its_stable()
    {
        const int arrived = 2;
        using var realm = new Realm(1);
        Entity rider = realm.People[0], stable = realm.Build(MapChipData.CATEGORY_STABLE);
        VehicleRentalSystem stables = World.GetSystem<VehicleRentalSystem>();
        Assert.True(stables.ReserveToRent(stable, rider) && stables.Rent(stable, rider));
        AISystem.GetOn(rider, stable.facility.data.vehicleId);
        (rider.ai.subject, rider.ai.state, rider.ai.phase) = (stable, HumanComponent.STATE_GO_TOWN, arrived);
        Minds.UpdateGoTown(rider);
        // Who comes home on horseback gets off.
        Assert.False(AISystem.IsOnVehicle(rider));
        // Others can have a horse that was brought back.
        Assert.True(stables.IsRentable(stable));
    }

    [Fact]
    public void Anglers_catch_what_lives_in_their_district_or_nothing_worth_having()
    {
        const int atSpot = 2;
        using var realm = new Realm(1);
        realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        Entity angler = realm.People[0], spot = realm.Build(MapChipData.CATEGORY_FISHING_SPOT);
        (angler.ai.bl[BKL.COLLECTING_SPOT_ENTITY_ID], angler.ai.state) = (spot.id, HumanComponent.STATE_COLLECTING);
        AreaData district = World.GetSystem<AreaSystem>().GetArea(spot.cell.xi, spot.cell.yi)!.area.data;
        foreach (int level in new[] { district.level, 30 })
        {
            district.level = level;
            for (int i = 0; i < 300; i++)
            {
                angler.ai.RemoveAllCommands();
                angler.ai.phase = atSpot;
                Minds.UpdateCollecting(angler);
                CollectionData prey = Data.collectionData[angler.ai.bi[BKI.COLLECT_DATA_ID]];
                bool livesThere = prey.areaLevel <= level && (prey.terrain == -1 || prey.terrain == district.terrain);
                Assert.True(livesThere || prey.Check(CollectionData.FLAG_MISS), prey.name);
            }
        }
    }

    [Fact]
    public void What_gets_away_is_not_caught()
    {
        const int collecting = 3, caught = 4;
        using var realm = new Realm(1);
        realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        Entity angler = realm.People[0], spot = realm.Build(MapChipData.CATEGORY_FISHING_SPOT);
        CollectionData fish = Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_FISH);
        Assert.Equal([false, true], new[] { 1, 0 }.Select(Catch));
        // Who catches nothing says so.
        Assert.True(Says(angler, BalloonFlags.Failure));
        // What was caught is shown.
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities,
            e => (e.effect.type, e.effect.value2) == (EffectComponent.TYPE_GET_COLLECTION, fish.id));
        // Fishing takes its time.
        (angler.ai.state, angler.ai.phase, angler.ai.bi[BKI.COLLECTING_FRAME]) = (HumanComponent.STATE_COLLECTING, collecting, 0);
        Minds.UpdateCollecting(angler);
        Assert.Equal(collecting, angler.ai.phase);
        HashSet<int> poses = [];
        for (int i = 0; i < 20_000 && angler.ai.phase == collecting; i++)
        {
            Minds.UpdateCollecting(angler);
            poses.Add(AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, angler.seb.id, 0));
        }
        // The float goes down when something bites.
        Assert.Contains(AnimationSet.BEHAVIOR_FISHING_CAUGHT, poses);
        // The angler pulls when something has bitten.
        Assert.Contains(AnimationSet.BEHAVIOR_FISHING_DRAW, poses);

        // Skilled anglers lose less of what bites.
        int[] catches = [.. new[] { 1, 999 }.Select(skill =>
        {
            angler.parameter[Param.Gathering].Set(skill, skill, force: true);
            return Enumerable.Range(0, 500).Count(_ => AISystem.DecideToCollectSuccessfully(angler));
        })];
        Assert.True(catches[1] > catches[0] + 50);

        bool Catch(int hasFailed)
        {
            angler.ai.RemoveAllCommands();
            (angler.ai.bl[BKL.COLLECTING_SPOT_ENTITY_ID], angler.ai.state, angler.ai.phase) = (spot.id, HumanComponent.STATE_COLLECTING, caught);
            (angler.ai.bi[BKI.COLLECT_DATA_ID], angler.ai.bi[BKI.IS_SUCCESSFUL_COLLECTING]) = (fish.id, hasFailed);
            Minds.UpdateCollecting(angler);
            return angler.ai.subject4?.product?.data == fish;
        }
    }
}
