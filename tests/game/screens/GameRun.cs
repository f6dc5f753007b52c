using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Threading;
using lumet.tarn.io;
using lumet.tarn.native;

namespace tests.screens;

/// <summary>The whole game without a screen, frame by frame. Saves go to a folder of its own.</summary>
internal sealed class GameRun : IDisposable
{
    /// <summary>The dice fall alike in each test and each run of it; <c>RANDOM_SEED</c> lets them fall otherwise.</summary>
    public static readonly int Seed = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_SEED"), out int seed) ? seed : 1;

    /// <summary>In updates: so long a calm person looks at something new before they press it.</summary>
    public const int Look = 12;

    /// <summary>In seconds, for what takes one on a machine that has nothing else to do.</summary>
    private const int Patience = 60;

    /// <summary>Whoever is late to end an earlier one mustn't end this one.</summary>
    private static GameRun? latest_;

    private readonly FrameLoop loop_;
    private readonly System.Text.StringBuilder logged_ = new();
    private readonly List<Type> expected_ = [];

    /// <param name="host">That of an earlier run, to find its saves again.</param>
    /// <param name="screen">A real one to draw on, instead of a host.</param>
    /// <param name="clock">By which <see cref="Play"/> goes on.</param>
    public GameRun(NullHost? host = null, IHost? screen = null, Clock? clock = null)
    {
        Reset();
        GameTime.Start();
        latest_ = this;
        Host = host ?? new NullHost(480, 800) { IsLogging = false };
        Platform.Host = screen ?? Host;
        // Who presses everything also takes pictures.
        LumetPlugin.PictureFolder = Path.Combine(Storage.DataPath, "Pictures");
        Log.Failed += OnFailed;
        AppDomain.CurrentDomain.FirstChanceException += OnThrown;
        loop_ = new FrameLoop(Platform.Host, new Main(), clock);
        Begin();
    }

