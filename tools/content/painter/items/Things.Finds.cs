/*
 * Builds small toy models of insects, fish, framed pictures and curios by adding simple solids to
 * a Toy, each coloured by a ramp step or by a dye, which is a function from a point to a colour.
 * The helpers add a part or a whole body and hand the same toy back, so calls chain and later
 * details land in the same space. Finds and Curios pair names with lambdas; filling the arrays
 * only stores them, and shapes are made when a lambda is called with a toy. With draws the shapes
 * of its second lambda in a frame moved or turned by its first.
 */
using painter.dozers;
using static painter.dozers.Shape;

namespace painter.items;

static partial class Things
{
    // ---- insects: the head looks to the right ----

    static Toy Legs(this Toy t, Ramp ramp, double reach = 5.5)
    {
        // Three places along the body times two sides gives six legs. z is only a sign, so
        // multiplying by it mirrors a leg across the body. With the default reach of 5.5 the knee
        // is at z 4.4 and height 4, and the foot at z 6.6 and height 0, so a larger reach widens
        // the stance without lifting the feet off the ground. The casts are needed because a
        // collection expression has no type of its own for foreach to use.
        foreach (double x in (double[])[-3.4, 0, 3.4])
            foreach (int z in (int[])[-1, 1])
                t.Add(Hose((x, 3, z * 2, .7), (x + .6, 4, z * reach * .8, .6), (x, 0, z * reach * 1.2, .5)), ramp, 2, line: false);
        // The loop drops what Add returns, so the legs exist only because Add changes t itself.
        // Returning t just lets the caller go on with the chain.
        return t;
    }

    /// <summary>
    /// The whites are mirrored at z and -z, but both pupils shift towards +z and +x, so the two
    /// eyes look the same way instead of apart. With r 1.3 and z 2 the pupils sit at z 2.65 and
    /// -1.35 with radius .73. Each reaches about 1.76 from the centre of its white, past the
    /// white's own 1.3, and so stays visible. The shifts scale with r, apart from the fixed .2 in
    /// height, which matters more on small eyes.
    /// </summary>
    static Toy Eyes(this Toy t, double x, double y, double z = 2, double r = 1.3) =>
        t.Add(Join(0, Ball(x, y, z, r), Ball(x, y, -z, r)), Hue.Cloud, 5)
            .Add(Join(0, Ball(x + r * .6, y + .2, z + r * .5, r * .56), Ball(x + r * .6, y + .2, -z + r * .5, r * .56)), Hue.Ink, 0, line: false);

    /// <summary>
    /// The pair is mirrored in z and has a fixed length: from the root it goes 4 along x and 4 up,
    /// spreading from 1 to 2 on each side. The caller only chooses the root, which should lie
    /// inside the head so that no gap shows. Beetle's root at 7.4, 5.4 is about 2.3 from the centre
    /// of a head of radius 3. The last point is thicker than the one before it, which makes a knob
    /// at the tip.
    /// </summary>
    static Toy Feelers(this Toy t, double x, double y, Ramp ramp) =>
        t.Add(Join(0, Hose((x, y, 1, .6), (x + 2, y + 3, 1.6, .5), (x + 4, y + 4, 2, .8)),
            Hose((x, y, -1, .6), (x + 2, y + 3, -1.6, .5), (x + 4, y + 4, -2, .8))), ramp, 2, line: false);

    /// <summary>
    /// A dye given as marks replaces the whole colouring of the shell, and the shell ramp is then
    /// not read at all. Only when marks is null does the fallback draw a dark seam where z is
    /// within .5 of the middle, with step 3 elsewhere. The ladybird therefore repeats the seam test
    /// in its own dye, while the top hat bug passes null and gets it from here. Feelers and eyes
    /// are placed for the head ball at x 6, so they must move with it.
    /// </summary>
    static Toy Beetle(this Toy t, Ramp shell, Dye? marks, Ramp head) =>
        t.Legs(Hue.Ink).Add(Egg(-1.4, 4, 0, 7, 5, 5.4), marks ?? (p => Math.Abs(p.Z) < .5 ? shell[1] : shell[3]), gloss: 1).Add(Ball(6, 3.8, 0, 3), head, 2)
            .Feelers(7.4, 5.4, head).Eyes(7.8, 5, 1.8, 1.1);

