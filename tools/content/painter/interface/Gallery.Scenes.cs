/*
 * Paints the backgrounds and banners that stand behind people, and the animations of defeat and of
 * a sliding bar. Scenes pairs sheet names and numbers with delegates that draw. Most pictures
 * begin with a Fill that decides each pixel by a chain of tests in which the first match wins;
 * ready-made trees, furniture and signs are then drawn on top, so the order of calls is the order
 * of depth. Where a picture repeats sideways, its waves make whole turns across the width, and
 * scattered things are placed by Noise.At from their index.
 */
using painter.world;
using static painter.ui.Plates;

namespace painter.ui;

// Places that menus and events show behind people.
static partial class Gallery
{
    /// <summary>
    /// Several entries rely on Cut reaching outside a picture to add empty space, and on Fill
    /// leaving a pixel alone where it gets default. Event 17 enlarges the strip to 464 x 236, takes
    /// 248 columns from x 100, grows the height to 260 and fills the rows from 236 down with turf.
    /// </summary>
    static IEnumerable<Work> Scenes() =>
    [
        Still("com", 157, () => Road()), Still("com", 164, () => Dusk()), Picture("com", "180", () => Strips.Quiet().Cut(0, 46, 232, 68)),
        Still("com", 281, () => Hall(Hue.Wood, Hue.Cream, Hue.Purple)), Still("com", 288, () => Hall(Hue.Red, Hue.Straw, Hue.Teal)),
        Still("com", 284, () => Cave(230, 166, Hue.Stone, PartyGround)), Still("com", 285, () => Cave(230, 166, Hue.Purple, PartyGround)), Still("com", 287, () => Dark(236, 216)),
        Still("com", 259, Farewell),
        Still("com_2", 108, () => Victory()), Frames("com_2", 107, Fall),
        Still("game", 124, () => Plate(120, 64, Corner.Round, 4, (x, y, d, lit) => d == 0 ? Line : d < 3 ? Hue.Yellow[lit > 0 ? 5 : 2] : default)),
        Film("game", "125", () => [[new(Cave(115, 59, Hue.Earth))], [new(Cave(115, 59, Hue.Purple))]]),
        Still("event", 13, () => Signs.Of("crown").Enlarge(2).Cut(-10, -10, 80, 60)),
        Still("event", 14, () => Plaque(224, 116, 8, (x, y, d, lit) => d < 6 ? Hue.Red[2] : Hue.Cream[5])), Still("event", 15, () => Freed()),
        Still("event", 19, Strips.Quiet),
        Still("event", 20, () => Festive.Prize().Cut(-4, -36, 240, 190)
            .Fill((x, y) => y > 150 ? Hue.Wood[y < 153 ? 4 : 2] : x is < 4 or > 235 || y < 36 ? Hue.Straw[4] : default)),
        Still("event", 21, Strips.Quiet),
        Still("event", 22, () => Festive.Square().Cut(0, -40, 960, 240).Fill((x, y) => y > 219 ? Hue.Turf[3] : default)),
        Still("event", 23, () => new Canvas(240,
            70).Fill((x, y) => y is 3 or 67 ? Hue.Yellow[4] : y is > 3 and < 67 ? Hue.Pink[y is < 7 or > 63 ? 2 : 3] : default).Sign("rings", 120, 35)),
        Picture("event", "16", () => Festive.ArrivalFront().Cut(156, 0, 248, 60).Cut(0, -200, 248, 260)),
        Picture("event", "17", () => Strips.Quiet().Cut(0, 0, 232, 118).Enlarge(2).Cut(100, 0, 248, 236).Cut(0, 0, 248, 260)
            .Fill((x, y) => y > 235 ? Hue.Turf[3] : default)),
        Frames("game_2", 157, () => Bar(false)), Frames("game_2", 158, () => Bar(true)),
    ];

