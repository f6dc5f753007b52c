/*
 * Paints short animations of hits, smoke, fire, water and the like by formula. Frame takes an
 * index into All and hands that painter an empty canvas and a frame number; Sheet lays the 20
 * frames on one picture. Painters keep no state between frames: each works out from the frame
 * number how far every piece has come, and feeds Noise.At with the piece's number or place but not
 * the frame, so a piece keeps its course. Helpers such as Mid, Rays, Throw and Flames draw on the
 * given canvas around its middle at 24, 24 and return it for chaining.
 */
namespace painter.dozers;

/// <summary>
/// The effects that share animation 0 of the set "effect", each with a picture of its own: 20 frames of 48 × 48, five to a row,
/// centre on the drawing point. Each painter gets an empty frame and its number.
/// </summary>
static class Effects
{
    /// <summary>
    /// The 5 × 4 cells in Sheet, the middle at 24 and the 20 in Aura and Firework are written out
    /// by hand and have to change along with these.
    /// </summary>
    public const int Frames = 20, Side = 48;

    /// <summary>
    /// Painters choose by index: 0 is the large star, 1 the small one, 2 a single pixel. The
    /// pictures are shared, so recolouring one needs a Copy first, as in StarBurst.
    /// </summary>
    static readonly Canvas[] Stars = PixelMap.Set("w:yellow5 y:yellow4 Y:yellow3 k:yellow0", """
        ....k....
        ...kwk...
        ...kwk...
        kkkwwykkk
        .kwwwyYk.
        ..kwyYk..
        .kwykyYk.
        .kkk.kkk.

        ..k..
        .kwk.
        kwwyk
        .kyk.
        ..k..

        w
        """);
    static readonly Canvas[] Hearts = PixelMap.Set("k:pink0 r:pink2 p:pink3 P:pink4 w:pink5", """
        ..kk.kk..
        .kwPkppk.
        kwPpppprk
        kPppppprk
        .kpppprk.
        ..kpprk..
        ...krk...
        ....k....

        .kk.kk.
        kwPkprk
        kPpppprk
        .kpprk.
        ..krk..
        ...k...

        .k.k.
        kPkpk
        .kpk.
        ..k..
        """);
    /// <summary>
    /// A higher index means a smaller picture, down to one pixel at 3. Sparkle and Glint calculate
    /// with that order.
    /// </summary>
    static readonly Canvas[] Glints = PixelMap.Set("w:cloud5 v:yellow5 y:yellow4 o:orange3", """
        .....o.....
        .....y.....
        .....v.....
        ....ywy....
        ...ywwwy...
        oyvwwwwwvyo
        ...ywwwy...
        ....ywy....
        .....v.....
        .....y.....
        .....o.....

        ...o...
        ...v...
        ..ywy..
        ovwwwvo
        ..ywy..
        ...v...
        ...o...

        .o.
        owo
        .o.

        y
        """);

    /// <summary>
    /// x and y count from the middle of the frame to the middle of the picture. Math.Round takes a
    /// half to the even number, so a picture 5 wide at x = 0 starts at 22 (from 21.5), but one 3
    /// wide also starts at 22 (from 22.5).
    /// </summary>
    static Canvas Mid(this Canvas art, Canvas thing, double x, double y) =>
        art.Draw(thing, (int)Math.Round(24 + x - thing.W / 2.0), (int)Math.Round(24 + y - thing.H / 2.0));

    static Canvas Puffs(this Canvas art, Ramp ramp, IEnumerable<Ball> balls, bool line = true)
    {
        // Painters let a ball's radius run down to 0 or below when its time is over; this filter
        // is what removes it. The rest move from middle-based to canvas coordinates.
        var puff = Forms.Puffs(Side, Side, ramp, [.. balls.Where(b => b.R > .7).Select(b => b with { X = b.X + 24, Y = b.Y + 24 })]);
        return art.Draw(line ? puff.Outline(ramp == Hue.Cloud ? ramp[2] : ramp[1]) : puff, 0, 0);
    }

