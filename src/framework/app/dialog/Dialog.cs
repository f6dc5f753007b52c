using lumet.tarn.form;
using lumet.tarn.native;

namespace lumet.tarn.ui;

/// <summary>
/// A message with buttons. In the game it's a screen of its own that answers later: what comes after the answer belongs into the
/// method given to <see cref="Show(OnFinishMethod)"/>.
/// </summary>
public class Dialog
{
    public const int DIALOG_INFO = 0;
    public const int DIALOG_WARNING = 1;
    public const int DIALOG_ERROR = 2;
    public const int DIALOG_YESNO = 3;
    public const int DIALOG_YESNOCANCEL = 4;

    public const int BUTTON_OK = 1;
    public const int BUTTON_CANCEL = 2;
    public const int BUTTON_YES = 4;
    public const int BUTTON_NO = 8;

    public delegate void OnFinishMethod(int result);

    private readonly int type_;
    private readonly string title_;
    private string msg_ = "";
    private string[]? cmds_;
    private string? url_;
    private int result_;
    private OnFinishMethod? onFinishMethod_;

    public Dialog(int type, string title)
    {
        type_ = type;
        title_ = Language.TranslateText(title);
    }

    private static readonly List<Dialog> open_ = [];

    /// <summary>The open dialog; if several are open, the uppermost.</summary>
    public static Dialog? Current
    {
        get
        {
            lock (open_) return open_.LastOrDefault();
        }
    }

    internal static void ForgetAll()
    {
        lock (open_) open_.Clear();
    }

    /// <summary>The text may end with a tab and a web address, which a positive answer opens.</summary>
    public void SetText(string msg)
    {
        string[] parts = StringUtil.Split(msg, "\t");
        msg_ = Language.TranslateText(parts.Length > 0 ? parts[0] : "").Replace("<br>", "\n");
        url_ = parts.Length > 1 ? parts[1] : null;
    }

    /// <summary>
    /// The answer that is chosen when the dialog opens: the first button's, unless this is set. Where an answer can cost the player something, set a harmless
    /// one.
    /// </summary>
    public int FirstChoice { get; init; }

    public void SetButtons(string[] buttons) => cmds_ = buttons;

    private string? Captions => cmds_ == null ? null : string.Join(",", cmds_);

    /// <summary>The answer, or −1 when it comes later.</summary>
    public int Show() => ShowSelection();

    public int ShowSelection()
    {
        if (Config.GUI_DIALOG)
        {
            onFinishMethod_ = null;
            Start();
            return -1;
        }
        int result = LumetPlugin.ShowDialog(type_, title_, msg_, Captions);
        OpenLink(result);
        Canvas.GetInstance().ClearKeyBuffer();
        return result;
    }

    public void Show(OnFinishMethod? method)
    {
        if (!Config.GUI_DIALOG)
        {
            method?.Invoke(ShowSelection());
            return;
        }
        onFinishMethod_ = method;
        Start();
    }

    private void Start()
    {
        lock (open_) open_.Add(this);
        result_ = -1;
        DialogForm.Start(type_, title_, msg_, Captions, FirstChoice, this);
    }

    /// <summary>Called when the dialog's screen has closed.</summary>
    public void Finish()
    {
        result_ = DialogForm.GetResult();
        lock (open_) open_.Remove(this);
        onFinishMethod_?.Invoke(result_);
        OpenLink(result_);
    }

    private void OpenLink(int result)
    {
        if (url_ != null && result is BUTTON_YES or BUTTON_OK) Canvas.OpenBrowser(url_);
    }

    // Offered, but not used by this game.

    public void SetSoftLabel(int key, string label) { }

    // These do nothing: the dialog's screen has a look of its own.

    public void SetFont(Font font) { }

    public void SetBackground(int argb) { }
}
