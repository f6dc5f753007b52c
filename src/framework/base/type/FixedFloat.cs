/*
 * Does decimal arithmetic on a long that counts hundredths. In arithmetic the left operand decides
 * the type of the result: an int, long or float on the left gives back that type, while a
 * FixedFloat on the left gives a FixedFloat, built through Of from hundredths that are already
 * scaled. Products and quotients in hundredths are cut toward zero, not rounded. The stream form
 * carries the raw count, the text form its whole part and two digits.
 */
using System.Globalization;

namespace lumet.tarn.type;

/// <summary>
/// A decimal number with exactly two places, kept as a count of hundredths. An int becomes hundredths in 32 bits, so a large one
/// wraps around; a division by zero gives 0, unless a float takes part in it.
/// </summary>
public struct FixedFloat : ISerializable, IComparable, IComparable<FixedFloat>
{
    private long value_;

    /// <summary>
    /// The product is an int: 21,474,836 still fits, 21,474,837 wraps.
    /// </summary>
    public FixedFloat(int n) => value_ = n * 100;
    /// <summary>
    /// Cuts without the lift that the conversion from float applies: 0.53f gives 0.52 here but 0.53
    /// there.
    /// </summary>
    public FixedFloat(float f) => value_ = (long)(f * 100);

    /// <summary>
    /// A minus on either part makes the whole number negative, so (-3, 25) and (3, -25) both give
    /// -3.25, and (0, -5) gives -0.05. Only the last two digits of decimalValue count.
    /// </summary>
    public FixedFloat(int intValue, int decimalValue)
    {
        value_ = (intValue < 0 ? -intValue : intValue) * 100 + Math.Abs(decimalValue % 100);
        if (intValue < 0 || decimalValue < 0) value_ = -value_;
    }

    private static FixedFloat Of(long hundredths) => new() { value_ = hundredths };

    /// <summary>The number in hundredths: 325 for 3.25.</summary>
    public long Value { readonly get => value_; set => value_ = value; }

    /// <summary>
    /// Reading cuts toward zero, so -3.25 gives -3. Writing keeps the hundredths but takes the sign
    /// from the new value: 4 turns -3.25 into 4.25.
    /// </summary>
    public int Integer
    {
        readonly get => (int)(value_ / 100);
        set
        {
            value_ = Math.Abs(value_ % 100) + (value < 0 ? -value : value) * 100;
            if (value < 0) value_ = -value_;
        }
    }

    /// <summary>The hundredths behind the point, with the number's sign.</summary>
    public int Decimal
    {
        readonly get => (int)(value_ % 100);
        set
        {
            // The value isn't limited to 99: 150 set on 3.25 gives 300 + 150, or 4.50. The cast to
            // long comes first because Math.Abs throws on int.MinValue.
            value_ = Math.Abs(value_ / 100) * 100 + Math.Abs((long)value);
            if (value < 0) value_ = -value_;
        }
    }

    public static implicit operator FixedFloat(int n) => new(n, 0);

    /// <summary>Lifts values such as 0.53, whose product with 100 falls just below 53, to the hundredth that they name.</summary>
    public static implicit operator FixedFloat(float f)
    {
        int sign = f < 0 ? -1 : 1;
        float size = MathF.Abs(f);
        // Both parts carry the sign, as the whole part of -0.5 is 0 and can't hold it: (0, -50)
        // gives -0.50.
        return new FixedFloat((int)size * sign, (int)((long)(size * 100 + 0.1f) % 100) * sign);
    }

    public static explicit operator int(FixedFloat w) => w.Integer;
    public static implicit operator float(FixedFloat w) => (float)w.value_ / 100;

    /// <summary>
    /// Negates for -1, because long.MinValue / -1 would throw.
    /// </summary>
    private static long Divide(long a, long b) => b == 0 ? 0 : b == -1 ? -a : a / b;
    /// <summary>
    /// Works on the size and puts the sign back last, so the lift of 0.1 points away from zero on
    /// both sides: -0.53f gives -53.
    /// </summary>
    private static long Hundredths(float f) => (long)(MathF.Abs(f) * 100 + 0.1f) * (f < 0 ? -1 : 1);

