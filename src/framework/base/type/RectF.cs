/*
 * Holds a rectangle in floats as a corner and an extent, with a private flag for having no value.
 * Right, Bottom and Center are worked out from the stored numbers on each call. Rect converts to
 * this type implicitly, while the way back is explicit because it loses fractions; both ways keep
 * the flag. Scaling goes through the constructor, so its result isn't empty even when the operand
 * is.
 */
namespace lumet.tarn.type;

/// <summary>The upper left corner and the extent of a rectangle.</summary>
public partial struct RectF : ISerializable
{
    public static readonly RectF Null = new() { empty_ = true };

    public float X, Y, Width, Height;
    private bool empty_;

    public RectF(float x, float y, float width, float height)
    {
        X = x;
        Y = y;
        Width = width;
        Height = height;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(RectF a) => !a.empty_;
    public static bool operator false(RectF a) => a.empty_;
    public static bool operator !(RectF a) => a.empty_;

    /// <summary>
    /// The flags are compared first, so the numbers of an empty value don't matter. Otherwise the
    /// floats must match exactly, and a NaN makes == false.
    /// </summary>
    public static bool operator ==(RectF a, RectF b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.Width == b.Width && a.Height == b.Height;
    public static bool operator !=(RectF a, RectF b) => !(a == b);
    public static bool operator ==(RectF a, RectF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(RectF a, RectF? b) => !(a == b);
    public static bool operator ==(RectF a, object? b) => b == null ? a.empty_ : b is RectF other && a == other;
    public static bool operator !=(RectF a, object? b) => !(a == b);

    /// <summary>
    /// Here NaN equals NaN, and the numbers of empty values count, so this can differ from == both
    /// ways.
    /// </summary>
    public override readonly bool Equals(object? obj) =>
        obj is RectF b && X.Equals(b.X) && Y.Equals(b.Y) && Width.Equals(b.Width) && Height.Equals(b.Height) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Width, Height);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} Width:{Width} Height:{Height} )";

    public readonly void Serialize(OutputStream stream)
    {
        // The stream holds four floats and no flag, so an empty value can't be represented in it.
        if (empty_) throw new NullReferenceException("An empty RectF can't be written.");
        StreamUtil.WriteFloat(stream, X);
        StreamUtil.WriteFloat(stream, Y);
        StreamUtil.WriteFloat(stream, Width);
        StreamUtil.WriteFloat(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        // The order must match Serialize. The flag isn't touched, so reading doesn't turn an empty
        // value into a filled one.
        X = StreamUtil.ReadFloat(stream);
        Y = StreamUtil.ReadFloat(stream);
        Width = StreamUtil.ReadFloat(stream);
        Height = StreamUtil.ReadFloat(stream);
    }

    /// <summary>
    /// Width stays, so this shifts Right by the same amount. Setting Right or Bottom changes the
    /// extent instead.
    /// </summary>
    public float Left { readonly get => X; set => X = value; }
    public float Top { readonly get => Y; set => Y = value; }
    public float Right { readonly get => X + Width; set => Width = value - X; }
    public float Bottom { readonly get => Y + Height; set => Height = value - Y; }
    public readonly PointF Center => new(X + Width * 0.5f, Y + Height * 0.5f);

    /// <summary>
    /// The corner is scaled too, so the rectangle moves relative to the origin: (10, 20, 30, 40) *
    /// 0.5 is (5, 10, 15, 20).
    /// </summary>
    public static RectF operator *(RectF r, float f) => new(r.X * f, r.Y * f, r.Width * f, r.Height * f);
    /// <summary>
    /// Dividing by 0 doesn't throw: the results are infinities, or NaN where the number was 0.
    /// </summary>
    public static RectF operator /(RectF r, float f) => new(r.X / f, r.Y / f, r.Width / f, r.Height / f);

    /// <summary>
    /// Each number is cut toward zero on its own, so the right edge can move by more than its own
    /// fraction: X 1.6 and Width 2.6 end at 4.2, but become 1 and 2, which end at 3.
    /// </summary>
    public static explicit operator Rect(RectF r) => new Rect((int)r.X, (int)r.Y, (int)r.Width, (int)r.Height).WithEmpty(r.empty_);
    /// <summary>
    /// Works on a copy: the value it is called on keeps its flag.
    /// </summary>
    internal readonly RectF WithEmpty(bool empty) => this with { empty_ = empty };

    // Offered, but not used by this game.

    /// <summary>Changes the numbers; an empty value stays empty.</summary>
    public void Set(float x, float y, float width, float height)
    {
        X = x;
        Y = y;
        Width = width;
        Height = height;
    }

    /// <summary>The left and top edges belong to the rectangle, the right and bottom ones don't.</summary>
    public readonly bool Contains(float x, float y) => !empty_ && x >= X && x < X + Width && y >= Y && y < Y + Height;
}
