namespace lumet.tarn.math;

/// <summary>Blocks, borders and rings of cells. Every cell is handed out as an object of its own.</summary>
public static class CellUtil
{
    /// <summary>The cells of a block. When it faces right or left, its width and height are swapped; its upper left cell stays.</summary>
    public static IEnumerable<Vector2D<int>> EnumerateRange(int xi, int yi, int width, int height, int dir)
    {
        if (Direction.IsRightOrLeft(dir)) (width, height) = (height, width);
        for (int dy = 0; dy < height; dy++)
            for (int dx = 0; dx < width; dx++) yield return new Vector2D<int>(xi + dx, yi + dy);
    }

    public static IEnumerable<Vector2D<int>> EnumerateRange(Rect rect, int dir) =>
        EnumerateRange(rect.x, rect.y, rect.width, rect.height, dir);

    public static List<Vector2D<int>> GetRange(int xi, int yi, int width, int height, int dir) =>
        [.. EnumerateRange(xi, yi, width, height, dir)];

    public static List<Vector2D<int>> GetRange(Rect rect, int dir) => [.. EnumerateRange(rect, dir)];

    /// <summary>The border cells of a rectangle, row by row.</summary>
    public static IEnumerable<Vector2D<int>> GetRect(int xi, int yi, int width, int height, bool excludeCorner = false)
    {
        for (int dy = 0; dy < height; dy++)
        {
            bool isEdgeRow = dy == 0 || dy == height - 1;
            for (int dx = 0; dx < width; dx++)
            {
                bool isEdgeColumn = dx == 0 || dx == width - 1;
                if ((isEdgeRow || isEdgeColumn) && !(excludeCorner && isEdgeRow && isEdgeColumn))
                    yield return new Vector2D<int>(xi + dx, yi + dy);
            }
        }
    }

    /// <summary>How many cells a range has, its centre included.</summary>
    public static int CalcTotalCellsNum(int range) => (int)(range * 0.5f * (4 * range - 4) + 1);

    /// <summary>
    /// The diamond around a cell, ring by ring, each clockwise from straight up. An entry is a pair of the cell and
    /// its offset from the centre.
    /// </summary>
    public static Vector2D<int>[][] GetRange(int xi, int yi, int range, bool includeCenter)
    {
        if (range < 1) return [];
        var cells = new Vector2D<int>[CalcTotalCellsNum(range) - (includeCenter ? 0 : 1)][];
        int count = 0;
        if (includeCenter) Add(0, 0);
        for (int k = 1; k < range; k++)
        {
            int dx = 0;
            int dy = -k;
            Side(1, 1);
            Side(stepX: -1, 1);
            Side(stepX: -1, stepY: -1);
            Side(1, stepY: -1);

            void Side(int stepX, int stepY)
            {
                for (int i = 0; i < k; i++, dx += stepX, dy += stepY) Add(dx, dy);
            }
        }
        return cells;

        void Add(int dx, int dy) => cells[count++] = [new Vector2D<int>(xi + dx, yi + dy), new Vector2D<int>(dx, dy)];
    }

    public static bool IsInRadius(int xi1, int yi1, int xi2, int yi2, int radius) =>
        MeasureManhattanDistance(xi1, yi1, xi2, yi2) <= radius;

    public static int MeasureManhattanDistance(int xi1, int yi1, int xi2, int yi2) => Math.Abs(xi1 - xi2) + Math.Abs(yi1 - yi2);

    public static int MeasureManhattanDistance(CellComponent cell1, CellComponent cell2) =>
        MeasureManhattanDistance(cell1.xi, cell1.yi, cell2.xi, cell2.yi);

    // Offered, but not used by this game.

    /// <summary>How many cells the outermost ring of a range has.</summary>
    public static int CalcCellsNum(int range) => 4 * range - 4;

    /// <summary>Always four, even where some coincide.</summary>
    public static IEnumerable<Vector2D<int>> GetCorners(int xi, int yi, int width, int height)
    {
        yield return new Vector2D<int>(xi, yi);
        yield return new Vector2D<int>(xi + width - 1, yi);
        yield return new Vector2D<int>(xi, yi + height - 1);
        yield return new Vector2D<int>(xi + width - 1, yi + height - 1);
    }
}
