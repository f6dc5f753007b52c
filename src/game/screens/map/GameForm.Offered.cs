namespace form;

// Offered, but not used by this game.
public partial class GameForm
{
    public int GetViewOffsetX() => VIEW_X - camX_;
    public int GetViewOffsetY() => VIEW_Y - camY_;
    public int GetScaleMax() => ScaleMax;

    public int[] GetScaleRange()
    {
        (getScaleRange_tmp[0], getScaleRange_tmp[1]) = (GetScaleMin(), ScaleMax);
        return getScaleRange_tmp;
    }

    public bool MoveCursor() => MoveCursor(true);

    public void DrawPopup(Graphics g)
    {
    }

    public void SetRenderTextureFormat(Image.Format format) => offscreenImageFormat_ = format;
}
