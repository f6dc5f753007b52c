using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.graph;

/// <summary>
/// Curves between two values. Level curves of the game's tables come out of these, so every step is rounded to single
/// precision in just this order.
/// </summary>
public static class Graph
{
    private const float PI = 3.1415927f, EDGING_UNIT = 314.15927f;
    private const int ONE = 4096, LERP_UNIT = 100000000;

    /// <summary>
    /// From v0 to v1 in length frames. Edging 0 is even; positive starts fast and slows down, negative starts slowly; beyond
    /// 100 it reaches the end early and stays there.
    /// </summary>
    public static int Easing(int v0, int v1, int length, int frame, int edging)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        int value = (int)(GetProgress(frame / (float)length, edging) * unchecked(v1 - v0) + v0);
        return v0 < v1 ? Math.Min(Math.Max(value, v0), v1) : Math.Max(Math.Min(value, v0), v1);
    }

    public static long Easing(long v0, long v1, long length, long frame, int edging)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        long value = (long)(GetProgress(frame / (float)length, edging) * unchecked(v1 - v0) + v0);
        return v0 < v1 ? Math.Min(Math.Max(value, v0), v1) : Math.Max(Math.Min(value, v0), v1);
    }

    public static float Easing(float v0, float v1, float length, float frame, float edging)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float value = (v1 - v0) * GetProgress(frame / length, edging) + v0;
        return v0 < v1 ? Math.Min(Math.Max(value, v0), v1) : Math.Max(Math.Min(value, v0), v1);
    }

    private static float GetProgress(float t, float edging)
    {
        if (edging == 0) return t;
        float degrees = t * PI;
        degrees *= 180;
        degrees /= PI;
        return t + edging / EDGING_UNIT * FastMath.Sin(degrees);
    }

    /// <summary>A point of the curve from the first over the second towards the third, at t of 4096.</summary>
    public static int[] Bezier(int x1, int y1, int x2, int y2, int x3, int y3, int t, int[]? result)
    {
        result ??= new int[2];
        long u = ONE - t, a = u * u, b = 2L * t * u, c = (long)t * t;
        result[0] = (int)((x1 * a + x2 * b + x3 * c) / (ONE * ONE));
        result[1] = (int)((y1 * a + y2 * b + y3 * c) / (ONE * ONE));
        return result;
    }

    public static float[] BezierF(float x1, float y1, float x2, float y2, float x3, float y3, int t, float[]? result)
    {
        result ??= new float[2];
        result[0] = BezierF(x1, x2, x3, t, ONE - t);
        result[1] = BezierF(y1, y2, y3, t, ONE - t);
        return result;
    }

    private static float BezierF(float v1, float v2, float v3, float t, float u) =>
        (t * v3 * t + ((v2 + v2) * t * u + u * v1 * u)) * (1f / (ONE * ONE));

    /// <summary>A move whose steps shrink evenly; it stops a little before v2.</summary>
    public static int Lerp(int v1, int v2, int length, int frame)
    {
        long f = frame < length ? frame : length - 1;
        if (f < 1) return v1;
        int total = unchecked(length * (length + 1)) / 2;
        long step = total == 0 ? 0 : (long)(v2 - v1) * LERP_UNIT / total;
        return (int)(((long)v1 * LERP_UNIT + step * (f * length - f * (f - 1) / 2)) / LERP_UNIT);
    }
}
