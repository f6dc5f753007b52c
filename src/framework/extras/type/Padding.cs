namespace lumet.tarn.type;

/// <summary>The four margins of a box.</summary>
public partial struct Padding : ISerializable
{
    public static readonly Padding Null = new() { empty_ = true };

    public int Left, Top, Right, Bottom;
    private bool empty_;

    public Padding(int all) : this(all, all, all, all)
    {
    }

    public Padding(int left, int top, int right, int bottom)
    {
        Left = left;
        Top = top;
        Right = right;
        Bottom = bottom;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Padding a) => !a.empty_;
    public static bool operator false(Padding a) => a.empty_;
    public static bool operator !(Padding a) => a.empty_;

    public static bool operator ==(Padding a, Padding b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.Left == b.Left && a.Top == b.Top && a.Right == b.Right && a.Bottom == b.Bottom;
    public static bool operator !=(Padding a, Padding b) => !(a == b);
    public static bool operator ==(Padding a, Padding? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Padding a, Padding? b) => !(a == b);
    public static bool operator ==(Padding a, object? b) => b == null ? a.empty_ : b is Padding other && a == other;
    public static bool operator !=(Padding a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) =>
        obj is Padding b && Left.Equals(b.Left) && Top.Equals(b.Top) && Right.Equals(b.Right) && Bottom.Equals(b.Bottom) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Left, Top, Right, Bottom);
    public override readonly string ToString() => empty_ ? "null" : $"( Left:{Left} Top:{Top} Right:{Right} Bottom:{Bottom} )";

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty Padding can't be written.");
        StreamUtil.WriteInt(stream, Left);
        StreamUtil.WriteInt(stream, Top);
        StreamUtil.WriteInt(stream, Right);
        StreamUtil.WriteInt(stream, Bottom);
    }

    public void Deserialize(InputStream stream)
    {
        Left = StreamUtil.ReadInt(stream);
        Top = StreamUtil.ReadInt(stream);
        Right = StreamUtil.ReadInt(stream);
        Bottom = StreamUtil.ReadInt(stream);
    }

    public readonly Size Size => new(Left + Right, Top + Bottom);

    public static implicit operator PaddingF(Padding p) => new PaddingF(p.Left, p.Top, p.Right, p.Bottom).WithEmpty(p.empty_);
    internal readonly Padding WithEmpty(bool empty) => this with { empty_ = empty };

    /// <summary>Changes only the numbers: <see cref="IsEmpty"/> stays as it was.</summary>
    public void Set(int left, int top, int right, int bottom)
    {
        Left = left;
        Top = top;
        Right = right;
        Bottom = bottom;
    }

    public void Set(int all) => Set(all, all, all, all);
}
