/*
 * Builds heads from pieces: a bald skull with a face, and the hair, beards and hats that go with
 * it. The methods turn letter drawings into pieces through At of the look, whose two numbers place
 * the upper left corner: x from the middle of the body, y from the feet, negative upwards. The
 * look gives the letters their colours, and dots stay empty, so that what lies below shows
 * through. Hair and hats are pairs, front first and back second, and Both makes a pair of one
 * drawing. Beards are single pieces, as they are not seen from behind.
 */
namespace painter.people;

/// <summary>The faces of a head: each has its cell on the sheet.</summary>
enum Mood { Calm, Shut, Happy, Strain, Weary }

/// <summary>
/// Everything on the neck. The head is 16 wide, from 27 to 13 above the feet; all drawings look to the lower right.
/// Styles are pairs: seen from the front, and from behind.
/// </summary>
static partial class Heads
{
    /// <summary>
    /// Sixteen columns and fifteen rows, placed at -8, -27, so it covers x from -8 to 7 and y from
    /// -27 to -13. The hair, faces and hats are fitted to these edges by their own numbers; a
    /// change of size here means going through all of them.
    /// </summary>
    const string Skull = """
        .....ssssss.....
        ...ssssssssss...
        ..ssssssssssss..
        .ssssssssssssss.
        .ssssssssssssss.
        ssssssssssssssss
        ssssssssssssssss
        ssssssssssssssss
        ssssssssssssssss
        ssssssssssssssss
        Sssssssssssssssg
        Ssssssssssssssss
        .SSssssssssssss.
        ..SSSsssssssss..
        ....SSSSSSSS....
        """;

    /// <summary>
    /// The skull comes first and the features after it, so that drawing them in this order puts the
    /// face on top.
    /// </summary>
    public static Piece[] Front(Look l, Mood mood) => [l.At(-8, -27, Skull), .. Features(l, mood)];
    /// <summary>
    /// The same skull at the same place but without features, and passed through Shade, so the back
    /// of the head differs from the front even when bald.
    /// </summary>
    public static Piece[] Back(Look l) => [l.At(-8, -27, Skull).Shade()];

    /// <summary>
    /// Gives two pieces: the eyes, with brows where the mood has them, and the cheeks with the
    /// mouth. The second always starts at -4, -15, so the cheeks stay still when the mood changes.
    /// The eyes start between -19 and -17 but end at -16 or above, clear of the mouth. The face is
    /// centred right of the middle, the calm eyes running from -2 to 5, because the head looks that
    /// way. Calm has no arm of its own and is what any other value gives.
    /// </summary>
    static Piece[] Features(Look l, Mood mood) => mood switch
    {
        Mood.Shut => [l.At(-3, -17, """
            K...K.K..K
            .KKK...KK.
            """), l.At(-4, -15, """
            pp.........p
            .....mmm....
            """)],
        Mood.Happy => [l.At(-3, -18, """
            .KK....KK.
            K..K..K..K
            """), l.At(-4, -15, """
            pp..mmmm...p
            .....mm.....
            """)],
        Mood.Strain => [l.At(-3, -19, """
            dd......dd
            .dd....dd.
            .KK....KK.
            .KK....KK.
            """), l.At(-4, -15, """
            pp...KK....p
            .....mm.....
            """)],
        Mood.Weary => [l.At(-3, -18, """
            ..d....d..
            KKd....dKK
            .KK....KK.
            """), l.At(-4, -15, """
            pp.........p
            .....mm.....
            ....m..m....
            """)],
        _ => [l.At(-2, -18, """
            WK....WK
            KK....KK
            KK....KK
            """), l.At(-4, -15, """
            pp..m..m...p
            .....mm.....
            """)],
    };

    // ---- hair ----

