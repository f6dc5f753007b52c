using System.Globalization;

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

    /// <summary>How fast the map goes on after a flick, for developers.</summary>
    public void DrawDragSpeedForDebug(Graphics g)
    {
        ext.util.Lib.FillRectAlpha(g, 0, 28, 37, 14);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(touchCameraSpeed_.Length().ToString("0.00", CultureInfo.InvariantCulture), 37, 29, Graphics.ANCHOR_RIGHT);
    }

    public void SetRenderTextureFormat(Image.Format format) => offscreenImageFormat_ = format;
}
