using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.type;

/// <summary>The four directions on the map. y grows downwards.</summary>
public static class Dir
{
    public const int UP = 0;
    public const int RIGHT = 1;
    public const int DOWN = 2;
    public const int LEFT = 3;
    public const int END = 4;

    public static readonly int[][] VECTOR = [[0, -1], [1, 0], [0, 1], [-1, 0]];
    public static readonly int[][] CELL_OFFSET = [[0, -1], [1, 0], [0, 1], [-1, 0]];
    /// <summary>The step to the next cell in each direction, as it looks on the screen: {x, y}.</summary>
    public static readonly int[][] ISOMETRIC_OFFSET = [[2, -1], [2, 1], [-2, 1], [-2, -1]];

    private static readonly float[][] ISOMETRIC_VECTOR =
        Array.ConvertAll(ISOMETRIC_OFFSET, step => Array.ConvertAll(step, v => v / FastMath.Sqrt(5)));

    public static Point GetIsometricOffset(int dir) => new(ISOMETRIC_OFFSET[dir][0], ISOMETRIC_OFFSET[dir][1]);
    /// <summary>The step as it looks on the screen, with a length of 1.</summary>
    public static PointF GetIsometricVector(int dir) => new(ISOMETRIC_VECTOR[dir][0], ISOMETRIC_VECTOR[dir][1]);

    /// <summary>The direction that leads from one cell to a neighbour, or to any cell in a straight line; −1 if none does.</summary>
    public static int GetDirect(int xi1, int yi1, int xi2, int yi2, bool adjacentOnly = true)
    {
        int x = xi2 - xi1, y = yi2 - yi1;
        if (!adjacentOnly) (x, y) = (Math.Sign(x), Math.Sign(y));
        return Array.FindIndex(CELL_OFFSET, step => step[0] == x && step[1] == y);
    }

    public static Location GetCellOffset(int dir) => new(CELL_OFFSET[dir][0], CELL_OFFSET[dir][1]);

    public static int GetDirect(Location loc1, Location loc2, bool adjacentOnly = true) =>
        GetDirect(loc1.Xi, loc1.Yi, loc2.Xi, loc2.Yi, adjacentOnly);
}
