/*
 * Builds toy models of tools, furniture, carts and other goods from coloured solids added to a
 * Toy. Most helpers add a common object and return the toy for further chaining, while Heap and
 * Gear return a Form for the caller to place and colour. Parts that tilt or face forward are drawn
 * in a With frame, in local coordinates, so their numbers make sense only together with that
 * frame's Move and Turn. The Tools table passes names and building lambdas through Name to get its
 * Thing array.
 */
using painter.dozers;
using static painter.dozers.Shape;

namespace painter.items;

static partial class Things
{
    /// <summary>
    /// The sign is a ball sunk into the cloth: it reaches z 5.8 while the sack's front is at 4, so
    /// only a bulge of 1.8 shows. The neck starts at 10, inside the body that ends at 11, and ends
    /// at 14, which is why the nail bag's nails can start at 13 and still look stuck in.
    /// </summary>
    static Toy Sack(this Toy t, Ramp cloth, Ramp sign) =>
        t.Add(Join(1.6, Box(0, 0, 0, 12, 11, 8, 3.4), Box(0, 10, 0, 8, 4, 5, 1.6)), cloth, 3).Add(Ring(0, 11, 0, 4.2, .8), Hue.Wood, 3)
            .Add(Ball(0, 5.4, 3.2, 2.6), sign, 3);

    /// <summary>A barrow full of something.</summary>
    static Toy Cart(this Toy t, Ramp load, Form heap) => t
        .Add(Box(0, 4, 0, 16, 5, 10, .6), p => Math.Abs(p.Y - 6.5) < .5 ? Hue.Wood[2] : Hue.Wood[4])
        .With(h => h.Move(-5, 3.4, 5.6).Turn(nod: Quarter), w => w.Add(Drum(0, 0, 0, 3.6, 1.4, 3.6), Hue.Earth, 3).Add(Ball(0, 1, 0, 1.2), Hue.Yellow))
        .With(h => h.Move(5, 3.4, 5.6).Turn(nod: Quarter), w => w.Add(Drum(0, 0, 0, 3.6, 1.4, 3.6), Hue.Earth, 3).Add(Ball(0, 1, 0, 1.2), Hue.Yellow))
        .Add(heap, load, 3, gloss: 1);

    /// <summary>
    /// Three balls lie at height 9, level with the cart's rim, and two at 12 above the gaps. step
    /// stretches only x and is relative to 4.2: the default keeps the listed places, while 2.1
    /// would bring 5 down to 2.5. The decimals in the first tuple matter, because they give the
    /// array an all-double tuple type to which the other tuples convert.
    /// </summary>
    static Form Heap(double r, double step = 4.2) =>
        Join(.4, [.. new[] { (-5.0, 9.0, 1.0), (0, 9, 1.8), (5, 9, 1), (-2.6, 12, 0),
            (2.6, 12, 0) }.Select(b => Ball(b.Item1 * step / 4.2, b.Item2, b.Item3, r))]);

    /// <summary>
    /// legs is the height of the legs, and the seat, back and cushion are all measured from it, so
    /// a taller chair keeps its proportions above the seat. With 16 the seat runs from 16 to 18 and
    /// the back ends at 28.
    /// </summary>
    static Toy Chair(this Toy t, double legs, Ramp seat)
    {
        // The legs stand at 4 and are 1.6 wide, so they end at 4.8, inside the seat's edge at 5.3.
        foreach (var (x, z) in ((int, int)[])[(-4, -4), (4, -4), (-4, 4), (4, 4)]) t.Add(Box(x, 0, z, 1.6, legs, 1.6, .3), Hue.Wood, 3);
        // Only chairs with legs longer than 9 get a crossbar, and exactly 9 gets none. It spans
        // the centres of the two legs at z 4, at two fifths of their height: 6.4 for legs of 16.
        if (legs > 9) t.Add(Box(0, legs * .4, 4, 8, 1.2, 1, .2), Hue.Wood, 4);
        // The cushion is .6 further forward than the wooden back and just as deep, so it shows in
        // front without hiding the frame around it.
        return t.Add(Box(0, legs, 0, 10.6, 2, 10.6, .8), seat, 3).Add(Box(0, legs + 2, -4.6, 10, 10, 1.6, .6), Hue.Wood, 4)
            .Add(Box(0, legs + 4, -4, 7, 6, 1.6, .6), seat, 4);
    }

