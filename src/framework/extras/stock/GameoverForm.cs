namespace lumet.tarn.form;

/// <summary>For devices on which a game can't end itself: asks the player to restart it. The screen reacts to nothing and never closes.</summary>
public class GameoverForm() : LibraryFormBase(FORMID_GAMEOVER)
{
    private const int FRAME_MAX = 24, WIDTH = 200, HEIGHT = 110;

    private int frame_;

    public override bool Init()
    {
        base.Init();
        frame_ = 0;
        SetSoftLabel("", "", null, null);
        return true;
    }

    public override bool Update()
    {
        base.Update();
        frame_ = (frame_ + 1) % FRAME_MAX;
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        DrawShade(g, 192);
        (int width, int height) = GetScreenSize();
        int x = width / 2 - WIDTH / 2, y = height / 2 - HEIGHT / 2;
        DrawWindow(g, x, y, WIDTH, HEIGHT, LT("メッセージ"));
        TextLayout.Draw(g, LT("ゲームを再起動して下さい。"), x, y + TitleBarH, WIDTH, HEIGHT - TitleBarH, ColorText, 6,
            anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, ruby: false);
        g.PopOrigin();
    }
}