    /// <summary>Rays from the middle, each a wedge that flies outward.</summary>
    static Canvas Rays(this Canvas art, int count, double from, double to, double wide, Ink ink, double turn = 0) =>
        to <= from ? art : art.Fill((x, y) =>
        {
            // The + .5 measures from the centre of the pixel, which keeps the rays even on both
            // sides of 24.
            double dx = x + .5 - 24, dy = y + .5 - 24, r = Math.Sqrt(dx * dx + dy * dy);
            if (r < from || r > to) return default;
            // The angle is counted in rays, so its distance from the nearest whole number is the
            // distance from the nearest ray; the rest turns that into pixels of arc at radius r.
            // With 4 rays and no turn they lie level and upright; a turn of .5 moves rays halfway
            // into the gaps.
            double a = Math.Atan2(dy, dx) * count / Math.Tau + turn, off = Math.Abs(a - Math.Round(a)) / count * Math.Tau * r;
            // wide is half the ray's width at its inner end and shrinks to 0 at its tip. The early
            // return for to <= from keeps this division away from zero.
            return off < wide * (1 - (r - from) / (to - from)) ? ink : default;
        });

    static Canvas Disc(this Canvas art, double r, Ink ink) => r < .5 ? art : art.Oval(24, 24, r, r, ink);

    /// <summary>Bits that are thrown up and fall again; each is a small picture.</summary>
    static Canvas Throw(this Canvas art, double t, int count, double wide, double high, double ground, int seed, params Canvas[] bits)
    {
        for (int i = 0; i < count; i++)
        {
            // x spreads the bits evenly from left to right with a little jitter. s is the bit's
            // own clock: it runs out when t is between .7 and 1, so a caller that brings t to 1
            // sees the last bit vanish.
            double speed = .7 + .5 * Noise.At(i, seed, 1), x = (i + .5) / count * 2 - 1 + (Noise.At(i, seed, 2) - .5) * .3,
                s = t / (.7 + .3 * Noise.At(i, seed, 4));
            // 4 * s * (1 - s) is a parabola that starts at 0, reaches 1 at s = .5 and returns to
            // the ground. The last factor makes outer bits fly lower: 1.1 in the middle, .6 at x =
            // 1 or -1.
            if (s < 1) art.Mid(bits[(int)(Noise.At(i, seed, 3) * bits.Length)], x * (4 + wide * s * speed),
                ground - high * speed * 4 * s * (1 - s) * (1.1 - x * x * .5));
        }
        return art;
    }

    static Canvas Dots(string key, string rows) => PixelMap.Read(key, rows);

    /// <summary>Tongues of flame (place of the foot, half width, height, bent to the side), bright inside.</summary>
    static Canvas Flames(this Canvas art, Ramp ramp, IEnumerable<(double X, double Y, double W, double H, double Bend)> tongues)
    {
        // Tongues that are too small are left out, which also keeps a height of 0 out of the
        // division below. The array makes the sequence run once instead of for each pixel.
        var all = tongues.Where(t => t is { W: > .8, H: > 1.5 }).ToArray();
        return art.Fill((x, y) =>
        {
            double best = 0;
            foreach (var t in all)
            {
                // up is 0 at the foot and 1 at the tip. Below the foot the tongue is rounded off
                // and ends at about -.27 of its height; above it, it narrows to a point.
                double up = (24 + t.Y - y - .5) / t.H, r = up < 0 ? t.W * Math.Sqrt(Math.Max(0, 1 - up * up * 14)) : t.W * Math.Pow(Math.Max(0, 1 - up), .75);
                // Brightness is highest on the bent axis and falls towards the edge and the tip.
                // On the axis it is 1.1 at the foot, which gives ramp[5], but about .7 at up = .9,
                // which gives only ramp[4].
                if (r > 0) best = Math.Max(best, (1 - Math.Abs(x + .5 - 24 - t.X - t.Bend * up * up) / r) * (1.1 - up * .45));
            }
            return best switch { <= 0 => default, < .22 => ramp[2], < .45 => ramp[3], < .72 => ramp[4], _ => ramp[5] };
        });
    }

