/*
 * Sells a town's surplus goods for copper coins. OnInit fills boxTabs_ with the exchangeable rows
 * and builds the grid that shows them. OnUpdate follows the chosen town and row and sells through
 * SellForCoin, either at once or after AskHowMany has asked for the amount. Sorting, clicking and
 * drawing share the test IsEnoughStockToExchangeCopperCoin, so a darkened cell is also one that a
 * click ignores.
 */
using game.ui;

namespace form;

/// <summary>Changes what the player has too much of into copper coins. The tabs are those of the item box.</summary>
[Menu(SubForm.TYPE_BUYER_SHOP, Offset = 13, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class BuyerShop : BoxMenu
{
    public const int TOWNS_COPPER_COIN_BOX_WIDTH = 90;
    public const int TOWNS_COPPER_COIN_BOX_HEIGHT = 43;

    /// <summary>
    /// The answer holds for the current town only, so the same row can be sellable in one town and
    /// not in the next.
    /// </summary>
    public bool IsEnoughStockToExchangeCopperCoin(BaseData data) => apdat_.CanSell(CurrentTown, data);

    public int BuyerShop_GetStock(BaseData data) => apdat_.GetOwned(CurrentTown, data);

    protected override void OnInit()
    {
        // The tabs are filled first, then the grid is made with 0 cells, and only then can
        // ResetBuyerShopScrollList show a tab, because it needs scrollList_ to exist.
        RefreshBuyerShopDataIdArray();
        int height = GetGameHeight() - 150;
        // The division rounds down, and Math.Max keeps one row on a very low screen. With cells 50
        // high, a height of 210 gives 4 rows and a height of 40 gives 1 instead of 0.
        scrollList_ = CreateGoodsGrid(0, height, Math.Max(height / ITEM_BUTTON_HEIGHT, 1), space: 7, ITEM_BUTTON_HEIGHT);
        ResetBuyerShopScrollList();
        ScrollListElementRender = DrawBuyerShopListBoxRender;
    }

    /// <summary>On each tab, what the player has enough of to sell comes first.</summary>
    public void RefreshBuyerShopDataIdArray()
    {
        Fill(ITEM_BOX_TAB_GENERAL_ITEM, Data.itemData.Where(item => item is { category: ItemData.CATEGORY_GLOBAL_ITEM, type: ItemData.TYPE_ITEM }));
        Fill(ITEM_BOX_TAB_ITEM, Data.itemData.Where(item => item is { category: ItemData.CATEGORY_ITEM }));
        Fill(ITEM_BOX_TAB_EQUIP, Data.equipData);
        Fill(ITEM_BOX_TAB_SKILL, Data.skillData);

        // The pattern drops null rows before the stock is tested. The sort is stable and puts true
        // before false, so each group keeps the order of the data: A (too few), B (enough), C
        // (enough) becomes B, C, A. The order is that of the town chosen at the time of the call.
        void Fill(int tab, IEnumerable<BaseData?> rows) => boxTabs_[tab] =
            [.. rows.Where(row => row is { isFound: true } and ICopperCoinExchange { canExchange: true })
                .OrderByDescending(row => IsEnoughStockToExchangeCopperCoin(row!))!];
    }

    public void ResetBuyerShopScrollList()
    {
        ShowTab();
        scrollList_!.ResetScroll();
    }

    protected override void OnUpdate()
    {
        // Runs before the key is checked, so that a press acts on the row and town chosen in this
        // same update.
        SwitchTown(UpdateList(ref Entry));
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // An empty tab has no chosen row; the press is then dropped, as it is for a row with
            // too little stock.
            if (ChosenRow is not { } row || !IsEnoughStockToExchangeCopperCoin(row)) return;
            // The amount is asked for only if there is a choice, that is, if the stock brings more
            // than one coin.
            if (apdat_.GetMostToSell(CurrentTown, row) > 1) AskHowMany(row);
            else if (view_.MayPay()) SellForCoin(row, 1);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskHowMany(BaseData row)
    {
        // Declared before it is made because the callback reads chosenAmount_ from it, and that
        // happens only once the player has answered. Result 0 is the first label, "Sell";
        // defaultSelect 1 starts on the second, which goes back.
        MessageDialog dialog = null!;
        dialog = MakeDialog(DIALOG_BUY_NUM_SELECT, "", LT("Sell") + "\t" + LT("戻る"), defaultSelect: 1, method: result =>
        {
            if (result == 0) SellForCoin(row, dialog.chosenAmount_);
        });
        (dialog.good_, dialog.chosenAmount_, dialog.asksAmount_, dialog.isSale_) = (row, 1, true, true);
        apdat_.Push(dialog);
    }

    /// <summary>
    /// pennies is the number of coins wanted. The message shows what Sell reports as sold, and the
    /// deposit is read after the sale, so it includes the new coins. A result of 0 ends in the
    /// toast instead.
    /// </summary>
    private void SellForCoin(BaseData row, int pennies)
    {
        Entity? town = CurrentTown;
        if (apdat_.Sell(town, row, pennies) is > 0 and var sold)
            PushGottenCoin(Param.CopperCoin, "銅貨", apdat_.GetCoinDeposit(town, ItemData.CopperCoinItem!), sold);
        else Toast.Add(LT("街に銅貨箱がありません"));
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownsCopperCoinBox(g, CurrentTown, (winW_ - TOWNS_COPPER_COIN_BOX_WIDTH) / 2, 3);
        if (RealmTowns.Length > 1) DrawArrowLR(g, 24, 180, 20, Graphics.ANCHOR_TOP, PreviousTown, NextTown);
        DrawItemBoxTabs(g, 3, 52);
        if (boxTabs_[Tab].Length == 0)
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 30, 164, 24);
        else DrawScrollList(g, 4, 78);
        DrawAssistPopup(g, loopCounter_, LT("銅貨1枚と交換します。<br>街を選んでください。"));
    }

    public static void DrawTownsCopperCoinBox(Graphics g, Entity? town, int x, int y)
    {
        var apdat = AppData.GetInstance();
        g.FillRect(x, y, TOWNS_COPPER_COIN_BOX_WIDTH, TOWNS_COPPER_COIN_BOX_HEIGHT, depositBorder_);
        g.SetColor(Lib.BLACK);
        g.DrawText(town is { isDestroyed: false } ? town.town.shownName : "", x + 1, y + 5, 88, Graphics.ANCHOR_CENTER);
        // The fill leaves a border of 1 around it: 1 + 88 + 1 makes the width of 90, and 21 + 21 +
        // 1 the height of 43.
        g.FillRect(x + 1, y + 21, 88, 21, depositFill_);
        g.DrawString2("<pic=" + Param.PicKeys[Param.CopperCoin] + ">", x + 4, y + 22);
        apdat.resCom.DrawNum(g, "x" + apdat.GetCoinDeposit(town, ItemData.CopperCoinItem!), x + 84, y + 26, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
    }

    private void DrawBuyerShopListBoxRender(Graphics g, int index, int x, int y)
    {
        BaseData row = boxTabs_[Tab][index];
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ItemCell, 0);
        if (row is EquipData equip) DrawBoxEquip(g, equip, x, y);
        else DrawRowIcon(g, row, x + 27, y + (row is ItemData item ? 28 - GetCardLift(item) : 25 - GetCardLift(null)));
        DrawBoxName(g, ((IName)row).name, x, y);
        // The row is flagged when its badge is drawn, so rows on a tab that the player hasn't
        // opened aren't flagged here.
        if (row.new_)
        {
            apdat_.resCom.DrawScaledSeb(g, x + (Latin() ? 2 : 5) - (ZhCN() ? 4 : 0), y + (Latin() ? 2 : 11), ResCom.NewBadge, loopCounter_, 50);
            row.deleteNew_ = true;
        }
        // Stock against the price of one coin: 7 owned at a rate of 10 reads "7/10".
        DrawDigits(g, BuyerShop_GetStock(row) + "/" + ((ICopperCoinExchange)row).copperCoinExchangeRateNum, x + 52, y + 39, ResCom.DigitsSmall);
        // Drawn last so that the shade covers the icon, the name and the digits too.
        if (!IsEnoughStockToExchangeCopperCoin(row)) Lib.FillAlpha(g, Lib.BLACK, x, y, ITEM_BUTTON_WIDTH, ITEM_BUTTON_HEIGHT);
    }
}
