using System.Diagnostics.CodeAnalysis;

namespace ecs;

/// <summary>The map cursor, and residents that the player touches or follows.</summary>
public sealed class CursorRenderSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    /// <summary>Frames for which the cursor is seen after it has moved.</summary>
    private const int ShownFrames = 40;
    private const int AboveHead = 30;

    [NotSerialized] private (int X, int Y) lastCursorPos_;
    /// <summary>Whom the player has touched last.</summary>
    [NotSerialized] private Entity? focus_;
    [NotSerialized] private bool trackingFocus_;

    /// <summary>Whom the camera follows.</summary>
    public Entity? catchHuman { get; private set; }

    private static (int X, int Y) Cursor
    {
        get => (apdat_.save.ints![AppData.SAVEI_CURSOR_X], apdat_.save.ints[AppData.SAVEI_CURSOR_Y]);
        set => (apdat_.save.ints![AppData.SAVEI_CURSOR_X], apdat_.save.ints[AppData.SAVEI_CURSOR_Y]) = value;
    }

    public void Init(World world)
    {
        lastCursorPos_ = Cursor;
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouchDown);
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        if (trackingFocus_) Follow();
        (int X, int Y) now = Cursor;
        if (now == lastCursorPos_) return;
        Vector2D<int> oldCell = GetCell(lastCursorPos_), newCell = GetCell(now);
        if (oldCell.x != newCell.x || oldCell.y != newCell.y) world_.Send(EventType.CursorCellChange, oldCell, newCell);
        lastCursorPos_ = now;
    }

    /// <summary>The cell of a point, in an object of its own: the conversion uses one for all its results.</summary>
    private Vector2D<int> GetCell((int X, int Y) pos)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(pos.X, pos.Y, world_.map.stepX, world_.map.stepZ);
        return new(cell.x, cell.y);
    }

    private void Follow()
    {
        if (!IsHere(focus_))
        {
            trackingFocus_ = false;
            return;
        }
        Pos pos = AppData.ToScreenPos(focus_, offsetsByCamera: false);
        apdat_.frmGame.SetCursor(pos.x, pos.y - AboveHead);
        apdat_.frmGame.UpdateStaticRender();
        world_.Send(EventType.CameraTouchDrag, new Vector2D<int>(pos.x, pos.y - AboveHead));
    }

    public bool NeedsDrawDynamic()
    {
        GameForm screen = apdat_.frmGame;
        if (screen.state_ == GameForm.STATE_LAND_PLACE || trackingFocus_) screen.cursorHideWait_ = ShownFrames;
        else if (screen.cursorHideWait_ > 0) screen.cursorHideWait_--;
        // For players who use keys, the pointer and the tools draw marks of their own: this cursor would contradict them.
        return enabled_ && screen.cursorHideWait_ > 0 && (screen.state_ == GameForm.STATE_LAND_PLACE || !GameView.IsPlayedWithKeys);
    }

    public void DrawDynamic(Graphics g)
    {
        PositionComponent camera = world_.camera.position;
        (int x, int y) = Cursor;
        // While a tool is in use, the cursor is drawn in the middle of the cell to which the player has pointed, like the thing that the tool holds.
        if (apdat_.frmGame.IsCursorState)
        {
            Vector2D<int> cell = GetCell(Cursor), middle = Coordinate.CellLocationToIsometric(cell.x, cell.y, world_.map.stepX, world_.map.stepZ);
            (x, y) = (middle.x, middle.y);
        }
        apdat_.resCom.DrawSeb(g, x - (int)camera.x, y - (int)camera.y, ResCom.MapCursor);
    }

    public static void HideCursor() => apdat_.frmGame.cursorHideWait_ = 0;

    /// <summary>Whom the last touch of the map meant, wherever they have gone since it began.</summary>
    internal Entity? Touched => IsHere(focus_) && !focus_.hasInvisible ? focus_ : null;

    /// <summary>
    /// The resident or guest under a finger. Of several, the one whose middle is nearest. People who are out of sight inside a building don't count.
    /// </summary>
    public Entity? GetHuman(int x, int y)
    {
        var touch = new Vector2D<int>(x, y);
        bool meansThing = world_.GetSystem<InfoSystem>()?.MeansThing(touch) == true;
        Entity? nearest = null;
        // Zoomed out, a mouse that points at somebody may also mean the building behind them: whichever has its middle nearer is taken.
        long best = meansThing && apdat_.frmGame.scale_ < 100 ? MapSystem.GetDistanceToTouched(world_, x, y) : long.MaxValue;
        foreach (Entity e in world_.GetSubSet(ComponentType.Human))
        {
            // Nothing can be told about a guest, so the building behind them is meant.
            if (e.hasInvisible || meansThing && !e.hasResident || !InfoSystem.IsHit(e, touch, isExact: meansThing)) continue;
            PositionComponent p = e.position;
            int sx = (int)p.x - (int)p.z, sy = ((int)p.x + (int)p.z) / 2 - (int)p.y;
            long dx = sx - x, dy = sy - (y + 15), distance = dx * dx + dy * dy;
            if (distance >= best) continue;
            (best, nearest) = (distance, e);
        }
        return nearest;
    }

    /// <summary>Who was touched may have left by now, even while the finger is still down.</summary>
    private static bool IsHere([NotNullWhen(true)] Entity? human) => human is { isDestroyed: false, hasHuman: true, hasCell: true };

    private void OnCameraTouchDown(Vector2D<int> touchPos)
    {
        Entity? touched = GetHuman(touchPos.x, touchPos.y);
        if (touched == null)
        {
            EndCatch();
            return;
        }
        if (touched == focus_) return;
        focus_ = touched;
        trackingFocus_ = false;
        TouchEffectManager.GetInstance().AddEffect(view_, TouchEffect.ID_HUMAN, touchPos.x, touchPos.y, component: null, touched);
    }

    private void OnCameraTouchClick(Vector2D<int> touchPos)
    {
        GameForm screen = apdat_.frmGame;
        if (screen.state_ != GameForm.STATE_MAIN || trackingFocus_ || !IsHere(focus_)) return;
        Cursor = (screen.camX_ + screen.GetGameWidth() / 2, screen.camY_ + screen.GetGameHeight() / 2);
        StartCatch(focus_);
    }

    /// <summary>Forgets whom the player has touched or followed. Called when the player looks elsewhere.</summary>
    public void EndCatch() => focus_ = catchHuman = null;

    /// <summary>Brings a resident into view and follows him.</summary>
    public void StartCatch(Entity human)
    {
        focus_ = catchHuman = human;
        trackingFocus_ = true;
        HideCursor();
        Vector2D<int> target = Coordinate.CellLocationToIsometric(human.cell.xi, human.cell.yi, world_.map.stepX, world_.map.stepZ);
        apdat_.Push(SubForm.CreateCameraMove(target.x, target.y - AboveHead, null, 6));
    }
}