    /// <summary>Fire without a shape: hot inside, darker towards its rim.</summary>
    static Canvas Glow(this Canvas art, Ramp ramp, IEnumerable<Ball> balls)
    {
        // Balls of radius 1 or less are dropped, so the division by R below can't meet a zero.
        var all = balls.Where(b => b.R > 1).ToArray();
        // Heat is added up, not taken as a maximum as in Flames: a pixel with .5 from one ball
        // gets ramp[4], with .5 from each of two balls ramp[5]. That melts the balls into one
        // fire.
        return art.Fill((x, y) => all.Sum(
            b => Math.Pow(Math.Max(0, 1 - Math.Sqrt((x + .5 - 24 - b.X) * (x + .5 - 24 - b.X) + (y + .5 - 24 - b.Y) * (y + .5 - 24 - b.Y)) / b.R), 1.3)) switch
        {
            < .10 => default,
            < .24 => ramp[2],
            < .48 => ramp[3],
            < .85 => ramp[4],
            _ => ramp[5]
        });
    }

    // ---- the effects ----

    static void Hit(Canvas c, int f, bool critical)
    {
        double k = critical ? 1.35 : 1;
        if (f < 2) c.Rays(8, 0, (9 + f * 5) * k, 3 * k, Hue.Yellow[4], .5).Rays(4, 0, (13 + f * 6) * k, 3.4 * k, Hue.Cloud[5]).Disc((4 + f) * k, Hue.Cloud[5]);
        else if (f < 7)
        {
            // From frame 2 to 6 the rays thin from full width to a third while their inner end
            // moves outward faster than their tips, so the flash opens up and leaves the middle.
            double thin = k * (1 - (f - 2) / 6.0);
            c.Rays(8, (f * 2.4 - 2) * k, (12 + f * 1.3) * k, 2.6 * thin, critical ? Hue.Orange[3] : Hue.Yellow[3], .5);
            c.Rays(4, (f * 2 - 2) * k, (16 + f) * k, 2.8 * thin, critical ? Hue.Yellow[5] : Hue.Cloud[5]);
        }
        // This has to come before the stars, which bring their own dark rim and would otherwise
        // get a second one.
        if (f < 4) c.Outline(critical ? Hue.Red[3] : Hue.Orange[3]);
        if (f is > 1 and < 12)
            for (int i = 0; i < (critical ? 5 : 3); i++)
            {
                double a = i * Math.Tau / (critical ? 5 : 3) - 1.2, r = (5 + f * 1.5) * k;
                // The stars slow to nothing but still sink: f * f * .05 is 6 pixels on frame 11,
                // the last one with stars.
                c.Mid(Stars[f < 8 ? critical && f < 6 ? 0 : 1 : 2], r * Math.Cos(a), r * Math.Sin(a) * .8 + f * f * .05);
            }
    }

    static void Smoke(Canvas c, int f)
    {
        double t = f / 17.0;
        // Nothing is drawn from frame 17 on, so the strip ends empty.
        if (t >= 1) return;
        c.Puffs(Hue.Cloud, Enumerable.Range(0, 7).Select(i =>
        {
            // Steps of 2.4 radians are close to the golden angle, which spreads the puffs round
            // the middle without visible spokes. Puff 0 stays in the middle.
            double a = i * 2.4 + .5, r = (i == 0 ? 0 : 5 + 11 * Math.Sqrt(t)) * (.8 + .3 * Noise.At(i, 5, 1));
            // Puffs reach full size by frame 3 and shrink once t passes .35. The middle one
            // shrinks 1.5 times as fast: on frame 13 it is about .4, below the limit in Puffs, so
            // the cloud opens into a ring before it fades.
            double size = (i == 0 ? 9 : 6.5 + 2 * Noise.At(i, 5, 2)) * Math.Min(1, .45 + t * 3.4) * (t < .35 ? 1 : 1 - (t - .35) / .65 * (i == 0 ? 1.5 : 1));
            return new Ball(r * Math.Cos(a), r * Math.Sin(a) * .7 + 3 - 9 * t, size, .92);
        }));
    }

    static void HeartsUp(Canvas c, int f)
    {
        foreach (var (x, start, kind) in ((double, int, int)[])[(-10, 1, 1), (9, 4, 1), (0, 0, 0), (-4, 7, 2), (12, 9, 2)])
        {
            int s = f - start;
            if (s is < 0 or > 13) continue;
            // A heart is tiny on its first frame and again from s = 12, and has its own kind
            // between. Adding x to the phase keeps hearts from swaying in step.
            c.Mid(Hearts[Math.Min(2, s < 1 ? 2 : s > 11 ? 2 : kind)], x + 1.6 * Math.Sin(s * .7 + x), 15 - s * 2.3);
        }
    }

