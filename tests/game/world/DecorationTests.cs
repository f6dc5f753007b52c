namespace tests.world;

/// <summary>A town as its player wants it: what is laid in rows, what is taken back, and what goes elsewhere.</summary>
public class DecorationTests
{
    private static World World => Realm.World;

    private static ChipPlaceSystem Tool => World.GetSystem<ChipPlaceSystem>();

    private static ConstructionSystem Sites => World.GetSystem<ConstructionSystem>();

    internal static MapChipData Find(string name) => Data.mapChipData.First(row => row?.name == name);

    /// <summary>A free row in the town, from its left end.</summary>
    internal static Vector2D<int> FindRow(Realm realm, int length, MapChipData data) =>
        CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, realm.Town.town.width, realm.Town.town.height, 2).First(cell =>
            CellUtil.GetRange(cell.x, cell.y, length, 3, 2).TrueForAll(c => ChipPlaceSystem.CheckPlace(World, c.x, c.y, 0, data)));

    private static void Take(MapChipData data)
    {
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Tool.SetMapChipData(data);
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
    }

    private static void Press(Realm realm, int x, int y)
    {
        Aim(realm, x, y);
        realm.Press(Canvas.KEY_SELECT);
    }

    /// <summary>Points at a cell, and closes whatever window would take the next key from the map.</summary>
    internal static void Aim(Realm realm, int x, int y) => Assert.True(realm.Run.Await(() =>
    {
        Realm.State.PopAllSubForms();
        MapCursor.Show(World, new(x, y), null);
        return FormManager.GetInstance().GetTopForm() == Realm.State.frmGame;
    }));

    [Fact]
    public void A_hedge_is_one_site_and_holds_up_nothing_else()
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData path, MapChipData lamp) = (Find("Hedge"), Find("Dirt Path"), Find("Street Lamp"));
        foreach (int point in new[] { Param.Grass, Param.Wood }) Realm.State.AddPoint(point, 500, realm.Town);
        Vector2D<int> start = FindRow(realm, 9, hedge);
        Take(hedge);
        (int grass, int stock) = (Realm.State.GetPoint(Param.Grass, realm.Town), hedge.stock);
        Press(realm, start.x, start.y);
        Assert.True(Realm.IsAnswered(() => Press(realm, start.x + 7, start.y)), "Nobody is pleased with the new hedge.");
        Assert.True((grass - 8, stock - 8) == (Realm.State.GetPoint(Param.Grass, realm.Town), hedge.stock), "Each piece of a row has its price.");
        // However long it is, a hedge counts as one building site.
        Assert.Equal(1, Sites.GetConstructionCount());

        // Only so many sites are open at once.
        for (int i = 1; i < ChipPlaceSystem.GetCurrentConstructMax(); i++)
        {
            Vector2D<int> place = FindRow(realm, 3, lamp);
            ChipPlaceSystem.PlaceChip(World, place.x + 1, place.y + 1, 0, lamp, [new(place.x + 1, place.y + 1)], constructStart: true, constructEnd: false);
        }
        Assert.False(ChipPlaceSystem.HasRoomForSite(World));
        // While all builders are busy a hedge that was begun can still be made longer, but no lamp is placed and no path laid.
        Press(realm, start.x + 7, start.y + 1);
        Press(realm, start.x + 7, start.y + 2);
        Assert.True(IsSite(start.x + 7, start.y + 2));
        Assert.Equal(ChipPlaceSystem.GetCurrentConstructMax(), Sites.GetConstructionCount());
        Vector2D<int> free = FindRow(realm, 3, path);
        Take(lamp);
        Press(realm, free.x, free.y);
        Assert.False(IsSite(free.x, free.y));
        LayPath();
        Assert.NotEqual(path, GetChip());
        foreach (Entity site in World.GetSubSet(ComponentType.Construction)) ConstructionSystem.CompleteConstructionImmediately(site);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        realm.Live(50);
        LayPath();
        // Once some builders are free, a path can be laid again.
        Assert.Equal(path, GetChip());

        void LayPath()
        {
            Take(path);
            for (int press = 0; press < 2; press++) Press(realm, free.x, free.y);
        }

        MapChipData GetChip() => MapSystem.GetMapChip(World, free, building: true)!.mapChip.data;
    }

    [Fact]
    public void A_square_is_paved_at_once_and_what_lies_there_is_not_paid_for_again()
    {
        using var realm = new Realm(0);
        MapChipData stones = Find("Cobbles");
        stones.AddStock(30 - stones.stock);
        Realm.State.AddPoint(Param.Iron, 100, realm.Town);
        Vector2D<int> start = FindRow(realm, 3, stones);
        int iron = Realm.State.GetPoint(Param.Iron, realm.Town);
        foreach (int side in new[] { 2, 3 })
        {
            Take(stones);
            Press(realm, start.x, start.y);
            // Where the first stone of a square lies already, the player isn't asked whether to lay just one.
            Assert.Equal(side == 2, realm.Read().Exists(text => text.Contains("Just one?")));
            Press(realm, start.x + side - 1, start.y + side - 1);
            Assert.All(CellUtil.GetRange(start.x, start.y, side, side, 2),
                cell => Assert.Equal(stones, MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data));
            // A larger square costs only the stones that it lacks.
            int paid = (iron - Realm.State.GetPoint(Param.Iron, realm.Town)) / stones.facilityData.GetFirstCost();
            Assert.Equal((side * side, 30 - side * side), (paid, stones.stock));
        }
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(realm, start.x, start.y);
        Press(realm, start.x + 2, start.y + 2);
        // A paved square is taken up with two presses, as it was laid, and for so few stones no question is asked.
        Assert.Equal(30, stones.stock);
    }

    private static bool IsSite(int x, int y) => MapSystem.GetMapChip(World, new Vector2D<int>(x, y), building: true)!.hasConstruction;

    [Fact]
    public void What_stands_in_a_row_is_left_out_of_it()
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData lamp) = (Find("Hedge"), Find("Street Lamp"));
        foreach (int point in new[] { Param.Grass, Param.Wood }) Realm.State.AddPoint(point, 500, realm.Town);
        Vector2D<int> start = FindRow(realm, 5, hedge);
        ChipPlaceSystem.PlaceChip(World, start.x + 2, start.y, 0, lamp, [new(start.x + 2, start.y)], skipConstruction: true);
        Take(hedge);
        Press(realm, start.x, start.y);
        Press(realm, start.x + 4, start.y);
        // A row that crosses something is laid on both sides of it.
        Assert.Equal([true, true, false, true, true], Enumerable.Range(0, 5).Select(i => IsSite(start.x + i, start.y)));
        foreach (Entity site in World.GetSubSet(ComponentType.Construction)) ConstructionSystem.CompleteConstructionImmediately(site);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        int stock = hedge.stock;
        Press(realm, start.x, start.y);
        Press(realm, start.x + 4, start.y);
        // Whatever is torn down in a row comes back into stock.
        Assert.Equal(stock + 4, hedge.stock);
        // Only what is of the kind that was touched first is torn down: the lamp between the hedges stays.
        Assert.Equal(lamp, MapSystem.GetMapChip(World, start.x + 2, start.y, building: true)!.mapChip.data);
    }

    [Fact]
    public void A_row_that_was_begun_is_put_away_before_the_tool()
    {
        using var realm = new Realm(0);
        MapChipData path = Find("Dirt Path");
        Vector2D<int> start = FindRow(realm, 4, path);
        Take(path);
        Press(realm, start.x, start.y);
        Aim(realm, start.x + 3, start.y);
        realm.Run.Step();
        // A row reaches from where it was begun to where the player points.
        Assert.Equal(4, Tool.GetRange().Count);
        realm.Press(Canvas.KEY_SOFT3);
        // Whoever goes back puts the row away first, and then the tool.
        Assert.True(Tool.enabled);
        Assert.Single(Tool.GetRange());
        realm.Press(Canvas.KEY_SOFT3);
        Assert.False(Tool.enabled);

        Take(path);
        Press(realm, start.x, start.y);
        realm.Press(Canvas.KEY_SOFT2);
        // One button puts the tool away at once, also while a row is begun.
        Assert.False(Tool.enabled);
        // Who closes the tool before a row is built hears that it isn't.
        Assert.NotNull(World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));
    }

    [Fact]
    public void What_is_taken_back_before_anybody_builds_it_costs_nothing()
    {
        using var realm = new Realm(0);
        MapChipData lamp = Find("Street Lamp");
        Cost price = lamp.facilityData.GetCosts()[0];
        Realm.State.AddPoint(price.PointType, 50, realm.Town);
        Vector2D<int> place = FindRow(realm, 2, lamp);
        int before = GetPoints();
        foreach (bool isBegun in new[] { false, true })
        {
            Take(lamp);
            Press(realm, place.x, place.y);
            // What is placed is a building site at first.
            Assert.True(IsSite(place.x, place.y));
            // What is planned is paid for at once.
            Assert.Equal(before - price.Value, GetPoints());
            if (isBegun) MapSystem.GetMapChip(World, place, building: true)!.construction.passingFrame = 1;
            Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
            Press(realm, place.x, place.y);
            // Any site can be taken back.
            Assert.False(IsSite(place.x, place.y));
            // Whoever takes back a building site gets its price back, but only if nobody has worked on the site yet.
            Assert.Equal(isBegun ? before - price.Value : before, GetPoints());
            // The place is free again.
            Assert.True(ChipPlaceSystem.CheckPlace(World, place.x, place.y, 0, lamp));
        }

        int GetPoints() => Realm.State.GetPoint(price.PointType, realm.Town);
    }

    [Fact]
    public void What_is_built_is_no_longer_in_stock()
    {
        using var realm = new Realm(0);
        MapChipData log = Find("Bug Log");
        log.AddStock(2);
        foreach (Cost cost in log.facilityData.GetCosts()) Realm.State.AddPoint(cost.PointType, cost.Value, realm.Town);
        (int before, Vector2D<int> place) = (log.stock, FindRow(realm, 4, log));
        Take(log);
        Press(realm, place.x, place.y);
        // First there's a building site, and one less in stock.
        Assert.Equal((true, before - 1), (IsSite(place.x, place.y), log.stock));
    }

    /// <summary>The tool goes on by itself to the next free place.</summary>
    [Fact]
    public void A_plan_can_be_turned_and_a_press_too_many_builds_no_second_one()
    {
        using var realm = new Realm(0);
        MapChipData tower = Find("Clock Tower");
        tower.AddStock(3);
        foreach (Cost cost in tower.facilityData.GetCosts()) Param.SetValue(realm.Town, cost.PointType, 3 * cost.Value, force: true);
        int stock = tower.stock;
        Take(tower);
        Vector2D<int> place = Tool.GetRange()[0];
        Aim(realm, place.x, place.y);
        int dir = Tool.HeldDir;
        realm.Press(Canvas.KEY_USER1);
        Assert.NotEqual(dir, Tool.HeldDir);
        dir = Tool.HeldDir;
        for (int press = 0; press < 2; press++) realm.Press(Canvas.KEY_SELECT);
        // A hasty second press builds no second tower, and the first one looks the way it was turned.
        Assert.Equal((stock - 1, dir), (tower.stock, MapSystem.GetMapChip(World, place, building: true)!.construction.dir));
        // The next tower is offered turned as the last one was.
        Assert.Equal(dir, Tool.HeldDir);
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_SELECT);
        // The plan has moved on to the next free place: a press after a while builds one there.
        Assert.Equal(stock - 2, tower.stock);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, place, building: true));
        // Once its builders have finished, a tower stands where it was planned.
        Assert.True(realm.Live(() => MapSystem.GetMapChip(World, place, building: true)!.mapChip.data == tower, 100));
        Assert.True(MapSystem.GetMapChip(World, place, building: true)!.direction.dir == dir, "Once it's finished, the tower stands another way.");
    }

    [Fact]
    public void A_press_that_builds_nothing_takes_neither_plan_nor_price()
    {
        using var realm = new Realm(0);
        MapChipData log = Find("Bug Log");
        Cost price = log.facilityData.GetCosts()[0];
        Vector2D<int> free = FindRow(realm, 4, log);
        CellComponent hall = realm.Town.town.townhall.cell;
        log.AddStock(1);
        Realm.State.AddPoint(price.PointType, price.Value, realm.Town);
        // Nothing is built where the hall stands.
        Try(hall.xi, hall.yi);
        int stock = log.stock;
        log.facilityData.SubStock(stock);
        // Nothing is built without a plan in stock.
        Try(free.x, free.y);
        // Whoever has no plan left in stock hears so.
        Assert.NotNull(Realm.Top);
        log.AddStock(stock);
        Realm.State.AddPoint(price.PointType, -GetPoints(), realm.Town);
        // Nothing is built that the town can't pay for.
        Try(free.x, free.y);
        // Who has plan and price builds it.
        Realm.State.AddPoint(price.PointType, price.Value, realm.Town);
        Press(realm, free.x, free.y);
        Assert.Equal((true, stock - 1, 0), (IsSite(free.x, free.y), log.stock, GetPoints()));

        void Try(int x, int y)
        {
            Take(log);
            (int plans, int points) = (log.stock, GetPoints());
            Press(realm, x, y);
            Assert.Equal((0, plans, points), (Sites.GetConstructionCount(), log.stock, GetPoints()));
        }

        int GetPoints() => Realm.State.GetPoint(price.PointType, realm.Town);
    }

    [Fact]
    public void A_town_has_only_as_many_stores_of_a_kind_as_its_rank_allows()
    {
        using var realm = new Realm(0);
        MapChipData store = Find("Wood Store");
        int most = Data.rankData[1].maxWarehouseNums[Param.Wood];
        Vector2D<int> start = FindRow(realm, most + 3, store);
        Take(store);
        // A row that would be one too long, then those that are allowed, then one more.
        foreach ((int from, int to, int count) in new[] { (0, most, 0), (0, most - 1, most), (most + 1, most + 1, most) })
        {
            Realm.State.AddPoint(Param.Wood, 50, realm.Town);
            Press(realm, start.x + from, start.y);
            Press(realm, start.x + to, start.y);
            Assert.Equal(count, Enumerable.Range(0, most + 3).Count(i => IsSite(start.x + i, start.y)));
            Assert.True((count == most && from == 0) == (Realm.Top == null), "Nobody says that the town has enough of them.");
            if (count == 0) Take(store);
        }
        // Who has as many stores as the rank allows can't begin another row.
        Aim(realm, start.x + most + 2, start.y);
        realm.Run.Step();
        Assert.Single(Tool.GetRange());
    }

    [Fact]
    public void A_hall_from_the_stock_founds_one_town()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        MapChipData hall = realm.Town.town.townhall.mapChip.data;
        hall.AddStock(2);
        int stock = hall.stock;
        Take(hall);
        Vector2D<int> place = Tool.GetRange().MinBy(cell => cell.x + cell.y)!, corner = new(place.x - 1, place.y - 1);
        // The fence of a hall needs firm ground, too.
        MapSystem.ChangeMapChip(World.map, corner.x, corner.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        Found();
        Assert.Equal((1, stock), (World.GetSystem<TownSystem>().townsCount, hall.stock));
        MapSystem.ChangeMapChip(World.map, corner.x, corner.y, DataCache.groundData[0].id);
        Press(realm, place.x, place.y);
        // The first press only asks whether the town shall be there.
        Assert.True(World.GetSystem<TownSystem>().townsCount == 1, "A town is founded before its place is confirmed.");
        Assert.True(realm.Read().Contains("Is this place all right?"), "Nobody asks whether the town shall be there.");
        // Whoever puts the hall away has said no.
        Take(hall);
        Press(realm, place.x, place.y);
        Assert.Equal(1, World.GetSystem<TownSystem>().townsCount);
        // Whoever goes back keeps the hall at hand.
        realm.Press(Canvas.KEY_SOFT3);
        Assert.DoesNotContain("Is this place all right?", realm.Read());
        Assert.True(Tool.enabled);
        // Two presses found a town, which takes the hall.
        for (int press = 0; press < 2; press++) Press(realm, place.x, place.y);
        Assert.Equal((2, stock - 1), (World.GetSystem<TownSystem>().townsCount, hall.stock));
        // Nobody founds another town by a press too many.
        Assert.False(Tool.enabled);

        void Found()
        {
            for (int press = 0; press < 2; press++) Press(realm, place.x, place.y);
        }
    }

    [Fact]
    public void A_new_path_gives_back_the_stones_below_it_and_new_land_is_dry()
    {
        using var realm = new Realm(0);
        (MapChipData stones, MapChipData path, MapChipData land) = (Find("Cobbles"), Find("Dirt Path"), Find("Reclaim"));
        Vector2D<int> place = FindRow(realm, 2, stones);
        int stock = stones.stock;
        foreach (MapChipData road in new[] { stones, path })
            Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, road, [place], constructStart: true, constructEnd: false));
        // The path that was there comes back into stock when another one is laid over it.
        Assert.Equal(stock + 1, stones.stock);

        MapSystem.ChangeMapChip(World.map, place.x, place.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        Take(land);
        Press(realm, place.x, place.y);
        foreach (Entity site in World.GetSubSet(ComponentType.Construction)) ConstructionSystem.CompleteConstructionImmediately(site);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        realm.Live(50);
        Assert.Equal(MapChipData.CATEGORY_GROUND, MapSystem.GetMapChip(World, place, building: true)!.mapChip.data.category);
    }

    [Fact]
    public void A_jetty_belongs_into_the_water_and_a_lamp_does_not()
    {
        using var realm = new Realm(0);
        MapChipData jetty = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BRIDGE } && row.Check(MapChipData.FLAG_WATER_ONLY)),
            lamp = Find("Street Lamp");
        Vector2D<int> place = FindRow(realm, 1, lamp);
        Assert.Equal((false, true), (Fits(jetty), Fits(lamp)));
        MapSystem.ChangeMapChip(World.map, place.x, place.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        Assert.Equal((true, false), (Fits(jetty), Fits(lamp)));

        bool Fits(MapChipData thing) => ChipPlaceSystem.CheckPlace(World, place.x, place.y, 0, thing);
    }

    [Fact]
    public void Bugs_keep_the_grass_in_which_they_live()
    {
        using var realm = new Realm(0);
        MapChipData bugs = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_INSECT_SPOT),
            grass = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!;
        Vector2D<int> place = FindRow(realm, 1, bugs);
        MapSystem.ChangeMapChip(World.map, place.x, place.y, grass.id);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, bugs, [place], constructStart: true, constructEnd: false));
        ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, place, building: true));
        Assert.True(realm.Live(() => MapSystem.GetMapChip(World, place, building: true)!.mapChip.data == bugs, 200));
        Assert.Same(grass, MapSystem.GetMapChip(World, place, building: false)!.mapChip.data);

        MapChipData lamp = Find("Street Lamp");
        place = FindRow(realm, 1, lamp);
        MapSystem.ChangeMapChip(World.map, place.x, place.y, grass.id);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, lamp, [place], skipConstruction: true));
        // Most buildings, such as a lamp, stand on bare ground, whatever grew there.
        Assert.Equal(MapChipData.CATEGORY_GROUND, MapSystem.GetMapChip(World, place, building: false)!.mapChip.data.category);
    }

    [Fact]
    public void No_tree_grows_through_a_bug_log()
    {
        using var realm = new Realm(0);
        MapChipData log = Find("Bug Log");
        Vector2D<int> place = FindRow(realm, 4, log);
        Entity ground = MapSystem.GetMapChip(World, place, building: false)!;
        int old = ground.mapChip.dataId, grass = Find("Grass").id;
        MapSystem.ChangeMapChip(World.map, place.x, place.y, grass);
        World.Send<object[]>(EventType.ChangeMapChip, [ground, old, grass]);
        Assert.True(HasRoomForTree(), "No tree grows on grass.");
        List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, log.sizeWidth, log.sizeHeight, 2);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, log, cells, skipConstruction: true));
        // Where a bug log lies in the grass no tree comes up.
        Assert.False(HasRoomForTree());

        bool HasRoomForTree() => World.GetSystem<GrowSystem>().territoryEmptyChipList.Any(land => land.Contains(ground));
    }

    [Fact]
    public void Each_piece_of_a_hedge_that_goes_is_back_in_stock()
    {
        using var realm = new Realm(0);
        MapChipData hedge = Find("Hedge");
        Vector2D<int> start = FindRow(realm, 3, hedge);
        List<Vector2D<int>> row = CellUtil.GetRange(start.x, start.y, 3, 1, 2);
        hedge.facilityData.SubStock(9);
        int stock = hedge.stock;
        foreach (Vector2D<int> cell in row) ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, hedge, [cell], skipConstruction: true);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(realm, start.x, start.y);
        // Whoever takes the first press back keeps the tool.
        realm.Press(Canvas.KEY_SOFT3);
        Assert.Contains("What shall go?", realm.Read());
        // Two presses take a whole row down, back into stock.
        Press(realm, start.x, start.y);
        Press(realm, start.x + 2, start.y);
        Assert.Equal(stock + 3, hedge.stock);
        // After a row was taken down the tool asks anew what shall go.
        Aim(realm, start.x + 1, start.y);
        realm.Run.Step(2);
        Assert.Contains("What shall go?", realm.Read());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_would_demolish_a_house_or_an_empty_plot_hears_how_it_is_cleared(bool isHouse)
    {
        using var realm = new Realm(1);
        LandComponent plot = (isHouse ? LandTests.BuildHouse(realm, realm.People[0]) : LandTests.StakeOut(realm)).land;
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Aim(realm, plot.xi + 3, plot.yi + 3);
        realm.Run.Step(2);
        Assert.Contains(realm.Read(), text => text.Contains("To clear a whole plot"));
    }

    [Fact]
    public void A_whistle_that_stands_comes_back_for_glints()
    {
        using var realm = new Realm(0);
        MapChipData whistle = Find("Dozer Whistle");
        Vector2D<int> place = FindRow(realm, 2, whistle);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, whistle, [place], skipConstruction: true));
        (int stock, int glints) = (whistle.stock, Realm.State.GetCoin());
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(realm, place.x, place.y);
        // Whoever goes back from the question keeps the whistle where it is, and pays nothing.
        Assert.IsType<MessageDialog>(Realm.Top);
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Equal((whistle, stock, glints), (MapSystem.GetMapChip(World, place.x, place.y, building: true)?.mapChip.data, whistle.stock,
            Realm.State.GetCoin()));
        Press(realm, place.x, place.y);
        for (int i = 0; i < 10 && whistle.stock == stock; i++)
        {
            if (Realm.Top is MessageDialog question) question.select_ = SubForm.Yes;
            realm.Press(Canvas.KEY_SELECT);
        }
        // For 50 glints a whistle that stands comes back into stock.
        Assert.Equal((stock + 1, glints - 50), (whistle.stock, Realm.State.GetCoin()));
    }

    [Fact]
    public void What_is_taken_back_leaves_the_grass_and_asks_for_no_glints()
    {
        using var realm = new Realm(0);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        foreach (string name in new[] { "Bug Log", "Dozer Whistle" })
        {
            MapChipData chip = Find(name), grass = Find("Grass");
            Vector2D<int> place = FindRow(realm, 4, chip);
            List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, chip.sizeWidth, chip.sizeHeight, 2);
            foreach (Vector2D<int> cell in cells) MapSystem.ChangeMapChip(World.map, cell.x, cell.y, grass.id);
            (int stock, int glints) = (chip.stock, Realm.State.GetCoin());
            Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, chip, cells, constructStart: true, constructEnd: false));
            Press(realm, place.x, place.y);
            Assert.Null(Realm.Top);
            Assert.False(IsSite(place.x, place.y));
            // What is taken back is in stock again, and costs no glints.
            Assert.Equal((stock + 1, glints), (chip.stock, Realm.State.GetCoin()));
            // The ground of what was taken back is as green as before.
            if (name == "Bug Log") Assert.All(cells, cell => Assert.Equal(grass, MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data));
        }
    }

    [Fact]
    public void A_plan_that_is_taken_back_returns_all_it_cost_even_to_full_stores()
    {
        using var realm = new Realm(0);
        MapChipData chip = Find("Bug Log");
        Vector2D<int> place = FindRow(realm, 4, chip);
        List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, chip.sizeWidth, chip.sizeHeight, 2);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, chip, cells, constructStart: true, constructEnd: false));
        for (int material = Param.Grass; material <= Param.MagicStone; material++) Realm.State.AddPoint(material, 100000, realm.Town);
        Realm.State.delayEvents_.Clear();
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(realm, place.x, place.y);
        // What comes back from a plan and finds no room in the stores waits outside.
        Assert.Equal(chip.facilityData.GetCosts(1).Select(cost => (cost.PointType, cost.Value)),
            Realm.State.delayEvents_.Select(waiting => (waiting.script![^1][1], waiting.script[^1][2])));
        Assert.NotEmpty(Realm.State.delayEvents_);
    }

    /// <summary>A hedge is higher than its cell is deep.</summary>
    [Fact]
    public void Demolishing_takes_the_hedge_that_is_clicked_and_not_what_it_hides()
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData lamp) = (Find("Hedge"), Find("Street Lamp"));
        Vector2D<int> place = FindRow(realm, 3, hedge);
        Vector2D<int> front = new(place.x + 1, place.y + 1);
        ChipPlaceSystem.PlaceChip(World, front.x, front.y, 0, hedge, [front], skipConstruction: true);
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, lamp, [place], skipConstruction: true);
        realm.Live(100);
        GameForm map = Realm.State.frmGame;
        map.ChangeState(GameForm.STATE_DESTRUCT);
        Vector2D<int> foot = Coordinate.CellLocationToIsometric(front.x, front.y, World.map.stepX, World.map.stepZ);
        map.SetCursor(foot.x, foot.y + 40);
        int top = Enumerable.Range(World.map.stepZ / 2 + 1, 20).First(above => MapSystem.FindWallSeenAt(World, foot.x, foot.y - above) != null);
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((foot.x - map.camX_) * dot, (foot.y - top - map.camY_) * dot);
        Assert.Equal((front.x, front.y), (MapCursor.GetCell(World).x, MapCursor.GetCell(World).y));
    }

    /// <summary>A building that stands is asked about: what it cost would be lost.</summary>
    [Fact]
    public void Nobody_is_asked_about_a_building_that_is_only_planned()
    {
        using var realm = new Realm(0);
        MapChipData shed = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAB)!;
        Vector2D<int> place = FindRow(realm, 3, shed);
        List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, shed.sizeWidth, shed.sizeHeight, 2);
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, shed, cells, constructStart: true, constructEnd: false);
        Assert.True(IsSite(place.x, place.y));
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        Press(realm, place.x, place.y);
        Assert.False(IsSite(place.x, place.y));
    }

    /// <summary>Whoever places a gate sees it beforehand as it will stand: across its hedge.</summary>
    [Theory]
    [InlineData(1, 0, Direction.DOWN)]
    [InlineData(0, 1, Direction.RIGHT)]
    public void A_gate_looks_across_its_hedge(int dx, int dy, int facing)
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData gate) = (Find("Hedge"), Find("Gate"));
        Vector2D<int> start = FindRow(realm, 5, hedge), middle = new(start.x + 1, start.y + 1);
        for (int i = -1; i <= 1; i++)
        {
            Vector2D<int> cell = new(middle.x + i * dx, middle.y + i * dy);
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, hedge, [cell], skipConstruction: true);
        }
        int dir = Array.Find(Direction.DIRECTIONS, dir => ChipPlaceSystem.CheckPlace(World, middle.x, middle.y, dir, gate));
        // A gate goes into a hedge or wall, but not at its end.
        Assert.DoesNotContain(Direction.DIRECTIONS, dir => ChipPlaceSystem.CheckPlace(World, middle.x + dx, middle.y + dy, dir, gate));
        // Whoever places a gate sees beforehand how it will stand.
        var (_, shown, _) = Assert.Single(World.GetSystem<WallPlaceSystem>().GetGateDoors(middle.x, middle.y, dir));
        Assert.Equal(facing, shown);

        Assert.True(ChipPlaceSystem.PlaceChip(World, middle.x, middle.y, dir, gate, [middle], skipConstruction: true));
        Entity door = Assert.Single(MapSystem.GetMapChip(World, middle, building: true)!.cell.children, child => child.hasSeb);
        // A gate that was built faces the same way as its plan did.
        Assert.Equal(ResWall.Doors + facing, door.seb.id);
    }

    /// <summary>Whichever half is touched.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void A_double_gate_is_taken_down_as_one(int touched)
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData gate) = (Find("Hedge"), Find("Gate"));
        Vector2D<int> start = FindRow(realm, 6, hedge);
        for (int i = 0; i < 6; i++)
        {
            Vector2D<int> cell = new(start.x + i, start.y);
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, hedge, [cell], skipConstruction: true);
        }
        for (int i = 2; i < 4; i++)
        {
            Vector2D<int> cell = new(start.x + i, start.y);
            int dir = Array.Find(Direction.DIRECTIONS, dir => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, gate));
            Assert.True(ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, dir, gate, [cell], skipConstruction: true));
        }
        InfoSystem info = World.GetSystem<InfoSystem>();
        game.popupBar.PopupBar bar = info.CreateFacilityInfo(MapSystem.GetMapChip(World, new Vector2D<int>(start.x + touched, start.y), building: true)!);
        info.AddPopupBar(bar);
        Realm.Touch(GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | bar.id);
        realm.Run.Step(3);
        realm.Agree();
        MapChipData[] row = [.. Enumerable.Range(0, 6).Select(i =>
            MapSystem.GetMapChip(World, new Vector2D<int>(start.x + i, start.y), building: true)!.mapChip.data)];
        // The button on the bar of a double gate takes down both halves.
        Assert.Equal((4, 0), (row.Count(chip => chip == hedge), row.Count(chip => chip == gate)));
    }

    [Fact]
    public void Stores_and_fields_go_elsewhere_with_all_that_is_theirs()
    {
        using var realm = new Realm(1);
        Vector2D<int> start = FindRow(realm, 5, Find("Wood Store"));
        Entity store = Lay("Wood Store", 0), field = Lay("Bread Field", 1), lamp = Lay("Street Lamp", 2);
        WarehouseSystem stores = World.GetSystem<WarehouseSystem>();
        int before = stores.TotalStockInWarehouse(realm.Town, Param.Wood);
        WarehouseSystem.AddMaterialToWarehouse(World, store, Param.Wood, 7);
        if (!field.hasGatherable) field.AddGatherable(null, GatherableComponent.LifeFrames, null);
        FarmingSystem.AttachWorker(field, realm.People[0]);
        Assert.True(field.gatherable.isBusy);

        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        Move(0, 4);
        Check((store, 4), (field, 1), (lamp, 2));
        // Where a building stood that was moved, there's room again.
        Assert.True(ChipPlaceSystem.CheckPlace(World, start.x, start.y, 0, store.mapChip.data));
        Move(4, 1);
        Check((store, 1), (field, 4), (lamp, 2));
        // A field that is moved waits for new hands.
        Assert.True(field.gatherable.isFree);
        Move(1, 2);
        Check((store, 2), (field, 4), (lamp, 1));
        // What lies in a store goes along, and nothing of it is lost.
        Assert.Equal(before + 7, stores.TotalStockInWarehouse(realm.Town, Param.Wood));
        // A store that was moved isn't joined to any other.
        Assert.Same(store, Assert.Single(World.GetSystem<BlockSystem>().SearchBlockContains(store)!.block.entities));

        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Realm.State.SaveGame(auto: false, immediate: true);
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // In the next game each building still stands where it was moved to, and the store has what it had.
        Assert.Equal(["Street Lamp", "Wood Store", "Bread Field"], new[] { 1, 2, 4 }.Select(i => GetChip(i).mapChip.data.name));
        Assert.Equal(7, Param.GetValue(GetChip(2), Param.Wood));

        Entity GetChip(int i) => MapSystem.GetMapChip(World, new Vector2D<int>(start.x + i, start.y), building: true)!;

        Entity Lay(string name, int i)
        {
            Assert.True(ChipPlaceSystem.PlaceChip(World, start.x + i, start.y, 0, Find(name), [new(start.x + i, start.y)], skipConstruction: true));
            return GetChip(i);
        }

        void Move(int from, int to)
        {
            Press(realm, start.x + from, start.y);
            Press(realm, start.x + to, start.y);
        }

        void Check(params (Entity Chip, int Place)[] chips)
        {
            foreach ((Entity chip, int place) in chips)
            {
                // Each building stands where it was put, or in the place of the one with which it changed, and belongs to its town as before.
                Assert.Same(chip, GetChip(place));
                Assert.Equal((start.x + place, start.y), (chip.cell.xi, chip.cell.yi));
                Assert.Same(realm.Town, chip.facility.belongTown);
            }
        }
    }

    [Fact]
    public void A_carter_finds_a_park_that_stands_elsewhere()
    {
        using var realm = new Realm(1);
        MapChipData data = Find("Cart Park");
        Entity park = realm.Build(data), carter = realm.People[0];
        AISystem.HireCarter(park, carter, realm.Town, Param.Wood, 0);
        Vector2D<int> free = FindRow(realm, 3, data);
        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        Press(realm, park.cell.xi, park.cell.yi);
        Press(realm, free.x, free.y);
        Assert.Equal((free.x, free.y), (park.cell.xi, park.cell.yi));
        Assert.Equal((free.x, free.y), (carter.human.assignedXi, carter.human.assignedYi));
    }

    [Fact]
    public void A_tower_that_changes_places_with_a_store_is_turned_with_its_clock()
    {
        using var realm = new Realm(0);
        (MapChipData store, MapChipData tower) = (Find("Wood Store"), Find("Clock Tower"));
        Vector2D<int> start = FindRow(realm, 3, store), other = new(start.x + 1, start.y);
        Assert.True(ChipPlaceSystem.PlaceChip(World, start.x, start.y, 0, store, [start], skipConstruction: true));
        Assert.True(ChipPlaceSystem.PlaceChip(World, other.x, other.y, Direction.RIGHT, tower, [other], skipConstruction: true));
        Entity[] parts = GetParts(other);
        // A clock tower has its clock on top.
        Assert.Equal(2, parts.Length);
        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        (int glints, int goods) = (Realm.State.GetCoin(), CountGoods());
        Press(realm, other.x, other.y);
        realm.Press(Canvas.KEY_USER1);
        Press(realm, start.x, start.y);
        // The tower stands in the store's place now, with its clock, and both look where the player has turned them.
        Assert.Equal(parts, GetParts(start));
        Assert.All(parts, part => Assert.Equal(Direction.UP, part.seb.layer));
        // To put a building elsewhere costs nothing.
        Assert.Equal((glints, goods), (Realm.State.GetCoin(), CountGoods()));
        DestructSystem.DestructChip(World, start.x, start.y, [start]);
        // Both storeys of the tower come down together.
        Assert.Empty(GetParts(start));

        int CountGoods() => Enumerable.Range(Param.Grass, Param.MagicStone - Param.Grass + 1).Sum(id => Realm.State.GetPoint(id, realm.Town));

        static Entity[] GetParts(Vector2D<int> cell) =>
            [.. MapSystem.GetMapChip(World, cell, building: false)!.cell.children.Where(child => child is { isDestroyed: false, hasMapChip: true })];
    }

    /// <summary>A lane beside a house is where paths and lamps belong.</summary>
    [Theory]
    [InlineData("Dirt Path")]
    [InlineData("Street Lamp")]
    [InlineData("Hedge")]
    public void Who_decorates_stays_where_they_look(string name)
    {
        using var realm = new Realm(0);
        MapChipData data = Find(name);
        Realm.State.AddPoint(Param.Wood, 50, realm.Town);
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        MapCursor.ShowInMiddle(World, new Plot(hall.xi + hall.width + 2, hall.yi + hall.height + 2, 1, 1));
        (int x, int y) = (Realm.State.frmGame.camX_, Realm.State.frmGame.camY_);
        Vector2D<int> looked = MapCursor.GetCell(World);
        Take(data);
        Assert.Equal((x, y), (Realm.State.frmGame.camX_, Realm.State.frmGame.camY_));
        // The tool begins close to where the player looks.
        Assert.InRange(CellUtil.MeasureManhattanDistance(looked.x, looked.y, Tool.GetRange()[0].x, Tool.GetRange()[0].y), 0, 4);
    }
}
