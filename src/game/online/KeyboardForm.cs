using lumet.tarn.panel;

using system.panel;

namespace system.form;

/// <summary>Asks for a line of text. When it has closed, whoever opened it reads the answer in <see cref="resultText_"/>.</summary>
public sealed class KeyboardForm() : MyFormBase(FORMID_KEYBOARD)
{
    public const int FORMID_KEYBOARD = 910;

    private string title_ = "", text_ = "";
    private int maxLength_;
    private bool isShown_;

    /// <summary>A number of the caller's choice, by which it knows which question was answered.</summary>
    public int inputID_ = -1;
    /// <summary>The answer: null until the player has entered a text or gone back, which leaves the old text.</summary>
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
