namespace ecs;

// The one operation that puts chips on the map.
public sealed partial class ChipPlaceSystem
{
    /// <summary>What one call of PlaceChip was asked for, and what it has placed.</summary>
    private sealed class Placement
    {
        public required World World;
        public required int Xi, Yi, Dir;
        public required MapChipData Asked;
        /// <summary>What is put on the cells: the chip asked for, its building site or burn marks.</summary>
        public required MapChipData Data;
        public required List<Vector2D<int>> Range;
        public required bool ConstructStart, Animation;
        public int LimitLevel;
        public readonly List<Entity> Placed = [];
        /// <summary>
        /// How many updates later than the first chip the next one pops up. The number grows with each chip, so that they pop up one after another.
        /// </summary>
        public int Stagger;
    }

    public bool PlaceChip(int xi, int yi) =>
        PlaceChip(world_, xi, yi, dir_, mapChipData_!, GetRange(), constructStart: true, constructEnd: false, animation: true);

    /// <param name="range">The cells to cover.</param>
    /// <param name="constructStart">Opens a building site if the chip needs one.</param>
    /// <param name="constructEnd">Ends a building: the cells were checked when it began.</param>
    /// <param name="overrideUnitWidth">−1 for the chip's own.</param>
    /// <param name="force">Places on all cells of the range, without a check.</param>
    /// <param name="skipConstruction">A site that is opened now is finished at once.</param>
    /// <param name="rebuild">Opens a site that takes half the time, among burn marks.</param>
    /// <param name="hide">Dims what is placed.</param>
    /// <returns>False when nothing could be placed.</returns>
    public static bool PlaceChip(
        World world, int xi, int yi, int dir, MapChipData data, IEnumerable<Vector2D<int>> range, bool constructStart = false, bool constructEnd = true,
        bool animation = false, int overrideUnitWidth = -1, int overrideUnitHeight = -1, bool force = false, bool skipConstruction = false,
        bool rebuild = false, bool hide = false)
    {
        MapComponent map = world.map;
        int uw = overrideUnitWidth == -1 ? data.unitWidth : overrideUnitWidth, uh = overrideUnitHeight == -1 ? data.unitHeight : overrideUnitHeight;
        if (!MapSystem.CheckLocationInRange(map, xi, yi, uw, uh)) return false;
        List<Vector2D<int>> asked = [.. range];
        List<Vector2D<int>> cells = force ? asked : asked.FindAll(cell => CheckPlace(world, cell.x, cell.y, dir, data, constructEnd));
        if (!force && cells.Count < data.sizeWidth * data.sizeHeight) return false;

        var site = new Site(world, xi, yi, dir, data, cells, skipConstruction, overrideUnitWidth, UnitHeight: overrideUnitHeight);
        MapChipData now = data;
        if (constructStart && NeedsSite(map, xi, yi, data))
        {
            if (site.Begin() is not { } chip) return false;
            now = chip;
        }
        else if (rebuild) now = site.Rebuild();
        else if (NeedsGround(data))
            foreach (Vector2D<int> cell in cells)
                PlaceChip(
                    world, cell.x, cell.y, dir, MapSystem.RandomGround(), [cell], overrideUnitWidth: overrideUnitWidth, overrideUnitHeight: overrideUnitHeight);

        var placement = new Placement
        {
            World = world,
            Xi = xi,
            Yi = yi,
            Dir = dir,
            Asked = data,
            Data = now,
            Range = asked,
            ConstructStart = constructStart,
            Animation = animation,
            LimitLevel = world.GetSystem<TownSystem>().SearchTown(xi, yi) is { isDestroyed: false } town ? town.parameter.GetValue(Param.Rank) : 0,
        };
        PlaceOn(placement, cells);
        world.Send(EventType.PlaceMapChips, placement.Placed);
        if (hide)
            foreach (Entity e in placement.Placed)
                if (!e.hasColor) e.AddColor(0, 0, 0, 128);
        return true;
    }

