/*
 * Puts faces on toys in two ways. Look sticks small flat pictures of eyes and mouth on the toy's
 * front, chosen by mood, size and lids; Eyeballs models solid eyes with lids and bags and sticks
 * on only the mouth. The picture tables are ordered by the number of the mood, so their order and
 * that of the moods have to agree. Pictures are drawn for a toy that looks left and are flipped
 * for the right.
 */
namespace painter.dozers;

/// <summary>The lids of a Dozer show how it slept: hardly, badly, not at all since the last coffee, with one eye.</summary>
enum Lids { Flat, Tired, Wired, Uneven }

/// <summary>Sleepy faces: small hand-made pictures that are stuck on a toy. Orange in them stands for the toy's own colour.</summary>
static class Face
{
    /// <summary>
    /// Put replaces the inks d, l, m and n by the toy's own ramp, so no orange in these pictures
    /// stays orange.
    /// </summary>
    const string Key = "k:ink0 w:cloud5 v:cloud3 d:orange0 l:orange1 m:orange2 n:orange3 p:pink2 q:red1";

    // near eye, far eye of a toy that looks to the lower left, then its mouth; for each mood in turn
    static readonly Canvas[] Small = PixelMap.Set(Key, """
        ddddd
        wkkww
        wkkwv
        .lll.

        dddd
        wkkw
        wkkv
        .ll.

        kkk

        .....
        mmmmm
        ddddd
        .lll.

        ....
        mmmm
        dddd
        .ll.

        kkk

        .....
        dd.dd
        ..d..
        .....

        ....
        d.dd
        .d..
        ....

        .kkk.
        kqqqk
        kqqqk
        kpppk
        .kkk.

        ...dd
        dddww
        wkkwv
        .wwv.

        d...
        wddd
        wkkw
        .wv.

        .kkk
        k...
        """);

    /// <summary>
    /// The order is that of Small: the mood's number times 3 is the near eye, then come the far eye
    /// and the mouth. A new mood needs three pictures in both tables and one in HugeMouths. Small
    /// and Large must stay above Other, because static fields are filled in the order of the text
    /// and the Uneven entry reads both.
    /// </summary>
    static readonly Canvas[] Large = PixelMap.Set(Key, """
        .ddddddd.
        dmmmmmmmd
        ddddddddd
        dwkkkwwwd
        dwkkkwwvd
        .wwkwwvv.
        .lwwvvvl.
        ..lllll..

        .ddddd.
        dmmmmmd
        ddddddd
        dkkkwwd
        dkkkwvd
        .wkwvv.
        .lwvvl.
        ..lll..

        .kk..kk
        k..kk..

        .ddddddd.
        dmmmmmmmd
        dmmmmmmmd
        dmmmmmmmd
        ddddddddd
        .wkkwwvv.
        .lwwvvvl.
        ..lllll..

        .ddddd.
        dmmmmmd
        dmmmmmd
        dmmmmmd
        ddddddd
        .kkwvv.
        .lwvvl.
        ..lll..

        .kk..kk
        k..kk..

        .........
        dd.....dd
        .ddd.ddd.
        ...ddd...
        .l.....l.
        ..lllll..

        .......
        dd...dd
        .dd.dd.
        ..ddd..
        .l...l.
        ..lll..

        ..kkkkk..
        .kqqqqqk.
        kqqqqqqqk
        kqqqqqqqk
        kqpppppqk
        .kpppppk.
        ..kkkkk..

        .......dd
        ....dddmd
        .dddmmmmd
        dmmmmdddd
        dddkkkwwd
        dwwkkkwvd
        .wwwkwvv.
        ..lllll..

        dd.....
        dmdd...
        dmmmdd.
        ddddmmd
        dwkkddd
        .wkkkv.
        .wwkvv.
        ..lll..

        .kkkkk.
        kwkwkwk
        .kkkkk.
        """);

    // the eyes of a sleepy Dozer whose lids aren't flat: near and far eye, small, then large
    static readonly Dictionary<Lids, Canvas[]> Other = new()
    {
        [Lids.Tired] = PixelMap.Set(Key, """
            ddd..
            wkkdd
            wkkwv
            .lll.

            .ddd
            dkkw
            wkkv
            .ll.

            dddd.....
            dmmmddd..
            ddmmmmmd.
            dwdddmmmd
            dwkkkdddd
            .wkkkwwv.
            .lwkwvvl.
            ..lllll..

            ...dddd
            .ddmmmd
            dmmmmdd
            dmmddwd
            dddkkwd
            .wkkkv.
            .lwkvl.
            ..lll..
            """),
        [Lids.Wired] = PixelMap.Set(Key, """
            .ddd.
            dwwwd
            wkwww
            wkwwv
            .lll.

            .dd.
            dwwd
            wkww
            wkwv
            .ll.

            ..ddddd..
            .dmmmmmd.
            dwwwwwwwd
            dwwkkwwwd
            dwwkkwwvd
            .dwwwwvd.
            .ldddddl.
            ..lllll..

            .ddddd.
            dmmmmmd
            dwwwwwd
            dwkkwwd
            dwkkwvd
            .dwwvd.
            .ldddl.
            ..lll..
            """),
        [Lids.Uneven] = [Small[0], Small[4], Large[0], Large[4]],
    };

