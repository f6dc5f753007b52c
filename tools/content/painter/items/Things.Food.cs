/*
 * Builds toy models of food by stacking coloured solids on a Toy. Bowl, Bottle and Biscuit lay
 * down a shared base and return the toy, so an entry can chain its own toppings after them. Star
 * and Heart instead return a Form, a function that is negative inside the solid and positive
 * outside, which Biscuit then colours. The Food table pairs names with building lambdas and passes
 * them through Name to get its Thing array.
 */
using painter.dozers;
using static painter.dozers.Shape;

namespace painter.items;

static partial class Things
{
    /// <summary>
    /// The bowl is a solid drum, not a hollow one, so the soup has to rise out of it to be seen: it
    /// runs from 5.4 to 6.2 while the rim is at 6. Its radius of 6.8 inside the rim's 8 leaves a
    /// border of 1.2. Toppings therefore sit at about height 6.
    /// </summary>
    static Toy Bowl(this Toy t, Ramp bowl, Ramp soup, int step = 4) =>
        t.Add(Drum(0, 0, 0, 4, 6, 8, .8), bowl, 3, gloss: 1).Add(Drum(0, 5.4, 0, 6.8, .8, 6.8, .1), soup, step, line: false);

    /// <summary>
    /// The label's radius of 5.8 must stay above the body's 5.5, or the glass would swallow it. The
    /// cork starts at 12.4, below the neck's top at 13, and is slightly wider, so no gap shows.
    /// </summary>
    static Toy Bottle(this Toy t, Ramp filling) =>
        t.Add(Join(2.5, Drum(0, 0, 0, 5.5, 9, 5.5, 2), Drum(0, 8, 0, 2, 5, 2)), filling, 3, gloss: 1).Add(Drum(0, 12.4, 0, 2.3, 2.6, 2.3), Hue.Wood, 4)
            .Add(Drum(0, 3, 0, 5.8, 4, 5.8), Hue.Cream, 4, line: false);

    /// <summary>
    /// The shape must lie flat, with its outline in x and z and its thickness along y, because
    /// Facing turns it as a whole. A crumb appears only where both sines are large and of the same
    /// sign, which gives separate spots: x .27, z .83 gives nearly 1 and a crumb, while z 0 gives 0
    /// and dough.
    /// </summary>
    static Toy Biscuit(this Toy t, Ramp dough, Ramp crumbs, Form shape) =>
        t.With(Facing, b => b.Add(shape, p => Math.Sin(p.X * 2.1 + 1) * Math.Sin(p.Z * 1.9) > .62 ? crumbs[3] : dough[3]));

    /// <summary>
    /// The outline swings between r at the tips and r * (1 - 2 * deep) in the dips: Star(8, 5, .22)
    /// goes from 8 to 4.48. Keep deep below .5, or the dips reach the centre.
    /// </summary>
    static Form Star(double r, int points, double deep) => p =>
    {
        // The angle is measured from +z, so one tip always points that way. Atan2 gives 0 at the
        // very centre, so that point needs no special case.
        double angle = Math.Atan2(p.X, p.Z), edge = r * (1 - deep + deep * Math.Cos(angle * points));
        // The gap is measured along a line from the centre, which overstates the distance to a
        // slanting edge; .7 shrinks it without moving the outline, where the value is 0. Max keeps
        // only what is inside both the star and a slab 3.2 thick.
        return Math.Max((Math.Sqrt(p.X * p.X + p.Z * p.Z) - edge) * .7, Math.Abs(p.Y) - 1.6);
    };

    /// <summary>
    /// size scales the outline but not the thickness, and thick is half of the full depth, so the
    /// default gives 3.2, like the other biscuits.
    /// </summary>
    static Form Heart(double size, double thick = 1.6)
    {
        // Two tapering rods share the narrow tip at +z and spread to one round lobe each. They are
        // built once per heart and captured by the returned function, not rebuilt for each point.
        Form flat = Join(.4, Rod(new(0, 0, 5 * size), new(-3.4 * size, 0, -1.6 * size), .6 * size, 3.6 * size),
            Rod(new(0, 0, 5 * size), new(3.4 * size, 0, -1.6 * size), .6 * size, 3.6 * size));
        // Setting y to 0 gives the same outline at every height, so the heart has straight sides;
        // Max then cuts it off at thick above and below.
        return p => Math.Max(flat(new(p.X, 0, p.Z)), Math.Abs(p.Y) - thick);
    }

