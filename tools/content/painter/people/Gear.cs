/*
 * Turns letter drawings of tools, weapons and shields into the sheets that Gallery asks for by
 * equipment number. Weapon tries FromArmoury first and uses a drawing from its own table only when
 * that gives null. Sheet then makes five cells from two or three drawings by outlining them,
 * turning them around the grip and adding the trail of the blow. Shield goes another way: it
 * centres a front and a back in two smaller cells, one above the other, and turns nothing. The
 * drawings here are coloured by the one look Plain, so they do not depend on who holds the thing.
 */
namespace painter.people;

/// <summary>
/// What hands hold. Each thing has five cells of 32 × 32 with the grip in the middle: up, high, level, low, and the moment of the hit. The pictures for level
/// and low are those for up and high after a quarter turn.
/// </summary>
static partial class Gear
{
    /// <summary>
    /// Grip is half of Size, and Turn relies on that: only with the grip in the middle does a
    /// quarter turn leave it where the hand is.
    /// </summary>
    public const int Size = 32;
    const int Grip = 16;
    /// <summary>
    /// The letters of the drawings get their colours from this look. A change here recolours all
    /// the things drawn in this table at once.
    /// </summary>
    static readonly Look Plain = new(Hue.Straw, Hue.Red, Hue.Leaf, Hue.Stone, Hue.Wood, Hue.Skin);

    /// <summary>
    /// UpX, UpY and HighX, HighY are the column and row of the letter that the hand holds, counted
    /// from 0 in the drawing. Swings chooses between the trail of a blow and the lines of a thrust.
    /// Hit replaces both: it is drawn like Up, pointing upwards, and has to fit the same grip. The
    /// bow's Hit therefore keeps two empty rows at its top, so that row 3 is still the row of the
    /// hand, though the arrow is gone.
    /// </summary>
    sealed record Drawing(string Up, int UpX, int UpY, string High, int HighX, int HighY, bool Swings = true, string? Hit = null);

    static Canvas Sheet(Look l, Drawing d)
    {
        // Moves the held letter onto the grip: for equipment 6, with 1 and 9, the drawing starts
        // at 15, 7, and its column 1, row 9 lands on 16, 16. The outline is put on before any
        // turning, so the turned cells have it too, while the trails added later stay without one.
        Canvas Cell(string art, int x, int y) => new Canvas(Size, Size).Draw(l.At(0, 0, art).Art, Grip - x, Grip - y).Outline(Hue.Ink[1]);
        var (up, high) = (Cell(d.Up, d.UpX, d.UpY), Cell(d.High, d.HighX, d.HighY));
        // Kept in a variable because it is used twice, as the fourth cell and inside the fifth.
        var low = Turn(high);
        // Hit goes before Swings, so the value of Swings has no effect where a Hit is given. The
        // trail is drawn on a fresh canvas with the low cell laid over it, which leaves the low
        // cell itself unchanged. A thrust is based on the level cell, since it goes straight
        // forward.
        var hit = d.Hit != null ? Turn(Cell(d.Hit, d.UpX, d.UpY)) : d.Swings ? Swing().Draw(low, 0, 0) : Thrust(Turn(up));
        var sheet = new Canvas(Size * 5, Size);
        // The order of this array is the order of the cells, at x = 0, 32, 64, 96 and 128. The
        // third is the turned up cell, the fourth the turned high one.
        foreach (var (c, i) in ((Canvas[])[up, high, Turn(up), low, hit]).Select((c, i) => (c, i))) sheet.Draw(c, i * Size, 0);
        return sheet;
    }

    /// <summary>A quarter turn to the right around the grip.</summary>
    static Canvas Turn(Canvas c) => new Canvas(Size, Size).Fill((x, y) => c[y, 2 * Grip - x]);

