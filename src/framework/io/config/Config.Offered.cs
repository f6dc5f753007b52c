/*
 * Holds further settings, which Create can overwrite by name, and platform questions that are
 * answered without looking at the device.
 */
namespace lumet.common.cfg;

// Offered, but not used by this game.
public partial class Config
{
    public static int REGIST_WAIT = 30, RATING_CERTIFICATION, CAPTURE_BUTTON_TYPE, ICLOUD_V2;
    /// <summary>
    /// Create finds these by reflection, so renaming one or making it readonly silently stops the
    /// game's value from arriving. Some, such as DEBUG_CMD, are also in the list that only the root
    /// application may override.
    /// </summary>
    public static bool USE_MEMORY = true, USE_MEXA_UNIT1 = true, FAST_BRIGHTNESS = true, CLOCK_RECEIVER_ENABLE = true,
        DEBUG_UID = true, LOG_TAPJOY = true, LOG_STORE = true, DEBUG_CMD = true, DEBUG_CMD_DEV = true, SHOW_GUIDEPOINT = true,
        DEBUG_MONEYUP = true, CURSOR_MODE = true, NUMPADCONTROL, FULLSCREEN, ICLOUD, MULTI_USER_ENABLE, MU_VC_APPEND_JA,
        JUMP_TO_PLAY_STORE, DEEP_LOG, SCREEN_ROTATION, USE_STEAM, USE_ADVERTISING_ID, DEBUG_SEND_SC, FREE_ASPECT_ENABLE,
        KEYBOARD_CONFIG_ENABLE, NSW_CONTROLLER_APPLET, SPOUT_SWITCH;
    public static string BUILD_TIMESTAMP = "", OLD_SAVENAME = "", PID_NAME = "cGlk", UID = "VELMORIADEV0";
    /// <summary>
    /// Both start as null, and Init sets neither.
    /// </summary>
    public static string? URL_VERSIONUP, APP_ID;

    /// <summary>
    /// Compares with Platform, which is fixed to Android.
    /// </summary>
    public static bool IsPS4() => (Platforms)Platform == Platforms.PS4;
    public static bool IsXboxConsole() => false;
    public static bool IsXboxDesktop() => false;
    public static bool IsMacEditor() => false;

    /// <summary>Whether the graphics card is short of memory.</summary>
    public static bool CheckVRAM() => false;
}
