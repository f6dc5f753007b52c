using painter.world;
using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Marks, balloons and buttons that hang over people and buildings.</summary>
public static class Overlay
{
    /// <summary>Ball of the dotted line between linked buildings.</summary>
    public static Canvas Ball() => Plate(8, 8, Corner.Round, 4, (x, y, d, lit) => d == 0 ? Line : Hue.Yellow[x + y < 6 ? 5 : x + y < 9 ? 4 : 2]);

    /// <summary>Z after Z, rising and growing.</summary>
    public static Canvas[] Sleep()
    {
        Canvas small = Read("WWWW\n..W.\n.W..\nWWWW"), large = Read("WWWWWW\n....WW\n...WW.\n..WW..\n.WW...\nWWWWWW");
        return [.. Enumerable.Range(0, 16).Select(f =>
        {
            var art = new Canvas(20, 16);
            if (f < 12) art.Draw(small, 2 + f / 3, 11 - f / 2);
            if (f is > 5 or < 2) art.Draw(large, 8 + (f + 10) % 16 / 3, 9 - (f + 10) % 16 / 2);
            return art.Ring(Hue.Blue[1]);
        })];
    }

    static Canvas Read(string rows) => PixelMap.Read(Signs.Key, rows);

    /// <summary>A tent by night, when somebody reads inside, and by day.</summary>
    public static Canvas[] Tents() =>
        [.. new[] { true, false }.Select(night => Buildings.Tent(Hue.Red, night).Draw().Art is var tent
            ? new Canvas(48, 40).Draw(tent, (48 - tent.W) / 2, 40 - tent.H) : tent)];

    /// <summary>The board that jumps up when somebody gains a level: room for a sign at (8, 18) and a number from (35, 21).</summary>
    public static Canvas[] LevelUp()
    {
        const int w = 62, h = 40;
        var board = Plaque(w, 26, 4, (x, y, d, lit) => Hue.Stone[y < 12 ? 1 : 0]);
        var word = Marks.Badge("LEVEL UP", Hue.Orange).Gleam(12);
        int[] jump = [9, 5, 2, 0, 1, 2, 1, 0];
        return [.. Enumerable.Range(0, 28).Select(f =>
        {
            int drop = f < jump.Length ? jump[f] : 0;
            var sign = word[f % 12];
            return new Canvas(w, h).Draw(board, 0, 14).Draw(sign, (w - sign.W) / 2, 2 + Math.Min(drop, 6));
        })];
    }

    /// <summary>"Back in town": paper for words, on which the game draws the resident who has come back, lying down.</summary>
    public static Canvas Returned() => Plaque(116, 30, 4, (x, y, d, lit) => Hue.Cream[y < 15 ? 5 : 4]);

    /// <summary>A button in a brass rim with a sign.</summary>
    public static Canvas Button(int w, int h, params string[] signs)
    {
        var art = Plaque(w, h, 5, (x, y, d, lit) => Hue.Cream[y < h / 2 ? 5 : 4], Corner.Round);
        int wide = signs.Sum(s => Signs.Of(s).W), at = (w - wide) / 2;
        foreach (string name in signs)
        {
            var sign = Signs.Of(name);
            art.Draw(sign, at, (h - sign.H) / 2);
            at += sign.W;
        }
        return art;
    }

    /// <summary>The button that hurries builders.</summary>
    public static Canvas Whistle() => Button(40, 36).Draw(items.Icons.Thing("whistle", 28), 5, 2);

    public static Canvas Grey(Canvas art) => art.Copy().Map(c => c.Step == 0 ? c : Hue.Stone[c.Step]);

