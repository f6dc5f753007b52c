using System.Runtime.InteropServices;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>A letter's place in the shared texture, and where its corner lies from the pen, y downwards.</summary>
internal readonly record struct GlyphSpot(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>
/// One texture for the letters of all texts. Dots are stored once and enlarged when drawn, outlines once for each size
/// in pixels. When it's full it starts again from nothing.
/// </summary>
internal static class GlyphAtlas
{
    public const int Size = 1024;

    private static readonly Dictionary<(int Face, int Id, int Pixels), GlyphSpot> spots_ = [];
    private static IHost? host_;
    private static int x_, y_, row_;

    /// <summary>The host's number of the texture.</summary>
    public static int Texture { get; private set; }

    /// <summary>Changes whenever the texture is emptied: spots that were given out before are wrong then.</summary>
    public static int Generation { get; private set; }

    public static void Ready()
    {
        if (ReferenceEquals(host_, Platform.Host)) return;
        host_ = Platform.Host;
        Texture = host_.Gpu.CreateTexture(Size, Size, new byte[Size * Size * 4]);
        Clear();
    }

    private static void Clear()
    {
        spots_.Clear();
        x_ = y_ = 1;
        row_ = 0;
        Generation++;
    }

    public static GlyphSpot Get(in PlacedGlyph glyph, DotFont dots, int pixels, bool bold)
    {
        (int, int, int) key = glyph.Face < 0 ? (-dots.Size - (bold ? 100 : 0), glyph.Id, 0) : (glyph.Face + (bold ? 100 : 0), glyph.Id, pixels);
        if (spots_.TryGetValue(key, out GlyphSpot spot)) return spot;
        if (glyph.Face >= 0)
        {
            (int left, int top, int width, int height, byte[] alpha) = OutlineFace.Get(glyph.Face).Paint(glyph.Id, pixels, bold);
            return spots_[key] = Add(width, height, left, top, alpha);
        }
        DotGlyph letter = dots.Find((char)glyph.Id)!;
        byte[] ink = new byte[letter.Width * letter.Rows.Length];
        for (int y = 0; y < letter.Rows.Length; y++)
            for (int x = 0; x < letter.Width; x++)
                if (letter[x, y]) ink[y * letter.Width + x] = 255;
        return spots_[key] = Add(letter.Width, letter.Rows.Length, letter.Left, -letter.Ascent, ink);
    }

    private static GlyphSpot Add(int width, int height, int left, int top, byte[] alpha)
    {
        if (width == 0 || height == 0 || width > Size - 2 || height > Size - 2) return default;
        if (x_ + width + 1 > Size)
        {
            x_ = 1;
            y_ += row_ + 1;
            row_ = 0;
        }
        if (y_ + height + 1 > Size)
        {
            Batcher.Flush();
            Batcher.Break();
            Clear();
        }
        row_ = Math.Max(row_, height);
        uint[] pixels = new uint[width * height];
        for (int i = 0; i < pixels.Length; i++) pixels[i] = 0xFFFFFF | (uint)alpha[i] << 24;
        // Letters that still wait to be drawn lie in other spots of the texture, so this letter can be written into the texture at once.
        Platform.Host.Gpu.UpdateTexture(Texture, x_, y_, width, height, MemoryMarshal.AsBytes<uint>(pixels));
        var spot = new GlyphSpot(x_, y_, width, height, left, top);
        x_ += width + 1;
        return spot;
    }
}
