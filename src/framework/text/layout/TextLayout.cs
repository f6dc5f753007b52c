namespace lumet.tarn.ui;

/// <summary>
/// A text with markup, broken into lines in a box. Screens with a talk window keep one, call <see cref="Frame"/> in every update and
/// show the text letter by letter; everybody else uses the static Draw.
/// </summary>
public sealed partial class TextLayout : IDisposable
{
    private const int RubyScale = 40, EmphasisScale = 75;

    // Words that stand for others in all texts.
    private static readonly Dictionary<string, string> replaceTable_ = [];

    private Font font_ = new();
    private int color_ = Graphics.BLACK, lineSpace_ = Graphics.lineSpacing_, anchor_ = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
    private string text_ = "";
    private TextBlock[] textBlocks_ = [];
    // How many characters and inline pictures the text has.
    private int length_;
    // −1 for no limit.
    private float width_ = -1, height_ = -1;
    private float textWidth_, scaleRatio_ = 100;
    private int requestFontSize_ = -1;
    private bool format_, multiLine_ = true, adjustFontSize_, isButtonMacro_, rubyEnable_;
    // Whether the text is shown smaller where it doesn't fit.
    private readonly bool autoScale_;
    private bool localizeFontEnable_;
    // Whether lines end between phrases where there's room for it, in languages without blanks.
    private bool keepsPhrases_;
    private Canvas.InputDevices inputDevice_;

    /// <summary>Hears of every text that's shown smaller because its box is too small.</summary>
    internal static Action<string>? Shrunk { get; set; }

    /// <summary>Whether some of the text lies outside of the box.</summary>
    public bool overArea_;

    public TextLayout() : this(!Language.Japanese(), localizeFontEnable: true) { }

    public TextLayout(bool autoScale, bool localizeFontEnable)
    {
        autoScale_ = autoScale;
        localizeFontEnable_ = localizeFontEnable;
    }

    // Settings. They take effect with the next SetText.

    public void SetSize(float width, float height) => (width_, height_) = (width, height);

    public void SetFontSize(int size)
    {
        adjustFontSize_ = false;
        font_.SetSize(size, usePreset: true);
    }

    public Font GetFont() => font_;

    public void SetColor(int color) => color_ = color;

    public void SetAnchor(int anchor) => anchor_ = anchor;

    public void SetLineSpace(int space) => lineSpace_ = space;

    // What was laid out

    public string GetText() => text_;

    public int GetTextWidth() => (int)(textWidth_ + 0.9f);

    /// <summary>The height down to the lower edge of the last line.</summary>
    public int GetHeight()
    {
        float bottom = -0.9f;
        foreach (TextBlock block in textBlocks_)
            if (block.Text != "") bottom = Math.Max(bottom, block.Y + block.Font.usedSize_);
        return (int)(bottom + 0.9f);
    }

    /// <summary>The size that's drawn; −1 without a text.</summary>
    public int GetRenderingFontSize() => textBlocks_.Length > 0 ? textBlocks_[0].Font.usedSize_ : -1;

    public static string Replace(string text, string? args)
    {
        text = StringUtil.Replace(text, args);
        foreach ((string from, string to) in replaceTable_) text = text.Replace(from, to, StringComparison.Ordinal);
        return text;
    }

    /// <summary>Lays a text out. It's shown from the first letter on as <see cref="Frame"/> goes on, or whole after <see cref="Flush"/>.</summary>
    public void SetText(string? text)
    {
        Language.TranslateConsoleText(Replace(text ?? "", null), out text);
        text_ = SeparatePages(text);
        pos_ = 0;
        beginTime_ = timeOffset_ = 0;
        isButtonMacro_ = text_.Contains("<btn=");
        inputDevice_ = Canvas.GetInstance().GetCurrentInputDevice();
        if (!adjustFontSize_ && multiLine_)
        {
            Compensate(font_);
            adjustFontSize_ = true;
        }
        Build();
    }

    /// <summary>Puts each "&lt;ff&gt;", which ends a page, on a line of its own.</summary>
    private static string SeparatePages(string text)
    {
        if (!text.Contains("<ff>", StringComparison.OrdinalIgnoreCase)) return text;
        string[] pages = text.Replace("<FF>", "<ff>").Split("<ff>", StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < pages.Length; i++)
        {
            if (i > 0 && !pages[i].StartsWith("<br>", StringComparison.OrdinalIgnoreCase) && pages[i][0] != '\n') pages[i] = "<br>" + pages[i];
            if (i < pages.Length - 1 && !pages[i].EndsWith("<br>", StringComparison.OrdinalIgnoreCase) && pages[i][^1] != '\n') pages[i] += "<br>";
        }
        return string.Join("<ff>", pages);
    }

