/*
 * Holds a width and a height, with a private flag that marks a value as missing. The constructor
 * clears the flag and WithEmpty returns a copy with it set as asked, while Set and Deserialize
 * change the numbers alone. A default SizeF is 0 by 0 and not empty, which is different from Null.
 */
namespace lumet.tarn.type;

/// <summary>A width and a height.</summary>
public partial struct SizeF : ISerializable
{
    public static readonly SizeF Null = new() { empty_ = true };

    public float Width, Height;
    private bool empty_;

    public SizeF(float width, float height)
    {
        Width = width;
        Height = height;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(SizeF a) => !a.empty_;
    public static bool operator false(SizeF a) => a.empty_;
    public static bool operator !(SizeF a) => a.empty_;

    /// <summary>
    /// If one side is empty, both must be; the numbers are then ignored.
    /// </summary>
    public static bool operator ==(SizeF a, SizeF b) => a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.Width == b.Width && a.Height == b.Height;
    public static bool operator !=(SizeF a, SizeF b) => !(a == b);
    /// <summary>
    /// Null stands for the empty value here, so a filled size is unequal to it.
    /// </summary>
    public static bool operator ==(SizeF a, SizeF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(SizeF a, SizeF? b) => !(a == b);
    public static bool operator ==(SizeF a, object? b) => b == null ? a.empty_ : b is SizeF other && a == other;
    public static bool operator !=(SizeF a, object? b) => !(a == b);

    /// <summary>
    /// Compares the numbers even when both are empty, and lets NaN equal NaN.
    /// </summary>
    public override readonly bool Equals(object? obj) => obj is SizeF b && Width.Equals(b.Width) && Height.Equals(b.Height) && empty_ == b.empty_;
    /// <summary>
    /// Swapped sides collide: 2.5 by 1 and 1 by 2.5 both give 35. Equals settles such cases.
    /// </summary>
    public override readonly int GetHashCode() => (int)(Width * 10 + Height * 10);
    public override readonly string ToString() => empty_ ? "null" : $"( Width:{Width} Height:{Height} )";

    public readonly void Serialize(OutputStream stream)
    {
        // Without the flag in the stream, a reader would take the meaningless numbers for a size.
        if (empty_) throw new NullReferenceException("An empty SizeF can't be written.");
        StreamUtil.WriteFloat(stream, Width);
        StreamUtil.WriteFloat(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        // Width comes first, as Serialize writes it.
        Width = StreamUtil.ReadFloat(stream);
        Height = StreamUtil.ReadFloat(stream);
    }

    // Offered, but not used by this game.

    /// <summary>Changes the numbers; an empty value stays empty.</summary>
    public void Set(float width, float height)
    {
        Width = width;
        Height = height;
    }

    internal readonly SizeF WithEmpty(bool empty) => this with { empty_ = empty };
}
