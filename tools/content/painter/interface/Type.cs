
using SkiaSharp;

namespace painter.ui;

/// <summary>
/// The game's dot fonts: 8, 10 and 12 dots (M+ for the larger two; our own letters of latin8.txt for the small one, Misaki
/// for what they lack). English texts are drawn at 83 %, so a size of 12 in the game's code shows the 10-dot font,
/// 10 and less the 8-dot font, 16 the 12-dot font.
/// </summary>
public sealed class Type
{
    public static readonly Type Eight = new(8), Ten = new(10), Twelve = new(12);

    /// <summary>The font that English text shows for a size named in the game's code.</summary>
    public static Type Of(int size) => (size < 10 ? size - 1 : (int)(.83 * size + .1)) switch { >= 12 => Twelve, >= 10 => Ten, _ => Eight };

    public int Size { get; }
    readonly Func<char, Pcf.Glyph?> find;
    readonly Dictionary<char, Pcf.Glyph?> known = [];

    Type(int size)
    {
        Size = size;
        if (size == 8)
        {
            known = Bands();
            find = Squares();
            return;
        }
        var latin = new Pcf(Resource.Open($"mplus_f{size}r.pcf.gz")).Glyphs;
        find = c => latin.TryGetValue(c, out var g) ? c is ' ' ? g with { Advance = size / 2 - 1 } : char.IsDigit(c) ? g : Narrow(g) : null;
    }

    Pcf.Glyph? Find(char c) => known.TryGetValue(c, out var g) ? g : known[c] = find(c);

    public int Width(string text) => text.Sum(c => Find(c)?.Advance ?? 0);

    /// <summary>Calls <paramref name="dot"/> for every dot of one line whose upper left corner is (x, y).</summary>
    public void Draw(string text, int x, int y, Action<int, int> dot)
    {
        int baseline = y + Size - (Size == 8 ? 1 : 2);
        foreach (char c in text)
        {
            if (Find(c) is not { } g) continue;
            for (int j = 0; j < g.Rows; j++) for (int i = 0; i < g.Width; i++) if (g[i, j]) dot(x + g.Left + i, baseline - g.Ascent + j);
            x += g.Advance;
        }
    }

    /// <summary>A letter with only one column of room after its ink, where the font makes all letters six wide.</summary>
    static Pcf.Glyph Narrow(Pcf.Glyph g)
    {
        int ink = g.Bits.Aggregate(0, (a, b) => a | b), left = System.Numerics.BitOperations.LeadingZeroCount((uint)ink) - 24,
            wide = 8 - left - System.Numerics.BitOperations.TrailingZeroCount(ink);
        return g with { Left = 0, Width = wide, Advance = wide + 1, Bits = [.. g.Bits.Select(b => (byte)(b << left))] };
    }

    /// <summary>Reads letters drawn in bands of text: a line that names them, then 8 rows.</summary>
    static Dictionary<char, Pcf.Glyph?> Bands()
    {
        var font = new Dictionary<char, Pcf.Glyph?> { [' '] = new(0, 0, 3, 7, 0, []) };
        foreach (string[]? band in Resource.Text("latin8.txt").Split("\n\n").Skip(1).Select(b => b.Split('\n')))
            for (int i = 0, x = 0; i < band[0].Length; i++)
            {
                int wide = (band[1] + " ").IndexOf(' ', x) - x;
                font[band[0][i]] = new(0, wide, wide + 1, 7, 8,
                    [.. band[1..9].Select(r => (byte)Enumerable.Range(0, wide).Sum(k => r[x + k] == '#' ? 128 >> k : 0))]);
                x += wide + 1;
            }
        return font;
    }

    /// <summary>An outline font made of squares, exact at its own size.</summary>
    static Func<char, Pcf.Glyph?> Squares()
    {
        var font = new SKFont(SKTypeface.FromStream(Resource.Open("misaki8.ttf")), 8) { Edging = SKFontEdging.Alias, Hinting = SKFontHinting.None };
        var paint = new SKPaint { Color = SKColors.White, IsAntialias = false };
        return c =>
        {
            ushort id = font.GetGlyph(c);
            if (id == 0) return null;
            using var map = new SKBitmap(8, 8, SKColorType.Alpha8, SKAlphaType.Premul);
            using (var canvas = new SKCanvas(map)) { canvas.Clear(); canvas.DrawText(c.ToString(), 0, 7, SKTextAlign.Left, font, paint); }
            byte[] bits = new byte[8];
            for (int y = 0; y < 8; y++) for (int x = 0; x < 8; x++) if (map.GetPixelSpan()[y * map.RowBytes + x] > 127) bits[y] |= (byte)(0x80 >> x);
            return new Pcf.Glyph(0, 8, (int)MathF.Round(font.MeasureText([id])), 7, 8, bits);
        };
    }
}
