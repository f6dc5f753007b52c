using lumet.common.cfg;

namespace cfg;

/// <summary>The settings of this edition. The framework copies those that it knows when the game starts.</summary>
public sealed class MyConfig : Config
{
    public static new readonly int APPLI_TYPE = 2;
    public static new readonly bool DEBUG = false;
    public static new readonly bool PTW = false;
    public static new readonly bool COUNT_ENABLE = false;
    public static new readonly bool PRINT = false;
    public static new readonly int LANGUAGE = lumet.tarn.util.Language.ENGLISH;
    public static new readonly bool MOUSE_ENABLE = true;
    public static new readonly bool GUI_DIALOG = true;
    public static new readonly bool GUI_INPUTPANEL = true;
    public static new readonly bool FORM_LANGUAGESELECT = true;
    public static readonly string SHARE_URL_JP = "";
    public static readonly string SHARE_URL_EN = "";

    /// <summary>Our own page. While there is none, nothing leads to it.</summary>
    public static readonly string PORTAL_URL = "";
    public static bool DEV_MODE;
}
