/*
 * Checks that the map's picture holds together while the view slides between two updates of the
 * game. Each test starts a run, brings up the map, slides the view by the same small distance,
 * lets a step follow and then has the app paint again. One test reads real pixels back from SDL,
 * one makes the painting fail, and one compares logged draw calls as rectangles. The slide has to
 * come before the step, as only then does the app report that it moves on.
 */
namespace tests.screens;

public class GroundTests
{
    private const int Right = 37, Down = 23;

    /// <summary>
    /// Joins two hosts: window and GPU are SDL's, so that there are real pixels to read, while
    /// input, audio and device come from a null host. It owns both and disposes of both.
    /// </summary>
    private sealed class Screen(desktop.SdlHost host) : IHost
    {
        private readonly NullHost rest_ = new();

        public IWindow Window => host.Window;
        public IGpu Gpu => host.Gpu;
        public IInput Input => rest_;
        public IAudio Audio => rest_;
        public IDevice Device => rest_;

        public void Dispose()
        {
            rest_.Dispose();
            host.Dispose();
        }
    }

    /// <summary>What's done for a map that moves changes nothing about its picture.</summary>
    [Fact]
    public void A_map_that_arrives_looks_like_one_that_rests()
    {
        // SDL reads these hints when its video and audio start, so they have to be set before the
        // host is created. They spare the test a display and a sound device.
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var screen = new Screen(new desktop.SdlHost("test", (960, 600)));
        using var run = new GameRun(screen: screen);
        GameForm map = GrownRealm.ShowMap(run);
        IHostApp app = Main.GetInstance();
        foreach (int zoom in (int[])[100, 70, 200])
        {
            map.SetScale(zoom);
            run.Step(5);
            map.SlideView(Right, Down);
            run.Step();
            // Without this check two pictures of a resting map could be compared, and the test
            // would pass without testing anything.
            Assert.True(app.MovesOn);
            byte[] moving = Show();
            // The map has come to its place, but the world hasn't gone on.
            map.BeginMotion();
            byte[] resting = Show();
            Assert.False(app.MovesOn);
            int most = 0;
            // Bytes are subtracted as ints, so nothing wraps: 2 and 5 give -3, which counts as 3.
            for (int i = 0; i < moving.Length; i++) most = Math.Max(most, Math.Abs(moving[i] - resting[i]));
            // A moving map has the colours of a resting one. Only the soft shadow at the window's edges is drawn a little finer.
            Assert.True(most <= 3, $"zoom {zoom}: a colour differs by {most}");
        }

        byte[] Show()
        {
            byte[] pixels = new byte[960 * 600 * 4];
            // At 1 the slide is painted at its end, where the resting map is, so both pictures can
            // be compared byte by byte.
            app.Passed = 1;
            app.Repaint();
            screen.Gpu.ReadTexture(0, 0, 0, 960, 600, pixels);
            return pixels;
        }
    }

    /// <summary>The map then waits for its next update.</summary>
    [Fact]
    public void A_failure_between_two_updates_is_logged_and_ends_nothing()
    {
        using GameRun run = new GameRun().Expects<DivideByZeroException>();
        GameForm map = GrownRealm.ShowMap(run);
        map.SlideView(Right, Down);
        run.Step();
        List<Exception?> logged = [];
        void Note(string? text, Exception? exception) => logged.Add(exception);
        Log.Failed += Note;
        // The callback throws when the ground is painted between updates. The repaint then returns
        // false instead of throwing, and the movement is off until another slide and step.
        Graphics.MoveGround(_ => throw new DivideByZeroException(), grows: false);
        IHostApp app = Main.GetInstance();
        Assert.True(app.MovesOn);
        Assert.False(app.RepaintMoving());
        Assert.False(app.MovesOn);
        Log.Failed -= Note;
        Assert.IsType<DivideByZeroException>(Assert.Single(logged));
        map.SlideView(Right, Down);
        run.Step();
        Assert.True(app.MovesOn);
    }

    /// <summary>A rectangle of a picture, where it's seen in the window.</summary>
    private readonly record struct Seen(int Texture, (int, int, int, int) Part, int Width, int Height, int X, int Y);

