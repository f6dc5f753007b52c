using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

// A frame: all forms, and what lies over them.
public sealed partial class GameView
{
    public override void Draw(Graphics g)
    {
        formMan_.Draw(g);
        game.ui.Toast.Draw(g);
    }

    protected override void OnTouchEvent(TouchEvent e)
    {
    }
}
