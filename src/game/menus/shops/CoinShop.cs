/*
 * Sells goods for glints, offers bonuses and redeems gift codes. OnInit picks the goods into ids_,
 * and LayOut spreads them over cells_ with headings and gaps; the list, the choice and the drawing
 * all use cell numbers, which ChosenItem turns back into goods. OnUpdate sends a chosen item to
 * Buy, which either asks for payment or passes a bonus to TakeBonus. A gift code takes its own
 * path: ShowSupport reads it, ThreadStart asks the server in the background, and UpdateGiftThread
 * collects the answer in a later update.
 */
using System.Globalization;
using System.Threading.Tasks;
using lumet.tarn.panel;
using lumet.tarn.system;
using R.Library;
using system;
using system.coin;
using system.form;
using system.panel;

namespace form;

/// <summary>The shop where the player spends glints.</summary>
[Menu(SubForm.TYPE_COIN_SHOP, SoftLeft = AppData.SOFT_RIREKI, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class CoinShop : SubForm
{
    internal const int ItemMessage = 3, KeyButtonWidth = 98;

    /// <summary>For each cell of the list the id of its goods, or EmptyCell or HeadingCell.</summary>
    private int[] cells_ = [];
    /// <summary>
    /// The goods in the order of the shop, without headings or gaps. cells_ is laid out anew from
    /// them when the number of columns changes.
    /// </summary>
    private int[] ids_ = [];
    /// <summary>
    /// The request for a gift code that is still open, or null. While it is set, OnUpdate takes no
    /// other input and OnDraw shows the connection.
    /// </summary>
    private Task<string[]>? gift_;

    /// <summary>The chosen cell. Touches write it.</summary>
    private ref int Cell => ref select2_;

    public static int CalcCoinShopItemPrice(ItemData itemData) => itemData.coinShopPrice;

    /// <summary>
    /// The first arm lets through whatever isn't a bonus, so the arms below judge the type of bonus
    /// goods only. A review is offered until it has been taken, and only from a certain best town
    /// rank on; bonus types not named here are offered.
    /// </summary>
    public static bool CanSaleItem(ItemData data) => data.type switch
    {
        _ when data.category != ItemData.CATEGORY_BONUS => true,
        ItemData.TYPE_SHARE => false,
        ItemData.TYPE_LUMET_CLUB => InstallForm.IsAvailable,
        ItemData.TYPE_TAPJOY => TapjoyForm.IsAvailable,
        ItemData.TYPE_REVIEW => !data.purcahsed && AppData.GetInstance().save.ints![AppData.SAVEI_BEST_TOWN_RANK] >= Define.REVIEW_BONUS_START_RANK,
        _ => true,
    };

    protected override void OnInit()
    {
        // Sorting by category puts goods of one kind side by side, which LayOut relies on to part
        // them into groups. Within a category they keep the order of the data.
        ids_ =
        [
            .. Data.itemData.Where(item => item is { isCoinShopItem: true, isTargetPlatform: true } && CanSaleItem(item))
            .OrderByDescending(item => item.category)
                .Select(item => item.id),
        ];
        cells_ = LayOut(GridColumns);
        int height = GetMaxListHeight();
        // One row more than fits whole, so that the rest of the height is covered too: with 52 for
        // button and gap, a height of 200 gives 3 + 1 = 4 rows.
        scrollList_ = CreateGoodsGrid(cells_.Length, height, height / (COIN_SHOP_BUTTON_HEIGHT + GridSpace) + 1);
        // Must be set before ChooseFirst, which could otherwise land on a heading. The lambda
        // reads the field, so it stays right when OnColumns replaces cells_.
        scrollList_.CanChoose = cell => cells_[cell] >= 0;
        Cell = scrollList_.ChooseFirst();
        ScrollListElementRender = DrawCoinShopListBoxRender;
    }

    /// <summary>
    /// A new group begins where the category differs from that of the goods before: categories 4,
    /// 4, 2 part once, before the third.
    /// </summary>
    private int[] LayOut(int columns) => LayOutGoods(ids_, (last, next) => Data.itemData[last].category != Data.itemData[next].category, columns);

    protected override int MostListed => ids_.Length;

    protected override void OnColumns(int columns)
    {
        // The old layout is kept because the same goods get another cell number in the new one;
        // KeepChoice needs both to move the choice along.
        int[] before = cells_;
        KeepChoice(ref Cell, before, cells_ = LayOut(columns));
    }

    /// <summary>
    /// As uint a negative number becomes huge, so one comparison rules out both -1 and a cell past
    /// the end. Headings and empty cells hold negative values and give null as well.
    /// </summary>
    private ItemData? ChosenItem => (uint)Cell < (uint)cells_.Length && cells_[Cell] >= 0 ? Data.itemData[cells_[Cell]] : null;

    protected override void OnUpdate()
    {
        // Nothing can be bought, and the menu's own back key doesn't work, until the answer has
        // been dealt with.
        if (UpdateGiftThread()) return;
        UpdateList(ref Cell);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (ChosenItem is { } item) Buy(item);
        }
        else if (QuestionsPage != "" && canvas_.CheckKeyPulse(Canvas.KEY_USER3)) OpenOrTell(QuestionsPage);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RIREKI)) Push(CreateCoinHistory(COIN_HISTORY_PAGE_GET_AND_USE));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_SUPPORT)) ShowSupport();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// Bonus goods cost nothing and are handled at once. For global items the present is only
    /// handed to AskToBuy as a callback; goods of other categories do nothing.
    /// </summary>
    private void Buy(ItemData item)
    {
        if (item.category == ItemData.CATEGORY_BONUS) TakeBonus(item);
        else if (item.category == ItemData.CATEGORY_GLOBAL_ITEM)
            AskToBuy(item.name, CalcCoinShopItemPrice(item), () => apdat_.Push(CreateGetEvent(GetEventType.Item, item.id, 1, ItemMessage)));
    }

    private void TakeBonus(ItemData item)
    {
        switch (item.type)
        {
            case ItemData.TYPE_LUMET_CLUB:
                InstallForm.Show();
                break;
            case ItemData.TYPE_TAPJOY:
                apdat_.Push(CreateTapjoy(TAPJOY_SHOW_OFFERWALL));
                break;
            case ItemData.TYPE_REVIEW:
                apdat_.Push(CreateReview());
                // Tested before AddPurchaseCount, so that counting this purchase can't keep its
                // own event from running.
                if (!item.purcahsed) apdat_.ExecEvent(item.relatedDataId);
                item.AddPurchaseCount();
                break;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        g.DrawString2(LT("ダイヤショップ") + "  " + LT("所持 <0>", "<pic=money> " + apdat_.GetCoin()), winW_ / 2, 59, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawEventChara(g, 24, 77, 0);
        DrawLinks(g);
        if (gift_ != null) HttpForm.DrawConnect(g);
        if (cells_.Length == 0)
        {
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 30, 164, 24);
            return;
        }
        DrawScrollList(g, 4, 78);
        if (ChosenItem is not { } item) return;
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.GoodsExplain);
        // The hint is added only for goods that are used from the lists while the player hasn't
        // got that menu yet.
        string explain = item.category == ItemData.CATEGORY_GLOBAL_ITEM && !item.IsGrobalEffect() && !apdat_.IsMenuOpen(MenuSystem.ListsNumber)
            ? item.explain + "<br>" + LT("For later: you use it from the lists,<br>which begin with the next district.") : item.explain;
        TextLayout.Draw(g, explain, 5, 0, 230, 46, Lib.BLACK, 4, anchor: Graphics.ANCHOR_MIDDLE);
    }

    /// <summary>Draws the button "Questions". Developers also see the legal notice that phones show to players.</summary>
    private void DrawLinks(Graphics g)
    {
        // Sets the origin to the corner of the screen instead of the window's, since the positions
        // below are reckoned from the size of the whole game. PopOrigin has to follow, or later
        // drawing would be displaced.
        g.PushOrigin(0, 0, concat: false);
        Duzarezu.DrawCurrencyPolicy(g, GetGameWidth() / 2, GetGameHeight() - 10, 0, BottomCentre);
        if (QuestionsPage != "") DrawKeyButton(g, LT("Questions"), (GetGameWidth() - KeyButtonWidth) / 2,
            GetGameHeight() - (Config.DEBUG ? 56 : 32), Canvas.KEY_USER3);
        g.PopOrigin();
    }

    private void DrawCoinShopListBoxRender(Graphics g, int index, int x, int y)
    {
        if (cells_[index] < 0)
        {
            // Headings and empty cells mustn't take touches.
            scrollList_!.addTouchEnabled = false;
            // A heading holds no id of its own, so its words come from the category of the goods
            // below it.
            if (cells_[index] == HeadingCell) DrawGoodsHeading(g, LT(Define.SHOP_CONTENT_NAME[Data.itemData[GetGoodUnder(cells_, index)].category]), x, y);
            return;
        }
        ItemData item = Data.itemData[cells_[index]];
        bool isMarked = IsMarkedEntry(index), isBonus = item.category == ItemData.CATEGORY_BONUS;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.GoodsBox);
        // Keeps a long name or a large icon inside the cell. The clip is lifted before the mark
        // for new goods and the price are drawn, so these aren't cut off.
        g.ClipRect(x + 1, y + 1, 52, COIN_SHOP_BUTTON_HEIGHT - 2);
        if (!isBonus) DrawItemIcon(g, x + 27, y + 16, item, Centre);
        g.PushFont(8);
        if (!isBonus) DrawCardName(g, item.name, x + 1, y + NameBottom, 52, nameFill_);
        else if (isMarked)
        {
            g.SetColor(Lib.WHITE);
            DrawStringBold2(g, Latin() ? item.name.Replace(" (", "<br>(") : item.name, x + 27, y + 24, Lib.BLACK, 1, Centre);
        }
        else TextLayout.Draw(g, item.name, x + 1, y + 1, 52, 47, AppData.ColorBrown, 2, anchor: Centre);
        g.PopFont();
        g.PopClip();
        if (item.new_) DrawNewGoodsMark(g, x, y);
        if (isBonus) DrawBonusCoins(g, item, x, y);
        else
        {
            int price = CalcCoinShopItemPrice(item);
            DrawGoodsPrice(g, ResCom.CoinSmall, isMarked ? loopCounter_ : 0, coinOffsetY: -1, price, apdat_.CheckCoin(price), x, y);
        }
    }

    /// <summary>For goods that give glints: writes how many.</summary>
    private void DrawBonusCoins(Graphics g, ItemData item, int x, int y)
    {
        if (item.bonusCategory != ItemData.BONUS_CATEGORY_GET || item.bonusType != ItemData.BONUS_TYPE_COIN || item.bonusMaxValue < 1) return;
        int width = apdat_.DrawNumImageWithHeader(g, ResCom.CoinSmall, loopCounter_, item.bonusMaxValue, AppData.RSRES_NUM,
            ResNum.DigitsPanel, x + 21, y + PriceTop, anchor: Graphics.ANCHOR_CENTER, scale: PriceScale);
        g.PushFont(8);
        // The number is centred on x + 21, so half its width further is its right edge: a width of
        // 30 puts "GET" at x + 36.
        g.DrawString2("GET", x + 21 + width / 2, y + PriceTop, TopLeft, AppData.ColorBrown);
        g.PopFont();
    }

    public const int COIN_HISTORY_PAGE_GET_AND_USE = 1;

    private const int GiftCodeLength = 12;

    private void ShowSupport()
    {
        var panel = new InputPanel(LumetText.LT("サポート専用\nｼｮｯﾌﾟｺｰﾄﾞを入力して下さい"), "", GiftCodeLength, TextBox.NUMBER, LumetText.LT("ｼｮｯﾌﾟｺｰﾄﾞ"));
        panel.Show(canvas_, code =>
        {
            if (string.IsNullOrEmpty(code)) return;
            // A gift code is good only once, so it mustn't be used while visiting another player's realm, which isn't saved.
            if (LumetBase.OfflineMode || apdat_.IsVisiting) apdat_.Push(MakeDialog(LT("通信に失敗しました")));
            else ThreadStart(code);
        });
    }

    /// <summary>
    /// Runs in the background so that the game goes on drawing while the server is asked. Only the
    /// request happens there; glints and dialogs are left to UpdateGiftThread.
    /// </summary>
    private void ThreadStart(string code) => gift_ = Task.Run(() => LumetBase.ConnectGift(code));

    /// <summary>Gives the glints that the server has sent for a gift code. True from when the server is asked up to the update in which it answers.</summary>
    private bool UpdateGiftThread()
    {
        if (gift_ is not { } gift) return false;
        if (!gift.IsCompleted) return true;
        // Cleared before the answer is used, so that it is paid out only once and the next update
        // takes input again.
        gift_ = null;
        ResetSoftLabel();
        // The failure has to be checked before Result is read, which would throw it again.
        // GetBaseException takes it out of the task's wrapper, so that a LumetException can be
        // recognised and its message shown.
        if (gift.Exception?.GetBaseException() is { } failure)
        {
            Log.Info("The code brings nothing.", failure);
            Push(MakeDialog(failure is LumetException { DisplayMessage: { Length: > 0 } reason } ? reason : LT("通信に失敗しました")));
            return true;
        }
        bool isEmpty = true;
        // Goes backwards because each dialog is pushed on top of the last: for "100" and "50" the
        // player sees 100 first.
        for (int i = gift.Result.Length - 1; i >= 0; i--)
        {
            // Accepts plain digits only: "-5", "+5", " 5" and numbers too large for an int are
            // skipped. If no entry passes, isEmpty stays true and an error is shown.
            if (!int.TryParse(gift.Result[i], NumberStyles.None, CultureInfo.InvariantCulture, out int coins)) continue;
            isEmpty = false;
            apdat_.AddCoin(coins, MyCoin.LOGTYPE_SUPPORT);
            Push(MakeDialog(LT("ダイヤを<0>もらいました", coins)));
        }
        if (isEmpty) Push(MakeDialog(LT("エラーが発生しました")));
        // Saved at once, because the code is used up and couldn't bring the glints a second time.
        LumetService.GetInstance().SaveAll();
        return true;
    }

    /// <summary>The address of the page that answers questions about glints; empty if there is none.</summary>
    private static string QuestionsPage => Jp() ? Deployment.QuestionsPage : Deployment.QuestionsPageEnglish;
}
