/*
 * Adds calls around the core of the drawing context: conversions of coordinates, depth, access to
 * matrices, outlines and fills given by their edges, and short forms of the text methods. Most of
 * them rearrange their arguments and hand over to another method of the class. Others switch a
 * state on until a matching call ends it, as with BeginFill, BeginLineGraph and BeginReduceFont.
 * The depth calls share an offset and a scale, which are applied when a depth is handed to the
 * mesh manager. Some queries have a fixed answer.
 */
using lumet.tarn.graphics;
using lumet.tarn.type;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public partial class Graphics
{
    /// <summary>
    /// How many BeginFill calls are still open; just the outermost pair has an effect.
    /// </summary>
    private int beginFillCount_;
    /// <summary>
    /// Tells EndReduceFont whether BeginReduceFont really pushed a font.
    /// </summary>
    private bool beginReduceFont_;

    public bool IsGLRender() => glRender_;

    // The next three do nothing: only on phones the system has a drawing context of its own, which must be locked.

    public object? GetGraphics() => null;

    public void Lock() { }

    public void Unlock(bool forced) { }

    /// <summary>Has no effect on what is drawn.</summary>
    public void SetGLMatrix(Matrix4x4 matrix) => glMatrix_ = matrix;

    public MeshManager? GetMeshManager(int id) => meshManList_[id];

    /// <summary>Remembers what is drawn from here on, to be able to take it out of a kept layer.</summary>
    public void BeginMeshRecord() => GetMeshManager().BeginRecord();

    public MeshRecord? EndMeshRecord() => GetMeshManager().EndRecord();

    public void PushCulling() => Save(cullingStack_, ref cullingCount_, culling_);

    public void PushCulling(float x, float y, float width, float height)
    {
        // Saves the old area first, so that PopCulling can return to it.
        PushCulling();
        SetCulling(x, y, width, height);
    }

    public RectF GetCulling() => culling_;

    /// <summary>
    /// A name is already the colour: RED comes back as 0xFFFF0000.
    /// </summary>
    public static int GetColorOfName(int name) => name;

    /// <summary>
    /// BLACK has only its alpha bits set, so this makes the colour opaque and leaves red, green and
    /// blue alone.
    /// </summary>
    public static Vector4 RgbToColor(int rgb) => ArgbToColor(rgb | BLACK);

    /// <summary>Always opaque; components must lie in 0 to 1.</summary>
    public static int ColorToRgb(Vector4 color) =>
        BLACK | (int)(color.X * 255 + 0.001f) << 16 | (int)(color.Y * 255 + 0.001f) << 8 | (int)(color.Z * 255 + 0.001f);

    /// <summary>Where a point is drawn, in pixels from the upper left corner of the clip.</summary>
    internal float[] GetTransPointGUI(float x, float y, float[]? output)
    {
        output = GetTransPoint(x, y, output);
        // Changes the array that GetTransPoint filled, which is the caller's own if one was given.
        output[0] -= clipRegion_.left;
        output[1] -= clipRegion_.top;
        return output;
    }

    /// <summary>Where a point is drawn, in pixels with y growing upwards, as the card counts.</summary>
    internal float[] GetTransPointGL(float x, float y, float[]? output)
    {
        output = GetTransPoint(x, y, output);
        // With a height of 600, y = 30 becomes 570. For a kept layer GLHeight is 0, so it becomes
        // -30 and the height is added when the layer is drawn.
        output[1] = GLHeight - output[1];
        return output;
    }

    /// <summary>
    /// Overwrites the given array and returns the same one, so pass a copy if the old points are
    /// still needed. Z is kept.
    /// </summary>
    internal Vector3[] GetTransPointGL(Vector3[] vertices)
    {
        // Read once before the loop, since the property asks the mesh manager each time.
        float height = GLHeight;
        for (int i = 0; i < vertices.Length; i++)
        {
            float x = vertices[i].X, y = vertices[i].Y;
            screenMatrix_.MapPoints(ref x, ref y);
            vertices[i] = new Vector3(x, height - y, vertices[i].Z);
        }
        return vertices;
    }

    internal Vector3[] GetTransRectGL(RectangleF rect, Vector3[]? output, RectangleF? gravityPoints) =>
        GetTransRectGL(rect.left, rect.top, rect.Width(), rect.Height(), output, transform: true, gravityPoints);

    public bool IsRenderModeEnable() => true;

    public int GetRenderQueue() => renderQueue_;

    public void SetDepth(float depth)
    {
        // With a scale of 100, an offset of 2 and a depth of 0.5 the manager gets 250; further
        // decimals are cut off. Without a manager the depth is only remembered.
        GetMeshManager()?.SetDepth((int)(depthScale_ * (depthOffset_ + depth)), back: false);
        // Kept without offset and scale, so GetDepth returns just what was set here.
        setDepthValue_ = depth;
    }

    public float GetDepth() => setDepthValue_;

    /// <summary>
    /// Replaces the offset and goes to it at once, which is why the depth within it starts again at
    /// 0.
    /// </summary>
    public void SetDepthOffset(float offset)
    {
        depthOffset_ = offset;
        GetMeshManager()?.SetDepth((int)(depthScale_ * depthOffset_), back: false);
        setDepthValue_ = 0;
    }

    public float GetDepthOffset() => depthOffset_;

    public void PushDepthOffset() => Save(depthOffsetStack_, ref depthOffsetCount_, depthOffset_);

    public void PushDepthOffset(float offset)
    {
        PushDepthOffset();
        // Adds to the present offset, so nested pushes sum up: 2 and then 3 give 5. SetDepthOffset
        // would replace it.
        depthOffset_ += offset;
        GetMeshManager()?.SetDepth((int)(depthScale_ * depthOffset_), back: false);
    }

    /// <summary>The next <see cref="SetDepth"/> applies the restored offset.</summary>
    public void PopDepthOffset()
    {
        if (depthOffsetCount_ > 0) depthOffset_ = depthOffsetStack_[--depthOffsetCount_];
    }

    /// <summary>
    /// Works from the next depth or offset on; a depth already handed over isn't calculated again.
    /// </summary>
    public void SetDepthScale(float scale) => depthScale_ = scale;

    public float GetDepthScale() => depthScale_;

    public void SetCameraDepth(int depth) => cameraDepth_ = depth;

    /// <summary>Draws everything with this material until null is set.</summary>
    public void SetMaterial(Material? material)
    {
        // While this is set, GetRenderPass returns a single pass with it, whatever the render mode
        // is.
        renderForceMaterial_ = material;
        renderCache_.Reset();
    }

    public float GetOriginFX() => originX_;

    public float GetOriginFY() => originY_;

    /// <summary>
    /// An index below 0 means that there is no local matrix, and then the world matrix counts. The
    /// caller gets dst or a new matrix, never the context's own object.
    /// </summary>
    public Matrix GetMatrix(Matrix? dst) => Copy(localMatrixIndex_ < 0 ? worldMatrix_ : localMatrixStack_[localMatrixIndex_][0], dst);

    public Matrix GetScreenMatrix(Matrix? dst) => Copy(screenMatrix_, dst);

    private static Matrix Copy(Matrix src, Matrix? dst)
    {
        dst ??= new Matrix();
        dst.Set(src);
        return dst;
    }

    public void ClearLocalMatrix()
    {
        // Drops all local matrices at once by moving the index; the slots stay for later pushes.
        localMatrixIndex_ = -1;
        // Points are mapped with the screen matrix, so it must follow each change of the matrices
        // below it.
        UpdateScreenMatrix();
    }

    internal bool CheckLocalCoordinate() => localCoordinateCount_ > 0;

    public void BeginLocalCoordination(ref float x)
    {
        // Without a usable local matrix x stays as it is, and the caller goes on drawing at the
        // old place.
        if (!CheckLocalMatrix()) return;
        BeginLocalCoordination(x, 0);
        // The place is now in the matrix, so the caller must count from 0 or it would be added
        // twice.
        x = 0;
    }

    public void BeginLocalCoordination(ref int x, ref int y)
    {
        UpdateGLClip();
        if (!CheckLocalMatrix()) return;
        BeginLocalCoordination(x, (float)y);
        x = y = 0;
    }

    /// <summary>Darkens the target and leaves a window of the given size in its middle to draw in.</summary>
    public void Screen(int w, int h)
    {
        // Without an off-screen target a size of 1024 by 1024 is assumed.
        int width = render_?.GetWidth() ?? 1024, height = render_?.GetHeight() ?? 1024;
        // The values must be copied before Reset wipes them; they are put back after the fill.
        backupMatrix_.Set(worldMatrix_);
        worldMatrix_.Reset();
        // Black at 128 with the target at 127 leaves about half of the target's brightness.
        SetRenderMode(OP_ADD, 128, 127);
        SetColor(BLACK);
        FillRect(0, 0, width, height);
        // Replacing and black remain set afterwards; the caller's earlier mode and colour don't
        // come back.
        SetRenderMode(OP_REPL, 255, 0);
        worldMatrix_.Set(backupMatrix_);
        SetMatrix(backupMatrix_);
        // Centres the window: a width of 1024 and w = 200 put its left edge at 412.
        SetRenderRect((width - w) / 2, (height - h) / 2, w, h);
    }

    public void Init() => ResetRender();

    /// <summary>Fills with the canvas's background colour.</summary>
    public virtual void ClearRect(float x, float y, float width, float height) =>
        FillRect(x, y, width, height, Canvas.GetInstance().background_);

    public float GetImageExpand() => imageExpand_;

    public Image? GetFontTexture(string? text) => GetFontTexture(text, bold: false);

    public Image? GetFontTextureBold(string? text) => GetFontTexture(text, bold: true);

    public void PushFontTexture(bool use)
    {
        // The switch is kept in font_, so the pop writes it to whichever font is set by then.
        Save(useFontTextureStack_, ref useFontTextureCount_, font_.useFontTexture_);
        font_.useFontTexture_ = use;
    }

    public void PopFontTexture()
    {
        if (useFontTextureCount_ > 0) font_.useFontTexture_ = useFontTextureStack_[--useFontTextureCount_];
    }

    public static void ImageCheckUse(Image? image) => image?.CheckUse();

    public static bool CheckAlphaRectEnable() => true;

    public static bool CheckTransparentImageEnable() => true;

    public void FillRectPoint(float left, float top, float right, float bottom) => FillRect(left, top, right - left, bottom - top);

    public void FillRectPoint(float left, float top, float right, float bottom, int color) => FillRect(left, top, right - left, bottom - top, color);

    /// <summary>
    /// Hands over one less than the distance of the edges: 10 and 20 give a width of 9, where
    /// FillRectPoint gives 10.
    /// </summary>
    public void DrawRectPoint(float left, float top, float right, float bottom) => DrawRect(left, top, right - left - 1, bottom - top - 1);

    public void DrawRectPoint(float left, float top, float right, float bottom, int color) =>
        DrawRect(left, top, right - left - 1, bottom - top - 1, color);

    /// <summary>Lines that begin where the last one ended are joined until <see cref="EndLineGraph"/>.</summary>
    public void BeginLineGraph()
    {
        beginLineGraph_ = true;
        // Without this the first line could be joined to the end of an earlier graph.
        lastLinePoints_ = null;
    }

    public void EndLineGraph()
    {
        beginLineGraph_ = false;
        lastLinePoints_ = null;
    }

    public void DrawArc2(float x, float y, float width, float height, float startAngle, float arcAngle) =>
        DrawArc(x, y, width - 1, height - 1, startAngle, arcAngle, 1);

    /// <summary>Pictures drawn until <see cref="EndFill"/> meet without a seam where they share a corner.</summary>
    public void BeginFill()
    {
        // Only the step from 0 to 1 starts a fill; inner calls are just counted.
        if (beginFillCount_++ > 0) return;
        beginFill_ = true;
        // Corners of an earlier fill must go, since any new corner within 1 of them would be
        // pulled to their place.
        ClearGravityPoints();
        BeginGLRender(true);
    }

    public void EndFill()
    {
        // The first test keeps a surplus call from taking the count below 0, which would upset the
        // next BeginFill.
        if (beginFillCount_ == 0 || --beginFillCount_ > 0) return;
        beginFill_ = false;
        EndGLRender(false);
    }

    public void DrawString(TextFormat? format, long v, float x, float y) => DrawString(format, NumberText(v), x, y, TopLeft);

    public void DrawString(TextFormat? format, long v, float x, float y, int anchor) => DrawString(format, NumberText(v), x, y, anchor);

    /// <summary>
    /// The position comes before the offset and length; a range outside the array throws.
    /// </summary>
    public void DrawChars(char[] data, float x, float y, int off, int len) => DrawString(new string(data, off, len), x, y);

    public void DrawString2(TextFormat? format, string? text, float x, float y) => DrawString2(format, text, x, y, TopLeft);

    public int StringWidth(TextFormat? format, string? text) => font_.StringWidth(format, text);

    public float StringWidthF(TextFormat? format, string? text) => font_.StringWidthF(format, text);

    public static bool IsAutoTextLayout() => autoTextLayout_;

    public void SetPictoColorEnabled(bool enable) { }

    public static int GetLineSpace() => lineSpacing_;

    /// <summary>
    /// Static, so the spacing applies to all contexts.
    /// </summary>
    public static void SetLineSpace(int space) => lineSpacing_ = space;

    public void DrawStringBold(TextFormat? format, string? text, float x, float y, int color) => DrawStringBold(format, text, x, y, color, TopLeft);

    public void DrawStringBold2(string? text, float x, float y, int color) => DrawStringBold2(null, text, x, y, color, TopLeft);

    public void DrawStringBold2(TextFormat? format, string? text, float x, float y, int color) =>
        DrawStringBold2(format, text, x, y, color, TopLeft);

    public void DrawStringShadow(TextFormat? format, string? text, float x, float y, int color) =>
        DrawStringShadow(format, text, x, y, color, TopLeft);

    public void DrawStringShadow2(string? text, float x, float y, int color) => DrawStringShadow2(null, text, x, y, color, TopLeft);

    public void DrawStringShadow2(string? text, float x, float y, int color, int anchor) => DrawStringShadow2(null, text, x, y, color, anchor);

    public void DrawStringShadow2(TextFormat? format, string? text, float x, float y, int color) =>
        DrawStringShadow2(format, text, x, y, color, TopLeft);

    public float DrawTextShadow(string? text, float x, float y, float width, int color, int anchor) =>
        DrawTextShadow(null, text, x, y, width, color, anchor);

    public float DrawTextShadow(TextFormat? format, string? text, float x, float y, float width, int color, int anchor)
    {
        // A negative width reaches to the left: x = 100 with a width of -40 becomes x = 60 with a
        // width of 40.
        if (width < 0) x += width;
        return DrawTextOutlined(format, text, x, y, Math.Abs(width), color, anchor, below_);
    }

    /// <summary>Takes a smaller font for a group of labels if they need it; returns how many dots smaller it is.</summary>
    public int BeginReduceFont(int widthMax, string[] strings)
    {
        if (Language.IsShortWords()) return 0;
        int size = GetFontSize(widthMax, strings);
        // For -1 the font stays, nothing is pushed and EndReduceFont has nothing to pop.
        if (size == -1) return 0;
        // Must be read before PushFont changes the font: going from 24 to 18 returns 6.
        int used = font_.GetHeight();
        PushFont(size);
        beginReduceFont_ = true;
        return used - size;
    }

    public void EndReduceFont()
    {
        // One flag serves all groups, so end a group before the next one begins.
        if (beginReduceFont_) PopFont();
        beginReduceFont_ = false;
    }

    public static float GetOutlineWidth() => outlineWidth_;

    public static int GetOutlineQuality() => outlineQuality_;

    /// <summary>Cuts a hole into the speech balloons that will be drawn over this context's picture.</summary>
    public void MaskBalloon(int x, int y, int width, int height)
    {
        if (render_ == null) return;
        // Only the first balloonRenderTasksNum_ entries are in use, so the loop goes by that
        // number and not by the size of the collection.
        for (int i = 0; i < render_.balloonRenderTasksNum_; i++) render_.balloonRenderTasks_[i].Balloon.AddMask(x, y, width, height);
    }

    private static bool renderCacheEnable_ = true;

    /// <summary>This setting changes nothing: pictures are always drawn from the cache.</summary>
    public static void SetRenderCache(bool enable) => renderCacheEnable_ = enable;

    public static bool IsRenderCache() => renderCacheEnable_;
}
