using System.Numerics;

namespace tests.screens;

public class MapViewTests
{
    [Fact]
    public void Frames_that_a_slow_machine_loses_leave_nothing_behind()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 20);
        var game = AppData.GetInstance();
        game.frmGame.Update();
        int once = game.zsortObjectSizes_.Sum();
        game.frmGame.Update();
        Assert.InRange(game.zsortObjectSizes_.Sum(), once * 9 / 10, once * 11 / 10);
    }

    [Fact]
    public void Only_a_slow_machine_makes_up_for_frames_and_nobody_who_comes_from_a_menu()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GameForm map = AppData.GetInstance().frmGame;
        long skipped = java.lang.JSystem.Skipped;
        Assert.Equal(1, Play(frames: 20, length: 50, pause: 0));
        // A long time in a menu doesn't make the machine a slow one.
        Assert.Equal(1, Play(frames: 5, length: 50, pause: 2000));
        // On a slow machine each frame stands for two.
        Assert.Equal(2, Play(frames: 10, length: 100, pause: 0));
        java.lang.JSystem.Skipped = skipped;

        int Play(int frames, int length, int pause)
        {
            for (int i = 0; i < 10; i++, java.lang.JSystem.Skipped += pause)
                for (int k = 0; k < frames; k++, java.lang.JSystem.Skipped += length) map.CheckFpsBoost();
            return Enumerable.Range(0, 20).Max(_ => map.GetFpsSkipNum());
        }
    }

    /// <summary>What lies there has a sign of its own, such as when the outing arrives.</summary>
    [Fact]
    public void No_cursor_stays_where_a_flight_or_a_tool_has_ended()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        CursorRenderSystem cursor = Worlds.Instance.Main.GetSystem<CursorRenderSystem>();
        Press();
        AppData.GetInstance().Push(SubForm.CreateCameraMove(map.camX_, map.camY_, null, 5));
        run.Step(8);
        Assert.False(cursor.NeedsDrawDynamic());
        // What a tool has marked goes with the tool.
        map.ChangeState(GameForm.STATE_DESTRUCT);
        Press();
        map.ChangeState(GameForm.STATE_MAIN);
        Assert.False(cursor.NeedsDrawDynamic());

        void Press()
        {
            run.Click(240, 300);
            // A touch on the map marks the place.
            Assert.True(cursor.NeedsDrawDynamic());
        }
    }

    [Fact]
    public void Between_two_updates_the_map_follows_the_hand()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        run.Step(5);
        IHostApp app = Main.GetInstance();
        Assert.False(app.MovesOn);
        for (int i = 0; i <= 10; i++)
            run.Host.Script.Enqueue([new InputEvent(i == 0 ? InputKind.MouseDown : InputKind.MouseMove, 0, 200 + 6 * i, 500)]);
        run.Step(11);
        (int x, int y) = (map.camX_, map.camY_);
        // A map that is dragged is drawn between two updates, too.
        Assert.True(app.MovesOn);

        // The map lies further on, and what's fixed to the screen stays.
        run.Host.IsLogging = true;
        float near = ShowAt(270), far = ShowAt(290);
        Assert.Equal(20, far - near, 0.01f);
        // While the hand rests, nothing is drawn anew.
        Assert.False(app.RepaintMoving());
        // Between two updates only the map's picture moves: the map's own place changes with the next update.
        Assert.Equal((x, y), (map.camX_, map.camY_));
        run.Host.IsLogging = false;

        // A map that rests is drawn once for each update.
        run.Host.Dragging = null;
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 290, 500)]);
        run.Step(60);
        Assert.False(app.MovesOn);

        float ShowAt(int place)
        {
            run.Host.Log.Clear();
            run.Host.Dragging = (place, 500);
            // When the hand has moved on, the map is drawn anew.
            Assert.True(app.RepaintMoving());
            return (run.Host.Log[0].Transform.M41 - run.Host.Log[^1].Transform.M41) * run.Host.Width / 2;
        }
    }

    /// <summary>The bar at the foot makes room for a menu, and comes back.</summary>
    [Fact]
    public void Menus_and_windows_of_another_size_move_no_ground()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        run.Step(5);
        SubForm menu = SubForm.MakeDialog("One");
        AppData.GetInstance().Push(menu);
        Rest();
        menu.Pop();
        Rest();
        run.Host.Resize(run.Host.Width + 240, run.Host.Height + 160);
        Rest();

        void Rest()
        {
            for (int i = 0; i < 10; i++)
            {
                run.Step();
                Assert.False(((IHostApp)Main.GetInstance()).MovesOn);
            }
        }
    }

    [Fact]
    public void Between_two_messages_the_map_doesnt_show()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        var forms = FormManager.GetInstance();
        SubForm first = SubForm.MakeDialog("One"), second = SubForm.MakeDialog("Two");
        AppData.GetInstance().Push(first);
        run.Step(GameRun.Look);
        map.delayForms_.AddElement(second);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        for (int i = 0; i < 10 && forms.GetTopForm() != second; i++)
        {
            int pictures = run.Host.Frames;
            run.Step();
            Assert.True(run.Host.Frames == pictures || forms.GetTopForm() != map);
        }
        // The second message follows by itself.
        Assert.Same(second, forms.GetTopForm());

        // Behind the last message the map is there again.
        run.Step(GameRun.Look);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run.Step(3);
        int last = run.Host.Frames;
        run.Step();
        Assert.Equal((last + 1, true), (run.Host.Frames, forms.GetTopForm() == map));
    }

    /// <summary>At each zoom, and in each picture on the way from one to the next.</summary>
    [Fact]
    public void The_wheel_leaves_what_is_below_the_mouse_where_it_is()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        IHostApp app = Main.GetInstance();
        (int X, int Y) mouse = (run.Host.Width / 5, run.Host.Height * 2 / 3);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, mouse.X, mouse.Y)]);
        run.Step(3);
        (int X, int Y) place = map.MousePlace;
        HashSet<int> zooms = [];
        foreach (int notch in (int[])[.. Enumerable.Repeat(1, 5), .. Enumerable.Repeat(-1, 9), .. Enumerable.Repeat(1, 5)])
        {
            run.Host.Script.Enqueue([new InputEvent(InputKind.Wheel, 0, 0, notch)]);
            for (int update = 0; update < 5; update++)
            {
                run.Step();
                if (!app.MovesOn) continue;
                foreach (float passed in (float[])[0.3f, 0.7f, 1])
                {
                    run.Host.Log.Clear();
                    run.Host.IsLogging = true;
                    app.Passed = passed;
                    Assert.True(app.RepaintMoving());
                    run.Host.IsLogging = false;
                    // The place that is below the mouse when the view has arrived
                    Matrix4x4 ground = run.Host.Log[0].Transform, window = run.Host.Log[^1].Transform;
                    float x = 2f * mouse.X / run.Host.Width - 1, y = 1 - 2f * mouse.Y / run.Host.Height;
                    float offX = ((x - window.M41) / window.M11 * ground.M11 + ground.M41 - x) * run.Host.Width / 2,
                        offY = ((y - window.M42) / window.M22 * ground.M22 + ground.M42 - y) * run.Host.Height / 2;
                    Assert.True(Math.Abs(offX) < 4 && Math.Abs(offY) < 4, $"zoom {map.scale_}, {passed}: {offX}, {offY}");
                }
            }
            zooms.Add(map.scale_);
            int dots = 2 + 100 / map.scale_;
            // However often the wheel turns, the ground below the mouse doesn't drift away.
            Assert.True(Math.Abs(map.MousePlace.X - place.X) <= dots && Math.Abs(map.MousePlace.Y - place.Y) <= dots,
                $"zoom {map.scale_}: {place} became {map.MousePlace}");
        }
        // The zoom has more than seven steps.
        Assert.True(zooms.Count > 7, string.Join(' ', zooms));
    }

    /// <summary>Otherwise the next press would tear down something else. What is near the edge goes out of sight on the way.</summary>
    [Theory]
    [InlineData(GameForm.STATE_DESTRUCT, 40, 30)]
    [InlineData(GameForm.STATE_BUILD, 40, 30)]
    [InlineData(GameForm.STATE_BUILD, 90, -60)]
    public void What_a_tool_has_marked_stays_marked_while_the_map_is_zoomed(int tool, int right, int down)
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        map.world_.GetSystem<ChipPlaceSystem>().SetMapChipData(Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BARRIER }));
        map.ChangeState(tool);
        run.Step(5);
        map.SlideView(right, down);
        Vector2D<int> marked = MapCursor.GetCell(map.world_);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, run.Host.Width * 2 / 5, run.Host.Height * 2 / 5)]);
        run.Step(3);
        HashSet<int> zooms = [];
        foreach (int notch in (int[])[-1, -1, 1, 1, 1, 1, 1, 1, -1, -1, -1])
        {
            run.Host.Script.Enqueue([new InputEvent(InputKind.Wheel, 0, 0, notch)]);
            run.Step(5);
            zooms.Add(map.scale_);
            Vector2D<int> now = MapCursor.GetCell(map.world_);
            Assert.Equal((marked.x, marked.y), (now.x, now.y));
        }
        Assert.True(zooms.Count > 3, string.Join(' ', zooms));
        int zoom = map.scale_;
        // The minus key zooms, too, and leaves the mark where it was.
        new KeyHands(run).Press(KeyCode.Minus);
        Assert.NotEqual(zoom, map.scale_);
        Vector2D<int> last = MapCursor.GetCell(map.world_);
        Assert.Equal((marked.x, marked.y), (last.x, last.y));
    }

    /// <summary>Who looks elsewhere moves the map there: a plan waits where it was, and what marks a place comes along.</summary>
    [Theory]
    [InlineData(GameForm.STATE_BUILD, true)]
    [InlineData(GameForm.STATE_DESTRUCT, false)]
    public void A_drag_moves_no_tool_out_of_sight(int tool, bool staysOnGround)
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        map.world_.GetSystem<ChipPlaceSystem>().SetMapChipData(Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BARRIER }));
        map.ChangeState(tool);
        run.Step(5);
        Vector2D<int> marked = MapCursor.GetCell(map.world_);
        Turn(-4, run.Host.Width / 2, run.Host.Height / 2);
        Turn(7, run.Host.Width / 10, run.Host.Height * 3 / 4);
        Assert.False(map.SeesCursor);
        for (int i = 0; i <= 10; i++) run.Host.Script.Enqueue([new InputEvent(i == 0 ? InputKind.MouseDown : InputKind.MouseMove, 0, 140 + 20 * i, 500)]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 340, 500)]);
        run.Step(60);
        Vector2D<int> now = MapCursor.GetCell(map.world_);
        // When a drag moves the map, a plan stays at its place, and the mark of the demolition tool stays in view.
        Assert.Equal(staysOnGround, (marked.x, marked.y) == (now.x, now.y));
        Assert.Equal(staysOnGround, !map.SeesCursor);
        if (!staysOnGround) return;

        // When the place is out of sight, a press first shows where something would be built, and builds nothing yet.
        new KeyHands(run).Press(KeyCode.Return);
        now = MapCursor.GetCell(map.world_);
        Assert.Equal((true, marked.x, marked.y), (map.SeesCursor, now.x, now.y));

        void Turn(int notches, int x, int y)
        {
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
            run.Step(3);
            for (int i = 0; i < Math.Abs(notches); i++)
            {
                run.Host.Script.Enqueue([new InputEvent(InputKind.Wheel, 0, 0, Math.Sign(notches))]);
                run.Step(5);
            }
        }
    }

    /// <summary>A sign of the map may lie behind it.</summary>
    [Fact]
    public void A_button_of_the_screen_hears_each_touch_on_it()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        const int sign = GameView.VALUE_UI_BUTTON + 99;
        var view = GameView.GetInstance();
        List<TouchComponent> buttons = [];
        for (int i = 0; i < view.GetComponentLength(); i++)
            if (view.GetComponent(i) is { id: GameView.ID_BUTTON, drawn: not null } area && !view.IsAddedLater(area)
                // The guide's words keep away from signs.
                && (area.value & ~0xFFFF) is not (GameView.VALUE_TUTORIAL_EXECUTE_BUTTON or GameView.VALUE_TUTORIAL_COMPLETE_BUTTON)) buttons.Add(new(area));
        Assert.NotEmpty(buttons);
        foreach (TouchComponent button in buttons)
        {
            (int x, int y, int w, int h) = button.drawn!.Value;
            int ratio = (int)view.GetScaleRatio();
            GameView.AddTouchDelay(g: null, GameView.ID_BUTTON, (x - 20) * ratio / 100, (y - 20) * ratio / 100, w + 40, h + 40, sign, opt: null);
            run.Step();
            // A sign behind the button takes no touch from it.
            Assert.Equal(button.value, Hands.FindTouched(x + w / 2, y + h / 2)?.value);
        }
    }

    /// <summary>On the map a bar lies below it; the menu takes that place, too.</summary>
    [Fact]
    public void Behind_a_menu_the_map_fills_the_window()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        (int width, int height) = (run.Host.Width, run.Host.Height);
        // On the map itself a bar lies at the foot of the window.
        Assert.InRange(FindEnds().Bottom, height * 0.9f, height - 1);
        (string What, Action Move)[] cases =
        [
            ("at rest", () => run.Step()),
            ("on a trip", () =>
            {
                map.SlideView(20, 10);
                run.Step();
            }),
            // The hand is far ahead of what the map has heard of it.
            ("held, to the right", () => Drag(90)),
            ("held, to the left", () => Drag(-90)),
        ];
        foreach ((string what, Action move) in cases)
        {
            move();
            AppData.GetInstance().Push(new RealmInfo());
            run.Step(3);
            var (left, top, right, bottom) = FindEnds();
            // Behind a menu the map fills the window.
            Assert.True(left < 0.5f && top < 0.5f && right > width - 0.5f && bottom > height - 0.5f, $"{what}: {(left, top, right, bottom)}");
            AppData.GetInstance().PopAllSubForms();
            run.Host.Dragging = null;
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 240, 500)]);
            run.Step(30);
        }

        void Drag(int ahead)
        {
            run.Host.Dragging = (240 + ahead, 500 + ahead);
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, 200, 460)]);
            for (int i = 1; i <= 8; i++) run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 200 + 5 * i, 460 + 5 * i)]);
            run.Step(9);
        }

        (float Left, float Top, float Right, float Bottom) FindEnds()
        {
            run.Host.Log.Clear();
            run.Host.IsLogging = true;
            run.Step();
            run.Host.IsLogging = false;
            int layer = GameForm.offscreen_!.Image.GetImage()!.Id;
            NullHost.Drawn[] drawn = [.. run.Host.Log.Where(one => one.Target == 0 && one.Material.Texture == layer)];
            (float X, float Y)[] corners = [.. drawn.SelectMany(one => one.Vertices.Select(v =>
                ((v.X * one.Transform.M11 + one.Transform.M41 + 1) * width / 2, (1 - v.Y * one.Transform.M22 - one.Transform.M42) * height / 2)))];
            return (corners.Min(c => c.X), corners.Min(c => c.Y), corners.Max(c => c.X), corners.Max(c => c.Y));
        }
    }

    [Fact]
    public void The_view_follows_the_wheel_the_finger_and_the_keys_and_is_never_left_blurred()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);

        // Turned forward, the wheel makes the map larger, and back smaller. Each notch is seen, also the first ones; two halves make one.
        List<int> zooms = [];
        foreach (float notches in (float[])[1, -1, -1, 0.5f, 0.5f])
        {
            run.Host.Script.Enqueue([new InputEvent(InputKind.Wheel, 0, 0, notches)]);
            run.Step(3);
            zooms.Add(map.scale_);
        }
        Assert.Equal([120, 100, 80, 80, 100], zooms);

        // Two fingers that come apart bring the map nearer, whatever numbers the screen has for them.
        for (int apart = 40; apart <= 140; apart += 10)
            run.Host.Script.Enqueue([.. new[] { 1, -1 }.Select(side => new InputEvent(apart == 40 ? InputKind.TouchDown : InputKind.TouchMove, 58 + side,
                240 + side * apart, 500))]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.TouchUp, 57, 100, 500), new InputEvent(InputKind.TouchUp, 59, 380, 500)]);
        run.Step(20);
        Assert.InRange(map.scale_, 101, 200);
        map.SetScale(100);

        // The view stops at the edge of the island, and the zoom has its ends, too.
        (int cameraX, int cameraY) = (map.camX_, map.camY_);
        foreach (int way in (int[])[-1, 1])
        {
            map.SetCameraPosition(way * 1_000_000, way * 1_000_000);
            Assert.InRange(Math.Abs(map.camX_) + Math.Abs(map.camY_), 0, 10_000);
            map.SetScale(100 + way * 1000);
            Assert.InRange(map.scale_, 25, 200);
        }
        map.SetScale(100);
        map.SetCameraPosition(cameraX, cameraY);

        // The ground goes along with the hand that drags it, also slowly and when it's enlarged.
        map.SetScale(200);
        int left = map.camX_;
        for (int i = 0; i <= 43; i++) run.Host.Script.Enqueue([new InputEvent(i == 0 ? InputKind.MouseDown : InputKind.MouseMove, 0, 100 + 2 * i, 500)]);
        for (int i = 0; i < 12; i++) run.Host.Script.Enqueue([]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 186, 500)]);
        run.Step(60);
        Assert.InRange(left - map.camX_, 19, 21);

        // A key moves the view from where it is, whatever was touched before.
        run.Click(36, 36);
        (int x, int y) = (map.camX_, map.camY_);
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.LeftArrow)]);
        run.Step();
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.LeftArrow)]);
        run.Step(3);
        Assert.InRange(x - map.camX_, 1, 12);
        Assert.Equal(y, map.camY_);

        // Time runs fast while its button is held.
        AppData.GetInstance().SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        run.Step(GameRun.Look);
        var view = GameView.GetInstance();
        TouchComponent fast = view.GetComponent(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON)!;
        (float fastX, float fastY) = (view.GetX() + (fast.x + 20) * view.GetScaleRatio() / 100, view.GetY() + (fast.y + 20) * view.GetScaleRatio() / 100);
        int[] settings = AppData.GetInstance().sysSave.ints!;
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, fastX, fastY)]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, fastX, fastY)]);
        run.Step(5);
        Assert.Equal(AppData.GAME_SPEED_HIGH_SPEED, settings[AppData.SYSSAVEI_GAME_SPEED]);
        AppData.GetInstance().Push(new MainMenu());
        run.Step(3);
        // Behind a menu the map is blurred.
        Assert.True(GameForm.offscreen_!.Blur);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, fastX, fastY)]);
        run.Step(3);
        AppData.GetInstance().PopAllSubForms();
        run.Step(3);
        // Without the menu the map is sharp again. The button for fast-forward was let go meanwhile, and so time no longer runs fast.
        Assert.False(GameForm.offscreen_.Blur);
        Assert.NotEqual(AppData.GAME_SPEED_HIGH_SPEED, settings[AppData.SYSSAVEI_GAME_SPEED]);

        // In menus a notch moves the list by a line at once, as far as its end.
        ScrollList list = new ScrollList(1, 3, 10, 10, 20, 0, ScrollList.DEFAULT_VALUE_TYPE, 0, drawsScrollBar: true).SetElementSize(100, 20);
        KInput.wheel_ = -0.1f;
        list.Update(true);
        Assert.Equal(-20, list.GetScroll());
        // The wheel only scrolls a list: what is chosen in it stays chosen.
        Assert.Equal(0, list.GetCursorIndex());
        for (int i = 0; i < 20; i++) list.Update(true);
        Assert.Equal(-140, list.GetScroll());
        KInput.wheel_ = 0;

        // In the airship, too, the arrow keys move the view.
        var ship = new AirshipForm();
        FormManager.GetInstance().ChangeCurrentForm(ship, async: false);
        run.Step(5);
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.LeftArrow)]);
        run.Step(5);
        Assert.True(((IHostApp)Main.GetInstance()).MovesOn);
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.LeftArrow)]);
        run.Step(3);
        Assert.True(ship.camX_ < 0 && FormManager.GetInstance().GetTopForm() == ship, run.Errors);
        // Who has come near can go as far away as before.
        int farthest = ship.GetScaleMin();
        foreach (int pinch in (int[])[100, -200, -200]) ship.OnTouchCamera(TouchEvent.TYPE_PINCH, 0, new TouchEvent { pinch = pinch });
        Assert.Equal(farthest, ship.GetScaleMin());
        // The way back leads to the realm.
        Canvas.GetInstance().KeyClick(Canvas.KEY_SOFT2);
        run.Step(5);
        Assert.Equal((map, null), (FormManager.GetInstance().GetTopForm(), Worlds.Instance.Airship));
        Assert.True(run.Errors == "", run.Errors);
    }

    [Fact]
    public void Each_arrow_key_leads_the_view_its_way_and_faster_when_it_is_held()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        (int X, int Y) home = (-600, 900);
        foreach ((KeyCode[] keys, int x, int y) in ((KeyCode[], int, int)[])[([KeyCode.LeftArrow], -1, 0), ([KeyCode.RightArrow], 1, 0),
            ([KeyCode.UpArrow], 0, -1), ([KeyCode.DownArrow], 0, 1), ([KeyCode.RightArrow, KeyCode.DownArrow], 1, 1)])
        {
            map.SetCameraPosition(home.X, home.Y);
            run.Step(2);
            run.Host.Script.Enqueue([.. keys.Select(key => new InputEvent(InputKind.KeyDown, (int)key))]);
            run.Step(6);
            (int X, int Y) soon = (map.camX_ - home.X, map.camY_ - home.Y);
            Assert.Equal((x, y), (Math.Sign(soon.X), Math.Sign(soon.Y)));
            run.Step(24);
            (int X, int Y) before = (map.camX_, map.camY_);
            run.Step(6);
            Assert.True(Math.Abs(map.camX_ - before.X) + Math.Abs(map.camY_ - before.Y) > Math.Abs(soon.X) + Math.Abs(soon.Y), $"{keys[0]} gets no faster.");
            run.Host.Script.Enqueue([.. keys.Select(key => new InputEvent(InputKind.KeyUp, (int)key))]);
            run.Step(3);
        }
    }

    [Fact]
    public void After_a_flick_the_view_runs_on()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        run.Click(240, 400);
        // All in one frame: on a slow machine it would be no flick.
        map.OnTouchCamera(TouchEvent.TYPE_DOWN, 0, new TouchEvent { x = 100, y = 200 });
        for (int i = 1; i <= 4; i++) map.OnTouchCamera(TouchEvent.TYPE_GRID_DRAG, 0, new TouchEvent { x = 100 + 10 * i, y = 200, dx = 10 });
        map.OnTouchCamera(TouchEvent.TYPE_UP, 0, new TouchEvent { x = 140, y = 200 });
        int left = map.camX_;
        run.Step(30);
        // The view runs on when the finger has left it.
        Assert.InRange(left - map.camX_, 10, 300);
        // After running on, the view comes to rest.
        left = map.camX_;
        run.Step(30);
        Assert.Equal(left, map.camX_);
    }

    [Fact]
    public void A_save_remembers_the_middle_of_the_view()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        run.Click(36, 300);
        run.Step(10);
        int[] ints = Realm.State.save.ints!;
        (int x, int y) touched = (ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]);
        Assert.Null(Realm.State.SaveAndWait());
        // To save the game doesn't change which place was touched last.
        Assert.Equal(touched, (ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]));
        using var store = lumet.tarn.io.RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        Property saved = AppData.CreateSave();
        saved.Load(store.ReadRecord(AppData.RSSYS_SAVE1)!);
        // What is saved is the middle of the view.
        Assert.Equal((map.camX_ + map.GetGameWidth() / 2, map.camY_ + map.GetGameHeight() / 2),
            (saved.ints![AppData.SAVEI_CURSOR_X], saved.ints[AppData.SAVEI_CURSOR_Y]));
    }

    [Fact]
    public void The_next_game_begins_where_the_player_looked()
    {
        using var realm = new Realm(0);
        realm.Live(100);
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> place = Coordinate.CellLocationToIsometric(hall.xi - 2, hall.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        Realm.State.frmGame.SetCursor(place.x, place.y);
        (int, int) view = (Realm.State.frmGame.camX_, Realm.State.frmGame.camY_);
        // From how far away the map can be seen is the player's choice.
        int usual = Realm.State.frmGame.GetScaleMin();
        Realm.State.frmGame.SetTouchValue(GameView.VALUE_ZOOM_OUT, 0);
        int farthest = Realm.State.frmGame.GetScaleMin();
        Assert.True(farthest < usual, $"{farthest} after {usual}");
        // The next game shows the same place, and the player can zoom out as far as before.
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Assert.Equal(view, (Realm.State.frmGame.camX_, Realm.State.frmGame.camY_));
        Assert.Equal(farthest, Realm.State.frmGame.GetScaleMin());

        Realm.State.frmGame.SetCursor(0, 0);
        Assert.False(SeesTown());
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun last = new GameRun(next.Host).ReachMap();
        // Who left the map far from all towns comes back to their town.
        Assert.True(SeesTown());

        static bool SeesTown() => Realm.World.GetSystem<TownSystem>().currentTown!.town.townhall.cell is var hall
            && Realm.World.GetSystem<CameraScrollSystem>().IsInSight(hall.xi, hall.yi);
    }
}
