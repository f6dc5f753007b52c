using System.Numerics;

namespace lumet.tarn.ui;

/// <summary>Where the ground is shown, compared with where it was painted: enlarged by Growth, then moved by Aside, in pixels to the right and down.</summary>
public readonly record struct GroundShift(float Growth, Vector2 Aside)
{
    public Vector2 Move(Vector2 place) => place * Growth + Aside;
}

// The ground is what the player moves and zooms. Between two updates the screen's last picture is drawn once more, as often as the display can show it,
// with the ground where it is by then. So whoever draws over the ground says what stands on it; all else stays where it is in the window.
public partial class Graphics
{
    /// <summary>In this frame the ground moves, and maybe grows.</summary>
    /// <param name="find">Gives the shift of the ground for a moment between this update (0) and the next one (1).</param>
    /// <param name="grows">Whether the ground is also zoomed between the two updates.</param>
    public static void MoveGround(Func<float, GroundShift> find, bool grows) => Batcher.MoveGround(find, grows);

    /// <summary>What is drawn from here on belongs to the ground: it's moved and zoomed together with the ground.</summary>
    public void BeginGround()
    {
        if (isGUI_) Batcher.Footing = Batcher.OnGround;
    }

    /// <summary>What is drawn from here on stands at a point of the ground: it moves with that point, and keeps its size.</summary>
    /// <param name="bounds">The part of the screen that the point can't leave, however far the ground moves.</param>
    public void StandOnGround(float x, float y, (float Left, float Top, float Right, float Bottom)? bounds = null)
    {
        if (!isGUI_ || !Batcher.IsGroundMoving) return;
        float scale = scale_ / 100;
        (float left, float top, float right, float bottom) = bounds ?? (float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);
        Batcher.StandAt(ToScreen(x, y), ToScreen(left, top), ToScreen(right, bottom));

        Vector2 ToScreen(float atX, float atY) => new((atX + originX_) * scale, (atY + originY_) * scale);
    }

    /// <summary>What is drawn from here on stays where it is in the window, even while the ground moves.</summary>
    public void LeaveGround() => Batcher.Footing = Batcher.InWindow;
}
