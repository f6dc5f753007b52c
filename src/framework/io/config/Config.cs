namespace lumet.common.cfg;

/// <summary>
/// The switches, sizes and identifiers of this process. The game's own configuration class, derived from this one, overwrites
/// them at start by fields of the same names: see <see cref="Create"/>.
/// </summary>
public partial class Config
{
    public const int APPLITYPE_DOCOMO = 0;
    public const int APPLITYPE_SOFTBANK = 1;
    public const int APPLITYPE_ANDROID = 2;
    public const int APPLITYPE_IPHONE = 3;
    public const int APPLITYPE_STEAM = 4;

    public const int BUILDTYPE_NORMAL = 0;
    public const int BUILDTYPE_AMAZON = 1;
    public const int BUILDTYPE_AU = 2;
    public const int BUILDTYPE_VOVE = 3;
    public const int BUILDTYPE_HATCH = 4;
    public const int BUILDTYPE_ARCADE = 5;

    public const int SAFEAREA_B_NONE = 0;
    public const int SAFEAREA_B_PORTRAIT = 1;
    public const int SAFEAREA_B_LANDSCAPE = 2;
    public const int SAFEAREA_B_ALL = 3;

    public const int RATINGCERT_CERO = 0;
    public const int RATINGCERT_IARC = 1;
    public const int RATINGCERT_PS4_UNION = 2;

    public const int JOYSTICK_BUTTON_OFF = 0;
    public const int JOYSTICK_BUTTON_SWITCH = 1;
    public const int JOYSTICK_BUTTON_PS4 = 2;
    public const int JOYSTICK_BUTTON_XBOX = 3;
    public const int JOYSTICK_BUTTON_MAX = 4;

    public static int APPLI_TYPE = 2, SPLASH = -1, BUILD_TYPE, TOUCH_EFFECT_FPS, APPLI_VERSION = 100, SAFEAREA_TYPE_BOTTOM,
        PID = 25, LANGUAGE = -1, AD_SIZE, JOYSTICK_BUTTON_TYPE, AD_LOCATION = 1;

    /// <summary>What the drawing layer counts in each frame while <see cref="COUNT_ENABLE"/> is on.</summary>
    public static int drawImageCount_, drawStringCount_, drawShapeCount_, drawImageArea_, drawSourceImageArea_, createImageArea_;
    /// <summary>Advances once per drawn frame; pictures carry the stamp of their last use.</summary>
    public static int checkCount_;

    public static bool DEBUG = true, POST_MARK = true, USE_HEAP_STORAGE = true, COUNT_ENABLE = true, PRINT = true,
        USE_UNUSE_CHECK = true, TRANSLATE = true, LOCALIZE_FONT_SCALE = true, LANG_EN_ENABLE = true, LANG_CN_ENABLE = true,
        LANG_TW_ENABLE = true, LANG_KR_ENABLE = true, LANG_TH_ENABLE = true, LANG_FR_ENABLE = true, LANG_DE_ENABLE = true,
        LANG_IT_ENABLE = true, LANG_ES_ENABLE = true, LANG_PT_ENABLE = true, LANG_RU_ENABLE = true, LANG_AR_ENABLE = true,
        LANG_HI_ENABLE = true, LANG_TR_ENABLE = true, LANG_ID_ENABLE = true, TRACE_URL = true, ANDROID_AUTO_SAFEAREA_ENABLE = true,
        LOG_COMPRESS = true, SHOW_DEBUG = true, SHOW_FPS = true, MUTE_SE = true, DEBUG_SLOW = true, DEBUG_FAST = true,
        INTERNET = true;

    /// <summary>Never on in a program that people run: it stands for the maker's editor, with its emulations and measuring tools.</summary>
    public static bool TARN_EDITOR;

    public static bool PTW, LOWDEPTH_TEST, LANDSCAPE_GAME, SAVEDATA_LOCALIZE, MULTIPLE_PACKAGE, FRAMEWORK, FAST_LOADER, HTTPS,
        ASIA_FONT_SCALE, LANG_HK_ENABLE, LANG_JP_ONLY, USE_FORMEDITOR, ADMOB_ENABLE, SHOW_MEM, FPS_UNLIMITED, JOYSTICK_ENABLE,
        MOUSE_ENABLE, GUI_INPUTPANEL, GUI_DIALOG, FORM_LANGUAGESELECT, CHECK_NGWORD_PANEL;

    public static string ROOT_FOLDER = "", MAINPRODUCT_ID = "", APPLI_TITLE = "", CSV_ID = "", CSV_NAMES = "",
        APPLI_NAME = "zq_android_ja", OUTPUT_CSV_NAME = "output", AD_UNIT_ID = "";

    /// <summary>Addresses of the maker's services, null until <see cref="Init"/> sets them. The address of a service that doesn't exist has no host.</summary>
    public static string? LUMET_ACOUNT_SERVER, NUMB_SERVER, LUMET_NOTIFICATION_SERVER;
    public static string? URL_REGIST, URL_RANKING, URL_REGIST_SCORE, URL_GET_SCORE, URL_DATA, URL_SITE, URL_SP, URL_PACKAGE, URL_REVIEW, URL_PHP;
}