    /// <summary>
    /// The mood's number is the index, so the first two moods need an entry each although their
    /// mouths are alike.
    /// </summary>
    static readonly Canvas[] HugeMouths = PixelMap.Set(Key, """
        ..kkk.....kkk..
        .kkkkkk.kkkkkk.
        kk...kkkkk...kk

        ..kkk.....kkk..
        .kkkkkk.kkkkkk.
        kk...kkkkk...kk

        .....kkkkkkk.....
        ...kkqqqqqqqkk...
        ..kqqqqqqqqqqqk..
        .kqqqqqqqqqqqqqk.
        .kqqqqqqqqqqqqqk.
        kqqqqqqqqqqqqqqqk
        kqqqqqqqqqqqqqqqk
        kqqqqpppppppqqqqk
        .kqqpppppppppqqk.
        .kqpppppppppppqk.
        ..kkpppppppppkk..
        ....kkkkkkkkk....

        .kkkkkkkkkkkkk.
        kwwvkwwvkwwvkwk
        kwwvkwwvkwwvkwk
        kwwvkwwvkwwvkwk
        .kkkkkkkkkkkkk.
        """);

    /// <summary>Eyes at the given height and distance from the middle, a mouth below; all where the toy's front is.</summary>
    public static Toy Look(this Toy t, Ramp own, Pose pose, double apart, double y, double mouth = 4, int size = 0, Lids lids = Lids.Flat)
    {
        // The range makes a new array, so what follows doesn't touch the shared table.
        var set = (size == 0 ? Small : Large)[((int)pose.Mood * 3)..];
        // Other holds only eyes: size 0 takes entries 0 and 1, size 1 takes 2 and 3, and the mouth
        // stays that of the mood. Size can't go above 1 here, and a new kind of lids needs an
        // entry in Other or the lookup throws.
        if (pose.Mood == Mood.Sleepy && lids != Lids.Flat) set = [.. Other[lids][(size * 2)..(size * 2 + 2)], set[2]];
        foreach (int side in (int[])[1, -1]) t.Put(set[0], set[1], own, apart * side, y, side);
        // A mouth of 0 or less means none. Near and far are the same picture, so the side doesn't
        // matter.
        return mouth <= 0 ? t : t.Put(set[2], set[2], own, 0, y - mouth, 0);
    }

    static Toy Put(this Toy t, Canvas near, Canvas far, Ramp own, double x, double y, int side) =>
        t.Stick(t.Front(x, y), new(0, 0, 1), left =>
        {
            // When the toy looks left, the eye on side 1 is the near one; when it looks right, the
            // one on side -1. The copy keeps Swap from recolouring the shared picture for the next
            // toy.
            var a = (side > 0 == left ? near : far).Copy().Swap(Hue.Orange, own);
            return left ? a : a.Flip();
        });

    /// <summary>Eyes of landlords: real balls with lids and bags.</summary>
    public static Toy Eyeballs(this Toy t, Ramp own, Pose pose, double apart, double y, double r, double mouth)
    {
        // lid is the height of the upper lid's edge as a part of r, from the eye's centre: with r
        // = 10 it is 1.2 above when sleepy and 6.2 below in a yawn, which all but closes the eye.
        // Only the last case slants the edge.
        var (lid, slant) = pose.Mood switch { Mood.Sleepy => (.12, 0.0), Mood.Nod => (-.28, 0), Mood.Yawn => (-.62, 0), _ => (.3, .45) };
        foreach (int side in (int[])[1, -1])
        {
            var p = t.Front(apart * side, y);
            var stand = t.Here;
            // The eye's parts are built round 0, 0, 0, so the toy's origin moves to the eye, set
            // slightly into the surface. It has to be put back at the end of the loop, or the next
            // eye and later parts would start from here.
            t.Here = stand.Move(p.X, p.Y, p.Z - r * .2);
            t.Add(Shape.Egg(0, 0, 0, r, r, r * .62), q =>
            {
                // The pupil sits below the centre and a little towards the nose, mirrored by side.
                // Its highlight isn't mirrored: it is on the same side in both eyes, as from one
                // light.
                double dx = q.X + r * .12 * side, dy = q.Y + r * .22;
                return dx * dx + dy * dy < r * r * .2 ? (q.X + r * .28) * (q.X + r * .28) + q.Y * q.Y < r * r * .022 ? Hue.Cloud[5] : Hue.Ink[0] : Hue.Cloud[4];
            }, gloss: -1);
            // The cut keeps what lies above the edge, and the colour test measures from the same
            // slanted line, so the dark band follows the edge: 1.4 wide, or 2.6 in a yawn.
            t.Add(Shape.Egg(0, 0, -.2, r * 1.12, r * 1.12, r * .74).Clip(new(slant * side, -1, 0), new(0, r * lid, 0)),
                q => own[q.Y - slant * side * q.X < r * lid + (pose.Mood == Mood.Yawn ? 2.6 : 1.4) && q.Z > 0 ? 0 : 3]);     // ends in dark lashes
            t.Add(Shape.Egg(0, -r * .1, -.4, r * 1.14, r * 1.12, r * .68).Clip(new(0, 1, 0), new(0, -r * .62, 0)), own, 2);
            t.Here = stand;
        }
        if (mouth <= 0) return t;
        // These mouths are stuck on as they are, without the swap to the toy's ramp that Put does.
        var m = HugeMouths[(int)pose.Mood];
        return t.Stick(t.Front(0, y - mouth), new(0, 0, 1), left => left ? m : m.Flip());
    }
}
