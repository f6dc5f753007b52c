/*
 * Measures the processor's share of a frame drawn through Canvas and Graphics onto a NullHost.
 * Setup makes the sheets and texts once; each Frame then paints them between BeginPaint and
 * EndPaint, with or without the GL bracket, as the Bracket parameter chooses.
 */
using BenchmarkDotNet.Attributes;

namespace benchmarks;

/// <summary>A full frame of the screen without the graphics card's share: it must stay under 4 ms and allocate nothing.</summary>
[MemoryDiagnoser]
public class DrawingBenchmarks
{
    private readonly Image[] images_ = new Image[24];
    private readonly string[] texts_ = new string[400];
    private NullHost host_ = null!;

    [Params(false, true)]
    public bool Bracket { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        Platform.Host = host_ = new NullHost(720, 960) { IsLogging = false };
        Config.PRINT = false;
        for (int i = 0; i < images_.Length; i++)
        {
            images_[i] = Image.CreateImage(64, 64, Image.Format.ARGB32, Image.Filter.Point);
            images_[i].SetAlphaType(i % 4 == 0 ? Image.ALPHATYPE_OPATRANS : Image.ALPHATYPE_ALPHATEST);
        }
        // Joined here, as joining strings in Frame would count as its garbage.
        for (int i = 0; i < texts_.Length; i++) texts_[i] = "Resident " + i + " works";
    }

    /// <summary>4,000 pictures from 24 sheets, every eighth mirrored, and 400 texts.</summary>
    [Benchmark]
    public long Frame()
    {
        var canvas = Canvas.GetInstance();
        Graphics g = canvas.BeginPaint()!;
        g.Scale(300);
        if (Bracket) g.BeginGLRender(true);
        for (int i = 0; i < 4000; i++)
        {
            g.flipmode_ = i % 8 == 0 ? Graphics.FLIP_HORIZONTAL : Graphics.FLIP_NONE;
            // Five pictures in a row share a sheet, so the sheet changes 799 times a frame. The
            // source's left edge steps through 0, 16, 32 and 48, which stays within the sheet's 64
            // pixels.
            g.DrawImage(images_[i / 5 % images_.Length], i * 7 % 230, i * 13 % 310, i % 4 * 16, 0, 16, 16);
        }
        g.flipmode_ = Graphics.FLIP_NONE;
        g.SetColor(Graphics.WHITE);
        for (int i = 0; i < texts_.Length; i++) g.DrawString(texts_[i], i * 11 % 200, i * 17 % 300);
        if (Bracket) g.EndGLRender(false);
        canvas.EndPaint();
        return host_.Draws;
    }
}
