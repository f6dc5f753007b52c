/*
 * Plays the game without a screen and checks what the player meets on the map: messages, hints,
 * the fast-forward bar, signs on buildings and what a save keeps. Apart from the last test, which
 * only reads the event table, each test makes a GameRun or a Realm first, then queues mouse events
 * or calls systems directly, lets frames pass and looks at the outcome. The game's state is shared
 * by the whole process and reset by GameRun's constructor, so nothing may be fetched before the
 * run exists.
 */
using game.popupBar;

namespace tests.screens;

/// <summary>What makes the first evenings calm.</summary>
public class EveningTests
{
    /// <summary>
    /// Looked up at each use, because a new GameRun resets AppData and an instance kept in a field
    /// would belong to the game before.
    /// </summary>
    private static AppData State => AppData.GetInstance();

    [Fact]
    public void Time_runs_on_behind_a_message_and_small_news_wait_until_the_button_is_let_go()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        run.Step(GameRun.Look);
        var view = GameView.GetInstance();
        TouchComponent fast = view.GetComponent(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON)!;
        (float x, float y) = (view.GetX() + (fast.x + 20) * view.GetScaleRatio() / 100, view.GetY() + (fast.y + 20) * view.GetScaleRatio() / 100);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        // No MouseUp follows yet, so the button counts as held through the menu and the notice
        // below.
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        run.Step(5);
        Assert.True(State.IsFastForward);
        State.Push(new MainMenu());
        run.Step(3);
        State.PopAllSubForms();
        run.Step(3);
        Assert.True(State.IsFastForward);

