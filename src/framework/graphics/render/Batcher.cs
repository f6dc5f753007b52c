using System.Numerics;
using System.Runtime.CompilerServices;
using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// What is painted on the screen, in the order it was asked for. Everything is cut to the clip here: no stencil, and no break between runs when the clip
/// changes.
/// Coordinates are pixels of the game's screen with y growing upwards.
/// </summary>
internal static class Batcher
{
    private static readonly Runs runs_ = new();
    private static float left_ = float.MinValue, bottom_ = float.MinValue, right_ = float.MaxValue, top_ = float.MaxValue;
    private static (float Left, float Bottom, float Right, float Top) clip_ = (left_, bottom_, right_, top_);
    private static readonly Vertex[] polygon_ = new Vertex[16], cut_ = new Vertex[16];

    /// <summary>Draws given to the card since the program started.</summary>
    public static long Draws { get; private set; }

    public static bool IsEmpty => runs_.Waiting == 0;

    /// <summary>What lies outside is cut away from all that follows.</summary>
    public static void SetClip(float left, float bottom, float right, float top)
    {
        clip_ = (left, bottom, right, top);
        Cut();
    }

    private static void Cut()
    {
        (left_, bottom_, right_, top_) = clip_;
        if (!isOnGround_) return;
        // What the screen doesn't show yet may move into it.
        const float Far = 100000;
        ScreenArea area = ScreenArea.Current;
        if (left_ <= 0) left_ = -Far;
        if (bottom_ <= 0) bottom_ = -Far;
        if (right_ >= area.Width) right_ = Far;
        if (top_ >= area.Height) top_ = Far;
    }

    // The ground: what the player moves

    private static bool isOnGround_;
    /// <summary>What was drawn can't be drawn once more.</summary>
    private static bool isBroken_;

    /// <summary>By how many pixels the ground lies aside by now, to the right and down. Null while it rests.</summary>
    public static Func<Vector2>? Ground { get; set; }

    /// <summary>In the picture that was drawn last. One frame's all has the same.</summary>
    private static Vector2? aside_;

    public static bool MovesOn => Ground != null && !isBroken_ && IsEmpty;

    /// <summary>Whether what follows lies on moving ground.</summary>
    public static bool IsOnGround
    {
        get => isOnGround_;
        set
        {
            isOnGround_ = value && Ground != null;
            Cut();
        }
    }

    private static Vector2 FindGround()
    {
        try
        {
            return Ground!();
        }
        catch (Exception e)
        {
            // It rests until the next frame.
            Log.Error(e);
            Break();
            return aside_ ?? default;
        }
    }

    private static Matrix4x4 GroundView(Matrix4x4 view)
    {
        if (aside_ is not { } aside) return view;
        view.M41 += aside.X * view.M11;
        view.M42 -= aside.Y * view.M22;
        return view;
    }

    /// <summary>Draws the last picture once more, with the ground where it lies by now. False when it hasn't moved.</summary>
    public static bool DrawAgain()
    {
        if (!MovesOn) return false;
        Vector2 aside = FindGround();
        if (aside == aside_) return false;
        aside_ = aside;
        IGpu gpu = Platform.Host.Gpu;
        gpu.SetTarget(0);
        gpu.Clear(0xFF000000, stencil: true);
        Matrix4x4 view = ScreenView();
        runs_.DrawAndKeep(view, GroundView(view), again: true);
        return true;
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, isOnGround_);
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

    private static void Fan(Runs.Run run, int first, int corners)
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, isOnGround_);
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, isOnGround_);
        run.Reserve(vertices.Length, indices.Length);
        vertices.CopyTo(run.Vertices.AsSpan(run.VertexCount));
        foreach (int i in indices) run.Indices[run.IndexCount++] = run.VertexCount + i;
        run.VertexCount += vertices.Length;
    }

    /// <summary>Sends all that is waiting to the card.</summary>
    public static void Flush()
    {
        if (IsEmpty) return;
        Draws += runs_.Waiting;
        if (Ground != null) aside_ ??= FindGround();
        Platform.Host.Gpu.SetTarget(0);
        Matrix4x4 view = ScreenView();
        // While nothing moves, nothing is kept.
        if (Ground == null) runs_.Draw(view);
        else runs_.DrawAndKeep(view, GroundView(view), again: false);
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
        if (runs_.Uses(texture)) Flush();
    }

    /// <summary>What was drawn can't be drawn once more: a texture has gone, or a stencil was cleared in between.</summary>
    public static void Break() => isBroken_ = true;

    /// <summary>Forgets what is waiting.</summary>
    public static void Clear()
    {
        runs_.Clear();
        Ground = null;
        aside_ = null;
        IsOnGround = isBroken_ = false;
    }
}
