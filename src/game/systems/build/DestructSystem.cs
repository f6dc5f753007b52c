using Lib = ext.util.Lib;

namespace ecs;

/// <summary>The demolition tool. One chip at a time, or a line or an area of chips of one kind.</summary>
[NotSerialized]
public sealed partial class DestructSystem : BasePauseSystem, IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    /// <summary>Ornaments that cost fewer materials than this are demolished without a question.</summary>
    private const int DearOrnament = 12;
    private const string DemolishQuestion = "Demolish <0>?<br><co=d94646>What it cost is lost.</co>";

    private MapChipData? mapChipData_;
    private Vector2D<int> startLocation_ = new(), endLocation_ = new();
    private int frame_, popupFrame_;
    private int dir_;
    private Entity? oldUnderChip_;
    /// <summary>Whether the player has chosen a place yet. What lies below the tool at first needn't be what the player wants to demolish.</summary>
    private bool hasPointed_;

    public DestructSystem(World world) : base(world) => conditionsOfTownHallDestrucitonTable_ = [];

    private MapComponent map_ => world_.map;

    public bool isRangeMode { get; private set; }

    public void Init(World world) => oldUnderChip_ = null;

    public override void OnEnabled()
    {
        base.OnEnabled();
        dir_ = 0;
        isRangeMode = hasPointed_ = false;
        oldUnderChip_ = null;
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.GetSystem<InfoSystem>().offsetBottom_ = ChipPlaceSystem.ToolBarsOffset;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        mapChipData_ = null;
        oldUnderChip_ = null;
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.RemoveEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    /// <summary>Drops the line or area that the player has begun; the tool stays.</summary>
    /// <returns>False when none was begun.</returns>
    internal bool DropLine()
    {
        if (!isRangeMode) return false;
        isRangeMode = false;
        return true;
    }

    private void OnCameraTouch(Vector2D<int> pos)
    {
        if (mapChipData_ is { } data)
            MapCursor.GrabIfTouched(world_, pos, endLocation_.x, endLocation_.y, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight);
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack) => OnPlaceMapChips(chips);

    private void OnPlaceMapChips(List<Entity> chips)
    {
        if (!chips.Exists(e => e is { hasMapChip: true } && e.mapChip.data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND))) return;
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache) UpdateConditionsOfTownHallDestruction(town.town.townhall);
    }

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        popupFrame_ = (popupFrame_ + 1) % int.MaxValue;
        (endLocation_, Entity? before) = (MapCursor.GetCell(world_), oldUnderChip_);
        if (!LookUnderCursor()) return;
        hasPointed_ |= apdat_.frmGame.HasPointed || before != null && before != oldUnderChip_;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && !Press()) return;
        frame_ = (frame_ + 1) % int.MaxValue;
    }

    private Entity? GetChip(int x, int y) => MapSystem.GetMapChipBuild(map_, x, y) is { isDestroyed: false, hasMapChip: true } chip ? chip : null;

    /// <summary>
    /// Whether a touch means the building whose picture is seen there, and not the store or hedge on that cell: these are meant only where no roof
    /// hides them.
    /// </summary>
    internal bool MeansBuilding(Vector2D<int> point)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(point.x, point.y, map_.stepX, map_.stepZ);
        return !isRangeMode
            && (!CheckDestruct(world_, cell.x, cell.y, GetChip(cell.x, cell.y)?.mapChip.data) || MapSystem.IsRoofSeenAt(world_, point.x, point.y));
    }

    /// <summary>The wall that is touched above its own cell: it's torn down rather than what stands behind it.</summary>
    internal Entity? FindWall(Vector2D<int> point) =>
        !isRangeMode && MapSystem.FindWallSeenAt(world_, point.x, point.y) is { hasCell: true } wall
        && CheckDestruct(world_, wall.cell.xi, wall.cell.yi, wall.mapChip.data) ? wall : null;

    /// <summary>
    /// Whether a touch on the furniture means it, and not the wall behind. Also true for furniture that can't be removed from its house: the tool tells why.
    /// </summary>
    internal static bool IsFurnitureToGo(Entity e) => e.mapChip.data is { type: MapChipData.TYPE_FURNITURE } data
        && (IsFixture(e) || CheckDestruct(e.world, e.cell.xi, e.cell.yi, data));

    /// <returns>False when there's nothing under the cursor.</returns>
    private bool LookUnderCursor()
    {
        dir_ = 0;
        Vector2D<int> looked = isRangeMode ? startLocation_ : endLocation_;
        if (GetChip(looked.x, looked.y) is not { } chip) return false;
        chip = FindSite(chip) ?? chip;
        if (!isRangeMode && chip.hasMapChipRect)
        {
            endLocation_ = new Vector2D<int>(chip.mapChipRect.xi, chip.mapChipRect.yi);
            chip = GetChip(endLocation_.x, endLocation_.y) ?? chip;
        }
        MapChipData data = mapChipData_ = GetMeant(chip);
        if (chip != oldUnderChip_ && data.category == MapChipData.CATEGORY_TOWN_HALL) UpdateConditionsOfTownHallDestruction(chip);
        oldUnderChip_ = chip;
        if (chip.hasDirection) dir_ = chip.direction.dir;
        if (isRangeMode)
        {
            (int u, int v) = Direction.IsRightOrLeft(dir_) ? (data.unitHeight, data.unitWidth) : (data.unitWidth, data.unitHeight);
            endLocation_.x += (endLocation_.x - startLocation_.x + 1) % u;
            endLocation_.y += (endLocation_.y - startLocation_.y + 1) % v;
        }
        return true;
    }

    internal bool Press()
    {
        (int x, int y) = (endLocation_.x, endLocation_.y);
        MapChipData data = mapChipData_!;
        Entity? chip = GetChip(x, y);
        if (BeginsRange())
        {
            startLocation_ = new Vector2D<int>(endLocation_);
            isRangeMode = true;
            return false;
        }
        if (isRangeMode ? !CanDestruct() : !CheckDestruct(world_, x, y, toast: true)) return true;
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) AskToDestructTownHall(x, y, chip);
        else if (data.category == MapChipData.CATEGORY_ENEMY_GENERATOR && (chip == null || FindSite(chip) == null)) AskToDestructGenerator(x, y, data);
        else if (CountStanding() is var count && IsWorthAsking(data, count))
            Ask(Language.LT(DemolishQuestion, count > 1 ? $"{data.name} x {count}" : data.name) + TellWhoLeaves(chip)
                + TellWhatVanishes(GetRange().Where(cell => CheckDestruct(world_, cell.x, cell.y, toast: false)).Select(cell => GetChip(cell.x, cell.y))),
                SubForm.ButtonHaiIIe, result =>
                {
                    if (result == SubForm.Yes) DestructCovered();
                    isRangeMode = false;
                });
        else
        {
            DestructCovered();
            isRangeMode = false;
        }
        return true;

        void DestructCovered()
        {
            if (isRangeMode) (x, y) = (startLocation_.x, startLocation_.y);
            DestructChip(x, y, addStock: true);
        }
    }

    /// <summary>
    /// A lodger without a bed moves out. A tame Dozer whose home comes down moves to the farm; without room there it's gone for good. What lies on a shelf is
    /// lost with it.
    /// </summary>
    private string TellWhoLeaves(Entity? home)
    {
        if (home?.facility != null && MapChipData.IsShelfForStore(home.mapChip.data.category)) return CollectionSystem.TellLoss(home);
        if (home?.facility?.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true)
            return world_.GetSystem<CoupleSystem>().TellParting(home.facility.EnumerateAssignedStaffs());
        MonsterSystem farm = world_.GetSystem<MonsterSystem>();
        return home?.facility?.GetFirstStaff() is { isDestroyed: false, hasMonster: true } dozer && !(farm.isMonsterFarmAvailable && !farm.isMonsterFarmFull)
            ? "<br>" + Language.LT("<co=d94646><0> leaves for good.</co>", dozer.monster.data.name) : "";
    }

    /// <summary>What was stored lies about when its store comes down. If the town's other stores have no room for all of it, the rest vanishes.</summary>
    internal string TellWhatVanishes(params IEnumerable<Entity?> buildings)
    {
        Entity[] stores = [.. buildings.OfType<Entity>().Where(WarehouseSystem.IsWarehouse)];
        if (stores.FirstOrDefault() is not { facility.belongTown: { } town } first || WarehouseSystem.GetWarehouseData(first)?.materialType is not { } kind)
            return "";
        // Materials also find room in the hall.
        int room = kind <= Param.Stamina ? apdat_.GetMaxPoint(kind, town) - apdat_.GetPoint(kind, town)
            : world_.GetSystem<WarehouseSystem>().GetRoom(town, kind);
        return stores.Sum(store => Param.GetMaxValue(store, kind)) > room ? "<br>" + Language.LT("<co=d94646>What finds no room is soon gone.</co>") : "";
    }

    /// <summary>Whether a line or an area begins with this chip: what was laid like that is demolished like that, too.</summary>
    private bool BeginsRange() => !isRangeMode && GetChip(endLocation_.x, endLocation_.y) is { } chip
        && GetMeant(chip).Check(MapChipData.FLAG_STRAIGHT_SELECT | MapChipData.FLAG_RANGE_SELECT)
        && CheckDestruct(world_, endLocation_.x, endLocation_.y, toast: false);

    /// <summary>How many of the pieces to be demolished somebody has already worked on.</summary>
    private int CountStanding() => !isRangeMode ? IsOnlyPlanned(GetChip(endLocation_.x, endLocation_.y)) ? 0 : 1
        : GetRange().Count(cell => CheckDestruct(world_, cell.x, cell.y, toast: false) && !IsOnlyPlanned(GetChip(cell.x, cell.y)));

    /// <summary>Who redecorates isn't asked about each flower bed, lamp, hedge or path.</summary>
    private static bool IsWorthAsking(MapChipData data, int count) =>
        count * data.facilityData.GetCosts().Sum(part => part.Value) >= (IsOrnament(data) ? DearOrnament : 1);

    private static bool IsOrnament(MapChipData data) => ChipPlaceSystem.IsDecoration(data) || data.category == MapChipData.CATEGORY_CARPET;

    /// <summary>In an area, one cell that can be demolished is enough: the others can be bare ground.</summary>
    private bool CanDestruct() => isRangeMode ? GetRange().Exists(cell => CheckDestruct(world_, cell.x, cell.y, toast: false))
        : CheckDestruct(world_, endLocation_.x, endLocation_.y, toast: false);

    private static void Ask(string text, string buttons, Action<int> answer) =>
        apdat_.Push(SubForm.MakeDialog(text, buttons, method: result => answer(result)));

    private void AskToDestructTownHall(int x, int y, Entity? townHall)
    {
        if (townHall == null || world_.GetSystem<TownSystem>().SearchTown(townHall) is not { isDestroyed: false } town) return;
        Ask(Language.LT("<0>と全施設を<br>撤去します", town.town.shownName), "いいえ\tはい", result =>
        {
            if (result != SubForm.Yes) return;
            Ask("建て直す際、街ランクは<br>保持されません", "いいえ\tはい", sure =>
            {
                if (sure == SubForm.Yes) DestructChip(x, y, addStock: true);
            });
        });
    }

    private void AskToDestructGenerator(int x, int y, MapChipData data) => Ask(Language.LT("<0>を撤去しますか?<br>※撤去すると失います", data.name),
        Language.LT("撤去\t<po=lm><si=9><bo=fefefe>手元に戻す</bo></si>&<po=rm><pic=money><0>",
            Lib.NumOnButton(Define.ENEMY_GENERATOR_DIA_COST_OF_DESTRUCT_WITH_STOCK)), result =>
        {
            if (result == 0)
                Ask(Language.LT(DemolishQuestion, data.name), SubForm.ButtonHaiIIe, sure =>
                {
                    if (sure == SubForm.Yes) DestructChip(x, y, addStock: false);
                });
            else if (result == SubForm.Yes && apdat_.PayCoin(Define.ENEMY_GENERATOR_DIA_COST_OF_DESTRUCT_WITH_STOCK)) DestructChip(x, y, addStock: true);
        });

    /// <summary>Demolishes what the tool covers.</summary>
    public bool DestructChip(int xi, int yi, bool addStock)
    {
        List<Vector2D<int>> standing = TakeSitesBack(GetRange().FindAll(cell => CheckDestruct(world_, cell.x, cell.y, toast: false)));
        // The first cell decides what goes back into stock, so something must still stand there.
        if (standing.Count > 0 && !standing.Exists(cell => (cell.x, cell.y) == (xi, yi))) (xi, yi) = (standing[0].x, standing[0].y);
        return standing.Count == 0 || DestructChip(xi, yi, standing, smoke: true, playSe: true, isRangeMode, addStock, building: true, byAttack: false);
    }

    public bool CheckDestruct(World world, int xi, int yi, bool toast) => CheckDestruct(world, xi, yi, mapChipData_, isRangeMode, toast);

    public List<Vector2D<int>> GetRange()
    {
        MapChipData data = mapChipData_!;
        return CellUtil.GetRange(
            isRangeMode ? ChipPlaceSystem.GetDraggedRect(data, startLocation_, endLocation_) : ChipPlaceSystem.GetRect(data, endLocation_), dir_);
    }
}