    private static void PlaceOn(Placement p, List<Vector2D<int>> cells)
    {
        MapChipData data = p.Data;
        bool large = data.sizeWidth > 1 || data.sizeHeight > 1;
        foreach (Vector2D<int> cell in cells)
        {
            // A large chip belongs to the lower right cell of those that it covers.
            if (large && (cell.x != p.Xi + data.sizeWidth - 1 || cell.y != p.Yi + data.sizeHeight - 1)) continue;
            if (MapSystem.GetMapChip(p.World.map, cell.x, cell.y, building: false) is not { isDestroyed: false } ground) continue;
            if (data.layer == MapChipData.LAYER_BOTTOM) ChangeGround(p, cell, ground);
            else PlaceObject(p, cell, ground);
        }
    }

    /// <summary>Whether builders have to build a chip after it's placed. Gates, and signboards on a road, are finished at once.</summary>
    private static bool NeedsSite(MapComponent map, int xi, int yi, MapChipData data) =>
        data.needsConstruction && data.category != MapChipData.CATEGORY_GATE && !(data.category == MapChipData.CATEGORY_SIGNBOARD
            && MapSystem.GetMapChip(map, xi, yi, building: true) is { isDestroyed: false, hasMapChip: true } road
            && road.mapChip.data.type == MapChipData.TYPE_ROAD);

    /// <summary>Whether the cells first get plain ground, whatever grew there, when a building is placed on them. Most buildings need that.</summary>
    private static bool NeedsGround(MapChipData data) =>
        data.type == MapChipData.TYPE_BUILDING && data.category is not (MapChipData.CATEGORY_SIGNBOARD or MapChipData.CATEGORY_FEED
            or MapChipData.CATEGORY_ENEMY_GENERATOR or MapChipData.CATEGORY_INSECT_SPOT or MapChipData.CATEGORY_FISHING_SPOT);

    /// <summary>Where something is being built.</summary>
    private readonly record struct Site(
        World World, int Xi, int Yi, int Dir, MapChipData Data, List<Vector2D<int>> Cells, bool IsFinished, int UnitWidth, int UnitHeight)
    {
        /// <summary>Opens the site. Answers what stands there meanwhile, null when the tables have no site.</summary>
        public MapChipData? Begin()
        {
            if (MapChipData.FirstDataTypeOf(MapChipData.TYPE_CONSTRUCTION) is not { } site)
            {
                Log.Info("工事現場のマップチップデータが見つかりません。");
                return null;
            }
            Open(Data.facilityData.constructionTime);
            return site;
        }

        /// <summary>Opens a site where a burnt chip is built again: that takes half the time, and burn marks lie there until it's done.</summary>
        public MapChipData Rebuild()
        {
            Open(Math.Max(Data.facilityData.constructionTime / 2, 1));
            return DataCache.burnmarkData!;
        }

        private void Open(int endFrame)
        {
            MapComponent map = World.map;
            List<int>? oldIds = Data.layer == MapChipData.LAYER_BOTTOM ? null
                : Cells.ConvertAll(cell => MapSystem.GetMapChip(map, cell.x, cell.y, building: false)!.mapChip.dataId);
            int width = Data.sizeWidth * Data.unitWidth, height = Data.sizeHeight * Data.unitHeight;
            if (Direction.IsRightOrLeft(Dir)) (width, height) = (height, width);
            Entity parent = MapSystem.GetMapChip(World.map, Xi, Yi, building: true)!;
            if (parent.hasConstruction) parent.RemoveConstruction();
            parent.AddConstruction(Data.id, Dir, Cells, oldIds, 0, IsFinished ? 0 : endFrame, 0, 0, sebFrame: 0, sebLayer: -1,
                overrideUnitWidht: UnitWidth, overrideUnitHeight: UnitHeight, workerId: -1, parentXi: Xi, parentYi: Yi);
            SetRect(parent, Xi, Yi, width, height);
            foreach (Vector2D<int> cell in Cells)
            {
                if (MapSystem.GetMapChip(World.map, cell.x, cell.y, building: true) is not { isDestroyed: false, hasConstruction: false } chip) continue;
                chip.AddConstruction(0, Direction.UP, range: null, oldMapChipDataIds: null, 0, 0, 0, 0, sebFrame: 0, sebLayer: -1, overrideUnitWidht: -1,
                    overrideUnitHeight: -1, workerId: -1, parentXi: Xi, parentYi: Yi);
                if (Data.unitWidth > 1 || Data.unitHeight > 1) SetRect(chip, Xi, Yi, width, height);
            }
        }
    }

