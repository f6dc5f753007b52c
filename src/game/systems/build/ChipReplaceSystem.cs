/*
 * Lets the player pick a new spot for an existing facility and shifts that same entity there. A
 * caller hands over the facility with SetSrcFacility; until then, and again after disabling,
 * updating and drawing are off. Update turns the cursor into a snapped target cell and reads the
 * keys, and the draw methods show that same target and direction. Placing checks the cells,
 * detaches the facility from its old ground, rewrites its coordinates, attaches it to the new
 * ground and then sends the events. Snapping, turning and the placement rules come from
 * ChipPlaceSystem.
 */
namespace ecs;

/// <summary>The move tool: carries a facility that can't be built anew to another place.</summary>
[NotSerialized]
public sealed class ChipReplaceSystem(World world) : BasePauseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    private Vector2D<int> endLocation_ = new();
    private int dir_;
    private int popupFrame_;

    private MapComponent map_ => world_.map;

    public Entity? SrcFacility { get; private set; }

    /// <summary>
    /// Null when no facility is set or it has been destroyed. Methods that use it with "!" must run
    /// only behind the IsAlive checks in NeedsUpdate and NeedsDraw.
    /// </summary>
    private MapChipData? mapChipData => SrcFacility is { isDestroyed: false } facility ? facility.mapChip.data : null;

    /// <summary>
    /// Has to be called anew for each use of the tool, since OnDisabled clears the facility. The
    /// tool starts with the direction the facility already has.
    /// </summary>
    public void SetSrcFacility(Entity facility)
    {
        SrcFacility = facility;
        dir_ = facility.hasDirection ? facility.direction.dir : Direction.RIGHT;
    }

    public static bool CanReplace(Entity e)
    {
        MapChipData data = e.mapChip.data;
        // Both flags are required: one alone doesn't make a facility movable.
        if (!data.Check(MapChipData.FLAG_REPLACE_ONLY) || !data.Check(MapChipData.FLAG_NO_DESTRUCT)) return false;
        // What an area hides stays there until the area is explored.
        if (Array.Find(Data.areaData, row => row?.secretChipId == data.id) is { } area
            && e.world.GetSystem<AreaSystem>().GetAreaState(area) != AreaData.STATE_EXPLORED)
            return false;
        // Only an air depot depends on ships: it can't be moved while one stays there. Other
        // categories pass without asking.
        return data.category != MapChipData.CATEGORY_AIR_DEPOT || !e.world.GetSystem<VisitorSystem>().IsShipStayingAtPort(e);
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.GetSystem<InfoSystem>().offsetBottom_ = ChipPlaceSystem.ToolBarsOffset;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        SrcFacility = null;
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    private void OnCameraTouch(Vector2D<int> pos)
    {
        if (mapChipData is { } data)
            MapCursor.GrabIfTouched(world_, pos, endLocation_.x, endLocation_.y, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight);
    }

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_ && SrcFacility.IsAlive();

    public void Update(int frameCount)
    {
        // Wraps to 0 before the counter could overflow into negative numbers.
        popupFrame_ = (popupFrame_ + 1) % int.MaxValue;
        MapChipData data = mapChipData!;
        Vector2D<int> cursor = MapCursor.GetCell(world_);
        world_.GetSystem<TownSystem>().SelectCurrentTown(Coordinate.CellLocationToIsometric(cursor.x, cursor.y, map_.stepX, map_.stepZ));
        endLocation_ = ChipPlaceSystem.Snap(world_, data, cursor, dir_, dragStart: null);
        // Select wins over turning when both keys pulse in one update. If placing fails, the tool
        // stays open with the same facility.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (!CheckPlace() || !PlaceChip()) return;
            apdat_.PlaySe(Sounds.SeSecchi);
            apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) dir_ = ChipPlaceSystem.Turn(data, dir_);
    }

    /// <summary>
    /// Size is multiplied by unit: a chip of size 2 by 1 with units of 2 by 2 is passed on as 4 by
    /// 2 cells.
    /// </summary>
    public List<Vector2D<int>> GetRange()
    {
        MapChipData data = mapChipData!;
        return CellUtil.GetRange(endLocation_.x, endLocation_.y, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight, dir_);
    }

    public bool CheckPlace() => CheckPlace(endLocation_.x, endLocation_.y);

    public bool CheckPlace(int xi, int yi) => mapChipData is { } data && CheckPlace(world_, xi, yi, dir_, data);

    public static bool CheckPlace(World world, int xi, int yi, int dir, MapChipData data) => ChipPlaceSystem.CheckPlace(world, xi, yi, dir, data);

    /// <summary>
    /// The count matters as much as the cells, because All is also true for an empty or shortened
    /// range. Draw passes cells that are already filtered, so there the count decides.
    /// </summary>
    public bool CheckPlace(IReadOnlyCollection<Vector2D<int>> range) =>
        ChipPlaceSystem.IsWholeChip(mapChipData!, range.Count) && range.All(cell => CheckPlace(cell.x, cell.y));

    /// <summary>
    /// Blocked cells are dropped, so a list shorter than GetRange means that something is in the
    /// way.
    /// </summary>
    private List<Vector2D<int>> GetFreeRange() => GetRange().FindAll(cell => CheckPlace(cell.x, cell.y));

    /// <summary>Moves the facility. It stays the same entity with the same staff.</summary>
    public bool PlaceChip()
    {
        Entity facility = SrcFacility!;
        MapChipData data = facility.mapChip.data;
        (int x, int y) = (endLocation_.x, endLocation_.y);
        // Both refusals come before the first change, so a false result leaves the facility as it
        // was.
        if (!MapSystem.CheckLocationInRange(map_, x, y, data.unitWidth, data.unitHeight)) return false;
        List<Vector2D<int>> cells = GetFreeRange();
        if (cells.Count < data.sizeWidth * data.sizeHeight) return false;

        world_.Send(EventType.DestructMapChips, new List<Entity> { facility }, e2: false);
        facility.facility.belongTown = null;
        // The facility loses what its old neighbours gave it.
        facility.facility.ClearAroundEffects();
        // Taken before the rect and direction are overwritten below; the list is needed again for
        // the event about the cells left behind.
        List<Vector2D<int>> oldCells = CellUtil.GetRange(facility.mapChipRect.ToRect(), facility.hasDirection ? facility.direction.dir : Direction.UP);
        foreach (Vector2D<int> cell in oldCells)
            if (MapSystem.GetMapChip(map_, cell.x, cell.y, building: false) is { isDestroyed: false } ground)
                CellSystem.RemoveChild(ground, facility);
        // Must stand between removing and adding the facility as a child: otherwise it could be
        // among the children destroyed on the target cells.
        if (data.type == MapChipData.TYPE_BUILDING)
            foreach (Vector2D<int> cell in cells) MapSystem.DestroyChildren(world_, cell.x, cell.y);

        // The key has to be computed from the old cell, because CellChange reports it after the
        // move. The cell lies at the far corner of the size, the rect at the near one: with x = 10
        // and sizeWidth = 3, cell.xi becomes 12 and mapChipRect.xi 10.
        int oldKey = CellCullingSystem.GetCellKey(map_, facility.cell.xi, facility.cell.yi);
        (facility.cell.xi, facility.cell.yi) = (x + data.sizeWidth - 1, y + data.sizeHeight - 1);
        (facility.position.x, facility.position.z) = (facility.cell.xi * map_.stepX, facility.cell.yi * map_.stepZ);
        (facility.mapChipRect.xi, facility.mapChipRect.yi) = (x, y);
        if (facility.hasDirection)
        {
            facility.direction.dir = dir_;
            facility.seb.layer = dir_;
        }
        foreach (Vector2D<int> cell in cells)
            if (MapSystem.GetMapChip(map_, cell.x, cell.y, building: false) is { isDestroyed: false } ground)
                CellSystem.AddChild(ground, facility);
        ModifyAnimatinSystem.PopIn(facility);

        // The events go out once coordinates and ground children agree again, first for the cells
        // left, then for the new place.
        world_.Send(EventType.DestructedMapChips, oldCells.Select(cell => new Location(cell.x, cell.y)));
        world_.Send(EventType.PlaceMapChip, facility);
        world_.Send(EventType.PlaceMapChips, new List<Entity> { facility });
        world_.Send(EventType.CellChange, facility, oldKey);
        return true;
    }

    public bool NeedsDraw() => enabled_ && SrcFacility.IsAlive();

    public void Draw(Graphics g)
    {
        MapChipData data = mapChipData!;
        Pos pos = ChipPlaceSystem.GetToolPosition(world_, endLocation_, data);
        ChipPlaceSystem.StandOnGround(g, world_, pos.x, pos.y);
        ChipPlaceSystem.DrawButtons(g, pos.x, pos.y + map_.stepZ + 5, CheckPlace(GetFreeRange()), data.rotation != MapChipData.ROTATION_NONE,
            "Put here");
        g.LeaveGround();
        ChipPlaceSystem.DrawPopup(g, world_, endLocation_.x, endLocation_.y, data, popupFrame_, isRangeMode: false);
    }

    public bool NeedsDrawDynamic() => NeedsDraw();

    public void DrawDynamic(Graphics g)
    {
        MapChipData data = mapChipData!;
        // The preview appears only if no cell is blocked; the marks below are drawn either way and
        // show which chips are in the way.
        if (GetFreeRange().Count >= data.sizeWidth * data.unitWidth * data.sizeHeight * data.unitHeight)
            ChipPlaceSystem.DrawPreview(g, world_, GetRange(), endLocation_, data, dir_);
        ChipPlaceSystem.DrawInCells(g, world_, GetRange(), (_, x, y, chip) =>
        {
            if (chip is { isDestroyed: false, hasMapChip: true })
                CellMark.Draw(g, x, y - chip.mapChip.data.height, CheckPlace(chip.cell.xi, chip.cell.yi) ? CellMark.Free : CellMark.Taken);
        });
    }
}
