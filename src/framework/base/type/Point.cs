/*
 * Holds a position as three ints with a flag that marks it as empty, because a struct can't be
 * null. Comparison with null through == tests that flag, and conversions to Location and PointF
 * pass on empty values through MakeEmpty, numbers included. Sums, products and quotients work on
 * all three numbers, while the length, Cross and Dot use only X and Y. Results of that arithmetic
 * are filled even when an operand was empty, except with ++ and --.
 */
namespace lumet.tarn.type;

/// <summary>A position with a height, which planar operations ignore.</summary>
public partial struct Point : ISerializable
{
    public static readonly Point Null = new() { empty_ = true };

    public int X, Y, H;
    private bool empty_;

    public Point(int x, int y, int h = 0)
    {
        X = x;
        Y = y;
        H = h;
        empty_ = false;
    }

    /// <summary>Changes the numbers; an empty value stays empty.</summary>
    public void Set(int x, int y, int h = 0)
    {
        X = x;
        Y = y;
        H = h;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Point a) => !a.empty_;
    public static bool operator false(Point a) => a.empty_;
    public static bool operator !(Point a) => a.empty_;

    public static bool operator ==(Point a, Point b) => a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H;
    public static bool operator !=(Point a, Point b) => !(a == b);
    public static bool operator ==(Point a, Point? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Point a, Point? b) => !(a == b);
    public static bool operator ==(Point a, object? b) => b == null ? a.empty_ : b is Point other && a == other;
    public static bool operator !=(Point a, object? b) => !(a == b);

    /// <summary>
    /// Unlike ==, this also compares the numbers of empty points and gives false for null.
    /// </summary>
    public override readonly bool Equals(object? obj) => obj is Point b && X.Equals(b.X) && Y.Equals(b.Y) && H.Equals(b.H) && empty_ == b.empty_;
    /// <summary>
    /// A plain sum, so (1, 2, 0) and (2, 1, 0) collide and Equals has to tell them apart.
    /// </summary>
    public override readonly int GetHashCode() => X + Y + H;
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} )";

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty Point can't be written.");
        StreamUtil.WriteInt(stream, X);
        StreamUtil.WriteInt(stream, Y);
        StreamUtil.WriteInt(stream, H);
    }

    /// <summary>
    /// Must read in the order that Serialize writes. It fills the numbers only: a point that was
    /// empty stays empty.
    /// </summary>
    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadInt(stream);
        Y = StreamUtil.ReadInt(stream);
        H = StreamUtil.ReadInt(stream);
    }

    public static Point operator +(Point a, Point b) => new(a.X + b.X, a.Y + b.Y, a.H + b.H);
    public static Point operator -(Point a, Point b) => new(a.X - b.X, a.Y - b.Y, a.H - b.H);
    public static Point operator *(Point a, Point b) => new(a.X * b.X, a.Y * b.Y, a.H * b.H);
    /// <summary>
    /// Divide negates for -1, since int.MinValue / -1 would throw.
    /// </summary>
    public static Point operator /(Point a, Point b) => new(Divide(a.X, b.X), Divide(a.Y, b.Y), Divide(a.H, b.H));
    public static Point operator +(Point a, int n) => new(a.X + n, a.Y + n, a.H + n);
    public static Point operator -(Point a, int n) => new(a.X - n, a.Y - n, a.H - n);
    public static Point operator *(Point a, int n) => new(a.X * n, a.Y * n, a.H * n);
    public static Point operator /(Point a, int n) => new(Divide(a.X, n), Divide(a.Y, n), Divide(a.H, n));
    /// <summary>
    /// The constructor clears the flag; the initializer copies it back.
    /// </summary>
    public static Point operator ++(Point a) => new(a.X + 1, a.Y + 1, a.H + 1) { empty_ = a.empty_ };
    public static Point operator --(Point a) => new(a.X - 1, a.Y - 1, a.H - 1) { empty_ = a.empty_ };
    public static Point operator +(Point a) => new(a.X, a.Y, a.H);
    public static Point operator -(Point a) => new(-a.X, -a.Y, -a.H);

    /// <summary>A division by zero gives 0: drawing code relies on it.</summary>
    private static int Divide(int a, int b) => b == 0 ? 0 : b == -1 ? -a : a / b;

    public readonly float Length => MathF.Sqrt(Length2);
    /// <summary>
    /// (3, 4) gives 25. The sum is an int until it becomes a float, so X = 46,341 alone makes it
    /// wrap.
    /// </summary>
    public readonly float Length2 => X * X + Y * Y;
    /// <summary>
    /// (3, 4, 7) has length 5 and gives 0.6 and 0.8 with the height still 7. With length 0 the
    /// division would give NaN, so the point is only converted, flag included.
    /// </summary>
    public readonly PointF Normalize() => Length is var length and > 0 ? new PointF(X / length, Y / length, H) : this;

    public static implicit operator Location(Point p) => p.empty_ ? Location.MakeEmpty(p.X, p.Y, p.H) : new Location(p.X, p.Y, p.H);
    public static implicit operator PointF(Point p) => p.empty_ ? PointF.MakeEmpty(p.X, p.Y, p.H) : new PointF(p.X, p.Y, p.H);

    internal static Point MakeEmpty(int x, int y, int h) => new(x, y, h) { empty_ = true };

    // Offered, but not used by this game.

    public readonly int Cross(Point v) => X * v.Y - Y * v.X;
    /// <summary>
    /// Gives 0 for directions at right angles: (1, 2) and (2, -1) make 2 - 2.
    /// </summary>
    public readonly int Dot(Point v) => X * v.X + Y * v.Y;
}
