/// <summary>
/// Limits an int to bounds or looks for it in a list; for an empty list IsAny is false and IsNone
/// true. Clamp, unlike Math.Clamp, doesn't throw when min exceeds max.
/// </summary>
public static class IntExtension
{
    public static int Clamp(this int v, int min, int max) => v < min ? min : v > max ? max : v;
    public static int ClampMax(this int v, int max) => Math.Min(v, max);
    public static int ClampMin(this int v, int min) => Math.Max(v, min);
    public static bool IsAny(this int v, params ReadOnlySpan<int> values) => values.Contains(v);
    public static bool IsNone(this int v, params ReadOnlySpan<int> values) => !values.Contains(v);
}
