/*
 * Gives fixed answers for clouds, splash screens, backups and controllers, and keeps no state.
 * Callers that poll can go on at once: the splash counts as ended and no cloud load is pending,
 * even right after a start call.
 */
namespace lumet.tarn.native;

// What only phones and consoles have: clouds, arcades, stores.
public static partial class LumetPlugin
{
    public static bool iCloudCheckUpdateSync() => false;

    public static void StartArcadeSplash(int type, int color1, int color2, bool skipEnable) { }

    public static bool IsEndArcadeSplash() => true;

    public static void iCloudLoadStart(string key) { }

    public static int iCloudLoadingCount() => 0;

    public static void iCloudLoadEnded() { }

    public static void iCloudSave(string key, byte[] data) { }

    public static void iCloudSaveAsset(string key, string url) { }

    public static void BackupCreate() { }

    public static bool BackupExists() => false;

    public static bool BackupRestore() => false;

    /// <summary>
    /// Negative, so callers must not use it as a length or loop bound without a check.
    /// </summary>
    public static int GetControllerCount() => -1;

    public static void OpenControllerSupportApplet() { }
}
