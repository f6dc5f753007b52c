/*
 * Wraps a 64-bit integer that compares and hashes by value, and turns such numbers into text and
 * back, in decimal or hexadecimal, independently of the device's language.
 */
using System.Globalization;

namespace java.lang;

/// <summary>A long as an object.</summary>
public sealed class JLong(long value)
{
    private readonly long value_ = value;

    public static implicit operator long(JLong box) => box.value_;
    public static implicit operator JLong(long value) => new(value);

    public override bool Equals(object? obj) => obj is JLong other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const long MAX_VALUE = long.MaxValue;
    public const long MIN_VALUE = long.MinValue;

    /// <summary>
    /// Throws FormatException for text that is no whole number, and OverflowException beyond 64
    /// bits.
    /// </summary>
    public static long ParseLong(string s) => long.Parse(s, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static string ToString(long i) => i.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Negative numbers in hexadecimal get a minus sign and their magnitude, not their bits: −255
    /// gives -ff. The detour over Int128 is needed for MIN_VALUE, whose magnitude doesn't fit a
    /// long.
    /// </summary>
    public static string ToString(long i, int radix) =>
        radix != 16 ? ToString(i) : i < 0 ? "-" + (-(Int128)i).ToString("x", CultureInfo.InvariantCulture).TrimStart('0')
            : i.ToString("x", CultureInfo.InvariantCulture);

    public long LongValue() => value_;

    /// <summary>Hexadecimal digits are taken as the number's bits: FFFFFFFFFFFFFFFF gives −1.</summary>
    public static long ParseLong(string s, int radix) =>
        radix == 16 ? (long)ulong.Parse(s, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) : ParseLong(s);
}
