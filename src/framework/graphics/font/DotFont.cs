using System.Numerics;
using System.Reflection;
using System.Text;
using SkiaSharp;

namespace lumet.tarn.ui;

/// <summary>The letters of one size in dots: Latin, Japanese and half-width katakana.</summary>
internal sealed class DotFont
{
    /// <summary>Most texts never get smaller letters than this, whatever size they ask for.</summary>
    public const int Smallest = 8;

    private static readonly DotFont?[] regular_ = new DotFont?[4], bold_ = new DotFont?[4];
    private static Encoding? euc_;

    private readonly Dictionary<char, DotGlyph?> glyphs_ = [];
    private readonly Func<char, DotGlyph?> find_;

    public int Size { get; }
    /// <summary>From the upper edge of a line to the letters' feet.</summary>
    public int Baseline { get; }

    private DotFont(int size, bool bold)
    {
        Size = size;
        Baseline = size <= 8 ? size - 1 : size - 2;
        if (size == 6)
        {
            ReadBands("latin6.txt");
            find_ = c => glyphs_.GetValueOrDefault(GetBase(c)) ?? Get(1, bold).Find(c);
            return;
        }
        if (size == 8)
        {
            ReadBands("latin8.txt");
            Func<char, DotGlyph?> japanese = Squares("misaki8.ttf", size, Baseline);
            find_ = c => MakeWestern(c, bold: false) ?? japanese(c) ?? glyphs_.GetValueOrDefault(GetBase(c));
            return;
        }
        char weight = bold ? 'b' : 'r';
        var latin = new PcfFont(Open($"mplus_f{size}{weight}.pcf.gz"));
        var kana = new PcfFont(Open($"mplus_{(size == 10 ? 'j' : 'f')}{size}{weight}-jisx0201.pcf.gz"));
        PcfFont? kanji = null;
        glyphs_[' '] = new DotGlyph(0, 0, size / 2 - 1, 0, []);
        find_ = c =>
        {
            if (MakeWestern(c, bold) is { } western) return western;
            // In this size these marks look like small stars: those of the next smaller size are taken.
            if (size == 12 && !bold && ".,:;".Contains(c)) return Get(2, bold).Find(c);
            if (c < 256) return latin[c] is not { } letter ? null : char.IsAsciiDigit(c) ? letter : Narrow(MakeGerman(c, letter, latin, bold));
            if (c is >= '｡' and <= 'ﾟ') return kana[c - '｡' + 0xA1];
            kanji ??= new PcfFont(Open($"mplus_j{size}{weight}.pcf.gz"));
            return ToJis(c) is { } code ? kanji[code] : null;
        };
    }

    /// <summary>
    /// The font whose letters fill a size best, and how many times they're enlarged for it. For fine texts the size is given in pixels of
    /// the screen. They may also use letters of 6 dots, or enlarge those of 8.
    /// </summary>
    public static (DotFont Font, int Times) Pick(int size, bool bold, bool fine)
    {
        if (size < 10) return (Get(fine && size < Smallest ? 0 : 1, bold), 1);
        int eight = fine ? size / 8 * 8 : 0, ten = size / 10 * 10, twelve = size / 12 * 12;
        if (eight > Math.Max(ten, twelve)) return (Get(1, bold), size / 8);
        return ten > twelve ? (Get(2, bold), size / 10) : (Get(3, bold), size / 12);
    }

    private static DotFont Get(int index, bool bold) => (bold ? bold_ : regular_)[index] ??= new DotFont(6 + index * 2, bold);

    /// <summary>
    /// The letters from À on, each without its accent. .NET itself can remove accents only where ICU is installed, which not every Linux has.
    /// </summary>
    private const string BaseLetters =
        "AAAAAAÆCEEEEIIIIÐNOOOOO×ØUUUUYÞßaaaaaaæceeeeiiiiðnooooo÷øuuuuyþyAaAaAaCcCcCcCcDdĐđEeEeEeEeEeGgGg"
        + "GgGgHhĦħIiIiIiIiIıĲĳJjKkĸLlLlLlĿŀŁłNnNnNnŉŊŋOoOoOoŒœRrRrRrSsSsSsSsTtTtŦŧUuUuUuUuUuUuWwYyYZzZzZzſ";

    private static char GetBase(char c) => c - 'À' is var index && (uint)index < BaseLetters.Length ? BaseLetters[index] : c;

    public DotGlyph? Find(char c) => glyphs_.TryGetValue(c, out DotGlyph? glyph) ? glyph : glyphs_[c] = find_(c);

    internal static Stream Open(string file) =>
        Assembly.GetExecutingAssembly().GetManifestResourceStream("fonts/" + file) ?? throw new FileNotFoundException("There is no font " + file + ".");

