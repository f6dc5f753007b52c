/*
 * Lays out people, their part sheets and their weapons on large canvases, for looking at many of
 * them at once. A method works out the size of its board from what it has to show, or takes a
 * fixed one, then walks through jobs, poses or weapons and turns the running number into column
 * and row. Put places a figure by its drawing point and Label centres a name. Nothing is kept
 * between calls.
 */
namespace painter.people;

/// <summary>Overviews to judge the pictures of people by.</summary>
static class Boards
{
    static Canvas Ground(int w, int h) => new Canvas(w, h).Fill((_, _) => Hue.Turf[3]);
    /// <summary>
    /// x and y say where the drawing point of the figure goes; the sprite brings the offset of its
    /// art from that point, so figures of different size still stand on one line.
    /// </summary>
    static void Put(Canvas board, Sprite s, int x, int y) => board.Draw(s.Art, x + s.X, y + s.Y);
    /// <summary>
    /// A letter takes 4 pixels, so half the text is 2 for each letter: "wait" starts 8 to the left
    /// of the middle.
    /// </summary>
    static void Label(Canvas board, string text, int middle, int y) => board.Text(text, middle - text.Length * 2, y, Hue.Turf[0]);

    /// <summary>Every job as man and woman, from in front, from behind and armed.</summary>
    public static Canvas Everybody(Poses poses)
    {
        const int perRow = 9, wide = 64, high = 3 * 42 + 16;
        // Rounds the rows up, so that a last row that isn't full still gets its place: 10 jobs
        // need 18 / 9 = 2 rows.
        var board = Ground(perRow * wide + 8, (Jobs.All.Length + perRow - 1) / perRow * high);
        (string Pose, int Facing)[] views = [("wait", 1), ("wait", 0), ("armed-wait", 1)];
        for (int j = 0; j < Jobs.All.Length; j++)
        {
            int x = j % perRow * wide, y = j / perRow * high;
            // The two people stand at 22 and 51, so 36 is the middle between them.
            Label(board, Jobs.All[j].Name, 36 + x, y + 3 * 42 + 5);
            for (int g = 0; g < 2; g++)
                for (int row = 0; row < views.Length; row++)
                    Put(board, Jobs.All[j].Person(g == 1).Draw(poses.Get(views[row].Pose, views[row].Facing), 0), 22 + x + g * 29, y + 41 + row * 42);
        }
        return board;
    }

    /// <summary>People as menus cut them out: list portraits of 25 × 32, faces of 24 × 24, info bars of 15 rows.</summary>
    public static Canvas Menus(Poses poses)
    {
        const int perRow = 26, high = 88;
        var board = new Canvas(perRow * 29 + 4, (Jobs.All.Length * 2 + perRow - 1) / perRow * high).Fill((_, _) => Hue.Cloud[4]);
        for (int i = 0; i < Jobs.All.Length * 2; i++)
        {
            var art = Jobs.All[i / 2].Person(i % 2 == 1).Draw(poses.Get("armed-wait", 1), 0).Art;      // drawing point at 24, 40
            int x = i % perRow * 29 + 4, y = i / perRow * high;
            board.Rect(x, y + 4, 25, 32, Hue.Cloud[3]).Rect(x, y + 40, 24, 24, Hue.Cloud[3]).Rect(x, y + 68, 24, 15, Hue.Cloud[3]);
            // The cuts count from the corner of the art, whose drawing point is at 24, 40, and
            // have to move if that point does. Their sizes and places match the three boxes drawn
            // just before.
            board.Draw(art.Cut(12, 10, 25, 32), x, y + 4).Draw(art.Cut(12, 7, 24, 24), x, y + 40).Draw(art.Cut(12, 14, 24, 15), x, y + 68);
        }
        return board;
    }

    /// <summary>The part sheets of one person with the borders of their cells, and how the layers add up to the figure.</summary>
    public static Canvas Parts(Poses poses, Person who)
    {
        (string Part, int W, int H)[] parts =
        [
            ("face", 24, 28), ("body", 16, 14), ("foot", 16, 8), ("shoes", 16, 8), ("shadow", 16, 8), ("hand", 8, 8),
            ("weapon", 32, 32), ("shield", 16, 16), ("bodyex", 24, 24), ("gadget", 16, 24), ("vehicle", 48, 44),
        ];
        var board = Ground(420, 346);
        int x = 6, y = 12, high = 0;
        foreach (var (part, w, h) in parts)
        {
            var sheet = who[part];
            // A sheet that would pass the right edge starts a new row below the tallest of the
            // last one. The 14 between rows leave room for the names, which stand 7 above their
            // sheets.
            if (x + sheet.W > board.W) (x, y, high) = (6, y + high + 14, 0);
            for (int j = 0; j < sheet.H; j++)
                for (int i = 0; i < sheet.W; i++) board[x + i, y + j] = Hue.Turf[(i / w + j / h) % 2 == 0 ? 4 : 5];
            board.Text(part, x, y - 7, Hue.Turf[0]);
            board.Draw(sheet, x, y);
            (x, high) = (x + Math.Max(sheet.W, part.Length * 4) + 10, Math.Max(high, sheet.H));
        }
        for (int facing = 0; facing < 2; facing++)
        {
            var m = poses.Get("armed-wait", facing);
            int at = 0;
            for (int layer = 0; layer < Poses.Layers; layer++)
                if (m.Frames[0][layer] is { } cell && who.Has(cell.Part))
                {
                    // Draws the figure up to and including this layer, so each picture adds one
                    // part to the one before. at counts the layers shown, not those passed over,
                    // and so leaves no gaps.
                    Put(board, who.Draw(m, 0, layers: layer + 1), 28 + at * 45, y + high + 42 + facing * 52);
                    Label(board, cell.Part, 28 + at++ * 45, y + high + 47 + facing * 52);
                }
        }
        return board;
    }

