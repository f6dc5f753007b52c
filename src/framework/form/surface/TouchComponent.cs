using lumet.tarn.component;

namespace lumet.tarn.surface;

/// <summary>
/// One touch area, in local units of its surface. Screens register their areas anew in every draw pass.
/// Id and value together are its key.
/// </summary>
public class TouchComponent
{
    public SurfaceBase? surface_;
    public int id;
    public int x, y, width, height;
    /// <summary>By convention the high 16 bits name a value type, the low 16 bits an index.</summary>
    public int value;
    public TouchOption? option;
    /// <summary>Where the touch effect is drawn; int.MaxValue when not set.</summary>
    public int paintX, paintY;
    public int paintFrame;
    /// <summary>The part of the area that's seen: fingers may have more room at one side.</summary>
    public (int X, int Y, int W, int H)? drawn;
    public bool isLock;
    /// <summary>While this is above 0, the object isn't used again for another area. At present nothing raises it.</summary>
    public int hasCount;
    public UIComponent? component;

    public TouchComponent() => Init();

    public TouchComponent(TouchComponent copy)
    {
        surface_ = copy.surface_;
        id = copy.id;
        x = copy.x;
        y = copy.y;
        width = copy.width;
        height = copy.height;
        value = copy.value;
        option = copy.option == null ? null : new TouchOption(copy.option);
        paintX = copy.paintX;
        paintY = copy.paintY;
        paintFrame = copy.paintFrame;
        drawn = copy.drawn;
        component = copy.component;
        isLock = true;
    }

    public void Init()
    {
        surface_ = null;
        id = -1;
        x = y = width = height = value = 0;
        option = null;
        paintX = paintY = int.MaxValue;
        paintFrame = 0;
        drawn = null;
        isLock = false;
        hasCount = 0;
        component = null;
    }

    /// <summary>The same area in another place.</summary>
    public TouchComponent CopyTo(int x, int y) => new(this) { x = x, y = y };

    public void SetPaint(int x, int y) => SetPaint(x, y, 0);

    public void SetPaint(int x, int y, int frame)
    {
        paintX = x;
        paintY = y;
        paintFrame = frame;
    }

    public long GetKey() => GetKey(id, value);
    public static long GetKey(int id, int value) => ((long)id << 32) | (uint)value;
    public static int GetId(long key) => (int)(key >> 32);
    public static int GetValue(long key) => (int)key;

    public bool Check(int bit) => option != null && option.Check(bit);

    public int GetPriority()
    {
        if (hasCount >= 1) return -10;
        if (option == null) return 1;
        if ((option.flag & TouchOption.FLAG_TOP_PRIORITY) != 0) return 3;
        if ((option.flag & TouchOption.FLAG_MAX_PRIORITY) != 0) return 2;
        return (option.flag & TouchOption.FLAG_MIN_PRIORITY) != 0 ? 0 : 1;
    }

    /// <summary>Left and top edge belong to the area, right and bottom don't.</summary>
    public bool Contains(int px, int py) => px >= x && py >= y && px < x + width && py < y + height;
}
