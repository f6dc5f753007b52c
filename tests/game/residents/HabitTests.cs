using static tests.residents.Life;

namespace tests.residents;

/// <summary>How somebody goes about things, and what they know by heart.</summary>
public class HabitTests
{
    private static World World => Realm.World;

    [Fact]
    public void Some_never_gather_and_others_clear_the_whole_town()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity pile = World.CreateMaterial((hall.xi + 6) * World.map.stepX, 0, (hall.yi + 6) * World.map.stepZ, 1, 1);
        realm.Live(12);
        // People pick up what lies about, but for those who never gather.
        Assert.Equal([true, false], new[] { SkillData.TYPE_CRAFT, SkillData.TYPE_NON_GATHER }.Select(Gathers));
        // Who keeps the town tidy finds work where others see none.
        pile.Destroy();
        realm.Live(12);
        Assert.Equal([false, true], new[] { SkillData.TYPE_CRAFT, SkillData.TYPE_TOWN_MAINTENANCE_PRIORITY }.Select(Gathers));

        bool Gathers(int skill)
        {
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            Teach(person, skill);
            return AISystem.DecideGathering(person);
        }
    }

    [Fact]
    public void Whoever_knows_how_to_run_or_to_lift_is_faster()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], mine = realm.Build(MapChipData.CATEGORY_MINE);
        float pace = AISystem.GetMoveSpeed(World, person);
        Teach(person, SkillData.TYPE_DASH);
        person.ai.loopCounter = 19;
        Minds.Update(person);
        // Who runs is twice as fast.
        Assert.Equal(2 * pace, AISystem.GetMoveSpeed(World, person));

        // Who is swift on land is faster even at a walk.
        Teach(person, SkillData.TYPE_LAND_SPEED_UP);
        person.ai.loopCounter = 19;
        Minds.Update(person);
        person.human.FlagOff(HumanComponent.FLAG_DASH);
        Assert.True(AISystem.GetMoveSpeed(World, person) > pace);

        // Miners are faster with a wheelbarrow.
        Teach(person, SkillData.TYPE_LIFT);
        person.ai.loopCounter = 19;
        Minds.Update(person);
        TownSystem.AttachStaff(mine, person, 0);
        AISystem.ChangeState(person, HumanComponent.STATE_MINING, 0);
        Minds.UpdateMining(person);
        person.human.FlagOff(HumanComponent.FLAG_DASH);
        Assert.Equal(pace * 1.5f, AISystem.GetMoveSpeed(World, person));
    }

    /// <summary>The player would only see that nobody moves any more.</summary>
    [Fact]
    public void Somebody_with_a_broken_plan_forgets_it_and_all_others_go_on()
    {
        using var realm = new Realm(2);
        realm.Run.Expects<IndexOutOfRangeException>();
        (Entity person, Entity other) = (realm.People[0], realm.People[1]);
        person.ai.RemoveAllCommands();
        person.ai.scripts.Add([AISystem.SCR_MOVE]);
        int updates = other.ai.loopCounter;
        Minds.Update(0);
        Assert.Equal((0, HumanComponent.STATE_THINKING, updates + 1), (person.ai.scripts.Count, person.ai.state, other.ai.loopCounter));
    }

    /// <summary>Each for itself, also where several were laid out at once.</summary>
    [Fact]
    public void A_field_that_has_borne_often_enough_is_worn_out()
    {
        using var realm = new Realm(1);
        MapChipData kind = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_FARM && row.facilityData.maxUseCountLimit > 0);
        TownComponent town = realm.Town.town;
        List<Vector2D<int>> cells = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).Select(cell => CellUtil.GetRange(cell.x, cell.y, 2, 1, 2))
            .First(cells => cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind)));
        foreach (Vector2D<int> cell in cells)
        {
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, kind, [cell], constructStart: true, constructEnd: false);
            ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, cell, building: true)!);
        }
        realm.Live(100);
        Entity[] fields = [.. cells.Select(cell => MapSystem.GetMapChip(World, cell, building: true)!)];
        Assert.All(fields, field =>
        {
            Assert.Same(kind, field.mapChip.data);
            Param.SetValue(field, Param.UseCount, Param.GetMaxValue(field, Param.UseCount) - 2, force: false);
        });
        // A field bears again after its last harvest but one, and is worn out after the last.
        foreach (bool isWorn in (bool[])[false, true])
        {
            for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
            foreach (Entity field in fields)
            {
                Assert.True(FarmingSystem.IsAvailableFarm(field));
                int ripe = field.seb.frame;
                AISystem.Exhaust(realm.People[0], field, levels: true);
                Assert.Equal(isWorn, field.facility.isUseCountLocked);
                // It's seen which field is worn out: it looks neither bare nor ripe.
                Assert.Equal(isWorn, field.seb.frame != 0 && field.seb.frame != ripe);
            }
        }
        // What is worn out never ripens again.
        for (int i = 0; i < 200; i++) World.GetSystem<GrowSystem>().Update(0);
        Assert.DoesNotContain(fields, FarmingSystem.IsAvailableFarm);
    }

    [Fact]
    public void Explorers_lay_a_log_across_water()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        (int xi, int yi) = (hall.xi + 6, hall.yi + 6);
        MapSystem.ChangeMapChip(World.map, xi, yi, Data.mapChipData.First(row => row?.name == "Shallows").id);
        Stand(explorer, xi, yi);
        AISystem.Exhaust(explorer, MapSystem.GetMapChip(World.map, xi, yi, building: false)!, levels: false);
        Assert.Contains(MapSystem.GetMapChip(World, xi, yi, building: false)!.cell.children, child => child.mapChip?.data.name == "Log Bridge");
    }

    [Fact]
    public void Who_has_to_survey_a_place_walks_there_and_vanishes_until_it_is_done()
    {
        const int away = 3;
        using var realm = new Realm(1);
        Entity surveyor = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        var place = new Location(hall.xi + 5, hall.yi + 5);
        World.GetSystem<SurveySystem>().StartSurvey([Data.surveyData.First(row => row != null)], surveyor, place);
        Assert.True(realm.Live(() => surveyor.ai is { state: HumanComponent.STATE_SURVEYING, phase: away }), Tell(surveyor));
        Assert.Equal((place.x, place.y), (surveyor.cell.xi, surveyor.cell.yi));
        Assert.True(realm.Live(() => surveyor.hasInvisible, 100));
        surveyor.human.FlagOff(HumanComponent.FLAG_SURVEY);
        AISystem.ChangeState(surveyor, HumanComponent.STATE_WANDER, 0);
        Assert.False(surveyor.hasInvisible);
    }

    [Fact]
    public void Who_has_a_date_walks_to_the_bench_and_comes_back_from_there()
    {
        const int away = 3;
        using var realm = new Realm(1);
        Entity lover = realm.People[0], bench = realm.Build(MapChipData.CATEGORY_DATE_SPOT);
        lover.human.FlagOn(HumanComponent.FLAG_DATE);
        lover.ai.RemoveAllCommands();
        lover.ai.priorityState = HumanComponent.STATE_DATING;
        AISystem.ChangeState(lover, HumanComponent.STATE_DATING, 0);
        Assert.True(realm.Live(() => lover.ai is { state: HumanComponent.STATE_DATING, phase: away }), Tell(lover));
        Assert.Equal((bench.cell.xi, bench.cell.yi), (lover.cell.xi, lover.cell.yi));
        SetHour(22);
        for (int i = 0; i < 2000; i++) Minds.Update(lover);
        // Nobody is called to bed from a date.
        Assert.Equal((HumanComponent.STATE_DATING, false), (lover.ai.state, lover.human.Check(HumanComponent.FLAG_SLEEPY)));
        Stand(lover, 0, 0);
        AISystem.ChangeState(lover, HumanComponent.STATE_WANDER, 0);
        Assert.Equal((bench.position.x, bench.position.z), (lover.position.x, lover.position.z));
    }

    [Fact]
    public void Who_has_still_to_get_up_when_their_date_is_over_stays()
    {
        using var realm = new Realm(1);
        Entity lover = realm.People[0];
        lover.ai.RemoveAllCommands();
        DateSystem.StartResidentDatingState(lover);
        Minds.ToNextState(lover, 0);
        DateSystem.FinishResidentDatingState(lover);
        AISystem.Script(lover);
        Assert.NotEqual(HumanComponent.STATE_DATING, lover.ai.state);
    }

    [Fact]
    public void Who_was_called_home_and_explores_no_more_sleeps_at_night()
    {
        using var realm = new Realm(1);
        Entity sleeper = realm.People[0];
        SetHour(23);
        sleeper.human.FlagOn(HumanComponent.FLAG_RECALL);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
        Assert.False(realm.Live(() => sleeper.ai.state != HumanComponent.STATE_SLEEP, 100), Tell(sleeper));
    }

    [Fact]
    public void Who_is_away_or_studies_cannot_be_sent_away()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], shed = realm.Build(MapChipData.CATEGORY_LAB);
        AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
        // Who has nothing to do can be sent away, but nobody who is away or studies.
        Assert.True(AISystem.CanRemoveResident(person));
        person.human.FlagOn(HumanComponent.FLAG_SURVEY);
        Assert.False(AISystem.CanRemoveResident(person));
        person.human.FlagOff(HumanComponent.FLAG_SURVEY);
        person.ai.bl[BKL.LAB_ENTITY_ID] = shed.id;
        shed.facility.AssignStaff(person);
        Assert.False(AISystem.CanRemoveResident(person));
        shed.facility.UnassignStaff(person);
        // A study goes on while its thinker explores: neither they nor what it takes can go.
        Teach(person, SkillData.TYPE_RESEARCH);
        model.research.Research study = World.GetSystem<ResearchSystem>().researches.First();
        (study.researcherId, study.state) = (person.id, model.research.Research.State.Running);
        Assert.Equal((false, false), (AISystem.CanRemoveResident(person), person.skill.CanSetSkill(0, skillId: -1, person).Can));
        // Who was sent away is no longer one of the town.
        AISystem.RemoveResident(person, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        Assert.DoesNotContain(person, TownSystem.GetResidents(World, realm.Town, inFrined: false));
    }

    [Fact]
    public void People_look_where_they_go()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        RotateSystem eyes = World.GetSystem<RotateSystem>();
        foreach ((float x, float z, int dir, bool isFront) in ((float, float, int, bool)[])[(1, 0, Direction.RIGHT, true), (-1, 0, Direction.LEFT, false),
            (0, 1, Direction.DOWN, true), (0, -1, Direction.UP, false)])
        {
            (person.speed.vx, person.speed.vz) = (x, z);
            eyes.Update(0);
            Assert.Equal((dir, isFront), (person.direction.dir, person.image.resIds == person.human.frontResIds));
        }
    }

    [Fact]
    public void A_party_vanishes_in_its_cave()
    {
        const int arrived = 1, entering = 3;
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        person.ai.RemoveAllCommands();
        (person.ai.state, person.ai.phase) = (HumanComponent.STATE_CONQUERING, arrived);
        Minds.UpdateConquering(person);
        // Whoever has arrived at the party's cave says that they're waiting.
        Assert.True(Says(person, BalloonFlags.EnemyWait));
        // Who has gone into a cave isn't seen.
        (person.ai.state, person.ai.phase) = (HumanComponent.STATE_CONQUERING, entering);
        Minds.UpdateConquering(person);
        Assert.Equal(ModifyAnimationComponent.Type.FadeOutAndHide, person.modifyAnimation?.type);
    }

    [Fact]
    public void Who_searches_for_a_fight_or_a_study_that_is_gone_is_free()
    {
        using var realm = new Realm(2);
        (Entity fighter, Entity thinker) = (realm.People[0], realm.People[1]);
        fighter.human.FlagOn(HumanComponent.FLAG_CONQUEST);
        fighter.ai.priorityState = HumanComponent.STATE_CONQUERING;
        AISystem.ChangeState(fighter, HumanComponent.STATE_CONQUERING, 0);
        Assert.Equal((HumanComponent.STATE_WANDER, 0, false), (fighter.ai.state, fighter.ai.priorityState, fighter.human.Check(HumanComponent.FLAG_CONQUEST)));

        thinker.ai.priorityState = HumanComponent.STATE_RESEARCHING;
        AISystem.ChangeState(thinker, HumanComponent.STATE_RESEARCHING, 2);
        Assert.True(realm.Live(() => thinker.ai.state != HumanComponent.STATE_RESEARCHING && thinker.ai.priorityState == 0, 100), Tell(thinker));

        // Who was called away from a date to study goes back to it.
        thinker.human.FlagOn(HumanComponent.FLAG_DATE);
        thinker.ai.priorityState = HumanComponent.STATE_RESEARCHING;
        World.Send(EventType.ResearchCompleted, thinker);
        Assert.Equal(HumanComponent.STATE_DATING, thinker.ai.priorityState);
    }

    [Fact]
    public void In_the_morning_each_has_something_else_to_do()
    {
        const int asleep = 1;
        using var realm = new Realm(3);
        (Entity smith, Entity owner, Entity camper) = (realm.People[0], realm.People[1], realm.People[2]);
        world.LandTests.BuildHouse(realm, smith, "Weapon Shop");
        world.LandTests.BuildHouse(realm, owner, "Cottage");
        SetHour(7);
        foreach (Entity e in realm.People) Wake(e, duty: 0);
        // Whoever gets up says so.
        Assert.All(realm.People, e => Assert.True(Says(e, BalloonFlags.WakeUp)));
        // A smith begins to work, who has a house uses what is in it, and others think of something.
        Assert.Equal([HumanComponent.STATE_CRAFTING, HumanComponent.STATE_USE_FURNITURE, HumanComponent.STATE_THINKING],
            realm.People.Select(NextOf));
        smith.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Wake(smith, HumanComponent.STATE_EXPLORE);
        // A smith who was sent exploring goes on with that, and the shop waits.
        Assert.Equal(HumanComponent.STATE_EXPLORE, NextOf(smith));

        static int NextOf(Entity e) => e.ai.scripts.Find(command => command[0] == AISystem.SCR_STATE)![1];

        void Wake(Entity e, int duty)
        {
            (e.ai.priorityState, e.ai.nextState) = (duty, 0);
            e.ai.RemoveAllCommands();
            AISystem.ChangeState(e, HumanComponent.STATE_SLEEP, asleep);
            for (int i = 0; i < 200 && e.ai.phase == asleep; i++)
            {
                e.ai.loopCounter = 20;
                Minds.UpdateSleep(e);
            }
        }
    }

    [Fact]
    public void A_carter_brings_what_was_ordered_to_the_park()
    {
        using var realm = new Realm(1);
        Entity carter = realm.People[0], park = realm.Build("Cart Park"), store = realm.Build("Wood Store");
        Param.SetValue(store, Param.Wood, 9, force: false);
        AISystem.HireCarter(park, carter, realm.Town, Param.Wood, 0);
        AISystem.ChangeState(carter, HumanComponent.STATE_TRANSPORT, 0);
        SetHour(9);
        Assert.True(realm.Live(() => carter.ai.subject4 is { hasMaterial: true }), Tell(carter));
        // What a carter takes is gone from the store.
        Assert.True(Param.GetValue(store, Param.Wood) < 9);
        // While a carter is on his way, his cart isn't at the park: he pulls it, with the load on it.
        Assert.Equal((1, AnimationSet.BEHAVIOR_CART_LOAD), (park.seb.frame, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, carter.seb.id, 0)));
        // A carter brings his load to the park.
        Assert.True(realm.Live(() => (carter.cell.xi, carter.cell.yi) == (park.cell.xi, park.cell.yi)), Tell(carter));

        // Pennies he fetches out of their box.
        Entity box = realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        CoinSystem.AddDeposit(box, ItemData.CopperCoinItem!, 10);
        carter.ai.RemoveAllCommands();
        AISystem.RetireCarter(park, carter);
        AISystem.HireCarter(park, carter, realm.Town, Param.CopperCoin, 0);
        AISystem.ChangeState(carter, HumanComponent.STATE_TRANSPORT, 0);
        Await(realm, 9, () => carter.ai.subject4?.product?.itemData == ItemData.CopperCoinItem);
        Assert.True(CoinSystem.GetDeposit(box) < 10);

        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM } && row.Check(ItemData.FLAG_FOOD)),
            tool = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM } && row.Check(ItemData.FLAG_TOOL) && !row.Check(ItemData.FLAG_FOOD));
        Entity parcels = realm.Build("Parcel Store"),
            crowns = realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Gold);
        foreach (ItemData row in new[] { tool, food, ItemData.CopperCoinItem! })
            World.Send(EventType.Dropoff, World.CreateProduct(parcels.position.x, 0, parcels.position.z, (int)DataTypes.Item, row.id, 1));
        CoinSystem.AddDeposit(crowns, ItemData.GoldCoinItem!, 10);
        AISystem.RetireCarter(park, carter);
        AISystem.HireCarter(park, carter, realm.Town, Param.Item, ItemData.FLAG_TOOL);
        carter.ai.RemoveAllCommands();
        const int atPark = 2;
        (carter.ai.state, carter.ai.phase) = (HumanComponent.STATE_TRANSPORT, atPark);
        Minds.UpdateTransport(carter);
        // A carter who is to fetch tools goes to a store that has some.
        int[] way = carter.ai.scripts.Find(command => command[0] == AISystem.SCR_MOVE_ROUTE)!;
        Assert.Equal(((int)parcels.position.x, (int)parcels.position.z), (way[AISystem.MoveCommand.X], way[AISystem.MoveCommand.Z]));
        // Who is to fetch pennies takes nothing else out of a store.
        Assert.Equal(ItemData.CopperCoinItem, Fetch(parcels, Param.CopperCoin, kind: 0));
        // Who is to fetch food or tools takes only these, and crowns come out of their own box.
        Assert.Equal(food, Fetch(parcels, Param.Item, ItemData.FLAG_FOOD));
        Assert.Equal(tool, Fetch(parcels, Param.Item, ItemData.FLAG_TOOL));
        Assert.Equal(ItemData.GoldCoinItem, Fetch(crowns, Param.GoldCoin, kind: 0));
        Entity load = carter.ai.subject4!;
        Assert.Same(carter, load.position.parent);
        AISystem.ChangeState(carter, HumanComponent.STATE_WANDER, 0);
        // A carter who turns to something else puts his load down.
        Assert.Null(load.position.parent);

        // A carter who has no town to go to gives up his work.
        carter.ai.RemoveAllCommands();
        carter.ai.bl.Remove(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID);
        AISystem.ChangeState(carter, HumanComponent.STATE_TRANSPORT, 2);
        Minds.UpdateTransport(carter);
        Assert.Equal((0, false), (carter.ai.priorityState, park.facility.AnyStaff()));

        ItemData? Fetch(Entity place, int cargo, int kind)
        {
            const int atStore = 4;
            AISystem.RetireCarter(park, carter);
            AISystem.HireCarter(park, carter, realm.Town, cargo, kind);
            carter.ai.RemoveAllCommands();
            Stand(carter, place.cell.xi, place.cell.yi);
            (carter.ai.state, carter.ai.phase, carter.ai.subject4) = (HumanComponent.STATE_TRANSPORT, atStore, null);
            Minds.UpdateTransport(carter);
            return carter.ai.subject4?.product?.itemData;
        }
    }

    [Fact]
    public void Who_is_on_the_way_to_a_building_that_moves_sets_out_anew()
    {
        const int onTheWay = 1;
        using var realm = new Realm(2);
        (Entity carter, Entity miner) = (realm.People[0], realm.People[1]);
        Entity park = realm.Build("Cart Park"), mine = realm.Build(MapChipData.CATEGORY_MINE);
        AISystem.HireCarter(park, carter, realm.Town, Param.Wood, 0);
        TownSystem.AttachStaff(mine, miner, 0);
        CellComponent hall = realm.Town.town.townhall.cell;
        foreach ((Entity person, Entity building, int state) in new[]
            { (carter, park, HumanComponent.STATE_TRANSPORT), (miner, mine, HumanComponent.STATE_MINING) })
        {
            Stand(person, hall.xi + 7, hall.yi + 7);
            (person.ai.state, person.ai.phase) = (state, onTheWay);
            int goal = person.human.assignedXi;
            AISystem.MoveUsers(building, 3, 0, []);
            Assert.Equal((state, 0, goal + 3), (person.ai.state, person.ai.phase, person.human.assignedXi));
        }
    }

    [Fact]
    public void Who_has_no_home_and_is_at_the_hall_at_night_puts_up_the_tent_beside_it()
    {
        using var realm = new Realm(1);
        (Entity sleeper, CellComponent hall) = (realm.People[0], realm.Town.town.townhall.cell);
        Stand(sleeper, hall.xi, hall.yi);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
        Assert.True(realm.Live(() => sleeper.human.Check(HumanComponent.FLAG_TENT), 400));
        Assert.NotEqual((hall.xi, hall.yi), (sleeper.cell.xi, sleeper.cell.yi));
    }

    [Fact]
    public void A_sleeper_gets_up_for_a_fight_and_for_the_fallen()
    {
        using var realm = new Realm(3);
        Entity fallen = realm.People[2];
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity[] tents = [.. realm.People.Take(2).Select(sleeper =>
        {
            Stand(sleeper, hall.xi + 6, hall.yi + 6);
            AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
            Minds.UpdateSleep(sleeper);
            // Who sleeps in a tent isn't seen.
            Assert.True(sleeper.hasInvisible);
            return World.GetEntity(sleeper.ai.bl[BKL.TENT_ENTITY_ID])!;
        })];
        Entity dozer = World.CreateEnemyMonster((hall.xi + 6) * World.map.stepX, 0, (hall.yi + 7) * World.map.stepZ, Direction.UP, 1, enemybase: null, 1, 1,
            maxLevel: 10);
        // Who sleeps gets up to fight a Dozer.
        Assert.True(Minds.SearchAndBattle(realm.People[0]));
        dozer.Destroy();
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, 0);
        Minds.UpdateDown(fallen);
        // Who sleeps gets up to fetch the fallen.
        Assert.True(Minds.SearchAndRescue(realm.People[1]));
        // Who gets up leaves no tent behind, and is seen again.
        Assert.All(tents, tent => Assert.True(tent.isDestroyed));
        Assert.DoesNotContain(realm.People, e => e.hasInvisible);

        // Whoever loses their rescuer lies there again.
        fallen.ai.phase = AISystem.DownStep.Carried;
        AISystem.ChangeState(realm.People[1], HumanComponent.STATE_WANDER, 0);
        Minds.UpdateDown(fallen);
        Assert.Equal(AISystem.DownStep.Fall, fallen.ai.phase);
    }

    [Fact]
    public void Who_gets_new_lives_flies_home_and_who_falls_off_a_horse_lets_it_go()
    {
        using var realm = new Realm(2);
        (Entity fallen, Entity rider) = (realm.People[0], realm.People[1]);
        Stand(fallen, 2, 2);
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.EndOfLife);
        // Who has no life left lies there.
        Param.SetValue(fallen, Param.Life, 0, force: true);
        Minds.UpdateDown(fallen);
        Assert.False(fallen.hasProjectile);
        // Who gets new lives flies home.
        Param.SetValue(fallen, Param.Life, 3, force: true);
        Minds.UpdateDown(fallen);
        Assert.Equal((true, AISystem.DownStep.Carried), (fallen.hasProjectile, fallen.ai.phase));
        Assert.True(realm.Live(() => fallen.ai.phase > AISystem.DownStep.Carried), Tell(fallen));
        Assert.True(TownSystem.IsTownTerritory(realm.Town, fallen.cell.xi, fallen.cell.yi));

        Entity stable = realm.Build(MapChipData.CATEGORY_STABLE);
        VehicleRentalSystem stables = World.GetSystem<VehicleRentalSystem>();
        // Whoever wants can take a horse out of its stable.
        Assert.True(stables.ReserveToRent(stable, rider) && stables.Rent(stable, rider));
        AISystem.GetOn(rider, stable.facility.data.vehicleId);
        rider.ai.priorityState = HumanComponent.STATE_EXPLORE;
        AISystem.ChangeState(rider, HumanComponent.STATE_DOWN, 0);
        // Who has fallen is off their horse.
        Assert.False(AISystem.IsOnVehicle(rider));
        // Others can have the horse of a rider who has fallen.
        Assert.True(stables.IsRentable(stable));
    }

    /// <summary>A fence, a path: nobody else comes for the next piece.</summary>
    [Fact]
    public void Whoever_builds_a_row_goes_on_with_the_next_piece()
    {
        const int atWork = 3, done = 4;
        using var realm = new Realm(1);
        Entity builder = realm.People[0];
        MapChipData hedge = Data.mapChipData.First(row => row?.name == "Hedge");
        TownComponent town = realm.Town.town;
        Entity[] row = [.. CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).Select(cell => CellUtil.GetRange(cell.x, cell.y, 2, 1, 2))
            .First(cells => cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, hedge))).Select(cell =>
            {
                ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, hedge, [cell], constructStart: true, constructEnd: false);
                return MapSystem.GetMapChip(World, cell, building: true)!;
            })];
        AISystem.ChangeState(builder, HumanComponent.STATE_WANDER, 0);
        builder.ai.RemoveAllCommands();
        ConstructionSystem.AttachWorker(row[0], builder);
        // While something that stands alone waits for a builder, nobody goes on with a row.
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        Vector2D<int> lone = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, lamp));
        ChipPlaceSystem.PlaceChip(World, lone.x, lone.y, 0, lamp, [lone], constructStart: true, constructEnd: false);
        Assert.Null(World.GetSystem<ConstructionSystem>().FindNextPiece(builder, row[0]));
        DestructSystem.DestructChip(World, lone.x, lone.y, [lone]);
        // Who finishes a piece begins the next one.
        row[0].construction.passingFrame = row[0].construction.endFrame;
        builder.ai.phase = atWork;
        Minds.UpdateConstruct(builder);
        Assert.Equal((row[1], HumanComponent.STATE_CONSTRUCT), (builder.ai.subject, builder.ai.state));
        // A piece that is finished is no building site any more.
        Assert.True(realm.Live(() => !row[0].hasConstruction, 100));
        row[1].construction.passingFrame = row[1].construction.endFrame;
        builder.ai.phase = atWork;
        StandFarOut(realm, builder);
        Minds.UpdateConstruct(builder);
        // Who has built something outside the town goes back into town.
        Assert.True(builder.ai.HasCommandState(HumanComponent.STATE_GO_TOWN));
        // Builders say so when nothing is left to do.
        Assert.Equal((done, true), (builder.ai.phase, Says(builder, BalloonFlags.ConstructionEnd)));
    }

    [Fact]
    public void A_smith_without_a_studio_does_something_else_and_some_work_longer()
    {
        using var realm = new Realm(1);
        Entity smith = realm.People[0], shop = world.LandTests.BuildHouse(realm, smith, "Weapon Shop");
        int day = AISystem.CalcCraftTimeSecInOneDay(smith);
        // Who makes things does so four hours a day, unless they have learnt to work longer.
        Assert.Equal(4 * 3600, day);
        smith.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] = day;
        Teach(smith, SkillData.TYPE_CRAFT_TIME_EXTENSION);
        Assert.True(smith.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] > day);
        // Who forgets how to work longer works as long as before.
        smith.skill.RemoveAllSkills(smith, force: true);
        Assert.Equal(day, smith.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY]);

        // Smiths begin the day at their bench, or with a walk for material when there's none.
        Parameter materials = LandSystem.GetMaterialPlaceParameter(World, shop)!;
        Assert.Equal([HumanComponent.STATE_SUPPLY_MATERIAL, HumanComponent.STATE_CRAFTING], new[] { 0, materials.maxValue }.Select(stock =>
        {
            materials.Set(stock, materials.maxValue, force: true);
            smith.ai.RemoveAllCommands();
            smith.ai.bi.Remove(BKI.CRAFTABLE_TIME_IN_ONE_DAY);
            AISystem.ChangeState(smith, HumanComponent.STATE_CRAFTING, 0);
            return smith.ai.state;
        }));
        // Each new day gives a smith the full four hours for making things.
        Assert.Equal(day, smith.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY]);

        // Who lacks material fetches as much as they need from its store.
        const int setOut = 1, arrived = 3;
        smith.ai.RemoveAllCommands();
        (smith.ai.state, smith.ai.phase) = (HumanComponent.STATE_SUPPLY_MATERIAL, setOut);
        Minds.UpdateSupplyMaterial(smith);
        Assert.True(smith.ai.HasCommand(AISystem.SCR_MOVE_ROUTE));
        int kind = shop.land.houseData.materialType;
        Entity store = realm.Build(Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_WAREHOUSE }
            && Data.warehouseData[row.facilityData.dataId].materialType == kind && !row.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE)));
        Param.SetValue(store, kind, 9, force: false);
        Stand(smith, store.cell.xi, store.cell.yi);
        (smith.ai.state, smith.ai.phase, smith.ai.work1) = (HumanComponent.STATE_SUPPLY_MATERIAL, arrived, 2);
        Minds.UpdateSupplyMaterial(smith);
        Assert.Equal((7, 2), (Param.GetValue(store, kind), smith.ai.subject4?.stock.num));

        // One piece joins the others on the shelf.
        const int atShelf = 6;
        Entity shelf = shop.land.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STORE_SHELF);
        Entity[] pieces = [.. Enumerable.Range(0, 2).Select(_ => World.CreateProduct(0, 0, 0, (int)DataTypes.Equip, 1, 1))];
        foreach (Entity piece in pieces)
        {
            smith.ai.RemoveAllCommands();
            (smith.ai.state, smith.ai.phase, smith.ai.subject, smith.ai.subject2) = (HumanComponent.STATE_CRAFTING, atShelf, piece, shelf);
            Minds.UpdateCraft(smith);
        }
        Assert.Equal((2, true), (pieces[0].stock.num, pieces[1].isDestroyed));

        shop.land.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STUDIO).facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        AISystem.ChangeState(smith, HumanComponent.STATE_CRAFTING, 0);
        Assert.Equal((HumanComponent.STATE_WANDER, 0), (smith.ai.state, smith.ai.priorityState));
    }

    [Fact]
    public void What_somebody_wears_rises_by_what_it_learns()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false } && !row.Check(EquipData.FLAG_EMPTY));
        int level = sword.level;
        person.ai.RemoveAllCommands();
        person.ai.AddCommandEquipExp(sword, (int)sword.maxExp + 1);
        for (int i = 0; i < 1000 && person.ai.HasCommand(AISystem.SCR_EQUIP_EXP); i++) AISystem.Script(person);
        Assert.Equal(level + 1, sword.level);
        // A bar over somebody shows how far what they wear is from its next level.
        Assert.Contains(World.GetSubSet(ComponentType.Gauge).entities, e => e.gauge.parent == person && e.gauge.gaugeType == GaugeComponent.TYPE_EQUIP_EXP);
        // Over its owner it's seen that a piece of gear has become better.
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_EQUIP_LEVEL_UP);
    }

    [Fact]
    public void A_sleeping_dozer_wakes_at_night_and_roams()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity dozer = World.CreateEnemyMonster((hall.xi + 6) * World.map.stepX, 0, (hall.yi + 6) * World.map.stepZ, Direction.UP, 1, enemybase: null, 1, 1,
            maxLevel: 10);
        AISystem.ChangeState(dozer, MonsterComponent.STATE_SLEEP, 0);
        SetHour(12);
        Minds.UpdateMonsterSleep(dozer);
        Entity mark = World.GetEntity(dozer.ai.bl[BKL.ZZZ_ENTITY_ID])!;
        Minds.UpdateMonsterSleep(dozer);
        // A Dozer that has fallen asleep sleeps until night comes.
        Assert.False(mark.isDestroyed || dozer.ai.HasCommandState(MonsterComponent.STATE_PATROL));
        SetHour(22);
        Minds.UpdateMonsterSleep(dozer);
        // The sign of sleep over a Dozer goes when it wakes at night.
        Assert.True(mark.isDestroyed);
        // A Dozer that wakes at night sets out on a round.
        Assert.True(dozer.ai.HasCommandState(MonsterComponent.STATE_PATROL));

        // By day a Dozer goes from one round to the next; after one that ends at night it sleeps, or sets out on a raid if it was told to.
        Assert.Equal([MonsterComponent.STATE_PATROL, MonsterComponent.STATE_SLEEP, MonsterComponent.STATE_SLEEP, MonsterComponent.STATE_ATTACK],
            new (int Hour, int Task)[] { (12, 0), (22, 0), (3, 0), (22, MonsterComponent.STATE_ATTACK) }.Select(turn =>
        {
            const int done = 2;
            SetHour(turn.Hour);
            (dozer.ai.state, dozer.ai.phase, dozer.ai.priorityState) = (MonsterComponent.STATE_PATROL, done, turn.Task);
            Minds.UpdateMonsterPatrol(dozer);
            return dozer.ai.state;
        }));
    }

    [Fact]
    public void An_animal_whose_pasture_is_gone_runs_away()
    {
        const int atPasture = 5;
        using var realm = new Realm(1);
        Entity herder = realm.People[0], pasture = realm.Build("Pasture"), feed = realm.Build("Feed Trough");
        Entity animal = World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false)!;
        World.GetSystem<AnimalSystem>().CaptureAnimal(animal);
        (herder.ai.bl[BKL.PASTURE_ENTITY_ID], herder.ai.bl[BKL.ANIMAL_ENTITY_ID], herder.ai.phase) = (pasture.id, animal.id, atPasture);
        Minds.UpdateCaptureAnimal(herder);
        Stand(animal, pasture.cell.xi, pasture.cell.yi);
        // An animal stays where its pasture is.
        Assert.False(IsLeaving());
        // Animals look around in their pasture.
        Assert.Contains(Enumerable.Range(0, 500), _ => !IsLeaving() && animal.direction.dir != Direction.RIGHT);

        // Where a pasture has no room, the next animal goes to another one.
        _ = realm.Build("Pasture");
        Param.Full(pasture, Param.Animal);
        Entity other = World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false)!;
        Entity stray = World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false)!;
        Stand(stray, feed.cell.xi + 5, feed.cell.yi);
        // Whoever looks for an animal finds the one that is nearest.
        Assert.All((Entity[])[other, stray], wanted =>
            Assert.Same(wanted, World.GetSystem<AnimalSystem>().GetNearestAnimal(wanted.cell.xi, wanted.cell.yi, forZoo: false)));
        // Who finds the pasture full takes the animal to another one.
        (herder.ai.bl[BKL.PASTURE_ENTITY_ID], herder.ai.bl[BKL.ANIMAL_ENTITY_ID], herder.ai.phase) = (pasture.id, other.id, atPasture);
        Minds.UpdateCaptureAnimal(herder);
        Assert.NotEqual(pasture.id, herder.ai.bl[BKL.PASTURE_ENTITY_ID]);
        Assert.True(herder.ai.HasCommand(AISystem.SCR_MOVE_ROUTE));

        DestructSystem.DestructChip(World, pasture.cell.xi, pasture.cell.yi, [new(pasture.cell.xi, pasture.cell.yi)]);
        Assert.True(IsLeaving());

        bool IsLeaving()
        {
            (animal.ai.phase, animal.ai.loopCounter) = (1, 20);
            Minds.UpdateMonsterIdle(animal);
            return animal.hasGarbage;
        }
    }

    [Fact]
    public void The_hurt_go_to_a_spring_and_carpenters_to_what_is_damaged()
    {
        using var realm = new Realm(1);
        Entity hurt = realm.People[0], spring = realm.Build("Warm Spring"), tower = realm.Build(MapChipData.CATEGORY_TOWER),
            carpenter = World.CreateHuman(0, 0, 0, Direction.UP,
                Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Define.JOB_CARPENTER }).id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(World, realm.Town, carpenter);
        foreach (Entity e in new[] { hurt, tower }) Param.SetValue(e, Param.HP, Param.GetMaxValue(e, Param.HP) / 2, force: false);
        (bool wasThere, bool hasBar, bool runs) = (false, false, false);
        // The hurt go to a spring and get well there, and carpenters mend what is damaged.
        Await(realm, 12, () =>
        {
            hasBar |= World.GetSubSet(ComponentType.Gauge).entities.Any(bar => bar.gauge.parent == hurt && bar.gauge.gaugeType != GaugeComponent.TYPE_EXP);
            runs |= carpenter.ai.state == HumanComponent.STATE_REPAIRING && carpenter.human.Check(HumanComponent.FLAG_DASH);
            wasThere |= hurt.ai.state == HumanComponent.STATE_RECOVERY && spring.facility.IsAssigned(hurt) && hurt.human.Check(HumanComponent.FLAG_RECOVERY);
            return Param.GetRate(hurt, Param.HP) == 100 && Param.GetRate(tower, Param.HP) == 100;
        }, 6000);
        Assert.True(wasThere);
        Assert.True(hasBar, "No bar shows how well they are.");
        // Carpenters run to what is damaged.
        Assert.True(runs);
        // Who is well leaves the spring to others.
        Await(realm, 12, () => !spring.facility.AnyStaff());
    }

    [Fact]
    public void A_thinker_sits_down_at_the_shed()
    {
        const int arrived = 1, studying = 2;
        using var realm = new Realm(1);
        Entity thinker = realm.People[0], shed = realm.Build(MapChipData.CATEGORY_LAB);
        thinker.ai.RemoveAllCommands();
        thinker.ai.bl[BKL.LAB_ENTITY_ID] = shed.id;
        (thinker.ai.state, thinker.ai.phase, thinker.ai.loopCounter) = (HumanComponent.STATE_RESEARCHING, arrived, 1);
        Minds.UpdateResearching(thinker);
        Assert.Equal((studying, true), (thinker.ai.phase, thinker.ai.HasCommand(AISystem.SCR_MOVE_ROUTE)));
        Assert.Equal(AnimationSet.BEHAVIOR_EQUIP_SIT, thinker.ai.scripts.FindLast(command => command[0] == AISystem.SCR_CHANGE_ANIME)![1]);
        // Who belongs to a party leaves the shed: the others would wait for ever.
        thinker.human.FlagOn(HumanComponent.FLAG_CONQUEST);
        Minds.UpdateResearching(thinker);
        Assert.NotEqual(HumanComponent.STATE_RESEARCHING, thinker.ai.state);
    }

    [Fact]
    public void What_a_miner_brings_out_joins_the_pile()
    {
        const int inside = 3;
        using var realm = new Realm(1);
        Entity miner = realm.People[0], mine = realm.Build(MapChipData.CATEGORY_MINE);
        TownSystem.AttachStaff(mine, miner, 0);
        Stand(miner, mine.cell.xi, mine.cell.yi);
        Entity pile = World.CreateMaterial(miner.position.x, 0, miner.position.z, mine.facility.data.dataId, 5);
        AISystem.ChangeState(miner, HumanComponent.STATE_MINING, inside);
        for (int i = 0; i < 5000 && miner.ai.phase == inside; i++) Minds.UpdateMining(miner);
        Assert.Equal((pile, 5 + mine.facility.data.GetWorkEffect(mine.facility.limitLevel)), (miner.ai.subject4, pile.stock.num));
    }

    [Fact]
    public void Mages_are_there_at_once_when_the_way_is_long()
    {
        using var realm = new Realm(1);
        Entity mage = realm.People[0];
        Teach(mage, SkillData.TYPE_TELEPORT);
        (int xi, int yi) = (mage.cell.xi, mage.cell.yi - Define.TELEPORT_MIN_DISTANCE);
        // Whoever has learnt to teleport can be at a distant place at once.
        Assert.Contains(Enumerable.Range(0, 500), _ =>
        {
            Param.Full(mage, Param.MP);
            mage.ai.RemoveAllCommands();
            AISystem.MoveRoute(mage, xi, yi);
            AISystem.Script(mage);
            return ((int)mage.position.x, (int)mage.position.z) == (xi * World.map.stepX, yi * World.map.stepZ);
        });
    }
}
