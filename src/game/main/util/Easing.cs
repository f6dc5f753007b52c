using lumet.tarn.m3d4.util3d;

namespace ext.util;

/// <summary>
/// Values that change from a first one to a last one in a number of frames. Most stay at the first before frame 0, and at the last from the
/// end on.
/// </summary>
public static class Easing
{
    private const float Overshoot = 1.70158f;
    private const float Period = 0.3f;

    public static float CubicInOut(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float c = v1 - v0, t = frame / (length * 0.5f);
        float value = t < 1 ? v0 + c / 2 * t * t * t : v0 + c / 2 * ((t - 2) * (t - 2) * (t - 2) + 2);
        return Math.Clamp(value, Math.Min(v0, v1), Math.Max(v0, v1));
    }

    public static float SineInOut(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        return (float)(v0 - (v1 - v0) / 2 * (Math.Cos(Math.PI * (frame / length)) - 1));
    }

    public static float ElasticOut(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float t = frame / length;
        return v0 + (v1 - v0) + (v1 - v0) * MathF.Pow(2, -10 * t) * Wave(t * length, length);
    }

    private static float Wave(float time, float length)
    {
        float period = Period * length;
        return FastMath.Sin((time - period / 4) * 360 / period);
    }

    public static int BackIn(int v0, int v1, int length, int frame) => (int)BackIn((float)v0, v1, length, frame);

    public static float BackIn(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float t = frame / length;
        return v0 + (v1 - v0) * t * t * ((Overshoot + 1) * t - Overshoot);
    }

    public static int BackOut(int v0, int v1, int length, int frame) => (int)BackOut((float)v0, v1, length, frame);

    public static float BackOut(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float t = frame / length - 1;
        return v0 + (v1 - v0) * (t * t * ((Overshoot + 1) * t + Overshoot) + 1);
    }

    public static int Parabola(int height, int length, int frame) => (int)Parabola((float)height, length, frame);

    /// <summary>0 at both ends, the height in the middle, negative outside.</summary>
    public static float Parabola(float height, float length, float frame)
    {
        if (length == 0) return 0;
        float t = frame / length;
        return height * (4 * t - 4 * t * t);
    }

    // Offered, but not used by this game.

    /// <summary>Unlike the others, the value goes on changing before the start and after the end.</summary>
    public static int EaseOutCubic(int v0, int v1, int length, int frame)
    {
        float t = (float)frame / length - 1;
        return (int)(v0 + (v1 - v0) * (t * t * t + 1));
    }

    public static float ElasticIn(float v0, float v1, float length, float frame)
    {
        if (frame < 0) return v0;
        if (frame >= length) return v1;
        float t = frame / length - 1;
        return v0 - (v1 - v0) * MathF.Pow(2, 10 * t) * Wave(t * length, length);
    }
}
