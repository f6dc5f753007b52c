/*
 * Extends the format with arrays and objects chosen by Type, further geometric values,
 * little-endian numbers, enumerators and ids. Readers that go through ReadInts or ReadFloats ask
 * for as many numbers as the matching writer puts out, in the same order. Work that has to wait
 * for the end of a read collects in a static list. PushFinalDeserialize starts a fresh list for a
 * nested read, and PopFinalDeserialize runs that one and brings the outer one back.
 */
using System.Buffers.Binary;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.util;

// Offered, but not used by this game.
public static partial class StreamUtil
{
    public static Array? ReadArray(InputStream stream, Type type, int arrayLengthBytes) => ReadArray(stream, null, type, arrayLengthBytes);

    /// <summary>False, with nothing written, when the type has no encoding.</summary>
    public static bool WriteObject(OutputStream os, object? obj, Type type)
    {
        if (!type.IsArray) return WriteValue(os, obj, type);
        // The flag keeps a null array, which is this one byte, apart from an empty one. The 4 has
        // to agree with the one that ReadObject passes to ReadArray.
        WriteBoolean(os, obj != null);
        if (obj != null) WriteArray(os, (Array)obj, 4);
        return true;
    }

    public static object? ReadObject(InputStream stream, Type type)
    {
        // Other types go to ReadValue with no flag read here, just as WriteObject hands them to
        // WriteValue with none written.
        if (!type.IsArray) return ReadValue(stream, type);
        return ReadBoolean(stream) ? ReadArray(stream, null, type, 4) : null;
    }

    public static void WriteVector3D(OutputStream os, Vector3D value) => value.Serialize(os);
    /// <summary>
    /// C# evaluates arguments from left to right, so the three floats are taken in stream order.
    /// </summary>
    public static Vector3D ReadVector3D(InputStream stream) => new(ReadFloat(stream), ReadFloat(stream), ReadFloat(stream));

    /// <summary>
    /// Each part is an int divided by 10000, so 12345 becomes 1.2345.
    /// </summary>
    public static Vector3D ReadVector3D_iOS_OLD(InputStream stream) =>
        new(ReadFloat_iOS_OLD(stream), ReadFloat_iOS_OLD(stream), ReadFloat_iOS_OLD(stream));

    public static void WriteLocation(OutputStream os, Location value) => WriteInts(os, value.IsEmpty, value.Xi, value.Yi, value.Hi);

    public static Location ReadLocation(InputStream stream)
    {
        Span<int> n = stackalloc int[3];
        // An empty location uses up its 12 bytes too, so whatever follows in the stream stays in
        // step.
        return ReadInts(stream, n) ? new Location(n[0], n[1], n[2]) : Location.Null;
    }

    public static void WriteSize(OutputStream os, Size value) => WriteInts(os, value.IsEmpty, value.Width, value.Height);

    public static Size ReadSize(InputStream stream)
    {
        Span<int> n = stackalloc int[2];
        return ReadInts(stream, n) ? new Size(n[0], n[1]) : Size.Null;
    }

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
        // The length of the span decides how much is read: five ints, 20 bytes. A number added
        // here must be added to WriteCylinder at the same place, or all later reads shift.
        Span<int> n = stackalloc int[5];
        return ReadInts(stream, n) ? new Cylinder(n[0], n[1], n[2], n[3], n[4]) : Cylinder.Null;
    }

    public static void WriteCylinderF(OutputStream os, CylinderF value) =>
        WriteFloats(os, value.IsEmpty, value.X, value.Y, value.H, value.Radius, value.Height);

    public static CylinderF ReadCylinderF(InputStream stream)
    {
        Span<float> n = stackalloc float[5];
        return ReadFloats(stream, n) ? new CylinderF(n[0], n[1], n[2], n[3], n[4]) : CylinderF.Null;
    }

    public static void AddFinalDeserialize(FinalDeserialize callback) => finalDeserializer_.Add(callback);

    /// <summary>Runs the work that has waited until all was read, including what is added meanwhile.</summary>
    public static void ExecuteFinalDeserialize()
    {
        // Count is looked up again in each round because a callback may add others; a foreach
        // would throw once the list had changed.
        for (int i = 0; i < finalDeserializer_.Count; i++) finalDeserializer_[i]();
        finalDeserializer_.Clear();
    }

    /// <summary>
    /// Drops the waiting work without running it.
    /// </summary>
    public static void ClearFinalDeserialize() => finalDeserializer_.Clear();

    public static void PushFinalDeserialize()
    {
        // The outer list is set aside as it is. Callbacks added from here on belong to the nested
        // read and can't run the outer ones too early.
        finalDeserializeStack_.Push(finalDeserializer_);
        finalDeserializer_ = [];
    }

    public static void PopFinalDeserialize()
    {
        // Without a matching push nothing runs, and the current list stays as it is.
        if (finalDeserializeStack_.Count == 0) return;
        // Must come before the pop: it works on the current list, which is still the nested one.
        // The outer callbacks go on waiting.
        ExecuteFinalDeserialize();
        finalDeserializer_ = finalDeserializeStack_.Pop();
    }

    public static byte[]? Read(InputStream stream, byte[] buf, int size)
    {
        // For −1 the buffer isn't touched. Otherwise its first size bytes are replaced, the rest
        // keeps its old content, and the same array comes back. A size beyond the buffer makes
        // AsSpan throw.
        if (size == Absent) return null;
        ReadExactly(stream, buf.AsSpan(0, size));
        return buf;
    }

    /// <summary>
    /// Lowest byte first, unlike the rest of the format: the bytes 01 00 give 1 here and 256 in
    /// ReadShort.
    /// </summary>
    public static short ReadShortLE(InputStream stream) => BinaryPrimitives.ReadInt16LittleEndian(ReadExactly(stream, stackalloc byte[2]));
    public static int ReadIntLE(InputStream stream) => BinaryPrimitives.ReadInt32LittleEndian(ReadExactly(stream, stackalloc byte[4]));
    public static long ReadLongLE(InputStream stream) => BinaryPrimitives.ReadInt64LittleEndian(ReadExactly(stream, stackalloc byte[8]));

    /// <summary>The older form with four decimals.</summary>
    public static float ReadFloat_iOS_OLD(InputStream stream) => ReadInt(stream) / 10000f;

    /// <summary>
    /// Takes the name that WriteEnum puts out. Enum.Parse is case-sensitive here and throws on an
    /// unknown name, so renaming an enumerator makes older data unreadable.
    /// </summary>
    public static T ReadEnum<T>(InputStream stream) where T : struct, Enum =>
        Enum.Parse<T>(ReadString(stream) ?? throw new ArgumentException("The name is missing."));

    /// <summary>For values that the application knows by number.</summary>
    public static void WriteId<T>(OutputStream os, T? value) => WriteInt(os, value == null ? Absent : CommonControl.Current.ToId(value));

    public static T? ReadId<T>(InputStream stream)
    {
        int id = ReadInt(stream);
        // −1 is taken for null, so no real value may have it as its id. For a value type, default
        // is its zero value and not null.
        return id == Absent ? default : CommonControl.Current.FromId<T>(id);
    }
}
