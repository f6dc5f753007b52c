namespace system.panel;

/// <summary>A line of text for the online screens: codes, names, messages.</summary>
public class InputPanel : lfw.panel.MainPanel
{
    public InputPanel() { }

    public InputPanel(string label, string defaultText, int maxLength, int inputMode, string? itemName) : base(label, defaultText, maxLength, inputMode,
        itemName)
    { }
}
