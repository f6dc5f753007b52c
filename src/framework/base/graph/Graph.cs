using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.graph;

/// <summary>
/// Curves from one value to another. Costs and times of the game are computed with <see cref="Easing(int, int, int, int, int)"/>,
/// so its steps in single precision mustn't change.
/// </summary>
public static class Graph
{
    private const float PI = 3.1415927f;

    /// <summary>The point of a quadratic curve at t, which goes from 0 to 4096. Answers {x, y}, in the given array if there is one.</summary>
    public static int[] Bezier(int x1, int y1, int x2, int y2, int x3, int y3, int t, int[]? result)
    {
        result ??= new int[2];
        result[0] = Bezier(x1, x2, x3, t);
        result[1] = Bezier(y1, y2, y3, t);
        return result;
    }

    private static int Bezier(long v1, long v2, long v3, long t)
    {
        long u = 4096 - t;
        return (int)((v1 * u * u + 2 * v2 * t * u + v3 * t * t) / 16777216);
    }

    /// <summary>A move from v1 towards v2 whose steps shrink evenly. The last and smallest step is never made, so it ends just before v2.</summary>
    public static int Lerp(int v1, int v2, int length, int frame)
    {
        const long scale = 100000000;
        int f = Math.Min(frame, length - 1);
        if (f < 1) return v1;
        int total = length * (length + 1) / 2;
        long step = total == 0 ? 0 : ((long)v2 - v1) * scale / total;
        long steps = (long)f * length - (long)f * (f - 1) / 2;
        return (int)((v1 * scale + step * steps) / scale);
    }

    /// <summary>
    /// The value at a frame while it goes from v0 to v1 within <paramref name="length"/> frames. With an edging of 0 it changes evenly. A positive edging
    /// starts fast and slows down, a negative one starts slowly and speeds up.
    /// </summary>
    public static int Easing(int v0, int v1, int length, int frame, int edging = 0)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        int x = (int)(Ease((float)frame / length, edging) * unchecked(v1 - v0) + v0);
        return v0 < v1 ? Math.Min(Math.Max(x, v0), v1) : Math.Max(Math.Min(x, v0), v1);
    }

    public static long Easing(long v0, long v1, long length, long frame, int edging = 0)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        long x = (long)(Ease((float)frame / length, edging) * unchecked(v1 - v0) + v0);
        return v0 < v1 ? Math.Min(Math.Max(x, v0), v1) : Math.Max(Math.Min(x, v0), v1);
    }

    public static float Easing(float v0, float v1, float length, float frame, float edging = 0)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float x = (v1 - v0) * Ease(frame / length, edging) + v0;
        return v0 < v1 ? Math.Min(Math.Max(x, v0), v1) : Math.Max(Math.Min(x, v0), v1);
    }

    private static float Ease(float t, float edging) => t + edging / 314.15927f * FastMath.Sin(t * PI * 180 / PI);

    // Offered, but not used by this game.

    public static float[] BezierF(float x1, float y1, float x2, float y2, float x3, float y3, int t, float[]? result)
    {
        result ??= new float[2];
        result[0] = BezierF(x1, x2, x3, t);
        result[1] = BezierF(y1, y2, y3, t);
        return result;
    }

    private static float BezierF(float v1, float v2, float v3, int frame)
    {
        float t = frame;
        float u = 4096 - frame;
        return (t * v3 * t + ((v2 + v2) * t * u + u * v1 * u)) * (1 / 16777216f);
    }
}