    public static Piece[] Short(Look l) => [l.At(-8, -27, """
        .....hhHHHh.....
        ...hhHHHHHhhh...
        ..hhHHHHHhhhhh..
        .hhHHHHHhhhhhhh.
        .hhHHHHhhhhhhhh.
        hhhHHhhhhhhhhhhh
        hhhhhhhhhhdhhhhh
        hhhhhhdhhd.dhhdh
        hhhhhd.dd...dd.h
        hhhhd..........d
        dhsS............
        ddSs............
        """), l.At(-8, -27, """
        .....hhHHHh.....
        ...hhHHHHHhhh...
        ..hhHHHHHhhhhh..
        .hhHHHHHhhhhhhh.
        .hhHHHHhhhhhhhh.
        hhhHHhhhhhhhhhhh
        hhhhhhhhhhhhhhhh
        hhhhhhhhhhhhhhhd
        hhhhhhhhhhhhhhd.
        hhhhhhhhhhhhhdss
        dhhhhhhhhhhhhdsg
        ddhhdhhhhhdhhdds
        .dddhhdhhhhdddd.
        ..dd.ddhhdd.dd..
        """)];

    /// <summary>
    /// One column further left and one row higher than the skull, so that loose strands stand out
    /// from its outline. The letters s and S are those of the skull: skin drawn within the hair
    /// piece, at the side of the head.
    /// </summary>
    public static Piece[] Tousled(Look l) => [l.At(-9, -28, """
        .....hh.hHHh.....
        ...hhhHHHHhhhhh..
        ..hhHHHHHHhhhhhh.
        .hhhHHHHhhhhhhhh.
        .hhHHHHhhhhhhhhhh
        hhhHHHhhhhhhhhhhh
        .hhhHhhhhhhhhhhhh
        hhhhhhhhhhhhhhhhh
        .hhhhhdhhhdhhdhhh
        hhhhhdd.hdd.hd.hd
        .hhhd...d...d...d
        .dhsS............
        ..dSs............
        """), l.At(-9, -28, """
        .....hh.hHHh.....
        ...hhhHHHHhhhhh..
        ..hhHHHHHHhhhhhh.
        .hhhHHHHhhhhhhhh.
        .hhHHHHhhhhhhhhhh
        hhhHHHhhhhhhhhhhh
        .hhhHhhhhhhhhhhhh
        hhhhhhhhhhhhhhhhh
        .hhhhhhhhhhhhhhhd
        hhhhhhhhhhhhhhdss
        .hhhhhhhhhhhhhdsg
        hdhhhdhhhdhhhdds.
        .ddhddhhddhhddd..
        ..d..dhhd.dh.d...
        """)];

    /// <summary>
    /// The front ends at -10 and the back at -9, below the chin at -13, so this hair falls past the
    /// head onto the body. The dots in the front keep the face free; from behind the same place is
    /// filled.
    /// </summary>
    public static Piece[] Long(Look l) => [l.At(-9, -27, """
        ......hhHHHh.....
        ....hhHHHHHhhh...
        ...hhHHHHHhhhhh..
        ..hhHHHHHhhhhhhh.
        ..hhHHHHhhhhhhhh.
        .hhhHHhhhhhhhhhhh
        .hhhhhhhhhhhhhhhh
        .hhhhhhhhhhhdhhhh
        hhhhhhhhhdd...dhh
        hhhhhhddd......dh
        hhhhhd..........h
        hhhhhd..........h
        hhhhhd.........dh
        hhhhhhd........hh
        hhhhhhdd......dhh
        .hhhhhdd......hd.
        .dhhhhd..........
        ..ddhd...........
        """), l.At(-9, -27, """
        ......hhHHHh......
        ....hhHHHHHhhh....
        ...hhHHHHHhhhhh...
        ..hhHHHHHhhhhhhh..
        ..hhHHHHhhhhhhhh..
        .hhhHHhhhhhhhhhhh.
        .hhhhhhhhhhhhhhhh.
        .hhhhhhhhhhhhhhhh.
        hhhhhhhhhhhhhhhhhh
        hhhhhhhhhhhhhhhhhh
        hhhhhhhhhhhhhhhhhh
        hhhhhhhhhhhhhhhhhh
        hhhhdhhhhhhhhdhhhh
        hhhhdhhhhhhhhdhhhh
        dhhhdhhhhhhhhdhhhd
        .dhhdhhhdhhhhdhhd.
        .dhhhdhhdhhhdhhhd.
        ..dhhdhhhdhhdhhd..
        ...dd.dhhdhd.dd...
        """)];

