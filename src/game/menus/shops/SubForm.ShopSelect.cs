/*
 * Runs two menus on one shared course of steps: a choice between the coin shop and the town shop,
 * and a choice between two searches for trial friends. Each MenuMode gives UpdateShopSelect the
 * action that the select key starts, and its drawing gives DrawShopBoxes the drawer of a single
 * box. processStep_ and frame_ carry the fades, and select_ must stay 0 or 1. The town shop is
 * locked behind a start flag, which FindTownShop sets once a fitting house stands.
 */
using system.form;

namespace form;

// Two large boxes to choose from: the shops, and the ways to find guests for a trial friendship. select_ is the box.
public sealed partial class SubForm
{
    public const int SHOP_SELECT_STEP_FADE_IN = 0;
    public const int SHOP_SELECT_STEP_WAITING = 1;
    public const int SHOP_SELECT_STEP_FADE_OUT = 2;
    /// <summary>
    /// The shop types double as box indices, so select_ and the index given to a box drawer can be
    /// compared with them directly.
    /// </summary>
    public const int SHOP_TYPE_COIN = 0;
    public const int SHOP_TYPE_TOWN = 1;

    /// <summary>
    /// The step of 66 is the height of 57 and a gap of 9, so the pair of boxes is 66 + 57 = 123
    /// high.
    /// </summary>
    private const int ShopBoxWidth = 175, ShopBoxHeight = 57, ShopBoxStep = 66, ShopFadeFrames = 3;

    private static readonly MenuMode shopSelect_ = new(TYPE_SHOP_SELECT)
    {
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitShopSelect(),
        Update = form =>
        {
            form.UpdateShopSelect(form.ChooseShop);
            form.newsBanner_?.Update();
        },
        Draw = (form, g) => form.DrawShopSelect(g),
    };

    private static readonly MenuMode trialSelect_ = new(TYPE_TRIAL_SHOP_SELECT)
    {
        Window = AppData.WINDOW_FULL,
        Update = form => form.UpdateShopSelect(form.ChooseTrialSearch),
        Draw = (form, g) => form.DrawTrialShopSelect(g),
    };

    public static SubForm CreateShopSelect() => new(TYPE_SHOP_SELECT);

    public static SubForm CreateTrialShopSelect() => new(TYPE_TRIAL_SHOP_SELECT);

    /// <summary>
    /// True as soon as one town of the realm has land of one category listed for the tab. The tab
    /// is used as an index, so it must lie from 0 to TOWN_SHOP_TAB_END - 1.
    /// </summary>
    private bool HasShopHouse(int tab) =>
        RealmTowns.Any(town => TOWN_SHOP_HOUSE_CATEGORIES[tab].Any(category => world_.GetSystem<LandSystem>().IsThereLandOfCategory(town, category)));

    private void InitShopSelect()
    {
        newsBanner_ = NewsBanner.Create(80);
        FindTownShop();
    }

    /// <summary>Towns sell things from the first shop on.</summary>
    private void FindTownShop()
    {
        // The flag is tested first, so the search through tabs, towns and categories is skipped
        // once it is set. This method only ever sets it, so losing the house later doesn't lock
        // the shop here.
        if (!apdat_.CheckStartFlag(AppData.StartFlag.TownShopOpen) && Enumerable.Range(0, TOWN_SHOP_TAB_END).Any(HasShopHouse))
            apdat_.SetStartFlag((int)AppData.StartFlag.TownShopOpen, true);
    }

