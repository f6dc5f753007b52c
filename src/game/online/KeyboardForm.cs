using lumet.tarn.panel;

using system.panel;

namespace system.form;

/// <summary>Asks for a line of text. Whoever pushed it reads the answer when it's gone.</summary>
public sealed class KeyboardForm() : MyFormBase(FORMID_KEYBOARD)
{
    public const int FORMID_KEYBOARD = 910;

    private string title_ = "", text_ = "";
    private int maxLength_;
    private bool isShown_;

    /// <summary>A mark by which the caller knows the question again.</summary>
    public int inputID_ = -1;
    /// <summary>The answer: the text as it was before when the player went back, and null until there's one.</summary>
    public string? resultText_;
    /// <summary>The player has entered something.</summary>
    public bool isChange_;

    public static KeyboardForm MakeKeyboardForm(int inputID, string title, string text, int maxLength) =>
        new() { inputID_ = inputID, title_ = title, text_ = text, maxLength_ = maxLength };

    public override string ToString() => nameof(KeyboardForm);

    public override bool Init()
    {
        base.Init();
        isShown_ = false;
        SetSoftLabel("", "", null, null);
        return true;
    }

    public override bool Update()
    {
        base.Update();
        if (isShown_) return Pop();
        isShown_ = true;
        new InputPanel(title_, text_, maxLength_, TextBox.KANA, null).Show(canvas_, text => (isChange_, resultText_) = (text != null, text ?? text_));
        return true;
    }

}
