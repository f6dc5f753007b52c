using System.Text;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>One line that the player edits: typed text, the input method's composition, and the usual keys.</summary>
public sealed class TextField(string text, int maxLength)
{
    private readonly StringBuilder text_ = new(text);

    /// <summary>Where the next letter goes.</summary>
    public int Caret { get; private set; } = text.Length;
    /// <summary>What the input method hasn't handed over yet.</summary>
    public string Composition { get; private set; } = "";

    public string Text => text_.ToString();

    public void Handle(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.Text:
                Composition = "";
                Insert(e.Text);
                break;
            case InputKind.Composition:
                Composition = e.Text ?? "";
                break;
            case InputKind.KeyDown when Composition == "":
                Press((KeyCode)e.Code);
                break;
        }
    }

    private void Press(KeyCode key)
    {
        switch (key)
        {
            case KeyCode.Backspace when Caret > 0:
                int from = Back(Caret);
                text_.Remove(from, Caret - from);
                Caret = from;
                break;
            case KeyCode.Delete when Caret < text_.Length:
                text_.Remove(Caret, Next(Caret) - Caret);
                break;
            case KeyCode.LeftArrow: Caret = Back(Caret); break;
            case KeyCode.RightArrow: Caret = Next(Caret); break;
            case KeyCode.Home: Caret = 0; break;
            case KeyCode.End: Caret = text_.Length; break;
            case KeyCode.V when KInput.GetKey(KeyCode.LeftControl) || KInput.GetKey(KeyCode.RightControl)
                || KInput.GetKey(KeyCode.LeftCommand) || KInput.GetKey(KeyCode.RightCommand):
                Insert(Platform.Host.Device.Clipboard);
                break;
        }
    }

    // Some letters are two chars long.

    private int Back(int at) => at < 1 ? 0 : at > 1 && char.IsLowSurrogate(text_[at - 1]) ? at - 2 : at - 1;

    private int Next(int at) => at >= text_.Length ? text_.Length : char.IsHighSurrogate(text_[at]) ? Math.Min(at + 2, text_.Length) : at + 1;

    private void Insert(string? typed)
    {
        foreach (Rune letter in (typed ?? "").EnumerateRunes())
        {
            if (Rune.IsControl(letter) || text_.Length + letter.Utf16SequenceLength > maxLength) continue;
            text_.Insert(Caret, letter.ToString());
            Caret += letter.Utf16SequenceLength;
        }
    }
}
