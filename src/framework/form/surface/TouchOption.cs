namespace lumet.tarn.surface;

/// <summary>
/// How a touch area behaves. Options are pooled: build one anew in every draw pass, with chained calls, and don't keep it.
/// </summary>
public class TouchOption
{
    public delegate void OnTouchEventDelegate(TouchEvent e);

    /// <summary>The area doesn't consume the touch: areas below it receive it too.</summary>
    public const int FLAG_THROUGH = 1;
    public const int FLAG_MIN_PRIORITY = 2;
    public const int FLAG_MAX_PRIORITY = 4;
    public const int FLAG_TOP_PRIORITY = 8;
    public const int FLAG_MARKER = 16;
    public const int FLAG_CANCEL_SCREEN_LIMIT = 32;
    public const int FLAG_CANCEL_COMPONENT = 64;
    public const int FLAG_TOUCH_RECT = 128;
    public const int FLAG_TOUCH_F_RECT = 256;
    public const int FLAG_SCROLL_BAR_ADD_MARGIN = 512;
    /// <summary>Only a touch that went down on an area with the same id counts.</summary>
    public const int FLAG_SAME_ID = 1024;
    public const int FLAG_TOUCH_LIGHT = 2048;
    public const int FLAG_RIGHT_CLICK = 4096;
    public const int FLAG_CANCEL_TOUCH = 8192;

    internal static readonly FastVector<TouchOption> buffer = new();

    public int flag;
    /// <summary>Flags that <see cref="Check"/> treats as not set, though <see cref="flag"/> has them. They still count for the area's priority.</summary>
    public int denyFlag;
    public float dragGridW, dragGridH;
    /// <summary>A drag in steps of the grid doesn't go beyond these edges. In local units; NaN for no limit.</summary>
    public float dragTop = float.NaN, dragBottom = float.NaN, dragLeft = float.NaN, dragRight = float.NaN;
    /// <summary>x, y, width, height, columns, rows, and optionally a merged span: first cell, cell count.</summary>
    public int[]? dragCell;
    /// <summary>For lists: how many items there are, how many of them are in sight, and the touch value of the list's cursor (−1 for none).</summary>
    public int[]? args;
    /// <summary>Left, right, top, bottom.</summary>
    public int[]? margin;
    public int collisionBits;
    public int[]? extendValues;
    public int[]? keys;
    /// <summary>A controller button that clicks the area: button, x, y, anchor, scale.</summary>
    public int[]? button;
    private readonly int[] keysBuf_ = new int[1];
    public int hasCount;
    public OnTouchEventDelegate? onTouchEvent;
    private readonly int[] margins_ = new int[4];

    /// <summary>Whether the option is in use. One that isn't can be taken from the pool.</summary>
    public bool Lock { get; set; }

    public TouchOption()
    {
    }

    /// <summary>An independent copy, which isn't taken from the pool of options.</summary>
    public TouchOption(TouchOption copy)
    {
        flag = copy.flag;
        denyFlag = copy.denyFlag;
        dragGridW = copy.dragGridW;
        dragGridH = copy.dragGridH;
        dragTop = copy.dragTop;
        dragBottom = copy.dragBottom;
        dragLeft = copy.dragLeft;
        dragRight = copy.dragRight;
        dragCell = (int[]?)copy.dragCell?.Clone();
        args = (int[]?)copy.args?.Clone();
        margin = (int[]?)copy.margin?.Clone();
        collisionBits = copy.collisionBits;
        extendValues = (int[]?)copy.extendValues?.Clone();
        keys = (int[]?)copy.keys?.Clone();
        button = copy.button;
        onTouchEvent = copy.onTouchEvent;
        Lock = true;
    }

    public static TouchOption Create()
    {
        for (int i = 0; i < buffer.elementCount; i++)
        {
            var free = buffer.ElementAt(i);
            if (free.Lock) continue;
            free.Reset();
            free.Lock = true;
            return free;
        }
        var option = new TouchOption { Lock = true };
        buffer.Add(option);
        return option;
    }

    public static TouchOption Create(int flag) => Create().Flag(flag);
    public static TouchOption Create(int[]? args) => Create().Arg(args);

    public static TouchOption Drag(int gridX, int gridY, int flag) => Drag((float)gridX, gridY, flag);

    /// <summary>An area whose drags come in whole steps of the grid.</summary>
    public static TouchOption Drag(float gridX, float gridY, int flag)
    {
        var option = Create(flag);
        option.dragGridW = gridX;
        option.dragGridH = gridY;
        return option;
    }

    /// <summary>An area whose drags name the cell under the finger.</summary>
    public static TouchOption Drag(int x, int y, int w, int h, int xcells, int ycells, int flag)
    {
        var option = Create(flag);
        option.dragCell = [x, y, w, h, xcells, ycells];
        return option;
    }

    /// <summary>Frees all options for new touch areas. The surfaces then lock those again that are still in use.</summary>
    internal static void UnlockAll()
    {
        for (int i = 0; i < buffer.elementCount; i++)
        {
            var option = buffer.ElementAt(i);
            if (option.hasCount < 1) option.Lock = false;
        }
    }

    public TouchOption Arg(int[]? args)
    {
        this.args = args;
        return this;
    }

    public TouchOption Flag(int flag)
    {
        this.flag = flag;
        return this;
    }

    public TouchOption Margin(int left, int right, int top, int bottom)
    {
        margin = margins_;
        (margins_[0], margins_[1], margins_[2], margins_[3]) = (left, right, top, bottom);
        return this;
    }

    public TouchOption Keys(int key)
    {
        keysBuf_[0] = key;
        keys = keysBuf_;
        return this;
    }

    public TouchOption OnTouchEvent(OnTouchEventDelegate? method)
    {
        onTouchEvent = method;
        return this;
    }

    public bool Check(int bit) => (bit & flag & ~denyFlag) != 0;

    public void Dispose()
    {
        onTouchEvent = null;
        args = null;
        margin = null;
        dragCell = null;
        button = null;
        UnsetLimits();
    }

    private void Reset()
    {
        Dispose();
        flag = denyFlag = 0;
        dragGridW = dragGridH = 0;
        hasCount = 0;
        collisionBits = 0;
        keys = null;
        extendValues = null;
    }

    private void UnsetLimits() => dragTop = dragBottom = dragLeft = dragRight = float.NaN;

    // Offered, but not used by this game.

    public static TouchOption Create(int[]? args, int flag) => Create().Arg(args).Flag(flag);

    public static TouchOption Drag(int gridX, int gridY) => Drag((float)gridX, gridY, 0);
    public static TouchOption Drag(float gridX, float gridY) => Drag(gridX, gridY, 0);

    public static TouchOption Drag(int x, int y, int w, int h, int xcells, int ycells) => Drag(x, y, w, h, xcells, ycells, 0);

    public TouchOption DenyFlag(int flag)
    {
        denyFlag = flag;
        return this;
    }

    public TouchOption Collision(int bits)
    {
        collisionBits |= bits;
        return this;
    }

    public TouchOption ExtendValues(int[]? values)
    {
        extendValues = values;
        return this;
    }

    public TouchOption ExtendValues(int value)
    {
        extendValues = [value];
        return this;
    }

    public TouchOption Keys(int[]? keys)
    {
        this.keys = keys;
        return this;
    }

    public TouchOption Button(int btn, int x, int y, int anchor, int scale)
    {
        button = btn == -1 ? null : [btn, x, y, anchor, scale];
        return this;
    }
}
