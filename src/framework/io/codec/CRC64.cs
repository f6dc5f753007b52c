/*
 * Runs a table-driven CRC over the input, eight bytes per step and then the rest singly, inverting
 * each byte on the way in. GetValue starts the register with all ones and inverts it at the end.
 * The public Update does neither, so a caller that feeds data in pieces begins with 0xFFFFFFFF,
 * passes each result on to the next call and inverts the last one itself.
 */
using System.Buffers.Binary;

namespace lumet.tarn.util;

/// <summary>The checksum of every record: 32 bits, kept in 64. It is the common CRC-32 over the inverted bytes.</summary>
public static class CRC64
{
    /// <summary>How many bytes a stored checksum takes.</summary>
    public const int SIZE = 8;

    private const uint Polynomial = 0xEDB88320;
    private const uint All = 0xFFFFFFFF;
    private const int Lanes = 8;

    /// <summary>One table for each of eight bytes that are taken at once.</summary>
    private static readonly uint[][] crcTable_ = CreateTables();

    private static uint[][] CreateTables()
    {
        uint[][] tables = new uint[Lanes][];
        for (int lane = 0; lane < Lanes; lane++) tables[lane] = new uint[256];
        for (uint i = 0; i < 256; i++)
        {
            uint a = i;
            // The shift binds tighter than the XOR, so the polynomial is mixed in after the lowest
            // bit has dropped out.
            for (int bit = 0; bit < 8; bit++) a = (a & 1) == 0 ? a >> 1 : a >> 1 ^ Polynomial;
            tables[0][i] = a;
        }
        // Table n holds what a byte becomes after n zero bytes follow it. Each is derived from the
        // one before, so the lanes must be built in rising order.
        for (int lane = 1; lane < Lanes; lane++)
            for (int i = 0; i < 256; i++)
                tables[lane][i] = tables[lane - 1][i] >> 8 ^ tables[0][tables[lane - 1][i] & 0xFF];
        return tables;
    }

    public static long GetValue(byte[] bytes) => GetValue(bytes.AsSpan());
    public static long GetValue(ReadOnlySpan<byte> bytes) => Update(All, bytes) ^ All;
    public static long Update(long crc, byte[] bytes, int length) => length <= 0 ? crc : Update((uint)crc, bytes.AsSpan(0, length));

    private static uint Update(uint crc, ReadOnlySpan<byte> bytes)
    {
        uint[][] t = crcTable_;
        for (; bytes.Length >= Lanes; bytes = bytes[Lanes..])
        {
            // The register is four bytes wide, so it mixes with the first half only. The first
            // byte has seven behind it in the block and therefore uses table 7, the last one table
            // 0.
            uint low = ~BinaryPrimitives.ReadUInt32LittleEndian(bytes) ^ crc;
            uint high = ~BinaryPrimitives.ReadUInt32LittleEndian(bytes[4..]);
            crc = t[7][low & 0xFF] ^ t[6][low >> 8 & 0xFF] ^ t[5][low >> 16 & 0xFF] ^ t[4][low >> 24]
                ^ t[3][high & 0xFF] ^ t[2][high >> 8 & 0xFF] ^ t[1][high >> 16 & 0xFF] ^ t[0][high >> 24];
        }
        // At most seven bytes are left here.
        foreach (byte b in bytes) crc = t[0][(crc ^ ~(uint)b) & 0xFF] ^ crc >> 8;
        return crc;
    }
}
