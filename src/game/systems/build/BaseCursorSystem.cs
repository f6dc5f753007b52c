namespace ecs;

/// <summary>A tool that works on the cell under the map cursor. The world stands still while it's on.</summary>
public abstract class BaseCursorSystem(World world) : BasePauseSystem(world), IInitSystem
{
    public Vector2D<int> cursorLocation { get; set; } = new();

    public virtual void Init(World world) => cursorLocation = MapCursor.GetCell(world);

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<Vector2D<int>, Vector2D<int>>(EventType.CursorCellChange, OnCursorCellChange);
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        if (apdat_.save_ == null || world_.map == null) return;
        Vector2D<int> cell = MapCursor.GetCell(world_);
        (cursorLocation.x, cursorLocation.y) = (cell.x, cell.y);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        world_.RemoveEventHandler<Vector2D<int>, Vector2D<int>>(EventType.CursorCellChange, OnCursorCellChange);
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
    }

    protected virtual void OnCursorCellChange(Vector2D<int> oldLoc, Vector2D<int> newLoc) => (cursorLocation.x, cursorLocation.y) = (newLoc.x, newLoc.y);

    /// <summary>The cells by which the player can grab the tool. Null for none.</summary>
    protected abstract Rect? GetDragRect();

    /// <summary>Whether a tap on what the tool holds puts that down. If not, the tap only moves the tool.</summary>
    protected virtual bool CanPutDown => true;

    protected virtual void OnCameraTouch(Vector2D<int> pos)
    {
        if (GetDragRect() is { } rect) MapCursor.GrabIfTouched(world_, pos, rect.x, rect.y, rect.width, rect.height, CanPutDown);
    }
}
