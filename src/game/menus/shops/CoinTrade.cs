/*
 * Pays copper or silver coins from the current town's deposit to get gold in that same town. Each
 * update first lets the side keys switch the town, then reads one of the two exchange keys and
 * passes its coin to ExchangeCoins. The boxes and the exchange both take their price from
 * GetPriceToExchangeForGoldCoin and look the deposit up afresh, so no state has to be refreshed
 * after a trade.
 */
namespace form;

/// <summary>Changes a town's copper and silver coins into gold.</summary>
[Menu(SubForm.TYPE_COIN_TRADE_SHOP, Offset = 13, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class CoinTrade : SubForm
{
    public const int GOLD_COIN_EXCHANGE_UNIT = AppData.GoldUnit;

    /// <summary>How many coins of a kind buy a gold one; −1 for a kind that can't be changed.</summary>
    public static int GetPriceToExchangeForGoldCoin(ItemData tradeItem) => AppData.GetGoldPrice(tradeItem);

    /// <summary>
    /// Right wins if both keys repeat at once; 0 tells SwitchTown that neither does.
    /// </summary>
    private int RepeatedSideKeys =>
        canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? Canvas.KEY_RIGHT : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? Canvas.KEY_LEFT : 0;

    protected override void OnUpdate()
    {
        // Comes before the exchange keys, so a trade in the same update is charged to the town
        // that was just switched to.
        SwitchTown(RepeatedSideKeys);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) ExchangeCoins(ItemData.CopperCoinItem!, AppData.CURRENCY_COPPER_COIN);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ExchangeCoins(ItemData.SilverCoinItem!, AppData.CURRENCY_SILVER_COIN);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ExchangeCoins(ItemData coin, int currency)
    {
        Entity? town = CurrentTown;
        // The checks run from cheapest to final: too few coins brings the shortage event, a
        // refusal by MayPay ends without a message, and only then does ChangeIntoGold act. Its
        // false is reported as a missing Crown Box.
        if (!apdat_.CheckCoinDeposit(town, coin, GetPriceToExchangeForGoldCoin(coin))) apdat_.ExecNotEnoughEvent(currency);
        else if (!view_.MayPay()) return;
        else if (!apdat_.ChangeIntoGold(town, coin)) apdat_.Push(MakeDialog(LT("This town has no Crown Box")));
        else PushGottenCoin(Param.GoldCoin, "金貨", apdat_.GetCoinDeposit(town, ItemData.GoldCoinItem!));
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        g.DrawString2(LT("金貨ショップ"), 12, 58, TopLeft, Lib.WHITE);
        DrawCoinDepositBox(g, 135, 52, ItemData.GoldCoinItem!);
        DrawCoinTradeShopBox(g, 6, 98, ItemData.CopperCoinItem!, KEY_BIT_USER1);
        DrawCoinTradeShopBox(g, 118, 98, ItemData.SilverCoinItem!, KEY_BIT_USER2);
        DrawAssistPopup(g, loopCounter_, LT("金貨をしまう街を選んでから<br>交換を選んでください。"));
    }

    private void DrawCoinTradeShopBox(Graphics g, int x, int y, ItemData tradeItem, int keyVal)
    {
        int price = GetPriceToExchangeForGoldCoin(tradeItem);
        bool isEnough = apdat_.CheckCoinDeposit(CurrentTown, tradeItem, price);
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, x, y, ResCom.ExchangeButton, 0, keyVal, TopLeft,
            option: TouchOption.Create(TouchOption.FLAG_MARKER));
        DrawItemIcon(g, x + 54, y + 50, ItemData.GoldCoinItem, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, 200);
        apdat_.resCom.DrawNum(g, GOLD_COIN_EXCHANGE_UNIT, x + 54, y + 52, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER);
        DrawInk(g, LT("交換する"), x + 56, y + 86, Centre);
        g.DrawString2("<pic=" + tradeItem.GetIconTag() + ">", x + 36, y + 102, Graphics.ANCHOR_RIGHT);
        // A price of −1 marks a coin that can't be changed and is shown as "--".
        apdat_.resCom.DrawNum(g, price == -1 ? "--" : price.ToString(), x + 68, y + 106, isEnough ? ResCom.DigitsStandard : ResCom.DigitsStandardRed,
            Graphics.ANCHOR_CENTER);
    }
}