    // The font's Japanese letters stand in the order of JIS X 0208.
    private static int? ToJis(char c)
    {
        if (euc_ == null)
        {
            Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);
            euc_ = Encoding.GetEncoding("euc-jp", new EncoderReplacementFallback(""), new DecoderReplacementFallback(""));
        }
        byte[] bytes = euc_.GetBytes([c]);
        return bytes.Length == 2 && bytes[0] >= 0xA1 ? (bytes[0] & 0x7F) << 8 | bytes[1] & 0x7F : null;
    }

    // Replaces letters that look wrong in the font: its ß hangs down like a Greek letter, and its Ä, Ö and Ü are hardly taller than small letters.
    private static DotGlyph MakeGerman(char c, DotGlyph letter, PcfFont latin, bool bold)
    {
        if (c == 'ß')
        {
            // The ß gets an arch and two bellies, and stays open below: else it reads as a B.
            int arc = (letter.Ascent - 3) / 2;
            ushort[] rows = [0x6000, .. Enumerable.Repeat((ushort)0x9000, arc), 0xA000, .. Enumerable.Repeat((ushort)0x9000, letter.Ascent - 3 - arc), 0xA000];
            return letter with { Rows = bold ? Array.ConvertAll(rows, row => (ushort)(row | row >> 1)) : rows };
        }
        return c is 'Ä' or 'Ö' or 'Ü' && latin[GetBase(c)] is { } capital ? AddDots(capital, letter) : letter;
    }

    private static DotGlyph AddDots(DotGlyph capital, DotGlyph dots)
    {
        ushort[] body = [.. capital.Rows.SkipWhile(row => row == 0)];
        return capital with { Ascent = capital.Ascent - (capital.Rows.Length - body.Length) + 2, Rows = [dots.Rows.First(row => row != 0), 0, .. body] };
    }

    // Letters and marks of western Europe that the font lacks, or has only as wide as kanji.
    private DotGlyph? MakeWestern(char c, bool bold) => c switch
    {
        'œ' => Join('o', 'e', bold ? -2 : -1),
        'Œ' => Join('O', 'E', bold ? -2 : -1),
        'Ÿ' when Find('Y') is { } letter && Find('Ü') is { } dots => AddDots(letter, dots),
        '‘' or '’' => Find('\''),
        '‚' => Find(','),
        '“' or '”' => Find('"'),
        '„' => Join(',', ',', 1),
        '–' => Find('-'),
        '—' => Join('-', '-', 0),
        _ => null,
    };

    private DotGlyph? Join(char first, char second, int gap)
    {
        if (Find(first) is not { } left || Find(second) is not { } right) return null;
        int ascent = Math.Max(left.Ascent, right.Ascent), height = Math.Max(left.Rows.Length - left.Ascent, right.Rows.Length - right.Ascent) + ascent;
        ushort[] rows = new ushort[height];
        for (int y = 0; y < left.Rows.Length; y++) rows[y + ascent - left.Ascent] |= left.Rows[y];
        for (int y = 0; y < right.Rows.Length; y++) rows[y + ascent - right.Ascent] |= (ushort)(right.Rows[y] >> left.Width + gap);
        int width = left.Width + gap + right.Width;
        return new DotGlyph(0, width, width + 1, ascent, rows);
    }

    // The font gives every letter six columns; a text reads better when each takes what it needs and one more.
    private static DotGlyph Narrow(DotGlyph g)
    {
        int ink = 0;
        foreach (ushort row in g.Rows) ink |= row;
        if (ink == 0) return g;
        int left = BitOperations.LeadingZeroCount((uint)ink) - 16, width = 16 - left - BitOperations.TrailingZeroCount(ink);
        return new DotGlyph(0, width, width + 1, g.Ascent, Array.ConvertAll(g.Rows, row => (ushort)(row << left)));
    }

    // Our own small letters: a line that names them, then rows of # and dots with a column between.
    private void ReadBands(string file)
    {
        glyphs_[' '] = new DotGlyph(0, 0, Size / 2 - 1, Baseline, []);
        using var reader = new StreamReader(Open(file));
        string[] bands = reader.ReadToEnd().ReplaceLineEndings("\n").Split("\n\n");
        foreach (string band in bands.AsSpan(1))
        {
            string[] lines = band.TrimEnd('\n').Split('\n');
            // Letters with accents have more rows than the size says: one of these hangs below, the others stand above.
            int x = 0, above = Math.Max(lines.Length - 2 - Size, 0);
            foreach (char letter in lines[0])
            {
                int width = (lines[1] + " ").IndexOf(' ', x) - x;
                ushort[] rows = new ushort[lines.Length - 1];
                for (int y = 0; y < rows.Length; y++)
                    for (int i = 0; i < width; i++)
                        if (lines[y + 1][x + i] == '#') rows[y] |= (ushort)(0x8000 >> i);
                glyphs_[letter] = new DotGlyph(0, width, width + 1, Baseline + above, rows);
                x += width + 1;
            }
        }
    }

    // An outline font made of squares, exact at its own size.
    private static Func<char, DotGlyph?> Squares(string file, int size, int ascent)
    {
        var font = new SKFont(SKTypeface.FromStream(Open(file)), size) { Edging = SKFontEdging.Alias, Hinting = SKFontHinting.None };
        var paint = new SKPaint { Color = SKColors.White, IsAntialias = false };
        return c =>
        {
            ushort id = font.GetGlyph(c);
            if (id == 0) return null;
            using var map = new SKBitmap(size, size, SKColorType.Alpha8, SKAlphaType.Premul);
            using (var canvas = new SKCanvas(map))
            {
                canvas.Clear();
                canvas.DrawText(c.ToString(), 0, ascent, SKTextAlign.Left, font, paint);
            }
            ushort[] rows = new ushort[size];
            for (int y = 0; y < size; y++)
                for (int x = 0; x < size; x++)
                    if (map.GetPixelSpan()[y * map.RowBytes + x] > 127) rows[y] |= (ushort)(0x8000 >> x);
            // The letters of the outline font leave their top row free, our own small letters the bottom row. So those of the outline font go a dot higher.
            return new DotGlyph(0, size, (int)MathF.Round(font.MeasureText([id])), ascent + 1, rows);
        };
    }
}
