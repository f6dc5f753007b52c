using System.Numerics;

namespace lumet.tarn.ui;

// The ground is what the player moves. Between two updates the screen's last picture is drawn once more, as often as the display can show it, and all
// that lies on the ground has moved on.
public partial class Graphics
{
    /// <summary>While the ground moves, tells by how many pixels of the window it lies beside its place in this frame, to the right and down.</summary>
    public static void MoveGround(Func<Vector2> aside) => Batcher.Ground = aside;

    /// <summary>Whether what is drawn on the screen from here on lies on the ground.</summary>
    public bool IsOnGround
    {
        set
        {
            if (!isGUI_ || Batcher.Ground == null || Batcher.IsOnGround == value) return;
            // Labels that wait belong to what was drawn before.
            FlushGLRender(false);
            Batcher.IsOnGround = value;
        }
    }
}