    /// <summary>Small balloon with a purse: whoever wears it has come to spend.</summary>
    public static Canvas Visitor()
    {
        var art = new Canvas(20, 18).Draw(Plate(20, 14, Corner.Round, 4, (x, y, d, lit) => d == 0 ? Line : Hue.Cream[5]), 0, 0);
        art.Rect(8, 13, 4, 1, Hue.Cream[5]).Rect(7, 14, 1, 1, Line).Rect(8, 14, 4, 1, Hue.Cream[4]).Rect(12, 14, 1, 1, Line).Rect(8, 15, 1, 1, Line)
            .Rect(9, 15, 2, 1, Hue.Cream[4]).Rect(11, 15, 1, 1, Line).Rect(9, 16, 2, 1, Line);
        var purse = Signs.Bare("purse");
        return art.Draw(purse, (20 - purse.W) / 2, 2);
    }

    /// <summary>Empty balloon, its tail's tip at the lower middle.</summary>
    public static Canvas Balloon(int w, int h)
    {
        var art = new Canvas(w, h).Draw(Plate(w - 2, h - 8, Corner.Round, 6, (x, y, d, lit) => Hue.Cream[d < 2 && lit < 0 ? 4 : 5]), 1, 1);
        for (int i = 0; i < 6; i++) art.Rect(w / 2 - 5 + i, h - 7 + i, 10 - 2 * i, 1, Hue.Cream[4]);
        return art.Outline(Line);
    }

    /// <summary>Flag of the rescuers over somebody who lies there: 22 x 38.</summary>
    public static Canvas Rescue()
    {
        var art = new Canvas(22, 38).Rect(3, 3, 2, 34, Hue.Wood[4]).Rect(4, 3, 1, 34, Hue.Wood[2]);
        for (int x = 5; x < 20; x++)
        {
            int y = 3 + (int)Math.Round(Math.Sin(x / 2.6));
            art.Rect(x, y, 1, 13, Hue.Cloud[x % 8 < 4 ? 5 : 4]);
            if (x is > 10 and < 14) art.Rect(x, y + 2, 1, 9, Hue.Red[3]);
            else if (x is > 7 and < 17) art.Rect(x, y + 5, 1, 3, Hue.Red[3]);
        }
        return art.Outline();
    }

    /// <summary>Large padlock, 48 x 50, over things that are worn out.</summary>
    public static Canvas Padlock()
    {
        var art = new Canvas(48, 50).Fill((x, y) =>
        {
            double dx = x - 23.5, dy = y - 20, r = Math.Sqrt(dx * dx + dy * dy);
            bool ring = y < 20 ? r is > 7.5 and < 13 : y < 28 && Math.Abs(dx) is > 7.5 and < 13;
            return ring ? Hue.Stone[dx < -9.5 ? 5 : dx < 9 ? 4 : 3] : default;
        });
        art.Draw(Plate(34, 24, Corner.Round, 4, (x, y, d, lit) => Hue.Yellow[lit > 0 && d < 2 ? 5 : lit < 0 && d < 2 ? 2 : y < 9 ? 4 : 3]), 7, 24);
        art.Rect(22, 31, 4, 4, Hue.Wood[0]).Rect(23, 34, 2, 7, Hue.Wood[0]).Rect(21, 32, 6, 2, Hue.Wood[0]);
        return art.Outline();
    }

    /// <summary>
    /// Balloon for the words of the tutorial's guide, which begin 8 from the left and 7 from the top. If the player can close the balloon, there's a cross at
    /// its upper right.
    /// </summary>
    public static Canvas Speech(int h, bool closes)
    {
        int w = closes ? 194 : 186;
        var art = Plaque(w, h, 5, (x, y, d, lit) => Hue.Cloud[5], Corner.Round);
        return closes ? art.Draw(Marks.Remove, w - 15, 4) : art;
    }

    // ---- on the ground: the diamond of a cell, 48 x 24 ----

    /// <summary>Distance of a pixel from the middle of the diamond: 1 on its border.</summary>
    static double Reach(int x, int y) => Math.Abs(x + .5 - 24) / 24 + Math.Abs(y + .5 - 12) / 12;

    static Canvas Diamond(Ink rim, Ink inner, double from = .86, bool dotted = false) => new Canvas(48, 24).Fill((x, y) => Reach(x, y) switch
    {
        > 1.0 => default,
        var r when r > from => dotted && (x / 3 + y / 3) % 2 == 0 ? default : rim,
        _ => (x + y) % 2 == 0 && y % 2 == 0 ? inner : default,
    });

