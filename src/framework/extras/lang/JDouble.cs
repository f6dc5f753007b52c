using System.Globalization;

namespace java.lang;

/// <summary>A double as an object. One that holds no number equals nothing, itself included.</summary>
public sealed class JDouble(double value)
{
    private readonly double value_ = value;

    public double DoubleValue() => value_;

    public static implicit operator double(JDouble box) => box.value_;
    public static implicit operator JDouble(double value) => new(value);

    public override bool Equals(object? obj) => obj is JDouble other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const double MAX_VALUE = double.MaxValue;
    /// <summary>The most negative value, not the smallest positive one.</summary>
    public const double MIN_VALUE = double.MinValue;
    public const double NaN = double.NaN;
    public const double NEGATIVE_INFINITY = double.NegativeInfinity;
    public const double POSITIVE_INFINITY = double.PositiveInfinity;

    private const NumberStyles STYLE = NumberStyles.Number;

    /// <summary>The same on every device, whatever its language; no exponents.</summary>
    public static double ParseDouble(string s) => double.Parse(s, STYLE, CultureInfo.InvariantCulture);
    public static JDouble ValueOf(string s) => new(ParseDouble(s));
    public static string ToString(double value) => value.ToString(CultureInfo.InvariantCulture);
    public static bool IsNaN(double v) => double.IsNaN(v);
    public static bool IsInfinite(double v) => double.IsInfinity(v);
    public bool IsNaN() => IsNaN(value_);
    public bool IsInfinite() => IsInfinite(value_);
}