    /// <summary>
    /// Starts at -31 instead of -27, as the bun needs four rows above the skull. The hair of the
    /// head begins in column 3, which is -11 + 3 = -8, the edge of the skull. The bun is at the
    /// left in both drawings, so it does not change sides when the person turns.
    /// </summary>
    public static Piece[] Bun(Look l) => [l.At(-11, -31, """
        ....hHHh..........
        ...hHHHhh.........
        ..hhHHhhhd........
        ..hhhhhhhd........
        ..dhhhhhdhHHHh....
        ...dddhHHHHHhhhh..
        .....hhHHHHhhhhhh.
        ....hhHHHHhhhhhhhh
        ....hhHHHhhhhhhhhh
        ...hhhHHhhhhhhhhhhh
        ...hhhhhhhhhhhhhhhh
        ...hhhhhhhhhdhhhhhh
        ...hhhhhhhdd..dhhhh
        ...hhhhhd.......ddh
        ...dhsS...........d
        ....dSs............
        """), l.At(-11, -31, """
        ....hHHh..........
        ...hHHHhh.........
        ..hhHHhhhd........
        ..hhhhhhhd........
        ..dhhhhhdhHHHh....
        ...dddhHHHHHhhhh..
        .....hhHHHHhhhhhh.
        ....hhHHHHhhhhhhhh
        ....hhHHHhhhhhhhhh
        ...hhhHHhhhhhhhhhhh
        ...hhhhhhhhhhhhhhhh
        ...hhhhhhhhhhhhhhhd
        ...hhhhhhhhhhhhhhd.
        ...hhhhhhhhhhhhhdss
        ...dhhhhhhhhhhhhdsg
        ...ddhhhhhhhhhhhdds
        ....ddddhhhhhddddd.
        .......dddddd......
        """)];

    /// <summary>
    /// From the front only the left braid shows its full length with the ribbon, from behind both
    /// do. The ribbon uses r and R, the letters in which many of the hats are drawn, so within one
    /// look ribbon and hat match.
    /// </summary>
    public static Piece[] Braids(Look l) => [l.At(-11, -27, """
        ........hhHHHh......
        ......hhHHHHHhhh....
        .....hhHHHHHhhhhh...
        ....hhHHHHHhhhhhhh..
        ....hhHHHHhhhhhhhh..
        ...hhhHHhhhhhhhhhhh.
        ...hhhhhhhhhhhhhhhh.
        ...hhhhhhhhhhdhhhhh.
        ...hhhhhhhdd...dhhh.
        ...hhhhhd........dh.
        ...hhhhd...........h
        ..hHhhd............h
        ..hhhd............hH
        .hHhhd............hh
        .hhhd.............dh
        .dhhd...............
        .rRr................
        .hhd................
        .hd.................
        """), l.At(-11, -27, """
        ........hhHHHh.......
        ......hhHHHHHhhh.....
        .....hhHHHHHhhhhh....
        ....hhHHHHHhhhhhhh...
        ....hhHHHHhhhhhhhh...
        ...hhhHHhhhhhhhhhhh..
        ...hhhhhhhhhhhhhhhh..
        ...hhhhhhhhdhhhhhhh..
        ...hhhhhhhhdhhhhhhh..
        ...hhhhhhhhdhhhhhhh..
        ...hhhhhhhdhhhhhhhh..
        ..hHhhhhhhdhhhhhhhhh.
        ..hhhdhhhhdhhhhdhhHh.
        .hHhhddhhhdhhhddhhhh.
        .hhhd..dddddddd.dhHh.
        .dhhd...........dhhd.
        .rRr.............rRr.
        .hhd.............hhd.
        .hd...............hd.
        """)];

