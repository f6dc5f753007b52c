/*
 * Draws hats, hoods, headgear and one long beard in the same measures as the rest of Heads: x
 * counts from the middle of the body, y is negative above the feet, and the skull covers -8 to 7
 * by -27 to -13. Each hat returns a pair, front then back; those that look alike from both sides
 * pass one drawing through Both. Hoods and helmets leave dots in the front drawing where the face
 * looks out, and close that place in the back one. IsLight compares the hat function itself with a
 * list, so a new light hat has to be entered there, and a lambda around a listed hat, or null,
 * gives false.
 */
namespace painter.people;

// More hats, beside those in Heads.cs. Each says at a glance who comes.
static partial class Heads
{
    /// <summary>Hats that sit on the hair and press nothing down.</summary>
    public static bool IsLight(Func<Look, Piece[]>? hat) =>
        hat == Crown || hat == GrandCrown || hat == Cushion || hat == Wreath || hat == Mirror || hat == Headband || hat == Goggles;

    /// <summary>The crown of rulers from "High Sovereign" on: lined, and with a stone in each tip.</summary>
    public static Piece[] GrandCrown(Look l) => Both(l.At(-7, -32, """
        ..p....rr....p..
        ..Yy..YWYy..Yy..
        .YYy.rYYyyr.YYy.
        .YYyrRYYyyrrYYyu
        .YYYyrYYyyrYYyyu
        .YrYyyYTYyyYyryu
        .YYyyyyttyyyyyyu
        ..uuuuuuuuuuuuu.
        """));

    /// <summary>
    /// The peak is in the last row of the front drawing and reaches x = 9, two pixels past the
    /// skull, on the side to which the heads look. From behind it is hidden, so that drawing ends
    /// one row earlier, at -23 instead of -22, with a plain edge. The rows above the edge are the
    /// same in both and start at the same corner, which keeps the cap from jumping when the person
    /// turns; a change to one has to be made in the other as well.
    /// </summary>
    public static Piece[] FlatCap(Look l) => [l.At(-9, -29, """
        ......rRRRRr.......
        ....rRRRRRRrrr.....
        ...rRRRRRrrrrrr....
        ..rRRRRRrrrrrrrr...
        .rrRRRRrrrrrrrrrr..
        .rrrRrrrrrrrrrrrrq.
        .qqqqqqqrrrrrrrrrq.
        .........qqQQQQQQQQ
        """), l.At(-9, -29, """
        ......rRRRRr.......
        ....rRRRRRRrrr.....
        ...rRRRRRrrrrrr....
        ..rRRRRRrrrrrrrr...
        .rrRRRRrrrrrrrrrr..
        .rrrRrrrrrrrrrrrrq.
        .qqqqqqqqqqqqqqqqq.
        """)];

    /// <summary>
    /// Nine rows from -31 end at -23, so the brim lies over the upper part of the skull, whose top
    /// is at -27, and stays clear of the eyes, which start at -19 at the highest. The 18 columns
    /// run from -9 to 8, one pixel past the skull on either side. The band uses t, T and E, apart
    /// from the r and q of the felt, so the look can colour it on its own.
    /// </summary>
    public static Piece[] TopHat(Look l) => Both(l.At(-9, -31, """
        ....rRRRRRrrrrr...
        ....rRRRRrrrrrq...
        ....rRRRRrrrrrq...
        ....rRRRrrrrrrq...
        ....tTTTTtttttE...
        ....tTTTTtttttE...
        .rRRRRRRrrrrrrrrq.
        qrRRRRrrrrrrrrrrqq
        .qqqqqqqqqqqqqqqq.
        """));

    /// <summary>
    /// Ten rows from -32 end at -23, the same lower edge as that of the top hat; a taller hat is
    /// made by starting higher, not by moving its edge. The drawing uses only the letters W, w, c
    /// and C, none of the r family, so it does not follow the colour that the look gives to felt
    /// hats.
    /// </summary>
    public static Piece[] ChefHat(Look l) => Both(l.At(-9, -32, """
        .....WWWw..Www....
        ...WWWWWWwWWwwww..
        ..WWWWWWWWWwwwwwc.
        ..WWWWWWWwwwwwwcc.
        ..wWWWWWWwwwwwwcc.
        ...wWWwWWwwcwwcc..
        ...wWWwWWwwcwwcc..
        ...wWWwWWwwcwwcc..
        ..WWWWWWWwwwwwwwc.
        ..cccccccccccccCC.
        """));

