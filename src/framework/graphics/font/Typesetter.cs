using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>Lays texts out, measures and draws them. Runs are kept by text, font and size, the least used ones go.</summary>
internal static class Typesetter
{
    private readonly record struct Key(string Text, FontAsset Font, int Size, bool Bold, int Detail)
    {
        public override int GetHashCode() => Text.GetHashCode() * 31 + Size * 2 + (Bold ? 1 : 0);
    }

    private const int Limit = 4096;
    private const char FirstIdeograph = '一', LastIdeograph = '\u9FFF';

    // What is asked for moves into the new half; when that is full, the old half is dropped.
    private static Dictionary<Key, TextRun> new_ = [], old_ = [];
    private static readonly List<PlacedGlyph> glyphs_ = [];

    public static int Count => new_.Count + old_.Count;

    /// <summary>Fine letters have dots as small as the screen's pixels: for texts that must become smaller than letters of dots can be.</summary>
    public static TextRun Get(string text, FontAsset font, int size, bool bold, bool fine = false)
    {
        int detail = fine && font.IsDots ? Math.Max(ScreenArea.Current.Scale, 1) : 0;
        var key = new Key(text, font, size, bold, detail);
        if (new_.TryGetValue(key, out TextRun? run)) return run;
        if (!old_.Remove(key, out run)) run = Lay(text, font, size * Math.Max(detail, 1), bold, Math.Max(detail, 1), detail > 0);
        if (new_.Count >= Limit / 2)
        {
            (old_, new_) = (new_, old_);
            new_.Clear();
        }
        return new_[key] = run;
    }

    private static TextRun Lay(string text, FontAsset font, int size, bool bold, int detail, bool fine)
    {
        size = Math.Max(size, 1);
        (DotFont dots, int times) = DotFont.Pick(size, bold, fine);
        // Dots lie on whole dots in the middle of their line.
        int dotLine = (size - dots.Size * times) / 2 + dots.Baseline * times;
        float outlineLine = MathF.Round(size * 0.88f);
        // Chinese with a few letters of dots would look patched.
        bool chinese = font.IsDots && text.AsSpan().ContainsAnyInRange(FirstIdeograph, LastIdeograph) && LacksIdeographs(text, dots);
        glyphs_.Clear();
        float x = 0, width = 0;
        int lines = 1, i = 0;
        while (i < text.Length)
        {
            char c = text[i];
            if (c == '\n')
            {
                width = Math.Max(width, x);
                x = 0;
                lines++;
                i++;
                continue;
            }
            float top = (lines - 1) * size;
            if (char.IsControl(c))
            {
                i++;
                continue;
            }
            if (HasDots(c) && dots.Find(c) is { } letter)
            {
                if (letter.Width > 0) glyphs_.Add(new PlacedGlyph(Face: -1, c, x, top + dotLine));
                x += letter.Advance * times;
                i++;
                continue;
            }
            int start = i, face = -2, from = glyphs_.Count;
            while (i < text.Length && !char.IsControl(text[i]) && !(HasDots(text[i]) && dots.Find(text[i]) != null))
            {
                int point = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
                // Spaces and marks stay with the letters before them.
                int own = face >= 0 && OutlineFace.Get(face).Has(point) ? face : font.FindFace(point);
                if (face == -2) face = own;
                else if (own != face) break;
                i += point > 0xFFFF ? 2 : 1;
            }
            if (face >= 0)
            {
                x = OutlineFace.Get(face).Shape(text.AsSpan(start, i - start), face, size, x, glyphs_);
                for (int k = from; k < glyphs_.Count; k++) glyphs_[k] = glyphs_[k] with { Y = glyphs_[k].Y + top + outlineLine };
                continue;
            }
            // No outline has them. Dots may, such as half-width katakana in a Chinese text; else a gap is left.
            for (; start < i; start++)
            {
                if (dots.Find(text[start]) is not { } spare)
                {
                    x += size / 2;
                    continue;
                }
                if (spare.Width > 0) glyphs_.Add(new PlacedGlyph(Face: -1, text[start], x, top + dotLine));
                x += spare.Advance * times;
            }
        }
        return new TextRun([.. glyphs_], MathF.Ceiling(Math.Max(width, x) - 0.01f) / detail, lines, dots, times, bold, detail);

        // The Cyrillic letters of Japanese are as wide as kanji.
        bool HasDots(char c) => font.IsDots && !(chinese && c is >= FirstIdeograph and <= LastIdeograph)
            && !(c is >= 'Ѐ' and <= 'ԯ' && font.Name != "default-ja");
    }

    private static bool LacksIdeographs(string text, DotFont dots)
    {
        foreach (char c in text)
            if (c is >= FirstIdeograph and <= LastIdeograph && dots.Find(c) == null) return true;
        return false;
    }

    /// <summary>Draws a run with its upper left corner at (x, y), in pixels of the screen with y growing upwards.</summary>
    public static void Draw(TextRun run, float x, float y, float scale, int size, uint rgba)
    {
        if (run.Glyphs.Length == 0) return;
        GlyphAtlas.Ready();
        ReadOnlySpan<GlyphSpot> spots = run.GetSpots((int)(size * scale + 0.001f));
        var material = new HostMaterial(GlyphAtlas.Texture, Blend.Alpha, DepthTest: false);
        const float unit = 1f / GlyphAtlas.Size;
        scale /= run.Detail;
        for (int i = 0; i < spots.Length; i++)
        {
            ref readonly GlyphSpot s = ref spots[i];
            if (s.Width == 0) continue;
            ref readonly PlacedGlyph g = ref run.Glyphs[i];
            bool dots = g.Face < 0;
            float m = dots ? run.Times * scale : 1;
            float penX = x + g.X * scale, penY = y - g.Y * scale;
            if (!dots) (penX, penY) = (MathF.Round(penX), MathF.Round(penY));
            float left = penX + s.Left * m, top = penY - s.Top * m;
            Batcher.Rect(material, left, top - s.Height * m, left + s.Width * m, top,
                s.X * unit, 1 - (s.Y + s.Height) * unit, (s.X + s.Width) * unit, v1: 1 - s.Y * unit, rgba);
        }
    }

    // Offered, but not used by this game.

    /// <summary>Forgets all runs, as when the typefaces change.</summary>
    public static void Clear()
    {
        new_.Clear();
        old_.Clear();
    }
}
