/*
 * Lists things to wear or carry, each a name paired with a recipe that adds coloured solids to a
 * toy. Name only wraps the pairs into Thing records when the class is initialised; a recipe runs
 * later, when Thing.Draw paints. Draw paints once at size 1 to measure, again at the fitted size,
 * and again at .97 of the last size while the picture is still too big, each time on a new Toy. A
 * recipe must therefore build the same solids on every run and keep nothing between runs. Its
 * numbers set proportions, not final pixels.
 */
using painter.dozers;
using static painter.dozers.Shape;

namespace painter.items;

static partial class Things
{
    /// <summary>
    /// Both sleeves start at height 11 and drop by sleeve while going outward by .8 of it, so the
    /// default 5 ends them at x = -8 and 8, y = 6. The jumper and the morning coat share this form,
    /// so a change here alters both.
    /// </summary>
    static Form Shirt(double sleeve = 5) =>
        Join(1.2, Box(0, 0, 0, 10, 13, 5, 1.6), Rod(new(-4, 11, 0), new(-4 - sleeve * .8, 11 - sleeve, 0), 2.4, 2),
            Rod(new(4, 11, 0), new(4 + sleeve * .8, 11 - sleeve, 0), 2.4, 2));

    /// <summary>
    /// With puts the old place back after its inner recipe, so what is chained behind it stands
    /// upright again, like the apron's straps or the watch's chain. Colours picked by p repeat
    /// through a remainder: the jumper is cream where p.Y / 2.2 floors to 1 or 4, that is from 2.2
    /// to 4.4 and from 8.8 to 11. The colander's sine of eight times the angle gives eight dark
    /// columns around, which the sine of the height breaks into holes. The crown's five points
    /// stand 72 degrees apart, the first at z = 6, right behind the red ball.
    /// </summary>
    public static readonly Thing[] Wear = Name(
        ("work apron", t => t.Add(Join(.8, Box(0, 0, 0, 12, 9, 2.4, 1), Box(0, 8, 0, 7, 6, 2.4, 1)),
            p => p.Y is > 3 and < 6.4 && Math.Abs(p.X) < 3 ? Hue.Teal[2] : Hue.Teal[4])
            .With(h => h.Move(0, 14, 0).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 3, .6), Hue.Teal, 2))
            .Add(Join(0, Rod(new(-6, 8, 0), new(-9, 5, 0), .6, .6), Rod(new(6, 8, 0), new(9, 5, 0), .6, .6)), Hue.Teal, 2)),
        ("thick jumper", t => t.Add(Shirt(), p => (int)Math.Floor(p.Y / 2.2) % 3 == 1 ? Hue.Cream[4] : Hue.Red[3])
            .Add(Drum(0, 12, 0, 3.2, 2.4, 2.8, .8), Hue.Red, 4)),
        ("tin waistcoat", t => t.Add(Box(0, 0, 0, 11, 14, 6, 2), Hue.Stone, 4, gloss: 1)
            .Add(Box(0, 7, 3, 4, 8, 1.4, .2).Clip(new(0, -1, 0), new(0, 8, 0)), Hue.Stone, 1, line: false)
            .Add(Join(0, Ball(-1.2, 2, 3, .8), Ball(-1.2, 5, 3, .8)), Hue.Yellow, 4)),
        ("clerk's armour", t => t.Add(Join(.6, Box(0, 0, 0, 10, 12, 6, 1.6), Ball(-6, 10.6, 0, 3.2), Ball(6, 10.6, 0, 3.2)), Hue.Ink, 4, gloss: 1)
            .Add(Box(0, 3, 2.8, 6, 7, 1, .2), p => (int)Math.Floor(p.Y / 1.4) % 2 == 0 ? Hue.Cream[5] : Hue.Cream[3], line: false)
            .Add(Drum(0, 11.6, 0, 3, 2, 2.6, .6), Hue.Yellow)),
        ("rain cape", t => t.Add(Drum(0, 0, 0, 8.4, 12, 3.6, 1.4), Hue.Yellow, 3, gloss: 1).Add(Ball(0, 12, 0, 4), Hue.Yellow, 4, gloss: 1)
            .Add(Egg(0, 11.6, 2.8, 2.4, 2.6, 1.8), Hue.Wood, 1, line: false).Add(Join(0, Ball(0, 7.6, 5.4, .8), Ball(0, 4, 6.6, .8)), Hue.Blue, 3)),
        ("morning coat", t => t.Add(Join(1, Shirt(), Box(-3, -5, 0, 4.6, 7, 4, 1.4), Box(3, -5, 0, 4.6, 7, 4, 1.4)), Hue.Purple, 2)
            .Add(Box(0, 5, 2, 3.4, 8, 1.4, .2), Hue.Cloud, 5, line: false).Add(Ball(0, 10.6, 3, 1.1), Hue.Red, 3)),
        ("straw hat", t => t.Add(Drum(0, 0, 0, 9.4, 1.6, 9.4, .6), Hue.Straw, 4).Add(Drum(0, 1, 0, 5.4, 5.4, 4.6, 1.6), Hue.Straw, 3, gloss: 1)
            .Add(Drum(0, 1.4, 0, 5.8, 1.8, 5.6, .3), Hue.Red, 3)),
        ("colander", t => t.Add(Egg(0, 1, 0, 7.6, 8, 7.6).Clip(new(0, -1, 0), new(0, 1, 0)),
            p => Math.Sin(Math.Atan2(p.X, p.Z) * 8) > .6 && Math.Sin(p.Y * 2) > .2 ? Hue.Stone[1] : Hue.Stone[4], gloss: 1)
            .Add(Ring(0, 1, 0, 7.8, .9), Hue.Stone, 4).Add(Join(0, Ball(-9, 1, 0, 1.4), Ball(9, 1, 0, 1.4)), Hue.Stone, 3)),
        ("night cap", t => t.Add(Hose((0, 3, 0, 5.4), (1, 7, 0, 3.8), (5, 9, 0, 2.2), (8, 5, 1, 1)),
            p => (int)Math.Floor((p.Y + p.X * .4) / 2) % 2 == 0 ? Hue.Blue[4] : Hue.Cloud[5]).Add(Ring(0, 1, 0, 5.2, 1.7), Hue.Cloud, 5)
            .Add(Ball(8.6, 3.4, 1.4, 1.9), Hue.Yellow, 4)),
        ("tall hat", t => t.Add(Drum(0, 0, 0, 8.4, 1.6, 8.4, .6), Hue.Ink, 2).Add(Drum(0, 1, 0, 5, 11, 5.6, .6), Hue.Ink, 3, gloss: 1)
            .Add(Drum(0, 1.4, 0, 5.4, 2.2, 5.4, .2), Hue.Red, 3)),
        ("small crown", t => t.Add(Join(0,
            [Drum(0, 0, 0, 5.8, 4, 6.4, .4),
                .. Enumerable.Range(0, 5).Select(i => i * Math.Tau / 5).Select(a => Drum(6 * Math.Sin(a), 3.4, 6 * Math.Cos(a), 2, 5.4, .3, .1))]), Hue.Yellow,
                3, gloss: 1).Add(Ball(0, 2, 6, 1.3), Hue.Red, 3)),
        ("button", t => t.With(Facing,
            b => b.Add(Drum(0, -1, 0, 7.4, 2.4, 7.4, .9)
                .Less(Join(0, Drum(-2, -3, -2, 1.1, 8, 1.1), Drum(2, -3, -2, 1.1, 8, 1.1), Drum(-2, -3, 2, 1.1, 8, 1.1), Drum(2, -3, 2, 1.1, 8, 1.1))), Hue.Red,
                3, gloss: 1).Add(Ring(0, 1.2, 0, 6, .8), Hue.Red, 4, line: false))),
        ("warm gloves", t =>
        {
            // The sign mirrors the pair: position, roll and thumb all change sides with it. The
            // thumb uses the opposite sign, from -2.6 to -4.4 for side 1, so it points towards the
            // other glove. Because With restores the place after each pass, the second glove is
            // set from the toy's own place and not from the first glove's.
            foreach (int side in (int[])[-1, 1])
                t.With(h => h.Move(side * 4.4, 0, side * .6).Turn(roll: side * 8),
                    g => g.Add(Join(.8, Box(0, 3, 0, 6.4, 8.6, 3.6, 1.7), Rod(new(side * -2.6, 5, .6), new(side * -4.4, 8, .6), 1.4, 1.3)), Hue.Leaf, 3)
                        .Add(Drum(0, 0, 0, 3.6, 3.4, 3.4, 1), Hue.Cream, 4));
        }
    ),
        ("ribbon", t => t.Add(Join(.3, Egg(-5, 9, 0, 4.6, 3.4, 2), Egg(5, 9, 0, 4.6, 3.4, 2)), Hue.Pink, 3, gloss: 1).Add(Ball(0, 9, 1, 2.3), Hue.Pink, 4)
            .Add(Join(0, Rod(new(-1, 8, 0), new(-4, 0, 0), 1.2, 1.6), Rod(new(1, 8, 0), new(4, 0, 0), 1.2, 1.6)), Hue.Pink, 2)),
        ("pocket watch", t => t.With(h => h.Move(0, 6, 0).Turn(nod: Quarter),
            c => c.Add(Drum(0, -1.4, 0, 6.4, 2.8, 6.4, .8), Hue.Yellow, 3, gloss: 1).Add(Drum(0, 1.2, 0, 4.8, .5, 4.8, .1), Hue.Cream, 5, line: false)
                .Add(Rod(new(0, 1.8, 0), new(0, 1.8, -3.2), .6, .5), Hue.Ink, 1, line: false)
                .Add(Rod(new(0, 1.8, 0), new(2, 1.8, 0), .6, .5), Hue.Ink, 1, line: false))
            .Add(Ball(0, 13, 0, 1.5), Hue.Yellow, 4).Add(Hose((0, 14, 0, .7), (4, 15.6, 0, .7), (8, 13, 0, .7)), Hue.Yellow, 4)),
        ("lucky spoon", t => t.With(h => h.Turn(roll: 35),
            s => s.Add(Rod(new(0, 0, 0), new(0, 9, 0), 1.1, .9), Hue.Yellow, 3, gloss: 1).Add(Egg(0, 12, 0, 3.4, 4.4, 1.8), Hue.Yellow, 4, gloss: 1))),
        ("morning bell", t => t.Bell(Hue.Orange).With(h => h.Move(0, 13, 0).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 1.9, .8), Hue.Red, 3))));
}
