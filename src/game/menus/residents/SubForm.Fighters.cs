namespace form;

// Menus about one resident, who can be leafed through, all of them or the fighters only.
public sealed partial class SubForm
{
    private const int FightersButton = 4;
    private bool showsFightersOnly_;

    private static bool IsFighter(Entity human) => human.human.job.category == JobData.CATEGORY_FIGHTER;

    private bool SwitchFighters()
    {
        if (!entities_.Exists(IsFighter)) return false;
        showsFightersOnly_ = !showsFightersOnly_;
        ResidentGrowRefreshResidentList(false);
        return true;
    }

    /// <summary>The button that leaves only fighters.</summary>
    private bool OnFightersTouch(TouchEvent e, Action refresh)
    {
        if (e is { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: GameView.VALUE_GROW_SUB_MENU_BUTTON | FightersButton } } && SwitchFighters()) refresh();
        return true;
    }

    private bool LeafThroughByArrows() => LeafThrough(Canvas.KEY_RIGHT, Canvas.KEY_LEFT);

    /// <summary>Shows somebody else, who is <see cref="entity1_"/> then. Answers whether a key wanted it.</summary>
    private bool LeafThrough(int nextKey, int previousKey)
    {
        int step = canvas_.CheckKeyRepeat(nextKey) ? 1 : canvas_.CheckKeyRepeat(previousKey) ? pagesNum_ - 1 : 0;
        if (step == 0 || pagesNum_ == 0) return false;
        page_ = (page_ + step) % pagesNum_;
        entity1_ = entities2_[page_];
        return true;
    }

    private void DrawFightersButton(Graphics g)
    {
        if (entities_.Exists(IsFighter)) DrawGrowSubMenuButton(g, showsFightersOnly_ ? "戦闘系<br>のみ" : "全員", 60, 6, GameView.VALUE_GROW_SUB_MENU_BUTTON | FightersButton);
    }

    private void DrawFightersButtonOnScreen(Graphics g)
    {
        g.PushOrigin(0, 0, false);
        DrawFightersButton(g);
        g.PopOrigin();
    }

    /// <summary>For the first half of every 60 frames.</summary>
    private bool Blinks => loopCounter_ % 60 < 30;

    private void DrawNamePlate(Graphics g, Entity human)
    {
        apdat_.resCom.DrawSeb(g, 12, 31, ResCom.TownFlag);
        g.DrawString2(human.human.name, 30, 32, TopLeft, Lib.BLACK);
        g.DrawString2(human.human.job.name, 223, 32, TopRight, Lib.BLACK);
    }

    /// <summary>In the lower left corner of the window.</summary>
    private void DrawSmallFigure(Graphics g, Entity human)
    {
        g.ClipRect(12, 194, 20, 20);
        DrawHuman(g, human, 22, 220, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        g.PopClip();
    }
}