    static void StarBurst(Canvas c, int f)
    {
        if (f < 3) c.Disc(3 + f * 2, Hue.Cloud[5]).Rays(8, 0, 8 + f * 4, 2.4, Hue.Yellow[5]);
        for (int ring = 0; ring < 2; ring++)
            for (int i = 0; i < 6; i++)
            {
                // The inner ring starts two frames later and is turned by half a step, so its
                // stars stand in the gaps of the outer one. t is negative until then, hence the
                // Max before Sqrt.
                double t = (f - ring * 2) / 17.0, a = (i + ring * .5) * Math.Tau / 6 - .52, r = (ring == 0 ? 20 : 12) * Math.Sqrt(Math.Max(t, 0));
                if (t is <= 0 or >= 1) continue;
                var star = Stars[t > .85 ? 2 : ring == 0 && t is > .12 and < .6 ? 0 : 1];
                // Swap recolours in place, so it works on a copy; without it the shared star would
                // stay pink or teal.
                c.Mid(i % 2 == 0 ? star : star.Copy().Swap(Hue.Yellow, ring == 0 ? Hue.Pink : Hue.Teal), r * Math.Cos(a), r * Math.Sin(a) + 5 * t * t);
            }
    }

    static void Sparkle(Canvas c, int f)
    {
        foreach (var (x, y, start, big) in ((int, int, int,
            int)[])[(-9, -4, 0, 0), (8, -11, 3, 1), (10, 7, 6, 0), (-6, 11, 8, 1), (-13, -14, 10, 1), (2, -2, 12, 1)])
        {
            int s = f - start;
            if (s is < 0 or > 7) continue;
            // The switch binds tighter than the plus. A big of 0 gives the indexes 2, 1, 0, 0, 0,
            // 1, 2, 2 over the eight frames; a big of 1 shifts them all by one, to smaller
            // pictures.
            c.Mid(Glints[Math.Min(3, big + Math.Abs(s - 3) switch { 0 or 1 => 0, 2 => 1, _ => 2 })], x, y);
        }
    }

    static void Dust(Canvas c, int f, Ramp ramp, double k)
    {
        // A k above 1 means the large cloud: 17 frames instead of 11, 12 puffs instead of 7, and
        // debris.
        double t = f / (k > 1 ? 17.0 : 11.0);
        if (t >= 1) return;
        c.Puffs(ramp, Enumerable.Range(0, k > 1 ? 12 : 7).Select(i =>
        {
            // Even puffs go left and odd ones right. Each has its own end between .6 and 1, so the
            // cloud thins out instead of vanishing at once.
            double aside = (Noise.At(i, 8, 3) * 1.6 + .3) * (i % 2 * 2 - 1), high = Noise.At(i, 8, 2), end = .6 + .4 * Noise.At(i, 8, 4);
            // The test against end comes first because Math.Pow of a negative number with the
            // exponent .6 is NaN.
            double size = (3.6 + 2.4 * Noise.At(i, 8, 1)) * k * Math.Min(1, .4 + t * 4) * (t > end ? 0 : Math.Pow(1 - t / end, .6));
            // Subtracting part of the size keeps a puff's underside near the ground while it grows
            // and shrinks.
            return new Ball(aside * 9 * k * Math.Sqrt(t), 16 - size * .7 - high * 15 * k * t, size, .9);
        }).OrderBy(b => b.Y));
        if (k > 1) c.Throw(t * 1.2, 7, 20, 22, 14, 3, Bits("stone"), Bits("wood"));
    }

