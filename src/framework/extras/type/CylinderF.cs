namespace lumet.tarn.type;

/// <summary>A circle with a vertical extent.</summary>
public struct CylinderF : ISerializable
{
    public static readonly CylinderF Null = new() { empty_ = true };

    public CircleF Circle;
    public float Height;
    private bool empty_;

    public CylinderF(float x, float y, float h, float radius, float height) : this(new CircleF(x, y, h, radius), height)
    {
    }

    public CylinderF(CircleF circle, float height)
    {
        Circle = circle;
        Height = height;
        empty_ = false;
    }

    public float X { readonly get => Circle.X; set => Circle.X = value; }
    public float Y { readonly get => Circle.Y; set => Circle.Y = value; }
    public float H { readonly get => Circle.H; set => Circle.H = value; }
    public float Radius { readonly get => Circle.Radius; set => Circle.Radius = value; }

    /// <summary>No shape at all. Whether its circle is marked as empty makes no difference.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(CylinderF a) => !a.empty_;
    public static bool operator false(CylinderF a) => a.empty_;
    public static bool operator !(CylinderF a) => a.empty_;

    public static bool operator ==(CylinderF a, CylinderF b) =>
        a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.X == b.X && a.Y == b.Y && a.H == b.H && a.Radius == b.Radius && a.Height == b.Height;
    public static bool operator !=(CylinderF a, CylinderF b) => !(a == b);
    public static bool operator ==(CylinderF a, CylinderF? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(CylinderF a, CylinderF? b) => !(a == b);
    public static bool operator ==(CylinderF a, object? b) => b == null ? a.empty_ : b is CylinderF other && a == other;
    public static bool operator !=(CylinderF a, object? b) => !(a == b);

    public override readonly bool Equals(object? obj) => obj is CylinderF b && Circle.Equals(b.Circle) && Height.Equals(b.Height) && empty_ == b.empty_;
    public override readonly int GetHashCode() => HashCode.Combine(Circle, Height);
    public override readonly string ToString() => empty_ ? "null" : $"( X:{X} Y:{Y} H:{H} Height:{Height} Radius:{Radius} )";

    public static implicit operator CylinderF(Cylinder c) => new(c.X, c.Y, c.H, c.Radius, c.Height) { empty_ = c.IsEmpty };

    public readonly void Serialize(OutputStream stream)
    {
        if (empty_) throw new NullReferenceException("An empty CylinderF can't be written.");
        StreamUtil.WriteFloat(stream, X);
        StreamUtil.WriteFloat(stream, Y);
        StreamUtil.WriteFloat(stream, H);
        StreamUtil.WriteFloat(stream, Radius);
        StreamUtil.WriteFloat(stream, Height);
    }

    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadFloat(stream);
        Y = StreamUtil.ReadFloat(stream);
        H = StreamUtil.ReadFloat(stream);
        Radius = StreamUtil.ReadFloat(stream);
        Height = StreamUtil.ReadFloat(stream);
    }

    public void Set(float x, float y, float h, float radius, float height) => Set(new CircleF(x, y, h, radius), height);

    public void Set(CircleF circle, float height)
    {
        Circle = circle;
        Height = height;
    }
}
