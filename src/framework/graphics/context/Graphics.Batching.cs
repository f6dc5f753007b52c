/*
 * Takes the quads and triangles of the drawing calls and sends them one of two ways, depending on
 * isGUI_. On the screen they go to Batcher, which has been given the clip beforehand. Off-screen
 * they go to the mesh builder for their material, and are cut to the clip here first.
 * BeginGLRender and EndGLRender must be paired, since they count nesting and push and pop the clip
 * switch. The corner buffers are static and shared, so a result must be used up before the next
 * quad or triangle is prepared.
 */
using lumet.host;
using lumet.tarn.graphics;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Vector3 = System.Numerics.Vector3;

namespace lumet.tarn.ui;

// The screen is painted in the order of the calls. Only labels between BeginGLRender and EndGLRender wait, and are drawn over everything else between the two.
// Off-screen layers are collected in meshes, whose depths decide what lies in front.
public partial class Graphics
{
    private bool glRender_;
    /// <summary>
    /// Depth of nested BeginGLRender calls. After two of them, the first EndGLRender brings it to 1
    /// and labels go on waiting; the second brings it to 0 and draws them.
    /// </summary>
    private int glRenderCount_;
    private Matrix4x4 glMatrix_ = Matrix4x4.Identity;
    /// <summary>
    /// Only this tells how many labels wait. Drawing them sets it to 0, but leaves the entries in
    /// the list.
    /// </summary>
    private int glTextCount_;
    private readonly List<GLText> glTextList_ = [];

    /// <summary>A label that waits for the call of EndGLRender.</summary>
    private sealed class GLText
    {
        public float X, Y;
        public string Text = "";
        public readonly GUIStyle Style = new();
        public readonly Rectangle Clip = new();
        public bool Log;
        public int Footing;
    }

    public bool IsRenderGUIMode() => isGUI_ && !glRender_;

    public void BeginGLRender(bool clipEnable)
    {
        if (!isGUI_) return;
        // Labels of the outer group are drawn before the nested one begins, so they end up beneath
        // what it draws.
        if (glRender_) FlushGLRender(false);
        else
        {
            glTextCount_ = 0;
            glRender_ = true;
        }
        glRenderCount_++;
        glMatrix_ = Matrix4x4.Identity;
        renderCache_.Reset();
        PushClipEnable(clipEnable);
    }

    public void EndGLRender(bool force)
    {
        if (!isGUI_) return;
        if (glRender_)
        {
            PopClipEnable();
            if (--glRenderCount_ < 1 || force)
            {
                // Must run while glRender_ is still true, since FlushGLRender does nothing
                // otherwise.
                FlushGLRender(false);
                glRenderCount_ = 0;
                glRender_ = false;
            }
            renderCache_.Reset();
        }
        // The canvas passes force at the end of every paint: then all that waits is drawn.
        if (force) Batcher.Flush();
    }

    /// <summary>Draws the labels that wait, unless only meshes are asked for.</summary>
    public void FlushGLRender(bool meshOnly)
    {
        if (!isGUI_ || !glRender_ || meshOnly || glTextCount_ == 0) return;
        int count = glTextCount_, footing = Batcher.Footing;
        glTextCount_ = 0;
        for (int i = 0; i < count; i++)
        {
            GLText label = glTextList_[i];
            // Each label is drawn with the footing stored with it; the batcher's present one is
            // put back after the loop.
            Batcher.Footing = label.Footing;
            DrawLabel(label.X, label.Y, label.Text, label.Style, label.Clip);
            if (label.Log) Log.AddLogDrawCall("* DrawString", 1);
        }
        Batcher.Footing = footing;
    }

    /// <summary>Clears the whole target. A colour of −1 is opaque black. clearDepth has no effect, as there's no depth buffer.</summary>
    public void GLClear(bool clearDepth, bool clearColor, bool clearStencil, int color)
    {
        IGpu gpu = Platform.Host.Gpu;
        uint rgba = MeshBuilder.Pack(ArgbToColor(color == -1 ? BLACK : color));
        if (!isGUI_)
        {
            offscreen_?.Select();
            gpu.Clear(clearColor ? rgba : null, clearStencil);
            return;
        }
        if (clearColor)
        {
            // The colour is laid down as a rectangle, so it keeps its place among the batched
            // drawing, and with blending off it replaces what is there. The clip is opened to the
            // whole target for it, and clearing isClipRegionGL makes UpdateGLClip pass the real
            // one again.
            Batcher.SetClip(0, 0, width_, height_);
            Batcher.Rect(new lumet.host.Material(0, Blend.Off), 0, 0, width_, height_, 0, 0, 0, v1: 0, rgba);
            isClipRegionGL = false;
        }
        if (clearStencil)
        {
            // What is batched may depend on the present stencil, so it has to be drawn before the
            // stencil is cleared.
            Batcher.Flush();
            Batcher.Break();
            gpu.SetTarget(0);
            gpu.Clear(null, stencil: true);
        }
        if (Log.IsLoggingDrawCall) Log.AddLogDrawCall("* GLClear", 1);
    }

    public void SetCurrentMeshManager(int id)
    {
        meshId_ = id;
        if (meshManList_.Length <= id) Array.Resize(ref meshManList_, id + 1);
        // A new manager is made from manager 0, so that one has to exist first. With one slot and
        // id 3, the array grows to four and slots 1 and 2 stay null until they are selected.
        if (meshManList_[id] != null || meshManList_[0] is not { } first) return;
        MeshManager manager = meshManList_[id] = new MeshManager(first);
        manager.BeginMesh();
    }

