/*
 * Models the figures as solids that bend to a Pose: each method starts a Toy, adds coloured forms
 * to it and returns it with a face from Look or Eyeballs. Mood picks how far arms rise and reach,
 * while Up, Reach, Lean and Roll shift the body or loose parts. Multiplying x by Out, or comparing
 * it with a side of -1 or 1, decides which side holds a thing. Forms use the placement in Here at
 * the moment they are added, so a pool goes in before the body is moved, and a held parasol
 * borrows Here and gives it back before the face is set. Nothing is kept between calls.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of the swamp: everything from the wet room.</summary>
static class Bog
{
    public static Toy Gumboot(Pose a)
    {
        var t = new Toy(18) { Here = Place.Ground.Move(0, a.Up * 2, a.Reach * 2).Turn(a.Lean, 0, a.Roll) };
        V3 toe = new(7 * a.Out, 5, 8);
        // The colour depends on height alone, so sole and cuff run level round the foot and the
        // leg, which are joined under this one paint.
        Ink Rubber(V3 p) => p.Y < 2.6 ? Hue.Ink[2] : p.Y > 18.6 ? Hue.Red[2] : Hue.Red[3];
        t.Add(Join(3, Rod(toe, new(0, 4.6, -1), 4.8, 5), Rod(new(0, 5, -1), new(0, 18, -1), 5.6, 6.6), Drum(0, 17, -1, 7, 4.6, 7.4, 1)), Rubber, gloss: 1);
        t.Add(Egg(0, 21.7, -1, 5.4, .8, 5.4), Hue.Ink, 1, line: false);
        t.Add(Hose((-2, 20, -2, .9), (-4, 29, -3, .8)), Hue.Swamp, 4).Add(Egg(-4.2, 29, -3, 1.5, 3, 1.5), Hue.Wood, 2);         // a reed has moved in
        return t.Look(Hue.Red, a, 3.1, 13);
    }

    public static Toy SoggySid(Pose a)
    {
        var t = a.Stand(new Toy(18), 3.8, 3);
        // The wet line is a wave between y 5.6 and 8.4; at x = 3.14 the sine is 1 and it reaches
        // its top.
        t.Add(Box(0, 0, 0, 16, 15, 8, 2.6), p => p.Y < 7 + Math.Sin(p.X * .5) * 1.4 ? Hue.Earth[4] : Hue.Cream[4]);             // a tea bag
        // Two slanting cuts fold the top of the bag. They keep |x| + y up to 21, so the full half
        // width of 6 remains at y 15 and only 3 is left at y 18.
        t.Add(Box(0, 13, 0, 12, 5, 4.6, 1.6).Clip(new(1, 1, 0), new(3, 18, 0)).Clip(new(-1, 1, 0), new(-3, 18, 0)), Hue.Cream, 4)
            .Add(Ball(0, 17.4, 2, 1.1), Hue.Stone, 4);
        // Shared by the string's end and the tag, so that they swing together. With Roll 10 and
        // Lean 5 it is 4, which moves both 1.2 outwards.
        double swing = a.Roll * .3 + a.Lean * .2;
        t.Add(Hose((0, 17, 1, .7), (7 * a.Out, 21, 2, .7), ((11 + swing * .3) * a.Out, 15, 4, .7)), Hue.Cloud, 5);
        t.Add(Box((12 + swing * .3) * a.Out, 8, 4, 6.4, 7, 1.6, .4), p => Math.Abs(p.Y - 11.4) < 1.4 ? Hue.Red[3] : Hue.Cloud[5]);
        return t.Look(Hue.Earth, a, 3.2, 9.4, lids: Lids.Tired);
    }

    public static Toy Moperoot(Pose a)
    {
        var t = a.Stand(new Toy(18), 3.6, 3);
        t.Add(Egg(0, 10, 0, 7, 9, 6.6), Hue.Swamp, 4);
        for (int i = 0; i < 13; i++)                                     // a mop, the wrong way up
        {
            // near is 1 straight ahead and -1 at the back. Above .62, within about 52 degrees of
            // the front, strands are cut short to leave the face free: of the thirteen, those are
            // i = 0, 1, 11 and 12. Only the long ones sway, and only at their lower ends.
            double r = (i + .5) * Math.Tau / 13, near = Math.Cos(r), sway = a.Roll * .12;
            if (near > .62) t.Add(Hose((2 * Math.Sin(r), 19, 2 * near, 1.7), (6 * Math.Sin(r), 17.4, 6.4 * near, 1.8)), Hue.Cream, i % 2 + 3);
            else t.Add(Hose((2 * Math.Sin(r), 19, 2 * near, 1.7), (7.6 * Math.Sin(r), 15.6, 7.4 * near, 1.8),
                (8.8 * Math.Sin(r) + sway, 5 + i % 3, 8.4 * near, 1.6)), Hue.Cream, i % 2 + 3);
        }
        t.Add(Rod(new(0, 18, 0), new(1, 29, -1), 1.4, 1.3), Hue.Wood).Add(Egg(3.4, 28, -1, 2.6, 1.2, 1.6), Hue.Leaf, 4);
        return t.Look(Hue.Swamp, a, 3, 10.4, lids: Lids.Tired);
    }

    public static Toy Plungeon(Pose a)
    {
        var t = a.Stand(new Toy(18), 6, 4, 2, 2);
        // The clip takes away the part of the egg below y 3, so the dome rests on the flange
        // instead of bulging out beneath it.
        t.Add(Join(1.6, Drum(0, 0, 0, 14, 4, 13, 1.6), Egg(0, 4, 0, 12.4, 14, 12.4).Clip(new(0, -1, 0), new(0, 3, 0))), Hue.Red, gloss: 1);
        t.Add(Drum(0, 17, 0, 4, 3.4, 3.4, 1), Hue.Red, 2).Add(Rod(new(0, 19, 0), new(0, 38, 0), 2, 2), p => Joint(p.Y, 6) ? Hue.Wood[3] : Hue.Wood[4])
            .Add(Ball(0, 39, 0, 2.8), Hue.Wood, 4);
        return t.Look(Hue.Red, a, 5, 11, 6, 1, Lids.Wired);
    }

    public static Toy Sinkhold(Pose a)
    {
        var t = a.Stand(new Toy(26), 5.6, 4, 3, 2);
        Ramp c = Hue.Pink;
        t.Add(Drum(0, 0, -2, 7.6, 14, 6, 1.4), c, 4);
        // The hollow reaches down to y 21, and the flat foam egg at 24.6 fills it to just below
        // the brim at 27.
        t.Add(Box(0, 12, 0, 30, 15, 19, 5).Less(Egg(0, 28, 1, 11.6, 7, 6.6)), c, 4).Add(Egg(0, 24.6, 1, 11, 1.2, 6.2), Hue.Foam, 2, line: false);
        t.Add(Box(0, 25, -9, 30, 7, 4, 1.6), c, 4).Add(Hose((0, 31, -8, 1.8), (0, 37, -6, 1.8), (0, 37, 0, 1.8), (0, 34, 1, 1.6)), Hue.Yellow, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // A yawn lifts both hands by 12, and a cross mood brings them 13 forward and inwards
            // by .3 of that: the gloves go from x 20 to 16.1 and from z 7 to 20.
            double up = a.Mood == Mood.Yawn ? 12 : 0, hold = a.Mood == Mood.Cross ? 13 : 0;
            t.Add(Drum(9 * side, 31, -8, 2.6, 3, 3.2, .8), Hue.Yellow);
            t.Add(Hose((14 * side, 19, 2, 2), (20 * side, 15 + up, 5 + hold, 2)), c, 4)
                // rubber gloves
                .Add(Join(1, Ball((20 - hold * .3) * side, 12 + up, 7 + hold, 3.2), Ball((17.6 - hold * .3) * side, 13.6 + up, 9 + hold, 1.6)), Hue.Teal, 4);
        }
        return t.Look(c, a, 5.6, 20, 5.4, 1);
    }

    public static Toy MarshMellow(Pose a)
    {
        var t = a.Stand(new Toy(22), 9, 5, 6);
        // The toasted edge dips five times round the drum. For top 17 it lies between y 13.2 and
        // 16; the upper drum passes 36 because its paint sees heights from the ground, not from
        // its own foot.
        Ink Toast(V3 p, double top) => p.Y > top - 2.4 - 1.4 * Math.Sin(Math.Atan2(p.X, p.Z) * 5) ? Hue.Earth[4] : Hue.Cream[5];
        t.Add(Drum(0, 0, 0, 18, 17, 18, 5), p => Toast(p, 17)).Add(Drum(1 * a.Out, 17, 0, 15, 19, 15, 5), p => Toast(p, 36));
        foreach (int side in (int[])[-1, 1])                             // arms off a camp fire
        {
            // When neither cross nor yawning, only the arm on the Out side is raised, by 12
            // against 2. That is also the hand that gets the pink piece below.
            double up = a.Mood switch { Mood.Cross => 4, Mood.Yawn => 18, _ => side == a.Out ? 12 : 2 }, front = a.Mood == Mood.Cross ? 16 : 5;
            // The side twig starts about six tenths of the way along the arm, which is why up and
            // front come in there times .6; it stays attached at any height.
            t.Add(Rod(new(16 * side, 12, 2), new(26 * side, 13 + up, front), 1.2, 1), Hue.Wood)
                .Add(Rod(new(22 * side, 12.4 + up * .6, 2 + front * .6), new(25 * side, 8 + up, front + 2), 1, .7), Hue.Wood);
            if (side == a.Out) t.Add(Drum(26 * side, 12 + up, front, 3.6, 6, 3.6, 1.6), Hue.Pink, 4);
        }
        return t.Look(Hue.Cream, a, 5.6, 27.4, 7, 1, Lids.Tired);
    }

    public static Toy LadyPuddle(Pose a)
    {
        var t = new Toy(20) { Here = Place.Ground.Move(0, a.Up, a.Reach * 3).Turn(a.Lean * .7, 0, a.Roll * .6) };
        // The difference between the two steps turns the whole hem, by .1 radian for each unit:
        // Left 2 and Right 0 give .2, about 11 degrees. Equal steps leave it at rest.
        var hem = Enumerable.Range(0, 10).Select(i => i * Math.Tau / 10 + (a.Left - a.Right) * .1)
            .Select(r => Egg(18 * Math.Sin(r), 2.4, 15 * Math.Cos(r), 7, 3, 6)).ToArray();
        t.Add(Join(4, [Drum(0, 1, 0, 19, 22, 6.4, 3), .. hem]), p => Hue.Sea[Joint(p.Y + Math.Sin(Math.Atan2(p.X, p.Z) * 5) * 2, 7) ? 5 : 4], gloss: 1);
        t.Add(Egg(0, 25, 0, 8, 5.4, 6), Hue.Sea, 4, gloss: 1).Add(Egg(0, 34, 0, 8.8, 8.4, 8), Hue.Foam, 2, gloss: 1);
        foreach (var (x, y, z, r) in ((double, double, double,
            double)[])[(-8.4, 35, -2, 4), (8.4, 35, -2, 4), (-9.4, 29, -1, 3), (9.4, 29, -1, 3), (0, 41, -3, 5)])
            t.Add(Ball(x, y, z, r), Hue.Sea, 3, gloss: 1);
        foreach (int side in (int[])[-1, 1])
        {
            double up = a.Mood switch { Mood.Cross => 3, Mood.Yawn => 14, _ => side == a.Out ? 9 : 0 }, front = a.Mood == Mood.Cross ? 15 : 6;
            t.Add(Hose((7 * side, 26, 1, 2.2), (13 * side, 21 + up * .4, 4, 2), (15 * side, 20 + up, front, 2)), Hue.Foam, 2);
        }
        // These heights go with the Out hand, which is at y 34, 23 or 29 in the same order, so the
        // handle, reaching from 4 below to 10 above, passes through it. Change them together with
        // up and front in the loop.
        double high = a.Mood == Mood.Yawn ? 31 : a.Mood == Mood.Cross ? 23 : 29;
        var stand = t.Here;
        t.Here = stand.Move(16 * a.Out, high, a.Mood == Mood.Cross ? 16 : 7).Turn(a.Mood == Mood.Cross ? 50 : 0, 0, -12 * a.Out);
        t.Add(Rod(new(0, -4, 0), new(0, 10, 0), .8, .8), Hue.Wood)
            // a parasol
            .Add(Egg(0, 7, 0, 8.6, 6, 8.6).Clip(new(0, -1, 0), new(0, 7, 0)), p => Odd(Math.Atan2(p.X, p.Z) * 8 / Math.Tau) ? Hue.Pink[4] : Hue.Cloud[5]);
        // Without this the cap and the face would be set in the parasol's placement instead of the
        // body's.
        t.Here = stand;
        t.Cap(-1, 40, -1, 4.6);
        return t.Look(Hue.Sea, a, 4.2, 34.4, 6, 1, Lids.Tired);
    }

    public static Toy BigDrip(Pose a)
    {
        var t = new Toy(18);
        // Added while the Toy still has its starting placement, so the pool stays on the ground
        // and only turns a little with the steps, while the drop above it bobs and leans.
        var pool = Enumerable.Range(0, 12).Select(i => i * Math.Tau / 12 + (a.Left - a.Right) * .08)
            .Select(r => Egg(34 * Math.Sin(r), 3, 26 * Math.Cos(r), 12, 4, 10)).ToArray();
        t.Add(Join(5, [Egg(0, 2, 0, 38, 5, 28), .. pool]), Hue.Sea, 4, gloss: 1);
        t.Here = Place.Ground.Move(0, 3 + a.Up * 2, a.Reach * 8).Turn(a.Lean * .6, 0, a.Roll * .5);
        // The hose narrows from 22 to 4 as it rises, which draws the round belly out into a neck.
        // The neck ends at y 84, inside the collar and pipe that follow, so no gap shows.
        t.Add(Join(10, Egg(0, 32, 0, 35, 32, 31), Hose((0, 50, 0, 22), (0, 72, 0, 9), (0, 84, 0, 4))), Hue.Sea, 4, gloss: 1);
        // the tap, from which the drop still hangs
        t.Add(Hose((0, 82, 0, 7), (0, 92, 0, 7), (-4, 101, 0, 7.4), (-16, 105, 0, 7.4), (-34, 104, 0, 7.4)), Hue.Yellow, gloss: 1)
            .Add(Drum(0, 80, 0, 8.6, 5, 8, 1.4), Hue.Yellow, 4);
        t.Add(Rod(new(-14, 106, 0), new(-14, 113, 0), 3.4, 3), Hue.Yellow).Add(Rod(new(-25, 115, 0), new(-3, 115, 0), 3.4, 3.4), Hue.Blue)
            .Add(Rod(new(-14, 115, -10), new(-14, 115, 10), 3.4, 3.4), Hue.Blue);
        foreach (int side in (int[])[-1, 1])
        {
            // A yawn lifts the hands by 32 and the elbows by .6 of that, so the arms bend instead
            // of moving as stiff pieces.
            double up = a.Mood switch { Mood.Cross => 12, Mood.Yawn => 32, _ => 0 }, front = a.Mood == Mood.Cross ? 26 : 12;
            t.Add(Hose((32 * side, 34, 4, 7), (44 * side, 27 + up * .6, 8, 6), (46 * side, 18 + up, front, 7.4)), Hue.Sea, 4, gloss: 1);
        }
        t.Cap(4, 60, 8, 12);
        return t.Eyeballs(Hue.Sea, a, 14, 36, 11, 19);
    }
}
