/*
 * Drives the game through its own input and screen to check the tools for building, moving,
 * demolishing and laying out plots. A test opens a Realm, sets stock and material, takes a tool in
 * hand through Take or TakeSome, aims the cursor, steps some frames and then reads texts, marks,
 * figures or world state. Since the realm, its world and the form's state are shared through
 * static members of Realm, each test opens its own realm and disposes of it. What is on the screen
 * follows only after frames have run, so steps between an action and its check matter. A second
 * group of tests leaves the screen aside and asks the placing rules or the path search directly.
 */
namespace tests.world;

/// <summary>What somebody sees and hears who holds a plan.</summary>
public class ToolTests
{
    /// <summary>
    /// Looked up anew at each use and never kept, so after a saved game has been loaded the same
    /// name reaches the world that Realm holds by then.
    /// </summary>
    private static World World => Realm.World;

    private static ChipPlaceSystem Tool => World.GetSystem<ChipPlaceSystem>();

    /// <summary>
    /// Rows of the table may be null, hence the null check. A name that no row has makes First
    /// throw, so a renamed building stops the test here and not at some later assertion.
    /// </summary>
    private static MapChipData Find(string name) => Data.mapChipData.First(row => row?.name == name);

    /// <summary>Opens the tool, once nobody talks any more.</summary>
    private static void Take(Realm realm, MapChipData plan, int state = GameForm.STATE_BUILD)
    {
        // Talk and open forms go first, because the tool is to be the form that gets the keys. The
        // state passes through STATE_MAIN even when a tool is in hand already, so that the next
        // tool is taken up afresh instead of keeping what the last one had.
        GrownRealm.LetNobodyTalk();
        Realm.State.PopAllSubForms();
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        // Only the building tool is given the plan, and before the state changes. For
        // STATE_DESTRUCT, STATE_REPLACE and STATE_LAND_PLACE the plan that a caller passes has no
        // effect; plots get theirs from LandPlaceSystem.
        if (state == GameForm.STATE_BUILD) Tool.SetMapChipData(plan);
        Realm.State.frmGame.ChangeState(state);
        realm.Run.Step(GameRun.Look);
    }

    /// <summary>The same with so many more in stock, and what they cost.</summary>
    private static MapChipData TakeSome(Realm realm, string name, int count)
    {
        // The count is added to what is in stock, while Afford sets the material to exactly that
        // many times the price. A test that needs an exact stock therefore sets it itself and
        // calls Take.
        MapChipData plan = Find(name);
        plan.AddStock(count);
        Afford(realm, plan, count);
        Take(realm, plan);
        return plan;
    }

    /// <summary>
    /// Looks for the words within one drawn text at a time. A sentence that is drawn in two pieces
    /// is only found by words that stand together in one of them.
    /// </summary>
    private static bool Says(Realm realm, string words) => realm.Read().Exists(text => text.Contains(words));

    /// <summary>
    /// Clicks the middle of a drawn word. The view is first moved to the plan, as the word has to
    /// be on the screen. The predicate given to ReadWhere is used for its side effect: it stores
    /// the place of each text that equals the word, and the list that comes back is dropped. A word
    /// that isn't drawn leaves the rectangle as it was created.
    /// </summary>
    private static void ClickWord(Realm realm, string word)
    {
        realm.LookAt(Tool.GetRange()[0].x, Tool.GetRange()[0].y);
        lumet.tarn.graphics.RectangleF place = new();
        realm.ReadWhere(drawn => drawn.Text == word && (place = drawn.Place) != null);
        realm.Run.Click((place.left + place.right) / 2, (place.top + place.bottom) / 2);
    }

    /// <summary>
    /// Sets, and doesn't add: a price of 3 with 40 times leaves exactly 120 of that material,
    /// whatever was there before. With 0 times the town has nothing of what the plan costs, which
    /// is how a test makes it too poor.
    /// </summary>
    private static void Afford(Realm realm, MapChipData plan, int times)
    {
        foreach (Cost cost in plan.facilityData.GetCosts()) Param.SetValue(realm.Town, cost.PointType, times * cost.Value, force: true);
    }

