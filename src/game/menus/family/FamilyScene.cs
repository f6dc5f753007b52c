using lumet.tarn.m3d4.util3d;

namespace form;

/// <summary>Scenes with a child and its parents.</summary>
public abstract class FamilyScene : SubForm
{
    protected string news_ = "";

    protected void DrawBaby(Graphics g, int x, int y) =>
        apdat_.resCom.DrawSebEx(g, x, y + (int)(3.6f * FastMath.Sin(3 * loopCounter_)), ResCom.Baby, loopCounter_, 300, Centre);

    /// <summary>The text of the scene stands below its picture. A touch anywhere presses the select key.</summary>
    protected void DrawNewsText(Graphics g)
    {
        int left = GetGameWidth() / 2 - 104, top = GetGameHeight() - 72;
        DrawNoteBox(g, left, top, 208, 64);
        TextLayout.Draw(g, news_, left + 2, top, 204, 64, Lib.BLACK, 3, anchor: Centre);
        AddScreenTouch(g);
    }
}
