using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.math;

// Segments and lines: whether and where they cross one another, circles and rectangles.
public static partial class LumetMath
{
    private static readonly Hit Miss = new(false);

    /// <summary>Writes x and y of the crossing into the given array. Parallel segments never cross, not even on one line.</summary>
    public static bool CheckHitLine(int ax, int ay, int bx, int by, int cx, int cy, int dx, int dy, int[]? cross)
    {
        int d = (bx - ax) * (dy - cy) - (by - ay) * (dx - cx);
        if (d == 0) return false;
        float s = (float)((cx - ax) * (by - ay) - (cy - ay) * (bx - ax)) / d;
        float r = (float)((dy - cy) * (cx - ax) - (dx - cx) * (cy - ay)) / d;
        if (s > 1 || s < 0 || r < 0 || r > 1) return false;
        int x = cx == dx ? cx : ax == bx ? ax : (int)(ax + r * (bx - ax));
        int y = cy == dy ? cy : ay == by ? ay : (int)(ay + r * (by - ay));
        if (cross != null) ((ReadOnlySpan<int>)[x, y])[..cross.Length].CopyTo(cross);
        return true;
    }

    public static bool CheckHitLine(float ax, float ay, float bx, float by, float cx, float cy, float dx, float dy, float[]? cross)
    {
        if (!Cross(ax, ay, bx, by, cx, cy, dx, dy, out float x, out float y)) return false;
        if (cross != null) ((ReadOnlySpan<float>)[x, y])[..cross.Length].CopyTo(cross);
        return true;
    }

    public static Hit CheckHitLine(PointF a, PointF b, PointF c, PointF d) =>
        Cross(a.X, a.Y, b.X, b.Y, c.X, c.Y, d.X, d.Y, out float x, out float y) ? new Hit(x, y, a.H, 1) : Miss;

    private static bool Cross(float ax, float ay, float bx, float by, float cx, float cy, float dx, float dy, out float x, out float y)
    {
        x = y = 0;
        float d = (bx - ax) * (dy - cy) - (by - ay) * (dx - cx);
        if (d == 0) return false;
        float s = ((cx - ax) * (by - ay) - (cy - ay) * (bx - ax)) / d;
        float r = ((dy - cy) * (cx - ax) - (dx - cx) * (cy - ay)) / d;
        if (!(s >= 0 && s <= 1 && r >= 0 && r <= 1)) return false;
        // Upright and level lines give their own coordinate, without rounding.
        x = cx == dx ? cx : ax == bx ? ax : ax + r * (bx - ax);
        y = cy == dy ? cy : ay == by ? ay : ay + r * (by - ay);
        return true;
    }

    /// <summary>Whether a move from a point along a vector enters a circle. A start inside it is no hit.</summary>
    public static bool CheckHitLineCircle(Vector3D pos1, Vector3D vec1, Vector3D pos2, float r, Vector3D? cross)
    {
        float t = EnterCircle(pos1.x_ - pos2.x_, pos1.z_ - pos2.z_, vec1.x_, vec1.z_, r);
        if (float.IsNaN(t)) return false;
        cross?.Set(pos1.x_ + t * vec1.x_, 0, pos1.z_ + t * vec1.z_);
        return true;
    }

    public static Hit CheckHitLineCircle(PointF p1, PointF p2, CircleF circle)
    {
        PointF d = p2 - p1;
        float t = EnterCircle(p1.X - circle.X, p1.Y - circle.Y, d.X, d.Y, circle.Radius);
        return float.IsNaN(t) ? Miss : new Hit(p1 + d * t, t);
    }

    /// <summary>When a move enters a circle around the origin, from 0 to 1; NaN if it doesn't.</summary>
    private static float EnterCircle(float fx, float fy, float dx, float dy, float r)
    {
        if (dx == 0 && dy == 0) return float.NaN;
        float a = dx * dx + dy * dy, b = 2 * (dx * fx + dy * fy), k = fx * fx + fy * fy - r * r;
        float t = (-b - FastMath.Sqrt(b * b - 4 * a * k)) / (2 * a);
        return t is >= 0 and <= 1 ? t : float.NaN;
    }

