/*
 * Lists the pictures for battles, friends, offers, the harbour lottery and vehicles, and paints
 * those that need a drawing of their own. Away() ties each set and number to a paint function; the
 * private methods below it build fresh canvases and keep no state, and Fields is only read.
 * Battlefield takes its colours and plants from a row of Fields and gets the plants painted
 * through Growing. The harbour is put together from layers of one size: OpenSea, Pier and Air are
 * 480 x 240 with empty areas, so that they can lie over each other. Capsule also serves the menus,
 * which cut single parcels out of its sheet.
 */
using painter.world;
using static painter.ui.Plates;

namespace painter.ui;

// Pictures of the screens that have a picture set of their own: friends, offers, the lottery's harbour, battlefields.
static partial class Gallery
{
    /// <summary>The land of each kind of terrain: ground, what lies behind it, the sky, and what grows at its far end.</summary>
    static readonly (Ramp Ground, Ramp Back, bool Night, string Plants)[] Fields =
    [
        (Hue.Turf, Hue.Leaf, false, "oak bramble"), (Hue.Grass, Hue.Leaf, false, "oak apple tree"), (Hue.Sand, Hue.Straw, false, "cactus driftwood"),
        (Hue.Stone, Hue.Stone, false, "boulder ore knob"), (Hue.Ash, Hue.Lava, true, "cinder pine"), (Hue.Snow, Hue.Cloud, false, "snow pine"),
        (Hue.Swamp, Hue.Pine, true, "dead tree"), (Hue.Sand, Hue.Sea, false, "palm driftwood"), (Hue.Leaf, Hue.Pine, false, "oak bramble"),
        (Hue.Earth, Hue.Wood, false, "boulder bramble"), (Hue.Turf, Hue.Pink, false, "blossom bramble"), (Hue.Straw, Hue.Orange, false, "autumn bramble"),
        (Hue.Stone, Hue.Purple, true, "crystal boulder"), (Hue.Foam, Hue.Sea, false, "boulder"),
    ];

    /// <summary>Three that glow in the dark.</summary>
    static Canvas Crystals()
    {
        // The crystals end on row 33, whatever their height, so two rows stay free below them for
        // the outline.
        var art = new Canvas(34, 36);
        // The tall one comes last and so stands in front of the other two. Each starts as a single
        // dot and widens by .7 dots per row: with half = 4 the full width of 9 is reached at y =
        // 6, as 6 * .7 = 4.2.
        foreach (var (x, half, high, dye) in ((int, int, int, Ramp)[])[(9, 4, 20, Hue.Teal), (25, 4, 16, Hue.Pink), (17, 5, 31, Hue.Sea)])
            for (int y = 0; y < high; y++)
                for (int dx = -half; dx <= half; dx++)
                    if (Math.Abs(dx) <= y * .7) art[x + dx, 34 - high + y] = dye[dx < -1 ? 5 : dx < 1 ? 4 : dx < half ? 3 : 2];
        return art.Outline();
    }

    /// <summary>
    /// Paints the plants named in a string such as "snow pine". Contains looks for a part of the
    /// string, so names may hold spaces and need no separator, but a plant whose name lies within a
    /// longer one is picked as well.
    /// </summary>
    static Canvas[] Growing(string names)
    {
        // Functions instead of finished pictures, so that only the plants asked for are painted.
        Canvas[] own = [.. new (string Name, Func<Canvas> Paint)[]
        {
            ("snow pine", () => Nature.Pine(Hue.Pine, 1, snow: true).Art), ("dead tree", () => Nature.DeadTree(1).Art), ("palm", () => Nature.Palm(1).Art),
            ("blossom", () => Nature.Tree(Hue.Pink, 2).Art), ("autumn", () => Nature.Tree(Hue.Orange, 2).Art), ("crystal", Crystals),
        }.Where(plant => names.Contains(plant.Name)).Select(plant => plant.Paint())];
        // The order is that of the two tables, not that of the names. If no name fits, the array
        // is empty, which Battlefield has to allow for.
        return [.. own, .. Plants.All.Where(plant => names.Contains(plant.Name)).Select(plant => plant.Paint().Art.Trim())];
    }

