using System.Numerics;

namespace lumet.tarn.ui;

/// <summary>Where the ground is seen, beside where it was painted: so many times as large, and then so many pixels to the right and down.</summary>
public readonly record struct GroundShift(float Growth, Vector2 Aside)
{
    public Vector2 Move(Vector2 place) => place * Growth + Aside;
}

// The ground is what the player moves and zooms. Between two updates the screen's last picture is drawn once more, as often as the display can show it,
// with the ground where it is by then. So whoever draws over the ground says what stands on it; all else stays where it is in the window.
public partial class Graphics
{
    /// <summary>In this frame the ground moves, and maybe grows.</summary>
    /// <param name="find">Tells where it's seen when so much of the time until the next update has passed, from 0 to 1.</param>
    /// <param name="grows">Whether it's another size than its own for a while.</param>
    public static void MoveGround(Func<float, GroundShift> find, bool grows) => Batcher.MoveGround(find, grows);

    /// <summary>What is drawn from here on is the ground itself: it moves and grows.</summary>
    public void BeginGround()
    {
        if (isGUI_) Batcher.Footing = Batcher.OnGround;
    }

    /// <summary>What is drawn from here on stands at a place of the ground: it moves with that place, and keeps its size.</summary>
    /// <param name="bounds">What it's held back by at the edges of the screen: left, top, right and bottom of where its place may be.</param>
    public void StandOnGround(float x, float y, (float Left, float Top, float Right, float Bottom)? bounds = null)
    {
        if (!isGUI_ || !Batcher.IsGroundMoving) return;
        float scale = scale_ / 100;
        (float left, float top, float right, float bottom) = bounds ?? (float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);
        Batcher.StandAt(ToScreen(x, y), ToScreen(left, top), ToScreen(right, bottom));

        Vector2 ToScreen(float atX, float atY) => new((atX + originX_) * scale, (atY + originY_) * scale);
    }

    /// <summary>What is drawn from here on belongs to the window again.</summary>
    public void LeaveGround() => Batcher.Footing = Batcher.InWindow;
}
