/*
 * Checks the grid arithmetic: blocks of cells, rings around a cell, conversion between cells and
 * screen points, directions and rectangles. y grows downwards, so straight up is a negative y.
 * Cells turns vectors into tuples, which are compared in sequence because the order of enumeration
 * is checked too.
 */
using Location = lumet.tarn.math.Location;

namespace tests.ecs;

public class GeometryTests
{
    [Fact]
    public void Blocks_and_borders()
    {
        // The block lies across the direction: facing RIGHT its 3 cells run along y, facing DOWN
        // along x.
        Assert.Equal([(5, 7), (5, 8), (5, 9)], Cells(CellUtil.EnumerateRange(5, 7, 3, 1, Direction.RIGHT)));
        Assert.Equal([(5, 7), (6, 7), (7, 7)], Cells(CellUtil.EnumerateRange(5, 7, 3, 1, Direction.DOWN)));
        Assert.Equal([(0, 0)], Cells(CellUtil.GetRect(0, 0, 1, 1)));
        // A single cell is its own corner, so nothing is left.
        Assert.Empty(CellUtil.GetRect(0, 0, 1, 1, excludeCorner: true));
        Assert.Equal([(1, 0), (0, 1), (2, 1), (1, 2)], Cells(CellUtil.GetRect(0, 0, 3, 3, excludeCorner: true)));
        Assert.Equal([(1, 1), (3, 1), (1, 2), (3, 2)], Cells(CellUtil.GetCorners(1, 1, 3, 2)));
    }

    [Fact]
    public void Rings_go_clockwise_from_straight_up()
    {
        // Each pair holds the cell and its offset from the centre. A range of 3 covers the
        // distances 0 to 2, which makes 1 + 4 + 8 = 13 cells.
        Vector2D<int>[][] cells = CellUtil.GetRange(10, 10, 3, includeCenter: true);
        Assert.Equal(
            [(0, 0), (0, -1), (1, 0), (0, 1), (-1, 0), (0, -2), (1, -1), (2, 0), (1, 1), (0, 2), (-1, 1), (-2, 0), (-1, -1)],
            Array.ConvertAll(cells, pair => (pair[1].x, pair[1].y)));
        Assert.Equal((11, 10), (cells[2][0].x, cells[2][0].y));
        Assert.Equal([1, 0, 0, 4], [
            CellUtil.GetRange(0, 0, 1, includeCenter: true).Length, CellUtil.GetRange(0, 0, 1, includeCenter: false).Length,
            CellUtil.GetRange(0, 0, 0, includeCenter: true).Length, CellUtil.GetRange(0, 0, 2, includeCenter: false).Length]);
    }

    [Fact]
    public void Cells_and_screen_points()
    {
        (int, int)[] isometric = [(24, 12), (-24, 12), (0, 24)];
        (int, int)[] cells = [(1, 0), (0, 1), (1, 1)];
        for (int i = 0; i < cells.Length; i++)
        {
            // The expected points follow x = (column - row) * 24 and y = (column + row) * 12, so
            // cell (0, 1) lands on (-24, 12).
            Vector2D<int> point = Coordinate.CellLocationToIsometric(cells[i].Item1, cells[i].Item2, 24, 24);
            Assert.Equal(isometric[i], (point.x, point.y));
            Vector2D<int> cell = Coordinate.IsometricToCellLocation(point.x, point.y, 24, 24);
            Assert.Equal(cells[i], (cell.x, cell.y));
        }
        // -5 / 24 is cut towards zero, so a point just left of the grid still gives column 0.
        Vector2D<int> truncated = Coordinate.TopViewToCellLocation(-5, 30, 24, 24);
        Assert.Equal((0, 1), (truncated.x, truncated.y));
    }

    /// <summary>
    /// (2, 2) is a tie and goes DOWN; no distance at all gives UP.
    /// </summary>
    [Theory]
    [InlineData(0, 0, Direction.UP)]
    [InlineData(2, 2, Direction.DOWN)]
    [InlineData(-3, 1, Direction.LEFT)]
    [InlineData(3, -1, Direction.RIGHT)]
    public void Looks_vertically_when_both_ways_are_equally_long(int x, int y, int expected) =>
        Assert.Equal(expected, Direction.Look(0, 0, x, y));

    [Fact]
    public void Rectangles()
    {
        // The rectangle is moved to (5, 5) with its size kept, not cut down to the overlap of 5 by
        // 5.
        var clamped = RectUtil.ClampMax(0, 0, 10, 10, 5, 5, 20, 20);
        Assert.Equal((5, 5, 10, 10), (clamped.x, clamped.y, clamped.width, clamped.height));
        Assert.Equal(
            [new Location(0, 0), new Location(1, 0), new Location(2, 0), new Location(0, 1), new Location(2, 1)],
            RectUtil.EnumerateLocationsInRangeRect(1, 1, 1, 1, 1, excludeCenter: true).Take(5));
        Assert.Equal(795, new Location(1, 2).GetHashCode());
    }

    private static (int, int)[] Cells(IEnumerable<Vector2D<int>> cells) => cells.Select(cell => (cell.x, cell.y)).ToArray();
}