    static void Explosion(Canvas c, int f)
    {
        if (f < 2) { c.Rays(10, 0, 15 + f * 7, 3.4, Hue.Lava[3]).Disc(9 + f * 6, Hue.Lava[4]).Disc(6 + f * 5, Hue.Lava[5]); return; }
        double t = (f - 2) / 17.0;
        if (t >= 1) return;
        // Smoke and fire use the same balls, so the fire sits inside the smoke.
        Ball[] heap = [.. Enumerable.Range(0, 13).Select(i =>
        {
            double a = i * 2.4, r = (i == 0 ? 0 : 9 + 7 * Math.Sqrt(t)) * (.6 + .5 * Noise.At(i, 2, 1)), end = .55 + .45 * Noise.At(i, 2, 3);
            return new Ball(r * Math.Cos(a), r * Math.Sin(a) * .9 + 1 - 13 * t, t > end ? 0 : (i == 0 ? 10 : 7) * (.9 + t * .5) * Math.Pow(1 - t / end, .45),
                .95);
        }).OrderBy(b => b.Y)];
        if (t > .1) c.Puffs(Hue.Ash, heap);
        // Fire goes over the smoke and shrinks faster than it: the factor falls from 1.25 to about
        // .18 on frame 9, the last with fire. Frames 2 and 3 have fire alone and so need the
        // outline below, which Puffs draws for smoke.
        if (t < .45) c.Glow(Hue.Lava, heap.Select(b => b with { R = b.R * (1.25 - t * 2.6) }));
        if (t <= .1) c.Outline(Hue.Lava[1]);
        if (t is > .1 and < .6) c.Throw(t * 1.5, 8, 26, 14, 6, 9, Dots("l:lava4 k:lava1", "kl\nlk"), Dots("l:lava5 k:lava2", "l\nk"), Dots("l:ink2", "l\nl"));
    }

    static void Firework(Canvas c, int f)
    {
        if (f < 5)                                                      // the rocket rises, then it bursts twice
        {
            for (int i = 0; i < 8 - f; i++) c.Rect(24 - i % 2, 45 - f * 5 + i, 2 - i / 5, 1, Hue.Yellow[5 - i / 2]);
            return;
        }
        foreach (var (ramp, size, start, x, y, rays) in ((Ramp, double, int, int, int, int)[])[(Hue.Pink, 19, 5, 0, -3, 12), (Hue.Teal, 12, 8, 5, 4, 8)])
        {
            // t reaches 1 on frame 19 for both bursts, whatever their start, so the last frame is
            // empty.
            double t = (f - start) / (20.0 - start - 1);
            if (t is < 0 or >= 1) continue;
            // Each burst gets a canvas of its own, so that its outline runs round its own sparks
            // and not round what the frame already holds.
            var burst = new Canvas(Side, Side);
            for (int i = 0; i < rays; i++)
                for (int tail = 6; tail >= 0; tail--)
                {
                    // Each tail dot is the spark's place .03 earlier. The cube makes sparks shoot
                    // out and then slow down, while 9 * s * s lets them sag. The loop counts tail
                    // down to 0 so that the head covers its tail.
                    double s = t - tail * .03, a = (i + .25) * Math.Tau / rays, r = size * (1 - (1 - s) * (1 - s) * (1 - s));
                    // Late in the burst a third of the dots is left out, and since f is in the sum
                    // a different third each frame, which makes it twinkle.
                    if (s <= 0 || t > .62 && (i * 5 + f + tail) % 3 == 0) continue;
                    int px = (int)Math.Round(23.5 + x + r * Math.Cos(a)), py = (int)Math.Round(23.5 + y + r * Math.Sin(a) + 9 * s * s);
                    if (tail == 0 && t < .75) burst.Rect(px, py, 2, 2, t < .45 ? Hue.Yellow[5] : ramp[5]);
                    else burst[px, py] = ramp[tail < 3 ? 4 : 3];
                }
            c.Draw(t < .75 ? burst.Outline(ramp[1]) : burst, 0, 0);
            if (t < .1) c.Mid(Glints[0], x, y);
        }
    }

