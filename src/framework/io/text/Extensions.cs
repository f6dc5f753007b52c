namespace lumet.tarn.util;

/// <summary>Numbers as texts of even width, for displays of measured values.</summary>
public static class Extensions
{
    public static double GetDecimals(this double v) => v - Math.Truncate(v);
    public static string ToString(this float v, int figures, int decimals) => ToString((double)v, figures, decimals);

    public static string ToString(this double v, int figures, int decimals)
    {
        string text = StringUtil.FormatString((long)v, figures);
        return decimals < 1 ? text : text + "." + StringUtil.FormatString((long)(v.GetDecimals() * Math.Pow(10, decimals)), decimals, '0');
    }

    // Offered, but not used by this game.

    public static float GetDecimals(this float v) => v - MathF.Truncate(v);
}
