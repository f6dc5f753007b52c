/*
 * Models the garden Dozers from simple solids, with one static method for each and a pose as the
 * input. A method makes a Toy, adds parts at t.Here, which says where the next parts go, and ends
 * with a face or several. A part that gets a function instead of a hue is coloured point by point,
 * in its own coordinates before t.Here turns or moves it. The pose's numbers shift and tilt parts,
 * and its mood picks other positions for some of them. Before the face is added, t.Here has to be
 * back at the body or head that wears it.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the grass.</summary>
static class Garden
{
    public static Toy Teapest(Pose a)
    {
        var t = a.Stand(new Toy(20), 4, 3.2);
        t.Add(Egg(0, 8, 0, 9.5, 8, 9.5), Hue.Blue, gloss: 1);
        t.Add(Hose((8, 4, 0, 2.8), (12, 7, 0, 2), (15, 13, 0, 1.7)), Hue.Blue);
        t.Add(Hose((-8, 12, 0, 1.1), (-13, 12.5, 0, 1.1), (-14, 7, 0, 1.1), (-8, 3, 0, 1.1)), Hue.Blue);
        // One number drives the whole lid: it rises by all of boil, and the foam below by .4 or .6
        // of it. A cross Teapest lifts the lid from 18 to 23 and the outer ball of foam from 18.5
        // to 21.5.
        double boil = a.Mood == Mood.Cross ? 5 : a.Left > 0 ? 1 : 0;
        t.Add(Join(0, Ball(-3, 16, 2, 2.8), Ball(3, 16.5 + boil * .4, 2, 3), Ball(0, 16, -3, 3), Ball(5.6, 18.5 + boil * .6, 0, 2.4)), Hue.Cloud, 4);
        var stand = t.Here;
        t.Here = stand.Move(-1, 18 + boil, 0).Turn(0, 0, -16);
        t.Add(Drum(0, 0, 0, 6, 2.2, 3.4, .6), Hue.Blue).Add(Ball(0, 3.6, 0, 1.8), Hue.Yellow);
        t.Here = stand;
        return t.Look(Hue.Blue, a, 3.8, 9, lids: Lids.Wired);
    }

    public static Toy Lawnmoor(Pose a)
    {
        var t = new Toy(24);
        foreach (int side in (int[])[-1, 1])
        {
            // The wheels are placed from the ground and not from the body, so they stay put when
            // the pose tilts or lifts the rest. The turn of 90 lays the axis of the drum sideways;
            // X and Z then measure the distance from the hub.
            t.Here = Place.Ground.Move(9 * side, 5, 2).Turn(0, 0, 90);
            t.Add(Drum(0, -1.5, 0, 5, 3, 5, .8), p => p.X * p.X + p.Z * p.Z < 5 ? Hue.Yellow[3] : Hue.Ink[2]);
        }
        t.Here = Place.Ground.Move(0, 4.5, 4).Turn(0, 0, 90);
        // The reel doesn't turn; its spiral pattern shifts instead. With 1.5 bands to a radian, a
        // shift of .4 looks like a turn of about 15 degrees.
        double roll = a.Left > 0 ? .4 : a.Right > 0 ? .8 : 0;
        t.Add(Drum(0, -7, 0, 3.4, 14, 3.4), p => Odd(p.Y * .8 + Math.Atan2(p.X, p.Z) * 1.5 + roll) ? Hue.Grass[2] : Hue.Stone[4]);
        t.Here = Place.Ground.Move(0, 4 + a.Up, a.Reach * 2).Turn(a.Lean, 0, a.Roll);
        t.Add(Egg(0, 7, -1, 7.5, 6.5, 7), Hue.Red, gloss: 1);
        foreach (int side in (int[])[-1, 1]) t.Add(Hose((5 * side, 6, -4, 1.1), (5 * side, 19, -12, 1.1)), Hue.Ink, 4);
        t.Add(Rod(new(-8, 19, -12), new(8, 19, -12), 1.5, 1.5), Hue.Ink, 2);
        return t.Look(Hue.Red, a, 3.4, 8.5);
    }

    public static Toy Grumblebee(Pose a)
    {
        var t = a.Stand(new Toy(18), 4, 3);
        var stand = t.Here;
        foreach (int side in (int[])[-1, 1])
        {
            // Multiplying both the offset and the angle by side mirrors the wing. The wings stand
            // at 50 degrees while the left foot is up and at 28 otherwise, which makes them beat
            // with the walk.
            t.Here = stand.Move(4 * side, 12, -5).Turn(0, 0, (a.Left > 0 ? 50 : 28) * side);
            t.Add(Egg(4.6 * side, 4, 0, 5.4, 3.4, 1), Hue.Foam, 3);     // wings
            t.Here = stand.Move(5 * side, 16.4, 0).Turn(0, 0, 34 * side);
            t.Add(Drum(0, 0, 0, 4, 2.6, 2.4, 1), Hue.Yellow, gloss: 1);
        }
        t.Here = stand;
        t.Add(Rod(new(0, 16, 0), new(0, 20, 0), .9, 1.5), Hue.Ink, 2);
        t.Here = stand.Move(0, 8.6, 0).Turn(90);
        // The turn of 90 points the drum's Y forward. Bands of 2.4 count from its back end at -6,
        // and the limits on p.Y leave both ends yellow.
        t.Add(Drum(0, -6, 0, 8.6, 12, 8.6, 2), p => p.Y is < 3.4 and > -5 && Odd((p.Y + 6) / 2.4) ? Hue.Ink[2] : Hue.Yellow[3]);
        t.Add(Drum(0, 5, 0, 6.8, 1.6, 6.8, .4), Hue.Cream, 4);
        t.Here = stand;
        return t.Look(Hue.Cream, a, 3, 9.6, 4.2);
    }

    public static Toy Picnicker(Pose a)
    {
        var t = a.Stand(new Toy(24), 7.5, 4.4, 4);
        // The front and back lie at Z = 10 and -10, where Z doesn't change, so the columns there
        // count along X. On the other sides X is the fixed one, and they count along Z.
        Ink Weave(V3 p) => Hue.Straw[Odd(p.Y / 2.4) == Odd((Math.Abs(p.Z) > 9 ? p.X : p.Z) / 3) ? 3 : 2];
        // The sum of Y and Z lets the squares run on from the top of the cloth, where Y is fixed,
        // down its front, where Z is. Stripes that cross give the darker red, no stripe gives
        // white, and a single one the red between.
        Ink Check(V3 p) => (Odd(p.X / 2.8), Odd((p.Y + p.Z) / 2.8)) switch { (false, false) => Hue.Cloud[5], (true, true) => Hue.Red[3], _ => Hue.Red[4] };
        t.Add(Box(0, 0, 0, 28, 17, 20, 2), Weave);
        t.Add(Box(0, 15, 0, 31, 3.6, 23, 1.4), Check);
        t.Add(Hose((-14.5, 16, 0, 1.5), (-13, 24, 0, 1.5), (-7, 30, 0, 1.5), (7, 30, 0, 1.5), (13, 24, 0, 1.5), (14.5, 16, 0, 1.5)), Hue.Wood);
        t.Add(Hose((5, 16, -4, 3), (9, 28, -5, 3.2)), p => Hue.Orange[Odd(p.Y / 2.6) ? 3 : 4]);
        t.Add(Ball(-6, 20, 2, 4), Hue.Red, gloss: 1).Add(Rod(new(-6, 23, 2), new(-5, 26, 2), .7, .6), Hue.Wood);
        return t.Look(Hue.Straw, a, 6, 10, a.Mood == Mood.Yawn ? 6 : 0, 1, Lids.Wired);
    }

    public static Toy Hedgehugger(Pose a)
    {
        var t = a.Stand(new Toy(22), 7, 4, 6);
        Ink Leaf(V3 p)
        {
            // Adding 40 keeps the row positive, so row % 2 is 0 or 1. Odd rows shift by half a
            // leaf, as bricks do: Y = 5 falls in row 42 without a shift, Y = 7 in row 43 with one.
            int row = (int)Math.Floor(p.Y / 2.2 + 40);
            return Hue.Leaf[Noise.At((int)Math.Floor(p.X / 2.6 + row % 2 * .5 + 40), row, (int)Math.Floor(p.Z / 2.6 + 40)) switch
            {
                > .86 => 4,
                < .3 => 2,
                _ => 3
            }];
        }
        t.Add(Box(0, 0, -1, 27, 27, 17, 3.4), Leaf);                    // a clipped hedge
        foreach (var (x, y, z) in ((double, double,
            double)[])[(-10, 27, 2), (7, 27, -4), (-13.4, 17, -3), (11, 22, 8), (-10, 4, 8)]) t.Add(Ball(x, y, z, 1.9), Hue.Pink, 4, line: false);
        t.Add(Join(2, Egg(0, 12, 6.5, 9.6, 8, 3), Hose((0, 8.6, 9, 3.4), (0, 8.6, 13.5, 1.7))), Hue.Cream, 4).Add(Ball(0, 9.4, 15, 1.8), Hue.Ink, 1);
        // The order is wide, front, up, while a point takes up before front. When cross, the hands
        // come in to 9 and forward to 20 for the hug; a yawn spreads them to 23 and lifts them to
        // 20.
        var (wide, front, up) = a.Mood switch { Mood.Cross => (9.0, 20.0, 10.0), Mood.Yawn => (23, 0, 20), _ => (21, 5, 12 + a.Roll * .2) };
        foreach (int side in (int[])[-1, 1])
            t.Add(Rod(new(12 * side, 12, 0), new(wide * side, up, front), 1.6, 1.6), Hue.Wood)
                .Add(Egg((wide + 1) * side, up + 1, front + 1, 3.4, 4.2, 3.4), Hue.Leaf, 4);
        return t.Look(Hue.Cream, a, 4.4, 14.6, 0, 1);
    }

    public static Toy Scarecrowd(Pose a)
    {
        var t = new Toy(14);
        t.Add(Rod(new(-4, 1, 0), new(-3, 12, 0), 1.7, 1.7), Hue.Wood).Add(Rod(new(4, 1, 0), new(3, 12, 0), 1.7, 1.7), Hue.Wood);
        foreach (var (side, lift) in ((int, double)[])[(-1, a.Left), (1, a.Right)]) t.Add(Egg(4.6 * side, 2.4 + lift, 2, 4, 2.8, 5), Hue.Cloud, 4);
        t.Here = Place.Ground.Move(0, 3 + a.Up, a.Reach * 3).Turn(a.Lean, 0, a.Roll);
        // When cross, the arms swing 9 forward and sink by 3.6, from 17 to 13.4. The sleeves and
        // the straw fingers use the same two numbers and so stay on the pole.
        double swing = a.Mood == Mood.Cross ? 9 : 0, y = 17 - swing * .4;
        t.Add(Rod(new(-22, y, swing), new(22, y, swing), 1.5, 1.5), Hue.Wood);
        t.Add(Join(2, Drum(0, 4, 0, 11, 14, 9, 2), Rod(new(-18, y - .5, swing), new(18, y - .5, swing), 3.6, 3.6)),
            p => p.Z > 5 && Math.Abs(p.X - 4) < 3 && Math.Abs(p.Y - 9) < 3 ? Hue.Yellow[3] : Odd(p.X / 5) == Odd(p.Y / 5) ? Hue.Blue[2] : Hue.Blue[3]);
        foreach (int side in (int[])[-1, 1])
            for (int i = -1; i < 2; i++) t.Add(Rod(new(22 * side, y, swing), new((25 - Math.Abs(i)) * side, y + i * 4, swing), 1.4, .8), Hue.Straw);
        // three heads on one pole, and they don't agree
        foreach (var (x, up, z, hat, mood) in ((double, double, double, Ramp,
            Mood)[])[(-13, 25, 1, Hue.Red, Mood.Nod), (13, 25.5, 1, Hue.Teal, Mood.Sleepy), (0, 28, 3, Hue.Straw, Mood.Sleepy)])
        {
            var stand = t.Here;
            // The outer heads bob with the foot on their side, the middle one doesn't. Each place
            // starts from the body's, which is why t.Here goes back to stand at the end of each
            // round.
            t.Here = stand.Move(x, up + (x < 0 ? a.Left : x > 0 ? a.Right : 0) * .4, z).Turn(-8, 0, x * .9);
            t.Add(Egg(0, 0, 0, 6.6, 6.4, 6), Hue.Cream).Add(Egg(0, 5, -1, 8.4, 1.2, 7.4), hat).Add(Drum(0, 5, -1, 5, 4.6, 3.4, 1.4), hat);
            // Only a sleepy pose lets each head have its own mood; any other mood goes to all
            // three.
            t.Look(Hue.Cream, a with { Mood = a.Mood == Mood.Sleepy ? mood : a.Mood }, 2.7, .2, 3.6);
            t.Here = stand;
        }
        return t;
    }

    public static Toy Mowsalot(Pose a)
    {
        var t = new Toy(22);
        foreach (int side in (int[])[-1, 1])
        {
            t.Here = Place.Ground.Move(17 * side, 9, 3).Turn(0, 0, 90);
            // The distances are squared: a yellow hub of radius 3, a red disc up to 6, and the
            // tyre up to the rim at 9. The first match wins, so the smaller limit has to come
            // first.
            t.Add(Drum(0, -2.5, 0, 9, 5, 9, 1.2), p => (p.X * p.X + p.Z * p.Z) switch { < 9 => Hue.Yellow[3], < 36 => Hue.Red[3], _ => Hue.Ink[2] });
        }
        t.Here = Place.Ground.Move(0, 7, 8).Turn(0, 0, 90);
        double roll = a.Left > 0 ? .5 : a.Right > 0 ? 1 : 0;
        t.Add(Drum(0, -14, 0, 6, 28, 6), p => Odd(p.Y * .5 + Math.Atan2(p.X, p.Z) * 2 + roll) ? Hue.Grass[2] : Hue.Stone[4]);
        t.Here = Place.Ground.Move(0, 6 + a.Up, a.Reach * 3).Turn(a.Lean, 0, a.Roll);
        // The dark slot of the visor is tested first and lies where the eyes go, at a height of
        // 18.6. Below 13, the front gets the upright lines of the grille.
        Ink Steel(V3 p) => p.Z > 5 && p.Y is > 15 and < 23 && Math.Abs(p.X) < 11 ? Hue.Ink[1] : p.Z > 4 && p.Y < 13 && Joint(p.X + 1.5, 4) ? Hue.Stone[1]
            : Hue.Stone[4];
        t.Add(Join(2, Drum(0, 4, 0, 11, 16, 12, 2), Egg(0, 20, 0, 12, 9, 12)), Steel, gloss: 1);
        t.Add(Hose((-12.4, 19, 2, 1.4), (-8, 24, 10, 1.6), (0, 25.5, 13, 2), (8, 24, 10, 1.6), (12.4, 19, 2, 1.4)), Hue.Yellow);
        foreach (int side in (int[])[-1, 1]) t.Add(Hose((9 * side, 8, -8, 1.6), (9 * side, 28, -17, 1.6)), Hue.Wood);
        t.Add(Rod(new(-13, 28, -17), new(13, 28, -17), 2, 2), Hue.Ink, 2);
        t.Cap(-1, 28, 0, 6);
        return t.Look(Hue.Ink, a, 5.4, 18.6, 0, 1);
    }

    public static Toy GardenParty(Pose a)
    {
        var t = Paws(a, 17, 10, 8);
        // Sixteen stripes go round, and the half puts the middle of one exactly in front. The
        // count has to be even, or two stripes of one colour would meet at the back.
        Ink Stripe(V3 p, Ramp c) => Odd(Math.Atan2(p.X, p.Z) * 16 / Math.Tau + .5) ? Hue.Cloud[4] : c[3];
        t.Add(Drum(0, 0, 0, 33, 48, 31, 3), p => Stripe(p, Hue.Teal));
        var body = t.Here;
        for (int i = 0; i < 16; i++)                                    // the hem of the roof
        {
            // The turn comes before the move, so each flap goes outwards in its own direction and
            // then tips by 8. There are 16 flaps, 22.5 degrees apart, to match the stripes of the
            // roof; change both counts together.
            t.Here = body.Turn(0, i * 22.5).Move(0, 46, 37.5).Turn(8);
            t.Add(Egg(0, 0, 0, 7.6, 7, 1.6), i % 2 == 0 ? Hue.Red : Hue.Cloud, i % 2 == 0 ? 3 : 4);
        }
        t.Here = body;
        // the roof hangs over like a night cap
        t.Add(Join(6, Drum(0, 46, 0, 39, 22, 17, 2), Hose((0, 66, 0, 16), (4, 82, 0, 11), (17, 94, 0, 7.5), (32, 92, 0, 5), (38, 84, 0, 4))),
            p => Stripe(p, Hue.Red));
        t.Add(Ball(39, 77, 1, 7), Hue.Yellow, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // At rest the balloons hang at different heights, 51 and 57, and a roll lifts one
            // while it lowers the other. The hands don't move; only the strings follow.
            var (up, front) = a.Mood switch { Mood.Cross => (30.0, 18.0), Mood.Yawn => (66, -6), _ => (54 + side * 3 + a.Roll * side * .6, 5) };
            V3 hand = new(33 * side, 30, 8), ball = new((a.Mood == Mood.Cross ? 46 : 49) * side, up, front);
            t.Add(Rod(hand, ball, .8, .8), Hue.Ink, 3).Add(Ball(hand.X, hand.Y, hand.Z, 4), Hue.Cloud, 4);
            t.Add(Join(1, Egg(ball.X, up + 10, front, 9.4, 11.6, 9.4), Drum(ball.X, up - 4, front, 3, 4, 1)), side < 0 ? Hue.Yellow : Hue.Pink, gloss: 1);
        }
        return t.Eyeballs(Hue.Teal, a, 13, 26, 10, 17);
    }
}
