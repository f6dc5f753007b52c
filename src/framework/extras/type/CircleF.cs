namespace lumet.tarn.type;

/// <summary>A centre with a height, and a radius.</summary>
public struct CircleF : ISerializable
{
    public static readonly CircleF Null = new() { empty_ = true };

    public PointF Position;
    public float Radius;
    private bool empty_;

    public CircleF(float x, float y, float h, float radius) : this(new PointF(x, y, h), radius)
    {
    }

    public CircleF(PointF position, float radius)
    {
        Position = position;
        Radius = radius;
        empty_ = false;
    }

    public float X { readonly get => Position.X; set => Position.X = value; }
    public float Y { readonly get => Position.Y; set => Position.Y = value; }
    public float H { readonly get => Position.H; set => Position.H = value; }

    /// <summary>Whether this stands for "no circle". An empty position alone doesn't make a circle empty.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(CircleF a) => !a.empty_;
    public static bool operator false(CircleF a) => a.empty_;
    public static bool operator !(CircleF a) => a.empty_;

    public static bool operator ==(CircleF a, CircleF b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H && a.Radius == b.Radius;
    public static bool operator !=(CircleF a, CircleF b) => !(a == b);
    public static bool operator ==(CircleF a, CircleF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(CircleF a, CircleF? b) => !(a == b);
    public static bool operator ==(CircleF a, object? b) => b == null ? a.empty_ : b is CircleF other && a == other;
    public static bool operator !=(CircleF a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) => obj is CircleF b && Position.Equals(b.Position) && Radius.Equals(b.Radius) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Position, Radius);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} Radius:{Radius} )";

    public static implicit operator CircleF(Circle c) => new(c.X, c.Y, c.H, c.Radius) { empty_ = c.IsEmpty };

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty CircleF can't be written.");
        StreamUtil.WriteFloat(stream, X);
        StreamUtil.WriteFloat(stream, Y);
        StreamUtil.WriteFloat(stream, H);
        StreamUtil.WriteFloat(stream, Radius);
    }

    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadFloat(stream);
        Y = StreamUtil.ReadFloat(stream);
        H = StreamUtil.ReadFloat(stream);
        Radius = StreamUtil.ReadFloat(stream);
    }

    public void Set(float x, float y, float h, float radius) => Set(new PointF(x, y, h), radius);

    public void Set(PointF position, float radius)
    {
        Position = position;
        Radius = radius;
    }
}