    /// <summary>
    /// steps sets the height as well as the number of rungs: 4 gives posts 17 high and rungs at 2,
    /// 6, 10 and 14. x shifts the whole ladder sideways, so several can be added to one toy without
    /// a With frame.
    /// </summary>
    static Toy Ladder(this Toy t, int steps, double x = 0, Ramp? wood = null)
    {
        // A default argument must be a compile-time constant, so null stands for the usual wood
        // and is replaced before its first use.
        wood ??= Hue.Wood;
        // The extra 1 makes the posts end 1.6 above the top face of the highest rung.
        t.Add(Box(x - 3.4, 0, 0, 1.8, steps * 4 + 1, 1.8, .3), wood, 4).Add(Box(x + 3.4, 0, 0, 1.8, steps * 4 + 1, 1.8, .3), wood, 4);
        // A rung reaches 3 to each side and the posts' inner faces are at 2.5, so its ends are
        // buried in the posts. With 0 steps no rung is added and only two stubs of height 1
        // remain.
        for (int i = 0; i < steps; i++) t.Add(Box(x, 2 + i * 4, 0, 6, 1.4, 1.4, .2), wood, 3);
        return t;
    }

    /// <summary>
    /// The seat is an egg with a second egg cut out of its top. The cutter is shorter along x, 6
    /// against 9, which leaves raised ends, and wider along z, 7 against 6, so the dip runs out at
    /// both sides. Its lowest point is at 5, 3 below the seat's top at 8. Strap and stirrup hang
    /// below the local 0. y lifts everything together, which is how saddles are stacked.
    /// </summary>
    static Toy Saddle(this Toy t, Ramp leather, double y = 0) => t.With(h => h.Move(0, y, 0), s => s
        .Add(Egg(0, 4, 0, 9, 4, 6).Less(Egg(0, 8.6, 0, 6, 3.6, 7)), leather, 3, gloss: 1).Add(Ball(8, 7, 0, 1.6), Hue.Yellow)
        .Add(Box(0, -4, 5.4, 2, 7, 1, .3), leather, 2).With(h => h.Move(0, -5.4, 5.6).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 2, .7), Hue.Stone, 4)));

    /// <summary>
    /// Each ring is 2.8 above the last and .3 narrower, so the coil tapers: the sixth lies at 15.6
    /// with radius 5.5. The rope is 3.4 thick, more than the spacing, so neighbouring rings touch.
    /// </summary>
    static Toy Rope(this Toy t, int rings)
    {
        // The dye draws 14 strands round the ring, and the height term slants them so they look
        // twisted. It changes colour only, not shape.
        for (int i = 0; i < rings; i++)
            t.Add(Ring(0, 1.6 + i * 2.8, 0, 7 - i * .3, 1.7), p => Math.Sin(Math.Atan2(p.X, p.Z) * 14 + p.Y * 2) > .2 ? Hue.Straw[4] : Hue.Straw[2]);
        // The loose end begins about 6.7 from the axis, inside the lowest ring of radius 7, so it
        // seems to grow out of the coil.
        return t.Add(Hose((6, 2, 3, 1.3), (9, 1.4, 6, 1.3), (11, 1.2, 4, 1.3)), Hue.Straw, 3);
    }

    /// <summary>
    /// The case is drawn lying down and stood up by the quarter nod, so local y is the depth of the
    /// clock. Face and hands must rise in that order: the case ends at 2.4, the face at 2.7, and
    /// the hands are centred at 2.9. Bells and feet are outside that frame and use upright
    /// coordinates, with the bells at 17, the top of the raised case. The second With leaves its
    /// frame unchanged and only makes room for the if inside the chain; without bells it adds
    /// nothing.
    /// </summary>
    static Toy Clock(this Toy t, Ramp frame, bool bells) => t.With(h => h.Move(0, 9, 0).Turn(nod: Quarter), c => c
            .Add(Drum(0, -2.4, 0, 8, 4.8, 8, 1), frame, 3, gloss: 1).Add(Drum(0, 2.2, 0, 6.4, .5, 6.4, .1), Hue.Cream, 5, line: false)
            .Add(Rod(new(0, 2.9, 0), new(0, 2.9, -4.4), .7, .5), Hue.Ink, 1, line: false)
            .Add(Rod(new(0, 2.9, 0), new(3, 2.9, 1), .7, .5), Hue.Ink, 1, line: false))
        .With(h => h, c => { if (bells) c.Add(Ball(-5, 17, 0, 3.2), Hue.Yellow, 3, gloss: 1).Add(Ball(5, 17, 0, 3.2), Hue.Yellow, 3, gloss: 1); })
        .Add(Rod(new(-5, 2.6, 0), new(-6.6, 0, 0), 1, 1), Hue.Ink, 3).Add(Rod(new(5, 2.6, 0), new(6.6, 0, 0), 1, 1), Hue.Ink, 3);

    /// <summary>
    /// The dome ends at 11.6, so a handle added by the caller should start below that, as the two
    /// bells here do at 11. The clapper hangs from height .6 with radius 1.6 and so shows under the
    /// lip at 1.
    /// </summary>
    static Toy Bell(this Toy t, Ramp metal) =>
        t.Add(Join(1.4, Drum(0, 1, 0, 7.4, 3, 6, .8), Drum(0, 3, 0, 5.6, 6, 4.2, 1), Egg(0, 9, 0, 4.4, 2.6, 4.4)), metal, 3, gloss: 1)
            .Add(Ball(0, .6, 3, 1.6), Hue.Ink, 3);

    /// <summary>
    /// sign comes before key here, while Poster takes the key first; both are strings, so the
    /// compiler will not notice a swap. A sign of 8 letters by 10 rows at 1.1 per cell covers 8.8
    /// by 11, which fits the 9 by 11 panel, and -6.6 is that panel's lower edge. The pages are
    /// shifted .8 along x, so they stick out .5 beyond the cover on one side and stay inside it on
    /// the other.
    /// </summary>
    static Toy Book(this Toy t, Ramp cover, string sign, string key) => t.With(h => h.Move(0, 9, 0).Turn(nod: -14), b => b
        .Add(Box(0, -9, 0, 13, 17, 4.6, .8), cover, 3).Add(Box(.8, -8.2, 0, 12.4, 15.4, 3.2, .2), Hue.Cream, 4)
        .Add(Box(0, -6.6, 2.2, 9, 11, .5, .1), Poster(key, sign, -6.6, 1.1), line: false));

    /// <summary>
    /// The sheet is 14 by 14 starting at height 0, so a Poster of 14 letters by 14 rows with base 0
    /// fills it exactly. paper colours only the two rolled ends and sheet only the flat part, so
    /// the caller has to choose two that match.
    /// </summary>
    static Toy Roll(this Toy t, Ramp paper, Dye sheet) =>
        t.Add(Box(0, 0, 0, 14, 14, .8, .2), sheet).Add(Rod(new(-7.4, 14, .4), new(7.4, 14, .4), 1.7, 1.7), paper, 4)
            .Add(Rod(new(-7.4, 0, .4), new(7.4, 0, .4), 1.7, 1.7), paper, 4)
        .Add(Join(0, Ball(-8.6, 14, .4, 1.6), Ball(8.6, 14, .4, 1.6), Ball(-8.6, 0, .4, 1.6), Ball(8.6, 0, .4, 1.6)), Hue.Wood, 3);

    /// <summary>
    /// A flat wheel in x and z with a hole in the middle, negative inside like the other forms. r
    /// is the radius between the teeth, not at their tips, and the thickness stays 3.6 whatever the
    /// size, so a small gear looks thick.
    /// </summary>
    static Form Gear(double r, int teeth) => p =>
    {
        // The edge jumps out by 1.8 where the cosine is positive, so teeth and gaps are equally
        // wide. Gear(7, 8) goes from 7 to 8.8 in steps of 22.5 degrees.
        double angle = Math.Atan2(p.X, p.Z), edge = r + (Math.Cos(angle * teeth) > 0 ? 1.8 : 0), far = Math.Sqrt(p.X * p.X + p.Z * p.Z);
        // Max keeps what passes all three tests: inside the toothed edge, outside the hole and
        // within the thickness. For r 7 the hole's radius is 2.38, so a point 1 from the centre
        // gives 1.38 and counts as empty.
        return Math.Max(Math.Max((far - edge) * .6, r * .34 - far), Math.Abs(p.Y) - 1.8);
    };

    /// <summary>
    /// Moving up 9, turning and moving back down 9 tilts the screw about its middle instead of its
    /// point. The thread is only colour: adding the angle to the height makes one spiral that
    /// climbs about 2.4 per turn. The slot's top is .6 above the head, otherwise it would be hidden
    /// inside.
    /// </summary>
    static Toy Screw(this Toy t, Ramp metal) => t.With(h => h.Move(0, 9, 0).Turn(roll: 30).Move(0, -9, 0), s => s
        .Add(Drum(0, 0, 0, .4, 13, 2.2, .2), p => Math.Sin(p.Y * 2.6 + Math.Atan2(p.X, p.Z)) > .1 ? metal[4] : metal[2])
        .Add(Drum(0, 13, 0, 4.6, 2.6, 5.4, .6), metal, 4, gloss: 1).Add(Box(0, 15, 0, 7, 1.2, 1.4, .1), metal, 1, line: false));

    /// <summary>
    /// A With frame decides which way a part's numbers point. Both weights use the same roll, so
    /// the small outer plate is at local y 1.6 on the left but from -4 to -1.6 on the right. The
    /// open chest puts its frame at the upper back edge, so the lid swings there as on a hinge, and
    /// the rod's axis at local z 5.4 brings it back over the chest. Both lids are a rod cut in half
    /// by Clip and trimmed by And to the chest's width of 16. The plank dye switches step every 2.4
    /// in height.
    /// </summary>
    public static readonly Thing[] Tools = Name(
        ("bath salts", t => t.Add(Drum(0, 0, 0, 6, 9, 6, 1.4), Hue.Teal, 4, gloss: 1).Add(Drum(0, 9, 0, 5, 2.6, 5, .8), Hue.Wood, 4)
            .Add(Drum(0, 2.6, 0, 6.3, 4, 6.3), Hue.Cream, 5, line: false)),
        ("pep drop", t => t.Add(Join(2, Ball(0, 5, 0, 5.4), Drum(0, 6, 0, 4.4, 8, .2, .1)), Hue.Orange, 3, gloss: 1)
            .Add(Egg(0, 4, 4.4, 2.6, 3, 1.4), Hue.Yellow, 4, line: false)),
        ("tin opener", t => t.With(h => h.Turn(roll: 30),
            o => o.Add(Rod(new(0, 0, 0), new(0, 8, 0), 1.9, 1.5), Hue.Red, 3, gloss: 1).Add(Box(0, 8, 0, 5.4, 5, 1.6, .5), Hue.Stone, 4)
                .Add(Rod(new(2.4, 12, 0), new(5.6, 10.6, 0), 1.2, .4), Hue.Stone, 5))),
        ("sock stretcher", t => t.Add(Join(1.4, Rod(new(-2, 5, 0), new(-2, 13, 0), 3, 3.2), Rod(new(-2, 4, 0), new(5, 3.2, 0), 3.2, 3)),
            p => (int)Math.Floor(p.Y / 2.4) % 2 == 0 ? Hue.Purple[3] : Hue.Cloud[4]).Add(Drum(-2, 13, 0, 3.8, 3, 3.8, .6), Hue.Purple, 4)),
        ("fog lantern", t => t.Add(Drum(0, 0, 0, 5, 2, 4.4), Hue.Ink, 3).Add(Drum(0, 2, 0, 4, 7, 4, 1), Hue.Yellow, 4, gloss: 1)
            .Add(Drum(0, 9, 0, 5, 3, 1.4), Hue.Ink, 3)
            .With(h => h.Move(0, 13, 0).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 2.2, .7), Hue.Ink, 3))
            .Add(Join(0, Box(-4, 2, 0, 1, 7, 1, .2), Box(4, 2, 0, 1, 7, 1, .2), Box(0, 2, 4, 1, 7, 1, .2)), Hue.Ink, 2)),
        ("door wedge", t => t.Add(Box(0, 0, 0, 15, 9, 8, .4).Clip(new(-.5, 1, 0), new(0, 4, 0)),
            p => Math.Abs(Math.Sin(p.X * .8)) < .2 ? Hue.Straw[2] : Hue.Straw[3])),
        ("folding chair", t => t.Add(Rod(new(-4, 0, 3), new(-4, 13, -5), .9, .9), Hue.Wood, 3).Add(Rod(new(4, 0, 3), new(4, 13, -5), .9, .9), Hue.Wood, 3)
            .Add(Rod(new(-4, 0, -4), new(-4, 6, 4), .9, .9), Hue.Wood, 4).Add(Rod(new(4, 0, -4), new(4, 6, 4), .9, .9), Hue.Wood, 4)
            .Add(Box(0, 6, 1, 10, 1.4, 8, .4), p => (int)Math.Floor(p.X / 2) % 2 == 0 ? Hue.Red[3] : Hue.Cream[4])
            .Add(Box(0, 9, -3.6, 9, 5, 1.2, .4), p => (int)Math.Floor(p.X / 2) % 2 == 0 ? Hue.Red[3] : Hue.Cream[4])),
        ("alarm bell", t => t.Bell(Hue.Red).Add(Rod(new(0, 11, 0), new(0, 15, 0), 1.4, 1.8), Hue.Wood, 4)),
        ("whistle", t => t.With(h => h.Move(0, 5, 0).Turn(nod: Quarter),
            w => w.Add(Join(.5, Drum(-2, -2.6, 0, 5.6, 5.2, 5.6, 1), Box(5, -2, -3.6, 10, 4, 4, .5)), Hue.Blue, 3, gloss: 1)
                .Add(Drum(-2, 2.4, 0, 2.4, .6, 2.4, .1), Hue.Ink, 1, line: false))
            .With(h => h.Move(-8, 8, 0).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 2, .8), Hue.Yellow, 3))),
        ("alarm clock", t => t.Clock(Hue.Red, bells: true)),
        ("dinner bell", t => t.Bell(Hue.Yellow).Add(Rod(new(0, 11, 0), new(0, 17, 0), 1.3, 1.9), Hue.Wood, 4).Add(Ball(0, 18, 0, 2.2), Hue.Wood, 3)),
        ("pep tonic", t => t.Bottle(Hue.Orange).Add(Ball(0, 5, 5.4, 1.5), Hue.Red, 3, line: false)),
        ("march drum", t => t.Add(Drum(0, 0, 0, 7.6, 8, 7.6, .6),
            p => Math.Abs(Math.Sin(Math.Atan2(p.X, p.Z) * 3 + (p.Y - 4) * .25)) < .24 ? Hue.Cream[4] : Hue.Blue[3])
            .Add(Drum(0, 7, 0, 8.2, 1.6, 8.2, .5), Hue.Yellow).Add(Drum(0, 0, 0, 8.2, 1.6, 8.2, .5), Hue.Yellow)
            .Add(Drum(0, 8.2, 0, 7, .8, 7, .1), Hue.Cream, 5, line: false).Add(Rod(new(-6, 9.6, 3), new(4, 12.6, -2), .8, 1.1), Hue.Wood, 4)
            .Add(Rod(new(6, 9.6, 3), new(-4, 13, -2), .8, 1.1), Hue.Wood, 4)),
        ("tidy gnome", t => t.Add(Drum(0, 0, 0, 5.4, 7, 3.6, 1.4), Hue.Blue, 3).Add(Ball(0, 9, 0, 3.8), Hue.Skin, 3)
            .Add(Egg(0, 6.6, 2.6, 3.4, 4, 1.8), Hue.Cloud, 4).Add(Ball(0, 9, 3.8, 1), Hue.Skin, 2, line: false)
            .Add(Drum(0, 11, 0, 4.4, 9, .3, .3), Hue.Red, 3, gloss: 1)
            .Add(Join(0, Ball(-1.6, 10.2, 3.4, .6), Ball(1.6, 10.2, 3.4, .6)), Hue.Ink, 0, line: false)
            .Add(Rod(new(6.4, 0, 2), new(6.4, 14, 2), .7, .7), Hue.Wood, 4).Add(Box(6.4, -.4, 2, 4.4, 3.4, 2.4, .3), Hue.Straw, 3)),
        ("plaster", t => t.With(h => Facing(h).Turn(spin: 45),
            b => b.Add(Box(0, 0, 0, 20, 1.6, 7, .7), Hue.Skin, 3).Add(Box(0, .2, 0, 7, 1.6, 20, .7), Hue.Skin, 3)
                .Add(Box(0, 1.2, 0, 7, 1.2, 7, .3), Hue.Cream, 4))),
        ("pillow", t => t.With(h => h.Turn(nod: 20),
            p => p.Add(Join(1, Egg(0, 4, 0, 9, 4, 6.4), Ball(-7.6, 4, -4.6, 1.8), Ball(7.6, 4, -4.6, 1.8), Ball(-7.6, 4, 4.6, 1.8), Ball(7.6, 4, 4.6, 1.8)),
                q => (int)Math.Floor(q.X / 2.6 + 40) % 2 == 0 ? Hue.Cloud[4] : Hue.Blue[5], gloss: 1))
            .Add(Egg(2, 9, 2, 3.4, 1.4, 2), Hue.Yellow, 4)),
        ("pinwheel", t => t.Add(Rod(new(0, 0, -1), new(0, 13, -1), .8, .8), Hue.Wood, 4).With(h => h.Move(0, 13, 0).Turn(nod: Quarter), w =>
        {
            // One ramp per sail: the list's length must match the loop's count of 4, and the 90
            // degree turn must change too if a sail is added.
            Ramp[] sails = [Hue.Red, Hue.Yellow, Hue.Blue, Hue.Leaf];
            // The copy n is needed because a for loop has a single i shared by its lambdas; one
            // that ran after the loop would see 4 and index past the list. The egg is off centre,
            // so turns of 0, 90, 180 and 270 put one sail in each quarter.
            for (int i = 0; i < 4; i++) { int n = i; w.With(h => h.Turn(spin: 90 * n), s => s.Add(Egg(3, 0, 3.4, 2.6, 1.2, 5), sails[n], 4)); }
            // The hub reaches 2.4 and the sails only 1.2, so it covers the place where they meet.
            w.Add(Ball(0, 1, 0, 1.4), Hue.Cream, 5);
        })),
        ("evergreen leaf", t => t.With(h => h.Move(0, 8, 0).Turn(nod: 60, roll: 0).Turn(spin: 35),
            l => l.Add(Egg(0, 0, -1, 5.4, 1.2, 8.6),
                p => Math.Abs(p.X) < .6 ? Hue.Leaf[5] : Math.Abs(Math.Sin((p.Z + Math.Abs(p.X)) * .9)) < .2 ? Hue.Leaf[4] : Hue.Leaf[3])
                .Add(Rod(new(0, 0, 7), new(0, 0, 11), .9, .7), Hue.Leaf, 2))),
        ("full larder", t => t.Add(Box(0, 0, 0, 15, 18, 8, .6), Hue.Wood, 4).Add(Box(0, 1.4, 3.6, 12, 7, 1.4, .1), Hue.Wood, 1, line: false)
            .Add(Box(0, 9.8, 3.6, 12, 7, 1.4, .1), Hue.Wood, 1, line: false)
            .Add(Ball(-3.4, 12, 4.4, 2.3), Hue.Red, 3, gloss: 1).Add(Ball(1.4, 12, 4.4, 2.3), Hue.Orange, 3, gloss: 1).Add(Ball(5, 11.4, 4.4, 1.6), Hue.Leaf, 4)
            .Add(Box(-3, 1.6, 4.4, 4, 5, 2, .4), Hue.Teal, 4).Add(Drum(3, 1.6, 4.4, 2.2, 4.6, 2.2), Hue.Yellow, 3)),
        ("hay cart", t => t.Cart(Hue.Leaf, Egg(0, 9, 0, 8.4, 6.4, 5).Curly(.8, 1.4))),
        ("log cart", t => t.Cart(Hue.Earth,
            Join(0, Rod(new(-7, 10, -2), new(7, 10, -2), 2.6, 2.6), Rod(new(-7, 10, 3), new(7, 10, 3), 2.6, 2.6),
                Rod(new(-7, 14, .6), new(7, 14, .6), 2.6, 2.6)))),
        ("bread cart", t => t.Cart(Hue.Orange, Heap(3.4))),
        ("ore cart", t => t.Cart(Hue.Stone, Heap(3.3).Curly(.5, 1.2))),
        ("moon cart", t => t.Cart(Hue.Purple, Join(0, Drum(-5, 8, 1, 2.6, 6, .2, .1), Drum(0, 8, 1, 3.2, 9, .2, .1), Drum(5, 8, 1, 2.6, 7, .2, .1)))),
        ("memoir", t => t.Book(Hue.Purple, "........\n.yyyyyy.\n.y....y.\n.y.yy.y.\n.y.yy.y.\n.y....y.\n.yyyyyy.\n........\n..yyyy..\n........", "y:yellow4")),
        ("extra pocket", t => t.Add(Box(0, 0, 0, 14, 13, 4, 2.2),
            p => Math.Abs(Math.Abs(p.X) - 5.4) < .5 || Math.Abs(p.Y - 1.8) < .5 ? Hue.Yellow[4] : Hue.Blue[3])
            .Add(Box(0, 9, 1.4, 14.6, 5, 3.6, 1.4), Hue.Blue, 4).Add(Ball(0, 10, 3.6, 1.5), Hue.Yellow, 3)),
        ("slippers", t =>
        {
            // The two slippers are the same shape, not mirrored; side only shifts them in opposite
            // directions along x and z, so one lies ahead of the other. A foreach variable is new
            // in each round, so the lambda may capture it without a copy. This builder returns
            // nothing: the result is what has been added to t.
            foreach (int side in (int[])[-1, 1])
                t.With(h => h.Move(side * 2.4, 0, side * 4.4),
                    s => s.Add(Egg(0, 1.2, 0, 8.4, 1.4, 3.6), Hue.Earth, 3).Add(Egg(3.6, 3, 0, 5, 3.6, 3.8), Hue.Red, 3, gloss: 1)
                        .Add(Ball(6.4, 6, 0, 1.6), Hue.Cloud, 5).Add(Egg(-3.4, 2.4, 0, 4, 1, 2.8), Hue.Cream, 4));
        }
    ),
        ("nail bag", t => t.Sack(Hue.Sand, Hue.Stone).Add(Rod(new(-2, 13, 0), new(-3, 18, 0), .8, .8), Hue.Stone, 4)
            .Add(Rod(new(2, 13, 0), new(3, 17, 0), .8, .8), Hue.Stone, 4).Add(Rod(new(0, 13, 1), new(0, 19, 1), .8, .8), Hue.Stone, 5)),
        ("rivet box", t => t.Add(Box(0, 0, 0, 15, 8, 11, .6), Hue.Wood, 4).Add(Box(0, 6, 0, 12.6, 2.4, 8.6, .1), Hue.Wood, 1, line: false)
            .Add(Join(0, Ball(-4, 8, 2, 2), Ball(0, 8, 2.6, 2), Ball(4, 8, 2, 2), Ball(-2, 8.6, -1, 2), Ball(2.4, 8.6, -1, 2)), Hue.Stone, 4, gloss: 1)
            .Add(Box(0, 2, 5.4, 6, 4, .8, .1), Hue.Cream, 4)),
        ("brass hinge", t => t.With(h => h.Move(0, 8, 0).Turn(nod: -10),
            g => g.Add(Box(-5, -6, 0, 8, 13, 1.6, .5), Hue.Yellow, 3).Add(Box(5, -6, 0, 8, 13, 1.6, .5), Hue.Yellow, 3)
                .Add(Drum(0, -7, .6, 2, 15, 2, .6), Hue.Yellow, 4, gloss: 1)
            .Add(Join(0, Ball(-5.4, 4, 1, 1.1), Ball(-5.4, -3, 1, 1.1), Ball(5.4, 4, 1, 1.1), Ball(5.4, -3, 1, 1.1)), Hue.Yellow, 1, line: false))),
        ("moon cog", t => t.With(Facing, g => g.Add(Gear(7, 8), Hue.Purple, 4))),
        ("master plan", t => t.Roll(Hue.Blue,
            Poster("b:blue3 w:blue5",
                "bbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbwwbbbbbb\nbbbbbwbbwbbbbb\nbbbbwbbbbwbbbb\nbbbwwwwwwwwbbb\nbbbwbbbbbbwbbb\nbbbwbwwbbbwbbb\nbbbwbwwbwbwbbb\nbbbwbwwbbbwbbb\nbbbwwwwwwwwbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb", 0))),
        ("dawn screw", t => t.Screw(Hue.Yellow)),
        ("feed bag", t => t.Sack(Hue.Straw, Hue.Leaf)),
        ("fertiliser", t => t.Sack(Hue.Leaf, Hue.Orange)),
        ("old charter", t => t.Roll(Hue.Sand,
            Poster("b:sand4 w:sand2",
                "bbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbwwwwwwwwwwwwb\nbbbbbbbbbbbbbb\nbwwwwwwwwwwbbb\nbbbbbbbbbbbbbb\nbwwwwwwwwwwwbb\nbbbbbbbbbbbbbb\nbwwwwwwbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb\nbbbbbbbbbbbbbb", 0))
            .With(h => h.Move(3.4, 3.4, 1).Turn(nod: Quarter), s => s.Add(Drum(0, 0, 0, 2.7, 1.2, 2.7), Hue.Red, 3, gloss: 1))),
        ("chest", t => t.Add(Box(0, 0, 0, 16, 7, 11, .6),
            p => Math.Abs(p.X) is > 4.6 and < 6 ? Hue.Yellow[3] : Hue.Wood[(int)Math.Floor(p.Y / 2.4) % 2 == 0 ? 3 : 4])
            .Add(Rod(new(-7.6, 7, 0), new(7.6, 7, 0), 5.4, 5.4).Clip(new(0, -1, 0), new(0, 7, 0)).And(Box(0, 0, 0, 16, 20, 12)),
            p => Math.Abs(p.X) is > 4.6 and < 6 ? Hue.Yellow[4] : Hue.Wood[4], gloss: 1)
            .Add(Box(0, 5, 5.6, 3.4, 4, 1.4, .3), Hue.Yellow, 4)),
        ("open chest", t => t.Add(Box(0, 0, 0, 16, 7, 11, .6),
            p => Math.Abs(p.X) is > 4.6 and < 6 ? Hue.Yellow[3] : Hue.Wood[(int)Math.Floor(p.Y / 2.4) % 2 == 0 ? 3 : 4])
            .Add(Box(0, 5.6, 0, 13.4, 2, 8.4, .1), Hue.Wood, 1, line: false)
            .With(h => h.Move(0, 7, -5.4).Turn(nod: -100),
            l => l.Add(Rod(new(-7.6, 0, 5.4), new(7.6, 0, 5.4), 5.4, 5.4).Clip(new(0, -1, 0), new(0, 0, 0)).And(Box(0, 0, 5.4, 16, 20, 12)),
                p => Math.Abs(p.X) is > 4.6 and < 6 ? Hue.Yellow[4] : Hue.Wood[p.Y < .6 ? 1 : 4]))
            .Add(Join(0, Ball(-4, 8, 1, 2), Ball(0, 8.6, 2, 2.2), Ball(4, 8, 1, 2), Ball(1.6, 9, -1, 2)), Hue.Yellow, 4, gloss: 1)),
        ("sword", t => t.With(h => h.Turn(roll: 40),
            s => s.Add(Rod(new(0, 0, 0), new(0, 4, 0), 1.1, 1.1), Hue.Wood, 3).Add(Box(0, 4, 0, 7, 1.6, 2, .4), Hue.Yellow, 3)
                .Add(Box(0, 5.4, 0, 3, 14, 1, .2), p => p.X < 0 ? Hue.Cloud[5] : Hue.Cloud[3]).Add(Ball(0, -.6, 0, 1.6), Hue.Yellow))),
        ("fork", t => t.With(h => h.Turn(roll: 30),
            f => f.Add(Rod(new(0, 0, 0), new(0, 16, 0), .9, .9), Hue.Wood, 4).Add(Box(0, 15, 0, 7.4, 1.6, 1.4, .3), Hue.Stone, 3)
                .Add(Join(0, Rod(new(-3, 16, 0), new(-3, 22, 0), .8, .5), Rod(new(0, 16, 0), new(0, 22, 0), .8, .5), Rod(new(3, 16, 0), new(3, 22, 0), .8, .5)),
                Hue.Stone, 4))),
        ("hammer", t => t.With(h => h.Turn(roll: 30),
            a => a.Add(Rod(new(0, 0, 0), new(0, 14, 0), 1.2, 1.1), Hue.Wood, 4).Add(Box(0, 12, 0, 11, 5, 5, .8), Hue.Stone, 4, gloss: 1))),
        ("egg", t => t.Add(Join(4, Ball(0, 6, 0, 6), Ball(0, 11, 0, 3.6)),
            p => Math.Sin(p.X * .9 + 1) * Math.Sin(p.Y * .8) * Math.Cos(p.Z * .7) > .4 ? Hue.Teal[4] : Hue.Cream[4], gloss: 1)),
        ("weights", t => t.Add(Rod(new(-8, 5, 0), new(8, 5, 0), 1, 1), Hue.Stone, 4)
            .With(h => h.Move(-7, 5, 0).Turn(roll: Quarter),
            w => w.Add(Drum(0, -1.6, 0, 5, 3.2, 5, .8), Hue.Ink, 3, gloss: 1).Add(Drum(0, 1.6, 0, 3.4, 2.4, 3.4, .6), Hue.Ink, 3))
            .With(h => h.Move(7, 5, 0).Turn(roll: Quarter),
            w => w.Add(Drum(0, -1.6, 0, 5, 3.2, 5, .8), Hue.Ink, 3, gloss: 1).Add(Drum(0, -4, 0, 3.4, 2.4, 3.4, .6), Hue.Ink, 3))),
        ("ear trumpet", t => t.With(h => h.Move(0, 4, 0).Turn(roll: -60),
            e => e.Add(Join(1, Drum(0, 0, 0, .9, 12, 2, .2), Drum(0, 11, 0, 1.8, 5, 6, .3)), Hue.Yellow, 3, gloss: 1)
                .Add(Drum(0, 15.6, 0, 4.8, .8, 5, .1), Hue.Wood, 1, line: false))),
        ("bulb", t => t.Add(Join(2, Ball(0, 11, 0, 6.4), Drum(0, 3, 0, 3, 4, 4, .5)), Hue.Yellow, 4, gloss: 1)
            .Add(Drum(0, 0, 0, 2.4, 4, 3.2, .6), p => (int)Math.Floor(p.Y * 1.2) % 2 == 0 ? Hue.Stone[3] : Hue.Stone[2])),
        ("dozer thread", t => t.Add(Drum(0, 0, 0, 6.4, 2, 6.4, .5), Hue.Wood, 4)
            .Add(Drum(0, 2, 0, 5, 9, 5, .8), p => Math.Sin(p.Y * 4) > 0 ? Hue.Purple[3] : Hue.Purple[4]).Add(Drum(0, 11, 0, 6.4, 2, 6.4, .5), Hue.Wood, 4)
            .Add(Hose((4.6, 5, 2, .7), (8, 3, 4, .7), (8, 0, 7, .7)), Hue.Purple, 4).Add(Rod(new(-8, 1, 4), new(-7, 14, 2), .4, .7), Hue.Stone, 5)));
}
