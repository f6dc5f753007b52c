namespace lumet.tarn.type;

/// <summary>A width and a height.</summary>
public partial struct Size : ISerializable
{
    public static readonly Size Null = new() { empty_ = true };

    public int Width, Height;
    private bool empty_;

    public Size(int width, int height)
    {
        Width = width;
        Height = height;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Size a) => !a.empty_;
    public static bool operator false(Size a) => a.empty_;
    public static bool operator !(Size a) => a.empty_;

    public static bool operator ==(Size a, Size b) => a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.Width == b.Width && a.Height == b.Height;
    public static bool operator !=(Size a, Size b) => !(a == b);
    public static bool operator ==(Size a, Size? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Size a, Size? b) => !(a == b);
    public static bool operator ==(Size a, object? b) => b == null ? a.empty_ : b is Size other && a == other;
    public static bool operator !=(Size a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) => obj is Size b && Width.Equals(b.Width) && Height.Equals(b.Height) && empty_ == b.empty_;
    public override readonly int GetHashCode() => Width + Height;
    public override readonly string ToString() => empty_ ? "null" : $"( Width:{Width} Height:{Height} )";

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty Size can't be written.");
        StreamUtil.WriteInt(stream, Width);
        StreamUtil.WriteInt(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        Width = StreamUtil.ReadInt(stream);
        Height = StreamUtil.ReadInt(stream);
    }

    public static implicit operator SizeF(Size s) => new SizeF(s.Width, s.Height).WithEmpty(s.empty_);

    /// <summary>Changes width and height. An empty size still counts as empty afterwards.</summary>
    public void Set(int width, int height)
    {
        Width = width;
        Height = height;
    }
}
