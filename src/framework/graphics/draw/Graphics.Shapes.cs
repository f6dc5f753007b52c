/*
 * Draws filled and outlined rectangles, lines, arcs, rounded rectangles and triangles in the
 * current color. Public methods let BeginRenderMatrix adjust the position, update the clip, map
 * the corners, and hand them to one of two DrawShape methods, which repeat the shape for each
 * render pass. Four-cornered shapes go through small corner arrays; arcs and triangles are
 * collected with BeginShape, AddPoint and AddTriangle, in that order, before DrawShape. These
 * buffers are static and shared by all Graphics objects, so one shape has to be finished before
 * the next is begun. DrawLine also remembers its last line, so that a line graph can close the
 * gaps at its bends.
 */
using lumet.host;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.math;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

public partial class Graphics
{
    /// <summary>
    /// Degrees per slice in FillArc. DrawArc derives its own step from the size of the ellipse.
    /// </summary>
    private const int ArcStep = 8;

    private static readonly Vector3[] FillRect_Vertices = new Vector3[4], DrawLine_Vertices = new Vector3[4];
    // Corners and triangles of the shape that's being drawn.
    private static Vertex[] shapeVertices_ = new Vertex[256];
    /// <summary>
    /// Three indices per triangle, each a position in shapeVertices_. Both arrays double when full
    /// and keep their size for later shapes.
    /// </summary>
    private static int[] shapeIndices_ = new int[768];
    private static int shapeVertexCount_, shapeIndexCount_;

    /// <summary>
    /// While set, DrawLine skips its rectangle shortcut, so that every line is remembered and can
    /// be joined to the next.
    /// </summary>
    private bool beginLineGraph_;
    // The line that was drawn last, unless it was drawn as a plain rectangle: its two ends, then the ends of its two long edges.
    private float[]? lastLinePoints_;

    internal bool beginFill_;

    /// <summary>Draws four mapped corners in every pass of the present mode.</summary>
    private void DrawShape(Vector3[] corners, Vector4 color)
    {
        // The color argument only selects the passes; the vertices get the color that each pass
        // returns from its own BeginShape, and its W also goes into the choice of material. The
        // finally block ends the pass even if adding the quad fails.
        foreach (RenderPass pass in GetRenderPass(null, color))
        {
            Vector4 c = pass.BeginShape()[0];
            try
            {
                AddQuad(GetPassMaterial(pass, null, c.W), corners, 0, 0, 0, 0, MeshBuilder.Pack(c));
            }
            finally
            {
                pass.End();
            }
        }
    }

    /// <summary>Draws the mapped points in <see cref="shapeVertices_"/> in every pass of the present mode.</summary>
    private void DrawShape()
    {
        Span<Vertex> vertices = shapeVertices_.AsSpan(0, shapeVertexCount_);
        foreach (RenderPass pass in GetRenderPass(null, ArgbToColor(color_)))
        {
            Vector4 c = pass.BeginShape()[0];
            try
            {
                uint rgba = MeshBuilder.Pack(c);
                // AddPoint leaves the color open because it can differ from pass to pass. Only the
                // color is rewritten here; the mapped positions serve all passes.
                foreach (ref Vertex v in vertices) v.Rgba = rgba;
                AddTriangles(GetPassMaterial(pass, null, c.W), vertices, shapeIndices_.AsSpan(0, shapeIndexCount_));
            }
            finally
            {
                pass.End();
            }
        }
    }

    /// <summary>
    /// Forgets the previous shape by resetting the counts, so indices passed to AddTriangle start
    /// again at 0.
    /// </summary>
    private void BeginShape()
    {
        UpdateGLClip();
        shapeVertexCount_ = shapeIndexCount_ = 0;
    }

    /// <summary>
    /// Maps the point at once, so x and y must already be the values that BeginRenderMatrix left.
    /// Points are numbered in the order they are added.
    /// </summary>
    private void AddPoint(float x, float y)
    {
        if (shapeVertexCount_ == shapeVertices_.Length) Array.Resize(ref shapeVertices_, shapeVertexCount_ * 2);
        Vector3 p = MapGL(x, y);
        shapeVertices_[shapeVertexCount_++] = new Vertex(p.X, p.Y, 0, 0, 0, 0);
    }

    private static void AddTriangle(int a, int b, int c)
    {
        if (shapeIndexCount_ + 3 > shapeIndices_.Length) Array.Resize(ref shapeIndices_, shapeIndices_.Length * 2);
        shapeIndices_[shapeIndexCount_++] = a;
        shapeIndices_[shapeIndexCount_++] = b;
        shapeIndices_[shapeIndexCount_++] = c;
    }

