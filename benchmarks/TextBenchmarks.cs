using BenchmarkDotNet.Attributes;
using tests.screens;

namespace benchmarks;

/// <summary>500 labels as screens ask for them in every frame: looked up, laid out and drawn under 0.5 ms, without garbage.</summary>
[MemoryDiagnoser]
public class TextBenchmarks
{
    private readonly string[] texts_ = new string[500];
    // This benchmark has a game of its own. The pictures of letters belong to the screen of a game, so those of an ended game can't be used.
    private GameRun run_ = null!;

    [GlobalSetup]
    public void Setup()
    {
        run_ = new GameRun();
        Config.PRINT = false;
        Config.LANGUAGE = Language.ENGLISH;
        for (int i = 0; i < texts_.Length; i++) texts_[i] = "<co=d94646>住民</co> " + i;
    }

    [GlobalCleanup]
    public void Cleanup() => run_.Dispose();

    [Benchmark]
    public int LookUp()
    {
        int length = 0;
        foreach (string text in texts_) length += Language.TranslateText(text, tabCheck: true).Length;
        return length;
    }

    [Benchmark]
    public long LayOutAndDraw()
    {
        var canvas = Canvas.GetInstance();
        Graphics g = canvas.BeginPaint()!;
        for (int i = 0; i < texts_.Length; i++) TextLayout.Draw(g, texts_[i], i % 200, i % 300, 80, 12, Graphics.BLACK, 0, anchor: 34);
        canvas.EndPaint();
        return run_.Host.Draws;
    }
}
