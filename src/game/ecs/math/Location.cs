/*
 * Compares cells by their coordinates, so that equal ones match in sets and as dictionary keys.
 */
namespace lumet.tarn.math;

/// <summary>A cell of the grid as a value.</summary>
public struct Location(int x, int y) : IEquatable<Location>
{
    public int x = x;
    public int y = y;

    public static bool operator ==(Location a, Location b) => a.Equals(b);

    public static bool operator !=(Location a, Location b) => !a.Equals(b);

    public readonly bool Equals(Location other) => x == other.x && y == other.y;

    public override readonly bool Equals(object? obj) => obj is Location other && Equals(other);

    /// <summary>
    /// Equal cells give equal hashes, and overflow wraps instead of throwing. Cell (2, 3) gives 2 +
    /// 3 * 397 = 1193.
    /// </summary>
    public override readonly int GetHashCode() => unchecked(x + y * 397);
}
