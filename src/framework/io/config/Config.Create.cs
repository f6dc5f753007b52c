using System.Reflection;

namespace lumet.common.cfg;

/// <summary>Takes over the settings of the game's own configuration class, and answers questions about the platform.</summary>
public partial class Config
{
    private const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Settings for developers. Only the root application can change them, not one that it has started.</summary>
    private static readonly string[] SKIP_OVERRIDE_STATIC_FIELD_NAMES =
    [
        "DEBUG", "PTW", "COUNT_ENABLE", "PRINT", "USE_UNUSE_CHECK", "NUMPADCONTROL", "TARN_EDITOR", "AD_UNIT_ID", "DEBUG_CMD",
        "DEBUG_SEND_SC", "DEBUG_CMD_DEV", "SHOW_DEBUG", "SHOW_FPS", "SHOW_MEM", "MUTE_SE", "FPS_UNLIMITED", "SHOW_GUIDEPOINT",
        "DEBUG_SLOW", "DEBUG_FAST", "DEBUG_MONEYUP", "MU_VC_APPEND_JA",
    ];

    /// <summary>
    /// Copies the values of the game's configuration class over the settings of the same names. The application type stays the
    /// framework's own.
    /// </summary>
    public static void Create(Type? config)
    {
        if (config == null) return;
        USE_FORMEDITOR = config.Assembly.GetType("MyFormEditor.Random") != null;
        foreach (var field in config.GetFields(Static))
        {
            if (field.Name == nameof(APPLI_TYPE)) continue;
            if (!ApplicationManager.IsRootApplication && Array.IndexOf(SKIP_OVERRIDE_STATIC_FIELD_NAMES, field.Name) >= 0) continue;
            var setting = typeof(Config).GetField(field.Name, BindingFlags.Static | BindingFlags.Public);
            if (setting is { IsLiteral: false, IsInitOnly: false }) setting.SetValue(null, field.GetValue(null));
        }
        if (DEBUG) EnableLanguages();
    }

    private static void EnableLanguages() =>
        LANG_EN_ENABLE = LANG_CN_ENABLE = LANG_TW_ENABLE = LANG_KR_ENABLE = LANG_TH_ENABLE = LANG_FR_ENABLE =
        LANG_DE_ENABLE = LANG_IT_ENABLE = LANG_ES_ENABLE = LANG_PT_ENABLE = LANG_RU_ENABLE = LANG_AR_ENABLE =
        LANG_HI_ENABLE = LANG_TR_ENABLE = LANG_ID_ENABLE = LANG_HK_ENABLE = true;

    /// <summary>Always Android, also on a computer.</summary>
    public static int Platform => (int)Platforms.Android;

    private static string? platform_;

    /// <summary>The device's model.</summary>
    public static string? GetPlatform() => platform_ ??= IApplication.GetProperty("microedition.platform");

    public static bool IsConsole() => (Platforms)Platform is Platforms.NSwitch or Platforms.PS4 or Platforms.x86;
    public static bool IsXbox() => false;

    /// <summary>Replaces a file ending of the first phones, as the code uses it, by that of the game's own file: .gif by .png, for instance.</summary>
    public static string ConvertExtension(string file) =>
        APPLI_TYPE is APPLITYPE_ANDROID or APPLITYPE_IPHONE or APPLITYPE_STEAM ? file.Replace(".gif", ".png").Replace(".mld", ".ogg") : file;
}
