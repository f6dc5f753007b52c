/*
 * Plays demolition through in a running game: each test starts a Realm, puts up what it needs, has
 * something torn down or refused, and then checks the map, the stock, the stores or the words
 * shown. Where the player's part matters, Press aims the tool at a building and uses it, and
 * Answer replies to the form that is then on top. Elsewhere DestructSystem or LandSystem is called
 * directly, which goes past the questions. The helpers work on the static state of the game, so
 * the Realm has to exist before they are called, and Answer has to follow something that asks.
 */
namespace tests.world;

/// <summary>What may come down, what the player is asked, and what comes back.</summary>
public class DemolitionTests
{
    /// <summary>
    /// Looked up on each use and not kept, so a test that starts a further game doesn't hold on to
    /// the earlier world.
    /// </summary>
    private static World World => Realm.World;

    private static DestructSystem Tool => World.GetSystem<DestructSystem>();

    /// <summary>Presses the tool on a building.</summary>
    private static void Press(Realm realm, Entity building)
    {
        // The state changes only when the tool isn't in hand yet. Two presses in a row thus stay
        // within one use of the tool, which the test with areas relies on.
        if (Realm.State.frmGame.state_ != GameForm.STATE_DESTRUCT) Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        // The cursor wants a point of the isometric view, not a cell, so the building's cell is
        // converted first.
        Vector2D<int> point = Coordinate.CellLocationToIsometric(building.cell.xi, building.cell.yi, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(point.x, point.y);
        // The order counts: the cursor is set, the tool is updated, and only then is it pressed.
        // The three steps that follow give a question or a notice time to appear before the caller
        // looks for it.
        Tool.Update(0);
        Tool.Press();
        realm.Run.Step(3);
    }

    /// <summary>
    /// Marks an answer in the topmost form and confirms it with the select key; 0 is no,
    /// SubForm.Yes is yes. It fails when no form is open, and it answers one question only, so two
    /// questions in a row need two calls.
    /// </summary>
    private static void Answer(Realm realm, int answer)
    {
        Assert.True(Realm.Top != null, "Nobody asks whether it shall go.");
        Realm.Top.select_ = answer;
        realm.Press(Canvas.KEY_SELECT);
    }

    /// <summary>The hall itself can be built again elsewhere, so it goes back into stock.</summary>
    [Fact]
    public void An_empty_town_goes_after_two_questions_and_the_last_one_never()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        realm.Live(5);
        TownSystem towns = World.GetSystem<TownSystem>();
        MapChipData hall = realm.Town.town.townhall.mapChip.data;
        Assert.False(DestructSystem.CanDestructTownHall(realm.Town.town.townhall), "The only town of a realm can be torn down.");
        // Takes the first cell from which the whole footprint of a hall can be placed. First
        // throws if the map has no such place, so the test can't go on without a second hall.
        Vector2D<int> place = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN).First(cell =>
            GetCells(cell).TrueForAll(part => ChipPlaceSystem.CheckPlace(World, part.x, part.y, 0, hall)));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, hall, GetCells(place), skipConstruction: true));
        realm.Live(5);
        // Placing the hall has founded a second town, which stands behind the first one in the
        // cache.
        Entity young = towns.townsCache[1], youngHall = young.town.townhall;
        JobData job = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false });
        Entity settler = World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: young);
        TownSystem.AttachResident(World, young, settler);
        // The settler was attached by hand, so the conditions are worked out again before the hall
        // is asked about them.
        DestructSystem.UpdateConditionsOfTownHallDestruction(youngHall);
        Assert.False(DestructSystem.CanDestructTownHall(youngHall), "A town in which somebody lives can be torn down.");
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        // The young hall is aimed at last, because the crosses on the screen are compared with its
        // conditions alone.
        foreach (CellComponent cell in new[] { realm.Town.town.townhall.cell, youngHall.cell })
        {
            DecorationTests.Aim(realm, cell.xi, cell.yi);
            realm.Run.Step(2);
        }
        // Requiring more than zero keeps the comparison from passing as 0 == 0 when neither a
        // condition nor a cross is there.
        int missing = DestructSystem.CreateConditionsOfTownHallDestruction(youngHall).Count(condition => !condition.IsMet);
        Assert.True(missing > 0 && realm.CountSigns(ResCom.TickCross, 1) == missing, "No cross tells what keeps the hall.");
        // Once the settler has left, the tool has to be put away as well: Press takes it up anew
        // only if the game is in another state.
        TownSystem.DetachResident(settler);
        // Whoever takes the tool again finds out what has changed.
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);

        // Read while both halls stand, so that the one torn down shows up as exactly one more.
        int stock = hall.facilityData.stock;
        Assert.True(HasFence(), "There's no fence around a hall.");
        // Three rounds follow on the same hall: no; yes and no; yes and yes. Only the last may
        // remove it, so the count of towns is checked before that round.
        Press(realm, youngHall);
        Answer(realm, 0);
        Assert.True(Realm.Top == null, "Whoever says no is asked again.");
        Press(realm, youngHall);
        Answer(realm, SubForm.Yes);
        // Before a town goes the player is asked twice, and keeps it by saying no to the second question.
        Answer(realm, 0);
        Assert.Equal(2, towns.townsCount);
        Press(realm, youngHall);
        Answer(realm, SubForm.Yes);
        Answer(realm, SubForm.Yes);
        realm.Live(5);
        // After two yeses the town and its hall are gone, and the hall is back in stock. The other town stays.
        Assert.Equal((1, true, stock + 1), (towns.townsCount, youngHall.isDestroyed, hall.facilityData.stock));
        Assert.Same(realm.Town, towns.townsCache[0]);
        // The fence around a hall vanishes when the hall is torn down.
        Assert.False(HasFence());

        // Even when nobody lives there any more, the last town of a realm stays.
        foreach (Entity resident in TownSystem.GetResidents(World, realm.Town, inFrined: false).ToArray()) TownSystem.DetachResident(resident);
        // With the residents gone and one town left, exactly one condition may still be unmet.
        // More would mean that something else holds the hall as well.
        Assert.Single(DestructSystem.CreateConditionsOfTownHallDestruction(realm.Town.town.townhall), condition => !condition.IsMet);

        // Searches the footprint and a ring of one cell around it: the range starts one cell
        // earlier and is two cells longer each way, so a hall of 3 by 3 would be searched as 5 by
        // 5. Cells without a building count as no fence.
        bool HasFence() => CellUtil.GetRange(place.x - 1, place.y - 1, hall.sizeWidth + 2, hall.sizeHeight + 2, Direction.DOWN)
            .Exists(cell => MapSystem.GetMapChip(World, cell, building: true)?.mapChip.data.type == MapChipData.TYPE_TOWNHALL_BOUNDARY);

        // The footprint that a hall covers when the given cell is its starting corner, the same
        // cell that PlaceChip gets.
        List<Vector2D<int>> GetCells(Vector2D<int> cell) => CellUtil.GetRange(cell.x, cell.y, hall.sizeWidth, hall.sizeHeight, Direction.DOWN);
    }

    /// <summary>
    /// A farm is built and moved away, and single pieces of path are laid on the cells it left.
    /// Tearing down the hall must then take each piece by itself, whatever stood there as one
    /// building before.
    /// </summary>
    [Fact]
    public void A_town_with_paths_where_a_large_building_stood_can_be_torn_down()
    {
        using var realm = new Realm(0);
        TownComponent area = realm.Town.town;
        MapChipData farm = Data.mapChipData.First(row => row is { name: "Dozer Farm" }), path = Data.mapChipData.First(row => row is { name: "Cobbles" });
        // The places inside the town where the whole farm fits. The first is where it is built and
        // the last is where it moves, so that its old cells become free.
        List<Vector2D<int>> places = CellUtil.GetRange(area.xi, area.yi, area.width, area.height, Direction.DOWN)
            .FindAll(cell => GetCells(cell).TrueForAll(part => ChipPlaceSystem.CheckPlace(World, part.x, part.y, 0, farm)));
        List<Vector2D<int>> left = GetCells(places[0]);
        // The farm goes through a building site and isn't simply put there. The site is completed
        // at once, and the wait below lasts until the chip on that cell has become the farm.
        Assert.True(ChipPlaceSystem.PlaceChip(World, places[0].x, places[0].y, 0, farm, left, constructStart: true, constructEnd: false));
        ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, left[0], building: true)!);
        Assert.True(realm.Live(() => MapSystem.GetMapChip(World, left[0], building: true)!.mapChip.data == farm, 100));
        ReplaceSystem mover = World.GetSystem<ReplaceSystem>();
        mover.Take(MapSystem.GetMapChip(World, left[0], building: true)!);
        mover.ReplaceChip(places[^1].x, places[^1].y);
        // Laid from the last cell back to the corner, each piece with a footprint of its own
        // single cell.
        foreach (Vector2D<int> cell in Enumerable.Reverse(left)) Assert.True(ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, path, [cell]));
        // Read after the paths are laid, so that only what comes back counts: for a farm of 2 by 2
        // cells the stock has to rise by 4.
        int stock = path.stock;
        DestructSystem.DestructChip(area.townhall, addStock: true, smoke: false, playSe: false);
        // Each piece of the path comes back into stock.
        Assert.Equal(stock + left.Count, path.stock);

        List<Vector2D<int>> GetCells(Vector2D<int> cell) => CellUtil.GetRange(cell.x, cell.y, farm.sizeWidth, farm.sizeHeight, Direction.DOWN);
    }

    /// <summary>It would have come back for glints.</summary>
    [Fact]
    public void A_lure_that_is_torn_down_for_nothing_is_lost()
    {
        using var realm = new Realm(0);
        Entity lure = realm.Build(MapChipData.CATEGORY_ENEMY_GENERATOR);
        (MapChipData kind, int stock, int glints) = (lure.mapChip.data, lure.mapChip.data.stock, Realm.State.GetCoin());
        // Unlike with the hall, a no to the first question doesn't end the matter but leads to a
        // second one, and that one decides. The first round ends in no and no, the next in no and
        // yes.
        Press(realm, lure);
        Answer(realm, 0);
        // What can't be had back is asked once more, with "No" chosen.
        Answer(realm, 0);
        Assert.False(lure.isDestroyed);
        Press(realm, lure);
        Answer(realm, 0);
        Answer(realm, SubForm.Yes);
        // The lure is gone while stock and glints are what they were: it was neither returned nor
        // paid for.
        Assert.Equal((true, stock, glints), (lure.isDestroyed, kind.stock, Realm.State.GetCoin()));
    }

    /// <summary>Weddings need a bell, and nobody sells one.</summary>
    [Fact]
    public void What_a_house_came_with_stays_as_long_as_the_house()
    {
        using var realm = new Realm(1);
        Entity house = LandTests.BuildHouse(realm, realm.People[0], "Bell House");
        Entity bell = house.land.furnitures.First(e => e.mapChip.data.name == "Wedding Bell");
        Press(realm, bell);
        // The press neither removes the bell nor opens a question; all the player gets is a
        // notice.
        Assert.Equal((false, null), (bell.isDestroyed, Realm.Top));
        // The notice may be spread over several texts on the screen, so they are joined before the
        // sentence is looked for.
        Assert.Contains("Rearrange moves it.", string.Join(' ', realm.Read()));
        // The house is removed directly, without the tool, and has to take the bell along.
        World.GetSystem<LandSystem>().DestroyLand(house);
        Assert.True(bell.isDestroyed);
    }

    /// <summary>
    /// The number is the offset from the start of a row of four: hedge, gate, gate, hedge. Offsets
    /// 1 and 2 are the two gates, so each is touched once while the other has to stay.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Of_two_gates_the_tool_takes_the_one_that_is_touched(int touched)
    {
        using var realm = new Realm(0);
        (MapChipData hedge, MapChipData gate) = (DecorationTests.Find("Hedge"), DecorationTests.Find("Gate"));
        Vector2D<int> start = DecorationTests.FindRow(realm, 4, hedge);
        for (int x = start.x; x < start.x + 4; x++) ChipPlaceSystem.PlaceChip(World, x, start.y, 0, hedge, [new(x, start.y)], skipConstruction: true);
        for (int x = start.x + 1; x < start.x + 3; x++)
        {
            // The first direction in which a gate may stand here. Array.Find gives 0 when none
            // fits, and the assertion on the placing below then tells whether that worked.
            int dir = Array.Find(Direction.DIRECTIONS, dir => ChipPlaceSystem.CheckPlace(World, x, start.y, dir, gate));
            Assert.True(ChipPlaceSystem.PlaceChip(World, x, start.y, dir, gate, [new(x, start.y)], skipConstruction: true));
        }
        string?[] before = Look();
        Press(realm, MapSystem.GetMapChipBuild(World.map, start.x + touched, start.y)!);
        Answer(realm, SubForm.Yes);
        realm.Live(3);
        // Of two gates side by side the tool takes the one that's touched.
        Assert.Equal([touched], Enumerable.Range(0, 4).Where(i => Look()[i] != before[i]));

        // Names what stands on each of the four cells, with null for a cell without a building. A
        // gate that vanishes and one that turns into something else both show as a change.
        string?[] Look() => [.. Enumerable.Range(0, 4).Select(i => MapSystem.GetMapChipBuild(World.map, start.x + i, start.y)?.mapChip.data.name)];
    }

    /// <summary>
    /// One lab goes through three reasons to stay, one after the other: somebody in charge, a study
    /// and an upgrade. In between it is free once, which shows that the refusal came from the
    /// person and not from the lab.
    /// </summary>
    [Fact]
    public void Where_somebody_is_busy_nothing_is_torn_down()
    {
        using var realm = new Realm(1);
        Entity lab = realm.Build(MapChipData.CATEGORY_LAB);
        lab.facility.AssignStaff(realm.People[0]);
        Press(realm, lab);
        // A building that somebody is in charge of isn't torn down, and the player isn't asked about it.
        Assert.False(lab.isDestroyed);
        Assert.Null(Realm.Top);
        Assert.True(realm.Read().Contains("Somebody is still in charge here"), "Nobody says why it stays.");
        lab.facility.UnassignStaff(realm.People[0]);
        Press(realm, lab);
        // Once nobody is in charge of a building any more, the player is asked whether to tear it down.
        Assert.NotNull(Realm.Top);

        // Saying no keeps the lab for the next cases and closes the form, which would otherwise
        // still be open when the test checks that nothing is asked.
        Answer(realm, 0);
        Realm.StartStudy(realm.People[0], lab);
        Press(realm, lab);
        // Who would tear down a shed in the middle of a study reads why it stays.
        Assert.Contains("Somebody is studying here", realm.Read());

        // What is being improved stays, too.
        World.GetSystem<UpgradeSystem>().StartUpgrade(lab);
        Press(realm, lab);
        Assert.Null(Realm.Top);
        Assert.True(realm.Read().Contains("It's being upgraded"), "Nobody says why it stays.");
    }

    [Fact]
    public void What_stands_where_a_store_stood_is_there_in_the_next_game()
    {
        using var realm = new Realm(0);
        CellComponent store = realm.BuildStore(Param.Food).cell, older = realm.BuildStore(Param.Wood).cell;
        // As older versions of the game did it: the pile of the store stays behind.
        Entity pile = older.SearchChildHasMapChipTypeOf(MapChipData.TYPE_MATERIAL)!;
        // Cut loose from its parent, the pile is no longer found through the store when that is
        // torn down. So one of the two stores goes in the ordinary way and the other leaves its
        // pile behind.
        CellSystem.RemoveChild(pile.cell.parent, pile);
        MapChipData lamp = DecorationTests.Find("Street Lamp");
        foreach (CellComponent cell in new[] { store, older })
        {
            DestructSystem.DestructChip(World, cell.xi, cell.yi, [new(cell.xi, cell.yi)]);
            Assert.True(ChipPlaceSystem.PlaceChip(World, cell.xi, cell.yi, 0, lamp, [new(cell.xi, cell.yi)], skipConstruction: true));
        }
        // The save has to end without reporting anything, because the next game starts from the
        // same host and is to find the lamps there.
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // The cells come from the earlier game and serve only as coordinates; the buildings are
        // looked up in the world as it is now.
        foreach (CellComponent cell in new[] { store, older })
            Assert.Equal(lamp.name, MapSystem.GetMapChipBuild(World.map, cell.xi, cell.yi)!.mapChip.data.name);
        // No pile lies beside the lamps.
        Assert.DoesNotContain(World.GetSubSet(ComponentType.MapChip).entities.ToArray(),
            chip => chip.mapChip.data.type == MapChipData.TYPE_MATERIAL && chip.cell.parent == null);
    }

    [Fact]
    public void What_pep_a_store_or_a_pump_held_goes_where_there_is_room()
    {
        using var realm = new Realm(0);
        Entity store = realm.BuildStore(Param.Stamina);
        // The hall is emptied first, so that it has room and the 5 found afterwards can only be
        // those of the store.
        Param.SetValue(realm.Town.town.townhall, Param.Stamina, 0, force: true);
        Param.SetValue(store, Param.Stamina, 5, force: true);
        DestructSystem.DestructChip(World, store.cell.xi, store.cell.yi, [new(store.cell.xi, store.cell.yi)]);
        Assert.Equal(5, Realm.State.GetStamina());

        Entity pump = realm.Build(MapChipData.CATEGORY_STAMINA_PUMP);
        Param.SetValue(pump, Param.StaminaStock, 3, force: true);
        // The whole area of the pump is handed over, as it may cover more than one cell.
        DestructSystem.DestructChip(World, pump.cell.xi, pump.cell.yi, CellUtil.GetRange(pump.mapChipRect.ToRect(), Direction.DOWN));
        // The 5 from the store and the 3 that the pump had in stock.
        Assert.Equal(8, Realm.State.GetStamina());
    }

    [Fact]
    public void Before_a_store_goes_the_player_hears_that_the_others_have_no_room()
    {
        using var realm = new Realm(0);
        Entity store = realm.BuildStore(Param.Egg);
        // The warning is about goods that would be lost, so the store needs an egg in it before
        // anything is asked.
        Assert.True(WarehouseSystem.PushGatherableToWarehouse(World, store, World.CreateEgg(0, 0, 0, 0, 1, 1)));
        Assert.Contains("What finds no room is soon gone", Ask(store, store));
        // So says the button on its bar.
        InfoSystem info = World.GetSystem<InfoSystem>();
        // The same question, reached by the other way: the button's value is joined with the
        // number of the bar, so the press belongs to this store.
        game.popupBar.PopupBar bar = info.CreateFacilityInfo(store);
        info.AddPopupBar(bar);
        Realm.Touch(GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | bar.id);
        realm.Run.Step(3);
        Assert.Contains("What finds no room is soon gone", Realm.Top?.text_);
        realm.Refuse();
        // In an area of hay stores the eggs stay where they are.
        Entity hay = realm.BuildStore(Param.Grass);
        // The area begins at the hay store and ends at the egg store. What it takes goes by the
        // store it began with, so the egg isn't at risk.
        Assert.DoesNotContain("soon gone", Ask(hay, store));
        // A second egg store has room for the egg, so the same question comes without the warning.
        realm.BuildStore(Param.Egg);
        Assert.DoesNotContain("soon gone", Ask(store, store));
        // Hay also finds room in the hall.
        Param.AddValue(hay, Param.Grass, 1);
        // The town's own hay decides here: at zero there is room for the one piece from the store,
        // and once it is full, the warning has to come.
        Param.SetValue(realm.Town, Param.Grass, 0, force: true);
        Assert.DoesNotContain("soon gone", Ask(hay, hay));
        Param.Full(realm.Town, Param.Grass);
        Assert.Contains("soon gone", Ask(hay, hay));

        string? Ask(Entity from, Entity to)
        {
            // The first press begins an area, the second ends it.
            Press(realm, from);
            Press(realm, to);
            string? question = Realm.Top?.text_;
            // Closes the question so that the next call starts afresh. It also fails if there was
            // none, so a question that never came can't pass for one without a warning.
            Answer(realm, 0);
            return question;
        }
    }

    /// <summary>Where it stood, there was water before.</summary>
    [Fact]
    public void Under_a_bridge_there_is_water_again()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        // A bridge that can stand only in water, so that the ground below it is put to the test.
        MapChipData bridge = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BRIDGE } && row.Check(MapChipData.FLAG_WATER_ONLY));
        Vector2D<int> place = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN)
            .First(cell => MapSystem.GetMapChip(World, cell, building: true) is { mapChip.data.category: MapChipData.CATEGORY_WATER });
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, bridge, [place], constructStart: true, force: true));
        ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, place, building: true));
        Assert.True(realm.Live(() => MapSystem.GetMapChipBuild(World.map, place.x, place.y)!.mapChip.data == bridge, 100), "No bridge stands in the water.");
        // Asks for the ground and not the building: while the bridge stands, the cell below it has
        // to count as water.
        Assert.True(MapSystem.IsWater(MapSystem.GetMapChip(World, place, building: false)), "The finished bridge stands on land.");
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        realm.Live(3);
        Assert.True(IsWater());

        // The same lookup that chose the place, so a yes means that the bridge is gone and the
        // cell shows water as it did before.
        bool IsWater() => MapSystem.GetMapChip(World.map, place.x, place.y, building: true)!.mapChip.data.category == MapChipData.CATEGORY_WATER;
    }
}
