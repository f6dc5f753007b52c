using lumet.tarn.form;
using lumet.tarn.native;
using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>
/// The one object that the host drives: the host wakes and starts it, then lets it update and draw frame by frame, until it quits. The
/// game derives its own from it and overrides the operations that begin with On.
/// </summary>
public abstract partial class IApplication
{
    public static IApplication? instance_;
    /// <summary>Whether animations advance with the next picture. Nothing sets this to false.</summary>
    public static bool commonFramesUpdate_ = true;
    public static bool screenLimit_;
    private static bool readyAd_ = true;
    private static Point mouseCursor_ = Point.Null;

    public bool termination_;
    public int totalFrames_;
    private bool visible_, isFocus_, isPause_, rendering_;
    private int viewportWidth_ = 240, viewportHeight_ = 240;
    private readonly int[] GetViewport_result = new int[2];
    private float fixedScaleRatio_ = float.NaN;
    /// <summary>Percent of the screen's pixels that are drawn: always all of them.</summary>
    public readonly float resolutionScaleRatio_ = 100;
    private CommonControl commonControl_ = new();

    /// <summary>Whether an input method is composing a text: keys belong to it meanwhile.</summary>
    public static bool ImeComposition { get; set; }

    /// <summary>While this is false, the application never ends by itself.</summary>
    public static bool TerminateCheckEnable { get; set; } = true;

    /// <summary>Whether the y of touches must be corrected, as on some phones: never here.</summary>
    public bool TouchOffset => false;

    public static void Init(IApplication app)
    {
        instance_ = app;
        CommonControl.Current = app.commonControl_;
    }

    public static IApplication? GetCurrentApp() => instance_;

    /// <summary>Full updates since the start.</summary>
    public static int TotalFrames => instance_?.totalFrames_ ?? 0;

    public bool IsTermination() => termination_;

    /// <summary>Whether the game is on the screen, not minimised.</summary>
    public bool Visibe() => visible_;

    public bool Focus() => visible_ && isFocus_;

    public virtual FormManagerBase? GetFormManager() => FormManagerBase.GetInstance();

    public void Deactivate() => GetFormManager()?.Deactivate();

    public static string? GetProperty(string key) => key is "Platform" or "microedition.platform" ? LumetPlugin.GetModel() : java.lang.JSystem.GetProperty(key);

    public string GetPackageName() => LumetPlugin.GetPackageName();

    /// <summary>The framework's own pictures.</summary>
    public ResourceManager? GetResource() => R.Library.Duzarezu.resource;

    // Size: dots of the game to pixels of the screen

    public int GetWidth() => LumetPlugin.GetAppWidth();

    public int GetHeight() => LumetPlugin.GetAppHeight();

    /// <summary>Pixels of the screen for each dot of the game, in percent.</summary>
    public float GetScaleRatio(bool forceAuto) => forceAuto || float.IsNaN(fixedScaleRatio_) ? LumetPlugin.GetScaleRatio(240, 240) : fixedScaleRatio_;

    public void SetScaleRatio(float ratio) => fixedScaleRatio_ = ratio;

    /// <summary>Does nothing: only phones with weak graphics cards draw fewer pixels than the screen has.</summary>
    public void SetResolutionScaleRatio(float percent) { }

    public void SetViewport(int width, int height) => (viewportWidth_, viewportHeight_) = (width, height);

    public int[] GetViewport()
    {
        (GetViewport_result[0], GetViewport_result[1]) = (viewportWidth_, viewportHeight_);
        return GetViewport_result;
    }

    public int GetOrientation() => 0;

    public void SetOrientation(int code) { }

    /// <summary>Always Point.Null, as nobody gives <see cref="SetMouseCursor"/> a place. KInput.MouseX and KInput.MouseY tell where the mouse is.</summary>
    public Point GetMouseCursor() =>
        Config.APPLI_TYPE == Config.APPLITYPE_STEAM && Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Mouse ? mouseCursor_ : Point.Null;

    public void SetMouseCursor(Point cursor) => mouseCursor_ = cursor;

    // The device

    public static bool IsPaintModeEnable() => Config.TARN_EDITOR && io.PlayerPrefs.GetString("DEVCMD_PAINTMODE", "off") == "on";

    public static bool IsMetaKeyEnable() => !Config.TARN_EDITOR || io.PlayerPrefs.GetString("DEVCMD_METAKEY", "on") == "on";
}
