/*
 * Does vector arithmetic by value: the operators return new vectors and leave their operands
 * alone.
 */
namespace lumet.tarn.math;

/// <summary>A point or velocity in the world.</summary>
public struct Vector3(float x, float y, float z) : ISerializable
{
    public static readonly Vector3 zero = new(0, 0, 0);
    public static readonly Vector3 right = new(1, 0, 0);
    public static readonly Vector3 up = new(0, 1, 0);
    public static readonly Vector3 forward = new(0, 0, 1);

    public float x = x, y = y, z = z;

    public readonly float magnitude => MathF.Sqrt(x * x + y * y + z * z);
    /// <summary>
    /// The zero check keeps 0 / 0 from giving NaN. (3, 0, 4) has magnitude 5 and gives (0.6, 0,
    /// 0.8).
    /// </summary>
    public readonly Vector3 normalized => magnitude is var m && m == 0 ? zero : new Vector3(x / m, y / m, z / m);

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator *(Vector3 a, float d) => new(a.x * d, a.y * d, a.z * d);
    public static float Distance(Vector3 a, Vector3 b) => (a - b).magnitude;

    public readonly void Serialize(OutputStream stream)
    {
        StreamUtil.WriteFloat(stream, x);
        StreamUtil.WriteFloat(stream, y);
        StreamUtil.WriteFloat(stream, z);
    }

    /// <summary>
    /// Reads in the order in which Serialize writes. It changes this struct itself, so a call on a
    /// copy, such as one boxed as ISerializable, leaves the source as it was.
    /// </summary>
    public void Deserialize(InputStream stream)
    {
        x = StreamUtil.ReadFloat(stream);
        y = StreamUtil.ReadFloat(stream);
        z = StreamUtil.ReadFloat(stream);
    }
}
