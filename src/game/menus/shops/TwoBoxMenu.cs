namespace form;

/// <summary>Two large boxes to choose from. select_ is the box.</summary>
public abstract class TwoBoxMenu : SubForm
{
    protected const int ShopBoxWidth = 175, ShopBoxHeight = 57, ShopBoxStep = 66, ShopFadeFrames = 3;

    private int step_;

    protected void UpdateShopSelect(Action choose)
    {
        if (step_ != SHOP_SELECT_STEP_WAITING)
        {
            if (++frame_ <= ShopFadeFrames) return;
            frame_ = 0;
            if (step_ == SHOP_SELECT_STEP_FADE_OUT) Pop();
            else step_ = SHOP_SELECT_STEP_WAITING;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) choose();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_UP) || canvas_.CheckKeyPulse(Canvas.KEY_DOWN)) select_ = IsOpen(1 - select_) ? 1 - select_ : select_;
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) step_ = SHOP_SELECT_STEP_FADE_OUT;
    }

    /// <summary>Whether a box can be chosen yet. If not, the up and down keys skip it.</summary>
    protected virtual bool IsOpen(int box) => true;

    // Drawing

    /// <summary>Boxes in the middle that sink and fade when the menu closes.</summary>
    protected void DrawShopBoxes(Graphics g, Action<int, int> drawBox)
    {
        bool leaves = step_ == SHOP_SELECT_STEP_FADE_OUT, registers = view_.registTouch;
        int offset = leaves ? Graph.Easing(0, 10, ShopFadeFrames, frame_, -100) : 0, alpha = leaves ? Graph.Easing(255, 0, ShopFadeFrames, frame_, -100) : 255;
        apdat_.SetOffsetPosCenter(g, ShopBoxWidth, ShopBoxStep + ShopBoxHeight);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        // While the boxes fade, they can't be touched any more, and the focus frame isn't shown.
        view_.SetTouchRegistEnable(registers && !leaves);
        for (int i = 0; i < 2; i++) drawBox(i, offset + i * ShopBoxStep);
        view_.SetTouchRegistEnable(registers);
        g.PopRenderMode();
    }
}