    // ---- fish: on their side, the head to the left ----

    static Toy Fish(this Toy t, Ramp skin, double length = 9, double high = 5, Dye? marks = null) => t
        .Add(Egg(0, 7, 0, length, high, 2.8), marks
        ?? (p => p.Y < 7 - high * .3 ? skin[5] : Math.Sin(p.X * 1.5) * Math.Sin(p.Y * 1.7) > .55 ? skin[4] : skin[3]), gloss: 1)
        .Add(Join(.4, Rod(new(length - 1, 7, 0), new(length + 4, 7 + high * .8, 0), 1.2, 1.5),
        Rod(new(length - 1, 7, 0), new(length + 4, 7 - high * .8, 0), 1.2, 1.5)), skin, 2)
        .Add(Egg(1, 7 + high, 0, 4, 2, .8), skin, 2).Add(Egg(0, 6.4, 2.8, 2, 1.3, .6), skin, 2)
        .Add(Ball(-length * .62, 8, 2, 1.5), Hue.Cloud, 5, line: false).Add(Ball(-length * .66, 8, 3.1, .8), Hue.Ink, 0, line: false);

    // ---- pictures in a frame ----

    static Toy Painting(this Toy t, string key, string rows, Ramp? frame = null) => t.With(h => h.Turn(nod: -8), p => p
        .Add(Box(0, 0, 0, 18, 15, 1.6, .4), frame ?? Hue.Yellow, 3, gloss: 1).Add(Box(0, 2, .6, 14, 11, 1, .05), Poster(key, rows, 2), line: false));

    /// <summary>
    /// Each entry ties one letter to a colour name and a step, and entries are parted by spaces.
    /// Case counts: g is turf3 and G is turf4. A capital is not always the higher step, since w is
    /// cloud5 but W is cloud4, and c and t go the same way. The pictures share this one key, so
    /// changing an entry recolours every painting that uses the letter.
    /// </summary>
    const string Colours = "g:turf3 G:turf4 s:foam2 S:foam3 w:cloud5 W:cloud4 k:ink1 K:ink3 r:red3 R:red4 y:yellow3 Y:yellow4 o:orange3 b:blue2 B:blue3 c:cream4 C:cream3 d:wood2 D:wood3 l:leaf3 p:purple2 P:purple3 f:skin3 h:earth2 t:teal3 T:teal2";

