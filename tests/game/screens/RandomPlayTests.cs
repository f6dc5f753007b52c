namespace tests.screens;

/// <summary>
/// Somebody who presses whatever there is, the same in each run. <c>RANDOM_SECONDS</c> says for how long, another <c>RANDOM_SEED</c> lets
/// somebody else play.
/// </summary>
public class RandomPlayTests
{
    private const int Width = 480, Height = 800, Remembered = 30, Buttons = 16, Axes = 6;

    private static readonly KeyCode[] keys_ = [KeyCode.Return, KeyCode.Space, KeyCode.Tab, KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.F1, KeyCode.F2, KeyCode.F3, KeyCode.F4, KeyCode.M, KeyCode.Escape];

    private readonly Queue<string> steps_ = new();

    [Fact]
    public void Random_play_breaks_nothing()
    {
        int seconds = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_SECONDS"), out int value) ? value : 5;
        var dice = new System.Random(GameRun.Seed);
        long end = Environment.TickCount64 + seconds * 1000L;
        try
        {
            // Who presses "Quit" and "Yes" has ended the game, and begins another one.
            do PlayOneGame(dice, end);
            while (Environment.TickCount64 < end);
        }
        catch (Exception e)
        {
            Assert.Fail($"RANDOM_SEED={GameRun.Seed} repeats this:\n{string.Join('\n', steps_)}\n{e}");
        }
    }

    private void PlayOneGame(System.Random dice, long end)
    {
        using var run = new GameRun();
        _ = new SampleRealm(GrownRealm.Begin(run));
        while (run.Errors == "" && Environment.TickCount64 < end && !Main.GetInstance().IsTermination()) Play(run, dice);
        Assert.True(run.Errors == "", run.Errors);
    }

    private void Play(GameRun run, System.Random dice)
    {
        int x = dice.Next(Width), y = dice.Next(Height);
        switch (dice.Next(20))
        {
            case 0:
                Note("menu");
                AppData.GetInstance().Push(new SubForm(SubForm.TYPE_MENU));
                break;
            case < 5:
                KeyCode key = keys_[dice.Next(keys_.Length)];
                Note("key " + key);
                run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)key, 0, 0)]);
                run.Host.Script.Enqueue([]);
                run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)key, 0, 0)]);
                break;
            case < 8:
                Note($"drag from {x} {y}");
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
                for (int i = 1; i < 6; i++) run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x + 12 * i, y - 9 * i)]);
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x + 72, y - 54)]);
                break;
            case < 12:
                int button = dice.Next(Buttons), axis = dice.Next(Axes);
                float tilt = dice.Next(-1, 2);
                Note($"gamepad {button}, axis {axis} at {tilt}");
                run.Host.Pad = [button];
                run.Host.PadAxes[axis] = tilt;
                run.Step(dice.Next(1, 8));
                run.Host.Pad = dice.Next(10) == 0 ? null : [];
                run.Host.PadAxes[axis] = 0;
                break;
            default:
                Note($"click {x} {y}");
                run.Click(x, y);
                break;
        }
        run.Step(dice.Next(3, 20));
    }

    private void Note(string step)
    {
        steps_.Enqueue(step);
        if (steps_.Count > Remembered) steps_.Dequeue();
    }
}
