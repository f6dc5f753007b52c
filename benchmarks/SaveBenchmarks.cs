using BenchmarkDotNet.Attributes;
using lumet.tarn.io;
using tests.screens;

namespace benchmarks;

/// <summary>How long a save of a grown realm holds the game up. Limit: 8 ms; it's written while the game goes on.</summary>
[MemoryDiagnoser]
public class SaveBenchmarks
{
    private GameRun run_ = null!;

    [GlobalSetup]
    public void Setup()
    {
        run_ = new GameRun();
        run_.Host.KeepsPixels = false;
        GrownRealm.Grow(run_, GrownRealm.Begin(run_));
        for (int i = 0; i < 20; i++) AppData.GetInstance().SaveAndWait();
    }

    [IterationSetup]
    public void Await() => RecordStore.AwaitWriting();

    [Benchmark]
    public void Save() => AppData.GetInstance().Save();

    [GlobalCleanup]
    public void Cleanup() => run_.Dispose();
}
