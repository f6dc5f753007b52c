using System.Runtime.CompilerServices;

namespace lumet.tarn.surface;

/// <summary>What happened to a touch area in this frame. Events are pooled: don't keep one beyond its frame.</summary>
public class TouchEvent
{
    public const int TYPE_DOWN = 0;
    public const int TYPE_UP = 1;
    public const int TYPE_ENTER = 2;
    public const int TYPE_LEAVE = 3;
    public const int TYPE_MOVE = 4;
    public const int TYPE_CLICK = 5;
    /// <summary>The touch that began on the area has left it, and can no longer click or drag the area.</summary>
    public const int TYPE_LOST = 6;
    public const int TYPE_DRAG = 7;
    public const int TYPE_GRID_DRAG = 8;
    public const int TYPE_CELL_DRAG = 9;
    /// <summary>The area was no longer registered while a touch was on it.</summary>
    public const int TYPE_CANCEL = 10;
    public const int TYPE_PINCH_START = 11;
    public const int TYPE_PINCH = 12;
    /// <summary>Comes in every frame in which a touch is on the area.</summary>
    public const int TYPE_ON = 13;

    private static readonly string[] names_ =
    [
        nameof(TYPE_DOWN), nameof(TYPE_UP), nameof(TYPE_ENTER), nameof(TYPE_LEAVE), nameof(TYPE_MOVE), nameof(TYPE_CLICK), nameof(TYPE_LOST),
        nameof(TYPE_DRAG), nameof(TYPE_GRID_DRAG), nameof(TYPE_CELL_DRAG), nameof(TYPE_CANCEL),
    ];

    public int type;
    public int x, y;
    /// <summary>Drag: distance from where the touch went down. Grid drag: steps. Cell drag: column and row.</summary>
    public int dx, dy;
    public float speedX, speedY;
    /// <summary>How much the distance of the two fingers grew since the last pinch event.</summary>
    public int pinch;
    public int[][]? pinchPointBegin_, pinchPointNow_;
    public TouchComponent? component;

    public TouchEvent()
    {
    }

    public TouchEvent(int type, TouchComponent? component)
    {
        this.type = type;
        this.component = component;
    }

    public void Init()
    {
        component = null;
        type = x = y = dx = dy = pinch = 0;
        speedX = speedY = 0;
        Clear(pinchPointBegin_);
        Clear(pinchPointNow_);
    }

    private static void Clear(int[][]? points)
    {
        if (points == null) return;
        foreach (int[] point in points) Array.Clear(point);
    }

    public bool IsPositive() => IsPositive(type);

    /// <summary>Whether the type tells that a touch is on the area, rather than leaving it.</summary>
    public static bool IsPositive(int type) => type is TYPE_DOWN or TYPE_ENTER or TYPE_MOVE or TYPE_DRAG or TYPE_GRID_DRAG or TYPE_CELL_DRAG;

    public override string ToString()
    {
        if (component == null) return base.ToString() + ":component=";
        string name = type == TYPE_ON ? nameof(TYPE_ON) : type >= 0 && type < names_.Length ? names_[type] : $"NONE[{type}]";
        return $"TouchEvent:{name} ({component.id},{component.value})";
    }

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
