/*
 * Draws one frame of the form stack and then lets the updates go on. OnDraw does the work around a
 * picture and calls Paint, which has the surfaces draw while touches can be registered.
 * Draw(Graphics) paints the loading screen while asyncThread_ is set, and otherwise the forms from
 * the bottom up with their floating components last. Afterwards OnDraw puts the top form into
 * MODE_PREUPDATE, the mode in which the next update pass takes it up. The forms' formProcMode_,
 * drawall_ and wait_ are shared with the updates and decide what appears and what accepts touches.
 */
using lumet.tarn.component;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>
/// Draws the stack from the bottom up, lower forms only where the forms above let them show; the loading screen while an
/// asynchronous form change runs.
/// </summary>
public partial class FormManagerBase
{
    private AsyncMethod? asyncMethod_;
    /// <summary>
    /// Holds what the last OnDraw saw, so that ShowLoadingSoftLabel notices the first frame after
    /// the worker has ended.
    /// </summary>
    private bool isLoading_;

    public void DrawAllForms() => drawall_ = true;
    /// <summary>
    /// Lasts for one OnDraw, which clears it; the top form still returns to MODE_PREUPDATE, so the
    /// updates go on without a picture.
    /// </summary>
    public void DrawSkip() => drawskip_ = true;
    /// <summary>Whether the last picture stays on the screen: what was drawn in this frame isn't shown.</summary>
    public bool KeepsPicture { get; protected set; }
    /// <summary>Has this method draw the loading screen, in place of the built-in one.</summary>
    public void SetAsyncMethod(AsyncMethod? method) => asyncMethod_ = method;

    /// <summary>Draws the frame. The top form updates again afterwards, whether it was drawn or not.</summary>
    public virtual void OnDraw()
    {
        if (formStack_.IsEmpty()) return;
        var canvas = Canvas.GetInstance();
        var surfaces = canvas.surfaceManager;
        ShowLoadingSoftLabel(canvas);
        PreDraw();
        if (Config.COUNT_ENABLE)
            Config.drawImageCount_ = Config.drawStringCount_ = Config.drawShapeCount_ = Config.drawImageArea_ = Config.drawSourceImageArea_ = 0;
        // Runs up to int.MaxValue - 1 and then returns to 0, so the addition can't overflow.
        Config.checkCount_ = (Config.checkCount_ + 1) % int.MaxValue;
        surfaces?.ClearTouchComponent();
        if (!drawskip_)
        {
            surfaces?.DoAdjustSurfaceLayout();
            if (canvas.BeginPaint() is { } g) Paint(g, canvas, surfaces);
            TakePictures();
        }
        // Without this the top form would stay in MODE_DRAW, and UpdateForms would pass it over. A
        // pending Init or Finish keeps its mode, or ExecuteInitAndFinish would miss it.
        if (GetTopForm() is { formProcMode_: not (MODE_INIT or MODE_FINISH) } top) top.formProcMode_ = MODE_PREUPDATE;
        drawskip_ = false;
        Drawn();
        ResourceManager.CloseJarCache();
        if (IApplication.GetCurrentApp()!.IsTermination()) StopAll();
    }

    /// <summary>Shows no soft keys while a worker prepares a form, and those of the new form afterwards.</summary>
    private void ShowLoadingSoftLabel(Canvas canvas)
    {
        // Read before it's overwritten: loading clears the soft keys in each frame, and the first
        // frame afterwards restores those of the top form once.
        bool wasLoading = isLoading_;
        isLoading_ = asyncThread_ is not null;
        if (isLoading_) canvas.SetSoftLabel("", "", null, null);
        else if (wasLoading) ShowSoftLabel(GetTopForm()!);
    }

    private void Paint(Graphics g, Canvas canvas, SurfaceManagerBase? surfaces)
    {
        canvas.ResetJoystickButtonDraw();
        if (surfaceChanged_)
        {
            drawall_ = true;
            surfaceChanged_ = false;
        }
        Joystick.UpdateOnceButtons();
        surfaces?.BeginTouchRegist(g);
        surfaces?.Draw(g);
        // Drawn after the surfaces, so that it lies above them.
        if (printForm_ != null) DrawPrintForm(g);
        surfaces?.EndTouchRegist(g);
        surfaces?.DrawComponents(g);
        if (Config.DEBUG) canvas.DrawDebugInfo(g, -1, -1);
        canvas.DrawJoystickButtons(g);
        canvas.DrawTouchEffect(g);
        if (Profiler.visible_ && surfaces?.GetSurfaceList() is { } list && list.Size() > 0 && list.ElementAt(0) is { } view)
            Profiler.Draw(g, view.GetX(), view.GetY(), view.GetWidth(), view.GetHeight());
        if (capture_ == null) canvas.DrawToast(g);
        canvas.EndPaint();
        Image.UnuseExpirationImages();
    }