    static void Splash(Canvas c, int f)
    {
        var water = new Canvas(Side, Side);
        for (int ring = 0; ring < 2; ring++)
        {
            double s = (f - ring * 4) / 15.0, r = 5 + 17 * s;
            if (s is <= 0 or >= 1) continue;
            water.Fill((x, y) =>
            {
                // The factor 4 doubles the vertical distance, so the ring is an ellipse half as
                // high as it is wide, centred on row 36.
                double d = Math.Sqrt((x + .5 - 24) * (x + .5 - 24) + (y + .5 - 36) * (y + .5 - 36) * 4);
                bool gone = s > .6 && Noise.At(x / 3, y, 5) < (s - .6) * 2.4;
                return d < r && d > r - 2.6 * (1 - s * .5) && !gone ? Hue.Foam[y > 35 ? 5 : 3] : default;
            });
        }
        for (int i = 0; i < 7; i++)                                      // jets of the crown, each with a drop at its tip
        {
            double a = (i - 3) / 3.0, reach = 1 - .25 * Noise.At(i, 4, 1), s = f / (10.0 + 3 * Noise.At(i, 4, 2));
            for (int k = 0; k < 12; k++)
            {
                double q = s - k * .03;
                // k > 8 - f shortens the jets: on frame 5 dots 0 to 3 are left, on frame 8 only
                // the tip, after that none. The drop below takes over from frame 8.
                if (q is <= 0 or >= 1 || k > 8 - f) continue;
                double size = k == 0 ? 1.7 : 1.5 - k * .07;
                water.Oval(24 + a * 16 * q * reach, 35 - 84 * reach * (1.1 - a * a * .6) * q * (1 - q), size, size, Hue.Foam[k < 2 ? 5 : a < 0 ? 3 : 2]);
            }
            if (s is > 0 and < 1 && f > 7) water.Oval(24 + a * 16 * s * reach, 35 - 84 * reach * (1.1 - a * a * .6) * s * (1 - s), 1.2, 1.4, Hue.Foam[4]);
        }
        c.Draw(water.Outline(Hue.Sea[2]), 0, 0);
    }

    static void LevelUp(Canvas c, int f)
    {
        for (int ring = 0; ring < 3; ring++)                             // rings of light run up the figure
        {
            int s = f - ring * 3;
            if (s is < 0 or > 12) continue;
            double cy = 42 - s * 3, r = 15 - Math.Abs(s - 5) * .5, thick = 2.2 - Math.Abs(s - 6) * .2;
            // The factor 6 flattens the circle into a ring seen from the side; its lower half is
            // nearer to the viewer and therefore brighter.
            c.Fill((x, y) => Math.Sqrt((x + .5 - 24) * (x + .5 - 24) + (y + .5 - cy) * (y + .5 - cy) * 6) is var d && Math.Abs(d - r) < thick
                ? Hue.Yellow[y + .5 > cy ? 5 : 3] : default);
        }
        for (int i = 0; i < 8; i++)                                      // and take sparks along
        {
            // i * 37 % 8 runs through 0, 5, 2, 7, 4, 1, 6, 3: each of the eight columns gets one
            // spark, but neighbours don't start one after the other.
            double s = (f - i) / 11.0, x = (i * 37 % 8 - 3.5) * 5.4;
            if (s is < 0 or > 1) continue;
            var spark = i % 3 == 0 ? Stars[s is > .15 and < .7 ? 0 : 1] : Glints[s is > .2 and < .7 ? 1 : 2];
            c.Mid(spark, x, 17 - 36 * s);
        }
    }

    static void Exclamation(Canvas c, int f)
    {
        if (f > 16) return;
        // Positive is down: the mark comes up from 6 below, peaks 6 above on frame 3, lands on
        // frame 5, gives one small hop and then stands still until frame 16.
        int hop = f switch { 0 => 6, 1 => 0, 2 => -4, 3 => -6, 4 => -4, 5 => 0, 6 => -2, _ => 0 };
        c.Mid(Dots("k:red0 r:red3 R:red4 q:red5", """
            .kkkkkk.
            kqRRRRrk
            kqRRRRrk
            kqRRRRrk
            kqRRRRrk
            kqRRRRrk
            kqRRRRrk
            .kqRRrk.
            .kqRRrk.
            .kqRRrk.
            ..kkkk..
            ..kkkk..
            .kqRRrk.
            .kRRRrk.
            .krrrrk.
            ..kkkk..
            """).Outline(Hue.Cloud[5]), 0, hop);
    }

    static void Fire(Canvas c, int f) => c.Flames(Hue.Lava, Enumerable.Range(0, 9).Select(i =>
    {
        // Neighbouring tongues start up to three frames apart. Raising s to .6 puts the peak at
        // about s = .3, so a tongue shoots up and dies slowly. Outside its time full is 0 and
        // Flames leaves it out.
        double s = (f - i % 4) / (13.0 + 2 * Noise.At(i, 3, 2)), x = (i - 4) * 4.3 + 1.5 * Math.Sin(f + i), full = s is <= 0 or >= 1 ? 0
            : Math.Sin(Math.Pow(s, .6) * Math.PI);
        return (x, 17 - 12 * s * s, 6.4 * full, (30 - Math.Abs(i - 4) * 4) * full * (.8 + .2 * Math.Sin(f * 2.1 + i * 2)), 5 * Math.Sin(f * .9 + i));
    })).Outline(Hue.Lava[1]);