    private static void SetRect(Entity e, int xi, int yi, int width, int height)
    {
        if (e.hasMapChipRect) e.RemoveMapChipRect();
        e.AddMapChipRect(xi, yi, width, height);
    }

    private static void ChangeGround(Placement p, Vector2D<int> cell, Entity ground)
    {
        MapChipData old = ground.mapChip.data;
        MapChipData data = p.Data.category == MapChipData.CATEGORY_RECLAIM ? MapSystem.RandomGround() : p.Data;
        MapSystem.ChangeMapChip(p.World.map, cell.x, cell.y, data.id);
        if (p.ConstructStart && p.Asked.Check(MapChipData.FLAG_OVERRIDABLE) && old.Check(MapChipData.FLAG_PLACABLE) && old.Check(MapChipData.FLAG_OVERRIDABLE))
            old.AddStock(1);
        if (ground.hasDirection) ground.direction.dir = p.Dir;
        else ground.AddDirection(p.Dir);
        if (p.Animation)
        {
            int delay = data.type == MapChipData.TYPE_ROAD ? p.Stagger++ : 0;
            ModifyAnimatinSystem.PopIn(ground, -delay);
            // The chip rises from nothing, so something must lie beneath it meanwhile.
            foreach (Vector2D<int> under in p.Range) p.World.CreateDummyGround(under.x, under.y, 20 + delay);
        }
        if (data.type == MapChipData.TYPE_BURNMARK) ground.seb.frame = Random.Rand(3);
        if (data.category == MapChipData.CATEGORY_WAREHOUSE) SetupWarehouse(ground, cell, p.Xi, p.Yi, p.LimitLevel);
        p.Placed.Add(ground);
        p.World.Send<object[]>(EventType.ChangeMapChip, [ground, old.id, data.id]);
    }

    private static void PlaceObject(Placement p, Vector2D<int> cell, Entity ground)
    {
        (World world, MapComponent map, MapChipData data) = (p.World, p.World.map, p.Data);
        int height = MapSystem.GetHeight(ground), delay = p.Stagger++;
        List<Entity> stacked = [];
        Entity? e = data.type switch
        {
            MapChipData.TYPE_FURNITURE =>
                world.CreateFurniture(cell.x, cell.y, height, data.res, data.seb, data.img, map.stepX, map.stepZ, animation: false, dataId: data.id, p.Dir,
                p.LimitLevel),
            MapChipData.TYPE_BRIDGE or MapChipData.TYPE_BUILDING => CreateBuilding(p, cell, height, data, p.Dir),
            MapChipData.TYPE_DOOR => ReplaceWallByDoor(p, cell, height, ground),
            _ => world.CreateMapChip(cell.x, cell.y, height, data.res, data.seb, 0, 0, data.img, map.stepX, map.stepZ, animation: false, dataId: data.id,
                extraDepth: 10, p.LimitLevel),
        };
        if (e == null) return;
        if (data.type == MapChipData.TYPE_BUILDING) CompleteBuilding(p, cell, e, height, delay, stacked);
        if (data.category == MapChipData.CATEGORY_MATERIAL_PLACE)
            CellSystem.AddChild(ground, CreatePile(world, cell, data.height + (int)e.position.y, Data.materialData[data.facilityData.dataId], p.LimitLevel));
        Register(map, e, cell, data);
        foreach (Entity part in stacked) Register(map, part, cell, part.mapChip.data);
        SetRect(e, cell.x - data.sizeWidth + 1, cell.y - data.sizeHeight + 1, data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight);
        if (p.Animation) ModifyAnimatinSystem.PopIn(e, -delay);
        world.Send(EventType.PlaceMapChip, e);
        p.Placed.Add(e);
    }

