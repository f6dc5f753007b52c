/*
 * Trigonometry in degrees on top of the double functions of Math, with the result rounded to float
 * at the end, plus simple float operations and a conversion to and from fixed point, where 4096
 * stands for 1.
 */
namespace lumet.tarn.m3d4.util3d;

/// <summary>Float arithmetic with angles in degrees.</summary>
public static class FastMath
{
    public static float Sin(float a) => (float)Math.Sin(a * Math.PI / 180);

    public static float Cos(float a) => (float)Math.Cos(a * Math.PI / 180);

    /// <summary>
    /// Infinity and NaN give 0 here, while Sin and Cos give NaN for them.
    /// </summary>
    public static float Tan(float a) => float.IsFinite(a) ? (float)Math.Tan(a * Math.PI / 180) : 0;

    public static float Asin(float a)
    {
        // NaN needs its own test, since it fails both comparisons of the range check below.
        if (float.IsNaN(a)) throw new ArgumentException(null);
        if (a is < -1 or > 1) throw new ArithmeticException("asin OutOfRange:" + a + " / [-1, 1]");
        return (float)(Math.Asin(a) * 180 / Math.PI);
    }

    /// <summary>
    /// Outside −1 to 1 the result is NaN; unlike Asin, nothing is thrown.
    /// </summary>
    public static float Acos(float a) => (float)(Math.Acos(a) * 180 / Math.PI);

    /// <summary>Between 0 and 180: opposite directions give the same value.</summary>
    public static float Atan2(float a, float b) => (float)(Math.Atan2(b, a) * 180 / Math.PI + (b < 0 ? 180 : 0));

    public static float Sqrt(float x) => MathF.Sqrt(x);

    // Offered, but not used by this game.

    public static float Atan(float a) => (float)(Math.Atan(a) * 180 / Math.PI);

    public static float Abs(float a) => a < 0 ? -a : a;

    public static float Add(float x, float y) => x + y;

    public static float Sub(float x, float y) => x - y;

    public static float Mul(float x, float y) => x * y;

    public static float Div(float x, float y) => x / y;

    public static float InnerIntToFloat(int v) => v * (1 / 4096f);

    /// <summary>Fixed point with 12 bits behind the point.</summary>
    public static int FloatToInnerInt(float v)
    {
        // 1.5 becomes 6144; the cast below cuts any remaining fraction off towards zero.
        float w = v * 4096;
        if (w > 2147483648f || w < -2147483648f || float.IsInfinity(v)) throw new ArgumentException(null);
        return float.IsNaN(w) ? 0 : (int)w;
    }
}
