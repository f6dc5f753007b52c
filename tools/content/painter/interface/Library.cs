using static painter.ui.Plates;

namespace painter.ui;

/// <summary>The framework's own pictures: service buttons of the title, the wheel that turns while the game waits, balloons.</summary>
public static class Library
{
    static double Far(double x, double y, double cx, double cy) => Math.Sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy));

    /// <summary>The wheel that turns while the game waits: twelve teeth in fading tones, so that each step of 30 degrees shows.</summary>
    public static Canvas Spinner() => new Canvas(96, 96).Fill((x, y) =>
    {
        double dx = x - 47.5, dy = y - 47.5, r = Math.Sqrt(dx * dx + dy * dy), a = (Math.Atan2(dy, dx) / Math.Tau + 1.25) % 1 * 12;
        double off = Math.Abs(a - Math.Floor(a) - .5) * r * Math.Tau / 12;         // distance from the middle of the tooth
        if (r is < 24 or > 45 || off > 3.6 + (r - 24) * .09) return default;
        int age = (int)a;
        return off > 2.6 + (r - 24) * .09 || r is < 25 or > 44 ? Hue.Wood[0] : Hue.Yellow[age < 3 ? 2 : age < 6 ? 3 : age < 9 ? 4 : 5];
    });

    /// <summary>The disc behind the turning wheel, with a crown.</summary>
    public static Canvas Hub()
    {
        var art = Plate(44, 44, Corner.Round, 22,
            (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Yellow[x + y < 43 ? 5 : 2] : d == 2 ? Hue.Yellow[x + y < 43 ? 3 : 1] : Hue.Red[y < 20 ? 3 : 2]);
        var crown = Signs.Of("crown");
        return new Canvas(96, 96).Draw(art, 26, 26).Draw(crown, 48 - crown.W / 2, 48 - crown.H / 2);
    }

    /// <summary>The balloon over people: nine pieces of 5 x 8 dots, of which the lowest three are 9 high, and the tail.</summary>
    public static Canvas[] Balloon()
    {
        const int side = 5, top = 8, foot = 9;
        var whole = Plate(3 * side, 2 * top + foot, Corner.Round, 4, (x, y, d, lit) => d == 0 ? Line : d == 1 && lit < 0 ? Hue.Cream[4] : Hue.Cloud[5]);
        // Two dots of the tail hang below the balloon; the rest opens its lower edge.
        var tail = PixelMap.Read(Signs.Key, """
            ..........
            ..........
            ..WWWWW...
            .kWWWWWk..
            ..kWWWk...
            ...kkk....
            """);
        return [.. Enumerable.Range(0, 9).Select(i => whole.Cut(i % 3 * side, i / 3 * top, side, i < 6 ? top : foot)), tail.Cut(0, 0, 10, 6)];
    }

    /// <summary>A button of the title's service row, in the size in which players see it: a sign on a slip of paper in a brass rim.</summary>
    public static Canvas Service(int w, params string[] signs)
    {
        var art = Plaque(w, 24, 4, (x, y, d, lit) => Hue.Cream[y < 12 ? 5 : 4]);
        int wide = signs.Sum(s => Signs.Of(s).W) + 2 * (signs.Length - 1), at = (w - wide) / 2;
        foreach (string sign in signs)
        {
            var s = Signs.Of(sign);
            art.Draw(s, at, 12 - s.H / 2);
            at += s.W + 2;
        }
        return art;
    }

    /// <summary>The button for languages. It shows letters, which need no outline.</summary>
    public static Canvas Languages()
    {
        var letters = Signs.Bare("letters");
        return Service(34).Draw(letters, 17 - letters.W / 2, 12 - letters.H / 2);
    }

    /// <summary>The crown on a seal of lacquer, on paper.</summary>
    public static Canvas Splash()
    {
        var seal = Plate(76, 76, Corner.Round, 38,
            (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Yellow[x + y < 75 ? 5 : 2] : d < 4 ? Hue.Yellow[x + y < 75 ? 3 : 1]
            : d == 4 ? Hue.Red[0] : d == 8 ? Hue.Red[x + y < 75 ? 1 : 4] : Hue.Red[y < 34 ? 3 : 2]);
        var crown = Logo.Crown();
        return new Canvas(120, 96).Fill((x, y) => Hue.Cream[5]).Draw(seal, 22, 10).Draw(crown, 60 - crown.W / 2, 46 - crown.H / 2);
    }

    /// <summary>A word on a small plate, plain and pressed.</summary>
    public static Canvas Link(string word, bool pressed)
    {
        var plate = Plate(word.Length * 4 + 9, 14, Corner.Cut, 2,
            (x, y, d, lit) => d == 0 ? Line : pressed ? Hue.Straw[lit < 0 ? 3 : 4] : Hue.Cream[lit < 0 ? 3 : lit > 0 ? 5 : 4]);
        return plate.Text(word, 5, 5, Hue.Wood[0]);
    }

    /// <summary>The word NEW, hopping: 40 x 16, its lower middle on the drawing point.</summary>
    public static Canvas[] New()
    {
        var badge = Marks.Badge("NEW");
        int[] hop = [0, 1, 2, 3, 3, 2, 1, 0, 0, 1, 1, 0, 0, 0, 0, 0];
        return [.. hop.Select(h => new Canvas(40, 16).Draw(badge, (40 - badge.W) / 2, 16 - badge.H - h))];
    }

    /// <summary>White ring that grows and fades where a finger went down.</summary>
    public static Canvas Ripple() => new Canvas(80, 80).Fill((x, y) => Far(x, y, 39.5, 39.5) is > 33 and < 39 ? Hue.Cloud[5] : default);

    /// <summary>Wheel with a crown that turns while the game loads, 16 wide as shown.</summary>
    public static Canvas Indicator() => new Canvas(16, 16).Fill((x, y) =>
    {
        double dx = x - 7.5, dy = y - 7.5, r = Math.Sqrt(dx * dx + dy * dy);
        if (r > 7.6) return default;
        if (r > 6.6) return Hue.Wood[0];
        if (r > 4.6) return Hue.Yellow[dx + dy < 0 ? 5 : 3];
        if (r < 1.6) return Hue.Red[3];
        return Math.Abs(dx) < 1 || Math.Abs(dy) < 1 ? Hue.Yellow[4] : dx < 0 && dy < 0 ? Hue.Red[4] : Hue.Ink[1];
    });

    /// <summary>The background of the soft keys, 484 x 208: two bands, and beside them the name of the game and the marks ON and OFF.</summary>
    public static Canvas PadBands()
    {
        var art = new Canvas(484, 208);
        void Band(int y, int h, bool red) =>
            art.Draw(new Canvas(320, h).Fill((i, j) => j == 0 || j == h - 1 ? Line : j is 1 ? Hue.Yellow[4] : red ? Windows.Lacquer(i, j, 2, h) : Hue.Stone[0]),
                0, y);
        Band(67, 50, red: false);
        Band(118, 90, red: true);
        foreach (int y in (int[])[0, 53]) art.Text("VELMORIA", 436, y + 3, Hue.Cloud[5]);
        art.Draw(Plate(22, 12, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? Line : Hue.Leaf[3]).Text("ON", 7, 4, Hue.Cloud[5]), 432, 65);
        return art.Draw(Plate(22, 12, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? Line : Hue.Ink[2]).Text("OFF", 5, 4, Hue.Cloud[5]), 453, 65);
    }
}
