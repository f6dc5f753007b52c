/*
 * Turns a Pose into household figures, each method stacking coloured forms on a new Toy and
 * returning it with its face on. Mood drives the working parts as well as the arms: steam swells,
 * toast jumps, a furnace mouth opens. Small local functions paint by position, and their
 * coordinates are those of the placement in Here when the form was added. Methods that tilt a
 * board, hang an iron or set a gauge or a mouth therefore save Here, move it, add the part and
 * restore it. Where Look comes relative to that decides whether the face moves with the part or
 * with the body.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the cinders: kitchen, hearth and boiler room.</summary>
static class Boiler
{
    public static Toy Kettlefizz(Pose a)
    {
        var t = a.Stand(new Toy(20), 4, 3);
        t.Add(Drum(0, 0, 0, 10, 13, 6, 2), p => p.Y < 2.4 ? Hue.Ink[2] : Hue.Orange[2], gloss: 1);
        t.Add(Drum(0, 12.4, 0, 4.4, 1.8, 3, .6), Hue.Ink, 3).Add(Ball(0, 15, 0, 1.4), Hue.Ink, 2);
        t.Add(Hose((-7.4, 9, 0, 1.3), (-7, 19, 0, 1.3), (0, 22, 0, 1.5), (7, 19, 0, 1.3), (7.4, 9, 0, 1.3)), Hue.Ink, 2);
        t.Add(Hose((8 * a.Out, 6, 2, 2.6), (13 * a.Out, 11, 3, 1.5)), Hue.Orange, 2);
        // Scales only the size of the two puffs, not their places: when cross they have radii 3
        // and 4.05, in a yawn 1 and 1.35.
        double fizz = a.Mood switch { Mood.Cross => 1.5, Mood.Yawn => .5, Mood.Nod => .8, _ => 1 };
        t.Add(Join(0, Ball(15 * a.Out, 14, 3, 2 * fizz), Ball(17 * a.Out, 17.4, 3, 2.7 * fizz)), Hue.Cloud, 4);
        return t.Look(Hue.Orange, a, 3.4, 7, 4.2);
    }

    public static Toy Toastie(Pose a)
    {
        var t = a.Stand(new Toy(22), 5, 3.2, 2);
        double pop = a.Mood switch { Mood.Cross => 7, Mood.Yawn => -3, Mood.Nod => 2, _ => 0 };
        // c numbers the slices and sets them apart: slice 0 sits at x -.7, slice 1 at x .7 and one
        // unit higher.
        foreach (var (z, c) in ((int, int)[])[(-2, 0), (3, 1)])
            t.Add(Join(1, Box(c * 1.4 - .7, 7 + pop + c, z, 12, 12, 2.6, .8), Box(c * 1.4 - .7, 15 + pop + c, z, 14, 4.6, 2.6, 1.2)),
                p => Math.Abs(p.X - c * 1.4 + .7) > 5.4 || p.Y > 18.4 + pop + c ? Hue.Earth[3] : Hue.Straw[4]);
        // The body goes round the slices, which start at y 7 plus pop and so stay sunk in its
        // height of 12.4 even when they jump by 7 to y 14 and show their lower edge.
        t.Add(Box(0, 0, 0, 20, 12.4, 13, 3), p => p.Y < 2.4 ? Hue.Ink[2] : Hue.Teal[3], gloss: 1);
        // The lever moves against the toast at .4 of its travel: with pop 7 it drops to y 3.2,
        // with pop -3 it rises to 7.2.
        t.Add(Box(0, 12, .5, 15, .8, 8, .3), Hue.Ink, 1).Add(Box(10.6 * a.Out, 6 - pop * .4, 0, 2.4, 2.4, 5, .8), Hue.Ink, 2);
        return t.Look(Hue.Teal, a, 3.6, 7.6, lids: Lids.Wired);
    }

    public static Toy Pepperpot(Pose a)
    {
        var t = a.Stand(new Toy(22), 3.8, 3);
        t.Add(Drum(0, 0, 0, 8, 15, 5.4, 1.4), p => p.Y < 3 ? Hue.Red[2] : Hue.Red[3], gloss: 1);
        // The holes lie where three tests meet: above y 17.4, between 2 and 4 from the axis, and
        // in every other one of ten sectors, which makes five dark patches.
        t.Add(Join(1, Drum(0, 14, 0, 6.4, 3, 6.4, .8), Egg(0, 17, 0, 6.2, 4.6, 6.2)),
            p => p.Y > 17.4 && Math.Abs(Math.Sqrt(p.X * p.X + p.Z * p.Z) - 3) < 1 && Odd(Math.Atan2(p.X, p.Z) * 10 / Math.Tau) ? Hue.Ink[1] : Hue.Stone[4],
            gloss: 1);
        // Only a cross pot throws pepper. The eight grains rise from x -8.4, y 12 to x 8.4, y 19,
        // and their z goes through 11, 13 and 15 in turn.
        if (a.Mood == Mood.Cross) for (int i = 0; i < 8; i++) t.Add(Ball((i - 3.5) * 2.4, 12 + i * 37 % 9, 11 + i % 3 * 2, .9), Hue.Ink, 1);      // pepper
        return t.Look(Hue.Red, a, 3, 9, lids: Lids.Uneven);
    }

    public static Toy IroningBored(Pose a)
    {
        var t = a.Stand(new Toy(20), 6, 4, 3);
        // Each leg starts at 6 on one side and ends at 5 on the other, so the pair crosses.
        foreach (int side in (int[])[-1, 1]) t.Add(Rod(new(6 * side, 0, -6), new(-5 * side, 20, -3), 1.1, 1.1), Hue.Stone, 4);
        var stand = t.Here;
        t.Here = stand.Move(0, 2, 0).Turn(-6);
        // The back is plain. In front, two sets of diagonal stripes are laid over each other, and
        // only where both are odd does the light colour show, which gives lozenges.
        t.Add(Join(5, Box(0, 0, 0, 17, 25, 3.6, 1.6), Egg(0, 27, 0, 6, 11, 1.8)),
            p => p.Z < 0 ? Hue.Stone[3] : Odd((p.X + p.Y) / 4) && Odd((p.X - p.Y) / 4) ? Hue.Cloud[5] : Hue.Blue[4]);
        // The face is set before Here is restored, so it leans back with the board.
        t.Look(Hue.Blue, a, 4, 21, 7.4, 1);
        t.Here = stand;
        double up = a.Mood switch { Mood.Cross => 2, Mood.Yawn => 18, _ => 6 }, front = a.Mood == Mood.Cross ? 12 : 6;
        t.Add(Rod(new(8 * a.Out, 12, 1), new(13 * a.Out, 8 + up, front), 1.5, 1.5), Hue.Blue)
            .Add(Rod(new(-8 * a.Out, 12, 1), new(-13 * a.Out, 7, 3), 1.5, 1.5), Hue.Blue)
            .Add(Ball(-13 * a.Out, 6, 3, 2.4), Hue.Cloud, 4);
        // Built from the same up and front as the arm, which ends at 13, 8 + up, front; the iron
        // so stays in the hand in every mood.
        t.Here = stand.Move(14 * a.Out, 7 + up, front + 1);
        // The two cuts meet at z 5 and shape the iron's point: it is full width, 3.5 to each side,
        // up to z 2.55 and then narrows to nothing.
        t.Add(Box(0, -2, 0, 7, 4, 11, 1.4).Clip(new(.7, 0, 1), new(0, 0, 5)).Clip(new(-.7, 0, 1), new(0, 0, 5)), Hue.Stone, 4)
            .Add(Hose((0, 2, -4, 1), (0, 5, -3, 1.2), (0, 5, 3, 1.2)), Hue.Red);
        t.Here = stand;
        return t;
    }

    public static Toy Chimneysweet(Pose a)
    {
        var t = a.Stand(new Toy(22), 6.4, 4.2, 4);
        // Rows are 5 high and bricks 8 long, with odd rows shifted by 4. Faces beyond |z| 7.4
        // measure along x and the sides along z, since the other coordinate hardly changes there.
        // Adding 20 keeps the value above zero over the whole width.
        Ink Bricks(V3 p) => Joint(p.Y, 5) || Joint((Math.Abs(p.Z) > 7.4 ? p.X : p.Z) + (Odd(p.Y / 5) ? 4 : 0) + 20, 8) ? Hue.Red[2] : Hue.Red[3];
        t.Add(Box(0, 0, 0, 19, 27, 16, .8), Bricks).Add(Box(0, 25, 0, 23, 4, 20, .8), Hue.Stone, 4);
        t.Add(Drum(0, 29, 0, 5.4, 8, 4.6, .6), Hue.Orange, 2).Add(Drum(0, 36, 0, 4.2, 1.4, 4.2, .4), Hue.Ink, 1);
        // candy floss instead of smoke
        t.Add(Join(0, Ball(1, 39 + a.Up, 0, 3), Ball(4, 41.6 + a.Up, 0, 3.4), Ball(8, 43 + a.Up, 0, 2.6)), Hue.Pink, 4);
        double up = a.Mood switch { Mood.Cross => -4, Mood.Yawn => 14, _ => 5 };
        V3 hand = new(13 * a.Out, 9 + up * .3, 6), tip = new(16 * a.Out, 16 + up, a.Mood == Mood.Cross ? 15 : 7);
        t.Add(Rod(hand, tip, .9, .9), Hue.Cloud, 4).Add(Ball(hand.X, hand.Y, hand.Z, 2.6), Hue.Cloud, 4);
        // A spiral: distance from the middle is added to the angle, so going 3.14 outwards shifts
        // the pattern by one of its four sectors. The paint has to subtract the same centre as the
        // egg, tip.Y + 2 included.
        t.Add(Egg(tip.X, tip.Y + 2, tip.Z, 4.6, 4.6, 2.2),
            p => Odd((Math.Atan2(p.X - tip.X, p.Y - tip.Y - 2)
                + Math.Sqrt((p.X - tip.X) * (p.X - tip.X) + (p.Y - tip.Y - 2) * (p.Y - tip.Y - 2)) * .5) * 4 / Math.Tau) ? Hue.Cloud[5]
            : Hue.Teal[3]);
        return t.Look(Hue.Red, a, 4.6, 17, 7, 1, Lids.Tired);
    }

    public static Toy Broilerplate(Pose a)
    {
        var t = a.Stand(new Toy(20), 9, 5, 5);
        // Dark bands lie below y 4, above 26 and from 13.4 to 16.6. Inside them rivets repeat
        // every 2 / 8 radian, about 25 to a turn, but not within 1 of the bottom or from y 28 up.
        Ink Copper(V3 p) => p.Y is < 4 or > 26 || Math.Abs(p.Y - 15) < 1.6 ? Joint(Math.Atan2(p.X, p.Z) * 8, 2) && p.Y is > 1 and < 28 ? Hue.Earth[5]
            : Hue.Earth[2] : Hue.Orange[2];
        t.Add(Join(2, Drum(0, 0, 0, 16, 28, 16, 2), Egg(0, 27, 0, 15.6, 6, 15.6)), Copper, gloss: 1);
        t.Add(Hose((6, 30, -4, 2.6), (6, 37, -4, 2.6), (11, 39, -4, 2.6), (14, 36, -4, 3)), Hue.Stone);
        t.Add(Drum(-4, 32, 0, 3, 2.4, 3, .6), Hue.Stone, 4).Add(Rod(new(-9, 35.6, 0), new(1, 35.6, 0), 1.6, 1.6), Hue.Red);
        var stand = t.Here;
        // The quarter turn points the drums' axis forwards, so the gauge's face is the plane of
        // p.X and p.Z, where the paint draws the needle.
        t.Here = stand.Move(0, 8, 16).Turn(90);
        t.Add(Drum(0, -1, 0, 6.4, 2.4, 6.4, .8), Hue.Stone, 3)
            .Add(Drum(0, .8, 0, 5, 1.4, 5, .3), p => Math.Abs(p.X + p.Z) < 1 && p.Z < 1 ? Hue.Red[2] : Hue.Cream[5]);      // a gauge for a mouth
        t.Here = stand;
        foreach (int side in (int[])[-1, 1])
        {
            double up = a.Mood switch { Mood.Cross => 8, Mood.Yawn => 16, _ => 0 }, front = a.Mood == Mood.Cross ? 12 : 5;
            t.Add(Hose((15 * side, 19, 0, 2.6), (21 * side, 17 + up * .6, 3, 2.6), (21 * side, 11 + up, front, 2.6)), Hue.Stone)
                .Add(Join(1, Egg(21 * side, 7 + up, front + 1, 4.6, 4.6, 4.6), Ball(17 * side, 9 + up, front + 3, 2)), Hue.Red, 4);
        }
        return t.Look(Hue.Orange, a, 6.2, 21.4, 0, 1);
    }

    public static Toy HotPotato(Pose a)
    {
        var t = a.Stand(new Toy(22), 9, 5, 6);
        // Spots are cells of 3 by 3 in x and y, each coloured as a whole. Adding 30 keeps the cell
        // numbers positive: x = -18 falls in cell 24.
        t.Add(Egg(0, 18, 0, 18, 18, 15), p => Noise.At((int)Math.Floor(p.X / 3 + 30), (int)Math.Floor(p.Y / 3 + 30), 8) > .9 ? Hue.Earth[2] : Hue.Earth[4]);
        // a foil jacket, folded down
        t.Add(Egg(0, 13, 0, 20, 14, 17).Clip(new(0, 1, 0), new(0, 14, 0)).Curly(1, .7), Hue.Stone, 4, gloss: 1);
        t.Add(Egg(0, 33, 0, 9, 4, 7.4), Hue.Cream, 5).Add(Box(3, 34, 2, 8, 4, 7, 1), Hue.Yellow, 4)
            .Add(Hose((6, 35, 5, 1.8), (8, 30, 9, 1.8), (8, 27, 10.6, 1.3)), Hue.Yellow, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // The arm's far end takes all of up and front, its shoulder only .4 of up, and the
            // thumb follows the hand.
            double up = a.Mood switch { Mood.Cross => 4, Mood.Yawn => 16, _ => 0 }, front = a.Mood == Mood.Cross ? 14 : 6;
            t.Add(Join(2, Rod(new(18 * side, 14 + up * .4, 2), new(22 * side, 11 + up, front), 3.4, 4.4), Ball(18.6 * side, 14 + up, front + 3, 2.4)),
                p => Odd(p.Y / 3) ? Hue.Red[3] : Hue.Cloud[4]);      // oven gloves
        }
        t.Cap(-3, 34, -2, 5);
        return t.Look(Hue.Earth, a, 6, 23, 7.4, 1, Lids.Wired);
    }

    public static Toy ChiefFurnace(Pose a)
    {
        var t = Paws(a, 20, 10, 10);
        Ink Iron(V3 p) => Math.Abs(p.Y - 60) < 1.4 || Math.Abs(p.Y - 6) < 1.4 ? Hue.Ink[1] : Hue.Ink[2];
        t.Add(Join(4, Drum(0, 0, 0, 36, 62, 34, 5), Egg(0, 61, 0, 33, 12, 33)), Iron, gloss: 1);
        t.Add(Ring(0, 5, 0, 35, 3.4), Hue.Ink, 3).Add(Ring(0, 62, 0, 33, 3.4), Hue.Yellow);
        // The joints count p.X as well as p.Y because the pipe bends: on its level stretch the
        // height barely changes, and by p.Y alone the rings would stop there.
        t.Add(Hose((-14, 68, -8, 7), (-14, 92, -8, 7), (-24, 100, -8, 7), (-36, 98, -8, 7)), p => Joint(p.Y + p.X * .6, 12) ? Hue.Stone[2] : Hue.Stone[3]);
        // Stretches the mouth about its middle, since foot and height are both multiplied: the
        // frame spans -10 to 10 at rest, -12 to 12 when cross and -15 to 15 in a yawn.
        double open = a.Mood switch { Mood.Yawn => 1.5, Mood.Cross => 1.2, _ => 1 };
        var stand = t.Here;
        t.Here = stand.Move(0, 17, 33);
        t.Add(Box(0, -10 * open, -3, 40, 20 * open, 8, 3), Hue.Ink, 3);
        // Bars every 7 cover the fire, whose colour changes with height. Both limits grow with
        // open, so the flames fill a wide mouth too: in a yawn the lowest zone ends at y -3 and
        // the next waves between 2.5 and 6.5.
        t.Add(Box(0, -7.4 * open, 0, 34, 14.8 * open, 6.4, 2),
            p => Joint(p.X + 60, 7) ? Hue.Ink[1] : Hue.Lava[p.Y < -2 * open ? 5 : p.Y < 3 * open + 2 * Math.Sin(p.X) ? 4 : 3], gloss: -1);
        t.Here = stand;
        foreach (int side in (int[])[-1, 1])
        {
            // The gloves add the same up and front as the end of the arm; a yawn brings their
            // middle from y 14 to 42.
            double up = a.Mood switch { Mood.Cross => 10, Mood.Yawn => 28, _ => 0 }, front = a.Mood == Mood.Cross ? 24 : 10;
            t.Add(Hose((34 * side, 40, 0, 5), (46 * side, 34 + up * .6, 4, 5), (47 * side, 22 + up, front, 5)), Hue.Stone)
                .Add(Join(2, Ball(47 * side, 14 + up, front + 2, 8), Ball(40 * side, 18 + up, front + 6, 4)),
                p => Odd((p.X + p.Y) / 6) ? Hue.Red[3] : Hue.Cream[4]);
        }
        t.Cap(6, 69, 2, 13);
        return t.Eyeballs(Hue.Stone, a, 13, 47, 10.5, 0);
    }
}
