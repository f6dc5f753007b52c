using System.Collections;
using System.Reflection;
using System.Threading.Tasks;
using lumet.tarn.native;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public abstract partial class IApplication
{
    private Handler? handler_;
    private string[]? launchArguments_;

    public long GetRenderTime() => renderTime_;

    public long GetUpdateTime() => updateTime_;

    public void RequestPermission(int permission, string? message, bool reboot, OnRequestPermissionResult? method) =>
        RequestPermission(Permissions.GetPermissionName(permission), message, reboot, method);

    public void RequestPermission(string permissionName, string? message, bool reboot, OnRequestPermissionResult? method)
    {
        if (method != null) RunOnUiThread(() => method(true), wait: true);
    }

    /// <summary>Waits until a request is answered or the time is over. For <see cref="StartRoutine"/>.</summary>
    public IEnumerator CheckTimeOut(Task request, float timeout)
    {
        long start = java.lang.JSystem.CurrentTimeMillis();
        while (!request.IsCompleted && java.lang.JSystem.CurrentTimeMillis() - start < timeout * 1000) yield return null;
        if (!request.IsCompleted) Log.Info("TimeOut");
        yield return null;
    }

    public static byte[] LoadBytes(string path) => File.ReadAllBytes(path);

    /// <summary>Runs the work at once during an update, otherwise in the next update. True when it has run.</summary>
    public bool RunOnUpdate(Action start)
    {
        if (!update_)
        {
            updateMethodTasks_.Add(new MethodTask(start));
            return false;
        }
        start();
        return true;
    }

    public Handler GetHandler() => handler_ ??= new Handler(this);

    public int GetTotalFrames() => totalFrames_;

    public bool HasWindowFocus() => isFocus_;

    public bool GetRotateCheck() => false;

    public void SetRotateCheck(bool check) { }

    public static void SetReadyAd(bool ready) => readyAd_ = ready;

    public static bool GetReadyAd() => readyAd_;

    public static bool IsOpenSteamOverlay() => false;

    public bool IsRendering() => rendering_ || Offscreen.IsRendering();

    public CommonControl GetCommonControl() => commonControl_;

    public void SetCommonControl(CommonControl control) => CommonControl.Current = commonControl_ = control;

    public static string? GetSourceURL() => Config.URL_PACKAGE;

    /// <summary>The assembly of the running application, be it the root one or one that <see cref="ApplicationManager"/> has started.</summary>
    public static Assembly? GetEntryAssembly() => ApplicationManager.Current ?? instance_?.GetType().Assembly;

    /// <summary>Files that only the destination has stay there.</summary>
    public static void CopyDirectory(string src, string dst)
    {
        if (!Directory.Exists(src)) return;
        Directory.CreateDirectory(dst);
        foreach (string file in Directory.GetFiles(src)) File.Copy(file, Path.Combine(dst, Path.GetFileName(file)), overwrite: true);
        foreach (string folder in Directory.GetDirectories(src)) CopyDirectory(folder, Path.Combine(dst, Path.GetFileName(folder)));
    }

    /// <summary>The texts of a box with several fields. There is no such box.</summary>
    public string[]? GetGUI_ResultTexts() => null;

    public string GetDataPath() => io.Storage.DataPath;

    public int GetWidth2() => GetWidth();

    public int GetHeight2() => GetHeight();

    public float GetResolutionScaleRatio() => resolutionScaleRatio_;

    /// <summary>The percentage that halves the screen's shorter side, rounded up to a multiple of 240: 1080 pixels become 720.</summary>
    public float GetHalfResolutionScaleRatio()
    {
        int side = Math.Min(GetWidth2(), GetHeight2()), steps = side * 100 / 480;
        steps = steps % 100 == 0 ? steps / 100 : steps / 100 + 1;
        return Math.Min(steps * 240 * 100f / side, 100);
    }

    public static void SetScreenLimit(bool limit)
    {
        screenLimit_ = limit;
        Canvas.GetInstance().surfaceManager?.DoAdjustSurfaceLayout();
    }

    /// <summary>Whether the screen is turned on its side, as a phone's may be: never here.</summary>
    public bool IsSide() => false;

    public void ResetOrientation() { }

    public bool IsAutoOrientation() => false;

    public int GetBattery() => LumetPlugin.GetBatteryInfo()[1];

    public bool IsBatteryCharging() => LumetPlugin.GetBatteryInfo()[0] == 2;

    public bool IsTablet() => LumetPlugin.IsTablet();

    public int GetSystemBarHeight() => LumetPlugin.GetSystemBarHeight();

    public string GetAdvertisingId() => "";

    public static bool IsTimeSkipEnable() => Config.TARN_EDITOR && io.PlayerPrefs.GetString("DEVCMD_TIMESKIP", "on") == "on";

    public string[] GetLaunchArguments() => launchArguments_ ??= SplitArguments(LumetPlugin.GetLaunchArguments());

    /// <summary>Splits at blanks, also the wide ones; quotes keep a text together.</summary>
    internal static string[] SplitArguments(string? text)
    {
        var arguments = new List<string>();
        var current = new System.Text.StringBuilder();
        bool quoted = false;
        foreach (char c in text ?? "")
        {
            if (c == '"')
            {
                Take(quoted);
                quoted = !quoted;
            }
            else if (!quoted && c is ' ' or '\u3000') Take(false);
            else current.Append(c);
        }
        Take(false);
        return [.. arguments];

        void Take(bool always)
        {
            if (always || !string.IsNullOrWhiteSpace(current.ToString())) arguments.Add(current.ToString());
            current.Clear();
        }
    }
}
