using game.ui;

namespace ecs;

/// <summary>
/// The build tool: the player aims a chip, turns it, drags it over a line or an area if it allows that, and pays. The world stands still while it's on.
/// </summary>
[NotSerialized]
public sealed partial class ChipPlaceSystem(World world) : BasePauseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    private const int EventOutOfStock = 19, EventWarehouseLimit = 26;
    internal const int ToolBarsOffset = 40;

    private MapChipData? mapChipData_;
    /// <summary>Where a drag began, or where a town hall waits for the second press.</summary>
    private Vector2D<int> startLocation_ = new();
    /// <summary>The upper left cell of the chip that the tool holds; during a drag, where the drag has got to.</summary>
    private Vector2D<int> endLocation_ = new();
    private int frame_, popupFrame_, loopCounter_;
    /// <summary>When the last chip was placed.</summary>
    private int placedFrame_ = -PraiseFrames;
    private int dir_;
    private bool isRangeMode_;
    /// <summary>The cell by which the player holds a begun line to move all of it. Null when they don't.</summary>
    private Vector2D<int>? held_;
    private int currentWarehousesNum_;

    private MapComponent map_ => world_.map;

    public bool isConfirmMode { get; set; }

    /// <summary>The plot whose entrance the tool places; null when it isn't bound to any plot.</summary>
    public Entity? specifiedLand { get; set; }

    public void SetMapChipData(MapChipData? mapChipData)
    {
        mapChipData_ = mapChipData;
        if (mapChipData?.category == MapChipData.CATEGORY_SIGNBOARD) UpdateWaypointFacilityStatesCache();
    }

    public MapChipData? GetMapChipData() => mapChipData_;

    /// <summary>Which way the chip that the tool holds is turned.</summary>
    internal int HeldDir => dir_;

    public override void OnEnabled()
    {
        base.OnEnabled();
        dir_ = Direction.UP;
        isRangeMode_ = false;
        held_ = null;
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.GetSystem<InfoSystem>().offsetBottom_ = ToolBarsOffset;
        popupFrame_ = 0;
        passed_ = null;
        placedFrame_ = -PraiseFrames;
        GoToWhoWaits();
        // Who chooses a place for the door in a plot's fence sees the whole house already, so the view stays.
        OfferPlace(keepsView: FollowsFence);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        mapChipData_ = null;
        specifiedLand = null;
        isRangeMode_ = isConfirmMode = false;
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    private void OnCameraTouch(Vector2D<int> pos)
    {
        if (mapChipData_ is not { } data) return;
        var cell = new Vector2D<int>(Coordinate.IsometricToCellLocation(pos.x, pos.y, map_.stepX, map_.stepZ));
        held_ = isRangeMode_ && (cell.x, cell.y) != (endLocation_.x, endLocation_.y) && GetRange().Exists(c => (c.x, c.y) == (cell.x, cell.y))
            ? cell : null;
        if (held_ != null) MapCursor.GrabIfTouched(world_, pos, cell.x, cell.y, 1, 1, canPutDown: false);
        else
            MapCursor.GrabIfTouched(world_, pos, endLocation_.x, endLocation_.y, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight,
                isRangeMode_ || CheckPlace(GetFreeRange()));
    }

    /// <summary>A line that is held in the middle moves as a whole.</summary>
    private bool MoveLine()
    {
        if (held_ is not { } held) return false;
        Vector2D<int> cursor = MapCursor.GetCell(world_);
        (int dx, int dy) = (cursor.x - held.x, cursor.y - held.y);
        if (view_.IsTouch())
        {
            // Until the finger moves, the cursor is still at the end of the row of chips, so the row mustn't follow the cursor yet.
            if (!apdat_.frmGame.IsDraggingPlan) return true;
            startLocation_ = new Vector2D<int>(startLocation_.x + dx, startLocation_.y + dy);
            endLocation_ = new Vector2D<int>(endLocation_.x + dx, endLocation_.y + dy);
            held_ = cursor;
            return true;
        }
        if (apdat_.frmGame.IsDraggingPlan) MapCursor.Show(world_, endLocation_, null);
        held_ = null;
        return false;
    }

    /// <summary>Drops the row of chips that the player has begun; the tool stays.</summary>
    /// <returns>False when none was begun.</returns>
    internal bool DropLine()
    {
        if (!isRangeMode_) return false;
        isRangeMode_ = false;
        held_ = null;
        return true;
    }

    /// <summary>
    /// Players who touch the button with the tick only once may believe that their row of chips is built. When they close the tool, this tells them that it
    /// isn't.
    /// </summary>
    internal void TellDroppedLine()
    {
        if (mapChipData_ is { } data && DropLine()) InfoSystem.AddPopup(world_, Language.LT("<0>: nothing was built.<br>It takes a second tick.", data.name));
    }

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_ && mapChipData_ != null;

    private static int Next(int counter) => (counter + 1) % int.MaxValue;

    public void Update(int frameCount)
    {
        loopCounter_ = Next(loopCounter_);
        popupFrame_ = Next(popupFrame_);
        Aim(mapChipData_!);
        if (popupFrame_ - placedFrame_ == 1) offered_ = (endLocation_.x, endLocation_.y);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (!Press(mapChipData_!)) return;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) dir_ = Turn(mapChipData_!, dir_);
        frame_ = Next(frame_);
    }

    /// <summary>A town hall shows only two different sides, so it turns between those: each turn can be seen.</summary>
    internal static int Turn(MapChipData data, int dir) => data.rotation switch
    {
        MapChipData.ROTATION_4_WAY when data.category == MapChipData.CATEGORY_TOWN_HALL =>
            dir is Direction.UP or Direction.RIGHT ? Direction.DOWN : Direction.RIGHT,
        MapChipData.ROTATION_4_WAY => (dir + 1) % Direction.END,
        MapChipData.ROTATION_2_WAY => dir == Direction.RIGHT ? Direction.DOWN : Direction.RIGHT,
        _ => dir,
    };

    private void Aim(MapChipData data)
    {
        if (MoveLine()) return;
        Vector2D<int> cursor = MapCursor.GetCell(world_);
        if (!isRangeMode_)
            world_.GetSystem<TownSystem>().SelectCurrentTown(Coordinate.CellLocationToIsometric(cursor.x, cursor.y, map_.stepX, map_.stepZ));
        endLocation_ = new Vector2D<int>(cursor.x, cursor.y);
        if (BaseWallSystem.IsEntrance(data)) UpdateEntranceDir();
        endLocation_ = Snap(world_, data, cursor, dir_, isRangeMode_ ? startLocation_ : null);
    }

    /// <summary>Where a chip's upper left cell comes to lie, given the cell under the cursor.</summary>
    /// <param name="dragStart">The cell where a drag began, null without one: chips that cover several cells are laid edge to edge from there.</param>
    internal static Vector2D<int> Snap(World world, MapChipData data, Vector2D<int> cursor, int dir, Vector2D<int>? dragStart)
    {
        (int uw, int uh) = Direction.IsRightOrLeft(dir) ? (data.unitHeight, data.unitWidth) : (data.unitWidth, data.unitHeight);
        (int x, int y) = (cursor.x, cursor.y);
        bool landOnly = data.Check(MapChipData.FLAG_LAND_ONLY);
        if (landOnly) (x, y) = (x + x % uw, y + y % uh);
        else if (dragStart != null) (x, y) = (x + (x - dragStart.x + 1) % uw, y + (y - dragStart.y + 1) % uh);
        (x, y) = (x - uw / 2, y - uh / 2);
        if (landOnly && (uw > 1 || uh > 1) && LandSystem.GetLandHits(world, cursor.x, cursor.y) is { isDestroyed: false } land)
        {
            if (uw >= 2) x += land.land.xi % 2;
            if (uh >= 2) y += land.land.yi % 2;
        }
        return new Vector2D<int>(x, y);
    }

    /// <summary>Whether a chip is laid in rows or areas.</summary>
    internal static bool IsDragChip(MapChipData data) => data.type != MapChipData.TYPE_ENTRANCE
        && data.Check(MapChipData.FLAG_STRAIGHT_SELECT | MapChipData.FLAG_RANGE_SELECT);

    /// <returns>False when the press ends the update.</returns>
    private bool Press(MapChipData data)
    {
        if (NeedsFreeBuilders(data) && IsConstructionLimitReached(world_)) return false;
        if (IsDragChip(data)) return isRangeMode_ ? EndDrag(data) : StartDrag(data);
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) return isConfirmMode ? Confirm(data) : AskToConfirm(data);
        // Who presses twice in a hurry wants one building, not a second one beside it.
        if (popupFrame_ - placedFrame_ < Hurry && (endLocation_.x, endLocation_.y) == offered_) return false;
        if (!CheckOneInStock(data)) return false;
        if (!CheckPlace(GetRange())) return false;
        PayCost(1, data, () =>
        {
            bool placed = data.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY)
                ? EvolveChip(world_, endLocation_.x, endLocation_.y, data)
                : PlaceChip(endLocation_.x, endLocation_.y);
            if (!placed) return;
            SubFacilityStock(1, data);
            EndPlacing(data, endLocation_);
        });
        return true;
    }

    /// <summary>
    /// Whether the chip may only be placed while the builders can take on one more site. That also holds for a chip that is built at once, but not for the end
    /// of a row that was begun, nor for a hedge or wall beside a site of its own kind.
    /// </summary>
    private bool NeedsFreeBuilders(MapChipData data) =>
        !isRangeMode_ && !world_.GetSystem<ConstructionSystem>().IsBesideSiteOf(data, endLocation_.x, endLocation_.y);

    internal static bool HasRoomForSite(World world) => world.GetSystem<ConstructionSystem>().GetConstructionCount() < GetCurrentConstructMax();

    /// <summary>Tells the player when no more sites may be opened.</summary>
    internal static bool IsConstructionLimitReached(World world)
    {
        if (HasRoomForSite(world)) return false;
        Toast.Clear();
        var button = view_.GetComponent(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_SELECT);
        string text = Language.LT("工事数が最大です");
        if (button == null) Toast.Add(text);
        else Toast.Add(text, Toast.COLOR_AQUA, button.x + button.width / 2, button.y + button.height / 2);
        return true;
    }

    /// <summary>Whether such a chip is left in stock. If not, it tells the player.</summary>
    internal static bool CheckOneInStock(MapChipData data)
    {
        if (data.facilityData.CheckStock(1)) return true;
        if (InfoSystem.DescribeNext(Worlds.Instance.Main, data) is { } next) apdat_.Show(SubForm.MakeTalkForm(2, next, data.name, CharaData.TYPE_SPECIAL));
        else apdat_.ExecEvent(EventOutOfStock, null, data.name);
        return false;
    }

    private bool StartDrag(MapChipData data)
    {
        if (!CheckPlace(endLocation_)) return true;
        if (!CheckOneInStock(data)) return false;
        startLocation_ = new Vector2D<int>(endLocation_);
        if (data.category == MapChipData.CATEGORY_WAREHOUSE && world_.GetSystem<TownSystem>().SearchTown(startLocation_.x, startLocation_.y) is { } town)
        {
            int material = GetWarehouse(data).materialType;
            currentWarehousesNum_ = CountWarehouses(town, material);
            if (currentWarehousesNum_ >= GetWarehouseLimit(town, material))
            {
                apdat_.ExecEvent(EventWarehouseLimit);
                return false;
            }
        }
        isRangeMode_ = true;
        return true;
    }

    private bool EndDrag(MapChipData data)
    {
        List<Vector2D<int>> cells = GetFreeRange();
        int n = cells.Count, unit = data.unitWidth * data.unitHeight;
        if (n < unit * data.sizeWidth * data.sizeHeight || n % unit != 0) return false;
        if (data.category == MapChipData.CATEGORY_WAREHOUSE && world_.GetSystem<TownSystem>().SearchTown(startLocation_.x, startLocation_.y) is { } town
            && GetWarehouseLimit(town, GetWarehouse(data).materialType) < currentWarehousesNum_ + n)
        {
            apdat_.ExecEvent(EventWarehouseLimit);
            return false;
        }
        if (!CheckStock(n, data))
        {
            apdat_.ExecEvent(EventOutOfStock, null, data.name);
            return false;
        }
        PayCost(n, data, () =>
        {
            bool placed = false;
            foreach (Vector2D<int> cell in cells)
                placed |= PlaceChip(world_, cell.x, cell.y, dir_, data, [cell], constructStart: true, constructEnd: false, animation: true);
            SubFacilityStock(n, data);
            isRangeMode_ = false;
            if (placed) EndPlacing(data, cells[^1]);
        });
        return true;
    }

    private static WarehouseData GetWarehouse(MapChipData data) => Data.warehouseData[data.facilityData.dataId];

    private static int GetWarehouseLimit(Entity town, int materialType) => Data.rankData[town.parameter.GetValue(Param.Rank)].maxWarehouseNums[materialType];

    /// <summary>Whether a town's rank allows one more store for a material.</summary>
    internal static bool MayHaveStore(Entity? town, int materialType) =>
        town == null || town.world.GetSystem<ChipPlaceSystem>().CountWarehouses(town, materialType) < GetWarehouseLimit(town, materialType);

    private int CountWarehouses(Entity town, int materialType)
    {
        int standing = world_.GetSystem<BlockSystem>().SearchBlocksByCategory(town.town.id, MapChipData.CATEGORY_WAREHOUSE).Sum(block =>
            block.block.entities.Count(e => e is { isDestroyed: false, hasConstruction: false } && GetWarehouse(e.mapChip.data).materialType == materialType));
        int building = 0;
        foreach (Entity site in world_.GetSubSet(Filter.And(ComponentType.Construction, ComponentType.Cell)))
            if (site.construction.data is { category: MapChipData.CATEGORY_WAREHOUSE } data && GetWarehouse(data).materialType == materialType
                && world_.GetSystem<TownSystem>().SearchTown(site.cell.xi, site.cell.yi) == town)
                building++;
        return standing + building;
    }

    /// <summary>The cells around a town hall must be free for its fence.</summary>
    private bool CheckTownHallRing(MapChipData data, Vector2D<int> origin) =>
        MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWNHALL_BOUNDARY) is { } boundary
        && GetTownHallRing(data, origin).All(cell => CheckPlace(world_, cell.x, cell.y, dir_, boundary));

    private static IEnumerable<Vector2D<int>> GetTownHallRing(MapChipData data, Vector2D<int> origin) =>
        CellUtil.GetRect(origin.x - 1, origin.y - 1, data.sizeWidth + 2, data.sizeHeight + 2);

    private bool AskToConfirm(MapChipData data)
    {
        if (!CheckTownHallRing(data, endLocation_)) return false;
        if (!CheckPlace(endLocation_)) return true;
        startLocation_ = new Vector2D<int>(endLocation_);
        isConfirmMode = true;
        return true;
    }

    private bool Confirm(MapChipData data)
    {
        if (!CheckOneInStock(data)) return false;
        PayCost(1, data, () =>
        {
            bool placed = PlaceChip(startLocation_.x, startLocation_.y);
            if (placed) SubFacilityStock(1, data);
            isConfirmMode = false;
            if (placed) EndPlacing(data, startLocation_);
        });
        return true;
    }

    /// <summary>Lets the player see the new building at once: the tool moves on to the next free place, or is put away after the last building.</summary>
    private void EndPlacing(MapChipData data, Vector2D<int> origin)
    {
        Celebrate(world_, data, origin);
        if (data.type == MapChipData.TYPE_ENTRANCE || data.category == MapChipData.CATEGORY_TOWN_HALL || IsLast(data))
            apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
        else
        {
            if (data.category == MapChipData.CATEGORY_SIGNBOARD) LeadOn(data, origin);
            OfferPlace(NearReach, keepsView: true);
            apdat_.frmGame.NoteBuilt();
        }
        placedFrame_ = popupFrame_;
    }

    /// <summary>After a building has been placed, the tool offers a place for another one. A press within so many updates doesn't build there yet.</summary>
    private const int Hurry = 12;
    private (int X, int Y) offered_;

    /// <summary>The cells that the chip or the drag covers now.</summary>
    public List<Vector2D<int>> GetRange()
    {
        MapChipData data = mapChipData_!;
        return CellUtil.GetRange(isRangeMode_ ? GetDraggedRect(data, startLocation_, endLocation_)
            : GetRect(data, isConfirmMode ? startLocation_ : endLocation_), dir_);
    }

    /// <summary>The cells of one chip.</summary>
    internal static ext.util.Rect GetRect(MapChipData data, Vector2D<int> origin) =>
        new(origin.x, origin.y, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight);

    /// <summary>What a drag covers: a line, a rectangle or only its end, as the chip wants it.</summary>
    internal static ext.util.Rect GetDraggedRect(MapChipData data, Vector2D<int> start, Vector2D<int> end)
    {
        (int dx, int dy) = (Math.Abs(end.x - start.x), Math.Abs(end.y - start.y));
        (int left, int top) = (Math.Min(end.x, start.x), Math.Min(end.y, start.y));
        if (data.Check(MapChipData.FLAG_STRAIGHT_SELECT))
            return dy < dx ? new(left, start.y, dx + data.unitWidth, 1) : new(start.x, top, 1, dy + data.unitHeight);
        return data.Check(MapChipData.FLAG_RANGE_SELECT) ? new(left, top, data.unitWidth + dx, data.unitHeight + dy) : GetRect(data, end);
    }

    /// <summary>Entrances look away from what they lead into.</summary>
    public void UpdateEntranceDir()
    {
        if (MapSystem.GetMapChip(map_, endLocation_.x, endLocation_.y, building: true) is not { isDestroyed: false, hasMapChip: true } chip
            || chip.mapChip.data.type is not (MapChipData.TYPE_LAND_BOUNDARY or MapChipData.TYPE_BARRIER)) return;
        foreach (int dir in Direction.DIRECTIONS)
        {
            if (MapSystem.GetNeighborMapChip(map_, endLocation_.x, endLocation_.y, dir) is not { isDestroyed: false, hasMapChip: true } neighbor) continue;
            MapChipData data = neighbor.mapChip.data;
            if (data.type is MapChipData.TYPE_LAND or MapChipData.TYPE_LAND_BOUNDARY or MapChipData.TYPE_FLOOR or MapChipData.TYPE_FARMING
                or MapChipData.TYPE_BARRIER or MapChipData.TYPE_ENTRANCE || data.category == MapChipData.CATEGORY_WAREHOUSE) continue;
            dir_ = dir;
            return;
        }
        // No side is free, as when a neighbour's fence stands right before the entrance: the entrance is turned away from its own plot.
        int within = Array.FindIndex(Direction.DIRECTIONS, dir => MapSystem.GetNeighborMapChip(map_, endLocation_.x, endLocation_.y, dir)
            is { isDestroyed: false, hasMapChip: true, mapChip.data.type: MapChipData.TYPE_LAND or MapChipData.TYPE_FLOOR });
        if (within >= 0) dir_ = Direction.Invert(Direction.DIRECTIONS[within]);
    }
}
