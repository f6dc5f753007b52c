using static painter.ui.Plates;

namespace painter.ui;

/// <summary>
/// Window frames: a head of red lacquer with a brass rim, below it a manila folder. The game puts its white boxes, strips
/// and lists on the folder, so that stays empty.
/// </summary>
public static class Windows
{
    /// <summary>Red lacquer with a dotted lattice, thin enough for words to stay readable on it.</summary>
    public static Ink Lacquer(int x, int y, int top, int bottom)
    {
        if (y == top) return Hue.Red[3];
        if (y >= bottom - 1) return Hue.Red[1];
        int a = Noise.Wrap(x + y - top, 16), b = Noise.Wrap(x - y + top, 16);
        return Hue.Red[a == 0 && b % 4 == 0 || b == 0 && a % 4 == 0 ? 3 : 2];
    }

    /// <summary>The window that nearly all menus use (236 x 216, dialogs 230 x 146): title from (25, 8), content from (2, 27).</summary>
    public static Canvas Folder(int w, int h)
    {
        const int head = 25;
        var art = Plaque(w, h, 5, (x, y, d, lit) =>
        {
            if (y < head - 1) return Lacquer(x, y, 2, head - 1);
            if (y == head - 1) return Hue.Yellow[4];
            if (y == head) return Hue.Yellow[2];
            if (y == head + 1) return Line;
            return Hue.Sand[y < head + 4 ? 3 : 4];
        });
        return art.Draw(Seal(), 3, 2);
    }

    /// <summary>
    /// Full-screen window, cut by the view at any height: a desk seen from above. The status panel hangs over the panelled
    /// top, titles stand in the lacquer band (from y 57), lists lie on the buttoned leather.
    /// </summary>
    public static Canvas Desk(int h = 540)
    {
        const int band = 51, end = 76;
        var crown = Logo.Crown();
        return new Canvas(240, h).Fill((x, y) =>
        {
            int side = Math.Min(x, 239 - x);
            if (y < band) return Hue.Wood[y is 3 or 44 ? 1 : y is 4 or 45 ? 4 : y is > 3 and < 45 ? (Noise.Wrap(x - 120, 14) == 0 ? 1 : 2) : 3];
            if (y == band || y == end) return Line;
            if (y == band + 1 || y == end - 1) return Hue.Yellow[y < end - 1 ? 4 : 2];
            if (y < end) return Lacquer(x, y, band + 2, end - 1);
            if (side < 2) return Hue.Wood[side == 0 ? 1 : 3];
            if (side == 2) return Line;
            if (y < end + 3) return Hue.Pine[0];
            if (crown[x - 95, y - 270] is { None: false } gold) return Hue.Pine[gold.Step == 0 ? 0 : 2];     // pressed into the leather
            int a = Noise.Wrap(x + y - end, 24), b = Noise.Wrap(x - y + end, 24);
            if (a < 2 && b < 2) return Hue.Pine[a + b == 0 ? 3 : 2];
            return Hue.Pine[a == 0 || b == 0 ? 0 : 1];
        });
    }

    /// <summary>Raised wooden panel; coordinates from its upper left corner.</summary>
    static Ink Raised(int x, int y, int w, int h)
    {
        int d = Math.Min(Math.Min(x, w - 1 - x), Math.Min(y, h - 1 - y));
        bool lit = d == x || d == y;
        return Hue.Wood[d switch { 0 => lit ? 1 : 4, 1 => 2, 2 => lit ? 4 : 1, < 0 => 3, _ => 2 }];
    }

    /// <summary>Dark velvet behind menus. Only upright folds, since the game stretches it.</summary>
    public static Canvas Curtain() =>
        new Canvas(480, 480).Fill((x, y) => Hue.Red[Noise.Wrap(x + (int)(3 * Math.Sin(x * .11)), 40) switch { < 4 => 2, < 22 => 1, _ => 0 }]);

