/*
 * Adds further outfits to the same class, in the same form: a Look goes in for the colours, and a
 * new array comes out with the front first and the back second. The methods share no state and
 * don't call one another. Their drawings are 10, 12 or 14 letters wide and start at -5, -6 or -7,
 * half their width, so that the middle stays on 0; one that is widened has to be moved as well.
 * The closet starts a row higher than the rest, at -13, and with eleven rows ends at -3, as the
 * coat does.
 */
namespace painter.people;

// More clothes, beside those in Bodies.cs. Coats end three rows above the ground.
static partial class Bodies
{
    /// <summary>
    /// Ten rows from -12 reach down to -3. The first row is 8 letters wide, the next six are 10 and
    /// the last three 12, so the coat flares towards the hem. In front the two Y buttons stand in
    /// the same column, in the fifth and seventh rows. The q slit in the middle opens in the ninth
    /// row in front but in the seventh behind. Both sides end in the same row, which keeps the hem
    /// level when the figure turns.
    /// </summary>
    public static Piece[] Coat(Look l) =>
    [
        l.At(-6, -12, """
            ..rRRWWwrr..
            .rRRRWtwRrq.
            .rRRRWtwrrq.
            .rRRrWtwrrq.
            .rRRRrwYrrq.
            .rRRRrrrrrq.
            .rRRRrrYrrq.
            rRRRrrrrrrqq
            rRRRrqqrrrqq
            qrRrqqqqrqqq
            """),
        l.At(-6, -12, """
            ..rRRRrrrr..
            .rRRRRrrrrq.
            .rRRRRrrrrq.
            .rRRRrrrrrq.
            .qqqqYYqqqq.
            .rRRRrrrrrq.
            .rRRrqqrrrq.
            rRRRrqqrrrqq
            rRRRrqqrrrqq
            qrRrqqqqrqqq
            """),
    ];

    /// <summary>
    /// The tunic fills eight rows, and the ninth, in B letters, shows what is worn below it. The
    /// eighth row mixes q into the cloth to give an uneven hem. Below the belt the front and back
    /// are the same and have to be changed together; above it the front has a collar and the back
    /// two slanting t letters. The belt is in the fifth row on both sides, with its Y buckle in
    /// front alone.
    /// </summary>
    public static Piece[] Tunic(Look l) =>
    [
        l.At(-5, -12, """
            .rRtTTtrr.
            rRRrtTrrrq
            rRRRrrrrrq
            rRRRrrrrrq
            eeeeYYeeee
            rRRRrrrrrq
            rRRrrrrrqq
            rqRrqrrqrq
            vbBbbbbbvv
            """),
        l.At(-5, -12, """
            .rRRRrrrr.
            rRRRRrrrrq
            rRRRtrrrrq
            rRRRrtrrrq
            eeeeeeeeee
            rRRRrrrrrq
            rRRrrrrrqq
            rqRrqrrqrq
            vbBbbbbbvv
            """),
    ];

    /// <summary>
    /// The plate takes the first five rows and the sixth passes over to cloth, with r and q at its
    /// edges. The second and third rows use all 12 columns for the shoulders, and the rest leave a
    /// dot at either side. Front and back differ in two rows: the third, which has the W glint in
    /// front, and the seventh, which has the Y buckle. The other seven are alike, so a change of
    /// shape belongs in both drawings.
    /// </summary>
    public static Piece[] Armour(Look l) =>
    [
        l.At(-6, -12, """
            .xXXxXXxxxz.
            xXXXXXxxxxxz
            xXzXWXXxxzzz
            .xXXXXxxxxz.
            .zXXXxxxxzz.
            .rRzzzzzzrq.
            .rRRRYYrrrq.
            .rRRRrrrrrq.
            .qrRrqqrrqq.
            """),
        l.At(-6, -12, """
            .xXXxXXxxxz.
            xXXXXXxxxxxz
            xXzXXXxxxzzz
            .xXXXXxxxxz.
            .zXXXxxxxzz.
            .rRzzzzzzrq.
            .rRRRrrrrrq.
            .rRRRrrrrrq.
            .qrRrqqrrqq.
            """),
    ];

    /// <summary>An open waistcoat over a striped shirt.</summary>
    public static Piece[] Waistcoat(Look l) =>
    [
        l.At(-5, -12, """
            .tWWWWWwt.
            tTrrrrrqte
            tTWWWWWwte
            tTrrrrrqte
            tTWWWWWwte
            eennYYnnee
            vbBBbbbbvv
            vbBBbbbbvv
            vbBbvvbbvv
            """),
        l.At(-5, -12, """
            .tTTTtttt.
            tTTTTtttte
            tTTTTtttte
            tTTTtttttte
            tTTTtttttte
            eeeeeeeeee
            vbBBbbbbvv
            vbBBbbbbvv
            vbBbvvbbvv
            """.Replace("ttttte\n", "tttte\n")),
    ];

