namespace ecs;

/// <summary>The tool that lays out plots for houses, or moves them.</summary>
public sealed partial class LandPlaceSystem(World world) : BaseCursorSystem(world), IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public const int MODE_NEW_LAND = 0;
    public const int MODE_REPLACE = 1;

    /// <summary>For how many updates the player sees a new plot before the view follows the tool to the next place.</summary>
    private const int SeenBeforeNext = 40;

    private int createdLandsNum_;
    [NotSerialized] private List<Vector2D<int>> cellLocations_ = [];
    [NotSerialized] private int frame_ = 1;
    [NotSerialized] private int width_, height_;
    /// <summary>When the last plot was laid out.</summary>
    private int placedFrame_ = -ChipPlaceSystem.PraiseFrames;
    /// <summary>The last plot that was laid out since the player took the tool, null for none.</summary>
    [NotSerialized] private Plot? placed_;
    /// <summary>For how many more updates the view stays on the plot that was just laid out, before it follows the tool to the next place.</summary>
    [NotSerialized] private int viewRest_;
    [NotSerialized] private int mode_;
    /// <summary>The plot to move.</summary>
    [NotSerialized] private Entity? srcLand_;
    [NotSerialized] private MapChipData? mapChipData_;
    /// <summary>The town that had no room when the tool looked for a place, and what to do about it.</summary>
    [NotSerialized] private (Entity Town, string Text)? full_;

    [NotSerialized] private MapComponent map_ => world_.map;

    public override void Init(World world)
    {
        base.Init(world);
        cellLocations_ = [];
        frame_ = 1;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, createdLandsNum_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        createdLandsNum_ = StreamUtil.ReadInt(stream);
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        viewRest_ = 0;
        OfferPlace();
        frame_ = 0;
        placedFrame_ = -ChipPlaceSystem.PraiseFrames;
        world_.GetSystem<InfoSystem>().offsetBottom_ = ChipPlaceSystem.ToolBarsOffset;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // The tool has gone on to the next free place, and the view may have followed it: now the view shows the new plot again.
        if (placed_ is { } plot)
        {
            MapCursor.ShowFully(world_, plot);
            TakeTownOf(plot.X, plot.Y);
        }
        placed_ = null;
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    public void SetLandSize(int width, int height) => (width_, height_) = (width, height);

    public void SetMapChipData(MapChipData mapChipData) => mapChipData_ = mapChipData;

    /// <summary>A plot keeps its kind when it moves, whatever was chosen in the build menu before.</summary>
    public void SetSrcLand(Entity srcLand)
    {
        srcLand_ = srcLand;
        mapChipData_ = LandSystem.FindLandChip(srcLand.land);
    }

    public void SetMode(int mode)
    {
        mode_ = mode;
        if (mode == MODE_NEW_LAND) srcLand_ = null;
    }

    protected override void OnCursorCellChange(Vector2D<int> oldLoc, Vector2D<int> newLoc)
    {
        base.OnCursorCellChange(oldLoc, newLoc);
        UpdateCellLocations();
    }

    /// <summary>Finds the cells that the plot covers now, and makes the town current on whose ground it lies: that town pays.</summary>
    public void UpdateCellLocations()
    {
        cellLocations_ = GetCells(cursorLocation);
        // While the tool says that a town has no room, that town stays chosen: the player goes on building for it.
        if (FullHere is { } full && full.Town == world_.GetSystem<TownSystem>().currentTown) return;
        if (cellLocations_ is [var corner, ..]) TakeTownOf(corner.x, corner.y);
    }

    /// <summary>A plot belongs to the town that has its upper left cell.</summary>
    private void TakeTownOf(int xi, int yi)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        towns.SetCurrentTown(towns.SearchTown(xi, yi));
    }

    /// <summary>The view no longer follows the tool, so that what the player touches stays where it is.</summary>
    protected override void OnCameraTouch(Vector2D<int> pos)
    {
        viewRest_ = 0;
        base.OnCameraTouch(pos);
    }

    protected override Rect? GetDragRect() => cellLocations_ is [var first, ..] ? new Rect(first.x, first.y, width_, height_) : null;

    protected override bool CanPutDown => CheckPlace(cellLocations_);

    public bool CheckPlace(IEnumerable<Vector2D<int>> range) => range.All(CheckPlace);

    public bool CheckPlace(Vector2D<int> loc) => CheckPlace(loc.x, loc.y);

    public bool CheckPlace(int xi, int yi)
    {
        if (MapSystem.GetMapChip(map_, xi, yi, building: true) is not { isDestroyed: false, hasMapChip: true } chip || !IsInReach(xi, yi)) return false;
        MapChipData data = chip.mapChip.data;
        return IsInSource(xi, yi) || IsOpenGround(data);
    }

    /// <summary>A town can reach into a district that still sleeps. No house would be finished there.</summary>
    private bool IsInReach(int xi, int yi) => !world_.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi)
        && !world_.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi) && world_.GetSystem<AreaSystem>().GetAreaState(xi, yi) == AreaData.STATE_EXPLORED;

    internal static bool IsOpenGround(MapChipData data) => data.category != MapChipData.CATEGORY_WATER && data.layer == MapChipData.LAYER_BOTTOM
        && (data.type == MapChipData.TYPE_TERRAIN_BOUNDARY || data.category is MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WASTELAND);

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        // When keys have moved the tool, the view has gone along. So the view no longer rests at the plot that was laid out last.
        if (apdat_.frmGame.WasCursorMoved) viewRest_ = 0;
        if (viewRest_ > 0 && --viewRest_ == 0 && GetDragRect() is { } next) MapCursor.ShowFully(world_, new Plot(next.x, next.y, next.width, next.height));
        // Whoever presses a key once too often mustn't lay out a plot that they haven't seen yet.
        bool isTooEarly = viewRest_ > 0 && canvas_.CheckPhysicalKey();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && !isTooEarly && !Press()) return;
        frame_ = (frame_ + 1) % int.MaxValue;
    }

    internal bool Press()
    {
        // Nothing is cleared for a new plot while all builders are busy.
        if (mode_ != MODE_REPLACE && ChipPlaceSystem.IsConstructionLimitReached(world_)) return false;
        if (IsOvergrown)
        {
            Clear();
            return true;
        }
        // A move costs nothing and builds nothing.
        if (mode_ == MODE_REPLACE) return CheckPlace(cellLocations_) && PlaceLand();
        MapChipData data = mapChipData_!;
        if (!ChipPlaceSystem.CheckOneInStock(data) || !CheckPlace(cellLocations_)) return false;
        ChipPlaceSystem.PayCost(1, data, () =>
        {
            Vector2D<int> origin = cellLocations_[0];
            Place(data, origin.x, origin.y, mode_, subsStock: true);
            var plot = new Plot(origin.x, origin.y, width_, height_);
            placed_ = plot;
            bool isLast = ChipPlaceSystem.IsLast(data) || !IsNextReady();
            // Keys press what is in the middle of the view. So the plot is shown there, and the next press can give it to somebody.
            if (isLast && GameView.IsPlayedWithKeys) MapCursor.ShowInMiddle(world_, plot);
            else MapCursor.ShowFully(world_, plot);
            ChipPlaceSystem.Celebrate(world_, data, origin);
            if (isLast) apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
            else
            {
                viewRest_ = SeenBeforeNext;
                OfferPlace();
            }
            placedFrame_ = frame_;
        });
        return true;
    }

    /// <summary>Whoever has just finished a plot isn't led on to ground that would have to be cleared first.</summary>
    private bool IsNextReady() => FindPlace(width_, height_, MapCursor.GetCell(world_)) is { } place && CheckPlace(GetCellsFrom(place));

    /// <summary>Puts the tool on the best free place. If a plot is being moved and no place is better, the tool begins on that plot.</summary>
    internal void OfferPlace()
    {
        full_ = null;
        if (apdat_.save_ != null && world_.map != null)
        {
            Vector2D<int> near = MapCursor.GetCell(world_);
            if (srcLand_ is { isDestroyed: false, land: var land }) Show(FindBetterPlace() ?? new(land.xi, land.yi));
            else if (FindPlace(width_, height_, near) is { } place) Show(place);
            else if (GetTown(near) is { } town) full_ = (town, FitsSmaller(near)
                ? Language.LT("Too large for <0>.<br>A smaller plot still fits.", town.town.shownName) : TownPlan.GetFullText(world_, town));
        }
        UpdateCellLocations();
    }

    /// <summary>Leaves the tool where the player has pointed if the plot fits there, or else moves it to the nearest place where it does.</summary>
    internal void OfferPlaceNear(int distance)
    {
        if (apdat_.save_ != null && world_.map != null)
        {
            MapCursor.MoveToNearest(world_, distance, keepsView: true, cell => CheckPlace(GetCells(cell)));
            TakeCursor();
        }
        UpdateCellLocations();
    }

    private void Show(Vector2D<int> corner)
    {
        MapCursor.Show(world_, new(corner.x + width_ / 2, corner.y + height_ / 2), viewRest_ > 0 ? null : new Plot(corner.x, corner.y, width_, height_));
        TakeCursor();
    }

    private void TakeCursor()
    {
        Vector2D<int> cursor = MapCursor.GetCell(world_);
        (cursorLocation.x, cursorLocation.y) = (cursor.x, cursor.y);
    }

    /// <summary>A place where the plot would leave room for more other plots than where it lies now; null if there's none.</summary>
    private Vector2D<int>? FindBetterPlace() => TownPlan.FindBetterPlace(world_, srcLand_!)?.Place;

    /// <summary>Looks only in the town for which the player lays out plots: its homeless people can't have a plot in another town.</summary>
    private Vector2D<int>? FindPlace(int width, int height, Vector2D<int> near) =>
        GetTown(near) is { isDestroyed: false } town ? new TownPlan(world_, town).FindPlace(width, height, near) : null;

    private bool FitsSmaller(Vector2D<int> near) => Array.Exists(Data.mapChipData, chip =>
        chip is { isFound: true, facilityData.hasStock: true, type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND } && chip.sizeWidth < width_
        && FindPlace(chip.sizeWidth, chip.sizeHeight, near) != null);

    /// <summary>The current town while the plot is over its ground, which other towns may share; else the town that has the plot's upper left cell.</summary>
    private Entity? GetTown(Vector2D<int> near)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        return TownSystem.IsTownTerritory(towns.currentTown, near.x, near.y) ? towns.currentTown
            : towns.SearchTown(near.x - width_ / 2, near.y - height_ / 2) ?? towns.currentTown;
    }

    private List<Vector2D<int>> GetCells(Vector2D<int> middle) => GetCellsFrom(new(middle.x - width_ / 2, middle.y - height_ / 2));

    private List<Vector2D<int>> GetCellsFrom(Vector2D<int> corner) => CellUtil.GetRange(corner.x, corner.y, width_, height_, Direction.DOWN);

    private static int GetSize(FacilityData data) =>
        data.Check(FacilityData.FLAG_LAND_S) ? LandComponent.SIZE_S
        : data.Check(FacilityData.FLAG_LAND_M) ? LandComponent.SIZE_M
        : data.Check(FacilityData.FLAG_LAND_L) ? LandComponent.SIZE_L
        : data.Check(FacilityData.FLAG_LAND_XL) ? LandComponent.SIZE_XL
        : throw new ArgumentException("未対応の土地サイズです。");

    public void Place(MapChipData mapChipData, int xi, int yi, int mode, bool subsStock)
    {
        int size = GetSize(mapChipData.facilityData);
        (int width, int height) = (mapChipData.sizeWidth, mapChipData.sizeHeight);
        if (mode == MODE_NEW_LAND)
            world_.CreateEntity(EntityType.Base, isDraft: false)
                .AddLand(createdLandsNum_++, size, 0, xi, yi, width, height, Land.FLAG_GIVE, residents: [null!], furnitures: []);
        PlaceLand(mode, CellUtil.GetRange(xi, yi, width, height, Direction.DOWN));
        if (subsStock) ChipPlaceSystem.SubFacilityStock(1, mapChipData);
    }

    public bool PlaceLand() => PlaceLand(mode_, cellLocations_);

    public bool PlaceLand(int mode, List<Vector2D<int>> cellLocations)
    {
        if (mode == MODE_REPLACE) return MoveLand(cellLocations);
        if (mode == MODE_NEW_LAND && MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_CONSTRUCTION_RESERVED) is { } reserved)
            foreach (Vector2D<int> cell in cellLocations) PlaceOne(world_, cell, reserved, constructStart: false, animation: true);
        return true;
    }

    private static void PlaceOne(World world, Vector2D<int> cell, MapChipData data, bool constructStart, bool animation) =>
        ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, Direction.UP, data, [cell], constructStart, constructEnd: false, animation);

    /// <summary>Gives a plot to its new owner, who is to live there in a house of this kind.</summary>
    public static void BuildHouse(World world, Entity land, Entity owner, HouseData house)
    {
        LandSystem.SetHouseId(land, house.id);
        AttachOwner(world, land, owner);
        StartLandConstruction(world, land, house);
    }

    /// <summary>Clears an owned plot, fences it and has its floor laid.</summary>
    /// <param name="houseData">Has no effect.</param>
    public static void StartLandConstruction(World world, Entity landEntity, HouseData houseData)
    {
        (int x, int y, int width, int height) = (landEntity.land.xi, landEntity.land.yi, landEntity.land.width, landEntity.land.height);
        DestructSystem.DestructChip(world, x, y, CellUtil.GetRange(x, y, width, height, Direction.DOWN));
        MapChipData boundary = MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND_BOUNDARY)!, land = MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND)!;
        foreach (Vector2D<int> cell in CellUtil.GetRect(x, y, width, height)) PlaceOne(world, cell, boundary, constructStart: true, animation: true);
        foreach (Vector2D<int> cell in CellUtil.GetRange(x + 1, y + 1, width - 2, height - 2, Direction.DOWN))
            PlaceOne(world, cell, land, constructStart: false, animation: false);
    }
}
