using model.conquest;

namespace tests.world;

/// <summary>Who looks for what still sleeps is led there.</summary>
public class IslandAdviceTests
{
    [Fact]
    public void The_guide_leads_to_the_last_fog_and_names_what_is_left_after_it()
    {
        using var realm = new Realm(0);
        GuideAdvice guide = Realm.World.GetSystem<TutorialSystem>().Advisor;
        // The guide speaks of the last fog only when few districts are left.
        Assert.Null(guide.FindLastFog());
        AreaData last = Data.areaData[90], strongest = Data.areaData.Where(row => row.initState != AreaData.STATE_UNPLAYABLE).MaxBy(row => row.level)!;
        // Of the last districts the guide names the weakest first.
        Wake(row => row != last && row != strongest);
        Assert.True(strongest.level > last.level);
        Assert.Contains($"level {last.level}.", guide.FindLastFog()?.Text);
        // As long as fog is left, the guide speaks of no last ranks.
        Wake(row => row != last);
        Assert.Contains(last.level.ToString(), guide.FindLastFog()?.Text);
        Assert.Null(guide.FindLastRank());
        // With all awake, what is left is the highest rank of a town.
        Wake(_ => true);
        Assert.Null(guide.FindLastFog());
        Assert.Contains(TownSystem.GetMaxTownRank().ToString(), guide.FindLastRank()?.Text);
    }

    private static void Wake(Predicate<AreaData> isSuch)
    {
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        foreach (AreaData row in Data.areaData.Where(row => isSuch(row)))
            if (areas.GetArea(row) is { } area) area.area.state = AreaData.STATE_EXPLORED;
    }

    [Fact]
    public void The_guide_names_an_explorer_who_has_cleared_all_around()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        string? Ask() => Realm.World.GetSystem<TutorialSystem>().Advisor.FindIdleExplorers()?.Text;
        dispatches.Send([explorer], realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi);
        // The guide names no explorer who hasn't cleared all around yet.
        Assert.Null(Ask());
        // One of the buttons below leads to those who explore.
        Location? place = Realm.World.GetSystem<ShortcutSystem>().FindTarget(ShortcutSystem.Dungeon - 1, 0);
        Assert.Equal((realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi), (place?.x, place?.y));
        // Who has cleared all around is named.
        explorer.human.FlagOn(global::ecs.HumanComponent.FLAG_EXPLORED_ROUND);
        Assert.Contains(explorer.human.name, Ask());
        // A touch on the guide's words opens the list of those who explore there, to lead them on.
        Assert.NotNull(Realm.World.GetSystem<TutorialSystem>().Advisor.FindIdleExplorers()!.OpenMenu());
        // Who still has fog around them isn't named.
        MapComponent map = Realm.World.map;
        (explorer.human.dispatchXi, explorer.human.dispatchYi) = CellUtil.GetRect(0, 0, map.width, map.height)
            .Where(cell => MapSystem.GetMapChip(map, cell.x, cell.y, building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null)
            .Select(cell => (cell.x, cell.y)).First();
        Assert.Null(Ask());
    }

    /// <summary>Whoever waits for more than the stores hold would wait for ever.</summary>
    [Fact]
    public void The_guide_names_the_store_without_which_a_town_never_rises()
    {
        using var realm = new Realm(0);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Parameter rank = realm.Town.parameter[Param.Rank];
        FacilityData hall = realm.Town.town.townhall.facility.data;
        rank.Set(20, 99, force: true);
        Realm.RepeatWhile(() => hall.level < rank.value, () => hall.Levelup());
        foreach (MapChipData store in Data.mapChipData.Where(chip => chip is { category: MapChipData.CATEGORY_WAREHOUSE }))
        {
            store.Find(isNew: false);
            store.facilityData.AddStock(1);
        }
        // As long as a town hasn't earned its next rank, the guide asks for no store.
        Assert.NotEqual(MapChipData.CATEGORY_WAREHOUSE, guide.FindAdvice()?.Chip?.category);
        rank.exp = rank.maxExp;
        guide.LookAgain();
        Advice? advice = guide.FindAdvice();
        // When no store can hold what the next rank takes, the guide says so, and which store would.
        Assert.Contains("can't hold what the next<br>rank takes", advice?.Text);
        Assert.Contains(advice!.Chip!.name, advice.Text);
    }

