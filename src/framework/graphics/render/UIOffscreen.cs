using lumet.tarn.component;

namespace lumet.tarn.ui;

/// <summary>The off-screen target of one control. The target exists while <see cref="Enable"/> is true and the control stands in a container.</summary>
public sealed class UIOffscreen(UIComponent com)
{
    private int order_, density_ = 1;
    internal bool enable_;

    /// <summary>The off-screen target; null while there is none.</summary>
    public Offscreen? Object { get; private set; }

    public Image? Image => Object?.Image;

    public int Order
    {
        get => order_;
        set
        {
            if (order_ == value) return;
            order_ = value;
            ResetOffscreen();
        }
    }

    public void ResetOffscreen()
    {
        Object?.Dispose();
        Object = null;
        if (!enable_ || com.ParentContainers.Count == 0) return;
        Object = Offscreen.CreateOffscreen(com.DynamicRender, com.StaticRender, GetLayout, order_, density_);
        Object.useLowDepthScaling_ = false;
    }

    private void GetLayout(out int width, out int height, out Image.Format format, out Image.Filter filterMode)
    {
        int w = 0, h = 0, f = -1, m = -1;
        com.OffscreenLayout(ref w, ref h, ref f, ref m);
        (width, height, format, filterMode) = (w, h, (Image.Format)f, (Image.Filter)m);
    }

    public static implicit operator Offscreen?(UIOffscreen offscreen) => offscreen.Object;

    // Offered, but not used by this game.

    public bool Enable
    {
        get => enable_;
        set
        {
            if (enable_ == value) return;
            enable_ = value;
            ResetOffscreen();
        }
    }

    public int Density
    {
        get => density_;
        set
        {
            if (density_ == value) return;
            density_ = value;
            ResetOffscreen();
        }
    }
}