    /// <summary>The bright trail of a blow, from above down to the front.</summary>
    static Canvas Swing() => new Canvas(Size, Size).Fill((x, y) =>
    {
        // Half a pixel is added to measure from the middle of each pixel. As y grows downwards, a
        // negative angle lies above the hand.
        double dx = x + .5 - Grip, dy = y + .5 - Grip, r = Math.Sqrt(dx * dx + dy * dy), a = Math.Atan2(dy, dx);   // 0 forward, - up
        // The trail runs from almost straight up, at -1.5, to a little below level, at .75. Pixels
        // outside this range stay empty.
        if (a is < -1.5 or > .75) return default;
        // The range is 2.25 wide, so t goes from 0 to 1. Straight forward, at angle 0, t is about
        // .67 and the trail about 4.3 thick; at the lower end it is 6.
        double t = (a + 1.5) / 2.25, thick = 1 + 5 * t;                  // thin at its end, thick at the weapon
        // The outer edge stays at 14.5, within the 16 pixels from the grip to the border, and only
        // the inner edge moves. The shade goes by distance, so the thin upper end shows only the
        // brightest and the lower end all three.
        return r > 14.5 || r < 14.5 - thick ? default : Hue.Cloud[r > 13 ? 5 : r > 11 ? 4 : 3];
    });

    /// <summary>Two bright lines along a thrust weapon.</summary>
    static Canvas Thrust(Canvas c) => new Canvas(Size, Size).Rect(17, 12, 11, 1, Hue.Cloud[5]).Rect(20, 20, 9, 1, Hue.Cloud[5]).Draw(c, 0, 0);

    /// <summary>What lies in the hand, by the rows of the equipment table.</summary>
    public static Canvas Weapon(int equip) => FromArmoury(equip) ?? Sheet(Plain, equip switch
    {
        6 => new("""
            ..P..
            .PY..
            .PYP.
            rYWYr
            rYWYr
            .rYr.
            .fff.
            .LlF.
            .Lf..
            .Lf..
            .lf..
            .Lf..
            """, 1, 9, """
            .....P...
            ...P.YPr.
            ...rYYWYr
            ...rYWWYr
            ...frYYr.
            ..LfFrr..
            .Lf.f....
            Lf.......
            f........
            """, 1, 7),
        11 => new("""
            ..X..
            .XXx.
            xXXxz
            xXXxz
            xXXxz
            zxLfz
            ..lf.
            ..Lf.
            ..Lf.
            ..lf.
            ..Lf.
            ..Lf.
            .LLff
            .L.f.
            """, 2, 9, """
            .......xXXx
            .....xXXXXx
            ....xXXXXxz
            ....XXXXxxz
            ....zXXxxz.
            ....LfxzZ..
            ...Lf.z....
            ..Lf.......
            LLf........
            LLf........
            .ff........
            """, 2, 7, Swings: false),
        12 => new("""
            ..XXXx..
            .X..xXx.
            X.....xx
            ......xz
            .....xxz
            ....xzz.
            ....lf..
            ....Lf..
            ....Lf..
            ....lf..
            """, 4, 8, """
            ....xXXx.
            ......xXx
            .......xX
            .......xx
            ...l..xxz
            ..Lfxxxz.
            .Lf.zzz..
            Lf.......
            f........
            """, 1, 7),
        14 => new("""
            ..xXXXXXx..
            .XXxxLxxxx.
            Xxz..L..zxz
            xz...L...zz
            z....Lf...z
            .....Lf....
            .....lf....
            .....Lf....
            .....Lf....
            .....lf....
            """, 5, 8, """
            .xXXXx....
            ..zxxXXx..
            .....xxXX.
            .....Lxxx.
            ....Lf.xXx
            ...Lf..zxX
            ..Lf....xX
            .Lf.....xx
            Lf......z.
            f.........
            """, 1, 8),
        16 => new("""
            ..XX.
            .XXXx
            .XXxx
            .XXxx
            .XXxx
            .XXxx
            .XXxz
            ..xxz
            .uyyu
            ..yu.
            ..yu.
            """, 2, 9, """
            .....XXX.
            ....XXXXx
            ...XXXXxx
            ..XXXxxx.
            .XXXxxx..
            .XXxxx...
            .yxxz....
            .yuz.....
            yu.u.....
            u........
            """, 1, 8),
        22 => new("""
            ..bB.
            .bBBb
            .vbb.
            ..Lf.
            ..lfb
            ..LBB
            ..lf.
            ..Lf.
            ..lf.
            ..Lf.
            ..lf.
            """, 2, 9, """
            .......bBB.
            ......bBBBb
            ......vLbb.
            .....Lf....
            ....lfbB...
            ...Lf.BB...
            ..lf.......
            .Lf........
            lf.........
            f..........
            """, 1, 8),
        27 => new("""
            .lf.....
            .LfxXXX.
            .LxxXXXX
            .LxxXXXX
            .lxxxXXX
            .Lf..xXx
            .lf.....
            .Lf.....
            .Lf.....
            .lf.....
            .Lf.....
            """, 1, 9, """
            ...XXXx...
            ..XXXXxxL.
            .XXXXxxLf.
            .XXXxxLfxx
            .xXxxLfxXX
            ..xxLf.xX.
            ...Lf.....
            ..Lf......
            .Lf.......
            lf........
            f.........
            """, 1, 9),
        35 => new("""
            LLLLLlll
            LllllllF
            lllllllF
            flllllfF
            ...Hd...
            ...Hd...
            ...Hd...
            ...Hd...
            ...Hd...
            """, 3, 7, """
            ...LLl...
            ..LLlll..
            .LLllllf.
            LLlllllff
            .lllllff.
            ..lHlff..
            ..Hdff...
            .Hd......
            Hd.......
            d........
            """, 1, 8),
        39 => new("""
            .LLl..
            L..lf.
            L..lf.
            ...Lf.
            ...lf.
            ...Lf.
            ...Lf.
            ...lf.
            ...Lf.
            ...Lf.
            ...lf.
            """, 3, 9, """
            ....LLLl..
            ...L...lf.
            ...L...Lf.
            ......Lf..
            .....Lf...
            ....Lf....
            ...Lf.....
            ..Lf......
            .Lf.......
            lf........
            """, 1, 8),
        31 => new("""
            HhHhd
            HhHhd
            HhHhd
            HhHhd
            HhHhd
            .rrq.
            ..lf.
            ..Lf.
            ..Lf.
            ..Lf.
            ..Lf.
            ..lf.
            ..Lf.
            ..Lf.
            ..Lf.
            ..Lf.
            ..lf.
            ..Lf.
            """, 2, 12, """
            ......HHH...
            .....HHhHhh.
            ....HHhHhhhd
            ....HhHhhdhd
            ....rrhhdhhd
            .....rrhhhd.
            ....Lfrqdd..
            ...Lf.......
            ..Lf........
            .Lf.........
            Lf..........
            f...........
            """, 3, 8, Swings: false),
        46 => new("""
            ......xX......
            .......L......
            ....llLLll....
            ..lLL..L.Lll..
            .lL....L...Lf.
            .L.....L....f.
            L......L.....f
            .WWW...L...WW.
            ....WWWLWWW...
            """, 7, 3, """
            ...LLlll...x
            .......Ll.Lx
            .......LLL..
            ........Ll..
            W......L..l.
            .W....L...L.
            ..W..L....L.
            ...WL.....L.
            ...LWW......
            ......WW....
            """, 8, 2, Swings: false, """
            .............
            .............
            ....llLLll...
            ..lLL....Lll.
            .lL........Lf
            .L..........f
            WLWWWWWWWWWWf
            """),
        _ => throw new ArgumentException($"no picture of equipment {equip}"),
    });

