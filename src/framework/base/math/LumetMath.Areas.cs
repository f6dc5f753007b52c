using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.math;

/// <summary>
/// Plane geometry. Of vectors only x and z count, as seen from above. Points that are marked as empty are read like all others. A rectangle is a
/// corner and a size.
/// </summary>
public static partial class LumetMath
{
    public const float PI = 3.1415927f;

    // Points in rectangles: one that lies on an edge is outside

    public static bool CheckHitPointRect(int x, int y, int rcx, int rcy, int rcw, int rch) =>
        rcx < x && x < rcx + rcw && rcy < y && y < rcy + rch;

    public static bool CheckHitPointRect(float x, float y, float rcx, float rcy, float rcw, float rch) =>
        rcx < x && x < rcx + rcw && rcy < y && y < rcy + rch;

    // Points in other shapes: one that lies on an edge is inside. Two shapes that only touch hit one another, too

    public static bool CheckHitPointCircle(PointF p, CircleF circle) =>
        GetDistanceSq(p.X, p.Y, circle.X, circle.Y) <= circle.Radius * circle.Radius;

    public static bool CheckHitCircle(CircleF c1, CircleF c2) =>
        GetDistanceSq(c1.X, c1.Y, c2.X, c2.Y) <= (c1.Radius + c2.Radius) * (c1.Radius + c2.Radius);

    /// <summary>Whether the point lies in the triangle, whichever way round the vertices are given.</summary>
    public static bool CheckHitPointTriangle(PointF p, PointF v1, PointF v2, PointF v3)
    {
        PointF d1 = v1 - p, d2 = v2 - p, d3 = v3 - p;
        float c12 = d1.Cross(d2), c23 = d2.Cross(d3), c31 = d3.Cross(d1);
        return (c12 >= 0 && c23 >= 0 && c31 >= 0) || (c12 <= 0 && c23 <= 0 && c31 <= 0);
    }

    public static bool CheckHitRect(int x1, int y1, int w1, int h1, int x2, int y2, int w2, int h2) =>
        x1 + w1 >= x2 && x2 + w2 >= x1 && y2 + h2 >= y1 && y1 + h1 >= y2;

    /// <summary>Two arrays of {x, y, width, height}.</summary>
    public static bool CheckHitRect(int[] rect1, int[] rect2) =>
        CheckHitRect(rect1[0], rect1[1], rect1[2], rect1[3], rect2[0], rect2[1], rect2[2], rect2[3]);

    public static bool CheckHitRect(RectF rect1, RectF rect2) =>
        rect1.X <= rect2.Right && rect1.Y <= rect2.Bottom && rect1.Right >= rect2.X && rect1.Bottom >= rect2.Y;

    /// <summary>
    /// Whether a point lies within a convex outline. A point on the outline's first edge counts as outside, a point on another edge as inside.
    /// </summary>
    public static bool IsContainPoint(Vector3D[] v, float x, float z)
    {
        float first = 0;
        for (int i = 0; i < v.Length; i++)
            if (!IsSameSide(i, Ground(v[i]), Ground(v[(i + 1) % v.Length]), x, z, ref first)) return false;
        return true;
    }

    public static bool IsContainPoint(PointF[] v, float x, float z)
    {
        float first = 0;
        for (int i = 0; i < v.Length; i++)
            if (!IsSameSide(i, v[i], v[(i + 1) % v.Length], x, z, ref first)) return false;
        return true;
    }

    private static bool IsSameSide(int index, PointF from, PointF to, float x, float y, ref float first)
    {
        var point = new PointF(x, y);
        PointF a = point - from;
        float side = a.Cross(point - to - a);
        if (index == 0) first = side;
        return !(first >= 0 && side < 0) && !(first <= 0 && side > 0);
    }

    private static PointF Ground(Vector3D? v) => v == null ? default : new PointF(v.x_, v.z_);
}
