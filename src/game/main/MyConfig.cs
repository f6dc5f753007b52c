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
    public static readonly string SHARE_URL_JP = "";
    public static readonly string SHARE_URL_EN = "";

    /// <summary>Our own page. While there is none, nothing leads to it.</summary>
    public static readonly string PORTAL_URL = "";
    public static bool DEV_MODE;
}
