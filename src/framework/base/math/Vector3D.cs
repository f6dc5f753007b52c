namespace lumet.tarn.m3d4.util3d;

/// <summary>A vector that is shared and changed in place. x and z span the ground, y is the height.</summary>
public class Vector3D : ISerializable
{
    public float x_, y_, z_;

    public Vector3D()
    {
    }

    public Vector3D(float x, float y, float z) => Set(x, y, z);
    public Vector3D(Vector3D v) => Set(v);

    public void Set(float x, float y, float z)
    {
        x_ = x;
        y_ = y;
        z_ = z;
    }

    public void Set(Vector3D v) => Set(v.x_, v.y_, v.z_);

    /// <summary>This vector becomes u × v. It may itself be u or v.</summary>
    public void Cross(Vector3D u, Vector3D v) =>
        Set(u.y_ * v.z_ - u.z_ * v.y_, u.z_ * v.x_ - u.x_ * v.z_, u.x_ * v.y_ - u.y_ * v.x_);

    public float Dot(Vector3D v) => Dot(this, v);
    public static float Dot(Vector3D v1, Vector3D v2) => v1.x_ * v2.x_ + v1.y_ * v2.y_ + v1.z_ * v2.z_;

    /// <summary>Fails for a vector without a length.</summary>
    public void Normalize()
    {
        if (x_ == 0 && y_ == 0 && z_ == 0) throw new ArithmeticException();
        float length = FastMath.Sqrt(Dot(this));
        if (length != 0) Set(x_ / length, y_ / length, z_ / length);
    }

    public static Vector3D operator +(Vector3D a, Vector3D b) => new(a.x_ + b.x_, a.y_ + b.y_, a.z_ + b.z_);
    public static Vector3D operator -(Vector3D a, Vector3D b) => new(a.x_ - b.x_, a.y_ - b.y_, a.z_ - b.z_);
    public static Vector3D operator *(Vector3D a, float f) => new(a.x_ * f, a.y_ * f, a.z_ * f);
    public static Vector3D operator /(Vector3D a, float f) => new(a.x_ / f, a.y_ / f, a.z_ / f);

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteFloat(stream, x_);
        StreamUtil.WriteFloat(stream, y_);
        StreamUtil.WriteFloat(stream, z_);
    }

    public void Deserialize(InputStream stream)
    {
        x_ = StreamUtil.ReadFloat(stream);
        y_ = StreamUtil.ReadFloat(stream);
        z_ = StreamUtil.ReadFloat(stream);
    }

    // Offered, but not used by this game.

    public void SetX(float x) => x_ = x;
    public void SetY(float y) => y_ = y;
    public void SetZ(float z) => z_ = z;
    public float GetX() => x_;
    public float GetY() => y_;
    public float GetZ() => z_;

    public void Add(float x, float y, float z) => Set(x_ + x, y_ + y, z_ + z);
    public void Add(Vector3D v) => Add(v.x_, v.y_, v.z_);

    public void Cross(Vector3D v) => Cross(this, v);
}