    /// <summary>
    /// When the view moves on, the first picture still shows all where it was. Something new that's drawn over the map where it is by then would tremble:
    /// whoever draws it has to say so with <c>g.StandOnGround</c>.
    /// </summary>
    [Fact]
    public void What_is_drawn_over_the_map_moves_with_it_or_stays()
    {
        using var run = new GameRun(new NullHost(1280, 800) { IsLogging = false });
        World world = GrownRealm.Begin(run);
        SampleRealm realm = new(world);
        GameForm map = AppData.GetInstance().frmGame;
        (int State, Action Take)[] tools =
        [
            (GameForm.STATE_MAIN, () => { }),
            (GameForm.STATE_BUILD, () => world.GetSystem<ChipPlaceSystem>().SetMapChipData(Data.mapChipData[81])),
            (GameForm.STATE_DESTRUCT, () => { }),
            (GameForm.STATE_REPLACE, () => { }),
            (GameForm.STATE_LAND_PLACE, () =>
            {
                LandPlaceSystem tool = world.GetSystem<LandPlaceSystem>();
                MapChipData plot = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAND)!;
                tool.SetMapChipData(plot);
                tool.SetLandSize(plot.sizeWidth, plot.sizeHeight);
                tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
            }),
        ];
        foreach (int zoom in (int[])[100, 70])
            foreach ((int state, Action take) in tools)
            {
                map.SetScale(zoom);
                map.LookAtTown(realm.Town);
                take();
                map.ChangeState(state);
                HashSet<Seen> before;
                // Tries again until no message comes meanwhile.
                do
                {
                    GrownRealm.Settle(run, 30);
                    run.Host.IsLogging = true;
                    // The picture at rest, taken before the slide; the step after the slide must
                    // not get into it.
                    before = [.. Show(() => run.Step(), out _)];
                    map.SlideView(Right, Down);
                    run.Step();
                }
                while (FormManager.GetInstance().GetTopForm() != map);
                IHostApp app = Main.GetInstance();
                // At 0 the slide is painted at its start, so what moves with the ground still has
                // its old place.
                app.Passed = 0;
                List<Seen> after = Show(() => Assert.True(app.RepaintMoving()), out HashSet<Seen> moving);
                run.Host.IsLogging = false;

                // The slide in pixels of the window. At zoom 70, 37 * 70 / 100 is cut to 25 before
                // it's multiplied by the scale.
                int dot = ScreenArea.Current.Scale, x = Right * zoom / 100 * dot, y = Down * zoom / 100 * dot;
                // Trembling is what has already jumped by the whole slide though it isn't moved
                // with the ground. At zoom 100 and scale 1, a rectangle that was at (400, 300) and
                // is now at (363, 277) is caught; one still at (400, 300) is in the earlier
                // picture and passes. The tolerance of one dot allows for rounding.
                Seen[] trembling = [.. after.Where(seen => !moving.Contains(seen) && !before.Contains(seen) && before.Any(old =>
                    old with { X = seen.X, Y = seen.Y } == seen && Math.Abs(old.X - x - seen.X) <= dot && Math.Abs(old.Y - y - seen.Y) <= dot))];
                Assert.True(trembling.Length == 0, $"state {state}, zoom {zoom}: {string.Join(' ', trembling)}");
                // Guards against an empty comparison: the ground alone must give one moving
                // rectangle, and a tool has to add at least another.
                Assert.True(moving.Count > (state == GameForm.STATE_MAIN ? 0 : 1), $"state {state}, zoom {zoom}: nothing stands on the ground");
                map.ChangeState(GameForm.STATE_MAIN);
            }

        List<Seen> Show(Action draw, out HashSet<Seen> moving)
        {
            run.Host.Log.Clear();
            draw();
            List<Seen> all = [];
            moving = [];
            NullHost.Drawn[] drawn = [.. run.Host.Log.Where(one => one.Target == 0)];
            foreach (NullHost.Drawn one in drawn)
                for (int i = 0; i + 6 <= one.Indices.Length; i += 6)
                {
                    // Of a rectangle, the first and the third corner face each other.
                    Vertex a = one.Vertices[one.Indices[i]], c = one.Vertices[one.Indices[i + 2]];
                    int width = run.Host.Width, height = run.Host.Height;
                    // Size is taken before the transform, place after it. The transform leads to
                    // -1 to 1 with y upwards, so in a window 1280 wide an x of 0 becomes 640, and
                    // a y of 1 becomes 0, the top.
                    var seen = new Seen(one.Material.Texture, (Part(a.U), Part(a.V), Part(c.U), Part(c.V)), Round(c.X - a.X), Round(c.Y - a.Y),
                        Round((a.X * one.Transform.M11 + one.Transform.M41 + 1) * width / 2),
                            Round((1 - a.Y * one.Transform.M22 - one.Transform.M42) * height / 2));
                    all.Add(seen);
                    // The last thing drawn serves as the measure of what stays: whatever has
                    // another horizontal shift moves with the ground. This needs a slide that
                    // isn't only vertical, and something at rest drawn last.
                    if (one.Transform.M41 != drawn[^1].Transform.M41) moving.Add(seen);
                }
            return all;

            // Whole numbers make places in a texture comparable: 0.5 becomes 32768.
            static int Part(float place) => (int)(place * 65536);
            static int Round(float place) => (int)MathF.Round(place);
        }
    }
}
