using lumet.tarn.graph;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>Small pictures of gamepad buttons beside what they do. They fade once the player has used the button.</summary>
public partial class Canvas
{
    public const int GUIDEDRAW_LIFE_MAX = 4;
    public const int GUIDEDRAW_DISP_HIDE = 0;
    public const int GUIDEDRAW_DISP_COUNT = 1;
    public const int GUIDEDRAW_DISP_INFINITE = 2;

    /// <summary>The guides were drawn for a picture 1080 dots wide.</summary>
    private const float GuideScale = 240f / 1080;

    private sealed class ButtonGuide(int button, int registerID, int scale, int mode)
    {
        public readonly int Button = button, RegisterID = registerID, Scale = scale, Mode = mode;
        public int X, Y, Life = GUIDEDRAW_LIFE_MAX;
        public bool Shown;
    }

    private List<ButtonGuide>? joystickButtonDraw_;
    private bool steamOffsetEnable_ = true;

    /// <summary>Hides all guides until they're registered again.</summary>
    public void ResetJoystickButtonDraw() => joystickButtonDraw_?.ForEach(g => g.Shown = false);

    public void RaiseJoystickButtonDraw() => joystickButtonDraw_?.ForEach(g => g.Life = GUIDEDRAW_LIFE_MAX);

    private void WearJoystickButtonDraw(int button)
    {
        if (joystickButtonDraw_ == null) return;
        foreach (ButtonGuide guide in joystickButtonDraw_)
            if (guide.Button == button && guide.Shown && guide.Mode == GUIDEDRAW_DISP_COUNT)
                guide.Life = Math.Max(guide.Life - 1, 0);
    }

    public void DrawJoystickButtons(Graphics g)
    {
        if (joystickButtonDraw_ is not { Count: > 0 }) return;
        float scale = IApplication.GetCurrentApp()!.GetScaleRatio(false) / 100 * GuideScale;
        // While the gamepads' cursor is drawn, the guides grow a little for a moment every few seconds.
        if (screenCursorDrawFrame_ >= CursorBeat) scale *= 1.1f;
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        foreach (ButtonGuide guide in joystickButtonDraw_)
        {
            if (!guide.Shown || guide.Mode == GUIDEDRAW_DISP_COUNT && guide.Life < 1) continue;
            int alpha = guide.Mode == GUIDEDRAW_DISP_COUNT ? Graph.Easing(0, 255, GUIDEDRAW_LIFE_MAX, guide.Life) : 255;
            if (guide.Scale != 100) g.PushMatrix(Matrix.ScaleTemporary(guide.Scale / 100f, guide.Scale / 100f, 0, 0));
            g.SetRenderMode(Graphics.OP_ADD, alpha);
            Duzarezu.DrawButtons(g, guide.X, guide.Y, guide.Button);
            g.SetRenderMode();
            if (guide.Scale != 100) g.PopMatrix();
        }
        g.PopMatrix();
    }
}
