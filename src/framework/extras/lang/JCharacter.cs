/*
 * Wraps one UTF-16 unit that compares and hashes by value, and passes questions about letters and
 * digits on to char.
 */
namespace java.lang;

/// <summary>A 16-bit unit of text as an object.</summary>
public sealed class JCharacter(char value)
{
    private readonly char value_ = value;

    public char CharValue() => value_;

    public static implicit operator char(JCharacter box) => box.value_;
    public static implicit operator JCharacter(char value) => new(value);

    public override bool Equals(object? obj) => obj is JCharacter other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_.ToString();

    public const char MAX_VALUE = char.MaxValue;
    public const char MIN_VALUE = char.MinValue;

    /// <summary>
    /// True for decimal digits of other scripts too, such as full-width ones, not just 0 to 9.
    /// </summary>
    public static bool IsDigit(char ch) => char.IsDigit(ch);
    public static bool IsLowerCase(char ch) => char.IsLower(ch);
    public static bool IsUpperCase(char ch) => char.IsUpper(ch);
    public static char ToLowerCase(char ch) => char.ToLower(ch);
    public static char ToUpperCase(char ch) => char.ToUpper(ch);
}