    private static Entity CreateBuilding(Placement p, Vector2D<int> cell, int height, MapChipData data, int layer) =>
        p.World.CreateBuilding(cell.x, cell.y, height, data.res, data.seb, layer, data.img, p.World.map.stepX, p.World.map.stepZ,
            animation: data.Check(MapChipData.FLAG_SYNC_ANIMATION), dataId: data.id, p.Dir, p.LimitLevel);

    /// <summary>Makes a chip a child of the ground of all cells that it covers. The ground of the upper left one counts as its parent.</summary>
    internal static void Register(MapComponent map, Entity e, Vector2D<int> cell, MapChipData data)
    {
        Entity? parent = null;
        for (int y = cell.y - data.sizeHeight + 1; y <= cell.y; y++)
            for (int x = cell.x - data.sizeWidth + 1; x <= cell.x; x++)
                if (MapSystem.GetMapChip(map, x, y, building: false) is { isDestroyed: false } ground)
                {
                    CellSystem.AddChild(ground, e);
                    parent ??= ground;
                }
        e.cell.parent = parent;
    }

    /// <summary>A door stands in place of a wall, on this cell or on the one in front of it.</summary>
    private static Entity? ReplaceWallByDoor(Placement p, Vector2D<int> cell, int height, Entity ground)
    {
        if (WallPlaceSystem.DestroyWall(ground, p.Dir)) return CreateDoor(ground, cell.x, cell.y, p.Dir);
        int invert = Direction.Invert(p.Dir);
        return MapSystem.GetNeighborMapChip(p.World.map, cell.x, cell.y, p.Dir) is { isDestroyed: false } front && WallPlaceSystem.DestroyWall(front, invert)
            ? CreateDoor(front, front.cell.xi, front.cell.yi, invert) : null;

        Entity CreateDoor(Entity wallBearer, int x, int y, int dir) => p.World.CreateWall(x, y, height, p.Data.res, p.Data.seb,
            wallBearer.mapChip.data.wallData.img, p.World.map.stepX, p.World.map.stepZ, dir, adjustDepth: true);
    }

    private static void CompleteBuilding(Placement p, Vector2D<int> cell, Entity building, int height, int delay, List<Entity> stacked)
    {
        (World world, MapChipData data) = (p.World, p.Data);
        FacilityData facility = data.facilityData;
        if (facility.combinatoin == FacilityData.COMBINATION_STACK) StackParts(p, cell, building, height, delay, stacked);
        else if (facility.combinatoin == FacilityData.COMBINATION_NEIGHBOR) PlaceNeighbors(p, cell, building);

        if (data.category == MapChipData.CATEGORY_WAREHOUSE) SetupWarehouse(building, cell, p.Xi, p.Yi, p.LimitLevel);
        else if (data.category == MapChipData.CATEGORY_TOWN_HALL)
        {
            List<Entity> extras = world.realmEntity.parameter.extras ??= [];
            if (!extras.Contains(building)) extras.Add(building);
        }
        else if (data.category == MapChipData.CATEGORY_TORCH)
            CellSystem.AddChild(building, world.CreateEffect(
                building.position.x, height + data.height, building.position.z, EffectIds.TORCH_FLAME, loop: true));
    }

    private static void StackParts(Placement p, Vector2D<int> cell, Entity building, int height, int delay, List<Entity> stacked)
    {
        int y = height + p.Data.height;
        foreach (int chipId in p.Data.facilityData.chips ?? [])
        {
            MapChipData data = Data.mapChipData[chipId];
            Entity part = CreateBuilding(p, cell, y, data, data.rotation == p.Data.rotation ? p.Dir : 0);
            y += data.height;
            if (p.Animation) ModifyAnimatinSystem.PopIn(part, -(20 + delay + 20 * stacked.Count), 15);
            if (part.hasFacility) part.facility.parent = building;
            stacked.Add(part);
            p.World.Send(EventType.PlaceMapChip, part);
        }
    }