    /// <summary>What the last goals take comes before beds and the ranks of other towns.</summary>
    [Fact]
    public void Around_the_feast_the_guide_first_says_what_is_left()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        // The guide speaks of room for people, but near the feast first of the last fog, then of the last ranks, the trophies and the collection.
        Assert.Contains("room for one more", guide.FindAdvice()!.Text);
        Wake(row => row.id != 90);
        guide.LookAgain();
        Assert.Contains("still asleep: 1", guide.FindAdvice()!.Text);
        GrownRealm.ClearFog(Realm.World);
        realm.Live(5);
        guide.LookAgain();
        Assert.Contains("can still rise", guide.FindAdvice()!.Text);
        realm.Build(MapChipData.CATEGORY_TROPHY);
        guide.Advisor.PassOver();
        Assert.Contains("Trophies still open", guide.FindAdvice()!.Text);
        guide.Advisor.PassOver();
        Assert.Contains("Missing in your collection", guide.FindAdvice()!.Text);
        // Whoever liked the feast can go there again.
        realm.Open(new RealmInfo());
        realm.Press(Canvas.KEY_USER1);
        Assert.IsType<WorldDomination>(Realm.Top);
    }

    /// <summary>People build and fight only for their own town.</summary>
    [Fact]
    public void The_guide_sees_which_town_is_left_alone()
    {
        using var realm = new Realm(2);
        World world = Realm.World;
        TutorialSystem guide = world.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Entity second = FoundTown(realm);
        Entity[] settlers = [.. Enumerable.Range(0, 2).Select(_ => world.CreateHuman(0, 0, 0, 1, realm.People[0].human.jobId, 0, townEntity: second))];
        foreach (Entity settler in settlers) TownSystem.AttachResident(world, second, settler);
        CellComponent hall = second.town.townhall.cell;
        MapChipData spring = Data.mapChipData.First(chip => chip.facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY));
        Assert.Contains(CellUtil.GetRange(hall.xi - 6, hall.yi - 6, 12, 12, Direction.DOWN), cell =>
            ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, 0, spring, [cell], constructStart: true, constructEnd: false));
        realm.Live(1);
        foreach (ConstructionComponent site in world.GetSubSet(global::ecs.ComponentType.Construction).Components<ConstructionComponent>()) site.workerId = -1;
        // The guide names a town when all its people are away, for then nobody builds there.
        Assert.Null(guide.Advisor.FindTownWithoutBuilders());
        foreach (Entity settler in settlers) settler.human.FlagOn(global::ecs.HumanComponent.FLAG_DISPATCH);
        Assert.Contains(second.town.shownName, guide.Advisor.FindTownWithoutBuilders()?.Text);
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        // A touch on the guide's words opens the list of that town's people, to call somebody home.
        Assert.Equal((true, second), (guide.Advisor.FindTownWithoutBuilders()!.OpenMenu() != null, Realm.World.GetSystem<TownSystem>().currentTown));
        foreach (Entity settler in settlers) settler.human.FlagOff(global::ecs.HumanComponent.FLAG_DISPATCH);

        // As long as nobody falls, the guide says of no town that it needs help.
        Assert.Null(guide.Advisor.FindWeakTown());
        for (int i = 0; i < 3; i++) world.Send(EventType.Wound, settlers[0]);
        // As long as somebody in a town hasn't fallen yet, the guide doesn't say that it needs help.
        Assert.Null(guide.Advisor.FindWeakTown());
        // When everybody in a town has fallen, the guide points to its hall.
        world.Send(EventType.Wound, settlers[1]);
        Assert.Equal((hall.xi, hall.yi), guide.Advisor.FindWeakTown()?.Place);
        // When such a town has no room for fighters, the guide leads to those who live there.
        Entity third = world.CreateHuman(0, 0, 0, 1, realm.People[0].human.jobId, 0, townEntity: second);
        TownSystem.AttachResident(world, second, third);
        world.Send(EventType.Wound, third);
        Assert.True(TownSystem.IsResidentsFull(world, second));
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        Assert.IsType<ResidentList>(guide.Advisor.FindWeakTown()!.OpenMenu());
        Assert.Same(second, Realm.World.GetSystem<TownSystem>().currentTown);
        TownSystem.DetachResident(TownSystem.GetResidents(world, second, inFrined: false).Last());
        // With an office for those who move, the guide points there when a town needs help.
        Entity office = realm.Build(MapChipData.CATEGORY_RELOCATION_SHOP);
        Assert.Equal((office.cell.xi, office.cell.yi), guide.Advisor.FindWeakTown()?.Place);
    }

    [Fact]
    public void A_hut_for_a_full_town_is_built_there()
    {
        using var realm = new Realm(0);
        Entity second = FoundTown(realm);
        FacilityData halls = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!.facilityData;
        halls.SubStock(halls.stock);
        MapChipData hut = Data.mapChipData.First(chip => chip != null && chip.Check(MapChipData.FLAG_PLACABLE) && TownPlan.Widens(chip));
        hut.Find(isNew: false);
        hut.facilityData.AddStock(1);
        var search = new PlotSearch(Realm.World);
        Assert.Null(search.FindTown(new MapChipData { sizeWidth = 99, sizeHeight = 99 }, [second], time: 0));
        Advice way = search.GetWayOut();
        CellComponent hall = second.town.townhall.cell;
        Assert.Equal((TownPlan.FindWidener(), (hall.xi, hall.yi)), (way.Chip, way.Place));
    }

    /// <summary>An older town may have grown around the hall of a younger one.</summary>
    [Fact]
    public void The_guides_words_about_a_hall_lead_to_its_own_town()
    {
        using var realm = new Realm(0);
        Entity second = FoundTown(realm);
        CellComponent hall = second.town.townhall.cell;
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        realm.Town.town.territoryChips.Add(second.town.townhall);
        towns.ForgetTerritories();
        Assert.Equal(realm.Town, towns.SearchTown(hall.xi, hall.yi));
        var way = new GuideWay(Realm.World);
        foreach (bool isFar in (bool[])[true, false])
        {
            towns.SetCurrentTown(realm.Town);
            Assert.Equal(isFar, way.Show((hall.xi, hall.yi)));
            // What the player builds next is for the town of which the guide has spoken, also when its hall was in view already.
            Assert.Equal(second, towns.currentTown);
            realm.Live(100);
        }
        // Another building that the player sees already leaves the town as it is.
        CellComponent bench = realm.Build(MapChipData.CATEGORY_DATE_SPOT).cell;
        realm.LookAt(bench.xi, bench.yi);
        towns.SetCurrentTown(second);
        Assert.False(way.Show((bench.xi, bench.yi)));
        Assert.Equal(second, towns.currentTown);
    }

    /// <summary>People reap only the fields of their own town.</summary>
    [Fact]
    public void The_guide_sees_that_a_town_has_no_field_of_its_own()
    {
        using var realm = new Realm(0);
        Realm.EndGuide();
        Entity second = FoundTown(realm);
        realm.Build(MapChipData.CATEGORY_FARM, type: MapChipData.TYPE_FARMING);
        Parameter rank = second.parameter[Param.Rank];
        rank.exp = rank.maxExp;
        Param.SetValue(second, Param.Food, 0, force: true);
        TutorialData step = Data.tutorialData.First(row => row.endTermScript is [[(int)Script.Type.Rank, ..], ..]);
        Advice advice = new GuideAdvice(Realm.World, new GuideSteps(Realm.World)).Find(step)!;
        Assert.StartsWith(second.town.shownName + ":<br>The star is full, the larder isn't", advice.Text);
        // What the player builds is for the town in view, so a touch on her words leads to the town first.
        CellComponent hall = second.town.townhall.cell;
        Assert.Equal((hall.xi, hall.yi), advice.Place);
    }

    [Fact]
    public void Of_several_landlords_the_guide_leads_to_the_weakest()
    {
        using var realm = new Realm(0);
        Realm.EndGuide();
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        MapComponent map = Realm.World.map;
        foreach (int xi in (int[])[20, 30])
            Realm.World.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(xi * map.stepX, 0, 20 * map.stepZ, 1,
                Data.areaData[^1].boss, 1, 1, 5000, global::ecs.MonsterComponent.FLAG_BOSS, areaIndexX: 1, areaIndexY: 1);
        realm.Run.Step(2);
        foreach (BossConquest found in landlords.conquests) landlords.ChangeState(found, BossConquest.State.Found);
        (landlords.conquests[0].level, landlords.conquests[1].level) = (30, 20);
        Wake(row => row.id != 90);
        CellComponent weakest = landlords.conquests[1].boss!.cell;
        Assert.Equal((weakest.xi, weakest.yi), Realm.World.GetSystem<TutorialSystem>().FindAdvice()?.Place);
        // So does the step in which a new player meets the first one.
        TutorialData step = Data.tutorialData.First(row => row.endTermScript is [[(int)Script.Type.BossBattleSortieCount, ..], ..]);
        Assert.Equal((weakest.xi, weakest.yi), new GuideSteps(Realm.World).FindPlace(step));
    }

    private static Entity FoundTown(Realm realm)
    {
        GrownRealm.ClearFog(Realm.World);
        MapChipData hall = Data.mapChipData.First(chip => chip is { category: MapChipData.CATEGORY_TOWN_HALL, type: MapChipData.TYPE_BUILDING });
        MapComponent map = Realm.World.map;
        Assert.Contains(CellUtil.GetRange(10, 10, map.width - 60, map.height - 60, Direction.DOWN), cell =>
            CellUtil.GetRange(cell.x, cell.y, hall.sizeWidth, hall.sizeHeight, Direction.DOWN) is var cells
            && cells.TrueForAll(part => ChipPlaceSystem.CheckPlace(Realm.World, part.x, part.y, 0, hall))
            && ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, hall, cells, skipConstruction: true));
        realm.Live(5);
        return Realm.World.GetSystem<TownSystem>().townsCache[^1];
    }

    /// <summary>One of several towns nearly always has room: that mustn't hide children, weddings and whatever else there is.</summary>
    [Fact]
    public void Who_has_heard_of_room_in_a_town_hears_the_next_idea()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Entity second = FoundTown(realm);
        Realm.EndGuide();
        for (int i = 0; i < 9 && guide.FindAdvice() is { } advice && !advice.Text.Contains("room in"); i++) guide.Advisor.PassOver();
        // The guide names the town that has room, and not the one where somebody still waits for a home.
        Assert.Contains("room in " + second.town.shownName, guide.FindAdvice()?.Text);
        // The guide says only once that there's room.
        guide.Advisor.PassOver();
        Assert.DoesNotContain("room in", guide.FindAdvice()?.Text ?? "");

        // Of ranks that are left the guide names those of the highest town.
        foreach ((Entity town, int rank) in ((Entity, int)[])[(second, 5), (realm.Town, 6)])
        {
            town.parameter[Param.Rank].Set(rank, 99, force: true);
            Assert.Contains(town.town.shownName, guide.Advisor.FindLastRank()?.Text);
        }
    }

    [Fact]
    public void The_guide_points_to_a_study_that_is_paid_and_not_begun()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        model.research.Research study = Realm.World.GetSystem<ResearchSystem>().researches.First();
        Assert.Null(guide.Advisor.FindPaidStudy());
        (study.state, study.researcherId) = (model.research.Research.State.Startable, realm.People[0].id);
        Assert.Equal(study.data, guide.FindAdvice()?.Study);
    }

    /// <summary>Whoever has heard of one thing is told the next.</summary>
    [Fact]
    public void The_guide_has_a_word_for_whatever_waits_and_says_it_once()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        TutorialSystem guide = realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        // Everybody has a home, a prize waits, and a child has grown up.
        foreach (Entity person in TownSystem.GetResidents(realm.World, realm.Town, inFrined: false)) person.resident.land = realm.Land;
        realm.Build(MapChipData.CATEGORY_TROPHY);
        realm.Build(MapChipData.CATEGORY_DAY_CARE_CENTER);
        Data.trophyData[0].ChangeState(TrophyData.STATE_COMPLETED);
        realm.World.GetSystem<TrophySystem>().CheckTrophyState(false);
        FamilySystem families = realm.World.GetSystem<FamilySystem>();
        model.resident.Family family = families.CreateFamily(realm.Couple);
        families.AddFamily(family);
        (family.Children![0], family.BirthCount, realm.Child.FamilyId, realm.Child.State) = (realm.Child, 1, family.Id, model.resident.Child.STATE_GROWN);
        Entity harbour = realm.World.GetSystem<FacilitySystem>().GetFacilityList().First(VisitorSystem.IsPort);
        AreaSystem areas = realm.World.GetSystem<AreaSystem>();
        areas.CompleteArea(areas.GetArea(harbour.cell.xi, harbour.cell.yi)!.area.dataId, showEvent: false);
        GrownRealm.Settle(run, 20);
        // The guide speaks of each thing that waits, and never twice.
        List<string> said = [];
        for (int i = 0; i < 40 && guide.FindAdvice() is { } advice && guide.Advisor.CanBePassed; i++)
        {
            said.Add(advice.Text);
            guide.Advisor.PassOver();
        }
        Assert.All((string[])["another town", "no Warm Spring", "has grown up", "Glints wait", "are in love", "Nobody has studied", "Never built yet",
            "A harbour is free"],
            words => Assert.Single(said, text => text.Contains(words)));
        Assert.Equal(said.Distinct(), said);
    }

    [Fact]
    public void One_key_leads_from_town_to_town()
    {
        using var realm = new Realm(0);
        _ = FoundTown(realm);
        Realm.EndGuide();
        var keys = new KeyHands(realm.Run);
        GrownRealm.Settle(realm.Run, 100);
        List<Entity> seen = [];
        for (int trip = 0; trip < 3; trip++)
        {
            keys.Press(KeyCode.Alpha9);
            realm.Run.Step(40);
            seen.Add(Realm.World.GetSystem<TownSystem>().currentTown!);
        }
        // Each press leads on to the next town.
        Assert.NotSame(seen[0], seen[1]);
        // From the last town a press leads to the first.
        Assert.Same(seen[0], seen[2]);
    }

    [Fact]
    public void Of_the_arrows_beside_a_towns_name_the_left_one_leads_back()
    {
        using var realm = new Realm(0);
        _ = FoundTown(realm);
        _ = FoundTown(realm);
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        Entity before = towns.townsCache[0];
        towns.SetCurrentTown(before);
        SubForm menu = realm.Open(new MainMenu());
        menu.SetTouchValue(GameView.VALUE_TOWN, 1);
        realm.Run.Step(3);
        // The right arrow beside the town's name leads to the next town.
        Assert.NotSame(before, towns.currentTown);
        menu.SetTouchValue(GameView.VALUE_TOWN, 0);
        realm.Run.Step(3);
        // The left arrow beside the town's name leads to the town before.
        Assert.Same(before, towns.currentTown);
        for (int i = 0; i < towns.townsCount; i++)
        {
            menu.SetTouchValue(GameView.VALUE_TOWN, 1);
            realm.Run.Step(3);
        }
        // From the last town the arrow leads on to the first.
        Assert.Same(before, towns.currentTown);
    }

    [Fact]
    public void Behind_the_caves_the_button_below_leads_to_landlords_who_wait()
    {
        using var realm = new Realm(0);
        ShortcutSystem buttons = Realm.World.GetSystem<ShortcutSystem>();
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        int caves = buttons.GetTargetsNum(ShortcutSystem.Dungeon);
        // The player's own whistle counts for no landlord: nobody has to be fought there.
        realm.Build(MapChipData.CATEGORY_ENEMY_GENERATOR);
        Assert.Equal(caves, buttons.GetTargetsNum(ShortcutSystem.Dungeon));
        Realm.World.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            20 * Realm.World.map.stepX, 0, 20 * Realm.World.map.stepZ, 1, Data.areaData[^1].boss, 1, 1, 5000, global::ecs.MonsterComponent.FLAG_BOSS,
            areaIndexX: 1, areaIndexY: 1);
        realm.Run.Step(2);
        BossConquest first = landlords.conquests[0];
        // Landlords who were found come after the caves.
        landlords.ChangeState(first, BossConquest.State.Found);
        Assert.Equal(caves + 1, buttons.GetTargetsNum(ShortcutSystem.Dungeon));
        Assert.Equal(new Location(first.boss!.cell.xi, first.boss.cell.yi), buttons.FindTarget(ShortcutSystem.Dungeon, caves));
        // The button leads to a landlord also while the player's own party gathers there.
        landlords.ChangeState(first, BossConquest.State.WaitingForMember);
        Assert.Equal(new Location(first.boss.cell.xi, first.boss.cell.yi), buttons.FindTarget(ShortcutSystem.Dungeon, caves));
        landlords.ChangeState(first, BossConquest.State.Found);

        // After a trip to a landlord the keys begin at the swords over him, also when his feet are below the window.
        realm.Run.Host.Resize(1280, 720);
        Realm.EndGuide();
        var keys = new KeyHands(realm.Run);
        GrownRealm.Settle(realm.Run, 100);
        for (int i = 0; i < Math.Max(caves, 1); i++)
        {
            keys.Press(KeyCode.N);
            realm.Run.Step(40);
        }
        keys.Press(KeyCode.Tab);
        Assert.Equal(resource.ButtonIds.Boss, (int)GameView.GetInstance().FocusKey);
        // When nearly all districts are awake, the guide speaks first of the landlords who still sleep.
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Wake(row => row.id != 90);
        guide.LookAgain();
        Assert.Contains("still snores there", guide.FindAdvice()?.Text);
    }
}
