/*
 * Builds the strips of five cells that show things held in the hand, and pieces for shields.
 * FromArmoury picks by number; Make turns a drawing in letters into inks through a Look, lays it
 * with the hand at Grip, has Slant turn it, adds the outline and joins the cells. Bow recolours
 * the finished strip of another bow, and Book paints with rectangles but lays its cells out like
 * Make, so those two have to change together. MoreShields stands apart and gives a front and a
 * back.
 */
namespace painter.people;

// The rest of the armoury: household things with a handle. Drawn upright; the slanting picture is a turn of it.
static partial class Gear
{
    /// <summary>Weapons and tools of the equipment table.</summary>
    public static readonly int[] Painted = [.. Enumerable.Range(FirstTool, FirstShield - FirstTool)];

    /// <summary>
    /// Tools run from 5 to 52, shields from 53 to 57. FirstShield also ends the tools: Painted
    /// takes 53 - 5 = 48 numbers, so moving it changes that list and the board that Boards.Weapons
    /// draws from it.
    /// </summary>
    public const int NoShield = 1, FirstTool = 5, FirstShield = 53, LastShield = 57;

    /// <summary>
    /// A look gives the letters of a drawing their colours, so a thing can be recoloured in
    /// FromArmoury by passing another look, without touching its letters. These two differ in the
    /// first four ramps and share Wood and Skin.
    /// </summary>
    static readonly Look Cool = new(Hue.Cream, Hue.Blue, Hue.Teal, Hue.Pink, Hue.Wood, Hue.Skin),
        Gold = new(Hue.Yellow, Hue.Orange, Hue.Purple, Hue.Yellow, Hue.Wood, Hue.Skin);

    /// <summary>An eighth of a turn to the right around the grip. Each pixel takes what covers most of it.</summary>
    static Canvas Slant(Canvas c) => new Canvas(Size, Size).Fill((x, y) =>
    {
        // Five by five samples give 25 votes for a pixel. The limit of 11 below is measured
        // against these 25, so both numbers have to change together.
        const int fine = 5;
        // The sine and the cosine of 45 degrees are both the root of one half, about .707, so one
        // factor serves for the whole turn.
        double turn = Math.Sqrt(.5);
        var found = new Dictionary<Ink, int>();
        for (int j = 0; j < fine; j++)
            for (int i = 0; i < fine; i++)
            {
                // Samples lie at .1, .3, .5, .7 and .9 of the pixel, and the distance counts from
                // the middle of the grip pixel. For x = Grip and i = 2, dx is 0, so the grip stays
                // in place while the rest turns.
                double dx = x + (i + .5) / fine - Grip - .5, dy = y + (j + .5) / fine - Grip - .5;
                // Goes backwards from the slanting picture to the upright one, so that no pixel of
                // the result is passed over: (10, -10), to the right and up, looks up (0, -14.1),
                // straight above the grip. Floor is needed because a plain cast rounds towards
                // zero and would put -.3 into column 0. Corners ask for places beyond the edge,
                // which the canvas has to answer.
                var ink = c[(int)Math.Floor((dx + dy) * turn + Grip + .5), (int)Math.Floor((dy - dx) * turn + Grip + .5)];
                if (!ink.None) found[ink] = found.GetValueOrDefault(ink) + 1;
            }
        // With fewer than 11 votes the pixel stays empty; 6 votes for one ink and 5 for another
        // fill it with the first. The test also catches a pixel without votes, for which MaxBy
        // would throw.
        return found.Values.Sum() < 11 ? default : found.MaxBy(f => f.Value).Key;
    });

