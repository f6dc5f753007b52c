using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.math;

// Offered, but not used by this game.
public static partial class LumetMath
{
    public static bool CheckHitPointRect(Point p, Rect rc) => CheckHitPointRect(p.X, p.Y, rc.X, rc.Y, rc.Width, rc.Height);

    public static bool CheckHitPointRect(PointF p, RectF rc) => CheckHitPointRect(p.X, p.Y, rc.X, rc.Y, rc.Width, rc.Height);

    public static bool CheckHitPointCircle(Vector3D pos1, Vector3D pos2, float r) => GetDistanceSq(pos1.x_, pos1.z_, pos2.x_, pos2.z_) <= r * r;

    public static bool CheckHitCircle(Vector3D pos1, float rad1, Vector3D pos2, float rad2) => CheckHitPointCircle(pos1, pos2, rad1 + rad2);

    /// <summary>Also compares the heights, which most other checks leave out.</summary>
    public static bool CheckHitPointBox(Vector3D point, Vector3D min, Vector3D max) =>
        min.x_ <= point.x_ && point.x_ <= max.x_ && min.y_ <= point.y_ && point.y_ <= max.y_ && min.z_ <= point.z_ && point.z_ <= max.z_;

    public static bool CheckHitPointBox(PointF point, PointF min, PointF max) =>
        min.X <= point.X && point.X <= max.X && min.Y <= point.Y && point.Y <= max.Y && min.H <= point.H && point.H <= max.H;

    public static bool CheckHitPointTriangle(Vector3D p, Vector3D v1, Vector3D v2, Vector3D v3) =>
        CheckHitPointTriangle(Ground(p), Ground(v1), Ground(v2), Ground(v3));

    public static bool CheckHitRect(float x1, float y1, float w1, float h1, float x2, float y2, float w2, float h2) =>
        x1 + w1 >= x2 && x2 + w2 >= x1 && y2 + h2 >= y1 && y1 + h1 >= y2;

    public static bool CheckHitLineRect(Vector3D p1, Vector3D p2, float rcx, float rcy, float rcw, float rch) =>
        CheckHitLineRect(Ground(p1), Ground(p2), rcx, rcy, rcw, rch);

    /// <summary>Unlike for <see cref="CheckHitLine(PointF, PointF, PointF, PointF)"/>, segments that lie on one another count as crossing.</summary>
    public static bool CheckHitLinePlane(Vector3D? a1, Vector3D? a2, Vector3D? b1, Vector3D? b2) =>
        CheckHitLinePlane(Ground(a1), Ground(a2), Ground(b1), Ground(b2));

    public static bool CheckHitLinePlane(PointF a1, PointF a2, PointF b1, PointF b2) =>
        CheckHitLinePlane(a1.X, a1.Y, a2.X, a2.Y, b1.X, b1.Y, b2.X, b2.Y);

    public static bool CheckLineCrossRough(PointF a1, PointF a2, PointF b1, PointF b2) =>
        CheckLineCrossRough(a1.X, a1.Y, a2.X, a2.Y, b1.X, b1.Y, b2.X, b2.Y);

    public static bool CheckLineCrossLeftRight(PointF a1, PointF a2, PointF b1, PointF b2) =>
        CheckLineCrossLeftRight(a1.X, a1.Y, a2.X, a2.Y, b1.X, b1.Y, b2.X, b2.Y);

    public static Vector3D GetCrossLine(Vector3D v1, Vector3D v2, Vector3D v3, Vector3D v4) =>
        GetCrossLine(v1.x_, v1.z_, v2.x_, v2.z_, v3.x_, v3.z_, v4.x_, v4.z_);

    public static Vector3D GetCrossLine(float v1x, float v1y, float v2x, float v2y, float v3x, float v3y, float v4x, float v4y)
    {
        var cross = new Vector3D();
        GetCrossLine(v1x, v1y, v2x, v2y, v3x, v3y, v4x, v4y, ref cross.x_, ref cross.z_);
        return cross;
    }

    // Scalar products: (B − A) · (D − C) of four points, (B − A) · (C − A) of three

    public static int DotProduct(int ax, int ay, int bx, int by, int cx, int cy, int dx, int dy) => (dx - cx) * (bx - ax) + (dy - cy) * (by - ay);
    public static int DotProduct(int ax, int ay, int bx, int by, int cx, int cy) => DotProduct(ax, ay, bx, by, ax, ay, cx, cy);

    public static float DotProduct(float ax, float ay, float bx, float by, float cx, float cy, float dx, float dy) =>
        (dx - cx) * (bx - ax) + (dy - cy) * (by - ay);

    public static float DotProduct(float ax, float ay, float bx, float by, float cx, float cy) => DotProduct(ax, ay, bx, by, ax, ay, cx, cy);
    public static float DotProduct(float v1x, float v1y, float v2x, float v2y) => v1x * v2x + v1y * v2y;

    /// <summary>1 when the point lies left of the line from (x1, y1) to (x2, y2), with y upwards; −1 right of it, 0 on it.</summary>
    public static int GetLineSide(float px, float py, float x1, float y1, float x2, float y2)
    {
        float side = (py - y1) * x2 + ((y1 - y2) * px + (y2 - py) * x1);
        return side > 0 ? 1 : side < 0 ? -1 : 0;
    }

    /// <summary>Fails when the points lie on one line.</summary>
    public static Vector3D GetNormalVector(Vector3D p1, Vector3D p2, Vector3D p3)
    {
        var normal = new Vector3D();
        normal.Cross(p2 - p1, p3 - p1);
        normal.Normalize();
        return normal;
    }

    /// <summary>The answer lies in a shared array.</summary>
    public static float[] GetNormalVector2D(float x1, float y1, float x2, float y2)
    {
        PointF normal = GetNormalVector2D(new PointF(x1, y1), new PointF(x2, y2));
        getNormalVector2D_tmp[0] = normal.X;
        getNormalVector2D_tmp[1] = normal.Y;
        return getNormalVector2D_tmp;
    }

    public static PointF GetNormalVector2D(PointF v1, PointF v2)
    {
        float length = GetDistance(v1.X, v1.Y, v2.X, v2.Y);
        if (length == 0) length = 1;
        return new PointF((v2.Y - v1.Y) / length, -(v2.X - v1.X) / length);
    }

    public static float Cbrt(float c) => (float)Math.Cbrt(c);

    public static void Sort(int[] list) => Array.Sort(list);

    public static void QuickSort(int[][] a, int i, int j, int target)
    {
        while (i != j && Pivot(a, i, j, target) is var p and not -1)
        {
            int k = Partition(a, i, j, a[p][target], target);
            QuickSort(a, i, k - 1, target);
            i = k;
        }
    }

    /// <summary>
    /// Looks for the first row whose key differs from that of row i. Returns which of these two rows has the larger key; −1 when all keys are equal.
    /// </summary>
    public static int Pivot(int[][] a, int i, int j, int target)
    {
        for (int k = i + 1; k <= j; k++)
            if (a[k][target] != a[i][target]) return a[i][target] < a[k][target] ? k : i;
        return -1;
    }

    /// <summary>Rows below x come first. Returns where the others begin.</summary>
    public static int Partition(int[][] a, int i, int j, int x, int target)
    {
        int l = i, r = j;
        while (l <= r)
        {
            while (l <= j && a[l][target] < x) l++;
            while (r >= i && a[r][target] >= x) r--;
            if (r < l) break;
            (a[l], a[r]) = (a[r], a[l]);
            l++;
            r--;
        }
        return l;
    }
}
