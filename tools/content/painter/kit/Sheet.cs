namespace painter;

/// <summary>Puts many pictures on one: sheets for the game and overviews for the eye.</summary>
public static class Sheet
{
    /// <summary>
    /// Frames or directions of one thing side by side, in cells of equal size that share one draw offset (X, Y): the
    /// form in which the game's archives take them.
    /// </summary>
    public static (Canvas Art, int CellW, int CellH, int X, int Y) Strip(params IReadOnlyList<Sprite> frames)
    {
        if (frames.FirstOrDefault(f => f.CellsX + f.CellsZ > 2 && f.Art.W != 24 * (f.CellsX + f.CellsZ)) is { } bad)
            throw new ArgumentException($"a thing of {bad.CellsX} x {bad.CellsZ} cells must be {24 * (bad.CellsX + bad.CellsZ)} pixels wide, not {bad.Art.W}");
        int x = frames.Min(f => f.X), y = frames.Min(f => f.Y);
        int w = frames.Max(f => f.X + f.Art.W) - x, h = frames.Max(f => f.Y + f.Art.H) - y;
        var art = new Canvas(w * frames.Count, h);
        for (int i = 0; i < frames.Count; i++) art.Draw(frames[i].Art, i * w + frames[i].X - x, frames[i].Y - y);
        return (art, w, h, x, y);
    }

    /// <summary>An overview with names, in rows of the given width.</summary>
    public static Canvas Contact(int width, Ink ground, params IReadOnlyList<(string Name, Sprite Sprite)> items)
    {
        var art = new Canvas(width, 4000);
        int Wide((string Name, Sprite Sprite) item) => Math.Max(item.Sprite.Art.W, item.Name.Length * 4) + 6;
        int y = 4;
        for (int from = 0, to; from < items.Count; from = to)
        {
            int x = 4, high = 0;
            for (to = from; to < items.Count && (to == from || x + Wide(items[to]) <= width); to++)
            {
                x += Wide(items[to]);
                high = Math.Max(high, items[to].Sprite.Art.H);
            }
            x = 4;
            foreach (var item in items.Skip(from).Take(to - from))      // all things of a row stand on one line
            {
                int room = Wide(item) - 6;
                art.Draw(item.Sprite.Art, x + (room - item.Sprite.Art.W) / 2, y + high - item.Sprite.Art.H);
                art.Text(item.Name, x + (room - item.Name.Length * 4) / 2, y + high + 3, Hue.Ink[0]);
                x += room + 6;
            }
            y += high + 14;
        }
        return new Canvas(width, y).Fill((_, _) => ground).Draw(art, 0, 0);
    }

    /// <summary>Tiny capitals, 3 × 5 pixels, for labels.</summary>
    public static Canvas Text(this Canvas art, string text, int x, int y, Ink ink)
    {
        for (int i = 0; i < text.Length; i++)
        {
            int glyph = Letters.IndexOf(char.ToUpperInvariant(text[i])) * 4;
            for (int j = 0; j < 15 && glyph >= 0; j++)
                if (Dots[j / 3][glyph + j % 3] == '#') art[x + i * 4 + j % 3, y + j / 3] = ink;
        }
        return art;
    }

    const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-./";
    static readonly string[] Dots =
    [
        ".#..##...##.##..###.###..##.#.#.###...#.#.#.#...#.#.##...#..##...#..##...##.###.#.#.#.#.#.#.#.#.#.#.###.###..#..##..##..#.#.###..##.###.###.###...........#",
        "#.#.#.#.#...#.#.#...#...#...#.#..#....#.#.#.#...###.#.#.#.#.#.#.#.#.#.#.#....#..#.#.#.#.#.#.#.#.#.#...#.#.#.##....#...#.#.#.#...#.....#.#.#.#.#...........#",
        "###.##..#...#.#.##..##..#.#.###..#....#.##..#...###.#.#.#.#.##..#.#.##...#...#..#.#.#.#.###..#...#...#..#.#..#...#...#..###.##..###..#..###.###.###......#.",
        "#.#.#.#.#...#.#.#...#...#.#.#.#..#..#.#.#.#.#...#.#.#.#.#.#.#...###.#.#...#..#..#.#.#.#.###.#.#..#..#...#.#..#..#.....#...#...#.#.#..#..#.#...#.........#..",
        "#.#.##...##.##..###.#....##.#.#.###..#..#.#.###.#.#.#.#..#..#....##.#.#.##...#..###..#..#.#.#.#..#..###.###.###.###.##....#.##..###..#..###.##.......#..#.."
    ];
}