    /// <summary>
    /// The index in Fields is both the number of the battle picture and its seed. The fourteen
    /// fields take 0 to 13, and 14 is already a slate plate: a field added at the end would claim
    /// that name, and one inserted further up would renumber and reshape those after it.
    /// </summary>
    static IEnumerable<Work> Away() =>
    [
        .. Fields.Select((f, i) => Picture("battle", $"{i}", () => Battlefield(f.Ground, f.Back, f.Night, i, f.Plants))),
        Picture("battle", "99", () => Battlefield(Hue.Sand, Hue.Red, night: false, 20, "cactus boulder")),
        Picture("battle", "100", () => Battlefield(Hue.Purple, Hue.Purple, night: true, 21, "crystal")), Picture("battle", "14", () => Boxes.Slate(54, 54)),
        new("battle", "0") { Animation = () => new Animation(1).Add([new Key(0, "0", 0, 0, 480, 192)]) },
        Still("battle", 1, () => Slots(35, 23, 6, 9, 20, 24, 10)), Frames("battle", 2, () => [Boxes.Slate(100, 36, Hue.Purple), Boxes.Slate(100, 36)]),
        Still("battle", 3, () => Overlay.Button(40, 40)), Still("battle", 4, () => Slots(44, 38, 22, 6, 34, 34, 4)),
        Still("battle", 6, () => people.Jobs.All.First(j => j.Name == "Living Legend").Person(false)
            .Draw(new people.Poses(Resource.Text("poses.txt")).Get("celebrate", 1), 6, 40, 49, 4).Art.Enlarge(3).Cut(0, 0, 120, 147)),

        Still("friend", 0, () => Marks.Badge("GUEST", Hue.Pink)), Frames("friend", 1, () => [Speakers.Mutter(0), Speakers.Mutter(1), Speakers.Mutter(2)]),
        Still("friend", 2, () => new Canvas(60, 30).Sign("rings", 30, 15)),
        Still("friend", 3, () => PixelMap.Read(Signs.Key, "RRRR\nRRRR\nRRRR\nRRRR\nRRRr\nRRRr\n.Rr.\n.Rr.\n....\nRRRr\nRRrr").Enlarge(2).Cut(-6, -1, 21, 24)
            .Outline()),
        .. new[] { ("friend", 4), ("billing", 9) }.Select(b => Frames(b.Item1, b.Item2, LightBurst)),
        .. new[] { ("friend", 5), ("billing", 5) }.Select(b => Still(b.Item1, b.Item2, () => Plaque(84, 76, 6, (x, y, d, lit) => Boxes.Blueprint(x, y)))),
        .. new[] { ("friend", 7),
            ("billing", 7) }.Select(
            b => Frames(b.Item1, b.Item2, () => Guide(Speakers.Stand, Speakers.Crouch, Speakers.Jump, Speakers.Jump, Speakers.CheerUp, Speakers.CheerDown))),
        Frames("friend", 8, () => Guide(Speakers.Stand, Speakers.Talk, Speakers.Stand, Speakers.Talk, Speakers.Blink)),
        Frames("friend", 11, () => [.. Guide(Speakers.Stand, Speakers.Talk, Speakers.Stand, Speakers.Talk, Speakers.Blink).Select(c => c.Flip())]),
        Still("billing", 2, () => new Canvas(20, 20).Sign("glint", 10, 10)), Still("billing", 8, () => Marks.Badge("GET", Hue.Orange)),

        Frames("gacha", 0, () => [OpenSea(),
            new Canvas(480, 240).Fill((x, y) => y > 214 + 3 * Math.Sin(x * Math.Tau / 80) ? Hue.Sea[y < 218 + 3 * Math.Sin(x * Math.Tau / 80) ? 4 : 3]
                : default), Pier(), Air()]),
        Frames("gacha", 1, () => [Cliff(false), Cliff(true), Sky(0), Sky(1)]), Still("gacha", 2, () => Harbour.Ship().Draw(1).Art), Capsules(),
        Still("gacha", 4, () => ui.Windows.Folder(186, 222)),
        .. new[] { 7, 8 }.Select(id => Picture("gacha", $"{id}", () => Capsule(id - 6))),
        Still("vehicle", 20, () => Harbour.Ship().Draw(1).Art), Still("vehicle", 21, Airship.Draw),
        Picture("airship", "0", () => new Canvas(512, 256).Draw(Airship.Draw(), 176, 60)), Picture("airship", "1", Festive.Sea),
        Still("gadget", 0, () => new Canvas(16, 16).Sign("no", 8, 8)),
    ];

