using lumet.tarn.io;
using R.Library;

namespace lumet.tarn.util;

// A badge on the language button tells that languages were added, until the player looks.
public static partial class Language
{
    public const int LANGUAGENEW_STATE_INIT = 0, LANGUAGENEW_STATE_NONE = 1, LANGUAGENEW_STATE_DISP = 2;

    private static int newState_, newFrame_;

    public static void CheckNewLanguage()
    {
        if (newState_ != LANGUAGENEW_STATE_INIT) return;
        int known = PlayerPrefs.HasKey(PREF_LANG_NEW) ? PlayerPrefs.GetInt(PREF_LANG_NEW) : -1;
        newState_ = known < GetSystemLanguagePackFiles().Length ? LANGUAGENEW_STATE_DISP : LANGUAGENEW_STATE_NONE;
    }

    /// <summary>Called when the player has seen the languages there are.</summary>
    public static void SaveNewLanguage()
    {
        newState_ = LANGUAGENEW_STATE_NONE;
        PlayerPrefs.SetInt(PREF_LANG_NEW, GetSystemLanguagePackFiles().Length);
        PlayerPrefs.Save();
    }

    /// <summary>Draws the badge "new" while there are languages that the player hasn't seen. A frame of −1 lets it move by itself.</summary>
    public static void DrawNewLanguage(Graphics g, float x, float y, int yFrame, int sebFrame)
    {
        if (newState_ != LANGUAGENEW_STATE_DISP) return;
        newFrame_ = (newFrame_ + 1) % 16;
        int rise = (yFrame == -1 ? newFrame_ : yFrame) / 8;
        Duzarezu.DrawNewText(g, x - 0.5f, y + 16 - rise, sebFrame == -1 ? newFrame_ : sebFrame, 0.75f);
    }

    public static LanguageConfig.Settings GetSettings() => langConfig_.GetLanguageSettings(GetLanguageCode());

    /// <summary>Whether the player may change the language.</summary>
    public static bool IsLanguageSwitch() => !Config.LANG_JP_ONLY && GetSettings().Check(LanguageConfig.Flag.Switch);

    /// <summary>Whether the player may write a language pack.</summary>
    public static bool IsLanguageCreate() => Config.DEBUG;
}
