using lumet.common.cfg;

namespace lumet.tarn.util;

// The part that drawing needs: which language it is. Packs, tables and the start-up belong beside it.
public static partial class Language
{
    private static int language_ = -1, priorityLanguage_ = -1;

    /// <summary>Off, plain strings are drawn as they are.</summary>
    public static bool InternalTranslateEnable { get; set; } = true;

    /// <summary>0 is Japanese, 1 everything else.</summary>
    public static int Get()
    {
        if (Config.LANG_JP_ONLY) return 0;
        if (priorityLanguage_ != -1) return priorityLanguage_;
        return language_ != -1 ? language_ : language_ = Config.LANGUAGE != -1 ? Config.LANGUAGE : 1;
    }

    public static bool Japanese() => Get() == 0;

    public static bool English() => Get() == 1;

    public static string GetLanguageCode() => Japanese() ? "ja-JP" : "en-US";
}