    /// <summary>
    /// gripX and gripY are the column and row, counted from 0, of the letter in art that the hand
    /// holds. They have to be set anew when rows are added above it or columns to its left. With
    /// swings the last cell is a swing, otherwise a thrust.
    /// </summary>
    static Canvas Make(Look l, int gripX, int gripY, string art, bool swings = true)
    {
        // Shifts the drawing until its grip letter lies on (Grip, Grip), the point that Slant
        // turns around. For number 5, with grip 3, 8, that letter is the left R in the ninth row.
        var bare = new Canvas(Size, Size).Draw(l.At(0, 0, art).Art, Grip - gripX, Grip - gripY);
        // The outline comes after the turn, so that Slant's vote can't thin or smear it. The copy
        // keeps the bare drawing free of it until Slant has read it, and low brings along the
        // outline of high.
        Canvas up = bare.Copy().Outline(Hue.Ink[1]), high = Slant(bare).Outline(Hue.Ink[1]), low = Turn(high);
        var sheet = new Canvas(Size * 5, Size);
        // Nothing on the strip says which cell is which, so the order is the rule: upright,
        // slanting, both again through Turn, then the attack. A swing has low drawn over it, while
        // a thrust is made from the turned upright picture.
        Canvas[] cells = [up, high, Turn(up), low, swings ? Swing().Draw(low, 0, 0) : Thrust(Turn(up))];
        for (int i = 0; i < cells.Length; i++) sheet.Draw(cells[i], i * Size, 0);
        return sheet;
    }

