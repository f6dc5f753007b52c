/*
 * Unpacks a gzipped PCF font once, in the constructor, and afterwards only answers lookups by
 * character code. The table of contents gives each table's offset. The metrics are read first,
 * because the bitmaps can't be cut into rows without each letter's width and height. The encoding
 * table comes last and ties codes to the finished letters, so several codes may share one
 * DotGlyph.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace lumet.tarn.ui;

/// <summary>One letter made of dots. A row's leftmost dot is the highest of 16 bits.</summary>
internal sealed record DotGlyph(int Left, int Width, int Advance, int Ascent, ushort[] Rows)
{
    /// <summary>
    /// The shift binds before the &amp;: x = 3 tests 0x1000. x must lie between 0 and 15.
    /// </summary>
    public bool this[int x, int y] => (Rows[y] & 0x8000 >> x) != 0;
}

/// <summary>Reads the packed bitmap fonts of X11: letters by the font's own character code.</summary>
internal sealed class PcfFont
{
    private const int Metrics = 4, Bitmaps = 8, Encodings = 32;
    private const int ByteMsb = 4, BitMsb = 8, Compressed = 0x100;

    private readonly byte[] data_;
    private readonly Dictionary<int, int> tables_ = [];
    private readonly Dictionary<int, DotGlyph> glyphs_ = [];

    public PcfFont(Stream gzip)
    {
        using var unpacked = new MemoryStream();
        using (var stream = new GZipStream(gzip, CompressionMode.Decompress)) stream.CopyTo(unpacked);
        data_ = unpacked.ToArray();
        if (Little(0) != 0x70636601) throw new InvalidDataException("This is no PCF font.");
        // Contents entries are 16 bytes long from byte 8 on: the type comes first, the table's
        // offset 12 bytes later.
        for (int i = 0; i < Little(4); i++) tables_[Little(8 + 16 * i)] = Little(20 + 16 * i);

        int[][] metrics = ReadMetrics();
        DotGlyph[] letters = ReadBitmaps(metrics);
        int at = tables_[Encodings];
        bool big = (Little(at) & ByteMsb) != 0;
        int firstColumn = Short(at + 4, big), lastColumn = Short(at + 6, big), firstRow = Short(at + 8, big), lastRow = Short(at + 10, big);
        at += 14;
        for (int row = firstRow; row <= lastRow; row++)
        {
            for (int column = firstColumn; column <= lastColumn; column++, at += 2)
            {
                // Short is signed, so the mask turns −1 back into 0xFFFF, the mark for a code
                // without a letter.
                int letter = Short(at, big) & 0xFFFF;
                // Row and column are the code's high and low byte: row 0x24, column 0x22 gives
                // 0x2422.
                if (letter != 0xFFFF) glyphs_[row << 8 | column] = letters[letter];
            }
        }
    }

    public DotGlyph? this[int code] => glyphs_.GetValueOrDefault(code);

    private int Little(int at) => BinaryPrimitives.ReadInt32LittleEndian(data_.AsSpan(at));

    /// <summary>
    /// Only what follows a table's format word obeys its byte order; the format itself is always
    /// little-endian.
    /// </summary>
    private int Int(int at, bool big) => big ? BinaryPrimitives.ReadInt32BigEndian(data_.AsSpan(at)) : Little(at);

    private int Short(int at, bool big) =>
        big ? BinaryPrimitives.ReadInt16BigEndian(data_.AsSpan(at)) : BinaryPrimitives.ReadInt16LittleEndian(data_.AsSpan(at));

    // Left, right, advance, ascent and descent of each letter.
    private int[][] ReadMetrics()
    {
        int at = tables_[Metrics], format = Little(at);
        bool big = (format & ByteMsb) != 0, small = (format & Compressed) != 0;
        int[][] metrics = new int[small ? Short(at + 4, big) : Int(at + 4, big)][];
        for (int i = 0; i < metrics.Length; i++)
        {
            metrics[i] = new int[5];
            // Compressed metrics are single bytes shifted by 0x80, so 0x7E means −2. The others
            // are 16-bit numbers in entries of 12 bytes, whose last two are skipped.
            for (int k = 0; k < 5; k++) metrics[i][k] = small ? data_[at + 6 + i * 5 + k] - 0x80 : Short(at + 8 + i * 12 + k * 2, big);
        }
        return metrics;
    }

    private DotGlyph[] ReadBitmaps(int[][] metrics)
    {
        int at = tables_[Bitmaps], format = Little(at), count = metrics.Length;
        bool big = (format & ByteMsb) != 0, highFirst = (format & BitMsb) != 0;
        int padding = 1 << (format & 3), unit = 1 << (format >> 4 & 3), pixels = at + 8 + 4 * count + 16;
        var letters = new DotGlyph[count];
        for (int i = 0; i < count; i++)
        {
            int[] m = metrics[i];
            // Rows are padded to whole multiples: a width of 12 needs 2 bytes, and with a padding
            // of 4 takes 4.
            int width = m[1] - m[0], height = m[3] + m[4], stride = ((width + 7) / 8 + padding - 1) / padding * padding;
            int start = pixels + Int(at + 8 + 4 * i, big);
            ushort[] rows = new ushort[height];
            for (int y = 0; y < height; y++)
            {
                for (int x = 0; x < width; x++)
                {
                    int b = x / 8;
                    // When bit and byte order differ, the bytes of each unit lie reversed: with a
                    // unit of 4, byte 1 is found at 2 and byte 4 at 7.
                    if (highFirst != big) b = b / unit * unit + unit - 1 - b % unit;
                    if ((data_[start + y * stride + b] >> (highFirst ? 7 - x % 8 : x % 8) & 1) != 0) rows[y] |= (ushort)(0x8000 >> x);
                }
            }
            letters[i] = new DotGlyph(m[0], width, m[2], m[3], rows);
        }
        return letters;
    }
}