    /// <summary>
    /// The 19 columns start at -10 and the hat reaches x = 8, so it hangs two pixels over the skull
    /// on the left and one on the right. Seven rows from -29 end at -23. As one drawing serves both
    /// views, it leans to the same side of the picture from the front and from behind.
    /// </summary>
    public static Piece[] Beret(Look l) => Both(l.At(-10, -29, """
        ...........rQ......
        .....rrRRRRRrrr....
        ...rrRRRRRRRrrrrr..
        ..rRRRRRRRrrrrrrrq.
        .rRRRRRRRrrrrrrrrqq
        .rrRRRRrrrrrrrrrrqq
        ..qqqqqqqqqqqqqqqq.
        """));

    /// <summary>The board of the learned, its tassel over the right edge.</summary>
    public static Piece[] Mortarboard(Look l) => Both(l.At(-11, -30, """
        ........rRRRr.........
        ....rRRRRRRRrrrrr.....
        .rRRRRRRRYyrrrrrrrrr..
        ..qqrRRRRrryyyyyyyq...
        .....qqqqqqqqqqqqqy...
        ....rRRRRrrrrrrrrqy...
        ....rRRRrrrrrrrrrqy...
        ....qrrrrrrrrrrrqqYY..
        .....qqqqqqqqqqqq.yy..
        """));

    /// <summary>Felt with a turned-up brim and a long feather.</summary>
    public static Piece[] Feathered(Look l) => Both(l.At(-10, -31, """
        ..Bb.................
        ..bBBb...............
        ...vBBb.rrRRr........
        ....vBBbRRRRrrr......
        .....vBbRRRrrrrr.....
        ....rrvbRRrrrrrrr....
        ...rRRrvRrrrrrrrrrr..
        .qrRRRRrrrrrrrrrrrrrq
        qqqrrrrrrrrrrrrrrrqq.
        ..qqqqqqqqqqqqqqq....
        """));

    /// <summary>A hood over the ears, and a scarf up to the nose.</summary>
    public static Piece[] Muffled(Look l) => [l.At(-9, -28, """
        ......rrRRRr......
        ....rrRRRRRrrr....
        ...rrRRRRRrrrrr...
        ..rrRRRRRrrrrrrr..
        ..rRRRRRrrrrrrrr..
        .rrRRRRrrrrrrrrrr.
        .rrRRRrrrrrrrrrrr.
        .rRRRrqqqqqqqqqrr.
        .rRRrq.........qr.
        .rRRrq..........q.
        .rRRrq..........q.
        .rRRrq..........q.
        .rTTTTTTTttttttttt
        ..tTTTTTTtttttttt.
        ..eetttttttttttee.
        ....eeeeeeeeeee...
        """), l.At(-9, -28, """
        ......rrRRRr......
        ....rrRRRRRrrr....
        ...rrRRRRRrrrrr...
        ..rrRRRRRrrrrrrr..
        ..rRRRRRrrrrrrrr..
        .rrRRRRrrrrrrrrrr.
        .rrRRRrrrrrrrrrrr.
        .rRRRRrrrrrrrrrrr.
        .rRRRrrrrrrrrrrrr.
        .rRRRrrrrrrrrrrrq.
        .rRRRrrrrrrrrrrrq.
        .rRRRrrrrrrrrrrqq.
        .ttTTTTTTttttttttt
        .tTTTTTTTtttttttt.
        .eettttttttttteee.
        ..tT..eeeeeeee....
        """)];

