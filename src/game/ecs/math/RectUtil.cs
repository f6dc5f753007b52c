namespace lumet.tarn.math;

public static class RectUtil
{
    /// <summary>The first rectangle moved and cut to lie within the second.</summary>
    public static Rect ClampMax(int x1, int y1, int w1, int h1, int x2, int y2, int w2, int h2) => new(
        Clamp(x1, x2, x2 + w2 - 1),
        Clamp(y1, y2, y2 + h2 - 1),
        Clamp(x2 + w2 - 1 - x1, 0, w1),
        Clamp(y2 + h2 - 1 - y1, 0, h1));

    /// <summary>A block grown by a radius on every side.</summary>
    public static Rect GetRangeRect(int cxi, int cyi, int cw, int ch, int radius) =>
        new(cxi - radius, cyi - radius, cw + 2 * radius, ch + 2 * radius);

    /// <summary>The cells of a block and of a border around it, row by row. With excludeCenter only those of the border, which is radius cells wide.</summary>
    public static IEnumerable<Location> EnumerateLocationsInRangeRect(int cxi, int cyi, int cw, int ch, int radius, bool excludeCenter)
    {
        for (int y = cyi - radius; y < cyi + ch + radius; y++)
            for (int x = cxi - radius; x < cxi + cw + radius; x++)
                if (!excludeCenter || x < cxi || x >= cxi + cw || y < cyi || y >= cyi + ch)
                    yield return new Location(x, y);
    }

    /// <summary>The lower bound wins when the bounds cross.</summary>
    private static int Clamp(int value, int min, int max) => Math.Max(min, Math.Min(value, max));

    // Offered, but not used by this game.

    public static Rect ClampMax(Rect r1, Rect r2) =>
        ClampMax(r1.x, r1.y, r1.width, r1.height, r2.x, r2.y, r2.width, r2.height);

    /// <summary>Also answers the column to the right of the rectangle, as both ends are included.</summary>
    public static int RandomX(Rect r) => Random.Rand(r.x, r.x + r.width);

    /// <inheritdoc cref="RandomX"/>
    public static int RandomY(Rect r) => Random.Rand(r.y, r.y + r.height);
}
