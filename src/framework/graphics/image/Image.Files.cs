using System.Buffers;
using System.Buffers.Binary;
using SkiaSharp;

namespace lumet.tarn.ui;

// What encoded files tell before they're decoded, and recolouring them.
public sealed partial class Image
{
    /// <summary>The most pixels of a picture from outside: those of a screen of 240 × 540 dots, each eight pixels wide and high.</summary>
    private const int LargestScreen = 240 * 8 * 540 * 8;

    // Each thread has its own arrays, as several threads may read pictures at the same time.
    [ThreadStatic] private static int[]? getAreaSize_result, getPaletteInfo_result;

    public static bool IsAlphaFormat(Format format) => ((int)format | 4) != 7;

    /// <summary>Bad data gives one transparent pixel and the alpha type −1.</summary>
    private static Texture DecodeByteArray(byte[] data, Format format, Filter filter, out int alphaType, bool stays = false)
    {
        if (format == Format.Default) format = DEFAULT_FORMAT;
        if (filter == Filter.Default) filter = DEFAULT_FILTER;
        alphaType = -1;
        if (Decode(data, int.MaxValue, ArrayPool<byte>.Shared.Rent, out int width, out int height) is not { } room) return Texture.Create(1, 1, format, filter);
        Span<byte> pixels = room.AsSpan(0, width * height * 4);
        alphaType = IsAlphaFormat(format) ? Classify(pixels) : ALPHATYPE_OPAQUE;
        var texture = Texture.Create(width, height, format, filter, pixels, stays);
        ArrayPool<byte>.Shared.Return(room);
        return texture;
    }

    /// <summary>
    /// A picture from outside; null when it can't be read. What the game itself sends is no larger than its screen. So a larger one isn't decoded, since a
    /// small file may grow to more than there's memory.
    /// </summary>
    public static Image? LoadReceived(byte[]? data)
    {
        if (data == null || GetFileFormat(data) == null || Decode(data, out int width, out int height, LargestScreen) is not { } pixels) return null;
        int alphaType = GetAlphaType(data) is var known and not -1 ? known : IsAlphaFormat(DEFAULT_FORMAT) ? Classify(pixels) : ALPHATYPE_OPAQUE;
        return UiThread.Run(() => new Image(Texture.Create(width, height, DEFAULT_FORMAT, DEFAULT_FILTER, pixels)) { alphaType_ = alphaType });
    }

    /// <summary>The pixels of a PNG, JPEG or GIF file as red, green, blue, alpha; null when they can't be read, or would be more than allowed.</summary>
    public static byte[]? Decode(byte[] data, out int width, out int height, long most = int.MaxValue) =>
        Decode(data, most, size => new byte[size], out width, out height);

    /// <param name="reserve">Gives an array of at least so many bytes.</param>
    private static byte[]? Decode(byte[] data, long most, Func<int, byte[]> reserve, out int width, out int height)
    {
        width = height = 0;
        using var bytes = SKData.CreateCopy(data);
        using var codec = SKCodec.Create(bytes);
        if (codec == null || (long)codec.Info.Width * codec.Info.Height > most) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte[] pixels = reserve(info.BytesSize);
        // A file that ends too soon fills only the first pixels: the others must be transparent.
        Array.Clear(pixels);
        SKCodecResult result;
        unsafe
        {
            fixed (byte* p = pixels) result = codec.GetPixels(info, (IntPtr)p);
        }
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
        (width, height) = (info.Width, info.Height);
        return pixels;
    }

    /// <summary>"gif", "png", "jpg" or null.</summary>
    public static string? GetFileFormat(byte[]? data)
    {
        if (data == null || data.Length < 2) return null;
        if (data.AsSpan().StartsWith("GIF"u8)) return "gif";
        if (data.AsSpan().StartsWith<byte>([0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A])) return "png";
        return data[0] == 0xFF && data[1] == 0xD8 ? "jpg" : null;
    }

    /// <summary>Width and height from the file's head; 0 and 0 when it doesn't say. The array is shared.</summary>
    public static int[] GetAreaSize(byte[] data)
    {
        int[] size = getAreaSize_result ??= new int[2];
        size[0] = size[1] = 0;
        switch (GetFileFormat(data))
        {
            case "gif" when data.Length >= 10:
                size[0] = BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(6));
                size[1] = BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(8));
                break;
            case "png" when data.Length >= 24:
                size[0] = BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(16));
                size[1] = BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(20));
                break;
            case "jpg":
                int at = 2;
                while (at + 9 <= data.Length && !IsFrameStart(data, at)) at += 2 + BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at + 2));
                if (at + 9 > data.Length) break;
                size[0] = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at + 7));
                size[1] = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at + 5));
                break;
        }
        return size;
    }

    // Whether this is where the part of a JPEG file begins that tells the picture's size. C4, C8 and CC mark other parts.
    private static bool IsFrameStart(byte[] data, int at) =>
        data[at] == 0xFF && data[at + 1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC);

    /// <summary>What the kind of file says about transparency; −1 when its pixels must be looked at.</summary>
    public static int GetAlphaType(byte[] data) => GetFileFormat(data) switch
    {
        "gif" => ALPHATYPE_ALPHATEST,
        "jpg" => ALPHATYPE_OPAQUE,
        _ => -1,
    };

    public static int GetPowerOf2Value(int value)
    {
        if (value <= 1) return value;
        int power = 1;
        while (power < value) power <<= 1;
        return power;
    }

    /// <summary>Where a GIF's colour table stands and how many colours it has, or null. The array is shared.</summary>
    public static int[]? GetPaletteInfo(byte[] data)
    {
        string? format = GetFileFormat(data);
        if (format == "png" && Config.DEBUG) Log.Info("getPaletteInfo:PNGは対応していません");
        if (format != "gif" || data.Length < 13) return null;
        int[] info = getPaletteInfo_result ??= new int[2];
        if ((data[10] & 0x80) != 0)
        {
            info[0] = 13;
            info[1] = 2 << (data[10] & 7);
            return info;
        }
        int at = 13;
        while (at + 3 < data.Length && data[at] == 0x21)
        {
            at += data[at + 2] + 3;
            if (at + 3 < data.Length && data[at] == 0) at++;
        }
        if (at + 9 >= data.Length || data[at] != 0x2C || (data[at + 9] & 0x80) == 0) return null;
        info[0] = at + 10;
        info[1] = 2 << (data[at + 9] & 7);
        return info;
    }

    /// <summary>Recolours a GIF with a list of red, green and blue bytes.</summary>
    public static byte[] OverwritePaletteData(byte[] image, byte[]? palette) =>
        palette == null ? image : OverwritePaletteData(image, palette, 0, 0, palette.Length / 3);

    public static byte[] OverwritePaletteData(byte[] image, byte[] palette, int imageOffset, int paletteOffset, int colors)
    {
        if (GetPaletteInfo(image) is not { } table) return image;
        colors = Math.Min(colors, Math.Min(palette.Length / 3 - paletteOffset, table[1] - imageOffset));
        int to = table[0] + imageOffset * 3;
        colors = Math.Min(colors, (image.Length - to) / 3);
        if (colors > 0) palette.AsSpan(paletteOffset * 3, colors * 3).CopyTo(image.AsSpan(to));
        return image;
    }
}