    /// <summary>
    /// Gives the first cell of the town around which a square of 2 * reach + 1 cells each way would
    /// take the plan at every cell: reach 0 checks the cell alone, reach 4 checks 9 by 9. Tests ask
    /// for a reach when they'll put more things around it. Without such a place First throws.
    /// </summary>
    private static Vector2D<int> FindPlace(Realm realm, MapChipData plan, int reach = 0) =>
        CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, realm.Town.town.width, realm.Town.town.height, 2).First(cell =>
            CellUtil.GetRange(cell.x - reach, cell.y - reach, 2 * reach + 1, 2 * reach + 1, 2)
                .TrueForAll(c => ChipPlaceSystem.CheckPlace(World, c.x, c.y, 0, plan)));

    [Fact]
    public void Huts_for_outings_and_signposts_say_when_no_gate_is_near()
    {
        using var realm = new Realm(0);
        (int Category, string Warning)[] plans = [(MapChipData.CATEGORY_EXPEDITION_HUT, "<co=ff0000>近くに防壁玄関がありません</co>"),
            (MapChipData.CATEGORY_SIGNBOARD, "<co=ff0000>近くに看板がありません</co>")];
        // Warns reads this variable when it's called, so the same checks run first around the hall
        // and then, once the variable holds the gate's cell, around the gate.
        CellComponent middle = realm.Town.town.townhall.cell;
        // Far from any gate, huts for outings and signposts say that they'd be of no use.
        Assert.Equal([true, true], plans.Select(plan => Warns(plan.Category, plan.Warning)));
        // Beside a gate neither hut nor signpost warns of anything.
        middle = realm.Build("Gate").cell;
        Assert.Equal([false, false], plans.Select(plan => Warns(plan.Category, plan.Warning)));

        // Takes the plan, puts the cursor on the nearest place where all its cells fit, and reads
        // whether the warning is drawn. The search covers 9 cells each way from the middle, 19 by
        // 19, and sorts by Manhattan distance, so that beside the gate the plan really is close to
        // it.
        bool Warns(int category, string warning)
        {
            MapChipData plan = MapChipData.FirstDataCategoryOf(category)!;
            TakeSome(realm, plan.name, 1);
            Vector2D<int> place = CellUtil.GetRange(middle.xi - 9, middle.yi - 9, 19, 19, 2).Where(cell => CellUtil.GetRange(cell.x, cell.y,
                plan.sizeWidth, plan.sizeHeight, 2).TrueForAll(c => ChipPlaceSystem.CheckPlace(World, c.x, c.y, 0, plan)))
                .OrderBy(cell => CellUtil.MeasureManhattanDistance(cell.x, cell.y, middle.xi, middle.yi)).First();
            MapCursor.Show(World, place, null);
            realm.Run.Step(5);
            // The screen holds the words without their colour tag, so the tag is cut off:
            // "<co=ff0000>words</co>" split at '>' gives "words</co" as its second piece, and
            // split at '<' that leaves "words".
            return Says(realm, Language.LT(warning).Split('>')[1].Split('<')[0]);
        }
    }

    [Fact]
    public void A_plan_shows_its_price_and_how_many_sites_are_open()
    {
        using var realm = new Realm(0);
        // Nine are more than the four sites that can be open. Five are left in stock and paid for
        // when the fifth is tried, so it's the builders that refuse it, and not an empty stock or
        // missing material.
        MapChipData tower = TakeSome(realm, "Clock Tower", 9);
        int most = ChipPlaceSystem.GetCurrentConstructMax();
        // Without a curio four things can be built at once.
        Assert.Equal(4, most);
        List<string> screen = realm.Read();
        Assert.Contains(tower.facilityData.GetFirstCost().ToString(), screen);
        Assert.Contains($"0/{most}", screen);
        // Each round opens one site and expects the counter to follow, from 1/4 to 4/4. The first
        // three are built with the key and the last one by a click on the word.
        for (int open = 1; open <= most; open++)
        {
            realm.Run.Step(20);
            // The word below the tick builds as the tick does.
            if (open < most) realm.Press(Canvas.KEY_SELECT);
            else ClickWord(realm, "Build");
            Assert.Contains($"{open}/{most}", realm.Read());
        }
        Take(realm, tower);
        Assert.True(realm.ReadRed().Contains($"{most}/{most}"), "The number of sites isn't red.");
        Assert.True(Says(realm, "builders are busy"), "The tool keeps silent about busy builders.");
        Assert.True(Realm.IsAnswered(() => realm.Press(Canvas.KEY_SELECT)), "Whoever tries it all the same hears nothing.");
        // The counter still stands at its maximum after the extra try, so the answer that was
        // heard was a refusal and no fifth site was opened.
        Assert.True(realm.Read().Contains($"{most}/{most}"), "There are more sites than the builders can take on.");
    }

    [Fact]
    public void As_long_as_a_tool_is_in_hand_the_realm_waits()
    {
        using Realm realm = new Realm(1).Calm();
        Entity walker = realm.People[0];
        LandPlaceSystem plots = World.GetSystem<LandPlaceSystem>();
        MapChipData plot = GuideSteps.FindPlot()!;
        // Each round first proves that somebody walks without a tool, since a person who stands
        // still anyway would make the check below worthless. STATE_MAIN comes last and leaves the
        // loop after that first proof: it shows that the realm also goes on once the last tool is
        // put away.
        foreach (int state in new[] { GameForm.STATE_BUILD, GameForm.STATE_DESTRUCT, GameForm.STATE_REPLACE, GameForm.STATE_LAND_PLACE, GameForm.STATE_MAIN })
        {
            (float, float) last = GetPlace();
            Assert.True(realm.Live(() => GetPlace() != last), "Nobody goes on.");
            if (state == GameForm.STATE_MAIN) break;
            // Take hands a plan to the building tool only, so the plot and its size are set here,
            // before the state changes. The other tools run through the same lines.
            plots.SetMapChipData(plot);
            plots.SetLandSize(plot.sizeWidth, plot.sizeHeight);
            Take(realm, Find("Street Lamp"), state);
            last = GetPlace();
            // Two things have to stand still: the frame of the walker's animation over 3 frames,
            // and the place on the ground over 23. A walker who only stopped moving would still
            // tread on the spot.
            int step = walker.seb.frame;
            realm.Run.Step(3);
            // Nobody walks on the spot while the realm waits.
            Assert.Equal(step, walker.seb.frame);
            realm.Run.Step(20);
            Assert.True(last == GetPlace(), $"With tool {state} the realm goes on.");
            Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        }

        (float X, float Z) GetPlace() => (walker.position.x, walker.position.z);
    }

    [Fact]
    public void A_row_shows_beforehand_what_all_of_it_takes()
    {
        using var realm = new Realm(0);
        MapChipData hedge = Find("Hedge");
        // Leaves exactly 50 in stock: the difference is taken off, and a negative one would add
        // what is missing. The row of 7 pieces further down then leaves 50 - 7 = 43, the "x43"
        // that the screen must show.
        hedge.facilityData.SubStock(hedge.stock - 50);
        Afford(realm, hedge, 40);
        // There's room for the row here, and for where it goes later.
        Vector2D<int> start = CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, realm.Town.town.width, realm.Town.town.height, 2)
            .First(cell => CellUtil.GetRange(cell.x - 2, cell.y, 9, 4, 2).TrueForAll(c => ChipPlaceSystem.CheckPlace(World, c.x, c.y, 0, hedge)));
        Take(realm, hedge);
        CellComponent hall = realm.Town.town.townhall.cell;
        // The first press is made on the hall, where no hedge can stand, and must not begin a row.
        // Only the press at the free start does, and aiming 6 cells further makes a row of 7, both
        // ends counted.
        DecorationTests.Aim(realm, hall.xi, hall.yi);
        realm.Press(Canvas.KEY_SELECT);
        Assert.False(Says(realm, "Where does it end?"), "A row begins where something else stands.");
        DecorationTests.Aim(realm, start.x, start.y);
        realm.Press(Canvas.KEY_SELECT);
        DecorationTests.Aim(realm, start.x + 6, start.y);
        realm.Run.Step(3);
        List<string> screen = realm.Read();
        // The tool asks where a row that was begun ends, and shows the price of all its pieces.
        Assert.Contains("Where does it end?", screen);
        Assert.Contains((7 * hedge.facilityData.GetFirstCost()).ToString(), screen);
        Assert.True(screen.Contains("x43"), "It doesn't say how many pieces would be left.");

        // Held in its middle, the row goes elsewhere as it is, and stays there.
        realm.LookAt(start.x + 6, start.y);
        // On the slanted map a cell's place across is x - y and its place down is (x + y) / 2.
        // Moving the row by -2 and +3 cells is therefore -2 - 3 = -5 steps across and (-2 + 3) / 2
        // = half a step down. The search for the start has checked 9 by 4 cells, which holds the
        // row before and after.
        Drag(realm, new(start.x + 4, start.y), -5 * World.map.stepX, World.map.stepZ / 2);
        // The check runs right after the button was let go and again 5 frames later, as the
        // stepping sits in the loop's header. A row that slid back or followed the mouse after the
        // release would fail the second time.
        for (int i = 0; i < 2; i++, realm.Run.Step(5))
            Assert.Equal(Enumerable.Range(start.x - 2, 7).Select(x => (x, start.y + 3)), Tool.GetRange().Select(cell => (cell.x, cell.y)).Order());
        // While a row has several pieces, the tool doesn't ask whether the player wants just one.
        Assert.False(Says(realm, "Just one?"));
        // The row now begins at start.x - 2, so aiming its end at the same cell shrinks it to a
        // single piece, and only then is the question about just one expected.
        DecorationTests.Aim(realm, start.x - 2, start.y + 3);
        realm.Run.Step(3);
        Assert.True(realm.Read().Count(text => text.Contains("Just one?")) == 2, "Nobody says that one piece takes a second touch, too.");

        // Held at the edge of the view, a row draws the map along.
        realm.LookAt(start.x - 2, start.y + 3);
        GameForm map = Realm.State.frmGame;
        int view = map.camX_;
        // The mouse is led from the middle of the view to about 10 dots from its left edge and
        // held there for 20 frames. The map keeps scrolling while the button is down, so the
        // camera's x has to fall by 40 or more, and the upper bound catches a view that runs away.
        Drag(realm, Tool.GetRange()[0], 10 - map.GetGameWidth() / 2, 0, hold: 20);
        Assert.InRange(view - map.camX_, 40, 1000);
    }

    /// <summary>With the mouse, from a cell so many dots away.</summary>
    private static void Drag(Realm realm, Vector2D<int> cell, int right, int down, int hold = 1)
    {
        // Queues a whole gesture and then runs it: a move to the cell, the press, five moves from
        // the start to the end of the way, the wait, and the release. That is 8 + hold batches of
        // events, while 11 + hold frames are stepped, so a few remain for the game to react. With
        // no distance, it's a plain click.
        const int Steps = 4;
        GameForm map = Realm.State.frmGame;
        // Turns dots of the map into dots of the window. The window's ratio and the map's zoom are
        // both percentages, hence the division by 10000: 100 and 100 give 1, 200 and 100 give 2.
        float dot = GameView.GetInstance().GetScaleRatio() * map.scale_ / 10000f;
        Vector2D<int> from = Coordinate.CellLocationToIsometric(cell.x, cell.y, World.map.stepX, World.map.stepZ);
        (int x, int y) = (from.x - map.camX_, from.y - map.camY_);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x * dot, y * dot)]);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x * dot, y * dot)]);
        for (int i = 0; i <= Steps; i++)
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, (x + right * i / Steps) * dot, (y + down * i / Steps) * dot)]);
        // An empty batch lets time pass without any event, so the button stays down where the
        // mouse is.
        for (int i = 0; i < hold; i++) realm.Run.Host.Script.Enqueue([]);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, (x + right) * dot, (y + down) * dot)]);
        realm.Run.Step(Steps + hold + 7);
    }

    [Fact]
    public void A_bed_that_was_led_into_the_house_is_not_told_to_go_there()
    {
        using var realm = new Realm(1);
        LandComponent house = LandTests.BuildHouse(realm, realm.People[0]).land;
        TakeSome(realm, "Bed", 1);
        // The cursor starts on the first column beyond the house, where a bed doesn't belong.
        // OfferPlaceNear may search as far as the house is wide and has to end on cells that the
        // tool accepts.
        DecorationTests.Aim(realm, house.xi + house.width, house.yi + 1);
        Tool.OfferPlaceNear(house.width);
        realm.Run.Step(3);
        Assert.True(Tool.GetRange().TrueForAll(cell => Tool.CheckPlace(cell)));
        Assert.False(Says(realm, "belongs inside"));
    }

    /// <summary>A finger isn't exact.</summary>
    [Fact]
    public void A_click_where_there_is_no_room_leads_to_the_free_place_beside_it()
    {
        using var realm = new Realm(0);
        MapChipData lamp = Find("Street Lamp");
        // A reach of 4 keeps 9 by 9 cells free, so the pool 3 cells away lies in the tested
        // ground, and around lamp and pool nothing else takes the neighbouring cells.
        Vector2D<int> start = FindPlace(realm, lamp, reach: 4), pool = new(start.x + 3, start.y);
        Assert.True(ChipPlaceSystem.PlaceChip(World, start.x, start.y, 0, lamp, [start], skipConstruction: true));
        MapSystem.ChangeMapChip(World.map, pool.x, pool.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        TakeSome(realm, "Park Bench", 1);
        // The plan waits 3 cells away from the spot that will be clicked while the view is centred
        // on that spot. A distance of 1 afterwards can therefore only come from the click, not
        // from where the plan lay before.
        DecorationTests.Aim(realm, start.x - 3, start.y - 3);
        realm.LookAt(start.x, start.y);
        DecorationTests.Aim(realm, start.x - 3, start.y - 3);
        Click(start);
        // Whoever clicks where something stands already is offered the free place beside it.
        Assert.Equal((1, true), (Measure(Tool.GetRange()[0], start), Tool.GetRange().TrueForAll(cell => Tool.CheckPlace(cell))));
        Assert.True(Says(realm, "In the way: " + lamp.name), "Nobody says why the plan doesn't lie where the player has clicked.");
        // Two cells from the lamp, so it's neither the lamp's own cell nor next to it. In the
        // pairs below the left call runs first: it counts the one pale building of the plan
        // itself, and after the mouse has moved the second count includes the preview under it.
        Vector2D<int> next = new(start.x, start.y + 2);
        // Where the mouse rests, one sees how the bench would stand there.
        Assert.Equal((1, 2), (CountPale(), HoverAndCount()));

        ReplaceSystem mover = World.GetSystem<ReplaceSystem>();
        Take(realm, lamp, GameForm.STATE_REPLACE);
        DecorationTests.Aim(realm, start.x, start.y);
        // The first press picks up the lamp, and only in the second state does a click mean where
        // it goes. The state is checked so that a missed pick-up isn't mistaken for a wrong offer.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(ReplaceSystem.STATE_SECOND_SELECT, mover.state);
        Click(pool);
        // Whoever moves a building and clicks where there's no room for it is offered the free place beside the click, too.
        Assert.Equal((1, true), (Measure(mover.GetRange()[0], pool), mover.CheckPlace(mover.GetRange()[0].x, mover.GetRange()[0].y)));
        Assert.True(Says(realm, "Too wet"), "Nobody says why it doesn't go where the player has clicked.");
        // Whoever moves a building also sees how it would stand where the mouse rests.
        Assert.Equal((1, 2), (CountPale(), HoverAndCount()));

        // The longer of the two distances along the axes, so all eight cells around a cell measure
        // 1, also those at its corners.
        static int Measure(Vector2D<int> a, Vector2D<int> b) => Math.Max(Math.Abs(a.x - b.x), Math.Abs(a.y - b.y));

        void Click(Vector2D<int> cell) => Drag(realm, cell, 0, 0);

        // Pictures that one can see through are the previews; buildings that really stand are
        // drawn solid and don't count.
        int CountPale() => realm.ReadMap().Count(drawn => !drawn.IsSolid && drawn.Name.StartsWith("building"));

        // Moves the mouse over the cell without pressing a button, so the plan stays where it is
        // and only the preview is added.
        int HoverAndCount()
        {
            GameForm map = Realm.State.frmGame;
            float dot = GameView.GetInstance().GetScaleRatio() * map.scale_ / 10000f;
            Vector2D<int> point = Coordinate.CellLocationToIsometric(next.x, next.y, World.map.stepX, World.map.stepZ);
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, (point.x - map.camX_) * dot, (point.y - map.camY_) * dot)]);
            realm.Run.Step(3);
            return CountPale();
        }
    }

    [Fact]
    public void Where_a_gate_can_stand_is_marked()
    {
        using var realm = new Realm(0);
        MapChipData hedge = Find("Hedge");
        Vector2D<int> start = FindPlace(realm, hedge, reach: 4);
        // Around a new town there's a hedge already.
        int before = CountMarks();
        // Four hedges in a row have two inner pieces, and these are the two marks more. The count
        // from before is taken off because the town's own hedge has such places, too.
        for (int x = start.x; x < start.x + 4; x++) ChipPlaceSystem.PlaceChip(World, x, start.y, 0, hedge, [new(x, start.y)], skipConstruction: true);
        // Whoever holds a gate sees where it can stand: in a hedge, but not at its ends.
        Assert.Equal(before + 2, CountMarks());

        // Takes the gate in hand anew for each count and looks at the same cell both times, so
        // that both counts are made over the same part of the map.
        int CountMarks()
        {
            TakeSome(realm, "Gate", 1);
            realm.LookAt(start.x, start.y);
            return realm.CountMarks(CellMark.Possible);
        }
    }

    [Fact]
    public void Whoever_founds_a_second_town_is_warned_and_told_what_its_hall_needs()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        MapChipData hall = realm.Town.town.townhall.mapChip.data;
        hall.AddStock(1);
        Take(realm, hall);
        Assert.True(Says(realm, "Dozers of level"), "Nobody warns of the Dozers there.");
        Assert.True(CountReach(realm) > 100, "Nobody sees how far the town would reach.");
        // The place that the game offers for a new town's hall is free.
        Assert.Equal(0, realm.CountMarks(CellMark.Taken));
        // The cell with the smallest sum of x and y is the hall's corner towards the map's origin.
        // The cell diagonally beyond it isn't under the hall but in the strip around it, so making
        // just that cell water has to give exactly one red mark.
        Vector2D<int> corner = Tool.GetRange().MinBy(cell => cell.x + cell.y)!;
        MapSystem.ChangeMapChip(World.map, corner.x - 1, corner.y - 1, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        realm.Run.Step(3);
        Assert.True(realm.CountMarks(CellMark.Taken) == 1, "Nobody sees where the free strip is blocked.");
        Assert.True(Says(realm, "free strip"), "Nobody says what the hall needs.");

        // Who sets out a trough hears what would come to it.
        Take(realm, Find("Feed Trough"));
        Vector2D<int> place = Tool.GetRange()[0];
        Assert.True(Says(realm, "Lv." + World.GetSystem<AreaSystem>().GetArea(place.x, place.y)!.area.data.level), "Nobody says how strong the animals are.");
    }

    [Fact]
    public void A_hall_is_led_to_its_place_from_anywhere_also_when_that_lies_beside_the_first_town()
    {
        const int Land = 36;
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        CellComponent first = realm.Town.town.townhall.cell;
        TerritorySystem territory = World.GetSystem<TerritorySystem>();
        // Leaves only a square of 36 cells each way around the first hall, 73 by 73, and takes the
        // territory from everything else. The one place for a second hall then lies near the
        // first, while the view begins in the far corner at 5, 5.
        foreach (Vector2D<int> cell in CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2))
            if (Math.Max(Math.Abs(cell.x - first.xi), Math.Abs(cell.y - first.yi)) > Land) territory.SetTerritory(cell.x, cell.y, 0);
        MapChipData hall = realm.Town.town.townhall.mapChip.data;
        hall.AddStock(1);
        realm.LookAt(5, 5);
        Take(realm, hall);
        Assert.True(Tool.CheckPlace(Tool.GetRange()));
    }

    /// <summary>
    /// Counts how often the picture for a town's area is drawn on the map. It's 0 when no reach is
    /// shown, and grows with the number of cells in reach.
    /// </summary>
    private static int CountReach(Realm realm) => realm.CountOnMap(Realm.State.resGame2, AppData.RESGAME_SEB_TOWN_AREA_FRAME, 1);

    [Fact]
    public void A_touched_hall_shows_how_far_its_town_reaches()
    {
        using var realm = new Realm(0);
        GrownRealm.LetNobodyTalk();
        CellComponent hall = realm.Town.town.townhall.cell;
        realm.LookAt(hall.xi, hall.yi);
        Assert.Equal(0, CountReach(realm));
        Realm.TouchGround(hall.xi, hall.yi);
        Assert.NotEqual(0, CountReach(realm));
        realm.Live(100);
        // After a while the town's reach is no longer seen.
        Assert.Equal(0, CountReach(realm));
    }

    [Fact]
    public void The_plan_stands_on_the_map_as_it_will_look_and_red_cells_are_taken()
    {
        using var realm = new Realm(0);
        MapChipData bench = TakeSome(realm, "Park Bench", 1);
        // The pattern wants exactly one see-through building: none means no preview, and two would
        // mean that an old one was left behind.
        Assert.True(Preview() is [_], "Nobody sees what it'll look like.");
        Graphics.Figure before = Preview()[0];
        realm.Press(Canvas.KEY_USER1);
        Assert.True(Preview()[0].Cell != before.Cell, "Nobody sees how it's turned.");
        // On free ground the cell isn't red.
        Assert.Equal((1, 0), (realm.CountMarks(CellMark.Free), realm.CountMarks(CellMark.Taken)));
        Assert.True(Says(realm, "Build"), "The tick doesn't say what it does.");
        string buttons = Realm.State.resGame2.GetImage(ResGame2.ToolButtons, 0, 0)!.GetName()!;
        // The number of pale buttons is noted while the tick can be used. Other pictures from the
        // same image may be pale as well, so only the one that is added over the hall counts.
        int pale = realm.CountDim(buttons);
        CellComponent hall = realm.Town.town.townhall.cell;
        DecorationTests.Aim(realm, hall.xi, hall.yi);
        realm.Run.Step(3);
        // Where something stands already, the cell is red.
        Assert.Equal((0, 1), (realm.CountMarks(CellMark.Free), realm.CountMarks(CellMark.Taken)));
        Assert.False(Says(realm, "Build"), "The tick looks as if one could build there.");
        // The tick is pale where nothing can be built.
        Assert.Equal(pale + 1, realm.CountDim(buttons));
        // Where a building can't stand, it isn't shown.
        Assert.Empty(Preview());

        // One can see through it.
        List<Graphics.Figure> Preview() => realm.ReadMap().FindAll(drawn => !drawn.IsSolid && drawn.Name.StartsWith("building"));
    }

    [Fact]
    public void What_cannot_stand_elsewhere_says_why()
    {
        using var realm = new Realm(0);
        MapChipData lamp = Find("Street Lamp");
        // The lamp takes a single cell, so a hut wider than one cell can't change places with it.
        // That is the refusal checked at the end, after the lamp has been picked up and the cursor
        // stands on the hut.
        Entity large = realm.Build(Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_MONSTER_HUT, sizeWidth: > 1 }));
        Vector2D<int> place = FindPlace(realm, lamp);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, lamp, [place], skipConstruction: true));
        CellComponent hall = realm.Town.town.townhall.cell;
        Take(realm, lamp, GameForm.STATE_REPLACE);
        DecorationTests.Aim(realm, hall.xi, hall.yi);
        realm.Run.Step(3);
        Assert.True(Says(realm, "Can't be moved"), "Nobody says that the hall can't be moved.");
        DecorationTests.Aim(realm, place.x, place.y);
        realm.Press(Canvas.KEY_SELECT);
        DecorationTests.Aim(realm, large.cell.xi, large.cell.yi);
        realm.Run.Step(3);
        Assert.True(Says(realm, "another size"), "Nobody says why they can't change places.");
    }

    [Fact]
    public void Whoever_cannot_pay_for_a_plan_reads_so()
    {
        using var realm = new Realm(0);
        MapChipData lamp = Find("Street Lamp");
        Afford(realm, lamp, 1);
        Take(realm, lamp);
        Assert.False(Says(realm, "Not enough material"));
        // The material vanishes while the tool is already in hand. The warning has to come from
        // the present stores, and not from what was there when the plan was taken.
        Afford(realm, lamp, 0);
        Assert.True(Says(realm, "Not enough material"));
    }

    [Fact]
    public void A_row_that_needs_more_than_there_are_has_a_red_number()
    {
        using var realm = new Realm(0);
        // Any plan will do that is laid in rows, takes one cell and has a limited stock; with an
        // endless stock there'd be no number to turn red.
        MapChipData path = Data.mapChipData.First(row => row is { facilityData.infiniteStock: false, unitWidth: 1, unitHeight: 1 }
            && row.Check(MapChipData.FLAG_PLACABLE) && ChipPlaceSystem.IsDragChip(row));
        // Brings the stock to exactly 2, taking some off if there are more. Material is there for
        // 9, so the row of 3 cells fails for want of pieces alone, and the number left is shown as
        // 0 and not as -1.
        path.AddStock(2 - path.stock);
        Afford(realm, path, 9);
        Vector2D<int> place = FindPlace(realm, path, reach: 2);
        Take(realm, path);
        DecorationTests.Aim(realm, place.x, place.y);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Empty(realm.ReadRed());
        DecorationTests.Aim(realm, place.x + 2, place.y);
        realm.Run.Step(3);
        // When a row needs more pieces than there are, the number of those left is red.
        Assert.Equal(["x0"], realm.ReadRed());
        realm.Press(Canvas.KEY_SELECT);
        // A row that needs more pieces than there are isn't laid, and the player is told so.
        Assert.Equal((0, 2), (World.GetSubSet(ComponentType.Construction).entities.Count, path.stock));
        Assert.True(Realm.Top is Talk, "Nobody says that there are too few pieces.");
    }

    [Fact]
    public void A_plan_stays_at_hand_until_the_last_one_is_built()
    {
        using var realm = new Realm(0);
        MapChipData tower = Find("Clock Tower");
        tower.AddStock(2 - tower.stock);
        Afford(realm, tower, 5);
        Take(realm, tower);
        // The loop runs over the states expected after each press. With 2 in stock the first press
        // leaves 1 and the tool in hand, and the second leaves 0 and the plain map.
        foreach (int state in new[] { GameForm.STATE_BUILD, GameForm.STATE_MAIN })
        {
            realm.Run.Step(20);
            realm.Press(Canvas.KEY_SELECT);
            // Each building that is placed leaves the stock, and with the last one the tool is put away.
            Assert.Equal((state == GameForm.STATE_BUILD ? 1 : 0, state), (tower.stock, Realm.State.frmGame.state_));
            Assert.True(state == GameForm.STATE_MAIN || Says(realm, "Place one more"), "Nobody says that one more can be placed.");
        }
    }

    [Fact]
    public void Building_and_demolishing_are_heard_and_praised()
    {
        using var realm = new Realm(0);
        // Of all that's asked for in a frame the last is heard.
        World.DisableSystem<AISystem>();
        MapChipData lamp = Find("Street Lamp");
        Afford(realm, lamp, 1);
        Take(realm, lamp);
        Vector2D<int> place = Tool.GetRange()[0];
        // Sounds that still play are stopped right before the press, so a sound heard afterwards
        // belongs to this press. The same is done again before the demolishing.
        realm.Silence();
        Assert.True(Realm.IsAnswered(() => realm.Press(Canvas.KEY_SELECT)), "Nobody is pleased with what was placed.");
        Assert.True(IsHeard(Sounds.SeSecchi), "Nothing is heard of what was placed.");
        Assert.True(Realm.HasEffect(EffectIds.SMOKE), "No dust rises around what was placed.");
        Take(realm, lamp, GameForm.STATE_DESTRUCT);
        DecorationTests.Aim(realm, place.x, place.y);
        realm.Silence();
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(IsHeard(Sounds.SeTekkyo), "Nothing is heard of what was demolished.");
        Assert.True(Realm.HasEffect(EffectIds.DESTROY), "No smoke rises from what was demolished.");

        static bool IsHeard(int sound) => Realm.State.resSound_!.sound[sound]?.GetState() == SoundBase.PLAYING;
    }

    [Fact]
    public void What_is_furnished_or_demolished_is_named()
    {
        using var realm = new Realm(1);
        LandComponent house = LandTests.BuildHouse(realm, realm.People[0]).land;
        MapChipData chair = Find("Armchair"), lamp = Find("Street Lamp");
        Afford(realm, chair, 1);
        // The outermost cells of the house are left out, so from a house of 5 by 5 only the inner
        // 3 by 3 are tried. The placing rule then picks the first of these where a chair fits.
        Vector2D<int> floor = CellUtil.GetRange(house.xi + 1, house.yi + 1, house.width - 2, house.height - 2, 2)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, chair)), place = FindPlace(realm, lamp);
        Take(realm, chair);
        DecorationTests.Aim(realm, floor.x, floor.y);
        realm.Run.Step(3);
        Assert.True(Says(realm, realm.People[0].human.name), "The tool doesn't say whose house it is.");

        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, lamp, [place], skipConstruction: true));
        Take(realm, lamp, GameForm.STATE_DESTRUCT);
        DecorationTests.Aim(realm, place.x, place.y);
        realm.Run.Step(3);
        Assert.True(Says(realm, lamp.name), "Nobody says what would be demolished.");
        Assert.True(realm.CountMarks(CellMark.Taken) == 1, "Nobody sees what would be demolished.");
        // The lamp is removed directly and not by the tool, so the tool stays in hand with its
        // cursor on the same cell, and the mark has to go because there's nothing left to
        // demolish.
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        realm.Run.Step(3);
        // Where nothing can be demolished, nothing is marked red.
        Assert.Equal(0, realm.CountMarks(CellMark.Taken));
    }

    [Fact]
    public void A_signpost_says_when_no_other_one_is_near()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        MapChipData post = Find("Signpost");
        Vector2D<int> far = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).First(cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, post) && ChipPlaceSystem.CheckPlace(World, cell.x + 2, cell.y, 0, post));
        Take(realm, post);
        // The two steps depend on their order: the first looks while no signpost is near and then
        // sets one up, and the second, 2 cells away, finds that one. The sequence is run once, by
        // the comparison itself.
        Assert.Equal([true, false], new[] { 0, 2 }.Select(step =>
        {
            DecorationTests.Aim(realm, far.x + step, far.y);
            realm.Run.Step(3);
            bool isAlone = Says(realm, "No signpost near");
            // Balls wander from one signpost to the next.
            Assert.True(isAlone == (realm.CountOnMap(Realm.State.resGame, ResGame.LinkBall) == 0), "Nobody sees to which signpost a new one leads.");
            if (step == 0) ChipPlaceSystem.PlaceChip(World, far.x, far.y, 0, post, [far], skipConstruction: true);
            return isAlone;
        }));
        // Signposts stay where they are.
        Assert.False(ReplaceSystem.CanReplace(MapSystem.GetMapChip(World, far, building: true)), "Signposts are moved.");

        // Each signpost that stands is marked, in red while it's alone.
        realm.LookAt(far.x + 2, far.y);
        Assert.Equal((1, 0), (realm.CountMarks(CellMark.Taken), realm.CountMarks(CellMark.Possible)));
        CellComponent hall = realm.Town.town.townhall.cell;
        TakeSome(realm, post.name, 5);
        DecorationTests.Aim(realm, far.x + 2, far.y);
        realm.Run.Step(3);
        Assert.True(SeesHall(), "At the edge no sign tells where the hall lies.");
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((0, 2), (realm.CountMarks(CellMark.Taken), realm.CountMarks(CellMark.Possible)));
        // The next signpost is offered on the way to the hall, as far as this one leads.
        Vector2D<int> next = MapCursor.GetCell(World);
        // The new offer starts from the second post, which may be 2 cells nearer to the hall than
        // the first. Measured from the first, the way gained is therefore at most the range of a
        // post plus 2, and at least 7, so that the offers really lead on.
        Assert.InRange(Measure(far) - Measure(next), 7, post.facilityData.validRange + 2);
        Assert.False(Says(realm, "No signpost near"), "The next signpost is offered too far away.");
        DecorationTests.Aim(realm, hall.xi + 3, hall.yi + 3);
        realm.LookAt(hall.xi, hall.yi);
        Assert.False(SeesHall(), "A sign points to a hall that can be seen.");

        bool SeesHall() => realm.ReadPictures().Exists(name => name.StartsWith("building"));

        int Measure(Vector2D<int> cell) => Math.Max(Math.Abs(hall.xi - cell.x), Math.Abs(hall.yi - cell.y));
    }

    [Fact]
    public void A_second_click_where_the_tick_was_does_not_send_the_plan_there()
    {
        using var realm = new Realm(0);
        MapChipData lamp = Find("Street Lamp");
        Vector2D<int> first = FindPlace(realm, lamp, reach: 4);
        TakeSome(realm, lamp.name, 5);
        DecorationTests.Aim(realm, first.x, first.y);
        realm.LookAt(first.x, first.y);
        DecorationTests.Aim(realm, first.x, first.y);
        realm.Run.Step(3);
        // The place of the tick is worked out once, before the plan moves, and used for all three
        // clicks. It belongs to the window and not to the map, so only the window's ratio counts
        // here, and not the zoom as in Drag.
        TouchComponent tick = GameView.GetInstance().GetComponent(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_SELECT)!;
        float dot = GameView.GetInstance().GetScaleRatio() / 100f, x = (tick.x + tick.width / 2) * dot, y = (tick.y + tick.height / 2) * dot;
        realm.Run.Click(x, y);
        Assert.Equal(1, World.GetSystem<ConstructionSystem>().GetConstructionCount());
        // The tick has moved on with the plan: a second click at its old place doesn't send the plan there.
        DecorationTests.Aim(realm, first.x - 3, first.y + 3);
        realm.Run.Click(x, y);
        Assert.Equal((first.x - 3, first.y + 3), (MapCursor.GetCell(World).x, MapCursor.GetCell(World).y));
        // The wait is what separates the two outcomes: the click made at once is taken for a late
        // second click on the tick and ignored, while the same click 30 frames later moves the
        // plan.
        realm.Run.Step(30);
        realm.Run.Click(x, y);
        // After a moment, a click at the tick's old place means the ground that is seen there.
        Assert.NotEqual((first.x - 3, first.y + 3), (MapCursor.GetCell(World).x, MapCursor.GetCell(World).y));
    }

    [Fact]
    public void Towns_keep_their_buildings_and_halls_keep_their_distance()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        (MapChipData lamp, MapChipData hall) = (Find("Street Lamp"), realm.Town.town.townhall.mapChip.data);
        MapChipData hut = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        Vector2D<int> inside = FindPlace(realm, hut), outside = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, hall));
        Assert.True(Fits(lamp, inside) && !Fits(lamp, outside), "A lamp stands outside the towns.");
        Assert.False(Fits(hall, inside), "A second hall stands in a town.");
        MapChipData cave = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON),
            steps = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWNHALL_BOUNDARY)!;
        // Asked before and after the cave is set down at the same cell, so the refusal that
        // follows is due to the cave alone.
        Assert.True(Fits(steps, outside));
        ChipPlaceSystem.PlaceChip(World, outside.x, outside.y, 0, cave, CellUtil.GetRange(outside.x, outside.y, cave.sizeWidth, cave.sizeHeight, 0),
            skipConstruction: true);
        Assert.False(Fits(steps, outside), "The steps around a hall take the place of a cave.");
        LandPlaceSystem plots = World.GetSystem<LandPlaceSystem>();
        // Goes over the whole map and keeps the cells where a plot may lie. The last and the first
        // of them serve below as places known to be good, where then a single thing is changed.
        List<Vector2D<int>> ground = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).FindAll(plots.CheckPlace);
        // Plots only lie within a town.
        Assert.DoesNotContain(ground, cell => !TownSystem.IsTownTerritory(realm.Town, cell.x, cell.y));
        AreaComponent district = World.GetSystem<AreaSystem>().GetArea(ground[^1].x, ground[^1].y)!.area;
        district.state = AreaData.STATE_OPENED;
        Assert.False(plots.CheckPlace(ground[^1]), "A plot lies where no house can be built yet.");
        Assert.DoesNotContain(new TownPlan(World, realm.Town).FindRoom(),
            cell => World.GetSystem<AreaSystem>().GetAreaState(cell.Item1, cell.Item2) == AreaData.STATE_OPENED);
        // The district is set back to explored before the next checks, so that a refusal further
        // down comes from the fog or the water and not from the district.
        district.state = AreaData.STATE_EXPLORED;
        // What widens a town needs land that is awake.
        World.GetSystem<TerritorySystem>().SetTerritory(inside.x + hut.facilityData.validRange, inside.y, 0);
        // One foggy cell at the very end of the hut's range is enough to refuse it: all that it
        // would add to the town has to be awake, not only the ground it stands on.
        Assert.False(Fits(hut, inside), hut.name + " widens a town into the fog.");
        MapSystem.ChangeMapChip(World.map, ground[0].x, ground[0].y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        // Plots need dry land.
        Assert.False(plots.CheckPlace(ground[0]));

        static bool Fits(MapChipData plan, Vector2D<int> cell) => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, plan);
    }

    [Fact]
    public void The_panel_has_a_colour_for_each_town_and_a_bar_for_its_rank()
    {
        using var realm = new Realm();
        Entity neighbour = realm.FoundNeighbour();
        // The sum over both towns is 1, so the first colour of the panel is seen with one town and
        // not with the other. The loop also leaves the neighbour as the current town, and the bar
        // measured below is the neighbour's.
        Assert.Equal(1, new[] { realm.Town, neighbour }.Sum(town =>
        {
            World.GetSystem<TownSystem>().SetCurrentTown(town);
            return realm.CountSigns(ResGame2.StatusPanel, 0, Realm.State.resGame2);
        }));
        Parameter rank = neighbour.parameter[Param.Rank];
        // The bar is found by the name of the image from which the gauge's first picture is cut,
        // since a drawn figure carries that name.
        string bar = Realm.State.resGame.GetImage(Realm.State.resGame.seb[ResGame.RankGauge].GetSprite(0, 0)![Seb.SP_TEX_ID])!.GetName()!;
        // The rank is filled to 20 and then to 60 hundredths of what it needs, and the longest
        // figure of that image is measured each time. Three times as much should be about three
        // times as long; more than twice is asked, which leaves room for rounding.
        float[] lengths = [.. new[] { 20, 60 }.Select(share =>
        {
            rank.exp = rank.maxExp * share / 100;
            return realm.ReadFigures().Where(drawn => drawn.Name == bar).Max(drawn => drawn.Place.right - drawn.Place.left);
        })];
        Assert.True(lengths[1] > 2 * lengths[0], "Nobody sees how near the next rank is.");
    }

    [Fact]
    public void Paths_stay_free_but_for_signposts()
    {
        using var realm = new Realm(0);
        (MapChipData path, MapChipData lamp, MapChipData post) = (Find("Dirt Path"), Find("Street Lamp"), Find("Signpost"));
        Vector2D<int> place = FindPlace(realm, lamp);
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, path, [place], skipConstruction: true);
        // The cell was chosen because a lamp could stand there, so it's the path laid since then
        // that keeps the lamp away.
        Assert.False(ChipPlaceSystem.CheckPlace(World, place.x, place.y, 0, lamp), "A lamp stands in the middle of a path.");
        Assert.True(ChipPlaceSystem.CheckPlace(World, place.x, place.y, 0, post), "No signpost stands on a path.");
    }

    [Fact]
    public void Furniture_waits_for_the_front_door()
    {
        using var realm = new Realm(1);
        LandComponent house = LandTests.BuildHouse(realm, realm.People[0]).land;
        // There's room for furniture once a house has its front door, not before.
        Assert.NotEqual(0, CountPlaces());
        // Nothing but this flag changes between the two counts, so neither walls nor things in the
        // house can be what leaves no place.
        house.FlagOff(Land.FLAG_HOUSE_SETUP_FINISHED);
        Assert.Equal(0, CountPlaces());

        int CountPlaces() => CellUtil.GetRange(house.xi, house.yi, house.width, house.height, 2)
            .Count(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, Find("Armchair")));
    }

    [Fact]
    public void People_take_the_path_and_walk_around_hedges()
    {
        using var realm = new Realm(0);
        (MapChipData path, MapChipData hedge) = (Find("Dirt Path"), Find("Hedge"));
        Vector2D<int> middle = FindPlace(realm, hedge, reach: 2);
        // Both rows are as long as each other.
        int x = middle.x, y = IsOnWay(middle.y) ? middle.y + 1 : middle.y;
        // The way goes 4 cells across and 1 down, so it can cross the middle in either row at the
        // same length. The path is laid in the row that people did not use until now; only then
        // does their walking there prove that they prefer it.
        for (int i = -2; i <= 2; i++) ChipPlaceSystem.PlaceChip(World, x + i, y, 0, path, [new(x + i, y)], skipConstruction: true);
        realm.Run.Step(2);
        Assert.True(IsOnWay(y), "Nobody takes the path.");
        // The hedge goes onto a cell that the path already takes, which is why it's placed by
        // force. It closes the middle of the row, and the way has to lead around it.
        ChipPlaceSystem.PlaceChip(World, x, y, 0, hedge, [new(x, y)], force: true, skipConstruction: true);
        realm.Run.Step(2);
        Assert.False(IsOnWay(y), "People walk through a hedge.");

        // Searches the way anew each time and asks whether it passes the middle column in the
        // given row. The start and the end are the same in all calls, so only what was laid on the
        // ground can change the answer.
        bool IsOnWay(int row) => Array.Exists(PathFindingSystem.FindPath(x - 2, middle.y, x + 2, middle.y + 1)!, node => (node.xi_, node.yi_) == (x, row));
    }

    [Fact]
    public void People_are_faster_on_cobbles()
    {
        using var realm = new Realm(1);
        (Entity walker, MapChipData cobbles) = (realm.People[0], Find("Cobbles"));
        Vector2D<int> place = FindPlace(realm, cobbles);
        (walker.cell.xi, walker.cell.yi) = (place.x, place.y);
        // The speed is read at the same cell before and after the cobbles are laid, so the ground
        // is the only difference.
        float pace = AISystem.GetMoveSpeed(World, walker);
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, cobbles, [place], skipConstruction: true);
        Assert.True(AISystem.GetMoveSpeed(World, walker) > pace);
    }

    [Fact]
    public void What_is_half_built_or_raised_goes_on_in_the_next_game()
    {
        using var realm = new Realm(0);
        Entity bench = realm.Build("Park Bench"), field = realm.Build("Melon Field");
        field.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        realm.Build(Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND)));
        Vector2D<int> gate = FindPlace(realm, Find("Hedge"), reach: 1);
        for (int x = gate.x - 1; x <= gate.x + 1; x++)
            Assert.True(ChipPlaceSystem.PlaceChip(World, x, gate.y, 0, Find("Hedge"), [new(x, gate.y)], skipConstruction: true));
        // A gate fits a hedge only in some directions, so the first that the placing rule accepts
        // is taken. The middle one of the three hedges gives way to it.
        int across = Array.Find(Direction.DIRECTIONS, dir => ChipPlaceSystem.CheckPlace(World, gate.x, gate.y, dir, Find("Gate")));
        Assert.True(ChipPlaceSystem.PlaceChip(World, gate.x, gate.y, across, Find("Gate"), [gate], skipConstruction: true));
        MapChipData tower = Find("Clock Tower");
        Vector2D<int> place = FindPlace(realm, tower);
        // The building is begun and not finished, which leaves a site. It's then set to 5000 of
        // 90000 frames, far from its end, so that the frames run while loading can't complete it;
        // up to 10000 is allowed for these afterwards.
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.RIGHT, tower, [place], constructStart: true, constructEnd: false);
        (GetSite().passingFrame, GetSite().endFrame) = (5000, 90_000);
        tower.AddStock(7);
        FacilityData rising = bench.facility.data;
        rising.Levelup();
        World.GetSystem<UpgradeSystem>().StartUpgrade(bench);
        // The end is put off by a million milliseconds, nearly 17 minutes, so the building is
        // still rising after the save and the loading, however slow they are.
        rising.upgradeFinishTimeMillis += 1_000_000;
        (int stock, int level) = (tower.stock, rising.level);
        // The expected values are noted before this, since the tables are filled anew by the next
        // game. Afterwards only cells are used from the old entities, and everything else is
        // looked up again in the new world.
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // After loading a realm a half-built tower is as far as before and faces the same way, and as many towers are in stock.
        Assert.Equal((Direction.RIGHT, stock), (GetSite().dir, Find("Clock Tower").stock));
        Assert.InRange(GetSite().passingFrame, 5000, 10_000);
        rising = Find("Park Bench").facilityData;
        // After loading a realm buildings have the level that they had, and what was being raised goes on rising.
        Assert.Equal((level, true), (rising.level, rising is { isUpgrading: true, remainingUpgradeTimeMillis: > 0 }));
        // After loading a realm a worn-out field is still worn out.
        FacilityComponent worn = MapSystem.GetMapChip(World, field.cell.xi, field.cell.yi, building: true)!.facility;
        Assert.True(worn.isUseCountLocked);
        Entity town = World.GetSystem<TownSystem>().townsCache[0];
        // After loading a realm each building still belongs to its town.
        Assert.Same(town, worn.belongTown);
        // After loading a realm the buildings that widen a town still do.
        Assert.Equal(2, town.town.territoryChips.Count);
        Entity door = MapSystem.GetMapChip(World, gate, building: true)!.cell.children.Single(child => child.hasSeb), walker = RealmSystem.GetKing(World)!;
        // The door's layer is noted while nobody is there. The king is then put on the gate's cell
        // and the change of cell is announced by hand, as he didn't walk there; a gate that lost
        // its tie to the event would keep its layer.
        int shut = door.seb.layer;
        residents.Life.Stand(walker, gate.x, gate.y);
        World.Send(EventType.CellChange, walker, 0);
        // After loading a realm gates still open for who walks through them.
        Assert.NotEqual(shut, door.seb.layer);

        // Finds the site by its cell at each call, so it serves before the save and after the
        // loading, when the entity is another one.
        ConstructionComponent GetSite() => MapSystem.GetMapChip(World, place, building: true)!.construction;
    }
}
