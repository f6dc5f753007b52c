using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Everything that frames something else inside a window.</summary>
public static class Boxes
{
    /// <summary>Sheet of paper with a thin double frame, as on a certificate. For dark words.</summary>
    public static Canvas Paper(int w, int h, Ramp? paper = null)
    {
        var slip = paper ?? Hue.Cream;
        return Plate(w, h, Corner.Square, 0, (x, y, d, lit) => d == 0 ? Line : d == 1 ? slip[5] : d == 3 && w > 40 && h > 30 ? slip[3] : slip[d == 2 ? 5 : 4]);
    }

    /// <summary>Slate field in a brass rim. For white words and for numbers.</summary>
    public static Canvas Slate(int w, int h, Ramp? ramp = null, int radius = 4)
    {
        var face = ramp ?? Hue.Stone;
        return Plaque(w, h, radius, (x, y, d, lit) => d == 2 ? face[0] : face[1]);
    }

    /// <summary>Blueprint with squares of 8.</summary>
    public static Ink Blueprint(int x, int y) => Hue.Blue[Noise.Wrap(x, 8) == 0 || Noise.Wrap(y, 8) == 0 ? 3 : 2];

    /// <summary>
    /// Entry of the build menu, 102 x 75: a plot of 2 x 2 cells on a blueprint, and below it a slip for the cost. The building's model stands in the plot,
    /// with its centre at (51, 48). The plot's lower border is dark: a light line would look like a hyphen in the building's name.
    /// </summary>
    public static Canvas Build() => Plaque(102, 75, 0, (x, y, d, lit) =>
    {
        if (y == 62) return Line;
        if (y > 62) return Hue.Cream[y == 63 ? 5 : 4];
        double plot = Math.Abs(x + .5 - 51) / 48 + Math.Abs(y + .5 - 36) / 24;
        return plot > 1 ? Blueprint(x - 51, y - 4) : plot > .95 ? (y < 49 ? Hue.Cloud[5] : Hue.Turf[2]) : Hue.Turf[3];
    }, Corner.Square);

    /// <summary>Cell of the item box, 54 x 49, or of shops, 54 x 62 with a price strip from y 50.</summary>
    public static Canvas Goods(bool price = true) => Plate(54, price ? 62 : 49, Corner.Square, 0, (x, y, d, lit) =>
        d == 0 ? Line : price && y == 49 ? Line : price && y > 49 ? Hue.Cream[y == 50 ? 5 : 4] : d == 1 ? Hue.Sand[lit > 0 ? 5 : 3] : Hue.Sand[4]);

    /// <summary>A slip that stands for "chosen" (straw) or not (paper): rows, tabs, job boxes.</summary>
    public static Canvas Row(int w, int h, bool chosen) => Plate(w, h, Corner.Cut, 2, (x, y, d, lit) =>
        d == 0 ? Line : (chosen ? Hue.Yellow : Hue.Cream)[d == 1 && lit > 0 ? 5 : d == 1 && lit < 0 ? 3 : 4]);

    /// <summary>Index tab, open below so that it joins what it belongs to.</summary>
    public static Canvas Tab(int w, int h, bool chosen) => Plate(w, h + 6, Corner.Cut, 5, (x, y, d, lit) =>
        d == 0 ? Line : (chosen ? Hue.Cream : Hue.Wood)[d == 1 && lit > 0 ? (chosen ? 5 : 4) : d == 1 && lit < 0 ? 2 : chosen ? 4 : 3]).Cut(0, 0, w, h);

    // ---- speech ----

    static readonly Canvas Tail = PixelMap.Read(Signs.Key, """
        ccccccccc
        wwwwwwwwk
        kwwwwwwck
        .kwwwwck.
        ..kwwck..
        ...kwck..
        ....kck..
        .....kk..
        """);

    /// <summary>The balloon's pieces, as the game's archive has them: eight corners and edges and the middle, each 8 x 8, then both tails.</summary>
    public static Canvas[] SpeechPieces()
    {
        var full = Plate(24, 24, Corner.Round, 5, (x, y, d, lit) => d == 0 ? Line : d == 1 && lit < 0 ? Hue.Cream[3] : Hue.Cream[5]);
        return [.. Enumerable.Range(0, 9).Select(i => full.Cut(i % 3 * 8, i / 3 * 8, 8, 8)), Tail, Tail.Flip()];
    }

    /// <summary>Plate of lacquer for white titles: scenes, tags, sub menus.</summary>
    public static Canvas Title(int w, int h) => Plaque(w, h, Math.Min(5, h / 4), (x, y, d, lit) => Windows.Lacquer(x, y, 2, h - 2));

    /// <summary>Wooden board with a lighter field, for signs that stand on the map.</summary>
    public static Canvas Sign(int w, int h) =>
        Plate(w, h, Corner.Cut, 3,
            (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Wood[lit > 0 ? 5 : 2] : d == 2 ? Hue.Wood[lit > 0 ? 2 : 4] : Hue.Wood[y % 6 == 4 ? 2 : 3]);

    /// <summary>Board over a plot: a plate with a house, and a slip for dark words from x 21 on.</summary>
    public static Canvas LandBoard()
    {
        Canvas house = Signs.Of("house");
        return Sign(102, 30).Draw(Paper(78, 22), 21, 4).Draw(house, 12 - house.W / 2, 15 - house.H / 2);
    }

    /// <summary>The item-use panel, 192 x 120: a sheet for the words, two boxes for white labels.</summary>
    public static Canvas Use()
    {
        var art = Plaque(192, 120, 5, (x, y, d, lit) => Hue.Sand[4]).Draw(Paper(184, 56), 4, 4);
        return art.Draw(Title(90, 49), 4, 67).Draw(Title(90, 49), 98, 67);
    }

    /// <summary>The three pieces of the bar button: caps 2 wide, the middle is stretched by the game.</summary>
    public static Canvas[] BarButton()
    {
        var full = Plate(8, 24, Corner.Square, 0,
            (x, y, d, lit) => d == 0 ? Line : y > 20 ? Hue.Yellow[1] : d == 1 || y == 20 ? Hue.Yellow[lit > 0 ? 5 : 3] : Hue.Cream[5]);
        return [full.Cut(0, 0, 2, 24), full.Cut(3, 0, 2, 24), full.Cut(6, 0, 2, 24)];
    }

    /// <summary>Brass frame round a piece of meadow, for a facility or an egg.</summary>
    public static Canvas Picture(int w, int h) =>
        Plaque(w, h, 0, (x, y, d, lit) => d == 2 ? Line : y < h / 2 ? Hue.Foam[y < h / 4 ? 1 : 2] : Hue.Turf[y < h / 2 + 2 ? 5 : 3], Corner.Square);

    /// <summary>Small balloon, 50 x 22, its tail's tip at the bottom centre.</summary>
    public static Canvas SpeechMini()
    {
        var art = new Canvas(50, 22).Draw(Plate(48, 15, Corner.Round, 5, (x, y, d, lit) => Hue.Cream[d == 0 && lit < 0 ? 3 : 5]), 1, 1);
        for (int i = 0; i < 4; i++) art.Rect(21 + i, 16 + i, 8 - 2 * i, 1, Hue.Cream[i == 0 ? 5 : 3]);
        return art.Outline(Line);
    }
}
