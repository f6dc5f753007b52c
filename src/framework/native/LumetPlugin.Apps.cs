namespace lumet.tarn.native;

// Permissions and other programs. On a computer everything is permitted, and no program calls another.
public static partial class LumetPlugin
{
    public static void RequestPermission2(string? permission) { }
    public static bool HasPermission(string? permission) => true;
    /// <summary>Whether the system no longer asks the player.</summary>
    public static bool CheckPermissionConfirmAfter(string? permission) => false;
    public static void LaunchSetting() { }
    public static void ShowDetailsSettings() { }

    public static bool HasIntent() => false;
    public static string? GetIntentAction() => null;
    public static string? GetIntentPackage() => null;
    public static string? GetIntentScheme() => null;
    public static Bundle? GetIntentExtras() => null;
    public static void setEmptyIntent() { }
    public static void SetResult(int code, params (string Key, string Value)[] extras) { }

    /// <summary>Pairs in the form that <see cref="Bundle"/> reads.</summary>
    internal static string MakeExtras(params (string Key, string Value)[] extras) =>
        string.Join(" , ", extras.Select(pair => $"{pair.Key} = \"{pair.Value.Replace("\"", "\\\"")}\" "));

    public static bool LaunchApplication(string package, string args, bool openStore) => false;
    public static string GetLaunchArguments() => "";
    public static bool IsInstalledApplication(string package) => false;
    public static string? InstalledApplicationList() => null;

    /// <summary>A code, a message and the bonus; −2: there's no such thing here.</summary>
    public static string?[] LaunchBonusFlow(string data, int requestCode) => ["-2", "", null];

    public static string? GetInstallReferrer(string key) => null;
    public static void StartAdvertisingId() { }
    public static int CheckAdvertisingId() => 0;
    public static string GetAdvertisingId() => "";

    public static void jumpStore(string id) { }
    public static void JumpStore(long id) { }
    public static void JumpUpgrade() { }
    public static void jumpStoreQuorvane() { }

    public static bool CloseLumetClub() => false;
    public static bool IsInstalledLumetClub() => false;
}
