using System.Text;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>One line of text that the player edits, with the usual keys and with the system's input method.</summary>
public sealed class TextField(string text, int maxLength)
{
    private readonly StringBuilder text_ = new(text);
    private readonly HashSet<KeyCode> held_ = [];
    /// <summary>The selection reaches from the caret to this place.</summary>
    private int anchor_ = text.Length;

    /// <summary>Where the next letter goes.</summary>
    public int Caret { get; private set; } = text.Length;
    public int SelectionStart => Math.Min(anchor_, Caret);
    public int SelectionEnd => Math.Max(anchor_, Caret);

    /// <summary>The text that the input method is still composing, and the place in this text where the next letter goes.</summary>
    public string Composition { get; private set; } = "";
    public int CompositionCaret { get; private set; }

    public string Text => text_.ToString();

    /// <summary>Called when a letter had no more room, or can't be shown.</summary>
    public Action? Refused { get; init; }

    /// <summary>Whether the game can show a letter. If not, the letter is refused: a name made of such letters would look empty.</summary>
    public Func<Rune, bool>? CanShow { get; init; }

    private bool IsShiftHeld => held_.Contains(KeyCode.LeftShift) || held_.Contains(KeyCode.RightShift);

    private bool IsCommandHeld =>
        held_.Contains(KeyCode.LeftControl) || held_.Contains(KeyCode.RightControl) || held_.Contains(KeyCode.LeftCommand)
            || held_.Contains(KeyCode.RightCommand);

    public void SelectAll() => (anchor_, Caret) = (0, text_.Length);

    /// <param name="extends">True lets the selection reach to the new place, false leaves nothing selected.</param>
    public void MoveTo(int place, bool extends)
    {
        Caret = Math.Clamp(place, 0, text_.Length);
        if (!extends) anchor_ = Caret;
    }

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
                CompositionCaret = e.Code > 0 && e.Code <= Composition.Length ? e.Code : Composition.Length;
                break;
            case InputKind.KeyDown:
                held_.Add((KeyCode)e.Code);
                if (Composition == "") Press((KeyCode)e.Code);
                break;
            case InputKind.KeyUp:
                held_.Remove((KeyCode)e.Code);
                break;
        }
    }

    private void Press(KeyCode key)
    {
        switch (key)
        {
            case KeyCode.Backspace: Erase(IsCommandHeld ? GetWordStart(Caret) : Back(Caret)); break;
            case KeyCode.Delete: Erase(IsCommandHeld ? GetWordEnd(Caret) : Next(Caret)); break;
            case KeyCode.LeftArrow: Move(IsCommandHeld ? GetWordStart(Caret) : Back(Caret), SelectionStart); break;
            case KeyCode.RightArrow: Move(IsCommandHeld ? GetWordEnd(Caret) : Next(Caret), SelectionEnd); break;
            case KeyCode.Home: MoveTo(0, IsShiftHeld); break;
            case KeyCode.End: MoveTo(text_.Length, IsShiftHeld); break;
            case KeyCode.A when IsCommandHeld: SelectAll(); break;
            case KeyCode.C when IsCommandHeld: Copy(); break;
            case KeyCode.X when IsCommandHeld && Copy(): Erase(Caret); break;
            case KeyCode.V when IsCommandHeld: Insert(Platform.Host.Device.Clipboard); break;
        }
    }

    /// <summary>While something is selected, an arrow key without shift ends that, and the caret goes to the selection's edge.</summary>
    private void Move(int place, int edge) => MoveTo(anchor_ != Caret && !IsShiftHeld ? edge : place, IsShiftHeld);

    private bool Copy()
    {
        if (anchor_ == Caret) return false;
        Platform.Host.Device.Clipboard = text_.ToString(SelectionStart, SelectionEnd - SelectionStart);
        return true;
    }

    /// <summary>Takes the selection out, or what lies between the caret and a place.</summary>
    private void Erase(int place)
    {
        if (anchor_ == Caret) anchor_ = place;
        int start = SelectionStart;
        text_.Remove(start, SelectionEnd - start);
        anchor_ = Caret = start;
    }

    /// <summary>Erases what's selected, or the letter before the caret.</summary>
    public void EraseBack() => Erase(Back(Caret));

    public void Insert(string? typed)
    {
        if (string.IsNullOrEmpty(typed)) return;
        Erase(Caret);
        bool isCut = false;
        foreach (Rune letter in typed.EnumerateRunes())
        {
            if (Rune.IsControl(letter)) continue;
            if (text_.Length + letter.Utf16SequenceLength > maxLength || CanShow?.Invoke(letter) == false)
            {
                isCut = true;
                continue;
            }
            text_.Insert(Caret, letter.ToString());
            anchor_ = Caret += letter.Utf16SequenceLength;
        }
        if (isCut) Refused?.Invoke();
    }

    // Some letters are two chars long.

    private int Back(int at) => at < 1 ? 0 : at > 1 && char.IsLowSurrogate(text_[at - 1]) ? at - 2 : at - 1;

    private int Next(int at) => at >= text_.Length ? text_.Length : char.IsHighSurrogate(text_[at]) ? Math.Min(at + 2, text_.Length) : at + 1;

    private int GetWordStart(int at)
    {
        while (at > 0 && text_[at - 1] == ' ') at--;
        while (at > 0 && text_[at - 1] != ' ') at--;
        return at;
    }

    private int GetWordEnd(int at)
    {
        while (at < text_.Length && text_[at] == ' ') at++;
        while (at < text_.Length && text_[at] != ' ') at++;
        return at;
    }
}
