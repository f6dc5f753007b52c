using lumet.tarn.form;

namespace balance;

/// <summary>
/// A new game without a screen. Its clock runs with its frames, however fast they come, and whatever it tells is read and put away.
/// </summary>
internal sealed class Game : IDisposable
{
    private const int ReadingTime = 60, FrameMs = 50, FramesPerMinute = 1200, PressEvery = 5, BackEvery = 100, Slow = 300, Patience = 3000;
    private const long PauseMs = 22 * 3600 * 1000;
    /// <summary>A morning in spring: draws and errands depend on the day.</summary>
    private const long FirstMorning = 1775800800000;

    /// <summary>
    /// The game looks for its saves in a folder of this name. What is saved here gets such a folder, too, so that the game can be started from there.
    /// </summary>
    private const string Folder = "Velmoria";

    private readonly GameRun run_;
    private long clock_ = FirstMorning;
    /// <summary>For how many frames each menu has been on top since the map was last seen.</summary>
    private readonly Dictionary<SubForm, int> menus_ = [];
    private int frames_, menuFrames_, fightFrames_;

    public static AppData State => AppData.GetInstance();
    public static World World => Worlds.Instance.Main;
    public static T Get<T>() where T : BaseSystem => World.GetSystem<T>();

    /// <param name="save">What <see cref="Save"/> has written, to go on from there.</param>
    /// <param name="arrived">Called when the realm is there and nothing has moved yet.</param>
    public Game(int seed, string? save, Action? arrived = null)
    {
        run_ = save == null ? new() : new(Restore(Path.Combine(save, Folder)));
        run_.Host.KeepsPixels = false;
        run_.AwaitTitle();
        if (save != null) clock_ = State.sysSave.lngs![AppData.SYSSAVEL_BEGIN_TIME_MILLIS];
        // The game's clock goes on by the same time in each frame, so a wait takes the same number of frames on any machine. While a realm loads, the clock
        // stands still.
        java.lang.JSystem.Clock = () => clock_;
        ClockTime.Destroy();
        GameRun.ThrowDiceAnew(seed);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run_.Step(5);
        if (save == null) ((SubForm)FormManager.GetInstance().GetTopForm()!).Pop(0);
        // How many frames a realm takes to load depends on the machine, so in each of these frames the random numbers begin anew.
        bool IsThere()
        {
            GameRun.ThrowDiceAnew(seed);
            return GameRun.IsOnMap;
        }
        // The realm is made on another thread, so chance would decide how far its people have moved by now. The game therefore begins paused.
        run_.BeforeFrame = () =>
        {
            if (FormManager.GetInstance().IsFormChanging()) FormManager.GetInstance().SetPause(true);
        };
        if (!run_.Await(IsThere)) throw new InvalidOperationException("The game doesn't start. " + run_.Errors);
        run_.BeforeFrame = null;
        arrived?.Invoke();
        FormManager.GetInstance().SetPause(false);
        State.debugAutoSaveOff = true;
        // Nobody looks at the map.
        World.DisableSystem<RenderSystem>();
        Pass(40);
    }

    private static NullHost Restore(string folder)
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        GameRun.CopySaves(folder, host.DataFolder);
        return host;
    }

    /// <summary>
    /// Saves into a folder with which the game can be started, too. Letters and other menus that are open are answered first: whoever starts the game from this
    /// save begins on the map.
    /// </summary>
    public void Save(string folder)
    {
        Pass(ReadingTime);
        if (Get<TownSystem>().townsCache is [{ town.townhall.cell: var hall }, ..]) Player.LookAt(hall.xi, hall.yi);
        if (State.SaveBeforeEnd() is { } failure) throw failure;
        GameRun.CopySaves(run_.Host.DataFolder, Path.Combine(folder, Folder));
    }

    /// <summary>For how long the realm was played. Menus stop it, so time in them doesn't count.</summary>
    public double Minutes => (double)frames_ / FramesPerMinute;

    /// <summary>Lets the time until the next evening go by. Builders, children and eggs go on by the clock on the wall.</summary>
    public void Rest()
    {
        clock_ += PauseMs;
        EveningBegan = Minutes;
    }

    public double EveningBegan { get; private set; }

    public int Rank => State.save.ints![AppData.SAVEI_BEST_TOWN_RANK];

    /// <summary>
    /// Holds or releases the button that lets time pass faster, while its bar lasts. Now and then it's released in any case, as the game
    /// tells no news while it's held.
    /// </summary>
    public void Hurry(bool hurries)
    {
        hurries = hurries && State.CheckStartFlag(AppData.StartFlag.HighSpeed)
            && ++hurried_ % Breath != 0 && Get<HighSpeedModeSystem>().remainingChargingTimeMillis == 0;
        if (hurries == State.IsFastForward) return;
        World.Send(EventType.TouchEvent, new TouchEvent(hurries ? TouchEvent.TYPE_DOWN : TouchEvent.TYPE_UP,
            new TouchComponent { id = GameView.ID_BUTTON, value = GameView.VALUE_HIGH_SPEED_MODE_BUTTON }));
    }

    private const int Breath = 4;
    private int hurried_;

    /// <summary>When the whole island is awake and no rank is left.</summary>
    public bool IsOver => Rank == Data.rankData.Length - 1 && Get<AreaSystem>().CountExploredArea() == Data.areaData.Length;

    public string Errors => run_.Errors;

    /// <summary>Plays so many frames on the map. Frames with something to read or a fight to watch aren't counted.</summary>
    public void Pass(int frames)
    {
        var app = (IHostApp)Main.GetInstance();
        while (frames > 0 && Errors == "")
        {
            clock_ += FrameMs;
            FormBase? top = FormManager.GetInstance().GetTopForm();
            if (top is SubForm menu)
            {
                Read(menu);
                // Some texts only go on while they are drawn, so a menu that stays for long is drawn.
                if (menuFrames_ > Slow)
                {
                    run_.Frame();
                    continue;
                }
            }
            else if (top != State.frmGame && ++fightFrames_ % PressEvery == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            app.Update();
            app.LateUpdate();
            // Nothing is drawn: the frame only ends as if it had been.
            FormManager.GetInstance().DrawSkip();
            FormManager.GetInstance().OnDraw();
            State.ClearZSortObjects();
            if (top != State.frmGame) continue;
            menus_.Clear();
            frames--;
            frames_++;
        }
    }

    /// <summary>Presses the key that accepts whatever is already chosen in a menu. A menu that is still open after a long time is closed.</summary>
    private void Read(SubForm menu)
    {
        if (Player.FightsOn(menu)) return;
        menuFrames_ = menus_[menu] = menus_.GetValueOrDefault(menu) + 1;
        if (menuFrames_ % PressEvery == 0)
            Canvas.GetInstance().KeyClick(menu.type_ == SubForm.TYPE_NEW_TOWN_HALL ? Canvas.KEY_USER1 : menuFrames_ % BackEvery == 0 ? Canvas.KEY_SOFT2
                : Canvas.KEY_SELECT);
        if (menuFrames_ % Patience != 0) return;
        Console.WriteLine($"  (left the menu {menu.type_})");
        menu.Pop();
    }

    public void Dispose()
    {
        ClockTime.Destroy();
        java.lang.JSystem.Clock = null;
        run_.Dispose();
    }
}