    static void Ice(Canvas c, int f)
    {
        if (f > 17) return;
        var spikes = new Canvas(Side, Side);
        for (int i = 0; i < 5; i++)
        {
            // Spikes grow in four frames, up to two frames apart, and shrink after frame 12. Their
            // tips lean away from the middle one, which stands upright.
            double grow = Math.Clamp((f - i % 3) / 4.0, 0, 1) * (f > 12 ? 1 - (f - 12) / 6.0 : 1), x = 24 + (i - 2) * 8,
                high = (i == 2 ? 30 : i % 2 == 1 ? 22 : 14) * grow, lean = (i - 2) * .22;
            spikes.Fill((px, py) =>
            {
                // Max keeps the division valid while a spike still has height 0.
                double up = 42 - py, mid = x + up * lean, w = 4.6 * (1 - up / Math.Max(high, .1));
                return up >= 0 && up < high && Math.Abs(px + .5 - mid) < w ? Hue.Foam[px + .5 < mid - w * .2 ? 5 : px + .5 < mid + w * .4 ? 3 : 2] : default;
            });
        }
        c.Draw(spikes.Outline(Hue.Sea[1]), 0, 0);
        if (f > 3) c.Throw((f - 3) / 14.0, 6, 18, 12, 10, 6, Glints[2], Glints[3]);
    }

    static void Thunder(Canvas c, int f)
    {
        if (f is 0 or 1 or 2 or 5 or 6)
        {
            var bolt = new Canvas(Side, Side);
            int x = f < 3 ? 27 : 21;
            foreach (var (dx, to) in ((int, int)[])[(-7, 14), (5, 18), (-6, 34), (4, 37), (-5, 46)])
            {
                // Each stretch starts on the lowest row painted so far, so the zigzag stays
                // joined; on the empty canvas this gives row 0.
                int from = bolt.W == 0 ? 0 : Enumerable.Range(0, 48).LastOrDefault(y => Enumerable.Range(0, 48).Any(i => !bolt[i, y].None));
                for (int w = -1; w < 3; w++) bolt.Line(x + w, from, x + dx + w, to, Hue.Yellow[w is 0 or 1 ? 5 : 4]);
                x += dx;
            }
            c.Draw(bolt.Outline(Hue.Yellow[2]), 0, 0);
        }
        if (f is 1 or 5) c.Rays(8, 0, 16, 2.5, Hue.Cloud[5], .3);
        if (f > 5) c.Throw((f - 5) / 13.0, 7, 20, 16, 18, 11, Glints[2], Glints[3], Stars[2]);
    }

    static void Aura(Canvas c, int f) => c.Flames(Hue.Purple, Enumerable.Range(0, 9).Select(i =>      // its frames are a loop
    {
        // f / 20.0 with % 1 makes frame 20 equal to frame 0. full is 0 at both ends of s, so a
        // tongue is invisible when it jumps from the top back to the foot.
        double s = (f / 20.0 + i * .31) % 1, a = i * 2.4, full = Math.Sin(s * Math.PI);
        return (20 * Math.Cos(a), 19 - 24 * s + 3 * Math.Sin(a), 3 * full, 11 * full, 3 * Math.Sin(a + s * 6));
    }));

    static Canvas Bits(string ramp) => Dots($"a:{ramp}3 b:{ramp}4 k:{ramp}1", ".kkk.\nkbbak\nkbaak\nkaakk\n.kk..");

    static void Glint(Canvas c, int f)
    {
        int off = Math.Abs(f - 4);
        // At off = 5 the rays have length 0 and Rays draws none; only the single pixel is left on
        // frame 9.
        if (off < 6) c.Rays(4, 0, 15 - off * 3, 2.2, Hue.Yellow[4]).Mid(Glints[Math.Clamp(off - 2, 0, 3)], 0, 0);
    }

