using lumet.host;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.math;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

public partial class Graphics
{
    private static readonly int[] DrawImageRepeat_Indicies = [0, 1, 2, 0, 2, 3];
    private static Vector4[] DrawPolygon_ColorBuffer = [];

    /// <summary>
    /// Draws a list of triangles. Vertices are x, y and a depth offset, texture coordinates pixels of the picture. An
    /// active local matrix turns them about the pivot, by default their upper left corner.
    /// </summary>
    public void DrawPolygons(Image? image, float[] verticies, float[]? texCoords, int[]? colors, int[] indicies, float[]? pivot)
    {
        int count = verticies.Length / 3;
        (float px, float py) = pivot != null ? (pivot[0], pivot[1]) : FindCorner(verticies);
        float ox = -px, oy = -py;
        bool moved = BeginRenderMatrix(ref px, ref py);
        ox += px;
        oy += py;
        bool queue = image != null && texCoords != null && image.renderQueue_ != 0;
        if (queue) PushRenderQueue(image!.renderQueue_ + renderQueue_);
        try
        {
            var source = new PolygonSource(0, 0, 1, 1);
            Image? picture = null;
            if (image != null && texCoords != null)
            {
                image.CheckUse();
                float tx = 0, ty = 0;
                picture = FindPicture(image, ref tx, ref ty);
                if (picture.GetImage() is not { Id: > 0 } texture) return;
                source = new PolygonSource(tx + texture.SheetX, ty + texture.SheetY, texture.SheetWidth, texture.SheetHeight);
            }
            UpdateGLClip();
            PlaceVertices(verticies, ox, oy, picture != null ? texCoords : null, source);
            foreach (RenderPass pass in GetPolygonPasses(image, picture, colors, count)) DrawPass(pass, image, picture, count, indicies);
            if (Log.IsLoggingDrawCall) Log.AddLogDrawCall(picture, 1);
        }
        finally
        {
            if (queue) PopRenderQueue();
            if (moved) EndRenderMatrix();
        }
        if (Config.COUNT_ENABLE) CountPolygons(image, texCoords, indicies);
    }

    /// <summary>Where a picture lies on its sheet, and how large the sheet is.</summary>
    private readonly record struct PolygonSource(float X, float Y, float SheetWidth, float SheetHeight);

    private void PlaceVertices(float[] verticies, float ox, float oy, float[]? texCoords, PolygonSource source)
    {
        int count = verticies.Length / 3;
        shapeVertexCount_ = 0;
        if (shapeVertices_.Length < count) Array.Resize(ref shapeVertices_, count);
        for (int i = 0; i < count; i++)
        {
            Vector3 p = MapGL(verticies[i * 3] + ox, verticies[i * 3 + 1] + oy, verticies[i * 3 + 2]);
            float u = 0, v = 0;
            if (texCoords != null)
            {
                u = (texCoords[i * 2] + source.X) / source.SheetWidth;
                v = (source.SheetHeight - texCoords[i * 2 + 1] - source.Y) / source.SheetHeight;
            }
            shapeVertices_[i] = new Vertex(p.X, p.Y, p.Z, u, v, uint.MaxValue);
        }
    }

    /// <summary>
    /// The passes that draw the triangles with the given colours of their corners. If no colours are given, a picture keeps its own, and a shape gets the
    /// current colour.
    /// </summary>
    private RenderPass[] GetPolygonPasses(Image? image, Image? picture, int[]? colors, int count)
    {
        if (colors == null) return GetRenderPass(picture, image != null ? Vector4.One : ArgbToColor(color_));
        if (DrawPolygon_ColorBuffer.Length != count) DrawPolygon_ColorBuffer = new Vector4[count];
        for (int i = 0; i < count; i++) DrawPolygon_ColorBuffer[i] = ArgbToColor(colors[i]);
        return GetRenderPass(picture, DrawPolygon_ColorBuffer);
    }

    private void DrawPass(RenderPass pass, Image? image, Image? picture, int count, int[] indicies)
    {
        Vector4[] result = image != null ? pass.Begin() : pass.BeginShape();
        try
        {
            float alpha = ColorVertices(result, count);
            Material material = pass.Material != null
                ? mateMan_.GetMaterial(pass.Material, picture)
                : mateMan_.GetMaterial(this, picture, result, alpha, clipRegion: false, pass.OpaqueTransOrder, clearDepth: false, clearColor: false,
                    clearStencil: false);
            AddTriangles(material, shapeVertices_.AsSpan(0, count), indicies);
        }
        finally
        {
            pass.End();
        }
    }