    /// <summary>Talk window, 228 x 131: a sheet for three lines, below it the counter where the speaker stands (38, 127).</summary>
    public static Canvas Counter()
    {
        var art = Plaque(228, 131, 5, (x, y, d, lit) =>
        {
            if (y < 94) return Hue.Cream[y < 4 || x < 4 ? 4 : 5];
            if (y == 94) return Hue.Cream[3];
            if (y == 95) return Line;
            if (y == 96) return Hue.Wood[5];
            if (y < 99) return Hue.Wood[4];
            if (y == 99) return Line;
            return Raised(Noise.Wrap(x - 3, 37) - 3, y - 103, 31, 24);
        });
        art.Draw(Plaque(104, 17, 3, (x, y, d, lit) => Hue.Blue[y < 5 ? 2 : 1]), 62, 106);
        return art;
    }

    /// <summary>Loading box, 240 x 120: dark head for light words at y 7, a sheet for the hint below.</summary>
    public static Canvas Loading() => new Canvas(240, 120).Fill((x, y) =>
    {
        if (y is 0 or 119 or 23) return Line;
        if (y is 1 or 22) return Hue.Yellow[y == 1 ? 4 : 2];
        if (y == 118) return Hue.Yellow[2];
        if (y < 22) return Lacquer(x, y, 2, 21);
        return Hue.Cream[y == 24 ? 3 : y is 42 && x is > 40 and < 200 ? 2 : 4];
    });

    /// <summary>The crown's seal at the left end of every title.</summary>
    public static Canvas Seal()
    {
        var art = new Canvas(21, 21).Oval(10.5, 10.5, 9.5, 9.5, Hue.Yellow[3])
            .Fill((x, y) => (x - 10) * (x - 10) + (y - 10) * (y - 10) < 56 ? Hue.Blue[y < 10 ? 2 : 1] : default);
        art.Fill((x, y) =>
        {
            int d = (x - 10) * (x - 10) + (y - 10) * (y - 10); return d is >= 72 and < 92 && x + y < 19 ? Hue.Yellow[5] : d is >= 72 and < 92
            && x + y > 23 ? Hue.Yellow[2] : default;
        });
        return art.Draw(SmallCrown, 5, 6).Outline(Line);
    }

    static readonly Canvas SmallCrown = PixelMap.Read(Signs.Key, """
        .....G.....
        G...GHY...Y
        GG..GHY..YY
        GHG.GYY.YYy
        GHHGHYYYYYy
        GHHHYYYYYYy
        .GHYYYYYYy.
        .GPYYAYYRy.
        .yyyyyyyyy.
        """);

    /// <summary>Wax seal with an x pressed into it: closes a window.</summary>
    public static Canvas Close() => PixelMap.Read(Signs.Key, """
        ......RRRRR.......
        ...RRPPPPPPRRR....
        ..RPPPPPPRRRRRR...
        ..RPPRRRRRRRRRRr..
        .RPPRrrRRRRrrRRRr.
        .RPRRrwrRRrwrRRRr.
        RPPRRrwwrrwwrRRRr.
        RPPRRRrwwwwrRRRRRr
        RPPRRRRrwwrRRRRRRr
        RPPRRRRrwwrRRRRRRr
        RPRRRRrwwwwrRRRRRr
        .RRRRrwwrrwwrRRRr.
        .RRRRrwrRRrwrRRRr.
        .RRRRrrRRRRrrRRRr.
        ..RRRRRRRRRRRRrrr.
        ..RRRRRRRRRRRrrr..
        ....RRRRRRrrrr....
        ......rrrrrr......
        """).Cut(-2, -2, 22, 22).Outline();

    /// <summary>Panel without a title, 234 x 160.</summary>
    public static Canvas Panel() => Plaque(234, 160, 5, (x, y, d, lit) => d == 2 ? Hue.Sand[5] : Hue.Sand[4]);

    /// <summary>The framework's own dialogs: nine pieces of 16 x 16, then a title bar of three, 21 high.</summary>
    public static Canvas[] Pieces()
    {
        var frame = Plaque(48, 48, 5, (x, y, d, lit) => d < 7 ? Hue.Sand[4] : Hue.Cream[5]);
        var bar = Plaque(48, 21, 4, (x, y, d, lit) => Hue.Red[2]);
        return [.. Enumerable.Range(0, 9).Select(i => frame.Cut(i % 3 * 16, i / 3 * 16, 16, 16)),
            .. Enumerable.Range(0, 3).Select(i => bar.Cut(i * 16, 0, 16, 21))];
    }
}
