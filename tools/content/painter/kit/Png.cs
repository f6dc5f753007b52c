/*
 * Encodes pixels from a callback as a PNG, in memory or straight to disk. Encode lays out the raw
 * rows, compresses them, then has Chunk append header, data and end chunks in that order, which
 * the format demands.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace painter;

/// <summary>Makes 8-bit RGBA PNG files; no package needed.</summary>
static class Png
{
    public static void Write(string path, int w, int h, Func<int, int, uint> argb)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, Encode(w, h, argb));
    }

    public static byte[] Encode(int w, int h, Func<int, int, uint> argb)
    {
        // Each row takes w * 4 + 1 bytes, the extra one for its filter type; a 2 × 1 picture needs
        // 9.
        byte[] raw = new byte[h * (w * 4 + 1)];
        for (int y = 0, i = 0; y < h; y++)
        {
            i++;                                                       // filter byte 0
            for (int x = 0; x < w; x++, i += 4)
            {
                uint c = argb(x, y);
                // Turns ARGB round into RGBA: 0xFF7FA860 is written as 7F A8 60 FF.
                BinaryPrimitives.WriteUInt32BigEndian(raw.AsSpan(i), c << 8 | c >> 24);
            }
        }
        var packed = new MemoryStream();
        // The stream must be closed before packed is read, since closing writes the last
        // compressed bytes and the checksum; true keeps packed open.
        using (var z = new ZLibStream(packed, CompressionLevel.SmallestSize, true)) z.Write(raw);

        var file = new MemoryStream();
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        byte[] head = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, w);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), h);
        (head[8], head[9]) = (8, 6);
        Chunk(file, "IHDR", head);
        Chunk(file, "IDAT", packed.ToArray());
        Chunk(file, "IEND", []);
        return file.ToArray();
    }

    static void Chunk(Stream file, string type, byte[] data)
    {
        // The 12 extra bytes are length, type and CRC, four each. The CRC covers type and data but
        // not the length.
        byte[] body = new byte[data.Length + 12];
        BinaryPrimitives.WriteInt32BigEndian(body, data.Length);
        for (int i = 0; i < 4; i++) body[4 + i] = (byte)type[i];
        data.CopyTo(body, 8);
        uint crc = ~0u;
        foreach (byte b in body.AsSpan(4, data.Length + 4))
        {
            crc ^= b;
            for (int k = 0; k < 8; k++) crc = (crc & 1) != 0 ? crc >> 1 ^ 0xEDB88320 : crc >> 1;
        }
        BinaryPrimitives.WriteUInt32BigEndian(body.AsSpan(data.Length + 8), ~crc);
        file.Write(body);
    }
}
