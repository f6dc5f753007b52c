namespace lumet.tarn.map;

/// <summary>The ground of a world as a generator or the map file gives it.</summary>
/// <param name="chips">A record for each cell, row by row: terrain kind, picture, sprite, whether it stands still, and the map-chip row.</param>
/// <param name="heights">How many steps the ground of each cell is raised.</param>
public sealed class Map(int[][][] chips, int[][] heights)
{
    // Where each value stands in a cell's record.
    public const int KIND = 0, IMAGE = 1, SPRITE = 2, STATIC = 3, CHIP = 4;

    public readonly int[][][] chips = chips;
    public readonly int[][] heights = heights;
}
