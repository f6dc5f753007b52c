namespace painter.ui;

/// <summary>The program's icon: the golden V of the title on red lacquer, under its crown where there is room for one.</summary>
public static class AppIcon
{
    private static readonly int[] painted_ = [16, 24, 32, 48, 64];

    /// <summary>Each small size is painted for itself; those above 64 have larger dots.</summary>
    public static Canvas Paint(int size)
    {
        if (Array.IndexOf(painted_, size) < 0) return Enlarge(Paint(64), size / 64);
        bool large = size >= 48;
        Canvas art = Plates.Plaque(size, size, large ? size / 8 : 3, (x, y, d, lit) =>
            !large ? Hue.Red[2] : d == 2 ? Hue.Red[lit > 0 ? 1 : 3] : Windows.Lacquer(x, y, 2, size - 2), large ? Corner.Scoop : Corner.Round);
        Canvas letter = Gild(size switch
        {
            16 => PixelMap.Read(Signs.Key, Smallest),
            24 => Letter(15, 11, 4, 2, 1),
            32 => Letter(21, 15, 6, 3, 2),
            48 => Letter(32, 22, 9, 4, 3),
            _ => Letter(43, 30, 12, 5, 4),
        }, size);
        int top = size - letter.H - size / 12 - 1;
        if (size > 16)
        {
            Canvas crown = Gild(size switch { 24 => Crown(11, 5, 1, 3), 32 => Crown(15, 7, 2, 3), 48 => Crown(23, 11, 3, 5), _ => Crown(31, 15, 4, 5) }, size);
            art.Draw(crown, (size - crown.W - 1) / 2, top - crown.H + 1);
        }
        for (int i = -2; i <= 2 && large; i++)
            art.Rect(size / 2 - 1 + i * size / 12, top - size / 16 + 1, size / 32, size / 32, i % 2 == 0 ? Hue.Red[3] : Hue.Foam[2]);
        return art.Draw(letter, (size - letter.W) / 2, top);
    }

    private const string Smallest = """
        YYYYY.YYYY
        .YYY...YY.
        .YYY...YY.
        ..YYY.YY..
        ..YYY.YY..
        ...YYYY...
        ...YYYY...
        ....YY....
        """;

    private static Canvas Enlarge(Canvas art, int times) => new Canvas(art.W * times, art.H * times).Fill((x, y) => art[x / times, y / times]);

    /// <summary>A thick and a thin stem that meet in a narrow foot, with slabs on top.</summary>
    private static Canvas Letter(int w, int h, int thick, int thin, int slab) => new Canvas(w, h).Fill((x, y) =>
    {
        double a = x + .5, t = (y + .5) / h, foot = thick * .42;
        double left = w * .1 + (w * .4 - foot) * t, right = w * .92 - thin + (foot - w * .42) * t;
        return a >= left && a < left + thick || a >= right && a < right + thin || y < slab && (a < w * .5 || a >= w * .62) ? Hue.Yellow[3] : default;
    });

    private static Canvas Crown(int w, int h, int band, int tips) => new Canvas(w, h).Fill((x, y) =>
    {
        double up = h - y - .5, step = (w - 1.0) / (tips - 1);
        bool inTip = Enumerable.Range(0, tips).Any(i =>
            up < h * (1 - .22 * Math.Abs(i - tips / 2) / (tips / 2)) - Math.Abs(x - i * step) * h / step * .9 - .2);
        return inTip || up < band + 1 ? Hue.Yellow[3] : default;
    });

    /// <summary>Gold as in the title. In small icons only the upper edge is lighter: edges all around would take half of the letter.</summary>
    private static Canvas Gild(Canvas body, int size) => new Canvas(body.W + 2, body.H + 2).Fill((x, y) =>
    {
        int i = x - 1, j = y - 1;
        if (body[i, j].None) return default;
        if (body[i, j - 1].None) return Hue.Yellow[5];
        if (size >= 32)
        {
            if (body[i, j + 1].None) return Hue.Orange[1];
            if (body[i - 1, j].None) return Hue.Yellow[5];
            if (body[i + 1, j].None) return Hue.Orange[2];
        }
        double t = j / (double)body.H;
        return t < .36 ? Hue.Yellow[4] : t < .68 ? Hue.Yellow[3] : Hue.Orange[3];
    }).Ring(Hue.Red[0]);
}