    /// <summary>
    /// Turns cell numbers of the clerk's sheet into frames, each held for three: five cells give 15
    /// frames.
    /// </summary>
    static Canvas[] Guide(params int[] cells)
    {
        var sheet = Speakers.Clerk();
        // The sheet has six cells in a row, so cell 8 lies in column 2 of row 1. The three repeats
        // are the same Canvas object; painting on one would change the others.
        return [.. cells.SelectMany(c => Enumerable.Repeat(sheet.Cut(c % 6 * Speakers.Cell, c / 6 * Speakers.Cell, Speakers.Cell, Speakers.Cell), 3))];
    }

    /// <summary>
    /// Four frames of twelve rays that turn while the hole in their middle grows from radius 0 to
    /// 12 and the outer edge shrinks from 30 to 27.
    /// </summary>
    static Canvas[] LightBurst() => [.. Enumerable.Range(0, 4).Select(f => new Canvas(60, 60).Fill((x, y) =>
    {
        // One frame turns the rays by 1/48 of a circle, a quarter of the distance between two
        // rays. After four frames they lie where they began, so the loop has no jump in its angle.
        double dx = x - 29.5, dy = y - 29.5, r = Math.Sqrt(dx * dx + dy * dy), a = (Math.Atan2(dy, dx) / Math.Tau + f / 48.0) * 12;
        return r < 30 - f && r > f * 4 && Math.Abs(a - Math.Floor(a) - .5) < .2 ? Hue.Yellow[r < 18 ? 5 : 4] : default;
    }))];

    /// <summary>A strip with slots, as wide as the widest view.</summary>
    static Canvas Slots(int h, int step, int left, int top, int width, int height, int count)
    {
        // The first three rows are the rim; the lacquer is told to begin at row 3 for that reason.
        var art = new Canvas(560, h).Fill((x, y) => y == 0 ? Line : y == 1 ? Hue.Yellow[4] : y == 2 ? Hue.Yellow[2] : ui.Windows.Lacquer(x, y, 3, h));
        // The band goes on beyond the last slot. Ten slots with left 6, step 23 and width 20 end
        // at 6 + 9 * 23 + 20 = 233 of 560 dots.
        for (int i = 0; i < count; i++) art.Draw(Boxes.Slate(width, height, null, 3), left + i * step, top);
        return art;
    }

    /// <summary>
    /// Sky, far land and the ground on which both sides stand, 480 x 304. A narrow screen shows 192 of its rows, a wide one all; it tiles
    /// from left to right.
    /// </summary>
    static Canvas Battlefield(Ramp ground, Ramp back, bool night, int seed, string plants)
    {
        Ink[] sky = night ? [Hue.Purple[0], Hue.Purple[1], Hue.Purple[2], Hue.Purple[3]] : [Hue.Sea[4], Hue.Foam[1], Hue.Foam[2], Hue.Foam[3]];
        // Rows of additional sky on top. Heights inside Fill are counted from below them, whereas
        // the drawing further down uses rows of the picture and has to add them.
        const int w = 480, above = 60;
        // At night the ground goes one step down its ramp. The lowest index used is 2 - 1 = 1.
        int dark = night ? 1 : 0;
        var art = new Canvas(w, 304).Fill((x, line) =>
        {
            int y = line - above;
            // The sines run a whole number of times through the width (2, 5 and 1), without which
            // the edges would not meet. The far line stays between 48 and 76 and the near one
            // between 83 and 89, so they never cross and some far land always shows.
            double turn = x * Math.Tau / w, far = 62 - 9 * Math.Sin(2 * turn + seed) - 5 * Math.Sin(5 * turn + seed * 2), near = 86 - 3 * Math.Sin(turn + seed);
            // Keep the two tens together: x / 10.0 runs through 48 cells of noise, and w / 10
            // passes on that same number.
            if (y >= near) return ground[(y < near + 2 ? 5 : Noise.Soft(x / 10.0, y / 4.0 + 48, w / 10, seed) > .76 ? 4 : 3) - dark];
            return y >= far ? back[y < far + 2 ? 4 : night ? 1 : 3] : sky[Math.Clamp((int)(y / 18.0 + (Noise.Dither(x, y) - .5) * .5), 0, 3)];
        });
        // Tufts and stones, flatter the farther away they are.
        for (int i = 0; i < 70; i++)
        {
            // Tufts start at row 158, below the highest and lowest course of the ground's edge,
            // and end before the right edge, so they need no second copy for tiling. The seed
            // differs from that of the plants to keep the two patterns apart.
            int x = (int)(Noise.At(i, 1, seed + 9) * (w - 12)), y = above + 98 + (int)(Noise.At(i, 2, seed + 9) * 136), wide = y < above + 130 ? 2 : 3;
            art.Rect(x, y, wide, 1, ground[2 - dark]).Rect(x + wide + 1, y - 1, 1, 2, ground[2 - dark]).Rect(x, y - 1, 1, 1, ground[5 - dark]);
        }
        Canvas[] grown = Growing(plants);
        // The first plant stands between 18 and 57; seed 3 gives 18 + 87 % 40 = 25.
        int first = 18 + seed * 29 % 40;
        // Stops 34 dots before the place where the first plant appears again in the next tile, as
        // otherwise two could stand on top of each other at the seam. An empty array ends the loop
        // before the remainder below divides by zero.
        for (int i = 0, x = first; x < first + w - 34 && grown.Length > 0; i++, x += 36 + (int)(Noise.At(i, 3, seed) * 40))
        {
            Canvas plant = grown[i % grown.Length];
            // Feet lie 90 to 95 rows below the additional sky, just under the edge of the ground,
            // which reaches down to 89 at most.
            int foot = above + 90 + (int)(Noise.At(i, 4, seed) * 6);
            // A plant that grows over the edge goes on at the other side, as the picture tiles.
            art.Draw(plant, x - plant.W / 2, foot - plant.H).Draw(plant, x - plant.W / 2 - w, foot - plant.H);
        }
        // The remainders shift the clouds with the seed but hold their left edges between 60 and
        // 330, clear of the left seam.
        if (!night) art.Draw(ui.Title.Cloud(1), 60 + seed * 13 % 90, above + 8).Draw(ui.Title.Cloud(2), 330 - seed * 17 % 80, above + 14)
            .Draw(ui.Title.Cloud(1), 190 + seed * 7 % 60, 22);
        return art;
    }

