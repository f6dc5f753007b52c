namespace painter.world;

/// <summary>Roads and floors. Patterns repeat after one cell, so that any area closes without joints.</summary>
static class Paving
{
    static int I(double v) => (int)Math.Floor(v);

    /// <summary>Rounded stones around scattered points. A joint runs where the two nearest points are about equally far.</summary>
    public static Sprite Cobble(Ramp stone, int body = 4, int grout = 1, int seed = 3, double size = 6)
    {
        int n = I(24 / size);
        return Tile.Flat((x, z) =>
        {
            double one = 99, two = 99, side = 0;
            for (int j = -1; j <= 1; j++)
                for (int i = -1; i <= 1; i++)
                {
                    int cx = I(x / size) + i, cz = I(z / size) + j, wx = Noise.Wrap(cx, n), wz = Noise.Wrap(cz, n);
                    double px = (cx + .25 + .5 * Noise.At(wx, wz, seed)) * size, pz = (cz + .25 + .5 * Noise.At(wx, wz, seed + 1)) * size;
                    double d = Math.Sqrt((px - x) * (px - x) + (pz - z) * (pz - z));
                    if (d < one) (two, one, side) = (one, d, x + z - px - pz);
                    else if (d < two) two = d;
                }
            return stone[two - one < 1.1 ? body - grout : side < -size * .45 ? body + 1 : body];
        });
    }

    public static Sprite Dirt(int seed)
    {
        var spots = Tile.Mottle(seed, 6, 21);
        return Tile.Flat((x, z) => Hue.Earth[spots(x, z) > .74 ? 5 : 4]);
    }

    /// <summary>Bricks in pairs, each pair at right angles to those beside it.</summary>
    public static Sprite Brick(Ramp r) => Tile.Flat((x, z) =>
    {
        int cx = I(x / 6), cz = I(z / 6);
        double u = x % 6, v = z % 6;
        bool alongX = (cx + cz) % 2 == 0;
        if (!alongX) (u, v) = (v, u);
        if (v % 3 < 1 || u < 1) return r[3];
        return r[4];
    });

    public static Sprite Slabs(Ramp r, int size = 12, Ramp? other = null) => Tile.Flat((x, z) =>
    {
        double u = x % size, v = z % size;
        var ramp = other != null && (I(x / size) + I(z / size)) % 2 == 1 ? other : r;
        return ramp[u < 1 || v < 1 ? 3 : u < 2 || v < 2 ? 5 : 4];
    });

    /// <summary>Wooden floor, boards along x.</summary>
    public static Sprite Boards(Ramp r, int step = 4) => Tile.Flat((x, z) =>
    {
        int row = I(z / 4);
        if (z % 4 < 1) return r[step - 1];
        return r[I(x + row * 9) % 24 == 0 ? step - 1 : step];
    });

    public static Sprite Carpet(Ramp r, Ramp thread) => Tile.Flat((x, z) =>
    {
        double u = Math.Abs(x % 12 - 6), v = Math.Abs(z % 12 - 6);
        return u + v < 2 ? thread[4] : Math.Abs(u + v - 6) < .8 ? r[4] : r[3];
    });
}
