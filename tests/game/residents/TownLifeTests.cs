using static tests.residents.Life;

namespace tests.residents;

public class TownLifeTests
{
    /// <summary>Nobody tells them to: somebody picks up what lies about and brings it home, whichever way the hall's door faces.</summary>
    [Theory]
    [InlineData(Direction.UP)]
    [InlineData(Direction.RIGHT)]
    [InlineData(Direction.DOWN)]
    [InlineData(Direction.LEFT)]
    public void People_carry_materials_to_the_hall(int door)
    {
        using var realm = new Realm(3);
        realm.Town.town.townhall.direction.dir = door;
        CellComponent hall = realm.Town.town.townhall.cell;
        MaterialData wood = Data.materialData.First(row => row?.GetParamId() == Param.Wood);
        Param.SetValue(realm.Town, Param.Wood, 0, force: true);
        Entity logs = Realm.World.CreateMaterial((hall.xi + 6) * Realm.World.map.stepX, 0, (hall.yi + 6) * Realm.World.map.stepX, wood.id, 3);
        // People bring what lies about to the hall. They fell trees meanwhile.
        Assert.True(realm.Live(() => logs.isDestroyed && Param.GetValue(realm.Town, Param.Wood) >= 3),
            string.Join(' ', realm.People.Select(e => $"{e.ai.state}/{e.ai.phase}")));
    }