    /// <summary>Bright where it meets the sky.</summary>
    static Canvas OpenSea() => new Canvas(480, 240).Fill((x, y) =>
        Hue.Sea[Math.Clamp(5 - (int)(Math.Sqrt(y) / 3.4 + (Noise.Dither(x, y) - .5) * .5), 2, 5)]);

    /// <summary>The sky down to the horizon, its lower edge.</summary>
    static Canvas Air() => new Canvas(480, 240).Fill((x, y) =>
    {
        Ink[] sky = [Hue.Sea[4], Hue.Sea[5], Hue.Foam[2], Hue.Foam[3], Hue.Foam[4]];
        // The first colour lasts to about row 110 and is followed by a new one every 26 rows; the
        // dither moves each border by up to a quarter of a step. Clamp covers the negative values
        // above.
        return sky[Math.Clamp((int)((y - 110) / 26.0 + (Noise.Dither(x, y) - .5) * .5), 0, 4)];
    });

    /// <summary>Where people wait for the ship: boards to the lower edge, posts with a rope along the water.</summary>
    static Canvas Pier()
    {
        var art = new Canvas(480, 240).Fill((x, y) =>
        {
            if (y < 22) return default;
            // Boards are nine rows high. Joints come every 120 dots, which divides 480, and move
            // by 53 from row to row: in row 1 they lie at 67, 187, 307 and 427.
            int row = (y - 22) / 9, line = (y - 22) % 9, joint = (x + row * 53) % 120;
            return y == 22 ? Hue.Wood[0] : line == 8 || joint == 0 ? Hue.Wood[2] : line == 0 ? Hue.Wood[5]
                : Noise.Soft(x / 14.0, row * 7, 34, 5) > .6 ? Hue.Wood[3] : Hue.Wood[4];
        });
        for (int x = 0; x < 480; x++)
        {
            // The sine is zero at the posts, 24 + 96 * n, where the rope lies at row 9; halfway
            // between two posts it sags to row 16. The 24 and 96 must match the loop for the
            // posts.
            int rope = 9 + (int)(7 * Math.Abs(Math.Sin((x - 24) * Math.PI / 96)));
            (art[x, rope], art[x, rope + 1]) = (Hue.Straw[4], Hue.Straw[1]);
        }
        // Posts come after the rope and cover it where it is tied. Five spacings of 96 make 480,
        // so the pier tiles.
        for (int post = 24; post < 480; post += 96)
            art.Draw(new Canvas(12, 30).Rect(1, 3, 10, 26, Hue.Wood[3]).Rect(1, 3, 3, 26, Hue.Wood[4]).Rect(8, 3, 3, 26, Hue.Wood[2])
                .Rect(1, 1, 10, 3, Hue.Wood[5]).Rect(1, 10, 10, 3, Hue.Straw[4]).Outline(), post - 6, 2);
        return art;
    }

