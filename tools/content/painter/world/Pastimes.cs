/*
 * Builds the models of a town's amusements; a public method takes no arguments and returns a Model
 * for its caller to draw. It starts from a fresh model, Yard or a two-by-two one, and chains
 * Round, Box and Loft calls, which add pieces to it. Colour comes from skins, functions from a
 * surface position (s, t) to an Ink, made by Flat, Gores or local lambdas. Pieces meet only
 * because their numbers agree: in a stack, the y of a Round is usually the y plus the height of
 * the one below, and its lower radius is the upper radius of that one. No state is kept between
 * calls.
 */
namespace painter.world;

/// <summary>What a large town does with its afternoons, and what it looks at in the evening.</summary>
static class Pastimes
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// Makes a new one-cell model at each call, so the pieces chained onto it never end up in
    /// another building. The middle of such a plot is 12, 12, against 24, 24 on the two-by-two
    /// ones.
    /// </summary>
    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>Cloth of a round roof, in eight pieces of two colours. The radius is that of its lower edge.</summary>
    static Skin Gores(double radius)
    {
        // Length of one side of a regular octagon with this radius, so the skin only fits a Round
        // with corners: 8. Radius 11 gives 8.42.
        double wide = 2 * radius * Math.Sin(Math.PI / 8);
        // Taking off .5 puts the colour changes on the octagon's corners if s is 0 in the middle
        // of a face. With radius 11, s from 0 to 3 is cream, 4 to 12 red, and 13 begins the next
        // cream piece. Wrap is used since s can be negative, and as eight is even, no two pieces
        // of one colour meet behind.
        return (s, _) => Noise.Wrap((int)Math.Floor((s + .5) / wide - .5), 2) == 0 ? Hue.Red[3] : Hue.Cream[4];
    }

    /// <summary>Little clouds from something that boils.</summary>
    static Model Steam(this Model m, params (double X, double Y, double Z, double Size)[] puffs)
    {
        // The flag is not set back, so the whole model leaves here with it off. The callers add
        // steam as their last step.
        m.Shadows = false;
        // A puff is two rings that share their widest edge at y + .7 r, the lower opening from .6
        // r to r and the upper closing to .5 r. Size 2.2 at y 28 thus is widest at 29.54 and ends
        // at 31.08. The given y is its underside, not its middle.
        foreach (var (x, y, z, r) in puffs)
            m.Round(x, y, z, r * .6, r * .7, r, Flat(Hue.Cloud, 4), corners: 8)
                .Round(x, y + r * .7, z, r, r * .7, r * .5, Flat(Hue.Cloud, 5), Flat(Hue.Cloud, 5), corners: 8);
        return m;
    }

    /// <summary>A dummy to fence with, under an umbrella.</summary>
    public static Model DuellingUmbrella()
    {
        var jacket = PixelMap.Read("r:red3 R:red4 k:ink1", """
            .rrr.
            rRRRr
            rRkRr
            rRRRr
            .rrr.
            """);
        // Every fifth column is a seam one step darker, broken at each third row so that it looks
        // stitched.
        Skin sack = (s, t) => Hue.Cream[Noise.Wrap(s, 5) == 0 && t % 3 != 0 ? 3 : 4];
        // The dummy stands on its pole in a stack from 7 over 10 and 19 to 21; if one height
        // changes, all pieces above it must move. The pole runs from 2 to 34 and so ends inside
        // the roof, which spans 27 to 36.
        var m = Yard().Round(12, 0, 12, 6.4, 2.4, 5.6, Skins.Stones(Hue.Stone, 5, 3), Flat(Hue.Stone, 4), corners: 10)
            .Round(12, 2, 12, 1.4, 32, 1.2, Flat(Hue.Wood), corners: 8)
            .Round(12, 7, 12, 4, 3, 5, sack, corners: 12).Round(12, 10, 12, 5, 9, 4.6, sack.With(jacket, -2, 2), corners: 12)
            .Round(12, 19, 12, 4.6, 2, 2, sack, Flat(Hue.Cream, 4), corners: 12)
            .Box(2.4, 15.4, 11, 19.2, 1.8, 1.8, Flat(Hue.Wood, 4), Flat(Hue.Wood, 5));
        // two folded umbrellas: one to strike with, one to say sorry
        foreach (var (x, cloth) in ((double, Ramp)[])[(2, Hue.Blue), (20.4, Hue.Leaf)])
            m.Round(x + .8, 12.6, 12, 1, 2.4, 1, Flat(Hue.Wood, 4), corners: 6)
                .Loft(new(x - .4, 10.8, 2.4, 2.4), 16, new(x, 17, 1.4, 1.4), 25, Flat(cloth), Flat(cloth, 4))
                .Loft(new(x + .2, 17.2, 1, 1), 25, new(x + .3, 18.8, .6, .6), 28, Flat(Hue.Stone, 5));
        // Each ring passes its own lower radius to Gores, because the faces narrow towards the
        // top: 8.42, 7.35 and 4.13 wide. With one radius for all three, the colours would drift
        // away from the corners.
        return m.Round(12, 27, 12, 11, 3, 9.6, Gores(11), corners: 8).Round(12, 30, 12, 9.6, 4, 5.4, Gores(9.6), corners: 8)
            .Round(12, 34, 12, 5.4, 2, 1, Gores(5.4), corners: 8).Round(12, 36, 12, .9, 3, .3, Flat(Hue.Yellow, 4), corners: 6);
    }

    /// <summary>A sock without its partner, in which beans grow now.</summary>
    public static Model BeanSock()
    {
        // Three rows of red and three of cream take turns, with each third column a step darker as
        // a rib: t 0 to 2 is red, 3 to 5 cream, 6 red again.
        Skin knit = (s, t) => Noise.Wrap(t, 6) < 3 ? Hue.Red[Noise.Wrap(s, 3) == 0 ? 2 : 3] : Hue.Cream[Noise.Wrap(s, 3) == 0 ? 4 : 5],
            heel = (s, _) => Hue.Yellow[Noise.Wrap(s, 3) == 0 ? 3 : 4], cuff = (s, _) => Hue.Cloud[Noise.Wrap(s, 2) == 0 ? 3 : 5], leaf = Flat(Hue.Leaf, 4);
        var patch = PixelMap.Read("b:blue3 B:blue4 k:ink1", """
            kbkbk
            bBBBb
            kBBBk
            bBBBb
            kbkbk
            """);
        // Heel and toe are two round stacks at z 7.6 and 16.6, and the box between them, z 8 to
        // 15, closes the foot. The leg starts at 7, where the heel ends, and the cuff sits on it
        // from 22 to 27.
        var m = Yard().Round(12, 0, 7.6, 5, 4, 6.2, heel, corners: 14).Round(12, 4, 7.6, 6.2, 3, 5.6, heel, corners: 14)
            .Box(6.6, 0, 8, 10.8, 7, 7, Flat(Hue.Red), right: (s, _) => s > 3 ? Hue.Red[3] : Hue.Cream[5])
            .Round(12, 0, 16.6, 5, 3, 5.8, heel, corners: 14).Round(12, 3, 16.6, 5.8, 3, 4.6, heel, corners: 14)
            .Round(12, 6, 16.6, 4.6, 1.6, 2, heel, Flat(Hue.Yellow, 4), corners: 14)
            .Round(12, 7, 7.8, 5.4, 15, 6, knit.With(patch, 5, 5), corners: 16).Round(12, 22, 7.8, 6.8, 5, 7, cuff, Flat(Hue.Earth, 2), corners: 16);
        // beans grow out of the sock: it's warm in there, and they are early
        double x = 12, z = 8, y = 25;
        // x, z and y carry the end of the last piece of stalk into the next turn, so the order of
        // the points is the path of the plant. It starts at 25, hidden in the cuff, and climbs 4 a
        // turn to 41.
        foreach (var (toX, toZ) in ((double, double)[])[(14, 9), (11, 10), (10, 7), (13, 7)])
        {
            m.Loft(new(x - .7, z - .7, 1.5, 1.5), y, new(toX - .7, toZ - .7, 1.5, 1.5), y + 4, Flat(Hue.Leaf, 3));
            (x, z, y) = (toX, toZ, y + 4);
            // The leaf goes to the side the stalk has just bent to, right for 14 and 13, left for
            // 11 and 10. The pod hangs on the other side, 2.1 away, from y - 5 to y - 1.
            double side = toX > 11.5 ? 3 : -3;
            m.Round(x + side, y - 1, z + 1, 1, 1.2, 2.6, leaf, corners: 7).Round(x + side, y + .2, z + 1, 2.6, 1, .8, leaf, Flat(Hue.Leaf, 5), corners: 7)
                .Round(x - side * .7, y - 5, z + 2, .5, 4, .8, Flat(Hue.Leaf, 5), corners: 6);
        }
        // The flower uses what the loop left behind, 13, 41, 7, so it must come after it and
        // follows when points are added.
        return m.Round(x, y, z, 1, 1.2, 2, Flat(Hue.Pink, 4), corners: 7).Round(x, y + 1.2, z, 2, 1, .8, Flat(Hue.Pink, 5), Flat(Hue.Pink, 5), corners: 7);
    }

    /// <summary>The next coach is three hundred years late. People like it here.</summary>
    public static Model CoachStop()
    {
        // Each row up moves the light stripe by two columns, which winds it round the shell: in
        // column 0, rows 0 and 3 are light, 1, 2 and 4 dark.
        Skin post = Flat(Hue.Teal), snail = Flat(Hue.Cream, 4), shell = (s, t) => Hue.Purple[Noise.Wrap(s + t * 2, 5) < 2 ? 5 : 4];
        // The platform is 1.4 high, which is why the posts start at that y. They end at 31, within
        // the roof's lower slab from 30.4 to 31.6, so no gap shows.
        var m = Yard().Box(1.4, 0, 1.4, 21.2, 1.4, 21.2, Skins.Stones(Hue.Stone, 6, 3), Skins.Boards(Hue.Straw, 5));
        // The stop is open on all sides, and no post stands in front of those who look out for the coach.
        foreach (var (x, z) in ((double, double)[])[(11.2, 1.8), (11.2, 20.6), (1.8, 11.2), (20.6, 11.2)])
            m.Box(x, 1.4, z, 1.6, 29.6, 1.6, post, Flat(Hue.Teal, 4)).Box(x - .6, 1.4, z - .6, 2.8, 2.4, 2.8, Flat(Hue.Teal, 2), Flat(Hue.Teal, 4));
        // The bench's legs start at 1, a little inside the platform, and carry the seat at 5.4.
        // The roof's slope begins on its slab at 31.6 and ends at 36; the snail's foot starts at
        // 35.6, sunk into it.
        m.Box(4.6, 5.4, 8.6, 14.8, 1.6, 6.8, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Box(5.6, 1, 9.4, 1.6, 4.4, 5.2, Flat(Hue.Wood, 2))
            .Box(16.8, 1, 9.4, 1.6, 4.4, 5.2, Flat(Hue.Wood, 2))
            // a suitcase, whose owner only went to fetch a scarf
            .Box(4.4, 1.4, 16.6, 6, 4.4, 3, (s, t) => s is 1 or 4 ? Hue.Yellow[3] : Hue.Red[t == 3 ? 2 : 3], Flat(Hue.Red, 4))
            .Loft(new(1, 1, 22, 22), 30.4, new(1, 1, 22, 22), 31.6, Flat(Hue.Cream, 4), Flat(Hue.Cream, 4))
            .Loft(new(1, 1, 22, 22), 31.6, new(6, 7.6, 12, 8.8), 36, Skins.Tiles(Hue.Orange, 5, 3), Flat(Hue.Orange, 4));
        // the coach is a snail, and sits on the roof
        return m.Box(5, 35.6, 10.2, 14, 1.8, 3.6, snail, Flat(Hue.Cream, 5))
            .Round(18, 37, 12, 2.3, 2.6, 1.9, snail.With(PixelMap.Read("k:ink1", "kk"), 0, 1), Flat(Hue.Cream, 5), corners: 8)
            .Round(10.6, 37, 12, 3.4, 1.6, 4.4, shell, corners: 14).Round(10.6, 38.6, 12, 4.4, 2.6, 3.8, shell, corners: 14)
            .Round(10.6, 41.2, 12, 3.8, 1.8, 1.4, shell, Flat(Hue.Purple, 5), corners: 14);
    }

    /// <summary>A sheep that has been thinking about its next move since Tuesday.</summary>
    public static Model SheepChess()
    {
        // Plus binds tighter than the shift, so this is (s + 60) >> 1: columns go in pairs, and
        // sums stay above zero for s from -60 up. Columns -4 and -3 both give 28 and share a tuft.
        Skin wool = (s, t) => Hue.Cloud[Noise.At(s + 60 >> 1, t >> 1, 3) > .7 ? 4 : 5], dark = Flat(Hue.Ink, 2), skin = Flat(Hue.Stone, 4);
        var face = PixelMap.Read("k:ink0 p:pink4", """
            .k...k.
            .k...k.
            p.....p
            ..k.k..
            ...k...
            """);
        var m = Yard().Box(1.6, 0, 1.6, 20.8, 1, 20.8, Flat(Hue.Red), (s, t) => s is 1 or 18 || t is 1 or 18 ? Hue.Yellow[4] : Hue.Red[3]);
        // The body is stacked from 1 over 5 and 12 to 16. The head starts at 14.6, inside the
        // body's top, so that it needs no neck.
        m.Round(12, 1, 5.8, 4, 4, 5.4, wool, corners: 14).Round(12, 5, 5.8, 5.4, 7, 5.4, wool, corners: 14)
            .Round(12, 12, 5.8, 5.4, 4, 3, wool, wool, corners: 14)
            .Box(8.4, 14.6, 6, 7.2, 8, 5, skin.With(face, 0, 2), skin, right: skin, back: wool).Round(12, 21.6, 7.4, 4.4, 2.4, 4.6, wool, corners: 10)
            .Round(12, 24, 7.4, 4.6, 1.6, 2, wool, wool, corners: 10).Box(5, 18.6, 7.4, 3.4, 1.8, 2.4, skin).Box(15.6, 18.6, 7.4, 3.4, 1.8, 2.4, skin);
        // The foot reaches y 6 and the board is 1.8 thick, so its top is 7.8, the height the
        // pieces stand on. Squares are three pixels wide: s 0 to 2 with t 0 to 2 is cream, s 3
        // beside it wood.
        m.Round(12, 1, 17, 3.4, 1.4, 1.6, dark, corners: 10).Round(12, 2.4, 17, 1.6, 3.6, 1.6, dark, corners: 8)
            .Box(4, 6, 12, 16, 1.8, 10, Flat(Hue.Wood, 2), (s, t) => (s / 3 + t / 3) % 2 == 0 ? Hue.Cream[5] : Hue.Wood[2]);
        // Here high is not the full height: the body takes .6 of it and a head of 1.6 follows. So
        // 3 makes a piece of 3.4 and 4.4 one of 4.24.
        foreach (var (x, z, high, hue) in ((double, double, double, Ramp)[])[(6, 13.6, 3, Hue.Teal), (14, 13.6, 4.4, Hue.Teal),
            (6, 19.6, 4.4, Hue.Red), (18, 16.6, 3, Hue.Red)])
            m.Round(x, 7.8, z, 1.4, high * .6, .8, Flat(hue), corners: 8).Round(x, 7.8 + high * .6, z, 1.1, 1.6, .8, Flat(hue, 4), Flat(hue, 5), corners: 8);
        return m;
    }

    /// <summary>A teapot with enough for everybody who wants a cup.</summary>
    public static Model BigTeapot()
    {
        var flower = PixelMap.Read("p:pink3 y:yellow4 l:leaf3", """
            .p.p.
            ppypp
            .p.p.
            ..l..
            l.l.l
            .lll.
            """);
        // The lowest row is a plain dark edge; above it each third column is lighter.
        Skin china = Flat(Hue.Cloud, 5), blue = Flat(Hue.Blue), band = (s, t) => t == 0 ? Hue.Blue[3] : Hue.Blue[Noise.Wrap(s, 3) == 0 ? 5 : 4];
        // The pot stands at 10, 11 rather than in the middle, which leaves room for spout and cup.
        // Pot and cup both start at 1.4, the height of the stone plate. The belly widens from 5 to
        // 8 between 3 and 7, stays so to 14 and narrows again to 5 at 18.
        var m = Yard().Round(12, 0, 12, 11, 1.4, 11, Skins.Stones(Hue.Stone, 5, 3), Skins.Stones(Hue.Stone, 6, 6), corners: 14)
            .Round(10, 1.4, 11, 5, 1.6, 5, band, corners: 14)
            .Round(10, 3, 11, 5, 4, 8, china, corners: 16).Round(10, 7, 11, 8, 7, 8, china.Row(flower, -13, 1, 13, 5), corners: 16)
            .Round(10, 14, 11, 8, 4, 5, china, corners: 16).Round(10, 18, 11, 5.4, 1.6, 5.4, band, corners: 14)
            .Round(10, 19.6, 11, 5, 3, 2, Flat(Hue.Blue, 4), corners: 14).Round(10, 22.6, 11, 1, 1, 1.6, Flat(Hue.Yellow), corners: 8)
            .Round(10, 23.6, 11, 1.6, 1.6, .8, Flat(Hue.Yellow, 4), Flat(Hue.Yellow, 5), corners: 8);
        // the spout, and a cup of tea
        m.Loft(new(15.6, 9.4, 3.4, 3.2), 7, new(18.6, 9.8, 2.4, 2.4), 14, china)
            .Loft(new(18.6, 9.8, 2.4, 2.4), 14, new(21, 9.8, 2, 2.4), 19, china, Flat(Hue.Wood, 2))
            .Round(17, 1.4, 18, 3, 2, 4.4, Flat(Hue.Pink, 4), corners: 12)
            .Round(17, 3.4, 18, 4.4, 2.6, 4.6, Flat(Hue.Pink, 4), Flat(Hue.Orange), corners: 12);
        // The two bars of the handle end inside the pot, so no gap opens. The upper one is longer,
        // 4 against 3, because the pot is already narrowing there: at y 17 its side has drawn in
        // to about x 4.25, and the bar reaches 5.
        m.Box(1, 7, 10, 2, 8, 2, blue, Flat(Hue.Blue, 4)).Box(1, 15, 10, 4, 2, 2, blue, Flat(Hue.Blue, 4)).Box(1, 6, 10, 3, 2, 2, blue);
        // The puffs stand over the mouth of the spout, whose end lies at x 21 to 23 and y 19; move
        // them along with it.
        return m.Steam((22, 23, 10, 1.6), (20, 28, 9, 2.2), (22, 33, 10, 1.6));
    }

    /// <summary>It knows one piece. The piece is called Tea Is Ready.</summary>
    public static Model KettleOrgan()
    {
        // The mouth of the pipe is dark at rows 8 and 9, in columns -1 to 1. The test on s < 0
        // lights one half and shades the other.
        Skin wood = Skins.Boards(Hue.Red, 5), pipe = (s, t) => t is 8 or 9 && s is > -2 and < 2 ? Hue.Wood[1] : Hue.Yellow[s < 0 ? 4 : 3];
        // On the keyboard, even columns in the first two rows are black keys, but s % 6 == 4
        // leaves each third one out: 0, 2, 6 and 8 are black, 4 and 10 white. This gives the gaps
        // between the groups.
        var m = Yard().Box(2, 0, 3, 20, 12, 11, wood.Above(10, Flat(Hue.Yellow)), Flat(Hue.Wood, 3))
            .Box(2, 0, 14, 20, 7, 5, wood, (s, t) => t > 3 ? Hue.Yellow[4] : s % 2 == 0 && t < 2 && s % 6 != 4 ? Hue.Ink[1] : Hue.Cloud[5])
            .Box(2, 7, 14, 1.6, 2.4, 5, Flat(Hue.Yellow)).Box(20.4, 7, 14, 1.6, 2.4, 5, Flat(Hue.Yellow));
        // Lengths of the pipes, measured from the top of the case at 12, so they end at 26, 32, 36
        // and 30. The collar sits at 10 + high, two below the end.
        double[] high = [14, 20, 24, 18];
        for (int i = 0; i < 4; i++)
            m.Round(4.6 + i * 4.9, 12, 5.4, 1.8, high[i], 1.8, pipe, Flat(Hue.Wood, 1), corners: 10)
                .Round(4.6 + i * 4.9, 10 + high[i], 5.4, 2.3, 1.4, 2.3, Flat(Hue.Yellow, 4), Flat(Hue.Wood, 1), corners: 10);
        // two kettles, which whistle the tune
        foreach (var (x, hue) in ((double, Ramp)[])[(7, Hue.Blue), (16, Hue.Leaf)])
            m.Round(x, 12, 11, 3, 3, 2.9, Flat(hue), corners: 12).Round(x, 15, 11, 2.9, 1.6, 1.2, Flat(hue, 4), Flat(hue, 4), corners: 12)
                .Round(x, 16.6, 11, .8, 1.2, .8, Flat(Hue.Yellow, 4), corners: 6)
                .Loft(new(x + 2, 10.4, 1.4, 1.4), 13, new(x + 4, 10.6, 1, 1), 16.4, Flat(hue, 4));
        // These places are written out by hand after the pipes at 4.6, 14.4 and 19.3, with the
        // first puff of each 2 above its end. A change to the spacing or to high needs one here
        // too.
        return m.Steam((4.6, 28, 5.4, 1.6), (5.4, 32, 5.4, 2.1), (14.4, 38, 5.4, 1.7), (13.6, 42.4, 5.4, 2.3), (19.6, 32, 5.4, 1.7));
    }

    /// <summary>The whole island once more, small and under glass. When somebody sneezes, it snows under the glass.</summary>
    public static Model SnowGlobe()
    {
        // From each side one sees a quarter of the glass, so the same view is painted on it four times, side by side.
        const int r = 19, wide = 30;
        // Rows must be exactly as long as wide, as Seen uses its wrapped column directly to look
        // up the picture. The bottom row is the one at the height of the globe's middle.
        var view = PixelMap.Read("w:cloud5 r:red3 R:red4 c:cream5 y:yellow5 k:wood2 b:blue2 p:pine3 P:pine4", """
            ..............yy..............
            ..............b...............
            .............bbb..............
            .............ccc..............
            .............cyc..............
            .............ccc..............
            ....w.......wwwww.............
            ...wPw.....wRrrrRw.......w....
            ...PPp....wRrRrRrRw.....wPw...
            ..wPPpw..RRrrrrrrrRR....PPp...
            ..PPPpp...cccccccccc...wPPpw..
            .wPPPppw..cycckkccyc...PPPpp..
            .PPPPppp..ccccykcccc..wPPPppw.
            ....k.................PPPPppp.
            """);
        // Colour of a point on the glass. One unit of along is a quarter of the way round, and up
        // is 0 at the globe's widest ring and negative below it.
        Ink Seen(double along, double up)
        {
            // The fraction of along picks the column: 1.5 gives 45, wrapped to 15. A row of the
            // picture covers about 1.4 of up, so up 10 falls in row 7.
            int x = Noise.Wrap((int)Math.Floor(along * wide), wide), y = (int)Math.Floor(up * .72);
            // The edge of the snow swings between -1 and 1 and repeats after one picture, so the
            // four views join. It is tested before the picture so that drifts can cover the lowest
            // row of house and trees.
            if (y < (int)(1.6 * Math.Sin(x * Math.Tau / wide + 4))) return Hue.Cloud[y < -4 ? 4 : 5];
            // y counts upwards but picture rows count down, so y 0 reads row 13. From y 14 on the
            // row is negative, and this relies on Canvas answering with an empty Ink there, which
            // lets the sky through.
            if (y >= 0 && view[x, view.H - 1 - y] is { None: false } c) return c;
            return Noise.At(x, y, 8) > .95 ? Hue.Cloud[5] : Hue.Blue[y > 15 ? 3 : 4];
        }
        var m = new Model(2, 2).Round(24, 0, 24, 17, 3, 17, Flat(Hue.Wood), Flat(Hue.Wood, 4), corners: 24)
            .Round(24, 3, 24, 15.6, 4, 14, Skins.Boards(Hue.Red, 6), Flat(Hue.Yellow, 4), corners: 24)
            .Round(24, 7, 24, 14.6, 2, 14.6, Flat(Hue.Yellow), Flat(Hue.Yellow, 4), corners: 24);
        // The globe is cut into bands of equal angle, about 12.9 degrees each. The loop leaves out
        // band 0, which would span only 8 to 8.48 and lies hidden in the foot, whose top is at 9.
        const int rings = 14;
        for (int i = 1; i < rings; i++)
        {
            // For each band: ring is its lower radius and foot its height above the globe's lowest
            // point. Band 7 starts at the middle with ring 19 and foot 19, is 4.23 high and
            // narrows to 18.52.
            double low = i * Math.PI / rings - Math.PI / 2, high = low + Math.PI / rings, ring = r * Math.Cos(low), foot = r + r * Math.Sin(low);
            // Girth of the band as a polygon of 24 sides, taken at its wider edge; the 24 has to
            // match the corners below. At band 7 it is 119, so a quarter is 29.8 pixels, nearly
            // one for each of the 30 columns.
            double round = 24 * 2 * Math.Max(ring, r * Math.Cos(high)) * Math.Sin(Math.PI / 24);
            // Dividing by the band's own girth keeps the picture's columns in line from band to
            // band. foot - ring sets where up starts: about -3.75 for band 1, 0 for band 7 and 4.7
            // for band 8.
            m.Round(24, 8 + foot, 24, ring, r * (Math.Sin(high) - Math.Sin(low)), r * Math.Cos(high),
                (s, t) => Seen((s + .5) / round * 4, foot - ring + t), corners: 24);
        }
        return m;
    }

    /// <summary>By day it's a tree. In the evening people are quiet under it.</summary>
    public static Model LanternWillow()
    {
        // In strands, the noise clears up to 13 rows from below, the same for two columns at a
        // time, so the tips hang unevenly: .5 empties rows 0 to 6. The cases of water run from the
        // highest limit down, because the first that fits wins; glints of yellow and orange stay
        // rare that way.
        Skin bark = (s, t) => Hue.Wood[Noise.Wrap(s, 4) == 0 ? 1 : Noise.At(s, t / 4, 3) > .7 ? 3 : 2],
            strands = (s, t) => t < Noise.At(s + 200 >> 1, 1, 5) * 13 ? default
                : Hue.Teal[Noise.Wrap(s, 2) == 0 ? 2 : Noise.At(s + 200 >> 1, t / 3, 1) > .6 ? 4 : 3],
            water = (s, t) => Noise.At(s / 2, t, 9) switch { > .965 => Hue.Yellow[5], > .94 => Hue.Orange[4], > .86 => Hue.Blue[3], _ => Hue.Blue[2] };
        // Each tier takes another seed, so that the leaf pattern does not repeat from one to the
        // next.
        Skin Crown(int seed) => (s, t) => Hue.Teal[Noise.At(s + 200 >> 1, t / 2, seed) switch { > .9 => 4, > .5 => 3, _ => 2 }];
        var m = new Model(2, 2);
        // a pond that mirrors the lights
        m.Round(24, 0, 24, 21, 1.4, 21, Skins.Stones(Hue.Purple, 5, 3), Skins.Stones(Hue.Purple, 5, 5), corners: 20)
            .Round(24, .6, 24, 18.6, 1.2, 18.6, Flat(Hue.Blue, 1), water, corners: 20)
            .Round(24, .6, 24, 8, 2.4, 5.4, Flat(Hue.Leaf, 2), Flat(Hue.Leaf, 3), corners: 12);
        m.Round(24, 2, 24, 4.6, 5, 2.8, bark, corners: 10).Round(24, 7, 24, 2.8, 24, 2.4, bark, corners: 10);
        m.Shadows = false;
        // The curtain hangs from the crown at 37 down to 20. Its upper face is empty since the
        // crown covers it, and the trunk, which ends at 31, stops out of sight within it.
        m.Round(24, 20, 24, 18.6, 17, 18.6, strands, Skins.Plain(default(Ink)), corners: 18);
        m.Round(24, 37, 24, 18.6, 4, 16, Crown(3), corners: 18).Round(24, 41, 24, 16, 5, 10, Crown(4), corners: 18)
            .Round(24, 46, 24, 10, 4, 3, Crown(5), Crown(6), corners: 16);
        Ramp[] paper = [Hue.Yellow, Hue.Orange, Hue.Pink];
        for (int i = 0; i < 9; i++)
        {
            // i * 4 % 9 gives 0, 4, 8, 3, 7, 2, 6, 1, 5: each height once, with neighbours well
            // apart, from 18 to 30.8. This works because 4 and 9 share no factor. At 18.4 from the
            // middle the lanterns hang just inside the strands.
            double a = (i + .3) * Math.Tau / 9, x = 24 + 18.4 * Math.Sin(a), z = 24 + 18.4 * Math.Cos(a), y = 18 + i * 4 % 9 * 1.6;
            // Nine is a multiple of three, so the colours also take turns where the circle closes.
            var hue = paper[i % 3];
            // The paper ends at y + 5.2 and the cord starts at y + 5, so the two overlap.
            m.Box(x - .4, y + 5, z - .4, .8, 3, .8, Flat(Hue.Teal, 2)).Round(x, y, z, 1.6, 1.4, 2.6, Flat(hue, 4), corners: 10)
                .Round(x, y + 1.4, z, 2.6, 2.4, 2.6, Flat(hue, 5), corners: 10)
                .Round(x, y + 3.8, z, 2.6, 1.4, 1.4, Flat(hue, 4), Flat(Hue.Red, 3), corners: 10);
        }
        return m;
    }
}
