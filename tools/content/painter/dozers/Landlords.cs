/*
 * Models the six landlords, which are larger than other Dozers and built from many more parts. A
 * method starts with Paws, which gives the Toy with its feet, then stacks the body, adds arms or
 * other moving parts by the mood, and ends with a cap and eyeballs. The parts read t.Here when
 * they are added, so a method keeps the body's place in stand and returns to it after every
 * detour. a.Out works as a sign, -1 or 1: it sets the side for parts that exist only once, such as
 * a spout or a fork. Local functions choose colours by the point or repeat a group of parts.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The landlords of the far districts.</summary>
static class Landlords
{
    /// <summary>The landlord of the grass: a watering can in a skirt of frills, which has no water for anybody.</summary>
    public static Toy WateringCant(Pose a)
    {
        var t = Paws(a, 17, 10, 9);
        Ramp c = Hue.Red;
        var stand = t.Here;
        double kick = a.Left - a.Right;
        for (int row = 0; row < 2; row++)                               // frills
            for (int i = 0; i < 18; i++)
            {
                // Eighteen frills stand 20 degrees apart, and the upper row is turned by 10 to
                // cover the gaps of the lower. The kick turns the whole skirt by 2 degrees for
                // each unit that a foot is lifted, one way for the left and the other for the
                // right.
                t.Here = stand.Turn(0, i * 20 + row * 10 + kick * 2).Move(0, 3 + row * 7, 33 - row * 2).Turn(14);
                t.Add(Egg(0, 0, 0, 7.4, 6, 3), row == 0 ? Hue.Cloud : Hue.Pink, 4);
            }
        t.Here = stand;
        t.Add(Drum(0, 8, 0, 32, 48, 28, 3), p => p.Y is > 49 and < 53 ? Hue.Yellow[4] : p.Y is > 15 and < 18 ? Hue.Cream[4] : c[3], gloss: 1);
        t.Add(Egg(0, 56, 0, 26, 7, 26).Clip(new(0, 0, 1), new(0, 0, 6)), c, gloss: 1).Add(Egg(0, 55.4, 0, 25, 1.4, 25), Hue.Sea, 2, line: false);
        int o = a.Out;
        // These three place both the end of the spout and its rose, so the two can't come apart.
        // The rose sits 2 further out, 3 higher and 4 further forward than the end of the hose: in
        // a cross mood with o = 1, at (42, 53, 28) against (40, 50, 24).
        double tip = a.Mood switch { Mood.Cross => 58, Mood.Yawn => 84, _ => 72 }, ahead = a.Mood == Mood.Cross ? 28 : 12, wide = a.Mood == Mood.Cross ? 42
            : 50;
        t.Add(Hose((24 * o, 18, 4, 8), (38 * o, 30, 6, 6.4), ((wide - 2) * o, tip - 8, ahead - 4, 4.6)), c, gloss: 1);
        t.Here = stand.Move(wide * o, tip - 5, ahead).Turn(a.Mood == Mood.Cross ? 60 : 20, 0, 30 * o);
        // A hole shows only where the stripes along X and along Z are both odd, which gives a grid
        // of dark squares, 3 wide and 3 apart.
        t.Add(Drum(0, 0, 0, 4.6, 8, 11, 1), Hue.Yellow, gloss: 1).Add(Egg(0, 8, 0, 10, 2, 10), p => Odd(p.X / 3) && Odd(p.Z / 3) ? Hue.Ink[1] : Hue.Yellow[4]);
        t.Here = stand;
        if (a.Mood == Mood.Cross)                                        // the one drop that it can spare
            t.Add(Join(2, Ball(38 * o, 36, 46, 4.6), Ball(38 * o, 42, 45, 2.4)), Hue.Sea, 4, gloss: 1);
        t.Add(Hose((-28 * o, 50, -2, 4), (-46 * o, 52, -2, 4), (-52 * o, 38, -2, 4), (-44 * o, 22, -2, 4), (-30 * o, 18, -2, 4)), Hue.Yellow, gloss: 1);
        t.Add(Hose((0, 54, -24, 3.6), (0, 76, -16, 3.6), (0, 80, 2, 3.6), (0, 72, 18, 3.6), (0, 56, 25, 3.6)), Hue.Yellow, gloss: 1);
        t.Cap(-6 * o, 78, -2, 11);
        return t.Eyeballs(c, a, 12.6, 38, 10, 16);
    }

    /// <summary>The landlord of the sand: a sand castle. It has seen the tide go out and doesn't like to think of its coming back.</summary>
    public static Toy CastleCrumble(Pose a)
    {
        var t = Paws(a, 20, 14, 7);
        // Grains are cells of 3 units. Y and Z are summed so that the pattern changes on flat tops
        // as well as on upright fronts, and the 90 keeps the numbers of the cells positive. The
        // pattern with var only names the noise, so that both limits test one value.
        Ink Sand(V3 p) => Noise.At((int)Math.Floor(p.X / 3 + 90), (int)Math.Floor((p.Y + p.Z) / 3 + 90), 5) is var n && n > .9 ? Hue.Earth[5] : n < .08
            ? Hue.Earth[3] : Hue.Earth[4];
        var stand = t.Here;
        t.Add(Join(3, Drum(0, 0, 0, 46, 12, 42, 5), Box(0, 6, 0, 64, 38, 44, 3)), Sand);
        for (int i = -2; i < 3; i++) t.Add(Box(i * 13, 43, 19, 8, 7, 7, 1.4), Sand);
        void Tower(double x, double z, double low, double high, Ramp cloth, double wind)
        {
            t.Add(Drum(x, 4, z, low + 3, high, low, 2), p => Joint(p.Y + 1, 17) ? Hue.Earth[3] : Sand(p));
            // Six blocks stand 60 degrees apart; each is turned first and then pushed out to just
            // inside the rim. With high = 50 they start at 53, one below the tower's top at 54, so
            // no gap shows. In gives a block its own place and leaves t.Here alone.
            for (int i = 0; i < 6; i++)
                t.Add(Box(0, 0, 0, 6, 7, 5, 1.2).In(stand.Move(0, 0, 0) is var _ ? Place.Ground.Move(x, 3 + high, z).Turn(0, i * 60 + 20)
                    .Move(0, 0, low - 2.6) : default), Sand);
            t.Add(Rod(new(x, high, z), new(x, high + 24, z), 1.1, 1.1), Hue.Wood, 4)
                .Add(Box(x + 8 * a.Out, high + 14 + wind, z, 15, 9, 1.8, .8), cloth, 4);
        }
        // A lifted foot stretches the tower on its side by twice the lift, and the flags sway
        // against each other.
        Tower(-35, 8, 12, 50 + a.Left * 2, Hue.Teal, a.Roll * .3);
        Tower(35, 8, 12, 50 + a.Right * 2, Hue.Red, -a.Roll * .3);
        t.Add(Drum(0, 40, -8, 20, 26, 17, 2), p => p.Z > 0 && Math.Abs(p.X) < 4 && p.Y is > 48 and < 58 ? Hue.Earth[1] : Sand(p));
        // shells
        foreach (var (x, y, shell) in ((double, double, Ramp)[])[(-25, 12, Hue.Pink), (26, 11, Hue.Cloud), (-20, 38, Hue.Cloud), (22, 38, Hue.Pink)])
            t.Add(Egg(x, y, 22, 4.6, 4, 2.4), p => Odd((p.X - x) / 1.7 + 20) ? shell[4] : shell[5]);
        foreach (int side in (int[])[-1, 1])                             // a spade and a bucket
        {
            double up = a.Mood switch { Mood.Cross => 18, Mood.Yawn => 30, _ => 4 }, front = a.Mood == Mood.Cross ? 34 : 24;
            // The hand carries the end of the arm and whatever it holds. It is at a height of 22
            // at rest, 36 when cross and 48 in a yawn, and the elbow follows by half.
            V3 hand = new((a.Mood == Mood.Cross ? 38 : 46) * side, 18 + up, front);
            t.Add(Hose((42 * side, 24, 14, 5), (45 * side, 18 + up * .5, 20, 4.6), (hand.X, hand.Y, hand.Z, 5.4)), Sand);
            if (side == a.Out) t.Add(Rod(new(hand.X, hand.Y - 10, hand.Z), new(hand.X, hand.Y + 16, hand.Z + 2), 1.6, 1.6), Hue.Wood, 4)
                .Add(Egg(hand.X, hand.Y + 22, hand.Z + 2, 8, 10, 2.4), Hue.Red, gloss: 1);
            else t.Add(Drum(hand.X, hand.Y - 15, hand.Z + 2, 7, 13, 9.4, 1), Hue.Blue, gloss: 1);
        }
        t.Cap(-3, 66, -8, 12);
        return t.Eyeballs(Hue.Earth, a, 13, 30, 10, 16);
    }

    /// <summary>The landlord of the rocks. It knows all notes and plays one.</summary>
    public static Toy GrandPianope(Pose a)
    {
        var t = Paws(a, 24, 8, 16);
        Ramp c = Hue.Purple;
        var stand = t.Here;
        Ink Lacquer(V3 p) => c[2];
        t.Add(Join(5, Box(0, 6, -2, 88, 34, 34, 4), Egg(-16 * a.Out, 23, -20, 26, 17, 18)), Lacquer, gloss: 1);
        t.Add(Box(0, 38, -2, 84, 2, 30, 1), Hue.Yellow, 3);
        // the lid is up
        double open = a.Mood switch { Mood.Yawn => 64, Mood.Cross => 20, _ => 42 + a.Roll };
        t.Here = stand.Move(0, 40, -18).Turn(-90 + open, 0, 0);
        t.Add(Box(0, -2, 0, 88, 4, 4, 1), c, 2).Add(Join(6, Box(0, 0, 18, 86, 3.4, 36, 1.4), Box(-14 * a.Out, 0, 34, 52, 3.4, 18, 1.4)), p =>
            Math.Abs(p.X) > 40 ? c[3] : c[1], gloss: 1);
        t.Here = stand;
        // the keys, which are its teeth
        double bite = a.Mood == Mood.Cross ? 4 : 0;
        t.Add(Box(0, 3, 21, 92, 5, 18, 1.4), c, 3);
        for (int i = -6; i < 7; i++)
        {
            // The && binds before the ||: a nod presses keys 2 to 4, a cross mood every second
            // one. Bite lifts the whole row by 4 and a yawn drops it by 5, so the tops of the
            // cross teeth alternate by 3.
            double down = a.Mood == Mood.Nod && i is > 1 and < 5 || a.Mood == Mood.Cross && Noise.Wrap(i, 2) == 0 ? 3 : 0, gape = a.Mood == Mood.Yawn ? -5 : 0;
            t.Add(Box(i * 6.4, 8 - down + gape + bite, 23, 5.8, 4, 15, .8), Hue.Cloud, 5);
            // No black key follows the white keys 0 and 3 of each seven, which leaves groups of
            // two and three as on a real piano. The row starts at -6, and a plain % would give -4
            // for key -4 instead of 3. A black key sinks with the white one to its left.
            if (Noise.Wrap(i, 7) is not (0 or 3)) t.Add(Box(i * 6.4 + 3.2, 11.6 - down + gape + bite, 19, 3.4, 3.4, 9, .6), Hue.Ink, 1);
        }
        foreach (int side in (int[])[-1, 1])
        {
            t.Add(Box(45 * side, 4, 18, 6, 14, 24, 2), c, 3);
            // candlesticks for the late hours
            double lift = side < 0 ? a.Left : a.Right;
            t.Add(Hose((40 * side, 26, 15, 1.6), (44 * side, 23, 24, 1.6), (45 * side, 28 + lift, 26, 2)), Hue.Yellow, 4)
                .Add(Drum(45 * side, 29 + lift, 26, 3.2, 9, 3, .6), Hue.Cream, 5)
                .Add(Egg(45 * side, 41 + lift, 26, 2.4, 4.4, 2.4), Hue.Lava, 4, gloss: -1);
        }
        t.Cap(14 * a.Out, 41, 2, 12);
        return t.Eyeballs(c, a, 14, 28, 9.6, 0);
    }

    /// <summary>The landlord of the cinders. Three hundred candles, give or take.</summary>
    public static Toy BirthdazeCake(Pose a)
    {
        var t = Paws(a, 18, 12, 8);
        // The edge of the icing runs in seven waves, from 2 to 10 below the top: for the lower
        // tier, whose top is at 45, between 35 and 43. The callers pass top as the drum's base
        // plus its height, so change them together.
        Ink Layer(V3 p, double top) => p.Y > top - 6 - 4 * Math.Sin(Math.Atan2(p.X, p.Z) * 7) ? Hue.Pink[4] : Joint(p.Y + 200, 13) ? Hue.Red[3] : Hue.Cream[4];
        t.Add(Drum(0, 0, 0, 48, 4, 50, 1.4), Hue.Cloud, 5);
        t.Add(Drum(0, 3, 0, 41, 42, 40, 5), p => Layer(p, 45)).Add(Drum(0, 44, -2, 26, 20, 25, 4), p => Layer(p, 64));
        var stand = t.Here;
        for (int i = 0; i < 14; i++)
        {
            // The 14.0 keeps the division from dropping fractions, so the last gap is as wide as
            // the others. Even places get a blob of cream, odd ones a candle, which is built at
            // zero because t.Here already stands there.
            t.Here = stand.Turn(0, i * 360 / 14.0).Move(0, 46, 33);
            if (i % 2 == 0) t.Add(Join(1, Ball(0, 0, 0, 4.4), Ball(0, 3.4, 0, 2.4)), Hue.Cloud, 5);
            else Candle(0, 0, 0, i, 11);
        }
        t.Here = stand;
        // The 40 keeps the seed above zero, as x + z goes down to -26. The candle at (-16, 6) gets
        // seed 30 and so blue wax.
        foreach (var (x, z) in ((double, double)[])[(-16, 6), (16, 6), (-12, -14), (12, -14), (0, 14)]) Candle(x, 63, z, (int)(x + z) + 40, 14);
        foreach (int side in (int[])[-1, 1])
        {
            double up = a.Mood switch { Mood.Cross => 12, Mood.Yawn => 30, _ => 0 }, front = a.Mood == Mood.Cross ? 34 : 16, x = a.Mood == Mood.Cross ? 41 : 49;
            t.Add(Hose((39 * side, 26, 6, 6), (46 * side, 22 + up * .6, 10, 5), (x * side, 16 + up, front, 6.4)), Hue.Pink, 4);
            // a fork, should anybody dare to eat the cake
            if (side == a.Out) t.Add(Rod(new(x * side, 4 + up, front + 3), new(x * side, 30 + up, front + 5), 1.6, 1.6), Hue.Stone, 4)
                .Add(Box(x * side, 29 + up, front + 5, 9, 4, 2.4, 1), Hue.Stone, 4)
                    .Add(Rod(new((x - 3.6) * side, 32 + up, front + 5), new((x - 3.6) * side, 40 + up, front + 5), 1.2, .8), Hue.Stone, 4)
                .Add(Rod(new(x * side, 32 + up, front + 5), new(x * side, 40 + up, front + 5), 1.2, .8), Hue.Stone, 4)
                .Add(Rod(new((x + 3.6) * side, 32 + up, front + 5), new((x + 3.6) * side, 40 + up, front + 5), 1.2, .8), Hue.Stone, 4);
        }
        t.Cap(-2, 65, -3, 11);
        return t.Eyeballs(Hue.Cream, a, 13.5, 27, 10, 16);

        // Adds one candle at t.Here; the seed picks its wax and the flame's height at rest. A
        // cross mood makes the flame taller and thicker, a yawn shrinks it.
        void Candle(double x, double y, double z, int seed, double high)
        {
            Ramp wax = ((Ramp[])[Hue.Blue, Hue.Yellow, Hue.Teal])[Noise.Wrap(seed, 3)];
            double flame = a.Mood == Mood.Cross ? 2.4 : a.Mood == Mood.Yawn ? -1 : seed % 2 * .6;
            t.Add(Drum(x, y, z, 2.2, high, 2.2, .6), p => Odd((p.Y + p.X) / 3) ? Hue.Cloud[5] : wax[3])
                .Add(Join(1, Ball(x, y + high + 3, z, 2.4 + flame * .5), Ball(x, y + high + 6 + flame, z, 1.2)), Hue.Lava, 4, gloss: -1);
        }
    }

    /// <summary>The landlord of the snow: a clock that stopped at bedtime.</summary>
    public static Toy WinterOClock(Pose a)
    {
        var t = Paws(a, 15, 10, 8);
        Ramp c = Hue.Teal;
        Ink Case(V3 p) => Math.Abs(p.X) > 15 || Joint(p.Y + 300, 40) ? c[3] : c[2];
        t.Add(Box(0, 0, 0, 50, 16, 34, 2), c, 3).Add(Box(0, 14, 0, 40, 40, 28, 1.4), Case);
        // the pendulum behind its glass
        t.Add(Box(0, 18, 13.6, 24, 32, 2, .6), Hue.Ink, 1);
        double swing = a.Mood switch { Mood.Cross => 8, Mood.Yawn => 0, _ => a.Roll * 1.3 };
        // The upper end of the rod is fixed and only the lower end moves, together with the
        // weight. Both lie at Z = 15.4 or more, in front of the pane, which ends at 14.6.
        t.Add(Rod(new(0, 50, 15.4), new(swing, 27, 15.4), 1.2, 1.2), Hue.Yellow, 4).Add(Egg(swing, 25, 15.6, 5.4, 5.4, 1.8), Hue.Yellow, 4, gloss: 1);
        t.Add(Box(0, 52, 0, 58, 46, 34, 2), c, 3).Add(Join(2, Box(0, 96, 0, 64, 5, 38, 1.6), Egg(0, 98, 0, 20, 12, 14)), c, 4);
        var stand = t.Here;
        t.Here = stand.Move(0, 75, 17).Turn(90);
        t.Add(Drum(0, -1, 0, 23.4, 3, 23.4, 1), Hue.Yellow, gloss: 1).Add(Drum(0, 1, 0, 20.6, 2, 20.6, .6), p =>
        {
            // The drum faces forward, so X and Z span the dial, and at is the angle in hours. A
            // mark is drawn near the rim within .13 of a whole hour, about 4 degrees to either
            // side.
            double r = Math.Sqrt(p.X * p.X + p.Z * p.Z), at = Math.Atan2(p.X, p.Z) * 12 / Math.Tau;
            return r > 16.4 && Math.Abs(at - Math.Round(at)) < .13 ? Hue.Ink[1] : Hue.Cream[5];
        });
        t.Here = stand;
        // snow on top of the clock, and icicles
        t.Add(Join(4, Egg(-20, 102, 2, 15, 5, 17), Egg(18, 102, 0, 17, 4.4, 18), Egg(2, 108, 0, 15, 5, 12)), Hue.Snow, 5);
        for (int i = -3; i < 4; i++)
            if (i != 0) t.Add(Rod(new(i * 9, 96, 19), new(i * 9, 90 - Noise.Wrap(i * 5, 4) * 2.4, 19), 2.6, .5), Hue.Foam, 3, gloss: 1);
        foreach (int side in (int[])[-1, 1])                             // its hands
        {
            // At rest one hand points up and the other down, and the second reaches only .8 as
            // far, like the hands of a clock.
            double up = a.Mood switch { Mood.Cross => 10, Mood.Yawn => 44, _ => side == a.Out ? 26 : -10 }, front = a.Mood == Mood.Cross ? 34 : 10,
                high = side == a.Out ? 1 : .8;
            V3 from = new(28 * side, 50, 6), to = new((a.Mood == Mood.Cross ? 34 : 48) * side * high, 50 + up, front);
            // As way has length 1, the arrowhead is 14 long however far the arm reaches: it starts
            // 3 before the end and runs 11 past it.
            V3 way = (to - from).Unit;
            t.Add(Rod(from, to, 2.4, 2.4), Hue.Ink, 2).Add(Rod(to - way * 3, to + way * 11, 6, .6), Hue.Ink, 2)
                .Add(Ball(from.X, from.Y, from.Z, 4), Hue.Yellow, 4);
        }
        t.Cap(2, 105, 0, 8.4);
        return t.Eyeballs(Hue.Cream, a, 9.4, 78, 7.6, 11);
    }

    /// <summary>The landlord of the swamp: a washing machine that has had thirty minutes left since the year it was bought.</summary>
    public static Toy EndlessRinse(Pose a)
    {
        var t = Paws(a, 20, 14, 7);
        Ramp c = Hue.Cloud;
        double shake = a.Mood == Mood.Cross ? 3 : 0, turn = (a.Left - a.Right) * .3 + (a.Mood == Mood.Cross ? 1 : 0);
        // The teal strip for the controls is tested before the rest. On the back, a frame
        // surrounds a panel whose slits begin above 30.
        t.Add(Box(0, 0, 0, 74, 84, 50, 5), p => p.Y > 67 ? Hue.Teal[3]
            : p.Z < -20 && Math.Abs(p.X) < 29 && p.Y is > 8 and < 60 ? Math.Abs(p.X) > 27 || p.Y is < 10 or > 58 || Joint(p.Y, 8) && p.Y > 30 ? c[2] : c[3]
                : c[4], gloss: 1);
        t.Add(Hose((-18, 20, -26, 3), (-20, 8, -32, 3), (-34, 4, -34, 3)), Hue.Ink, 3);
        t.Add(Box(-22, 70, 24.6, 22, 9, 3, 1), c, 5).Add(Drum(0, 0, 0, 5, 4, 4.4, .8).In(Place.Ground.Move(22, 75, 24).Turn(90)), Hue.Yellow, 4)
            .Add(Ball(8, 75, 25, 1.8), Hue.Red, 4, gloss: -1);
        // the door, which is its mouth, with the one sock that's always left in the machine
        var stand = t.Here;
        t.Here = stand.Move(0, 25, 24).Turn(90);
        t.Add(Drum(0, 0, 0, 21.6, 5, 20, 1.6), Hue.Stone, 4, gloss: 1);
        t.Add(Drum(0, 3, 0, 16.6, 2.6, 16.6, .8), p =>
        {
            // After the turn of 90, the door's Z points down, so the water is where p.Z exceeds
            // this level. The sine makes waves, and turn moves them along.
            double level = -2 + 3 * Math.Sin(p.X * .35 + turn * 4);
            // The washing is tested in coordinates that go round with the drum, while the water
            // above uses the plain ones and stays level. Two strips make the sock, a circle the
            // purple thing. They come before the mood, so they still show in a yawn.
            double x = p.X * Math.Cos(turn) - p.Z * Math.Sin(turn), z = p.X * Math.Sin(turn) + p.Z * Math.Cos(turn);
            if (Math.Abs(x - 4) < 3.4 && z is > -2 and < 11 || z is > 7 and < 12 && x is > -5 and < 8) return Odd(z / 3 + 20) ? Hue.Red[3] : Hue.Yellow[4];
            if ((x + 8) * (x + 8) + (z - 3) * (z - 3) < 14) return Hue.Purple[4];
            return a.Mood == Mood.Yawn ? Hue.Ink[1] : p.Z > level ? Hue.Sea[4] : Hue.Sea[1];
        });
        if (a.Mood == Mood.Yawn)
        {
            // Read the steps in order: go to the hinge at the left edge, swing by 70 degrees, go
            // 20 along the door to its middle, then turn the ring to face outwards.
            t.Here = stand.Move(-21, 25, 26).Turn(0, -70).Move(20, 0, 0).Turn(90);
            t.Add(Ring(0, 0, 0, 17, 3.4), Hue.Stone, 4).Add(Drum(0, -1, 0, 15, 2, 15, .6), Hue.Foam, 2);
        }
        t.Here = stand;
        // foam, as there was too much powder
        for (int i = 0; i < 11; i++)
            t.Add(Ball(-34 + i * 6.8, 2 + i * 7 % 5 + shake, 26 + i * 5 % 4, 4 + i * 3 % 4), i % 4 == 1 ? Hue.Foam : Hue.Cloud, i % 4 == 1 ? 3 : 5, gloss: 1);
        foreach (int side in (int[])[-1, 1])
        {
            double up = a.Mood switch { Mood.Cross => 14, Mood.Yawn => 30, _ => 0 }, front = a.Mood == Mood.Cross ? 38 : 16, x = a.Mood == Mood.Cross ? 42 : 50;
            // The ribs count along Y plus Z, so they keep crossing the arm whether it hangs down
            // or reaches forward.
            t.Add(Hose((37 * side, 44, 2, 5), (48 * side, 36 + up * .5, 8, 5), (x * side, 26 + up, front, 5)), p => Joint(p.Y + p.Z + 300, 4) ? Hue.Stone[3]
                : Hue.Stone[5]);
            t.Add(Join(1, Ball(x * side, 20 + up, front + 2, 6.6), Ball((x - 5) * side, 22 + up, front + 5, 3.4)), Hue.Pink, 4);
        }
        t.Add(Join(2, Ball(-22, 85, 4, 8), Ball(-12, 86, -6, 6), Ball(-28, 84, -8, 6)), Hue.Cloud, 5, gloss: 1);
        t.Cap(8, 84, 0, 12);
        return t.Eyeballs(Hue.Teal, a, 13, 57, 9.4, 0);
    }
}