    /// <summary>Steel with a plume; the face looks out in front.</summary>
    public static Piece[] Knight(Look l) => [l.At(-10, -31, """
        ...rRRRr............
        ..rRRRRRrr..........
        .rRRRrrRRrxx........
        .rRRr.xXRRXxxx......
        .rRr.xXXXXXXxxxx....
        .rr.xXXXXXXxxxxxx...
        ....xXXXXXxxxxxxxz..
        ...xXXXXXxxxxxxxxzz.
        ...xXXXXxxxxxxxxxxz.
        ...xXXXzzzzzzzzzzxz.
        ...xXXz..........zz.
        ...xXXz...........z.
        ...xXXz...........z.
        ...xXxz..........zz.
        ...zxxxz........zzz.
        ....zzxxz......zz...
        """), l.At(-10, -31, """
        ...rRRRr............
        ..rRRRRRrr..........
        .rRRRrrRRrxx........
        .rRRr.xXRRXxxx......
        .rRr.xXXXXXXxxxx....
        .rr.xXXXXXXxxxxxx...
        ....xXXXXXxxxxxxxz..
        ...xXXXXXxxxxxxxxzz.
        ...xXXXXxxxxxxxxxxz.
        ...xXXXXxxxxxxxxxxz.
        ...xXXXxxxxxxxxxxxz.
        ...xXXXxxxxxxxxxxzz.
        ...xXXxxxxxxxxxxxzz.
        ...zxxxxxxxxxxxxxzz.
        ....zzxxxxxxxxxxzz..
        .....zzzzzzzzzzzz...
        """)];

    /// <summary>A soup bowl with two butter horns.</summary>
    public static Piece[] Horned(Look l) => Both(l.At(-11, -31, """
        .WW................WW.
        .WWw..............wWw.
        .wWWw...xXXXXx...wWWc.
        ..wWWwxXXXXXxxxxwWWc..
        ...wWXXXXXXxxxxxxWc...
        ....xXXXXXxxxxxxxxz...
        ...xXXXXXxxxxxxxxxzz..
        ...yYYYYYYyyyyyyyyyu..
        ...uyyuyyuyyuyyuyyuu..
        ....zzzzzzzzzzzzzzz...
        """));

    /// <summary>Broad and turned up, with a spoon where others have bones.</summary>
    public static Piece[] Pirate(Look l) => Both(l.At(-11, -31, """
        .......rrRRRrr........
        .....rrRRRRRRrrrr.....
        ...rrRRRRRWWWrrrrrr...
        ..rRRRRRRRWWWrrrrrrr..
        .rRRRRRRRRRWrrrrrrrrr.
        .rRRRRRRRRRWrrrrrrrrq.
        yYYYYYYYyyyWyyyyyyyyyu
        .uuuyyyyyyyyyyyyyyuuu.
        ...qqqqqqqqqqqqqqqq...
        """));

    /// <summary>Leather with flaps over the ears.</summary>
    public static Piece[] Aviator(Look l) => [l.At(-9, -28, """
        ......rrRRRr......
        ....rrRRRRRrrr....
        ...rrRRRRRrrrrr...
        ..rrRRRRRrrrrrrr..
        ..rzzzzzrrzzzzzr..
        .rrzBBbzzzzBBbzrr.
        .kkzBbbzkkzBbbzkk.
        .rRrzzzrrrrzzzrrr.
        .rRRrqqqqqqqqqqrr.
        .rRRq...........r.
        .rRRq...........q.
        .rRrq.............
        ..rrq.............
        ..qq..............
        """), l.At(-9, -28, """
        ......rrRRRr......
        ....rrRRRRRrrr....
        ...rrRRRRRrrrrr...
        ..rrRRRRRrrrrrrr..
        ..rRRRRRrrrrrrrr..
        .rrRRRRrrrrrrrrrr.
        .kkkkkkkkkkkkkkkk.
        .rRRRrrrrrrrrrrrr.
        .rRRrrrrrrrrrrrrq.
        .rRRrrrrrrrrrrrrq.
        .rRRqqrrrrrrrrqqq.
        .rRrq..qqqqqqq.rq.
        ..rrq..........q..
        """)];