    /// <summary>The pictures of a weapon or tool; null for one whose upright and slanting pictures are both drawn by hand.</summary>
    static Canvas? FromArmoury(int equip) => equip switch
    {
        -1 => new Canvas(Size * 5, Size),
        0 => new Canvas(Size * 5, Size),
        5 => Make(Plain, 3, 8, """
            .XXXXXx.
            XXxxxxxz
            Xxxxxxxz
            .zzLfzz.
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            ...RR...
            ...rr...
            """),
        7 => Make(Plain, 1, 13, """
            ..lf...
            ..l.W..
            ..l..W.
            ..Lf.W.
            .Lf..W.
            .Lf..W.
            .Lf..W.
            .Lf.RR.
            .Lf.WW.
            .Lf....
            .LXX...
            .LXx...
            .Lf....
            .Lf....
            .lf....
            """, swings: false),
        8 => Make(Cool, 3, 10, """
            ..LLLL..
            .L....f.
            L.WwWw.f
            L.wWwW.f
            .LWwWwf.
            .WLLffW.
            ..WLfW..
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            ...lf...
            """),
        9 => Make(Cool, 4, 12, """
            ..LLLLL..
            .L.....f.
            L.TTTTT.f
            L.TTTTt.f
            .LTTTTtf.
            ..TLLft..
            ..TTfTt..
            ...Tft...
            ....Lf...
            ....Lf...
            ....Lf...
            ....Lf...
            ....lf...
            """),
        10 => Make(Plain, 4, 11, """
            x.x.x.x.x
            X.X.X.X.X
            XXXXxxxxx
            .zzzLfzz.
            ....Lf...
            ....Lf...
            ....Lf...
            ....Lf...
            ....Lf...
            ....Lf...
            ....Lf...
            ....lf...
            """, swings: false),
        13 => Make(Plain, 2, 9, """
            ..Lf.xX..
            .RLfxxXX.
            RRLfxxXXX
            rRLfxxXXX
            .rLfxxXX.
            ..Lf.xX..
            ..Lf.....
            ..Lf.....
            ..Lf.....
            ..lf.....
            """),
        15 => Make(Cool, 4, 2, """
            ..xxxxx..
            .x.....z.
            x.......z
            XXXXxxxxz
            XBBbbbvxz
            xXXXxxxz.
            .XXxxxzz.
            .xXxxxz..
            ..zzzzz..
            """),
        17 => Make(Plain, 2, 11, """
            ..HHh.
            .HjHhd
            .HjhHd
            .HHjhd
            .HjhHd
            .HHjhd
            .HjhHd
            .HHhhd
            ..hhd.
            uyYyyu
            ..rq..
            ..rq..
            ..rq..
            """),
        18 => Make(Plain, 2, 11, """
            ...L..
            ..LLl.
            ..LLf.
            ..LLf.
            ..LlL.
            ..LLf.
            ..LLf.
            ..LLf.
            ..LLf.
            fLLllF
            ..rq..
            ..RR..
            ..rq..
            """),
        19 => Make(Gold, 2, 11, """
            ...W..
            ..WX..
            ..WX..
            ..WX..
            ..WXx.
            ..WXx.
            ..WXx.
            ..WXx.
            .yWXy.
            uYYyyu
            ..BV..
            ..BV..
            ..YY..
            """),
        20 => Make(Gold, 2, 11, """
            .YYYY.
            .kYYy.
            .YYYy.
            .kkYy.
            .YYYy.
            .kYYy.
            .YYYy.
            .kkYy.
            .YYYy.
            uRRRru
            ..Rr..
            ..Rr..
            ..uu..
            """),
        21 => Make(Cool, 2, 11, """
            ...Y...
            ..YWY..
            ..TWY..
            .TTWYY.
            .TTWYY.
            .tTWYy.
            .tTWYy.
            .tTWYy.
            ..TWY..
            yBBBBby
            ..Yy...
            ..Yy...
            ..BB...
            """),
        23 => Make(Plain, 2, 11, """
            ..LLl.
            .LllLf
            .LWWlf
            .lWwlf
            .llllf
            ..llf.
            ...Lf.
            ...Lf.
            ...Lf.
            ...Lf.
            ...Lf.
            ...lf.
            """),
        24 => Make(Cool, 3, 11, """
            ...X....
            ..RRr...
            ..RRrq..
            .RRRrq..
            .RWRWrq.
            .RRRrrq.
            RRWRrWrq
            RRRRrrrq
            .qqqLfq.
            ....Lf..
            ....Lf..
            ....Lf..
            ..L.Lf..
            ..lLf...
            """, swings: false),
        25 => Make(Cool, 3, 11, """
            ...Y....
            ..YYY...
            YYYWYYYy
            .YYWYYy.
            ..YYYy..
            .YYyYYy.
            .y.Lf.u.
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            ...BB...
            """),
        26 => Make(Cool, 3, 11, """
            .WWWWw..
            WWWWWWww
            wWWwwwwc
            .wwYYcc.
            ..YYy...
            .YYYYy..
            ...Yy...
            ..Yy....
            ...Lf...
            ...Lf...
            ...Lf...
            ...RR...
            """),
        28 => Make(Plain, 1, 10, """
            .LfLLLLLl.
            .LfLlllLf.
            .LfLLLLLf.
            .LfLlllLf.
            .LfLlllyf.
            .LfLlllLf.
            .LfLLLLLf.
            .Lf.......
            .Lf.......
            .Lf.......
            .lf.......
            """),
        29 => Make(Cool, 1, 10, """
            .LfWWWWR..
            .LfTTTTTW.
            .LfWWWWWww
            .LfHHHHHhh
            .LfTTTTTtt
            .LfHHHHHh.
            .Lf.hhhh..
            .Lf.......
            .Lf.......
            .Lf.......
            .lf.......
            """),
        30 => Make(Plain, 4, 11, """
            .XX.Lf.XX.
            XXXxLfxXXX
            XXXxLfxXXX
            XXxxLfxxXX
            .XxxLfxxX.
            .Xx.Lf.xX.
            ....Lf....
            ....Lf....
            ....Lf....
            ....Lf....
            ....Lf....
            ....RR....
            """),
        32 => Make(Plain, 3, 12, """
            X..XX..X
            X..XX..x
            X..XX..x
            XX.Xx.xx
            .XXXxxx.
            ..zXxz..
            ...Xx...
            ...Xx...
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            ...Lf...
            """, swings: false),
        33 => Make(Plain, 1, 13, """
            .YY.......
            .LfRRRRr..
            .LfRWWRRr.
            .LfRWWRRRr
            .LfRRRRrr.
            .LfrRRrr..
            .Lf.......
            .Lf.......
            .Lf.......
            .Lf.......
            .Lf.......
            .Lf.......
            .Lf.......
            .lf.......
            """, swings: false),
        34 => Make(Plain, 4, 13, """
            .R...R....
            RRYy.yYr..
            .yYYyYYYy.
            ..yYYYYyy.
            ...yYyyu..
            ....Xz....
            ..XXXzzz..
            ....Xz....
            ....Xz....
            ....Xz....
            ....Xz....
            ....Xz....
            ....Xz....
            ....Lf....
            """, swings: false),
        36 => Make(Gold, 4, 9, """
            .LLLLLLLl.
            YLLlllllfY
            YLllllllfY
            YLllllllfY
            .flllllfF.
            ....Lf....
            ....Lf....
            ....Lf....
            ....Lf....
            ....lf....
            """),
        37 => Make(Gold, 4, 11, """
            ..YYYYYy..
            .YYyyyYYy.
            YYyYYYyyYu
            YyYYWYYyyu
            YyYYYYYyyu
            YYyYYYyyYu
            .yYyyyyyu.
            ..uuLfuu..
            ....Lf....
            ....Lf....
            ....Lf....
            ....lf....
            """),
        38 => Make(Plain, 4, 11, """
            XXXXXXXXXX
            .XXxxxxxz.
            ..zxxxxz..
            ...xxxz...
            ..xXxxxz..
            .zzzLfzzz.
            ....Lf....
            ....Lf....
            ....Lf....
            ....Lf....
            ....Lf....
            ....lf....
            """),
        40 => Make(Plain, 2, 11, """
            ..rr..
            ..Rr..
            .HHhd.
            .HHhd.
            .HHhd.
            .HHhd.
            .HHhd.
            .HHhd.
            .HHhd.
            .HHhd.
            ..Rr..
            ..Rr..
            """),
        41 => Make(Gold, 2, 11, """
            .YYYy.
            YyuuyY
            YuYYuy
            .YYyu.
            ...Yy.
            ...Yy.
            ...Yy.
            ...Yy.
            ...Yy.
            ...BB.
            ...Yy.
            ...yu.
            """),
        42 => Make(Plain, 2, 9, """
            ..BB..
            ..Lf..
            ..Lf..
            ..Lf..
            ..Lf..
            ..RR..
            ..Lf..
            ..Lf..
            ..Lf..
            ..lf..
            """, swings: false),
        43 => Make(Plain, 2, 10, """
            ..HH..
            ..Xz..
            ..Xz..
            ..Xz..
            ..Xz..
            ..Xz..
            ..YY..
            .LXz..
            .LLfL.
            .LLf..
            .LLf..
            .LLff.
            .Llff.
            """, swings: false),
        44 => Make(Plain, 3, 9, """
            .XXXXXz.
            .XkkkkZ.
            ..XXxz..
            ..XXxz..
            ..XXxz..
            ..RRrq..
            ..XXxz..
            .XXXxxz.
            .XXXxxz.
            ..LLff..
            ...Lf...
            """, swings: false),
        45 => Make(Gold, 3, 11, """
            R.Y..W.Y
            .Y.RY.R.
            YYYYYyyu
            .YkkkkU.
            ..YYyu..
            ..YYyu..
            ..BBbV..
            ..YYyu..
            ..YYyu..
            .YYYyyu.
            ..LLff..
            ...Lf...
            """, swings: false),
        47 => Bow(Cool, 'T'),
        48 => Bow(Gold, 'Y'),
        49 => Bow(Cool, 'R', rainbow: true),
        50 => Book(Hue.Red, Hue.Cream),
        51 => Book(Hue.Blue, Hue.Yellow),
        52 => Book(Hue.Purple, Hue.Pink),
        _ => null,
    };

