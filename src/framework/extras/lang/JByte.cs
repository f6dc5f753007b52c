/*
 * Wraps a signed byte that compares and hashes by value, converts to and from sbyte implicitly,
 * and reads and writes text independently of the device's language.
 */
using System.Globalization;

namespace java.lang;

/// <summary>A sbyte as an object.</summary>
public sealed class JByte(sbyte value)
{
    private readonly sbyte value_ = value;

    public sbyte ByteValue() => value_;

    /// <summary>
    /// Unwrapping a null reference throws NullReferenceException.
    /// </summary>
    public static implicit operator sbyte(JByte box) => box.value_;
    public static implicit operator JByte(sbyte value) => new(value);

    public override bool Equals(object? obj) => obj is JByte other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const sbyte MAX_VALUE = sbyte.MaxValue;
    public const sbyte MIN_VALUE = sbyte.MinValue;

    /// <summary>
    /// Allows a sign and surrounding white space; a number outside −128 to 127, such as 128, throws
    /// OverflowException.
    /// </summary>
    public static sbyte ParseByte(string s) => sbyte.Parse(s, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>Hexadecimal digits are taken as the number's bits: FF gives −1.</summary>
    public static sbyte ParseByte(string s, int radix) =>
        radix == 16 ? (sbyte)byte.Parse(s, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) : ParseByte(s);
}
