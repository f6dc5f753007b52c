namespace lumet.tarn.type;

/// <summary>A centre with a height, and a radius.</summary>
public struct Circle : ISerializable
{
    public static readonly Circle Null = new() { empty_ = true };

    public Point Position;
    public int Radius;
    private bool empty_;

    public Circle(int x, int y, int h, int radius) : this(new Point(x, y, h), radius)
    {
    }

    public Circle(Point position, int radius)
    {
        Position = position;
        Radius = radius;
        empty_ = false;
    }

    public int X { readonly get => Position.X; set => Position.X = value; }
    public int Y { readonly get => Position.Y; set => Position.Y = value; }
    public int H { readonly get => Position.H; set => Position.H = value; }

    /// <summary>Whether this stands for no circle at all. It makes no difference whether <see cref="Position"/> is marked as empty.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Circle a) => !a.empty_;
    public static bool operator false(Circle a) => a.empty_;
    public static bool operator !(Circle a) => a.empty_;

    public static bool operator ==(Circle a, Circle b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H && a.Radius == b.Radius;
    public static bool operator !=(Circle a, Circle b) => !(a == b);
    public static bool operator ==(Circle a, Circle? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Circle a, Circle? b) => !(a == b);
    public static bool operator ==(Circle a, object? b) => b == null ? a.empty_ : b is Circle other && a == other;
    public static bool operator !=(Circle a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) => obj is Circle b && Position.Equals(b.Position) && Radius.Equals(b.Radius) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Position, Radius);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} Radius:{Radius} )";

    public static explicit operator Circle(CircleF c) => new((int)c.X, (int)c.Y, (int)c.H, (int)c.Radius) { empty_ = c.IsEmpty };

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty Circle can't be written.");
        StreamUtil.WriteInt(stream, X);
        StreamUtil.WriteInt(stream, Y);
        StreamUtil.WriteInt(stream, H);
        StreamUtil.WriteInt(stream, Radius);
    }

    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadInt(stream);
        Y = StreamUtil.ReadInt(stream);
        H = StreamUtil.ReadInt(stream);
        Radius = StreamUtil.ReadInt(stream);
    }

    public void Set(int x, int y, int h, int radius) => Set(new Point(x, y, h), radius);

    public void Set(Point position, int radius)
    {
        Position = position;
        Radius = radius;
    }
}
