/*
 * Runs a control's frame: drawing, updating and repainting its off-screen picture. The outer Draw
 * sets Current, Enable, font and origin, calls the inner Draw with the stored rectangle and puts
 * all four back. The inner Draw runs the first update, paints the control and then its children,
 * so calls pass down the tree; Update passes down in the same way. DynamicRender decides from
 * refresh_, dynamicOnly_ and forceRender_ whether a new picture is due.
 */
using lumet.tarn.form;
using lumet.tarn.surface;
using lumet.tarn.type;

namespace lumet.tarn.component;

/// <summary>How a control is updated, and drawn directly or by way of a picture of its own.</summary>
public partial class UIComponent
{
    private const int DynamicUnset = -1;

    private bool refresh_;
    /// <summary>
    /// −1 means no request, 1 only the dynamic layer, 0 the whole picture. Once 0, it stays so
    /// until the next paint: Refresh(false) followed by Refresh(true) leaves 0, and the static
    /// layer is painted too.
    /// </summary>
    private int dynamicOnly_ = DynamicUnset;
    private bool forceRender_;

    public bool Blur
    {
        get => Offscreen.Object is { Blur: true };
        set
        {
            if (Offscreen.Object != null) Offscreen.Object.Blur = value;
            // The next DynamicRender then skips its checks and repaints, even if the control's
            // form isn't on top.
            if (!value) forceRender_ = true;
        }
    }

    public void Draw(Graphics g)
    {
        var (before, enable) = (Current, Enable);
        Current = this;
        g.GetFont(fontBuf_);
        if (!Origin) g.PushOrigin(0, 0, concat: false);
        try
        {
            fontBuf2_.Init();
            g.SetFont(fontBuf2_);
            var surface = SurfaceManagerBase.CurrentSurface;
            OnPreDraw(g, surface);
            PreDraw?.Invoke(this, g, surface);
            if (DisplayMode != DisplayModes.Float)
            {
                // While drawing, the parent's Enable replaces the control's own. The parent holds
                // its own replaced value at that time, so a form that isn't on top disables whole
                // branches, not just their topmost controls.
                if (Parent != null) Enable = Parent.Enable;
                else if (Form != null && Form != FormManagerBase.GetInstance()?.GetTopForm()) Enable = false;
            }
            if (Alpha != 255) g.PushRenderMode(Graphics.OP_ADD, Alpha, 255 - Alpha);
            Draw(g, position_.X, position_.Y, size_.Width, size_.Height);
            if (Alpha != 255) g.PopRenderMode();
        }
        finally
        {
            if (!Origin) g.PopOrigin();
            g.SetFont(fontBuf_);
            Enable = enable;
            Current = before;
        }
    }

    public void Draw(Graphics g, float x, float y, float width, float height)
    {
        if (!visible_) return;
        Position = new PointF(x, y, position_.H);
        Size = new SizeF(width, height);
        // The count goes up before Update is called, as Update demands drawCall_ > 0. So an
        // enabled control is updated once before it is first painted.
        if (drawCall_++ == 0)
        {
            Update(false);
            if (Offscreen.enable_) Offscreen.Object?.Render();
        }
        // At alpha 0 the first update has still taken place, but neither the control nor its
        // children are painted.
        if (Alpha < 1) return;
        if (!Enable && SurfaceManagerBase.CurrentSurface is { } surface)
        {
            // A disabled control is shown, but can't be touched.
            bool registTouch = surface.registTouch;
            surface.SetTouchRegistEnable(false);
            OnDraw(g, x, y, width, height);
            surface.SetTouchRegistEnable(registTouch);
        }
        else OnDraw(g, x, y, width, height);
        for (int i = 0; i < Components.Count; i++)
            if (Components[i].DisplayMode == DisplayModes.Form) Components[i].Draw(g);
    }

    public void Update() => Update(false);

    public void Update(bool forceUpdate)
    {
        if (KeyInputMode == KeyInputModes.Modal) keypad_.DecideKeyState();
        OnPreUpdate();
        PreUpdate?.Invoke(this);
        // The hooks above run even for a hidden, disabled or undrawn control, and may still change
        // what this check finds. forceUpdate holds for this control alone: the children get
        // Update(false).
        if (!forceUpdate && !(Enable && visible_ && drawCall_ > 0)) return;
        var canvas = Canvas.GetInstance();
        var (before, keypad) = (Current, canvas.currentKeypad_);
        Current = this;
        if (KeyInputMode == KeyInputModes.Modal) canvas.currentKeypad_ = keypad_;
        try
        {
            OnUpdate();
        }
        finally
        {
            Current = before;
            canvas.currentKeypad_ = keypad;
        }
        for (int i = 0; i < Components.Count; i++)
            if (Components[i].DisplayMode != DisplayModes.Float) Components[i].Update();
    }

    // Off-screen

    public void OffscreenLayout(ref int width, ref int height, ref int format, ref int filterMode)
    {
        width = (int)size_.Width;
        height = (int)size_.Height;
        format = (int)Image.Format.ARGB32;
        filterMode = 0;
        OnOffscreenLayout(ref width, ref height, ref format, ref filterMode);
    }

    public bool StaticRender(Graphics g, Offscreen target)
    {
        OnStaticRender(g, target);
        return true;
    }

    public bool DynamicRender(Graphics g, Offscreen target)
    {
        OnPreDynamicRender(g, target);
        if (!forceRender_)
        {
            // Answering false leaves refresh_ and dynamicOnly_ as they are, so a request waits
            // until the control can be painted.
            if (Form == null || drawCall_ == 0 || !RenderEnable) return false;
            // Controls of the top form are repainted at each call. On other forms an existing
            // picture stays until Refresh is called.
            if (!refresh_ && !target.IsEmpty && Form != FormManagerBase.GetInstance()?.GetTopForm()) return false;
        }
        forceRender_ = false;
        target.Clear(BackColor);
        // A forced paint without a request leaves the static layer out, just as Refresh(true)
        // alone does.
        if (refresh_ && dynamicOnly_ != 1) target.RenderStatics();
        OnDynamicRender(g, target);
        refresh_ = false;
        dynamicOnly_ = DynamicUnset;
        return true;
    }

    protected virtual void OnOffscreenLayout(ref int width, ref int height, ref int format, ref int filterMode)
    {
    }

    protected virtual void OnStaticRender(Graphics g, Offscreen target)
    {
    }

    protected virtual void OnPreDynamicRender(Graphics g, Offscreen target)
    {
    }

    protected virtual void OnDynamicRender(Graphics g, Offscreen target)
    {
    }

    // Offered, but not used by this game.

    public int BlurCount
    {
        get => Offscreen.Object?.BlurCount ?? 2;
        set
        {
            if (Offscreen.Object != null) Offscreen.Object.BlurCount = value;
        }
    }

    /// <summary>While set, <see cref="Refresh()"/> does nothing.</summary>
    public static bool RefreshLock { get; set; }
}
