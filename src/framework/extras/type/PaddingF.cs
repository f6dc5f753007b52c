namespace lumet.tarn.type;

/// <summary>The four margins of a box.</summary>
public partial struct PaddingF : ISerializable
{
    public static readonly PaddingF Null = new() { empty_ = true };

    public float Left, Top, Right, Bottom;
    private bool empty_;

    public PaddingF(float all) : this(all, all, all, all)
    {
    }

    public PaddingF(float left, float top, float right, float bottom)
    {
        Left = left;
        Top = top;
        Right = right;
        Bottom = bottom;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(PaddingF a) => !a.empty_;
    public static bool operator false(PaddingF a) => a.empty_;
    public static bool operator !(PaddingF a) => a.empty_;

    public static bool operator ==(PaddingF a, PaddingF b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.Left == b.Left && a.Top == b.Top && a.Right == b.Right && a.Bottom == b.Bottom;
    public static bool operator !=(PaddingF a, PaddingF b) => !(a == b);
    public static bool operator ==(PaddingF a, PaddingF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(PaddingF a, PaddingF? b) => !(a == b);
    public static bool operator ==(PaddingF a, object? b) => b == null ? a.empty_ : b is PaddingF other && a == other;
    public static bool operator !=(PaddingF a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) =>
        obj is PaddingF b && Left.Equals(b.Left) && Top.Equals(b.Top) && Right.Equals(b.Right) && Bottom.Equals(b.Bottom) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Left, Top, Right, Bottom);
    public override readonly string ToString() => empty_ ? "null" : $"( Left:{Left} Top:{Top} Right:{Right} Bottom:{Bottom} )";

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty PaddingF can't be written.");
        StreamUtil.WriteFloat(stream, Left);
        StreamUtil.WriteFloat(stream, Top);
        StreamUtil.WriteFloat(stream, Right);
        StreamUtil.WriteFloat(stream, Bottom);
    }

    public void Deserialize(InputStream stream)
    {
        Left = StreamUtil.ReadFloat(stream);
        Top = StreamUtil.ReadFloat(stream);
        Right = StreamUtil.ReadFloat(stream);
        Bottom = StreamUtil.ReadFloat(stream);
    }

    public readonly SizeF Size => new(Left + Right, Top + Bottom);

    public static explicit operator Padding(PaddingF p) => new Padding((int)p.Left, (int)p.Top, (int)p.Right, (int)p.Bottom).WithEmpty(p.empty_);
    internal readonly PaddingF WithEmpty(bool empty) => this with { empty_ = empty };

    /// <summary>Changes only the numbers: <see cref="IsEmpty"/> stays as it was.</summary>
    public void Set(float left, float top, float right, float bottom)
    {
        Left = left;
        Top = top;
        Right = right;
        Bottom = bottom;
    }

    public void Set(float all) => Set(all, all, all, all);
}
