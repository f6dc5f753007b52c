/*
 * Builds each rock Dozer as a Toy out of simple solid forms, one method for each Dozer, from the
 * Pose it is given. A method first sets the feet with Pose.Stand or Paws, which also leave
 * Toy.Here at the body's place, and later parts are measured from there; only the rocking chair
 * sets Here by itself. Where a part needs axes of its own, Here is changed for a while and must be
 * put back before the next part. The face comes after the body, through Look or Eyeballs.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the rocks.</summary>
static class Quarry
{
    public static Toy Pebblemint(Pose a)
    {
        var t = a.Stand(new Toy(18), 4, 3.2);
        var stand = t.Here;
        foreach (int side in (int[])[-1, 1])
        {
            // A Drum grows along its local y axis, so a quarter turn about z lays one cone to each
            // side. They begin 7.6 from the middle, inside the body's half width of 9, so that no
            // gap shows.
            t.Here = stand.Move(0, 8.5, 0).Turn(0, 0, 90 * side);
            t.Add(Drum(0, 7.6, 0, 1.8, 6.4, 6.4, .4), p => Odd(Math.Atan2(p.X, p.Z) * 2) ? Hue.Teal[4] : Hue.Cloud[4]);
        }
        t.Here = stand;
        t.Add(Egg(0, 8.5, 0, 9, 8.8, 7.4), p =>
        {
            // Ten units make a full turn, which gives five stripes of each colour; the number must
            // be even for the stripes to meet where Atan2 jumps from π to -π. The r * .1 shifts
            // them further round towards the rim and so bends them into a swirl.
            double x = p.X, y = p.Y - 8.5, r = Math.Sqrt(x * x + y * y);
            return r < 4.8 && p.Z > 0 ? Hue.Red[4] : Odd((Math.Atan2(x, y) + r * .1) * 10 / Math.Tau) ? Hue.Cloud[4] : Hue.Red[3];
        }, gloss: 1);
        return t.Look(Hue.Red, a, 3.2, 9, lids: Lids.Wired);
    }

    public static Toy Doorstopper(Pose a)
    {
        var t = a.Stand(new Toy(24), 4.5, 2.8, 8.6, 1.6);
        // The hind feet are added after Stand, so they tilt with the body and do not step.
        t.Add(Egg(-5, 2, -6, 3, 2.2, 3), Hue.Cloud, 4).Add(Egg(5, 2, -6, 3, 2.2, 3), Hue.Cloud, 4);
        t.Add(Ring(0, 0, 0, 3.4, 1).In(Place.Ground.Move(0, 17, -7).Turn(90)), Hue.Red);
        // The slanting plane makes a wedge of the block: full height 18 at the back as far as z =
        // -7, then down to about 2.5 at the front, z = 10.
        t.Add(Box(0, 0, 0, 15, 18, 20, 1).Clip(new(0, 1.1, 1), new(0, 18, -7)),
            p => Hue.Wood[Math.Abs(p.X) > 4.6 && Math.Abs(p.X) < 6.6 && Noise.Wrap((int)Math.Floor(p.Y / 2), 5) != 0 ? 3 : 4]);
        return t.Look(Hue.Wood, a, 3.4, 11, 4.4);
    }

    public static Toy MountGrumpy(Pose a)
    {
        var t = a.Stand(new Toy(20), 11, 5, 10);
        Ramp[] cloth = [Hue.Red, Hue.Blue, Hue.Yellow, Hue.Teal, Hue.Pink, Hue.Cloud, Hue.Purple, Hue.Orange];
        t.Add(Drum(0, 2, 0, 20, 34, 6, 4), p => Joint(p.Y + p.X * .18, 9) ? Hue.Teal[2] : Hue.Teal[3]);
        for (int i = 0; i < 26; i++)                                     // washing, thrown on a heap
        {
            // Here r is an angle and k the distance from the middle. Steps of 2.4 radians keep
            // clumps from lining up, while k shrinks from about 19.6 at the foot to 4.6 at the
            // top. Clump 5, at y 9.25 and facing the front, is left out; clump 0 faces the front
            // too but stays, as it lies at y 3.
            double y = 3 + i * 1.25, r = i * 2.4, k = 21 - y * .48;
            if (Math.Cos(r) > .55 && y is > 9 and < 25) continue;       // leaves room for the face
            t.Add(Egg(k * Math.Sin(r), y, k * Math.Cos(r), 7.4, 3.6, 7.4), cloth[i % 8], cloth[i % 8] == Hue.Cloud ? 4 : 3);
        }
        t.Add(Hose((12, 27, 8, 3), (18, 20, 12, 3), (19, 13, 13, 3)), p => Odd(p.Y / 3) ? Hue.Cloud[4] : Hue.Red[3]);                              // a sleeve
        t.Cap(-1, 33, 0, 5);
        return t.Look(Hue.Teal, a, 6.6, 19, 8, 1);
    }

    public static Toy Cellar(Pose a)
    {
        var t = Paws(a, 20, 10, 46);
        // Tips the barrel over, so that its own y axis leads to the front. Staves and the hollow
        // in the lid count on this, and the turn by -90 below must match it, or tap, arms and face
        // would be tipped too.
        t.Here = t.Here.Turn(90);
        Ink Staves(V3 p)
        {
            double r = Math.Sqrt(p.X * p.X + p.Z * p.Z);
            if (p.Y > 27) return r > 33 ? Hue.Wood[4] : Joint(p.X, 9) ? Hue.Wood[2] : Hue.Wood[3];
            if (p.Y < -29) return r > 30 ? Hue.Wood[4] : Joint(p.X, 9) ? Hue.Wood[2] : Hue.Wood[3];
            if (Math.Abs(Math.Abs(p.Y) - 17) < 3) return Hue.Stone[2];
            // A full turn is 24 staves of 6 units, and the first unit of each is the dark joint.
            return Hue.Wood[Joint(Math.Atan2(p.X, p.Z) * 24 / Math.Tau * 6, 6) ? 2 : 3];
        }
        t.Add(Join(2, Drum(0, -30, 0, 34, 30, 40, 1), Drum(0, 0, 0, 40, 30, 34, 1)).Less(Drum(0, 27, 0, 31, 9, 31)), Staves);
        t.Here = t.Here.Turn(-90);
        // the barrel's tap is the Dozer's nose
        t.Add(Rod(new(0, -5, 24), new(0, -5, 39), 3.2, 3.2), Hue.Yellow).Add(Rod(new(0, -5, 37), new(0, -12, 38), 3, 2.6), Hue.Yellow);
        t.Add(Rod(new(0, -3, 36), new(0, 0, 36), 1.6, 1.6), Hue.Yellow).Add(Rod(new(-4.5, 1, 36), new(4.5, 1, 36), 1.8, 1.8), Hue.Red);
        foreach (int side in (int[])[-1, 1])
        {
            // Only the outer end of the arm and the hand rise. The hand's paint takes the same
            // lift off p.Y again, so that the two hoops stay 5 from its middle at any height.
            double up = a.Mood switch { Mood.Cross => 14, Mood.Yawn => 26, _ => 0 };
            t.Add(Rod(new(38 * side, -6, 6), new(47 * side, -14 + up, 12), 3.4, 3.4), Hue.Ink, 2);
            t.Add(Join(1, Drum(49 * side, -28 + up, 14, 7, 9, 9, 1), Drum(49 * side, -19 + up, 14, 9, 9, 7, 1)),
                p => Math.Abs(Math.Abs(p.Y + 19 - up) - 5) < 1.4 ? Hue.Stone[2] : Hue.Wood[4]);
        }
        t.Cap(-4, 38, 0, 16);
        return t.Eyeballs(Hue.Wood, a, 15.5, 11, 11.5, 31);
    }

    public static Toy Gravelgran(Pose a)
    {
        var t = a.Stand(new Toy(18), 4, 3);
        Ink Gravel(V3 p) => Hue.Stone[Noise.At((int)Math.Floor(p.X / 2.2 + 30), (int)Math.Floor(p.Y / 2.2 + 30), 4) > .8 ? 2 : 3];
        t.Add(Drum(0, 0, 0, 9.4, 10, 6, 3), Gravel);
        // The shawl has to stay wider than the gravel body under it: at y 10 it measures about 6.3
        // against 6.
        t.Add(Drum(0, 5, 0, 9.6, 6, 5.6, 1), p => Odd((Math.Atan2(p.X, p.Z) * 4 + p.Y) / 2) ? Hue.Purple[3] : Hue.Pink[4]);          // a knitted shawl
        t.Add(Egg(0, 14.4, 0, 7.4, 6.4, 7), Hue.Stone, 3);
        // a bun on needles
        t.Add(Join(.6, Egg(0, 18, -2.4, 7.2, 4, 5.4), Ball(0, 22.4, -2, 3.2)), Hue.Cloud, 4).Add(Rod(new(-5, 23.6, -2), new(5, 21.4, -2), .6, .6), Hue.Red);
        return t.Look(Hue.Stone, a, 3.1, 14.4, lids: Lids.Wired);
    }

    public static Toy CoatCrook(Pose a)
    {
        var t = a.Stand(new Toy(20), 6.5, 4, 2, 3);
        t.Add(Rod(new(0, 0, -2), new(0, 33, -2), 1.7, 1.7), Hue.Wood);
        foreach (int side in (int[])[-1, 1]) t.Add(Hose((0, 30, -2, 1.2), (7 * side, 32, -2, 1.2), (9.6 * side, 36, -2, 1.5)), Hue.Wood);
        // The order of the tests decides what lies on top: the front seam, then the buttons, then
        // the belt. A button row at y 10 to 11 therefore shows on the belt, which spans 8.6 to 11.
        t.Add(Join(2, Drum(0, 1, 0, 10.4, 19, 6.4, 2), Egg(0, 20, 0, 9.4, 4.4, 6)),
            p => Math.Abs(p.X) < .9 && p.Z > 2 ? Hue.Earth[1] : Math.Abs(Math.Abs(p.X) - 2.6) < .8 && Joint(p.Y, 5) && p.Z > 2 ? Hue.Yellow[4]
                : p.Y is > 8.6 and < 11 ? Hue.Earth[2]
            : Hue.Earth[4]);
        foreach (int side in (int[])[-1, 1])
        {
            // The shoulder stays at y 19 while elbow, cuff and hand rise by more and more of this
            // lift. In a yawn the hand reaches 4 + 14 * 1.6 = 26.4, level with the middle of the
            // head.
            double up = a.Mood switch { Mood.Cross => 8, Mood.Yawn => 14, _ => 0 };
            t.Add(Hose((8 * side, 19, 0, 3), (13 * side, 12 + up, 2, 2.8), (13.4 * side, 7 + up * 1.5, 4, 2.6)), Hue.Earth, 4)
                .Add(Ball(13.4 * side, 4 + up * 1.6, 5, 2.4), Hue.Cloud, 4);
        }
        t.Add(Egg(0, 26, 0, 7.6, 6.4, 6.6), Hue.Wood, 4).Add(Ring(0, 20.6, 0, 6, 2.2), Hue.Red);
        t.Add(Egg(0, 31, 0, 11.4, 1.5, 10), Hue.Ink, 2).Add(Drum(0, 31, 0, 7, 6.4, 5.6, 1.6), p => p.Y < 33 ? Hue.Red[3] : Hue.Ink[2]);
        return t.Look(Hue.Wood, a, 3.4, 26.4, a.Mood == Mood.Yawn ? 4 : 0);
    }

    public static Toy Marblemouth(Pose a)
    {
        var t = a.Stand(new Toy(18), 6, 4, 3, 2);
        t.Add(Drum(0, 0, 0, 9.6, 3, 9, .6), Hue.Stone, 4)
            .Add(Drum(0, 3, 0, 6.4, 6, 6.4, .4), p => Joint(Math.Atan2(p.X, p.Z) * 3, 2) ? Hue.Cloud[2] : Hue.Cloud[4]);
        t.Add(Join(2, Egg(0, 12, 0, 13.4, 5, 7), Rod(new(0, 12, 0), new(0, 18, 0), 4.4, 4)), Hue.Cloud, 4);
        t.Add(Join(2, Egg(0, 26, 0, 9, 10, 8.6), Ball(-6, 21.6, 4, 4.4), Ball(6, 21.6, 4, 4.4)), Hue.Cloud, 4);              // cheeks full of marbles
        foreach (int side in (int[])[-1, 1]) for (int i = 0; i < 4; i++) t.Add(Egg((9 - i * 1.4) * side, 27 + i * 2.4, -1 + i * 1.6, 2.4, 1.6, 1.6), Hue.Leaf);
        // In a yawn the marbles sit at the front of the cheeks, z 8.4; in a blow they are at z 16,
        // clear of the head.
        if (a.Mood is Mood.Yawn or Mood.Cross)
            foreach (var (x, y, c) in ((double, double, Ramp)[])[(-2.6, 19.6, Hue.Red), (1.4, 18.6, Hue.Yellow), (3.4, 21, Hue.Teal)])
                t.Add(Ball(x, y, a.Mood == Mood.Cross ? 16 : 8.4, 2.3), c, gloss: 1);
        return t.Look(Hue.Cloud, a, 4.4, 27, a.Mood == Mood.Yawn ? 0 : 7, 1, Lids.Tired);
    }

    public static Toy Rockachair(Pose a)
    {
        // Lifted feet become tilt: the two walking drawings give 6.8 and -3.2 degrees, the yawn
        // -11.7 and the blow 8.8.
        var t = new Toy(24) { Here = Place.Ground.Move(0, 0, a.Reach * 3).Turn(a.Lean * .9 + a.Left * 2 - a.Right * 2) };      // it rocks instead of walking
        foreach (int side in (int[])[-1, 1])
        {
            t.Add(Hose((15 * side, 7, -21, 1.6), (15 * side, 2.6, -12, 1.8), (15 * side, 1.6, 0, 1.8), (15 * side, 2.6, 12, 1.8), (15 * side, 6, 19, 1.6)),
                Hue.Wood, 2);
            t.Add(Rod(new(13 * side, 2, 10), new(13 * side, 21, 10), 1.5, 1.5), Hue.Wood)
                .Add(Rod(new(13 * side, 2, -9), new(13 * side, 14, -9), 1.5, 1.5), Hue.Wood);
            t.Add(Rod(new(14 * side, 22, 13), new(13 * side, 24, -10), 2, 1.8), Hue.Wood, 4)
                .Add(Rod(new(12 * side, 12, -10), new(12.6 * side, 39, -15), 1.7, 1.7), Hue.Wood);
        }
        t.Add(Box(0, 11, 0, 29, 3, 24, 1), Hue.Wood, 4)
            .Add(Box(0, 13, 1, 25, 4.6, 21, 2.2), p => Odd(p.X / 4.6) == Odd(p.Z / 4.6) ? Hue.Teal[3] : Hue.Cream[4]);
        var stand = t.Here;
        // The back rest leans 11 degrees, much like the posts behind it. Look is called before
        // Here is put back, so that the face lies on the rest and leans with it.
        t.Here = stand.Move(0, 17, -10.6).Turn(-11);
        t.Add(Box(0, 2, 0, 22, 19, 4, 1.6), Hue.Wood, 4);
        t.Add(Hose((-13, 21.4, 0, 2.4), (-6, 24, 0, 2.8), (0, 25, 0, 3), (6, 24, 0, 2.8), (13, 21.4, 0, 2.4)), Hue.Wood);
        t.Look(Hue.Wood, a, 5.6, 14.4, 7.4, 1, Lids.Uneven);
        t.Here = stand;
        return t;
    }
}
