/*
 * Builds one Toy for a given Pose in each method: start a toy, add forms with their dyes, then
 * hand it to Look or Eyeballs for the face and return the result. Nothing is drawn yet, as Toy
 * keeps forms and dyes and asks them for distances and colours in Draw. A part takes the value of
 * Here at the moment it is added, so any move or turn has to come before the Add it is meant for.
 * Dyes get points in the part's own axes, so their limits must follow the numbers of the form they
 * colour.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the snow: what keeps warm or cold.</summary>
static class Winter
{
    public static Toy Mittling(Pose a)
    {
        var t = a.Stand(new Toy(18), 3.6, 3);
        // Used for both the body and the cuff: they are added with the same Here, so heights mean
        // the same in both. The cuff test comes first and wins below 6. The angle times 4 runs
        // from about -12.6 to 12.6 around the mitten, which makes the stripes upright.
        Ink Wool(V3 p) => p.Y < 6 ? Hue.Cloud[Odd(Math.Atan2(p.X, p.Z) * 4) ? 3 : 5] : p.Y is > 14 and < 17 && !Joint(p.X * .9 + p.Y, 3) ? Hue.Yellow[4]
            : Hue.Red[3];
        t.Add(Join(2.4, Drum(0, 5, 0, 6, 12, 7.6, 2), Egg(0, 17, 0, 7.6, 7, 5.4)), Wool);
        t.Add(Join(1, Rod(new(6.4 * a.Out, 10, 1), new(11 * a.Out, 15 + a.Roll * .2 * a.Out, 2), 3, 3.2)), Hue.Red);           // the thumb
        t.Add(Drum(0, 0, 0, 6.8, 6, 7, 1.4), Wool);
        return t.Look(Hue.Red, a, 3, 12.4, lids: Lids.Tired);
    }

    public static Toy Snorehog(Pose a)
    {
        var t = a.Stand(new Toy(20), 4.4, 3, 4);
        t.Add(Box(0, 0, -1, 17, 5, 21, 2), Hue.Wood, 4);                  // a scrubbing brush with bristles up
        // Makes 7 x 6 = 42 bristles. Their tips spread wider than their roots and sink towards the
        // rim: 13.65 high at x = 0, z = 0, but 8.65 at x = 3, z = -3. Without a line of its own, a
        // bristle darkens what lies behind it only when the gap in depth is more than 5.
        for (int x = -3; x < 4; x++)
            for (int z = -3; z < 3; z++)
                t.Add(Rod(new(x * 2.3, 4, z * 2.8 - 1.4), new(x * 2.9, 14 - x * x * .4 - Math.Abs(z + .5) * .7, z * 3.2 - 4), 1.3, .5), Hue.Straw,
                    (x + z) % 2 == 0 ? 4 : 3, line: false);
        t.Add(Join(1.6, Egg(0, 6, 9, 7, 6, 4.6), Hose((0, 5, 12, 2.6), (0, 5.4, 16, 1.3))), Hue.Cream, 4).Add(Ball(0, 6, 17.4, 1.5), Hue.Ink, 1);
        double breath = a.Mood switch { Mood.Nod => 7, Mood.Yawn => 1, _ => 3 };                     // keeps a feather in the air
        if (a.Mood != Mood.Cross) t.Add(Hose((-2, 11 + breath, 17, .6), (1, 12.4 + breath, 17, 1.8), (4, 12 + breath, 17, .5)), Hue.Cloud, 5);
        // A sleepy pose gets the nodding face through a changed copy. The feather was placed from
        // the pose as given, so it stays at the height of 3 and doesn't rise to 7.
        return t.Look(Hue.Cream, a.Mood == Mood.Sleepy ? a with { Mood = Mood.Nod } : a, 3.2, 8.4, 0);
    }

    public static Toy Chillblain(Pose a)
    {
        var t = a.Stand(new Toy(26), 4.4, 3);
        double shiver = a.Left > 0 ? .8 : a.Right > 0 ? -.8 : 0;
        // Shifts what is added from here on along the toy's own x axis. Left wins if both Left and
        // Right are above 0.
        t.Here = t.Here.Move(shiver, 0, 0);
        // The gleam is a slanting streak on the front half: at height 10 it covers x from 2.8 to
        // 5.2, and it moves left by half a unit for each unit up.
        t.Add(Box(0, 0, 0, 16, 17, 15, 2), p => Math.Abs(p.X + p.Y * .5 - 9) < 1.2 && p.Z > 0 ? Hue.Foam[5] : Hue.Foam[2], gloss: 1);
        t.Add(Box(0, .6, 0, 18, 4, 17, 1.6), p => Odd((p.X + p.Z) / 2.6) ? Hue.Red[3] : Hue.Yellow[4])
            .Add(Hose((5 * a.Out, 3, 8, 1.8), (7 * a.Out, -1, 10, 2)), Hue.Red);
        t.Add(Ball(0, 9, 8.6, 2), Hue.Red, 4);                          // a cold in the nose
        return t.Look(Hue.Sea, a, 3.8, 12.4, 0, lids: Lids.Tired);
    }

    public static Toy Fridgit(Pose a)
    {
        var t = a.Stand(new Toy(22), 6, 4.2, 3);
        Ink Door(V3 p)
        {
            // Sides and back leave here in plain teal, so the seam and the small things below are
            // painted on the front only.
            if (p.Z < 6.4) return Hue.Teal[3];
            if (Math.Abs(p.Y - 24) < .8) return Hue.Teal[1];
            if (Math.Abs(p.X - 6 * a.Out) < 1.2 && p.Y is > 26 and < 31 or > 13 and < 21 && Math.Abs(p.X - 8 * a.Out) < 1) return Hue.Stone[5];
            return Math.Abs(p.X + 5 * a.Out) < 2 && Math.Abs(p.Y - 29) < 2 ? Hue.Yellow[4] : Math.Abs(p.X + 1 * a.Out) < 1.2 && Math.Abs(p.Y - 27.6) < 1.4
                ? Hue.Pink[3] : Hue.Teal[4];
        }
        t.Add(Box(0, 0, 0, 21, 35, 15, 4), Door, gloss: 1);
        t.Add(Join(0, Egg(-3, 35, 0, 6, 2.6, 5), Egg(4, 35.4, -1, 5, 2.4, 4)), Hue.Snow, 4);
        foreach (int side in (int[])[-1, 1])
        {
            double up = a.Mood switch { Mood.Cross => 8, Mood.Yawn => 14, _ => 0 };
            t.Add(Hose((10 * side, 17, 2, 1.6), (14 * side, 13 + up * .6, 4, 1.6), (14 * side, 9 + up, 6, 1.6)), Hue.Teal)
                .Add(Ball(14 * side, 7 + up, 7, 2.6), Hue.Red, 4);
        }
        return t.Look(Hue.Teal, a, 4.8, 17, 7.4, 1, Lids.Wired);
    }

    public static Toy Eiderdowner(Pose a)
    {
        // Moved before it is turned, so the steps up and forward follow the level ground axes and
        // the tilt then pivots about the new standing point.
        var t = new Toy(18) { Here = Place.Ground.Move(0, a.Up * 1.6, a.Reach * 3).Turn(a.Lean, 0, a.Roll) };
        Ramp[] patch = [Hue.Blue, Hue.Pink, Hue.Cream];
        Ink Quilt(V3 p)
        {
            // Divides the round into nine patches; the added .5 puts the middle of one at the very
            // front. Nine is a multiple of the three colours, so their order also closes at the
            // back. Each row, 8.5 high, starts one colour further on.
            double u = Math.Atan2(p.X, p.Z) * 9 / Math.Tau + .5, v = p.Y / 8.5;
            return p.Y > 15 && Math.Abs(u - .5) < 1.2 ? Hue.Blue[4] : patch[Noise.Wrap((int)Math.Floor(u) + (int)Math.Floor(v), 3)][4];
        }
        var hem = Enumerable.Range(0, 9).Select(i => i * Math.Tau / 9 + a.Left * .1 - a.Right * .1)
            .Select(r => Ball(11.6 * Math.Sin(r), 3.6, 10.6 * Math.Cos(r), 4)).ToArray();
        t.Add(Join(3, [Drum(0, 3, 0, 13, 19, 9.4, 3), Egg(0, 23, 0, 9.8, 9, 9), .. hem]), Quilt);
        t.Add(Egg(0, 20, 10, 5.4, 1.6, 5), Hue.Orange, 4).Add(Egg(0, 18.4 - (a.Mood == Mood.Yawn ? 3 : 0), 9.4, 4.6, 1.4, 4), Hue.Orange, 2);
        foreach (var (x, y) in ((double, double)[])[(-4, 32), (1, 34)]) t.Add(Hose((0, 30, 0, 1.2), (x, y, -1, 1.8)), Hue.Cloud, 5);
        return t.Look(Hue.Blue, a, 4.4, 25, 0, 1, Lids.Uneven);
    }

    public static Toy Snowglobule(Pose a)
    {
        var t = a.Stand(new Toy(20), 9, 5, 6);
        t.Add(Drum(0, 0, 0, 18, 15, 15, 2), p => p.Y is > 12.4 and < 14 ? Hue.Yellow[4] : Hue.Red[2], gloss: 1);
        // the glass: snow, a house and a tree, drawn on its front half
        t.Add(Ball(0, 28.4, 0, 16.6).Clip(new(0, -1, 0), new(0, 14, 0)), p =>
        {
            double x = p.X * a.Out, y = p.Y;
            if (p.Z < 0) return Hue.Foam[2];
            if (y < 26 + Math.Sin(x * .3)) return Hue.Snow[5];
            if (x is > -1 and < 9 && y < 32) return x is > 3 and < 6 && y < 30 ? Hue.Yellow[4] : Hue.Earth[3];
            // The roof is 39 - y wide to either side of x = 4, with snow on its outer 2 units: at
            // height 35 it is red up to 2 from the middle and white from there to 4.
            if (y < 39 && Math.Abs(x - 4) < 39 - y) return y > 37 - Math.Abs(x - 4) ? Hue.Snow[5] : Hue.Red[3];
            if (Math.Abs(x + 7.4) < (39 - y) * .4 + (Odd(y / 3) ? .9 : 0) && y < 39) return Hue.Pine[3];
            // Flakes are looked up in cells of 1.5 x 1.5. Left and Right, cut to whole numbers,
            // shift the row that is looked up, so the snow lies differently in those poses while
            // the house and tree stay.
            return Noise.At((int)Math.Floor(x / 1.5) + 40, (int)Math.Floor(y / 1.5) + (int)a.Left * 3 + (int)a.Right * 5, 3) > .93 ? Hue.Foam[5] : Hue.Foam[2];
        }, gloss: 1);
        return t.Look(Hue.Red, a, 6, 7.6, 0, 1, Lids.Uneven);
    }

    public static Toy Blizzeard(Pose a)
    {
        var t = a.Stand(new Toy(18), 8, 5, 4);
        t.Add(Drum(0, 0, -3, 11, 4, 9, 1.4), Hue.Blue, 2).Add(Rod(new(0, 3, -4), new(0, 18, -5), 2.4, 2.4), Hue.Stone);
        var stand = t.Here;
        // A nod of 90 degrees points the own y axis to the front, so the drums added next face the
        // viewer like a wheel.
        t.Here = stand.Move(0, 26, 0).Turn(90);
        t.Add(Drum(0, -5, 0, 7, 5, 7, 2), Hue.Blue, 2);
        t.Add(Drum(0, -1, 0, 16.4, 5, 16.4, 2), p =>
        {
            // The part that grows with r bends the blades, by .7 radians at r = 14. Eight sectors
            // are an even number, so light and dark still alternate where the angle jumps at the
            // back.
            double r = Math.Sqrt(p.X * p.X + p.Z * p.Z), turn = Math.Atan2(p.X, p.Z) + (a.Left > 0 ? .35 : a.Right > 0 ? .7 : 0) + r * .05;
            return r > 14 ? Hue.Blue[3] : Joint(r, 4) ? Hue.Stone[5] : Odd(turn * 8 / Math.Tau) ? Hue.Teal[4] : Hue.Ink[2];
        });
        t.Add(Drum(0, 3.4, 0, 9, 2, 8.4, .8), Hue.Cream, 4);
        // Back to the upright axes; otherwise beard, nose and cap would be added lying down around
        // the hub.
        t.Here = stand;
        // a beard of snow
        t.Add(Join(.8, Ball(-8, 17, 5, 5), Ball(8, 17, 5, 5), Ball(0, 16, 7, 6.4), Ball(-5, 11, 7, 4.8), Ball(5, 11, 7, 4.8), Ball(0, 7, 8, 4.4),
            Hose((0, 7, 8, 3.4), (2, 2, 9, 1.4))), Hue.Snow, 4);
        t.Add(Ball(0, 23.4, 7.4, 2.6), Hue.Red, 4);
        t.Cap(-1, 36.4, 0, 3.8);
        return t.Look(Hue.Cream, a, 4.4, 28.4, a.Mood == Mood.Yawn ? 9 : 0, 1);
    }

    public static Toy DeepFreezer(Pose a)
    {
        var t = Paws(a, 19, 8, 9, 22);
        t.Add(Box(0, 0, 0, 62, 88, 46, 9),
            p => p.Z < -21 && Math.Abs(p.X) < 24 && p.Y is > 10 and < 74 ? Hue.Foam[Joint(p.Y, 6) ? 0 : 1] : p.Z > 20 && Math.Abs(p.Y - 40) < 2 ? Hue.Blue[2]
            : Math.Abs(p.X) < 27 && p.Y > 84 && Joint(p.X + p.Z, 9) ? Hue.Foam[3] : Hue.Foam[2], gloss: 1);
        // One number scales the whole mouth, so teeth and icicles keep to its edges. The lower
        // edge value 32 - 12 * open is 22.4 at .8 and 11.6 at 1.7, and the dye's snow always ends
        // 2 above it.
        double open = a.Mood switch { Mood.Yawn => 1.7, Mood.Cross => 1.2, _ => .8 };
        t.Add(Box(0, 32 - 12 * open, 21, 46, 14 * open, 4, 2), p => p.Y < 34 - 12 * open ? Hue.Snow[4] : Hue.Blue[1]);      // frosty teeth
        // Seven icicles, long and short by turns: at .8 they measure 7.44 and 8.88, and a wider
        // mouth lengthens them.
        for (int i = 0; i < 7; i++)
            t.Add(Rod(new(-18 + i * 6, 31 + 2 * open, 23.6), new(-18 + i * 6, 25 + 2 * open - 3 * (i % 2 + 1) * open * .6, 23.6), 2.6, .4), Hue.Snow, 5);
        t.Add(Rod(new(25 * a.Out, 50, 25), new(25 * a.Out, 74, 25), 2.6, 2.6), Hue.Stone, 5);
        foreach (var (x, y, c) in ((double, double,
            Ramp)[])[(-22, 78, Hue.Yellow), (-13, 80, Hue.Pink), (16, 78, Hue.Teal)]) t.Add(Egg(x * a.Out, y, 23, 4, 4, 1.4), c, 4);
        for (int i = 0; i < 9; i++) t.Add(Egg(-26 + i * 6.4, 88, 16 * Math.Sin(i * 2.2), 9, 5, 9), Hue.Snow, 4, line: false);
        foreach (int side in (int[])[-1, 1])
        {
            // The elbow rises by only .6 of what the hand does, which bends the arm. The mitten's
            // dye adds the same rise to its limit, so the cuff stays at the wrist.
            double up = a.Mood switch { Mood.Cross => 12, Mood.Yawn => 30, _ => 0 }, front = a.Mood == Mood.Cross ? 26 : 12;
            t.Add(Hose((31 * side, 46, 4, 4.4), (41 * side, 38 + up * .6, 8, 4.4), (41 * side, 27 + up, front, 4.4)), Hue.Stone, 4);
            // mittens
            t.Add(Join(2, Egg(41 * side, 18 + up, front + 2, 8, 10, 8), Ball(34 * side, 20 + up, front + 5, 4)),
                p => p.Y > 24 + up ? Hue.Cloud[5] : Hue.Red[3]);
        }
        t.Cap(-6, 89, 0, 12);
        return t.Eyeballs(Hue.Sea, a, 13, 58, 10.5, 0);
    }
}