        var news = SubForm.CreateResearchNotice(Worlds.Instance.Main.GetSystem<ResearchSystem>().researches.First(), null,
            new GetEvent(GetEventType.Chip, 1, 1, 1));
        State.Show(news);
        run.Step(5);
        // Five frames after Show the notice still isn't on top, as the button is held.
        Assert.True(State.IsFastForward && State.IsTopFormGame());
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
        // The 10 is no tight limit: Await gives up only when 10 steps and its default 60 seconds
        // have both gone by. Errors is read after the wait, so it includes what failed meanwhile.
        Assert.True(run.Await(() => State.IsTopForm(news), 10), run.Errors);
        Assert.False(State.IsFastForward);
    }

    [Fact]
    public void What_is_told_of_a_building_stays_while_the_mouse_rests()
    {
        using var realm = new Realm(0);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        var view = GameView.GetInstance();
        Point(240, 300);
        info.AddPopupBar(info.CreateFacilityInfo(Realm.World.GetSystem<TownSystem>().townsCache[0].town.townhall));
        realm.Live(400);
        Assert.True(info.IsInfoOpen);

        // Who goes there to read has time to arrive, and then all the time there is.
        Point(200, 200);
        // With the 3 inside Point, the bar has to outlast 43 away from the mouse; below, 123 must
        // be enough to close it.
        realm.Live(40);
        PopupBar bar = info.SearchPopupBarTypeOf(PopupBarIds.TypeFacilityInfo)!;
        Point(bar.x + 20, bar.y + 20);
        realm.Live(800);
        Assert.True(info.IsInfoOpen);
        Point(200, 200);
        realm.Live(120);
        Assert.False(info.IsInfoOpen);

        void Point(int x, int y)
        {
            (float left, float top) = (view.GetX() + x * view.GetScaleRatio() / 100, view.GetY() + y * view.GetScaleRatio() / 100);
            // The move only takes effect when frames run, hence the Live after it.
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, left, top)]);
            realm.Live(3);
        }
    }

    [Fact]
    public void Several_presses_on_the_fog_tell_once_what_to_do()
    {
        using var realm = new Realm(0);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        for (int i = 0; i < 3; i++)
        {
            info.TellOnce("Bread");
            realm.Live(25);
        }
        Assert.Equal(1, Count());
        // The message runs out here, and the next call shows it again: it is told once at a time,
        // not once per game.
        realm.Live(100);
        Assert.Equal(0, Count());
        info.TellOnce("Bread");
        Assert.Equal(1, Count());

        // Looks at ids 0 to 4 only, so a Popup under a higher id would go uncounted.
        int Count() => Enumerable.Range(0, 5).Count(id => info.SearchPopupBar(id) is Popup);
    }

    [Fact]
    public void A_new_rank_fills_the_fast_forward_bar()
    {
        using var realm = new Realm(0);
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        var stream = new java.io.ByteArrayOutputStream();
        fast.Serialize(stream);
        // The patch below relies on the layout: the used time is the second to last 8-byte value.
        // A field appended in Serialize would shift it.
        byte[] saved = stream.ToByteArray()!;
        // Half of what it holds is used up.
        System.Buffers.Binary.BinaryPrimitives.WriteInt64BigEndian(saved.AsSpan(saved.Length - 16), HighSpeedModeSystem.maxUsableTimeMillis / 2);
        fast.Deserialize(new java.io.ByteArrayInputStream(saved));
        Assert.Equal(50, fast.rate);
        // Full experience is what lets Rankup return true; the bar starts at 50 so that the refill
        // shows.
        realm.Town.parameter[Param.Rank].exp = realm.Town.parameter[Param.Rank].maxExp;
        Assert.True(TownSystem.Rankup(Realm.World, realm.Town));
        Assert.Equal(100, fast.rate);
    }

    [Fact]
    public void A_material_is_explained_when_it_first_counts_and_when_it_is_touched()
    {
        using var realm = new Realm(0);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        realm.Live(60);
        State.SubPoint(Param.Iron, 1);
        realm.Live(60);
        string iron = StatusRenderSystem.Explain(Param.Iron)!;
        Assert.Equal(Language.LT(iron), (info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment) as AssistCommentBar)?.comment);

        // Nothing flashes up at the upper edge before it rises.
        var next = info.CreateAssistCommentBar(iron);
        info.AddPopupBar(next, force: true);
        // Checked before another frame runs, so y is still the place where the bar starts.
        Assert.True(next.y > GameView.GetInstance().GetGameHeight() / 2);
        info.RemovePopupBar(next);

        // Once is enough.
        info.RemovePopupBar(info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment)!);
        // The open comment was just removed, so one found after this second loss could only be
        // new.
        State.SubPoint(Param.Iron, 1);
        realm.Live(60);
        Assert.Null(info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment));

        // Each of the panel's values has words of its own.
        StatusRenderSystem panel = Realm.World.GetSystem<StatusRenderSystem>();
        var found = new HashSet<int>();
        int width = GameView.GetInstance().GetGameWidth();
        // Three columns by five rows (y 4 to 52) make 15 probes; a negative result means no value
        // there, and the set drops repeats.
        for (int x = width - 120; x < width; x += 40)
            for (int y = 4; y < 60; y += 12)
                if (panel.FindValue(x, y) is >= 0 and var id) found.Add(id);
        Assert.Equal([Param.Coin, Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone, Param.Stamina, Param.Rank], found.Order());
        Assert.All(found, id => Assert.NotNull(StatusRenderSystem.Explain(id)));
        Assert.StartsWith("The season", StatusRenderSystem.Explain(panel.FindValue(width - 120, 55)));
    }

    [Fact]
    public void A_town_of_many_places_shows_the_signs_of_those_where_something_waits()
    {
        using var realm = new Realm(0);
        FacilitySystem facilities = Realm.World.GetSystem<FacilitySystem>();
        Entity shop = realm.Build(MapChipData.CATEGORY_BUYER_SHOP);
        realm.Live(30);
        Assert.True(facilities.IsCalling(shop));
        foreach (int category in (int[])[MapChipData.CATEGORY_VALUABLESHOP, MapChipData.CATEGORY_COIN_TRADE, MapChipData.CATEGORY_EQUIP_EXCHANGE])
            realm.Build(category);
        Entity errands = realm.Build(MapChipData.CATEGORY_MISSION);
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        realm.Live(30);
        Assert.False(facilities.IsCalling(shop));
        // The day may bring no missions, so the expected sign follows the count.
        Assert.Equal(MissionSystem.ToDayMissionCount().All > 0, facilities.IsCalling(errands));
    }

    [Fact]
    public void A_save_remembers_the_middle_of_the_view()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        run.Click(36, 300);
        run.Step(10);
        // Holds the live array itself, so the check after saving shows whether the save moved the
        // player's cursor.
        int[] ints = State.save.ints!;
        (int x, int y) touched = (ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]);
        Assert.Null(State.SaveAndWait());
        Assert.Equal(touched, (ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]));
        using var store = lumet.tarn.io.RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        Property saved = AppData.CreateSave();
        saved.Load(store.ReadRecord(AppData.RSSYS_SAVE1)!);
        // The record holds the view's middle instead of the touched spot: a camera at 100 with a
        // view 300 wide gives 250.
        Assert.Equal((map.camX_ + map.GetGameWidth() / 2, map.camY_ + map.GetGameHeight() / 2),
            (saved.ints![AppData.SAVEI_CURSOR_X], saved.ints[AppData.SAVEI_CURSOR_Y]));
    }

    [Fact]
    public void The_next_game_begins_where_the_player_looked()
    {
        using var realm = new Realm(0);
        realm.Live(100);
        CellComponent hall = realm.Town.town.townhall.cell;
        // Two cells off the town hall, so that a view merely centred on the hall wouldn't pass.
        Vector2D<int> place = Coordinate.CellLocationToIsometric(hall.xi - 2, hall.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        State.frmGame.SetCursor(place.x, place.y);
        (int, int) view = (State.frmGame.camX_, State.frmGame.camY_);
        Assert.Null(State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // State now means the second game's AppData; that run was given the first one's host,
        // which is how it finds the save.
        Assert.Equal(view, (State.frmGame.camX_, State.frmGame.camY_));
    }

    [Fact]
    public void Only_talk_and_presents_wait_for_one_another()
    {
        int[] opening = [.. Data.eventData.Where(row => row?.execScript is { } script && script.Any(line => line[0] == (int)Script.Type.MenuOpen))
            .Select(row => row.id)];
        // Matches only scripts of exactly one line with two entries, so talk mixed with anything
        // else is left out.
        int[] talking = [.. Data.eventData.Where(row => row?.execScript is [[(int)Script.Type.Talk, _]]).Select(row => row.id)];
        // Assert.All passes on an empty list, so without these two checks a changed table could
        // make the test prove nothing.
        Assert.NotEmpty(opening);
        Assert.NotEmpty(talking);
        Assert.All(opening, id => Assert.True(AppData.OpensSomething(id)));
        Assert.All(talking, id => Assert.False(AppData.OpensSomething(id)));
    }
}