    /// <summary>
    /// Keys count only in the waiting step. If several are pressed at once the first branch wins:
    /// select, then the arrows, then back. Up and down both flip select_, 0 to 1 and 1 to 0, which
    /// works only while it is one of the two.
    /// </summary>
    private void UpdateShopSelect(Action choose)
    {
        if (processStep_ != SHOP_SELECT_STEP_WAITING)
        {
            // With ShopFadeFrames at 3 and frame_ at 0, three updates return here with frame_ at
            // 1, 2 and 3, and the fourth goes on.
            if (++frame_ <= ShopFadeFrames) return;
            // Both fades count with the same field, so without this reset the closing fade would
            // be over at once.
            frame_ = 0;
            if (processStep_ == SHOP_SELECT_STEP_FADE_OUT) Pop();
            else processStep_ = SHOP_SELECT_STEP_WAITING;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) choose();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_UP) || canvas_.CheckKeyPulse(Canvas.KEY_DOWN)) select_ = 1 - select_;
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) processStep_ = SHOP_SELECT_STEP_FADE_OUT;
    }

    /// <summary>
    /// Without the flag a press on the town box does nothing, and DrawShopSelect shows a hint in
    /// that box instead of a name.
    /// </summary>
    private void ChooseShop()
    {
        if (select_ == SHOP_TYPE_COIN) Push(CreateCoinShop());
        else if (apdat_.CheckStartFlag(AppData.StartFlag.TownShopOpen)) Push(CreateTownShop());
    }

    /// <summary>
    /// The count lives in the save's int array, which must exist before either accessor runs.
    /// Nothing here stops it from going below zero, so test for more than 0 before taking one.
    /// </summary>
    private int FreeTrials
    {
        get => apdat_.save.ints![AppData.SAVEI_FREE_TRIAL_FRIEND_REST_NUM];
        set => apdat_.save.ints![AppData.SAVEI_FREE_TRIAL_FRIEND_REST_NUM] = value;
    }

    private void ChooseTrialSearch()
    {
        int persons = Define.TRIAL_FRIEND_PERSONS[select_], cost = Define.TRIAL_FRIEND_COST[select_];
        // Only box 1 can be free. The free trial is used up before the list opens, and the cost of
        // 0 tells the list that no stamina was paid. A paid search opens its list from the
        // callback of PayCost.
        if (select_ == 1 && FreeTrials > 0)
        {
            FreeTrials--;
            Push(CreateTrialShopList(persons, 0));
        }
        else apdat_.PayCost(cost, AppData.CURRENCY_STAMINA, _ => apdat_.Push(CreateTrialShopList(persons, cost)));
    }

    // Drawing

    /// <summary>Boxes in the middle that sink and fade when the menu closes.</summary>
    private void DrawShopBoxes(Graphics g, Action<int, int> drawBox)
    {
        // Only the closing fade moves the boxes: the offset goes from 0 to 10 while alpha goes
        // from 255 to 0. In the other steps, the opening one included, they stand still and
        // opaque.
        bool leaves = processStep_ == SHOP_SELECT_STEP_FADE_OUT;
        int offset = leaves ? Graph.Easing(0, 10, ShopFadeFrames, frame_, -100) : 0, alpha = leaves ? Graph.Easing(255, 0, ShopFadeFrames, frame_, -100) : 255;
        apdat_.SetOffsetPosCenter(g, ShopBoxWidth, ShopBoxStep + ShopBoxHeight);
        // The two weights add up to 255, so the boxes give way to the background as they fade. The
        // mode must be popped after the loop, or later drawing would fade as well.
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        for (int i = 0; i < 2; i++) drawBox(i, offset + i * ShopBoxStep);
        g.PopRenderMode();
    }

    private void DrawShopSelect(Graphics g)
    {
        bool hasTownShop = apdat_.CheckStartFlag(AppData.StartFlag.TownShopOpen);
        DrawShopBoxes(g, (index, top) =>
        {
            if (index == SHOP_TYPE_COIN) DrawShopSelectBox(g, 0, top, index, LT("ダイヤショップ"), (x, y) => DrawEventChara(g, x + 30, y + 43, 0));
            else if (!hasTownShop) DrawShopSelectBox(g, 0, top, index, LT("Your first shop opens this."), drawChara: null);
            else
                DrawShopSelectBox(g, 0, top, index, LT("街にあるお店"), (x, y) =>
                {
                    DrawHuman(g, DataCache.kingData!, JobData.Woman, x + 21, y + 43, 0, ResChara.Wait, Direction.RIGHT, loopCounter_);
                    DrawHuman(g, DataCache.kingData!, JobData.Man, x + 38, y + 43, 0, ResChara.Wait, Direction.RIGHT, loopCounter_);
                });
        });
        DrawAssistPopup(g, loopCounter_, LT("どのお店に行きますか"));
        newsBanner_?.Draw(g, NewsBanner.Anchor.CenterTop);
    }

    /// <param name="drawChara">Draws a figure, told the box's corner.</param>
    public void DrawShopSelectBox(Graphics g, int x, int y, int index, string caption, Action<int, int>? drawChara)
    {
        apdat_.resCom.DrawSeb(g, x, y, ResCom.PanelWide);
        // Without a figure the caption is centred on the box, at 175 / 2 = 87. With one it moves
        // to 102, which leaves the left side free.
        DrawInk(g, caption, drawChara == null ? x + ShopBoxWidth / 2 : x + 102, y + 28, Centre);
        drawChara?.Invoke(x, y);
        GameView.AddTouch(g, GameView.ID_LIST, x, y, ShopBoxWidth, ShopBoxHeight, GameView.VALUE_SELECT | index);
    }

    private void DrawTrialShopSelect(Graphics g)
    {
        int stamina = world_.GetSystem<RealmSystem>().stamina;
        DrawWindow(g, "");
        g.DrawString2(LT("お試しフレンド屋"), 72, 58, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawStaminaDeposit(g);
        DrawShopBoxes(g, (index, top) => DrawTrialBox(g, index, top, stamina));
        DrawAssistPopup(g, loopCounter_, LT("フレンドになれるかもしれない<br>プレイヤーを紹介するよ"));
    }

    private void DrawTrialBox(Graphics g, int index, int top, int stamina)
    {
        bool en = Latin();
        int cost = Define.TRIAL_FRIEND_COST[index];
        apdat_.resCom.DrawSeb(g, 0, top, ResCom.ChoiceBox);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>人紹介", Define.TRIAL_FRIEND_PERSONS[index]), en ? 90 : 48, top + (en ? 23 : 28), Lib.BLACK, Centre);
        if (index == 1 && FreeTrials > 0)
            g.DrawStringBold(LT("あと<0>回 無料", FreeTrials), en ? 90 : 85, top + (en ? 33 : 28), Lib.BLACK, en ? Centre : Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        else
        {
            // In Latin text the icon and the number are centred on 90 as one piece, with 24 for
            // the icon and 8 for each digit. For two digits that is 40, so the icon begins at 90 -
            // 20 = 70 and the number at 94.
            int x = en ? 90 - (8 * Lib.Digit(cost) + 24) / 2 : 105, y = top + (en ? 36 : 28);
            g.DrawString2("<pic=stamina>", x, y, Graphics.ANCHOR_MIDDLE);
            apdat_.resCom.DrawNum(g, cost, x + 24, y + 1, stamina < cost ? ResCom.DigitsStandardRed : ResCom.DigitsStandard, Graphics.ANCHOR_MIDDLE);
        }
        GameView.AddTouch(g, GameView.ID_LIST, 0, top, ShopBoxWidth, ShopBoxHeight, GameView.VALUE_SELECT | index);
    }
}
