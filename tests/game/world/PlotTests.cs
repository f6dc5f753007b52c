namespace tests.world;

/// <summary>Where plots are offered, and what a town holds.</summary>
public class PlotTests
{
    /// <summary>From here on there's a second town.</summary>
    private const int LastRankOfOneTown = 17;

    private static World World => Realm.World;

    private static LandPlaceSystem Tool => World.GetSystem<LandPlaceSystem>();

    private static LandComponent[] Plots => [.. World.GetSubSet(ComponentType.Land).entities.Select(e => e.land)];

    /// <summary>The cells that the tool offers for a plot.</summary>
    private static List<Vector2D<int>> TakeTool(MapChipData plot)
    {
        plot.AddStock(1);
        Tool.SetMapChipData(plot);
        Tool.SetLandSize(plot.sizeWidth, plot.sizeHeight);
        Tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        Realm.State.frmGame.ChangeState(GameForm.STATE_LAND_PLACE);
        return CellUtil.GetRange(Tool.cursorLocation.x - plot.sizeWidth / 2, Tool.cursorLocation.y - plot.sizeHeight / 2, plot.sizeWidth, plot.sizeHeight,
            Direction.DOWN);
    }

    [Fact]
    public void What_is_said_over_a_new_plot_makes_room_for_its_board()
    {
        using var realm = new Realm(0);
        TakeTool(GuideSteps.FindPlot()!);
        game.ui.Toast.Add("Bread");
        Assert.True(game.ui.Toast.IsShown);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Assert.False(game.ui.Toast.IsShown);
    }

    [Fact]
    public void Where_a_plot_is_too_large_the_tool_says_so()
    {
        using var realm = new Realm(0);
        GrownRealm.LetNobodyTalk();
        ClearGround(realm.Town);
        // Ditches leave seven cells between them.
        int water = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id;
        foreach (Vector2D<int> cell in CellUtil.GetRange(World.GetSystem<TownSystem>().EnumerateTownArea(realm.Town).First(), Direction.DOWN))
            if ((cell.x % 8 == 0 || cell.y % 8 == 0) && Tool.CheckPlace(cell)) MapSystem.ChangeMapChip(World.map, cell.x, cell.y, water);
        realm.LookAt(realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi);
        TakeTool(Data.mapChipData.First(row => row?.name == "Plot XL"));
        realm.Run.Step(GameRun.Look);
        // Where the town has no room that is large enough, the tool says so.
        Assert.Contains(realm.Read(), text => text.Contains("Too large for " + realm.Town.town.shownName));
        foreach (MapChipData plot in Data.mapChipData) if (plot is { category: MapChipData.CATEGORY_LAND, name: not "Plot XL" }) plot.SubStock(plot.stock);
        Tool.OfferPlace();
        // A smaller plot is only advised while the player has one.
        Assert.Contains(realm.Read(), text => text.Contains("No plot fits in " + realm.Town.town.shownName));
    }