    /// <summary>The garden bow in another wood, or in the colours of the rainbow.</summary>
    static Canvas Bow(Look l, char wood, bool rainbow = false)
    {
        // Starts from the finished strip of 46, so a change to that bow reaches these too.
        // FromArmoury has no drawing for 46 and gives null. The copy leaves the strip of 46 in its
        // own wood.
        var sheet = Weapon(46).Copy();
        // Has the look draw a single letter and reads the ramp from that pixel, so the wood is
        // named by the same letters as in the drawings. A dot wouldn't do, being empty.
        var to = l.At(0, 0, $"{wood}").Art[0, 0].Ramp;
        // Pixels on other ramps than wood stay as they are. For the rainbow the step picks the
        // ramp and is then used again on it: step 3 becomes Leaf[3], and step 5 comes round to
        // Red[5]. There the choice of wood has no effect.
        return sheet.Map(c => c.Ramp != Hue.Wood ? c : rainbow ? ((Ramp[])[Hue.Red, Hue.Orange, Hue.Yellow, Hue.Leaf, Hue.Blue])[c.Step % 5][c.Step]
            : c.On(to));
    }

    /// <summary>
    /// A book has no handle, so it's painted at fixed places instead of being shifted by a grip.
    /// Its third cell is the upright picture again, where Make has the turned one, and its last is
    /// a swing.
    /// </summary>
    static Canvas Book(Ramp cover, Ramp sign)
    {
        // The rectangles overlap and the later one wins. The cover fills columns 11 to 21 and rows
        // 8 to 19; then its left, top and bottom edges are painted over. The sign is a square of 5
        // with one of 3 in its middle, which leaves a rim of one pixel.
        var art = new Canvas(Size, Size).Rect(11, 8, 11, 12, cover[3]).Rect(11, 8, 2, 12, cover[1]).Rect(13, 8, 9, 1, cover[4]).Rect(13, 19, 9, 1, Hue.Cream[5])
            .Rect(15, 11, 5, 5, sign[4]).Rect(16, 12, 3, 3, sign[2]);
        Canvas up = art.Copy().Outline(Hue.Ink[1]), high = Slant(art).Outline(Hue.Ink[1]);
        var sheet = new Canvas(Size * 5, Size);
        Canvas[] cells = [up, high, up, Turn(high), Swing().Draw(Turn(high), 0, 0)];
        for (int i = 0; i < cells.Length; i++) sheet.Draw(cells[i], i * Size, 0);
        return sheet;
    }

