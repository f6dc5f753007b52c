using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.util;

/// <summary>Geometric values. An empty one has a marker in place of every number.</summary>
public static partial class StreamUtil
{
    private const int INT_NULL = 123456789;
    private const float FLOAT_NULL = 123456789;

    private static bool ReadInts(InputStream stream, Span<int> numbers)
    {
        for (int i = 0; i < numbers.Length; i++) numbers[i] = ReadInt(stream);
        return numbers.ContainsAnyExcept(INT_NULL);
    }

    private static bool ReadFloats(InputStream stream, Span<float> numbers)
    {
        for (int i = 0; i < numbers.Length; i++) numbers[i] = ReadFloat(stream);
        return numbers.ContainsAnyExcept(FLOAT_NULL);
    }

    private static void WriteInts(OutputStream os, bool empty, params ReadOnlySpan<int> numbers)
    {
        foreach (int number in numbers) WriteInt(os, empty ? INT_NULL : number);
    }

    private static void WriteFloats(OutputStream os, bool empty, params ReadOnlySpan<float> numbers)
    {
        foreach (float number in numbers) WriteFloat(os, empty ? FLOAT_NULL : number);
    }

    public static void WriteVector3D(OutputStream os, Vector3D value) => value.Serialize(os);
    public static Vector3D ReadVector3D(InputStream stream) => new(ReadFloat(stream), ReadFloat(stream), ReadFloat(stream));
    public static Vector3D ReadVector3D_iOS_OLD(InputStream stream) =>
        new(ReadFloat_iOS_OLD(stream), ReadFloat_iOS_OLD(stream), ReadFloat_iOS_OLD(stream));

    public static void WritePoint(OutputStream os, Point value) => WriteInts(os, value.IsEmpty, value.X, value.Y, value.H);

    public static Point ReadPoint(InputStream stream)
    {
        Span<int> n = stackalloc int[3];
        return ReadInts(stream, n) ? new Point(n[0], n[1], n[2]) : Point.Null;
    }

    public static void WritePointF(OutputStream os, PointF value) => WriteFloats(os, value.IsEmpty, value.X, value.Y, value.H);

    public static PointF ReadPointF(InputStream stream)
    {
        Span<float> n = stackalloc float[3];
        return ReadFloats(stream, n) ? new PointF(n[0], n[1], n[2]) : PointF.Null;
    }

    public static void WriteLocation(OutputStream os, Location value) => WriteInts(os, value.IsEmpty, value.Xi, value.Yi, value.Hi);

    public static Location ReadLocation(InputStream stream)
    {
        Span<int> n = stackalloc int[3];
        return ReadInts(stream, n) ? new Location(n[0], n[1], n[2]) : Location.Null;
    }

    public static void WriteSize(OutputStream os, Size value) => WriteInts(os, value.IsEmpty, value.Width, value.Height);

    public static Size ReadSize(InputStream stream)
    {
        Span<int> n = stackalloc int[2];
        return ReadInts(stream, n) ? new Size(n[0], n[1]) : Size.Null;
    }

    public static void WriteSizeF(OutputStream os, SizeF value) => WriteFloats(os, value.IsEmpty, value.Width, value.Height);

    public static SizeF ReadSizeF(InputStream stream)
    {
        Span<float> n = stackalloc float[2];
        return ReadFloats(stream, n) ? new SizeF(n[0], n[1]) : SizeF.Null;
    }

    public static void WriteRect(OutputStream os, Rect value) => WriteInts(os, value.IsEmpty, value.X, value.Y, value.Width, value.Height);

    public static Rect ReadRect(InputStream stream)
    {
        Span<int> n = stackalloc int[4];
        return ReadInts(stream, n) ? new Rect(n[0], n[1], n[2], n[3]) : Rect.Null;
    }

    public static void WriteRectF(OutputStream os, RectF value) => WriteFloats(os, value.IsEmpty, value.X, value.Y, value.Width, value.Height);

    public static RectF ReadRectF(InputStream stream)
    {
        Span<float> n = stackalloc float[4];
        return ReadFloats(stream, n) ? new RectF(n[0], n[1], n[2], n[3]) : RectF.Null;
    }

    public static void WriteCircle(OutputStream os, Circle value) => WriteInts(os, value.IsEmpty, value.X, value.Y, value.H, value.Radius);

    public static Circle ReadCircle(InputStream stream)
    {
        Span<int> n = stackalloc int[4];
        return ReadInts(stream, n) ? new Circle(n[0], n[1], n[2], n[3]) : Circle.Null;
    }

    public static void WriteCircleF(OutputStream os, CircleF value) => WriteFloats(os, value.IsEmpty, value.X, value.Y, value.H, value.Radius);

    public static CircleF ReadCircleF(InputStream stream)
    {
        Span<float> n = stackalloc float[4];
        return ReadFloats(stream, n) ? new CircleF(n[0], n[1], n[2], n[3]) : CircleF.Null;
    }

    public static void WriteCylinder(OutputStream os, Cylinder value) => WriteInts(os, value.IsEmpty, value.X, value.Y, value.H, value.Radius, value.Height);

    public static Cylinder ReadCylinder(InputStream stream)
    {
        Span<int> n = stackalloc int[5];
        return ReadInts(stream, n) ? new Cylinder(n[0], n[1], n[2], n[3], n[4]) : Cylinder.Null;
    }

    public static void WriteCylinderF(OutputStream os, CylinderF value) => WriteFloats(os, value.IsEmpty, value.X, value.Y, value.H, value.Radius, value.Height);

    public static CylinderF ReadCylinderF(InputStream stream)
    {
        Span<float> n = stackalloc float[5];
        return ReadFloats(stream, n) ? new CylinderF(n[0], n[1], n[2], n[3], n[4]) : CylinderF.Null;
    }
}