    public static bool CheckHitLineRect(PointF p1, PointF p2, float rcx, float rcy, float rcw, float rch)
    {
        float right = rcx + rcw, bottom = rcy + rch;
        return CheckHitPointRect(p1.X, p1.Y, rcx, rcy, rcw, rch) || CheckHitPointRect(p2.X, p2.Y, rcx, rcy, rcw, rch)
            || CheckHitLinePlane(p1.X, p1.Y, p2.X, p2.Y, rcx, rcy, right, rcy) || CheckHitLinePlane(p1.X, p1.Y, p2.X, p2.Y, rcx, bottom, right, bottom)
            || CheckHitLinePlane(p1.X, p1.Y, p2.X, p2.Y, rcx, rcy, rcx, bottom)
            || CheckHitLinePlane(p1.X, p1.Y, p2.X, p2.Y, right, rcy, right, bottom);
    }

    public static bool CheckHitLinePlane(float a1x, float a1y, float a2x, float a2y, float b1x, float b1y, float b2x, float b2y) =>
        CheckLineCrossRough(a1x, a1y, a2x, a2y, b1x, b1y, b2x, b2y) && CheckLineCrossLeftRight(a1x, a1y, a2x, a2y, b1x, b1y, b2x, b2y);

    /// <summary>Whether the boxes around two segments touch.</summary>
    public static bool CheckLineCrossRough(float a1x, float a1y, float a2x, float a2y, float b1x, float b1y, float b2x, float b2y)
    {
        return !IsApart(a1x, a2x, b1x, b2x) && !IsApart(a1y, a2y, b1y, b2y);

        static bool IsApart(float a1, float a2, float b1, float b2)
        {
            (float low, float high) = a1 >= a2 ? (a2, a1) : (a1, a2);
            return (high < b1 && high < b2) || (low > b1 && low > b2);
        }
    }

    /// <summary>Whether neither segment lies wholly on one side of the other's line.</summary>
    public static bool CheckLineCrossLeftRight(float a1x, float a1y, float a2x, float a2y, float b1x, float b1y, float b2x, float b2y)
    {
        return Side(a1x, a1y, a2x, a2y, b1x, b1y) * Side(a1x, a1y, a2x, a2y, b2x, b2y) <= 0
            && Side(b1x, b1y, b2x, b2y, a1x, a1y) * Side(b1x, b1y, b2x, b2y, a2x, a2y) <= 0;

        static float Side(float x1, float y1, float x2, float y2, float px, float py) => (x1 - x2) * (py - y1) + (y1 - y2) * (x1 - px);
    }

    /// <summary>The point of a line that lies nearest to p; null when the line has no direction.</summary>
    public static Vector3D? GetCrossPlane(Vector3D a1, Vector3D a2, Vector3D p) =>
        GetCrossPlane(Ground(a1), Ground(a2), Ground(p)) is { IsHit: true, CrossPoint: var foot } ? new Vector3D(foot.X, 0, foot.Y) : null;

    public static Hit GetCrossPlane(PointF a1, PointF a2, PointF p)
    {
        PointF d = a2 - a1;
        float length = d.Dot(d);
        return length == 0 ? Miss : new Hit(a1 + d * (d.Dot(p - a1) / length), 1);
    }

    // Where two endless lines meet; parallel ones give no finite numbers.

    public static PointF GetCrossLine(PointF v1, PointF v2, PointF v3, PointF v4)
    {
        float x = 0, y = 0;
        GetCrossLine(v1.X, v1.Y, v2.X, v2.Y, v3.X, v3.Y, v4.X, v4.Y, ref x, ref y);
        return new PointF(x, y);
    }

    public static void GetCrossLine(
        float v1x, float v1y, float v2x, float v2y, float v3x, float v3y, float v4x, float v4y, ref float cx, ref float cy)
    {
        float a1 = v2y - v1y, b1 = v1x - v2x, c1 = -a1 * v1x - b1 * v1y;
        float a2 = v4y - v3y, b2 = v3x - v4x, c2 = -a2 * v3x - b2 * v3y;
        float e = b1 * a2 - a1 * b2;
        cx = (b2 * c1 - b1 * c2) / e;
        cy = (a1 * c2 - c1 * a2) / e;
    }
}