    /// <summary>
    /// 54, 55 and 56 have fronts of their own, and any other number gets the golden one, so the
    /// caller has to keep out numbers that don't belong here. A new shield needs its own case
    /// before the last.
    /// </summary>
    static (Piece Front, Piece Back) MoreShields(int equip)
    {
        // One back serves all these fronts, drawn in Plain even behind the golden one. It measures
        // 10 by 10 and the front of 54 11 by 9, so the two sides needn't cover the same pixels.
        Piece back = Plain.At(0, 0, """
            fLLLLLLLLf
            Llllllllll
            LlzzzzzzlF
            LlzLLLLzlF
            LllffffllF
            LllllllllF
            LlzzzzzzlF
            LllllllllF
            LllllllllF
            fFFFFFFFFf
            """);
        return equip switch
        {
            54 => (Plain.At(0, 0, """
                .XXXXXXXXx.
                XxxxxxxxxxZ
                XxWWxxxxxxZ
                XxWxxRRxxxZ
                XxxxRrrRxxZ
                XxxxRrrRxxZ
                XxxxxRRxxxZ
                XxxxxxxxxxZ
                .zzzzzzzzZ.
                """), back),
            55 => (Plain.At(0, 0, """
                LLlLLlLLlL
                LLlLLlLLlL
                XXXXXXXXxx
                LLlLLlLLlL
                LLlLLlLLlL
                LLlLLlYYlL
                LLlLLlyylL
                XXXXXXXXxx
                LLlLLlLLlL
                ffffffffff
                """), back),
            56 => (Plain.At(0, 0, """
                .W..W..W..
                WWwWWwWWw.
                WWwWWwWWw.
                WWWWWWWWWw
                WWwWWwWWwc
                WWwRRwWWwc
                WWwRRwWWwc
                WWWWWWWWWw
                WWwWWwWWwc
                cccccccccc
                """), back),
            _ => (Gold.At(0, 0, """
                ...WWWWW...
                .WWWWYYYYy.
                .WWYYYYYyy.
                WWYYyYYYYyy
                WWYYYYYyYyu
                WYYYYYYYYyu
                WYyYYYYYyyu
                .YYYYyYyyu.
                .yYYYYyyuu.
                ...yyuuu...
                """), back),
        };
    }
}
