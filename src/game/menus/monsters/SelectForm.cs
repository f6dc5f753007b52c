/*
 * Offers a few large panels, and what they do depends on building_: a monster in its bed, a
 * monster in the farm's care, the monster shop or an egg room. OnUpdate waits for the opening to
 * pass, then sends a choice to the method of that building, and each has a matching draw method
 * whose panels must keep the same numbers and order. A choice either goes on to another menu or
 * asks in a dialog first, whose callback does the work. Leaving with the back key runs a short
 * fade, while going on closes at once.
 */
using game.ui;

namespace form;

/// <summary>Large panels, each a choice, for the buildings where monsters are kept.</summary>
[Menu(SubForm.TYPE_SELECT_FORM, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class SelectForm(int building, Entity? kept) : SubForm
{
    private const int PanelsOpening = 0, PanelsOpen = 1, PanelsClosing = 2;
    // The choices of each building, from the top.
    private const int ShowMonster = 0, SendToFarm = 1, GrowMonster = 2, MixMonster = 3;
    private const int ReleaseMonster = 0, HealMonster = 1;
    private const int BuyFromShop = 0, RaiseFirst = 1, RaiseSecond = 2;
    private const int SetEggInRoom = 0, CallMonster = 1;
    private const int SEL_PANEL_STEP = 58, PanelFrames = 3;

    /// <summary>
    /// Number of panels by building_, used to centre the block; the order must follow the values of
    /// the MODE_SELECT_ constants.
    /// </summary>
    private static readonly int[] SELECT_COUNT_LIST = [1, 4, 2, 3, 2];

    private static readonly int panelBar_ = Graphics.GetColorOfRGB(195, 144, 93), salesBox_ = Graphics.GetColorOfRGB(230, 141, 79);

    /// <summary>
    /// The monster for the bed and care menus, the room for the egg room; these modes need it. The
    /// shop works without one.
    /// </summary>
    private readonly Entity? kept_ = kept;
    private int step_;
    /// <summary>One of MODE_SELECT_….</summary>
    private readonly int building_ = building;

    /// <summary>
    /// The table may have null entries, which are passed over; null comes back when no chip fits.
    /// </summary>
    private static MapChipData? FindChip(Predicate<MapChipData> which) => Array.Find(Data.mapChipData, chip => chip != null && which(chip));

    private static MapChipData? MonsterFarm => FindChip(chip => chip.IsMonterFarm);

    protected override void OnUpdate()
    {
        if (step_ != PanelsOpen)
        {
            // Frames 1 to 3 wait here, and the fourth update opens the panels or leaves the menu.
            if (++frame_ <= PanelFrames) return;
            if (step_ == PanelsOpening) (step_, frame_) = (PanelsOpen, 0);
            else Pop();
            return;
        }
        bool isChosen = canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        if (isChosen)
            switch (building_)
            {
                case MODE_SELECT_MONSTER_BED: _UpdateSelectMonsterFarm(kept_!); break;
                case MODE_SELECT_MONSTER_RECOVER: _UpdateSelectMonsterRecover(kept_!); break;
                case MODE_SELECT_MONSTER_SHOP: _UpdateSelectMonsterShop(); break;
                case MODE_SELECT_EGG_ROOM: _UpdateSelectEggRoom(kept_!); break;
            }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) PopSelectForm();
    }

    /// <summary>
    /// Starts the fade; the menu itself leaves in OnUpdate after the last frame.
    /// </summary>
    private void PopSelectForm() => (frame_, step_) = (0, PanelsClosing);

    private void GoOnTo(SubForm menu)
    {
        // The next menu is pushed first, then this one is taken away beneath it, so backing out of
        // it doesn't return here.
        apdat_.Push(menu);
        Pop();
    }

    private void _UpdateSelectMonsterFarm(Entity monster)
    {
        switch (select_)
        {
            case ShowMonster: GoOnTo(CreateAllyMonsterProfile(monster)); break;
            case SendToFarm: PutIntoFarm(monster); break;
            case GrowMonster: GoOnTo(CreateAllyMonsterGrow(monster)); break;
            case MixMonster: GoOnTo(CreateMonsterGrow(monster)); break;
        }
    }

    private void PutIntoFarm(Entity monster)
    {
        // Checked before the question, so the player isn't asked for something that can't be done.
        if (Monsters.isMonsterFarmFull)
        {
            Toast.Add(LT("牧場が満員です。"));
            return;
        }
        apdat_.Push(MakeDialog(LT(Define.INTO_MONSTER_FARM_CONFIRM_TEXT, monster.monster.data.name), LT("いいえ\tはい"), method: result =>
        {
            // The menu stays open after a no or when the farm didn't take the monster; the result
            // tells the opener that the monster is gone from its place.
            if (result == Yes && Monsters.AddMonsterToFarmAndDestroy(monster)) Pop(SELECT_FORM_RESULT_ADD_TO_FARM);
        }));
    }

    private void _UpdateSelectMonsterRecover(Entity monster)
    {
        // Read before the callbacks run, as the message after a release still needs the name of a
        // monster that is gone.
        string name = monster.monster.data.name;
        if (select_ == ReleaseMonster)
            apdat_.Push(MakeDialog(LT("<0>と\nお別れします", name), LT("いいえ\tはい"), method: result =>
            {
                if (result != Yes) return;
                Monsters.Release(monster);
                apdat_.Push(MakeDialog(LT(Define.MONSTER_FARM_REMOVE_TEXT, name)));
                Pop(SELECT_FORM_RESULT_RELEASE);
            }));
        else if (select_ == HealMonster && Param.GetRate(monster, Param.HP) < 100)
            AskToPay(CalcMonsterRecover(monster), () =>
            {
                // Runs from AskToPay's callback, so healing belongs to the payment. At full HP the
                // choice is ignored before a price is asked.
                Monsters.RecoverMonsterFromFarm(monster);
                apdat_.Push(MakeDialog(LT("<0>の\nHPが回復しました!", name)));
            });
    }

    /// <summary>
    /// The price on the panel and the price asked both come from here, so they agree.
    /// </summary>
    private static int CalcMonsterRecover(Entity monster) => MonsterSystem.CalcRecoverCost(monster);

    private void _UpdateSelectMonsterShop()
    {
        // The level panel moves up to place 1 once the rank can't rise: choice 1 then raises the
        // level and choice 2 does nothing. _DrawSelectMonsterShop places the panels by the same
        // rule.
        bool canRaiseRank = MonsterSystem.CanRaiseSalesRank;
        if (select_ == BuyFromShop) GoOnTo(CreateMonsterShop());
        else if (select_ == RaiseFirst && canRaiseRank) RaiseSales("販売ランク", Define.MONSTER_SHOP_RANK_UP_ITEM, MonsterSystem.RaiseSalesRank);
        else if (select_ == (canRaiseRank ? RaiseSecond : RaiseFirst) && MonsterSystem.CanRaiseSalesLevel)
            RaiseSales("販売レベル", Define.MONSTER_SHOP_LEVEL_UP_ITEM, MonsterSystem.RaiseSalesLevel);
    }

    private void RaiseSales(string what, int itemId, Func<bool> raise)
    {
        // One item is needed, and with none in stock the choice does nothing. The red number on
        // the panel uses the same limit.
        if (Data.itemData[itemId].stock < 1) return;
        apdat_.Push(MakeDialog(LT("アイテムを消費して<br><0>を上昇させますか", LT(what)), LT("いいえ\tはい"), method: result =>
        {
            if (result == Yes && raise()) apdat_.PlaySe(DoneSe);
        }));
    }

    private void _UpdateSelectEggRoom(Entity room)
    {
        if (select_ == SetEggInRoom) GoOnTo(CreateEggList(room));
        else if (select_ == CallMonster) GoOnTo(CreateMonsterFarmList(MODE_FARM_TAKE_MONSTER, room, null));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        bool isClosing = step_ == PanelsClosing;
        apdat_.SetOffsetPosCenter(g, 175, SELECT_COUNT_LIST[building_] * SEL_PANEL_STEP);
        Lib.AddOriginY(g, -3);
        // While closing, the panels slide 10 pixels down and fade from 255 to 0 in the same three
        // frames; the fade has to be popped again before the popup is drawn.
        int y = isClosing ? Graph.Easing(0, 10, PanelFrames, frame_, -100) : 0;
        if (isClosing) PushFade(g, Graph.Easing(255, 0, PanelFrames, frame_, -100));
        switch (building_)
        {
            case MODE_SELECT_MONSTER_BED: _DrawSelectMonsterFarm(g, 0, y); break;
            case MODE_SELECT_MONSTER_RECOVER: _DrawSelectMonsterRecover(g, 0, y); break;
            case MODE_SELECT_MONSTER_SHOP: _DrawSelectMonsterShop(g, 0, y); break;
            case MODE_SELECT_EGG_ROOM: _DrawSelectEggRoom(g, 0, y); break;
        }
        if (isClosing) g.PopRenderMode();
        // Explains the room the monster lives in; a destroyed or draft one, or one without a room,
        // gets no popup.
        if (kept_ is { isDestroyed: false, isDraft: false, hasMonster: true } monster && AllyMonsterMenu.GetMonsterFacility(monster) is { } room)
            DrawAssistPopup(g, loopCounter_, room.mapChip.data.GetExplain());
    }

    /// <param name="index">−1 for a choice that can't be made at present, and so can't be touched.</param>
    private void DrawSelectFarmBox(Graphics g, int x, int y, int index, string caption, int TextOffsetX = 0, Action<int, int>? drawFanc = null)
    {
        // A barred panel is drawn fainter and as a plain picture instead of a touch button; the
        // others carry their index as the value to select.
        if (index == -1)
        {
            g.PushRenderMode(Graphics.OP_REPL, 128, 128);
            apdat_.resCom.DrawSebEx(g, x, y, ResCom.PanelWide, frame: -1);
            g.PopRenderMode();
        }
        else
            apdat_.resCom.DrawTouchButton(g, GameView.ID_LIST, x, y, ResCom.PanelWide, 0, GameView.VALUE_SELECT | index, TopLeft);
        if (caption != "") DrawInk(g, caption, x + TextOffsetX + 87, y + 28, Centre);
        drawFanc?.Invoke(x, y);
    }

    /// <summary>A choice that needs a building first.</summary>
    private void DrawMissingBuilding(Graphics g, int x, int y, string caption, MapChipData? building) =>
        DrawSelectFarmBox(g, x, y, index: -1, caption, drawFanc: (px, py) =>
    {
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        // The source text from InfoSystem goes first, and null falls back to saying that the
        // building is needed. Without a building the panel just keeps its caption.
        if (building != null)
            g.DrawText(InfoSystem.DescribeSource(world_, building) ?? LT("※<0>が必要です", building.name), px + 4, py + 38, 168, Graphics.ANCHOR_CENTER);
        g.PopFont();
    });

    private void _DrawSelectMonsterFarm(Graphics g, int x, int y)
    {
        Entity monster = kept_!;
        DrawSelectFarmBox(g, x, y, ShowMonster, "", drawFanc: (px, py) => DrawMonsterSummary(g, monster, px, py));
        string farm = LT("牧場に入れる");
        if (!Monsters.isMonsterFarmAvailable) DrawMissingBuilding(g, x, y + SEL_PANEL_STEP, farm, MonsterFarm);
        else DrawSelectFarmBox(g, x, y + SEL_PANEL_STEP, SendToFarm, farm + "<br>" + Monsters.monstersNumInFarm + "/" + Monsters.farmMaxCapacity);
        DrawSelectFarmBox(g, x, y + 2 * SEL_PANEL_STEP, GrowMonster, LT("育成する"));
        // The mix is barred when its chip is found, its hint event hasn't been executed yet and
        // none is built. If one of these fails, the choice is open, even without a built one.
        if (FindChip(chip => chip.IsMonterMix) is { } mix && Data.eventData.ElementAtOrDefault(mix.facilityData.hintEvent) is { isExecuted: false }
            && RealmSystem.CountBuiltMapChip(world_, mix.id) == 0)
            DrawMissingBuilding(g, x, y + 3 * SEL_PANEL_STEP, LT("合成する"), mix);
        else DrawSelectFarmBox(g, x, y + 3 * SEL_PANEL_STEP, MixMonster, LT("合成する"));
    }

    private void DrawMonsterSummary(Graphics g, Entity e, int x, int y)
    {
        MonsterComponent monster = e.monster;
        g.FillRect(x + 3, y + 3, 168, 19, panelBar_);
        g.DrawString2(monster.data.name, x + 88, y + 6, Graphics.ANCHOR_CENTER, Lib.BLACK);
        DrawMonsterStarRank(g, x + 12, y + 3, monster.rank);
        g.DrawString2(LT("Lv<0>", monster.level), x + 14, y + 25, TopLeft, AppData.ColorBrown);
        g.DrawString2(LT("EXP"), x + 106, y + 25, TopRight, AppData.ColorBrown);
        g.DrawString2(LT("HP") + " " + Param.GetValue(e, Param.HP) + "/" + Param.GetMaxValue(e, Param.HP), x + 80, y + 40,
            Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        GaugeSystem.DrawGauge(g, x + 109, y + 26, ResGauge.Images.BarExperience, monster.expRate);
    }

    private void _DrawSelectMonsterRecover(Graphics g, int x, int y)
    {
        Entity monster = kept_!;
        DrawSelectFarmBox(g, x, y, ReleaseMonster, LT("お別れする"));
        // Same limit as in _UpdateSelectMonsterRecover, so the heal panel is offered exactly when
        // choosing it has an effect.
        if (Param.GetRate(monster, Param.HP) >= 100)
        {
            DrawSelectFarmBox(g, x, y + SEL_PANEL_STEP, index: -1, "<co=ffa040>" + LT("HPは全快です") + "</co>");
            return;
        }
        int cost = CalcMonsterRecover(monster);
        DrawSelectFarmBox(g, x, y + SEL_PANEL_STEP, HealMonster, LT("HP回復"), TextOffsetX: -40,
            (px, py) => apdat_.DrawNumImageWithHeader(g, ResCom.CoinSmall, loopCounter_, cost, AppData.RSRES_COM,
                apdat_.CheckCoin(cost) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, px + 130, py + 24, anchor: Centre));
    }

    private void _DrawSelectMonsterShop(Graphics g, int x, int y)
    {
        // The slot is both the place from the top and the value of select_. With both raises
        // possible the rank gets 1 and the level 2; when the rank can't rise, the level gets 1.
        int slot = RaiseFirst;
        DrawSelectFarmBox(g, x, y, BuyFromShop, LT("日替りモンスターの購入"));
        if (MonsterSystem.CanRaiseSalesRank) DrawSalesRaise(g, x, y, slot++, "販売ランク", MonsterSystem.SalesRank, Define.MONSTER_SHOP_RANK_UP_ITEM);
        if (MonsterSystem.CanRaiseSalesLevel) DrawSalesRaise(g, x, y, slot, "販売レベル", MonsterSystem.SalesLevel, Define.MONSTER_SHOP_LEVEL_UP_ITEM);
        if (MonsterFarm is { } farm) DrawAssistPopup(g, loopCounter_, LT("<0><br>あと<1>匹休めます", [farm.name, Monsters.freeCapacity]));
    }

    private void DrawSalesRaise(Graphics g, int x, int y, int slot, string what, int value, int itemId) =>
        DrawSelectFarmBox(g, x, y + slot * SEL_PANEL_STEP, slot, "", drawFanc: (px, py) =>
    {
        ItemData item = Data.itemData[itemId];
        // The price shown is one item, so a stock of 0 turns "0/1" red.
        int digits = item.stock > 0 ? ResCom.DigitsStandard : ResCom.DigitsStandardRed;
        DrawInk(g, LT("<0>をあげる", LT(what)), px + 88, py + 10, Graphics.ANCHOR_CENTER);
        DrawInk(g, LT("<0> → <1>", [value, value + 1]), px + 42, py + 34, Graphics.ANCHOR_CENTER);
        g.FillRect(px + 86, py + 30, 84, 20, salesBox_);
        DrawItemIcon(g, px + 90, py + 34, item, TopLeft);
        apdat_.resCom.DrawNum(g, item.stock, px + 132, py + 36, digits, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawNum(g, "/", px + 141, py + 36, digits, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawNum(g, 1, px + 166, py + 36, digits, Graphics.ANCHOR_RIGHT);
    });

    private void _DrawSelectEggRoom(Graphics g, int x, int y)
    {
        DrawSelectFarmBox(g, x, y, SetEggInRoom, LT("タマゴをセット"));
        string call = LT("モンスターを呼ぶ");
        if (Monsters.isMonsterFarmAvailable) DrawSelectFarmBox(g, x, y + SEL_PANEL_STEP, CallMonster, call);
        else DrawMissingBuilding(g, x, y + SEL_PANEL_STEP, call, MonsterFarm);
    }
}
