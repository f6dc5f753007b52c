namespace lumet.tarn.math;

/// <summary>
/// Converts between cells, the top view (the unrotated plane of the grid) and the isometric view. What a conversion returns is
/// overwritten by the next one: read it at once.
/// </summary>
public static class Coordinate
{
    private static readonly Vector2D<int> cacheIsometricToCellLocation_ = new();
    private static readonly Vector2D<int> cacheCellLocationToIsometric_ = new();
    private static readonly Vector2D<int> cacheTopViewToCellLocation_ = new();

    public static Vector2D<int> IsometricToCellLocation(float x, float y, int topStepX, int topStepY)
    {
        int ix = (int)x;
        int iy = (int)y;
        // Half a step further, so that a point falls to the cell whose middle is nearest.
        Vector2D<int> cell = TopViewToCellLocation(
            IsometricToTopViewX(ix, iy) + topStepX / 2, IsometricToTopViewY(ix, iy) + topStepY / 2, topStepX, topStepY);
        cacheIsometricToCellLocation_.x = cell.x;
        cacheIsometricToCellLocation_.y = cell.y;
        return cacheIsometricToCellLocation_;
    }

    public static Vector2D<int> CellLocationToIsometric(int xi, int yi, int stepX, int stepY)
    {
        cacheCellLocationToIsometric_.x = TopViewToIsometricX(xi * stepX, yi * stepY);
        cacheCellLocationToIsometric_.y = TopViewToIsometricY(xi * stepX, yi * stepY);
        return cacheCellLocationToIsometric_;
    }

    public static Vector2D<int> TopViewToCellLocation(float x, float y, int stepX, int stepY)
    {
        cacheTopViewToCellLocation_.x = stepX == 0 ? 0 : (int)x / stepX;
        cacheTopViewToCellLocation_.y = stepY == 0 ? 0 : (int)y / stepY;
        return cacheTopViewToCellLocation_;
    }

    public static int IsometricToTopViewX(int isoX, int isoY) => isoY + isoX / 2;

    public static int IsometricToTopViewY(int isoX, int isoY) => isoY - isoX / 2;

    public static int TopViewToIsometricX(int topX, int topY) => topX - topY;

    public static int TopViewToIsometricY(int topX, int topY) => (topX + topY) / 2;
}
