using System.Numerics;
using System.Runtime.CompilerServices;
using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// What is painted on the screen, in the order it was asked for. Primitives of one material become one draw; a
/// primitive joins an earlier run when nothing between the two covers its place, so interleaved pictures don't cost
/// a draw each. Everything is cut to the clip here: no stencil, and no break between runs when the clip changes.
/// Coordinates are pixels of the game's screen with y growing upwards.
/// </summary>
internal static class Batcher
{
    private sealed class Run
    {
        public HostMaterial Material;
        public Vertex[] Vertices = new Vertex[256];
        public int[] Indices = new int[384];
        public int VertexCount, IndexCount;
        public float Left, Bottom, Right, Top;

        public void Start(in HostMaterial material)
        {
            Material = material;
            VertexCount = IndexCount = 0;
            Left = Bottom = float.MaxValue;
            Right = Top = float.MinValue;
        }

        public void Reserve(int vertices, int indices)
        {
            if (VertexCount + vertices > Vertices.Length) Array.Resize(ref Vertices, Math.Max(Vertices.Length * 2, VertexCount + vertices));
            if (IndexCount + indices > Indices.Length) Array.Resize(ref Indices, Math.Max(Indices.Length * 2, IndexCount + indices));
        }
    }

    // How many runs a primitive looks back over for one of its own material.
    private const int LookBack = 12;
    private const int MaxVertices = 60000;

    private static Run[] runs_ = [];
    private static int count_;
    private static float left_ = float.MinValue, bottom_ = float.MinValue, right_ = float.MaxValue, top_ = float.MaxValue;
    private static readonly Vertex[] polygon_ = new Vertex[16], cut_ = new Vertex[16];

    /// <summary>Draws given to the card since the program started.</summary>
    public static long Draws { get; private set; }

    public static bool IsEmpty => count_ == 0;

    /// <summary>What lies outside is cut away from all that follows.</summary>
    public static void SetClip(float left, float bottom, float right, float top) =>
        (left_, bottom_, right_, top_) = (left, bottom, right, top);

    private static Run Find(in HostMaterial material, float left, float bottom, float right, float top)
    {
        Run? run = null;
        for (int i = count_ - 1, end = Math.Max(0, count_ - LookBack); i >= end; i--)
        {
            Run r = runs_[i];
            if (r.Material == material)
            {
                if (r.VertexCount < MaxVertices) run = r;
                break;
            }
            if (r.Left < right && r.Right > left && r.Bottom < top && r.Top > bottom) break;
        }
        if (run == null)
        {
            if (count_ == runs_.Length) Array.Resize(ref runs_, Math.Max(64, count_ * 2));
            run = runs_[count_++] ??= new Run();
            run.Start(material);
        }
        if (left < run.Left) run.Left = left;
        if (bottom < run.Bottom) run.Bottom = bottom;
        if (right > run.Right) run.Right = right;
        if (top > run.Top) run.Top = top;
        return run;
    }

    /// <summary>A rectangle with its sides along the axes. u0 belongs to the left, v0 to the bottom side; either pair may be turned over.</summary>
    public static void Rect(in HostMaterial material, float left, float bottom, float right, float top,
        float u0, float v0, float u1, float v1, uint rgba)
    {
        if (left > right) (left, right, u0, u1) = (right, left, u1, u0);
        if (bottom > top) (bottom, top, v0, v1) = (top, bottom, v1, v0);
        if (left < left_)
        {
            if (right <= left_) return;
            u0 += (u1 - u0) * (left_ - left) / (right - left);
            left = left_;
        }
        if (right > right_)
        {
            if (left >= right_) return;
            u1 -= (u1 - u0) * (right - right_) / (right - left);
            right = right_;
        }
        if (bottom < bottom_)
        {
            if (top <= bottom_) return;
            v0 += (v1 - v0) * (bottom_ - bottom) / (top - bottom);
            bottom = bottom_;
        }
        if (top > top_)
        {
            if (bottom >= top_) return;
            v1 -= (v1 - v0) * (top - top_) / (top - bottom);
            top = top_;
        }
        Run run = Find(material, left, bottom, right, top);
        run.Reserve(4, 6);
        int n = run.VertexCount;
        ref Vertex v = ref run.Vertices[n];
        v = new Vertex(left, top, 0, u0, v1, rgba);
        Unsafe.Add(ref v, 1) = new Vertex(right, top, 0, u1, v1, rgba);
        Unsafe.Add(ref v, 2) = new Vertex(right, bottom, 0, u1, v0, rgba);
        Unsafe.Add(ref v, 3) = new Vertex(left, bottom, 0, u0, v0, rgba);
        run.VertexCount = n + 4;
        Fan(run, n, 4);
    }

