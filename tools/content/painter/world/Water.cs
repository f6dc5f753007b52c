namespace painter.world;

/// <summary>Water in four depths and its shores, four frames each.</summary>
static class Water
{
    public const int Frames = 4;

    static readonly (double X, double Z, int Long, int Phase)[] Waves = [(5, 9, 7, 0), (15, 4, 5, 2), (19, 17, 7, 1), (9, 20, 5, 3)];

    /// <summary>Depth 1 (coast) to 4 (open sea).</summary>
    public static Sprite Deep(int depth, int frame)
    {
        int step = 5 - depth;
        var t = Tile.Flat((x, z) => Hue.Sea[step]);
        foreach (var (x, z, n, phase) in Waves)
        {
            int cx = (int)(24 + x - z), cy = (int)((x + z) / 2), half = ((frame + phase) % Frames) switch { 0 => n / 2, 2 => 0, _ => n / 2 - 1 };
            if (half <= 0) continue;
            for (int i = -half; i <= half; i++) t.Art[cx + i, cy + (Math.Abs(i) == half ? 1 : 0)] = Hue.Sea[step + 1];
        }
        return t;
    }

    /// <summary>The shore in a cell of water. Bits say where the land lies: sides 1 up, 2 right, 4 down, 8 left; corners 1 up right, 2 right down, 4 down left,
    /// 8 left up.</summary>
    static Sprite Shore(int sides, int corners, int frame)
    {
        var rough = Tile.Mottle(0, 4, 11);
        double swell = frame switch { 0 => 0, 1 => .7, 2 => 1.2, _ => .6 };
        return Tile.Flat((x, z) =>
        {
            double far = 99;
            double[] gap = [z, 24 - x, 24 - z, x];
            for (int i = 0; i < 4; i++)
            {
                double a = gap[i], b = gap[(i + 1) % 4];
                bool one = (sides >> i & 1) != 0, two = (sides >> (i + 1) % 4 & 1) != 0;
                if (one) far = Math.Min(far, a);
                const double r = 11;
                if (one && two && a < r && b < r) far = Math.Min(far, r - Math.Sqrt((r - a) * (r - a) + (r - b) * (r - b)));
                if ((corners >> i & 1) != 0) far = Math.Min(far, Math.Sqrt(a * a + b * b));
            }
            far += (rough(x, z) - .5) * 1.6;
            return far switch
            {
                < 3.6 => Hue.Sand[4],
                < 4.8 => Hue.Sand[2],
                _ when far < 6.4 + swell => Hue.Foam[5],
                _ when far < 8.4 + swell => Hue.Foam[2],
                > 10 and < 11 when frame is 1 or 2 => Hue.Foam[1],
                _ => default
            };
        });
    }

    /// <summary>The 20 layers in the order that the map code expects (u, r, d, l = land on that side).</summary>
    public static readonly string[] Layers =
        ["udlr", "udl", "url", "urd", "rdl", "ud", "rl", "ul", "ur", "rd", "dl", "u", "r", "d", "l", "ul*", "ur*", "rd*", "dl*", ""];

    public static Sprite Edge(int layer, int frame)
    {
        string land = Layers[layer];
        int Bits(string order) => order.Select((c, i) => land.Contains(c) ? 1 << i : 0).Sum();
        if (!land.EndsWith('*')) return Shore(Bits("urdl"), 0, frame);
        return Shore(0, land switch { "ur*" => 1, "rd*" => 2, "dl*" => 4, _ => 8 }, frame);
    }

    static readonly int[] SideLayers = [19, 11, 12, 8, 13, 5, 9, 3, 14, 7, 6, 2, 10, 1, 4, 0], CornerLayers = [16, 17, 18, 15];
    static readonly (int X, int Y)[] Around = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];
    static readonly Dictionary<(int, int), Sprite> done = [];

    /// <summary>Puts a water cell with its depth and shores on a map, as the map code does.</summary>
    public static void Place(Town t, int x, int y, Func<int, int, bool> land, int frame = 0)
    {
        int depth = 4, sides = 0;
        for (int j = -3; j <= 3; j++)
            for (int i = -3; i <= 3; i++)
                if (land(x + i, y + j)) depth = Math.Min(depth, Math.Max(1, Math.Abs(i) + Math.Abs(j)));
        Put(-depth);
        for (int i = 0; i < 4; i++) if (At(i)) sides |= 1 << i;
        if (sides > 0) Put(SideLayers[sides]);
        for (int i = 0; i < 4; i++)
            if (At(4 + i) && (sides >> i & 1) == 0 && (sides >> (i + 1) % 4 & 1) == 0) Put(CornerLayers[i]);

        bool At(int i) => land(x + Around[i].X, y + Around[i].Y);
        void Put(int what)
        {
            if (!done.TryGetValue((what, frame), out var s)) s = done[(what, frame)] = what < 0 ? Deep(-what, frame) : Edge(what, frame);
            t.Ground(s, x, y);
        }
    }
}
