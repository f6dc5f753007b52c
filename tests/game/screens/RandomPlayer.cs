using System.Threading;
using lumet.tarn.io;

namespace tests.screens;

/// <summary>
/// Has a mouse, keys and a gamepad, and no patience: also presses them while the game loads, changes the window's size, closes the game and comes back to it,
/// or to a save of an earlier version. What must always be true is checked on the way.
/// </summary>
internal sealed class RandomPlayer(int seed)
{
    private const int Remembered = 40, Buttons = 16, Axes = 6, CheckEvery = 25, Residents = 100, WarmUp = 1500;
    /// <summary>What a game may hold more after some minutes than after the first one, in bytes: people come, and towns are built.</summary>
    private const long Growth = 32 << 20;

    private static readonly KeyCode[] keys_ =
    [
        KeyCode.Return, KeyCode.Space, KeyCode.Tab, KeyCode.Tab, KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.F1,
        KeyCode.F2, KeyCode.F3,
        KeyCode.F4, KeyCode.F7, KeyCode.F11, KeyCode.M, KeyCode.Escape, KeyCode.Backspace,
    ];

    private static readonly (int Width, int Height)[] sizes_ = [(480, 800), (1280, 800), (640, 360), (240, 320), (1920, 1080), (720, 720)];

    private static readonly string[] texts_ = ["a", "Zoë", "<0>", "<br>", "\t", "\n", "🙂", "%s", "王", new string('W', 99)];

    private readonly System.Random dice_ = new(seed);
    private readonly Queue<string> steps_ = new();
    private GameRun run_ = null!;
    private int count_;

    private static AppData State => AppData.GetInstance();

    public void Play(int seconds)
    {
        long end = Environment.TickCount64 + seconds * 1000L;
        try
        {
            NullHost? host = null;
            // Who presses "Quit" and "Yes" has ended the game, and begins another one.
            do host = PlayOneGame(host, end);
            while (Environment.TickCount64 < end);
        }
        catch (Exception e)
        {
            Assert.Fail($"RANDOM_SEED={seed} repeats this:\n{string.Join('\n', steps_)}\n{e}");
        }
    }

    /// <param name="host">With the saves of the game before.</param>
    private NullHost PlayOneGame(NullHost? host, long end)
    {
        (int width, int height) = sizes_[dice_.Next(3)];
        int kind = dice_.Next(5);
        if (kind is 0 or 3) host = null;
        host ??= new NullHost(width, height) { IsLogging = false, KeepsPixels = false };
        Note(kind switch { 0 => "A new game", 1 => "A realm that has everything", 2 => "An old save", 3 => "An island full of towns", _ => "The last game" });
        if (kind == 2) BringOldSave(host);
        using (run_ = new GameRun(host))
        {
            ReachMap();
            if (Main.GetInstance().IsTermination()) return host;
            if (kind == 1 && IsNew) _ = new SampleRealm(Worlds.Instance.Main);
            if (kind == 3 && IsNew) GrownRealm.Grow(run_, Worlds.Instance.Main, Residents);
            PlayOnMap(WarmUp, end);
            long heap = GC.GetTotalMemory(true);
            PlayOnMap(dice_.Next(1500, 12000), end);
            Check();
            Assert.True(GC.GetTotalMemory(true) is var now && now < heap + Growth, $"The game has grown from {heap >> 20} to {now >> 20} MB.");
        }
        return host;
    }

    private void PlayOnMap(int frames, long end)
    {
        while (frames > 0 && Environment.TickCount64 < end && !Main.GetInstance().IsTermination()) frames -= Act();
    }

    private static bool IsNew => Worlds.Instance.Main.GetSystem<TownSystem>().townsCache.Length == 0;