    /// <summary>
    /// Called after the drawing, so a shape that threw isn't counted. FillRoundRect has no count of
    /// its own: it shows up as four FillArc and three FillRect.
    /// </summary>
    private static void CountShape(string name)
    {
        if (Config.COUNT_ENABLE) Config.drawShapeCount_++;
        if (Log.IsLoggingDrawCall) Log.AddLogDrawCall(name, 1);
    }

    public void FillRect(float x, float y, float width, float height)
    {
        // May change x and y, so corners are computed only afterwards. The result tells whether
        // EndRenderMatrix is owed, which the finally block settles even on failure.
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            UpdateGLClip();
            DrawShape(GetTransRectGL(x, y, width, height, FillRect_Vertices, transform: true, gravityPoints: null), ArgbToColor(color_));
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        CountShape("* FillRect");
    }

    public void FillRect(float x, float y, float width, float height, int color)
    {
        // The drawing methods read color_ rather than take a color, so it's swapped for the call
        // and then put back. The other overloads with a color do the same.
        int old = color_;
        SetColor(color);
        FillRect(x, y, width, height);
        SetColor(old);
    }

    /// <summary>An outline one dot wide that covers x to x + width, both ends included.</summary>
    public void DrawRect(float x, float y, float width, float height)
    {
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            UpdateGLClip();
            Vector4 color = ArgbToColor(color_);
            DrawShape(GetTransRectGL(x, y, width + 1, 1, FillRect_Vertices, transform: true, gravityPoints: null), color);
            if (height != 0) DrawShape(GetTransRectGL(x, y + height, width + 1, 1, FillRect_Vertices, transform: true, gravityPoints: null), color);
            // The sides leave out the rows of the upper and lower edge, so no dot is painted
            // twice, which would show with a translucent color. With y 0 and height 4 the edges
            // are rows 0 and 4, and the sides start at 1 and are 3 long.
            if (height > 1)
            {
                DrawShape(GetTransRectGL(x, y + 1, 1, height - 1, FillRect_Vertices, transform: true, gravityPoints: null), color);
                if (width != 0) DrawShape(GetTransRectGL(x + width, y + 1, 1, height - 1, FillRect_Vertices, transform: true, gravityPoints: null), color);
            }
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        CountShape("* DrawRect");
    }

    public void DrawRect(float x, float y, float width, float height, int color)
    {
        int old = color_;
        SetColor(color);
        DrawRect(x, y, width, height);
        SetColor(old);
    }

    /// <summary>An outline whose outer edge is the rectangle.</summary>
    public void DrawRect2(float x, float y, float width, float height) => DrawRect(x, y, width - 1, height - 1);

    public void DrawRect2(float x, float y, float width, float height, int color) => DrawRect(x, y, width - 1, height - 1, color);

    public void DrawLine(float x1, float y1, float x2, float y2, float lineWidth)
    {
        float dx = x2 - x1, dy = y2 - y1;
        // Both ends are included: (2, 5) to (6, 5) becomes a rectangle 5 wide and 1 high. It's
        // counted as FillRect only.
        if (lineWidth == 1 && !beginLineGraph_ && (dx == 0 || dy == 0))
        {
            FillRect(x1, y1, dx + 1, dy + 1);
            return;
        }

        // Only the copies are adjusted. x1 and y1 stay as the caller gave them, for JoinLine and
        // for the remembered points.
        float x = x1, y = y1;
        float length = MathF.Sqrt(dx * dx + dy * dy);
        // The unit normal of the line. For a line without length it's 0, so all four corners fall
        // on one point.
        float nx = length > 0.00001f ? dy / length : 0, ny = length > 0.00001f ? -dx / length : 0;
        // Rounded down, so an odd width is split unevenly: width 3 puts 1 on the r side and 2 on
        // the l side. For a line to the right, the l side is the one with smaller y.
        int half = (int)(lineWidth * 0.5f);
        float rx = -nx * half, ry = -ny * half, lx = nx * (lineWidth - half), ly = ny * (lineWidth - half);
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            UpdateGLClip();
            Vector4 color = ArgbToColor(color_);
            // The corners run around the outline: along the r edge to the far end, then back along
            // the l edge.
            DrawLine_Vertices[0] = MapGL(x + rx, y + ry);
            DrawLine_Vertices[1] = MapGL(x + dx + rx, y + dy + ry);
            DrawLine_Vertices[2] = MapGL(x + dx + lx, y + dy + ly);
            DrawLine_Vertices[3] = MapGL(x + lx, y + ly);
            DrawShape(DrawLine_Vertices, color);
            if (beginLineGraph_ && IsRenderGUIMode()) JoinLine(x, y, x1, y1, x2, y2, rx, ry, lx, ly);
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        // Stored only after JoinLine has compared this line with the previous one, and in the
        // caller's coordinates, so that a different adjustment of the position doesn't matter to
        // the next comparison.
        lastLinePoints_ ??= new float[12];
        (lastLinePoints_[0], lastLinePoints_[1], lastLinePoints_[2], lastLinePoints_[3]) = (x1, y1, x2, y2);
        (lastLinePoints_[4], lastLinePoints_[5], lastLinePoints_[6], lastLinePoints_[7]) = (x1 + rx, y1 + ry, x2 + rx, y2 + ry);
        (lastLinePoints_[8], lastLinePoints_[9], lastLinePoints_[10], lastLinePoints_[11]) = (x1 + lx, y1 + ly, x2 + lx, y2 + ly);
        CountShape("* DrawLine");
    }

