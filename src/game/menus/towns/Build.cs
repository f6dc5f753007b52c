namespace form;

/// <summary>
/// What can be built, on four tabs. The chosen thing goes to the tool that places it; the menu waits aside and comes back afterwards.
/// </summary>
[Menu(SubForm.TYPE_BUILD, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class Build : TabMenu
{
    public const int BUILD_TAB_WIDTH = 57;
    public const int BUILD_TAB_HEIGHT = 22;
    public const int BUILD_BUTTON_WIDTH = 102;
    public const int BUILD_BUTTON_HEIGHT = 75;

    private const int RoomAbove = 58;

    internal static readonly int wantedFrame_ = Graphics.GetColorOfRGB(255, 198, 56);

    private static GameForm? lastGame_;
    private static int lastTab_;
    /// <summary>What was built last: whoever wants one more finds it chosen.</summary>
    private static MapChipData? lastChip_;
    /// <summary>The list as the player has left it: the menu opens again at the same height.</summary>
    private static ScrollList? lastList_;
    /// <summary>A recommended building that the player has passed over. A hand still points at its card, but its tab no longer opens by itself.</summary>
    private static MapChipData? passedOver_;

    private readonly MapChipData[][] tabs_ = [[], [], [], []];
    private bool isBack_;

    /// <summary>The building that the guide asks for, or else the store that the town lacks for its next rank. A hand points at it.</summary>
    private MapChipData? wantedChip_;
    /// <summary>The town on the map behind the menu.</summary>
    private Entity? shownTown_;

    protected override void OnInit()
    {
        // The cursor is where the player touched last, which was the button of this menu: the ground below it may belong to another town.
        apdat_.frmGame.CentreCursor();
        Towns.SetCurrentTown(Towns.FindTownAtCursor());
        shownTown_ = Towns.currentTown;
        // The menu begins anew after each thing that is placed, and still knows what was wanted and chosen before.
        (MapChipData? before, MapChipData? placed) = (wantedChip_, ChosenChip);
        MapChipData? store = Towns.currentTown is { isDestroyed: false } town && TownSystem.CanRankup(town)
            ? world_.GetSystem<WarehouseSystem>().FindMissingStore(town) : null;
        MapChipData? asked = world_.GetSystem<TutorialSystem>().wantedChip;
        wantedChip_ = (asked ?? store) is { isFound: true, tab: >= 0 and < 4 } wanted ? wanted : null;
        if (lastGame_ != apdat_.frmGame) (lastGame_, lastTab_, lastChip_, lastList_, passedOver_) = (apdat_.frmGame, 0, null, null, null);
        if (!isBack_) (Tab, placed) = (lastTab_, lastChip_?.facilityData.hasStock == true ? lastChip_ : null);
        // If the guide asks for a building, the building's tab is opened. For a warehouse that the town lacks, a hand points at the tab instead.
        bool leads = wantedChip_ != null && wantedChip_ != before && wantedChip_ != passedOver_;
        if (leads && wantedChip_ == asked) Tab = wantedChip_!.tab;
        for (int tab = 0; tab < tabs_.Length; tab++)
            // While one thing after the other is built each card keeps its place, unless something new has been found.
            if (Arrange(tab) is var cards && (!isBack_ || cards.Length != tabs_[tab].Length)) tabs_[tab] = cards;
        isBack_ = true;
        int height = GetMaxListHeight();
        scrollList_ = new ScrollList(2, height / BUILD_BUTTON_HEIGHT + 1, 0, 0, BUILD_BUTTON_HEIGHT, 1, GameView.VALUE_SELECT2, 6, drawsScrollBar: true)
            .SetElementSize(BUILD_BUTTON_WIDTH, BUILD_BUTTON_HEIGHT).MarkFirst()
            .SetListAreaHeightMax(height);
        ShowTab();
        if (lastList_ != null && Tab == lastTab_) scrollList_.GoOnFrom(lastList_);
        lastList_ = scrollList_;
        Entry = Math.Max(Array.IndexOf(tabs_[Tab], leads && wantedChip_!.tab == Tab ? wantedChip_ : placed), 0);
        scrollList_.MoveTo(Entry);
        ScrollListElementRender = DrawBuildBox;
    }

    /// <summary>What can be built comes first.</summary>
    private static MapChipData[] Arrange(int tab) =>
        [.. Data.mapChipData.Where(chip => chip != null && chip.tab == tab && chip.isFound && chip.Check(MapChipData.FLAG_PLACABLE))
            .OrderBy(chip => !chip.facilityData.hasStock).ThenBy(chip => chip.sortId)];

    /// <summary>The list always has as many columns as fit into the window: if their number grew with the cards, a new card would move the others.</summary>
    protected override int MostListed => int.MaxValue;

    protected override void ShowTab() => scrollList_!.SetCount(tabs_[Tab].Length);

    private MapChipData? ChosenChip => GetChip(Entry);

    /// <summary>What stands on a card of the open tab.</summary>
    internal MapChipData? GetChip(int index) => (uint)index < (uint)tabs_[Tab].Length ? tabs_[Tab][index] : null;

    protected override void OnUpdate()
    {
        apdat_.resCom.seb[ResCom.CommandIcons].Frame();
        apdat_.resCom.seb[ResCom.NewBadge].Frame();
        int keys = UpdateList(ref Entry);
        lastTab_ = Tab;
        SwitchTown(keys);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && ChosenChip is { } chip)
        {
            if (!ChipPlaceSystem.CheckOneInStock(chip)) return;
            StartPlacing(chip);
            formMan_.PushTmpStack(this);
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void StartPlacing(MapChipData chip)
    {
        (lastChip_, passedOver_) = (chip, chip == wantedChip_ ? null : wantedChip_);
        if (Towns.currentTown != shownTown_ || IsBuiltElsewhere(chip)) apdat_.frmGame.LookAtTown(Towns.currentTown);
        int state = chip.type != MapChipData.TYPE_COMMAND ? GameForm.STATE_BUILD : chip.category switch
        {
            MapChipData.CATEGORY_LAND => GameForm.STATE_LAND_PLACE,
            MapChipData.CATEGORY_DESTRUCT => GameForm.STATE_DESTRUCT,
            MapChipData.CATEGORY_REPLACE => GameForm.STATE_REPLACE,
            MapChipData.CATEGORY_RECLAIM => GameForm.STATE_BUILD,
            _ => -1,
        };
        if (state == GameForm.STATE_BUILD) world_.GetSystem<ChipPlaceSystem>().SetMapChipData(chip);
        else if (state == GameForm.STATE_LAND_PLACE)
        {
            LandPlaceSystem lands = world_.GetSystem<LandPlaceSystem>();
            lands.SetMapChipData(chip);
            lands.SetLandSize(chip.sizeWidth, chip.sizeHeight);
            lands.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        }
        if (state != -1) apdat_.frmGame.ChangeState(state);
    }

    /// <summary>
    /// Whether the view returns to the current town before the chip is placed, although the player has chosen no other town in the menu. It does so only from
    /// outside of all towns: for buildings that people go to, and for anything else if another town is nearer.
    /// </summary>
    private bool IsBuiltElsewhere(MapChipData chip) => NeedsTown(chip) && Towns.FindTownAtCursor() == null
        && (IsNearAnother() || chip.type == MapChipData.TYPE_BUILDING && !ChipPlaceSystem.IsDecoration(chip));

    private static bool NeedsTown(MapChipData chip) => chip.type != MapChipData.TYPE_COMMAND && chip.category != MapChipData.CATEGORY_TOWN_HALL
        && !chip.Check(MapChipData.FLAG_OUT_TERRITORY_OK);

    /// <summary>Whether the view is nearer to another town than to the current one, for which the player builds.</summary>
    private bool IsNearAnother() => MapCursor.GetCell(world_) is var cell
        && Towns.SearchNearestTown(cell.x, cell.y, limitsOfDistance: false) != Towns.currentTown;

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        DrawBuildTabs(g, 5, 52);
        MapChipData[] chips = tabs_[Tab];
        if (chips.Length == 0)
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 50, 164, 24);
        else DrawScrollList(g, 13, 78);
        bool isMarked = ChosenChip != null && IsMarkedEntry(Entry);
        DrawAssistPopup(g, loopCounter_, isMarked ? ChosenChip!.name + "\n" + LT(ChosenChip.GetFlowingExplain())
            : LT(GameView.IsPlayedWithKeys ? "What shall it be?" : "なにを建築しますか"));
    }

    protected override void OnFinish() => ForgetSeenChips();

    public void DrawBuildTabs(Graphics g, int dx, int dy)
    {
        g.PushFont(10);
        for (int i = 0; i < tabs_.Length; i++)
        {
            int x = dx + (BUILD_TAB_WIDTH + 1) * i;
            string caption = LT(Define.BUILD_TAB_NAMES[i]);
            Lib.FillBox(g, x, dy, BUILD_TAB_WIDTH, BUILD_TAB_HEIGHT, buildTabColors_);
            g.SetColor(Lib.WHITE);
            if (i == Tab) g.DrawStringBold(caption, x + 28, dy + 12, Lib.BLACK, Centre);
            else
            {
                DrawStringShadow(g, caption, x + 28, dy + 12, Lib.BLACK, Centre);
                Lib.FillAlpha(g, Lib.BLACK, x, dy, BUILD_TAB_WIDTH, BUILD_TAB_HEIGHT);
            }
            if (tabs_[i].Any(AppData.IsNewlyOwned)) DrawNewMark(g, ZhCN() ? x - 7 : x, ZhCN() ? dy - 4 : dy - 5);
            GameView.AddTouch(
                g, GameView.ID_DLGSEL, x, dy, BUILD_TAB_WIDTH, BUILD_TAB_HEIGHT, GameView.VALUE_SELECT | i, TouchOption.Create().Margin(0, 0, 0, 0));
        }
        if (wantedChip_ is { facilityData.hasStock: true } wanted && wanted.tab != Tab)
            apdat_.resCom.DrawSeb(g, dx + (BUILD_TAB_WIDTH + 1) * wanted.tab + BUILD_TAB_WIDTH / 2, dy + 10, ResCom.TutorialHand, loopCounter_);
        g.PopFont();
    }

    private void DrawBuildBox(Graphics g, int index, int x, int y)
    {
        MapChipData chip = tabs_[Tab][index];
        FacilityData facility = chip.facilityData;
        int centre = x + BUILD_BUTTON_WIDTH / 2;
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.BuildBox, 0, layer: 0);
        g.ClipRect(x + 2, y + 2, 98, 62);
        if (chip.type == MapChipData.TYPE_COMMAND) apdat_.resCom.DrawSebEx(g, centre, y + 27, chip.seb, chip.frame, anchor: Centre);
        else
        {
            int height = GetHeight(chip), scale = chip.sizeWidth > 1 || chip.sizeHeight > 1 || height > BUILD_BUTTON_HEIGHT ? 50 : 100;
            // The model stands in the middle of the card's plot, or lower if its top would be cut off. A gate stands further right, as its other half is on
            // the left.
            bool isGate = chip.type == MapChipData.TYPE_BARRIER_ENTRANCE;
            int rise = isGate ? 0 : Math.Clamp(RoomAbove - height * scale / 100, 0, world_.map.stepZ / 2);
            DrawScaledChipModel(g, chip, isGate ? centre + world_.map.stepX / 2 : centre, y + 72 - world_.map.sizeH - rise, scale);
        }
        g.PopClip();
        if (AppData.IsNewlyOwned(chip))
        {
            DrawNewMark(g, ZhCN() ? x - 6 : x + 1, ZhCN() ? y + 3 : y + 2);
            chip.deleteNew_ = true;
        }
        if (!facility.infiniteStock)
            apdat_.resCom.DrawNum(g, "x" + facility.stock, x + 99, y + 3, facility.stock == 0 ? ResCom.DigitsMediumRed : ResCom.DigitsMedium,
                Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
        DrawChipName(g, chip.name, centre, y + 60, IsMarkedEntry(index));
        DrawChipCost(g, centre, y + 70, 1, chip, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
        if (!facility.hasStock) Lib.FillAlpha(g, Lib.BLACK, x, y, BUILD_BUTTON_WIDTH, BUILD_BUTTON_HEIGHT, 96);
        else if (chip == wantedChip_)
        {
            // For players with keys a frame already shows the chosen card, so the wanted one is marked by the hand alone.
            if (!GameView.IsPlayedWithKeys) DrawWantedFrame(g, x, y);
            apdat_.resCom.DrawSeb(g, centre + 12, y + 40, ResCom.TutorialHand, loopCounter_);
        }
    }

    private int GetHeight(MapChipData chip) => apdat_.GetResourceManager(chip.res)?.seb[chip.seb].GetBoundingRect(0)[3] ?? 0;

    private void DrawWantedFrame(Graphics g, int x, int y)
    {
        g.SetColor(loopCounter_ / 8 % 2 == 0 ? wantedFrame_ : Lib.WHITE);
        for (int i = 0; i < 2; i++) g.DrawRect(x + i, y + i, BUILD_BUTTON_WIDTH - 1 - 2 * i, BUILD_BUTTON_HEIGHT - 1 - 2 * i);
    }

    /// <summary>What stands in brackets goes to a second line.</summary>
    private void DrawChipName(Graphics g, string name, int x, int y, bool isMarked)
    {
        const int anchor = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
        if (Latin()) name = name.Replace(" (", "<br>(");
        g.SetColor(Lib.WHITE);
        g.PushFont(isMarked ? Latin() ? 11 : Ko() ? 9 : 10 : Latin() ? 10 : SmallFont);
        if (isMarked) g.DrawStringBold(name, x, y, Lib.BLACK, anchor);
        else DrawStringShadow(g, name, x, y, Lib.BLACK, anchor);
        g.PopFont();
    }

    private static void ForgetSeenChips()
    {
        foreach (MapChipData? chip in Data.mapChipData)
            if (chip is { deleteNew_: true }) chip.new_ = chip.deleteNew_ = false;
    }
}
