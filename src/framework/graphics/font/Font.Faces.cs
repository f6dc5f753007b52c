namespace lumet.tarn.ui;

public partial class Font
{
    // One style for each typeface ever used; fonts hold its number.
    private static readonly List<GUIStyle> guiStyleTable_ = [];
    private static FontAsset? defaultGUIFont_;
    private static string? defaultGUIFontLanguage_;
    // Typefaces of languages that the player has switched away from: fonts that still have one take the present default.
    private static readonly List<string> invalidFontNames_ = [];

    private static string GetFontKey(FontAsset? font) => font?.Name ?? "*";

    public FontAsset? GetFont() => UpdateGUIFont();

    public GUIStyle? GetGUIStyle() => guiStyleId_ < 0 ? null : guiStyleTable_[guiStyleId_];

    public static int GetGUIStyleId(FontAsset? font)
    {
        for (int i = 0; i < guiStyleTable_.Count; i++)
            if (guiStyleTable_[i].font == font) return i;
        guiStyleTable_.Add(new GUIStyle { font = font });
        return guiStyleTable_.Count - 1;
    }

    /// <summary>The typeface of the present language.</summary>
    public static FontAsset? GetDefaultGUIFont()
    {
        string code = Language.GetLanguageCode();
        if (code == defaultGUIFontLanguage_) return defaultGUIFont_;
        if (defaultGUIFontLanguage_ != null) invalidFontNames_.Add(GetFontKey(defaultGUIFont_));
        Graphics.SetEnableFontOffsetTarn6(true);
        const string name = "Fonts/default";
        string[] parts = code.Trim().ToLowerInvariant().Split('-');
        FontAsset? font = null;
        if (parts.Length > 1) font = FontAsset.Load(name + "-" + parts[0] + "-" + parts[1]);
        if (parts[0] != "") font ??= FontAsset.Load(name + "-" + parts[0]);
        if (Language.Japanese()) font ??= FontAsset.Load(name + "-ja");
        defaultGUIFont_ = font ?? FontAsset.Load(name);
        defaultGUIFontLanguage_ = code;
        invalidFontNames_.Remove(GetFontKey(defaultGUIFont_));
        TextLayout.ClearCache();
        return defaultGUIFont_;
    }

    /// <summary>Whether a letter can be shown.</summary>
    public static bool HasLetter(System.Text.Rune letter) =>
        letter.IsBmp && DotFont.Pick(12, bold: false, fine: false).Font.Find((char)letter.Value) != null || GetDefaultGUIFont()?.FindFace(letter.Value) >= 0;

    /// <summary>The typeface to draw with. A font that still has the typeface of an earlier language takes that of the present one.</summary>
    public FontAsset? UpdateGUIFont()
    {
        FontAsset? font = GetDefaultGUIFont();
        if (GetGUIStyle() is not { } style) return null;
        if (invalidFontNames_.Count > 0 && invalidFontNames_.Contains(GetFontKey(style.font)))
        {
            guiStyleId_ = GetGUIStyleId(font);
            return font;
        }
        return style.font;
    }
}
