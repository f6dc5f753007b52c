namespace form;

/// <summary>Asks which town stores what the player has won, or is about to buy. For a purchase the player also chooses the amount.</summary>
/// <param name="items">A present may be several things; what is bought is one.</param>
/// <param name="buy">Pays for so many, and stores them in the chosen town; null for a present.</param>
[Menu(SubForm.TYPE_ITEM_ADD_TO_TOWN_SELECT, SoftRight = AppData.SOFT_NONE)]
public sealed class ItemTown((ItemData Item, int Count)[] items, Action<Entity, int>? buy = null) : SubForm, IGift
{
    private const int AmountY = 35, AmountLeft = 16, AmountRight = 96, PriceX = 128;
    /// <summary>
    /// How far towards the middle of the page the arrows can be touched. For a present that's less far, as a press in the middle gives the present.
    /// </summary>
    private const int PresentReach = 12, WideReach = 120;

    private readonly Action<Entity, int>? buy_ = buy;
    private readonly (ItemData Item, int Count)[] items_ = items;
    private readonly ItemData item_ = items[0].Item;
    /// <summary>How many there are of all things together.</summary>
    private int count_ = items.Sum(part => part.Count);
    /// <summary>How many items lie in the warehouses of the town on the page, and how many these can hold in all.</summary>
    private int townItems_, townItemRoom_;

    public override bool IsAsking => buy_ != null;

    /// <summary>The button is always marked, as the select key always presses it. Arrow keys choose the town, and the amount of a purchase.</summary>
    public override bool ShowsChoice(int id) => id == GameView.ID_DLGSEL || base.ShowsChoice(id);

    private int MostToBuy => apdat_.GetMostToBuy(Towns.currentTown, item_, RealmTowns[page_]);

    protected override void OnInit()
    {
        page_ = Math.Max(Array.IndexOf(RealmTowns, FindTown()), 0);
        ItemAddToTownSelect_RefreshTownInfo();
        // A purchase can still be called off.
        if (buy_ != null) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_MODORU);
    }

    private bool HasRoom(Entity town) => Array.TrueForAll(items_, part => apdat_.HasRoomFor(town, part.Item, count_));

    /// <summary>The current town if it has room for everything, else another one that has; null if none has.</summary>
    private Entity? FindTown() => Towns.currentTown is { isDestroyed: false } town && HasRoom(town) ? town : Array.Find(RealmTowns, HasRoom);

    private void ItemAddToTownSelect_RefreshTownInfo()
    {
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        Entity town = RealmTowns[page_];
        (townItems_, townItemRoom_) = (warehouses.TotalStockInWarehouse(town, Param.Item), warehouses.TotalCapacityOfWarehouse(town, Param.Item));
    }

    protected override void OnUpdate()
    {
        if (TurnPage(RealmTowns.Length))
        {
            ItemAddToTownSelect_RefreshTownInfo();
            // Another town may have less room.
            if (buy_ != null) count_ = Math.Clamp(count_, 1, Math.Max(MostToBuy, 1));
        }
        if (buy_ != null) ChangeAmount();
        if (buy_ != null && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        Entity town = RealmTowns[page_];
        // A town without room can't be chosen. But if no town has room for a present, the player can choose any town, and the present waits.
        if (!HasRoom(town) && (buy_ != null || FindTown() != null))
        {
            apdat_.Push(MakeDialog(LT("倉庫の空きがないため追加できませんでした。")));
            return;
        }
        if (buy_ != null) buy_(town, count_);
        else Store(town);
        SaveAndPop();
    }

    /// <summary>Raises or lowers the amount to buy. After the largest it begins again with 1.</summary>
    private void ChangeAmount()
    {
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_USER2) || canvas_.CheckKeyRepeat(Canvas.KEY_UP) ? 1
            : canvas_.CheckKeyRepeat(Canvas.KEY_USER1) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN) ? -1 : 0;
        if (step == 0) return;
        int most = Math.Max(MostToBuy, 1);
        count_ = count_ + step > most ? 1 : count_ + step < 1 ? most : count_ + step;
    }

    public bool HasGift => buy_ == null;

    /// <summary>If the player hasn't answered, the current town gets the present, or another one that has room.</summary>
    public void Give() => Store(FindTown() ?? Towns.currentTown);

    /// <summary>Stores the present in a town. Each kind of thing for which it has no room goes to another town.</summary>
    private void Store(Entity? town)
    {
        foreach ((ItemData item, int count) in items_)
            apdat_.Store(town != null && apdat_.HasRoomFor(town, item, count) ? town : apdat_.FindTownWithRoom(item, count) ?? town, item, count);
    }

    protected override void OnDraw(Graphics g)
    {
        // Most presents are small, so a press anywhere on the screen gives the present to the town that's shown.
        if (buy_ == null) AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
        DrawWindow(g, LT("街の選択"));
        if (buy_ == null) g.DrawString2(LT("アイテム取得") + " " + LT("<0>個", count_), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        else DrawAmount(g);
        apdat_.resEvent.DrawSeb(g, 2, 45, ResEvent.StripNormal);
        DrawTownChoice(g, LT("どの街に与えますか"), 65, 78, 112, 99, buy_ == null ? PresentReach : WideReach);
        g.DrawString2(LT("アイテム倉庫") + " " + LT("<0>/<1>", [townItems_, townItemRoom_]), 128, 108, Centre, Lib.WHITE);
        DrawButton2(g, LT("決定"), 68, 135, key: -1, id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT);
        DrawNote(g, LT(Define.ITEM_ADD_TO_TOWN_SELECT_EXPLAIN));
    }

    private void DrawAmount(Graphics g)
    {
        TouchOption room = TouchOption.Create().Margin(14, 14, 8, 4);
        DrawArrow(g, AmountLeft, AmountY, 0, touch: true, KEY_BIT_USER1, room);
        DrawItemIcon(g, (AmountLeft + AmountRight) / 2 - 12, AmountY, item_, Centre);
        g.DrawString2(LT("x<0>", count_), (AmountLeft + AmountRight) / 2 + 2, AmountY, LeftMiddle, AppData.ColorBrown);
        DrawArrow(g, AmountRight, AmountY, 1, touch: true, KEY_BIT_USER2, room);
        g.DrawString2(LT("購入") + $" <pic={Param.PicKeys[Param.CopperCoin]}> " + AppData.GetTownPrice(item_, count_), PriceX, AmountY, LeftMiddle,
            AppData.ColorBrown);
    }
}
