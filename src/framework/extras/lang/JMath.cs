/*
 * Offers arithmetic helpers for double, float, int and long: the comparisons are written out here,
 * while rounding, roots and trigonometry go to Math. The direction of each comparison decides what
 * comes out for NaN, so swapping operands or operators can change results.
 */
namespace java.lang;

/// <summary>Functions of numbers. Callers may rely on how they treat NaN, which follows from the comparisons.</summary>
public static class JMath
{
    public const double E = 2.718281828459045;
    public const double PI = 3.141592653589793;

    /// <summary>
    /// NaN fails the comparison and is negated, which is still NaN.
    /// </summary>
    public static double Abs(double a) => a >= 0 ? a : -a;
    /// <summary>
    /// A comparison with NaN is false, so b is returned: Max(NaN, 1) is 1, but Max(1, NaN) is NaN.
    /// Min works alike.
    /// </summary>
    public static double Max(double a, double b) => a >= b ? a : b;
    public static double Min(double a, double b) => a <= b ? a : b;

    /// <summary>
    /// A NaN value passes through and a NaN limit has no effect. The lower limit is applied last
    /// and wins: Clamp(5, 8, 3) goes to 3, then to 8.
    /// </summary>
    public static double Clamp(double val, double min, double max)
    {
        double v = val > max ? max : val;
        return v < min ? min : v;
    }

    public static float Abs(float a) => a >= 0 ? a : -a;
    public static float Max(float a, float b) => a >= b ? a : b;
    public static float Min(float a, float b) => a <= b ? a : b;

    public static float Clamp(float val, float min, float max)
    {
        float v = val > max ? max : val;
        return v < min ? min : v;
    }

    public static int Abs(int a) => a < 0 ? -a : a;
    public static int Max(int a, int b) => a < b ? b : a;
    public static int Min(int a, int b) => b < a ? b : a;

    /// <summary>Always min when that lies above max.</summary>
    public static int Clamp(int val, int min, int max)
    {
        int m = val > max ? max : val;
        return m < min ? min : m;
    }

    public static long Abs(long a) => a < 0 ? -a : a;
    public static long Max(long a, long b) => a < b ? b : a;
    public static long Min(long a, long b) => b < a ? b : a;

    /// <summary>Always min when that lies above max.</summary>
    public static long Clamp(long val, long min, long max)
    {
        long m = val > max ? max : val;
        return m < min ? min : m;
    }

    /// <summary>
    /// Rounds towards positive infinity: −1.5 gives −1, while Floor gives −2.
    /// </summary>
    public static double Ceil(double a) => Math.Ceiling(a);
    public static double Floor(double a) => Math.Floor(a);
    public static double Cos(double a) => Math.Cos(a);
    public static double Sin(double a) => Math.Sin(a);
    public static double Tan(double a) => Math.Tan(a);
    public static double Sqrt(double a) => Math.Sqrt(a);
    public static double ToDegrees(double angrad) => angrad * 180 / PI;
    public static double ToRadians(double angdeg) => angdeg * PI / 180;
}