    /// <summary>
    /// The tail is beside the head in the front drawing, in columns 0 to 3, and down the middle in
    /// the back one, where it reaches -11. The front needs these columns to the left of the skull,
    /// and the back drawing keeps them empty so that one corner fits both.
    /// </summary>
    public static Piece[] Ponytail(Look l) => [l.At(-11, -27, """
        ........hhHHHh.....
        ......hhHHHHHhhh...
        .....hhHHHHHhhhhh..
        ....hhHHHHHhhhhhhh.
        ....hhHHHHhhhhhhhh.
        hhh.hhhHhhhhhhhhhhh
        HHhhhhhhhhhhhhhhhhh
        Hhhhrhhhhdhhhhdhhhh
        hhhdrhhhd.dhhd.dhhh
        hhhd.hhd...dd...ddh
        hhhd.hsS..........d
        dhhd..Ss...........
        .dhhd..............
        ..dd...............
        """), l.At(-11, -27, """
        ........hhHHHh.....
        ......hhHHHHHhhh...
        .....hhHHHHHhhhhh..
        ....hhHHHHHhhhhhhh.
        ....hhHHHHhhhhhhhh.
        ...hhhHhhhhhhhhhhhh
        ...hhhhhhhhhhhhhhhh
        ...hhhhhrrrrhhhhhhd
        ...hhhhhHHhhdhhhhd.
        ...hhhhhHhhhdhhhdss
        ...dhhhdHhhhdhhhdsg
        ...ddhhdhhhhdhhddds
        ....dddhhhhhhdddd..
        .......hhhhhd......
        .......dhhhhd......
        ........dhhd.......
        .........dd........
        """)];

    /// <summary>
    /// Both drawings end at -12, one row below the chin: that is what sets it apart from Long,
    /// which goes on to -10 and -9.
    /// </summary>
    public static Piece[] Bob(Look l) => [l.At(-9, -27, """
        ......hhHHHh.....
        ....hhHHHHHhhh...
        ...hhHHHHHhhhhh..
        ..hhHHHHHhhhhhhh.
        ..hhHHHHhhhhhhhh.
        .hhhHHhhhhhhhhhhh
        .hhhhhhhhhhhhhhhh
        .hhhhhhhhhhhhhhhh
        hhhhhhddddddddhhh
        hhhhhd.........dh
        hHhhhd..........h
        hHhhhd..........h
        hHhhhd.........dh
        hhhhhhd........hh
        dhhhhhd........hd
        .ddddd...........
        """), l.At(-9, -27, """
        ......hhHHHh......
        ....hhHHHHHhhh....
        ...hhHHHHHhhhhh...
        ..hhHHHHHhhhhhhh..
        ..hhHHHHhhhhhhhh..
        .hhhHHhhhhhhhhhhh.
        .hhhhhhhhhhhhhhhh.
        .hhhhhhhhhhhhhhhh.
        hhhhhhdhhhhhdhhhhh
        hHhhhhdhhhhhdhhhhh
        hHhHhhdhhHhhdhhHhh
        hHhHhhdhhHhhdhhHhh
        hhhhhhdhhhhhdhhhhh
        dhhhhhdhhhhhdhhhhd
        .dhhhddhhhhhddhhd.
        ..dddd.dddddd.dd..
        """)];

    /// <summary>
    /// These drawings are only outlines, all in h; Curl puts the light and shade in. Dots are the
    /// places without hair, so the gap for the face has to be drawn here.
    /// </summary>
    public static Piece[] Curls(Look l) =>
    [
        Curl(l, l.At(-11, -27, """
            ........hhhhhh.......
            ......hhhhhhhhhh.....
            .....hhhhhhhhhhhh....
            ....hhhhhhhhhhhhhh...
            ...hhhhhhhhhhhhhhhh..
            ..hhhhhhhhhhhhhhhhhh.
            .hhhhhhhhhhhhhhhhhhh.
            .hhhhhhhhhhhhhhhhhhh.
            hhhhhhhhhhhh.hhh.hhhh
            hhhhhhhh..........hhh
            hhhhhhh............hh
            .hhhhhh...........hhh
            hhhhhh............hhh
            hhhhhhh...........hhh
            hhhhhhh............h.
            .hhhhhh..............
            ..hhhh...............
            """)),
        Curl(l, l.At(-11, -27, """
            ........hhhhhh.......
            ......hhhhhhhhhh.....
            .....hhhhhhhhhhhh....
            ....hhhhhhhhhhhhhh...
            ...hhhhhhhhhhhhhhhh..
            ..hhhhhhhhhhhhhhhhhh.
            .hhhhhhhhhhhhhhhhhhh.
            .hhhhhhhhhhhhhhhhhhh.
            hhhhhhhhhhhhhhhhhhhhh
            hhhhhhhhhhhhhhhhhhhhh
            hhhhhhhhhhhhhhhhhhhhh
            .hhhhhhhhhhhhhhhhhhhh
            hhhhhhhhhhhhhhhhhhhhh
            hhhhhhhhhhhhhhhhhhhhh
            hhhhhhhhhhhhhhhhhhhhh
            .hhhhhhhhhhhhhhhhhhh.
            ..hhhhhhhhhhhhhhhhh..
            ....hhh..hhhh..hhh...
            """)),
    ];

