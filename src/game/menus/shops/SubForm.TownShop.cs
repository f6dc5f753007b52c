/*
 * Sells goods for the copper coins of the town on show, in tabs for items, equipment, furniture
 * and skills. InitTownShop fills shopTabs_ with row ids for the tabs whose house stands, groups
 * the equipment and builds the list, which ResetTownShopList fits to the current tab.
 * UpdateTownShop takes the row under the cursor from ChosenGood, checks coins and stock, and goes
 * on to BuyItem, AskHowMany or BuyGoods. A negative id marks a cell without goods, so look rows up
 * through GetTownShopSelectedData.
 */
namespace form;

// What the workshops have made so far, for a town's copper coins. select_ is the tab, select2_ the cell.
public sealed partial class SubForm
{
    public const int TOWN_SHOP_TAB_ITEM = 0;
    public const int TOWN_SHOP_TAB_EQUIP = 1;
    public const int TOWN_SHOP_TAB_FURNITURE = 2;
    public const int TOWN_SHOP_TAB_SKILL = 3;
    public const int TOWN_SHOP_TAB_END = 4;
    public const int TOWN_SHOP_TAB_WIDTH = 58;
    public const int TOWN_SHOP_TAB_HEIGHT = 23;

    public static readonly string[] TOWN_SHOP_TAB_NAMES = ["ｱｲﾃﾑ屋", "装備屋", "家具屋", "技屋"];
    /// <summary>The houses that open each tab.</summary>
    public static readonly int[][] TOWN_SHOP_HOUSE_CATEGORIES =
    [
        [HouseData.CATEGORY_ITEM, HouseData.CATEGORY_RESTAURANT],
        [HouseData.CATEGORY_WEAPON, HouseData.CATEGORY_ARMOR, HouseData.CATEGORY_ACCESSORY],
        [HouseData.CATEGORY_FURNITURE],
        [HouseData.CATEGORY_SKILL],
    ];

    private static readonly MenuMode townShop_ = new(TYPE_TOWN_SHOP)
    {
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitTownShop(),
        Update = form => form.UpdateTownShop(),
        Draw = (form, g) => form.DrawTownShop(g),
        Touch = (form, e) => form.OnTouchTab(e, TouchEffect.ID_TOWN_SHOP_TAB, form.ResetTownShopList),
    };

    /// <summary>
    /// Row ids by tab, then by cell. A tab stays empty if no house opens it or if no row passes the
    /// filter.
    /// </summary>
    private readonly int[][] shopTabs_ = [[], [], [], []];

    public static SubForm CreateTownShop() => new(TYPE_TOWN_SHOP);

    /// <summary>
    /// The ids in shopTabs_ are used as indices into these tables, so a row's id must be its place
    /// in the table.
    /// </summary>
    private static BaseData?[] GetShopTable(int tab) => tab switch
    {
        TOWN_SHOP_TAB_ITEM => Data.itemData,
        TOWN_SHOP_TAB_EQUIP => Data.equipData,
        TOWN_SHOP_TAB_FURNITURE => Data.mapChipData,
        _ => Data.skillData,
    };

    /// <summary>The goods of a cell; null for headings and empty cells.</summary>
    public BaseData? GetTownShopSelectedData(int tab, int index) =>
        (uint)index < (uint)shopTabs_[tab].Length && shopTabs_[tab][index] is >= 0 and var id ? GetShopTable(tab)[id] : null;

    private void InitTownShop()
    {
        for (int tab = 0; tab < TOWN_SHOP_TAB_END; tab++)
            if (HasShopHouse(tab)) shopTabs_[tab] = [.. GetShopTable(tab).Where(AppData.IsTownGood).Select(row => row!.id)];
        // Must follow the loop, as it groups the ids collected there. Weapons count as group -1
        // whatever their type, so two unlike weapons stay together, while a weapon followed by a
        // piece of type 2 starts a new group.
        shopTabs_[TOWN_SHOP_TAB_EQUIP] = LayOutGoods(shopTabs_[TOWN_SHOP_TAB_EQUIP], (last, next) => GetEquipGroup(last) != GetEquipGroup(next));
        int height = GetGameHeight() - 150;
        // Stays at 1 or more, even if the height is less than one button.
        scrollList_ = CreateGoodsGrid(0, height, Math.Max(height / TOWN_SHOP_BUTTON_HEIGHT, 1));
        ScrollListElementRender = DrawTownShopListBoxRender;
        ResetTownShopList();
    }

    /// <summary>All weapons stand together, everything else by its part of the body.</summary>
    private static int GetEquipGroup(int id) => Data.equipData[id] is { category: not EquipData.CATEGORY_WEAPON, type: var type } ? type : -1;

    private void ResetTownShopList()
    {
        scrollList_!.SetElementsNum(shopTabs_[select_].Length);
        scrollList_.SetElementsMaxNum(shopTabs_[select_].Length);
    }

    private BaseData? ChosenGood => GetTownShopSelectedData(select_, select2_);

    private void UpdateTownShop()
    {
        // UpdateList runs first and may change select2_, so the purchase below sees the new
        // choice.
        SwitchTown(UpdateList(ref select2_));
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Headings and empty cells end the press here, and so do too few coins. BuyItem relies
            // on this check, because with several towns it takes the coins without looking again.
            if (ChosenGood is not { } row || !apdat_.CheckCoinDeposit(CurrentTown, ItemData.CopperCoinItem!, AppData.GetTownPrice(row))) return;
            // Items are bought before the stock test and so aren't held to it. For other goods, 8
            // of 9 in stock may go on and 9 of 9 may not.
            if (row is ItemData item) BuyItem(item);
            else if (row is not IStock stock || stock.stock >= stock.maxStock) return;
            else if (row is EquipData) AskHowMany(row);
            else BuyGoods(row, 1);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskHowMany(BaseData row)
    {
        // Declared before it is made, because the callback reads the amount from the dialog, and
        // does so only after the answer. Result 0 is the first label, the purchase.
        SubForm dialog = null!;
        dialog = MakeDialog(DIALOG_BUY_NUM_SELECT, "", LT("購入\t戻る"), method: result =>
        {
            if (result == 0) BuyGoods(row, dialog.ChosenAmount);
        });
        (dialog.dataType_, dialog.dataId_, dialog.ChosenAmount, dialog.AsksAmount) = ((int)DataTypes.Equip, row.id, 1, true);
        apdat_.Push(dialog);
    }

    private void BuyGoods(BaseData row, int count)
    {
        // The text is put together after the purchase, so the stock it names includes the new
        // pieces.
        if (apdat_.BuyInTown(CurrentTown, row, count))
            apdat_.Push(CreateMessageBox(LT("<0> を購入しました。<br>現在 <1>個", [((IName)row).name, ((IStock)row).stock]), SeClick));
    }

    /// <summary>Items lie in the warehouses of a town; of several towns the player chooses one.</summary>
    private void BuyItem(ItemData item)
    {
        // With several towns the coins are taken here and Give hands over the item. With one town
        // BuyInTown does both, and a false result brings up the message about the full warehouse.
        if (RealmTowns.Length > 1)
        {
            apdat_.SubCoinDeposit(CurrentTown, ItemData.CopperCoinItem!, AppData.GetTownPrice(item));
            apdat_.Give(item, 1);
        }
        else if (!apdat_.BuyInTown(CurrentTown, item, 1))
        {
            apdat_.Push(MakeDialog(LT("倉庫の空きがないため追加できませんでした。")));
            return;
        }
        apdat_.Push(CreateMessageBox(LT("<0> を倉庫に入れました。", item.name), SeClick));
    }
}