    /// <summary>
    /// Front and back use only the art of their pieces; the position given to At plays no part. Row
    /// 53 is drawn here, and the other numbers above NoShield are left to MoreShields.
    /// </summary>
    public static Canvas Shield(int equip)
    {
        // Two cells of 16 × 16, the front at y = 0 and the back at y = 16.
        var sheet = new Canvas(16, 32);
        if (equip <= NoShield) return sheet;                             // nothing worn: an empty picture of the same size
        var (front, back) = equip switch
        {
            53 => (Plain.At(0, 0, """
                ..XXXX..
                .XXxxxx.
                XXxkkxxz
                XxkRrkxz
                XxkrqkxZ
                xxxkkxxZ
                .xxxxxZ.
                ..zzZZ..
                """), Plain.At(0, 0, """
                ..zzzz..
                .zxxxxz.
                zxzzzzxz
                zxLLLlxz
                zxfffFxz
                zxzzzzxz
                .zxxxxz.
                ..zzzz..
                """)),
            _ => MoreShields(equip),
        };
        // Centres each side by its own size: a drawing 8 wide starts at (16 - 8) / 2 = 4. With an
        // odd size the spare pixel falls to the right or below. The outline is made in the small
        // cell before it is copied, so it cannot run over into the other side.
        foreach (var (p, i) in ((Piece[])[front, back]).Select((p, i) => (p, i)))
            sheet.Draw(new Canvas(16, 16).Draw(p.Art, (16 - p.Art.W) / 2, (16 - p.Art.H) / 2).Outline(Hue.Ink[1]), 0, 16 * i);
        return sheet;
    }
}
