using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;

namespace lumet.tarn.math;

// Angles in degrees, distances, triangles, throws.
public static partial class LumetMath
{
    private const int ScreenCenter = 120;

    // What callers get: the next call overwrites it.
    private static readonly float[] transPoint_tmp1 = new float[3], getNormalVector2D_tmp = new float[2];
    private static readonly Vector3D transPoint_tmp2 = new(), transPoint_tmp3 = new();

    /// <summary>The vector's angle from the z axis towards the x axis, 0 to 360.</summary>
    public static float VecToAngle(float x, float z)
    {
        if (x == 0) return z < 0 ? 180 : 0;
        float angle = FastMath.Atan2(z, x);
        return x < 0 ? (angle + 180) % 360 : angle;
    }

    /// <summary>The angle from the first vector to the second, 0 to 360; NaN when one has no length.</summary>
    public static float VecToAngle(float v1x, float v1y, float v2x, float v2y)
    {
        Normalize(ref v1x, ref v1y);
        Normalize(ref v2x, ref v2y);
        float angle = FastMath.Acos(Math.Clamp(v1y * v2y + v1x * v2x, -1, 1));
        return v1y * v2x - v1x * v2y > 0 ? 360 - angle : angle;

        static void Normalize(ref float x, ref float y)
        {
            float square = x * x + y * y;
            if (square is > 0.9999f and < 1.0001f) return;
            float length = FastMath.Sqrt(square);
            x /= length;
            y /= length;
        }
    }

    // Triangles

    private static float GetDoubleArea(float ax, float ay, float bx, float by, float cx, float cy) =>
        Math.Abs((bx - ax) * (cy - ay) - (by - ay) * (cx - ax));

    public static float GetTriangleArea(float ax, float ay, float bx, float by, float cx, float cy) => GetDoubleArea(ax, ay, bx, by, cx, cy) * 0.5f;

    /// <summary>{x, y, radius} of the circle that touches a side from outside: 0 AB, 1 BC, 2 CA; any other number gives the one inside.</summary>
    public static float[] GetEscribedCircle(float ax, float ay, float bx, float by, float cx, float cy, int side = 0, float[]? vout = null)
    {
        float a = GetDistance(bx, by, cx, cy), b = GetDistance(cx, cy, ax, ay), c = GetDistance(ax, ay, bx, by);
        switch (side)
        {
            case 0: c = -c; break;
            case 1: a = -a; break;
            case 2: b = -b; break;
        }
        float sum = a + b + c;
        vout ??= new float[3];
        vout[0] = (a * ax + b * bx + c * cx) / sum;
        vout[1] = (a * ay + b * by + c * cy) / sum;
        vout[2] = GetDoubleArea(ax, ay, bx, by, cx, cy) / sum;
        return vout;
    }

    public static float GetDistance(float x1, float y1, float x2, float y2) => FastMath.Sqrt(GetDistanceSq(x1, y1, x2, y2));
    public static float GetDistanceSq(float x1, float y1, float x2, float y2) => (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);

    /// <summary>The cells of a straight line, both ends included, and whether it advances along x at every step.</summary>
    public static List<Point> GetLine(int x1, int y1, int x2, int y2, ref bool isXInc)
    {
        int dx = Math.Abs(x2 - x1), dy = Math.Abs(y2 - y1), sx = x2 < x1 ? -1 : 1, sy = y2 < y1 ? -1 : 1;
        isXInc = dx >= dy;
        (int major, int minor) = isXInc ? (dx, dy) : (dy, dx);
        var cells = new List<Point>(major + 1) { new(x1, y1) };
        int e = 2 * minor - major;
        for (int i = 0; i < major; i++)
        {
            bool isTurn = e >= 0;
            e += isTurn ? 2 * (minor - major) : 2 * minor;
            if (isXInc || isTurn) x1 += sx;
            if (!isXInc || isTurn) y1 += sy;
            cells.Add(new Point(x1, y1));
        }
        return cells;
    }

    public static List<Point> GetLine(int x1, int y1, int x2, int y2)
    {
        bool isXInc = false;
        return GetLine(x1, y1, x2, y2, ref isXInc);
    }

    // Offered, but not used by this game.

    /// <summary>A point of space on the screen: {x, y, depth}, in a shared array. The caller's matrix is moved to the point.</summary>
    public static float[] TransPoint(float x, float y, float z, Transform viewMatrix, int viewAngle)
    {
        viewMatrix.Translate(x, y, z);
        viewMatrix.TransVector(transPoint_tmp2, transPoint_tmp3);
        float f = 1 / FastMath.Tan(viewAngle / 2) * ScreenCenter;
        Vector3D view = transPoint_tmp3;
        view.Set(view.x_ * f / view.z_, view.y_ * f / view.z_, view.z_);
        transPoint_tmp1[0] = view.x_ + ScreenCenter;
        transPoint_tmp1[1] = view.y_ + ScreenCenter;
        transPoint_tmp1[2] = view.z_;
        return transPoint_tmp1;
    }

    /// <summary>{x, y, radius} of the circle inside; in the given array, if there is one.</summary>
    public static float[] GetInscribedCircle(float ax, float ay, float bx, float by, float cx, float cy, float[]? vout = null) =>
        GetEscribedCircle(ax, ay, bx, by, cx, cy, side: -1, vout);

    /// <summary>{x, y, radius} of the circle through the corners.</summary>
    public static float[] GetCircumscribedCircle(float ax, float ay, float bx, float by, float cx, float cy, float[]? vout = null)
    {
        float a = GetDistanceSq(bx, by, cx, cy), b = GetDistanceSq(cx, cy, ax, ay), c = GetDistanceSq(ax, ay, bx, by);
        float area = GetTriangleArea(ax, ay, bx, by, cx, cy);
        float wa = a * (b + c - a), wb = b * (a + c - b), wc = c * (a + b - c), divisor = 16 * area * area;
        vout ??= new float[3];
        vout[0] = (wa * ax + wb * bx + wc * cx) / divisor;
        vout[1] = (wa * ay + wb * by + wc * cy) / divisor;
        vout[2] = FastMath.Sqrt(a) * FastMath.Sqrt(b) * FastMath.Sqrt(c) / (4 * area);
        return vout;
    }

    /// <summary>The short way round, for angles from 0 to 360.</summary>
    public static float GetDifferenceAngle(float angle1, float angle2)
    {
        float d = Math.Abs(angle2 - angle1);
        return d > 180 ? Math.Abs(angle2 - (angle2 < angle1 ? angle1 - 360 : angle1 + 360)) : d;
    }

    // The flight of thrown things: speed, gravity and distance use the same unit of length

    /// <summary>NaN when the speed doesn't suffice.</summary>
    public static float GetArrivalAngle(float speed, float gravity, float distance)
    {
        float ratio = gravity * distance / (speed * speed);
        return ratio > 1 ? float.NaN : FastMath.Asin(ratio) * 0.5f;
    }

    public static float GetArrivalDistance(float speed, float gravity, float angle) =>
        FastMath.Cos(angle) * speed * (FastMath.Sin(angle) * speed) * 2 / gravity;

    public static float GetArrivalSpeed(float gravity, float angle, float distance) =>
        FastMath.Sqrt(distance / (FastMath.Sin(angle + angle) / gravity));
}
