/*
 * Gives won items to a town that the player picks by paging through RealmTowns. ShowItemTown reads
 * the warehouse totals for the page, at opening and after each turn, and drawing uses these stored
 * numbers. The select key adds the items to the town on the page, then saves and closes.
 */
namespace form;

// Which town stores what has been won: itemData_, as many as WonItems.
public sealed partial class SubForm
{
    /// <summary>
    /// No right soft key is offered and UpdateItemTown looks for none: the select key is its one
    /// way out, so the items go to some town.
    /// </summary>
    private static readonly MenuMode itemTown_ = new(TYPE_ITEM_ADD_TO_TOWN_SELECT)
    {
        SoftRight = AppData.SOFT_NONE,
        Init = form =>
        {
            form.page_ = 0;
            form.ShowItemTown();
        },
        Update = form => form.UpdateItemTown(),
        Draw = (form, g) => form.DrawItemTown(g),
    };

    private int WonItems => value1_;
    /// <summary>What the warehouses of the town on the page hold, and could hold.</summary>
    private int townItems_, townItemRoom_;

    public static SubForm CreateItemAddToTownSelect(ItemData itemData, int num) => new(TYPE_ITEM_ADD_TO_TOWN_SELECT) { itemData_ = itemData, value1_ = num };

    private void ShowItemTown()
    {
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        Entity town = RealmTowns[page_];
        (townItems_, townItemRoom_) = (warehouses.TotalStockInWarehouse(town, Param.Item), warehouses.TotalCapacityOfWarehouse(town, Param.Item));
    }

    private void UpdateItemTown()
    {
        // The totals belong to one page, so they have to be read again when it turns.
        if (TurnPage(RealmTowns.Length)) ShowItemTown();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        apdat_.AddItem(RealmTowns[page_], itemData_!, WonItems);
        // Comes after AddItem, so that the save includes the new items.
        SaveAndPop();
    }

    private void DrawItemTown(Graphics g)
    {
        DrawWindow(g, LT("街の選択"));
        g.DrawString2(LT("アイテム取得") + " " + LT("<0>個", WonItems), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        apdat_.resEvent.DrawSeb(g, 2, 45, ResEvent.StripNormal);
        DrawTownChoice(g, LT("どの街に与えますか"), 65, 78, 112, 99);
        g.DrawString2(LT("アイテム倉庫") + " " + LT("<0>/<1>", [townItems_, townItemRoom_]), 118, 108, Centre, Lib.WHITE);
        DrawKeyButton(g, LT("決定"), 68, 135, Canvas.KEY_SELECT);
        DrawNote(g, LT(Define.ITEM_ADD_TO_TOWN_SELECT_EXPLAIN));
    }
}