    /// <summary>Places plots where the tool offers them.</summary>
    private static void StakeOut(MapChipData plot)
    {
        List<Vector2D<int>> cells = TakeTool(plot);
        Assert.True(Tool.CheckPlace(cells), $"No room for {plot.name} beside {Plots.Length} plots.\n{Draw()}");
        Tool.Place(plot, cells[0].x, cells[0].y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
    }

    /// <summary>What grows there is gathered in time.</summary>
    private static void ClearGround(Entity town)
    {
        foreach (Rect area in World.GetSystem<TownSystem>().EnumerateTownArea(town))
            foreach (Vector2D<int> cell in CellUtil.GetRange(area, Direction.DOWN))
                if (MapSystem.GetMapChip(World, cell, building: true) is { mapChip.data.type: MapChipData.TYPE_TERRAIN })
                    MapSystem.ChangeMapChip(World.map, cell.x, cell.y, DataCache.groundData[0].id);
    }

    private static string Draw()
    {
        Rect area = World.GetSystem<TownSystem>().EnumerateTownArea(World.GetSystem<TownSystem>().townsCache[0]).First();
        return string.Join('\n', Enumerable.Range(area.y, area.height).Select(y => string.Concat(Enumerable.Range(area.x, area.width).Select(x =>
            World.GetSystem<LandSystem>().SearchLand(x, y) is { } land ? (char)('a' + land.land.id) : Tool.CheckPlace(x, y) ? '.' : '#'))));
    }

    /// <summary>The plots that events bring up to a rank, in their order.</summary>
    private static IEnumerable<MapChipData> GetPlots(int lastRank)
    {
        foreach (MapChipData plot in Data.mapChipData.Where(chip => chip is { category: MapChipData.CATEGORY_LAND, type: MapChipData.TYPE_COMMAND }))
            for (int i = 0; i < plot.facilityData.initNum; i++) yield return plot;
        for (int rank = 2; rank <= lastRank; rank++)
        {
            int[][] scripts = [.. Data.eventData.Where(row => row?.termScript is [[(int)Script.Type.Rank, var least, Script.COMPARA_OVER]] && least == rank)
                .SelectMany(row => Follow(row.execScript!))];
            if (rank % 10 == 0) scripts = [.. scripts, .. Follow(Data.eventData[83].execScript!)];
            foreach (int[] line in scripts)
                if (line is [(int)Script.Type.Building, var chip, var count, ..] && Data.mapChipData[chip].category == MapChipData.CATEGORY_LAND)
                    for (int i = 0; i < count; i++) yield return Data.mapChipData[chip];
        }
    }

    private static IEnumerable<int[]> Follow(int[][] script) =>
        script.SelectMany(line => line is [(int)Script.Type.Event, var next] ? Follow(Data.eventData[next].execScript!) : [line]);

    /// <summary>What a tool says about wild ground is true: it can be cleared, a whole row at once.</summary>
    [Fact]
    public void Wild_ground_in_the_way_of_a_plot_can_be_cleared()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        Vector2D<int>[] row = [new(hall.xi - 4, hall.yi + 1), new(hall.xi - 3, hall.yi + 1), new(hall.xi - 2, hall.yi + 1)];
        MapChipData grass = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!, plot = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAND)!;
        foreach (Vector2D<int> cell in row) MapSystem.ChangeMapChip(World.map, cell.x, cell.y, grass.id);
        // A plot can't be laid out where grass grows.
        Assert.DoesNotContain(row, Tool.CheckPlace);
        // The tool says how to clear the ground.
        Assert.Contains("Demolish", ChipPlaceSystem.GetObstacle(World, row[0].x, row[0].y, plot));

