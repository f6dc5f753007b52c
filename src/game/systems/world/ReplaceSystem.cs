namespace ecs;

/// <summary>
/// The tool that rearranges a town: two buildings of the same size change places, or one goes to a free place. They stay the same entities, with their staff
/// and goods. Furniture can be moved like this within its house. A store or field is the ground of its cell: when it's moved, two cells exchange their ground.
/// </summary>
public sealed class ReplaceSystem(World world) : BasePauseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public const int STATE_FIRST_SELECT = 0, STATE_SECOND_SELECT = 1;

    /// <summary>The flags that tell on what ground a building may stand. Two buildings can change places only if these flags are the same.</summary>
    private const int GroundFlags = MapChipData.FLAG_WATER_ONLY | MapChipData.FLAG_FLOOR_ONLY | MapChipData.FLAG_LAND_ONLY | MapChipData.FLAG_SOIL_ONLY;

    private Entity? first_;
    /// <summary>The upper left cell of what the tool covers.</summary>
    private Vector2D<int> endLocation_ = new();
    /// <summary>For so many updates after a click has taken a building, another click on it doesn't put it back: the player may have clicked twice.</summary>
    private const int Hurry = 12;
    /// <summary>For players with keys, the tool begins at the nearest building that it can take, if that is at most this many cells away.</summary>
    private const int Reach = 10;

    [NotSerialized] private int dir_, popupFrame_, takenFrame_;
    [NotSerialized] private bool hasPointed_;
    /// <summary>
    /// Why the chosen building can't go where the player pointed, and since which update the tool says so. Meanwhile the cursor stands at a place nearby.
    /// </summary>
    [NotSerialized] private (string Text, int Frame)? passed_;

    [NotSerialized] private MapComponent map_ => world_.map;

    public int state { get; private set; }

    public override void OnEnabled()
    {
        base.OnEnabled();
        PutBack();
        (popupFrame_, hasPointed_) = (0, false);
        if (GameView.IsPlayedWithKeys) GoToNearest();
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.GetSystem<InfoSystem>().offsetBottom_ = ChipPlaceSystem.ToolBarsOffset;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        PutBack();
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    /// <summary>Forgets the chosen building.</summary>
    public void PutBack() => Hold(null);

    private void Hold(Entity? building)
    {
        (first_, passed_) = (building, null);
        state = building == null ? STATE_FIRST_SELECT : STATE_SECOND_SELECT;
        // Other places can be chosen now, so the colours that show them on the map are updated.
        world_.GetSystem<MapChipColorSystem>()?.ForceUpdate(1);
    }

    private void OnCameraTouch(Vector2D<int> pos)
    {
        if (GetCovered() is { } data) MapCursor.GrabIfTouched(world_, pos, endLocation_.x, endLocation_.y, data.sizeWidth, data.sizeHeight);
    }

    /// <summary>The kind of building whose size the tool has now.</summary>
    private MapChipData? GetCovered() => (first_ ?? GetBuilding(endLocation_.x, endLocation_.y))?.mapChip.data;

    private Entity? GetBuilding(int xi, int yi) =>
        MapSystem.GetMapChip(map_, xi, yi, building: true) is { isDestroyed: false, hasMapChip: true } chip
            && (IsGround(chip) || chip is { hasMapChipRect: true, mapChip.data.type: MapChipData.TYPE_BUILDING or MapChipData.TYPE_FURNITURE }) ? chip : null;

    private static bool IsGround(Entity e) => e.mapChip.data.type is MapChipData.TYPE_WAREHOUSE or MapChipData.TYPE_FARMING;

    private static Rect GetArea(Entity e) => IsGround(e) ? new Rect(e.cell.xi, e.cell.yi, 1, 1) : e.mapChipRect.ToRect();

    /// <summary>Whether this tool can move a building. Those that can't be torn down are moved by <see cref="ChipReplaceSystem"/>, or never.</summary>
    public static bool CanReplace(Entity? e) => e is { isDestroyed: false, hasFacility: true, hasConstruction: false, facility.parent: null }
        && e.mapChip.data is
        {
            type: MapChipData.TYPE_BUILDING or MapChipData.TYPE_FURNITURE or MapChipData.TYPE_WAREHOUSE or MapChipData.TYPE_FARMING,
            category: not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_SIGNBOARD)
        } data
        && !data.Check(MapChipData.FLAG_NO_DESTRUCT) && data.facilityData is { combinatoin: not FacilityData.COMBINATION_NEIGHBOR } facility
        && !facility.Check(FacilityData.FLAG_TOWN_AREA_EXPAND)
        && (data.category != MapChipData.CATEGORY_AIR_DEPOT || !e.world.GetSystem<VisitorSystem>().IsShipStayingAtPort(e));

    private static bool CanExchange(Entity first, Entity second)
    {
        (MapChipData a, MapChipData b) = (first.mapChip.data, second.mapChip.data);
        return CanReplace(second) && first.facility.belongTown == second.facility.belongTown && HaveOneSize(a, b)
            && (a.flag & GroundFlags) == (b.flag & GroundFlags) && GetHouse(first) == GetHouse(second);
    }

    private static bool IsFurniture(Entity e) => e.mapChip.data.type == MapChipData.TYPE_FURNITURE;

    private static Entity? GetHouse(Entity e) => IsFurniture(e) ? LandSystem.GetLandHits(e.world, e.cell) : null;

    /// <summary>
    /// Whether a cell is a floor of the house in which the furniture stands. How much furniture a house may have doesn't matter: it gets no more than before.
    /// </summary>
    private bool IsFloorBeside(Entity furniture, int xi, int yi) => LandSystem.GetLandHits(world_, xi, yi) == GetHouse(furniture)
        && MapSystem.GetMapChip(map_, xi, yi, building: true) is
        {
            isDestroyed: false, hasMapChip: true, hasConstruction: false,
            mapChip.data.type: MapChipData.TYPE_FLOOR
        };

    private static bool HaveOneSize(MapChipData a, MapChipData b) => (a.sizeWidth, a.sizeHeight) == (b.sizeWidth, b.sizeHeight);

    /// <summary>Whether the tool can work on a cell: take the building there, or put the chosen one there.</summary>
    public bool CheckPlace(int xi, int yi)
    {
        Entity? building = GetBuilding(xi, yi);
        if (first_ is not { } first) return CanReplace(building);
        return building != null ? building == first || CanExchange(first, building)
            : IsFurniture(first) ? IsFloorBeside(first, xi, yi)
            : ChipPlaceSystem.CheckPlace(world_, xi, yi, dir_, first.mapChip.data)
                && world_.GetSystem<TownSystem>().SearchTown(xi, yi) == first.facility.belongTown;
    }

    internal bool CheckPlace() => CheckPlace(GetRange());

    private bool CheckPlace(List<Vector2D<int>> range) => range.TrueForAll(cell => CheckPlace(cell.x, cell.y))
        && range.Select(cell => GetBuilding(cell.x, cell.y)).Distinct().Count() == 1;

    /// <summary>
    /// Leaves the cursor where the player has pointed if the chosen building can go there, and else moves it to the nearest place that will do. If the player
    /// has pointed at another building, the cursor stays on it.
    /// </summary>
    internal void OfferPlaceNear(int distance)
    {
        if (!enabled_ || first_ is not { isDestroyed: false, mapChip.data: var data }) return;
        Vector2D<int> meant = MapCursor.GetCell(world_);
        passed_ = null;
        if (GetBuilding(meant.x, meant.y) != null) return;
        endLocation_ = meant;
        string? obstacle = FindObstacle();
        MapCursor.MoveToNearest(world_, distance, keepsView: true, cell => GetBuilding(cell.x, cell.y) == null
            && CheckPlace(CellUtil.GetRange(cell.x, cell.y, data.sizeWidth, data.sizeHeight, Direction.DOWN)));
        if (obstacle != null) passed_ = (obstacle, popupFrame_);
    }

    public List<Vector2D<int>> GetRange() => GetCovered() is { } data
        ? CellUtil.GetRange(endLocation_.x, endLocation_.y, data.sizeWidth, data.sizeHeight, Direction.DOWN) : [new Vector2D<int>(endLocation_)];

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        popupFrame_ = (popupFrame_ + 1) % int.MaxValue;
        if (first_ is { isDestroyed: true }) PutBack();
        (Vector2D<int> cursor, Vector2D<int> before) = (MapCursor.GetCell(world_), endLocation_);
        endLocation_ = GetBuilding(cursor.x, cursor.y) is { } building && GetArea(building) is var area ? new(area.x, area.y) : cursor;
        hasPointed_ |= apdat_.frmGame.HasPointed || popupFrame_ > 1 && (endLocation_.x, endLocation_.y) != (before.x, before.y);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (!CheckPlace())
            {
                if (GameView.IsPlayedWithKeys) GoToNearest();
                return;
            }
            if (state == STATE_FIRST_SELECT) Take(GetBuilding(endLocation_.x, endLocation_.y)!);
            else if (popupFrame_ - takenFrame_ >= Hurry || GetBuilding(endLocation_.x, endLocation_.y) != first_) ReplaceChip(endLocation_.x, endLocation_.y);
        }
        else if (first_ is { } first && canvas_.CheckKeyPulse(Canvas.KEY_USER1))
            dir_ = first.mapChip.data.rotation == MapChipData.ROTATION_4_WAY ? (dir_ + Direction.END - 1) % Direction.END
                : ChipPlaceSystem.Turn(first.mapChip.data, dir_);
    }

    /// <summary>With keys it's a long way from cell to cell, so the tool begins at the nearest building that it can take.</summary>
    private void GoToNearest()
    {
        if (first_ == null) MapCursor.MoveToNearest(world_, Reach, keepsView: true, cell => CanReplace(GetBuilding(cell.x, cell.y)));
    }

    internal void Take(Entity building)
    {
        dir_ = building.hasDirection ? building.direction.dir : Direction.RIGHT;
        takenFrame_ = popupFrame_;
        Hold(building);
    }

    /// <summary>Moves the chosen building to a cell. A building that stands there changes places with it.</summary>
    internal void ReplaceChip(int xi, int yi)
    {
        Entity first = first_!;
        Entity? second = GetBuilding(xi, yi);
        List<Entity> moved = second == null || second == first ? [first] : [first, second];
        AroundEffectSystem effects = world_.GetSystem<AroundEffectSystem>();
        HashSet<Entity> neighbors = [.. moved, .. moved.SelectMany(effects.EnumerateFacilitiesInEffectRange)];

        List<Vector2D<int>> left = CellUtil.GetRange(GetArea(first), Direction.DOWN);
        (int dx, int dy) = (xi - left[0].x, yi - left[0].y);
        // What stands on the new cells, such as plants, is removed. Not for furniture: on the floor of a house that would be pieces of the house's walls.
        if (second == null && !IsFurniture(first)) GetRange().ForEach(cell => MapSystem.DestroyChildren(world_, cell.x, cell.y));
        HashSet<Entity> users = [];
        foreach (Entity e in moved) AISystem.MoveUsers(e, e == first ? dx : -dx, e == first ? dy : -dy, users);
        if (moved.Exists(IsGround)) LandPlaceSystem.ExchangeCells(world_, left[0], new(xi, yi));
        else MoveChips(moved, dx, dy);
        if (!IsGround(first)) Turn(first);

        if (second == null) world_.Send(EventType.DestructedMapChips, left.Select(cell => new Location(cell.x, cell.y)));
        world_.Send(EventType.ReplaceMapChips, moved);
        neighbors.UnionWith(moved.SelectMany(effects.EnumerateFacilitiesInEffectRange));
        effects.Renew(neighbors);
        ChipPlaceSystem.Celebrate(world_, first.mapChip.data, endLocation_);
        apdat_.frmGame.UpdateStaticRender();
        PutBack();
    }

    /// <summary>The first building goes to the new place, and the second one, if there is one, to the place of the first.</summary>
    private void MoveChips(List<Entity> moved, int dx, int dy)
    {
        Entity first = moved[0];
        (Entity Foot, Entity Chip)[] chips = [.. moved.SelectMany(foot => DestructSystem.GetStoreys(foot).Prepend(foot).Select(chip => (foot, chip)))];
        foreach ((Entity foot, Entity chip) in chips)
            foreach (Vector2D<int> cell in CellUtil.GetRange(foot.mapChipRect.ToRect(), Direction.DOWN))
                CellSystem.RemoveChild(MapSystem.GetMapChip(map_, cell.x, cell.y, building: false), chip);
        foreach ((Entity foot, Entity chip) in chips)
        {
            LandPlaceSystem.Move(chip, foot == first ? dx : -dx, foot == first ? dy : -dy, []);
            ChipPlaceSystem.Register(map_, chip, new(chip.cell.xi, chip.cell.yi), chip.mapChip.data);
            ModifyAnimatinSystem.PopIn(chip, chip == foot ? 0 : -20);
        }
    }

    private void Turn(Entity building)
    {
        foreach (Entity chip in DestructSystem.GetStoreys(building).Prepend(building))
            if (chip.hasDirection && chip.mapChip.data.rotation == building.mapChip.data.rotation) chip.direction.dir = chip.seb.layer = dir_;
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        MapChipData? data = GetCovered();
        if (data != null)
        {
            Pos pos = ChipPlaceSystem.GetToolPosition(world_, endLocation_, data);
            ChipPlaceSystem.StandOnGround(g, world_, pos.x, pos.y);
            ChipPlaceSystem.DrawButtons(g, pos.x, pos.y + map_.stepZ + 5, CheckPlace(), first_ != null && data.rotation != MapChipData.ROTATION_NONE,
                first_ == null ? "Take" : "Put here");
            g.LeaveGround();
        }
        // Tells when the building at the cursor can't be moved. The building where the tool begins doesn't count, as the player hasn't chosen it.
        if (first_ == null && hasPointed_
            && MapSystem.GetMapChip(map_, endLocation_.x, endLocation_.y, building: true) is { isDestroyed: false, hasFacility: true } chip
            && !CanReplace(chip))
        {
            SubForm.DrawAssistPopup(g, popupFrame_, chip.mapChip.data.type == MapChipData.TYPE_BARRIER_ENTRANCE
                ? ChipPlaceSystem.Red("A gate is part of its hedge:<br>demolish it, and build another.")
                : ChipPlaceSystem.Red("Can't be moved: <0>.", chip.mapChip.data.name));
            return;
        }
        string? news = first_ != null && passed_ is { } passed && popupFrame_ - passed.Frame < ChipPlaceSystem.PraiseFrames ? passed.Text : null;
        string text = FindObstacle() ?? news
            ?? Language.LT(first_ == null ? "What shall stand elsewhere?" : "Where to? A free place will do,<br>or a building of its size.");
        SubForm.DrawAssistPopup(g, popupFrame_, data == null ? text : data.name + "<br>" + text);
    }

    /// <summary>Why the chosen building can't go to the cursor's place. Null when it can.</summary>
    private string? FindObstacle()
    {
        if (first_ is not { isDestroyed: false } first || CheckPlace()) return null;
        List<Vector2D<int>> taken = GetRange().FindAll(cell => !CheckPlace(cell.x, cell.y));
        foreach (Vector2D<int> cell in taken)
        {
            if (world_.GetSystem<TownSystem>().SearchTown(cell.x, cell.y) is { } town && town != first.facility.belongTown
                && first.facility.belongTown is { isDestroyed: false } home)
                return ChipPlaceSystem.Red("That's the ground of <0>.<br>It belongs to <1>.", town.town.shownName + "\t" + home.town.shownName);
            if (IsFurniture(first) && LandSystem.GetLandHits(world_, cell.x, cell.y) != GetHouse(first))
                return ChipPlaceSystem.Red("It stays in its house.");
            if (GetBuilding(cell.x, cell.y) is { mapChip.data: var other } building)
                return ChipPlaceSystem.Red(!CanReplace(building) ? "Can't be moved: <0>."
                    : HaveOneSize(first.mapChip.data, other) ? "<0> can't change places<br>with it: other ground."
                    : "<0> can't change places<br>with it: another size.", other.name);
        }
        return taken.Count > 0 ? ChipPlaceSystem.GetObstacle(world_, taken, first.mapChip.data) : ChipPlaceSystem.Red("Something is in the way.");
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        ChipPlaceSystem.DrawInCells(g, world_, GetRange(), (_, x, y, _) => CellMark.Draw(g, x, y, CheckPlace() ? CellMark.Free : CellMark.Taken));
        if (first_ is not { isDestroyed: false } first) return;
        ChipPlaceSystem.DrawInCells(g, world_, CellUtil.GetRange(GetArea(first), Direction.DOWN),
            (_, x, y, _) => CellMark.Draw(g, x, y, CellMark.Possible));
        // There's no preview where the chosen building still stands.
        bool isThere = GetArea(first) is var area && (area.x, area.y) == (endLocation_.x, endLocation_.y)
            && !(first.hasDirection && first.direction.dir != dir_);
        if (CheckPlace() && !isThere) ChipPlaceSystem.DrawPreview(g, world_, GetRange(), endLocation_, first.mapChip.data, dir_);
        DrawBelowMouse(g, first.mapChip.data);
    }

    /// <summary>Shows where a click would put the building that the tool holds.</summary>
    private void DrawBelowMouse(Graphics g, MapChipData data)
    {
        if (apdat_.frmGame.HoveredPlace is not { } point) return;
        var cell = new Vector2D<int>(Coordinate.IsometricToCellLocation(point.x, point.y, map_.stepX, map_.stepZ));
        List<Vector2D<int>> there = CellUtil.GetRange(cell.x, cell.y, data.sizeWidth, data.sizeHeight, Direction.DOWN);
        if (GetBuilding(cell.x, cell.y) == null && there.TrueForAll(c => CheckPlace(c.x, c.y)))
            ChipPlaceSystem.DrawPreview(g, world_, there, cell, data, dir_);
    }

    // Offered, but not used by this game.

    public Vector2D<int> GetEndLocation() => endLocation_;
}