    public void DrawPrintForm(Graphics g)
    {
        g.SetOrigin(0, 0);
        g.ClearClip();
        try
        {
            DoMethod(printForm_!, CallMethodType.Draw, g);
        }
        catch (Exception e)
        {
            Log.Error("An overlay form failed while it drew.", e);
        }
    }

    /// <summary>The first failure of a drawing form. The player sees only that something is missing; tests look here.</summary>
    internal Exception? DrawFailure { get; private set; }

    /// <summary>Paints the forms. A form that fails ends the drawing of this frame; the next one draws again.</summary>
    public void Draw(Graphics g)
    {
        // The worker runs Finish and Init on this same stack, so the forms aren't drawn until it
        // has ended.
        if (asyncThread_ is not null)
        {
            DrawAsync(g);
            return;
        }
        try
        {
            DrawForms(g);
        }
        catch (Exception e)
        {
            // Keeps the first failure; later ones only reach the log. DrawForms clears drawall_ at
            // its end, so without Config.FRAMEWORK a full redraw that failed is tried again in the
            // next frame.
            DrawFailure ??= e;
            Log.Error("A form failed while it drew.", e);
        }
    }

    private void DrawForms(Graphics g)
    {
        // With Config.FRAMEWORK a request to draw everything has no effect here: only what covers
        // what counts.
        if (Config.FRAMEWORK) drawall_ = false;
        int end = formStack_.Size() - 1;
        int start = Config.FRAMEWORK ? FindFilledScreen(end) : 0;
        // During a wait, forms above waitForm_ aren't drawn: with four forms and waitForm_ at
        // index 1, the loop ends at 1 instead of 3. If that form has left the stack or lies below
        // start, end stays at the top.
        if (wait_ > 0 && waitForm_ != null && formStack_.IndexOf(waitForm_) is var waiting && waiting >= start) end = waiting;
        // DrawForm sets this font before each form, so a font chosen by one form doesn't carry
        // over to the next.
        g.GetFont(fontBuf_);
        for (int i = start; i <= end; i++)
            if (IsShown(i, end)) DrawForm(g, formStack_.ElementAt(i), i == end);
        DrawFloats(g);
        drawall_ = false;
    }

    /// <summary>
    /// Finds the highest form that hides all below it, where drawing can start; 0 if there is none.
    /// A form in MODE_INIT or MODE_FINISH doesn't count: DrawForm paints nothing for it, so the
    /// forms below are still needed.
    /// </summary>
    private int FindFilledScreen(int top)
    {
        for (int i = top; i > 0; i--)
            if (formStack_.ElementAt(i) is { IsFilledScreen: true, IsShowLowerForm: false, formProcMode_: not (MODE_INIT or MODE_FINISH) })
                return i;
        return 0;
    }

    /// <summary>
    /// A form is covered when one above it, up to end, doesn't show lower forms. Covered forms are
    /// still drawn if they fill the screen (Config.FRAMEWORK) or are main windows. Without the
    /// framework, under such a top form, a main window at index 0 is drawn and a dialog at 1 isn't.
    /// </summary>
    private bool IsShown(int index, int end)
    {
        if (drawall_ || index == end) return true;
        bool covered = false;
        for (int i = index + 1; i <= end && !covered; i++) covered = !formStack_.ElementAt(i).IsShowLowerForm;
        if (!covered) return true;
        var form = formStack_.ElementAt(index);
        return Config.FRAMEWORK ? form.IsFilledScreen : form.CheckMainWindow();
    }

    private void DrawForm(Graphics g, FormBase form, bool isEnd)
    {
        var surface = SurfaceManagerBase.CurrentSurface;
        // During a wait no form accepts touches; otherwise the end form does, and lower ones only
        // if the surface forces it. The previous setting is restored in the finally block, even
        // when the form throws or is passed over because of its mode.
        bool untouchable = surface != null && (wait_ > 0 || !isEnd && !surface.CanForceRegistTouch(form));
        bool registTouch = surface is { registTouch: true };
        if (untouchable) surface!.SetTouchRegistEnable(false);
        currentForm_ = form;
        try
        {
            if (form.formProcMode_ is MODE_INIT or MODE_FINISH) return;
            bool gl = SurfaceManagerBase.IsAutoGLRender();
            if (gl) g.BeginGLRender(true);
            g.SetFont(fontBuf_);
            DoMethod(form, CallMethodType.Draw, g);
            if (gl) g.EndGLRender(false);
        }
        finally
        {
            currentForm_ = null;
            if (untouchable) surface!.SetTouchRegistEnable(registTouch);
        }
    }

