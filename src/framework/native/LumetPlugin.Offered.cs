/*
 * Answers platform calls mostly with constants or empty bodies, so that callers can run unchanged
 * on a computer. A few methods do real work: they read the clock, the battery and files, copy
 * folders, or fit the screen size to limits. These lean on other parts of the class, such as
 * GetWidth, GetHeight, CancelNotifications and the longer SaveToSd. The setters store nothing, so
 * what goes in through SetParam or PutPreference can't be read back.
 */
using java.util;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.type;

namespace lumet.tarn.native;

// Offered, but not used by this game.
public static partial class LumetPlugin
{
    public static void TrophyInitialise() { }
    public static void TrophyTerminate() { }
    public static void TrophyUnlock(int trophyId) { }
    public static bool TrophyIsUnlock(int trophyId) => false;

    public static void AuthenticateNativeUser() { }
    public static bool IsAuthenticateNativeUser() => false;
    public static string? GetAuthenticateNativeUserName() => null;
    public static Image? GetAuthenticateNativeUserImage() => null;

    public static void ShowScores() { }
    public static void SendScore(string key, long score) { }
    public static void StartRankingLoad(string keys) { }
    /// <summary>
    /// The state never moves on after StartRankingLoad, so a caller needs its own way out of a
    /// polling loop.
    /// </summary>
    public static int IsEndRankingLoad() => Leaderboard.RESULT_CONNECTING;
    public static string GetResultRankingLoad() => "";

    public static void AchievementShow() { }
    public static void AchievementLoad() { }
    public static void AchievementSend(string key, int progress) { }
    public static void AchievementResetAll() { }

    public static void RequestPermission2(string? permission) { }
    /// <summary>
    /// Holds for every name, null included. A caller that checks first therefore never depends on
    /// RequestPermission2, which does nothing.
    /// </summary>
    public static bool HasPermission(string? permission) => true;

    /// <summary>Whether the system no longer asks the player for this permission.</summary>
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

    /// <summary>
    /// The answer is false whatever the arguments; openStore opens nothing either.
    /// </summary>
    public static bool LaunchApplication(string package, string args, bool openStore) => false;
    public static string GetLaunchArguments() => "";
    public static bool IsInstalledApplication(string package) => false;
    public static string? InstalledApplicationList() => null;

    /// <summary>A code, a message and the bonus. The code −2 says that no bonus can be had here.</summary>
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

    /// <summary>Lets nobody type, as the game would stand still meanwhile: the text comes back unchanged.</summary>
    public static string ImeOnBlock(string text, int displayMode, int inputMode) => text;

    /// <summary>
    /// Refuses the time and leaves ClockTime as it is; the false tells the caller that nothing was
    /// set.
    /// </summary>
    public static bool SetClockTime(long time, int precision) => false;

    /// <summary>
    /// Reads the device's clock directly. Once ClockTime.SetTime has run, this can differ from
    /// ClockTime.GetTime, and it jumps when the player changes the clock.
    /// </summary>
    public static long GetClockTime() => java.lang.JSystem.CurrentTimeMillis();

    /// <summary>Two numbers: 2 while the battery is charging, else 0; and how full it is, in percent.</summary>
    public static int[] GetBatteryInfo() => Platform.HasHost && Platform.Host.Device.Battery is var (percent, charging) ? [charging ? 2 : 0, percent] : [0, 0];

    public static bool IsOwner() => true;

    public static long GetSerialNumberForUser() => 0;

    public static bool IsWeakDrawDevice() => false;

    public static bool IsTapjoyRestriction() => false;

    /// <summary>Some phones lose the sound when the game comes back.</summary>
    public static bool IsDeviceSoundStopOnResume() =>
        Config.GetPlatform() is { } model && Array.Exists(soundStopModels_, model.Contains);

    public static int GetRegionIndex() => 0;

    /// <summary>
    /// Index 0 gives "jp". If GetRegionIndex ever returns something else, it must stay within
    /// REGION_NAMES, 0 to 6, or this throws.
    /// </summary>
    public static string GetRegionName() => REGION_NAMES[GetRegionIndex()];

    /// <summary>
    /// Makes a new array on each call, so a caller may change its copy; reCheck has no effect.
    /// </summary>
    public static string[] GetLanguageCode(bool reCheck) => ["ja", "JP"];

    public static int IsPB() => 0;

    public static long GetServerResponseTime() => 0;

    /// <summary>The device's local time, in this format.</summary>
    public static string GetDT(string dateFormat) => JCalendar.GetInstance().GetString(dateFormat);

    public static string GetPF() => "android";

    public static string? GetPFUID() => null;

    public static string GetParam(string key) => "";

    public static void SetParam(string key, string value) { }

    /// <summary>
    /// For callers that don't need the path of the saved file. False means an I/O or access error,
    /// which the longer overload has already logged; other exceptions pass through.
    /// </summary>
    public static bool SaveToSd(string name, byte[] data) => SaveToSd(name, data, out _);

    /// <summary>
    /// True for files only: the path of an existing folder gives false.
    /// </summary>
    public static bool FileExists(string path) => File.Exists(path);

    /// <summary>
    /// Null means that there is no such file, while an empty file gives an empty array. A file that
    /// exists but can't be read throws instead.
    /// </summary>
    public static byte[]? ReadFile(string path) => File.Exists(path) ? File.ReadAllBytes(path) : null;

    public static bool CopySaveDirectory(string source, string destination) => false;

    /// <summary>
    /// A relative folder is looked up below the data folder. Path.Combine drops that base when the
    /// folder is an absolute path.
    /// </summary>
    public static bool ExistsSaveDirectory(string folder) => Directory.Exists(Path.Combine(Storage.DataPath, folder));