        // A whole row can be cleared at once.
        Assert.True(grass.Check(MapChipData.FLAG_RANGE_SELECT));
        Assert.All(row, cell => Assert.True(DestructSystem.CheckDestruct(World, cell.x, cell.y, grass, isRangeMode: true)));
        DestructSystem.DestructChip(World, row[0].x, row[0].y, row, smoke: false, playSe: false, rangeMode: true, addStock: false, building: true,
            byAttack: false);
        // On cleared ground there's room for a plot.
        Assert.All(row, cell => Assert.True(Tool.CheckPlace(cell)));
        Assert.False(DestructSystem.CheckDestruct(World, row[0].x, row[0].y, DataCache.groundData[0]), "there's nothing left to clear");
    }

    [Fact]
    public void The_tick_clears_wild_ground_where_a_plot_shall_lie()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        List<Vector2D<int>> cells = TakeTool(GetPlots(1).First());
        MapSystem.ChangeMapChip(World.map, cells[0].x, cells[0].y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id);
        MapChipData hedge = Data.mapChipData.First(row => row?.name == "Hedge");
        Assert.True(ChipPlaceSystem.PlaceChip(World, cells[1].x, cells[1].y, 0, hedge, [cells[1]], skipConstruction: true));
        // Grass and hedges are in a plot's way.
        Assert.False(Tool.CheckPlace(cells));
        Assert.True(realm.CountMarks(CellMark.Possible) == 2, "Nobody sees what the tick would clear.");
        hedge.facilityData.SubStock(9);
        int hedges = hedge.stock;

        Tool.Press();
        // A hedge that is cleared comes back into stock.
        Assert.Equal(hedges + 1, hedge.stock);
        // Once cleared the place is free.
        Assert.True(Tool.CheckPlace(cells));
        realm.Run.Step(5);
        // The touch that clears the ground lays out no plot yet: the next one does.
        Assert.Empty(Plots);

        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        Assert.True(ChipPlaceSystem.PlaceChip(World, cells[0].x, cells[0].y, 0, lamp, [cells[0]], skipConstruction: true));
        Tool.Press();
        // The tick takes no building down to make room for a plot.
        Assert.Same(lamp, MapSystem.GetMapChip(World, cells[0], building: true)!.mapChip.data);
    }

    [Fact]
    public void As_long_as_all_builders_are_busy_no_plot_is_laid_out()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        List<Vector2D<int>> cells = TakeTool(GetPlots(1).First());
        // A plot is offered on free ground.
        Assert.True(Tool.CheckPlace(cells));
        foreach (int point in (int[])[Param.Grass, Param.Wood]) Realm.State.AddPoint(point, 50, realm.Town);
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        foreach (Vector2D<int> cell in CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, 20, 20, Direction.DOWN))
            if (ChipPlaceSystem.HasRoomForSite(World) && !cells.Exists(taken => (taken.x, taken.y) == (cell.x, cell.y)))
                ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, lamp, [cell], constructStart: true, constructEnd: false);
        // The builders take on only so many sites at once, and while they're busy a press lays out no plot.
        Assert.False(ChipPlaceSystem.HasRoomForSite(World));
        Tool.Press();
        realm.Run.Step(10);
        Assert.Empty(Plots);
        MapChipData grass = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!;
        MapSystem.ChangeMapChip(World.map, cells[0].x, cells[0].y, grass.id);
        Tool.Press();
        // Nor does it clear anything for one.
        Assert.Same(grass, MapSystem.GetMapChip(World, cells[0], building: true)!.mapChip.data);
    }

    /// <summary>Who moves a plot by one cell hasn't paid for it yet.</summary>
    [Fact]
    public void A_click_beside_the_middle_of_a_plan_moves_it_and_one_on_its_middle_builds_it()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        foreach (int point in (int[])[Param.Grass, Param.Wood]) Realm.State.AddPoint(point, 50, realm.Town);
        realm.Live(100);
        Entity tower = realm.Build("Lookout");
        MapChipData plot = GetPlots(1).First();
        TakeTool(plot);
        (int stock, int grass, int wood) = (plot.stock, Realm.State.GetPoint(Param.Grass), Realm.State.GetPoint(Param.Wood));
        Vector2D<int> free = new(Tool.cursorLocation);
        MapCursor.Show(World, new(tower.cell.xi, tower.cell.yi), null);
        realm.Run.Step(GameRun.Look);
        Tool.Press();
        realm.Run.Step(5);
        // No plot is laid out where a building stands.
        Assert.Empty(Plots);
        MapCursor.Show(World, free, null);
        realm.Run.Step(GameRun.Look);
        foreach ((int dx, int dy) in ((int, int)[])[(-1, -1), (0, 1), (1, 0)])
        {
            // As if the tool had just offered this place.
            MapCursor.Show(World, Tool.cursorLocation, null);
            (int x, int y) = (Tool.cursorLocation.x + dx, Tool.cursorLocation.y + dy);
            Click(x, y);
            // A click beside the middle moves the plan, and builds nothing.
            Assert.Equal((x, y, 0), (Tool.cursorLocation.x, Tool.cursorLocation.y, Plots.Length));
        }
        Cost[] price = plot.facilityData.GetCosts();
        List<string> screen = realm.Read();
        Assert.True(Array.TrueForAll(price, cost => screen.Contains(cost.Value.ToString())), "The plot's price isn't shown.");
        Click(Tool.cursorLocation.x, Tool.cursorLocation.y);
        // A click on the middle of a plan stakes it out.
        Assert.Single(Plots);
        Assert.True(Realm.HasEffect(EffectIds.SMOKE), "No dust rises around a new plot.");
        // A plot that is staked out leaves the stock, and its price is paid.
        Assert.Equal((stock - 1, grass - price[0].Value, wood - price[1].Value),
            (plot.stock, Realm.State.GetPoint(Param.Grass), Realm.State.GetPoint(Param.Wood)));

        void Click(int x, int y)
        {
            GameForm map = Realm.State.frmGame;
            Vector2D<int> point = Coordinate.CellLocationToIsometric(x, y, World.map.stepX, World.map.stepZ);
            float ratio = GameView.GetInstance().GetScaleRatio() * map.scale_ / 10000f, px = (point.x - map.camX_) * ratio, py = (point.y - map.camY_) * ratio;
            realm.Run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, px, py), new(InputKind.MouseDown, 0, px, py)]);
            realm.Run.Host.Script.Enqueue([new(InputKind.MouseUp, 0, px, py)]);
            realm.Run.Step(5);
        }
    }

    [Fact]
    public void An_area_to_demolish_may_end_on_bare_ground()
    {
        const int Oak = 49;
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        int y = hall.yi + 1, grass = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id;
        for (int x = hall.xi - 6; x < hall.xi - 3; x++) MapSystem.ChangeMapChip(World.map, x, y, grass);
        CellSystem.AddChild(MapSystem.GetMapChip(World, hall.xi - 6, y, building: false)!,
            World.CreateNature(hall.xi - 6, y, 0, AppData.RSRES_NATURE, 2, Oak, World.map.stepX, World.map.stepZ, animation: false)
                .AddGatherable(null, 100, null));
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);

        Touch(hall.xi - 6);
        // The tool names what would go.
        Assert.Equal("Tree, Grass", World.GetSystem<DestructSystem>().NameWhatGoes());
        Touch(hall.xi - 3);
        // All that grew in the chosen area goes, and leaves room for a plot.
        Assert.All(Enumerable.Range(hall.xi - 6, 3), x => Assert.True(Tool.CheckPlace(x, y)));

        void Touch(int x)
        {
            Vector2D<int> point = Coordinate.CellLocationToIsometric(x, y, World.map.stepX, World.map.stepZ);
            Realm.State.frmGame.SetCursor(point.x, point.y);
            World.GetSystem<DestructSystem>().Update(0);
            World.GetSystem<DestructSystem>().Press();
        }
    }

    /// <summary>A path or a flower bed goes at once.</summary>
    [Fact]
    public void Demolishing_asks_about_a_building_that_has_cost_something()
    {
        using var realm = new Realm(2);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB), bed = realm.Build(MapChipData.CATEGORY_PLAZA);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(bed);
        // A flower bed goes without a question.
        Assert.True(bed.isDestroyed);
        Press(shed);
        // Before a shed goes, the player is asked.
        Assert.Contains("What it cost is lost", Realm.Top?.text_);
        realm.Press(Canvas.KEY_SELECT);
        // Whoever says no keeps the building.
        Assert.False(shed.isDestroyed);
        Press(shed);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // Whoever says yes has the building taken down.
        Assert.True(shed.isDestroyed);
        Entity hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        MonsterSystem.MoveIn(World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 50, 50), hut);
        Press(hut);
        // Without a farm a Dozer has nowhere to go, and the player is told before.
        Assert.Contains("leaves for good", Realm.Top?.text_);
        Realm.State.PopAllSubForms();

        Entity home = LandTests.BuildHouse(realm, realm.People[0]);
        LandPlaceSystem.AddLodger(home, realm.People[1]);
        Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[1])).FriendlyValue = 500;
        MapChipData kind = Data.mapChipData.First(row => row?.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true);
        Vector2D<int> place = CellUtil.GetRange(home.land.xi, home.land.yi, home.land.width, home.land.height, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, kind, [place], skipConstruction: true));
        Entity guestBed = MapSystem.GetMapChip(World, place, building: true)!;
        guestBed.facility.AssignStaff(realm.People[1]);
        Press(guestBed);
        // Without a bed the lodger moves out.
        Assert.Contains("drift apart", Realm.Top?.text_);
        Realm.State.PopAllSubForms();

        Entity stand = realm.Build(MapChipData.CATEGORY_EXHIBITION_SHELF, type: MapChipData.TYPE_FURNITURE);
        World.GetSystem<CollectionSystem>().Exhibit(stand, Data.collectionData.First(row => row is { watchCountLimit: > 0 }));
        Press(stand);
        // What's on show goes with its stand.
        Entity shown = AISystem.SearchExhibit(stand)!;
        Assert.Contains(shown.product.name + " is lost", Realm.Top?.text_);
        Realm.State.PopAllSubForms();
        shown.stock.num = 11;
        Press(stand);
        // Of goods on a shelf it says how many there are.
        Assert.Contains(shown.product.name + " x 11 is lost", Realm.Top?.text_);

        void Press(Entity building)
        {
            Vector2D<int> point = Coordinate.CellLocationToIsometric(building.cell.xi, building.cell.yi, World.map.stepX, World.map.stepZ);
            Realm.State.frmGame.SetCursor(point.x, point.y);
            World.GetSystem<DestructSystem>().Update(0);
            World.GetSystem<DestructSystem>().Press();
            realm.Run.Step(3);
        }
    }

    /// <summary>A board stands before the shed's door: each is touched where it's seen.</summary>
    [Fact]
    public void A_touch_means_the_building_in_front()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        MapChipData kind = Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_TROPHY, type: MapChipData.TYPE_BUILDING });
        (int x, int y) = (shed.cell.xi + 1, shed.cell.yi + 1);
        ChipPlaceSystem.PlaceChip(World, x, y, 0, kind, [new(x, y)], skipConstruction: true);
        Entity board = MapSystem.GetMapChipBuild(World.map, x, y)!;
        Assert.Same(kind, board.mapChip.data);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(shed.cell.xi, shed.cell.yi, World.map.stepX, World.map.stepZ);
        // Where a board stands in front of a shed, a touch on the board means the board, and a touch above the board means the shed.
        Assert.Same(board, MapSystem.FindTouched(World, point.x, point.y + World.map.stepZ / 4));
        Assert.Same(shed, MapSystem.FindTouched(World, point.x, point.y - World.map.stepZ / 2));
    }

    /// <summary>A hasty second press would have taken it down, and all that it held.</summary>
    [Fact]
    public void Demolishing_asks_about_a_row_of_stores_and_takes_what_is_seen()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        MapChipData kind = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_WAREHOUSE && row.Check(MapChipData.FLAG_RANGE_SELECT));
        (int x, int y) = (shed.cell.xi - 1, shed.cell.yi - 1);
        ChipPlaceSystem.PlaceChip(World, x, y, 0, kind, [new(x, y)], skipConstruction: true);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        DestructSystem demolition = World.GetSystem<DestructSystem>();
        Vector2D<int> point = Coordinate.CellLocationToIsometric(x, y, World.map.stepX, World.map.stepZ);
        // Where the shed's roof hides the store, a touch means the shed.
        bool[] means = [.. from dx in Enumerable.Range(-World.map.stepX, 2 * World.map.stepX) from dy in Enumerable.Range(-World.map.stepZ, 2 * World.map.stepZ)
            let cell = Coordinate.IsometricToCellLocation(point.x + dx, point.y + dy, World.map.stepX, World.map.stepZ)
            where (cell.x, cell.y) == (x, y) select demolition.MeansBuilding(new(point.x + dx, point.y + dy))];
        Assert.InRange(means.Count(isRoof => isRoof), means.Length / 5, means.Length * 9 / 10);

        Realm.State.frmGame.SetCursor(point.x, point.y);
        for (int i = 0; i < 2; i++)
        {
            demolition.Update(0);
            demolition.Press();
        }
        realm.Run.Step(3);
        // Hasty presses take nothing down.
        Assert.True(IsStanding());
        // The question names what would go.
        Assert.Contains(kind.name, Realm.Top?.text_);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // Whoever agrees has the store taken down.
        Assert.False(IsStanding());
        // After a store was taken down the tool asks anew what shall go.
        DecorationTests.Aim(realm, x - 2, y);
        realm.Run.Step(2);
        Assert.Contains("What shall go?", realm.Read());

        ChipPlaceSystem.PlaceChip(World, x, y, 0, kind, [new(x, y)], skipConstruction: true);
        foreach (int end in new[] { x, x - 2 })
        {
            DecorationTests.Aim(realm, end, y);
            realm.Press(Canvas.KEY_SELECT);
        }
        // The question counts what would go, and not the bare ground beside it.
        string question = Assert.IsType<MessageDialog>(Realm.Top).text_;
        Assert.True(question.Contains($"Demolish {kind.name}?"), "Bare ground is counted among what would go: " + question);

        bool IsStanding() => MapSystem.GetMapChip(World, x, y, building: true)!.mapChip.data == kind;
    }

    /// <summary>Whether the larger plots come when they are given or are kept for later.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_town_laid_out_as_the_game_proposes_holds_what_its_ranks_bring(bool smallFirst)
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        foreach (MapChipData plot in smallFirst ? GetPlots(LastRankOfOneTown).OrderBy(plot => plot.sizeWidth) : GetPlots(LastRankOfOneTown)) StakeOut(plot);
        LandComponent[] plots = Plots;
        int homes = plots.Sum(plot => plot.size + 1);
        Assert.True(homes >= Data.rankData[LastRankOfOneTown].maxResidents - 1, $"{homes} homes");

        // The plots lie edge to edge, and each has a side for its door.
        foreach (LandComponent plot in plots)
        {
            int[] gaps = [Measure(plot, 1, 0), Measure(plot, -1, 0), Measure(plot, 0, 1), Measure(plot, 0, -1)];
            Assert.True(gaps.Count(gap => gap <= 2) >= 2, $"Plot {(char)('a' + plot.id)} stands apart.\n{Draw()}");
            Assert.True(CellUtil.GetRect(plot.xi - 1, plot.yi - 1, plot.width + 2, plot.height + 2, excludeCorner: true)
                .Any(cell => Tool.CheckPlace(cell)
                && !(cell.x == plot.xi || cell.x == plot.xi + plot.width - 1 || cell.y == plot.yi || cell.y == plot.yi + plot.height - 1)),
                $"Plot {(char)('a' + plot.id)} is walled in.\n{Draw()}");
        }
    }

    [Fact]
    public void A_plot_is_proposed_where_the_plot_beside_it_keeps_its_door()
    {
        const int side = 7;
        var neighbour = new Plot(0, 0, side, side);
        // Below both runs a hedge: people get past it, but no door can lead there.
        var plan = new PlotPlan(2 * side + 2, side + 1,
            (x, y) => y == side ? PlotGround.Passable : x < side ? PlotGround.Closed : PlotGround.Free, (_, _) => true, [neighbour]);
        // A new plot leaves room for the door of the one beside it.
        Assert.Equal(side + 1, plan.FindPlace(side, side, 0, 0)?.Place.x);
    }

    [Fact]
    public void Only_a_town_that_has_grown_gives_up_its_hedges_for_a_plot()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        MapChipData hedge = Data.mapChipData.First(row => row?.name == "Hedge");
        foreach (Vector2D<int> cell in CellUtil.GetRange(World.GetSystem<TownSystem>().EnumerateTownArea(realm.Town).First(), Direction.DOWN))
            if ((cell.x % 4 == 0 || cell.y % 4 == 0) && Tool.CheckPlace(cell))
                ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, hedge, [cell], skipConstruction: true);
        // No plot is proposed across the hedges of a young town.
        Assert.False(Fits());
        Param.SetValue(realm.Town, Param.Rank, 10, force: true);
        // Once a town has grown beyond its hedges, a plot may take their place.
        Assert.True(Fits());

        bool Fits() => new TownPlan(World, realm.Town).FindPlace(5, 5, new(realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi)) != null;
    }

    /// <summary>Whichever town was chosen before.</summary>
    [Fact]
    public void The_town_on_whose_ground_a_plot_lies_pays_for_it()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        realm.Live(5);
        TownSystem towns = World.GetSystem<TownSystem>();
        MapChipRectComponent old = realm.Town.town.townhall.mapChipRect;
        MapChipData hall = realm.Town.town.townhall.mapChip.data;
        hall.AddStock(1);
        Realm.State.frmGame.SetCursor((old.xi - old.yi) * World.map.stepX, (old.xi + old.yi) * World.map.stepZ / 2);
        ChipPlaceSystem builder = World.GetSystem<ChipPlaceSystem>();
        builder.SetMapChipData(hall);
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        List<Vector2D<int>> place = builder.GetRange();
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place[0].x, place[0].y, 0, hall, place, skipConstruction: true));
        realm.Live(5);
        Entity young = towns.townsCache[1];

        // Another town is proposed where each has its own ground.
        Rect[] areas = [.. towns.townsCache.Select(town => towns.EnumerateTownArea(town).First())];
        Assert.DoesNotContain(CellUtil.GetRange(areas[1], Direction.DOWN), cell => areas[0].Contains(cell.x, cell.y));

        ClearGround(young);
        MapChipData plot = GetPlots(1).First();
        Tool.SetMapChipData(plot);
        Tool.SetLandSize(plot.sizeWidth, plot.sizeHeight);
        Tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        CellComponent youngHall = young.town.townhall.cell;
        Realm.State.frmGame.SetCursor((youngHall.xi - youngHall.yi) * World.map.stepX, (youngHall.xi + youngHall.yi) * World.map.stepZ / 2);
        towns.SetCurrentTown(realm.Town);
        Realm.State.frmGame.ChangeState(GameForm.STATE_LAND_PLACE);
        // A plot is for the town where the player looks, whichever was chosen before.
        Assert.Same(young, towns.currentTown);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);

        // Where the older town has grown into the younger one's ground, the plot is for the one that the corner shows.
        Param.SetValue(realm.Town, Param.Rank, 99, force: true);
        towns.ForgetTerritories();
        Vector2D<int> shared = CellUtil.GetRange(areas[1], Direction.DOWN).First(cell => towns.SearchTown(cell.x, cell.y) == realm.Town);
        Realm.State.frmGame.SetCursor((shared.x - shared.y) * World.map.stepX, (shared.x + shared.y) * World.map.stepZ / 2);
        towns.SetCurrentTown(young);
        Realm.State.frmGame.ChangeState(GameForm.STATE_LAND_PLACE);
        Assert.Same(young, towns.currentTown);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);

        // The hammer lists what can be built for the town in the middle of the view. Below its button may lie the other one's ground.
        Rect own = areas[1];
        Vector2D<int> beside = CellUtil.GetRect(own.x - 1, own.y - 1, own.width + 2, own.height + 2)
            .First(cell => towns.SearchTown(cell.x, cell.y) == realm.Town);
        realm.LookAt(Math.Clamp(beside.x, own.x, own.x + own.width - 1), Math.Clamp(beside.y, own.y, own.y + own.height - 1));
        towns.SetCurrentTown(young);
        MapCursor.Show(World, beside, null);
        realm.Open(new Build());
        Assert.Same(young, towns.currentTown);
        Realm.State.PopAllSubForms();
        // Or wild ground: the tool would go back to the hall.
        MapCursor.Show(World, new(0, 0), null);
        realm.Open(new Build());
        Assert.Same(young, towns.FindTownAtCursor());
    }

    /// <summary>The tool is there before the view: whoever goes on needn't wait.</summary>
    [Fact]
    public void A_plot_is_seen_for_two_seconds_before_the_view_goes_on_to_the_next_place()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        realm.Live(60);
        GameForm map = Realm.State.frmGame;
        MapChipData plot = GetPlots(1).First();
        plot.AddStock(9);
        foreach (int material in (int[])[Param.Grass, Param.Wood]) Realm.State.AddPoint(material, 75, realm.Town);
        TakeTool(plot);
        realm.Run.Step(3);

        (int, int) place = GetPlace(), view = GetView();
        realm.Press(Canvas.KEY_SELECT);
        // As soon as a plot is laid out, the tool is at the next place.
        Assert.NotEqual(place, GetPlace());
        realm.Run.Step(30);
        // For a while the view stays with the new plot.
        Assert.Equal(view, GetView());
        realm.Run.Step(20);
        // After a while the view goes on to the next place.
        Assert.NotEqual(view, GetView());

        // Whoever presses again places the next plot, and sees that one.
        realm.Press(Canvas.KEY_SELECT);
        place = GetPlace();
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(3, Plots.Length);
        Assert.Contains(Plots, land => (land.xi + land.width / 2, land.yi + land.height / 2) == place);
        view = GetView();
        realm.Run.Step(30);
        Assert.Equal(view, GetView());

        // An arrow key moves the tool on from the next place.
        (int x, int y) = GetPlace();
        realm.Press(Canvas.KEY_LEFT);
        (int newX, int newY) = GetPlace();
        Assert.InRange(Math.Abs(newX - x) + Math.Abs(newY - y), 0, 2);
        // When an arrow key moves the tool, the view follows, and stays at the new place.
        Assert.NotEqual(view, GetView());
        view = GetView();
        realm.Run.Step(50);
        Assert.Equal(view, GetView());

        // Whoever puts the tool away sees the last plot, which waits for somebody.
        map.SlideView(900, 0);
        map.ChangeState(GameForm.STATE_MAIN);
        LandComponent last = Plots.MaxBy(land => land.id)!;
        Vector2D<int> middle = Coordinate.CellLocationToIsometric(last.xi + last.width / 2, last.yi + last.height / 2, World.map.stepX, World.map.stepZ);
        Assert.InRange(middle.x - map.camX_, 0, map.GetGameWidth());

        static (int X, int Y) GetPlace() => (Tool.cursorLocation.x, Tool.cursorLocation.y);

        (int X, int Y) GetView() => (map.camX_, map.camY_);
    }

    /// <summary>A click on the place that's offered agrees; one beside where the player has put it moves it there.</summary>
    [Fact]
    public void A_plot_moves_by_a_cell_before_it_is_laid_out()
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        realm.Live(60);
        MapChipData plot = GetPlots(1).First();
        foreach (int material in (int[])[Param.Grass, Param.Wood]) Realm.State.AddPoint(material, 75, realm.Town);
        List<Vector2D<int>> cells = TakeTool(plot);
        realm.Run.Step(3);
        (int x, int y) = (Tool.cursorLocation.x, Tool.cursorLocation.y);
        (int dx, int dy) = ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1)] is var ways
            ? ways.First(way => Tool.CheckPlace(cells.ConvertAll(cell => new Vector2D<int>(cell.x + 2 * way.Item1, cell.y + 2 * way.Item2)))) : default;
        for (int step = 2; step >= 1; step--)
        {
            Touch(x + step * dx, y + step * dy);
            // A touch beside the plan moves it, and stakes nothing out yet.
            Assert.Equal((x + step * dx, y + step * dy), (Tool.cursorLocation.x, Tool.cursorLocation.y));
            Assert.Empty(Plots);
        }
        Touch(x + dx, y + dy);
        // A second touch on the same place stakes the plot out there.
        LandComponent laid = Assert.Single(Plots);
        Assert.Equal((cells[0].x + dx, cells[0].y + dy), (laid.xi, laid.yi));

        // A touch on the middle of the offered plan stakes it out at once.
        realm.Live(60);
        TakeTool(plot);
        realm.Run.Step(3);
        Touch(Tool.cursorLocation.x, Tool.cursorLocation.y);
        Assert.Equal(2, Plots.Length);

        void Touch(int xi, int yi)
        {
            GameForm map = Realm.State.frmGame;
            Vector2D<int> point = Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ);
            foreach (int type in (int[])[TouchEvent.TYPE_DOWN, TouchEvent.TYPE_UP, TouchEvent.TYPE_CLICK])
                map.OnTouchCamera(type, 0,
                    new TouchEvent { type = type, x = (point.x - map.camX_) * map.scale_ / 100, y = (point.y - map.camY_) * map.scale_ / 100 });
            realm.Run.Step(3);
        }
    }

    /// <summary>Its own ground isn't in its way.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    [InlineData(-2, 3)]
    [InlineData(6, 0)]
    public void A_plot_can_be_shifted_by_a_few_cells(int dx, int dy)
    {
        using var realm = new Realm(0);
        ClearGround(realm.Town);
        MapChipData chip = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_LAND && row.facilityData.Check(FacilityData.FLAG_LAND_S));
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        (int x, int y) = (hall.xi - 9, hall.yi - 9);
        Tool.Place(chip, x, y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        Entity land = World.GetSystem<LandSystem>().SearchLand(x, y)!;
        // Two plots never share ground.
        Assert.False(Tool.CheckPlace(x, y));
        Tool.SetLandSize(chip.sizeWidth, chip.sizeHeight);
        Tool.SetMode(LandPlaceSystem.MODE_REPLACE);
        Tool.SetSrcLand(land);
        List<Vector2D<int>> target = CellUtil.GetRange(x + dx, y + dy, chip.sizeWidth, chip.sizeHeight, 2);
        Assert.True(Tool.CheckPlace(target));
        chip.AddStock(1);
        Cost price = chip.facilityData.GetCosts()[0];
        int goods = Realm.State.GetPoint(price.PointType, realm.Town), plots = chip.stock;
        (Tool.cursorLocation.x, Tool.cursorLocation.y) = (x + dx + chip.sizeWidth / 2, y + dy + chip.sizeHeight / 2);
        Tool.UpdateCellLocations();
        Assert.True(Tool.Press());
        realm.Run.Step(3);
        // To move a plot costs nothing.
        Assert.Equal(goods, Realm.State.GetPoint(price.PointType, realm.Town));
        // Who moves a plot has as many new ones left to build as before.
        Assert.Equal(plots, chip.stock);
        // The plot lies where it was put.
        Assert.Equal((x + dx, y + dy), (land.land.xi, land.land.yi));
        foreach (Vector2D<int> cell in CellUtil.GetRange(x - 4, y - 4, 18, 18, 2))
        {
            Entity ground = MapSystem.GetMapChip(World, cell, building: false)!;
            // The ground below a plot stays where it is when the plot is moved.
            Assert.Equal((cell.x, cell.y), (ground.cell.xi, ground.cell.yi));
            Assert.Equal((cell.x * World.map.stepX, cell.y * World.map.stepZ), ((int)ground.position.x, (int)ground.position.z));
            bool isPlot = target.Exists(c => (c.x, c.y) == (cell.x, cell.y));
            // Only the ground on which the plot lies now belongs to it.
            Assert.Equal(isPlot, ground.mapChip.data.category == MapChipData.CATEGORY_CONSTRUCTION_RESERVED);
            Assert.Equal(isPlot ? land : null, World.GetSystem<LandSystem>().SearchLand(cell.x, cell.y));
        }
    }

    /// <summary>After a plot is laid out, the view goes on to the next place without anybody's touch.</summary>
    [Fact]
    public void Ground_that_comes_into_view_shows_whether_a_plot_may_lie_there()
    {
        using var realm = new Realm(0);
        TakeTool(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAND)!);
        realm.Live(60);
        Realm.State.frmGame.SlideView(0, 300);
        realm.Live(2);
        Entity[] ground = [.. World.visibleEntities_.ToArray().Where(e => e is { hasMapChip: true, hasCell: true, cell.parent: null })];
        Assert.NotEmpty(ground);
        // Ground is dark where no plot may lie.
        Assert.All(ground, e => Assert.Equal(Tool.CheckPlace(e.cell.xi, e.cell.yi) ? 255 : 128, e.hasColor ? e.color.r : 0));
    }

    /// <summary>The free cells between a plot and whatever is next on one side.</summary>
    private static int Measure(LandComponent plot, int dx, int dy)
    {
        int gap = 0;
        while (gap < 20 && Enumerable.Range(0, dx == 0 ? plot.width : plot.height).All(i => Tool.CheckPlace(
            dx == 0 ? plot.xi + i : dx > 0 ? plot.xi + plot.width + gap : plot.xi - 1 - gap, dy == 0 ? plot.yi + i : dy > 0 ? plot.yi + plot.height + gap
            : plot.yi - 1 - gap))) gap++;
        return gap;
    }
}