    static void Puff(Canvas c, int f)
    {
        // Smoke runs at one and a half times its speed and is over by frame 12, so the stars,
        // shown from frame 4 to 15, outlast it.
        Smoke(c, Math.Min(19, f * 3 / 2));
        for (int i = 0; i < 6 && f is > 3 and < 16; i++)
            c.Mid(i % 2 == 0 ? Stars[f < 13 ? 1 : 2] : Glints[2], (4 + f * 1.2) * Math.Cos(i * 1.05 + .4), (3 + f) * Math.Sin(i * 1.05 + .4));
    }

    static void WallHit(Canvas c, int f)
    {
        Hit(c, f, critical: false);
        c.Throw(f / 14.0, 7, 22, 14, 10, 5, Bits("stone"), Dots("s:stone4", "s"));
    }

    /// <summary>
    /// Listing the lump twice makes Throw pick it for about two bits in three.
    /// </summary>
    static void Dig(Canvas c, int f) => c.Throw(f / 14.0, 9, 19, 24, 12, 7, Bits("earth"), Bits("earth"), Dots("a:earth3 k:earth1", ".k.\nkak\n.k."));

    static readonly Canvas[] Blades = PixelMap.Set("a:grass3 b:grass5 k:grass1", """
        ..kk
        .kbk
        kbak
        kak.
        .k..

        kk..
        kak.
        .kak
        ..kk

        .k.
        kbk
        .k.
        """);

    static void CutGrass(Canvas c, int f) => c.Throw(f / 16.0, 11, 20, 20, 12, 8, Blades);

    /// <summary>Purple smoke: the mood is gone.</summary>
    static void Sour(Canvas c, int f)
    {
        Smoke(c, f);
        c.Swap(Hue.Cloud, Hue.Purple);
    }

    static readonly Canvas Snooze = PixelMap.Read("a:cloud5", """
        aaaaa
        ...a.
        ..a..
        .a...
        aaaaa
        """);

    /// <summary>Letters that make one yawn.</summary>
    static void Lull(Canvas c, int f)
    {
        // at is the letter's age; each letter starts four frames after the one before and lives
        // for twelve. Cutting from -1 adds a margin of one pixel for the outline.
        for (int i = 0; i < 3; i++)
            if (f - i * 4 is >= 0 and < 12 and var at) c.Draw(Snooze.Cut(-1, -1, 7, 7).Outline(Hue.Blue[1]), 13 + i * 7 + (int)(2 * Math.Sin(at)), 30 - at * 2);
    }

    /// <summary>Picture number in the set "effect", name and painter.</summary>
    public static readonly (int Id, string Name, Action<Canvas, int> Paint)[] All =
    [
        (1, "critical hit", (c, f) => Hit(c, f, critical: true)), (2, "hit", (c, f) => Hit(c, f, critical: false)), (3, "sour look", Sour),
        (4, "lullaby", Lull), (5, "glint", Glint), (6, "smoke", Smoke),
        (7, "hammer dust", (c, f) => Dust(c, f, Hue.Cream, 1)), (12, "hearts", HeartsUp), (13, "puff", Puff), (14, "exclamation", Exclamation),
        (15, "stars", StarBurst), (16, "firework", Firework), (18, "hit on a wall", WallHit), (20, "fire", Fire), (21, "ice", Ice), (22, "thunder", Thunder),
        (23, "dig", Dig), (25, "cut grass", CutGrass), (26, "explosion", Explosion), (32, "sparkle", Sparkle), (33, "level up", LevelUp),
        (39, "splash", Splash), (40, "demolition dust", (c, f) => Dust(c, f, Hue.Cream, 1.7)), (45, "aura", Aura),
    ];

    /// <summary>
    /// effect is the position in All, not the picture number: 7 gives the hearts, whose Id is 12.
    /// </summary>
    public static Canvas Frame(int effect, int frame)
    {
        var c = new Canvas(Side, Side);
        All[effect].Paint(c, frame);
        return c;
    }

    public static Canvas Sheet(int effect)
    {
        var sheet = new Canvas(Side * 5, Side * 4);
        // Frames run row by row: frame 7 goes to column 2 of row 1, at 96, 48.
        for (int f = 0; f < Frames; f++) sheet.Draw(Frame(effect, f), f % 5 * Side, f / 5 * Side);
        return sheet;
    }
}
