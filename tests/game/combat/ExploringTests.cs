using static tests.residents.Life;
using HumanComponent = ecs.HumanComponent;
using Index = lumet.tarn.math.Index;

namespace tests.combat;

/// <summary>What explorers do in the fog, and when they come home.</summary>
public class ExploringTests
{
    private const int SoftShoes = 47;

    /// <summary>A district that was just found, and somebody who is sent there.</summary>
    private static (Entity Explorer, Index District) Begin(Realm realm)
    {
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        // A closed district opens when it's found.
        Assert.True(areas.OpenArea(district.id));
        realm.Run.Step(2);
        Entity explorer = realm.People[0];
        Index index = areas.GetAreaIndex(areas.GetArea(district))!.Value;
        Location corner = areas.AreaIndexToLocation(index);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], corner.x, corner.y);
        explorer.parameter[Param.Love].Set(5000, 5000, force: true);
        explorer.parameter[Param.MP].SetMaxValue(99_999);
        explorer.parameter[Param.MP].Full();
        return (explorer, index);
    }

    [Fact]
    public void Who_is_in_a_party_fights_first()
    {
        using var realm = new Realm(2);
        (Entity person, Entity guard) = (realm.People[0], realm.People[1]);
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_TOWER), guard, 0);
        var cave = ConquestTests.PlaceCave(realm);
        cave.SetParty(realm.Town, realm.People, []);
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        caves.StartConquest(cave);
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.GetSystem<DispatchSystem>().Send([person], hall.xi - 12, hall.yi);
        // Who is sent exploring while a party waits for them goes to the fight first.
        Assert.Equal(HumanComponent.STATE_CONQUERING, person.ai.priorityState);
        // Nor does a smith among them go exploring when the day's work ends.
        AISystem.SuspendCraft(person, reason: null);
        Assert.NotEqual(HumanComponent.STATE_EXPLORE, person.ai.state);
        // A guard who fights along keeps the post, and so can't be sent exploring.
        Assert.False(DispatchSystem.CanDispatch(guard));
        AISystem.ChangeState(guard, HumanComponent.STATE_LOOKOUT, 0);
        guard.human.FlagOn(HumanComponent.FLAG_HEIGHT_NO_EFFECT);
        // Who is called to a fight from the ladder walks there on the ground.
        Assert.True(realm.Live(() => guard.ai.state == HumanComponent.STATE_CONQUERING, 200));
        Assert.False(guard.human.Check(HumanComponent.FLAG_HEIGHT_NO_EFFECT));
        caves.CancelConquest(cave);
        Assert.Equal((HumanComponent.STATE_EXPLORE, HumanComponent.STATE_LOOKOUT), (person.ai.priorityState, guard.ai.priorityState));
        person.ai.priorityState = AIComponent.NoState;
        AISystem.ChangeState(person, HumanComponent.STATE_THINKING, 0);
        // Explorers who were called home for a moment aren't kept there by builders.
        Assert.DoesNotContain(person, Realm.World.GetSystem<ConstructionSystem>().CreatePriorityResidents());
    }

    private static Entity[] GetDozers(AreaData district) => [.. Realm.World.GetSubSet(ComponentType.Enemy).entities.Where(e =>
        e is { hasMonster: true, monster.isBoss: false } && Realm.World.GetSystem<AreaSystem>().GetArea(e.cell.xi, e.cell.yi)?.area.data == district)];

    [Fact]
    public void Fog_that_goes_helps_the_town_and_wakes_dozers_unless_the_shoes_are_soft()
    {
        using var realm = new Realm(1);
        (Entity explorer, Index index) = Begin(realm);
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = areas.GetArea(index)!.area.data;
        Location corner = areas.AreaIndexToLocation(index);
        int half = Realm.World.map.areaHeight / 2;
        Entity landlord = Realm.World.GetSubSet(ComponentType.Enemy).entities.First(e =>
            e.monster.isBoss && areas.GetArea(e.enemy.areaIndex)?.area.data == district);
        // Until the fog around it is gone a landlord is only a shadow.
        Assert.True(landlord is { hasColor: true, color: { r: 0, g: 0, b: 0 } });
        explorer.skill.SetSkillAt(0, SoftShoes, explorer, force: true, changeStock: false);
        Data.skillData[SoftShoes].flag |= SkillData.FLAG_FORCE_INVOCATION;
        Clear(corner.y, corner.y + half);
        // Explorers in soft shoes wake no Dozers in the fog.
        Assert.Empty(GetDozers(district));
        // Soft shoes are of no use without MP.
        Param.SetValue(explorer, Param.MP, 0, force: true);
        Assert.False(SkillSystem.UseActivitySkillIfSatisfyConditions(explorer, SkillData.TYPE_STEALTH, null));
        explorer.skill.SetSkillAt(0, -1, explorer, force: true, changeStock: false);
        Clear(corner.y + half, corner.y + 2 * half);
        Entity[] dozers = GetDozers(district);
        // Explorers without soft shoes wake Dozers, which are as strong as their district.
        Assert.NotEmpty(dozers);
        Assert.All(dozers, dozer => Assert.Equal(district.level, dozer.monster.level));

        // Once the fog around it is gone a landlord is seen as it is.
        Assert.False(landlord.hasColor);
        // Each cell from which the fog goes gives the town points for its next rank: they fly there as a star.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities.ToArray(), star => star is { hasSeb: true, effect.value1: > 0 }
            && star.seb.id == global::main.ResEffect.RankStar && star.effect.value1 == district.townExpCloud);

        void Clear(int top, int bottom)
        {
            AISystem minds = Realm.World.GetSystem<AISystem>();
            for (int yi = top; yi < bottom; yi += 2)
                for (int xi = corner.x; xi < corner.x + Realm.World.map.areaWidth; xi += 2)
                {
                    (explorer.cell.xi, explorer.cell.yi) = (xi, yi);
                    AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
                    for (int i = 0; i < 60; i++) minds.UpdateExplore(explorer);
                }
            Realm.World.GetSystem<LazyEntityCreationSystem>().Update(0);
        }
    }

    [Fact]
    public void Who_is_sent_out_says_goodbye_the_first_time_and_can_be_told_to_come_home()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        World world = Realm.World;
        DispatchSystem dispatches = world.GetSystem<DispatchSystem>();
        MapChipRectComponent cave = ConquestTests.PlaceCave(realm).dungeon!.mapChipRect;
        realm.Live(100);
        dispatches.Send([explorer], cave.xi, cave.yi);
        realm.Run.Step(5);
        Assert.IsType<Departure>(Realm.Top);
        Realm.State.PopAllSubForms();
        // An explorer who was sent to one cell of a cave counts as sent to each cell of that cave.
        Assert.True(DispatchSystem.IsBoundFor(explorer, cave.xi + 1, cave.yi));
        CellComponent hall = realm.Town.town.townhall.cell;
        explorer.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = 1000;
        dispatches.Send([explorer], hall.xi - 14, hall.yi);
        // Who is sent elsewhere no longer explores the first place.
        Assert.Equal(1, dispatches.dispatchsCount);
        // Who is sent elsewhere has their full time there.
        Assert.Equal(0, explorer.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES]);
        realm.Run.Step(10);
        // Explorers say goodbye the first time only.
        Assert.IsNotType<Departure>(Realm.Top);
        Realm.State.PopAllSubForms();
        Answer(realm, explorer, DispatchSystem.ComeHome);
        // The player hears of who is called home.
        Assert.True(Realm.Tells(Language.LT("<0>さんが帰還します。", explorer.human.name)));
        // Who is called home goes there.
        Assert.Equal((null, HumanComponent.STATE_GO_TOWN), (dispatches.SearchDispatch(explorer), explorer.ai.nextState));
        dispatches.Send([explorer], hall.xi - 14, hall.yi);
        // Who is sent out again before they have turned round doesn't go home first.
        Assert.Equal((HumanComponent.STATE_EXPLORE, AIComponent.NoState), (explorer.ai.priorityState, explorer.ai.nextState));
    }

    [Fact]
    public void People_are_sent_neither_into_water_nor_houses_nor_where_somebody_searches_already()
    {
        using var realm = new Realm(2);
        World world = Realm.World;
        DispatchAreaSelectSystem goals = world.GetSystem<DispatchAreaSelectSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        MapChipRectComponent cave = ConquestTests.PlaceCave(realm).dungeon!.mapChipRect;
        realm.Live(100);
        screens.GrownRealm.ClearFog(world);
        // People can be sent to a cave, but neither to the hall nor into water.
        Assert.True(CanGo(cave.xi, cave.yi));
        Assert.False(CanGo(hall.xi, hall.yi));
        MapComponent map = world.map;
        foreach (Vector2D<int> cell in CellUtil.EnumerateRange(0, 0, map.width, map.height, Direction.DOWN))
            if (MapSystem.GetMapChip(map, cell.x, cell.y, building: true)?.mapChip.data.category == MapChipData.CATEGORY_WATER)
                Assert.False(CanGo(cell.x, cell.y));
        Vector2D<int> place = CellUtil.EnumerateRange(0, 0, map.width, map.height, Direction.DOWN).First(cell =>
            goals.CheckDispatch(cell.x, cell.y, isSurvey: true, showToast: false));
        world.GetSystem<SurveySystem>().StartSurvey([Data.surveyData.First(row => row != null)], realm.People[0], new Location(place.x, place.y));
        game.ui.Toast.Clear();
        // Where somebody searches already nobody else is sent, and the player is told.
        Assert.False(goals.CheckDispatch(place.x, place.y, isSurvey: true, showToast: true));
        Assert.True(game.ui.Toast.IsShown);

        // Who has a room for it can search a place instead of exploring it.
        Entity room = realm.Build(MapChipData.CATEGORY_LAB);
        room.facility.data.flag |= FacilityData.FLAG_SURVEYABLE;
        ConquestTests.GiveHouse(realm.People[1], room);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        // Only who has a room for surveys at home can survey the land, and the list of explorers says who that is.
        Assert.Single(realm.Read(), "Surveys");
        Realm.State.PopAllSubForms();
        goals.SetExplorer(realm.People[1], isChangeLocation: false);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_USER1);
        Assert.IsType<SurveySelect>(Realm.Top);

        bool CanGo(int x, int y) => goals.CheckDispatch(x, y, isSurvey: false, showToast: false);
    }

    [Fact]
    public void Some_clear_more_fog_with_a_stroke()
    {
        using var realm = new Realm(1);
        (Entity explorer, Index index) = Begin(realm);
        Location corner = Realm.World.GetSystem<AreaSystem>().AreaIndexToLocation(index);
        int energy = Param.GetValue(explorer, Param.Energy), plain = Clear(corner.x + 3);
        // Explorers drive the fog away, which teaches them and makes them tired.
        Assert.True(plain > 0);
        Assert.True(Realm.World.GetSystem<TerritorySystem>().IsTerritory(corner.x + 3, corner.y + 6),
            "The fog that an explorer has driven away is still there.");
        Assert.True(explorer.parameter[Param.Love].expBuf > 0, "it teaches them");
        Assert.True(Param.GetValue(explorer, Param.Energy) < energy, "it makes them tired");
        // Explorers drive the fog away with a torch in their hand.
        Assert.Contains(Data.equipData, row => row?.Check(EquipData.FLAG_TORCH) == true && row.img == explorer.human.imgIds[HumanComponent.IMG_WEAPON]);
        Teach(explorer, SkillData.TYPE_CLOUD_DISPEL_RANGE_EXPAND);
        // Some have learnt to clear more fog with a stroke.
        Assert.True(Clear(corner.x + Realm.World.map.areaWidth - 4) > plain);

        int Clear(int xi)
        {
            ref int count = ref Realm.State.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM];
            int before = count;
            (explorer.cell.xi, explorer.cell.yi) = (xi, corner.y + 6);
            AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
            for (int i = 0; i < 100 && count == before; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
            return count - before;
        }
    }

    [Fact]
    public void Who_strikes_at_a_sleeping_district_finds_it()
    {
        using var realm = new Realm(1);
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        Location corner = areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(district))!.Value);
        Entity explorer = realm.People[0];
        // Who touches the fog reads how to get there, and finds the place marked when they send somebody.
        const int SendingMenu = 4;
        realm.Live(100);
        Realm.State.OpenMenu(Realm.World, SendingMenu, reset: false);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Realm.TouchGround(corner.x + 3, corner.y + 3);
        Assert.True(Realm.Tells(Language.LT("Touch the two heads at the side<br>to send somebody there.")));
        Assert.Equal((corner.x + 3, corner.y + 3), Realm.World.GetSystem<DispatchSystem>().LikelyGoal);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], corner.x, corner.y);
        (explorer.cell.xi, explorer.cell.yi) = (corner.x + 3, corner.y + 3);
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        for (int i = 0; i < 30; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // A blow into the fog finds the district, and who is just building something is told so.
        Assert.Equal(AreaData.STATE_OPENED, areas.GetAreaState(district));
        Assert.True(Realm.Tells("A new district has been found."));
    }

    [Fact]
    public void Who_comes_by_a_hidden_chest_finds_it()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        realm.Live(100);
        StandOutside(realm, explorer);
        TreasureData kind = Data.treasureData.First(row => row?.isSpecial == true);
        Entity chest = Realm.World.CreateTreasure(explorer.position.x + Realm.World.map.stepX, 0, explorer.position.z, kind.id);
        chest.treasure.isOpenable = false;
        Realm.World.GetSystem<CellSystem>().Update(0);
        AreaComponent district = Realm.World.GetSystem<AreaSystem>().GetArea(explorer.cell.xi, explorer.cell.yi)!.area;
        district.state = AreaData.STATE_OPENED;
        Minds.SearchSpecialTreasure(explorer);
        // Nobody finds a hidden chest before its district is awake.
        Assert.False(chest.treasure.isOpenable);
        district.state = AreaData.STATE_EXPLORED;
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], explorer.cell.xi, explorer.cell.yi);
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // An explorer who comes by a hidden chest finds it.
        Assert.True(chest.treasure.isOpenable);
        Assert.True(Realm.Tells("A special chest!"));
    }

    [Fact]
    public void Explorers_put_up_a_tent_where_night_falls_and_go_on_in_the_morning()
    {
        using var realm = new Realm(1);
        screens.GrownRealm.ClearFog(Realm.World);
        realm.Live(5);
        Entity explorer = realm.People[0];
        StandFarOut(realm, explorer);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], explorer.cell.xi, explorer.cell.yi);
        Await(realm, 12, () => explorer.ai.state == HumanComponent.STATE_EXPLORE);
        // At night explorers sleep in a tent out there.
        Await(realm, 21, () => explorer.ai.state == HumanComponent.STATE_SLEEP && explorer.ai.bl.ContainsKey(BKL.TENT_ENTITY_ID));
        Assert.False(TownSystem.IsTownTerritory(realm.Town, explorer.cell.xi, explorer.cell.yi));
        // In the morning they go on exploring.
        Await(realm, 7, () => explorer.ai.state == HumanComponent.STATE_EXPLORE);
    }

    /// <summary>What an explorer doesn't see to, others have to do.</summary>
    [Fact]
    public void Explorers_take_home_what_lies_there_and_stop_when_their_time_is_up_or_the_place_is_seen()
    {
        using var realm = new Realm(2);
        screens.GrownRealm.ClearFog(Realm.World);
        realm.Live(5);
        (Entity explorer, Entity other) = (realm.People[0], realm.People[1]);
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        (int xi, int yi) = (hall.xi, realm.Town.town.yi - 3);
        dispatches.Send([explorer, other], xi, yi);
        foreach (Entity e in realm.People)
        {
            e.ai.RemoveAllCommands();
            e.ai.path = new();
            Stand(e, xi, yi);
            AISystem.ChangeState(e, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
        }
        Entity pile = Realm.World.CreateMaterial((xi + 1) * Realm.World.map.stepX, 0, yi * Realm.World.map.stepZ, 1, 1);
        Teach(other, SkillData.TYPE_NON_GATHER);
        Minds.UpdateExplore(other);
        Minds.UpdateExplore(explorer);
        // Explorers who have learnt to leave what they find don't take it.
        Assert.Null(other.ai.subject4);
        // Explorers take home what they find.
        Assert.Equal(explorer, pile.gatherable.carrier);
        Assert.True(realm.Live(() => pile.isDestroyed), Tell(explorer));

        Teach(other, SkillData.TYPE_DISPATCH_ONE_LAP);
        foreach (Entity e in realm.People)
        {
            e.ai.RemoveAllCommands();
            e.ai.path!.Clear();
            AISystem.ChangeState(e, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.NextCell);
            for (int i = 0; i < 2; i++) Minds.UpdateExplore(e);
        }
        // Explorers who have gone once around their place stay out for another lap.
        Assert.True(explorer.human.Check(HumanComponent.FLAG_DISPATCH));
        // Explorers who have learnt to be content with one lap go home after it.
        Assert.False(other.human.Check(HumanComponent.FLAG_DISPATCH));
        // How far around their place people explore depends on their job.
        Assert.Equal(explorer.human.job.dispatchExploreRange - 1, explorer.ai.path!.Max(cell => CellUtil.MeasureManhattanDistance(xi, yi, cell.x, cell.y)));

        Stand(explorer, xi + 2, yi);
        explorer.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = int.MaxValue;
        for (int i = 0; i < 2; i++) Minds.UpdateExplore(explorer);
        // When their time is up they stop, until they're sent again.
        Assert.True(explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED));
        // Explorers whose time is up go back to their flag, and wait there.
        Assert.True(realm.Live(() => (explorer.cell.xi, explorer.cell.yi) == (xi, yi)), Tell(explorer));
        dispatches.Send([explorer], xi, yi);
        Assert.False(explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED));
        explorer.ai.phase = AISystem.ExploringStep.OnTheWay;
        dispatches.Send([explorer], xi + 4, yi);
        // Explorers who are sent elsewhere while on their way set out for the new place at once.
        Assert.Equal(AISystem.ExploringStep.FetchVehicle, explorer.ai.phase);
    }

    /// <summary>Touches the sign over an explorer, and says what they shall do.</summary>
    private static void Answer(Realm realm, Entity explorer, int choice)
    {
        Realm.Touch(GameView.VALUE_RETURN_BUTTON + explorer.human.explorerId);
        realm.Run.Step(3);
        Assert.IsType<MessageDialog>(Realm.Top).select_ = choice;
        realm.Press(Canvas.KEY_SELECT);
    }

    [Fact]
    public void A_flag_says_how_many_explore_a_place_and_when_they_arrive()
    {
        using var realm = new Realm(3);
        screens.GrownRealm.ClearFog(Realm.World);
        realm.Live(5);
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        (int xi, int yi) = (realm.Town.town.townhall.cell.xi, realm.Town.town.yi - 5);
        Entity[] party = [realm.People[1], realm.People[2]];
        dispatches.Send([realm.People[0]], xi + 9, yi);
        dispatches.Send(party, xi, yi);
        // Who is sent out sets out.
        Assert.True(realm.Live(() => Array.TrueForAll(party, e => e.ai.phase == AISystem.ExploringStep.OnTheWay), 500), Tell(party));
        Realm.World.DisableSystem<AISystem>();
        realm.LookAt(xi, yi);
        string arrival = Language.LT("in <0> min", party.Min(e => AISystem.GetMinutesTo(e, xi, yi)));
        List<string> shown = realm.Read();
        // The flag says how many are sent there, and when they arrive.
        Assert.True(Realm.Shows(dispatches, AppData.RSRES_BUILDING, global::main.ResBuilding.TargetFlag), "a flag");
        Assert.True(shown.Contains("x2"), "how many are sent there");
        Assert.True(shown.Contains(arrival), "when they arrive");
        party[0].ai.phase = AISystem.ExploringStep.Plan;
        // Once the explorers have arrived, the flag no longer says when they come.
        Assert.DoesNotContain(realm.Read(), text => text.EndsWith(" min"));

        // Over an explorer whose time is up stands how much pep it takes to go on.
        Entity explorer = party[0];
        Stand(explorer, xi, yi);
        explorer.human.job.dispatchExtraCost = 19;
        explorer.human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        string cost = DispatchAreaSelectSystem.GetCost(realm.Town, xi, yi, explorer).ToString();
        Assert.Contains(cost, realm.Read());
        Entity other = party[1];
        Stand(other, xi, yi);
        other.human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        int othersCost = DispatchAreaSelectSystem.GetCost(realm.Town, xi, yi, other);
        // When several explorers wait at one place, the pep that stands there is what all of them need to go on.
        Assert.Contains((int.Parse(cost) + othersCost).ToString(), realm.Read());
        explorer.ai.state = HumanComponent.STATE_SLEEP;
        // Whoever sleeps isn't counted in the pep that the explorers at one place need to go on.
        Assert.Contains(othersCost.ToString(), realm.Read());
        explorer.ai.state = HumanComponent.STATE_EXPLORE;
        other.human.FlagOff(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        Realm.State.SubStamina(Realm.State.GetStamina());
        Assert.True(realm.ReadRed().Contains(cost), "what can't be paid is red");

        realm.Run.Step(GameRun.Look);
        Realm.Touch(GameView.VALUE_DISPATCH_FLAG + xi + yi * Realm.World.map.width);
        realm.Run.Step(3);
        // A touch on the flag shows who explores there.
        Assert.Equal(party.OrderBy(e => e.id), Assert.IsType<ResidentList>(Realm.Top).residents_.OrderBy(e => e.id));
        Realm.State.PopAllSubForms();

        // Each explorer can be sent to another place.
        Answer(realm, explorer, DispatchSystem.ChangePlace);
        realm.Run.Step(3);
        Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
        // The map tells who is being sent.
        Assert.Contains(realm.Read(), text => text.Contains(explorer.human.name.Split(' ')[0]));
    }

    [Fact]
    public void Who_is_hurt_gets_well_at_home_before_they_set_out()
    {
        using var realm = new Realm(1);
        Entity explorer = Begin(realm).Explorer;
        Param.SetValue(explorer, Param.HP, Param.GetMaxValue(explorer, Param.HP) / 4, force: true);
        explorer.ai.RemoveAllCommands();
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.FetchVehicle);
        realm.Live(100);
        // Who is badly hurt doesn't set out yet.
        Assert.Equal(AISystem.ExploringStep.FetchVehicle, explorer.ai.phase);
        // Who gets well at home sits there.
        Assert.Equal(AnimationSet.BEHAVIOR_EQUIP_SIT, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, explorer.seb.id, 0));
        Assert.True(realm.Live(() => explorer.ai.phase != AISystem.ExploringStep.FetchVehicle, 1500));
        // Who was badly hurt sets out once they have 95 percent of their HP.
        Assert.InRange(Param.GetRate(explorer, Param.HP), 94, 97);
    }

    /// <summary>An older town may have grown around the hall of a younger one.</summary>
    [Fact]
    public void Explorers_are_at_home_on_all_the_ground_of_their_town()
    {
        using var realm = new Realm(1);
        GrownRealm.ClearFog(Realm.World);
        Entity explorer = realm.People[0], young = towns.TownTests.FoundSecondTown(realm);
        realm.Town.town.territoryChips.Add(young.town.townhall);
        Realm.World.GetSystem<TownSystem>().ForgetTerritories();
        TownSystem.AttachResident(Realm.World, young, explorer);
        realm.Live(2);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], 5, 5);
        Param.SetValue(explorer, Param.HP, Param.GetMaxValue(explorer, Param.HP) / 4, force: true);
        explorer.ai.RemoveAllCommands();
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.FetchVehicle);
        realm.Live(100);
        // Who is badly hurt sits down before they set out, in the young town as in the old one.
        Assert.Equal(AnimationSet.BEHAVIOR_EQUIP_SIT, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, explorer.seb.id, 0));
    }
}
