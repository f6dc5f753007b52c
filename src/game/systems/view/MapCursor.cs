namespace ecs;

/// <summary>The point of the map that the player aims at. The save keeps it as an isometric point.</summary>
public static class MapCursor
{
    /// <summary>
    /// Up to this length and width, in cells, a touch anywhere on a building puts it down. A larger building can also be moved a little by a touch.
    /// </summary>
    private const int Small = 2;

    public static Vector2D<int> GetCell(World world)
    {
        int[] ints = AppData.GetInstance().save.ints!;
        // The conversion writes all its results into one shared object, so tools get a copy that they can keep.
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y], world.map.stepX, world.map.stepZ);
        return new(cell.x, cell.y);
    }

    /// <summary>Leads the cursor to the nearest cell that will do. It stays where it is when there is none near.</summary>
    public static bool MoveToNearest(World world, int maxDistance, bool keepsView, Func<Vector2D<int>, bool> isFree)
    {
        Vector2D<int> start = GetCell(world);
        if (FindNearest(start, maxDistance, isFree) is not { } found) return false;
        if ((found.x, found.y) == (start.x, start.y)) return true;
        Vector2D<int> point = Coordinate.CellLocationToIsometric(found.x, found.y, world.map.stepX, world.map.stepZ);
        AppData.GetInstance().frmGame.OfferPlace(point.x, point.y, keepsView);
        return true;
    }

    internal static Vector2D<int>? FindNearest(Vector2D<int> start, int maxDistance, Func<Vector2D<int>, bool> isFree)
    {
        for (int distance = 0; distance <= maxDistance; distance++)
        {
            Vector2D<int>? best = null;
            int bestWay = int.MaxValue;
            for (int y = -distance; y <= distance; y++)
                for (int x = -distance; x <= distance; x += distance > 0 && Math.Abs(y) < distance ? 2 * distance : 1)
                {
                    // Of the free cells at this distance, the one nearest on the screen is taken, and rather one below the start than one above it.
                    int way = Math.Abs(x - y) + Math.Abs(x + y) / 2 - (x + y > 0 ? 1 : 0);
                    if (way >= bestWay || !isFree(new(start.x + x, start.y + y))) continue;
                    (best, bestWay) = (new(start.x + x, start.y + y), way);
                }
            if (best != null) return best;
        }
        return null;
    }

    /// <summary>Puts the cursor on a cell, and moves the view until all cells that a tool covers there are seen. If none are given, the view stays.</summary>
    internal static void Show(World world, Vector2D<int> cell, Plot? covered)
    {
        GameForm screen = AppData.GetInstance().frmGame;
        (int stepX, int stepZ) = (world.map.stepX, world.map.stepZ);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(cell.x, cell.y, stepX, stepZ);
        screen.OfferPlace(point.x, point.y, keepsView: true);
        if (covered is { } plot) ShowFully(world, plot);
    }

    /// <summary>Moves the view only as far as it takes to see all of a plot.</summary>
    internal static void ShowFully(World world, Plot plot)
    {
        (int stepX, int stepZ, int sides) = (world.map.stepX, world.map.stepZ, plot.Width + plot.Height);
        Vector2D<int> top = Coordinate.CellLocationToIsometric(plot.X, plot.Y, stepX, stepZ);
        AppData.GetInstance().frmGame.ShowFully(top.x - plot.Height * stepX, top.y, sides * stepX, sides * stepZ / 2);
    }

    internal static void ShowInMiddle(World world, Plot plot)
    {
        Vector2D<int> middle = Coordinate.CellLocationToIsometric(plot.X + plot.Width / 2, plot.Y + plot.Height / 2, world.map.stepX, world.map.stepZ);
        AppData.GetInstance().frmGame.SetCursor(middle.x, middle.y);
    }

    /// <summary>A finger that goes down on what a tool holds drags the cursor with it instead of the camera.</summary>
    public static void GrabIfTouched(World world, Vector2D<int> touch, int xi, int yi, int width, int height, bool canPutDown = true)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(touch.x, touch.y, world.map.stepX, world.map.stepZ);
        if (cell.x < xi || cell.x >= xi + width || cell.y < yi || cell.y >= yi + height) return;
        GameForm screen = AppData.GetInstance().frmGame;
        screen.touchDragCamera_ = false;
        screen.touchBuildDrag_ = true;
        screen.canPutDown_ = canPutDown && (Math.Max(width, height) <= Small || screen.MeansHere(touch));
    }
}
