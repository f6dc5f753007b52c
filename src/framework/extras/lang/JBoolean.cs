/*
 * Wraps a fixed flag so that it compares and hashes by value, and writes it with a capital letter.
 */
namespace java.lang;

/// <summary>A flag as an object.</summary>
public sealed class JBoolean(bool value)
{
    private readonly bool value_ = value;

    public bool BooleanValue() => value_;

    public override bool Equals(object? obj) => obj is JBoolean other && value_ == other.value_;
    public override int GetHashCode() => value_.GetHashCode();
    public override string ToString() => value_ ? "True" : "False";
}
