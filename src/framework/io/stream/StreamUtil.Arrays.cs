/*
 * Stores an array as a count followed by its elements, with no type or width in the data, so the
 * reader has to name the same element type and count width as the writer. WriteArray passes each
 * element to WriteValue, and ReadArray gets each from ReadValue; both choose the format by the
 * declared element type and call themselves for nested arrays. A type added to one of the two
 * value methods needs its counterpart in the other.
 */
using lumet.tarn.type;

namespace lumet.tarn.util;

/// <summary>Arrays, and values whose type is known only at run time.</summary>
public static partial class StreamUtil
{
    /// <summary>Writes the length in 1, 2, 4 or 8 bytes and then the elements.</summary>
    public static void WriteArray(OutputStream os, Array? array, int arrayLengthBytes)
    {
        // A null array is only this marker, which keeps it distinct from an empty one, whose count
        // is 0.
        WriteCount(os, array?.Length ?? Absent, arrayLengthBytes);
        if (array == null) return;
        var type = array.GetType().GetElementType()!;
        // Gives the same bytes as the general loop below, but without boxing every number.
        if (array is int[] ints)
        {
            foreach (int value in ints) WriteInt(os, value);
            return;
        }
        // An unsupported element type shows only at the first element, when the count is already
        // in the stream; an empty array of such a type passes.
        foreach (object? element in array)
            if (type.IsArray) WriteArray(os, (Array?)element, arrayLengthBytes);
            else if (!WriteValue(os, element, type))
                throw new ArgumentException("StreamUtil.WriteArray : unsupported by " + type.FullName);
    }

    private static void WriteCount(OutputStream os, int count, int width)
    {
        // The limit itself is refused as well: with a width of 1, 126 elements are the most, and
        // 127 throws.
        int limit = width switch { 1 => sbyte.MaxValue, 2 => short.MaxValue, _ => int.MaxValue };
        if (count >= limit && width != 8) throw new ArgumentException($"StreamUtil.WriteArray : out of range {count} >= {limit}");
        switch (width)
        {
            case 1: WriteByte(os, count); break;
            case 2: WriteShort(os, count); break;
            case 8: WriteLong(os, (long)count); break;
            default: WriteInt(os, count); break;
        }
    }

    private static long ReadCount(InputStream stream, int width) => width switch
    {
        1 => ReadByte(stream),
        2 => ReadShort(stream),
        8 => ReadLong(stream),
        _ => ReadInt(stream),
    };

    /// <summary>
    /// T is the array type itself, such as int[], not its element type. Null means either a stored
    /// null or the end of the data.
    /// </summary>
    public static T? ReadArray<T>(InputStream stream, int arrayLengthBytes) where T : class =>
        (T?)(object?)ReadArray(stream, null, typeof(T), arrayLengthBytes);

    /// <summary>
    /// Callers must use the result rather than the array they passed, as a stored null comes back
    /// as null.
    /// </summary>
    public static Array? ReadArray(InputStream stream, Array array, int arrayLengthBytes) => ReadArray(stream, array, array.GetType(), arrayLengthBytes);

    /// <summary>
    /// With an array given, the elements go into it: what an older, shorter record lacks keeps its value. At the end of the data
    /// the array comes back untouched.
    /// </summary>
    public static Array? ReadArray(InputStream stream, Array? dst, Type type, int arrayLengthBytes)
    {
        if (stream.Available() <= 0) return dst;
        long count = ReadCount(stream, arrayLengthBytes);
        // Tested before the sign, so that the marker of a null array isn't reported as damage.
        if (count == Absent) return null;
        if (count < 0) throw new IOException($"An array of {count} elements can't be read.");
        // Every element takes at least a byte: a count larger than what's left of the data is damaged.
        stream.Require(count);
        var elementType = type.GetElementType()!;
        // Elements go into a new array first, so dst keeps its old values if reading one of them
        // throws.
        var array = Array.CreateInstance(elementType, (int)count);
        for (int i = 0; i < array.Length; i++)
            array.SetValue(elementType.IsArray ? ReadArray(stream, null, elementType, 4) : ReadValue(stream, elementType), i);
        if (dst == null) return array;
        // All stored elements have been read, so the stream stands behind the array even if dst is
        // shorter. With 3 stored and room for 5, the last two keep their values; with 7 stored,
        // the last two are dropped.
        Array.Copy(array, dst, Math.Min(array.Length, dst.Length));
        return dst;
    }

    private static bool WriteValue(OutputStream os, object? value, Type type)
    {
        // Tested by type, as a boxed enum doesn't match the int case below. Enums of any
        // underlying size are stored as an int; a value outside its range throws.
        if (type.IsEnum) WriteInt(os, Convert.ToInt32(value));
        else if (type == typeof(string)) WriteString(os, (string?)value);
        else if (type == typeof(FixedFloat)) WriteFixedFloat(os, (FixedFloat)value!);
        else if (typeof(ISerializable).IsAssignableFrom(type)) WriteObject(os, (ISerializable?)value);
        else
            switch (value)
            {
                case bool v: WriteBoolean(os, v); break;
                case byte v: WriteByte(os, v); break;
                case sbyte v: WriteByte(os, v); break;
                case short v: WriteShort(os, v); break;
                case ushort v: WriteShort(os, v); break;
                case int v: WriteInt(os, v); break;
                case uint v: WriteInt(os, v); break;
                case long v: WriteLong(os, v); break;
                case ulong v: WriteLong(os, v); break;
                case float v: WriteFloat(os, v); break;
                case double v: WriteDouble(os, v); break;
                // Tells WriteArray to throw, as only it names the array's element type in the
                // message.
                default: return false;
            }
        return true;
    }

    private static object? ReadValue(InputStream stream, Type type)
    {
        // These tests follow the order in WriteValue: a type that meets two of them must take the
        // same branch in both.
        if (type.IsEnum) return Enum.ToObject(type, ReadInt(stream));
        if (type == typeof(string)) return ReadString(stream);
        if (type == typeof(FixedFloat)) return ReadFixedFloat(stream);
        if (typeof(ISerializable).IsAssignableFrom(type))
        {
            // The flag tells whether an object follows; false stands for null.
            if (!ReadBoolean(stream)) return null;
            // The constructor without arguments may be private, but without one a class can't be
            // created here.
            var obj = (ISerializable)Activator.CreateInstance(type, nonPublic: true)!;
            obj.Deserialize(stream);
            return obj;
        }
        // Each result is boxed in its own type, since SetValue in ReadArray widens numbers but
        // refuses to narrow them.
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => ReadBoolean(stream),
            TypeCode.Byte => ReadUnsignedByte(stream),
            TypeCode.SByte => ReadByte(stream),
            TypeCode.Int16 => ReadShort(stream),
            TypeCode.UInt16 => ReadUnsignedShort(stream),
            TypeCode.Int32 => ReadInt(stream),
            TypeCode.UInt32 => ReadUnsignedInt(stream),
            TypeCode.Int64 => ReadLong(stream),
            TypeCode.UInt64 => ReadUnsignedLong(stream),
            TypeCode.Single => ReadFloat(stream),
            TypeCode.Double => ReadDouble(stream),
            _ => throw new ArgumentException("StreamUtil.ReadArray : unsupported by " + type.FullName),
        };
    }
}
