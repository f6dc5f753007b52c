namespace lumet.tarn.ui;

/// <summary>A letter in a run: its outline face or −1 for dots, its number or character, and its place in dots.</summary>
internal readonly record struct PlacedGlyph(int Face, int Id, float X, float Y);

/// <summary>A text laid out in one size, in dots from the upper left corner of its first line. Each line begins one letter size below the last.</summary>
internal sealed class TextRun(PlacedGlyph[] glyphs, float width, int lines, DotFont dots, int times, bool bold, int detail)
{
    private readonly GlyphSpot[] spots_ = new GlyphSpot[glyphs.Length];
    private int generation_, pixels_;

    public readonly PlacedGlyph[] Glyphs = glyphs;
    /// <summary>
    /// The width of the text in dots of the game. It's a whole number, so that a layout is the same in every window. Only a text that's laid out in pixels of
    /// the screen may have a fraction.
    /// </summary>
    public readonly float Width = width;
    public readonly int Lines = lines;
    /// <summary>How many times the letters of a dot font are enlarged.</summary>
    public readonly int Times = times;
    /// <summary>
    /// The letters' positions are divided by this to get dots of the game. The number is 1, unless the text is laid out in pixels of the screen.
    /// </summary>
    public readonly int Detail = detail;

    /// <summary>Where the letters stand in the shared texture; outlines are painted for the given size in pixels.</summary>
    public ReadOnlySpan<GlyphSpot> GetSpots(int pixels)
    {
        if (generation_ == GlyphAtlas.Generation && pixels_ == pixels) return spots_;
        // When the shared texture is full, adding a letter empties it: then all letters of the text are fetched once more.
        for (int tries = 0; tries < 2; tries++)
        {
            generation_ = GlyphAtlas.Generation;
            for (int i = 0; i < Glyphs.Length; i++) spots_[i] = GlyphAtlas.Get(Glyphs[i], dots, pixels, bold);
            if (generation_ == GlyphAtlas.Generation) break;
        }
        pixels_ = pixels;
        return spots_;
    }
}
