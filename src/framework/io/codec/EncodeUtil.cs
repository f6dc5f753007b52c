/*
 * Turns integers and floating-point numbers into bytes and back. The signed 16, 32 and 64-bit
 * methods do the work; the unsigned and floating-point ones reinterpret the bits and pass them on.
 * Overloads with a buffer write from index 0, leave the bytes behind the number alone and return
 * that same array; the others allocate one of exact size. Reading also starts at index 0 and
 * ignores what follows, and an array that is too short raises ArgumentOutOfRangeException.
 */
using System.Buffers.Binary;

namespace lumet.tarn.util;

/// <summary>Numbers as bytes in either order; endian true puts the most significant byte first.</summary>
public static class EncodeUtil
{
    /// <summary>
    /// The value 1 lands in buffer[7] when endian is true and in buffer[0] when it is false.
    /// </summary>
    public static byte[] LongToByteAry(long value, byte[] buffer, bool endian)
    {
        if (endian) BinaryPrimitives.WriteInt64BigEndian(buffer, value);
        else BinaryPrimitives.WriteInt64LittleEndian(buffer, value);
        return buffer;
    }

    /// <summary>
    /// 0x01020304 becomes 01 02 03 04 with endian true, 04 03 02 01 with false.
    /// </summary>
    public static byte[] IntToByteAry(int value, bool endian) => IntToByteAry(value, new byte[4], endian);

    public static byte[] IntToByteAry(int value, byte[] buffer, bool endian)
    {
        if (endian) BinaryPrimitives.WriteInt32BigEndian(buffer, value);
        else BinaryPrimitives.WriteInt32LittleEndian(buffer, value);
        return buffer;
    }

    /// <summary>
    /// The order must match the one used for writing: a 1 written with true and read with false
    /// comes back as 72057594037927936.
    /// </summary>
    public static long ByteAryToLong(byte[] data, bool endian) =>
        endian ? BinaryPrimitives.ReadInt64BigEndian(data) : BinaryPrimitives.ReadInt64LittleEndian(data);

    // Offered, but not used by this game.

    public static byte[] LongToByteAry(ulong value, bool endian) => LongToByteAry((long)value, endian);
    /// <summary>
    /// The cast changes the type, not the bits: the largest ulong becomes -1 and is written as
    /// eight bytes of 0xFF.
    /// </summary>
    public static byte[] LongToByteAry(ulong value, byte[] buffer, bool endian) => LongToByteAry((long)value, buffer, endian);
    public static byte[] IntToByteAry(uint value, bool endian) => IntToByteAry((int)value, endian);
    public static byte[] IntToByteAry(uint value, byte[] buffer, bool endian) => IntToByteAry((int)value, buffer, endian);

    public static byte[] ShortToByteAry(short value, bool endian) => ShortToByteAry(value, new byte[2], endian);
    public static byte[] ShortToByteAry(ushort value, bool endian) => ShortToByteAry((short)value, endian);
    public static byte[] ShortToByteAry(ushort value, byte[] buffer, bool endian) => ShortToByteAry((short)value, buffer, endian);

    /// <summary>
    /// The other ShortToByteAry overloads end here, directly or through one another.
    /// </summary>
    public static byte[] ShortToByteAry(short value, byte[] buffer, bool endian)
    {
        if (endian) BinaryPrimitives.WriteInt16BigEndian(buffer, value);
        else BinaryPrimitives.WriteInt16LittleEndian(buffer, value);
        return buffer;
    }

    /// <summary>
    /// Stores the bit pattern, not a rounded number: 1.0 is 0x3FF0000000000000, so it starts with
    /// 3F F0 when endian is true.
    /// </summary>
    public static byte[] DoubleToByteAry(double value, bool endian) => LongToByteAry(BitConverter.DoubleToInt64Bits(value), endian);
    public static byte[] DoubleToByteAry(double value, byte[] buffer, bool endian) => LongToByteAry(BitConverter.DoubleToInt64Bits(value), buffer, endian);
    public static byte[] FloatToByteAry(float value, bool endian) => IntToByteAry(BitConverter.SingleToInt32Bits(value), endian);
    public static byte[] FloatToByteAry(float value, byte[] buffer, bool endian) => IntToByteAry(BitConverter.SingleToInt32Bits(value), buffer, endian);

    public static int ByteAryToInt(byte[] data, bool endian) =>
        endian ? BinaryPrimitives.ReadInt32BigEndian(data) : BinaryPrimitives.ReadInt32LittleEndian(data);

    /// <summary>
    /// The top bit is the sign: FF FE with endian true is -2 here and 65534 in ByteAryToUShort.
    /// </summary>
    public static short ByteAryToShort(byte[] data, bool endian) =>
        endian ? BinaryPrimitives.ReadInt16BigEndian(data) : BinaryPrimitives.ReadInt16LittleEndian(data);

    public static ulong ByteAryToULong(byte[] data, bool endian) => (ulong)ByteAryToLong(data, endian);
    public static uint ByteAryToUInt(byte[] data, bool endian) => (uint)ByteAryToInt(data, endian);
    public static ushort ByteAryToUShort(byte[] data, bool endian) => (ushort)ByteAryToShort(data, endian);
    public static double ByteAryToDouble(byte[] data, bool endian) => BitConverter.Int64BitsToDouble(ByteAryToLong(data, endian));
    public static float ByteAryToFloat(byte[] data, bool endian) => BitConverter.Int32BitsToSingle(ByteAryToInt(data, endian));

    public static byte[] LongToByteAry(long value, bool endian) => LongToByteAry(value, new byte[8], endian);
}
