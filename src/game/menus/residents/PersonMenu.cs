namespace form;

/// <summary>Menus about one resident at a time. The player can leaf through all of them, or through the fighters only.</summary>
public abstract class PersonMenu(Entity? resident = null, List<Entity>? residents = null) : SubForm
{
    protected const int FightersButton = 4;
    /// <summary>The size of the emblem in the corner of the window.</summary>
    private const int Emblem = 23;

    protected Entity? resident_ = resident;
    protected readonly List<Entity> residents_ = residents ?? [];
    protected List<Entity> shownResidents_ = [];
    private bool showsFightersOnly_;
    private int turn_;

    private static bool IsFighter(Entity human) => human.human.job.category == JobData.CATEGORY_FIGHTER;

    protected bool SwitchFighters()
    {
        if (!residents_.Exists(IsFighter)) return false;
        showsFightersOnly_ = !showsFightersOnly_;
        ResidentGrowRefreshResidentList(false);
        return true;
    }

    /// <summary>Deals with touches of the button that limits the list to fighters.</summary>
    protected bool OnFightersTouch(TouchEvent e, Action refresh)
    {
        if (e is { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: GameView.VALUE_GROW_SUB_MENU_BUTTON | FightersButton } }
            && SwitchFighters()) refresh();
        return true;
    }

    /// <summary>Goes on to the next resident, or to the one before, as soon as the menu can.</summary>
    internal void Turn(int step) => turn_ = step;

    protected bool LeafThroughByArrows() => LeafThrough(Canvas.KEY_RIGHT, Canvas.KEY_LEFT);

    /// <summary>Shows somebody else, who is <see cref="resident_"/> then. False when neither a key nor an arrow asked for it.</summary>
    protected bool LeafThrough(int nextKey, int previousKey)
    {
        int step = canvas_.CheckKeyRepeat(nextKey) || turn_ > 0 ? 1 : canvas_.CheckKeyRepeat(previousKey) || turn_ < 0 ? pagesNum_ - 1 : 0;
        turn_ = 0;
        if (step == 0 || pagesNum_ == 0) return false;
        page_ = (page_ + step) % pagesNum_;
        resident_ = shownResidents_[page_];
        return true;
    }

    /// <summary>Two arrows at the head of the window, and the keys that do the same.</summary>
    protected void DrawLeafArrows(Graphics g, int w, int leftKey = KEY_BIT_LEFT, int rightKey = KEY_BIT_RIGHT)
    {
        const int y = 14, aside = 17;
        DrawArrowLR(g, y, w, 18, Graphics.ANCHOR_TOP, leftKey, rightKey);
        if (pagesNum_ < 2 || !IsOnTop) return;
        ButtonKeys.DrawTurnKey(g, isOn: false, Math.Max((winW_ - w) / 2 - aside, Emblem), y);
        ButtonKeys.DrawTurnKey(g, isOn: true, (winW_ + w) / 2 + aside, y);
    }

    protected void DrawFightersButton(Graphics g)
    {
        if (residents_.Exists(IsFighter)) DrawGrowSubMenuButton(g, showsFightersOnly_ ? "戦闘系<br>のみ" : "全員", 60, KeysAbove,
            GameView.VALUE_GROW_SUB_MENU_BUTTON | FightersButton);
    }

    protected void DrawFightersButtonOnScreen(Graphics g)
    {
        PushColumn(g);
        DrawFightersButton(g);
        g.PopOrigin();
    }

    protected void DrawNamePlate(Graphics g, Entity human)
    {
        apdat_.resCom.DrawSeb(g, 12, 31, ResCom.TownFlag);
        g.DrawString2(human.human.name, 30, 32, TopLeft, Lib.BLACK);
        g.DrawString2(human.human.jobName, 223, 32, TopRight, Lib.BLACK);
    }

    /// <summary>Lists anew whom the player can leaf through: everybody, or only the fighters.</summary>
    public void EquipmentRefreshResidentList(bool isInit)
    {
        shownResidents_ = residents_.FindAll(e => !showsFightersOnly_ || IsFighter(e));
        if (!isInit) resident_ = shownResidents_[0];
        page_ = Math.Max(shownResidents_.IndexOf(resident_!), 0);
        pagesNum_ = shownResidents_.Count;
    }

    /// <summary>A small button at the edge of the screen. A touch on it brings keyId as its value.</summary>
    public void DrawGrowSubMenuButton(Graphics g, string text, int x, int y, int keyId, Action? draw = null)
    {
        apdat_.resCom.DrawTouchButton(g, GameView.ID_BUTTON, x, y, ResCom.ButtonSquare, 0, keyId, TopLeft);
        DrawInkLines(g, LT(text), x + 24, y + 17);
        draw?.Invoke();
    }

    // Lists

    /// <summary>Favourites first, then the most experienced.</summary>
    public void ResidentGrowRefreshResidentList(bool isInit)
    {
        shownResidents_ =
        [
            .. residents_.Where(e => !showsFightersOnly_ || IsFighter(e)).OrderByDescending(e => e.human.isFavorite)
            .ThenByDescending(Param.AverageHumanParamLevels),
        ];
        pagesNum_ = shownResidents_.Count;
        page_ = isInit && resident_ != null ? Math.Max(shownResidents_.IndexOf(resident_), 0) : 0;
        if (!isInit) resident_ = shownResidents_.FirstOrDefault();
    }
}
