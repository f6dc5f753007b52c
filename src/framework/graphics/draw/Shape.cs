using lumet.tarn.type;

namespace lumet.tarn.graphics;

/// <summary>The frames and backgrounds of menus. The context keeps the last colour that they set.</summary>
public static class Shape
{
    /// <summary>A frame for each colour from the outside in; the last colour fills the rest unless it's fully transparent.</summary>
    public static void DrawBox(Graphics g, float x, float y, float w, float h, int[] colors)
    {
        int frames = colors.Length - 1;
        if (frames < 0) return;
        for (int i = 0; i < frames; i++)
        {
            g.SetColor(colors[i]);
            g.DrawRect2(x + i, y + i, w - 2 * i, h - 2 * i);
        }
        if (colors[frames] >>> 24 == 0) return;
        g.SetColor(colors[frames]);
        g.FillRect(x + frames, y + frames, w - 2 * frames, h - 2 * frames);
    }

    /// <summary>Bands of the given height from the first colour down to the second; always opaque.</summary>
    public static void FillGradationRectV(Graphics g, int x, int y, int w, int h, int startColor, int endColor, int step)
    {
        if (w <= 0 || h <= 0) return;
        if (step < 2) step = 1;
        Graphics.ARGB a = Graphics.GetColorElements(startColor), b = Graphics.GetColorElements(endColor);
        int sum = 0;
        for (int total = 0; sum < h - step; sum += step, total += step * 100)
        {
            int e = total / h;
            g.SetColor(a.R + e * (b.R - a.R) / 100, a.G + e * (b.G - a.G) / 100, a.B + e * (b.B - a.B) / 100);
            g.FillRect(x, y + sum, w, step);
        }
        g.SetColor(b.R, b.G, b.B);
        g.FillRect(x, y + sum, w, h - sum);
    }

    // Offered, but not used by this game.

    public static void DrawBox(Graphics g, Rect rect, int[] colors) => DrawBox(g, rect.X, rect.Y, rect.Width, rect.Height, colors);

    public static void DrawRect(Graphics g, float x, float y, float w, float h, int[] colors)
    {
        for (int i = 0; i < colors.Length; i++)
        {
            g.SetColor(colors[i]);
            g.DrawRect2(x + i, y + i, w - 2 * i, h - 2 * i);
        }
    }
}
