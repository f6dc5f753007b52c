/*
 * Stores points and sizes as a fixed run of ints or floats, with no flag in front to tell whether
 * they are empty. WriteInts and WriteFloats replace each number of an empty value, so it takes as
 * many bytes as a full one. ReadInts and ReadFloats fill the caller's span and report whether it
 * holds a value; the caller then builds the value or returns Null.
 */
using lumet.tarn.type;

namespace lumet.tarn.util;

/// <summary>Geometric values. An empty one has a marker in place of every number.</summary>
public static partial class StreamUtil
{
    private const int INT_NULL = 123456789;
    /// <summary>
    /// As a float this is rounded to 123456792. Writer and reader use the same constant, so the
    /// comparison still matches.
    /// </summary>
    private const float FLOAT_NULL = 123456789;

    private static bool ReadInts(InputStream stream, Span<int> numbers)
    {
        for (int i = 0; i < numbers.Length; i++) numbers[i] = ReadInt(stream);
        // One number other than the marker is enough: (123456789, 0, 0) is a value, while three
        // markers are Null.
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

    // Offered, but not used by this game.

    public static PointF ReadPointF(InputStream stream)
    {
        Span<float> n = stackalloc float[3];
        return ReadFloats(stream, n) ? new PointF(n[0], n[1], n[2]) : PointF.Null;
    }

    public static void WritePointF(OutputStream os, PointF value) => WriteFloats(os, value.IsEmpty, value.X, value.Y, value.H);

    public static void WritePoint(OutputStream os, Point value) => WriteInts(os, value.IsEmpty, value.X, value.Y, value.H);

    public static Point ReadPoint(InputStream stream)
    {
        Span<int> n = stackalloc int[3];
        return ReadInts(stream, n) ? new Point(n[0], n[1], n[2]) : Point.Null;
    }

    public static void WriteSizeF(OutputStream os, SizeF value) => WriteFloats(os, value.IsEmpty, value.Width, value.Height);
}