    /// <summary>
    /// The muffin case uses the sine of nine times the angle, so 18 strips of alternating cream run
    /// round it. The herb stems come from i -2 to 2: their tops fan out to x 5.2 on either side,
    /// and the outer ones are 2 lower than the middle one. The hole in the mixed biscuit is cut by
    /// a drum from -3 to 3, past both faces at 1.6, so it goes right through.
    /// </summary>
    public static readonly Thing[] Food = Name(
        ("breakfast", t => t.Add(Drum(0, 0, 0, 8, 1.4, 10), Hue.Cloud, 4).Add(Egg(-3, 1.6, 1, 5, 1, 4.4), Hue.Cloud, 5, line: false)
            .Add(Ball(-3, 2, 1, 2.4), Hue.Yellow, 3, gloss: 1)
            .Add(Box(4.6, 1, -1, 5.4, 2.4, 6.4, 1), Hue.Straw, 3)),
        ("honey bun", t => t.Add(Egg(0, 5, 0, 8, 5, 8), Hue.Orange, 3, gloss: 1).Add(Egg(0, 8, 0, 6.4, 2.6, 6.4), Hue.Yellow, 4, line: false, gloss: 1)),
        ("pepper stew", t => t.Bowl(Hue.Blue, Hue.Red).Add(Ball(-2, 6, 1, 1.6), Hue.Red, 2, line: false).Add(Ball(2.6, 6, -1, 1.4), Hue.Leaf, 4, line: false)
            .Add(Rod(new(3, 6, -2), new(8, 13, -5), .9, 1), Hue.Wood, 4)),
        ("fish pie", t => t.Add(Drum(0, 0, 0, 6.5, 4, 8), Hue.Stone, 4).Add(Egg(0, 4, 0, 8, 3.4, 8), Hue.Straw, 3, gloss: 1)
            .Add(Join(.5, Rod(new(0, 6, 0), new(0, 10, 0), 1.5, 1.2), Rod(new(0, 10, 0), new(-3, 13, 0), 1, 1.4), Rod(new(0, 10, 0), new(3, 13, 0), 1, 1.4)),
            Hue.Sea, 4)),
        ("midnight snack", t => t.Add(Box(0, 0, 0, 14, 3, 10, 1), Hue.Straw).Add(Box(0, 2.8, 0, 15.6, 1.4, 11.4, .5), Hue.Leaf, 4)
            .Add(Box(0, 4.2, 0, 14.6, 1.6, 10.6, .4), Hue.Yellow, 3)
            .Add(Box(0, 5.8, 0, 15, 1.6, 11, .5), Hue.Red, 3).Add(Box(0, 7.2, 0, 14, 3.4, 10, 1.4), Hue.Straw, 3, gloss: 1)),
        ("onion ring", t => t.With(Facing, r => r.Add(Ring(0, 0, 0, 5.6, 2.4), Hue.Orange, 3, gloss: 1))),
        ("iron soup", t => t.Bowl(Hue.Ink, Hue.Stone, 3).Add(Ball(-2.4, 6, 1, 1.5), Hue.Stone, 5, line: false)
            .Add(Ball(2.4, 6, 2, 1.5), Hue.Stone, 5, line: false).Add(Ball(1.4, 6, -3, 1.5), Hue.Stone, 5, line: false)),
        ("cabbage roll", t => t.Add(Rod(new(-5, 4, 0), new(5, 4, 0), 4, 4), p => Math.Abs(Math.Sin(p.X * .7 + p.Z * .3)) < .22 ? Hue.Leaf[5] : Hue.Leaf[3],
            gloss: 1)
            .Add(Drum(0, -.6, 0, 8, 1, 9), Hue.Cloud, 4)),
        ("hot noodles", t => t.Bowl(Hue.Red, Hue.Orange).Add(Egg(0, 6, 0, 5.8, 2.4, 5.8).Curly(.7, 1.6), Hue.Yellow, 4)
            .Add(Rod(new(1, 7, 0), new(8, 14, -3), .6, .6), Hue.Wood, 3).Add(Rod(new(2.6, 7, 1), new(10, 12.6, -2), .6, .6), Hue.Wood, 3)),
        ("lucky bean", t => t.Add(Hose((-4, 3, 0, 3.2), (-1, 5, 0, 2.8), (3, 9, 0, 3.6)), Hue.Leaf, 4, gloss: 1)
            .Add(Ball(.6, 5.2, 2.2, 1), Hue.Leaf, 5, line: false)),
        ("walnut loaf", t => t.Add(Join(1, Box(0, 0, 0, 15, 5, 8, 1.6), Rod(new(-5, 5.4, 0), new(5, 5.4, 0), 4, 4)),
            p => Math.Abs(p.X % 4) < .9 && p.Y > 5 ? Hue.Straw[4] : Hue.Earth[3], gloss: 1)),
        ("pretzel", t => t.With(Facing,
            b => b.Add(Join(0, Ring(-3.6, 0, 1, 3.4, 1.4), Ring(3.6, 0, 1, 3.4, 1.4), Hose((-3.4, 0, -2.6, 1.4), (0, .8, -5, 1.4), (3.4, 0, -2.6, 1.4)),
                Rod(new(-1.6, .6, 1), new(2.4, 1, 5.6), 1.2, 1.2), Rod(new(1.6, .6, 1), new(-2.4, 1, 5.6), 1.2, 1.2)),
            p => Math.Sin(p.X * 3) * Math.Sin(p.Z * 3) > .75 ? Hue.Cloud[5] : Hue.Earth[3], gloss: 1))),
        ("forest salad", t => t.Bowl(Hue.Wood, Hue.Leaf).Add(Egg(0, 6, 0, 6.8, 4, 6.8).Curly(.9, 1.1), Hue.Leaf, 4)
            .Add(Ball(-3, 8.6, 2.4, 1.8), Hue.Red, 3, gloss: 1).Add(Ball(3, 8, 2.6, 1.6), Hue.Orange, 3)),
        ("trail mix", t => t.Add(Join(1.4, Egg(0, 5, 0, 7, 5.4, 5), Drum(0, 8, 0, 3.6, 3, 5)), Hue.Sand, 3).Add(Ball(-2, 11, 0, 1.7), Hue.Earth, 3)
            .Add(Ball(1.6, 11.2, .8, 1.7), Hue.Red, 3).Add(Ball(.2, 11.6, -1.4, 1.6), Hue.Yellow, 3)
            .Add(Ring(0, 8.6, 0, 4.2, .7), Hue.Red, 2)),
        ("love muffin", t => t.Add(Drum(0, 0, 0, 4.6, 6, 6.4, .4), p => Math.Sin(Math.Atan2(p.X, p.Z) * 9) > 0 ? Hue.Cream[4] : Hue.Cream[3])
            .Add(Egg(0, 7.4, 0, 7.6, 4.6, 7.6), Hue.Pink, 3, gloss: 1).Add(Ball(0, 12.4, 0, 1.8), Hue.Red, 3, gloss: 1)),
        ("herb bunch", t => t.Add(Join(.4,
            [.. Enumerable.Range(-2, 5).Select(i => Hose((i * .6, 0, 0, .8), (i * .9, 5, 0, .8), (i * 2.6, 11 - Math.Abs(i), 0, 2.1)))]), Hue.Leaf, 4)
            .Add(Ring(0, 4.4, 0, 2.6, .8), Hue.Red, 3)),
        ("garden peas", t => t.With(h => h.Turn(roll: -25).Move(0, 3, 0),
            g => g.Add(Egg(0, 2, 0, 9, 3.4, 3.4).Clip(new(0, .4, 1), new(0, 2, .6)), Hue.Leaf, 3).Add(Ball(-4, 2.4, 1, 2), Hue.Leaf, 5)
                .Add(Ball(0, 2.4, 1.2, 2.3), Hue.Leaf, 5).Add(Ball(4, 2.4, 1, 2), Hue.Leaf, 5))),
        ("brave biscuit", t => t.Biscuit(Hue.Straw, Hue.Red, Star(8, 5, .22))),
        ("shy biscuit", t => t.Biscuit(Hue.Straw, Hue.Blue, Heart(1.15))),
        ("plain biscuit", t => t.Biscuit(Hue.Straw, Hue.Wood, Drum(0, -1.6, 0, 7, 3.2, 7))),
        ("odd biscuit", t => t.Biscuit(Hue.Straw, Hue.Purple, Star(8, 3, .2))),
        ("mixed biscuit", t => t.Biscuit(Hue.Wood, Hue.Cloud, Drum(0, -1.6, 0, 7, 3.2, 7).Less(Drum(0, -3, 0, 2, 6, 2)))),
        ("bone biscuit", t => t.With(h => Facing(h).Turn(spin: 35),
            b => b.Add(Join(.8, Rod(new(-5, 0, 0), new(5, 0, 0), 1.9, 1.9), Ball(-6, 0, -1.9, 2.5), Ball(-6, 0, 1.9, 2.5), Ball(6, 0, -1.9, 2.5),
                Ball(6, 0, 1.9, 2.5)), Hue.Cream, 4))),
        ("mint tea", t => t.Add(Join(.6, Drum(0, 0, 0, 4, 8, 6, 1), Ring(0, 0, 0, 4, .6)), Hue.Cloud, 4, gloss: 1)
            .Add(Drum(0, 7.4, 0, 5, .8, 5, .1), Hue.Leaf, 4, line: false)
            .With(h => h.Move(7, 4.4, 0).Turn(nod: Quarter), h => h.Add(Ring(0, 0, 0, 2.4, .8), Hue.Cloud, 4)).Add(Egg(-1, 8.6, 0, 2.4, .6, 1.4), Hue.Leaf, 3)
            .Add(Drum(0, -1, 0, 8, 1.2, 9), Hue.Leaf, 5)),
        ("big soup", t => t.Add(Join(.6, Drum(0, 0, 0, 7, 9, 8, 1.4), Ring(0, 9, 0, 8, .9)), Hue.Red, 3, gloss: 1)
            .Add(Drum(0, 8.2, 0, 7, .8, 7, .1), Hue.Orange, 4, line: false).Add(Ball(-3, 8.8, 2, 1.5), Hue.Leaf, 4, line: false)
            .Add(Ball(1, 8.8, 3, 1.4), Hue.Yellow, 4, line: false)
            .Add(Join(.4, Rod(new(-9, 6.4, 0), new(-7, 6.4, 0), 1.3, 1.3), Rod(new(9, 6.4, 0), new(7, 6.4, 0), 1.3, 1.3)), Hue.Ink, 3)
            .Add(Rod(new(2, 9, -2), new(7, 18, -4), .8, .9), Hue.Wood, 4)));
}
