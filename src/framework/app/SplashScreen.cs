/*
 * Shows a picture until its time is over or the player presses something. The caller runs Update,
 * which looks for input, and Draw, which keeps the time and paints; both finish through End, which
 * acts only once and then calls OnFinishedMethod. The clock starts with the first Draw, not with
 * Start.
 */
using java.lang;
using lumet.host;
using lumet.tarn.graph;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>The maker's picture before the game, for three seconds or until a key or a click.</summary>
public sealed class SplashScreen
{
    public const int Fps = 60;

    /// <summary>
    /// FadesInMs and FadesOutMs are the moments at which the fades begin; FadeMs is how long each
    /// takes.
    /// </summary>
    private const int LengthMs = 3000, FadeMs = 500, FadesInMs = 300, FadesOutMs = 2000;
    private const int FullWidth = 1920, FullHeight = 1080;

    private long beginTime_;

    public bool IsDisposed { get; private set; }

    /// <summary>Called once, when the picture goes.</summary>
    public static Action? OnFinishedMethod { get; set; }

    public static SplashScreen Start() => new();

    internal void Update()
    {
        foreach (InputEvent e in KInput.TypedEvents)
            if (e.Kind is InputKind.KeyDown or InputKind.MouseDown or InputKind.TouchDown) End();
        if (KInput.anyJoystick) End();
    }

    internal void End()
    {
        if (IsDisposed) return;
        // Set before the callback, so that a second key in the same Update, or a callback that
        // leads back here, can't finish twice.
        IsDisposed = true;
        Canvas.GetInstance().DropInput();
        OnFinishedMethod?.Invoke();
    }

    public void Draw()
    {
        long now = JSystem.CurrentTimeMillis();
        // A clock that was set back would give a negative time, so the count starts again.
        if (beginTime_ == 0 || now < beginTime_) beginTime_ = now;
        int time = (int)Math.Min(now - beginTime_, LengthMs);
        var canvas = Canvas.GetInstance();
        if (canvas.BeginPaint() is { } g)
        {
            if (Duzarezu.Splash.GetSprite(0, 0) is { } cell && Duzarezu.Splash.GetImage(cell[Seb.SP_TEX_ID]) is { } picture) Draw(g, canvas, picture, time);
            canvas.EndPaint();
        }
        // Stands outside the paint block, so the time also runs out when there is nothing to paint
        // on or no picture.
        if (time >= LengthMs) End();
    }

    private static void Draw(Graphics g, Canvas canvas, Image picture, int time)
    {
        int width = canvas.GetWidth(), height = canvas.GetHeight(), pw = picture.Width, ph = picture.Height;
        if (pw == FullWidth && ph == FullHeight) DrawWide();
        else
        {
            g.FillRect(0, 0, width, height, picture.GetARGBPixel(0, 0) | Graphics.BLACK);
            int w = width / 2, h = w * ph / pw;
            // The two weights add up to 255, which blends the picture with the filled background.
            g.PushRenderMode(Graphics.OP_ADD, GetAlpha(time), 255 - GetAlpha(time));
            g.DrawScaledImage(picture, (width - w) / 2, (height - h) / 2, w, h, 0, 0, pw, sheight: ph);
            g.PopRenderMode();
        }

        // Draws the picture as large as the window allows, and stretches its edges over what's left at the sides.
        void DrawWide()
        {
            float k = Math.Min(width / (float)pw, height / (float)ph);
            int w = (int)(pw * k), h = (int)(ph * k), x = (width - w) / 2, y = (height - h) / 2;
            if (y > 0) g.DrawScaledImage(picture, x, 0, w, y + 1, 0, 0, pw, sheight: 1);
            // The strip begins one pixel inside the picture, which is drawn last and covers the
            // overlap. In a window of 1920 x 1081, y is 0 and h is 1080, so this strip starts at
            // 1079 and is 2 high.
            if (y + h < height) g.DrawScaledImage(picture, x, y + h - 1, w, height - y - h + 1, 0, ph - 1, pw, sheight: 1);
            if (x > 0) g.DrawScaledImage(picture, 0, y, x, h, 0, 0, 1, sheight: ph);
            if (x + w < width) g.DrawScaledImage(picture, x + w - 1, y, width - x - w + 1, h, pw - 1, 0, 1, sheight: ph);
            g.DrawScaledImage(picture, x, y, w, h, 0, 0, pw, sheight: ph);
        }
    }

    /// <summary>
    /// The rise runs from 300 to 800 ms and the fall from 2000 to 2500 ms. Clamping holds the end
    /// values between and after them: at 1000 ms, 700 is cut to 500.
    /// </summary>
    internal static int GetAlpha(int time) =>
        time < FadesOutMs ? Graph.Easing(0, 255, FadeMs, Math.Clamp(time - FadesInMs, 0, FadeMs))
            : Graph.Easing(255, 0, FadeMs, Math.Min(time - FadesOutMs, FadeMs));
}
