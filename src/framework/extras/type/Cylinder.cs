namespace lumet.tarn.type;

/// <summary>A circle with a vertical extent.</summary>
public struct Cylinder : ISerializable
{
    public static readonly Cylinder Null = new() { empty_ = true };

    public Circle Circle;
    public int Height;
    private bool empty_;

    public Cylinder(int x, int y, int h, int radius, int height) : this(new Circle(x, y, h, radius), height)
    {
    }

    public Cylinder(Circle circle, int height)
    {
        Circle = circle;
        Height = height;
        empty_ = false;
    }

    public int X { readonly get => Circle.X; set => Circle.X = value; }
    public int Y { readonly get => Circle.Y; set => Circle.Y = value; }
    public int H { readonly get => Circle.H; set => Circle.H = value; }
    public int Radius { readonly get => Circle.Radius; set => Circle.Radius = value; }

    /// <summary>Whether the cylinder itself is marked as no shape at all. Such a mark on its circle makes no difference.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Cylinder a) => !a.empty_;
    public static bool operator false(Cylinder a) => a.empty_;
    public static bool operator !(Cylinder a) => a.empty_;

    public static bool operator ==(Cylinder a, Cylinder b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H && a.Radius == b.Radius && a.Height == b.Height;
    public static bool operator !=(Cylinder a, Cylinder b) => !(a == b);
    public static bool operator ==(Cylinder a, Cylinder? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Cylinder a, Cylinder? b) => !(a == b);
    public static bool operator ==(Cylinder a, object? b) => b == null ? a.empty_ : b is Cylinder other && a == other;
    public static bool operator !=(Cylinder a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) => obj is Cylinder b && Circle.Equals(b.Circle) && Height.Equals(b.Height) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Circle, Height);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} Height:{Height} Radius:{Radius} )";

    public static explicit operator Cylinder(CylinderF c) => new((int)c.X, (int)c.Y, (int)c.H, (int)c.Radius, (int)c.Height) { empty_ = c.IsEmpty };

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty Cylinder can't be written.");
        StreamUtil.WriteInt(stream, X);
        StreamUtil.WriteInt(stream, Y);
        StreamUtil.WriteInt(stream, H);
        StreamUtil.WriteInt(stream, Radius);
        StreamUtil.WriteInt(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadInt(stream);
        Y = StreamUtil.ReadInt(stream);
        H = StreamUtil.ReadInt(stream);
        Radius = StreamUtil.ReadInt(stream);
        Height = StreamUtil.ReadInt(stream);
    }

    public void Set(int x, int y, int h, int radius, int height) => Set(new Circle(x, y, h, radius), height);

    public void Set(Circle circle, int height)
    {
        Circle = circle;
        Height = height;
    }
}
