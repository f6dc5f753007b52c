namespace painter;

/// <summary>Repeatable chance: the same numbers always give the same picture.</summary>
public static class Noise
{
    /// <summary>A random number from 0 to below 1, always the same for the same x, y and seed.</summary>
    public static double At(int x, int y, int seed = 0)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + seed * 974634777);
        h = (h ^ h >> 13) * 1274126177;
        h = (h ^ h >> 15) * 2246822519;
        return (h ^ h >> 16) / 4294967296.0;
    }

    /// <summary>Soft noise from 0 to 1 that repeats every <paramref name="period"/> grid steps.</summary>
    public static double Soft(double x, double y, int period, int seed = 0)
    {
        int ix = (int)Math.Floor(x), iy = (int)Math.Floor(y);
        double fx = Ease(x - ix), fy = Ease(y - iy);
        double P(int i, int j) => At(Wrap(ix + i, period), Wrap(iy + j, period), seed);
        return (P(0, 0) * (1 - fx) + P(1, 0) * fx) * (1 - fy) + (P(0, 1) * (1 - fx) + P(1, 1) * fx) * fy;
    }

    /// <summary>Threshold from 0 to 1 for ordered dithering with a 4 × 4 pattern.</summary>
    public static double Dither(int x, int y) => (Bayer[(y & 3) * 4 + (x & 3)] + .5) / 16;
    static readonly int[] Bayer = [0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5];

    public static int Wrap(int v, int n) => (v % n + n) % n;
    static double Ease(double t) => t * t * (3 - 2 * t);
}
