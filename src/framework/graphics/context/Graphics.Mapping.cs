using lumet.tarn.graphics;
using lumet.tarn.type;
using Vector3 = System.Numerics.Vector3;

namespace lumet.tarn.ui;

public partial class Graphics
{
    private readonly List<GravityPoint> gravityPoints_ = [];
    private static StretchArea? stretchArea_;

    /// <summary>A corner and where it was drawn. Pictures that share the corner between BeginFill and EndFill meet exactly there.</summary>
    private readonly record struct GravityPoint(PointF Point, PointF To);

    /// <summary>Squeezes a layout that needs more room than there is.</summary>
    public sealed class StretchArea(int x, int width, int widthMax)
    {
        public readonly int x = x;
        /// <summary>The width that the layout is squeezed into.</summary>
        public readonly int width = width;
        /// <summary>The width that the layout would take if it weren't squeezed.</summary>
        public readonly int widthMax = widthMax;
        public readonly float scale = (float)width / widthMax;
    }

    internal float[] GetTransPoint(float x, float y, float[]? output)
    {
        output ??= new float[2];
        screenMatrix_.MapPoints(ref x, ref y);
        output[0] = x;
        output[1] = y;
        return output;
    }

    private Vector3 MapGL(float x, float y, float z = 0)
    {
        screenMatrix_.MapPoints(ref x, ref y);
        return new Vector3(x, GLHeight - y, z);
    }

    // 0 for a layer that is kept: the target's height is added only when the layer is drawn, so it needn't be painted anew after a resize.
    private float GLHeight => GetMeshManager() is { } m && !m.IsDynamic() ? 0 : height_;

    internal RectangleF GetTransRect(RectangleF rect, RectangleF? output)
    {
        output ??= new RectangleF();
        float left = rect.left, top = rect.top, right = rect.right, bottom = rect.bottom;
        screenMatrix_.MapPoints(ref left, ref top);
        screenMatrix_.MapPoints(ref right, ref bottom);
        output.Set(left, top, right, bottom);
        return output;
    }

    internal RectangleF GetTransRect(float x, float y, float width, float height, RectangleF? dst)
    {
        dst ??= new RectangleF();
        dst.Set(x, y, x + width, y + height);
        return GetTransRect(dst, dst);
    }

    internal RectangleF GetTransRectGUI(RectangleF rect, RectangleF? output)
    {
        output = GetTransRect(rect, output);
        int x = clipRegion_.left, y = clipRegion_.top;
        output.Set(output.left - x, output.top - y, output.right - x, output.bottom - y);
        return output;
    }

    internal RectangleF GetTransRectGUI(float x, float y, float width, float height, RectangleF? dst)
    {
        dst ??= new RectangleF();
        dst.Set(x, y, x + width, y + height);
        return GetTransRectGUI(dst, dst);
    }

    /// <summary>The four corners from the upper left one clockwise.</summary>
    internal Vector3[] GetTransRectGL(float x, float y, float width, float height, Vector3[]? output, bool transform, RectangleF? gravityPoints)
    {
        output ??= new Vector3[4];
        float right = x + width, bottom = y + height, h = GLHeight;
        if (transform)
        {
            float[] m = screenMatrix_.mtx_;
            float a = m[0], b = m[1], c = m[3], d = m[4], e = m[6], f = h - m[7];
            output[0] = new Vector3(x * a + y * c + e, f - (x * b + y * d), 0);
            output[1] = new Vector3(right * a + y * c + e, f - (right * b + y * d), 0);
            output[2] = new Vector3(right * a + bottom * c + e, f - (right * b + bottom * d), 0);
            output[3] = new Vector3(x * a + bottom * c + e, f - (x * b + bottom * d), 0);
        }
        else
        {
            output[0] = new Vector3(x, h - y, 0);
            output[1] = new Vector3(right, h - y, 0);
            output[2] = new Vector3(right, h - bottom, 0);
            output[3] = new Vector3(x, h - bottom, 0);
        }
        if (beginFill_ && callDrawBitmap_) Weld(output, x, y, right, bottom, gravityPoints);
        return output;
    }

    private void Weld(Vector3[] corners, float left, float top, float right, float bottom, RectangleF? rect)
    {
        if (rect != null) (left, top, right, bottom) = (rect.left, rect.top, rect.right, rect.bottom);
        for (int i = 0; i < 4; i++)
        {
            float x = i is 1 or 2 ? right : left, y = i >= 2 ? bottom : top;
            if (GetGravityPoint(x, y) is { } known) corners[i] = new Vector3(known.To.X, known.To.Y, 0);
            else AddGravityPoint(x, y, corners[i].X, corners[i].Y);
        }
    }

    private void ClearGravityPoints() => gravityPoints_.Clear();

    private void AddGravityPoint(float x, float y, float toX, float toY)
    {
        if (GetGravityPoint(x, y) == null) gravityPoints_.Add(new GravityPoint(new PointF(x, y, 0), new PointF(toX, toY, 0)));
    }

    private GravityPoint? GetGravityPoint(float x, float y)
    {
        foreach (GravityPoint p in gravityPoints_)
            if (Math.Abs(p.Point.X - x) <= 1 && Math.Abs(p.Point.Y - y) <= 1) return p;
        return null;
    }

    internal static StretchArea? GetStretchArea() => stretchArea_;

    // Offered, but not used by this game.

    /// <summary>
    /// When there is less room than the layout needs, lays out at its full width from 0 and draws it squeezed into the
    /// given place.
    /// </summary>
    public void BeginStretchArea(ref int x, ref int width, int widthMin)
    {
        if (width >= widthMin) return;
        stretchArea_ = new StretchArea(x, width, widthMin);
        PushMatrix(Matrix.ScaleTemporary(stretchArea_.scale, 1, 0, 0));
        BeginLocalCoordination(ref x);
        width = widthMin;
    }

    public void EndStretchArea()
    {
        if (stretchArea_ == null) return;
        EndLocalCoordination();
        PopMatrix();
        stretchArea_ = null;
    }

    public static bool IsStretchArea() => stretchArea_ != null;
}
