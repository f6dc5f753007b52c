namespace lumet.tarn.math;

/// <summary>The four directions of the grid: x grows to the right, y downward.</summary>
public static class Direction
{
    public const int UP = 0;
    public const int RIGHT = 1;
    public const int DOWN = 2;
    public const int LEFT = 3;
    /// <summary>The number of directions.</summary>
    public const int END = 4;

    public static readonly int[] DIRECTIONS = [UP, RIGHT, DOWN, LEFT];
    public static readonly string[] NAMES = ["UP", "RIGHT", "DOWN", "LEFT"];
    public static readonly Vector2D<int>[] OFFSETS = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];
    public static readonly Vector2D<int>[] DIAGONAL_OFFSETS = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];
    public static readonly Vector2D<int>[] OCTAGONAL_OFFSETS =
        [new(-1, -1), new(0, -1), new(1, -1), new(-1, 0), new(1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    public static int Invert(int dir) => (dir + 2) % 4;

    /// <summary>The direction in which the second cell lies, seen from the first. Exactly between two directions it's UP or DOWN.</summary>
    public static int Look(int xi1, int yi1, int xi2, int yi2)
    {
        int dx = xi2 - xi1;
        int dy = yi2 - yi1;
        if (Math.Abs(dy) < Math.Abs(dx)) return dx >= 1 ? RIGHT : LEFT;
        return dy >= 1 ? DOWN : UP;
    }

    public static bool IsRightOrLeft(int dir) => dir is RIGHT or LEFT;

    public static bool IsUpOrDown(int dir) => dir is UP or DOWN;
}
