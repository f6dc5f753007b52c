/*
 * Draws short animations as arrays of canvases, one for each frame. Every public loop goes through
 * Film, which hands a painting function a canvas and a frame number; positions and colours are
 * worked out from that number alone, so no frame depends on the one before. Star, Spark and Bead
 * are small stamps that the loops share. Missiles lists picture and animation numbers with
 * functions that draw only when they are called, most of them by way of Bolt and Wobble.
 */
namespace painter.dozers;

/// <summary>Small loops at people and things: stars round a head, sweat, flames, coins, light.</summary>
static class Signals
{
    /// <summary>
    /// Each stamp has an odd width and height, so that it has a middle pixel; the offsets in the
    /// Draw calls below put that pixel on the wanted spot and must change with the size.
    /// </summary>
    static readonly Canvas Star = PixelMap.Read("a:yellow5 b:yellow4 c:yellow3", """
        ...a...
        ...a...
        .aaabb.
        ..abb..
        ..b.b..
        """), Spark = PixelMap.Read("a:cloud5 b:yellow5", """
        ..b..
        ..a..
        baaab
        ..a..
        ..b..
        """), Bead = PixelMap.Read("a:foam5 b:foam3 c:foam1", """
        .a.
        .b.
        abc
        bbc
        .c.
        """);

    static Canvas[] Film(int frames, int w, int h, Action<Canvas, int> paint) => [.. Enumerable.Range(0, frames).Select(f =>
    {
        var art = new Canvas(w, h);
        paint(art, f);
        return art;
    })];

    /// <summary>Three stars run round a head; the hind ones are smaller.</summary>
    public static Canvas[] Dizzy() => Film(12, 30, 14, (art, f) =>
    {
        // The hind stars are painted first, so that the near ones cover them where they meet.
        foreach (bool near in (bool[])[false, true])
            for (int i = 0; i < 3; i++)
            {
                // In 12 frames a star runs only a third of the circle, to where the next one
                // began, so the loop closes without a jump. In frame 0 the stars stand at 0, 120
                // and 240 degrees, and only the last is behind.
                double a = (f / 12.0 / 3 + i / 3.0) * Math.Tau;
                if (Math.Sin(a) >= 0 != near) continue;
                int x = (int)Math.Round(15 + 10 * Math.Cos(a)), y = (int)Math.Round(7 + 3.4 * Math.Sin(a));
                // The cut adds an empty pixel on each side, which gives the outline room; the
                // star's middle is then at (4, 3).
                if (near) art.Draw(Star.Cut(-1, -1, 9, 7).Outline(Hue.Wood[0]), x - 4, y - 3);
                else art.Rect(x - 1, y, 3, 1, Hue.Yellow[3]).Rect(x, y - 1, 1, 3, Hue.Yellow[3]);
            }
    });

    /// <summary>Drops that spring off to both sides.</summary>
    public static Canvas[] Sweat() => Film(12, 16, 16, (art, f) =>
    {
        // Six frames for the right side, then six for the left. A drop goes from y 11 up to 5 and
        // slows down on its way; it vanishes at the top and never falls.
        double t = f % 6 / 6.0;
        int side = f < 6 ? 1 : -1, x = 8 + (int)(side * (1 + 5 * t)), y = (int)(9 - 9 * t * (1.6 - t) + 2);
        art.Draw(Bead.Cut(-1, -1, 5, 7).Outline(Hue.Sea[1]), x - 2, y - 2);
    });

