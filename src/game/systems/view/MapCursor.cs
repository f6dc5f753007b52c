namespace ecs;

/// <summary>The point of the map that the player aims at. It's kept in the game's record, as an isometric point.</summary>
public static class MapCursor
{
    public static Vector2D<int> GetCell(World world)
    {
        int[] ints = AppData.GetInstance().save.ints!;
        // In an object of its own, as tools keep it: the conversion uses one for all its results.
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y], world.map.stepX, world.map.stepZ);
        return new(cell.x, cell.y);
    }

    /// <summary>A finger that goes down on what a tool holds drags the cursor with it instead of the camera.</summary>
    public static void GrabIfTouched(World world, Vector2D<int> touch, int xi, int yi, int width, int height)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(touch.x, touch.y, world.map.stepX, world.map.stepZ);
        if (cell.x < xi || cell.x >= xi + width || cell.y < yi || cell.y >= yi + height) return;
        AppData.GetInstance().frmGame.touchDragCamera_ = false;
        AppData.GetInstance().frmGame.touchBuildDrag_ = true;
    }
}
