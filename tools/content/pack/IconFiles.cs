using System.Buffers.Binary;
using System.Text;
using painter;
using painter.ui;

namespace content.pack;

/// <summary>The program's icon as each system wants it.</summary>
internal static class IconFiles
{
    /// <summary>The files by their names: pictures for windows and menus, one for a Windows program, one for a macOS bundle.</summary>
    public static IEnumerable<(string Name, byte[] Data)> Make()
    {
        foreach (int size in (int[])[16, 24, 32, 48, 64, 256]) yield return (size + ".png", AppIcon.Paint(size).ToPng());
        yield return ("velmoria.ico", MakeIco([16, 24, 32, 48, 64, 256]));
        yield return ("velmoria.icns",
            MakeIcns([("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)]));
    }

    private static byte[] MakeIco(int[] sizes)
    {
        byte[][] pictures = Array.ConvertAll(sizes, size => AppIcon.Paint(size) is var art && size < 256 ? MakeBitmap(art) : art.ToPng());
        var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        foreach (int head in (int[])[0, 1, sizes.Length]) writer.Write((short)head);
        int place = 6 + 16 * sizes.Length;
        for (int i = 0; i < sizes.Length; i++)
        {
            // 256 is written as 0.
            foreach (int side in (int[])[sizes[i], sizes[i], 0, 0]) writer.Write((byte)side);
            writer.Write((short)1);
            writer.Write((short)32);
            writer.Write(pictures[i].Length);
            writer.Write(place);
            place += pictures[i].Length;
        }
        foreach (byte[] picture in pictures) writer.Write(picture);
        return file.ToArray();
    }

    /// <summary>
    /// Small icons are bitmaps, as some programs can't read them as PNG. After the colours comes a mask for screens without transparency. Both begin with the
    /// lowest row.
    /// </summary>
    private static byte[] MakeBitmap(Canvas art)
    {
        var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        foreach (int head in (int[])[40, art.W, art.H * 2, 1 | 32 << 16, 0, 0, 0, 0, 0, 0]) writer.Write(head);
        for (int y = art.H - 1; y >= 0; y--)
            for (int x = 0; x < art.W; x++) writer.Write(art[x, y] is { None: false } ink ? 0xFF000000 | ink.Rgb : 0);
        for (int y = art.H - 1; y >= 0; y--)
        {
            byte[] row = new byte[(art.W + 31) / 32 * 4];
            for (int x = 0; x < art.W; x++) if (art[x, y].None) row[x / 8] |= (byte)(0x80 >> x % 8);
            writer.Write(row);
        }
        return file.ToArray();
    }

    private static byte[] MakeIcns((string Type, int Size)[] pictures)
    {
        var file = new MemoryStream();
        foreach (var (type, size) in pictures) Add(file, type, AppIcon.Paint(size).ToPng());
        var whole = new MemoryStream();
        Add(whole, "icns", file.ToArray());
        return whole.ToArray();
    }

    private static void Add(MemoryStream file, string type, byte[] data)
    {
        byte[] length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, data.Length + 8);
        file.Write(Encoding.ASCII.GetBytes(type));
        file.Write(length);
        file.Write(data);
    }
}
