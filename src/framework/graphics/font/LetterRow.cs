namespace lumet.tarn.ui;

/// <summary>Puts the letters of a text beside one another: letters made of dots where the font has them, and outlines for all others.</summary>
internal ref struct LetterRow
{
    private const char FirstIdeograph = '一', LastIdeograph = '\u9FFF', FirstGreek = 'Ͱ', LastCyrillic = 'ԯ';
    private const int None = -1;

    private static readonly List<PlacedGlyph> glyphs_ = [];

    private readonly string text_;
    private readonly FontAsset font_;
    private readonly int size_, times_;
    private readonly DotFont dots_;
    // The baselines, counted from the upper edge of the line: one for letters made of dots, which are centred in the line, and one for letters made of
    // outlines.
    private readonly float dotLine_, outlineLine_;
    private readonly bool avoidsIdeographs_;
    private int at_, lines_ = 1;
    private float x_, width_;

    public LetterRow(string text, FontAsset font, int size, bool bold, bool fine)
    {
        (text_, font_, size_) = (text, font, Math.Max(size, 1));
        (dots_, times_) = DotFont.Pick(size_, bold, fine);
        dotLine_ = (size_ - dots_.Size * times_) / 2 + dots_.Baseline * times_;
        outlineLine_ = MathF.Round(size_ * 0.88f);
        // If the dot font lacks one of the text's Chinese characters, all of them are drawn with an outline font: a mixture would look patched.
        avoidsIdeographs_ = font.IsDots && text.AsSpan().ContainsAnyInRange(FirstIdeograph, LastIdeograph) && LacksIdeographs(text, dots_);
    }

    private static bool LacksIdeographs(string text, DotFont dots)
    {
        foreach (char c in text)
            if (c is >= FirstIdeograph and <= LastIdeograph && dots.Find(c) == null) return true;
        return false;
    }

    private readonly float Top => (lines_ - 1) * size_;

    public TextRun Lay(bool bold, int detail)
    {
        glyphs_.Clear();
        while (at_ < text_.Length)
        {
            char c = text_[at_];
            if (c == '\n') EndLine();
            else if (char.IsControl(c)) at_++;
            else if (FindDots(c) is { } letter)
            {
                Put(c, letter);
                at_++;
            }
            else PutOutlines();
        }
        return new TextRun([.. glyphs_], MathF.Ceiling(Math.Max(width_, x_) - 0.01f) / detail, lines_, dots_, times_, bold, detail);
    }

    private void EndLine()
    {
        width_ = Math.Max(width_, x_);
        x_ = 0;
        lines_++;
        at_++;
    }

    private readonly DotGlyph? FindDots(char c)
    {
        if (!font_.IsDots || avoidsIdeographs_ && c is >= FirstIdeograph and <= LastIdeograph) return null;
        // The font's Greek and Cyrillic letters are as wide as kanji, so only Japanese texts use them.
        return c is >= FirstGreek and <= LastCyrillic && font_.Name != "default-ja" ? null : dots_.Find(c);
    }

    private void Put(char c, DotGlyph letter)
    {
        if (letter.Width > 0) glyphs_.Add(new PlacedGlyph(Face: -1, c, x_, Top + dotLine_));
        x_ += letter.Advance * times_;
    }

    /// <summary>Writes the next letters, as many in a row as one typeface has.</summary>
    private void PutOutlines()
    {
        int start = at_, face = PassRun(), from = glyphs_.Count;
        if (face == None)
        {
            PutSpares(start);
            return;
        }
        x_ = OutlineFace.Get(face).Shape(text_.AsSpan(start, at_ - start), face, size_, x_, glyphs_);
        for (int k = from; k < glyphs_.Count; k++) glyphs_[k] = glyphs_[k] with { Y = glyphs_[k].Y + Top + outlineLine_ };
    }

    /// <summary>Goes on to where another typeface or letters of dots begin, and answers the typeface that writes the letters up to there.</summary>
    private int PassRun()
    {
        int face = FindFace(None);
        do at_ += char.IsSurrogatePair(text_, at_) ? 2 : 1;
        while (at_ < text_.Length && !char.IsControl(text_[at_]) && FindDots(text_[at_]) == null && FindFace(face) == face);
        return face;
    }

    /// <summary>The font for the current character: the one used before it if possible, so that spaces and marks don't change the font.</summary>
    private readonly int FindFace(int before)
    {
        int point = char.IsSurrogatePair(text_, at_) ? char.ConvertToUtf32(text_, at_) : text_[at_];
        return before != None && OutlineFace.Get(before).Has(point) ? before : font_.FindFace(point);
    }

    /// <summary>
    /// Writes characters that no outline font has. The dot font may have them, such as half-width katakana in a Chinese text. Otherwise a letter becomes a
    /// box, and any other character a gap.
    /// </summary>
    private void PutSpares(int start)
    {
        for (; start < at_; start++)
        {
            char c = text_[start];
            if (char.IsLetter(c) && dots_.Find(c) == null) c = '□';
            if (dots_.Find(c) is { } spare) Put(c, spare);
            else x_ += size_ / 2;
        }
    }
}
