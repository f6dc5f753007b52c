using System.Globalization;

namespace java.lang;

/// <summary>A float as an object. One that holds no number equals nothing, itself included.</summary>
public sealed class JFloat(float value)
{
    private readonly float value_ = value;

    public JFloat(double value) : this((float)value)
    {
    }

    public float FloatValue() => value_;

    public static implicit operator float(JFloat box) => box.value_;
    public static implicit operator JFloat(float value) => new(value);

    public override bool Equals(object? obj) => obj is JFloat other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const float MAX_VALUE = float.MaxValue;
    /// <summary>The most negative value, not the smallest positive one.</summary>
    public const float MIN_VALUE = float.MinValue;
    public const float NaN = float.NaN;
    public const float NEGATIVE_INFINITY = float.NegativeInfinity;
    public const float POSITIVE_INFINITY = float.PositiveInfinity;

    private const NumberStyles STYLE = NumberStyles.Number;

    /// <summary>The same on every device, whatever its language; no exponents.</summary>
    public static float ParseFloat(string s) => float.Parse(s, STYLE, CultureInfo.InvariantCulture);
    public static JFloat ValueOf(string s) => new(ParseFloat(s));
    public static string ToString(float value) => value.ToString(CultureInfo.InvariantCulture);
    public static bool IsNaN(float v) => float.IsNaN(v);
    public static bool IsInfinite(float v) => float.IsInfinity(v);
    public bool IsNaN() => IsNaN(value_);
    public bool IsInfinite() => IsInfinite(value_);
}
