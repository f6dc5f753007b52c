/*
 * Lets the player enter a text and hands it to a method once it passes the checks. Init builds the
 * components and sets the limits; Show then stores the method, blanks the canvas's soft labels and
 * starts the panel. Each ComponentAction either ends the entry or starts the panel again,
 * depending on end_. A refused text leads to a Dialog whose answer restarts the panel. An accepted
 * text, or null for going back, goes to the method, and then the former labels return.
 */
using lumet.tarn.native;
using lumet.tarn.panel;

namespace lfw.panel;

/// <summary>Asks for a name and accepts only what the game can show and keep.</summary>
public class MainPanel : FepPanel
{
    public const int TB_OK = 0;
    public const int TB_NG_OVER = 1;
    public const int TB_NG_SYMBOL = 2;
    public const int TB_NG_EMPTY = 3;
    public const int TB_NG_SYMBOL2 = 4;
    public const int TB_NG_WORD = 5;

    public delegate void OnFinishMethod(string? result);

    /// <summary>Added behind a text that the player wrote, as opposed to one that the game proposed.</summary>
    private const char EndMark = '\b';
    /// <summary>
    /// Looked for as a pair: a lone ' or ; passes, whereas each character of prohibition_ is
    /// refused by itself.
    /// </summary>
    private const string Forbidden = "';";

    private Canvas? bkCanvas_;
    private int maxLength_, maxWidth_;
    private char[] prohibition_ = ['/', '|', '<', '>'];
    private string itemName_ = "名前";
    private bool endMark_ = true, trim_;
    private int inputMode_ = TextBox.KANA;
    private bool end_;
    private string? result_;
    private string defaultText_ = "", originalText_ = "";
    private readonly string?[] bkSoftLabels_ = new string?[4];
    private OnFinishMethod? onFinishMethod_;

    public MainPanel() { }

    public MainPanel(string label, string defaultText, int maxLength, int inputMode, string? itemName) =>
        Init(label, defaultText, maxLength, inputMode, itemName);

    public void Init(string label, string defaultText, int maxLength, int inputMode, string? itemName)
    {
        originalText_ = defaultText;
        maxLength_ = maxLength;
        inputMode_ = inputMode;
        itemName_ = itemName ?? itemName_;
        // Every mode but KANA drops the end mark and trims the text. To override this, call
        // SetEndMark and SetTrim after Init.
        if (inputMode != TextBox.KANA) (endMark_, trim_) = (false, true);
        // The limit for languages other than Japanese, rounded down: if the row of w is 45 wide,
        // 58 is allowed. Shorten reads it, so it must be set before the box is made.
        maxWidth_ = (int)(GetStringWidth(new string('w', maxLength)) * 1.3f);
        var box = new TextBox(Language.Japanese() ? defaultText : Shorten(defaultText), 20);
        box.SetInputMode(inputMode);
        box.SetMaxLength(maxLength);
        // Read back from the box, so that Check can recognise an untouched text even if it was
        // shortened.
        defaultText_ = box.GetText()!;
        Add(new Label(label));
        Add(box);
        Add(new Button("決定"));
        Add(new Button("戻る"));
    }

    private string Shorten(string text)
    {
        int length = text.Length;
        while (length > 0 && GetStringWidth(text[..length]) > maxWidth_) length--;
        return text[..length];
    }

    public static int GetStringWidth(string text) => new Font().StringWidth(text);

    /// <summary>
    /// Keeps a copy, so later changes to the caller's array have no effect; null forbids no
    /// characters.
    /// </summary>
    public void SetProhibition(char[]? words) => prohibition_ = (char[]?)words?.Clone() ?? [];

    /// <summary>Opens the panel. The method gets what the player has written, or null when they went back.</summary>
    public virtual void Show(Canvas canvas, OnFinishMethod? onFinishMethod)
    {
        bkCanvas_ = canvas;
        end_ = false;
        onFinishMethod_ = onFinishMethod;
        for (int i = 0; i < bkSoftLabels_.Length; i++) bkSoftLabels_[i] = canvas.GetSoftLabel(i);
        canvas.SetSoftLabel("", "", null, null);
        canvas.UpdateSoftLabel();
        Start();
    }