    /// <summary>Marks on a cell, by their frame: 0 outline, 5 valid, 7 start of a drag, 9 allowed, 10 refused. The others have no fixed meaning.</summary>
    public static Canvas[] CellMarks() =>
    [
        Diamond(Hue.Cloud[5], default), Diamond(Hue.Cloud[5], default, .86, dotted: true), Diamond(Hue.Yellow[4], default), Diamond(Hue.Red[3], default),
        Diamond(Hue.Blue[3], default),
        Diamond(Hue.Leaf[4], Hue.Leaf[5]), Diamond(Hue.Yellow[4], Hue.Yellow[5]), Diamond(Hue.Orange[3], Hue.Yellow[5], .8), Diamond(Hue.Blue[4], Hue.Foam[4]),
        Diamond(Hue.Leaf[3], Hue.Leaf[5], .8), Diamond(Hue.Red[3], Hue.Red[5], .8),
    ];

    /// <summary>Four corners that move in and out round the chosen cell.</summary>
    public static Canvas[] Cursor()
    {
        int[] breath = [0, 0, 1, 1, 2, 2, 1, 1];
        return [.. breath.Select(b => new Canvas(48, 24).Fill((x, y) => Reach(x, y) is var r && r <= 1 - b * .06 && r > .84 - b * .06
            && (Math.Abs(x - 23.5) > 13 || Math.Abs(y - 11.5) > 6.5) ? Hue.Yellow[r > .93 - b * .06 ? 2 : 5] : default))];
    }

    /// <summary>Ring that runs outwards over a facility that works on its surroundings.</summary>
    public static Canvas[] Pulse() => [.. Enumerable.Range(0, 14).Select(f => new Canvas(48, 24).Fill((x, y) =>
        f < 13 && Reach(x, y) is var r && Math.Abs(r - f / 12.0) < .09 - f * .003 ? Hue.Yellow[f < 7 ? 5 : 4] : default))];

    // ---- soft light, as ARGB pictures ----

    /// <summary>Light that fades from the middle.</summary>
    public static byte[] Glow(int size, int strength) => Png.Encode(size, size, (x, y) =>
    {
        double dx = (x + .5) / size * 2 - 1, dy = (y + .5) / size * 2 - 1, r = Math.Sqrt(dx * dx + dy * dy);
        return r >= 1 ? 0 : (uint)(strength * (1 - r) * (1 - r)) << 24 | 0xFFF6D8;
    });

    /// <summary>Rays round the middle, 100 x 100. The game turns them and adds their light to what lies below.</summary>
    public static byte[] Rays() => Png.Encode(100, 100, (x, y) =>
    {
        double dx = x - 49.5, dy = y - 49.5, r = Math.Sqrt(dx * dx + dy * dy) / 50, a = Math.Atan2(dy, dx) / Math.Tau * 12;
        double beam = Math.Abs(a - Math.Floor(a) - .5) * 2;
        return r >= 1 || beam > .55 ? 0 : (uint)(170 * (1 - r) * (1 - beam)) << 24 | 0xFFF0B0;
    });

    /// <summary>
    /// The light of a lamp on the ground at night, 160 x 80, which the game tints and adds to what lies below.
    /// It fades in steps whose borders are mixed dot by dot.
    /// </summary>
    public static byte[] Pool() => Png.Encode(160, 80, (x, y) =>
    {
        const int Steps = 8;
        double dx = (x - 79.5) / 80, dy = (y - 39.5) / 40, far = dx * dx + dy * dy, mix = (((x ^ y) & 1) * 2 + (y & 1)) / 4.0 + .125;
        uint level = far >= 1 ? 0 : (uint)((1 - far) * (1 - far) * Steps + mix);
        return level == 0 ? 0 : 0xFF000000 | level * 255 / Steps * 0x010101;
    });
}
