/*
 * Wraps a 16-bit integer that compares and hashes by value, converts to and from short implicitly,
 * and reads and writes text independently of the device's language.
 */
using System.Globalization;

namespace java.lang;

/// <summary>A short as an object.</summary>
public sealed class JShort(short value)
{
    private readonly short value_ = value;

    /// <summary>
    /// A null reference can't be unwrapped and throws NullReferenceException.
    /// </summary>
    public static implicit operator short(JShort box) => box.value_;
    public static implicit operator JShort(short value) => new(value);

    public override bool Equals(object? obj) => obj is JShort other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const short MAX_VALUE = short.MaxValue;
    public const short MIN_VALUE = short.MinValue;

    /// <summary>
    /// Takes decimal digits with an optional sign; 32768 is one too many and throws
    /// OverflowException.
    /// </summary>
    public static short ParseShort(string s) => short.Parse(s, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>Hexadecimal digits are taken as the number's bits: FFFF gives −1.</summary>
    public static short ParseShort(string s, int radix) =>
        radix == 16 ? (short)ushort.Parse(s, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) : ParseShort(s);

    public short ShortValue() => value_;
}