    static Canvas Cliff(bool right)
    {
        var art = new Canvas(140, 180).Fill((x, y) =>
        {
            // The top falls towards the sea and the side leans outwards, from about 90 at the
            // upper edge to 112 at the foot, before the ripples are added.
            double top = 40 + x * .28 + 4 * Math.Sin(x / 11.0), side = 112 - (180 - y) * .12 + 7 * Math.Sin(y / 12.0);
            // The cliff stands in its surf.
            double surf = 171 + 3 * Math.Sin(x / 5.0) + 2 * Math.Sin(x / 2.3);
            // Must come before the test of the side, since the foam reaches nine dots beyond the
            // rock. It is five rows deep, with nothing below.
            if (y > surf && x < side + 9) return y > surf + 5 ? default : Hue.Foam[y > surf + 2 ? 3 : 5];
            return y < top || x > side ? default : y < top + 7 ? Hue.Turf[y < top + 2 ? 5 : 3]
                : Hue.Stone[x > side - 5 ? 1 : Noise.Soft(x / 9.0, y / 12.0, 400, 3) > .55 ? 4 : 3];
        }).Outline();
        return right ? art.Flip() : art;
    }

    /// <summary>
    /// The height depends on the number: cloud 0 lies at row 120, cloud 1 at row 80.
    /// </summary>
    static Canvas Sky(int no) => new Canvas(140, 180).Draw(ui.Title.Cloud(no), 4, 120 - no * 40);

    /// <summary>Parcels of a lottery, closed and open, in the colours of five ranks.</summary>
    static Canvas Capsule(int kind)
    {
        // Each rank has two cells, closed and then open: cell 7 is the open parcel of rank 7 / 2 =
        // 3, the red one.
        Ramp[] ranks = [Hue.Leaf, Hue.Blue, Hue.Purple, Hue.Red, Hue.Yellow];
        var sheet = new Canvas(640, 70);
        for (int i = 0; i < 10; i++)
        {
            var dye = ranks[i / 2];
            bool open = i % 2 == 1;
            var art = new Canvas(64, 70).Rect(12, 32, 40, 32, dye[3]).Rect(12, 32, 40, 2, dye[2]).Rect(12, 34, 3, 30, dye[4]).Rect(49, 34, 3, 30, dye[2])
                .Rect(28, 32, 8, 32, Hue.Cream[5]).Rect(34, 32, 2, 32, Hue.Cream[4]);
            // A closed lid covers rows 22 to 31 and meets the box at row 32. An open one is lifted
            // by 16, which leaves room for the dark inside.
            int lid = open ? 6 : 22;
            if (open) art.Rect(14, 30, 36, 3, Hue.Ink[0]);
            art.Rect(9, lid, 46, 10, dye[4]).Rect(9, lid, 46, 2, dye[5]).Rect(9, lid + 8, 46, 2, dye[2]).Rect(28, lid, 8, 10, Hue.Cream[5]);
            art.Oval(26, lid - 3, 6, 4, Hue.Cream[5]).Oval(38, lid - 3, 6, 4, Hue.Cream[4]).Oval(26, lid - 3, 2.5, 1.5, dye[2])
                .Oval(38, lid - 3, 2.5, 1.5, dye[2]).Rect(30, lid - 4, 4, 4, Hue.Cream[4]);
            // On an open parcel the game shows what was in it, with its name in white across the lower edge.
            if (open) art.Rect(12, 55, 40, 9, dye[1]);
            else if (kind > 0) art.Sign(kind == 1 ? "item" : "people", 32, 50);
            // Cells are 64 wide without a gap. Capsules and the menus reckon with this width when
            // they pick one.
            sheet.Draw(art.Outline(), i * 64, 0);
        }
        return sheet;
    }

    /// <summary>
    /// One key for each cell of the sheet; the last argument is the cell's left edge, so it has to
    /// follow the cell size in Capsule.
    /// </summary>
    static Work Capsules() => new("gacha", "3")
    {
        Animation = () => new Animation(10).Add([.. Enumerable.Range(0, 10).Select(i => (Key?)new Key(0, Animation.Sheet, 0, 0, 64, 70, i * 64))]),
        Sheet = () => Capsule(0).ToPng(),
    };
}
