/// <summary>
/// Limits a float to bounds; NaN comes through as NaN, and Clamp, unlike Math.Clamp, doesn't throw
/// when min exceeds max.
/// </summary>
public static class FloatExtension
{
    public static float Clamp(this float v, float min, float max) => v < min ? min : v > max ? max : v;
    public static float ClampMax(this float v, float max) => Math.Min(v, max);
    public static float ClampMin(this float v, float min) => Math.Max(v, min);
}