    /// <summary>Two horns with bells, each in a colour of its own.</summary>
    public static Piece[] Jester(Look l) => Both(l.At(-11, -32, """
        ...rRRr........bBBb...
        ..rRRRRRr....bBBBBBb..
        .rRRrrRRRr..bBBbbbBBb.
        .Rrr..rRRRrbBBb...bbB.
        .YY....rRRRBBBb....YY.
        .yy...rRRRRbBBbb...yy.
        .....rRRRRrbBBbbb.....
        ....rRRRRrrbBbbbbb....
        ...rRRRRrrrbBbbbbbv...
        ...TtTTtTTtTTtTTtTt...
        ....ttttttttttttttt...
        """));

    /// <summary>A hood with the ears of a Dustbun.</summary>
    public static Piece[] Ears(Look l) => [l.At(-10, -32, """
        .....rRr.....rRr....
        ....rRpRr...rRpRr...
        ....rRppr...rppRr...
        ....rRppr...rppRq...
        ....rrRrrRRRrrRrq...
        ....rrRRRRRRrrrrr...
        ...rRRRRRRrrrrrrrr..
        ...rRRRRRrrrrrrrrr..
        ..rrRRRRrrrrrrrrrrr.
        ..rRRRRrrrrrrrrrrrq.
        ..rRRRrqqqqqqqqqrrq.
        ..rRRrq.........qrq.
        ..rRRrq..........qq.
        ..rRRrq..........q..
        ..rrRrq..........q..
        ...rrrqq........qq..
        """), l.At(-10, -32, """
        .....rRr.....rRr....
        ....rRRRr...rRRRr...
        ....rRRrr...rRRrr...
        ....rRRrr...rRRrq...
        ....rrRrrRRRrrRrq...
        ....rrRRRRRRrrrrr...
        ...rRRRRRRrrrrrrrr..
        ...rRRRRRrrrrrrrrr..
        ..rrRRRRrrrrrrrrrrr.
        ..rRRRRrrrrrrrrrrrq.
        ..rRRRrrrrrrrrrrrrq.
        ..rRRRrrrrrrrrrrrrq.
        ..rRRrrrrrrrrrrrrqq.
        ..rRRrrrrrrrrrrrrqq.
        ..rrRrrrrrrrrrrrqq..
        ...rrqqrrrrrrqqqq...
        """)];

    /// <summary>The ringer wears what he rings.</summary>
    public static Piece[] Bell(Look l) => Both(l.At(-9, -32, """
        ........yy........
        .......yYYy.......
        .......yyyu.......
        .....yYYYyyyy.....
        ....yYYYYyyyyu....
        ....yYYYyyyyyu....
        ...yYYYYyyyyyyu...
        ...yYYYyyyyyyyu...
        ..yYYYYyyyyyyyyu..
        .yYYYYYyyyyyyyyyu.
        .uuuuuuuuuuuuuuuu.
        """));

    /// <summary>A parcel, ribbon and all.</summary>
    public static Piece[] Parcel(Look l) => Both(l.At(-8, -32, """
        ....YYy..yYY....
        ...Yy.yYYy.yy...
        ....yyYYYyyy....
        ..rRRRRYyrrrrr..
        ..rRRRRYyrrrrq..
        ..YYYYYYyyyyyu..
        ..rRRRRYyrrrrq..
        ..rRRRrYyrrrqq..
        ..qqqqquuqqqqq..
        """));

    /// <summary>A wardrobe without its doors: cornice above, posts beside the face.</summary>
    public static Piece[] Wardrobe(Look l) => [l.At(-10, -32, """
        .tTTTTTTTTTTTTTTTTe.
        tTTTTTTTtttttttttttt
        .eeeeeeeeeeeeeeeeee.
        ..tTTTTTtttttttttt..
        ..tTtTTtTTttettett..
        ..tTTTTTtttttttttt..
        ..tTTeeeeeeeeeeett..
        ..tTte.........ett..
        ..tTte.........ete..
        ..tTte.........ete..
        ..tTte.........ete..
        ..tTte.........ete..
        ..tTte.........ete..
        ..tTte.........ete..
        ..tTtte.......etee..
        ..eeeee.......eeee..
        """), l.At(-10, -32, """
        .tTTTTTTTTTTTTTTTTe.
        tTTTTTTTtttttttttttt
        .eeeeeeeeeeeeeeeeee.
        ..tTTTTTTtttttttttt.
        ..tTTTTTetttttttttt.
        ..tTTTTTetttttttttt.
        ..tTTTTTetttttttttt.
        ..tTTTTTetttttttttt.
        ..tTTTTTettttttttte.
        ..tTTTTTettttttttte.
        ..tTTTTTettttttttte.
        ..tTTTTTettttttttte.
        ..tTTTTTettttttttte.
        ..tTTTTTettttttttte.
        ..tTTTTteettttttttee
        ..eeeeeeeeeeeeeeee..
        """)];

