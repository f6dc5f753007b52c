using lumet.tarn.form;
using tests.screens;

namespace balance;

/// <summary>
/// A new game without a screen. Its clock runs with its frames, however fast they come, and whatever it tells is read and put away.
/// </summary>
internal sealed class Game : IDisposable
{
    private const int FrameMs = 50, FramesPerMinute = 1200, PressEvery = 5, BackEvery = 100, Patience = 3000;
    /// <summary>A morning in spring: draws and errands depend on the day.</summary>
    private const long FirstMorning = 1775800800000;

    private readonly GameRun run_ = new();
    private long clock_ = FirstMorning;
    private SubForm? menu_;
    private int frames_, menuFrames_, fightFrames_;

    public static AppData State => AppData.GetInstance();
    public static World World => Worlds.Instance.Main;
    public static T Get<T>() where T : BaseSystem => World.GetSystem<T>();

    public Game(int seed)
    {
        run_.Host.KeepsPixels = false;
        Await(() => State.frmBoot_!.State == BootForm.STATE_MENU);
        Random.SetSeed(seed);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run_.Step(5);
        ((SubForm)FormManager.GetInstance().GetTopForm()!).Pop(0);
        Await(() => FormManager.GetInstance().GetFormIndex(State.frmGame) >= 0);
        State.debugAutoSaveOff = true;
        // Nobody looks.
        World.DisableSystem<RenderSystem>();
        Pass(40);
    }

    private void Await(Func<bool> condition)
    {
        if (!run_.Await(condition, 20000)) throw new InvalidOperationException("The game doesn't start. " + run_.Errors);
    }

    /// <summary>Played on the map: menus stop the realm.</summary>
    public double Minutes => (double)frames_ / FramesPerMinute;

    public int Rank => State.save.ints![AppData.SAVEI_BEST_TOWN_RANK];

    public string Errors => run_.Errors;

    /// <summary>So many frames on the map, and as many more as there's something to read or a fight to watch.</summary>
    public void Pass(int frames)
    {
        var app = (IHostApp)Main.GetInstance();
        while (frames > 0 && Errors == "")
        {
            ClockTime.SetTime(clock_ += FrameMs, 0);
            FormBase? top = FormManager.GetInstance().GetTopForm();
            if (top is SubForm menu) Read(menu);
            else if (top != State.frmGame && ++fightFrames_ % PressEvery == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            app.Update();
            app.LateUpdate();
            // Nothing is drawn: the frame only ends as if it had been.
            FormManager.GetInstance().DrawSkip();
            FormManager.GetInstance().OnDraw();
            State.ClearZSortObjects();
            if (top != State.frmGame) continue;
            frames--;
            frames_++;
        }
    }

    /// <summary>Answers with what is chosen already, and leaves what wants more than that.</summary>
    private void Read(SubForm menu)
    {
        if (menu != menu_) (menu_, menuFrames_) = (menu, 0);
        if (++menuFrames_ % PressEvery == 0)
            Canvas.GetInstance().KeyClick(menu.type_ == SubForm.TYPE_NEW_TOWN_HALL ? Canvas.KEY_USER1 : menuFrames_ % BackEvery == 0 ? Canvas.KEY_SOFT2 : Canvas.KEY_SELECT);
        if (menuFrames_ % Patience != 0) return;
        Console.WriteLine($"  (left the menu {menu.type_})");
        menu.Pop();
    }

    public void Dispose()
    {
        ClockTime.Destroy();
        run_.Dispose();
    }
}
