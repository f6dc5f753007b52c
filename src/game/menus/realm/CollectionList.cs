/*
 * Shows collected animals, fish, art and insects on four tabs, and in exhibition mode lets the
 * player pick one for a shelf. OnInit builds the rows of all four tabs once; the list, the drawing
 * and the key handling then read them by Tab and Entry. In exhibition mode the category of the
 * house decides which tab can be chosen from, and the boxes of the others are dimmed. A choice
 * goes through AskToExhibit to CollectionSystem. Drawing has a side effect: it marks new rows as
 * seen, and OnFinish hands both data tables to AppData.DeleteNew.
 */
namespace form;

/// <summary>What the realm has collected, to look at or to put on show in a house.</summary>
[Menu(SubForm.TYPE_COLLECTION_LIST, SoftLeft = AppData.SOFT_SETTING, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class CollectionList(int purpose, Entity? shelf, Entity? land) : TabMenu
{
    private const int COLLECTION_LIST_TAB_WIDTH = 55, COLLECTION_LIST_TAB_HEIGHT = 18, COLLECTION_LIST_BOX_WIDTH = 54, COLLECTION_LIST_BOX_HEIGHT = 49;

    /// <summary>
    /// The index is the tab number, so the order must match COLLECTION_TAB_CATEGORY_TABLE and
    /// spotCategories_.
    /// </summary>
    private static readonly string[] COLLECTION_LIST_TAB_NAMES = ["動物", "魚", "美術品", "虫"];
    /// <summary>
    /// -1 stands for the animals, which come from Data.monsterData; the others name a category in
    /// Data.collectionData.
    /// </summary>
    private static readonly int[] COLLECTION_TAB_CATEGORY_TABLE = [-1, CollectionData.CATEGORY_FISH, CollectionData.CATEGORY_ART,
        CollectionData.CATEGORY_INSECT];

    /// <summary>Where the things of each tab are found. Art is made at home.</summary>
    private static readonly int?[] spotCategories_ = [MapChipData.CATEGORY_FEED, MapChipData.CATEGORY_FISHING_SPOT, null, MapChipData.CATEGORY_INSECT_SPOT];

    /// <summary>
    /// Where the chosen row goes. AskToExhibit uses it without a null check, so a menu opened for
    /// exhibiting needs a shelf.
    /// </summary>
    private readonly Entity? shelf_ = shelf;
    /// <summary>
    /// The house whose category decides the fitting tab and whose town GetMissingSpot looks in.
    /// Without it, exhibition mode closes at once.
    /// </summary>
    private readonly Entity? land_ = land;

    /// <summary>The rows of each tab.</summary>
    private BaseData[][] collections_ = [];

    /// <summary>When the player chooses an exhibit: the tab with what the house can show, such as the fish for an aquarium.</summary>
    private int fittingTab_;
    /// <summary>One of COLLECTION_LIST_MODE_….</summary>
    private readonly int purpose_ = purpose;

    private bool IsExhibiting => purpose_ == COLLECTION_LIST_MODE_EXHIBITION_SELECT;

    protected override void OnInit()
    {
        if (IsExhibiting)
        {
            fittingTab_ = land_?.land.houseData.category switch
            {
                HouseData.CATEGORY_ZOO => COLLECTION_LIST_TAB_ANIMAL,
                HouseData.CATEGORY_AQUARIUM => COLLECTION_LIST_TAB_FISH,
                HouseData.CATEGORY_MUSEUM => COLLECTION_LIST_TAB_ART,
                HouseData.CATEGORY_INSECTARIUM => COLLECTION_LIST_TAB_INSECT,
                _ => -1,
            };
            // A house of another category, or no land at all, has no tab to choose from, so the
            // menu closes before the rows and the list are built.
            if (fittingTab_ == -1)
            {
                Pop();
                return;
            }
            Tab = fittingTab_;
        }
        collections_ = [.. COLLECTION_TAB_CATEGORY_TABLE.Select(GetCollection)];
        // Tab must be set before this point, because the list starts with the count of the current
        // tab; ShowTab replaces that count when the tab changes.
        int count = collections_[Tab].Length;
        // Three rows of 49 make 147, which fits the height limit of 149.
        scrollList_ = new ScrollList(4, 3, count, count, COLLECTION_LIST_BOX_HEIGHT, 1, GameView.VALUE_SELECT2, 1, drawsScrollBar: true)
            .SetElementSize(COLLECTION_LIST_BOX_WIDTH, COLLECTION_LIST_BOX_HEIGHT)
            .SetTouchOptionFlag(IsExhibiting ? TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER : TouchOption.FLAG_THROUGH)
            .SetListAreaHeightMax(149).SetScrollBarOffset(1);
        ScrollListElementRender = DrawCollectionListBoxRender;
    }

    private BaseData[] GetCollection(int category)
    {
        // Null rows in the tables drop out here: row?. gives null for them, which equals neither
        // true nor a category.
        IEnumerable<BaseData> rows = category == -1 ? Data.monsterData.Where(row => row?.Check(MonsterData.FLAG_FOR_ZOO) == true)
            : Data.collectionData.Where(row => row?.category == category);
        // For exhibiting, rows in stock come first, and among equals the found ones precede the
        // unknown. The sort is stable, so ties keep the order of the table.
        return [.. IsExhibiting ? rows.OrderByDescending(row => ((IStock)row).stock > 0).ThenByDescending(row => row.isFound) : rows];
    }

    protected override int TabEffect => TouchEffect.ID_COLLECTION_LIST_TAB;

    protected override void ShowTab() => scrollList_!.SetCount(collections_[Tab].Length);

    protected override void OnFinish()
    {
        AppData.DeleteNew(Data.monsterData);
        AppData.DeleteNew(Data.collectionData);
    }

    protected override void OnUpdate()
    {
        UpdateList(ref Entry);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // ElementAtOrDefault gives null when the tab is empty or Entry lies past its end, and
            // the pattern then fails, as it does for a stock of 0. fittingTab_ stays 0 outside
            // exhibition mode, so IsExhibiting has to be tested as well.
            if (IsExhibiting && Tab == fittingTab_ && collections_[Tab].ElementAtOrDefault(Entry) is IStock { stock: > 0 } row) AskToExhibit((BaseData)row);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_SETTING)) AskForRefill();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskToExhibit(BaseData row)
    {
        // An empty text from TellLoss means there is nothing to warn about, and the exhibit is set
        // at once. Otherwise the text is added to the question, and an answer other than Yes
        // leaves the shelf as it is and this menu open.
        if (CollectionSystem.TellLoss(shelf_!) is not "" and var loss)
            apdat_.Push(MakeDialog(LT("Show this instead?") + loss, ButtonHaiIIe, method: result =>
            {
                if (result == Yes) Exhibit();
            }));
        else Exhibit();

        void Exhibit()
        {
            world_.GetSystem<CollectionSystem>().Exhibit(shelf_!, row);
            Pop();
        }
    }

    private void AskForRefill()
    {
        string question = Jp() ? "自動補充に設定しますか<br>※価値の高いものから補充されます" : Ko() ? "자동으로 보충되도록 설정할까요?<br>※가치가 높은 것부터 보충됩니다."
            : ZhCN() ? "要设置自动补充吗<br>※会从比较高价的物品开始补充" : Zh() ? "要設置自動補充嗎<br>※會從比較高價的物品開始補充"
            : "Set up automatic replenishment ？<br>※Replenish in order with the highest value.";
        apdat_.Push(MakeDialog(question, LT("いいえ\tはい"), method: result =>
        {
            // The ref points into the array itself, so the assignment changes the setting before
            // SaveSettings is called. The value is inverted: a result of 1 writes 0, which the
            // event reports as true, and a result of 0 writes 1, reported as false. Another result
            // leaves the setting alone, though it is still saved and sent.
            ref int setting = ref apdat_.sysSave.ints![AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE];
            if (result is 0 or 1) setting = 1 - result;
            apdat_.SaveSettings();
            world_.Send(EventType.ChangedExhibitAutoReplaceSetting, new ChangedExhibitAutoReplaceSettingEventArgs(setting == 0));
        }));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("収集リスト"));
        for (int tab = 0; tab < COLLECTION_LIST_TAB_END; tab++)
        {
            // Tabs are 55 wide and set 56 apart, at 7, 63, 119 and 175, which leaves a gap of 1.
            int x = 7 + 56 * tab;
            DrawCollectionListTab(g, x, 28, COLLECTION_LIST_TAB_WIDTH, COLLECTION_LIST_TAB_HEIGHT, tab == Tab);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT(COLLECTION_LIST_TAB_NAMES[tab]), x + 27, 38, Lib.BLACK, Centre);
            if (collections_[tab].Any(row => row.new_)) apdat_.resCom.DrawSebEx(g, x, 23, ResCom.NewBadge, loopCounter_);
            GameView.AddTouch(g, GameView.ID_DLGSEL, x, 28, COLLECTION_LIST_TAB_WIDTH, COLLECTION_LIST_TAB_HEIGHT, GameView.VALUE_SELECT | tab,
                TouchOption.Create().Margin(0, 0, 10, 0).Keys(Canvas.KEY_USER1));
        }
        DrawHallBox(g, 7, 47, 223, 153);
        DrawScrollList(g, 9, 49);
        // With nothing in stock to choose, the caption tells how to get the things instead: first
        // the missing building, and if none is missing, the text of the tab.
        bool canChoose = IsExhibiting && Tab == fittingTab_ && collections_[Tab].Any(row => ((IStock)row).stock > 0);
        string caption = !canChoose ? GetMissingSpot() ?? Define.COLLECTION_LIST_EXPLAIN_TEXTS[Tab]
            : GameView.IsPlayedWithKeys ? "What shall it be?" : "Touch one twice to put it on show";
        g.DrawString2(LT(caption), winW_ / 2, 201, Graphics.ANCHOR_CENTER, Lib.BLACK);
    }

    /// <summary>Which study or rank brings the building where the things of this tab are found. Null when it stands already or can be built.</summary>
    private string? GetMissingSpot()
    {
        // A tab without a spot category, such as art, ends here.
        if (spotCategories_[Tab] is not { } category || MapChipData.FirstDataCategoryOf(category) is not { } spot) return null;
        // Those who live in the house catch the fish and insects that it shows, so the place to catch them must be in their own town.
        Entity? town = land_ != null && category != MapChipData.CATEGORY_FEED ? world_.GetSystem<LandSystem>().FindTown(land_) : null;
        // With town null, a building in any town counts. That is so for the animals, when no house
        // was given, and when FindTown finds no town.
        return world_.GetSystem<FacilitySystem>().GetFacilityList().Any(e => e.mapChip.data == spot && (town == null || e.facility.belongTown == town))
            ? null : InfoSystem.DescribeSource(world_, spot);
    }

    private void DrawCollectionListBoxRender(Graphics g, int index, int x, int y)
    {
        BaseData row = collections_[Tab][index];
        int stock = ((IStock)row).stock;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ItemCell);
        // The same test guards the push here and the pop below, so isFound must not change in
        // between or the render modes get out of balance.
        if (!row.isFound) g.PushRenderMode(Graphics.OP_REPL, 0, 0);
        if (row is CollectionData collection) DrawCollectionIcon(g, x + 27, y + 24, collection, Centre);
        else DrawMonsterEx(g, (MonsterData)row, x + 32, y + 34, 0, Direction.DOWN, 0, XL_SizeScale: 50);
        if (!row.isFound) g.PopRenderMode();
        // Dimmed by about half (128 of 255) where the row can't be chosen: wrong tab, not found
        // yet, or none left.
        if (IsExhibiting && (Tab != fittingTab_ || !row.isFound || stock < 1)) Lib.FillAlpha(g, Lib.BLACK, x + 1, y + 1, 52, 47, 128);
        if (row.new_)
        {
            // Set while drawing, so a new row that was never scrolled into view isn't marked.
            row.deleteNew_ = true;
            apdat_.resCom.DrawSeb(g, x + 1, y + 1, ResCom.NewBadge);
        }
        if (row.isFound) apdat_.resCom.DrawNum(g, "x" + stock, x + 52, y + 48, ResCom.DigitsMedium, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
    }
}