    /// <summary>Deletes the destination first, so that it holds nothing but the copy.</summary>
    public static void CopyDirectory(string source, string destination)
    {
        // Returning before the delete matters: with a missing source, an existing destination
        // stays untouched.
        if (!Directory.Exists(source)) return;
        // File.Copy below doesn't overwrite, so a file left here would make it throw. The two
        // paths must name different folders, or this would delete the source. If a later step
        // fails, the old destination is already gone and the copy is partial.
        if (Directory.Exists(destination)) Directory.Delete(destination, recursive: true);
        Directory.CreateDirectory(destination);
        // Only the last part of the path is kept: "a/x.dat" copied to "b" becomes "b/x.dat".
        foreach (string file in Directory.GetFiles(source)) File.Copy(file, Path.Combine(destination, Path.GetFileName(file)));
        // Each subfolder goes through the same steps one level down, so empty ones are created
        // too. The destination must lie outside the source, or the copy would find itself here and
        // descend into itself.
        foreach (string folder in Directory.GetDirectories(source)) CopyDirectory(folder, Path.Combine(destination, Path.GetFileName(folder)));
    }

    public static void SendNotification(long delay, string text, string option) { }
    public static void ClearNotifications(bool notify, bool alarm) => CancelNotifications(notify, alarm);
    public static string? GetGCMRegistrationId() => null;
    public static void SetGCMRegistrationId(string regId) { }
    public static bool CheckPlayServices() => false;
    /// <summary>
    /// Empty rather than null, unlike GetNotificationData, so it can be looped over without a
    /// check.
    /// </summary>
    public static string[] GetNotificationDataDirect() => [];
    public static void SetNotificationFilter(int filterLevel) { }
    public static void SetNotificationBackground(bool enable) { }
    public static bool CheckNotification() => true;
    public static void StartNotificationEnableDialog() { }
    public static void jumpNotificationSettings() { }
    public static void QuestionDialog_PushNotify() { }

    public static void PutPreference(string key, byte[] data) { }
    /// <summary>
    /// Null for every key, even right after PutPreference with that key.
    /// </summary>
    public static byte[]? GetPreference(string key) => null;
    public static void RemovePreference(string key) { }
    public static string[] GetPreferenceKeys() => [];

    public static void InsertSQL(string table, IReadOnlyDictionary<string, object?> columns) { }
    public static void UpdateSQL(string table, IReadOnlyDictionary<string, object?> columns, string where, string[] args) { }
    public static void DeleteSQL(string table, string where, string[] args) { }
    public static bool ExistsSQL(string table, string? where) => false;
    /// <summary>
    /// Null, not an empty array, stands for no rows: check it before looping.
    /// </summary>
    public static IReadOnlyDictionary<string, object?>[]? SelectSQL(string table, string? column, string? where) => null;

    /// <summary>The player's name in the maker's club.</summary>
    public static string? GetAccount() => null;

    public static byte[]? GetCloudData() => null;
    public static void SetCloudData(byte[] data) { }

    public static void UpdateAppSize() { }

    public static void ResetAppSize() { }

    public static void ResetResolution() { }

    /// <summary>Never narrower than 4:3. While <see cref="IApplication.screenLimit_"/> is set, at most 2.5 times as wide as high.</summary>
    public static Size GetSteamScreenSize()
    {
        int w = GetWidth(), h = GetHeight();
        // Multiplying before dividing keeps the fraction of 2.5 in whole numbers. With the limit
        // set, 3000 x 1000 becomes 2500 x 1000; the height stays.
        if (IApplication.screenLimit_ && w > h * 250 / 100) return new Size(h * 250 / 100, h);
        // Here the width stays and the height gives way. For 1000 x 900 the bound is 900 * 100 /
        // 75 = 1200; 1000 is less, so the result is 1000 x 750. At 1600 x 900 nothing changes.
        return new Size(w, w < h * 100 / 75 ? w * 75 / 100 : h);
    }

    public static int GetSystemBarHeight() => 0;

    public static bool IsTablet() => false;

    public static bool IsBezelless() => false;

    public static int[]? GetAndroidSafeArea() => null;

    public static Alignment GetSensorHousing() => Alignment.None;

    /// <summary>
    /// Goes with GetRelease: API level 21 is Android 5.0, so change both together.
    /// </summary>
    public static int GetSDK() => 21;

    public static string GetRelease() => "5.0";

    public static string GetReleaseNumber() => GetRelease();

    /// <summary>The engine version without its dots.</summary>
    public static int GetTarnVarsion() => int.Parse(TarnUtil.TarnVersion.Replace(".", ""));

    public static float Get_iOSVersionF() => 0;

    public static string Get_iOSVersionS() => "Unknown";

    public static bool iCloudCheckUpdateSync() => false;

    public static void StartArcadeSplash(int type, int color1, int color2, bool skipEnable) { }

    /// <summary>
    /// True even straight after StartArcadeSplash, so a caller that waits for the end goes on at
    /// once.
    /// </summary>
    public static bool IsEndArcadeSplash() => true;

    public static void iCloudLoadStart(string key) { }

    public static int iCloudLoadingCount() => 0;

    public static void iCloudLoadEnded() { }

    public static void iCloudSave(string key, byte[] data) { }

    public static void iCloudSaveAsset(string key, string url) { }

    public static void BackupCreate() { }

    public static bool BackupExists() => false;

    public static bool BackupRestore() => false;

    public static int GetControllerCount() => -1;

    public static void OpenControllerSupportApplet() { }

    public static void LogAndroidOnly(string text)
    {
        // The caller has built the text by now, so a costly message takes its time even when
        // nothing is logged.
        if (HasAndroid && Config.PRINT) Log.Info(text);
    }
}