    /// <summary>A pin cushion on the head, where a tailor always finds it.</summary>
    public static Piece[] Cushion(Look l) => Both(l.At(-5, -31, """
        ...W...Y..
        .B.n.W.n..
        .n.n.n.n..
        ..rRRRrrr.
        .rRRRRrrrr
        .rRRRrrrrq
        ..qqqqqqq.
        """));

    /// <summary>
    /// Only three rows, from -25 to -23, and nothing above them: the hair has to show over the
    /// leaves, which is why IsLight names this one. It lies two rows below the top of the skull and
    /// goes one pixel past it on both sides, from -9 to 8, so that it seems to go around the head.
    /// </summary>
    public static Piece[] Wreath(Look l) => Both(l.At(-9, -25, """
        ..tT.tT..tT..Tt...
        .tTTtTTYtTTtYTTtt.
        .ettTettTettTeete.
        """));

    /// <summary>The doctor's mirror, for looking into throats and round corners.</summary>
    public static Piece[] Mirror(Look l) => [l.At(-8, -25, """
        .........XX.....
        ........XWWX....
        kkkkkkkkXWWxkkkk
        nnnnnnnn.xx.nnnn
        """), l.At(-8, -23, """
        kkkkkkkkkkkkkkkk
        nnnnnnnnnnnnnnnn
        """)];

    /// <summary>
    /// The two drawings have different corners but the same band: column 3 from -11 and column 1
    /// from -9 both give x = -8, and both start at y = -23. The front needs the extra columns for
    /// the ends of the cloth, which stick out to the left; from behind they hang in the middle,
    /// below the knot. Whoever widens a drawing on the left has to move its first number by as
    /// much, or the band shifts when the person turns.
    /// </summary>
    public static Piece[] Headband(Look l) => [l.At(-11, -23, """
        ...WWWWWRWwwwwwwww.
        ...wwwwwrwwwwwwwcc.
        .WWw...............
        WWw................
        .w.................
        """), l.At(-9, -23, """
        .WWWWWWWWwwwwwwww.
        .wwwwwWWwwwwwwwcc.
        ......WWw.........
        .......WWw........
        """)];

    /// <summary>
    /// The front starts one row higher than the back because the rims stand above the strap. Its
    /// strap is in the second and third row, at -24 + 1 = -23 and -22, just where the two rows of
    /// the back drawing lie, so the strap stays level as the person turns. Mirror keeps its strap
    /// at the same height by the same means: two rows above the strap, and a start at -25.
    /// </summary>
    public static Piece[] Goggles(Look l) => [l.At(-8, -24, """
        ...zzzz..zzzz...
        kkkzBBbzzzBBbzkk
        nnnzBbbz.zBbbznn
        ...zzzz..zzzz...
        """), l.At(-8, -23, """
        kkkkkkkkkkkkkkkk
        nnnnnnnnnnnnnnnn
        """)];

    /// <summary>Down to the belt.</summary>
    public static Piece LongBeard(Look l) => l.At(-8, -17, """
        dd.............d
        dhd...........dh
        .hhdhhhhhhhhdhhh
        .dhhhhh..hhhhhd.
        ..hhHHhhhhhhhhd.
        ..dhHHhhhhhhhd..
        ...hhHhhhhhhhd..
        ...dhhHhhhhhd...
        ....dhhhhhhd....
        .....dhhhhd.....
        ......dhhd......
        """);
}