    private void BringOldSave(NullHost host)
    {
        string[] saves = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "saves"), "*.save").Order()];
        new GameRun(host).Dispose();
        RecordStore.WriteAllRecords(File.ReadAllBytes(saves[dice_.Next(saves.Length)]));
    }

    /// <summary>Presses keys all the time, those that go on above all. What loads has a pace of its own, so the dice for it are others.</summary>
    private void ReachMap()
    {
        var dice = new System.Random(dice_.Next());
        long end = Environment.TickCount64 + 120_000;
        for (int frame = 0; !GameRun.IsOnMap || FormManager.GetInstance().IsFormChanging(); frame++)
        {
            if (Main.GetInstance().IsTermination()) return;
            Assert.True(Environment.TickCount64 < end, $"The map never comes. State {State.frmBoot_?.State}: {run_.Errors}");
            bool isLoading = State.frmBoot_!.State != BootForm.STATE_MENU;
            if (!isLoading && frame % 20 == 0)
            {
                if (FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_NEW_GAME } newGame) newGame.Pop(0);
                else Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            }
            else if (isLoading && frame % 2 == 0) Press(dice);
            run_.Frame();
            if (isLoading) Thread.Sleep(1);
        }
        Note("The map");
    }

    private void Press(System.Random dice)
    {
        switch (dice.Next(4))
        {
            case 0:
                run_.Host.Pad = dice.Next(3) == 0 ? [dice.Next(Buttons)] : [];
                run_.Host.PadAxes[dice.Next(Axes)] = dice.Next(-1, 2);
                break;
            case 1:
                Send(new InputEvent(dice.Next(2) == 0 ? InputKind.MouseDown : InputKind.MouseUp, 0, dice.Next(run_.Host.Width), dice.Next(run_.Host.Height)));
                break;
            case 2 when dice.Next(10) == 0:
                Resize(dice);
                break;
            case 2 when dice.Next(40) == 0:
                Note("close while it loads");
                Send(new InputEvent(InputKind.Quit));
                break;
            default:
                KeyCode key = keys_[dice.Next(keys_.Length)];
                Send(new InputEvent(InputKind.KeyDown, (int)key));
                Send(new InputEvent(InputKind.KeyUp, (int)key));
                break;
        }
    }

    private void Send(InputEvent input) => run_.Host.Script.Enqueue([input]);

    private void Resize(System.Random dice)
    {
        (int width, int height) = sizes_[dice.Next(sizes_.Length)];
        Note($"window {width} {height}");
        run_.Host.Resize(width, height);
        Send(new InputEvent(InputKind.Resized));
    }

    /// <summary>Returns how many frames it has taken.</summary>
    private int Act()
    {
        int x = dice_.Next(run_.Host.Width), y = dice_.Next(run_.Host.Height), frames = dice_.Next(3, 20);
        switch (dice_.Next(40))
        {
            case 0 or 1:
                Note("menu");
                State.Push(new MainMenu());
                break;
            case 2 when dice_.Next(4) == 0:
                Resize(dice_);
                break;
            case 3 when dice_.Next(20) == 0:
                Note("minimised");
                Send(new InputEvent(InputKind.FocusLost));
                run_.Frame();
                run_.Frame();
                Send(new InputEvent(InputKind.FocusGained));
                break;
            case 4 when dice_.Next(20) == 0:
                Note("close");
                Send(new InputEvent(InputKind.Quit));
                break;
            case 5:
                string text = texts_[dice_.Next(texts_.Length)];
                Note("type " + text);
                Send(new InputEvent(InputKind.Text, Text: text));
                break;
            case 6:
                // Time to live.
                frames += 100;
                break;
            case < 12:
                KeyCode key = keys_[dice_.Next(keys_.Length)];
                Note("key " + key);
                Send(new InputEvent(InputKind.KeyDown, (int)key));
                run_.Host.Script.Enqueue([]);
                Send(new InputEvent(InputKind.KeyUp, (int)key));
                break;
            case < 17:
                Note($"drag from {x} {y}");
                Send(new InputEvent(InputKind.MouseDown, 0, x, y));
                for (int i = 1; i < 6; i++) Send(new InputEvent(InputKind.MouseMove, 0, x + 12 * i, y - 9 * i));
                Send(new InputEvent(InputKind.MouseUp, 0, x + 72, y - 54));
                break;
            case < 18:
                Note($"wheel at {x} {y}");
                Send(new InputEvent(InputKind.Wheel, 0, 0, dice_.Next(2) == 0 ? 1 : -1));
                break;
            case < 25:
                UsePad();
                break;
            default:
                Note($"click {x} {y}");
                run_.Click(x, y);
                break;
        }
        run_.Step(frames);
        if (count_++ % CheckEvery == 0) Check();
        return frames;
    }

    private void UsePad()
    {
        int button = dice_.Next(Buttons), axis = dice_.Next(Axes);
        float tilt = dice_.Next(-1, 2);
        Note($"gamepad {button}, axis {axis} at {tilt}");
        run_.Host.Pad = [button];
        run_.Host.PadAxes[axis] = tilt;
        run_.Step(dice_.Next(1, 8));
        run_.Host.Pad = dice_.Next(10) == 0 ? null : [];
        run_.Host.PadAxes[axis] = 0;
    }

    private void Check()
    {
        Assert.True(run_.Errors == "", run_.Errors);
        if (State.save_ != null && !FormManager.GetInstance().IsFormChanging() && GameRun.IsOnMap) RealmTruths.Check(Worlds.Instance.Main);
    }

    private void Note(string step)
    {
        steps_.Enqueue($"{count_} {step}");
        if (steps_.Count > Remembered) steps_.Dequeue();
    }
}
