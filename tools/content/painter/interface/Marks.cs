using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Stamps, discs, arrows: small pictures laid over others.</summary>
public static class Marks
{
    /// <summary>Red label with a word, like a sticker on a file.</summary>
    public static Canvas Badge(string word, Ramp? ramp = null)
    {
        var r = ramp ?? Hue.Red;
        var text = Words.Paint(word, Hue.Cloud[5], Hue.Cream[4], r[1]);
        return Plate(text.W + 4, text.H + 3, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? r[0] : r[lit > 0 && d == 1 ? 4 : y > 8 ? 2 : 3]).Draw(text, 2, 2);
    }

    /// <summary>Disc behind a number, 18 or 11 dots wide.</summary>
    public static Canvas Disc(int size = 18, Ramp? ramp = null)
    {
        var r = ramp ?? Hue.Red;
        return Plate(size, size, Corner.Round, (size + 1) / 2,
            (x, y, d, lit) => d == 0 ? r[0] : d == 1 && size > 12 ? Hue.Cream[5] : r[x + y < size - 3 ? 3 : 2]);
    }

    /// <summary>Round brass button with a sign in it: plus, x.</summary>
    public static Canvas Knob(int size, string sign)
    {
        var art = Plate(size, size, Corner.Round, (size + 1) / 2,
            (x, y, d, lit) => d == 0 ? Line : Hue.Yellow[d == 1 ? x + y < size ? 5 : 2 : y < size / 2 ? 4 : 3]);
        var s = PixelMap.Read(Signs.Key, sign);
        return art.Draw(s, (size - s.W) / 2, (size - s.H) / 2);
    }

    public static Canvas Plus => Knob(13, """
        ..kk.
        ..kk.
        kkkkk
        kkkkk
        ..kk.
        """);

    public static Canvas Remove => Knob(10, """
        k..k
        .kk.
        .kk.
        k..k
        """);

    /// <summary>Page arrow, 13 x 18.</summary>
    public static Canvas Arrow(bool right)
    {
        var art = PixelMap.Read(Signs.Key, """
            .......GG..
            ......GHY..
            .....GHYY..
            ....GHYYY..
            ...GHYYYY..
            ..GHYYYYY..
            .GHYYYYYY..
            GHYYYYYYY..
            yYYYYYYYY..
            .yYYYYYYY..
            ..yYYYYYY..
            ...yYYYYY..
            ....yYYYy..
            .....yYYy..
            ......yYy..
            .......yy..
            """).Cut(-1, -1, 13, 18).Outline();
        return right ? art.Flip() : art;
    }

    /// <summary>Small arrows of a settings row, 7 x 12.</summary>
    public static Canvas SmallArrow(bool right)
    {
        var art = PixelMap.Read(Signs.Key, """
            ....r
            ...rR
            ..rRR
            .rRRR
            rPRRR
            rPRRR
            .rRRR
            ..rRR
            ...rR
            ....r
            """).Cut(-1, -1, 7, 12);
        return right ? art.Flip() : art;
    }

    /// <summary>"Tap to go on", 12 x 10.</summary>
    public static Canvas Next => PixelMap.Read(Signs.Key, """
        PPPPPPPPPR
        PRRRRRRRRr
        .PRRRRRRr.
        ..PRRRRr..
        ...PRRr...
        ....Pr....
        """).Cut(-1, -1, 12, 10).Outline();

    public static Canvas Tick => PixelMap.Read(Signs.Key, """
        .......LM
        ......LML
        M....LML.
        LM..LML..
        lLMLML...
        .lLML....
        ..lL.....
        """).Cut(-1, -1, 11, 9).Outline();

    public static Canvas Cross => PixelMap.Read(Signs.Key, """
        PR...RP
        RRR.RRr
        .RRRRr.
        ..RRr..
        .RRRRr.
        RRr.RRr
        Rr...rr
        """).Cut(-1, -1, 9, 9).Outline();

    // The signs for men and women are white around dark lines. As they're so small, they're told apart by their shape, too.
    public static Canvas Man => PixelMap.Read(Signs.Key, """
        ....bbbb
        ......bb
        .bbb.b.b
        bWWWb..b
        bWWWb...
        bWWWb...
        .bbb....
        """).Cut(-1, -1, 10, 9).Outline(Hue.Cloud[5]);

    public static Canvas Woman => PixelMap.Read(Signs.Key, """
        .iii.
        iWWWi
        iWWWi
        .iii.
        ..i..
        iiiii
        ..i..
        """).Cut(-2, -1, 10, 9).Outline(Hue.Cloud[5]);

