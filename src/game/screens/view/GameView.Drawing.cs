namespace surface;

// Draws each frame: all forms, and what lies over them.
public sealed partial class GameView
{
    private const int BottomBar = 12;

    private readonly Font font_ = new(), fontBuf_ = new();

    public int FullHeight => base.GetGameHeight();

    /// <summary>The height of the view without the bar at its foot. Only the map has that bar, but this height is the same while a menu is open.</summary>
    public int MapHeight => FullHeight - BottomBar;

    public override int GetGameHeight() => HasBottomBar ? MapHeight : FullHeight;

    /// <summary>The bar below the map is left out of pictures that the player takes.</summary>
    private bool HasBottomBar => formMan_.GetTopForm() is GameForm map && map.GetId() == AppData.FORMID_GAME && !map.IsCaptureState();

    public override void Draw(Graphics g)
    {
        g.SetRenderRect(GetX(), GetY(), GetWidth(), GetHeight());
        g.scale_ = GetScaleRatio();
        Font font = g.GetFont(fontBuf_);
        g.SetFont(font_);
        try
        {
            formMan_.Draw(g);
            DrawBottomBar(g);
        }
        finally
        {
            g.SetFont(font);
            g.scale_ = 100;
            g.ClearRenderRect();
        }
        var pad = GamePad.GetInstance();
        if (formMan_.IsPause() || pad.hide_) return;
        if (Config.DEBUG && !Config.PTW) DrawDebugInfo(g, formMan_.GetFps().ToString(), 0, 24);
        if (pad.visibleTouchRange_) DrawCross(g);
    }

    private void DrawBottomBar(Graphics g)
    {
        int bottom = FullHeight;
        switch (formMan_.GetTopForm()?.GetId())
        {
            case AppData.FORMID_GAME when HasBottomBar:
                AppData.GetInstance().resGame.DrawSebAcross(g, 0, bottom - BottomBar, ResGame.MainLowerBorder);
                break;
            case AppData.FORMID_BOOT:
                AppData.GetInstance().frmBoot_?.DrawBottomBar(g, 0, bottom);
                break;
        }
    }

    public void DrawDebugInfo(Graphics g, string text, int x, int y)
    {
        g.PushFont(20);
        g.SetRenderMode(Graphics.OP_ADD, 128, 128);
        g.FillRect(x + GetX(), y + GetY(), g.StringWidth(text) + 2, 24, ext.util.Lib.BLACK);
        g.SetRenderMode();
        g.DrawString(text, x + GetX() + 1, y + GetY() + 1, Graphics.ANCHOR_LEFT, ext.util.Lib.WHITE);
        g.PopFont();
    }

    /// <summary>A cross where the last touch was.</summary>
    private void DrawCross(Graphics g)
    {
        int x = (int)(lastTouchX * GetScaleRatio() / 100) + GetX(), y = (int)(lastTouchY * GetScaleRatio() / 100) + GetY();
        g.FillRect(GetX(), y, GetWidth(), 1, game.ui.Toast.COLOR_RED);
        g.FillRect(x, GetY(), 1, GetHeight(), game.ui.Toast.COLOR_RED);
    }
}