    /// <summary>Fills a hair shape with curls: the leaf clumps of a bush, only smaller.</summary>
    static Piece Curl(Look l, Piece shape)
    {
        // The flat shape serves three times: for the size, for where curls may grow, and as the
        // ground between them.
        var art = shape.Art;
        // The function gives NaN outside the shape. Inside, its value falls from .8 at the upper
        // left by up to .45 downwards and .15 to the right: in the middle it is .8 - .225 - .075 =
        // .5, at the lower right about .2. The colours come from the ramp of the hair, so curls
        // follow the look as the letters do.
        var curls = Forms.Leaves(art.W, art.H, l.Hair.Ramp, (x, y) => art[(int)x, (int)y].None ? double.NaN : .8 - y / art.H * .45 - x / art.W * .15, 2.6, 3.4,
            5, [.1, .5, .9]);
        // A curl is taken only where both the shape and the curls have a pixel. The outline
        // therefore stays exactly as drawn, even where a clump would reach over it, and gaps
        // between clumps keep the flat hair colour instead of becoming holes. The copy keeps the
        // position of the piece, as only its art is replaced.
        return shape with { Art = new Canvas(art.W, art.H).Fill((x, y) => art[x, y].None || curls[x, y].None ? art[x, y] : curls[x, y]) };
    }

    // ---- beards: from the front only ----

    public static Piece Beard(Look l) => l.At(-8, -17, """
        dd.............d
        dhd...........dh
        .hhdhhhhhhhhdhhh
        .dhhhhh..hhhhhd.
        ..dhHHhhhhhhhd..
        ....dhhhhhhd....
        """);
    /// <summary>
    /// Lies at -15 and -14, the rows of the mouth, and is centred on x = 2, with the face and not
    /// with the skull.
    /// </summary>
    public static Piece Moustache(Look l) => l.At(-2, -15, """
        h.......h
        .hhHhHhh.
        """);

    // ---- hats ----

