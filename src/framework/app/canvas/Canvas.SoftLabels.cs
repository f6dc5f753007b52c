namespace lumet.tarn.ui;

/// <summary>The words on the soft keys: 0 left, 1 right, 2 and 3 between them. The words are given in Japanese, and translated when they are drawn.</summary>
public partial class Canvas
{
    public const int SOFT_KEY_1 = 0, SOFT_KEY_2 = 1, SOFT_KEY_3 = 2, SOFT_KEY_4 = 3;

    private readonly string?[] softLabel_ = ["", "", null, null], showSoftLabel_ = ["", "", null, null];
    private readonly List<string> backSoftLabels_ = ["戻る", "back", "中止", "cancel", "ｷｬﾝｾﾙ"], menuSoftLabels_ = ["メニュー", "ﾒﾆｭｰ", "menu"];

    /// <summary>Asks for new labels; they show after the next <see cref="UpdateSoftLabel"/>.</summary>
    public void SetSoftLabel(string? sk1, string? sk2, string? sk3, string? sk4) =>
        (softLabel_[0], softLabel_[1], softLabel_[2], softLabel_[3]) = (sk1, sk2, sk3, sk4);

    public void UpdateSoftLabel() => softLabel_.CopyTo(showSoftLabel_, 0);

    public string? GetSoftLabelL() => showSoftLabel_[0];

    public string? GetSoftLabelR() => showSoftLabel_[1];

    public string? GetSoftLabel(int id) => showSoftLabel_[id];

    /// <summary>The soft key that leads back, −1 when neither the left nor the right one does.</summary>
    public int GetShowBackSoftKey() => FindSoftKey(backSoftLabels_, 2);

    public int GetShowMenuSoftKey() => FindSoftKey(menuSoftLabels_, 2);

    private int FindSoftKey(List<string> words, int keys)
    {
        foreach (string word in words)
            for (int i = 0; i < keys; i++)
                if (word.Equals(showSoftLabel_[i], StringComparison.OrdinalIgnoreCase)) return KEY_SOFT1 << i;
        return -1;
    }
}
