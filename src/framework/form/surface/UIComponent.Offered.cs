using lumet.tarn.surface;
using lumet.tarn.type;

namespace lumet.tarn.component;

// Offered, but not used by this game.
public partial class UIComponent
{
    public void Refresh() => Refresh(false);

    /// <summary>
    /// Asks for a new picture of the whole component, or only of its dynamic layer. Once the whole is asked for, all of it is painted, whatever is asked for
    /// afterwards.
    /// </summary>
    public void Refresh(bool dynamicOnly)
    {
        if (RefreshLock) return;
        refresh_ = true;
        if (dynamicOnly_ != 0) dynamicOnly_ = dynamicOnly ? 1 : 0;
    }

    public void SetPosition(float x, float y, float width, float height)
    {
        Position = new PointF(x, y, position_.H);
        Size = new SizeF(width, height);
    }

    public static void RemoveKeepComponents()
    {
        for (int i = keepComponents_.Count - 1; i >= 0; i--)
        {
            var component = keepComponents_[i];
            if (component.IsDispose) continue;
            component.Keep = false;
            component.Dispose();
        }
        keepComponents_.Clear();
    }

    public bool DoTouchEvent(TouchEvent e) => !Enable || OnTouchEvent(e);

    protected virtual bool OnTouchEvent(TouchEvent e) => true;
}