    /// <summary>Places the other chips of a building that is put together from several, which form a square.</summary>
    private static void PlaceNeighbors(Placement p, Vector2D<int> cell, Entity building)
    {
        int[] chips = p.Data.facilityData.chips ?? [];
        int n = (chips.Length + 1) / 2;
        for (int block = 1; block < n * n && block <= chips.Length; block++)
        {
            MapChipData data = Data.mapChipData[chips[block - 1]];
            int x = cell.x + 2 * (block % n) + 1 - data.sizeWidth, y = cell.y + 2 * (block / n) + 1 - data.sizeHeight;
            PlaceChip(p.World, x, y, p.Dir, data, CellUtil.GetRange(x, y, 2, 2, Direction.DOWN), animation: true, force: true, skipConstruction: true);
            if (MapSystem.GetMapChip(p.World.map, x, y, building: true) is { isDestroyed: false, hasFacility: true } neighbor)
                neighbor.facility.parent = building;
        }
    }

    /// <summary>The heap that shows how much lies in a store. It starts empty.</summary>
    private static Entity? CreatePile(World world, Vector2D<int> cell, int height, MaterialData? material, int limitLevel)
    {
        if (material == null || MapChipData.FirstDataTypeOf(MapChipData.TYPE_MATERIAL) is not { } data) return null;
        Entity pile = world.CreateMapChip(cell.x, cell.y, height, AppData.RSRES_MATERIAL, material.seb, 0, 0, material.GetWarehouseImgId(), world.map.stepX,
            world.map.stepZ, animation: false, dataId: data.id, extraDepth: 10, limitLevel);
        int layers = apdat_.GetResourceManager(AppData.RSRES_MATERIAL)?.seb[material.seb].GetLayersNum() ?? 1;
        pile.seb.layers = [.. Enumerable.Repeat(-1, Math.Max(layers, 2))];
        return pile;
    }

    public static void SetupWarehouse(Entity e, Vector2D<int> cell, int xi, int yi, int limitLevel)
    {
        World world = e.world;
        MapChipData data = e.mapChip.data;
        WarehouseData warehouse = GetWarehouse(data);
        if (data.layer == MapChipData.LAYER_BOTTOM && warehouse.dataStructure == WarehouseData.DATA_STRUCTURE_VALUE)
            CellSystem.AddChild(e, CreatePile(world, cell, data.height, Array.Find(Data.materialData, row => row?.type == warehouse.materialType), limitLevel));
        if (e.hasParameter) e.parameter.paramSet = Param.Create(data, limitLevel);
        else e.AddParameter(Param.Create(data, limitLevel), null);
        TownSystem.AddWarehouseToRealmOrTownParam(e, world.GetSystem<TownSystem>().SearchTown(xi, yi));
    }

    /// <summary>Turns a facility into what it can become. It stays the same entity.</summary>
    public static bool EvolveChip(World world, int xi, int yi, MapChipData destination)
    {
        if (MapSystem.GetMapChip(world.map, xi, yi, building: true) is not { isDestroyed: false, hasFacility: true } e) return false;
        if (e.facility.data.evolutionChipId != destination.id) return false;
        world.GetSystem<UpgradeSystem>().PassOn(e);
        e.mapChip.dataId = destination.id;
        e.facility.dataId = destination.facilityData.id;
        e.image.texId = destination.img;
        world.GetSystem<HeightSystem>()?.Forget(e.cell);
        world.GetSystem<TownSystem>().ForgetTerritories();
        world.GetSystem<AISystem>().ForgetHealers();
        ModifyAnimatinSystem.PopIn(e);
        return true;
    }
}