    /// <summary>The road out of town, which tiles from left to right. People have their feet at y 52 to 61.</summary>
    static Canvas Road()
    {
        const int w = 480, h = 68;
        var art = new Canvas(w, h).Fill((x, y) =>
        {
            // The sines make 2, 5 and 9 whole turns over the width, so both ends meet. The hills
            // stay between rows 11 and 23 and the edge of the road between 43 and 45, which keeps
            // the bands below in order.
            double turn = x * Math.Tau / w, hills = 17 - 4 * Math.Sin(2 * turn) - 2 * Math.Sin(5 * turn + 1), edge = 44 + Math.Sin(9 * turn);
            if (y is 0 or h - 1) return Line;
            if (y is 1 or h - 2) return Hue.Yellow[y == 1 ? 4 : 2];
            if (y < hills) return Hue.Foam[y < 8 + Noise.Dither(x, y) * 4 ? 2 : 3];
            if (y < 30) return Hue.Leaf[y < hills + 1.5 ? 4 : 3];
            // The noise runs over x / 4 and is given w / 4 as its width, so the two must be
            // changed together.
            if (y > edge && y < edge + 18) return Hue.Sand[y < edge + 1 ? 2 : Noise.Soft(x / 4.0, y / 2.0, w / 4, 5) > .74 ? 4 : 3];
            return Hue.Turf[y < 32 ? 5 : Noise.Soft(x / 8.0, y / 3.0, w / 8, 4) > .8 ? 4 : 3];
        });
        Canvas[] things = [Nature.Bush(Hue.Leaf, 2, Hue.Red).Art, Nature.Bush(Hue.Grass, 4).Art, Nature.Tree(Hue.Leaf, 1, 0).Art,
            Nature.Pine(Hue.Pine, 3, growth: 1).Art];
        // Gaps are 30 to 69 pixels, as long as Noise.At stays below 1; the index into things needs
        // that too.
        for (int i = 0, x = 14; x < w - 20; i++, x += 30 + (int)(Noise.At(i, 3, 6) * 40))
        {
            // Trim makes the height that of the visible shape, so that everything stands with its
            // foot on row 38, just above the road.
            Canvas thing = things[(int)(Noise.At(i, 5, 6) * things.Length)].Trim();
            // Tall things are cut, so that the rim of the picture stays whole.
            art.Draw(thing.Cut(0, Math.Max(thing.H - 36, 0), thing.W, Math.Min(thing.H, 36)), x - thing.W / 2, 39 - Math.Min(thing.H, 36));
        }
        for (int i = 0; i < 46; i++)
        {
            // Every third flower lies at y 64, below the road, and the others at 38 to 41, above
            // it. The same i % 3 picks the colour, so the lower ones are the yellow ones.
            int x = (int)(Noise.At(i, 1, 7) * (w - 4)), y = i % 3 == 0 ? 64 : 38 + i % 4;
            art.Rect(x, y, 2, 1, ((Ramp[])[Hue.Yellow, Hue.Pink, Hue.Cloud])[i % 3][5]);
        }
        return art;
    }

