/*
 * Builds each house Dozer as a solid toy in a given pose. Most begin with Stand or Paws, which
 * deal with the feet; Sockling and Umbrellow have none and set Here, the place from which forms
 * are measured, themselves. Forms are then added at Here, and their colouring functions get
 * positions measured from it as well. Where a part has a tilt of its own, Here is moved for it and
 * then set back to the saved stand. The face comes last, through Look or, for the two largest,
 * Eyeballs.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>The Dozers of plain ground: what lies about in a house.</summary>
static class Attic
{
    public static Toy Dustbun(Pose a)
    {
        var t = a.Stand(new Toy(18), 4, 3.2);
        var fluff = new List<Form> { Ball(0, 8, 0, 7.5) };
        // Seven pairs of puffs. Starting half a step round leaves a gap between two lower puffs
        // straight ahead, where the face goes. The upper ring is turned by another .45, half of
        // the step of about .9, and so covers the gaps.
        for (int i = 0; i < 7; i++)
        {
            double r = (i + .5) * Math.Tau / 7;
            fluff.Add(Ball(7 * Math.Sin(r), 5, 6.8 * Math.Cos(r), 4.2));
            fluff.Add(Ball(5.4 * Math.Sin(r + .45), 11.6, 5 * Math.Cos(r + .45), 4.2));
        }
        t.Add(Join(.7, [.. fluff]).Curly(.9), Hue.Ink, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // The ear on a.Side stands, with its tip at 27.5, while the other flops over to 19.9
            // and further out. Wag isn't multiplied by side, so both swing the same way, and the
            // lowest ball goes without it to keep the ear on the head.
            double fall = side == a.Side ? 0 : 1, wag = a.Roll * .25 + a.Lean * .1;
            t.Add(Join(.8, Ball(3.4 * side, 16, -1, 2.6), Ball(4.8 * side - wag, 20, -1, 3.2), Ball((5.6 + fall * 3.4) * side - wag, 24 - fall * 2.6, -1, 3.2),
                Ball((5.6 + fall * 6.4) * side - wag, 27.5 - fall * 7.6, -1, 2.3)).Curly(.9), Hue.Ink, 4);
        }
        t.Add(Egg(-5.6 * a.Side, 4.4, 8.4, 2, 2, 1.2), Hue.Red, 4);      // a button got caught
        return t.Look(Hue.Ink, a, 3.6, 8.4, lids: Lids.Tired);
    }

    public static Toy Sockling(Pose a)
    {
        var t = new Toy(18) { Here = Place.Ground.Move(0, a.Up * 2, a.Reach * 2).Turn(a.Lean, 0, a.Roll) };
        V3 toe = new(7.5 * a.Out, 4.6, 8);                             // the foot points aside, so that one sees the sock's bend
        // The first case that fits wins: yellow toe and heel, then plain white from 10.4 up, where
        // the face is, then stripes. Multiplying X by a.Out mirrors the test along with the foot:
        // for Out 1 or -1 the middle of the toe gives 7.5 + 8 = 15.5, well over 11.5.
        Ink Knit(V3 p) => p.X * a.Out + p.Z > 11.5 || p.Y < 7.4 && p.X * a.Out + p.Z < -4.5 ? Hue.Yellow[3] : p.Y > 10.4 || Odd(p.Y / 3.4 + .3) ? Hue.Cloud[4]
            : Hue.Purple[3];
        t.Add(Join(3, Rod(toe, new(0, 5, -1), 4.6, 5.2), Rod(new(0, 5.6, -1), new(0, 20, -1), 5.4, 5.6)), Knit);
        // The dark egg closes the cuff, whose top is at 20 + 5.4, so that one seems to look into
        // the sock.
        t.Add(Drum(0, 20, -1, 6.2, 5.4, 7, 1.2), Hue.Purple).Add(Egg(0, 25.6, -1, 5, .8, 5), Hue.Purple, 1, line: false);
        return t.Look(Hue.Purple, a, 3, 15.6, lids: Lids.Uneven);
    }

    public static Toy Umbrellow(Pose a)
    {
        var t = new Toy(16);
        t.Here = Place.Ground.Move(0, a.Up * 2, a.Reach * 2).Turn(a.Lean, 0, a.Roll);
        t.Add(Hose((0, 12, 0, 1.2), (0, 3, 0, 1.2), (2, 1, 0, 1.2), (5, 1.2, 0, 1.2), (6, 4, 0, 1.2)), Hue.Wood);
        // Eight balls round the rim, cut out of the canopy below to scallop its edge.
        var notches = Enumerable.Range(0, 8).Select(i => i * Math.Tau / 8).Select(r => Ball(12.4 * Math.Sin(r), 8.4, 12.4 * Math.Cos(r), 3.8)).ToArray();
        // Half an egg, hollowed by a smaller one and cut off below y 9. The added .5 centres a
        // panel straight ahead and puts each notch in the middle of its panel.
        t.Add(Egg(0, 9, 0, 12.5, 12, 12.5).Less(Egg(0, 6, 0, 11, 8, 11)).Clip(new(0, -1, 0), new(0, 9, 0)).Less(Join(0, notches)),
            p => Hue.Yellow[Odd(Math.Atan2(p.X, p.Z) * 8 / Math.Tau + .5) ? 3 : 4]);
        t.Add(Rod(new(0, 20, 0), new(0, 24, 0), 1, .8), Hue.Wood);
        return t.Look(Hue.Yellow, a, 3.8, 16, 3.4, lids: Lids.Tired);
    }

    public static Toy Slipperoo(Pose a)
    {
        var t = a.Stand(new Toy(22), 8, 4.6, 4);
        Ramp c = Hue.Pink;
        t.Add(Egg(0, 2, -2, 11, 3.2, 19), Hue.Cream, 3);
        // The egg taken away at the back is the opening. The fluffy ring lies round it and the
        // young one sits in it, so the three have to move together.
        t.Add(Join(3, Egg(0, 8, 7, 11, 9, 10), Egg(0, 7, -6, 10.4, 7, 12)).Less(Egg(0, 15, -8, 7, 9, 9)), c);
        t.Add(Ring(0, 0, 0, 8.6, 2.3).In(Place.Ground.Move(0, 13.6, -7).Turn(12)), Hue.Cloud, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // One ear droops: its tip goes from (8, 29) to (11, 26).
            double fall = side == a.Side ? 0 : 3;
            t.Add(Hose((4.5 * side, 15, 7, 2.2), (7 * side, 23, 6, 3.4), ((8 + fall) * side, 29 - fall, 5, 1.8)), c);
            t.Add(Hose((2.2 * side, 22, -8, 1.2), (3.4 * side, 27, -8, 1.8)), Hue.Purple);
        }
        t.Add(Ball(0, 18.5, -8, 5.4), Hue.Purple);                      // the young one in the pouch
        // These points lie on the front of the ball just added, so they change with its place and
        // size. They are plain dots that take no notice of the mood.
        t.Stick(new(-1.8, 20, -3), new(0, 0, 1), _ => Dot).Stick(new(1.8, 20, -3), new(0, 0, 1), _ => Dot);
        return t.Look(c, a, 5, 9.5, 6.4, 1);
    }

    public static Toy Wardrobber(Pose a)
    {
        var t = a.Stand(new Toy(26), 6.5, 4.4, 3);
        // Paints the whole box, and the order of the tests matters. Anything behind z 6.6 is side
        // or back; then the mask covers the doors, and the knobs come before the wood. X is taken
        // without its sign, so one door serves for both: a seam at the middle and a frame one unit
        // wide from 3 to 9.
        Ink Front(V3 p)
        {
            double x = Math.Abs(p.X), y = p.Y;
            if (p.Z < 6.6) return Hue.Wood[Joint(p.Z, 5) ? 2 : 3];
            if (y is > 16 and < 25) return Hue.Ink[2];                  // the mask
            if (x is > 1.8 and < 3 && y is > 10 and < 12) return Hue.Yellow[4];
            bool panel = x is > 3 and < 9 && y is > 3 and < 29 && (x < 4 || x > 8 || y < 4 || y > 28);
            return Hue.Wood[x < .6 ? 1 : panel ? 2 : 3];
        }
        t.Add(Box(0, 0, 0, 22, 33, 14, .6), Front);
        t.Add(Box(0, 32, 0, 26, 3, 17, .8), Hue.Wood, 4).Add(Box(0, 0, 0, 24, 2.4, 15.5, .6), Hue.Wood, 4);
        foreach (int side in (int[])[-1, 1])
        {
            // Arms hang at 0 and rise with the mood. The hand rises a little faster than the
            // wrist: it hangs 3 below it at rest (5 and 8), but 1 below it in a yawn (27 and 28).
            double up = a.Mood == Mood.Cross ? 12 : a.Mood == Mood.Yawn ? 20 : 0;
            t.Add(Hose((11 * side, 16, 3, 2.4), (15 * side, 13 + up * .4, 4, 2.4), (16 * side, 8 + up, 5, 2.4)), p => Odd(p.Y / 2) ? Hue.Cloud[4] : Hue.Ink[2])
                .Add(Ball(16 * side, 5 + up * 1.1, 5.5, 2.8), Hue.Cloud, 4);
        }
        return t.Look(Hue.Ink, a, 5, 20.5, a.Mood == Mood.Yawn ? 10 : 0, 1);
    }

    public static Toy Sofa(Pose a)
    {
        var t = a.Stand(new Toy(30), 14, 4.5, 8);
        Ramp c = Hue.Purple;
        t.Add(Box(0, 1, 0, 40, 9, 22, 2), c);
        t.Add(Box(0, 4, -9, 38, 28, 8, 3.4), c);
        foreach (int side in (int[])[-1, 1])
            t.Add(Box(9.5 * side, 9, 2, 18, 5, 19, 2.2), c, 4).Add(Join(1, Box(21 * side, 1, 1, 7, 14, 23, 2), Egg(21 * side, 16, 1, 4.6, 4, 12.5)), c);
        var stand = t.Here;
        // The loose cushion leans on the side opposite a.Side. Its place and two of its turns
        // carry the sign, so that it is mirrored as a whole.
        t.Here = stand.Move(-12 * a.Side, 14, -1).Turn(-18, 14 * a.Side, -12 * a.Side);
        t.Add(Box(0, 0, 0, 11, 11, 4.4, 2), Hue.Yellow);
        t.Here = stand;
        return t.Look(c, a, 7, 24, 9, 1, Lids.Uneven);
    }

    public static Toy GrandClutter(Pose a)
    {
        var t = a.Stand(new Toy(24), 11, 5, 5);
        t.Add(Box(0, 0, 0, 34, 18, 22, 1), p => Math.Abs(Math.Abs(p.X) - 12) < 1.6 || p.Y > 13 && p.Y < 14.4 ? Hue.Straw[3] : Hue.Wood[3]);       // a trunk
        var stand = t.Here;
        // Used for the parcel and again for the books on it, so the pile bends more the higher it
        // gets.
        double sway = a.Roll * .3 + (a.Mood == Mood.Cross ? 6 : 0);
        t.Here = stand.Move(-5, 18, -1).Turn(0, 16 * a.Side, sway);
        t.Add(Box(0, 0, 0, 20, 8, 15, 1), p => Math.Abs(p.X) < 1.6 ? Hue.Pink[4] : Hue.Cream[3]);                                                // a parcel
        // Starts from the parcel's place and not from stand, so the books, and the cap after them,
        // ride on the parcel. 8 is the parcel's height.
        t.Here = t.Here.Move(3, 8, 0).Turn(0, -30 * a.Side, sway);
        // books
        t.Add(Box(0, 0, 0, 17, 3.6, 12, .6), p => Math.Abs(p.X) > 7.4 || Math.Abs(p.Z) > 5 ? Hue.Cloud[4] : Hue.Red[3])
            .Add(Box(1, 3.6, 0, 15, 3.2, 11, .6), Hue.Blue);
        t.Cap(0, 6, 0, 4.6);
        // Starts from stand again: the lamp is on the trunk, 18 high, and doesn't sway with the
        // pile.
        t.Here = stand.Move(11 * 1, 18, -3);
        t.Add(Rod(new(0, 0, 0), new(0, 9, 0), 1.4, 1.4), Hue.Yellow).Add(Drum(0, 8, 0, 7, 8, 4, .6), Hue.Teal, 4);                               // a lamp
        t.Here = stand;
        // a broom
        t.Add(Rod(new(-15, 2, -9), new(-17, 27, -12), 1.2, 1.2), Hue.Wood)
            .Add(Hose((-17, 27, -12, 2), (-17.4, 33, -12, 3.8)), p => Hue.Straw[Odd(p.X + p.Z / 2) ? 3 : 4]);
        return t.Look(Hue.Wood, a, 6.4, 9.6, a.Mood == Mood.Yawn ? 6 : 0, 1, Lids.Uneven);
    }

    public static Toy Loft(Pose a)
    {
        var t = Paws(a, 22, 13, 9, 24);
        Ink Boards(V3 p) => Joint(p.X, 8) ? Hue.Cream[2] : Hue.Cream[3];
        Ink Tiles(V3 p)
        {
            // Odd rows are shifted by 5, half a tile's length, so that the joints don't line up
            // from row to row.
            int row = (int)Math.Floor(p.Y / 6);
            return Hue.Blue[Joint(p.Y, 6) || Noise.Wrap((int)Math.Floor(p.Z) + row % 2 * 5, 10) == 0 ? 2 : 3];
        }
        // A tall box cut by two mirrored slopes that pass through (w, up) and (-w, up). The ridge
        // is at up + w / .86, about 60 for the walls and 70 for the roof; the box's 120 has to
        // stay above that, or the top would be flat.
        Form Gable(double w, double up, double d) => Box(0, 0, 0, w * 2, 120, d, 1).Clip(new(1, .86, 0), new(w, up, 0)).Clip(new(-1, .86, 0), new(-w, up, 0));
        t.Add(Gable(38, 16, 44), p =>
        {
            double r = Math.Sqrt(p.X * p.X + (p.Y - 30) * (p.Y - 30));     // a round window in the back
            return p.Z > -20 || r > 9 ? Boards(p) : r > 7 || Math.Abs(p.X) < 1 || Math.Abs(p.Y - 30) < 1 ? Hue.Wood[4] : Hue.Blue[4];
        });
        // The shape cut out is 80 deep against the roof's 52, so it goes through at both ends and
        // leaves a shell open to front and back. The last cut trims the eaves at y 8.
        t.Add(Gable(48, 14, 52).Less(Gable(41, 12, 80).In(Place.Ground.Move(0, -3, 0))).Clip(new(0, -1, 0), new(0, 8, 0)), Tiles);
        t.Add(Box(-20, 44, -10, 12, 26, 12, 1), p => Joint(p.Y, 5) ? Hue.Earth[2] : Hue.Earth[3]).Add(Box(-20, 68, -10, 15, 4, 15, 1), Hue.Stone, 4);
        // the hatch is the mouth, and the ladder hangs out of it like a tongue
        double tongue = a.Mood switch { Mood.Yawn => 1, Mood.Cross => .7, _ => .35 };
        t.Add(Box(0, 2, 21.6, 24, a.Mood == Mood.Yawn ? 15 : 8, 2, .4), Hue.Ink, 1);
        foreach (int side in (int[])[-1, 1]) t.Add(Rod(new(6 * side, 5, 21), new(6 * side, 5 - 9 * tongue, 24 + 26 * tongue), 1.5, 1.5), Hue.Wood, 4);
        // Rungs sit at sixths of the way along the rails and use the same start and end, so a
        // change to the rails has to be made here too. In a yawn the rails end at y -4, z 50.
        for (int i = 1; i < 6; i++)
            t.Add(Rod(new(-6, 5 - 9 * tongue * i / 6, 21 + (3 + 26 * tongue) * i / 6), new(6, 5 - 9 * tongue * i / 6, 21 + (3 + 26 * tongue) * i / 6), 1.2,
                1.2), Hue.Wood, 4);
        t.Cap(-3, 58, 0, 12);
        return t.Eyeballs(Hue.Cream, a, 13.5, 30, 10, 0);
    }

    /// <summary>The landlord of the last district: the Nap, as the fog over the island is called, in bed.</summary>
    public static Toy BigYawn(Pose a)
    {
        var t = Paws(a, 24, 16, 8, 24);
        double rock = a.Left - a.Right;
        t.Add(Box(0, 0, 0, 84, 12, 60, 3), Hue.Wood).Add(Box(0, 10, 1, 78, 9, 56, 4), Hue.Cream, 5);
        t.Add(Join(4, Box(0, 0, -29, 86, 44, 5, 2), Egg(0, 42, -29, 30, 12, 2.6)), p =>
        {
            // A crescent: inside a circle of 12, but outside one of 10 set off to the upper side.
            // The sum of distances makes a diamond at 26 to either side. Z below -30 keeps both to
            // the back.
            double x = p.X, y = p.Y - 28, moon = Math.Sqrt(x * x + y * y), bite = Math.Sqrt((x - 5) * (x - 5) + (y - 3) * (y - 3));     // carved into its back
            return p.Z < -30 && (moon < 12 && bite > 10 || Math.Abs(Math.Abs(x) - 26) + Math.Abs(y + 3) < 5) ? Hue.Yellow[3] : Hue.Wood[4];
        });
        var puffs = new List<Form> { Egg(0, 44, -4, 34, 30, 22) };
        // Eleven steps of .571 close the circle, with i = 5 at the top. Rock is added to the sine
        // alone, so the heights stay and the top leans one way while the bottom goes the other.
        for (int i = 0; i < 11; i++) puffs.Add(Ball(36 * Math.Sin(i * .571 - 2.86 + rock * .02), 45 + 26 * Math.Cos(i * .571 - 2.86), -6, 11 + i % 3));
        t.Add(Join(1, [.. puffs]), Hue.Cloud, 4);
        // the quilt
        t.Add(Join(3, Box(0, 14, 13, 84, 14, 38, 7), Egg(0, 24, 12, 36, 8, 18)),
            p => Odd((p.X + 200) / 11) == Odd((p.Z + p.Y + 200) / 11) ? Hue.Blue[3] : Hue.Purple[4]);
        t.Add(Hose((-40, 27, 4, 5), (0, 33, 8, 5), (40, 27, 4, 5)), Hue.Cloud, 5);
        foreach (int side in (int[])[-1, 1])
        {
            // Hands of cloud: pushed forward to 40 when cross, thrown up by 34 in a yawn,
            // otherwise resting on the quilt.
            double up = a.Mood switch { Mood.Cross => 6, Mood.Yawn => 34, _ => 0 }, front = a.Mood == Mood.Cross ? 40 : 20;
            t.Add(Join(1, Ball(38 * side, 34 + up, front, 8), Ball(42 * side, 30 + up, front + 3, 6), Ball(34 * side, 30 + up, front + 4, 6)), Hue.Cloud, 5);
        }
        t.Cap(-4, 74, -4, 15);
        return t.Eyeballs(Hue.Cloud, a, 14, 56, 10.5, 15);
    }
}
