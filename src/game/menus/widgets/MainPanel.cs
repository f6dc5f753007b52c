namespace form;

/// <summary>Asks for a name of the realm.</summary>
public sealed class MainPanel(string label, string defaultText, int maxLength = Define.MAX_KING_NAME_LENGTH)
    : lfw.panel.MainPanel(label, defaultText, maxLength, lumet.tarn.panel.TextBox.KANA, null);