    /// <summary>Fleece round the neck, a belt, bare arms.</summary>
    public static Piece[] Fur(Look l) =>
    [
        l.At(-6, -12, """
            .wWWwWwWwwc.
            wWWWwWwwWwcc
            .cRRrwwrrcc.
            .rRRRrrrrrq.
            .rRRRrrrrrq.
            .eeeeYYeeee.
            .rRRrrrrrrq.
            .rRrqrrqrrq.
            .vbBvbbvbbv.
            """),
        l.At(-6, -12, """
            .wWWwWwWwwc.
            wWWWwWwwWwcc
            .wWWwWwwwcc.
            .rcwwcwwcrq.
            .rRRRrrrrrq.
            .eeeeeeeeee.
            .rRRrrrrrrq.
            .rRrqrrqrrq.
            .vbBvbbvbbv.
            """),
    ];

    /// <summary>Two doors and two knobs.</summary>
    public static Piece[] Closet(Look l) =>
    [
        l.At(-7, -13, """
            .tTTTTTTTTTTe.
            tTTTTTTtttttte
            tTeeeeTteeeete
            tTeTTtTteTttte
            tTeTTtTteTttte
            tTeTTtYYeTttte
            tTeTttTteTttte
            tTeeeeTteeeete
            tTTTTTTtttttte
            eeeeeeeeeeeeee
            .tt........te.
            """),
        l.At(-7, -13, """
            .tTTTTTTTTTTe.
            tTTTTTTTttttte
            tTTTTTTTttttte
            tTeeeeeeeeeete
            tTTTTTTtttttte
            tTTTTTTtttttte
            tTeeeeeeeeeete
            tTTTTTTtttttte
            tTTTTTTtttttte
            eeeeeeeeeeeeee
            .tt........te.
            """),
    ];

    /// <summary>Crossed over the chest, held by a sash.</summary>
    public static Piece[] Wrap(Look l) =>
    [
        l.At(-5, -12, """
            .rRWrrWrr.
            rRRRWWrrrq
            rRRRrWrrrq
            rRRrrrWrrq
            bBBBBBbbbv
            vbbbbbbvvv
            rRRRrrrrrq
            rRRrrqrrrq
            qRrrqqrrqq
            """),
        l.At(-5, -12, """
            .rRWWWWrr.
            rRRRRrrrrq
            rRRRRrrrrq
            rRRRrrrrrq
            bBBBBBbbbv
            vbbBBbbvvv
            rRRBbrrrrq
            rRRrbqrrrq
            qRrrqqrrqq
            """),
    ];

    /// <summary>Half one colour, half the other, with a ruff.</summary>
    public static Piece[] Motley(Look l) =>
    [
        l.At(-5, -12, """
            WWwWWwWwwc
            .RRRrbBbb.
            rRYRrbBYbv
            rRRRrbbbbv
            YyyYyYyyYu
            bBBbbrRrrq
            bBYbbrRYrq
            bBbbbrrrrq
            vbbvvqrrqq
            """),
        l.At(-5, -12, """
            WWwWWwWwwc
            .BBbbrRrr.
            bBBbbrRrrq
            bBBbbrRrrq
            YyyYyYyyYu
            rRRrrbBbbv
            rRRrrbBbbv
            rRrrrbbbbv
            qrrqqvbbvv
            """),
    ];

    /// <summary>A white smock that tells what was painted today.</summary>
    public static Piece[] Smock(Look l) =>
    [
        l.At(-5, -12, """
            .WWrRRrWw.
            WWWWrRwwwc
            WrWWWwwYwc
            WWWWWwwwwc
            WWbBWwwwwc
            WWbWWwwRwc
            wWWWwYwwwc
            wWWwwwwwcc
            vbBbvvbbvv
            """),
        l.At(-5, -12, """
            .WWWWWwww.
            WWWWWwwwwc
            WWWWwwwwwc
            kkkWWWwkkk
            WWWkkkwwwc
            WWWWwwwwwc
            wWWWwBwwwc
            wWWwwwwwcc
            vbBbvvbbvv
            """),
    ];

    /// <summary>A costume: a present that's wrapped up with a ribbon.</summary>
    public static Piece[] Present(Look l) =>
    [
        l.At(-6, -12, """
            ..rRRYyrrr..
            .rRRRYyrrrq.
            .rRRRYyrrrq.
            .YYYYYyyyyu.
            .uuuuuuuuuu.
            .rRRRYyrrrq.
            .rRRRYyrrrq.
            rRRRrYyrrrqq
            WWWWWWwwwwwc
            """),
        l.At(-6, -12, """
            ..rRRYyrrr..
            .rRRRYyrrrq.
            .rRRRYyrrrq.
            .YYYYYyyyyu.
            .uuuuuuuuuu.
            .rRRRYyrrrq.
            .rRRRYyrrrq.
            rRRRrYyrrrqq
            WWWWWWwwwwwc
            """),
    ];
}
