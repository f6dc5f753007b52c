namespace game.popupBar;

/// <summary>A bar about something in the world. When its subject is gone, the bar closes.</summary>
public abstract class EntityBar(int id, Entity subject) : BottomInfoBar(id)
{
    private const int ButtonInfo = 1, ButtonRemove = 0;

    /// <summary>
    /// How many updates the bar stays at most while the mouse rests, which is as long as the button of a touched house is shown; and how many dots a resting
    /// mouse may move.
    /// </summary>
    private const int ReadingFrames = 600, ShakeDots = 12;

    private readonly Entity subject_ = subject;
    private (int X, int Y) touched_;
    private int waited_;

    private long InfoKey => TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_POPUP_BAR_INFO_BUTTON | id);
    private long RemoveKey => TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | id);

    public static bool IsInfoButton(long key) => key >> 32 == GameView.ID_BUTTON && ((int)key & ~0xFFFF) == GameView.VALUE_POPUP_BAR_INFO_BUTTON;

    public override void Wait()
    {
        if (waited_++ == 0) touched_ = GameView.GetInstance().MousePoint;
        base.Wait();
        if (subject_.IsNullOrDestroyed()) Drop();
    }

    /// <summary>
    /// The bar also stays as long as one of its buttons is selected with the keys, and for a while if the mouse still rests where it opened the bar.
    /// </summary>
    protected override bool IsRead()
    {
        var view = GameView.GetInstance();
        if (base.IsRead() || view.FocusKey is var key && (key == InfoKey || key == RemoveKey)) return true;
        (int mouseX, int mouseY) = view.MousePoint;
        return IsByMouse && waited_ < ReadingFrames && Math.Abs(mouseX - touched_.X) < ShakeDots && Math.Abs(mouseY - touched_.Y) < ShakeDots;
    }

    public override void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, x, y, ResGame.InfoBar);
        if (!subject_.IsNullOrDestroyed()) DrawContent(g);
    }

    protected abstract void DrawContent(Graphics g);

    /// <summary>A parameter's value and its maximum, such as "30/50".</summary>
    protected static string GetFraction(Entity e, int param) =>
        main.AppData.Comma(Param.GetValue(e, param)) + "/" + main.AppData.Comma(Param.GetMaxValue(e, param));

    protected void DrawNumber(Graphics g, string text, int dx, int dy, int anchor) =>
        apdat_.resCom.DrawNum(g, text, x + dx, y + dy, ResCom.DigitsStandard, anchor);

    protected void DrawInfoButton(Graphics g) => DrawButton(g, 207, 14, ButtonInfo, GameView.VALUE_POPUP_BAR_INFO_BUTTON | id);
    protected void DrawRemoveButton(Graphics g) => DrawButton(g, 2, 21, ButtonRemove, GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | id);

    private void DrawButton(Graphics g, int dx, int dy, int frame, int value) =>
        ButtonSystem.DrawButton(
            g, x + dx, y + dy, main.AppData.RSRES_GAME, ResGame.InfoBarButtons, frame, value, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, dynamic: false,
            option: TouchOption.Create().Margin(10));

    public override bool Equals(PopupBar? other) => other is EntityBar bar && bar.GetType() == GetType() && bar.subject_ == subject_;
}