    /// <summary>Rank letter on a wax seal, F to S, 16 x 16 as menus show it at 50 %.</summary>
    public static Canvas Rank(int rank)
    {
        var ramp = ((Ramp[])[Hue.Stone, Hue.Wood, Hue.Leaf, Hue.Blue, Hue.Purple, Hue.Red, Hue.Yellow])[rank];
        var art = Plate(16, 16, Corner.Round, 8, (x, y, d, lit) => d == 0 ? ramp[0] : d == 1 ? ramp[x + y < 15 ? 4 : 1] : ramp[rank == 6 ? 3 : 2]);
        var word = Words.Paint("FEDCBAS"[rank].ToString(), Hue.Cloud[5], Hue.Cream[4], ramp[rank == 6 ? 1 : 0]);
        return art.Draw(word, (16 - word.W + 1) / 2, 4);
    }

    public static Canvas MiniStar => PixelMap.Read(Signs.Key, """
        ..GY..
        ..GY..
        GGHYYY
        .GHYy.
        .GYYy.
        GYyyYy
        Yy..yy
        """).Cut(-1, -1, 8, 9).Outline();

    /// <summary>Lottery ticket with the sign of its kind.</summary>
    public static Canvas Ticket(int kind)
    {
        var ramp = ((Ramp[])[Hue.Blue, Hue.Red, Hue.Leaf, Hue.Orange, Hue.Pink])[kind];
        var art = Signs.Of("ticket").Swap(Hue.Red, ramp);
        return art.Draw(Signs.Bare(((string[])["t-job", "t-equip", "t-chip", "t-item", "t-friend"])[kind]), 4, 3);
    }

    public static Canvas Coin(int metal) => Signs.Of("coin").Swap(Hue.Yellow, ((Ramp[])[Hue.Orange, Hue.Stone, Hue.Yellow])[metal]);

    /// <summary>Round tool button: brass ring, paper, sign.</summary>
    public static Canvas Tool(string sign, int size = 24, int shift = 0)
    {
        var art = Plate(size, size, Corner.Round, size / 2,
            (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Yellow[x + y < size - 1 ? 5 : 2] : d == 2 ? Hue.Yellow[x + y < size - 1 ? 3 : 1]
                : Hue.Cream[y < size / 2 ? 5 : 4]);
        var s = Signs.Of(sign);
        return art.Draw(s, (size - s.W) / 2, (size - s.H) / 2 + shift);
    }

    /// <summary>Star behind a monster's rank number, 21 x 20, its middle at (10, 10).</summary>
    public static Canvas RankStar() => new Canvas(21, 20).Fill((x, y) =>
    {
        double dx = x - 10, dy = y - 10.3, a = Math.Atan2(dx, -dy), part = Math.Tau / 5, b = Math.Abs(a - Math.Round(a / part) * part);
        double edge = 5.6 * Math.Sin(part / 2) / (Math.Sin(part / 2 - b) * 5.6 / 10 + Math.Sin(b));      // from tip to notch
        return dx * dx + dy * dy < edge * edge ? Hue.Yellow[dx + dy < -5 ? 5 : dx + dy < 4 ? 4 : 3] : default;
    }).Outline();

    /// <summary>Town sign for a number in its middle, 17 x 16.</summary>
    public static Canvas TownSign() =>
        Plate(17, 16, Corner.Cut, 4, (x, y, d, lit) => d == 0 ? Line : y < 4 ? Hue.Red[y == 1 ? 4 : 3] : y == 4 ? Line : Hue.Stone[1]);

    /// <summary>A plot of the build menu's commands: turf between four stakes, its size in the middle.</summary>
    public static Canvas Plot(string size, int wide)
    {
        var art = new Canvas(60,
            40).Fill((x, y) => (Math.Abs(x + .5 - 30) / wide + Math.Abs(y + .5 - 22) / (wide / 2.0)) switch
            {
                > 1 => default,
                > .9 => Hue.Cloud[5],
                > .8 => Hue.Turf[2],
                _ => Hue.Turf[4]
            });
        foreach (var (x, y) in ((int,
            int)[])[(30 - wide, 22), (28 + wide, 22), (29, 22 - wide / 2), (29, 21 + wide / 2)]) art.Rect(x, y - 5, 2, 6, Hue.Wood[3])
            .Rect(x, y - 5, 2, 2, Hue.Red[3]);
        var word = Words.Paint(size, Hue.Cloud[5], Hue.Cream[4], Hue.Turf[0]);
        return art.Draw(word, 30 - word.W / 2, 18).Outline(Hue.Turf[0]);
    }

    /// <summary>A large sign for another command of the build menu, 60 x 40 like the plots.</summary>
    public static Canvas Command(string sign)
    {
        var s = Signs.Of(sign);
        return new Canvas(60, 40).Draw(s, 30 - s.W / 2, 20 - s.H / 2);
    }
}