    /// <summary>
    /// Stripe dyes test the remainder against 0, so the negative remainders C# gives left of centre
    /// do no harm: on the moth, x -1 gives floor -1 and remainder -1, simply the other stripe. The
    /// ruler worm takes the absolute remainder, so its marks run outwards from zero, 2 to 2.5 and
    /// -2 to -2.5. The moon beetle's crescent is one circle minus another: within 3 of x -2, yet
    /// more than about 2.45 from x -.4. At z 0, x -4 passes both tests and is yellow, while x -1
    /// fails the second and stays purple.
    /// </summary>
    public static readonly Thing[] Finds =
    [
        new("moon beetle", t => t.Beetle(Hue.Purple,
            p => (p.X + 2) * (p.X + 2) + p.Z * p.Z is < 9 and var a && (p.X + .4) * (p.X + .4) + p.Z * p.Z > 6 ? Hue.Yellow[4] : Hue.Purple[3], Hue.Ink), -35),
        new("clockwork moth", t => t.Add(Egg(-3, 6, 5, 5, .9, 5.4), Hue.Orange, 4).Add(Egg(-3, 6, -5, 5, .9, 5.4), Hue.Orange, 4)
            .Add(Join(0, Ball(-3, 6.6, 6, 1.6), Ball(-3, 6.6, -6, 1.6)), Hue.Yellow, 5, line: false)
            .Add(Egg(0, 5, 0, 7, 2.4, 2.4), p => (int)Math.Floor(p.X / 1.8) % 2 == 0 ? Hue.Yellow[3] : Hue.Yellow[2])
            .Eyes(6, 6, 1.6, 1.2).Feelers(6.4, 6.4, Hue.Yellow).With(h => h.Move(-8, 6, 0).Turn(roll: Quarter), k => k.Add(Gear(2.6, 5), Hue.Stone, 4)), -35),
        new("ruler worm", t => t.Add(Hose((-9, 2, 0, 2), (-5, 2.2, 0, 2.3), (-1, 7, 0, 2.3), (4, 2.6, 0, 2.4), (8, 5, 0, 2.7)),
            p => Math.Abs(p.X % 2) < .5 ? Hue.Ink[1] : Hue.Yellow[4]).Eyes(9, 7, 1.4, 1.2), -25),
        new("top hat bug", t => t.Beetle(Hue.Leaf, null, Hue.Leaf)
            .With(h => h.Move(5.6, 6.2, 0).Turn(roll: 14),
            h => h.Add(Drum(0, 0, 0, 3.6, .9, 3.6, .3), Hue.Ink, 2).Add(Drum(0, .6, 0, 2.2, 5, 2.5, .3), Hue.Ink, 3)
                .Add(Drum(0, .8, 0, 2.4, 1.1, 2.4, .1), Hue.Red, 3, line: false)), -35),
        new("humming bee", t => t.Legs(Hue.Ink, 4)
            .Add(Egg(-1, 6, 0, 7, 4.6, 4.4), p => (int)Math.Floor(p.X / 2.2 + 20) % 2 == 0 ? Hue.Yellow[3] : Hue.Ink[2], gloss: 1)
            .Add(Join(0, Egg(-1, 10.6, 3, 3.4, 1, 2.6), Egg(-1, 10.6, -3, 3.4, 1, 2.6)), Hue.Foam, 4).Add(Ball(6, 6, 0, 2.8), Hue.Ink, 3)
            .Feelers(7, 7.6, Hue.Ink).Eyes(7.4, 6.8, 1.6, 1.1), -35),
        new("tidy ant", t => t.Legs(Hue.Earth, 5).Add(Egg(-6, 4.4, 0, 4.4, 3.6, 3.4), Hue.Earth, 3, gloss: 1).Add(Ball(0, 4, 0, 2.4), Hue.Earth, 3)
            .Add(Ball(5.4, 5, 0, 3.1), Hue.Earth, 3, gloss: 1).Feelers(6.6, 7, Hue.Earth).Eyes(7.4, 5.8, 1.8, 1.1)
            .Add(Rod(new(-2, 3, 7), new(-1, 12, 7), .5, .5), Hue.Wood, 4).Add(Box(-2.2, 0, 7, 4.4, 3.6, 1.6, .3), Hue.Straw, 3), -35),
        new("ladybird", t => t.Beetle(Hue.Red,
            p => Math.Abs(p.Z) < .5 || Math.Sin(p.X * 1.25 + 1) * Math.Cos(p.Z * 1.2 + .2) is > .62 or < -.82 ? Hue.Ink[1] : Hue.Red[3], Hue.Ink), -35),
        new("bit of fluff", t => t.Add(Join(1.4, Ball(0, 5, 0, 4.4), Ball(-4, 4, 0, 3), Ball(4, 4.6, 0, 3.2), Ball(1, 8.4, 0, 3)).Curly(.9, 1.7), Hue.Ink, 4)
            .Add(Hose((4, 7, 2, .5), (7, 10, 2, .5), (9, 8, 2, .5)), Hue.Red, 3)),
        new("moon carp", t => t.Fish(Hue.Purple, 9, 5.4,
            p => p.X > -3 && (p.X - 1) * (p.X - 1) + (p.Y - 7) * (p.Y - 7) is < 9 && (p.X - 2.6) * (p.X - 2.6) + (p.Y - 7.6) * (p.Y - 7.6) > 6 ? Hue.Yellow[4]
                : p.Y < 5 ? Hue.Purple[5] : Hue.Purple[3]), -8),
        new("piano eel", t => t.Add(Hose((-9, 9, 0, 2.6), (-5, 5, 0, 2.6), (0, 7, 0, 2.4), (5, 4, 0, 2), (10, 7, 0, 1.2)),
            p => (int)Math.Floor(p.X / 1.5 + 20) % 3 == 0 && p.Y > 5.4 ? Hue.Ink[1] : Hue.Cloud[5]).Add(Ball(-9.6, 10, 2, 1.1), Hue.Ink, 0, line: false), -8),
        new("sword sardine", t => t.Fish(Hue.Stone, 8, 3.4).Add(Rod(new(-7, 7, 0), new(-15, 7.4, 0), 1, .4), Hue.Stone, 5)
            .Add(Box(-8.4, 4.8, 0, 1.4, 4.6, 1.4, .3), Hue.Yellow, 3), -8),
        new("bow tie bream", t => t.Fish(Hue.Sea, 8.6, 6).Add(Join(0, Egg(-4.4, 2.6, 3, 2, 1.6, 1), Egg(-.6, 2.6, 3, 2, 1.6, 1)), Hue.Red, 3)
            .Add(Ball(-2.5, 2.6, 3.6, 1), Hue.Red, 4), -8),
        new("slipper sole", t => t.With(h => h.Turn(nod: 30),
            s => s.Add(Join(2, Egg(-3, 3, 0, 6, 1.8, 4.4), Egg(5, 3, 0, 5, 1.8, 3.4)),
                p => Math.Sin(p.X * 1.7) * Math.Sin(p.Z * 1.7) > .5 ? Hue.Earth[2] : Hue.Earth[4]).Add(Egg(10.4, 3, 0, 2.4, 1, 4), Hue.Earth, 2)
                .Eyes(-7, 4.4, 1.4, 1.1)), -15),
        new("grumpy perch", t => t.Fish(Hue.Leaf, 9, 5.6, p => Math.Abs(p.X % 3.4) < .8 && p.Y > 5 ? Hue.Leaf[1] : p.Y < 4.6 ? Hue.Leaf[5] : Hue.Leaf[3])
            .Add(Rod(new(-7.6, 10.4, 2.4), new(-3.6, 9.2, 3), .7, .7), Hue.Ink, 0, line: false)
            .Add(Rod(new(-8, 5, 1.6), new(-5.6, 4.2, 2.6), .5, .5), Hue.Ink, 0, line: false), -8),
        new("minnow", t => t.Fish(Hue.Foam, 6, 2.8), -8),
        new("wet boot", t => t.Add(Join(1, Drum(-2, 3, 0, 4, 11, 4.4, .8), Egg(2.6, 3, 0, 6.6, 3.2, 4)), Hue.Earth, 2, gloss: 1)
            .Add(Box(1.4, -.4, 0, 14, 1.6, 8, .6), Hue.Ink, 2).Add(Ring(-2, 13.6, 0, 4.2, .9), Hue.Earth, 4).Add(Ball(4, 6.6, 3, .8), Hue.Foam, 4, line: false),
            15),
        new("bowl of fruit", t => t.Painting(Colours,
            "CCCCCCCCCCCCCC\nCCCCCCCCCCCCCC\nCCCCCllCCCCCCC\nCCCCrrRCooCCCC\nCCCrrRRRooCCCC\nCCyyrrrrooYCCC\nCCyyyrrooYYCCC\nCCBBBBBBBBBCCC\nDDDbBBBBBbDDDD\nDDDDbbbbbDDDDD\nDDDDDDDDDDDDDD")),
        new("sheep at noon", t => t.Painting(Colours,
            "SSSSSSSSSYYSSS\nsssssssssYYsss\nssssssssssssss\nsswwsssssssssg\ngggggWWWWggggg\nggggWwwwwWkggg\nggggWwwwwkkkgg\nggggWwwwwWkggg\ngGggWWWWWWggGg\nggggkggkgggggg\ngggGgggggggggg")),
        new("the nap, lifting", t => t.Painting(Colours,
            "pppppppppppppp\nppppYYpppppwpp\npppYYppppppppp\npppYYppppppppp\nppppYYpppRRRpp\npppppppwRRRRRp\nppwwfhpRRRRRpp\npwwwffRRRRRppp\npppwwwwwwwpppp\nPPPPPPPPPPPPPP\nPPPPPPPPPPPPPP", Hue.Wood)),
        new("portrait of a kettle",
            t => t.Painting(Colours,
                "TTTTTTTTTTTTTT\nTTTTTTkkTTTTTT\nTTTTTBBBBTTTTT\nTTkTBBBBBBTkkT\nTTTkBwBBBBkTkT\nTTTTBwBBBBTTkT\nTTTTBBBBBBTkTT\nTTTTBBBBBBkTTT\nTTTTTbbbbTTTTT\nttttttttttttttt\ntttttttttttttt")),
        new("stairs, descending",
            t => t.Painting(Colours,
                "CCCCCCCCCCCCCC\nDDCCCCCCCCCCCC\nddDDCCCCrCCCCC\nddddDDCrrRCCCC\nddddddDDCRCrCC\nddddddddDDrrRC\nddddddddddDDRC\nddddddddddddDD\ndddddddddddddd\ndddddddddddddd\ndddddddddddddd", Hue.Stone)),
        new("untitled yawn", t => t.Painting(Colours,
            "yyyyyyyyyyyyyy\nyyyyhhhhhhyyyy\nyyyhhffffhhyyy\nyyyhffffffhyyy\nyyyfkkffkkfyyy\nyyyffffffffyyy\nyyyfffkkfffyyy\nyyyffkrrkffyyy\nyyyyfkrrkfyyyy\nyyyybfkkfbyyyy\nyybbbbffbbbbyy", Hue.Purple)),
    ];

