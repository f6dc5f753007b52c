/*
 * Serves two lists, told apart by ShowsKinds. Without a model, OnInit sorts the buildings by town
 * and kind into pages_, and choosing a line pushes a list made from that kind's model. With a
 * model, the lines are its single buildings, and choosing one goes to it. Rows gives the length of
 * whichever list is shown, so it must be handed to the scroll list again whenever page_ changes.
 */
namespace form;

/// <summary>
/// What stands in the towns: a page for each town and one for what belongs to none. A chosen kind opens the list of its buildings, and a
/// chosen building is shown on the map. select_ is the line.
/// </summary>
[Menu(SubForm.TYPE_BUILDING_LIST, Offset = 13, IsQuiet = true)]
public sealed class BuildingList(SubForm.BuildingListModel? model = null) : SubForm
{
    /// <summary>
    /// NoTown stands in for a town id, both as the key of buildings without a town and as the entry
    /// of the last page.
    /// </summary>
    private const int RowWidth = 212, RowHeight = 20, NoTown = -1;

    private static readonly int headText_ = Graphics.GetColorOfRGB(0, 176, 240), buildingRow_ = Graphics.GetColorOfRGB(230, 213, 118);

    /// <summary>
    /// Filled only when there is a model; pages_ and towns_ are filled only when there is none.
    /// </summary>
    private List<Entity> buildings_ = [];
    private readonly BuildingListModel? buildingListModel_ = model;
    private BuildingListModel[][] pages_ = [];

    /// <summary>The town of each page.</summary>
    private int[] towns_ = [];

    /// <summary>Whether all kinds are listed, on a page for each town; if not, the buildings of one kind.</summary>
    private bool ShowsKinds => buildingListModel_ == null;

    private int Rows => ShowsKinds ? pages_[page_].Length : buildings_.Count;

    protected override void OnInit()
    {
        if (buildingListModel_ != null) buildings_ = buildingListModel_.Entities;
        else
        {
            // Town ids 3 and 7 give [3, 7, -1]: three pages, the last for buildings without a
            // town.
            towns_ = [.. RealmTowns.Select(town => town.town.id), NoTown];
            // Buildings of a destroyed town are listed as having none. A lookup gives an empty
            // sequence for a missing key, so a town without buildings gets an empty page and no
            // exception.
            ILookup<int, Entity> buildings = FindBuildings().ToLookup(e => e.facility.belongTown is { isDestroyed: false } town ? town.town.id : NoTown);
            pages_ = Array.ConvertAll(towns_, id => Group(buildings[id]));
            // Opens at the current town, or at the last page if there is none. An id that isn't
            // listed gives -1 and so the first page.
            page_ = Math.Max(Array.IndexOf(towns_, CurrentTown?.town.id ?? NoTown), 0);
        }
        // Comes after page_ is set, because Rows reads the open page.
        ShowList(BuildingList_DrawScrollListElement, Rows, RowWidth, RowHeight, area: 170, lines: 9);
        // In the list of the buildings of one kind, a first tap only marks the line.
        if (!ShowsKinds) scrollList_.MarkFirst();
    }

    /// <summary>
    /// One line for each dataId, with the name and level of the first building found. The rarest
    /// come first: counts of 5, 1 and 3 are listed as 1, 3, 5, and equal counts keep the order in
    /// which they were found.
    /// </summary>
    private static BuildingListModel[] Group(IEnumerable<Entity> buildings) =>
    [
        .. buildings.GroupBy(e => e.mapChip.dataId)
            .Select(kind => new BuildingListModel([.. kind], kind.First().mapChip.data.name, kind.First().facility.level, kind.Count()))
            .OrderBy(kind => kind.NumberOfBuildingsInTown),
    ];

    private IEnumerable<Entity> FindBuildings() => world_.GetSystem<FacilitySystem>().GetFacilityList().Where(IsListed);

    private bool IsListed(Entity e)
    {
        // Tested first because the lines below read the map chip. Buildings still under
        // construction are left out.
        if (e is not { hasMapChip: true, hasFacility: true, hasConstruction: false }) return false;
        MapChipData chip = e.mapChip.data;
        // The && binds before the ||: a warehouse counts whatever its type, while anything else
        // must not be a signboard and must have one of the five types.
        bool isBuilding = chip.category == MapChipData.CATEGORY_WAREHOUSE || chip.category != MapChipData.CATEGORY_SIGNBOARD && chip.type is
            MapChipData.TYPE_FURNITURE or MapChipData.TYPE_BUILDING or MapChipData.TYPE_BARRIER or MapChipData.TYPE_PASTURE
                or MapChipData.TYPE_BARRIER_ENTRANCE;
        if (!isBuilding || !chip.Check(MapChipData.FLAG_PLACABLE)) return false;
        // A building on merged cells only counts on the first of them.
        if ((chip.Check(MapChipData.FLAG_AREA_MERGE) || chip.type == MapChipData.TYPE_BARRIER_ENTRANCE) && e.hasMapChipRect
            && (e.mapChipRect.xi != e.cell.xi || e.mapChipRect.yi != e.cell.yi)) return false;
        return world_.GetSystem<AreaSystem>().IsWon(chip);
    }