    /// <summary>
    /// Runs over the whole stack, including forms that IsShown left out, and after all forms, so
    /// floating components lie on top.
    /// </summary>
    private void DrawFloats(Graphics g)
    {
        var surface = SurfaceManagerBase.CurrentSurface;
        bool registTouch = surface is { registTouch: true };
        if (wait_ > 0) surface?.SetTouchRegistEnable(false);
        for (int i = 0; i < formStack_.Size(); i++)
        {
            var components = formStack_.ElementAt(i).Components;
            for (int c = 0; c < components.Count; c++)
                if (components[c].DisplayMode == UIComponent.DisplayModes.Float) components[c].Draw(g);
        }
        if (wait_ > 0) surface?.SetTouchRegistEnable(registTouch);
    }

    // The loading screen

    private const int Spinner = 2;
    private const float SpinnerScale = 0.13f;
    private const int SpinnerStepMs = 100;
    /// <summary>
    /// Twelve steps of 30 degrees, one every 100 ms, make a full turn in 1.2 seconds.
    /// </summary>
    private const int SpinnerStepDegrees = 30;

    private void DrawAsync(Graphics g)
    {
        // ExecuteInitAndFinish sets this to 0 when it starts a worker, so the time counts from the
        // first loading frame drawn, not from the worker's start.
        if (asyncBeginTime_ == 0) asyncBeginTime_ = Now();
        if (asyncMethod_ != null)
        {
            asyncMethod_(g, Now() - asyncBeginTime_);
            return;
        }
        var surface = SurfaceManagerBase.CurrentSurface!;
        g.SetColor(Graphics.BLACK);
        g.FillRect(0, 0, surface.GetGameWidth(), surface.GetGameHeight());
        DrawSpinner(g, surface, "Loading");
    }

    /// <summary>A loading screen over a backdrop that may let the picture below shine through.</summary>
    public void DrawLoading(Graphics g, int screenAlpha, int screenColor, string text)
    {
        if (asyncMethod_ != null)
        {
            asyncMethod_(g, Now() - asyncBeginTime_);
            return;
        }
        var surface = SurfaceManagerBase.CurrentSurface!;
        g.PushOrigin(0, 0, concat: false);
        g.SetColor(screenColor);
        // Only 1 to 254 needs blending: 100 weights the backdrop with 100 and the picture below
        // with 155. At 255 the fill is plain, and at 0 or less there is none.
        if (screenAlpha is > 0 and < 255) g.PushRenderMode(Graphics.OP_ADD, screenAlpha, 255 - screenAlpha);
        if (screenAlpha > 0) g.FillRect(0, 0, surface.GetGameWidth(), surface.GetGameHeight());
        if (screenAlpha is > 0 and < 255) g.PopRenderMode();
        DrawSpinner(g, surface, text);
        g.PopOrigin();
    }

    private void DrawSpinner(Graphics g, SurfaceBase surface, string text)
    {
        int width = surface.GetGameWidth(), height = surface.GetGameHeight();
        g.PushFont(8);
        int textWidth = (int)g.StringWidth(text);
        g.PushMatrix(Matrix.ScaleTemporary(SpinnerScale, SpinnerScale, 0, 0));
        // The integer division makes the spinner jump instead of glide: after 730 ms it stands at
        // 7 * 30 = 210 degrees, after 1250 ms at 360 % 360 = 0.
        g.PushMatrix(Matrix.RotateTemporary((int)(Now() - asyncBeginTime_) / SpinnerStepMs * SpinnerStepDegrees % 360, 0, 0));
        // The x value is the middle of the text: at width 240 and text width 40 the text spans 196
        // to 236, and this gives 216.
        IApplication.GetCurrentApp()!.GetResource()?.DrawSeb(g, Spinner, width - textWidth / 2 - 4, height - 20);
        g.PopMatrix();
        g.PopMatrix();
        g.SetColor(Graphics.WHITE);
        g.DrawString(text, width - textWidth - 4, height - 4, Graphics.ANCHOR_BOTTOM);
        g.PopFont();
    }
}
