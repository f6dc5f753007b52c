/*
 * Creates the one manager of the surfaces, loads their pictures, and gives the view, the pad and
 * the banner their sizes and places. Setup comes first: until it has run, GetInstance returns
 * null. AdjustSurfaceLayout derives the layout from the canvas, the app's viewport and scale, and
 * the pad's mode. Scales are percentages, so 100 means one pixel for each dot.
 */
using lumet.tarn.io;
using system.surface;

namespace surface;

/// <summary>Lays out the game's surfaces on the screen: the game itself, and the soft keys over it or below.</summary>
public sealed class SurfaceManager : SurfaceManagerBase
{
    private const string Archive = "system.dat";
    private const float Rounding = 0.01f;
    private const int PadWidth = 320;

    private static SurfaceManager? instance_;

    private bool layoutMode_;

    private SurfaceManager() => Presses = new PressJudge();

    public static GameView view_ => GameView.GetInstance();
    public static GamePad gpad_ => GamePad.GetInstance();
    public static GameBanner gban_ => GameBanner.GetInstance();

    public static SurfaceManager? GetInstance() => instance_;

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    public static void Setup()
    {
        if (instance_ != null) return;
        instance_ = new SurfaceManager();
        Canvas.GetInstance().SetSurfaceManager(instance_);
        // Without the pictures of the controls and soft keys the game can still be played.
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } archive)
        {
            using var jar = new JarInflater(archive);
            GameView.Load(jar);
            GamePad.Load(jar);
        }
        instance_.GetSurfaceList().AddElement(view_);
        instance_.GetSurfaceList().AddElement(gpad_);
        instance_.GetSurfaceList().AddElement(gban_);
    }

    /// <summary>
    /// Only stored here; the view changes its height at the next AdjustSurfaceLayout.
    /// </summary>
    public void SetLayoutMode(bool enable) => layoutMode_ = enable;

    public override void AdjustSurfaceLayout()
    {
        if (FormManager.GetInstance().GetFormsNum() == 0 || IApplication.GetCurrentApp() is not { } app) return;
        GameView view = view_;
        GamePad pad = gpad_;
        (int, int) viewSize = (view.GetWidth(), view.GetHeight()), padSize = (pad.GetWidth(), pad.GetHeight());
        UpdateAutoSafeArea();
        int inset = GetAutoSafeArea(1);
        int[] viewport = app.GetViewport();
        float scale = app.GetScaleRatio(false);
        view.SetScaleRatio(scale);
        // The pad is laid out 320 dots wide, whatever the game's width. A viewport 240 wide at 200
        // percent gives the pad 150, and both are 480 pixels wide. This has to precede GetRoom,
        // which reads the pad's scale.
        pad.SetScaleRatio(app.GetScaleRatio(true) * viewport[0] / PadWidth);

        var canvas = Canvas.GetInstance();
        int width = canvas.GetWidth(), height = canvas.GetHeight();
        if (pad.GetMode() == GamePad.MODE_OVERLAP)
        {
            view.SetSize(width, height - inset);
            view.SetLocation(0, inset);
        }
        else
        {
            // On a canvas 800 high, a viewport 240 high at 200 percent leaves 320 free. In
            // MODE_PLAIN, with the pad at 150 percent, the room is 135, so without an inset the
            // view gets 665, or 480 in layout mode.
            int room = pad.GetRoom(height - ToPixels(scale, viewport[1]));
            int viewWidth = ToPixels(scale, viewport[0]), viewHeight = height - room - (FormManager.GetInstance().IsCapturing ? 0 : inset);
            if (layoutMode_) viewHeight = Math.Min(viewHeight, ToPixels(scale, viewport[1]));
            view.SetSize(viewWidth, viewHeight);
            view.SetLocation((width - viewWidth) / 2, Math.Max(height - room - viewHeight, 0));
        }
        pad.SetSize(width, height);
        pad.SetLocation(0, 0);
        gban_.SetSize(width, GameBanner.HEIGHT);
        // A hidden banner keeps its size but lies just below the lower edge.
        gban_.SetLocation(0, Developer.ShowsBanner ? height - GameBanner.HEIGHT : height);

        var effects = TouchEffectManager.GetInstance();
        // Effects keep positions from the old layout, so they're dropped when their surface has
        // changed its size.
        if (viewSize != (view.GetWidth(), view.GetHeight())) effects.RemoveSurface(view);
        if (padSize != (pad.GetWidth(), pad.GetHeight())) effects.RemoveSurface(pad);
    }

    /// <summary>
    /// The small addition keeps a product such as 479.9999 from being cut down to 479.
    /// </summary>
    private static int ToPixels(float scale, int dots) => (int)(scale * dots / 100 + Rounding);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        var effects = TouchEffectManager.GetInstance();
        // After the surfaces, so that the effects lie on top of them.
        effects.Draw(g);
        effects.Frame();
    }

    /// <summary>Shows a developer what can be touched.</summary>
    public override void DrawComponents(Graphics g)
    {
        if (gpad_.visibleTouchRange_ && (gpad_.IsTouch() || view_.IsTouch())) base.DrawComponents(g);
    }

    // Offered, but not used by this game.

    /// <summary>Whether the view's height is limited to that of the smallest screen.</summary>
    public bool IsLayoutMode() => layoutMode_;
}