    // ---- curios ----

    static Toy Bed(this Toy t) =>
        t.Add(Box(0, 0, 0, 18, 4, 11, .6), Hue.Wood, 4)
            .Add(Box(0, 4, 0, 17, 4, 10, 1.6), p => (int)Math.Floor(p.X / 2 + 20) % 2 == 0 ? Hue.Blue[4] : Hue.Cloud[5], gloss: 1)
            .Add(Egg(-6, 9, 0, 2.6, 1.6, 4), Hue.Cloud, 5).Add(Box(-9, 0, 0, 1.6, 12, 11, .6), Hue.Wood, 3);

    /// <summary>
    /// The picture is 14 letters wide and 11 rows high, the same as the 14 by 11 canvas that
    /// Painting sets into the frame, so one letter covers one unit each way. Keep both counts when
    /// editing it. No frame ramp is passed, so the frame falls back to yellow.
    /// </summary>
    static Toy Family(this Toy t) =>
        t.Painting(Colours, "BBBBBBBBBBBBBB\nBYYBBBBBBBBBBB\nBYYYBBBBhhhhBB\nBhhhhBBBhffhBB\nBhffhBBBhffhBB\nBBffBBooBffBBB\nBrrrrrooopppBB\nBrrrrrfffppppB\nBrrrrrfffppppB\nBrrrryyyypppPB\nBrrrryyyypppPB");