    private static void Fan(Run run, int first, int corners)
    {
        int[] indices = run.Indices;
        int at = run.IndexCount;
        for (int i = 1; i < corners - 1; i++, at += 3)
        {
            indices[at] = first;
            indices[at + 1] = first + i;
            indices[at + 2] = first + i + 1;
        }
        run.IndexCount = at;
    }

    /// <summary>A convex shape of up to eight corners.</summary>
    public static void Convex(in HostMaterial material, ReadOnlySpan<Vertex> corners)
    {
        float left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
        foreach (ref readonly Vertex c in corners)
        {
            left = Math.Min(left, c.X);
            bottom = Math.Min(bottom, c.Y);
            right = Math.Max(right, c.X);
            top = Math.Max(top, c.Y);
        }
        if (!(left < right_ && right > left_ && bottom < top_ && top > bottom_)) return;
        if (left < left_ || right > right_ || bottom < bottom_ || top > top_)
        {
            corners = Clipper.Cut(corners, left_, bottom_, right_, top_, polygon_, cut_);
            if (corners.Length < 3) return;
            left = Math.Max(left, left_);
            bottom = Math.Max(bottom, bottom_);
            right = Math.Min(right, right_);
            top = Math.Min(top, top_);
        }
        Run run = Find(material, left, bottom, right, top);
        run.Reserve(corners.Length, corners.Length * 3);
        int n = run.VertexCount;
        corners.CopyTo(run.Vertices.AsSpan(n));
        run.VertexCount = n + corners.Length;
        Fan(run, n, corners.Length);
    }

    public static void Triangles(in HostMaterial material, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        float left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
        foreach (ref readonly Vertex c in vertices)
        {
            left = Math.Min(left, c.X);
            bottom = Math.Min(bottom, c.Y);
            right = Math.Max(right, c.X);
            top = Math.Max(top, c.Y);
        }
        if (left < left_ || right > right_ || bottom < bottom_ || top > top_)
        {
            Span<Vertex> corners = stackalloc Vertex[3];
            for (int i = 0; i + 2 < indices.Length; i += 3)
            {
                for (int k = 0; k < 3; k++) corners[k] = vertices[indices[i + k]];
                Convex(material, corners);
            }
            return;
        }
        Run run = Find(material, left, bottom, right, top);
        run.Reserve(vertices.Length, indices.Length);
        vertices.CopyTo(run.Vertices.AsSpan(run.VertexCount));
        foreach (int i in indices) run.Indices[run.IndexCount++] = run.VertexCount + i;
        run.VertexCount += vertices.Length;
    }

    /// <summary>Sends all that is waiting to the card.</summary>
    public static void Flush()
    {
        if (count_ == 0) return;
        int count = count_;
        count_ = 0;
        IGpu gpu = Platform.Host.Gpu;
        gpu.SetTarget(0);
        Matrix4x4 view = ScreenView();
        for (int i = 0; i < count; i++)
        {
            Run r = runs_[i];
            gpu.Draw(r.Vertices.AsSpan(0, r.VertexCount), r.Indices.AsSpan(0, r.IndexCount), r.Material, view);
        }
        Draws += count;
    }

    /// <summary>Pixels of the game's screen, y upwards, to the window.</summary>
    public static Matrix4x4 ScreenView()
    {
        IWindow window = Platform.Host.Window;
        ScreenArea area = ScreenArea.Current;
        float w = window.Width, h = window.Height;
        return new Matrix4x4(
            2 / w, 0, 0, 0,
            0, 2 / h, 0, 0,
            0, 0, 0, 0,
            -1, 2 * (h - area.Height) / h - 1, 0, 1);
    }

    /// <summary>A texture is about to change or go: what still waits to be drawn with it is drawn now.</summary>
    public static void Settle(int texture)
    {
        for (int i = 0; i < count_; i++)
        {
            if (runs_[i].Material.Texture != texture) continue;
            Flush();
            return;
        }
    }

    /// <summary>Forgets what is waiting.</summary>
    public static void Clear() => count_ = 0;
}