    public MeshManager GetMeshManager() => meshManList_[meshId_]!;

    internal static void CountDrawCall(Material material)
    {
        if (Log.IsLoggingDrawCall) Log.AddLogDrawCall(material, 1);
    }

    /// <summary>
    /// Adds a quad to the screen's batches or the layer's meshes: corners from the upper left one clockwise, (tu, tv) the texture's lower left corner.
    /// </summary>
    private void AddQuad(Material material, Vector3[] c, float tu, float tv, float tw, float th, uint rgba)
    {
        if (!isGUI_)
        {
            MeshBuilder builder = GetMeshManager().GetMeshBuilder(material);
            // Cutting can leave more or fewer than four corners, so a clipped quad is added as a
            // fan.
            if (clipEnable_ && offscreen_ != null) AddClipped(builder, Corners(c, tu, tv, tw, th, rgba));
            else builder.AddQuad(c, tu, tv, tw, th, rgba);
            return;
        }
        if (FigureDrawn is { } hear) NoteFigure(hear, c, SeenPixels.Part.Whole, "", (0, 0), rgba);
        lumet.host.Material state = material.GetMaterial(useFigureClip_);
        // An upright rectangle takes the simpler Rect call. The comparison is exact, so a quad
        // that is even slightly turned goes to Convex.
        if (c[0].Y == c[1].Y && c[0].X == c[3].X && c[1].X == c[2].X && c[2].Y == c[3].Y)
            Batcher.Rect(state, c[0].X, c[2].Y, c[1].X, c[0].Y, tu, tv, tu + tw, v1: tv + th, rgba);
        else Batcher.Convex(state, Corners(c, tu, tv, tw, th, rgba));
    }

    /// <summary>
    /// Cutting a convex shape along one side of the clip adds at most one corner, so a quad ends
    /// with 8 at most and 16 are ample.
    /// </summary>
    private static readonly Vertex[] corners_ = new Vertex[4], cutA_ = new Vertex[16], cutB_ = new Vertex[16];

    /// <summary>
    /// The texture's v runs upwards: with tv 0.5 and th 0.25 the upper corners get 0.75, the lower
    /// ones 0.5. The answer is the shared buffer, which the next call overwrites.
    /// </summary>
    private static ReadOnlySpan<Vertex> Corners(Vector3[] c, float tu, float tv, float tw, float th, uint rgba)
    {
        corners_[0] = new Vertex(c[0].X, c[0].Y, c[0].Z, tu, tv + th, rgba);
        corners_[1] = new Vertex(c[1].X, c[1].Y, c[1].Z, tu + tw, tv + th, rgba);
        corners_[2] = new Vertex(c[2].X, c[2].Y, c[2].Z, tu + tw, tv, rgba);
        corners_[3] = new Vertex(c[3].X, c[3].Y, c[3].Z, tu, tv, rgba);
        return corners_;
    }

    /// <summary>Adds triangles to the screen's batches or the layer's meshes.</summary>
    private void AddTriangles(Material material, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        if (isGUI_)
        {
            Batcher.Triangles(material.GetMaterial(useFigureClip_), vertices, indices);
            return;
        }
        MeshBuilder builder = GetMeshManager().GetMeshBuilder(material);
        if (clipEnable_ && offscreen_ != null)
        {
            // Triangles are cut one by one, so they no longer share vertices. Left-over indices
            // are ignored: of 7, the last one is.
            for (int i = 0; i + 2 < indices.Length; i += 3)
            {
                for (int k = 0; k < 3; k++) corners_[k] = vertices[indices[i + k]];
                AddClipped(builder, corners_.AsSpan(0, 3));
            }
            return;
        }
        builder.ReadyAddition();
        foreach (ref readonly Vertex v in vertices) builder.AddVertex(v.X, v.Y, v.Z, v.U, v.V, v.Rgba);
        builder.AddIndicies(indices);
    }

    private void AddClipped(MeshBuilder builder, ReadOnlySpan<Vertex> corners)
    {
        // The clip counts y downwards, the vertices upwards. With a height of 480, a clip from 100
        // to 300 becomes 180 to 380.
        corners = Clipper.Cut(corners, clipRegion_.left, height_ - clipRegion_.bottom, clipRegion_.right, height_ - clipRegion_.top, cutA_, cutB_);
        // Fewer than three corners means that nothing lies inside the clip.
        if (corners.Length >= 3) AddFan(builder, corners);
    }

    private static void AddFan(MeshBuilder builder, ReadOnlySpan<Vertex> corners)
    {
        // Starts a new group of vertices, so the indices below count from 0 whatever the mesh
        // already holds.
        builder.ReadyAddition();
        foreach (ref readonly Vertex v in corners) builder.AddVertex(v.X, v.Y, v.Z, v.U, v.V, v.Rgba);
        Span<int> triangle = stackalloc int[3];
        // The first entry stays 0, the corner that all triangles share. Five corners give (0, 1,
        // 2), (0, 2, 3) and (0, 3, 4), which fills the shape only because it is convex.
        for (int i = 1; i < corners.Length - 1; i++)
        {
            triangle[1] = i;
            triangle[2] = i + 1;
            builder.AddIndicies(triangle);
        }
    }
}
