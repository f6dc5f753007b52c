using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Gauges, and the strips along the edges of the view.</summary>
public static class Bars
{
    /// <summary>Paper strip with a brass upper edge: notices (24 high), comments (38), tutorial (48). For dark words.</summary>
    public static Canvas Strip(int h, Ramp? paper = null)
    {
        var slip = paper ?? Hue.Cream;
        return new Canvas(240, h).Fill((x, y) => y == 0 ? Line : y == 1 ? Hue.Yellow[4] : y == 2 ? Hue.Yellow[2] : y == 3 ? slip[5] : y >= h - 1 ? slip[3]
            : slip[4]);
    }

    /// <summary>A slate strip with a brass upper edge, for light words: the day's errand.</summary>
    public static Canvas Slate(int h) => new Canvas(240, h).Fill((x, y) => y == 0 ? Line : y == 1 ? Hue.Yellow[4] : y == 2 ? Hue.Yellow[2] : Hue.Stone[0]);

    /// <summary>Background of the bars about residents, monsters and facilities, 240 x 38, for white words. Portraits of 16 x 15 stand at (4, 4).</summary>
    public static Canvas Info() => Slate(38).Rect(0, 19, 240, 1, Hue.Stone[1]);

    /// <summary>The assistant's panel at the lower left, 180 x 42: Pim stands at (9, 38), words from (25, 6), 150 x 27.</summary>
    public static Canvas Assist()
    {
        var art = new Canvas(180, 42).Draw(Plate(160, 36, Corner.Round, 5, (x, y, d, lit) => d == 0 ? Line : d == 1 && lit < 0 ? Hue.Cream[3] : Hue.Cream[5]),
            20, 1);
        art.Draw(PixelMap.Read(Signs.Key, """
            ....k
            ..kkw
            kkwww
            .kwww
            ..kkw
            ....k
            """), 16, 18);
        return art;
    }

    /// <summary>Gauge picture: the empty bar in the upper half, the filled one in the lower, one pixel of margin left and right.</summary>
    public static Canvas Gauge(int w, Ramp fill, int h = 4)
    {
        var art = new Canvas(w, 2 * h);
        art.Rect(0, 0, w, h, Hue.Ink[0]).Rect(1, 1, w - 2, h - 2, Hue.Ink[2]);
        return art.Rect(1, h + 1, w - 2, h - 2, fill[3]).Rect(1, h + 1, w - 2, 1, fill[4]);
    }

    /// <summary>Pep gauge of the realm, 102 x 14, with the drop at its left end. The bar is dark, as white digits stand on it.</summary>
    public static Layer[] Pep() =>
    [
        new(Plaque(102, 14, 3, (x, y, d, lit) => Hue.Stone[0], Corner.Round).Draw(Signs.Of("pep"), 1, 1)),
        new(new Canvas(85, 7).Fill((x, y) => Hue.Orange[y == 0 ? 4 : y < 4 ? 2 : 1]), 14, 4),
        new(new Canvas(85, 8).Fill((x, y) => Hue.Ink[y == 0 ? 0 : 2]), 14, 3),
    ];
}

/// <summary>One cell of an animation with its offset from the drawing point.</summary>
public sealed record Layer(Canvas Art, int X = 0, int Y = 0);