    /// <summary>Evening over the roofs of a town. The picture can be repeated sideways. A name is written on the dark ground below the roofs.</summary>
    static Canvas Dusk()
    {
        const int w = 480, h = 64;
        var art = new Canvas(w, h).Fill((x, y) =>
        {
            if (y is 0 or h - 1) return Line;
            if (y is 1 or h - 2) return Hue.Yellow[y == 1 ? 4 : 2];
            // The hill line stays between 26 and 32, with two whole waves across the width.
            double hill = 29 + 3 * Math.Sin(x * Math.Tau / w * 2);
            // Bands of sky are 6.2 rows high, and the dither moves the value by up to .3 so that
            // neighbours mix: row 12 gives 1.6 to 2.2, thus band 1 or 2. The clamp holds the
            // lowest rows of sky in the last band.
            return y < hill ? ((Ink[])[Hue.Purple[1], Hue.Purple[2], Hue.Purple[3], Hue.Pink[4], Hue.Orange[5]])
                [Math.Clamp((int)(y / 6.2 + (Noise.Dither(x, y) - .5) * .6), 0, 4)] : Hue.Pine[y < hill + 1 ? 2 : 1];
        });
        for (int i = 0; i < 26; i++) art[(int)(Noise.At(i, 1, 3) * w), 3 + (int)(Noise.At(i, 2, 3) * 9)] = Hue.Yellow[5];
        // Against the light only shapes are seen, and here and there a window.
        for (int i = 0, x = 12; x < w - 12; i++, x += 12 + (int)(Noise.At(i, 3, 8) * 22))
        {
            bool isHouse = Noise.At(i, 5, 8) > .5;
            // Houses are wide with low roofs; the other shapes are narrow, with a steep point.
            int half = isHouse ? 7 + i % 3 : 4, walls = isHouse ? 5 + i % 3 : 2;
            for (int dx = -half; dx <= half; dx++)
            {
                // With half 7 and walls 5, a house is 11 high in the middle and 5 at its sides.
                // Columns end at row 31, and the ground begins at row 32 or higher, so no sky
                // shows beneath them.
                int rise = walls + (int)((half - Math.Abs(dx)) * (isHouse ? .9 : 2.6));
                art.Rect(x + dx, 32 - rise, 1, rise, Hue.Pine[1]);
            }
            // The lowest walls cover rows 27 to 31, so a window in rows 28 and 29 fits every
            // house.
            if (isHouse) art.Rect(x - 2, 28, 2, 2, Hue.Yellow[i % 2 == 0 ? 4 : 2]);
        }
        return art;
    }

    /// <summary>
    /// How far down the ground begins in the pictures where a party waits to set out. That's higher than in others, as a button lies below the party's feet.
    /// </summary>
    const double PartyGround = .52;

    /// <summary>
    /// Roof and floor scale with the height, while the waves on them keep their size: at 166 high,
    /// PartyGround puts the floor near row 86 and the default near 129. The noise is stretched to
    /// 16 units across whatever the width is, to match the 16 passed to it.
    /// </summary>
    static Canvas Cave(int w, int h, Ramp rock, double ground = .78) => new Canvas(w, h).Fill((x, y) =>
    {
        double roof = h * .2 + 6 * Math.Sin(x * Math.Tau / w * 3) + 3 * Math.Sin(x * Math.Tau / w * 7), floor = h * ground + 2 * Math.Sin(x * Math.Tau / w * 2);
        if (y < roof) return rock[y > roof - 2 ? 3 : 1];
        if (y > floor) return rock[y < floor + 2 ? 4 : Noise.Soft(x * 16.0 / w, y / 3.0, 16, 4) > .7 ? 3 : 2];
        return Noise.Soft(x * 16.0 / w, y / 9.0, 16, 9) > .62 ? rock[1] : rock[0];
    });

    static Canvas Dark(int w, int h) => Plaque(w, h, 5, (x, y, d, lit) => y < 25 ? ui.Windows.Lacquer(x, y, 2, 24) : Hue.Purple[0]);

    /// <summary>A panelled room with a view, 232 x 118; people stand on the rug near its lower edge.</summary>
    static Canvas Hall(Ramp wood, Ramp wall, Ramp cloth)
    {
        // The tests go from the floor up: floor from row 93, panelling 65 to 92, then the ceiling
        // beam and the wall.
        var art = new Canvas(232, 118).Fill((x, y) =>
        {
            // Rug gives an empty ink outside its oval, and the pattern lets those pixels fall
            // through to the floorboards. Their seams shift by 3 pixels a row, which makes them
            // slant.
            if (y > 92) return Rug(x, y, cloth) is { None: false } rug ? rug : wood[(x + (y - 92) * 3) % 24 == 0 ? 2 : y == 93 ? 4 : 3];
            if (y > 64) return wood[y is 65 or 66 ? 4 : y == 92 ? 0 : Noise.Wrap(x, 29) < 2 ? 1 : Noise.Wrap(x, 29) < 3 ? 3 : 2];
            if (y < 5) return wood[y == 4 ? 1 : y == 0 ? 4 : 3];
            return wall[Noise.Wrap(x, 16) < 8 ? 4 : x % 16 == 12 && y % 10 == 3 ? 2 : 3];
        });
        foreach (int x in (int[])[14, 92, 170]) art.Draw(Casement(cloth), x, 9);
        // The windows leave gaps of 30 pixels, 62 to 91 and 140 to 169. A sheet 24 wide that
        // starts 5 left of x has 3 pixels free on both sides.
        foreach (int x in (int[])[70, 148]) art.Draw(Boxes.Paper(24, 24, Hue.Sand).Sign(x < 100 ? "crown" : "people", 12, 12), x - 5, 16);
        return art.Draw(Furniture.Shelf(Hue.Red, Hue.Yellow, Hue.Blue).Draw().Art, 0, 72).Draw(Furniture.Armchair(cloth).Draw(1).Art, 190, 74);
    }

