/*
 * Tests rectangles for overlap and segments for a crossing, and measures triangles, from plain
 * coordinates.
 */
using lumet.tarn.type;

namespace lumet.tarn.math;

public static partial class LumetMath
{
    private static readonly float[] checkHitLineF_tmp = new float[2];

    /// <summary>Overlap, touching edges included.</summary>
    public static bool CheckHitRect(RectF rect1, RectF rect2) =>
        rect1.X <= rect2.X + rect2.Width && rect1.Y <= rect2.Y + rect2.Height
        && rect1.X + rect1.Width >= rect2.X && rect1.Y + rect1.Height >= rect2.Y;

    /// <summary>Whether two segments cross; the crossing goes into the array, if one is given.</summary>
    public static bool CheckHitLine(float ax, float ay, float bx, float by, float cx, float cy, float dx, float dy, float[]? cross)
    {
        // d is 0 for parallel segments or one without length. r and s are the shares of the way
        // along AB and CD: (0,0)-(4,0) and (1,-1)-(1,1) give d = 8, r = 0.25, s = 0.5, so they
        // cross at (1, 0).
        float d = (bx - ax) * (dy - cy) - (by - ay) * (dx - cx);
        if (d == 0) return false;
        float r = ((cx - ax) * (dy - cy) - (cy - ay) * (dx - cx)) / d, s = ((cx - ax) * (by - ay) - (cy - ay) * (bx - ax)) / d;
        if (r < 0 || r > 1 || s < 0 || s > 1) return false;
        checkHitLineF_tmp[0] = ax + r * (bx - ax);
        checkHitLineF_tmp[1] = ay + r * (by - ay);
        // The caller's array needs room for two numbers, or CopyTo throws.
        if (cross != null) checkHitLineF_tmp.CopyTo(cross, 0);
        return true;
    }

    public static float GetTriangleArea(float ax, float ay, float bx, float by, float cx, float cy) =>
        Math.Abs((bx - ax) * (cy - ay) - (by - ay) * (cx - ax)) * 0.5f;
}
