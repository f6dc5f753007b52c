using BenchmarkDotNet.Attributes;
using tests.screens;

namespace benchmarks;

/// <summary>
/// What a frame of the realm costs without the graphics card's share, at its beginning and when it has grown large.
/// Limits: an update 5 ms; drawing it 6 ms more, or 12 ms where the map is zoomed out the farthest; less than 1 KB of garbage a frame.
/// The game isn't saved meanwhile: that is no part of a frame, but happens between two.
/// </summary>
[MemoryDiagnoser]
public class RealmBenchmarks
{
    private const int Noon = 12 * 3600, Dusk = 17 * 3600;

    private GameRun run_ = null!;
    private World world_ = null!;
    private int x_;

    [Params(false, true)]
    public bool Grown { get; set; }

    private static GameForm Form => AppData.GetInstance().frmGame;

    [GlobalSetup]
    public void Setup()
    {
        run_ = new GameRun();
        run_.Host.KeepsPixels = false;
        world_ = GrownRealm.Begin(run_);
        if (Grown) GrownRealm.Grow(run_, world_);
        AppData.GetInstance().debugAutoSaveOff = true;
        Form.SetScaleMin(GameForm.PINCH_SCALE_MIN_PRIORITY_DRAWING);
        Look(100, Noon);
        // Until every picture has been drawn once, some are still decoded, and lists grow. That isn't to be measured.
        if (Grown) GrownRealm.Settle(run_, 4000);
        Look(100, Noon);
    }

    [GlobalCleanup]
    public void Cleanup() => run_.Dispose();

    [GlobalSetup(Target = nameof(FarthestFrame))]
    public void SetupFarthest()
    {
        Setup();
        Look(Form.GetScaleMin(), Noon);
    }

    [GlobalSetup(Target = nameof(ScrollAtDusk))]
    public void SetupDusk()
    {
        Setup();
        Look(Form.GetScaleMin(), Dusk);
    }

    private void Look(int scale, int time)
    {
        Form.SetScale(scale);
        Form.SetCursor(0, world_.map.stepZ * world_.map.height / 2);
        AppData.GetInstance().save.ints![AppData.SAVEI_TIME] = time;
        // Everybody decides anew when the clock jumps, so some updates go by first.
        GrownRealm.Settle(run_, 400);
    }

    [Benchmark]
    public void Update()
    {
        Form._update(0);
        AppData.GetInstance().PopAllSubForms();
    }

    /// <summary>
    /// An update is measured together with its drawing: the drawing can't be repeated alone, as only updates clear away what it leaves behind.
    /// </summary>
    [Benchmark]
    public void Frame()
    {
        IHostApp app = Main.GetInstance();
        app.Update();
        app.LateUpdate();
        app.Repaint();
        AppData.GetInstance().PopAllSubForms();
    }

    [Benchmark]
    public void FarthestFrame() => Frame();

    /// <summary>Every picture shows another part of the island in another light.</summary>
    [Benchmark]
    public void ScrollAtDusk()
    {
        AppData.GetInstance().save.ints![AppData.SAVEI_TIME] = Dusk + x_ % 3000;
        Form.SetCursor((x_ += 6) % 3000 - 1500, world_.map.stepZ * world_.map.height / 2);
        Frame();
    }
}
