/*
 * Offers two searches for trial friends, either for stamina or, in the second box, for a free
 * trial while any are left. The inherited UpdateShopSelect and DrawShopBoxes are given
 * ChooseTrialSearch and DrawTrialBox to work with. The chosen search opens a list with the number
 * of people and the price paid, from which that list works out a refund.
 */
namespace form;

/// <summary>The ways to find guests for a trial friendship.</summary>
[Menu(SubForm.TYPE_TRIAL_SHOP_SELECT, Window = AppData.WINDOW_FULL)]
public sealed class TrialSelect : TwoBoxMenu
{
    protected override void OnUpdate() => UpdateShopSelect(ChooseTrialSearch);

    private void ChooseTrialSearch()
    {
        // Comes before anything is spent, so a refusal costs neither a free trial nor stamina.
        if (!view_.MayPay()) return;
        int persons = Define.TRIAL_FRIEND_PERSONS[select_], cost = Define.TRIAL_FRIEND_COST[select_];
        // DrawTrialBox tests the same condition, so the box says free exactly when the press will
        // be.
        if (select_ == 1 && FreeTrials > 0)
        {
            FreeTrials--;
            Push(CreateTrialShopList(persons, 0));
        }
        else apdat_.PayCost(cost, AppData.CURRENCY_STAMINA, _ => apdat_.Push(CreateTrialShopList(persons, cost)));
    }

    protected override void OnDraw(Graphics g)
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
            g.DrawStringBold(LT("あと<0>回 無料", FreeTrials), en ? 90 : 85, top + (en ? 33 : 28), Lib.BLACK,
                en ? Centre : Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        else
        {
            // Centres icon and price together on 90 in Latin text: three digits make 8 * 3 + 24 =
            // 48, so the icon begins at 66 and the number at 90.
            int x = en ? 90 - (8 * Lib.Digit(cost) + 24) / 2 : 105, y = top + (en ? 36 : 28);
            g.DrawString2("<pic=stamina>", x, y, Graphics.ANCHOR_MIDDLE);
            apdat_.resCom.DrawNum(g, cost, x + 24, y + 1, stamina < cost ? ResCom.DigitsStandardRed : ResCom.DigitsStandard, Graphics.ANCHOR_MIDDLE);
        }
        GameView.AddTouch(g, GameView.ID_LIST, 0, top, ShopBoxWidth, ShopBoxHeight, GameView.VALUE_SELECT | index);
    }
}
