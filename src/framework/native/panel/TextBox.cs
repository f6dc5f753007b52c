namespace lumet.tarn.panel;

public sealed class TextBox(string text, int columns) : Component
{
    public const int DISPLAY_ANY = 0;
    public const int DISPLAY_PASSWORD = 0;
    public const int NUMBER = 0;
    public const int ALPHA = 1;
    public const int KANA = 2;

    public int Columns { get; } = columns;
    public int InputMode { get; private set; } = KANA;
    public int MaxLength { get; private set; }
    /// <summary>The text, without the backspaces that keep a text from being translated; null when the player gave up.</summary>
    public string? Text { get; set; } = text.Replace("\b", "");

    public void SetInputMode(int mode) => InputMode = mode;

    public void SetMaxLength(int length) => MaxLength = length;

    public string? GetText() => Text;
}
