/*
 * Lets the player buy goods that the realm's houses have opened, while the town on show pays in
 * copper coins. OnInit collects the goods by tab and builds the grid; ShowTab and OnColumns keep
 * list and choice in step when the tab or the number of columns changes. A press of the select key
 * passes the checks in OnUpdate, then goes straight to BuyItem or BuyGoods, or first through
 * AskWhere or AskHowMany, whose callbacks lead there. A purchase that succeeds ends in Tell.
 */
namespace form;

/// <summary>What the workshops have made so far, for a town's copper coins.</summary>
[Menu(SubForm.TYPE_TOWN_SHOP, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed partial class TownShop : TabMenu
{
    public static readonly string[] TOWN_SHOP_TAB_NAMES = ["ｱｲﾃﾑ屋", "装備屋", "家具屋", "技屋"];

    private readonly int[][] tabs_ = [[], [], [], []];
    /// <summary>
    /// The equipment ids without headings and blanks. Each layout starts from these, because tabs_
    /// then holds negative cells, which GetEquipGroup can't use as an index.
    /// </summary>
    private int[] gear_ = [];

    private static BaseData?[] GetTable(int tab) => tab switch
    {
        TOWN_SHOP_TAB_ITEM => Data.itemData,
        TOWN_SHOP_TAB_EQUIP => Data.equipData,
        TOWN_SHOP_TAB_FURNITURE => Data.mapChipData,
        _ => Data.skillData,
    };

    /// <summary>The goods of a cell; null for headings and empty cells.</summary>
    public BaseData? GetTownShopSelectedData(int tab, int index) =>
        (uint)index < (uint)tabs_[tab].Length && tabs_[tab][index] is >= 0 and var id ? GetTable(tab)[id] : null;

    protected override void OnInit()
    {
        for (int tab = 0; tab < TOWN_SHOP_TAB_END; tab++)
            if (HasShopHouse(tab)) tabs_[tab] = [.. GetTable(tab).Where(AppData.IsTownGood).Select(row => row!.id)];
        gear_ = tabs_[TOWN_SHOP_TAB_EQUIP];
        tabs_[TOWN_SHOP_TAB_EQUIP] = LayOutGear(GridColumns);
        int height = GetGameHeight() - 150;
        // The 1 leaves room for a row that is only partly in view, and keeps the number above zero
        // when the height is small.
        scrollList_ = CreateGoodsGrid(0, height, height / (TOWN_SHOP_BUTTON_HEIGHT + GridSpace) + 1);
        // Reads Tab at each call, so it needn't be set again when the tab changes.
        scrollList_.CanChoose = cell => tabs_[Tab][cell] >= 0;
        ScrollListElementRender = DrawTownShopListBoxRender;
        ShowTab();
    }

    private int[] LayOutGear(int columns) => LayOutGoods(gear_, (last, next) => GetEquipGroup(last) != GetEquipGroup(next), columns);

    protected override int MostListed => tabs_.Max(CountGoods);

    protected override void OnColumns(int columns)
    {
        // The new layout replaces the array and leaves the old one as it was, so KeepChoice can
        // compare the two. On the other tabs both are the same array.
        int[] before = tabs_[Tab];
        tabs_[TOWN_SHOP_TAB_EQUIP] = LayOutGear(columns);
        KeepChoice(ref Entry, before, tabs_[Tab]);
    }

    /// <summary>All weapons stand together, everything else by its part of the body.</summary>
    private static int GetEquipGroup(int id) => Data.equipData[id] is { category: not EquipData.CATEGORY_WEAPON, type: var type } ? type : -1;

    protected override int TabEffect => TouchEffect.ID_TOWN_SHOP_TAB;

    protected override void ShowTab()
    {
        scrollList_!.SetCount(tabs_[Tab].Length);
        // The list of equipment begins with a heading, so nothing is chosen yet.
        if (Tab == TOWN_SHOP_TAB_EQUIP) Entry = -1;
    }

    private BaseData? ChosenGood => GetTownShopSelectedData(Tab, Entry);

    protected override void OnUpdate()
    {
        SwitchTown(UpdateList(ref Entry));
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (ChosenGood is not { } row) return;
            // Coins come before stock, so a good that is both too dear and fully stocked brings up
            // the toast.
            if (!apdat_.CheckCoinDeposit(CurrentTown, ItemData.CopperCoinItem!, AppData.GetTownPrice(row)))
            {
                ShowToastAt(LT("<0> has too few <1>", [CurrentTown?.town.shownName ?? "", $"<pic={Param.PicKeys[Param.CopperCoin]}>"]),
                    GameView.ID_LIST, GameView.VALUE_SELECT2 | Entry);
                return;
            }
            // Items skip the stock limit. The rest must be IStock and below maxStock, and BuyGoods
            // relies on this for its cast.
            if (row is not ItemData && (row is not IStock stock || stock.stock >= stock.maxStock)) return;
            var item = row as ItemData;
            // The player picks a town only if there are several and one has room. If none has, the
            // item goes on to the branches below, and BuyItem reports the full warehouse once
            // BuyInTown refuses.
            if (item != null && RealmTowns.Length > 1 && apdat_.FindTownWithRoom(item, 1) != null) AskWhere(item);
            else if (row is EquipData || apdat_.GetMostToBuy(CurrentTown, row) > 1) AskHowMany(row);
            else if (!view_.MayPay()) return;
            else if (item != null) BuyItem(item, 1, CurrentTown);
            else BuyGoods(row, 1);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskHowMany(BaseData row)
    {
        // The callback needs this variable to read the amount, which is final only when the dialog
        // is answered. Anything but result 0 buys nothing.
        MessageDialog dialog = null!;
        dialog = MakeDialog(DIALOG_BUY_NUM_SELECT, "", LT("購入\t戻る"), method: result =>
        {
            if (result != 0) return;
            if (row is ItemData item) BuyItem(item, dialog.chosenAmount_, CurrentTown);
            else BuyGoods(row, dialog.chosenAmount_);
        });
        (dialog.good_, dialog.chosenAmount_, dialog.asksAmount_) = (row, 1, true);
        apdat_.Push(dialog);
    }

    private void BuyGoods(BaseData row, int count)
    {
        if (apdat_.BuyInTown(CurrentTown, row, count)) Tell(LT("<0> を購入しました。<br>現在 <1>個", [((IName)row).name, ((IStock)row).stock]));
    }

    /// <summary>The player chooses the town whose warehouse takes the bought item. The town that the shop shows pays for it.</summary>
    private void AskWhere(ItemData item) => apdat_.Push(new ItemTown([(item, 1)], (town, count) => BuyItem(item, count, town)));

    /// <summary>
    /// store takes the item, while CurrentTown pays. They can differ only when the call comes from
    /// AskWhere.
    /// </summary>
    private void BuyItem(ItemData item, int count, Entity? store)
    {
        if (apdat_.BuyInTown(CurrentTown, item, count, store)) Tell(LT("<0> を倉庫に入れました。", item.name));
        else apdat_.Push(MakeDialog(LT("倉庫の空きがないため追加できませんでした。")));
    }

    /// <summary>
    /// Going back from the message closes the shop too; any other answer returns to it.
    /// </summary>
    private void Tell(string text) => apdat_.Push(CreateMessageBox(text, SeClick), result =>
    {
        if (result == MessageBox.WentBack) Pop();
    });
}
