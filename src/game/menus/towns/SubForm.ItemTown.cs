namespace form;

// Which town stores what has been won: itemData_, as many as WonItems.
public sealed partial class SubForm
{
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

    private Entity[] RealmTowns => world_.GetSystem<TownSystem>().townsCache;

    /// <summary>Goes around the pages by the right and left keys.</summary>
    private bool TurnPage(int pages)
    {
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? -1 : 0;
        if (step == 0 || pages < 2) return false;
        page_ = (page_ + step + pages) % pages;
        return true;
    }

    private void ShowItemTown()
    {
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        Entity town = RealmTowns[page_];
        (townItems_, townItemRoom_) = (warehouses.TotalStockInWarehouse(town, Param.Item), warehouses.TotalCapacityOfWarehouse(town, Param.Item));
    }

    private void UpdateItemTown()
    {
        if (TurnPage(RealmTowns.Length)) ShowItemTown();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        apdat_.AddItem(RealmTowns[page_], itemData_!, WonItems);
        SaveAndPop();
    }

    private void DrawItemTown(Graphics g)
    {
        DrawWindow(g, LT("街の選択"), 0, 0);
        g.DrawString2(LT("アイテム取得") + " " + LT("<0>個", WonItems), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        apdat_.resEvent.DrawSeb(g, 2, 45, RESEVENT_SEB_BG_NORMAL_00);
        DrawTownChoice(g, LT("どの街に与えますか"), 65, 78, 112, 99);
        g.DrawString2(LT("アイテム倉庫") + " " + LT("<0>/<1>", [townItems_, townItemRoom_]), 118, 108, Centre, Lib.WHITE);
        DrawKeyButton(g, LT("決定"), 68, 135, Canvas.KEY_SELECT);
        DrawNote(g, LT(Define.ITEM_ADD_TO_TOWN_SELECT_EXPLAIN));
    }

    /// <summary>The town of the page on a strip over a landscape, with the king and the arrows.</summary>
    private void DrawTownChoice(Graphics g, string question, int stripHeight, int nameY, int kingY, int pageY)
    {
        Entity[] towns = RealmTowns;
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(question, 118, 57, Lib.BLACK, Centre);
        g.PopFont();
        DrawStrip(g, 22, 67, 192, stripHeight);
        g.DrawString2(LT(towns[page_].town.name), 118, nameY, Centre, Lib.WHITE);
        DrawHuman(g, RealmSystem.GetKing(world_), 50, kingY, 0, ResChara.ArmedWait, AppData.DIR_RIGHT, loopCounter_);
        if (towns.Length < 2) return;
        g.DrawString2(page_ + 1 + "/" + towns.Length, 206, pageY, RightMiddle, Lib.WHITE);
        DrawArrowLR(g, pageY - 1, 200, stripHeight + 20, Graphics.ANCHOR_MIDDLE, KEY_BIT_LEFT, KEY_BIT_RIGHT);
    }
}
