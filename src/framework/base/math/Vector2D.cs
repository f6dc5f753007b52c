namespace lumet.tarn.math;

/// <summary>A pair of coordinates, shared by reference. Only pairs of int can be saved; others write nothing.</summary>
public class Vector2D<T> : ISerializable
{
    public T x, y;

    public Vector2D() => x = y = default!;

    public Vector2D(Vector2D<T> v) : this(v.x, v.y)
    {
    }

    public Vector2D(T x, T y)
    {
        this.x = x;
        this.y = y;
    }

    public void Serialize(OutputStream stream)
    {
        if (this is not Vector2D<int> cell) return;
        StreamUtil.WriteInt(stream, cell.x);
        StreamUtil.WriteInt(stream, cell.y);
    }

    public void Deserialize(InputStream stream)
    {
        if (this is not Vector2D<int> cell) return;
        cell.x = StreamUtil.ReadInt(stream);
        cell.y = StreamUtil.ReadInt(stream);
    }
}
