/*
 * Sells sets of materials for copper, silver or gold coins from the current town's deposit.
 * RefreshMaterialShopList takes a snapshot of the offers on sale and of the town's stock of each,
 * in two arrays with the same index as the rows. OnUpdate handles the town, the kind of coin and
 * the purchase in that order, and refreshes whenever the town or coin changes. Prices are not part
 * of the snapshot: Buy and the drawing ask the offer for them each time.
 */
namespace form;

/// <summary>Sets of materials for a town's coins; every purchase makes the next one dearer.</summary>
[Menu(SubForm.TYPE_MATERIAL_SHOP_LIST, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class MaterialShop : SubForm
{
    /// <summary>
    /// The order has to match the MATERIAL_SHOP_LIST_MODE constants, since coin_ is used both as an
    /// index here and as the mode for CurrencyItem.
    /// </summary>
    private static readonly ItemData.CoinType[] coinList = [ItemData.CoinType.Copper, ItemData.CoinType.Silver, ItemData.CoinType.Gold];

    /// <summary>
    /// Ids of the offers on sale, one for each row; they are indexes of Data.materialShopData.
    /// </summary>
    internal int[] offers_ = [];
    /// <summary>How much of each offered item the town has already.</summary>
    private int[] offeredStocks_ = [];
    /// <summary>The kind of coin that is paid with, as an index of coinList.</summary>
    internal int coin_;

    protected override void OnInit() => RefreshMaterialShopList();

    /// <summary>
    /// Null for an unknown mode. The callers here don't expect null, so coin_ must stay within
    /// coinList.
    /// </summary>
    public static ItemData? CurrencyItem(int mode) => mode switch
    {
        MATERIAL_SHOP_LIST_MODE_COPPER => ItemData.CopperCoinItem,
        MATERIAL_SHOP_LIST_MODE_SILVER => ItemData.SilverCoinItem,
        MATERIAL_SHOP_LIST_MODE_GOLD => ItemData.GoldCoinItem,
        _ => null,
    };

    public void RefreshMaterialShopList()
    {
        // The pattern also skips null entries of the table.
        MaterialShopData[] offers = [.. Data.materialShopData.Where(offer => offer is { isOnSale: true })];
        offers_ = Array.ConvertAll(offers, offer => offer.id);
        // Counted only here, so a purchase or a change of town needs a refresh before the rows
        // show the right stock.
        offeredStocks_ = Array.ConvertAll(offers, offer => apdat_.GetItemStock(CurrentTown, Data.itemData[offer.saleItemId]));
        int height = GetMaxListHeight();
        ShowList(DrawMaterialShopListBox, offers.Length, MATERIAL_SHOP_LIST_BOX_WIDTH, MATERIAL_SHOP_LIST_BOX_HEIGHT, area: height).MarkFirst();
    }

    protected override void OnUpdate()
    {
        bool isTownNew = SwitchTown(UpdateList(ref select_));
        int step = canvas_.CheckKeyPulse(Canvas.KEY_USER1) ? 1 : canvas_.CheckKeyPulse(Canvas.KEY_USER2) ? 2 : 0;
        // A step of 2 goes back by one among three kinds without a negative remainder: from
        // copper, (0 + 2) % 3 gives 2, gold. A fourth kind would need a step of 3.
        coin_ = (coin_ + step) % coinList.Length;
        if (isTownNew || step != 0) RefreshMaterialShopList();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The unsigned comparison also rejects a negative index, when nothing is chosen.
            if ((uint)select_ < (uint)offers_.Length) Buy(Data.materialShopData[offers_[select_]]);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>A set is only sold if the stores have room for all of it.</summary>
    private void Buy(MaterialShopData offer)
    {
        ItemData coin = CurrencyItem(coin_)!;
        int price = offer.GetPrice(coinList[coin_]);
        if (CurrentTown is not { } town) return;
        // Coins are checked first, then room, and each failure has its own message. MayPay is
        // asked only when both are fine, and offer.Buy comes last; if either refuses, nothing is
        // shown or refreshed.
        if (!apdat_.CheckCoinDeposit(town, coin, price)) PushShortage(coin, price);
        else if (!offer.HasRoom(town)) apdat_.Push(MakeDialog(LT("倉庫の空きがないため追加できませんでした。")));
        else if (view_.MayPay() && offer.Buy(town, coinList[coin_]))
        {
            apdat_.Push(CreateMaterialBuy(offer.saleItemId, offer.saleAmount));
            // The purchase changes the stock and may change what is on sale, so both arrays are
            // built again.
            RefreshMaterialShopList();
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        g.DrawString2(LT("素材ショップ"), 72, 58, Graphics.ANCHOR_CENTER, Lib.WHITE);
        // The left arrow sends USER2, which steps back through the coins, and the right one USER1,
        // which steps forward.
        DrawDepositChoice(g, CurrencyItem(coin_)!, GameView.VALUE_KEY | KEY_BIT_USER2, GameView.VALUE_KEY | KEY_BIT_USER1);
        if (offers_.Length == 0)
        {
            DrawEmptyShop(g, LT("現在、販売品はありません。"));
            return;
        }
        DrawScrollList(g, 10, 79);
        // As soon as the player marks goods, their explanation replaces the general hint.
        DrawAssistPopup(g, loopCounter_, (uint)select_ < (uint)offers_.Length
            && (hasLookedAround_ || GameView.CheckMarker(GameView.ID_LIST, ScrollList.DEFAULT_VALUE_TYPE | select_))
            ? Flow(Data.itemData[Data.materialShopData[offers_[select_]].saleItemId].explain)
            : LT(Towns.townsCount > 1 ? "Choose the town that pays.<br>All towns share the goods." : "What shall it be?"));
    }

    private void DrawMaterialShopListBox(Graphics g, int index, int x, int y)
    {
        MaterialShopData offer = Data.materialShopData[offers_[index]];
        ItemData coin = CurrencyItem(coin_)!;
        // Latin text needs more room for the label before the price box. The box starts 12 further
        // right and is 12 narrower, so its right edge stays at x + 204.
        int price = offer.GetPrice(coinList[coin_]), shift = Latin() ? 12 : 0;
        DrawOfferBox(g, x, y, MATERIAL_SHOP_LIST_BOX_WIDTH, MATERIAL_SHOP_LIST_BOX_HEIGHT);
        apdat_.resCom.DrawSeb(g, x + 2, y, ResCom.ItemCell, 0);
        DrawItemIcon(g, x + 27, y + 27, Data.itemData[offer.saleItemId], Centre);
        g.PushFont(8);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LT("残り<0>", offer.RestBuyCount), x + 54, y + 2, Lib.BLACK, Graphics.ANCHOR_RIGHT);
        g.PopFont();
        g.PushFont(10);
        g.DrawString2(offer.name, x + 60, y + (Latin() ? 3 : 6), TopLeft, Lib.WHITE);
        g.DrawString2(LT("所持 <0>", offeredStocks_[index]), x + 204, y + (Latin() ? 14 : 6), Graphics.ANCHOR_RIGHT, Lib.WHITE);
        g.DrawString2(LT("購入"), x + 60, y + 31, TopLeft, Lib.WHITE);
        DrawOfferPriceBox(g, x + 86 + shift, y + 26, 118 - shift, 22);
        g.DrawString2($"<pic={coin.GetIconTag()}> {coin.name}", x + 92 + shift, y + 31, TopLeft, Lib.WHITE);
        // Red when the current town can't pay, by the same check that Buy makes.
        g.DrawString2(price.ToString(), x + 192, y + 32, Graphics.ANCHOR_RIGHT,
            apdat_.CheckCoinDeposit(CurrentTown, coin, price) ? AppData.ColorWhite : AppData.ColorRed);
        g.PopFont();
    }
}
