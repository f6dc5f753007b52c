namespace painter.ui;

public enum Corner { Square, Round, Scoop, Cut }

/// <summary>
/// Paints one pixel of a plate. <c>depth</c> counts from the edge (0 = the outermost ring); <c>lit</c> is 1 where the edge
/// beside it faces the light (upper left), -1 where it faces away, 0 in the middle.
/// </summary>
public delegate Ink Coat(int x, int y, int depth, int lit);

/// <summary>Everything flat that the officials of the realm have made: lacquer, brass, paper, wood, slate.</summary>
public static class Plates
{
    /// <summary>A plate with the given corners, painted ring by ring.</summary>
    public static Canvas Plate(int w, int h, Corner corner, int r, Coat coat)
    {
        bool Inside(int x, int y)
        {
            if (x < 0 || y < 0 || x >= w || y >= h) return false;
            int cx = Math.Min(x, w - 1 - x), cy = Math.Min(y, h - 1 - y);       // distance to the nearest corner
            if (cx >= r || cy >= r) return true;
            double a = r - cx - .5, b = r - cy - .5, c = cx + .5, d = cy + .5;
            return corner switch
            {
                Corner.Round => a * a + b * b <= r * r + .3,
                Corner.Scoop => c * c + d * d >= (r - .2) * (r - .2),
                Corner.Cut => cx + cy >= r - 1,
                _ => true,
            };
        }
        int[,] depth = new int[w, h];
        for (int y = 0; y < h; y++) for (int x = 0; x < w; x++) depth[x, y] = Inside(x, y) ? 99 : -1;
        int At(int x, int y) => x < 0 || y < 0 || x >= w || y >= h ? -1 : depth[x, y];
        for (int ring = 0; ring < 12; ring++)
            for (int y = 0; y < h; y++)
                for (int x = 0; x < w; x++)
                    if (depth[x, y] == 99 && (At(x - 1, y) == ring - 1 || At(x + 1, y) == ring - 1 || At(x, y - 1) == ring - 1 || At(x, y + 1) == ring - 1))
                        depth[x, y] = ring;
        return new Canvas(w, h).Fill((x, y) =>
        {
            int d = depth[x, y];
            if (d < 0) return default;
            int lit = d > 11 ? 0 : At(x, y - 1) < d ? 1 : At(x, y + 1) < d ? -1 : At(x - 1, y) < d ? 1 : At(x + 1, y) < d ? -1 : 0;
            return coat(x, y, d, lit);
        });
    }

    /// <summary>The line round everything that belongs to the interface.</summary>
    public static readonly Ink Line = Hue.Wood[0];

    /// <summary>A plate in a brass rim: the realm's way to say that something is official. The coat paints from the third ring on.</summary>
    public static Canvas Plaque(int w, int h, int r, Coat inside, Corner corner = Corner.Scoop) =>
        Plate(w, h, corner, r, (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Yellow[lit > 0 ? 5 : 2] : inside(x, y, d, lit));
}
