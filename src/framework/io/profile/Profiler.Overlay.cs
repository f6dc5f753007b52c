/*
 * Paints a heading, the memory use and one line for each row of Logs. Draw only reads the rows
 * that SecondUpdate collected; it switches measuring off while it paints and then restores the
 * previous state.
 */
using java.lang;

namespace lumet.tarn.util;

// Draws the measured times on top of the game's picture.
public static partial class Profiler
{
    private const int RowHeight = 10, LetterSize = 9, Indent = 10, Gap = 30;
    private const int HalfBlack = unchecked((int)0x80000000), Band = 0x40000000, Frozen = unchecked((int)0xFFE6E6E6), Heading = unchecked((int)0xFFFF80FF),
        Cyan = unchecked((int)0xFF00FFFF), Yellow = unchecked((int)0xFFFFFF00);

    public static void Draw(Graphics g, int x, int y, int width, int height)
    {
        // The overlay itself isn't measured.
        Record? open = enabled_ && stacks_.Count > 0 ? stacks_[^1] : null;
        // The timer may already stand still, for instance after ReadySample; only one that ran is
        // started again at the end.
        bool enabled = enabled_, runs = open is { timer_.IsRunning: true };
        if (runs) open!.timer_.Stop();
        enabled_ = false;
        float scale = System.Math.Min(height / (float)(Logs.Length * RowHeight + RowHeight), IApplication.GetCurrentApp()!.GetScaleRatio(false) / 100);
        // At scale 2, letters are 18 high and a line is 2 + 18 = 20, twice RowHeight.
        int size = (int)(scale * LetterSize), line = (int)scale + size, text = enabled ? Graphics.WHITE : Frozen;
        g.PushFont(size);
        g.FillRect(x, y, width, height, HalfBlack);
        int names = 0;
        foreach (string[] row in Logs) names = System.Math.Max(names, g.StringWidth(row[1]));
        // Long names give way to the time: with width 400, a time 80 wide and names 350 wide, the
        // column starts at 290 + 30 = 320.
        int times = System.Math.Min(names, width - g.StringWidth("000.00 ms") - Gap) + Gap;
        g.DrawString(mode_ + (enabled ? "" : " [stop]"), Indent, y + 1, Graphics.ANCHOR_LEFT, Heading);
        var runtime = JRuntime.GetRuntime();
        g.DrawString($"{runtime.FreeMemory() / 1024}/{runtime.TotalMemory() / 1024} kb", x + width, y + 1, Graphics.ANCHOR_RIGHT, Graphics.WHITE);
        int top = y + 1 + line;
        for (int i = 0; i < Logs.Length; i++, top += line)
        {
            if (i % 2 == 0) g.FillRect(x, top, width, line, Band);
            int color = Logs[i][0] != "" ? text : mode_ switch { Modes.Normal => Cyan, Modes.Unit => Yellow, _ => text };
            g.DrawString(Logs[i][1], Indent, top, Graphics.ANCHOR_LEFT, color);
            g.DrawString(Logs[i][2], times, top, Graphics.ANCHOR_LEFT, color);
        }
        g.PopFont();
        // Sets the field, because the Enabled property would call Reset and empty Logs.
        enabled_ = enabled;
        if (runs) open!.timer_.Start();
    }
}
