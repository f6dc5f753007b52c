/*
 * Measures how wide a text is in this font, and decides how far the font is scaled down for the
 * present language. Calls from other threads are handed to the UI thread; there the text is
 * translated, and markup goes to TextLayout. Other text is measured after the size has been
 * changed for the format or the language, and the old size is set again afterwards. Whether to
 * scale depends on static state shared by all fonts: a lock, and a stack of settings whose top
 * overrides the configuration.
 */
using lumet.tarn.native;

namespace lumet.tarn.ui;

public partial class Font
{
    private static bool localizeSettingLock_;
    /// <summary>
    /// The depth of the stack. The list keeps its length when settings are popped, so only entries
    /// below this count are valid.
    /// </summary>
    private static int localizeSettingCount_;
    private static readonly List<bool> localizeSettingStack_ = [];

    public int StringWidth(string? text) => StringWidth(null, text);

    public int StringWidth(TextFormat? format, string? text)
    {
        if (text == null || guiStyleId_ < 0) return 0;
        if (!UiThread.IsHere) return (int)(StringWidthAway(format, text) + 0.01f);
        text = Language.TranslateText(text, tabCheck: true);
        if (Graphics.PeekAutoTextLayout() && text.Contains('<')) return StringWidth2(format, text);
        // The small addition keeps rounding errors from costing a whole unit: 11.995 gives 12, not
        // 11.
        return (int)(StringWidthF(format, text) + 0.01f);
    }

    public float StringWidthF(string? text) => StringWidthF(null, text);

    public float StringWidthF(TextFormat? format, string? text)
    {
        if (text == null || guiStyleId_ < 0) return 0;
        if (!UiThread.IsHere) return StringWidthAway(format, text);
        if (!LT_DISABLE_TEXTLAYOUT) text = Language.TranslateText(text, tabCheck: true);
        if (Graphics.PeekAutoTextLayout() && text.Contains('<')) return StringWidthF2(format, text);
        int size = size_;
        bool resized = ApplyFormat(format, Language.Japanese());
        // A size named by the format is taken as it is; only texts without one are scaled for the
        // language.
        if ((format == null || format.GetFont() == -1) && IsNeedLocalizeScale())
        {
            SetSize(GetLocalizeScale(), usePreset: true);
            resized = true;
        }
        FontAsset? font = UpdateGUIFont();
        text = Language.AdjustTextCode(this, text);
        float width = useFontTexture_ ? MeasureTexture(text) : font == null ? 0 : Typesetter.Get(text, font, usedSize_, style_ == STYLE_BOLD, IsFine).Width;
        if (resized) SetSize(size, usePreset: true);
        return width;
    }

    // This is a method of its own, as a closure inside StringWidthF would be made by every call, also on the engine thread, which needs none.
    private float StringWidthAway(TextFormat? format, string text) => UiThread.Run(() => StringWidthF(format, text));

    /// <summary>Takes the size that a format names; true when that changes it.</summary>
    internal bool ApplyFormat(TextFormat? format, bool japanese)
    {
        // A format font of -1 names no size. False tells the caller that there is nothing to
        // restore.
        if (format == null || japanese || format.GetFont() == -1 || format.GetFont() == size_) return false;
        SetSize(format.GetFont(), usePreset: true);
        return true;
    }

    /// <summary>
    /// Measures in screen pixels and converts back. At a screen scale of 1.5, size 12 is 18 pixels
    /// before the texture scale is applied, and a width of 90 pixels is returned as 60.
    /// </summary>
    private float MeasureTexture(string text)
    {
        float scale = lumet.host.ScreenArea.Current.Scale * 100;
        int pixels = (int)(scale * usedSize_ / 100 + 0.001f) * GetFontTextureScale() / 100;
        return LumetPlugin.GetFontTextureSize(text, pixels).Width * 100 / scale;
    }

    public int StringWidth2(TextFormat? format, string? text) => (int)(StringWidthF2(format, text) + 0.01f);

    public float StringWidthF2(TextFormat? format, string? text) =>
        text == null || guiStyleId_ < 0 ? 0 : TextLayout.StringWidthF(format, this, text);

    /// <summary>Whether texts in this font are shown smaller, as in other languages than Japanese.</summary>
    public bool IsNeedLocalizeScale() =>
        (localizeSettingCount_ > 0 ? localizeSettingStack_[localizeSettingCount_ - 1] : Config.LOCALIZE_FONT_SCALE)
        && !localizeSettingLock_ && !Language.Japanese() && usedSize_ > 5;

    /// <summary>
    /// Cuts to whole sizes: with 0.83, size 12 gives 10.06 and so 10; with 0.98 it gives 11.
    /// </summary>
    public int GetLocalizeScale()
    {
        float factor = 0.83f;
        if (Config.ASIA_FONT_SCALE)
        {
            string code = Language.GetLanguageCode();
            if (code.StartsWith("ko", StringComparison.OrdinalIgnoreCase) || code.StartsWith("zh", StringComparison.OrdinalIgnoreCase)) factor = 0.98f;
        }
        int size = (int)(factor * usedSize_ + 0.1f);
        // Kanji of eight dots can hardly be told apart.
        if (usedSize_ >= 10 && Language.GetLanguageCode().StartsWith("ja", StringComparison.OrdinalIgnoreCase)) return Math.Max(size, 10);
        // Small letters lose at most one: size 9 would become 7, but stays at 8.
        return usedSize_ < 10 ? Math.Max(size, usedSize_ - 1) : size;
    }

    /// <summary>
    /// A plain flag, not a count: one unlock ends any number of locks. While it's set, no scaling
    /// takes place, whatever the stack says.
    /// </summary>
    public static void LockLocalizeSetting() => localizeSettingLock_ = true;

    public static void UnlockLocalizeSetting() => localizeSettingLock_ = false;

    public static void PushLocalizeSetting(bool enable)
    {
        // Reuses an entry left by an earlier pop, and lets the list grow only at a new greatest
        // depth.
        if (localizeSettingCount_ == localizeSettingStack_.Count) localizeSettingStack_.Add(enable);
        else localizeSettingStack_[localizeSettingCount_] = enable;
        localizeSettingCount_++;
    }

    public static void PopLocalizeSetting()
    {
        // A pop on an empty stack does nothing.
        if (localizeSettingCount_ > 0) localizeSettingCount_--;
    }

    /// <summary>
    /// Empties the stack, so that the configuration decides again; the lock stays as it is.
    /// </summary>
    public static void ClearLocalizeSettings() => localizeSettingCount_ = 0;
}
