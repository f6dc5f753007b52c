/*
 * Builds the pasture and zoo animals as solid toys, each in the pose it is given. An animal starts
 * with Legs or Upright, which put the feet on the ground and then set the toy's Here to the place
 * of the body. Forms added after that are measured from Here and move with it, and so are the
 * positions that the colouring functions get. Body, head and trimmings follow, and Gaze comes last
 * because it looks for the front of what has been built. A method that moves Here for one part has
 * to put it back before going on.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The animals of the pasture. Unlike Dozers, they have no feet of fog and no tired lids, only plain dark eyes.</summary>
static class Animals
{
    /// <summary>
    /// One picture for each mood, parted by blank lines. Gaze takes the mood's number as the index,
    /// so the pictures have to stay in the order of Mood's values, and a mood past the fourth would
    /// be out of range.
    /// </summary>
    static readonly Canvas[] Eye = PixelMap.Set("k:ink0 w:cloud5 l:ink2", """
        wk
        kk
        kk

        ..
        kk
        ..

        ..
        kk
        ..

        kk
        wk
        kk
        """);

    /// <summary>
    /// Sticks an eye at each side of the middle, at height y on the front of the toy as built so
    /// far. Call it once the head is there and Here is back at the body's place. It returns the
    /// toy, so that it can end a method.
    /// </summary>
    static Toy Gaze(this Toy t, Pose a, double apart, double y)
    {
        // The eyes face slightly outwards, by .3 to their side for 1 ahead, to follow the curve of
        // a head.
        foreach (int side in (int[])[-1, 1]) t.Stick(t.Front(apart * side, y), new(side * .3, 0, 1), _ => Eye[(int)a.Mood]);
        return t;
    }

    /// <summary>
    /// Sets four legs at the corners x and z from the middle, each r thick, and leaves Here at the
    /// hips. Heights used afterwards count from there: with high at 4.4, a form at y 7 is 11.4
    /// above the ground while the pose's Up is 0.
    /// </summary>
    static Toy Legs(Pose a, double x, double z, double r, double high, Ramp ramp, int step = 3)
    {
        // Legs go in pairs across the body: front left with back right on a.Left, the other two on
        // a.Right. A lift of 2 raises a foot by 1.6 and brings it forward by 1. The tops stay put
        // and reach 2 above the hips, so that no gap opens when the body bobs.
        var t = new Toy(24);
        foreach (var (sx, sz, lift) in ((int, int, double)[])[(-1, 1, a.Left), (1, 1, a.Right), (-1, -1, a.Right), (1, -1, a.Left)])
            t.Add(Rod(new(x * sx, r * .8 + lift * .8, z * sz + lift * .5), new(x * sx, high + 2, z * sz), r, r), ramp, step);
        // Set only after the legs are added, or they would bob and tilt with the body. Four-legged
        // animals take just part of the pose's movement; Upright takes Up, Lean and Roll in full.
        t.Here = Place.Ground.Move(0, high + a.Up * .7, a.Reach * 2).Turn(a.Lean * .5, 0, a.Roll * .4);
        return t;
    }

    public static Toy LawnSheep(Pose a)
    {
        var t = Legs(a, 4.4, 5, 2, 4.4, Hue.Cream, 2);
        var wool = new List<Form> { Egg(0, 7, -2, 8.4, 7, 9) };
        // Two rings of eight tufts round the body. The upper one is drawn in to .7 and turned by
        // .4, about half a step, so that its tufts sit over the gaps below. i = 0 lies at (0, 5,
        // 7), and i = 8 at about (2.2, 11, 3.8).
        for (int i = 0; i < 16; i++)
        {
            double r = i * Math.Tau / 8 + (i < 8 ? 0 : .4), y = i < 8 ? 5 : 11, k = i < 8 ? 1 : .7;
            wool.Add(Ball(8 * k * Math.Sin(r), y, -2 + 9 * k * Math.Cos(r), 3.8));
        }
        t.Add(Join(0, [.. wool]), Hue.Grass, 3);
        foreach (var (x, y, z) in ((double, double,
            double)[])[(-7, 12, 2), (6, 14, -3), (-3, 15, -6), (10.4, 7, -4), (-10.4, 7, -5)]) t.Add(Ball(x, y, z, 1.5), Hue.Cloud, 5, line: false);
        t.Add(Egg(0, 9, 10.5, 4.8, 5.4, 4.4), Hue.Cream, 4);
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(6.4 * side, 10, 9.5, 3, 1.5, 1.6), Hue.Cream, 3);
        // The tuft sits on the crown, as the head's top is at 9 + 5.4 = 14.4.
        t.Add(Join(0, Ball(-2, 14.4, 9, 2.8), Ball(2, 14.6, 9, 3)), Hue.Grass);
        return t.Gaze(a, 2.4, 9.6);
    }

    public static Toy BunCow(Pose a)
    {
        var t = Legs(a, 5, 6, 2.2, 5, Hue.Cream);
        // a bun with a glazed top, cut crosswise
        t.Add(Egg(0, 7, -2, 10.4, 8.6, 12.4),
            p => p.Y < 5 ? Hue.Cream[4] : p.Y > 8 && (Math.Abs(p.X) < 1.4 || Math.Abs(p.Z + 3) < 1.4) ? Hue.Cream[4] : Hue.Orange[2], gloss: 1);
        t.Add(Egg(0, 11, 12, 6.4, 6.4, 5), p => p.Y < 8 ? Hue.Cream[4] : Hue.Orange[2], gloss: 1).Add(Egg(0, 8, 16, 4.6, 3.2, 2.6), Hue.Pink, 4);
        foreach (int side in (int[])[-1, 1])
            t.Add(Hose((4 * side, 16, 11, 1.6), (7 * side, 18, 11, 1.5), (7.6 * side, 21, 11, 1)), Hue.Cream, 5)
                .Add(Egg(8.4 * side, 12.6, 10.5, 3.2, 1.7, 1.5), Hue.Orange, 2);
        t.Add(Hose((0, 10, -13, .9), (3, 7, -16, .9), (3, 3, -17, 1.6)), Hue.Orange, 2);
        return t.Gaze(a, 3, 12.4);
    }

    public static Toy TinTortoise(Pose a)
    {
        var t = Legs(a, 6, 6, 2.5, 3, Hue.Teal);
        t.Add(Hose((0, 3, 8, 2.6), (0, 6, 12, 4.2)), Hue.Teal).Add(Rod(new(0, 2, -9), new(0, 1.5, -13), 1.4, .7), Hue.Teal);
        t.Add(Drum(0, 0, 0, 10, 10, 10, 1), p => Hue.Stone[Joint(p.Y, 3) ? 3 : 4], gloss: 1);
        // The label is .4 wider than the tin, so that it covers it. The angle is scaled to run
        // from -7 to 7 round the tin, with 0 straight ahead.
        t.Add(Drum(0, 2.6, 0, 10.4, 4.6, 10.4, .4), p => Joint(Math.Atan2(p.X, p.Z) * 14 / Math.Tau, 7) ? Hue.Yellow[4] : Hue.Red[3]);
        t.Add(Ring(0, 10, 0, 9.4, 1), Hue.Stone, 4);
        var stand = t.Here;
        // Here becomes the hinge at the back of the rim. The lid's middle is 8 in front of it and
        // its radius is 8, so its back edge lies on the hinge and the turn tips it open from
        // there.
        t.Here = stand.Move(0, 10, -8).Turn(-38);
        // the lid, half open
        t.Add(Drum(0, 0, 8, 8, 1, 8, .4), p => Math.Sqrt(p.X * p.X + (p.Z - 8) * (p.Z - 8)) is > 5 and < 6.2 ? Hue.Stone[3] : Hue.Stone[4]);
        // Back to the body's place, or the eyes would be set from the tilted lid.
        t.Here = stand;
        return t.Gaze(a, 2.2, 7.6);
    }

    public static Toy LogGoat(Pose a)
    {
        var t = Legs(a, 4.2, 7, 1.9, 6, Hue.Wood, 2);
        var stand = t.Here;
        // A drum stands upright, so Here is turned by 90 to lay the log along the body. In the
        // colouring below, p.Y therefore runs along the log from -11 to 10: beyond 9.4 either way
        // are the cut ends with their rings, and between them is bark lined by the angle.
        t.Here = stand.Move(0, 6, -1).Turn(90);
        t.Add(Drum(0, -11, 0, 6.8, 21, 6.8, 1),
            p => Math.Abs(p.Y) > 9.4 ? Hue.Straw[Joint(Math.Sqrt(p.X * p.X + p.Z * p.Z), 3) ? 2 : 4] : Hue.Wood[Joint(Math.Atan2(p.X, p.Z) * 3, 3) ? 2 : 3]);
        t.Here = stand;
        t.Add(Hose((0, 9, 8, 3.4), (0, 14, 11, 3.8)), Hue.Wood).Add(Egg(0, 14, 13.4, 4.4, 4.8, 4.6), Hue.Straw, 4)
            .Add(Rod(new(0, 10, 16), new(0, 5.4, 16), 1.8, .8), Hue.Cloud, 4);
        foreach (int side in (int[])[-1, 1])
            t.Add(Hose((2.4 * side, 18, 11, 1.3), (4 * side, 23, 8, 1.2), (6 * side, 25, 3, .9)), Hue.Wood, 2)
                .Add(Egg(6.4 * side, 14, 11, 3, 1.5, 1.5), Hue.Straw, 3);
        t.Add(Egg(5.6, 25, 6, 2.8, 1.5, 1.8), Hue.Leaf, 4);
        return t.Gaze(a, 2.4, 15);
    }

    // ---- for the zoo ----

    static Toy Tail(this Toy t, Ramp ramp, int step, params (double, double, double, double)[] at) => t.Add(Hose(at), ramp, step);

    /// <summary>A bird or beast that walks on two feet.</summary>
    static Toy Upright(Pose a, double apart, double high, Ramp ramp)
    {
        // The feet are added while Here is still on the ground, so they don't lean with the body.
        // No legs join them to it: an animal that stands high has to add its own, as WaltzingHare
        // does.
        var t = new Toy(20);
        foreach (var (side, lift) in ((int, double)[])[(-1, a.Left), (1, a.Right)]) t.Add(Egg(apart * side, 1.2 + lift, 2.4 + lift * .5, 2.8, 1.3, 4), ramp);
        t.Here = Place.Ground.Move(0, high + a.Up, a.Reach * 2).Turn(a.Lean, 0, a.Roll);
        return t;
    }

    public static Toy PoliteFox(Pose a)
    {
        var t = Legs(a, 3.6, 5.4, 1.7, 4.6, Hue.Ink, 2);
        t.Add(Egg(0, 5, -1, 5.6, 5, 9), p => p.Y < 2.4 ? Hue.Cream[5] : Hue.Orange[3]);
        // The tail swings to the side that a.Out gives, and its tip is pale above 14.
        t.Add(Hose((0, 6, -9, 2), (4 * a.Out, 9, -13, 3.4), (7 * a.Out, 14, -13, 3), (8 * a.Out, 17, -12, 1)), p => p.Y > 14 ? Hue.Cream[5] : Hue.Orange[3]);
        t.Add(Join(1.4, Egg(0, 11, 8, 6, 5.2, 5), Hose((0, 9.6, 11, 2.6), (0, 9, 15.4, 1))), p => p.Y < 10 ? Hue.Cream[5] : Hue.Orange[3])
            .Add(Ball(0, 9.4, 16, 1.1), Hue.Ink, 1);
        foreach (int side in (int[])[-1, 1]) t.Add(Hose((4 * side, 14, 7, 2), (5.4 * side, 18.6, 7, .7)), Hue.Orange, 2);
        double lift = a.Mood == Mood.Yawn ? 5 : 0;                      // raises its hat
        // Brim, crown and the edge of the red band all need the same lift. In a yawn the crown
        // starts at 21.4, so a band edge left at 18.4 would lie below it and the red would be
        // gone.
        t.Add(Egg(0, 16.4 + lift, 7, 6, 1, 5.4), Hue.Ink, 2).Add(Drum(0, 16.4 + lift, 7, 3.6, 6, 4, .8), p => p.Y < 18.4 + lift ? Hue.Red[3] : Hue.Ink[2]);
        return t.Gaze(a, 2.6, 11.6);
    }

    public static Toy WaltzingHare(Pose a)
    {
        var t = Upright(a, 3, 5, Hue.Ink);
        foreach (int side in (int[])[-1, 1]) t.Add(Rod(new(2.6 * side, -3, 0), new(2.6 * side, 2, 0), 1.6, 1.8), Hue.Ink, 2);
        // The shirt front is a wedge on the front only: it starts at a point at y -1 and widens
        // upwards, to 2 on either side at y 4.
        t.Add(Join(1, Egg(0, 5, 0, 5, 5.6, 4.4), Hose((-3, 3, -3, 1.8), (-4, -2, -5, 1)), Hose((3, 3, -3, 1.8), (4, -2, -5, 1))),
            p => p.Z > 2 && Math.Abs(p.X) < (p.Y + 1) * .4 ? Hue.Cloud[5] : Hue.Ink[2]);      // in tails
        t.Add(Egg(0, 13.4, 1, 5.4, 5, 5), Hue.Earth, 4).Add(Egg(0, 11.4, 5, 2.8, 2, 1.8), Hue.Cream, 5).Add(Ball(0, 12.6, 6.6, .9), Hue.Pink, 2);
        t.Add(Join(0, Egg(-1.8, 8.8, 5, 1.8, 1.4, .9), Egg(1.8, 8.8, 5, 1.8, 1.4, .9)), Hue.Red);
        foreach (int side in (int[])[-1, 1])
        {
            // Side cancels itself out in the tip's roll, so both ears sway the same way: a roll of
            // 2 puts the tips at 5 and -3.8.
            t.Add(Hose((2.4 * side, 17, 0, 1.5), (3.6 * side, 23, -1, 2.1), ((4.4 + a.Roll * side * .3) * side, 27.6, -2, 1.1)),
                p => p.Y > 24 ? Hue.Ink[2] : Hue.Earth[4]);
            // Side times a.Out raises one arm and lowers the other. The glove repeats the arm's
            // formula with slightly larger numbers, so change both together or the hand comes off.
            t.Add(Hose((4.6 * side, 8, 1, 1.5), (9 * side, 8 + side * a.Out * 2.4 + a.Roll * .4 * side, 4, 1.4)), Hue.Ink, 2)
                .Add(Ball(10 * side, 8.4 + side * a.Out * 2.6 + a.Roll * .4 * side, 4.6, 1.5), Hue.Cloud, 5);     // holds a partner who isn't there
        }
        return t.Gaze(a, 2.6, 14.4);
    }

    public static Toy SandPenguin(Pose a)
    {
        var t = Upright(a, 3.4, 1.6, Hue.Orange);
        // Pale in two places: an oval belly about 5.5 to either side and 8 up and down from y 8,
        // and a face between 12 and 18.6.
        t.Add(Join(2, Egg(0, 8, 0, 7.8, 8.6, 7), Egg(0, 17, .6, 6, 5.6, 5.6)),
            p => p.Z > 1.6 && p.X * p.X / 30 + (p.Y - 8) * (p.Y - 8) / 64 < 1 || p.Z > 2 && p.Y is > 12 and < 18.6 && Math.Abs(p.X) < 4 ? Hue.Cream[5]
                : Hue.Sand[1]);
        t.Add(Egg(0, 15.4, 7, 2.2, 1.3, 2.8), Hue.Orange);
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(8 * side, 9 + (a.Mood == Mood.Cross ? 3 : 0), 0, 1.6, 5, 2.8), Hue.Sand, 1);
        t.Add(Hose((-5.6, 20, 4, 1), (0, 21, 6, 1), (5.6, 20, 4, 1)), Hue.Red).Add(Egg(-2.7, 20.6, 6, 2.4, 1.6, 1), Hue.Teal, 4)
            .Add(Egg(2.7, 20.6, 6, 2.4, 1.6, 1), Hue.Teal, 4);          // goggles
        return t.Gaze(a, 2.4, 17);
    }

    public static Toy RockOwl(Pose a)
    {
        var t = Upright(a, 3.2, 1.4, Hue.Yellow);
        // Using the distance from the middle makes the chest pattern the same on both sides: its
        // bands drop by 2 for every 3 outwards.
        t.Add(Join(2, Egg(0, 8, 0, 8.6, 8.6, 7.4), Egg(0, 15, 0, 8.4, 6, 7)),
            p => p.Z > 3 && p.Y < 11 && Math.Abs(p.X) < 5 ? Hue.Stone[Odd(p.Y / 2 + Math.Abs(p.X) / 3) ? 3 : 5] : Hue.Stone[2]);
        foreach (int side in (int[])[-1, 1])
        {
            // The pale discs lie round the eyes, which Gaze puts at 3.2 and 15.6, so move them
            // together.
            t.Add(Hose((5 * side, 19, 1, 2), (8 * side, 24, 0, .7)), Hue.Stone, 2).Add(Egg(3.4 * side, 15.4, 5.6, 3.9, 4, 1.8), Hue.Cream, 5);
            t.Add(Egg(8.6 * side, 8 + (a.Mood == Mood.Cross ? 4 : 0), -1, 2, 6, 4.4), Hue.Stone, 1);
        }
        t.Add(Egg(0, 13, 7.6, 1.3, 1.9, 1.4), Hue.Yellow);
        return t.Gaze(a, 3.2, 15.6);
    }

    public static Toy TeaDragonet(Pose a)
    {
        var t = Legs(a, 4.4, 5, 2, 3.4, Hue.Leaf);
        t.Add(Egg(0, 6, -1, 7, 6.6, 8.4), p => p.Y < 3 ? Hue.Cream[4] : Hue.Leaf[3], gloss: 1);
        t.Tail(Hue.Leaf, 3, (0, 5, -8, 2.8), (4 * a.Out, 4, -13, 1.8), (8 * a.Out, 7, -14, 1));
        t.Add(Egg(0, 13, 8, 5.6, 5, 5), Hue.Leaf).Add(Egg(0, 11, 12.4, 4, 2.6, 3), Hue.Leaf, 4);
        foreach (int side in (int[])[-1, 1])
        {
            t.Add(Hose((3 * side, 17, 6, 1.1), (4 * side, 20, 4, .6)), Hue.Cream, 5);
            // The wings spread and fold with the steps: at Left 2 they are 10 from the middle, at
            // Right 2 only 6.
            t.Add(Egg((8 + a.Left - a.Right) * side, 13, -3, 4.6, 5.6, 1), Hue.Orange, 4);
        }
        for (int i = 0; i < 4; i++) t.Add(Ball(0, 13.4 - i * .8, 2 - i * 3.4, 1.5), Hue.Orange);
        // Saucer, cup and tea are stacked by height: the cup stands on 18 and is 5 high, so the
        // tea lies at 23.
        t.Add(Egg(0, 17.8, 8, 5.4, .8, 5), Hue.Cloud, 5).Add(Drum(0, 18, 8, 2.6, 5, 4, .6), p => p.Y is > 20 and < 21.4 ? Hue.Red[3] : Hue.Cloud[5])
            .Add(Egg(0, 23, 8, 3, .6, 3), Hue.Earth, 2, line: false);        // balances a cup
        return t.Gaze(a, 2.7, 14);
    }

    public static Toy SnowCamel(Pose a)
    {
        var t = Legs(a, 4.2, 6.4, 1.8, 8, Hue.Sand, 3);
        // snow on its humps
        t.Add(Join(2, Egg(0, 5, -2, 6.6, 5, 9.6), Egg(0, 10, -7, 3.8, 6.4, 3.4), Egg(0, 10, .4, 3.8, 6.4, 3.4)), p => p.Y > 13 ? Hue.Cloud[5] : Hue.Sand[4]);
        // The saddle fills the dip between the humps, whose middles are at z -7 and .4.
        t.Add(Box(0, 7, -3.4, 13.4, 3, 4.4, 1), Hue.Red);
        t.Add(Hose((0, 5, 6, 3), (0, 6, 11, 2.6), (0, 14, 13, 2.3), (0, 19, 12.6, 2.4)), Hue.Sand, 4)
            .Add(Join(1, Egg(0, 21.4, 13, 3.8, 3.4, 4), Egg(0, 20, 17, 3, 2.4, 2.8)), Hue.Sand, 4);
        t.Add(Hose((0, 12, 12.6, 3.2), (0, 14.4, 12.8, 3)), p => Odd(p.Y / 1.6) ? Hue.Red[3] : Hue.Yellow[4]);
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(3.6 * side, 24, 11.4, 1.4, 1.8, 1), Hue.Sand, 3);
        return t.Gaze(a, 2, 22.4);
    }

    public static Toy MudSwan(Pose a)
    {
        var t = Upright(a, 3.4, 2, Hue.Ink);
        // The sine lets the edge of the mud wave between heights 3 and 5 along the body.
        t.Add(Join(2, Egg(0, 6, -1, 7.6, 6.4, 9.4), Hose((0, 8, -8, 3.4), (0, 12, -12, 1.2))), p => p.Y < 4 + Math.Sin(p.Z * .9) ? Hue.Earth[3] : Hue.Cloud[4]);
        // A cross mood wins over the step; otherwise the wings rise by 1 whenever a.Left is above
        // 0.
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(7 * side, 8 + (a.Mood == Mood.Cross ? 4 : a.Left > 0 ? 1 : 0), -3, 1.8, 4.6, 7.4), Hue.Cloud, 5);
        t.Add(Hose((0, 8, 6, 2.8), (0, 13, 10, 2.2), (0, 19, 8.4, 2), (0, 23, 7, 2.2), (0, 24.4, 10, 2.8)), Hue.Cloud, 4);
        t.Add(Hose((0, 23.6, 12, 1.7), (0, 22.6, 16.4, 1)), Hue.Orange).Add(Drum(0, 26.4, 9, 2, 3, 2.8, .3), Hue.Yellow, 4);
        return t.Gaze(a, 1.9, 25);
    }

    public static Toy Unicow(Pose a)
    {
        var t = Legs(a, 4.6, 6, 2.1, 5, Hue.Cloud, 4);
        // A patch is decided by cell, 5.4 wide in x and z, so it runs straight down the flank.
        // Adding 50 keeps the cell numbers above zero on a body this small.
        t.Add(Egg(0, 7, -2, 8.6, 7.6, 11.4),
            p => Noise.At((int)Math.Floor(p.X / 5.4 + 50), (int)Math.Floor(p.Z / 5.4 + 50), 5) > .58 ? Hue.Purple[4] : Hue.Cloud[4]);
        t.Add(Egg(0, 12, 10.6, 6, 6, 5), Hue.Cloud, 4).Add(Egg(0, 9, 14.6, 4.6, 3.2, 2.6), Hue.Pink, 4);
        t.Add(Rod(new(0, 17, 12), new(0, 25.4, 14), 1.7, .5), p => Odd(p.Y / 1.6) ? Hue.Yellow[5] : Hue.Yellow[3]);
        // The mane runs from the forehead down the back as pink, teal, yellow, pink, teal.
        for (int i = 0; i < 5; i++) t.Add(Ball(0, 18 - i * 1.4, 9 - i * 2.7, 2.6), i % 3 == 0 ? Hue.Pink : i % 3 == 1 ? Hue.Teal : Hue.Yellow, 4);
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(7.6 * side, 13, 9.4, 3, 1.7, 1.5), Hue.Cloud, 3);
        t.Tail(Hue.Teal, 4, (0, 10, -13, 1.2), (3 * a.Out, 7, -16, 1.6), (4 * a.Out, 2, -16, 2));
        return t.Gaze(a, 3, 13.6);
    }
}