    /// <summary>Also into a folder that the game can be started with. Whoever starts it finds nothing half read.</summary>
    public static void CopySaves(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, true);
        }
    }

    /// <summary>A game that doesn't start tells why.</summary>
    private void Begin()
    {
        List<string> lines = [];
        Action<string> output = Log.Output;
        Log.Output = line =>
        {
            lock (lines) lines.Add(line);
            output(line);
        };
        try
        {
            loop_.Start();
        }
        finally
        {
            Log.Output = output;
        }
        if (AppData.GetInstance().frmBoot_ == null) throw new InvalidOperationException("The game doesn't start: " + string.Join('\n', lines));
    }

    /// <summary>As if nothing had run in this process.</summary>
    private static void Reset()
    {
        ThrowDiceAnew();
        // Somebody may have pressed the developers' buttons.
        Config.DEBUG = false;
        // They would go on drawing the last game.
        Offscreen.Clear();
        game.ui.Toast.Clear();
        (GameForm.offscreen_, GameForm.firstServerConnect_) = (null, false);
        // A key that the last player still held would press itself.
        KInput.Reset();
        if (Canvas.GetInstance(false) is { } canvas) canvas.lastInputDevice_ = canvas.lastInputDeviceWork_ = Canvas.InputDevices.Unknown;
        SoundPlayer.Init(usePort: true);
        AppData.Reset();
        FormManager.Clear();
        GameView.Clear();
        GamePad.Clear();
        SurfaceManager.Clear();
        // They know every picture and sound that was never let go, and so all of the last game's.
        MaterialManager.GetInstance().Clear();
        Image.All.Clear();
        ((List<ResourceManager>)ResourceManager.All).Clear();
        SoundBase.soundList_.RemoveAllElements();
        Worlds.Reset();
        system.LumetService.Forget();
        system.friend.MyFriend.Reset();
        game.friend.GameFriendManager.Reset();
    }

    /// <summary>Also once the map is there: until then a busy machine draws more frames, and throws more dice.</summary>
    public static void ThrowDiceAnew() => ThrowDiceAnew(Seed);

    public static void ThrowDiceAnew(int seed)
    {
        // Some dice are only made when they're thrown first.
        foreach (Type owner in (Type[])[typeof(Lib), typeof(IEnumerableExtension)]) RuntimeHelpers.RunClassConstructor(owner.TypeHandle);
        java.util.JRandom.RestartAll();
        Random.SetSeed(seed);
    }

    public NullHost Host { get; }

    /// <summary>What went wrong, also where the game went on; empty when all is well.</summary>
    public string Errors
    {
        get
        {
            var state = AppData.GetInstance();
            string errors = state.sysSave.strs![AppData.SYSSAVES_ERROR]! + state.frmBoot_?.Failure + FormManager.GetInstance().DrawFailure + GetLogged();
            return errors.Length > 3000 ? errors[..3000] : errors;
        }
    }

    /// <summary>Failures of this kind are what the test wants: they aren't faults.</summary>
    public GameRun Expects<T>() where T : Exception
    {
        expected_.Add(typeof(T));
        return this;
    }

    /// <summary>The game has caught a failure, and goes on.</summary>
    private void OnFailed(string? text, Exception? exception)
    {
        if (expected_.Exists(type => type.IsInstanceOfType(exception))) return;
        lock (logged_) logged_.AppendLine(text).AppendLine(exception?.ToString());
    }

    /// <summary>What the test has found last. Whoever tells at its end what went wrong in the game tells it, too, or it would stay hidden.</summary>
    public Exception? Found { get; private set; }

    private void OnThrown(object? sender, FirstChanceExceptionEventArgs e)
    {
        // What the tests' own helpers throw counts, too.
        if (e.Exception.GetType().Namespace == "Xunit.Sdk" || e.Exception.TargetSite?.Module == typeof(GameRun).Module) Found = e.Exception;
    }

    private string GetLogged()
    {
        lock (logged_) return logged_.ToString();
    }

    public static bool IsOnMap => FormManager.GetInstance().GetFormIndex(AppData.GetInstance().frmGame) >= 0;

    public GameRun AwaitTitle()
    {
        Demand(() => AppData.GetInstance().frmBoot_!.State == BootForm.STATE_MENU);
        return this;
    }

    /// <summary>From the title to the map, where a new game begins or the saved one goes on.</summary>
    public GameRun ReachMap()
    {
        AwaitTitle();
        // The surprise dungeon comes by the computer's clock: no test shall end otherwise at its hour.
        foreach (GuerrillaData row in Data.guerrillaData) row.hour = -1;
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        Step(5);
        if (FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_NEW_GAME } newGame)
        {
            if (AppData.GetInstance().SaveDataExists())
                throw new InvalidOperationException("Who goes on with a saved game is asked for a ruler again.");
            newGame.Pop(0);
        }
        // A question on the title, such as whether to go back to an older save, waits for ever.
        Demand(() => IsOnMap, givesUp: () => AppData.GetInstance().frmBoot_ is { } title && (title.Failure != null
            || title.State == BootForm.STATE_MENU && FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_DIALOG }));
        // A busy machine may be there before the map's first frame.
        if (AppData.GetInstance().frmGame.loopCounter_ == 0) Step();
        ThrowDiceAnew();
        return this;
    }

    private void Demand(Func<bool> condition, Func<bool>? givesUp = null)
    {
        if (Await(() => condition() || givesUp?.Invoke() == true) && condition()) return;
        BootForm title = AppData.GetInstance().frmBoot_!;
        string failure = $"The game stops in state {title.State} of the title. {title.Failure} {Errors}";
        try
        {
            // Nobody holds this run yet who could do it, and the next test begins anew.
            Dispose();
        }
        catch (InvalidOperationException)
        {
            // What the game has caught is told below.
        }
        throw new InvalidOperationException(failure);
    }

    /// <summary>For a clock that runs with the frames.</summary>
    public Action? BeforeFrame { get; set; }

    /// <summary>What comes into being beside the frames, such as the map, is there after the step in which it began.</summary>
    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Frame();
            long end = Environment.TickCount64 + Patience * 1000;
            for (; FormManager.GetInstance().IsFormChanging(); Frame())
            {
                if (Environment.TickCount64 > end) throw new TimeoutException("The next screen never comes. " + Errors);
                Thread.Sleep(1);
            }
        }
    }

    /// <summary>One frame, whatever goes on beside it.</summary>
    public void Frame()
    {
        GameTime.BeginFrame();
        BeforeFrame?.Invoke();
        loop_.Step();
        seen_++;
        if (FormManager.GetInstance().GetTopForm() is var top && top != top_) (top_, seen_) = (top, 0);
    }

    private lumet.tarn.form.FormBase? top_;
    private int seen_;

    /// <summary>Whoever comes to a new screen looks at it before they press anything.</summary>
    public void LookAround()
    {
        for (int i = 0; seen_ < Look && i < 10 * Look; i++) Step();
    }

    /// <summary>Frame by frame at the pace of a player's game.</summary>
    public void Play(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            GameTime.BeginFrame();
            loop_.Step();
            loop_.Wait();
        }
    }

    /// <summary>A short press with the mouse, in pixels of the window.</summary>
    /// <param name="look">For how long the player looks before.</param>
    public void Click(float x, float y, int look = Look)
    {
        Step(look);
        Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        Host.Script.Enqueue([]);
        Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
        Step(6);
    }

    /// <summary>Types a text and ends it with the Enter key, within the next frames.</summary>
    public void Enter(string text)
    {
        foreach (InputEvent e in (InputEvent[])[new(InputKind.Text, Text: text), new(InputKind.KeyDown, (int)KeyCode.Return),
            new(InputKind.KeyUp, (int)KeyCode.Return)]) Host.Script.Enqueue([e]);
    }

    /// <summary>Until something is so; false when it isn't within so many frames and seconds: work in the background has its own pace.</summary>
    public bool Await(Func<bool> condition, int frames = 2000, int seconds = Patience)
    {
        long end = Environment.TickCount64 + seconds * 1000;
        for (int i = 0; !condition() && (i < frames || Environment.TickCount64 < end); i++)
        {
            Step();
            if (i % 10 == 0) Thread.Sleep(1);
        }
        return condition();
    }

    /// <summary>Ends the game, and leaves neither workers nor a language behind for the next test.</summary>
    public void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= OnThrown;
        if (IApplication.instance_ == null || latest_ != this)
        {
            Log.Failed -= OnFailed;
            return;
        }
        BootForm? title = AppData.GetInstance().frmBoot_;
        ((IHostApp)Main.GetInstance()).Quit();
        title?.AwaitLoading();
        system.form.ConnectForm.AwaitWork();
        AppData.GetInstance().frmGame?.DisposeOffscreen();
        Log.Failed -= OnFailed;
        Language.InitStaticFields();
        GameTime.End();
        // What comes next in this process may run on another thread.
        IApplication.instance_ = null;
        if (GetLogged() is { Length: > 0 } failures) throw new InvalidOperationException("The game has caught a failure: " + failures, Found);
    }
}
