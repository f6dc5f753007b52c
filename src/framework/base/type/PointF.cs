/*
 * Holds a position in a plane with a height, plus a private flag that lets the struct stand for no
 * value. Arithmetic, comparison and the stream methods treat X, Y and H alike, while Length, Cross
 * and Dot work in the plane alone. The constructors settle the flag; Set and Deserialize leave it
 * as it was. A default PointF is the point 0, 0, 0 and isn't empty.
 */
using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.type;

/// <summary>A position with a height, which planar operations ignore.</summary>
public partial struct PointF : ISerializable
{
    public static readonly PointF Null = new() { empty_ = true };

    public float X, Y, H;
    private bool empty_;

    public PointF(float x, float y, float h = 0)
    {
        X = x;
        Y = y;
        H = h;
        empty_ = false;
    }

    /// <summary>X and Y are the vector's x and z, H is its y, the height. Empty without a vector.</summary>
    public PointF(Vector3D? vec)
    {
        // Without a vector the numbers stay 0, since a struct constructor zeroes what it doesn't
        // assign.
        if (vec == null) empty_ = true;
        else Set(vec.x_, vec.z_, vec.y_);
    }

    /// <summary>Changes only the numbers: <see cref="IsEmpty"/> stays as it was.</summary>
    public void Set(float x, float y, float h = 0)
    {
        X = x;
        Y = y;
        H = h;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(PointF a) => !a.empty_;
    public static bool operator false(PointF a) => a.empty_;
    public static bool operator !(PointF a) => a.empty_;

    /// <summary>
    /// Two empty values are equal whatever their numbers, and an empty one differs from a point
    /// with a value. Otherwise the numbers must match exactly, without a tolerance.
    /// </summary>
    public static bool operator ==(PointF a, PointF b) => a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H;
    public static bool operator !=(PointF a, PointF b) => !(a == b);
    /// <summary>
    /// A missing value counts as empty, so comparing Null with null gives true.
    /// </summary>
    public static bool operator ==(PointF a, PointF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(PointF a, PointF? b) => !(a == b);
    public static bool operator ==(PointF a, object? b) => b == null ? a.empty_ : b is PointF other && a == other;
    public static bool operator !=(PointF a, object? b) => !(a == b);

    /// <summary>
    /// Unlike ==, this compares the numbers of empty values too, and NaN equals NaN here.
    /// </summary>
    public override readonly bool Equals(object? obj) => obj is PointF b && X.Equals(b.X) && Y.Equals(b.Y) && H.Equals(b.H) && empty_ == b.empty_;
    /// <summary>
    /// (1, 2, 0) and (2, 1, 0) share the hash 30; Equals tells them apart.
    /// </summary>
    public override readonly int GetHashCode() => (int)(X * 10 + Y * 10 + H * 10);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} )";

    public readonly void Serialize(OutputStream stream)
    {
        // The flag has no place in the stream, so an empty value could not be told from a point
        // when read back.
        if (empty_) throw new NullReferenceException("An empty PointF can't be written.");
        StreamUtil.WriteFloat(stream, X);
        StreamUtil.WriteFloat(stream, Y);
        StreamUtil.WriteFloat(stream, H);
    }

    public void Deserialize(InputStream stream)
    {
        // Must read in the order Serialize writes.
        X = StreamUtil.ReadFloat(stream);
        Y = StreamUtil.ReadFloat(stream);
        H = StreamUtil.ReadFloat(stream);
    }

    /// <summary>
    /// The constructor builds the result, so it isn't empty even when an operand is; ++ and --
    /// carry the flag over.
    /// </summary>
    public static PointF operator +(PointF a, PointF b) => new(a.X + b.X, a.Y + b.Y, a.H + b.H);
    public static PointF operator -(PointF a, PointF b) => new(a.X - b.X, a.Y - b.Y, a.H - b.H);
    public static PointF operator *(PointF a, PointF b) => new(a.X * b.X, a.Y * b.Y, a.H * b.H);
    public static PointF operator /(PointF a, PointF b) => new(a.X / b.X, a.Y / b.Y, a.H / b.H);
    public static PointF operator +(PointF a, float n) => new(a.X + n, a.Y + n, a.H + n);
    public static PointF operator -(PointF a, float n) => new(a.X - n, a.Y - n, a.H - n);
    public static PointF operator *(PointF a, float n) => new(a.X * n, a.Y * n, a.H * n);
    public static PointF operator /(PointF a, float n) => new(a.X / n, a.Y / n, a.H / n);
    public static PointF operator ++(PointF a) => new(a.X + 1, a.Y + 1, a.H + 1) { empty_ = a.empty_ };
    public static PointF operator --(PointF a) => new(a.X - 1, a.Y - 1, a.H - 1) { empty_ = a.empty_ };
    public static PointF operator +(PointF a) => new(a.X, a.Y, a.H);
    public static PointF operator -(PointF a) => new(-a.X, -a.Y, -a.H);

    /// <summary>Setting it keeps the direction, and multiplies H by the new length.</summary>
    public float Length
    {
        readonly get => MathF.Sqrt(Length2);
        // (3, 4, 2) set to 10 becomes (0.6, 0.8, 2) and then (6, 8, 20). With X and Y both 0 there
        // is no direction: the length stays 0 and H is still multiplied.
        set => this = Normalize() * value;
    }

    public readonly float Length2 => X * X + Y * Y;
    public readonly float Cross(PointF v) => X * v.Y - Y * v.X;
    public readonly float Dot(PointF v) => X * v.X + Y * v.Y;
    /// <summary>
    /// A length of 0 would divide by zero, so such a point comes back unchanged.
    /// </summary>
    public readonly PointF Normalize() => Length is var length and > 0 ? new PointF(X / length, Y / length, H) : this;

    public static explicit operator Point(PointF p) => new((int)p.X, (int)p.Y, (int)p.H);

    internal static PointF MakeEmpty(float x, float y, float h) => new(x, y, h) { empty_ = true };
}
