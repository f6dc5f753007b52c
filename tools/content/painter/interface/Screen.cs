using SkiaSharp;

namespace painter.ui;

/// <summary>
/// One view of the game in true colours, as the game also draws texts and transparent areas. Names and anchors are those of the game's Graphics (1 left,
/// 2 centre, 4 right, 16 top, 32 middle, 64 bottom). Each dot of the game becomes <paramref name="k"/> × <paramref name="k"/> pixels, so that pictures
/// drawn at half their size keep their details.
/// </summary>
public sealed class Screen(int w, int h, int k = 2)
{
    public int W => w;
    public int H => h;
    readonly uint[] px = new uint[w * k * h * k];
    (int X, int Y) at;
    (int X, int Y, int R, int B) clip = (0, 0, w, h);

    /// <summary>Draws with the origin moved to a point of the view.</summary>
    public Screen At(int x, int y, Action<Screen> draw)
    {
        var old = at;
        at = (x, y);
        draw(this);
        at = old;
        return this;
    }

    /// <summary>Draws inside a rectangle only.</summary>
    public Screen Clip(int x, int y, int width, int height, Action<Screen> draw)
    {
        var old = clip;
        clip = (Math.Max(clip.X, at.X + x), Math.Max(clip.Y, at.Y + y), Math.Min(clip.R, at.X + x + width), Math.Min(clip.B, at.Y + y + height));
        draw(this);
        clip = old;
        return this;
    }

    public void Dot(int x, int y, uint rgb, int alpha = 255)
    {
        for (int j = 0; j < k; j++) for (int i = 0; i < k; i++) Pixel((x + at.X) * k + i, (y + at.Y) * k + j, rgb, alpha);
    }

    void Pixel(int x, int y, uint rgb, int alpha)
    {
        if (x < clip.X * k || y < clip.Y * k || x >= clip.R * k || y >= clip.B * k) return;
        uint old = px[y * w * k + x], mix = 0;
        for (int s = 0; s < 24; s += 8) mix |= ((rgb >> s & 255) * (uint)alpha + (old >> s & 255) * (uint)(255 - alpha) + 127) / 255 << s;
        px[y * w * k + x] = mix;
    }

    public Screen Fill(int x, int y, int width, int height, uint rgb, int alpha = 255)
    {
        for (int j = 0; j < height; j++) for (int i = 0; i < width; i++) Dot(x + i, y + j, rgb, alpha);
        return this;
    }

    /// <summary>Nested frames, the last colour fills the inside (Lib.FillBox).</summary>
    public Screen Box(int x, int y, int width, int height, params uint[] rgb)
    {
        for (int i = 0; i < rgb.Length; i++) Fill(x + i, y + i, width - 2 * i, height - 2 * i, rgb[i]);
        return this;
    }

    public Screen Draw(Canvas art, int x, int y, int anchor = 17, int alpha = 255, bool dark = false, int scale = 100)
    {
        int wide = art.W * scale / 100, high = art.H * scale / 100;
        (x, y) = Anchor(x, y, wide, high, anchor);
        for (int j = 0; j < high * k; j++)
            for (int i = 0; i < wide * k; i++)
                if (art[(2 * i + 1) * 50 / (k * scale), (2 * j + 1) * 50 / (k * scale)] is { None: false } c)
                    Pixel((x + at.X) * k + i, (y + at.Y) * k + j, dark ? c.Rgb >> 1 & 0x7F7F7F : c.Rgb, alpha);
        return this;
    }

    static (int, int) Anchor(int x, int y, int width, int height, int anchor) =>
        (x - ((anchor & 2) != 0 ? width / 2 : (anchor & 4) != 0 ? width : 0), y - ((anchor & 32) != 0 ? height / 2 : (anchor & 64) != 0 ? height : 0));

    /// <summary>Text in one of the game's sizes; a second colour gives the outline of the "bold" texts.</summary>
    public Screen Text(string text, int x, int y, uint rgb, int size = 12, int anchor = 17, uint? outline = null, bool shadow = false) =>
        Text(Type.Of(size), text, x, y, rgb, anchor, outline, shadow, lower: (anchor & 96) == 0 ? (size - Type.Of(size).Size) / 2 : 0);

    public Screen Text(Type type, string text, int x, int y, uint rgb, int anchor = 17, uint? outline = null, bool shadow = false, int lower = 0)
    {
        (x, y) = Anchor(x, y + lower, type.Width(text), type.Size, anchor);
        if (outline is { } o)
            foreach (var (dx, dy) in ((int, int)[])[(-1, -1), (0, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (0, 1), (1, 1)])
                type.Draw(text, x + dx, y + dy, (i, j) => Dot(i, j, shadow && (dx < 0 || dy < 0) ? rgb : o, shadow && (dx < 0 || dy < 0) ? 0 : 255));
        type.Draw(text, x, y, (i, j) => Dot(i, j, rgb));
        return this;
    }

    /// <summary>Lines ("&lt;br&gt;" between them) laid out in a box.</summary>
    public Screen Lines(string text, int x, int y, int width, int height, uint rgb, int size = 12, int space = 2, int anchor = 34)
    {
        var type = Type.Of(size);
        string[] lines = text.Split("<br>");
        int high = lines.Length * (type.Size + space) - space;
        int top = (anchor & 32) != 0 ? y + (height - high) / 2 : (anchor & 64) != 0 ? y + height - high : y;
        for (int i = 0; i < lines.Length; i++)
        {
            int wide = type.Width(lines[i]);
            if (wide > width || high > height) Overflow.Add($"'{lines[i]}' needs {wide} x {high}, has {width} x {height}");
            Text(type, lines[i], (anchor & 2) != 0 ? x + (width - wide) / 2 : (anchor & 4) != 0 ? x + width - wide : x, top + i * (type.Size + space), rgb);
        }
        return this;
    }

    /// <summary>Draws another view into this one, for overviews. Both must have logical pixels of one size.</summary>
    public Screen Paste(Screen other, int x, int y)
    {
        for (int j = 0; j < other.H * k; j++) for (int i = 0; i < other.W * k; i++) Pixel(x * k + i, y * k + j, other.px[j * other.W * k + i], 255);
        return this;
    }

    /// <summary>Texts that didn't fit into their box, of all views drawn so far.</summary>
    public static readonly List<string> Overflow = [];

    public void Save(string path, int scale = 1)
    {
        using var map = new SKBitmap(w * k * scale, h * k * scale, SKColorType.Bgra8888, SKAlphaType.Opaque);
        var to = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(map.GetPixelSpan());
        for (int y = 0; y < map.Height; y++) for (int x = 0; x < map.Width; x++) to[y * map.Width + x] = px[y / scale * w * k + x / scale] | 0xFF000000;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        map.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
