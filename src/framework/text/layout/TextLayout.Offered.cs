using lumet.tarn.type;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class TextLayout
{
    public static void SetCacheSize(int size)
    {
        ClearCache();
        cacheSize_ = size;
    }

    /// <summary>The size of readings, in percent of the letters that they stand over.</summary>
    public static int GetRubyFontScale() => RubyScale;
    public static int GetEmphasisFontScale() => EmphasisScale;

    public static void SetButtonVisible(bool visible) => buttonVisible_ = visible;

    public static bool IsButtonVisible() => buttonVisible_;

    /// <summary>For developers: frames this text in red when it's drawn smaller than this size. −1 stands for the font's own size, 0 ends the check.</summary>
    public void SetTextCheckSize(int size)
    {
        if (Config.DEBUG) textCheckSize_ = size;
    }

    public static RectF Draw(Graphics g, string? text, float x, float y, int color, int anchor, bool ruby) =>
        Draw(null, g, text, x, y, -1, -1, color, lineSpace: Graphics.lineSpacing_, anchor, ruby);

    public static float StringWidthF(Font font, string? text) => StringWidthF(null, font, text);

    public static void RemovePictograph(string key) => pictographList_.Remove(key);

    public static void ClearPictographs() => pictographList_.Clear();

    public static void SetPictographVisible(bool visible) => pictographVisible_ = visible;

    public static bool IsPictographVisible() => pictographVisible_;

    /// <summary>Lines of a word, "|" and its reading.</summary>
    public static void AddRuby(string source)
    {
        foreach (string line in source.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = line.Split('|');
            if (parts.Length < 2) Log.Info("ルビの解析失敗:" + line);
            else AddRuby(parts[0], parts[1]);
        }
    }

    public static void AddRuby(string word, string ruby)
    {
        word = word.Trim();
        string[] parts = ruby.Trim().Split('/');
        if (word == "") return;
        if (parts.Length > 1 && parts.Length != word.Length) Log.Info("ルビの数が不一致:" + word + "|" + ruby);
        if (!rubyTable_.TryGetValue(word[0], out List<Ruby>? list)) rubyTable_[word[0]] = list = [];
        list.Add(new Ruby(word, parts));
    }

    public static void ClearRuby() => rubyTable_.Clear();

    /// <summary>The height down to the lower edge of the letters that are shown so far.</summary>
    public int GetNextHeight()
    {
        int bottom = 0;
        long units = pos_ / Unit;
        foreach (TextBlock block in textBlocks_)
        {
            if (units <= 0) break;
            if (block.Text != "") bottom = Math.Max(bottom, (int)(block.Y + block.Font.usedSize_));
            units -= block.Units;
        }
        return bottom;
    }

    /// <summary>The width of the letters that are shown so far, for a text of one line.</summary>
    public int StringWidth()
    {
        long units = pos_ / Unit;
        float right = 0;
        foreach (TextBlock block in textBlocks_)
        {
            if (units <= 0) break;
            right = block.X - textBlocks_[0].X
                + (block.Units <= units || block.Text == "" ? block.Width : block.Font.StringWidthF(block.Text[..(int)units]));
            units -= block.Units;
        }
        return (int)right;
    }

    public void SetFont(Font font)
    {
        adjustFontSize_ = false;
        font_ = new Font();
        font_.Copy(font);
    }

    public int GetColor() => color_;

    public int GetAnchor() => anchor_;

    public int GetLineSpace() => lineSpace_;

    /// <summary>Commas and full stops may stand beyond the right edge.</summary>
    public void SetTextFormat(bool enable) => format_ = enable;

    public void SetLocalizeFontEnable(bool enable) => localizeFontEnable_ = enable;

    public void SetRubyEnable(bool enable) => rubyEnable_ = enable;

    public void SetGraphicsScale(float ratio) => scaleRatio_ = ratio;

    public float GetTextWidthF() => textWidth_;

    public float GetRenderingWidthF() => width_;

    public float GetRenderingHeightF() => height_;

    public int GetRenderingWidth() => (int)width_;

    public int GetRenderingHeight() => (int)height_;

    /// <summary>The size that the text would have if there were room enough.</summary>
    public int GetRenderingRequestFontSize() => textBlocks_.Length > 0 ? requestFontSize_ : -1;

    public int GetLineHeight()
    {
        if (textBlocks_.Length > 0) return textBlocks_[0].Font.usedSize_;
        var font = new Font();
        font.Copy(font_);
        if (!adjustFontSize_ && multiLine_) Compensate(font);
        if (localizeFontEnable_ && font.IsNeedLocalizeScale()) font.SetSize(font.GetLocalizeScale(), usePreset: true);
        return font.usedSize_;
    }

    public int GetLineStep() => GetLineHeight() + lineSpace_;

    /// <summary>Cuts the box down to whole lines.</summary>
    public void AdjustSize() => height_ = GetLineStep() * (int)((height_ + lineSpace_) / GetLineStep()) - lineSpace_;

    /// <summary>Replaces a word in all texts that are set from now on.</summary>
    public static void SetReplaceWord(string from, string to) => replaceTable_[from] = to;

    public static string? RemoveTag(string? text) => text == null ? null : Markup.Remove(text);

    public static string? RemovePositionTag(string? text) => text == null ? null : Markup.RemovePlaces(text);

    public static string? RemoveColorTag(string? text) => text == null ? null : Markup.RemoveColors(text);
}