    /// <summary>
    /// With an int or long on the left, the FixedFloat loses its hundredths before the sum: 2 +
    /// 1.75 is 3, whereas 1.75 + 2 is 3.75.
    /// </summary>
    public static int operator +(int n, FixedFloat w) => n + w.Integer;
    public static int operator -(int n, FixedFloat w) => n - w.Integer;
    public static long operator +(long l, FixedFloat w) => l + w.Integer;
    public static long operator -(long l, FixedFloat w) => l - w.Integer;
    public static float operator +(float f, FixedFloat w) => f + (float)w;
    public static float operator -(float f, FixedFloat w) => f - (float)w;
    public static FixedFloat operator +(FixedFloat w, int n) => Of(w.value_ + n * 100);
    public static FixedFloat operator -(FixedFloat w, int n) => Of(w.value_ - n * 100);
    public static FixedFloat operator +(FixedFloat w, long l) => Of(w.value_ + l * 100);
    public static FixedFloat operator -(FixedFloat w, long l) => Of(w.value_ - l * 100);
    public static FixedFloat operator +(FixedFloat w, float f) => Of(w.value_ + Hundredths(f));
    public static FixedFloat operator -(FixedFloat w, float f) => Of(w.value_ - Hundredths(f));
    public static FixedFloat operator +(FixedFloat w, FixedFloat z) => Of(w.value_ + z.value_);
    public static FixedFloat operator -(FixedFloat w, FixedFloat z) => Of(w.value_ - z.value_);

    /// <summary>
    /// The hundredths count until the final cut: 3 * 1.75 is 525 / 100, so 5, not 3 * 1.
    /// </summary>
    public static int operator *(int n, FixedFloat w) => (int)(n * w.value_ / 100);
    public static long operator *(long l, FixedFloat w) => l * w.value_ / 100;
    public static float operator *(float f, FixedFloat w) => w.value_ * f / 100;
    public static FixedFloat operator *(FixedFloat w, int n) => Of(w.value_ * n);
    public static FixedFloat operator *(FixedFloat w, long l) => Of(w.value_ * l);
    public static FixedFloat operator *(FixedFloat w, float f) => Of((long)(w.value_ * f));
    /// <summary>
    /// Both counts carry a factor of 100, and one must go: 1.50 * 2.50 is 150 * 250 / 100 = 375, or
    /// 3.75.
    /// </summary>
    public static FixedFloat operator *(FixedFloat w, FixedFloat z) => Of(w.value_ * z.value_ / 100);

    public static int operator /(int n, FixedFloat w) => (int)Divide(n * 100, w.value_);
    public static long operator /(long l, FixedFloat w) => Divide(l * 100, w.value_);
    /// <summary>
    /// Float division doesn't throw: a zero divisor gives infinity, or NaN for 0 / 0.
    /// </summary>
    public static float operator /(float f, FixedFloat w) => f * 100 / w.value_;
    public static FixedFloat operator /(FixedFloat w, int n) => Of(Divide(w.value_, n));
    public static FixedFloat operator /(FixedFloat w, long l) => Of(Divide(w.value_, l));
    public static FixedFloat operator /(FixedFloat w, float f) => Of((long)(w.value_ / f));
    /// <summary>
    /// The dividend is scaled up first to keep the quotient in hundredths: 5.00 / 2.00 is 50000 /
    /// 200 = 250, or 2.50.
    /// </summary>
    public static FixedFloat operator /(FixedFloat w, FixedFloat z) => Of(Divide(w.value_ * 100, z.value_));

    public static FixedFloat operator ++(FixedFloat w) => Of(w.value_ + 100);
    public static FixedFloat operator --(FixedFloat w) => Of(w.value_ - 100);

    public static bool operator ==(FixedFloat w, int n) => w.value_ == n * 100;
    public static bool operator !=(FixedFloat w, int n) => !(w == n);
    public static bool operator ==(FixedFloat w, long l) => w.value_ == l * 100;
    public static bool operator !=(FixedFloat w, long l) => !(w == l);
    /// <summary>
    /// The float is cut to whole hundredths, so 1.25 equals 1.259f; the order operators below use
    /// the uncut product.
    /// </summary>
    public static bool operator ==(FixedFloat w, float f) => w.value_ == (long)(f * 100);
    public static bool operator !=(FixedFloat w, float f) => !(w == f);
    public static bool operator ==(FixedFloat w, FixedFloat z) => w.value_ == z.value_;
    public static bool operator !=(FixedFloat w, FixedFloat z) => w.value_ != z.value_;