    static Ink Rug(int x, int y, Ramp cloth)
    {
        // This is the squared distance from the middle, scaled so that 1 is the rim. The oval
        // reaches from row 98 to 116 and so stays within the 118 rows of the room.
        double off = Math.Pow((x - 115.5) / 84, 2) + Math.Pow((y - 107) / 9.5, 2);
        return off > 1 ? default : off is > .74 and < .86 ? Hue.Yellow[4] : cloth[off > .86 ? 1 : (x + y * 2) % 20 == 0 ? 3 : 2];
    }

    /// <summary>A window between drawn curtains, 48 x 50.</summary>
    static Canvas Casement(Ramp cloth) => new Canvas(48, 50).Fill((x, y) =>
    {
        if (y < 6) return cloth[y == 5 ? 1 : x % 8 == 0 ? 2 : 4];
        // Both halves mirror each other through side. The curtain is 12 wide at row 6, narrows to
        // 7 at row 29 and 6 at row 30, where the yellow tie sits, and widens to 10 at the bottom.
        int side = Math.Min(x, 47 - x), drawn = y < 30 ? 12 - (y - 6) / 4 : 6 + (y - 30) / 4;
        if (side < drawn) return y is 29 or 30 ? Hue.Yellow[4] : cloth[side % 4 == 3 || side == drawn - 1 ? 2 : side % 4 == 0 ? 4 : 3];
        if (y > 46 || x is < 5 or > 42) return default;
        if (y is 6 or 45 or 46 || x is 23 or 24 || y == 25) return Hue.Wood[y == 46 ? 2 : 4];
        double hill = 36 - 4 * Math.Sin(x / 7.0);
        return y > hill ? Hue.Leaf[y < hill + 1 ? 5 : 4] : Hue.Foam[y < 16 ? 1 : y < 26 ? 2 : 3];
    }).Outline();

    static Canvas Freed()
    {
        const int w = 960, step = 48;
        // Above the hills the picture stays empty. Their edge swings between rows 231 and 241 in
        // four whole waves, so it tiles.
        var art = new Canvas(w, 300).Fill((x, y) => y > 252 ? Hue.Turf[y < 255 ? 5 : Noise.Soft(x / 8.0, y / 3.0, w / 8, 4) > .8 ? 4 : 3]
            : y > 236 + 5 * Math.Sin(x * Math.Tau * 4 / w) ? Hue.Leaf[3] : default);
        // The loop runs one step past the last full one, to 21 trees. The first starts at x -10
        // and loses ten columns; the last starts at 950 and shows just those ten.
        for (int i = 0; i <= w / step; i++)
        {
            // The last tree is the first one again, as the picture tiles.
            Canvas tree = Nature.Tree(i % (w / step) % 3 == 0 ? Hue.Pink : Hue.Leaf, i % (w / step)).Art;
            art.Draw(tree, i * step - 10, 262 - tree.H);
        }
        return art;
    }

