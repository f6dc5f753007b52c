/*
 * Holds a rectangle in whole numbers as a corner and an extent, with a private flag for having no
 * value. The right and bottom edges aren't stored but worked out from the extent, so the edge
 * setters change different fields. Scaling by an int stays in whole numbers, while scaling by a
 * float gives a RectF. Conversions between the two types pass the flag on through WithEmpty,
 * because the public constructors clear it.
 */
namespace lumet.tarn.type;

/// <summary>The upper left corner and the extent of a rectangle.</summary>
public partial struct Rect : ISerializable
{
    public static readonly Rect Null = new() { empty_ = true };

    public int X, Y, Width, Height;
    private bool empty_;

    public Rect(int x, int y, int width, int height)
    {
        X = x;
        Y = y;
        Width = width;
        Height = height;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Rect a) => !a.empty_;
    public static bool operator false(Rect a) => a.empty_;
    public static bool operator !(Rect a) => a.empty_;

    /// <summary>
    /// Once either side is empty the flags alone decide, so two empty values are equal even with
    /// different numbers.
    /// </summary>
    public static bool operator ==(Rect a, Rect b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.Width == b.Width && a.Height == b.Height;
    public static bool operator !=(Rect a, Rect b) => !(a == b);
    public static bool operator ==(Rect a, Rect? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Rect a, Rect? b) => !(a == b);
    public static bool operator ==(Rect a, object? b) => b == null ? a.empty_ : b is Rect other && a == other;
    public static bool operator !=(Rect a, object? b) => !(a == b);

    /// <summary>
    /// Stricter than == for empty values: their numbers must match as well.
    /// </summary>
    public override readonly bool Equals(object? obj) =>
        obj is Rect b && X.Equals(b.X) && Y.Equals(b.Y) && Width.Equals(b.Width) && Height.Equals(b.Height) && empty_ == b.empty_;
    /// <summary>
    /// HashCode.Combine is seeded anew for each process, so the result must not be stored or sent.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Width, Height);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} Width:{Width} Height:{Height} )";

    public readonly void Serialize(OutputStream stream)
    {
        // Four ints are the whole record. The flag isn't among them, so an empty value is refused
        // here.
        if (empty_) throw new NullReferenceException("An empty Rect can't be written.");
        StreamUtil.WriteInt(stream, X);
        StreamUtil.WriteInt(stream, Y);
        StreamUtil.WriteInt(stream, Width);
        StreamUtil.WriteInt(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        // Reads in the order of Serialize and leaves the flag alone, so a value that was empty
        // stays empty.
        X = StreamUtil.ReadInt(stream);
        Y = StreamUtil.ReadInt(stream);
        Width = StreamUtil.ReadInt(stream);
        Height = StreamUtil.ReadInt(stream);
    }

    /// <summary>
    /// Moves the rectangle, as Width stays: with X 10 and Width 5, setting Left to 12 takes Right
    /// from 15 to 17. To set both edges, set Left first.
    /// </summary>
    public int Left { readonly get => X; set => X = value; }
    public int Top { readonly get => Y; set => Y = value; }
    /// <summary>
    /// Stretches the rectangle and keeps X: with X 10, setting Right to 30 makes Width 20. A value
    /// left of X gives a negative Width, and Contains then finds nothing.
    /// </summary>
    public int Right { readonly get => X + Width; set => Width = value - X; }
    public int Bottom { readonly get => Y + Height; set => Height = value - Y; }
    /// <summary>
    /// Integer division drops the half: X 0 and Width 5 give 2.
    /// </summary>
    public readonly Point Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>The left and top edges belong to the rectangle, the right and bottom ones don't.</summary>
    public readonly bool Contains(int x, int y) => !empty_ && x >= X && x < X + Width && y >= Y && y < Y + Height;

    public static Rect operator *(Rect r, int n) => new(r.X * n, r.Y * n, r.Width * n, r.Height * n);
    public static Rect operator /(Rect r, int n) => new(Divide(r.X, n), Divide(r.Y, n), Divide(r.Width, n), Divide(r.Height, n));
    /// <summary>
    /// Dividing by 0 gives 0 instead of an exception. -1 has its own case because int.MinValue / -1
    /// throws in C#, whereas unchecked negation wraps round. Other quotients are cut toward zero:
    /// -7 / 2 is -3.
    /// </summary>
    private static int Divide(int a, int b) => b == 0 ? 0 : b == -1 ? -a : a / b;
    public static RectF operator *(Rect r, float f) => new(r.X * f, r.Y * f, r.Width * f, r.Height * f);
    public static RectF operator /(Rect r, float f) => new(r.X / f, r.Y / f, r.Width / f, r.Height / f);

    /// <summary>
    /// Beyond 16777216 a float can't hold every int, so large coordinates may be rounded.
    /// </summary>
    public static implicit operator RectF(Rect r) => new RectF(r.X, r.Y, r.Width, r.Height).WithEmpty(r.empty_);
    internal readonly Rect WithEmpty(bool empty) => this with { empty_ = empty };

    // Offered, but not used by this game.

    /// <summary>Changes the numbers; an empty value stays empty.</summary>
    public void Set(int x, int y, int width, int height)
    {
        X = x;
        Y = y;
        Width = width;
        Height = height;
    }
}
