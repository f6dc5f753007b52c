/*
 * Builds small solid figures out of eggs, balls, rods, boxes and hoses, one static method to a
 * figure, with all movement taken from the Pose passed in. A method makes a Toy, fixes its
 * placement through Stand, Paws or Here, adds coloured forms, and has Look or Eyeballs put on the
 * face. Forms take the placement that Here holds when they are added, so order matters: feet that
 * must stay on the ground go in before Here is moved, and a method that moves Here for one part
 * puts the old value back. The methods share no state and do not call one another.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the sand.</summary>
static class Beach
{
    public static Toy Sandalion(Pose a)
    {
        var t = a.Stand(new Toy(18), 3.6, 3);
        // Twelve balls ring the face at half steps of 30 degrees, so none sits at the very top or
        // bottom and both sides match. For i = 0 the angle is 15 degrees, which gives x 2.5 and y
        // 23.5.
        var mane = Enumerable.Range(0, 12).Select(i => (i + .5) * Math.Tau / 12).Select(r => Ball(9.6 * Math.Sin(r), 12.5 + 11.4 * Math.Cos(r), -2.4, 3.5))
            .ToArray();
        t.Add(Join(0, mane), Hue.Earth, 3);
        t.Add(Egg(0, 12, 0, 7.8, 11.4, 2.8), p => Hue.Yellow[p.Z > .6 ? 3 : 2]);
        t.Add(Hose((0, 20, 3, 1.5), (-4, 16.5, 3.4, 1.5), (-8, 11, 1.4, 1.5)), Hue.Teal)
            .Add(Hose((0, 20, 3, 1.5), (4, 16.5, 3.4, 1.5), (8, 11, 1.4, 1.5)), Hue.Teal);
        // The end of the tail and its tuft get the same Roll * .3; with only one of them changed,
        // the tuft would come off.
        t.Add(Hose((0, 2, -4, 1), (7, 3, -9, 1), (12, 9 + a.Roll * .3, -10, 1)), Hue.Yellow).Add(Ball(12.5, 11 + a.Roll * .3, -10, 2.8), Hue.Earth);
        return t.Look(Hue.Yellow, a, 3.2, 11, 4.6);
    }

    public static Toy Deckchurl(Pose a)
    {
        var t = a.Stand(new Toy(24), 6, 2.8, 4, 2);
        foreach (int side in (int[])[-1, 1])
            t.Add(Rod(new(8.5 * side, 1, 7), new(8.5 * side, 22, -8), 1.1, 1.1), Hue.Wood, 4)
                .Add(Rod(new(8.5 * side, 1, -8), new(8.5 * side, 10, 9), 1.1, 1.1), Hue.Wood, 4);
        t.Add(Rod(new(-9.5, 22, -8), new(9.5, 22, -8), 1.4, 1.4), Hue.Wood, 4).Add(Rod(new(-9.5, 10, 9), new(9.5, 10, 9), 1.4, 1.4), Hue.Wood, 4);
        // Stripes are 3.8 wide, and adding 1.9 shifts them by half a stripe so that one is centred
        // on x = 0. The points are pairs of y and z, from the back bar down to the front bar.
        t.Add(Band(15, 1.6, (21, -7), (14, -4), (8, 0), (6, 4), (10, 9)), p => Odd((p.X + 1.9) / 3.8) ? Hue.Blue[3] : Hue.Cloud[4]);
        return t.Look(Hue.Blue, a, 3.6, 16);
    }

    public static Toy Parasoul(Pose a)
    {
        var t = new Toy(16) { Here = Place.Ground.Move(0, 1 + a.Up * 1.6, a.Reach * 2).Turn(a.Lean, 0, a.Roll) };
        t.Add(Join(3, Egg(0, 10, 0, 6.8, 7, 6.4), Hose((0, 6, 0, 5), (2 * a.Side, 2.6, -3, 3), (6 * a.Side, 2, -6, 1.4))), Hue.Cloud, 5);
        foreach (int side in (int[])[-1, 1]) t.Add(Egg(7 * side, 9 - a.Roll * side * .3, 2, 2.6, 1.7, 1.7), Hue.Cloud, 4);
        var notches = Enumerable.Range(0, 8).Select(i => (i + .5) * Math.Tau / 8).Select(r => Ball(14 * Math.Sin(r), 13.4, 14 * Math.Cos(r), 3.4)).ToArray();
        // A smaller egg is taken out to leave a shell, the clip drops what lies below y 14, and
        // the notches bite into the rim. The eight panels meet at multiples of 45 degrees while
        // the notches sit at 22.5, 67.5 and so on, so each notch falls in the middle of a panel.
        t.Add(Egg(0, 14, 0, 14, 8.6, 14).Less(Egg(0, 11.6, 0, 12.6, 6, 12.6)).Clip(new(0, -1, 0), new(0, 14, 0)).Less(Join(0, notches)),
            p => Odd(Math.Atan2(p.X, p.Z) * 8 / Math.Tau) ? Hue.Cloud[5] : Hue.Orange[3]);
        t.Add(Ball(0, 23.4, 0, 1.6), Hue.Yellow);
        return t.Look(Hue.Cloud, a, 2.9, 10, 3.8, lids: Lids.Tired);
    }

    public static Toy BeachBill(Pose a)
    {
        var t = new Toy(18);
        foreach (var (side, lift) in ((int, double)[])[(-1, a.Left), (1, a.Right)])
            t.Add(Egg(5 * side, 1.4 + lift, 5 + lift * .6, 4, 1.5, 6), Hue.Orange)
                .Add(Rod(new(5 * side, 2 + lift, 1), new(5 * side, 6, 0), 1.3, 1.3), Hue.Orange);
        // The feet are already in, so only the body bobs and leans. Width shrinks with the root of
        // the height: at Tall 1.21 the body is 1.21 times as high and about .91 times as wide.
        // Tall must be above zero.
        t.Here = Place.Ground.Move(0, 5 + a.Up, a.Reach * 2).Turn(a.Lean, 0, a.Roll).Squeeze(1 / Math.Sqrt(a.Tall), a.Tall, 1);
        t.Add(Ball(0, 13, 0, 13.4), p =>
        {
            double y = p.Y - 13, x = p.X;
            if (y * y > 132 || y > 11) return Hue.Cloud[5];
            // Adding .5 centres wedge 0 on the front. Floor comes before the cast because a cast
            // alone would round negative angles towards zero: -60 degrees gives -.5, then -1,
            // which wraps to wedge 5.
            int part = Noise.Wrap((int)Math.Floor(Math.Atan2(x, p.Z) * 6 / Math.Tau + .5), 6);
            return part switch { 1 => Hue.Red[3], 3 => Hue.Blue[3], 5 => Hue.Yellow[3], _ => Hue.Cloud[4] };
        }, gloss: 1);
        // The two halves of the bill part by half of this each: in a yawn the upper one rises to y
        // 13 and the lower one sinks to 6.6.
        double open = a.Mood == Mood.Yawn ? 4 : a.Mood == Mood.Cross ? 2 : 0;
        t.Add(Egg(0, 11 + open * .5, 14, 6.4, 2, 6), Hue.Orange, gloss: 1).Add(Egg(0, 8.6 - open * .5, 13, 5.4, 1.6, 5), Hue.Orange, 2);
        t.Add(Hose((0, 25, 0, 1), (-2, 29, -1, 1), (-5, 30, -1, .8)), Hue.Blue);
        return t.Look(Hue.Blue, a, 5, 18, 0, 1);
    }

    public static Toy Bucketeer(Pose a)
    {
        var t = a.Stand(new Toy(20), 6, 4, 3);
        t.Add(Drum(0, 0, 0, 9, 20, 12.4, 1), p => p.Y > 17 ? Hue.Red[4] : Hue.Red[3], gloss: 1);
        t.Add(Egg(0, 19.5, 0, 11, 3.6, 11), Hue.Sand);
        // hat with a feather
        t.Add(Egg(0, 23.5, 0, 15, 1.8, 11), Hue.Blue, 2).Add(Drum(0, 23, 0, 7.6, 6, 6.4, 2), Hue.Blue, 2);
        t.Add(Hose((6, 25, 4, 1.4), (11, 30, 0, 2.4), (15, 29, -6, 2.6), (17, 25, -9, 1)), Hue.Cloud, 4);
        double up = a.Mood switch { Mood.Cross => -4, Mood.Yawn => 16, _ => 6 }, front = a.Mood == Mood.Cross ? 12 : 5;
        // The hand takes only .3 of the rise, so the spade tilts as it goes up. In a yawn the hand
        // is at y 12.8 and the tip at 28; when cross they are at 6.8 and 8, with the tip pushed
        // forward to z 19.
        V3 hand = new(-13 * a.Side, 8 + up * .3, 7), tip = new(-15 * a.Side, 12 + up, 7 + front);
        t.Add(Rod(hand, tip, 1, 1), Hue.Wood).Add(Egg(tip.X, tip.Y, tip.Z, 3, 3.4, 3), Hue.Teal).Add(Ball(hand.X, hand.Y, hand.Z, 2.6), Hue.Cloud, 4);
        t.Add(Ball(14 * a.Side, 8, 4, 2.6), Hue.Cloud, 4);
        return t.Look(Hue.Red, a, 5, 12, 6, 1, Lids.Wired);
    }

    public static Toy Sunburnard(Pose a)
    {
        var t = new Toy(22);
        // Legs on a diagonal share one lift: front left goes with back right. They are added
        // before Here is set, so the body's bobbing does not move them.
        foreach (var (sx, sz, lift) in ((int, int, double)[])[(-1, 1, a.Left), (1, 1, a.Right), (-1, -1, a.Right), (1, -1, a.Left)])
            t.Add(Join(1, Rod(new(8 * sx, 4 + lift, 11 * sz), new(8 * sx, 14, 10 * sz), 4, 4.4), Egg(8 * sx, 3 + lift, 11 * sz + 2, 4.6, 3, 5.4)), Hue.Cream,
                4);
        t.Here = Place.Ground.Move(0, 10 + a.Up, a.Reach * 3).Turn(a.Lean * .5, 0, a.Roll * .5);
        t.Add(Egg(0, 9, -2, 13, 11, 17), p => p.Y > 10 && p.Z < 7 ? Hue.Orange[2] : Hue.Cream[4]);
        t.Add(Hose((0, 14, -16, 3), (3, 20, -21, 3.4), (7, 25, -20, 2)), Hue.Orange, 2);
        t.Add(Join(2, Egg(0, 20, 13, 10.4, 10, 9), Egg(0, 15.6, 20, 7.4, 5.4, 5.6)),
            p => Math.Abs(p.X) < 3.4 || p.Y < 18 && p.Z > 17 ? Hue.Cream[4] : Hue.Red[4]);    // burnt, but for the nose
        foreach (int side in (int[])[-1, 1]) t.Add(Hose((9 * side, 25, 12, 3), (12.4 * side, 19, 12, 3.6), (12 * side, 14, 12, 3)), Hue.Orange, 2);
        t.Add(Egg(0, 18.4, 25.4, 3, 2.2, 1.6), Hue.Ink, 2);
        t.Add(Egg(0, 28, 12, 14, 1.6, 13), Hue.Straw).Add(Drum(0, 28, 11, 8, 6, 6.4, 2), Hue.Straw).Add(Drum(0, 28.4, 11, 8.6, 2, 8.2, .4), Hue.Blue);
        var stand = t.Here;
        // The quarter turn lays the upright drum on its side, so the keg's ends are found by p.Y
        // in the paint below. Starting from the body's placement keeps it under the chin.
        t.Here = stand.Move(0, 6, 17).Turn(0, 0, 90);
        t.Add(Drum(0, -5, 0, 4, 10, 4, 1), p => Math.Abs(p.Y) > 3 ? Hue.Ink[3] : Hue.Wood[3]);
        t.Here = stand;
        return t.Look(Hue.Red, a, 4.8, 22.6, 0, 1);
    }

    public static Toy Luggage(Pose a)
    {
        var t = a.Stand(new Toy(28), 11, 5, 5);
        // Straw marks the corners and two straps. For 36 by 28 with strap 9, corners need |x|
        // above 14.4 and y below 3.4 or above 24.6, and the straps cover |x| from 7.4 to 10.6.
        Ink Case(V3 p, Ramp c, double w, double h, double strap)
        {
            double x = Math.Abs(p.X);
            return x > w / 2 - 3.6 && (p.Y < 3.4 || p.Y > h - 3.4) || Math.Abs(x - strap) < 1.6 ? Hue.Straw[3] : c[3];
        }
        t.Add(Box(0, 0, 0, 36, 15, 17, 2), p => Case(p, Hue.Teal, 36, 28, 9));
        t.Add(Box(0, 13, .5, 32, 3, 14, .4), Hue.Ink, 1);
        // a sleeve hangs out
        t.Add(Hose((7 * a.Side, 16, 8, 2.4), (8 * a.Side, 12, 11, 2.4), (8 * a.Side, 7, 11.5, 2.8)), p => Odd(p.Y / 2.2) ? Hue.Cloud[4] : Hue.Red[3]);
        var stand = t.Here;
        // Here moves to the back edge before turning, so the lid swings about its hinge; the box
        // is then set 8 forward to lie over the case again.
        t.Here = stand.Move(0, 16, -8).Turn(a.Mood == Mood.Yawn ? -34 : a.Mood == Mood.Cross ? -14 : -6);
        // Adding 16 turns the lid's own height of 0 to 12 into 16 to 28, so lid and case are
        // painted as one piece.
        t.Add(Box(0, 0, 8, 36, 12, 17, 2), p => Case(new(p.X, p.Y + 16, p.Z), Hue.Teal, 36, 28, 9));
        // Look comes while Here is still on the lid, so the face tilts with it. The upper case
        // below starts from the lid's placement too.
        t.Look(Hue.Teal, a, 6.4, 6.6, 0, 1, Lids.Tired);
        t.Here = t.Here.Move(3 * a.Side, 12, 7).Turn(0, 12 * a.Side);
        t.Add(Box(0, 0, 0, 20, 7, 12, 1.4), p => Case(p, Hue.Orange, 20, 40, 6));
        t.Cap(-1, 6.4, 0, 4.2);
        t.Here = stand;
        return t;
    }

    public static Toy LowTidy(Pose a)
    {
        var t = Paws(a, 26, 6, 10, 24);
        Form tub = Egg(0, 26, 0, 50, 27, 27).Clip(new(0, 1, 0), new(0, 36, 0));
        t.Add(tub.Less(Egg(0, 40, 0, 44, 18, 22)), Hue.Cloud, 4);
        // The rim is an ellipse, so a ring of radius 1 is stretched to 47 by 25. At y 36 the tub
        // measures about 46.4 by 25.1, which the ring has to follow if either is resized.
        t.Add(Ring(0, 0, 0, 1, .076).In(new Place(new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(0, 36, 0), new(47, 47, 25))), Hue.Cloud, 5);
        t.Add(Egg(0, 33, 0, 44, 3, 22), p => Odd((p.X + p.Z * 2) / 9) ? Hue.Foam[2] : Hue.Foam[1], line: false);
        // Places and sizes of the bubbles depend on i alone and not on the pose; x runs evenly
        // from -30 to 27.2.
        for (int i = 0; i < 14; i++)
            t.Add(Ball(-30 + i * 4.4, 35 + Noise.At(i, 3) * 4, -12 + 20 * Noise.At(i, 4), 4 + 3 * Noise.At(i, 5)), Hue.Cloud, 5, line: false);
        // shower, duck
        t.Add(Hose((40, 30, -14, 2), (40, 88, -14, 2), (30, 96, -12, 2), (20, 92, -10, 2)), Hue.Yellow).Add(Drum(20, 84, -10, 8, 6, 3, 1), Hue.Yellow);
        t.Add(Join(2, Egg(-22, 42, 4, 9, 6, 7), Ball(-24, 51, 6, 5.6)), Hue.Yellow, 4).Add(Egg(-25, 50, 12, 3, 1.4, 2.4), Hue.Orange);
        t.Cap(-2, 40, -8, 13);
        return t.Eyeballs(Hue.Cloud, a, 14, 25, 10, 13);
    }
}
