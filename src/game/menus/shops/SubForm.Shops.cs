namespace form;

// How other classes open the shops.
public abstract partial class SubForm
{
    public static SubForm CreateBuyerShop() => new BuyerShop();

    /// <summary>Tells that a town has got coins of a kind, and how many of them it has now.</summary>
    protected void PushGottenCoin(int paramId, string name, int total, int gotten = 1)
    {
        string text = LT("<0>を<1>枚入手<br>計<2>枚になった", [LT(name), gotten, total]);
        apdat_.Push(CreateMessageBelt((g, x, y) =>
        {
            g.DrawString2("<pic=" + Param.PicKeys[paramId] + ">", x + 52, y + 23);
            TextLayout.Draw(g, text, x + 74, y, 155, 64, Lib.BLACK, 4, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        }));
    }

    public static SubForm CreateCoinHistory(int page) => new CoinHistory { page_ = page };

    public static SubForm CreateCoinShop() => new CoinShop();

    public static SubForm CreateCoinTradeShop() => new CoinTrade();

    public static SubForm CreateJobShopList() => new JobShop();

    /// <summary>Tells that the chosen town has too few coins of a kind: how many it has, and the price.</summary>
    protected void PushShortage(ItemData coin, int price) => apdat_.Push(MakeDialog(LT("<0><br>が足りません",
        $"<pic={coin.GetIconTag()}> {coin.name}<br>" + LT("(<0> of <1>)", [apdat_.GetCoinDeposit(Towns.currentTown, coin), price]))));

    public const int MATERIAL_SHOP_LIST_MODE_COPPER = 0;
    public const int MATERIAL_SHOP_LIST_MODE_SILVER = 1;
    public const int MATERIAL_SHOP_LIST_MODE_GOLD = 2;
    public const int MATERIAL_SHOP_LIST_BOX_WIDTH = 208;
    public const int MATERIAL_SHOP_LIST_BOX_HEIGHT = 50;

    public static SubForm CreateMaterialShopList() => new MaterialShop();

    public static SubForm CreateMaterialBuy(int itemid, int num) => new MaterialBuy(itemid, num);

    public const int TAPJOY_SHOW_OFFERWALL = 0, TAPJOY_SHOW_VIDEO = 1;

    public static SubForm CreateTapjoy(int contentType) => new OfferWall(contentType);

    public const int SHOP_SELECT_STEP_FADE_IN = 0;
    public const int SHOP_SELECT_STEP_WAITING = 1;
    public const int SHOP_SELECT_STEP_FADE_OUT = 2;
    public const int SHOP_TYPE_COIN = 0;
    public const int SHOP_TYPE_TOWN = 1;

    public static SubForm CreateShopSelect() => new ShopSelect();

    public static SubForm CreateTrialShopSelect() => new TrialSelect();

    protected bool HasShopHouse(int tab) =>
        RealmTowns.Any(town => TOWN_SHOP_HOUSE_CATEGORIES[tab].Any(category => world_.GetSystem<LandSystem>().IsThereLandOfCategory(town, category)));

    protected int FreeTrials
    {
        get => apdat_.save.ints![AppData.SAVEI_FREE_TRIAL_FRIEND_REST_NUM];
        set => apdat_.save.ints![AppData.SAVEI_FREE_TRIAL_FRIEND_REST_NUM] = value;
    }

    public const int TOWN_SHOP_TAB_ITEM = 0;
    public const int TOWN_SHOP_TAB_EQUIP = 1;
    public const int TOWN_SHOP_TAB_FURNITURE = 2;
    public const int TOWN_SHOP_TAB_SKILL = 3;
    public const int TOWN_SHOP_TAB_END = 4;
    public const int TOWN_SHOP_TAB_WIDTH = 58;
    public const int TOWN_SHOP_TAB_HEIGHT = 23;
    /// <summary>
    /// For each tab of the town shop, the kinds of houses of which one must stand before the tab has goods. The house that makes tools counts as well,
    /// though the shop sells no tools.
    /// </summary>
    public static readonly int[][] TOWN_SHOP_HOUSE_CATEGORIES =
    [
        [HouseData.CATEGORY_ITEM, HouseData.CATEGORY_RESTAURANT],
        [HouseData.CATEGORY_WEAPON, HouseData.CATEGORY_ARMOR, HouseData.CATEGORY_ACCESSORY],
        [HouseData.CATEGORY_FURNITURE],
        [HouseData.CATEGORY_SKILL],
    ];

    public static SubForm CreateTownShop() => new TownShop();

    public static SubForm CreateTrialShopList(int count, int cost) => new TrialFriends(count, cost);

    /// <summary>The realm's stamina in the window's head.</summary>
    protected void DrawStaminaDeposit(Graphics g)
    {
        Lib.FillBox2(g, 135, 52, 90, 23, depositBorder_, depositFill_);
        g.DrawString2("<pic=stamina>", 139, 57);
        apdat_.resCom.DrawNum(g, world_.GetSystem<RealmSystem>().stamina, 205, 58, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
    }
}
