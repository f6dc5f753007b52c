/*
 * Gives the clothes of people as drawings in letters. A method takes a Look, which decides the
 * colours, and returns a new array with the front at index 0 and the back at index 1. Both are set
 * at the same corner, so the body doesn't jump when the figure turns round. Drawings 10 letters
 * wide start at -5 and those of 12 at -6, which keeps the middle on 0.
 */
namespace painter.people;

/// <summary>Clothes without head, arms and legs: about 10 wide, from 12 to 4 above the ground. First the front, then the back.</summary>
static partial class Bodies
{
    /// <summary>
    /// Needs 12 columns for the collar and the hem; the rows between are narrower and leave a dot
    /// at either side. Nine rows from -12 end at -4.
    /// </summary>
    public static Piece[] Royal(Look l) =>
    [
        l.At(-6, -12, """
            .WWWWWWWWWw.
            WWkWWWWWkWww
            .cWWWYYWWwc.
            .rRRRRrrrrq.
            .rRRRRrrrrq.
            .uYYYWYyyyu.
            rRRRRRrrrrrq
            rRRRRrrrrrqq
            WWWWWWWwwwwc
            """),
        l.At(-6, -12, """
            .WWWWWWWWWw.
            WWkWWWkWWWkw
            .cWWWWWWWwc.
            .rRRRRrrrrq.
            .rRRRRrrrrq.
            rRRRRrrrrrrq
            rRRRrqrrqrrq
            rRRRrqrrqrqq
            WWWWWWWwwwwc
            """),
    ];

    /// <summary>
    /// Front and back differ by a single letter in the first row, so a change to the stripes has to
    /// be made in both drawings.
    /// </summary>
    public static Piece[] Jumper(Look l) =>
    [
        l.At(-5, -12, """
            .rRRRRrrr.
            rRRRRrrrrq
            WWWWWWwwwc
            rRRRrrrrrq
            rRRRrrrrrq
            WWWWWWwwwc
            rRRrrrrrrq
            qrrrrrrrqq
            vbBbbbbbvv
            """),
        l.At(-5, -12, """
            .rRRRrrrr.
            rRRRRrrrrq
            WWWWWWwwwc
            rRRRrrrrrq
            rRRRrrrrrq
            WWWWWWwwwc
            rRRrrrrrrq
            qrrrrrrrqq
            vbBbbbbbvv
            """),
    ];

    /// <summary>
    /// In front the straps run straight down to the Y at either end of the bib; behind they slant
    /// inwards and meet in the fourth row.
    /// </summary>
    public static Piece[] Dungarees(Look l) =>
    [
        l.At(-5, -12, """
            .RBrrrrBr.
            RRBRrrrBrq
            RRBrRrrBrq
            rRYBBBbYrq
            rRbBBBbbrq
            rbbVVVVbbq
            bBBBbbbbbv
            bBBBbbbbbv
            vbBbvvbbvv
            """),
        l.At(-5, -12, """
            .RBRrrrBr.
            RRBBrrbBrq
            RRrBBbbrrq
            rRrrBbrrrq
            rRrBbbbrrq
            rbBBbbbbbq
            bBBBbbbbbv
            bBVVVbVVVv
            vbBbvvbbvv
            """),
    ];

    /// <summary>
    /// From in front the apron hides what is worn below. The B letters appear in the back drawing
    /// alone, under the bow.
    /// </summary>
    public static Piece[] Apron(Look l) =>
    [
        l.At(-5, -12, """
            .RtRrrrtr.
            RRtTTTttrq
            RRtTTTttrq
            rRtTTTttrq
            etTTTTttee
            tTTTTTttte
            tTEEEEEtte
            tTTTTTttte
            etttttttee
            """),
        l.At(-5, -12, """
            .RtRrrrtr.
            RRrtrrtrrq
            RRRrttrrrq
            rRRrttrrrq
            eeeWTTweee
            vbBbWwbbvv
            vbBBbbbbvv
            vbBBbbbbvv
            vbBbvvbbvv
            """),
    ];

    /// <summary>
    /// The two sides differ just in the Y letters: two in the fourth row and the buckle in the
    /// seventh are missing behind.
    /// </summary>
    public static Piece[] Uniform(Look l) =>
    [
        l.At(-5, -12, """
            .rTTrrtTr.
            rWWRrrwWrq
            rrWWRwWrrq
            rYrWWWrYrq
            rRrwWWwrrq
            rWWWrrWWwq
            kkkkYYkkkk
            rRRrrrrrrq
            qrRrqqrrqq
            """),
        l.At(-5, -12, """
            .rTTrrtTr.
            rWWRrrwWrq
            rrWWRwWrrq
            rRrWWWrrrq
            rRrwWWwrrq
            rWWWrrWWwq
            kkkkkkkkkk
            rRRrrrrrrq
            qrRrqqrrqq
            """),
    ];

    /// <summary>
    /// Has ten rows instead of nine, so the hem reaches down to -3, one row lower than the other
    /// clothes here.
    /// </summary>
    public static Piece[] Robe(Look l) =>
    [
        l.At(-6, -12, """
            ..rRTtTTrr..
            .rRRrTtrrrq.
            .rRRRrrrrrq.
            .rRRRrrrrrq.
            .ttTTTTtttt.
            .rRRrtTrrrq.
            rRRRrrTrrrqq
            rRRRrrrrrrqq
            rRRrrrrrrrqq
            tTTTTTttttte
            """),
        l.At(-6, -12, """
            ..rRRRrrrr..
            .rRRRRrrrrq.
            .rRRRrrrrrq.
            .rRRRrrrrrq.
            .ttTTTTtttt.
            .rRRrrrrrrq.
            rRRRrqrrrrqq
            rRRRrqrrqrqq
            rRRrrqrrqrqq
            tTTTTTttttte
            """),
    ];

    /// <summary>
    /// The stripes in front are mostly two letters wide. Behind, the B letters show below the knot,
    /// between the edges of the apron.
    /// </summary>
    public static Piece[] StripedApron(Look l) =>
    [
        l.At(-5, -12, """
            .WWTttTWw.
            wrrWTtWrrc
            wrrWWrrWrr
            wrrWWrrWrr
            wttTTttTtt
            WrrWWrrWrr
            WrrWWrrWrr
            WrrWWrrWrr
            wqqwwqqwqq
            """),
        l.At(-5, -12, """
            .rWWWWWrw.
            WWrWWWrwww
            WWWrWrwwwc
            WWWWrwwwwc
            tttTTttttt
            rvbTtTbvrr
            rvTbtbTvrr
            rvbBbbbvrr
            qvbBvbbvqq
            """),
    ];

    /// <summary>
    /// The W strips slant in front, moving left from row to row and starting again at the right
    /// edge; behind they lie level.
    /// </summary>
    public static Piece[] Bandages(Look l) =>
    [
        l.At(-5, -12, """
            .rRRWWrrr.
            rRWWwrrRrq
            WWwrrRRrWW
            rrRRRWWWww
            rRRWWWwrrq
            WWWwwrrrrr
            rRRrrrWWWw
            rRrWWWwwrq
            WWWwrrqrrq
            """),
        l.At(-5, -12, """
            .rRRRrrrr.
            rRWWWWWWrq
            WWwrrRRwWW
            rrRRRrrrrr
            rWWWWWWWwq
            rRRRrrrrrq
            rWWWWWWWwq
            rRRrrrrrrq
            rRrrqrqrrq
            """),
    ];
}
