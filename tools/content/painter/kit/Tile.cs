namespace painter;

/// <summary>Ground pictures: the 48 × 24 diamond of one map cell, with free room above it for what grows.</summary>
public static class Tile
{
    public const int W = 48, H = 24;

    /// <summary>Whether a pixel (counted from the diamond's upper left corner) belongs to the cell; neighbours share none.</summary>
    public static bool Inside(int x, int y) => At(x, y) is { X: >= 0 and < 24, Z: >= 0 and < 24 };

    /// <summary>The coordinates of a pixel in the cell: X to the lower right and Z to the lower left, 0 to 24.</summary>
    public static (double X, double Z) At(int x, int y) => (y + .5 + (x + .5 - 24) / 2, y + .5 - (x + .5 - 24) / 2);

    /// <summary>A flat tile. <paramref name="paint"/> gives the colour at the coordinates (X, Z) of <see cref="At"/>.</summary>
    public static Sprite Flat(Func<double, double, Ink> paint, int room = 0)
    {
        var art = new Canvas(W, H + room);
        for (int y = 0; y < H; y++)
            for (int x = 0; x < W; x++)
                if (Inside(x, y)) { var (a, b) = At(x, y); art[x, y + room] = paint(a, b); }
        return new Sprite(art, -24, -12 - room);
    }

    /// <summary>
    /// Soft noise (0 to 1) over the cell. All variants agree along the rim, so spots run on from tile to tile whichever
    /// variants meet; inside, each seed goes its own way.
    /// </summary>
    public static Func<double, double, double> Mottle(int seed, double size = 6, int kind = 0) => (x, z) =>
    {
        int period = (int)Math.Round(24 / size);
        double rim = Math.Min(Math.Min(x, 24 - x), Math.Min(z, 24 - z)), own = Math.Clamp(rim / 6, 0, 1);
        return (1 - own) * Noise.Soft(x / size, z / size, period, kind) + own * Noise.Soft(x / size, z / size, period, kind + 100 + seed);
    };

    /// <summary>
    /// Strews small pictures over a tile, back to front, each standing with its bottom centre on its place. They keep
    /// off the rim by the given margin, so that tiles of any kind can lie side by side.
    /// </summary>
    public static Sprite Strew(this Sprite tile, int seed, int count, double margin, params Canvas[] things)
    {
        int room = tile.Art.H - H;
        var places = new List<(int X, int Y, Canvas Art)>();
        for (int i = 0, tries = 0; places.Count < count && tries < 400; tries++, i++)
        {
            double a = margin + (24 - 2 * margin) * Noise.At(i, seed, 1), b = margin + (24 - 2 * margin) * Noise.At(i, seed, 2);
            int x = (int)(24 + a - b), y = (int)((a + b) / 2);
            double apart = 20.0 / Math.Sqrt(count);
            if (tries < 300 && places.Any(p => Math.Abs(p.X - x) + 2 * Math.Abs(p.Y - y) < apart)) continue;
            places.Add((x, y, things[(int)(Noise.At(i, seed, 3) * things.Length)]));
        }
        foreach (var p in places.OrderBy(p => p.Y)) tile.Art.Draw(p.Art, p.X - p.Art.W / 2, room + p.Y - p.Art.H + 1);
        return tile;
    }
}