    [Fact]
    public void What_people_learn_raises_their_level()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        int level = person.parameter[Param.Intelligence].level;
        ExpSystem.Give(person, Param.Intelligence, 3 * person.parameter[Param.Intelligence].maxExp);
        // A bar shows that somebody learns.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Gauge).entities, e => e.gauge.gaugeType == GaugeComponent.TYPE_EXP);
        // What somebody has learnt goes over into them bit by bit.
        Realm.World.GetSystem<ExpSystem>().Update(0);
        Assert.True(person.parameter[Param.Intelligence].expBuf > 0);
        // Enough experience raises somebody's level, which is seen over them.
        Assert.True(realm.Live(() => person.parameter[Param.Intelligence].level > level, 500));
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_LEVEL_UP);
        // After a while all that somebody was taught has gone over into them, and nothing of it is left to learn.
        Assert.True(realm.Live(() => person.parameter[Param.Intelligence].expBuf == 0, 500));
    }

    /// <summary>A step of what they did before may reach them on their way.</summary>
    [Fact]
    public void Who_is_called_home_from_something_else_never_stands_still()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        AISystem.ChangeState(person, HumanComponent.STATE_GO_HOME, 0);
        person.ai.RemoveAllCommands();
        person.ai.phase = 4;
        Assert.True(realm.Live(() => person.ai.state != HumanComponent.STATE_GO_HOME, 100));
    }

    /// <summary>A carter in the sea would throw a town's wood into it for ever.</summary>
    [Fact]
    public void Who_finds_no_way_home_is_brought_there_and_loads_nothing_from_afar()
    {
        const int arrived = 4;
        using var realm = new Realm(1);
        Entity carter = realm.People[0];
        PutIntoSea(realm, carter, isOnRock: true);
        Param.SetValue(realm.Town, Param.Wood, 5, force: true);
        AISystem.HireCarter(realm.Town.town.townhall, carter, realm.Town, Param.Wood, 0);
        carter.ai.phase = arrived;
        Realm.World.GetSystem<AISystem>().UpdateTransport(carter);
        Assert.Equal((5, null), (Param.GetValue(realm.Town, Param.Wood), carter.ai.subject4));
        AISystem.RetireCarter(realm.Town.town.townhall, carter);
        carter.ai.RemoveAllCommands();
        AISystem.ChangeState(carter, HumanComponent.STATE_GO_TOWN, 0);
        Assert.True(realm.Live(() => TownSystem.IsTownTerritory(realm.Town, carter.cell.xi, carter.cell.yi), 400));
    }

    [Fact]
    public void A_carter_loads_as_much_as_he_can_carry()
    {
        const int arrived = 4;
        using var realm = new Realm(1);
        (Entity carter, CellComponent hall) = (realm.People[0], realm.Town.town.townhall.cell);
        (carter.cell.xi, carter.cell.yi) = (hall.xi - 3, hall.yi);
        Param.SetValue(realm.Town, Param.Wood, 5, force: true);
        AISystem.HireCarter(realm.Town.town.townhall, carter, realm.Town, Param.Wood, 0);
        carter.ai.phase = arrived;
        carter.parameter[Param.Movement].Set(3, 3, force: true);
        Realm.World.GetSystem<AISystem>().UpdateTransport(carter);
        // A carter takes as much as he can carry.
        Assert.Equal(3, carter.ai.subject4?.stock.num);
        // What a carter takes is gone from the store.
        Assert.Equal(2, Param.GetValue(realm.Town, Param.Wood));
    }

    /// <summary>Whoever came down there from a kite would call the wounded of the whole town into the water, one after the other.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_in_the_sea_comes_ashore_by_themselves_and_draws_nobody_in(bool isOnRock)
    {
        using var realm = new Realm(2);
        (Entity swimmer, Entity wounded) = (realm.People[0], realm.People[1]);
        PutIntoSea(realm, swimmer, isOnRock);
        AISystem.ChangeState(wounded, HumanComponent.STATE_DOWN, 0);
        // A badly wounded resident falls, and lies on the ground.
        Assert.True(realm.Live(() => wounded.ai.phase == AISystem.DownStep.Lying, 100));
        // Swimmers, too, help who has fallen, and nobody is carried into the water.
        Assert.True(Realm.World.GetSystem<AISystem>().SearchAndRescue(swimmer));
        Assert.True(realm.Live(() =>
        {
            Assert.True(TownSystem.IsTownTerritory(realm.Town, wounded.cell.xi, wounded.cell.yi));
            return wounded.ai.state != HumanComponent.STATE_DOWN;
        }), $"{swimmer.cell.xi},{swimmer.cell.yi} {swimmer.ai.state}/{swimmer.ai.phase}");
        // Who is in the sea comes ashore by themselves.
        Assert.True(TownSystem.IsTownTerritory(realm.Town, swimmer.cell.xi, swimmer.cell.yi));
    }

    private static void PutIntoSea(Realm realm, Entity person, bool isOnRock)
    {
        MapComponent map = Realm.World.map;
        (int x, int y) = (realm.Town.town.townhall.cell.xi - 20, realm.Town.town.townhall.cell.yi);
        Assert.Null(Realm.World.GetSystem<TownSystem>().SearchTown(x, y));
        int sea = Data.mapChipData.First(row => row?.name == "Sea").id;
        Vector2D<int>[] water = [.. isOnRock ? CellUtil.GetRect(x - 2, y - 2, 5, 5) : CellUtil.EnumerateRange(x - 2, y - 2, 5, 5, Direction.DOWN)];
        foreach (Vector2D<int> cell in water) Assert.True(MapSystem.ChangeMapChip(map, cell.x, cell.y, sea));
        // As after loading: until then there are still ways out of what has become sea.
        Realm.World.GetSystem<PathFindingSystem>().OnDestructedMapChips([.. water.Select(cell => new Location(cell.x, cell.y))]);
        Assert.Null(PathFindingSystem.FindPath(x, y, realm.Town.town.townhall.cell.xi + 1, y));
        (person.position.x, person.position.z, person.cell.xi, person.cell.yi) = (x * map.stepX, y * map.stepZ, x, y);
    }

    /// <summary>They would fall, carry each other home and fall again, and their sites would keep the whole realm from building.</summary>
    [Fact]
    public void Settlers_whom_monsters_have_beaten_build_a_spring_before_they_fight_again()
    {
        using var realm = new Realm(2);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = Realm.World.map.stepX;
        MapChipData spring = Data.mapChipData.First(row => row?.name == "Warm Spring");
        Vector2D<int> place = CellUtil.EnumerateRange(hall.xi - 4, hall.yi - 4, 9, 9, Direction.DOWN).First(cell => ChipPlaceSystem.PlaceChip(
            Realm.World, cell.x, cell.y, Direction.UP, spring, [cell], constructStart: true, constructEnd: false));
        for (int i = 0; i < 3; i++)
            Realm.World.CreateEnemyMonster(place.x * step, 0, (place.y + 1) * step, Direction.UP, 1, enemybase: null, 1, 200, maxLevel: 200);
        foreach (Entity e in TownSystem.GetOwnResidents(Realm.World)) Param.SetValue(e, Param.HP, 1, force: false);
        Assert.True(realm.Live(() =>
        {
            Assert.DoesNotContain(realm.People, e => e.ai.state == HumanComponent.STATE_BATTLE);
            return MapSystem.GetMapChip(Realm.World, place, building: true) is { hasConstruction: false };
        }, 6000));

        // Once the spring stands people defend their town, also while somebody else rests there.
        Entity weak = realm.People[0], built = MapSystem.GetMapChip(Realm.World, place, building: true)!;
        built.facility.AssignStaff(realm.People[1]);
        AISystem.ChangeState(weak, HumanComponent.STATE_WANDER, 0);
        (weak.position.x, weak.position.z, weak.cell.xi, weak.cell.yi) = (place.x * step, (place.y + 2) * step, place.x, place.y + 2);
        Param.SetValue(weak, Param.HP, 1, force: false);
        Assert.True(Realm.World.GetSystem<AISystem>().SearchAndBattle(weak));
    }

    /// <summary>Where a new hall reaches a cave, its Dozers stand in the town. Settlers who went for them would lie down for days, and build nothing.</summary>
    [Fact]
    public void Settlers_build_a_few_steps_away_from_strong_monsters()
    {
        using var realm = new Realm(2);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = Realm.World.map.stepX;
        MapChipData spring = Data.mapChipData.First(row => row?.name == "Warm Spring"), bed = Data.mapChipData.First(row => row?.name == "Flower Bed");
        realm.Build(spring);
        Vector2D<int> place = CellUtil.EnumerateRange(hall.xi - 5, hall.yi - 5, 11, 11, Direction.DOWN).First(cell => ChipPlaceSystem.PlaceChip(
            Realm.World, cell.x, cell.y, Direction.UP, bed, [cell], constructStart: true, constructEnd: false));
        for (int i = 0; i < 3; i++)
            Realm.World.CreateEnemyMonster((place.x - 2) * step, 0, (place.y - 2) * step, Direction.UP, 1, enemybase: null, 1, 200, maxLevel: 200);
        bool IsBuilt() => MapSystem.GetMapChip(Realm.World, place, building: true) is { hasConstruction: false };
        Assert.False(IsBuilt());
        for (int i = 0; i < 20 && !IsBuilt(); i++) realm.Live(100);
        Assert.True(IsBuilt(), string.Join(' ', realm.People.Select(e => $"{e.ai.state}/{e.ai.phase}")));
    }

    [Fact]
    public void A_payment_is_saved_soon_and_what_was_built_once_the_tool_is_put_away()
    {
        using var realm = new Realm(1);
        Realm.State.AddCoin(5, system.coin.MyCoin.LOGTYPE_GAME);
        Realm.State.ResetAutoSaveReservation();
        Assert.True(Realm.State.PayCoin(3) && Realm.State.IsReservedAutoSave());
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        Realm.State.ResetAutoSaveReservation();
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Assert.True(Realm.State.IsReservedAutoSave());
    }

    [Fact]
    public void An_egg_is_carried_to_its_store()
    {
        using var realm = new Realm(3);
        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => chip.name == "Egg Store", MapChipData.TYPE_WAREHOUSE);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = Realm.World.map.stepX;
        Entity egg = Realm.World.CreateEgg((hall.xi + 6) * step, 0, (hall.yi + 6) * step, 1, 3, 1);
        if (!egg.hasGatherable) egg.AddGatherable(null, 100000, null);
        Assert.True(realm.Live(() => Realm.World.GetSystem<EggSystem>().CountEggsInWarehouse(realm.Town) == 1, 3000),
            string.Join(' ', realm.People.Select(e => $"{e.ai.state}/{e.ai.phase}")));
    }

    /// <summary>Nobody else is there to rescue or heal them, and the town still wants its first spring.</summary>
    [Fact]
    public void Who_comes_home_from_a_fall_can_build()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        realm.Live(100);
        Param.SetValue(person, Param.HP, 0, force: false);
        AISystem.ChangeState(person, HumanComponent.STATE_DOWN, AISystem.DownStep.Landed);
        // Who was brought home from a fall needs a while behind closed doors, which the player hears of.
        realm.Live(20);
        Assert.Contains(person.human.name.Split(' ')[0], realm.Read());
        realm.Live(20 * Define.UPDATES_PER_SECOND);
        // Who was brought home from a fall stays indoors for 25 seconds.
        Assert.Equal(HumanComponent.STATE_DOWN, person.ai.state);
        // Who was brought home from a fall gets up after 25 seconds.
        Assert.True(realm.Live(() => person.ai.state != HumanComponent.STATE_DOWN, 10 * Define.UPDATES_PER_SECOND));
        Assert.True(Param.GetValue(person, Param.HP) > 0);
        // Who gets up after a fall isn't well yet.
        Assert.InRange(Param.GetRate(person, Param.HP), 0, 20);
    }

    [Fact]
    public void The_wounded_lie_there_whatever_calls_them()
    {
        using var realm = new Realm(5);
        Entity[] wounded = [.. realm.People];
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER), mine = realm.Build(MapChipData.CATEGORY_MINE);
        TownSystem.AttachStaff(tower, wounded[0], 0);
        TownSystem.AttachStaff(mine, wounded[1], 0);
        Entity home = world.LandTests.BuildHouse(realm, wounded[2]);
        foreach (Entity e in wounded)
        {
            Param.SetValue(e, Param.HP, 0, force: false);
            AISystem.ChangeState(e, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        }
        Assert.True(realm.Live(() => wounded.All(e => e.ai.phase == AISystem.DownStep.Lying), 300));
        TownSystem.DetachStaff(tower, wounded[0]);
        mine.facility.FlagOn(FacilityComponent.FLAG_RECOVERING);
        Realm.World.GetSystem<LandSystem>().DestroyLand(home);
        world.LandTests.BuildHouse(realm, wounded[3], "Weapon Shop");
        Realm.World.Send(EventType.ResearchCompleted, wounded[4]);
        realm.Live(20);
        // Neither a lost post nor a mine that's full again, a cleared home, a new workshop or the end of a study makes the wounded get up.
        Assert.All(wounded, e => Assert.Equal(HumanComponent.STATE_DOWN, e.ai.state));
    }

    /// <summary>The step in which an explorer lay down to sleep means nothing in a mine.</summary>
    [Fact]
    public void An_explorer_who_wakes_up_as_a_miner_goes_to_work()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], mine = realm.Build(MapChipData.CATEGORY_MINE);
        TownSystem.AttachStaff(mine, person, 0);
        AISystem.ChangeState(person, HumanComponent.STATE_SLEEP, 0);
        person.ai.phaseBackup = 5;
        AISystem.WakeUpAndKeep(person, 10000);
        const int inside = 3;
        Assert.True(realm.Live(() => person.ai is { state: HumanComponent.STATE_MINING, phase: inside }), $"{person.ai.state}/{person.ai.phase}");
    }

    [Fact]
    public void A_miner_brings_out_what_the_mine_gives()
    {
        const int arrived = 2, inside = 3;
        using var realm = new Realm(1);
        Entity miner = realm.People[0], mine = realm.Build(MapChipData.CATEGORY_MINE);
        TownSystem.AttachStaff(mine, miner, 0);
        // Who goes into a mine is out of sight.
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, arrived);
        Realm.World.GetSystem<AISystem>().UpdateMining(miner);
        Assert.Equal(ModifyAnimationComponent.Type.FadeOutAndHide, miner.modifyAnimation?.type);
        // Mining takes a while, and what is brought out is gone from the mine.
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, inside);
        int before = Param.GetValue(mine, Param.Deposit), load = mine.facility.data.GetWorkEffect(mine.facility.limitLevel);
        Assert.InRange(Mine(), Define.UPDATES_PER_SECOND, 4999);
        Assert.Equal((load, before - load), (miner.ai.subject4?.stock?.num, Param.GetValue(mine, Param.Deposit)));

        // In a great town a mine gives more.
        miner.ai.subject4!.Destroy();
        Param.SetValue(realm.Town, Param.Rank, 50, force: true);
        Realm.RepeatWhile(() => mine.facility.data.level < 50, () => mine.facility.data.Levelup());
        Param.SetValue(mine, Param.Deposit, before, force: true);
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, inside);
        Mine();
        Assert.Equal(mine.facility.data.GetWorkEffect(50), miner.ai.subject4?.stock?.num);
        Assert.NotEqual(load, mine.facility.data.GetWorkEffect(50));
        // Each mine gives its own material.
        Assert.Equal(mine.facility.data.dataId, miner.ai.subject4!.material.dataId);

        // Nobody brings out more than the mine still has.
        miner.ai.subject4!.Destroy();
        Param.SetValue(mine, Param.Deposit, 1, force: false);
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, inside);
        Mine();
        Assert.Equal((1, 0), (miner.ai.subject4?.stock?.num, Param.GetValue(mine, Param.Deposit)));

        int Mine()
        {
            int updates = 0;
            for (; updates < 5000 && miner.ai.phase == inside; updates++) Realm.World.GetSystem<AISystem>().UpdateMining(miner);
            return updates;
        }
    }

    /// <summary>Who stayed in line would hold up all behind, and never leave.</summary>
    [Fact]
    public void A_guest_who_falls_in_front_of_a_till_goes_home()
    {
        using var realm = new Realm(1);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = Realm.World.map.stepX;
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        const int movingOn = 3, inQueue = 5;
        Entity guest = Realm.World.CreateHuman((hall.xi + 6) * step, 0, (hall.yi + 6) * step, Direction.UP, tourist.id, 0).AddVisitor(0, 0, null);
        AISystem.ChangeState(guest, HumanComponent.STATE_VISIT_TOWN, movingOn);
        guest.ai.AddCommandQueue(realm.Town.town.townhall.mapChip.dataId, hall.xi, hall.yi, time: -1);
        guest.ai.AddCommandPhase(inQueue);
        AISystem.ChangeState(guest, HumanComponent.STATE_DOWN, 0);
        Assert.True(realm.Live(() => guest.isDestroyed, 6000));
    }

    /// <summary>A finger isn't exact, and of guests there's nothing to tell.</summary>
    [Fact]
    public void A_guest_who_stands_nearer_hides_neither_a_resident_nor_a_building()
    {
        using var realm = new Realm(1);
        World world = Realm.World;
        Entity person = realm.People[0], course = realm.Build(MapChipData.CATEGORY_TRAINING);
        (int xi, int yi, int step) = (course.cell.xi, course.cell.yi, world.map.stepX);
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        Entity guest = world.CreateHuman(xi * step, 0, yi * step, Direction.UP, tourist.id, 0).AddVisitor(0, 0, null);
        Vector2D<int> foot = Coordinate.CellLocationToIsometric(xi, yi, world.map.stepX, world.map.stepZ);
        var point = new Vector2D<int>(foot.x, foot.y - 15);
        Canvas.GetInstance().lastInputDevice_ = Canvas.InputDevices.Touch;
        person.position.Set(xi * step + 10, 0, yi * step);
        world.Send(EventType.CameraTouchDown, point);
        Assert.Equal(guest, world.GetSystem<CursorRenderSystem>().Touched);
        Assert.Equal(person, world.GetSystem<InfoSystem>().FindResident(point));

        person.position.Set((xi + 8) * step, 0, yi * step);
        Param.SetValue(realm.Town, Param.Rank, 5, force: true);
        tests.screens.GrownRealm.Settle(realm.Run, 60);
        for (int i = 0; i < 2; i++)
        {
            tests.screens.GrownRealm.Settle(realm.Run, 3);
            guest.position.Set(xi * step, 0, yi * step);
            world.Send(EventType.CameraTouchDown, point);
            world.Send(EventType.CameraTouchClick, point);
            realm.Run.Step(10);
        }
        Assert.IsType<LevelupConfirm>(Realm.Top);
    }

    /// <summary>Raiders choose where to go as the night begins, and an empty tower is nothing to them.</summary>
    [Fact]
    public void The_lookout_is_awake_before_the_raiders_come()
    {
        using var realm = new Realm(1);
        Entity guard = realm.People[0], tower = realm.Build(MapChipData.CATEGORY_TOWER);
        SetHour(16);
        TownSystem.AttachStaff(tower, guard, 0);
        // Lookouts sleep by day.
        Assert.True(realm.Live(() => guard.ai.state == HumanComponent.STATE_SLEEP, 3000), Tell(guard));
        // A tower whose lookout sleeps is nothing to raiders.
        Assert.False(AISystem.IsAttackTarget(tower, realm.Town));
        // On a tower there's no room for a tent: lookouts sleep where they stand.
        Assert.True(realm.Live(() => !guard.hasInvisible
            && AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, guard.seb.id, 0) == AnimationSet.BEHAVIOR_EQUIP_LOOKOUT_SLEEP, 100), Tell(guard));
        Param.SetValue(guard, Param.Energy, 0, force: true);
        AISystem.ChangeState(guard, HumanComponent.STATE_SLEEP, 0);
        realm.Live(5);
        // Who sleeps standing gets back half of their vigour, and no more.
        Assert.Equal(50, guard.ai.bi[BKI.EXPECTED_PARAM_RECOVERY_RATE]);
        // Lookouts get up after seven in the evening: when the raiders set out at eight, the tower draws them.
        Assert.True(realm.Live(() =>
        {
            SetHour(19);
            return AISystem.IsAttackTarget(tower, realm.Town);
        }, 2000), Tell(guard));
        // Lookouts stay awake at night.
        Assert.False(realm.Live(() =>
        {
            SetHour(21);
            return guard.ai.state == HumanComponent.STATE_SLEEP;
        }, 400));

        // Raiders who reach the tower have to fight its lookout.
        const int atTower = 2;
        Entity raider = Realm.World.CreateEnemyMonster(tower.position.x, 0, tower.position.z, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 10);
        (raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID], raider.ai.bl[BKL.ATTACK_TARGET_FACILITY_ENTITY_ID]) = (realm.Town.id, tower.id);
        raider.ai.phase = atTower;
        Realm.World.GetSystem<AISystem>().UpdateMonsterAttack(raider);
        Assert.True(raider.hasbattle);
        // Lookouts fight from their tower.
        Assert.Equal((tower.cell.xi, tower.cell.yi), (guard.ai.bi[BKI.BATTLE_XI], guard.ai.bi[BKI.BATTLE_YI]));
    }

    [Fact]
    public void The_first_people_are_told_apart_by_each_part_of_their_names()
    {
        using var realm = new Realm(5);
        string[] parts = [.. realm.People.SelectMany(person => person.human.name.Split(' '))];
        // Newcomers have a name that nobody else has.
        Assert.Equal(parts.Distinct(), parts);
    }

    [Fact]
    public void Customers_pay_their_own_price()
    {
        using var realm = new Realm(0);
        ItemData goods = Data.itemData.First(row => row != null && row.GetPrice(SellTarget.Customer) is > 0 and var price
            && price != row.GetPrice(SellTarget.User));
        Entity piece = Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Item, goods.id, 1);
        Assert.Equal(goods.prices[0], AISystem.GetCustomerPrice(piece));
    }

    [Fact]
    public void Customers_leave_what_they_pay_and_get_practice_with_what_the_shop_is_for()
    {
        const int paying = 10;
        using var realm = new Realm(1);
        Entity customer = realm.People[0], till = realm.Build(MapChipData.CATEGORY_REGISTER, type: MapChipData.TYPE_FURNITURE);
        Entity piece = Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Item, Data.itemData.First(row => row?.GetPrice(SellTarget.Customer) > 0).id, 1);
        Entity shop = Realm.World.CreateEntity(EntityType.Base, isDraft: false)
            .AddLand(0, 0, Data.houseData.First(row => row?.equipExpType == HouseData.EQUIP_EXP_TYPE_WEAPON).id, 0, 0, 1, 1, 0,
                residents: [customer], furnitures: [till]);
        customer.equip.dataIds[EquipComponent.SLOT_WEAPON] =
            Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false } && !row.Check(EquipData.FLAG_EMPTY)).id;
        customer.ai.bl[global::ai.BKL.SHOP_ENTITY_ID] = shop.id;
        customer.ai.bl[global::ai.BKL.REGI_ENTITY_ID] = till.id;
        customer.ai.bl[global::ai.BKL.PRODUCT_ENTITY_ID] = piece.id;
        AISystem.ChangeState(customer, HumanComponent.STATE_SHOPPING, paying);
        int price = AISystem.GetCustomerPrice(piece), before = CountPennies();
        Realm.World.GetSystem<AISystem>().UpdateShopping(customer);
        // Residents, too, pay in a shop what the goods cost.
        Assert.Equal(before + price, CountPennies());
        foreach ((int kind, int slot) in ((int, int)[])[(HouseData.EQUIP_EXP_TYPE_WEAPON, EquipComponent.SLOT_WEAPON),
            (HouseData.EQUIP_EXP_TYPE_SHIELD, EquipComponent.SLOT_SHIELD), (HouseData.EQUIP_EXP_TYPE_HEAD, EquipComponent.SLOT_HEAD),
            (HouseData.EQUIP_EXP_TYPE_ACCESSORY, EquipComponent.SLOT_ACCESSORY)])
        {
            EquipData worn = Data.equipData.First(row => row is { IsGrowLock: false } && row.slot == slot && !row.Check(EquipData.FLAG_EMPTY));
            // Each kind of gear has its shop, where those go who wear it.
            Assert.Equal(kind, AISystem.EquipDataToEquipExpType(worn));
            customer.equip.dataIds[slot] = worn.id;
            shop.land.houseId = Data.houseData.First(row => row?.equipExpType == kind).id;
            customer.ai.RemoveAllCommands();
            customer.ai.phase = paying;
            Realm.World.GetSystem<AISystem>().UpdateShopping(customer);
            Assert.Equal(worn.id, Assert.Single(customer.ai.scripts, command => command[0] == AISystem.SCR_EQUIP_EXP)[2]);
        }

        static int CountPennies() => Realm.World.GetSubSet(global::ecs.ComponentType.Product).entities.ToArray()
            .Where(e => e.product.itemData == ItemData.CopperCoinItem).Sum(e => e.stock?.num ?? 1);
    }

    [Theory]
    [InlineData(HouseData.CATEGORY_KING_HOUSE)]
    [InlineData(HouseData.CATEGORY_MUSEUM)]
    [InlineData(HouseData.CATEGORY_WEAPON)]
    public void Guests_leave_money_for_an_audience_and_for_what_they_look_at_or_buy(int category)
    {
        const int paying = 10;
        using var realm = new Realm(1);
        Entity till = realm.Build(MapChipData.CATEGORY_REGISTER, type: MapChipData.TYPE_FURNITURE),
            shelf = realm.Build(MapChipData.CATEGORY_EXHIBITION_SHELF, type: MapChipData.TYPE_FURNITURE);
        CollectionData art = Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_ART);
        CellSystem.AddChild(shelf, Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Collection, art.id, 1));
        Entity house = Realm.World.CreateEntity(EntityType.Base, isDraft: false).AddLand(0, 0, Data.houseData.First(row => row?.category == category).id,
            shelf.cell.xi - 1, shelf.cell.yi - 1, 4, 4, 0, residents: [realm.People[0]], furnitures: [till, shelf]);
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        Entity guest = Realm.World.CreateHuman(0, 0, 0, Direction.UP, tourist.id, 0).AddVisitor(0, 0, null);
        (guest.ai.bl[BKL.VISITING_LAND_ENTITY_ID], guest.ai.subject3, guest.ai.phase) = (house.id, till, paying);
        guest.ai.subject2 = Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Item, Data.itemData.First(row => row?.GetPrice(SellTarget.Customer) > 0).id, 1);
        int before = CountCoins();
        Realm.World.GetSystem<AISystem>().UpdateVisitorVisitTown(guest);
        // Guests pay.
        Assert.True(CountCoins() > before);
        // Guests who have paid visit three places in a museum, and none in other houses.
        Assert.Equal(category == HouseData.CATEGORY_MUSEUM ? 3 : 0, guest.ai.scripts.Count(command => command[0] == AISystem.SCR_MOVE_ROUTE));
        // In a museum each guest's look at an exhibit is counted: an exhibit that was seen too often brings less.
        Assert.Equal(category == HouseData.CATEGORY_MUSEUM ? 1 : 0, Param.GetValue(shelf, Param.UseCount));

        static int CountCoins() => Realm.World.GetSubSet(ComponentType.Product).entities.ToArray()
            .Where(e => e.product.itemData?.IsCoinItem == true).Sum(e => e.stock?.num ?? 1);
    }

    [Fact]
    public void Only_one_person_runs_to_somebody_who_has_fallen()
    {
        using var realm = new Realm(3);
        AISystem minds = Realm.World.GetSystem<AISystem>();
        StandFarOut(realm, realm.People[0]);
        Param.SetValue(realm.People[0], Param.HP, 0, force: false);
        AISystem.ChangeState(realm.People[0], HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        minds.UpdateDown(realm.People[0]);
        foreach (Entity helper in realm.People.Skip(1)) AISystem.ChangeState(helper, HumanComponent.STATE_WANDER, 0);
        // A neighbour runs to who has fallen.
        Assert.True(minds.SearchAndRescue(realm.People[1]));
        // One helper is enough for somebody who has fallen.
        Assert.False(minds.SearchAndRescue(realm.People[2]));
        realm.LookAt(realm.People[0].cell.xi, realm.People[0].cell.yi);
        // A flag beside the fallen shows that help is on its way.
        Assert.True(Realm.Shows(Realm.World.GetSystem<TownSystem>(), AppData.RSRES_GAME, global::main.ResGame.RescueFlag));

        int lives = Param.GetValue(realm.People[0], Param.Life);
        (bool runs, bool isCarried, bool isSeen, bool speaks) = (false, false, false, false);
        Assert.True(realm.Live(() =>
        {
            runs |= realm.People[1].human.Check(HumanComponent.FLAG_DASH);
            speaks |= Says(realm.People[1], BalloonFlags.Rescue);
            isCarried |= realm.People[0].position.parent == realm.People[1] && realm.People[0].hasInvisible;
            // The helper's own picture shows whom.
            isSeen |= realm.People[1].human.imgIds[HumanComponent.IMG_LIFT] == realm.People[0].human.job.imgHeads[realm.People[0].human.gender];
            return realm.People[0].ai.phase == AISystem.DownStep.Recovering;
        }), "Who was carried home doesn't recover there.");
        // Who goes to help the fallen runs.
        Assert.True(runs);
        // Who goes to help the fallen says so.
        Assert.True(speaks);
        // The helper carries the wounded home, for all to see.
        Assert.Equal((true, true), (isCarried, isSeen));
        // Who is carried home in time says thanks.
        Assert.True(Says(realm.People[0], BalloonFlags.Saved));
        // Who is carried home in time keeps all lives.
        Assert.Equal(lives, Param.GetValue(realm.People[0], Param.Life));
        // Who is carried home in time is just well enough to get up.
        Assert.Equal(1, Param.GetValue(realm.People[0], Param.HP));
        // Who is carried home is put down in the town.
        Assert.True(TownSystem.IsTownTerritory(realm.Town, realm.People[1].cell.xi, realm.People[1].cell.yi), "They were put down outside the town.");
        Assert.True(Says(realm.People[0], BalloonFlags.Saved), "Nobody says thanks.");
    }

    [Fact]
    public void Nobody_runs_out_of_town_after_a_monster_nor_in_after_one()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        int outside = hall.xi;
        while (TownSystem.IsTownTerritory(realm.Town, outside, hall.yi)) outside--;
        Entity monster = Realm.World.CreateEnemyMonster(0, 0, 0, Direction.UP, 1, enemybase: null, 1, 200, maxLevel: 200);
        Assert.False(Fights(outside + 1, outside));
        Assert.False(Fights(outside, outside + 1));
        // People fight a Dozer where both are in town, or both outside.
        Assert.True(Fights(outside + 2, outside + 1));
        Assert.True(Fights(outside, outside - 1));
        // To fight a Dozer people get up or leave their building site, but neither the spring, nor a study, nor a tower.
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        Assert.Equal([true, true, false, false, false], new[]
        {
            HumanComponent.STATE_SLEEP, HumanComponent.STATE_CONSTRUCT, HumanComponent.STATE_RECOVERY, HumanComponent.STATE_RESEARCHING,
            HumanComponent.STATE_LOOKOUT,
        }.Select(state =>
        {
            person.ai.state = state;
            return Realm.World.GetSystem<AISystem>().CanBattle(person);
        }));
        person.ai.state = HumanComponent.STATE_WANDER;

        bool Fights(int own, int others)
        {
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            (person.cell.xi, person.cell.yi, monster.cell.xi, monster.cell.yi) = (own, hall.yi, others, hall.yi);
            return Realm.World.GetSystem<AISystem>().SearchAndBattle(person);
        }
    }

    [Fact]
    public void Who_is_fetched_by_nobody_loses_a_life()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        int lives = Param.GetValue(person, Param.Life);
        AISystem.ChangeState(person, HumanComponent.STATE_DOWN, AISystem.DownStep.Lying);
        Realm.World.GetSystem<AISystem>().UpdateDown(person);
        // Who has fallen and is fetched by nobody loses a life.
        Assert.Equal(lives - 1, Param.GetValue(person, Param.Life));
        // Who lives for ever loses no life by a fall.
        Param.SetValue(person, Param.Life, -1, force: true);
        AISystem.ChangeState(person, HumanComponent.STATE_DOWN, AISystem.DownStep.Lying);
        Realm.World.GetSystem<AISystem>().UpdateDown(person);
        Assert.Equal((-1, AISystem.DownStep.Carried), (Param.GetValue(person, Param.Life), person.ai.phase));

        // The last one is the end, which the player sees, and who has brought it.
        Param.SetValue(person, Param.Life, 1, force: false);
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        Entity dozer = Realm.World.CreateEnemyMonster(0, 0, 0, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 10);
        person.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Realm.World.Send(EventType.HumanDown, person, dozer);
        // Who falls on an outing goes out again once they're well.
        Assert.True(person.human.Check(HumanComponent.FLAG_DISPATCH));
        person.ai.phase = AISystem.DownStep.Lying;
        for (int i = 0; i < 2; i++) Realm.World.GetSystem<AISystem>().UpdateDown(person);
        Assert.IsType<EndOfLife>(Realm.Top);
        Assert.Same(dozer.monster.data, AISystem.GetWhoFelled(person));
    }

    /// <summary>For a moment, and in other words of those who live for ever.</summary>
    [Fact]
    public void The_player_reads_who_was_carried_home_and_what_it_cost()
    {
        using var realm = new Realm(1);
        realm.Live(100);
        Entity person = realm.People[0];
        string name = person.human.name.Split(' ')[0];
        foreach (int lives in (int[])[3, -1])
        {
            Param.SetValue(person, Param.Life, lives, force: true);
            Realm.State.AddReturnTownPopup(person);
            realm.Live(40);
            List<string> notice = realm.Read();
            Assert.Contains(name, notice);
            // A fall costs a life, but not those who live for ever.
            Assert.Equal(lives == 3, notice.Contains(Language.LT("寿命") + " -1"));
            // The notice goes away by itself.
            realm.Live(80);
            Assert.DoesNotContain(name, realm.Read());
        }
    }

    [Fact]
    public void Who_is_exhausted_sweats_until_they_have_rested()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        AISystem ai = Realm.World.GetSystem<AISystem>();
        Param.SetValue(person, Param.Energy, 0, force: true);
        ai.UpdateSweat(person);
        Entity drops = Realm.World.GetEntity(person.ai.bl[global::ai.BKL.SWEAT_ENTITY_ID])!;
        Assert.Same(person, drops.position.parent);
        person.parameter[Param.Energy].Full();
        ai.UpdateSweat(person);
        Assert.True(drops.isDestroyed);
        Param.SetValue(person, Param.Energy, 0, force: true);
        ai.UpdateSweat(person);
        drops = Realm.World.GetEntity(person.ai.bl[global::ai.BKL.SWEAT_ENTITY_ID])!;
        AISystem.RemoveResident(person, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        // The sweat of somebody who has left the realm is gone, too.
        Assert.True(drops.isDestroyed);
    }

    [Fact]
    public void Who_rides_or_hurries_is_faster_and_who_is_tired_slower()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        float walking = AISystem.GetMoveSpeed(Realm.World, person);
        int legs = person.animation.rate;
        ref int hurry = ref Realm.State.save.ints![AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES];
        hurry = 100;
        // Whoever hurries is faster.
        Assert.True(AISystem.GetMoveSpeed(Realm.World, person) > walking);
        // Whoever hurries also moves their legs faster.
        Assert.True(person.animation.rate > legs);
        hurry = 0;
        Param.SetValue(person, Param.Energy, 0, force: false);
        // The tired are slower.
        Assert.True(AISystem.GetMoveSpeed(Realm.World, person) < walking);
        // On a mount even the tired are faster than on foot.
        VehicleData horse = Data.vehicleData.First(row => row != null && !row.Check(VehicleData.FLAG_AIR_MOVEMENT));
        AISystem.GetOn(person, horse.id);
        Assert.True(AISystem.GetMoveSpeed(Realm.World, person) > walking);
        AnimationSet.ChangeAnimation(person, AnimationSet.BEHAVIOR_EQUIP_WALK, playsOnce: false);
        // Riders are seen on their mount.
        Assert.Equal(horse.img, person.human.imgIds[HumanComponent.IMG_VEHICLE]);
        // Nobody hurries for ever.
        hurry = 3;
        for (int i = 0; i < 3; i++) Realm.World.GetSystem<AISystem>().Update(0);
        Assert.Equal(0, hurry);
    }

    [Fact]
    public void Who_has_something_else_to_do_brings_the_horse_back()
    {
        using var realm = new Realm(1);
        Entity rider = realm.People[0], stable = realm.Build(MapChipData.CATEGORY_STABLE);
        VehicleRentalSystem stables = Realm.World.GetSystem<VehicleRentalSystem>();
        int full = stable.seb.frame;
        Assert.True(stables.ReserveToRent(stable, rider) && stables.Rent(stable, rider));
        // While somebody rides a horse, it isn't seen in its stable.
        Assert.NotEqual(full, stable.seb.frame);
        AISystem.GetOn(rider, stable.facility.data.vehicleId);
        // Who does something else gets off, and the horse is back in its stable.
        AISystem.ChangeState(rider, HumanComponent.STATE_WANDER, 0);
        Assert.Equal((false, true, full), (AISystem.IsOnVehicle(rider), stables.IsRentable(stable), stable.seb.frame));
        // A horse carries one rider, and doesn't wait for somebody who has left the realm.
        Assert.True(stables.ReserveToRent(stable, rider));
        Assert.False(stables.ReserveToRent(stable, RealmSystem.GetKing(Realm.World)!), "Two people take one horse.");
        AISystem.RemoveResident(rider, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        Assert.True(stables.IsRentable(stable));
    }

    [Fact]
    public void A_horse_does_not_wait_for_an_explorer_who_is_called_back()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0], stable = realm.Build(MapChipData.CATEGORY_STABLE);
        VehicleRentalSystem stables = Realm.World.GetSystem<VehicleRentalSystem>();
        DispatchSystem outings = Realm.World.GetSystem<DispatchSystem>();
        outings.Send([explorer], stable.cell.xi, realm.Town.town.yi - 4);
        // Explorers choose a horse before they walk to its stable.
        Assert.True(realm.Live(() => !stables.IsRentable(stable), 400));
        Assert.False(AISystem.IsOnVehicle(explorer));
        outings.CancelExplore(explorer);
        Assert.True(realm.Live(() => stables.IsRentable(stable), 400));
    }

    [Fact]
    public void An_alarm_clock_wakes_who_sleeps_and_a_bell_calls_explorers_home()
    {
        using var realm = new Realm(2);
        (Entity sleeper, Entity explorer, TownComponent town) = (realm.People[0], realm.People[1], realm.Town.town);
        realm.Live(100);
        SetHour(22);
        (int xi, int yi, int step) = (town.townhall.cell.xi, town.yi - 4, Realm.World.map.stepX);
        sleeper.position.Set((xi + 6) * step, 0, (town.townhall.cell.yi + 6) * step);
        (sleeper.cell.xi, sleeper.cell.yi) = (xi + 6, town.townhall.cell.yi + 6);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
        realm.Live(50);
        // At night people sleep.
        Assert.Equal(HumanComponent.STATE_SLEEP, sleeper.ai.state);
        // An Alarm Clock wakes everybody who sleeps.
        Use("Alarm Clock");
        int awake = sleeper.human.awakeTimer;
        realm.Live(50);
        // Whoever was woken by an Alarm Clock stays up for a while.
        Assert.NotEqual(HumanComponent.STATE_SLEEP, sleeper.ai.state);
        // An Alarm Clock doesn't keep people awake for ever.
        Assert.InRange(sleeper.human.awakeTimer, 1, awake - 1);

        SetHour(12);
        foreach (Entity each in realm.People) Leave(each, AISystem.ExploringStep.TimeIsUp);
        realm.Live(50);
        // Explorers whose time is up wait at their flag, and don't come home by themselves.
        Assert.DoesNotContain(realm.People, IsAtHome);
        Use("Slippers", explorer);
        realm.Live(50);
        // Slippers send one explorer home, and nobody else.
        Assert.Equal((true, false), (IsAtHome(explorer), IsAtHome(sleeper)));
        Leave(explorer, AISystem.ExploringStep.TimeIsUp);
        Use("Dinner Bell");
        realm.Live(50);
        // A Dinner Bell calls all explorers home.
        Assert.All(realm.People, each => Assert.True(IsAtHome(each)));

        Leave(explorer, AISystem.ExploringStep.NextCell);
        SetHour(23);
        AISystem.ChangeState(explorer, HumanComponent.STATE_SLEEP, 0);
        realm.Live(50);
        Assert.True(explorer.ai.state == HumanComponent.STATE_SLEEP && !IsAtHome(explorer), "No explorer camps where night falls.");
        Use("Dinner Bell");
        // A Dinner Bell also calls those home who sleep in their tent.
        Await(realm, 23, () => IsAtHome(explorer), 400);

        void Leave(Entity e, int phase)
        {
            Realm.World.GetSystem<DispatchSystem>().AddExplorer(xi, yi, e);
            e.human.FlagOn(HumanComponent.FLAG_DISPATCH);
            e.ai.priorityState = HumanComponent.STATE_EXPLORE;
            e.ai.RemoveAllCommands();
            (e.speed.vx, e.speed.vz) = (0, 0);
            e.position.Set(xi * step, 0, yi * step);
            (e.cell.xi, e.cell.yi) = (e.human.dispatchXi, e.human.dispatchYi) = (xi, yi);
            AISystem.ChangeState(e, HumanComponent.STATE_EXPLORE, phase);
        }

        bool IsAtHome(Entity e) => TownSystem.IsTownTerritory(realm.Town, e.cell.xi, e.cell.yi);

        static void Use(string name, Entity? chosen = null)
        {
            ItemData item = Data.itemData.First(row => row?.name == name);
            item.AddStock(1);
            Assert.True(Realm.State.ExecuteItem(Realm.World, item.id, resident: chosen).Succeeded, name);
        }
    }

    [Fact]
    public void A_new_season_is_seen_at_dawn()
    {
        using var realm = new Realm(0);
        SetHour(3);
        int season = Realm.State.GetShownSeason();
        SetHour(7);
        Assert.Equal((season + 1) % AppData.SEASON_END, Realm.State.GetShownSeason());
    }

    [Fact]
    public void An_hour_of_the_night_is_short()
    {
        using Realm realm = new Realm(0).Calm();
        // By day an hour takes 13 seconds.
        Assert.Equal(13, (CountUpdates(12) + Define.UPDATES_PER_SECOND / 2) / Define.UPDATES_PER_SECOND);
        // From 21 to 6 o'clock an hour takes less than 3 seconds.
        Assert.InRange(CountUpdates(23), 2 * Define.UPDATES_PER_SECOND, 3 * Define.UPDATES_PER_SECOND);

        int CountUpdates(int hour)
        {
            SetHour(hour);
            int updates = 0;
            for (; Realm.State.GetHour() == hour && updates < 1000; updates++) realm.Live(1);
            return updates;
        }
    }

    [Fact]
    public void A_line_moves_up()
    {
        using var realm = new Realm(2);
        QueueSystem lines = Realm.World.GetSystem<QueueSystem>();
        Entity till = realm.Build(MapChipData.CATEGORY_REGISTER, type: MapChipData.TYPE_FURNITURE);
        foreach (Entity customer in realm.People) customer.AddQueue(till.mapChip.dataId, QueueSystem.QUEUETYPE_VISIT, till.cell.xi, till.cell.yi, -1);
        // Only the first in line is at the till.
        Assert.Equal([true, false], realm.People.Select(IsAtFront));
        // People stand in line behind one another, with their eyes on the till.
        Assert.NotEqual(realm.People[0].position.x + realm.People[0].position.z, realm.People[1].position.x + realm.People[1].position.z);
        Vector2D<int> ahead = Direction.OFFSETS[realm.People[1].direction.dir];
        PositionComponent first = realm.People[0].position, second = realm.People[1].position;
        Assert.True((first.x - second.x) * ahead.x + (first.z - second.z) * ahead.y > 0);
        // Once the first has gone, the next is at the till.
        realm.People[0].RemoveQueue();
        Assert.True(IsAtFront(realm.People[1]));
        realm.People[1].ai.RemoveAllCommands();
        DestructSystem.DestructChip(till, addStock: false, smoke: false, playSe: false);
        lines.UpdateQueue(realm.People[1]);
        // Nobody waits any longer for a till that's gone.
        Assert.True(realm.People[1].ai.HasCommand(AISystem.SCR_RETURN_QUEUE));

        // They get there at once.
        bool IsAtFront(Entity customer)
        {
            for (int i = 0; i < 3; i++)
            {
                lines.UpdateQueue(customer);
                QueueComponent queue = customer.queue;
                Location place = lines.GetOrderPosition(customer, queue.queueXi_, queue.queueYi_, queue.queueDirection_, queue.queueIndex_);
                customer.position.Set(place.x, 0, place.y);
            }
            return lines.UpdateQueue(customer);
        }
    }

    [Fact]
    public void Carpenters_mend_what_raiders_have_damaged()
    {
        using var realm = new Realm(0);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER), carpenter = Realm.World.CreateHuman(0, 0, 0, Direction.UP,
            Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Define.JOB_CARPENTER }).id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, carpenter);
        Param.SetValue(tower, Param.HP, 1, force: false);
        // A carpenter's blow mends as much as their skill says.
        const int repairing = 2, stroke = 11;
        (carpenter.ai.bl[BKL.REPAIRING_FACILITY_ENTITY_ID], carpenter.ai.bi[BKI.REPAIRING_ELAPSED_FRAMES]) = (tower.id, stroke);
        (carpenter.ai.state, carpenter.ai.phase) = (HumanComponent.STATE_REPAIRING, repairing);
        Realm.World.GetSystem<AISystem>().UpdateRepairing(carpenter);
        Assert.True(Realm.HasEffect(EffectIds.ATTACK_HIT_07), "No sparks fly where somebody repairs.");
        Assert.Equal(1 + Param.GetValue(carpenter, Param.Dexterity), Param.GetValue(tower, Param.HP));
        // Carpenters go by themselves to what is damaged.
        AISystem.ChangeState(carpenter, HumanComponent.STATE_WANDER, 0);
        Assert.True(realm.Live(() => AISystem.DecideRepairing(carpenter), 20));
        // Carpenters mend what belongs to their own town, and nobody else does.
        Assert.False(AISystem.DecideRepairing(RealmSystem.GetKing(Realm.World)!));
        tower.facility.belongTown = tower;
        Assert.False(AISystem.DecideRepairing(carpenter));
        // Carpenters go on until all is whole.
        tower.facility.belongTown = realm.Town;
        Assert.True(realm.Live(() => Param.GetRate(tower, Param.HP) == 100, 3000), $"{carpenter.ai.state}/{carpenter.ai.phase}");

        const int arrived = 1;
        Teach(carpenter, SkillData.TYPE_BUILD_SKIP);
        Param.SetValue(tower, Param.HP, 1, force: false);
        for (int i = 0; i < 500 && Param.GetRate(tower, Param.HP) < 100; i++)
        {
            Param.Full(carpenter, Param.MP);
            carpenter.ai.bl[BKL.REPAIRING_FACILITY_ENTITY_ID] = tower.id;
            (carpenter.ai.state, carpenter.ai.phase) = (HumanComponent.STATE_REPAIRING, arrived);
            Realm.World.GetSystem<AISystem>().UpdateRepairing(carpenter);
        }
        // Who has learnt to end building work at one blow mends all at one blow, too.
        Assert.Equal(100, Param.GetRate(tower, Param.HP));
    }

    [Fact]
    public void What_a_customer_takes_is_no_longer_on_the_shelf()
    {
        using var realm = new Realm(0);
        ItemData kind = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM });
        Entity goods = Make(5), taken = StockSystem.PopStock(goods, 2, Make)!;
        Assert.Equal((3, 2), (goods.stock.num, taken.stock.num));

        Entity Make(int count) => Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Item, kind.id, count);
    }

    [Fact]
    public void A_guest_follows_each_sign_once_and_then_goes_home()
    {
        using var realm = new Realm(0);
        Entity guest = LandGuest(_ => 4);
        // Guests go where a signboard leads them, to each only once, and then home.
        Assert.Equal([false, true], new[] { GoesHome(guest), GoesHome(guest) });
    }

    [Fact]
    public void Guests_see_a_signboard_only_from_near_by()
    {
        using var realm = new Realm(0);
        // Guests who see no signboard near the harbour go home again.
        Assert.True(GoesHome(LandGuest(sign => sign.validRange + 6)));
    }

    /// <param name="getWay">How far from the harbour the only signboard stands.</param>
    private static Entity LandGuest(Func<FacilityData, int> getWay)
    {
        World world = Realm.World;
        Entity port = world.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        MapChipData sign = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_SIGNBOARD);
        (int xi, int yi) = (port.cell.xi - getWay(sign.facilityData), port.cell.yi);
        Assert.True(ChipPlaceSystem.PlaceChip(world, xi, yi, 0, sign, [new(xi, yi)], force: true, skipConstruction: true));
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        return world.CreateHuman(port.position.x, 0, port.position.z, Direction.UP, tourist.id, 0).AddVisitor(0, 0, null);
    }

    /// <summary>Whether a guest who looks for the next signboard goes home instead.</summary>
    private static bool GoesHome(Entity guest)
    {
        guest.ai.RemoveAllCommands();
        AISystem.ChangeState(guest, HumanComponent.STATE_VISIT_TOWN, 0);
        Realm.World.GetSystem<AISystem>().UpdateVisitorVisitTown(guest);
        return guest.ai.HasCommandState(HumanComponent.STATE_RETURN_EXIT);
    }

    [Fact]
    public void The_days_of_a_guest_at_the_inn_are_counted()
    {
        using var realm = new Realm(0);
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        Entity guest = Realm.World.CreateHuman(0, 0, 0, Direction.UP, tourist.id, 0).AddVisitor(0, VisitorComponent.FLAG_ADVENTURER, null);
        (guest.ai.bl[BKL.ADVENTURER_STAYING_INN_ENTITY_ID], guest.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT]) = (realm.Town.id, 0);
        Realm.World.Send(EventType.ChangeMonth, 0, 1);
        Assert.Equal(1, guest.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT]);

        SetHour(9);
        // Heroes go home after ten nights.
        Assert.Equal([false, true], new[] { 9, 10 }.Select(days =>
        {
            const int asleep = 1;
            guest.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT] = days;
            AISystem.ChangeState(guest, HumanComponent.STATE_SLEEP, 0);
            guest.ai.phase = asleep;
            for (int i = 0; i < 5000 && guest.ai.phase == asleep; i++) Realm.World.GetSystem<AISystem>().Update(guest);
            return guest.ai.HasCommandState(HumanComponent.STATE_RETURN_EXIT);
        }));
    }

    [Fact]
    public void An_empty_mine_fills_again()
    {
        const int inside = 3;
        using var realm = new Realm(1);
        Entity mine = realm.Build(MapChipData.CATEGORY_MINE), miner = realm.People[0];
        TownSystem.AttachStaff(mine, miner, 0);
        MiningSystem mines = Realm.World.GetSystem<MiningSystem>();
        Param.SetValue(mine, Param.Deposit, 0, force: false);
        mines.Update(0);
        // An empty mine has to rest before it gives anything again.
        Assert.True(mine.facility is { isRecovering: true, remainingRecoveryTimeMillis: > 0 });
        // A mine says how long it takes to fill again.
        mine.facility.recoveryFinishTimeMillis = AppData.GetTimeMillis() + 77 * 3_600_000 + 30_000;
        Assert.True(realm.Shows(mine, text => text.StartsWith("77:00:")));
        // While a mine is empty, its miners do something else.
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, inside);
        Assert.True(realm.Live(() => miner.ai.state != HumanComponent.STATE_MINING, 200));
        // When its time is over the mine is full, and the miners go in again.
        mine.facility.recoveryFinishTimeMillis = 1;
        mines.Update(0);
        Assert.Equal((false, 100), (mine.facility.isRecovering, Param.GetRate(mine, Param.Deposit)));
        Assert.True(realm.Live(() => miner.ai.state == HumanComponent.STATE_MINING, 1000), $"{miner.ai.state}/{miner.ai.phase}");
        // Miners go on with their work tomorrow.
        Assert.Equal(HumanComponent.STATE_MINING, miner.ai.priorityState);
    }

    [Fact]
    public void A_survey_that_succeeds_brings_its_reward()
    {
        using var realm = new Realm(1);
        SurveyData place = Data.surveyData.First(row => row != null);
        for (int i = 0; i < 1000 && !place.succeededLately; i++) place.DecideResult(1_000_000, null);
        var survey = new model.survey.Survey([place.id], realm.People[0], 0, new Location(5, 5));
        Realm.World.GetSystem<SurveySystem>().GiveRewards(new model.survey.SurveyResult(survey));
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Treasure).entities.ToArray(), chest => chest.treasure.dataId == place.rewardTreasureId);
        // The surveyor brings home what the survey has found.
        Entity reward = Realm.World.GetEntity(realm.People[0].ai.bl[BKL.GATHERABLE_ENTITY_ID])!;
        Assert.True(reward.hasTreasure && reward.gatherable.isBusy);
        Assert.True(reward.gatherable.town == realm.Town, "what a survey finds belongs to the surveyor's town");
        // After a success the next survey of the same place is dearer and takes longer.
        Assert.Equal(1, place.EasingBySuccessCount(0, place.GetEasingLength()));

        // A survey without luck brings nothing.
        int chests = Realm.CountChests();
        while (place.succeededLately) place.DecideResult(0, null);
        Realm.World.GetSystem<SurveySystem>().GiveRewards(new model.survey.SurveyResult(survey));
        Assert.Equal(chests, Realm.CountChests());
    }

    [Fact]
    public void Who_has_surveyed_a_place_is_free_and_the_place_rests()
    {
        using var realm = new Realm(1);
        Entity surveyor = realm.People[0];
        SurveySystem surveys = Realm.World.GetSystem<SurveySystem>();
        SurveyData place = Data.surveyData.First(row => row is { cooldownTimeSeconds: > 0 });
        // Who is well liked succeeds more often.
        Param.SetValue(surveyor, Param.Love, 1_000_000, force: true);
        surveys.StartSurvey([place], surveyor, new Location(5, 5));
        Assert.True(place.successRateLately > place.GetSuccessRate(0, surveyor.human.jobGroup));
        // Whoever sets out on a survey is away until it's over.
        Assert.True(surveyor.human.Check(HumanComponent.FLAG_SURVEY));
        Realm.State.PopAllSubForms();
        // A survey's tent can be touched as soon as its time is over, and is gone then.
        surveys.runningSurveys[0].FinishTimeMillis = 1;
        Realm.Touch(global::resource.ButtonIds.Survey, 5, 5);
        Assert.Equal(0, surveys.runningSurveysCount);
        realm.Run.Step(2);
        Realm.Top!.Pop();
        realm.Live(20);
        // After a survey the surveyor is free for other work, and the place can't be surveyed for a while.
        Assert.False(surveyor.human.Check(HumanComponent.FLAG_SURVEY));
        Assert.NotEqual(HumanComponent.STATE_SURVEYING, surveyor.ai.priorityState);
        Assert.Equal((SurveyData.SubState.Idling, false), (place.subState, place.canSurvey));

        // Who looks for more is away for longer.
        SurveyData[] goals = [.. Data.surveyData.Where(row => row is { canSurvey: true }).Take(3)];
        surveys.StartSurvey(goals, surveyor, new Location(5, 5));
        int seconds = goals.Sum(goal => goal.GetAdditionTimeSeconds());
        Assert.InRange(surveys.runningSurveys[0].RemainingTimeSeconds, seconds - goals[^1].GetAdditionTimeSeconds() / 2, seconds);
        const int whoIsOut = 2;
        // The button that leads to who is out leads to surveyors, too.
        Assert.Equal(new Location(5, 5), Realm.World.GetSystem<ShortcutSystem>().FindTarget(whoIsOut, 0));
    }

    [Fact]
    public void A_bed_restores_what_its_row_says_and_more_than_a_tent()
    {
        using var realm = new Realm(2);
        // By day people might get up at once.
        SetHour(22);
        Entity bed = realm.Build(MapChipData.CATEGORY_BED, type: MapChipData.TYPE_FURNITURE);
        int inBed = SleepAt(realm.People[0], bed.cell.xi, bed.cell.yi), inTent = SleepAt(realm.People[1], bed.cell.xi + 3, bed.cell.yi + 3);
        // A night in a bed gives back more than one in a tent.
        Assert.True(inBed > inTent);
        // A night gives back as much Energy as the bed says, or three quarters in a tent.
        Assert.Equal((bed.facility.data.GetRecoveryRate(Param.Energy), 75), (inBed, inTent));
        realm.People[1].human.FlagOn(HumanComponent.FLAG_LOOKOUT);
        // Who keeps watch sleeps on their feet, and gets back only half of their Energy.
        Assert.Equal(50, SleepAt(realm.People[1], bed.cell.xi + 3, bed.cell.yi + 3));

        int SleepAt(Entity person, int xi, int yi)
        {
            Param.SetValue(person, Param.Energy, 0, force: false);
            (person.cell.xi, person.cell.yi) = (xi, yi);
            AISystem minds = Realm.World.GetSystem<AISystem>();
            person.ai.phase = 0;
            minds.EnterSleep(person);
            minds.UpdateSleep(person);
            int expected = person.ai.bi[global::ai.BKI.EXPECTED_PARAM_RECOVERY_RATE];
            person.ai.loopCounter = 0;
            minds.UpdateSleep(person);
            int rested = Param.GetValue(person, Param.Energy);
            // Whoever sleeps gets vigour back, in a tent too.
            Assert.True(rested > 0);
            // A bed gives Energy back sooner than a tent, too.
            person.ai.loopCounter = 3;
            minds.UpdateSleep(person);
            Assert.Equal(person.human.Check(HumanComponent.FLAG_TENT), Param.GetValue(person, Param.Energy) == rested);
            return expected;
        }
    }

    [Fact]
    public void Gathering_costs_energy()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        Param.Full(person, Param.Energy);
        int before = Param.GetValue(person, Param.Energy);
        CellComponent hall = realm.Town.town.townhall.cell;
        AISystem.Exhaust(person, MapSystem.GetMapChip(Realm.World.map, hall.xi + 6, hall.yi + 6, building: true)!, levels: false);
        Assert.Equal(5, before - Param.GetValue(person, Param.Energy));
    }

    [Fact]
    public void Gathering_brings_material()
    {
        using var realm = new Realm(1);
        CellComponent hall = realm.Town.town.townhall.cell;
        int before = CountPiles();
        foreach (Vector2D<int> cell in CellUtil.GetRect(hall.xi + 6, hall.yi - 10, 10, 20))
            AISystem.Exhaust(realm.People[0], MapSystem.GetMapChip(Realm.World.map, cell.x, cell.y, building: true)!, levels: false);
        Assert.True(CountPiles() > before);
        // Who gathers gets better at it.
        Assert.True(realm.People[0].parameter[Param.Gathering].expBuf > 0);

        static int CountPiles() => Realm.World.GetSubSet(global::ecs.ComponentType.Material).entities.ToArray().Length;
    }

    [Fact]
    public void A_surveyor_whose_survey_is_gone_comes_back()
    {
        using var realm = new Realm(1);
        Entity surveyor = realm.People[0];
        surveyor.human.FlagOn(HumanComponent.FLAG_SURVEY);
        surveyor.ai.priorityState = HumanComponent.STATE_SURVEYING;
        AISystem.ChangeState(surveyor, HumanComponent.STATE_SURVEYING, AISystem.SurveyStep.Away);
        Assert.True(realm.Live(() => surveyor.ai.state != HumanComponent.STATE_SURVEYING, 100));
        // A surveyor whose survey is gone is free for other work.
        Assert.False(surveyor.human.Check(HumanComponent.FLAG_SURVEY));
    }

    /// <summary>What somebody was about to do there was forgotten in a fight, or on the way to bed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Explorers_who_have_lost_their_work_set_out_again(bool inBed)
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity explorer = RealmSystem.GetKing(Realm.World)!;
        explorer.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        (explorer.human.dispatchXi, explorer.human.dispatchYi) = (hall.xi, hall.yi - 8);
        explorer.ai.priorityState = HumanComponent.STATE_EXPLORE;
        Realm.World.GetSystem<DispatchSystem>().AddExplorer(hall.xi, hall.yi - 8, explorer);
        explorer.ai.RemoveAllCommands();
        explorer.ai.phaseBackup = AISystem.ExploringStep.Gathering;
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.Gathering);
        if (inBed)
        {
            AISystem.ChangeState(explorer, HumanComponent.STATE_SLEEP, 0);
            AISystem.WakeUpAndKeep(explorer, 1000);
            Assert.Equal(AISystem.ExploringStep.NextCell, explorer.ai.scripts[^1][^1]);
        }
        Assert.True(realm.Live(
            () => explorer.ai is { state: HumanComponent.STATE_EXPLORE, phase: not AISystem.ExploringStep.Gathering }, 100));
    }

    /// <summary>Their order is paid: it's the player who ends it.</summary>
    [Fact]
    public void Explorers_whose_time_is_up_wait_where_they_are_whatever_is_to_be_done_at_home()
    {
        using var realm = new Realm(0);
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        PlanBuilding(realm, "Warm Spring");
        Param.SetValue(realm.Town, Param.Food, 0, force: true);
        Entity explorer = RealmSystem.GetKing(Realm.World)!;
        explorer.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        (explorer.human.dispatchXi, explorer.human.dispatchYi) = (hall.xi, hall.yi);
        explorer.ai.priorityState = HumanComponent.STATE_EXPLORE;
        dispatches.AddExplorer(hall.xi, hall.yi, explorer);
        // Who is hurt stays at home until they're well.
        explorer.ai.RemoveAllCommands();
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.FetchVehicle);
        Param.SetValue(explorer, Param.HP, 1, force: false);
        Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        Assert.Equal(AISystem.ExploringStep.FetchVehicle, explorer.ai.phase);
        // Who is well again sets out.
        Param.Full(explorer, Param.HP);
        Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        Assert.NotEqual(AISystem.ExploringStep.FetchVehicle, explorer.ai.phase);

        // People explore for 500 seconds, and then wait where they are.
        foreach (int seconds in (int[])[490, 500])
        {
            explorer.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = seconds * Define.UPDATES_PER_SECOND;
            AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.NextCell);
            Assert.Equal(seconds == 500, realm.Live(() => explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED), 100));
        }
        realm.Live(300);
        Assert.Equal(HumanComponent.STATE_EXPLORE, explorer.ai.state);
        // A button over explorers whose time is up sends them on.
        var view = GameView.GetInstance();
        Assert.Contains(Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i)),
            area => area.value == GameView.VALUE_UI_BUTTON + resource.ButtonIds.RestartExploration);

        // Explorers who are paid for once more have all their time again.
        explorer.ai.bl[global::ai.BKL.EXPLORATION_ELAPSED_FRAMES] = 100_000;
        dispatches.ResumeExplore(explorer);
        Assert.Equal(0, explorer.ai.bl[global::ai.BKL.EXPLORATION_ELAPSED_FRAMES]);

        // Some explorers come home by themselves once they have seen all.
        explorer.human.FlagOn(HumanComponent.FLAG_EXPLORED_ROUND);
        LookOn();
        Assert.True(explorer.human.Check(HumanComponent.FLAG_DISPATCH));
        Teach(explorer, SkillData.TYPE_DISPATCH_ONE_LAP);
        LookOn();
        Assert.False(explorer.human.Check(HumanComponent.FLAG_DISPATCH));
        Assert.Equal(HumanComponent.STATE_GO_TOWN, explorer.ai.nextState);
        // Explorers who are back in town build what is planned there.
        Assert.True(realm.Live(() => explorer.ai.state == HumanComponent.STATE_CONSTRUCT, 3000));

        void LookOn()
        {
            explorer.ai.phase = AISystem.ExploringStep.Plan;
            Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        }
    }

    /// <summary>A building site somewhere in the town.</summary>
    private static Entity PlanBuilding(Realm realm, string name)
    {
        MapChipData chip = Data.mapChipData.First(row => row?.name == name);
        TownComponent town = realm.Town.town;
        Vector2D<int> place = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell =>
            MapSystem.GetMapChip(Realm.World, cell, building: true) is { hasConstruction: false } && ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y,
                Direction.UP, chip, CellUtil.GetRange(cell.x, cell.y, chip.sizeWidth, chip.sizeHeight, 2), constructStart: true, constructEnd: false));
        return MapSystem.GetMapChip(Realm.World, place, building: true)!;
    }

    [Fact]
    public void Sites_are_built_in_the_order_in_which_they_were_planned_and_only_hedges_wait()
    {
        using var realm = new Realm(0);
        ConstructionSystem sites = Realm.World.GetSystem<ConstructionSystem>();
        Entity hedge = PlanBuilding(realm, "Hedge"), larder = PlanBuilding(realm, "Larder"), second = PlanBuilding(realm, "Larder"),
            spring = PlanBuilding(realm, "Warm Spring");
        Assert.Equal(4, sites.GetConstructionCount());
        foreach (Entity next in (Entity[])[larder, second, spring, hedge])
        {
            Assert.True(realm.Live(() => next.hasConstruction && next.construction.workerId != -1, 3000),
                "Builders see to what stands alone in the order in which it was planned, and to the hedge last of all.");
            ConstructionSystem.CompleteConstructionImmediately(next);
        }
    }

    [Fact]
    public void Who_has_learnt_to_build_is_faster()
    {
        using var realm = new Realm(1);
        (Entity builder, Entity site) = (realm.People[0], PlanBuilding(realm, "Larder"));
        int before = Work();
        ConstructionSystem sites = Realm.World.GetSystem<ConstructionSystem>();
        foreach (Entity person in TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false))
            AISystem.ChangeState(person, global::ecs.HumanComponent.STATE_WANDER, 0);
        Assert.NotSame(builder, sites.CreatePriorityResidents()[0]);
        Teach(builder, SkillData.TYPE_BUILD);
        // Carpenters build faster than others.
        Assert.True(Work() > before);
        // Carpenters are the first to be asked to build.
        Assert.Same(builder, sites.CreatePriorityResidents()[0]);

        Realm.World.DisableSystem<AISystem>();
        (site.construction.endFrame, site.construction.passingFrame) = (30_000, 100);
        sites.SearchAndConstruction();
        Assert.Same(site, builder.ai.subject);
        // Whoever goes on with a building begins where the last builder has stopped.
        Assert.Equal(100, site.construction.passingFrame);

        // It's seen how far the work on a site has come.
        string stages = string.Join(' ', new[] { 0, 15_000, 25_000 }.Select(done =>
        {
            Assert.True(site.hasConstruction, "A site is finished before its builders have done their work.");
            site.construction.passingFrame = done;
            for (int i = 0; i < 25; i++) sites.Update(0);
            return site.seb.frame;
        }));
        Assert.True(stages == "0 1 2", "Nobody sees how far the site has come: " + stages);
        ConstructionSystem.DetachWorker(site, builder);
        sites.SearchAndConstruction();
        Entity next = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).First(person => person != builder);
        // When a builder is called away, somebody else goes on with the building.
        Assert.Same(site, next.ai.subject);
        // When a builder leaves a site, what has been built so far stays.
        Assert.Equal(25_000, site.construction.passingFrame);

        int Work()
        {
            site.construction.passingFrame = 0;
            ConstructionSystem.ProgressConstruction(site, builder);
            return site.construction.passingFrame;
        }
    }

    [Fact]
    public void Builders_take_a_hammer_make_sparks_and_say_when_they_are_done()
    {
        const int arrived = 2;
        using var realm = new Realm(1);
        (Entity builder, Entity site, AISystem minds) = (realm.People[0], PlanBuilding(realm, "Larder"), Realm.World.GetSystem<AISystem>());
        builder.ai.RemoveAllCommands();
        (builder.ai.subject, builder.ai.state, builder.ai.phase) = (site, HumanComponent.STATE_CONSTRUCT, arrived);
        site.construction.endFrame = 100_000;
        minds.UpdateConstruct(builder);
        Assert.True(builder.human.imgIds[HumanComponent.IMG_WEAPON] == DataCache.hammer!.img, "Builders have no hammer.");
        for (int i = 0; i < 30; i++) minds.UpdateConstruct(builder);
        Assert.True(Realm.HasEffect(EffectIds.ATTACK_HIT_07), "No sparks fly where somebody hammers.");
        site.construction.passingFrame = site.construction.endFrame;
        minds.UpdateConstruct(builder);
        Assert.True(realm.Live(() => Says(builder, BalloonFlags.ConstructionEnd), 30), "Nobody says that something is finished.");
    }

    [Fact]
    public void Three_at_once_build_for_a_town_besides_those_who_have_learnt_it()
    {
        using var realm = new Realm(6);
        foreach (Entity person in realm.People) AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        for (int i = 0; i < 5; i++) PlanBuilding(realm, "Larder");
        // Only three people at once build for a town, as long as nobody has learnt to build.
        Assert.Equal(3, CountBuilders());
        Entity mason = realm.People.First(e => e.ai.state == HumanComponent.STATE_WANDER);
        Teach(mason, SkillData.TYPE_BUILD);
        // Who has learnt to build helps, even where three others build already.
        Assert.Equal(4, CountBuilders());
        Assert.Equal(HumanComponent.STATE_CONSTRUCT, mason.ai.state);

        int CountBuilders()
        {
            Realm.World.GetSystem<ConstructionSystem>().SearchAndConstruction();
            return TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).Count(e => e.ai.state == HumanComponent.STATE_CONSTRUCT);
        }
    }

    [Fact]
    public void Only_so_many_sites_are_open_at_once()
    {
        using var realm = new Realm(0);
        ConstructionSystem sites = Realm.World.GetSystem<ConstructionSystem>();
        while (sites.GetConstructionCount() < ChipPlaceSystem.GetCurrentConstructMax())
        {
            Assert.True(ChipPlaceSystem.HasRoomForSite(Realm.World));
            PlanBuilding(realm, "Larder");
        }
        Assert.False(ChipPlaceSystem.HasRoomForSite(Realm.World));
    }

    /// <summary>They were on their way to bed when somebody fell.</summary>
    [Fact]
    public void Who_was_called_away_from_going_to_bed_builds_by_day()
    {
        using var realm = new Realm(2);
        (Entity rescuer, Entity wounded) = (realm.People[0], realm.People[1]);
        ConstructionSystem sites = Realm.World.GetSystem<ConstructionSystem>();
        SetHour(9);
        AISystem.Sleep(rescuer);
        // Who is on the way to bed builds nothing.
        Assert.DoesNotContain(rescuer, sites.CreatePriorityResidents());
        AISystem.ChangeState(wounded, HumanComponent.STATE_DOWN, 0);
        Realm.World.GetSystem<TownSystem>().AddWounded(wounded);
        // Who is on the way to bed still goes for somebody who has fallen.
        Assert.True(Realm.World.GetSystem<AISystem>().SearchAndRescue(rescuer));
        AISystem.ChangeState(rescuer, HumanComponent.STATE_WANDER, 0);
        // By day people can build again after a rescue.
        Assert.Contains(rescuer, sites.CreatePriorityResidents());
        foreach (int away in (int[])[HumanComponent.FLAG_CONQUEST, HumanComponent.FLAG_SURVEY, HumanComponent.FLAG_DATE, HumanComponent.FLAG_SLEEPY])
        {
            rescuer.human.FlagOn(away);
            // Who is away on a fight, a survey or a date, or is sleepy, isn't called to a building site.
            Assert.DoesNotContain(rescuer, sites.CreatePriorityResidents());
            rescuer.human.FlagOff(away);
        }
        Param.SetValue(rescuer, Param.HP, 0, force: true);
        // Who has fallen isn't called to a building site.
        Assert.DoesNotContain(rescuer, sites.CreatePriorityResidents());
        Param.Full(rescuer, Param.HP);
        AISystem.ChangeState(rescuer, HumanComponent.STATE_SLEEP, 0);
        // Who sleeps isn't called to a building site.
        Assert.DoesNotContain(rescuer, sites.CreatePriorityResidents());
    }

    [Fact]
    public void Whatever_people_can_decide_comes_to_their_mind()
    {
        string[] decisions = [.. typeof(AISystem).GetMethods().Where(method => method.ReturnType == typeof(bool))
            .Select(method => method.Name).Where(name => name.StartsWith("Decide")
            && name != nameof(AISystem.DecideToCollectSuccessfully))];
        // Whoever has time may chat, go shopping, or do whatever else people can decide to do.
        Assert.Equal("", string.Join(", ", decisions.Except(AISystem.decisions_.Select(decides => decides.Method.Name))));
    }
}