    /// <summary>Takes the scale of all texts off the font. SetSize puts it on once more, so it's taken off twice.</summary>
    private static void Compensate(Font font) => font.SetSize(font.usedSize_ * 100 / Font.RequestScale * 100 / Font.RequestScale, font.usePreset_);

    /// <summary>Breaks the text into blocks, with a smaller font if the box is too small. The layout's own font stays as it is.</summary>
    private void Build()
    {
        Font own = font_;
        font_ = new Font();
        font_.Copy(own);
        requestFontSize_ = -1;
        try
        {
            keepsPhrases_ = multiLine_ && !Language.IsWakachiStyle();
            BuildBlocks();
            if (keepsPhrases_ && height_ > 0 && IsTooLarge())
            {
                keepsPhrases_ = false;
                BuildBlocks();
                if (!autoScale_ && IsTooLarge())
                {
                    keepsPhrases_ = true;
                    BuildBlocks();
                }
            }
            while (autoScale_ && height_ > 0 && IsTooLarge() && font_.usedSize_ > 1)
            {
                font_.SetSize(font_.usedSize_ - 1, usePreset: false);
                BuildBlocks();
            }
            if (font_.usedSize_ < own.usedSize_) Shrunk?.Invoke(text_);
            if (autoScale_ && multiLine_ && height_ > 0) height_ = Math.Max(height_, GetHeight());
            length_ = 0;
            foreach (TextBlock block in textBlocks_) length_ += block.Units;
            if (Language.Japanese()) PlaceRubies();
        }
        finally
        {
            font_ = own;
        }
    }

    private bool IsTooLarge() => multiLine_ ? height_ + 1 < GetHeight() : width_ > 0 && width_ < textWidth_;

    private void BuildBlocks()
    {
        overArea_ = false;
        textBlocks_ = [];
        if (text_ == "") return;
        bool adjust = Language.AdjustTextCodeEnable;
        Graphics.PushAutoTextLayout(false);
        if (!localizeFontEnable_) Font.PushLocalizeSetting(false);
        bool smaller = font_.IsNeedLocalizeScale();
        var font = new Font();
        font.Copy(font_);
        if (smaller)
        {
            font.SetSize(font.GetLocalizeScale(), usePreset: true);
            Font.PushLocalizeSetting(false);
        }
        if (requestFontSize_ == -1) requestFontSize_ = font.usedSize_;
        try
        {
            string text = Language.AdjustTextCode(font, Language.TranslateText(text_, tabCheck: true));
            Font.LT_DISABLE_TEXTLAYOUT = true;
            Language.AdjustTextCodeEnable = false;
            textBlocks_ = new BlockBuilder(this, font, ShowKeys(text).Replace("<br>", "\n")).Build();
        }
        finally
        {
            Language.AdjustTextCodeEnable = adjust;
            Font.LT_DISABLE_TEXTLAYOUT = false;
            if (smaller) Font.PopLocalizeSetting();
            if (!localizeFontEnable_) Font.PopLocalizeSetting();
            Graphics.PopAutoTextLayout();
        }
        if (width_ == -1 || autoScale_) return;
        foreach (TextBlock block in textBlocks_)
            overArea_ |= block.X + block.Width > width_ || height_ != -1 && block.Y + block.Font.usedSize_ > height_;
    }

    /// <summary>Without a gamepad in use, its buttons show as the keys that do the same.</summary>
    private string ShowKeys(string text) => !isButtonMacro_ || inputDevice_ == Canvas.InputDevices.Joystick ? text
        : text.Replace("<btn=16,1>/<btn=29,0>", "<kbd=17,1><kbd=16,1><kbd=19,1><kbd=18,1>").Replace("<btn=3>/<btn=0>", "<kbd=0,1>")
            .Replace("<btn=10>", "<kbd=10,2>").Replace("<btn=", "<kbd=");

    public void Dispose()
    {
        textBlocks_ = [];
        text_ = "";
        font_.Dispose();
    }
}