    protected override void OnUpdate()
    {
        int keys = UpdateList(ref select_);
        // Ends the update after a page turn, so that a select key in the same update can't choose
        // a line of the new page.
        if (ShowsKinds && TurnBuildingPage(keys)) return;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // As an unsigned number -1 becomes huge, so one comparison rejects negative lines,
            // lines past the end and an empty list.
            if ((uint)select_ >= (uint)Rows) return;
            if (ShowsKinds) Push(CreateBuildingList(pages_[page_][select_]));
            else GoTo(buildings_[select_], CreateStaffAssignForm);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private bool TurnBuildingPage(int keys)
    {
        // Right wins if both keys are down.
        int step = (keys & Canvas.KEY_RIGHT) != 0 ? 1 : (keys & Canvas.KEY_LEFT) != 0 ? -1 : 0;
        if (step == 0) return false;
        // Adding the length keeps the remainder from being negative: with three pages, left from
        // page 0 gives (0 - 1 + 3) % 3 = 2. The page for NoTown is there even without towns, so
        // the length is never 0 here.
        page_ = (page_ + step + pages_.Length) % pages_.Length;
        // The new page may be shorter, so the line and the scroll position start again at the top.
        select_ = 0;
        scrollList_!.SetCount(Rows);
        scrollList_.ResetScroll();
        return true;
    }

    protected override void OnDraw(Graphics g)
    {
        // towns_ is empty in the list of one kind, so it is only read when kinds are shown.
        string place = !ShowsKinds ? "" : ": " + (world_.GetSystem<TownSystem>().SearchTown(towns_[page_]) is { } town ? town.town.shownName : LT("未所属"));
        DrawWindow(g, LT("建築物一覧") + place, WINDOW_FLAG_CLOSE);
        if (ShowsKinds) DrawArrowLR(g, 14, 160, 18, Graphics.ANCHOR_TOP, KEY_BIT_LEFT, KEY_BIT_RIGHT);
        DrawNoteBox(g, 9, 40, 216, 174);
        g.DrawString2(LT("名前"), 14, 28, TopLeft, headText_);
        if (ShowsKinds) g.DrawString2(LT("設置数"), 141, 28, TopLeft, headText_);
        else g.DrawString2(LT("住所"), 153, 28, Graphics.ANCHOR_CENTER, headText_);
        if (Rows > 0) DrawScrollList(g, 11, 42);
        else g.DrawString2(LT("建築物がありません"), 117, 127, Centre, Lib.BLACK);
    }

    private void BuildingList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        Lib.FillBox2(g, x, y, RowWidth, RowHeight, buildingRow_, remarkFill_);
        g.PushFont(10);
        g.SetColor(Lib.BLACK);
        int level;
        if (ShowsKinds)
        {
            BuildingListModel model = pages_[page_][index];
            level = model.Level;
            g.DrawText(model.Name, x + 4, y + 5, 130, TopLeft);
            g.DrawString2(Graphics.NumberText(model.NumberOfBuildingsInTown), x + 164, y + 5, Graphics.ANCHOR_RIGHT);
        }
        else
        {
            Entity building = buildings_[index];
            // Each building's own level, whereas the line of a kind shows that of its first
            // building.
            level = building.facility.level;
            g.DrawText(buildingListModel_!.Name, x + 4, y + 5, 110, TopLeft);
            // The first coordinate ends at a fixed place and the second starts right after it, so
            // the commas line up whatever the number of digits.
            g.DrawString2(building.cell.xi + ",", x + 144, y + 5, Graphics.ANCHOR_RIGHT);
            g.DrawString2(building.cell.yi.ToString(), x + 145, y + 5);
        }
        g.DrawString2(LT("Lv.<0>", level), x + 207, y + 5, Graphics.ANCHOR_RIGHT);
        g.PopFont();
    }

    // Offered, but not used by this game.

    public const int BUILDING_LIST_MODE_ALL = 0, BUILDING_LIST_MODE_PART = 1;
}
