using java.util;
using lumet.tarn.component;

namespace lumet.tarn.surface;

/// <summary>What screens ask while they update: which areas exist, which are touched, what happened to them in this frame.</summary>
public abstract partial class SurfaceBase
{
    private const int AnyType = -1;

    public int GetComponentLength() => components_.Size();
    public TouchComponent GetComponent(int index) => components_.ElementAt(index);
    public TouchComponent? GetComponent(int id, int value) => FindComponent(TouchComponent.GetKey(id, value));

    public TouchComponent? GetComponentId(int id)
    {
        for (int i = 0; i < components_.Size(); i++)
            if (components_.ElementAt(i).id == id) return components_.ElementAt(i);
        return null;
    }

    // What counts as a press: see PressJudge

    /// <summary>Whether the latest press doesn't count.</summary>
    internal bool IgnoresPress { get; set; }

    /// <summary>Where a press begins in this frame, in local units.</summary>
    internal (int X, int Y)? GetPressStart()
    {
        MotionEventRecord record = start_.action == MotionEvent.ACTION_DOWN ? start_ : last_;
        return record.action == MotionEvent.ACTION_DOWN ? (ToLocal(record.x, x_), ToLocal(record.y, y_)) : null;
    }

    internal bool IsPressed(TouchComponent area) => GetPressStart() is var (x, y) && area.Contains(x, y) && !area.Check(TouchOption.FLAG_CANCEL_TOUCH)
        && IsFor(area, x, y);

    /// <summary>Whether a press at this point is meant for the area, and not for one beside it that reaches the point as well.</summary>
    protected virtual bool IsFor(TouchComponent area, int x, int y) => true;

    /// <summary>Whether the last touch came from a key.</summary>
    public virtual bool IsTouchedByKey => false;

    /// <summary>Whether an area is there to be dragged, or lies as a background behind others: the map, or a list behind its lines.</summary>
    public virtual bool IsGround(TouchComponent area) => false;

    /// <summary>
    /// A number for what a press on an area does. Just after the number has changed, a press doesn't count: the player still meant what the area did before.
    /// </summary>
    public virtual int GetMeaning(TouchComponent area) => 0;

    /// <summary>Whether a point of the screen lies in the area.</summary>
    public bool CheckTouchComponent(TouchComponent c, float x, float y) => c.Contains(ToLocal(x, x_), ToLocal(y, y_));

    protected static int SearchTouchKey(Vector<TouchPoint> list, long key)
    {
        for (int i = 0; i < list.Size(); i++)
            if (list.ElementAt(i).key == key) return i;
        return -1;
    }

    protected static bool CheckTouchKey(Vector<TouchPoint> list, long key) => SearchTouchKey(list, key) != -1;

    /// <summary>
    /// While a control is drawn or updated, finds only touches on that control's areas; otherwise only touches on areas that belong to no control.
    /// </summary>
    protected static int SearchTouchId(Vector<TouchPoint> list, int id)
    {
        for (int i = 0; i < list.Size(); i++)
        {
            var point = list.ElementAt(i);
            if (point.id == id && point.component.component == UIComponent.Current) return i;
        }
        return -1;
    }

    protected static bool CheckTouchId(Vector<TouchPoint> list, int id) => SearchTouchId(list, id) != -1;

    public bool CheckTouch(int id, int value) => CheckTouch(lastTouchList_, id, value);
    /// <summary>Whether the touch began on the area and is still on it.</summary>
    public bool CheckFirstTouch(int id, int value) => CheckTouch(startTouchList_, id, value);
    public bool CheckFirstTouch(int id) => CheckTouch(startTouchList_, id);

    private bool CheckTouch(Vector<TouchPoint> list, int id, int value) =>
        touchDownComponent_ != null && touchDownComponent_.id == id && touchDownComponent_.value == value
        || CheckTouchKey(list, TouchComponent.GetKey(id, value));

    private bool CheckTouch(Vector<TouchPoint> list, int id) =>
        touchDownComponent_ != null && touchDownComponent_.id == id || CheckTouchId(list, id);

    // Events of the frame. Types: one of TouchEvent's, or −1 for all.

    private static bool IsOf(TouchEvent e, int type) => e.component != null && (type == AnyType || e.type == type);

    public TouchEvent? GetTouchEventId(int id, int type)
    {
        for (int i = 0; i < touchEvents_.Size(); i++)
            if (touchEvents_.ElementAt(i) is var e && IsOf(e, type) && e.component!.id == id) return e;
        return null;
    }

    public TouchEvent? GetTouchEventKey(long key, int type)
    {
        for (int i = 0; i < touchEvents_.Size(); i++)
            if (touchEvents_.ElementAt(i) is var e && IsOf(e, type) && e.component!.GetKey() == key) return e;
        return null;
    }
}