    static Canvas Victory()
    {
        var art = new Canvas(200, 100).Ribbon(140, 35);
        var word = Words.Paint("VICTORY!", Hue.Cloud[5], Hue.Yellow[5], Hue.Red[0]);
        var crown = Signs.Of("crown").Enlarge(2);
        // The word is measured before it is enlarged, so its whole W is half of the drawn width.
        // The crown is already enlarged and needs W / 2.
        return art.Draw(word.Enlarge(2), 100 - word.W, 42).Draw(crown, 100 - crown.W / 2, 2);
    }

    /// <summary>A town hall sinks into its own dust up to the roof. The last frame stays, and stands for any defeat.</summary>
    static Canvas[] Fall()
    {
        var hall = Buildings.TownHall().Draw().Art;
        // The name must match an entry exactly, as FindIndex gives -1 otherwise and that would go
        // on to Frame.
        int dust = Array.FindIndex(dozers.Effects.All, e => e.Name == "demolition dust");
        var word = Words.Paint("DEFEAT", Hue.Cloud[5], Hue.Cloud[4], Hue.Ink[0]).Enlarge(2);
        return [.. Enumerable.Range(0, 28).Select(f =>
        {
            // The hall shakes by one pixel from frame 3 to 13. It sinks 4 pixels a frame from
            // frame 7 and is 28 down at frame 13, so both end together.
            int sunk = Math.Clamp((f - 6) * 4, 0, 28), shake = f is > 2 and < 14 ? f % 2 * 2 - 1 : 0;
            var art = Strips.Quiet().Cut(20, 45, 192, 73);
            // Rows are taken off the foot as the top moves down, so the ground line holds still. A
            // hall 64 high that has sunk 8 shows 56 rows from y 12 and still ends at 68.
            art.Draw(hall.Cut(0, 0, hall.W, Math.Max(1, 70 + sunk > hall.H ? hall.H - sunk : 70)), 96 - hall.W / 2 + shake, Math.Min(73, 4 + sunk));
            // Four clouds start three frames apart, from left to right, and each plays 20 steps.
            for (int i = 0; i < 4; i++) if (f - i * 3 is >= 0 and < 20) art.Draw(dozers.Effects.Frame(dust, f - i * 3), 36 + i * 26, 28);
            // The word drops in from above: y is -24 at frame 20, 0 at frame 24 and 6 from frame
            // 25 on.
            return f < 20 ? art : art.Draw(word, 96 - word.W / 2, Math.Min(6, (f - 24) * 6));
        })];
    }

    /// <summary>
    /// Each letter is looked up in Signs.Key, and the rows must stay 22 long. The cut centres the
    /// map across 40 pixels, with 20 rows above and 9 below, and comes before Outline so that the
    /// outline has room.
    /// </summary>
    static Canvas Farewell() => PixelMap.Read(Signs.Key, """
        ....IJ..YG..RP..IJ....
        ...JIIJYGGYPRRPJIIJ...
        ..LMIJLMYGLMRPLMIJLM..
        .EEEEEEEEEEEEEEEEEEEE.
        EDDDDDDDDDDDDDDDDDDDDD
        EDdddddddddddddddddddD
        EDdDDDDDDYYDDDDDDDDDdD
        EDdDDDDDDYYDDDDDDDDDdD
        EDdddddddddddddddddddD
        EDDDDDDDDDDDDDDDDDDDDD
        .dddddddddddddddddddd.
        """).Cut(-9, -20, 40, 40).Outline();

    /// <summary>A dark bar that slides in from an edge and stays.</summary>
    static Canvas[] Bar(bool below) => [.. Enumerable.Range(0, 18).Select(f =>
    {
        // The bar speeds up as it comes: 1 row at frame 1, 18 at frame 6, 69 at frame 13. From
        // frame 14 the limit of 70 holds it still.
        int shown = Math.Min(70, f * f / 3 + f);
        // Depth counts from the edge where the bar enters, so one formula serves both directions.
        // The two foremost rows are red, and frame 0 is empty.
        return new Canvas(560, 70).Fill((x, y) => (below ? 69 - y : y) is var depth && depth < shown ? depth > shown - 3 ? Hue.Red[2] : Hue.Ink[0] : default);
    })];
}
