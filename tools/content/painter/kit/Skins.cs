namespace painter;

/// <summary>Surfaces for <see cref="Model"/> in pixel patterns. Each takes its ramp, so that one pattern serves many houses.</summary>
public static class Skins
{
    public static Skin Plain(Ink c) => (_, _) => c;
    public static Skin Plain(Ramp r, int step = 3) => Plain(r[step]);

    static int Div(int a, int b) => (int)Math.Floor(a / (double)b);

    /// <summary>Plaster: even, with a few worn spots and a darker foot.</summary>
    public static Skin Plaster(Ramp r) => (s, t) => r[t < 1 ? 2 : Noise.At(Div(s, 4), t / 2, 5) > .965 ? 2 : 3];

    /// <summary>Upright boards.</summary>
    public static Skin Boards(Ramp r, int wide = 4) => (s, t) => r[Noise.Wrap(s, wide) == 0 ? 2 : Noise.At(Div(s, wide), t / 7, 3) > .8 ? 4 : 3];

    /// <summary>Level planks or logs.</summary>
    public static Skin Planks(Ramp r, int high = 4) => (s, t) => r[Noise.Wrap(t, high) == 0 ? 2 : Noise.Wrap(t, high) == high - 1 ? 4 : 3];

    /// <summary>Cut stone in courses.</summary>
    public static Skin Stones(Ramp r, int wide = 8, int high = 5) => (s, t) =>
    {
        int row = Div(t, high), x = s + (row & 1) * wide / 2;
        if (Noise.Wrap(t, high) == 0 || Noise.Wrap(x, wide) == 0) return r[2];
        return r[Noise.At(Div(x, wide), row, 7) > .75 ? 4 : 3];
    };

    /// <summary>Roof tiles: rows with a bright upper part, a dark lower lip and staggered joints.</summary>
    public static Skin Tiles(Ramp r, int wide = 6, int high = 6) => (s, t) =>
    {
        int row = Div(t, high), at = Noise.Wrap(t, high);
        if (at == 0) return r[2];
        if (Noise.Wrap(s + (row & 1) * wide / 2, wide) == 0 && at < high - 1) return r[2];
        return r[at == high - 1 ? 4 : 3];
    };

    /// <summary>Natural rock: a few chips and cracks.</summary>
    public static Skin Rock(Ramp r) => (s, t) =>
    {
        double n = Noise.At(Div(s + t / 2, 4), Div(t, 3), 17);
        return r[n > .9 && Noise.Wrap(t, 3) < 2 ? 2 : n < .07 && Noise.Wrap(t, 3) < 1 ? 4 : 3];
    };

    /// <summary>Puts a small picture on a surface, its lower left corner at (s, t).</summary>
    public static Skin With(this Skin wall, Canvas art, int s, int t) =>
        (i, j) => art[i - s, art.H - 1 - (j - t)] is { None: false } c ? c : wall(i, j);

    /// <summary>The same picture several times, side by side with the given step.</summary>
    public static Skin Row(this Skin wall, Canvas art, int s, int t, int step, int count) =>
        Enumerable.Range(0, count).Aggregate(wall, (w, i) => w.With(art, s + i * step, t));

    /// <summary>Another surface from height t upwards (or in a band).</summary>
    public static Skin Above(this Skin wall, int t, Skin upper, int until = int.MaxValue) =>
        (i, j) => j >= t && j < until ? upper(i, j - t) : wall(i, j);
}