    public void ReStart() => Start();

    protected override void ComponentAction(Component c, int type, int param)
    {
        if (type == BUTTON_PRESSED)
        {
            // A press on anything but btn1_ counts as going back.
            if (c != btn1_)
            {
                result_ = null;
                end_ = true;
            }
            else if (Check(text_?.GetText() ?? "") is { } refusal)
            {
                var dialog = new Dialog(Dialog.DIALOG_WARNING, "ﾒｯｾｰｼﾞ");
                dialog.SetText(refusal);
                dialog.Show(_ => ReStart());
                // The dialog's answer restarts the panel, so it must not also be restarted below.
                return;
            }
        }
        if (!end_)
        {
            ReStart();
            return;
        }
        // The method runs before the labels are restored, so labels that it sets on this canvas
        // are replaced.
        onFinishMethod_?.Invoke(result_);
        bkCanvas_?.SetSoftLabel(bkSoftLabels_[0], bkSoftLabels_[1], bkSoftLabels_[2], bkSoftLabels_[3]);
    }

    /// <summary>Null when the text is accepted, else what the player is told of why it isn't.</summary>
    private string? Check(string text)
    {
        text = text.Replace('\n', ' ');
        if (trim_) text = text.Trim();
        bool byWidth = maxLength_ > 3 && !Language.Japanese();
        // Limits up to 3 count chars in every language. Above that, Japanese goes by
        // GetStringLength and other languages by drawn width.
        bool tooLong = byWidth ? GetStringWidth(text) > maxWidth_ : (maxLength_ > 3 ? GetStringLength(text) : text.Length) > maxLength_;
        // Each later test overwrites the code, so the last reason found is the one told: a text
        // that is too long and contains / is refused for the /.
        int code = tooLong && !(Config.DEBUG && inputMode_ == TextBox.NUMBER) ? TB_NG_OVER : TB_OK;
        if (text.IndexOfAny(prohibition_) >= 0) code = TB_NG_SYMBOL;
        if (text.Replace(EndMark.ToString(), "").Trim() == "") code = TB_NG_EMPTY;
        if (text.Contains(Forbidden)) code = TB_NG_SYMBOL2;
        if (Config.CHECK_NGWORD_PANEL && text != originalText_.Replace(EndMark.ToString(), "") && LumetPlugin.CheckNgWord(text)) code = TB_NG_WORD;
        if (code != TB_OK) return GetMessage(code, byWidth);
        // An untouched proposal gives back the full original, not the shortened text from the box.
        result_ = text == defaultText_ ? originalText_ : text + EndMark;
        if (!endMark_) result_ = result_.TrimEnd(EndMark);
        end_ = true;
        return null;
    }

    /// <summary>
    /// The first matching case wins. For KANA the limit is told in full-width letters, half of
    /// maxLength_: 10 becomes 5.
    /// </summary>
    private string GetMessage(int code, bool byWidth)
    {
        (string message, string value) = code switch
        {
            TB_NG_OVER when byWidth || !Language.Japanese() => ("内容を短くして下さい", ""),
            TB_NG_OVER when inputMode_ == TextBox.KANA && maxLength_ > 3 => ("全角<0>文字以内にして下さい", (maxLength_ / 2).ToString()),
            TB_NG_OVER => ("<0>文字以内にして下さい", maxLength_.ToString()),
            TB_NG_SYMBOL => ("システムの都合上 <0> は使えません", string.Join(' ', prohibition_)),
            TB_NG_EMPTY => ("<0>を入力して下さい", Language.TranslateText(itemName_, tabCheck: true)),
            TB_NG_SYMBOL2 => ("システムの都合上 <0> は使えません", Forbidden),
            _ => ("入力された言葉（単語）はご使用になれません。", ""),
        };
        // Translated before the value is filled in, so the lookup sees the fixed text with its
        // <0>.
        return Language.TranslateText(message, tabCheck: true).Replace("<0>", value);
    }

    // Offered, but not used by this game.

    public void SetItemName(string name) => itemName_ = name;

    public void SetEndMark(bool mark) => endMark_ = mark;

    public void SetTrim(bool trim) => trim_ = trim;

    public static bool IsSupportsLanguage() => true;
}