    /// <summary>A flame 16 x 24 with a hot heart; it leans, so that no two frames are alike.</summary>
    public static Canvas[] Flame() => Film(8, 16, 24, (art, f) =>
    {
        // Both waves fit a whole number of times into 8 frames, one for the lean and two for the
        // height, so the last frame leads into the first.
        double lean = 1.6 * Math.Sin(f / 8.0 * Math.Tau), high = 17 + 2 * Math.Sin(f / 4.0 * Math.Tau + 1);
        art.Fill((x, y) =>
        {
            double up = (22 - y) / high;                                    // 0 at the foot, 1 at the tip
            if (up is < 0 or > 1) return default;
            // Below a quarter of the height the foot is drawn in; the factor reaches .55 + .25 *
            // 1.8 = 1 just there, so the edge has no step. The lean grows with the square of the
            // height, which keeps the foot in place.
            double half = 5.4 * Math.Sqrt(Math.Max(0, 1 - up)) * (up < .25 ? .55 + up * 1.8 : 1), off = Math.Abs(x + .5 - 8 - lean * up * up * 2) / half;
            return off > 1 ? default : off < .42 && up < .55 ? Hue.Yellow[5] : off < .7 && up < .75 ? Hue.Yellow[3] : Hue.Orange[up < .8 ? 3 : 2];
        });
        if (f % 4 < 2) art.Rect(5 + f, 1 + f % 2, 1, 2, Hue.Orange[4]);
    });

    /// <summary>A coin turns, shines and is gone.</summary>
    public static Canvas[] Coin() => Film(14, 20, 20, (art, f) =>
    {
        if (f < 11)
        {
            // Half widths for half a turn, after which the coin looks the same again. The .6 added
            // below leaves something to see when it stands edge on.
            int[] wide = [5, 4, 2, 1, 2, 4];
            double rx = wide[f % 6] + .6;
            int lift = f < 4 ? f : 4;
            art.Fill((x, y) =>
            {
                double dx = (x - 9.5) / rx, dy = (y - 13 + lift) / 5.4, r = dx * dx + dy * dy;
                return r > 1 ? default : r > .62 ? Hue.Yellow[dx + dy < 0 ? 5 : 2] : Hue.Yellow[Math.Abs(dx) < .25 ? 3 : 4];
            }).Outline(Hue.Wood[0]);
        }
        // The sparks overlap the coin for frames 8 to 10 and then go on alone. Whole-number
        // division moves those on the left by 1, 0, 0, 0, -1, -1, and those on the right the other
        // way: outwards.
        if (f > 7) foreach (var (x, y) in ((int, int)[])[(4, 5), (14, 3), (15, 12), (5, 13)]) art.Draw(Spark, x - 2 + (f - 10) * (x < 10 ? -1 : 1) / 2, y - 2);
    });

    /// <summary>Rings of light rise round somebody who has gained a level.</summary>
    public static Canvas[] Rise() => Film(20, 40, 60, (art, f) =>
    {
        for (int ring = 0; ring < 3; ring++)
        {
            // Each ring starts 4 frames after the one before and needs 12 to rise from y 54 to 6,
            // while it shrinks to 65 percent.
            double t = (f - ring * 4) / 12.0;
            if (t is < 0 or > 1) continue;
            double y = 54 - 48 * t, rx = 17 * (1 - t * .35), ry = 4.6 * (1 - t * .35);
            art.Fill((i, j) => Math.Abs(Math.Sqrt((i - 19.5) * (i - 19.5) / rx / rx + (j - y) * (j - y) / ry / ry) - 1) < .16 ? Hue.Yellow[t < .5 ? 5 : 4]
                : default);
        }
        for (int i = 0; i < 10; i++)
        {
            // Delay and column come from the spark's number and not from the frame, so a spark
            // keeps to its path. With noise below 1 the delay is at most 7, and the last spark
            // ends at frame 18 of 0 to 19.
            int at = f - (int)(Noise.At(i, 1, 3) * 8);
            if (at is < 0 or > 11) continue;
            int x = 3 + (int)(Noise.At(i, 2, 3) * 34), y = 52 - at * 4;
            if (at % 4 == 1) art.Draw(Spark, x - 2, y - 2);
            else art.Rect(x, y, 1, 2, Hue.Yellow[5]);
        }
    });

