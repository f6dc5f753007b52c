using painter.world;

namespace painter.dozers;

/// <summary>Overviews to judge the Dozers by.</summary>
static class Boards
{
    /// <summary>All Dozers with their names, looking to the lower left.</summary>
    public static Canvas Everybody(IEnumerable<Dozer> all) =>
        Sheet.Contact(640, Hue.Turf[3], [.. all.Select(d => (d.Name, new Sprite(d.Draw(2).Trim(), 0, 0)))]);

    /// <summary>One row of pictures for each Dozer: it looks right and left, takes both steps, yawns, strikes, and is seen from behind.</summary>
    public static Canvas Moves(params Dozer[] all)
    {
        (int Facing, int Pose)[] shown = [(1, 0), (2, 0), (2, 1), (2, 2), (2, 3), (2, 4), (1, 4), (0, 0), (3, 0), (3, 4)];
        int w = all.Max(d => d.Cell.W) - 12, h = all.Max(d => d.Cell.H);
        var board = new Canvas(w * shown.Length + 12, h * all.Length).Fill((_, _) => Hue.Turf[3]);
        for (int i = 0; i < all.Length; i++)
            for (int k = 0; k < shown.Length; k++) board.Draw(all[i].Draw(shown[k].Facing, shown[k].Pose), k * w, i * h);
        return board;
    }

    /// <summary>Two rows for each Dozer, frame by frame as the game plays them: its walk, and below that its attack, whose blow falls on frame 11.</summary>
    public static Canvas Frames(params Dozer[] all)
    {
        const int step = 46;
        var board = new Canvas(step * Motion.Attack.Length + 8, all.Length * 122 + 12).Fill((_, _) => Hue.Turf[3]);
        for (int f = 0; f < Motion.Attack.Length; f++)
        {
            int x = f * step + 4 + step / 2;
            board.Text($"{f}", x - 4, 3, Hue.Ink[0]);
            for (int i = 0; i < all.Length; i++)
            {
                var (pose, slide) = Motion.Attack[f];
                if (f < Motion.Walk.Length) Put(all[i].Stand(2, Motion.Walk[f]), x, i * 122 + 64);
                Put(all[i].Stand(2, pose), x - slide, i * 122 + 124 + slide / 2);
            }
        }
        return board;

        void Put(Sprite s, int x, int y) => board.Draw(s.Art, x + s.X, y + s.Y);
    }

    /// <summary>Everybody at 1 : 1 beside a person, on four grounds.</summary>
    public static Canvas Grounds(params Dozer[] all)
    {
        Func<int, Sprite>[] grounds = [i => Ground.Meadow(i), i => Ground.Sand(i), i => Ground.Rock(i), i => Ground.Snow(i)];
        int Wide(Dozer d) => d.Size switch { Size.S => 38, Size.M => 50, _ => 64 };
        int w = all.Sum(Wide) + 26;
        var board = new Canvas(w, grounds.Length * 64);
        for (int k = 0; k < grounds.Length; k++)
        {
            var t = new Town();
            var tiles = Enumerable.Range(0, 8).Select(grounds[k]).ToArray();
            for (int y = -40; y < 40; y++) for (int x = -40; x < 40; x++) if (Math.Abs(x + y) < 6) t.Ground(tiles[Scenery.R(x + 50, y + 50, 8)], x, y);
            var strip = t.Draw(w, 64, w / 2, 30).Draw(Props.Person(Hue.Red, Hue.Wood).Art, 6, 36);
            int at = 24;
            foreach (var d in all)
            {
                strip.Draw(d.Draw(2), at + Wide(d) / 2 + d.Cell.X, 58 + d.Cell.Y);
                at += Wide(d);
            }
            board.Draw(strip, 0, k * 64);
        }
        return board;
    }

    /// <summary>All effects, frame by frame.</summary>
    public static Canvas Play()
    {
        var board = new Canvas(Effects.Side * Effects.Frames, Effects.Side * Effects.All.Length).Fill((_, _) => Hue.Turf[3]);
        for (int e = 0; e < Effects.All.Length; e++)
        {
            for (int f = 0; f < Effects.Frames; f++) board.Draw(Effects.Frame(e, f), f * Effects.Side, e * Effects.Side);
            board.Text($"{Effects.All[e].Id} {Effects.All[e].Name}", 2, e * Effects.Side + 2, Hue.Ink[0]);
        }
        return board;
    }

    /// <summary>The pictures of all eggs, whole and hatched, with their names.</summary>
    public static Canvas Nest()
    {
        var board = new Canvas(4 * 40 + 4, 32).Fill((_, _) => Hue.Turf[3]);
        for (int kind = 0; kind < 4; kind++) board.Draw(Eggs.Sheet(kind), 4 + kind * 40, 3).Text(Eggs.Names[kind], 4 + kind * 40, 23, Hue.Ink[0]);
        return board;
    }

    /// <summary>As menus show them: 62 × 50 pixels, the feet at 31, 50, XL at half size.</summary>
    public static Canvas Cards(params Dozer[] all)
    {
        var board = new Canvas(10 * 66 + 4, (all.Length + 9) / 10 * 54 + 4).Fill((_, _) => Hue.Cream[4]);
        for (int i = 0; i < all.Length; i++)
        {
            var d = all[i];
            int half = d.Size == Size.XL ? 2 : 1;
            var art = d.Draw(1);
            board.Draw(new Canvas(62, 50).Fill((x, y) => art[(x - 31) * half - d.Cell.X, (y - 50) * half - d.Cell.Y] is { None: false } c ? c : Hue.Teal[5]),
                4 + i % 10 * 66, 4 + i / 10 * 54);
        }
        return board;
    }

    /// <summary>Several boards below one another.</summary>
    public static Canvas Stack(params Canvas[] boards)
    {
        var all = new Canvas(boards.Max(b => b.W), boards.Sum(b => b.H + 4) - 4);
        int y = 0;
        foreach (var b in boards) { all.Draw(b, 0, y); y += b.H + 4; }
        return all;
    }
}
