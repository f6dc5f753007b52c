using lumet.tarn.graphics;

namespace lumet.tarn.graph;

/// <summary>Horizontal gauges. Rates are percent.</summary>
public static class Gauge
{
    /// <summary>Finds a resource set by its number; the game sets it at start.</summary>
    public static Func<int, ResourceManager?>? ResourceSet;

    private static readonly int[] color_ = new int[1];

    public static void Draw(Graphics g, int x, int y, int w, int h, int color, int bgColor, int rate)
    {
        color_[0] = bgColor;
        Shape.DrawBox(g, x, y, w, h, color_);
        color_[0] = color;
        Shape.DrawBox(g, x, y, Math.Clamp(w * rate / 100, 0, 100), h, color_);
    }

    /// <summary>A sprite's first cell, cut to the rate; a gauge that has begun shows at least one dot.</summary>
    public static void Draw(Graphics g, int x, int y, int resId, int sebId, int rate, int scale)
    {
        ResourceManager set = ResourceSet?.Invoke(resId) ?? throw new InvalidOperationException("There is no resource set " + resId + ".");
        if (set.seb[sebId].GetSprite(0, 0) is not { } cell) return;
        int a = cell[Seb.SP_W] * rate / 100, b = a * scale / 100;
        if (rate >= 1 && (a == 0 || b == 0)) a = b = 1;
        int height = cell[Seb.SP_H];
        g.DrawScaledImage(set.img[cell[Seb.SP_TEX_ID]], x, y, b, height * scale / 100, 0, 0, a, sheight: height);
    }
}