    /// <summary>Every frame of a pose, one row for each facing.</summary>
    public static Canvas Strip(Poses poses, string pose, Person[] people, int[] facings, int w = 40, int h = 46)
    {
        int n = poses.All.First(p => p.Name == pose).Length;
        var board = Ground(n * w, people.Length * facings.Length * h + 8);
        for (int i = 0; i < n; i++)
        {
            Label(board, $"{i}", i * w + w / 2, board.H - 8);
            for (int p = 0; p < people.Length; p++)
                for (int f = 0; f < facings.Length; f++)
                    Put(board, people[p].Draw(poses.Get(pose, facings[f]), i, 64, 64, 20), i * w + w / 2, (p * facings.Length + f + 1) * h - 8);
        }
        return board;
    }

    /// <summary>All poses in all four facings, each at its most telling frame.</summary>
    public static Canvas All(Poses poses, Func<string, int, Person> cast)
    {
        var all = poses.All.ToArray();
        int columns = (all.Length + 1) / 2, high = 4 * 54 + 14;
        var board = Ground(columns * 52 + 4, 2 * high);
        for (int i = 0; i < all.Length; i++)
        {
            int x = i % columns * 52 + 28, y = i / columns * high;
            Label(board, all[i].Name, x, y + high - 8);
            // Poses of 19 frames are shown at frame 11, others a third of the way in: 12 frames
            // give frame 4, and a single one gives frame 0.
            for (int f = 0; f < 4; f++)
                Put(board, cast(all[i].Name, i).Draw(poses.Get(all[i].Name, f), all[i].Length == 19 ? 11 : all[i].Length / 3, 80, 80, 24), x, y + f * 54 + 50);
        }
        return board;
    }

    /// <summary>The drawings of each pose in their order, without repeats, seen from the front.</summary>
    public static Canvas Film(Poses poses, Func<string, int, Person> cast)
    {
        const int wide = 44, high = 60;
        var all = poses.All.ToArray();
        var board = new Canvas(15 * wide, 60 * high);
        int x = 0, y = 0;
        for (int i = 0; i < all.Length; i++)
        {
            var frames = poses.Get(all[i].Name, 1).Frames;
            // Compares a frame with the one before it alone, so a drawing that comes back later is
            // shown again: A, A, B, A keeps frames 0, 2 and 3.
            var drawings = Enumerable.Range(0, frames.Length).Where(f => f == 0 || !frames[f].SequenceEqual(frames[f - 1])).ToList();
            // Keeps the drawings of a pose together on one row, which holds 15 of them.
            if (x + drawings.Count > 15) (x, y) = (0, y + 1);
            foreach (int f in drawings) Put(board, cast(all[i].Name, i).Draw(poses.Get(all[i].Name, 1), f, 80, 80, 24), x++ * wide + 20, y * high + 48);
            board.Text(all[i].Name, (x - drawings.Count) * wide + 6, y * high + 54, Hue.Turf[0]);
        }
        // y is the index of the last row used, and adding one makes it the number of rows. The
        // spare height of the first board is left behind.
        return Ground(board.W, ++y * high).Draw(board, 0, 0);
    }

    public static Canvas Weapons()
    {
        // Rounded up, so the first column takes the odd one. With 48 weapons, number 24 of the
        // list opens the second column.
        int rows = (Gear.Painted.Length + 1) / 2;
        var board = Ground(2 * 172, rows * 32 + 4);
        for (int i = 0; i < Gear.Painted.Length; i++)
        {
            board.Draw(Gear.Weapon(Gear.Painted[i]), i / rows * 172 + 12, 32 * (i % rows) + 2);
            board.Text($"{Gear.Painted[i]}", i / rows * 172 + 3, 32 * (i % rows) + 14, Hue.Turf[0]);
        }
        return board;
    }
}