    public static bool operator <(FixedFloat w, int n) => w.value_ < n * 100;
    public static bool operator >(FixedFloat w, int n) => w.value_ > n * 100;
    public static bool operator <=(FixedFloat w, int n) => w.value_ <= n * 100;
    public static bool operator >=(FixedFloat w, int n) => w.value_ >= n * 100;
    public static bool operator <(FixedFloat w, long l) => w.value_ < l * 100;
    public static bool operator >(FixedFloat w, long l) => w.value_ > l * 100;
    public static bool operator <=(FixedFloat w, long l) => w.value_ <= l * 100;
    public static bool operator >=(FixedFloat w, long l) => w.value_ >= l * 100;
    public static bool operator <(FixedFloat w, float f) => w.value_ < f * 100;
    public static bool operator >(FixedFloat w, float f) => w.value_ > f * 100;
    public static bool operator <=(FixedFloat w, float f) => w.value_ <= f * 100;
    public static bool operator >=(FixedFloat w, float f) => w.value_ >= f * 100;
    public static bool operator <(FixedFloat w, FixedFloat z) => w.value_ < z.value_;
    public static bool operator >(FixedFloat w, FixedFloat z) => w.value_ > z.value_;
    public static bool operator <=(FixedFloat w, FixedFloat z) => w.value_ <= z.value_;
    public static bool operator >=(FixedFloat w, FixedFloat z) => w.value_ >= z.value_;

    public override readonly bool Equals(object? obj) => obj switch
    {
        int n => this == n,
        long l => this == l,
        float f => this == f,
        FixedFloat z => this == z,
        _ => false,
    };

    public readonly int CompareTo(FixedFloat other) => value_.CompareTo(other.value_);

    /// <summary>
    /// Null and types not listed give 0, the answer for equal, instead of an exception.
    /// </summary>
    public readonly int CompareTo(object? obj) => obj switch
    {
        int n => this > n ? 1 : this < n ? -1 : 0,
        long l => this > l ? 1 : this < l ? -1 : 0,
        float f => this > f ? 1 : this < f ? -1 : 0,
        FixedFloat z => CompareTo(z),
        _ => 0,
    };

    public override readonly int GetHashCode() => value_.GetHashCode();

    /// <summary>
    /// The sign is written apart, since the whole part of -0.05 is 0 and would lose it.
    /// </summary>
    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{(value_ < 0 ? "-" : "")}{Math.Abs((long)Integer)}.{Math.Abs(Decimal):00}");

    /// <summary>What stands behind the point counts hundredths: "3.5" is 3.05.</summary>
    public static FixedFloat Parse(string s)
    {
        string[] parts = s.Split('.');
        int whole = int.Parse(parts[0], CultureInfo.InvariantCulture);
        // Text without a point has 0 hundredths, but "3." has an empty second part, on which
        // int.Parse throws.
        int hundredths = parts.Length > 1 ? int.Parse(parts[1], CultureInfo.InvariantCulture) : 0;
        var number = new FixedFloat(whole, hundredths);
        // "-0.05": an integer part of 0 carries no sign of its own.
        return whole == 0 && hundredths > 0 && parts[0].Contains('-') ? Of(-number.value_) : number;
    }

    /// <summary>
    /// Null text raises a NullReferenceException at Split, which the filter turns into false along
    /// with bad digits and overflow; the result is then 0.00.
    /// </summary>
    public static bool TryParse(string s, out FixedFloat result)
    {
        try
        {
            result = Parse(s);
            return true;
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentNullException or NullReferenceException)
        {
            result = default;
            return false;
        }
    }

    public readonly void Serialize(OutputStream stream) => StreamUtil.WriteLong(stream, value_);
    public void Deserialize(InputStream stream) => value_ = StreamUtil.ReadLong(stream);
}
