/*
 * Sells monsters for silver coins and puts them into the farm. onSale_ holds the ids of the rows
 * on sale and is filled when the menu opens and again after a purchase, so the cards, the
 * selection and Buy work on the same list. The current town pays; it is looked up anew at each
 * purchase and each drawing, because the player can switch towns here.
 */
using game.ui;

namespace form;

/// <summary>Monsters for a silver coin, each kind once a day.</summary>
[Menu(SubForm.TYPE_MONSTER_SHOP, Offset = 13, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class MonsterShop : SubForm
{
    private const int MonsterShopHead = 125, RowHeight = 50, MonsterPrice = Define.MONSTER_SHOP_PRICE;

    private int[] onSale_ = [];

    protected override void OnInit() => RefreshMonsterShopList();

    public static ItemData GetMonsterShopCurrencyItem() => ItemData.SilverCoinItem!;

    public static int GetMonsterShopCurrency() => AppData.CURRENCY_SILVER_COIN;

    private void RefreshMonsterShopList()
    {
        onSale_ = [.. Data.monsterData.Where(row => row is { isOnSale: true }).Select(row => row.id)];
        int height = GetGameHeight() - MonsterShopHead;
        ShowList(MonsterShop_DrawScrollListElement, onSale_.Length, width: 208, RowHeight, area: height).MarkFirst();
    }

    protected override void OnUpdate()
    {
        int keys = UpdateList(ref select_);
        SwitchTown(keys);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (select_ < onSale_.Length) Buy(Data.monsterData[onSale_[select_]]);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void Buy(MonsterData row)
    {
        // Read once, so that the town whose coins are checked is also the one that pays.
        Entity? town = Towns.currentTown;
        // The checks go from the farm to the offer to the coins, and the first that fails ends the
        // purchase. Monsters.Buy comes last, after MayPay, and its result decides whether the
        // offers are refreshed and the player is told.
        if (Monsters.isMonsterFarmFull) Toast.Add(LT("牧場が満員です。"));
        else if (!row.isOnSale) return;
        else if (!apdat_.CheckCoinDeposit(town, GetMonsterShopCurrencyItem(), MonsterPrice)) apdat_.ExecNotEnoughEvent(GetMonsterShopCurrency());
        else if (view_.MayPay() && Monsters.Buy(row, town))
        {
            RefreshMonsterShopList();
            apdat_.PlaySe(SeClick);
            apdat_.Push(MakeDialog(LT("<0>を購入して<br>モンスター牧場へ預けました", row.name)));
        }
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        ItemData coin = GetMonsterShopCurrencyItem();
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        g.DrawString2(LT("ﾓﾝｽﾀｰ屋"), 12, 58, TopLeft, AppData.ColorWhite);
        g.DrawString2(LT("ﾗﾝｸ <0>", MonsterSystem.SalesRank), Latin() || Ko() ? 89 : 72, 58, TopLeft, AppData.ColorWhite);
        DrawCoinDepositBox(g, 135, 52, coin);
        if (onSale_.Length == 0)
        {
            DrawEmptyShop(g, LT("現在、販売品はありません。"));
            return;
        }
        DrawScrollList(g, 10, 79);
        DrawAssistPopup(g, loopCounter_, LT("Choose a town, then a Dozer.<br>Paid with: <0>", coin.name));
    }

    private void MonsterShop_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        MonsterData row = Data.monsterData[onSale_[index]];
        ItemData coin = GetMonsterShopCurrencyItem();
        DrawOfferBox(g, x, y, 208, RowHeight);
        apdat_.resCom.DrawSeb(g, x + 2, y, ResCom.ItemCell);
        g.ClipRect(x + 4, y + 2, 50, 46);
        DrawListMonster(g, row, x + 26, y + 48);
        g.PopClip();
        // Rank and level come from the shop, not from the kind, so they are the same in each
        // offer.
        DrawMonsterStarRank(g, x + 2, y + 2, MonsterSystem.SalesRank);
        g.DrawString2(row.name, x + 60, y + 6, TopLeft, AppData.ColorWhite);
        g.DrawString2(LT("Lv <0>", MonsterSystem.SalesLevel), x + 204, y + 6, TopRight, AppData.ColorWhite);
        g.PushFont(10);
        g.DrawString2(LT("購入"), x + 60, y + 31, TopLeft, Lib.WHITE);
        g.PopFont();
        // With Latin text the box starts further right and is narrower; 98 + 106 and 86 + 118 both
        // end at x + 204, in line with the level above.
        int left = x + (Latin() ? 98 : 86), width = Latin() ? 106 : 118;
        DrawOfferPriceBox(g, left, y + 26, width, 22);
        g.DrawString2("<pic=" + coin.GetIconTag() + ">", left + 6, y + 28);
        g.DrawString2(coin.name, left + 26, y + 31, TopLeft, AppData.ColorWhite);
        // Same check as in Buy: red warns that the current town can't pay.
        g.DrawString2(MonsterPrice.ToString(), left + width - 12, y + 32, TopRight,
            apdat_.CheckCoinDeposit(Towns.currentTown, coin, MonsterPrice) ? AppData.ColorWhite : AppData.ColorRed);
    }

    public static int GetMonsterShopPrice() => MonsterPrice;
}