    /// <summary>Star of town experience that twinkles while it flies to the town hall.</summary>
    public static Canvas[] Home() => Film(8, 16, 16, (art, f) =>
    {
        var star = Star.Cut(-1, -1, 9, 7).Outline(Hue.Wood[0]);
        art.Draw(star, 4, 5);
        if (f is 2 or 3) art.Draw(Spark, 9, 1);
        if (f is 6 or 7) art.Draw(Spark, 1, 10);
    });

    // ---- missiles, drawn as they fly to the right ----

    static Canvas Bolt(string rows) => PixelMap.Read(Missile, rows);

    /// <summary>
    /// One key for all pictures given to Bolt; capital and small letters are different colours.
    /// </summary>
    const string Missile = "w:cloud5 W:cloud4 y:yellow5 Y:yellow3 o:orange3 r:red3 R:red4 f:foam5 F:foam3 b:blue3 B:blue4 p:purple3 P:purple4 i:pink3 I:pink4 d:wood3 D:wood4 z:stone4 k:ink1";

    static Canvas[] Wobble(Canvas art, int frames) => Film(frames, 24, 24, (c, f) =>
    {
        var bare = art.Cut(-1, -1, art.W + 2, art.H + 2).Outline();
        // Down by one pixel in two frames of four, so the number of frames should be a multiple of
        // 4 for a smooth loop.
        c.Draw(bare, 12 - bare.W / 2, 12 - bare.H / 2 + (f % 4 is 1 or 2 ? 1 : 0));
    });

    /// <summary>Number of the picture, and of the animation that cuts its frames from it.</summary>
    public static (int Picture, int Animation, Func<Canvas[]> Draw)[] Missiles =>
    [
        (27, 27, () => Film(1, 20, 8, (c, _) => c.Draw(Bolt("""
            w...........z.
            wwDDDDDDDDDDzzz
            w...........z.
            """).Cut(-2, -2, 20, 8).Outline(), 0, 0))),
        (48, 20, () => Film(6, 24, 24, (c, f) => c.Fill((x, y) =>
        {
            // The head is round and lies to the right, the tail widens from nothing at x 1 towards
            // it. Adding f * 2 to x makes the ripple run backwards, 2 pixels a frame.
            double dx = x - 15, dy = y - 11.5, r = Math.Sqrt(dx * dx + dy * dy), tail = 11.5 + Math.Sin((x + f * 2) * .9) * 1.6;
            return r < 3 ? Hue.Yellow[5] : r < 5 ? Hue.Yellow[3] : r < 6.4 ? Hue.Orange[3] : x < 13 && Math.Abs(y - tail) < (x - 1) * .38
                ? Hue.Orange[x > 7 ? 3 : 2] : default;
        }))),
        (49, 21, () => Wobble(Bolt("""
            ...ff...
            ..fFFf..
            .fffFFF.
            fFfFFFFB
            fFFFFFBB
            .FFFFBB.
            ..FFBB..
            """), 4)),
        (50, 22, () => Wobble(Bolt("""
            ..wwww...
            wwwwwwww.
            WwwwwwwWW
            .WWWyyWW.
            ...yy....
            ..yyyy...
            ....yY...
            ...yY....
            """), 4)),
        (51, 23, () => Wobble(Bolt("""
            .PPPPPP.
            PppppppP
            PkkppkkP
            PppppppP
            PpkkkkpP
            PkppppkP
            .PPPPPP.
            """), 4)),
        (52, 25, () => Wobble(Bolt("""
            ...BBBBB
            ...B...B
            ...B...B
            ...B...B
            .BBB.BBB
            BBBbBBBb
            .bb..bb.
            """), 4)),
        (53, 26, () => Wobble(Bolt("""
            .II..II.
            IiiIIiiI
            IiiiiiiI
            IiiiiiiI
            .IiiiiI.
            ..IiiI..
            ...II...
            """), 4)),
    ];
}
