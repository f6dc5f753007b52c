namespace main;

// The soft keys. Each is known by the number of its label.
public sealed partial class AppData
{
    public const int SOFT_NONE = 0;
    public const int SOFT_KETTEI = 1;
    public const int SOFT_SYURYOU = 2;
    public const int SOFT_MODORU = 3;
    public const int SOFT_HAI = 4;
    public const int SOFT_IIE = 5;
    public const int SOFT_KAKUNIN = 6;
    public const int SOFT_SAVE = 7;
    public const int SOFT_MENU = 8;
    public const int SOFT_MY = 9;
    public const int SOFT_HIGH_RANK = 10;
    public const int SOFT_SITE = 11;
    public const int SOFT_REKIDAI = 12;
    public const int SOFT_WEEK = 13;
    public const int SOFT_FLOOR = 14;
    public const int SOFT_PASSWORD = 15;
    public const int SOFT_RENAME = 16;
    public const int SOFT_ROTATE = 17;
    public const int SOFT_REMOVE = 18;
    public const int SOFT_SWITCH = 19;
    public const int SOFT_CANCEL = 20;
    public const int SOFT_NEXT = 21;
    public const int SOFT_CLOSE = 22;
    public const int SOFT_SUPPORT = 23;
    public const int SOFT_OMAKASE = 24;
    public const int SOFT_ZENBU = 25;
    public const int SOFT_NAKAMI = 26;
    public const int SOFT_RIREKI = 27;
    public const int SOFT_YOSOU = 28;
    public const int SOFT_FOCUS = 29;
    public const int SOFT_ALL_RETURN = 30;
    public const int SOFT_ORDER = 31;
    public const int SOFT_RESTORE = 32;
    public const int SOFT_RESET = 33;
    public const int SOFT_X1 = 34;
    public const int SOFT_X10 = 35;
    public const int SOFT_X50 = 36;
    public const int SOFT_KIYAKU = 37;
    public const int SOFT_SETTING = 38;
    public const int SOFT_ALL_GO = 39;

    public static string[] softLabels_ => SoftLabels.Names;

    /// <summary>Whether a soft key with this label was pressed. If so, the key's sound is played.</summary>
    public bool IsPushSoftLabel(int softlabel)
    {
        if (!IsPushSoftLabel(softlabel, 0)) return false;
        PlaySe(softlabel == SOFT_MODORU ? Sounds.SeClickHigh : Sounds.SeClickLow);
        return true;
    }

    /// <summary>Whether a soft key with this label, or the given other key, was pressed. No sound is played.</summary>
    public bool IsPushSoftLabel(int softlabel, int key)
    {
        if ((uint)softlabel >= (uint)softLabels_.Length) return false;
        string label = softLabels_[softlabel];
        return IsPushed(canvas_.GetSoftLabelL(), Canvas.KEY_SOFT1) || (key != 0 && canvas_.CheckKeyPulse(key))
            || IsPushed(canvas_.GetSoftLabelR(), Canvas.KEY_SOFT2)
            || IsPushed(canvas_.GetSoftLabel(2), Canvas.KEY_SOFT3) || IsPushed(canvas_.GetSoftLabel(3), Canvas.KEY_SOFT4);

        bool IsPushed(string? shown, int softKey) => shown == label && canvas_.CheckKeyPulse(softKey);
    }

    // Offered, but not used by this game.

    public static string[] softLabels => SoftLabels.Names;
}