    /// <summary>A little too large, so it sits askew.</summary>
    public static Piece[] Crown(Look l) => Both(l.At(-6, -30, """
        .Y...Y......
        .Yy..Yy...Y.
        .YYyyYYy..Yy
        .YyryyYyyYYy
        .uyyyyTyyryy
        ..uuuyyyyyyu
        .....uuuuuu.
        """));
    /// <summary>
    /// The brim is 22 wide, from -11 to 10, and ends at -21, two rows above the highest brows at
    /// -19, so no mood is hidden by it.
    /// </summary>
    public static Piece[] StrawHat(Look l) => Both(l.At(-11, -30, """
        .......tTTTTTTt.......
        ......tTTTTTTTTt......
        .....tTTTTTTTTttt.....
        .....tTTTTTTTTtte.....
        .....rRRRRRRrrrrq.....
        ...ttqqrrrrrrrqqqtte..
        .tTTTTtttttttttttttte.
        tTTTTTTTTtttttttttttte
        .ettttttttttttttttteee
        ...eeeeeeeeeeeeeeeee..
        """));
    /// <summary>
    /// The n and c in it are marks and shade on white paper; none of the letters of coloured felt
    /// is used. It ends at -21, like the straw hat.
    /// </summary>
    public static Piece[] PaperHat(Look l) => Both(l.At(-9, -30, """
        ........WW........
        .......WWWw.......
        ......WWWWww......
        .....WWWWWwww.....
        ....WWWWWWwwww....
        ...WWWWWWWwwwww...
        ..WWnWnnWnwnnwww..
        .WWWWWWWWWwwwwwww.
        wwwwwwwwwwwwwwwwcc
        .cccccccccccccccc.
        """));
    /// <summary>A kettle helmet over a night cap, whose tassel hangs out.</summary>
    public static Piece[] Helmet(Look l) => Both(l.At(-11, -30, """
        ........xXXXXx.......
        ......xXXXXXxxx......
        .....xXXXXXxxxxx.....
        ....xXXXXXxxxxxxz....
        ....xXXXXxxxxxxxz....
        ....zzzzzzzzzzzzz....
        ..xXXXXXXxxxxxxxxxz..
        .xXXXXXXXxxxxxxxxxxzz
        ..zzzzzzzzzzzzzzzzzz.
        ..RRr................
        .RRr.................
        .WWw.................
        WWWWw................
        wWWww................
        .wwc.................
        """));
    /// <summary>
    /// The cap itself ends at -22; the two rows below belong to the bobble, which hangs to the
    /// right of the head from x = 7 on. With one drawing for both views it stays on the right from
    /// behind as well.
    /// </summary>
    public static Piece[] Nightcap(Look l) => Both(l.At(-10, -30, """
        .......rrRRrr........
        .....rrRRRRRrrr......
        ....WWWWWWwwwwwc.....
        ...rRRRRRrrrrrrrr....
        ...rRRRRrrrrrrrrrq...
        ..WWWWWWwwwwwwwwcrr..
        ..rRRRRrrrrrrrrqqrrq.
        .WWWWWWWWWWwwwwwwcrq.
        .wwwwwwwwwwwwwwwccWW.
        .................wWWw
        ..................ww.
        """));
    /// <summary>
    /// Makes its pair from one drawing instead of calling Both, since the ornament belongs to the
    /// front alone.
    /// </summary>
    public static Piece[] WizardHat(Look l)
    {
        // Y is kept for the ornament. A Y used for anything else in this drawing would be lost
        // from behind as well.
        const string art = """
            .....qrr..............
            .....qrRRr............
            ......qrRRRr..........
            ......qrRRRrr.........
            .....qrRRRrrrq........
            .....qrRRrrYrqq.......
            ....qrRRRrYYYrqq......
            ....qrRRrrrYrrrq......
            ....tTTTTTTTtttte.....
            ..rrrtttttttttttrrr...
            .rRRRRrrrrrrrrrrrrrrq.
            qrRRRRrrrrrrrrrrrrrrqq
            .qqqqqqqqqqqqqqqqqqqq.
            """;
        // Replacing Y by r fills the ornament with the colour of the hat for the back view.
        // Replace tells capitals from small letters, so only Y is touched, and as no letter is
        // added or removed the two outlines are the same.
        return [l.At(-11, -32, art), l.At(-11, -32, art.Replace('Y', 'r'))];
    }
    /// <summary>
    /// Seven rows from -29 end at -23, and the crown is just four rows high, which gives the flat
    /// shape. Only the band is in r and q, so only the band takes the hat colour of the look.
    /// </summary>
    public static Piece[] Boater(Look l) => Both(l.At(-9, -29, """
        ....WWWWWWWWww....
        ....WWWWWWWwwc....
        ....rRRRRrrrrq....
        ....rRRRRrrrrq....
        .WWWWWWWWwwwwwwwc.
        WWWWWWWwwwwwwwwwcc
        .cccccccccccccccc.
        """));
    /// <summary>
    /// The cloth ends at -21 on the head, and the last rows are the loose ends at the left, down to
    /// -19, outside the face.
    /// </summary>
    public static Piece[] Bandana(Look l) => Both(l.At(-9, -28, """
        ......rrRRRr.....
        ....rrRRRRRrrr...
        ...rrRRRRRrrrrr..
        ..rrRRRRRrrrrrrr.
        ..rrRRRRrrrrrrrr.
        .rrrrrrrrrrrrrrrr
        qqqqqrrrrrrrrrrqq
        rRqq.qqqqqqqqqqq.
        .rq..............
        rq...............
        """));

    /// <summary>
    /// Puts the same piece in both places, so that a hat with one drawing can be used like those
    /// with two.
    /// </summary>
    static Piece[] Both(Piece p) => [p, p];
}