    /// <summary>The upper left corner of the box around all vertices.</summary>
    private (float X, float Y) FindCorner(float[] verticies)
    {
        float x = float.MaxValue, y = float.MaxValue;
        for (int i = 0; i + 2 < verticies.Length; i += 3) (x, y) = (Math.Min(x, verticies[i]), Math.Min(y, verticies[i + 1]));
        return verticies.Length < 3 ? (x, y) : (x + imageExpand_ / 2, y + imageExpand_ / 2);
    }

    /// <summary>Gives all vertices the same colour, or each its own. Answers the opacity by which their material is chosen.</summary>
    private float ColorVertices(Vector4[] colors, int count)
    {
        float alpha = 1;
        for (int i = 0; i < count; i++)
        {
            Vector4 c = colors[colors.Length == 1 ? 0 : i];
            shapeVertices_[i].Rgba = MeshBuilder.Pack(c);
            alpha += c.W;
        }
        return count == 0 || alpha / count >= 0.999f ? 1 : alpha / count;
    }

    private static void CountPolygons(Image? image, float[]? texCoords, int[] indicies)
    {
        if (image == null || texCoords == null)
        {
            Config.drawShapeCount_++;
            return;
        }
        Config.drawImageCount_++;
        for (int i = 0; i + 2 < indicies.Length; i += 3)
        {
            int a = indicies[i] * 2, b = indicies[i + 1] * 2, c = indicies[i + 2] * 2;
            Config.drawImageArea_ += (int)LumetMath.GetTriangleArea(
                texCoords[a], texCoords[a + 1], texCoords[b], texCoords[b + 1], texCoords[c], texCoords[c + 1]);
        }
        if (image.checkCount_ != Config.checkCount_) Config.drawSourceImageArea_ += image.width_ * image.height_;
        image.checkCount_ = Config.checkCount_;
    }

    public void DrawImageArc(Image? image, float x, float y, float startAngle, float arcAngle)
    {
        if (HasImage(image)) DrawImageArc(image, x, y, 0, 0, image!.width_, image.height_, startAngle, arcAngle);
    }

    /// <summary>The part of a picture inside a sector around its middle.</summary>
    public void DrawImageArc(Image? image, float x, float y, float sx, float sy, float width, float height, float startAngle, float arcAngle)
    {
        if (!HasImage(image)) return;
        image!.CheckUse();
        float sweep = Math.Min(Math.Abs(arcAngle), 360);
        if (sweep < 0.1f || width <= 0 || height <= 0) return;
        float start = arcAngle < 0 ? startAngle + arcAngle : startAngle;
        while (start < 0) start += 360;
        float end = start + sweep, left = x - imageExpand_ / 2, top = y - imageExpand_ / 2;
        float w = width + imageExpand_, h = height + imageExpand_;

        // The middle, then the points on the rim: where the sector's two sides meet the edge of the rectangle, and the rectangle's corners between them.
        List<float> points = [left + w / 2, top + h / 2, 0], source = [sx + width / 2, sy + height / 2];
        Add(start);
        float corner = MathF.Atan2(h, w) * 180 / MathF.PI;
        for (float turn = 0; turn <= 720; turn += 360)
            foreach (float angle in (ReadOnlySpan<float>)[corner, 180 - corner, 180 + corner, 360 - corner])
                if (angle + turn > start && angle + turn < end) Add(angle + turn);
        Add(end);

        int count = points.Count / 3;
        int[] indices = new int[(count - 2) * 3];
        for (int i = 0; i < count - 2; i++) (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        DrawPolygons(image, [.. points], [.. source], colors: null, indices, [x, y]);

        void Add(float angle)
        {
            float c = FastMath.Cos(angle), s = FastMath.Sin(angle);
            // How far the ray from the middle goes before it meets a side of the rectangle.
            float reach = Math.Min(Math.Abs(c) < 0.0001f ? float.MaxValue : w / 2 / Math.Abs(c), Math.Abs(s) < 0.0001f ? float.MaxValue : h / 2 / Math.Abs(s));
            float fx = c * reach / w, fy = -s * reach / h;
            points.AddRange([left + w * (0.5f + fx), top + h * (0.5f + fy), 0]);
            source.AddRange([sx + width * (0.5f + fx), sy + height * (0.5f + fy)]);
        }
    }

    // Offered, but not used by this game.

    /// <summary>Fills a box at the origin with copies of the picture. The box begins with the picture's point (sx, sy); x and y aren't used.</summary>
    public void DrawImageRepeat(Image? image, float x, float y, float sx, float sy, float width, float height)
    {
        if (!HasImage(image)) return;
        image!.CheckUse();
        image.SetWrapMode(true);
        DrawPolygons(image, [0, 0, 0, width, 0, 0, width, height, 0, 0, height, 0],
            [sx, sy, sx + width, sy, sx + width, sy + height, sx, sy + height], colors: null, DrawImageRepeat_Indicies, pivot: null);
    }
}
