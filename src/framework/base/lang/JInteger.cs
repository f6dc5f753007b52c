/*
 * Wraps an int in an immutable object that compares by value, and turns ints into text and back.
 * Decimal and hexadecimal text uses the invariant culture, so it doesn't depend on the user's
 * settings. Where a radix is passed, only 16 is treated apart; any other value means decimal.
 */
using System.Globalization;

namespace java.lang;

/// <summary>An int as an object.</summary>
public sealed class JInteger(int value)
{
    private readonly int value_ = value;

    public static implicit operator int(JInteger box) => box.value_;
    public static implicit operator JInteger(int value) => new(value);

    /// <summary>
    /// A plain boxed int is not equal to a JInteger, even with the same number.
    /// </summary>
    public override bool Equals(object? obj) => obj is JInteger other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString(CultureInfo.InvariantCulture);

    public const int MAX_VALUE = int.MaxValue;
    public const int MIN_VALUE = int.MinValue;

    public static int ParseInt(string s) => int.Parse(s, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>Hexadecimal digits are taken as the number's bits: FFFFFFFF gives −1.</summary>
    public static int ParseInt(string s, int radix) =>
        radix == 16 ? (int)uint.Parse(s, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) : ParseInt(s);

    public static string ToHexString(int i) => i.ToString("x", CultureInfo.InvariantCulture);
    public static string ToString(int i) => i.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Writes a sign and the magnitude: −255 gives "-ff", where ToHexString gives "ffffff01".
    /// Int128 has room for the negated int.MinValue, which gives "-80000000".
    /// </summary>
    public static string ToString(int i, int radix) =>
        radix != 16 ? ToString(i) : i < 0 ? "-" + (-(Int128)i).ToString("x", CultureInfo.InvariantCulture).TrimStart('0')
            : i.ToString("x", CultureInfo.InvariantCulture);

    // Offered, but not used by this game.

    public int IntValue() => value_;

    public static JInteger ValueOf(string s) => new(ParseInt(s));
    public static JInteger ValueOf(string s, int radix) => new(ParseInt(s, radix));

    public static string ToOctalString(int i) => Convert.ToString(i, 8);

    public static string ToBinaryString(int i) => Convert.ToString(i, 2);
}
