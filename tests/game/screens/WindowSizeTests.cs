/*
 * Resizes the window of a running game and checks that the map, menus, lists and a drag stay where
 * the player left them. Each test starts a GameRun of its own, while the game itself is reached
 * through the instances of GameView, AppData and FormManager. Input is queued on run.Host and a
 * new size is set there too, and both take effect only once the run is stepped, so the steps
 * between a change and its assertion belong to the test. Game sizes are counted in dots, window
 * sizes in pixels, and GetScaleRatio gives the pixels of a dot in per cent.
 */
namespace tests.screens;

public class WindowSizeTests
{
    /// <summary>
    /// The order counts, since each size is entered from the one before it: 480 x 800 is reached
    /// once from a very wide window and once from a nearly square one. 1001 x 701 leaves a rest
    /// with any dot of two or more pixels that divides neither side.
    /// </summary>
    private static readonly (int Width, int Height)[] sizes_ =
        [(1280, 720), (240, 400), (3440, 1440), (480, 800), (800, 600), (1366, 768), (1920, 1080), (2560, 1440), (1001, 701), (480, 800)];

    private static GameView View => GameView.GetInstance();

    [Fact]
    public void The_map_fills_windows_of_every_shape_and_each_click_is_where_the_pointer_is()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        int[] save = AppData.GetInstance().save.ints!;
        foreach (int zoom in (int[])[100, 200])
        {
            // Zoom and window size are independent, so the whole row of sizes is gone through for
            // each zoom, and the steps let the new scale settle before the middle is measured.
            map.SetScale(zoom);
            run.Step(3);
            foreach ((int width, int height) in sizes_)
            {
                (int x, int y) = GetMiddle(map);
                // The middle was read just before, so each size is compared with its predecessor
                // and not with the first window.
                run.Host.Resize(width, height);
                run.Step(3);
                // The whole pixels of one dot: a ratio of 300 gives 3.
                int dot = (int)View.GetScaleRatio() / 100;
                string size = $"{width} x {height} at {zoom} %: ";
                // The width in dots is rounded up, so that no strip stays empty, but by less than
                // one dot. With dots of 2 pixels, a window of 1001 needs 501 dots, and 1002 lies
                // in the allowed range from 1001 to 1002.
                Assert.True(View.GetX() == 0 && View.GetY() == 0 && View.GetGameWidth() * dot is var w && w >= width && w < width + dot,
                    size + View.GetGameWidth());
                Assert.True(View.FullHeight * dot is var h && h >= height && h < height + dot, size + View.FullHeight);
                (int newX, int newY) = GetMiddle(map);
                // Halving whole numbers loses up to a dot on either side of the comparison, hence
                // the tolerance of 2.
                Assert.True(Math.Abs(newX - x) <= 2 && Math.Abs(newY - y) <= 2, $"{size}the map moved by {newX - x}, {newY - y}");

                // What hangs at the edges is there, and can be reached.
                TouchComponent[] buttons = [.. Enumerable.Range(0, View.GetComponentLength()).Select(i => View.GetComponent(i))
                    .Where(area => area.id == GameView.ID_BUTTON && (area.value & ~0xFFFF) == GameView.VALUE_MENU_BUTTON)];
                // The mask drops the low 16 bits of value, so menu buttons that differ only there
                // are counted together. A missing button would otherwise go unnoticed, as the loop
                // below only looks at those it finds.
                Assert.Equal(MenuSystem.MENUS.Length, buttons.Length);
                foreach (TouchComponent button in buttons)
                    Assert.True(button.x >= 0 && button.x + button.width <= View.GetGameWidth() + 2 && button.y + button.height <= View.GetGameHeight(),
                        size + button.value);
                (float px, float py) = (width * 0.4f, height * 0.7f);
                // The pointer is moved to the spot before the button goes down, both in window
                // pixels.
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, px, py)]);
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, px, py)]);
                run.Step(4);
                // A click on the map is where the pointer is.
                Assert.InRange(save[AppData.SAVEI_CURSOR_X] - map.camX_ - px / dot * 100 / zoom, -1, 1);
                // Pixels become map units by dividing by the dot and then by the zoom: with py =
                // 504, a dot of 2 pixels and 200 %, the cursor has to be 126 below the camera's
                // corner.
                Assert.InRange(save[AppData.SAVEI_CURSOR_Y] - map.camY_ - py / dot * 100 / zoom, -1, 1);
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, px, py)]);
                run.Step(3);
                // The click may have opened something on the map, which would lie over the next
                // size's buttons and take its click.
                AppData.GetInstance().PopAllSubForms();
                run.Step(2);
            }
        }
        Assert.Equal("", run.Errors);
    }

    [Fact]
    public void After_a_size_that_hardly_shows_anything_the_map_is_where_it_was()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        (int width, int height) = (run.Host.Width, run.Host.Height);
        // Away from where the map opens, so that a camera that is merely set back to its start
        // would be noticed. The corner is read after the steps, as the game may still have
        // adjusted it.
        map.SetCameraPosition(-1500, 200);
        run.Step(3);
        (int, int) corner = (map.camX_, map.camY_);
        // The first window size has to come last, because the corner can only be compared at equal
        // sizes.
        foreach ((int w, int h) in new[] { (4000, 300), (240, 2000), (width, height) })
        {
            run.Host.Resize(w, h);
            run.Step(3);
        }
        // No tolerance here: roundings on the way through the other sizes mustn't add up.
        Assert.Equal(corner, (map.camX_, map.camY_));
    }

    [Fact]
    public void The_first_picture_in_another_size_is_whole()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        foreach ((int width, int height) in sizes_)
        {
            run.Host.Resize(width, height);
            // A single step gives the first picture after the change. What is laid out one frame
            // late differs from the state after the three further steps.
            run.Step();
            var first = (map.camX_, map.camY_, GameForm.offscreen_!.Width, GameForm.offscreen_.Height);
            (int, int, int)[] places = GetPlaces();
            run.Step(3);
            // The size of the offscreen picture is compared along with the camera, so a picture
            // still drawn at the old size fails too.
            Assert.Equal((map.camX_, map.camY_, GameForm.offscreen_.Width, GameForm.offscreen_.Height), first);
            // What can be touched is at its place in the first picture, too.
            Assert.Equal(GetPlaces(), places);
        }
        Assert.Equal("", run.Errors);
    }

    [Fact]
    public void A_menu_offers_the_same_in_every_window_also_when_it_changes_meanwhile()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 20);
        var mouse = Hands.Make("mouse", run);
        foreach (int type in (int[])[SubForm.TYPE_MENU, SubForm.TYPE_CONFIG, SubForm.TYPE_SHOP_SELECT])
        {
            AppData.GetInstance().Push(SubForm.Create(type));
            run.Step(20);
            (int, int, int)[] choices = GetPlaces();
            // Two empty lists would be equal in any window, and the comparison below would prove
            // nothing.
            Assert.NotEmpty(choices);
            foreach ((int width, int height) in sizes_)
            {
                run.Host.Resize(width, height);
                run.Step(3);
                // GetPlaces takes off half of what the width has beyond 240: in a window 640 dots
                // wide, x = 300 counts as 300 - 200 = 100. Choices that stay centred therefore
                // have equal places at any width.
                Assert.Equal(choices, GetPlaces());
            }
            run.Step(GameRun.Look);
            mouse.GoBack();
            run.Step(5);
            // Back closes the menu in any window.
            Assert.False(FormManager.GetInstance().GetTopForm() is SubForm menu && menu.type_ == type);
            GrownRealm.Settle(run, 5);
        }
        Assert.Equal("", run.Errors);
    }

    /// <summary>However little there is to build yet: what comes later moves no card.</summary>
    [Fact]
    public void A_list_has_as_many_columns_as_a_wide_window_holds_and_a_click_reaches_each_of_them()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 20);
        var menu = SubForm.Create(SubForm.TYPE_BUILD);
        AppData.GetInstance().Push(menu);
        run.Step(20);
        // The first size returns at the end, to show that the columns also become fewer again,
        // from 6 over 3 to 2.
        foreach ((int width, int height, int columns) in ((int, int, int)[])[(480, 800, 2), (1280, 720, 5), (3440, 1440, 6), (800, 600, 3), (480, 800, 2)])
        {
            run.Host.Resize(width, height);
            run.Step(GameRun.Look);
            TouchComponent[] plans =
                [.. Enumerable.Range(0, View.GetComponentLength()).Select(i => View.GetComponent(i)).Where(area => area.id == GameView.ID_LIST)];
            // Cards at the height of the first one form the first row, so their number is the
            // number of columns.
            Assert.Equal(columns, plans.Count(plan => plan.y == plans[0].y));
            TouchComponent last = plans[columns - 1];
            // The last column ends where the window ends.
            Assert.InRange(plans[0].x + last.x + last.width - View.GetGameWidth(), -12, 12);
            // Two dots inside the upper right corner, the part of the row farthest from the left
            // edge.
            Click(last.x + last.width - 2, last.y + 2);
            // A click on the last card of the row chooses it.
            Assert.Equal(columns - 1, menu.select2_);
            // A click on the curtain beside the list chooses nothing and closes nothing.
            Click(3, last.y + 2);
            Assert.Equal(columns - 1, menu.select2_);
            Assert.Same(menu, FormManager.GetInstance().GetTopForm());
        }
        Assert.Equal("", run.Errors);

        // Takes dots and turns them into window pixels: at a ratio of 300, x = 3 becomes 9.
        void Click(int x, int y)
        {
            (float px, float py) = (x * View.GetScaleRatio() / 100, y * View.GetScaleRatio() / 100);
            foreach (InputKind kind in (InputKind[])[InputKind.MouseMove, InputKind.MouseDown, InputKind.MouseUp])
                run.Host.Script.Enqueue([new InputEvent(kind, 0, px, py)]);
            // The three events are queued one by one, and the steps have to suffice for them.
            run.Step(5);
        }
    }

    [Fact]
    public void A_list_goes_on_to_the_foot_of_a_window_unless_its_keys_would_cover_it()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 20);
        AppData.GetInstance().Push(SubForm.Create(SubForm.TYPE_TROPHY));
        run.Step(20);
        foreach ((int width, int height, bool isLong) in ((int, int, bool)[])[(480, 800, false), (1280, 720, false), (720, 640, true)])
        {
            run.Host.Resize(width, height);
            run.Step(3);
            TouchComponent[] trophies =
                [.. Enumerable.Range(0, View.GetComponentLength()).Select(i => View.GetComponent(i)).Where(area => area.id == GameView.ID_LIST)];
            // The dots between the foot of the lowest card and the foot of the window.
            int room = View.GetGameHeight() - trophies.Max(trophy => trophy.y + trophy.height);
            Assert.True(isLong ? room < 20 : room >= 36, $"{width} x {height}: {room} below the list");
        }
        Assert.Equal("", run.Errors);
    }

    [Fact]
    public void Side_keys_choose_within_a_line_and_the_arrows_beside_a_town_lead_to_the_next_one()
    {
        using var run = new GameRun();
        World world = GrownRealm.Begin(run);
        GrownRealm.Grow(run, world, residents: 10);
        GrownRealm.Settle(run, 20);
        TownSystem towns = world.GetSystem<TownSystem>();
        // With a single town the arrow would have nowhere to lead.
        Assert.True(towns.townsCount > 1);
        var menu = SubForm.Create(SubForm.TYPE_BUILD);
        AppData.GetInstance().Push(menu);
        run.Step(20);
        Entity? town = towns.currentTown;
        int before = menu.select2_;
        Canvas.GetInstance().KeyClick(Canvas.KEY_RIGHT);
        run.Step(3);
        // The key moves the choice by one card and leaves the town alone. The arrow below has to
        // do the reverse.
        Assert.Equal((before + 1, town), (menu.select2_, towns.currentTown));
        // The arrow beside the town leads to the next one, and the choice in the list stays.
        Assert.True(Hands.Make("mouse", run).Choose(TouchComponent.GetKey(GameView.ID_KEYPRESS, GameView.VALUE_TOWN | 1)));
        Assert.Equal(before + 1, menu.select2_);
        Assert.NotSame(town, towns.currentTown);
        Assert.Equal("", run.Errors);
    }

    [Fact]
    public void A_drag_goes_on_while_the_window_changes()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        // Presses at x = 100 and moves in steps of 4 to 140. The button isn't released, so the
        // resize falls into the drag.
        for (int i = 0; i <= 10; i++) run.Host.Script.Enqueue([new InputEvent(i == 0 ? InputKind.MouseDown : InputKind.MouseMove, 0, 100 + 4 * i, 400)]);
        run.Step(14);
        run.Host.Resize(1280, 720);
        run.Step(3);
        (int x, int y) = (map.camX_, map.camY_);
        // Goes on from 140, where the pointer was, so that the resize itself adds no way.
        for (int i = 0; i <= 10; i++) run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 140 + 4 * i, 400)]);
        run.Step(14);
        // The pointer went 40 pixels to the right, at 2 pixels a dot about 20 dots, and the camera
        // goes left by as much.
        Assert.InRange(x - map.camX_, 18, 22);
        Assert.Equal(y, map.camY_);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 180, 400)]);
        run.Step(3);
        Assert.Equal("", run.Errors);
    }

    /// <summary>What can be touched, seen from the 240 dots in the middle.</summary>
    /// <summary>Without the news of the maker, which other tests may have left: they only have room in an upright window.</summary>
    private static (int Id, int Value, int X)[] GetPlaces() =>
        [.. Enumerable.Range(0, View.GetComponentLength()).Select(i => View.GetComponent(i))
            .Where(area => area.value is not (Canvas.KEYID_USER4 or Canvas.KEYID_USER5 or Canvas.KEYID_USER6))
            .Select(area => (area.id, area.value, area.x - (View.GetGameWidth() - 240) / 2)).Order()];

    /// <summary>
    /// The camera is the upper left corner of the view, so a window that shows 400 more across must
    /// move it 200 to the left to keep the middle.
    /// </summary>
    private static (int X, int Y) GetMiddle(GameForm map) => (map.camX_ + map.GetGameWidth() / 2, map.camY_ + map.GetGameHeight() / 2);
}
