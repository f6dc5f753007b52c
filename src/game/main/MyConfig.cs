namespace cfg;

/// <summary>The settings of this edition. When the game starts, they replace the framework's settings of the same names.</summary>
public sealed class MyConfig : Config
{
    public static new readonly int APPLI_VERSION = main.AppData.APPLI_VERSION;
    public static new readonly int LANGUAGE = 1;
    public static new readonly int PID = 25;
    public static new readonly string APPLI_TITLE = "Velmoria";
    public static new readonly string APPLI_NAME = "velmoria_en";
    public static new readonly string OUTPUT_CSV_NAME = "Velmoria";

    // What developers switch on

    public static new readonly bool DEBUG = false;
    public static new readonly bool PRINT = false;
    public static new readonly bool COUNT_ENABLE = false;
    public static new readonly bool USE_UNUSE_CHECK = false;
    public static new readonly bool DEBUG_SLOW = false;
    public static new readonly bool DEBUG_FAST = false;
    public static new readonly bool SHOW_DEBUG = false;
    public static new readonly bool SHOW_FPS = false;

    // The desktop: keys and mouse, and dialogs that the game draws itself

    public static new readonly bool MOUSE_ENABLE = true;
    public static new readonly bool GUI_DIALOG = true;
    public static new readonly bool GUI_INPUTPANEL = true;
    public static new readonly bool FORM_LANGUAGESELECT = true;
    public static new readonly bool MUTE_SE = false;
    public static new readonly bool HTTPS = true;

    /// <summary>The web address that is added to the text of a picture that a player shares. While it's empty, none is added.</summary>
    public static readonly string SHARE_URL_JP = "";
    public static readonly string SHARE_URL_EN = "";

    /// <summary>Our own page. While there is none, nothing leads to it.</summary>
    public static readonly string PORTAL_URL = "";

    /// <summary>Whether the game begins in a small world for trying things out. The title decides that before a game starts.</summary>
    public static bool DEV_MODE;

    // Offered, but not used by this game.

    public static new readonly string UID = "NULLGWDOCOMO";
    public static new readonly string BUILD_TIMESTAMP = BuildInfos.BuildInfo.BUILD_TIMESTAMP;
    public static new readonly bool DEBUG_CMD = false;
    public static new readonly bool DEBUG_CMD_DEV = false;
    public static new readonly bool DEBUG_MONEYUP = false;
    public static new readonly bool SHOW_GUIDEPOINT = false;
    public static new readonly bool NUMPADCONTROL = true;
}
