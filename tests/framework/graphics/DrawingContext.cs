/*
 * Gives the graphics tests a screen without a window and measures what a draw covers. Screen
 * installs a new NullHost and returns a Graphics on it; Drawn then reads that host's log, so it
 * belongs to the latest Screen call.
 */
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.ui;

namespace tests.graphics;

/// <summary>A screen context on a host that only remembers.</summary>
internal static class DrawingContext
{
    public static NullHost Host { get; private set; } = null!;

    public static Graphics Screen(int width = 240, int height = 320)
    {
        Platform.Host = Host = new NullHost(width, height);
        Config.PRINT = false;
        var g = new Graphics();
        g.ResetRender();
        return g;
    }

    /// <summary>The box around all that one draw covers, in dots from the upper left corner.</summary>
    public static (float Left, float Top, float Right, float Bottom) Drawn(Graphics g, Action draw)
    {
        // Sends off what earlier draws left in the batch, so that it isn't logged as part of this
        // one.
        Batcher.Flush();
        Host.Log.Clear();
        draw();
        // Without this flush the last batch would be missing from the log.
        Batcher.Flush();
        (float left, float top, float right, float bottom) = (float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (NullHost.Drawn d in Host.Log)
        {
            // Only vertices that an index uses are counted.
            foreach (int i in d.Indices)
            {
                Vertex v = d.Vertices[i];
                left = Math.Min(left, v.X);
                right = Math.Max(right, v.X);
                // Vertex Y counts from the bottom, so it is taken from the height: 300 on a screen
                // of 320 is 20 from the top.
                top = Math.Min(top, g.height_ - v.Y);
                bottom = Math.Max(bottom, g.height_ - v.Y);
            }
        }
        // If nothing was drawn, the start values remain and left is greater than right.
        return (left, top, right, bottom);
    }
}
