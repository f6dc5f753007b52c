/*
 * Unpacks a gzipped PCF font and builds a dictionary from character code to glyph, all within the
 * constructor. Metrics are read first, since they give the size of each bitmap; the encoding table
 * comes last and ties codes to glyph numbers. Each table states its own byte order, which Table
 * hides from the readers. Whatever the font's bit order, a Glyph keeps the leftmost dot in the
 * highest bit.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace painter.ui;

/// <summary>Reads a bitmap font in the PCF format: glyphs by the font's own character code.</summary>
public sealed class Pcf
{
    private const int Metrics = 4, Bitmaps = 8, Encodings = 32;

    public readonly record struct Glyph(int Left, int Width, int Advance, int Ascent, int Rows, byte[] Bits)
    {
        /// <summary>
        /// Rows are whole bytes. At width 10 a row takes 2, so (9, 1) is byte 3 with mask 0x40.
        /// Nothing checks x against Width.
        /// </summary>
        public bool this[int x, int y] => (Bits[y * ((Width + 7) / 8) + x / 8] & 0x80 >> (x & 7)) != 0;
    }

    private readonly byte[] data_;
    private readonly Dictionary<int, int> tables_ = [];

    public Dictionary<int, Glyph> Glyphs { get; } = [];

    public Pcf(Stream zipped)
    {
        // Tables are found by offset, so everything is unpacked first. Disposing this also closes
        // the caller's stream.
        using var stream = new GZipStream(zipped, CompressionMode.Decompress);
        using var memory = new MemoryStream();
        stream.CopyTo(memory);
        data_ = memory.ToArray();
        if (Little(0) != 0x70636601) throw new InvalidDataException("not a PCF font");
        // An entry has 16 bytes: the type comes first, the offset at 12.
        for (int i = 0; i < Little(4); i++) tables_[Little(8 + 16 * i)] = Little(8 + 16 * i + 12);
        Encode(ReadBitmaps(ReadMetrics()));
    }

    private int Little(int at) => BinaryPrimitives.ReadInt32LittleEndian(data_.AsSpan(at));

    /// <summary>A table begins with its format in little-endian order; the format tells the order of the rest.</summary>
    private Table Open(int type) => new(data_, tables_[type] + 4, Little(tables_[type]));

    private readonly record struct Table(byte[] Data, int Start, int Format)
    {
        private bool Big => (Format & 4) != 0;
        public int Int(int at) =>
            Big ? BinaryPrimitives.ReadInt32BigEndian(Data.AsSpan(Start + at)) : BinaryPrimitives.ReadInt32LittleEndian(Data.AsSpan(Start + at));
        /// <summary>
        /// Signed: 0xFFFF gives -1, on which Encode relies.
        /// </summary>
        public int Short(int at) =>
            Big ? BinaryPrimitives.ReadInt16BigEndian(Data.AsSpan(Start + at)) : BinaryPrimitives.ReadInt16LittleEndian(Data.AsSpan(Start + at));
        public int Byte(int at) => Data[Start + at];
    }

    /// <summary>For each glyph: left, right, advance, ascent, descent.</summary>
    private int[][] ReadMetrics()
    {
        var table = Open(Metrics);
        bool small = (table.Format & 0x100) != 0;
        int[][] metrics = new int[small ? table.Short(0) : table.Int(0)][];
        for (int i = 0; i < metrics.Length; i++)
        {
            int[] glyph = metrics[i] = new int[5];
            // Small metrics are bytes shifted by 0x80, so 0x7E means -2. Large ones are shorts,
            // with two unread bytes after each five.
            for (int k = 0; k < 5; k++) glyph[k] = small ? table.Byte(2 + i * 5 + k) - 0x80 : table.Short(4 + i * 12 + 2 * k);
        }
        return metrics;
    }

    private Glyph[] ReadBitmaps(int[][] metrics)
    {
        var table = Open(Bitmaps);
        int pad = 1 << (table.Format & 3), unit = 1 << (table.Format >> 4 & 3);
        bool highBitFirst = (table.Format & 8) != 0, highByteFirst = (table.Format & 4) != 0;
        // Skips the count, one offset per glyph and four sizes. The number of glyphs is taken from
        // the metrics.
        int start = 4 + 4 * metrics.Length + 16;
        var glyphs = new Glyph[metrics.Length];
        for (int i = 0; i < glyphs.Length; i++)
        {
            int[] m = metrics[i];
            // Font rows are padded, ours aren't: width 10 with pad 4 makes 2 bytes kept of a
            // stride of 4.
            int width = m[1] - m[0], rows = m[3] + m[4], bytes = (width + 7) / 8, stride = (bytes + pad - 1) / pad * pad;
            byte[] bits = new byte[bytes * rows];
            for (int y = 0; y < rows; y++)
                for (int x = 0; x < bytes; x++)
                {
                    // If bit and byte order differ, bytes are reversed within each unit: with unit
                    // 4, byte 1 is read from place 2.
                    int at = highBitFirst == highByteFirst ? x : x / unit * unit + (unit - 1 - x % unit);
                    byte value = (byte)table.Byte(start + table.Int(4 + 4 * i) + y * stride + at);
                    bits[y * bytes + x] = highBitFirst ? value : Mirror(value);
                }
            glyphs[i] = new Glyph(m[0], width, m[2], m[3], rows, bits);
        }
        return glyphs;
    }

    private static byte Mirror(byte value)
    {
        int mirrored = 0;
        for (int bit = 0; bit < 8; bit++) mirrored |= (value >> bit & 1) << 7 - bit;
        return (byte)mirrored;
    }

    private void Encode(Glyph[] glyphs)
    {
        var table = Open(Encodings);
        int firstColumn = table.Short(0), lastColumn = table.Short(2), firstRow = table.Short(4), lastRow = table.Short(6);
        // The glyph numbers follow four shorts of range and one unread short. The place advances
        // for missing characters, too.
        int at = 10;
        for (int row = firstRow; row <= lastRow; row++)
            for (int column = firstColumn; column <= lastColumn; column++, at += 2)
                if (table.Short(at) is var glyph and not -1) Glyphs[row << 8 | column] = glyphs[glyph];
    }
}
