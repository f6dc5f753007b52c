namespace ecs;

/// <summary>The tool that lays out plots for houses, or moves them.</summary>
public sealed partial class LandPlaceSystem(World world) : BaseCursorSystem(world), IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public const int MODE_NEW_LAND = 0;
    public const int MODE_REPLACE = 1;

    private const int EventOutOfStock = 19;

    private int createdLandsNum_;
    private List<Vector2D<int>> cellLocations_ = [];
    private int frame_ = 1;
    private int width_, height_;
    private int mode_;
    /// <summary>The plot to move.</summary>
    private Entity? srcLand_;
    private MapChipData? mapChipData_;

    private MapComponent map_ => world_.map;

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
        UpdateCellLocations();
        world_.GetSystem<InfoSystem>().offsetBottom_ = ChipPlaceSystem.TOOL_BARS_OFFSET;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        world_.GetSystem<InfoSystem>().offsetBottom_ = 0;
    }

    public void SetLandSize(int width, int height) => (width_, height_) = (width, height);

    public void SetMapChipData(MapChipData mapChipData) => mapChipData_ = mapChipData;

    /// <summary>A plot moves as what it is, whatever was chosen in the build menu before.</summary>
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

    public void UpdateCellLocations() =>
        cellLocations_ = CellUtil.GetRange(cursorLocation.x - width_ / 2, cursorLocation.y - height_ / 2, width_, height_, Direction.DOWN);

    protected override Rect? GetDragRect() => cellLocations_ is [var first, ..] ? new Rect(first.x, first.y, width_, height_) : null;

    public bool CheckPlace(IEnumerable<Vector2D<int>> range) => range.All(CheckPlace);

    public bool CheckPlace(Vector2D<int> loc) => CheckPlace(loc.x, loc.y);

    public bool CheckPlace(int xi, int yi)
    {
        if (MapSystem.GetMapChip(map_, xi, yi, true) is not { isDestroyed: false, hasMapChip: true } chip
            || world_.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi) || world_.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi)) return false;
        MapChipData data = chip.mapChip.data;
        return data.category != MapChipData.CATEGORY_WATER && data.layer == MapChipData.LAYER_BOTTOM
            && (data.type == MapChipData.TYPE_TERRAIN_BOUNDARY || data.category is MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WASTELAND);
    }

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && !Press()) return;
        frame_ = (frame_ + 1) % int.MaxValue;
    }

    private bool Press()
    {
        // A move costs nothing and builds nothing.
        if (mode_ == MODE_REPLACE) return CheckPlace(cellLocations_) && PlaceLand();
        MapChipData data = mapChipData_!;
        if (ChipPlaceSystem.IsConstructionLimitReached(world_)) return false;
        if (!data.facilityData.CheckStock(1))
        {
            apdat_.ExecEvent(EventOutOfStock, null, data.name, -1);
            return false;
        }
        if (!CheckPlace(cellLocations_)) return false;
        ChipPlaceSystem.PayCost(1, data, () => Place(data, cellLocations_[0].x, cellLocations_[0].y, mode_, true));
        return true;
    }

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
            world_.CreateEntity(EntityType.Base, false).AddLand(createdLandsNum_++, size, 0, xi, yi, width, height, Land.FLAG_GIVE, [null!], []);
        PlaceLand(mode, CellUtil.GetRange(xi, yi, width, height, Direction.DOWN));
        if (subsStock) ChipPlaceSystem.SubFacilityStock(1, mapChipData);
    }

    public bool PlaceLand() => PlaceLand(mode_, cellLocations_);

    public bool PlaceLand(int mode, List<Vector2D<int>> cellLocations)
    {
        if (mode == MODE_REPLACE) return MoveLand(cellLocations);
        if (mode == MODE_NEW_LAND && MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_CONSTRUCTION_RESERVED) is { } reserved)
            foreach (Vector2D<int> cell in cellLocations) PlaceOne(world_, cell, reserved, false, true);
        return true;
    }

    private static void PlaceOne(World world, Vector2D<int> cell, MapChipData data, bool constructStart, bool animation) =>
        ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, 0, data, [cell], constructStart, constructEnd: false, animation);

    /// <summary>Clears an owned plot, fences it and has its floor laid.</summary>
    public static void StartLandConstruction(World world, Entity landEntity, HouseData houseData)
    {
        (int x, int y, int width, int height) = (landEntity.land.xi, landEntity.land.yi, landEntity.land.width, landEntity.land.height);
        DestructSystem.DestructChip(world, x, y, CellUtil.GetRange(x, y, width, height, Direction.DOWN));
        MapChipData boundary = MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND_BOUNDARY)!, land = MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND)!;
        foreach (Vector2D<int> cell in CellUtil.GetRect(x, y, width, height, false)) PlaceOne(world, cell, boundary, true, true);
        foreach (Vector2D<int> cell in CellUtil.GetRange(x + 1, y + 1, width - 2, height - 2, Direction.DOWN)) PlaceOne(world, cell, land, false, false);
    }
}
