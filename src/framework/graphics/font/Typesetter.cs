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

    // The runs that are kept. One that's used moves into the new half; when that is full, the old half is dropped.
    private static Dictionary<Key, TextRun> new_ = [], old_ = [];

    public static int Count => new_.Count + old_.Count;

    /// <summary>
    /// With <paramref name="fine"/> letters made of dots are laid out in pixels of the screen, for texts that would otherwise be too large.
    /// </summary>
    public static TextRun Get(string text, FontAsset font, int size, bool bold, bool fine = false)
    {
        int detail = fine && font.IsDots ? Math.Max(ScreenArea.Current.Scale, 1) : 0;
        var key = new Key(text, font, size, bold, detail);
        if (new_.TryGetValue(key, out TextRun? run)) return run;
        if (!old_.Remove(key, out run)) run = new LetterRow(text, font, size * Math.Max(detail, 1), bold, fine: detail > 0).Lay(bold, Math.Max(detail, 1));
        if (new_.Count >= Limit / 2)
        {
            (old_, new_) = (new_, old_);
            new_.Clear();
        }
        return new_[key] = run;
    }

    /// <summary>Draws a run with its upper left corner at (x, y), in pixels of the screen with y growing upwards.</summary>
    public static void Draw(TextRun run, float x, float y, float scale, int size, uint rgba)
    {
        if (run.Glyphs.Length == 0) return;
        GlyphAtlas.Ready();
        ReadOnlySpan<GlyphSpot> spots = run.GetSpots((int)(size * scale + 0.001f));
        var material = new HostMaterial(GlyphAtlas.Texture, Blend.Alpha);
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