    // Fills the gap on the outer side of a bend: the inner edges cross, the triangle spans from there to both outer ends.
    private void JoinLine(float x, float y, float x1, float y1, float x2, float y2, float rx, float ry, float lx, float ly)
    {
        // Lines are joined only if this one starts exactly where the last one ended; even a small
        // rounding difference leaves them apart.
        if (lastLinePoints_ is not { } last || last[2] != x1 || last[3] != y1) return;
        float[] cross = new float[2];
        float ox = x - x1, oy = y - y1;
        // If the r edges cross, the l side is the outer one, and the other way round. With width
        // 2, (0, 0) to (10, 0) and then on to (10, 10), the r edges cross at (9, 1) and the
        // triangle goes on to (11, 0) and (10, -1). ox and oy carry the remembered points over to
        // the adjusted position.
        if (LumetMath.CheckHitLine(x1 + rx, y1 + ry, x2 + rx, y2 + ry, last[4], last[5], last[6], last[7], cross))
            DrawTriangle(cross[0] + ox, cross[1] + oy, x + lx, y + ly, last[10] + ox, last[11] + oy);
        else if (LumetMath.CheckHitLine(x1 + lx, y1 + ly, x2 + lx, y2 + ly, last[8], last[9], last[10], last[11], cross))
            DrawTriangle(cross[0] + ox, cross[1] + oy, x + rx, y + ry, last[6] + ox, last[7] + oy);
    }

    public void DrawLine(float x1, float y1, float x2, float y2, float lineWidth, int color)
    {
        int old = color_;
        SetColor(color);
        DrawLine(x1, y1, x2, y2, lineWidth);
        SetColor(old);
    }

    /// <summary>
    /// Four quarter discs, a middle block of full height and two side strips, which meet without
    /// overlapping, so translucent colors stay even. This needs r to be at most half of the shorter
    /// side; otherwise the strips or the block get a negative size.
    /// </summary>
    public void FillRoundRect(float x, float y, float width, float height, float r)
    {
        float d = r * 2;
        FillArc(x, y, d, d, 90, 90);
        FillArc(x + width - d, y, d, d, 0, 90);
        FillArc(x + width - d, y + height - d, d, d, 270, 90);
        FillArc(x, y + height - d, d, d, 180, 90);
        FillRect(x, y + r, r, height - d);
        FillRect(x + r, y, width - d, height);
        FillRect(x + width - r, y + r, r, height - d);
    }

    public void FillRoundRect(float x, float y, float width, float height, float r, int color)
    {
        int old = color_;
        SetColor(color);
        FillRoundRect(x, y, width, height, r);
        SetColor(old);
    }

    /// <summary>
    /// Turns the angles into a rising range of at most one turn, so callers can simply step from
    /// Start to End. A negative arc is run from its other end: 30 and -90 give -60 to 30. Start can
    /// therefore be negative, and End can exceed 360.
    /// </summary>
    private static (float Start, float End) GetArc(float startAngle, float arcAngle)
    {
        float arc = Math.Clamp(arcAngle, -360, 360), start = startAngle % 360;
        if (start < 0) start += 360;
        if (arc < 0)
        {
            start += arc;
            arc = -arc;
        }
        return (start, start + arc);
    }

