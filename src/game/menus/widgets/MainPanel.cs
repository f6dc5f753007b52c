namespace form;

/// <summary>The panel in which the player types a name: that of the realm's ruler, a town or a resident.</summary>
public sealed class MainPanel(string label, string defaultText, int maxLength = Define.MAX_KING_NAME_LENGTH)
    : lfw.panel.MainPanel(label, defaultText, maxLength, lumet.tarn.panel.TextBox.KANA, null);