    /// <summary>
    /// The series grow by changing arguments: ropes of 2, 4 and 6 rings, and saddles raised by 11
    /// each, at 0, 11 and 22, so that they stack without merging. Extra ladders go into a With
    /// frame moved forward in z, to stand in front of the first. The collar is hollowed by a drum
    /// from height -1 to 7, while the collar itself runs from 0 to 5.4; the cutter must pass both
    /// ends or a thin lid would remain. The belt on the pockets is a round drum cut by And to the
    /// box it shares with the trousers.
    /// </summary>
    public static readonly Thing[] Curios =
    [
        new("taller chair", t => t.Chair(16, Hue.Red)),
        new("deep pockets", t => t.Add(Join(1, Box(-4, 0, 0, 6, 14, 4, 1.4), Box(4, 0, 0, 6, 14, 4, 1.4), Box(0, 11, 0, 14, 7, 4.6, 1.4)), Hue.Blue, 3)
            .Add(Join(0, Box(-5.4, 6, 2.4, 5, 7, 2, .8), Box(5.4, 6, 2.4, 5, 7, 2, .8)), Hue.Blue, 4)
            .Add(Drum(0, 16.4, 0, 7.4, 1.6, 7.4, .4).And(Box(0, 10, 0, 15, 10, 5.4)), Hue.Wood, 3).Add(Ball(-6, 13.6, 2.6, 1.9), Hue.Yellow, 4)
            .Add(Ball(6, 13.6, 2.6, 1.9), Hue.Red, 4)),
        new("family portrait", t => t.Family()), new("spare saddle", t => t.Saddle(Hue.Earth)), new("long rope", t => t.Rope(2)),
        new("second ladder", t => t.Ladder(5, -3.4, Hue.Straw).With(h => h.Move(5, 0, 3), l => l.Ladder(4))),
        new("morning song", t => t.Add(Egg(0, 7, 0, 6.4, 5.6, 5), Hue.Yellow, 3, gloss: 1).Add(Ball(4, 12, 0, 4), Hue.Yellow, 4, gloss: 1)
            .Add(Drum(8, 11, 0, 1.2, 2, .2), Hue.Orange, 3).Add(Egg(-2, 8, 4.4, 3.6, 2.6, 1.4), Hue.Yellow, 2)
            .Add(Rod(new(-5, 7, 0), new(-10, 10, 0), 2, 1.2), Hue.Yellow, 2).Add(Ball(5.4, 13, 3.4, .9), Hue.Ink, 0, line: false)
            .Add(Join(0, Rod(new(-1, 2, 1), new(-1, 0, 1), .6, .6), Rod(new(2, 2, 1), new(2, 0, 1), .6, .6)), Hue.Orange, 2)
            .Add(Join(0, Egg(11, 15, 0, 1.7, 1.3, 1), Rod(new(12.3, 15, 0), new(12.3, 20, 0), .5, .5), Rod(new(12.3, 20, 0), new(14.4, 19, 0), .6, .5)),
            Hue.Ink, 2), -25),
        new("reading lamp", t => t.Add(Drum(0, 0, 0, 5.4, 1.8, 4.6, .5), Hue.Yellow, 3).Add(Hose((0, 1, 0, .9), (-3, 8, 0, .9), (2, 14, 0, .9)), Hue.Yellow, 2)
            .With(h => h.Move(4.4, 11, 1).Turn(roll: 20),
            l => l.Add(Drum(0, 0, 0, 6.4, 6, 2.6, .4), Hue.Leaf, 3, gloss: 1).Add(Ball(0, 0, 0, 2.6), Hue.Yellow, 5, line: false))),
        new("better mattress", t => t.Bed()),
        new("sharp looks", t => t.With(h => h.Move(0, 8, 0).Turn(nod: Quarter),
            g => g.Add(Join(0, Ring(-5.4, 0, 0, 4.4, 1.1), Ring(5.4, 0, 0, 4.4, 1.1), Hose((-1.6, 0, -1, .8), (0, 0, -2, .8), (1.6, 0, -1, .8))), Hue.Red, 3)
                .Add(Join(0, Drum(-5.4, -.6, 0, 4, 1, 4), Drum(5.4, -.6, 0, 4, 1, 4)), p => Math.Abs(p.X % 5.4 + p.Z) < 1 ? Hue.Foam[5] : Hue.Foam[2],
                line: false))),
        new("stiff collars", t => t.Add(Drum(0, 0, 0, 7.4, 5.4, 6.4, .4).Less(Drum(0, -1, 0, 6.2, 8, 5.4)), Hue.Cloud, 5)
            .Add(Join(0, Egg(-3.4, 2.4, 7.6, 3.2, 2.6, 1.4), Egg(3.4, 2.4, 7.6, 3.2, 2.6, 1.4)), Hue.Red, 3, gloss: 1).Add(Ball(0, 2.4, 8.4, 1.6), Hue.Red, 4)),
        new("good plaster", t => t.Add(Join(0, Drum(0, 0, 0, 6, 10, 7, .5), Ring(0, 10, 0, 7, .8)), Hue.Stone, 4, gloss: 1)
            .Add(Egg(0, 10, 0, 6.4, 2, 6.4), Hue.Cream, 5, line: false)
            .With(h => h.Move(4, 11, 2).Turn(roll: 40),
            r => r.Add(Box(0, -1, 0, 5, 6, 1, .3), Hue.Stone, 5).Add(Rod(new(0, 5, 0), new(0, 10, 0), 1.1, 1.3), Hue.Wood, 4))),
        new("signed maps", t => t.Roll(Hue.Sand,
            Poster("b:sand4 g:turf3 s:foam2 r:red3 w:sand2",
                "ssssbbbbbbbbbb\nsssbbgggbbbbbb\nssbbggggggbbbb\nsbbgggwggggbbb\nbbbggwggggggbb\nbbggwgggrgrgbb\nbbggwggggrggbb\nbbgggwggrgrgbb\nbbbgggwwggggbb\nbbbbggggggbbbb\nbbbbbbbbbbbbss\nbbbbbbbbbbbsss\nbrrbrbrrbbssss\nbbbbbbbbbbssss", 0))),
        new("builders' tea", t => t.Add(Join(1, Egg(0, 6, 0, 7, 6, 7), Hose((6, 5, 0, 2), (9, 8, 0, 1.5), (11, 12, 0, 1.2))), Hue.Red, 3, gloss: 1)
            .Add(Egg(0, 11.4, 0, 3.6, 1.4, 3.6), Hue.Red, 4).Add(Ball(0, 13.4, 0, 1.4), Hue.Yellow)
            .With(h => h.Move(-8, 6.4, 0).Turn(nod: Quarter), r => r.Add(Ring(0, 0, 0, 3.4, 1), Hue.Red, 3))),
        new("loud clock", t => t.Clock(Hue.Teal, bells: true)),
        new("glint polish", t => t.Add(Drum(0, 0, 0, 7, 4, 7, .6), Hue.Stone, 4).Add(Drum(0, 3.4, 0, 6.4, 1, 6.4, .2), Hue.Teal, 4, line: false)
            .Add(Drum(0, 8, 0, .3, 4.4, 5.4, .1), Hue.Foam, 2, gloss: 1).Add(Drum(0, 12, 0, 5.4, 3, 3.4, .1), Hue.Foam, 4, gloss: 1)),
        new("second saddle", t => t.Saddle(Hue.Earth).Saddle(Hue.Red, 11)),
        new("third saddle", t => t.Saddle(Hue.Earth).Saddle(Hue.Red, 11).Saddle(Hue.Yellow, 22)),
        new("longer rope", t => t.Rope(4)), new("longest rope", t => t.Rope(6)),
        new("third ladder", t => t.Ladder(6, -7, Hue.Straw).With(h => h.Move(0, 0, 3), l => l.Ladder(5))
            .With(h => h.Move(7, 0, 6), l => l.Ladder(4, 0, Hue.Earth))),
    ];
}
