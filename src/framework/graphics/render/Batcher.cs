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

    /// <summary>How many draw calls <see cref="Flush"/> has made since the program started. Off-screen layers and repeated pictures don't count.</summary>
    public static long Draws { get; private set; }

    public static bool IsEmpty => runs_.Waiting == 0;

    /// <summary>From now on, whatever is drawn outside this rectangle is cut away.</summary>
    public static void SetClip(float left, float bottom, float right, float top)
    {
        clip_ = (left, bottom, right, top);
        Cut();
    }

    private static void Cut()
    {
        (left_, bottom_, right_, top_) = clip_;
        if (footing_ == InWindow) return;
        // Nothing is cut at the screen's edges: what lies outside may move into the screen with the ground.
        const float Far = 100000;
        ScreenArea area = ScreenArea.Current;
        if (left_ <= 0) left_ = -Far;
        if (bottom_ <= 0) bottom_ = -Far;
        if (right_ >= area.Width) right_ = Far;
        if (top_ >= area.Height) top_ = Far;
    }

    // While the ground moves, the last picture is kept and drawn again between two updates, with the ground moved on.

    /// <summary>What a draw moves with: the window, the ground, or a single point of the ground. The points have the numbers from 2 on.</summary>
    public const int InWindow = 0, OnGround = 1;

    private static int footing_;
    private static readonly List<(Vector2 Place, Vector2 Least, Vector2 Most)> places_ = [];
    private static Func<float, GroundShift>? ground_;
    private static bool isGrowing_;
    /// <summary>Where the ground is in the last picture: the same for all that's drawn in one frame.</summary>
    private static GroundShift? shift_;
    /// <summary>Whether the frame that was drawn last can't be drawn again.</summary>
    private static bool isBroken_;
    private static Matrix4x4[] views_ = new Matrix4x4[2];

    /// <summary>How much of the time until the next update has passed, from 0 to 1.</summary>
    public static float Passed { get; set; }

    public static bool IsGroundMoving => ground_ != null;

    /// <summary>Whether the last picture can be drawn again before the next update, with the ground moved on.</summary>
    public static bool MovesOn => IsGroundMoving && !isBroken_ && IsEmpty;

    public static void MoveGround(Func<float, GroundShift> find, bool grows) => (ground_, isGrowing_) = (find, grows);

    /// <summary>With what the things drawn from here on move: <see cref="InWindow"/>, <see cref="OnGround"/> or the number of a point of the ground.</summary>
    public static int Footing
    {
        get => footing_;
        set
        {
            value = IsGroundMoving ? value : InWindow;
            if (value == footing_) return;
            footing_ = value;
            Cut();
        }
    }

    /// <summary>
    /// The next draws move with the given place on the ground, but that place can't leave the area from least to most. All three are pixels from the screen's
    /// upper left corner.
    /// </summary>
    public static void StandAt(Vector2 place, Vector2 least, Vector2 most)
    {
        // Without limits the place moves exactly as the ground does, unless the ground is being zoomed.
        if (!isGrowing_ && least.X < -1e9f && least.Y < -1e9f && most.X > 1e9f && most.Y > 1e9f)
        {
            Footing = OnGround;
            return;
        }
        int last = places_.Count - 1;
        if (last < 0 || places_[last] != (place, least, most)) places_.Add((place, least, most));
        Footing = OnGround + places_.Count;
    }

    private static GroundShift FindGround()
    {
        try
        {
            return ground_!(Passed);
        }
        catch (Exception e)
        {
            // If the game fails to tell where the ground is by now, the ground stays in its last place until the next frame.
            Log.Error(e);
            Break();
            return shift_ ?? new GroundShift(1, default);
        }
    }

    /// <summary>The matrix for each value of <see cref="Footing"/>.</summary>
    private static ReadOnlySpan<Matrix4x4> FindViews()
    {
        Matrix4x4 view = ScreenView();
        GroundShift shift = shift_ ?? new GroundShift(1, default);
        if (views_.Length < OnGround + 1 + places_.Count) Array.Resize(ref views_, 2 * places_.Count + 2);
        views_[InWindow] = view;
        // The ground's shift counts y from the screen's upper edge, the batches from the lower one.
        views_[OnGround] = Move(shift.Growth, shift.Aside.X, ScreenArea.Current.Height * (1 - shift.Growth) - shift.Aside.Y);
        for (int i = 0; i < places_.Count; i++)
        {
            (Vector2 place, Vector2 least, Vector2 most) = places_[i];
            Vector2 aside = Vector2.Clamp(shift.Move(place), least, most) - place;
            // Each point has a part of the screen that it can't leave. A point that was painted at an edge of this part stays at that edge.
            if (place.X <= least.X || place.X >= most.X) aside.X = 0;
            if (place.Y <= least.Y || place.Y >= most.Y) aside.Y = 0;
            views_[OnGround + 1 + i] = Move(1, MathF.Round(aside.X), -MathF.Round(aside.Y));
        }
        return views_;

        Matrix4x4 Move(float growth, float right, float up) => view with
        {
            M11 = view.M11 * growth,
            M22 = view.M22 * growth,
            M41 = view.M41 + right * view.M11,
            M42 = view.M42 + up * view.M22,
        };
    }

    /// <summary>Draws the last picture once more, with the ground where it is by now. False when it would look the same.</summary>
    public static bool DrawAgain()
    {
        if (!MovesOn) return false;
        GroundShift shift = FindGround();
        if (shift == shift_) return false;
        shift_ = shift;
        IGpu gpu = Platform.Host.Gpu;
        gpu.SetTarget(0);
        gpu.Clear(0xFF000000, stencil: true);
        runs_.DrawAndKeep(FindViews(), again: true);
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, footing_);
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, footing_);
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
        Runs.Run run = runs_.Find(material, left, bottom, right, top, footing_);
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
        if (IsGroundMoving) shift_ ??= FindGround();
        Platform.Host.Gpu.SetTarget(0);
        // While the ground moves, the picture is kept, as it's drawn again before the next update.
        if (!IsGroundMoving) runs_.Draw(ScreenView());
        else runs_.DrawAndKeep(FindViews(), again: false);
    }

    /// <summary>The matrix from pixels of the game's screen, with y upwards, to the window.</summary>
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

    /// <summary>Called when a texture is about to change or go: what still waits to be drawn with it is drawn now.</summary>
    public static void Settle(int texture)
    {
        if (runs_.Uses(texture)) Flush();
    }

    /// <summary>Called when a texture is deleted. If the last picture was drawn with that texture, the picture can't be drawn once more.</summary>
    public static void Drop(int texture)
    {
        Settle(texture);
        if (runs_.Uses(texture, alsoDrawn: true)) Break();
    }

    /// <summary>Called when the last picture can't be drawn once more, for instance because the stencil was cleared between two of its draws.</summary>
    public static void Break() => isBroken_ = true;

    /// <summary>Forgets all draws that wait, and the ground's movement.</summary>
    public static void Clear()
    {
        runs_.Clear();
        places_.Clear();
        ground_ = null;
        shift_ = null;
        isBroken_ = false;
        Footing = InWindow;
    }
}