    /// <summary>A piece of the ellipse inside the box. Angles are degrees, 0 at three o'clock, 90 up.</summary>
    public void FillArc(float x, float y, float width, float height, float startAngle, float arcAngle)
    {
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            BeginShape();
            (float a, float end) = GetArc(startAngle, arcAngle);
            float rx = width / 2, ry = height / 2, cx = x + rx, cy = y + ry;
            AddPoint(cx, cy);
            AddPoint(cx + rx * FastMath.Cos(a), cy - ry * FastMath.Sin(a));
            // Slices end on multiples of ArcStep, whatever the start. From 90 to 180 the ends are
            // 104, 112 and so on up to 176, and then Math.Min cuts the last one to 180.
            float next = (int)((a + ArcStep) / ArcStep) * ArcStep + ArcStep;
            if (next < a) next += ArcStep;
            for (int k = 0; a < end; k++, a = next, next += ArcStep)
            {
                next = Math.Min(next, end);
                AddPoint(cx + rx * FastMath.Cos(next), cy - ry * FastMath.Sin(next));
                // Point 0 is the center and point 1 the start of the rim, so slice k lies between
                // rim points k + 1 and k + 2. An arc of 0 adds no triangle.
                AddTriangle(0, k + 1, k + 2);
            }
            DrawShape();
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        CountShape("* FillArc");
    }

    public void FillArc(float x, float y, float width, float height, float startAngle, float arcAngle, int color)
    {
        int old = color_;
        SetColor(color);
        FillArc(x, y, width, height, startAngle, arcAngle);
        SetColor(old);
    }

    /// <summary>A band along the inside of the ellipse.</summary>
    public void DrawArc(float x, float y, float width, float height, float startAngle, float arcAngle, float lineWidth)
    {
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            BeginShape();
            (float a, float end) = GetArc(startAngle, arcAngle);
            float rx = width / 2, ry = height / 2, cx = x + rx, cy = y + ry;
            // Larger ellipses get finer steps: a box of 100 by 100 gives 80 parts of 4.5 degrees.
            float step = 360f / (int)(((width + height) * 2 / 50 + 1) * 8 + 8);
            // A band without width still shows as a line.
            float line = lineWidth == 0 && isGUI_ ? 1 / Math.Max(scale_ / 100, 0.01f) : lineWidth;
            // The first pair of points, 0 and 1. Each turn of the loop adds one more pair and ties
            // it to the one before.
            AddRim(a);
            float next = step + step * (int)((a + step) / step);
            if (next < a) next += step;
            for (int u = 1; a < end; u += 2, a = next, next += step)
            {
                next = Math.Min(next, end);
                AddRim(next);
                // u is the outer point of the previous pair and u - 1 its inner one; the new pair
                // is u + 1 and u + 2. The first piece is thus made of 0, 1, 3 and 0, 3, 2.
                AddTriangle(u - 1, u, u + 2);
                AddTriangle(u - 1, u + 2, u + 1);
            }
            DrawShape();

            // Adds the inner point before the outer one; the triangle indices rely on that order.
            void AddRim(float angle)
            {
                float c = FastMath.Cos(angle), s = FastMath.Sin(angle);
                AddPoint(cx + (rx - line) * c, cy - (ry - line) * s);
                AddPoint(cx + rx * c, cy - ry * s);
            }
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        CountShape("* DrawArc");
    }

    /// <summary>
    /// The cast selects the overload with floats. Without it the call would pick this method again
    /// and never return.
    /// </summary>
    public void FillTriangle(int x1, int y1, int x2, int y2, int x3, int y3) => FillTriangle((float)x1, y1, x2, y2, x3, y3);

    public void FillTriangle(int x1, int y1, int x2, int y2, int x3, int y3, int color) => FillTriangle((float)x1, y1, x2, y2, x3, y3, color);

    public void FillTriangle(float x1, float y1, float x2, float y2, float x3, float y3)
    {
        float x = x1, y = y1;
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            UpdateGLClip();
            // BeginRenderMatrix adjusts only the first corner, so the other two are placed by
            // their distance from it: if x1 goes from 10 to 0, an x2 of 30 becomes 20.
            DrawTriangle(x, y, x + x2 - x1, y + y2 - y1, x + x3 - x1, y + y3 - y1);
        }
        finally
        {
            if (moved) EndRenderMatrix();
        }
        CountShape("* FillTriangle");
    }

    /// <summary>
    /// Expects adjusted coordinates and neither begins a render matrix nor counts, so JoinLine can
    /// use it in the middle of a line.
    /// </summary>
    private void DrawTriangle(float x1, float y1, float x2, float y2, float x3, float y3)
    {
        BeginShape();
        AddPoint(x1, y1);
        AddPoint(x2, y2);
        AddPoint(x3, y3);
        AddTriangle(0, 1, 2);
        DrawShape();
    }

    public void FillTriangle(float x1, float y1, float x2, float y2, float x3, float y3, int color)
    {
        int old = color_;
        SetColor(color);
        FillTriangle(x1, y1, x2, y2, x3, y3);
        SetColor(old);
    }
}
