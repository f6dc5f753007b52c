using lumet.tarn.native;

namespace lumet.tarn.panel;

/// <summary>
/// Asks the player for a line of text: a label, a text box and two buttons. The application shows it; the answer comes as a press
/// of one of the buttons.
/// </summary>
public abstract class FepPanel
{
    public const int SOFT_KEY_1 = 0;
    public const int SOFT_KEY_2 = 1;
    public const int BUTTON_PRESSED = 1;
    public const int SELECTION_CHANGED = 2;
    public const int TEXT_CHANGED = 3;

    protected Label? label_;
    protected TextBox? text_;
    protected Button? btn1_, btn2_;

    /// <summary>The panel that's open, or null.</summary>
    public static FepPanel? Current { get; private set; }

    public static FepPanel? GetInstance() => Current;

    public static bool IsOpen() => Current != null;

    protected abstract void ComponentAction(Component c, int type, int param);

    public void Add(Component? component)
    {
        switch (component)
        {
            case Label label: label_ = label; break;
            case TextBox box: text_ = box; break;
            case Button button when btn1_ == null: btn1_ = button; break;
            case Button button: btn2_ = button; break;
        }
    }

    public void Start()
    {
        Current = this;
        LumetPlugin.StartFepPanel(label_?.Text ?? "", text_?.Text ?? "", text_?.InputMode ?? 0, btn1_?.Label ?? "OK", btn2_?.Label ?? "", text_?.MaxLength
            ?? 0);
    }

    /// <summary>Called once a frame; true when the player has answered.</summary>
    public bool Update()
    {
        if (!LumetPlugin.IsFepPanelFinish()) return false;
        Current = null;
        string?[] result = LumetPlugin.GetFepPanelResult();
        if (text_ != null) text_.Text = result[1];
        ComponentAction((result[0] != null ? btn1_ : btn2_)!, BUTTON_PRESSED, 0);
        return true;
    }

    /// <summary>The length in half-width units: printable ASCII and half-width katakana count one, all others two.</summary>
    public static int GetStringLength(string s)
    {
        int length = 0;
        foreach (char c in s) length += IsSimpleChara(c) ? 1 : 2;
        return length;
    }

    public static bool IsSimpleChara(char c) => c is >= ' ' and <= '~' or >= '\uFF61' and <= '\uFF9F';

    // Offered, but not used by this game.

    /// <summary>The answer comes later, through <see cref="Update"/>: nobody may stop the game for it.</summary>
    public void Show() => Start();
}
