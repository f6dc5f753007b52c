namespace lumet.tarn.ui;

/// <summary>
/// A size, style and typeface for texts. Sizes are dots; 0, 1 and 2 may stand for the three presets. Texts in other
/// languages than Japanese are shown smaller where that's switched on. Other threads may measure: the work is done on
/// the engine thread while they wait.
/// </summary>
public partial class Font
{
    public const int SIZE_SMALL = 0;
    public const int SIZE_MEDIUM = 1;
    public const int SIZE_LARGE = 2;
    public const int STYLE_PLAIN = 0;
    public const int STYLE_BOLD = 1;
    public const int STYLE_ITALIC = 2;
    public const int FACE_SYSTEM = 0;
    public const int FACE_MONOSPACE = 1;
    public const int FACE_PROPORTIONAL = 2;

    public static readonly int[] HEIGHT = [12, 24, 30];

    /// <summary>Measures texts as they are, without translating them.</summary>
    public static bool LT_DISABLE_TEXTLAYOUT;

    private static int requestFontScale_ = 100;

    /// <summary>The scale of all texts, in percent.</summary>
    internal static int RequestScale => requestFontScale_;

    private static float requestFontOffset_;

    internal int size_, style_, face_, usedSize_, guiStyleId_ = -1, fontScale_;
    internal bool usePreset_, useFontTexture_;

    /// <summary>
    /// Whether the size is below that of the smallest letters made of dots. The letters are then made of the screen's pixels, not of the game's larger dots.
    /// </summary>
    internal bool IsFine => !usePreset_ && usedSize_ < DotFont.Smallest;

    public Font()
    {
        fontScale_ = requestFontScale_;
        Init();
    }

    public Font(Font font)
    {
        fontScale_ = requestFontScale_;
        Set(font);
    }

    public void Init()
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(Init);
            return;
        }
        guiStyleId_ = GetGUIStyleId(GetDefaultGUIFont());
        face_ = FACE_PROPORTIONAL;
        SetSize(SIZE_SMALL, usePreset: true);
        SetStyle(STYLE_PLAIN);
    }

    public void Set(Font font)
    {
        useFontTexture_ = font.useFontTexture_;
        guiStyleId_ = GetGUIStyleId(font.UpdateGUIFont());
        SetSize(font.size_, font.usePreset_);
        SetStyle(font.style_);
    }

    public void Copy(Font font)
    {
        size_ = font.size_;
        style_ = font.style_;
        face_ = font.face_;
        usedSize_ = font.usedSize_;
        guiStyleId_ = font.guiStyleId_;
        fontScale_ = font.fontScale_;
        usePreset_ = font.usePreset_;
        useFontTexture_ = font.useFontTexture_;
    }

    public void SetSize(int size, bool usePreset)
    {
        size_ = size;
        usePreset_ = usePreset;
        usedSize_ = (usePreset && size is >= 0 and < 3 ? HEIGHT[size] : size) * fontScale_ / 100;
    }

    public int GetSize() => size_;

    /// <summary>The size in use.</summary>
    public int GetHeight() => usedSize_;

    public float GetWidth() => usedSize_ * 0.5f;

    public void SetStyle(int style) => style_ = style;

    public int GetStyle() => style_;

    public bool Equals(Font f) => f.face_ == face_ && f.size_ == size_ && f.style_ == style_;

    /// <summary>The font measures nothing afterwards.</summary>
    public void Dispose() => guiStyleId_ = -1;

    public void AdjustFontSize(float scaleRatio) => UpdateFontScale();

    public void UpdateFontScale()
    {
        if (fontScale_ == requestFontScale_) return;
        fontScale_ = requestFontScale_;
        SetSize(size_, usePreset: true);
    }

    /// <summary>Scales all texts, in percent; fonts take it over when they're next made current.</summary>
    public static void SetScale(int percent) => requestFontScale_ = percent;

    /// <summary>Moves all texts down, in twelfths of their size.</summary>
    public static void SetOffset(float offset) => requestFontOffset_ = offset;

    public float GetOffset()
    {
        float offset = requestFontOffset_;
        if (Language.GetLanguageCode().StartsWith("hi", StringComparison.Ordinal) && GetGUIStyle()?.font is { } font && font.Name != "default-hi")
            offset = -0.5f;
        return offset * usedSize_ / 12;
    }

    public static int GetFontTextureScale() => Config.TARN_EDITOR ? 75 : 100;
}
