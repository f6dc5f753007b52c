using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using HarfBuffer = HarfBuzzSharp.Buffer;
using HarfFont = HarfBuzzSharp.Font;

namespace lumet.tarn.ui;

/// <summary>One file of an outline font: shapes lines of text and paints single letters at any size.</summary>
internal sealed class OutlineFace
{
    private static readonly string[] files_ = ["noto", "noto-jp", "noto-kr", "noto-sc", "noto-tc", "noto-thai", "noto-arabic"];
    private static readonly OutlineFace?[] faces_ = new OutlineFace?[files_.Length];

    private readonly SKTypeface typeface_;
    private readonly SKFont probe_;
    private readonly HarfFont shaper_;
    private readonly float em_;
    private readonly List<Blob> tables_ = [];

    /// <summary>Each operating system reads fonts in its own way. If the present one can't read this file, only the letters of this font are missing.</summary>
    internal unsafe OutlineFace(string file)
    {
        // The file lies in memory already, as long as the program runs.
        var data = (UnmanagedMemoryStream)DotFont.Open(file);
        typeface_ = SKTypeface.FromData(SKData.Create((nint)data.PositionPointer, (int)data.Length)) ?? SKTypeface.Empty;
        if (typeface_.IsEmpty) Log.Error($"The font {file} can't be read.");
        probe_ = new SKFont(typeface_);
        var face = new Face((_, tag) => GetTable(tag)) { UnitsPerEm = typeface_.UnitsPerEm };
        shaper_ = new HarfFont(face);
        shaper_.SetScale(typeface_.UnitsPerEm, typeface_.UnitsPerEm);
        shaper_.SetFunctionsOpenType();
        em_ = typeface_.UnitsPerEm;
    }

    /// <summary>A table of the font, unpacked by Skia. The shaper reads it as long as the program runs, so the garbage collector mustn't move it.</summary>
    private Blob GetTable(uint tag)
    {
        int size = typeface_.GetTableSize(tag);
        if (size <= 0) return Blob.Empty;
        IntPtr table = Marshal.AllocHGlobal(size);
        if (!typeface_.TryGetTableData(tag, 0, size, table)) return Blob.Empty;
        var blob = new Blob(table, size, MemoryMode.ReadOnly);
        tables_.Add(blob);
        return blob;
    }

    public static int Count => files_.Length;

    public static int IndexOf(string file) => Array.IndexOf(files_, file);

    public static OutlineFace Get(int index) => faces_[index] ??= new OutlineFace(files_[index] + ".ttf");

    public bool Has(int codePoint) => probe_.GetGlyph(codePoint) != 0;

    /// <summary>Adds the letters of a text to the run, from x on; returns how far they reach.</summary>
    public float Shape(ReadOnlySpan<char> text, int face, float size, float x, List<PlacedGlyph> run)
    {
        using var buffer = new HarfBuffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        shaper_.Shape(buffer);
        ReadOnlySpan<GlyphInfo> infos = buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> places = buffer.GetGlyphPositionSpan();
        float unit = size / em_;
        for (int i = 0; i < infos.Length; i++)
        {
            run.Add(new PlacedGlyph(face, (int)infos[i].Codepoint, x + places[i].XOffset * unit, -places[i].YOffset * unit));
            x += places[i].XAdvance * unit;
        }
        return x;
    }

    /// <summary>
    /// Paints a letter at a size in pixels. Answers how much of each pixel the letter covers, and where the upper left corner of this picture lies from the
    /// pen, with y downwards.
    /// </summary>
    public (int Left, int Top, int Width, int Height, byte[] Alpha) Paint(int glyph, int pixels, bool bold)
    {
        using var font = new SKFont(typeface_, pixels) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight, Embolden = bold };
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        ushort[] id = [(ushort)glyph];
        font.MeasureText(id, out SKRect box, paint);
        if (box.Width < 0.01f) return (0, 0, 0, 0, []);
        int left = (int)MathF.Floor(box.Left) - 1, top = (int)MathF.Floor(box.Top) - 1;
        int width = (int)MathF.Ceiling(box.Right) + 1 - left, height = (int)MathF.Ceiling(box.Bottom) + 1 - top;
        using var map = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using (var canvas = new SKCanvas(map))
        using (var builder = new SKTextBlobBuilder())
        {
            canvas.Clear();
            builder.AddRun(id, font, new SKPoint(-left, -top));
            using SKTextBlob? blob = builder.Build();
            if (blob != null) canvas.DrawText(blob, 0, 0, paint);
        }
        byte[] alpha = new byte[width * height];
        for (int y = 0; y < height; y++) map.GetPixelSpan().Slice(y * map.RowBytes, width).CopyTo(alpha.AsSpan(y * width));
        return (left, top, width, height, alpha);
    }
}
