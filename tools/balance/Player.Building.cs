namespace balance;

// Towns, plots and buildings.
internal sealed partial class Player
{
    /// <summary>Plots stand to the left and right of the hall, with ways around them. Above and below it is room for buildings.</summary>
    private const int HallColumn = 4;
    /// <summary>Of each kind, for a town; bread also gives wood.</summary>
    private const int OfAKind = 1, FirstFields = 2, Fields = 4, BreadFields = 14;
    private const int PlotSize = 6, Settlers = 3;
    /// <summary>The other plots are for those who run a shop: without shops there are no pennies, and without pennies no parts.</summary>
    private const int PlainHomes = 2;
    private const int BreadBush = 70, NearlyFull = 80;

    /// <summary>A town without people only stands in the way of building elsewhere.</summary>
    private void FoundTown()
    {
        MapChipData hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!;
        if (!hall.facilityData.CheckStock(1) || Towns.townsCache.Length > 0 && Data.jobData.Sum(row => row is { isFound: true } && CanCall(row) ? row.recruitChancesNum : 0) < Settlers) return;
        MapComponent map = World.map;
        Place(hall, CellUtil.GetRange(0, 0, map.width, map.height, Direction.DOWN), new Location(map.width - 23, map.height - 23));
    }

    /// <summary>A house for everybody who has none, the smallest plot first.</summary>
    private void GivePlots(Entity town)
    {
        Entity[] homeless = [.. TownSystem.GetResidents(World, town, false).Where(e => !e.resident.isLivingHouse)];
        Entity[] lands = [.. World.GetSubSet(ComponentType.Land).entities.Where(land => Game.Get<LandSystem>().FindTown(land) == town)];
        foreach (Entity land in lands)
            if (land.land.Check(Land.FLAG_PLACE_ENTRANCE)) BuildDoor(land);
            else if (land.land.Check(Land.FLAG_GIVE) && (homeless.Where(CanRunShop).MinBy(CountShops) ?? (lands.Length <= PlainHomes && town == Towns.townsCache[0] ? homeless.FirstOrDefault() : null)) is { } owner)
            {
                GivePlot(land, owner);
                return;
            }
        if (homeless.Length == 0 || lands.Any(land => land.land.Check(Land.FLAG_GIVE))) return;
        MapChipData? plot = Data.mapChipData.FirstOrDefault(row => row is { category: MapChipData.CATEGORY_LAND, type: MapChipData.TYPE_COMMAND, sizeWidth: PlotSize } && row.facilityData.CheckStock(1));
        if (plot == null) WaitFor("a plot");
        else if (!IsBusy) StakeOut(town, plot);
    }

    private static bool CanRunShop(Entity e) => GetShops(e).Any();

    /// <summary>The shops that somebody could run. What only collects or counts earns nothing.</summary>
    private static IEnumerable<HouseData> GetShops(Entity e) => Data.houseData.Where(row => row is { isFound: true, type: HouseData.TYPE_STORE, craftCategory: not HouseData.CRAFT_CATEGORY_COLLECTION } && row.Check(HouseData.FLAG_CRAFTABLE) && row.CheckJob(e.human.job));

    private static int CountHouses(HouseData house) => World.GetSubSet(ComponentType.Land).entities.Count(land => land.land.houseData == house);

    /// <summary>A kind of shop that the realm hasn't yet comes first.</summary>
    private static int CountShops(Entity e) => GetShops(e).Min(CountHouses);

    private static bool IsBusy => Game.Get<ConstructionSystem>().GetConstructionCount() >= ChipPlaceSystem.GetCurrentConstructMax();

    private static void GivePlot(Entity land, Entity owner)
    {
        HouseData? house = Data.houseData.Where(row => row is { isFound: true } && row.CheckJob(owner.human.job)).OrderByDescending(row => row.jobGroup != -1).ThenBy(CountHouses)
            .FirstOrDefault(row => State.CheckCost([.. row.Costs]));
        if (house != null && Pay([.. house.Costs])) LandPlaceSystem.BuildHouse(World, land, owner, house);
    }

    private static void BuildDoor(Entity land)
    {
        LandComponent l = land.land;
        MapChipData door = MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!;
        var rect = new ChipPlaceSystem.Rect(l.xi, l.yi, l.width, l.height);
        foreach (Vector2D<int> cell in CellUtil.GetRect(l.xi, l.yi, l.width, l.height))
            foreach (int dir in Direction.DIRECTIONS)
            {
                Vector2D<int> step = Direction.OFFSETS[dir];
                if (rect.Contains(cell.x + step.x, cell.y + step.y) || !IsWay(cell.x + step.x, cell.y + step.y)
                    || !ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, door, rect, constructionEnd: false)) continue;
                if (ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, dir, door, [cell], constructStart: true, constructEnd: false, animation: true)) return;
            }
    }

    /// <summary>Trees must give way.</summary>
    private void StakeOut(Entity town, MapChipData plot)
    {
        LandPlaceSystem tool = Game.Get<LandPlaceSystem>();
        MapChipRectComponent hall = town.town.townhall.mapChipRect;
        Vector2D<int>? site = GetSites(town).OrderBy(site => Math.Abs(site.x - hall.xi) + Math.Abs(site.y - hall.yi)).FirstOrDefault(IsFree) ?? FindSiteAmongFields(town);
        if (site == null) WaitFor("room for a plot");
        else if (!Pay(plot.facilityData.GetCosts())) WaitFor("materials for a plot");
        else
        {
            foreach (Vector2D<int> cell in GetCells(site).Where(IsClearable)) DestructSystem.DestructChip(World, cell.x, cell.y, [cell]);
            tool.Place(plot, site.x, site.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
        }

        bool IsFree(Vector2D<int> place) => GetCells(place).TrueForAll(c => tool.CheckPlace(c) || IsTree(c));
    }

    private static List<Vector2D<int>> GetCells(Vector2D<int> site) => CellUtil.GetRange(site.x, site.y, PlotSize, PlotSize, Direction.DOWN);

    private static bool IsClearable(Vector2D<int> cell) => IsTree(cell) || IsField(cell);

    /// <summary>There are enough of bread.</summary>
    private static bool IsField(Vector2D<int> cell) => MapSystem.GetMapChip(World.map, cell.x, cell.y, true) is { isDestroyed: false, hasMapChip: true, mapChip.data: { type: MapChipData.TYPE_FARMING, facilityData.dataId: BreadBush } };

    /// <summary>When all sites are taken, some fields give way, where the fewest are lost. The fog has gone by then, too.</summary>
    private Vector2D<int>? FindSiteAmongFields(Entity town)
    {
        if (game.Minutes < nextSearch_.GetValueOrDefault(town)) return null;
        nextSearch_[town] = game.Minutes + Training;
        LandPlaceSystem tool = Game.Get<LandPlaceSystem>();
        Vector2D<int>? site = GetCells(town).Where(place => HasWayAround(place, PlotSize, PlotSize) && GetCells(place).TrueForAll(c => tool.CheckPlace(c) || IsClearable(c)))
            .MinBy(place => GetCells(place).Count(IsField));
        if (site != null) GetSites(town).Add(site);
        return site;
    }

    private readonly Dictionary<Entity, double> nextSearch_ = [];

    /// <summary>Where a town's plots go. It's settled when the town is founded, and nothing else is built there.</summary>
    private readonly Dictionary<Entity, List<Vector2D<int>>> sites_ = [];

    private List<Vector2D<int>> GetSites(Entity town)
    {
        if (sites_.TryGetValue(town, out List<Vector2D<int>>? sites)) return sites;
        LandPlaceSystem tool = Game.Get<LandPlaceSystem>();
        int hall = town.town.townhall.mapChipRect.xi;
        Vector2D<int>[] free = [.. GetCells(town).Where(cell => Math.Abs(cell.x - hall) > HallColumn && HasWayAround(cell, PlotSize, PlotSize)
            && CellUtil.GetRange(cell.x, cell.y, PlotSize, PlotSize, Direction.DOWN).TrueForAll(c => tool.CheckPlace(c) || IsTree(c)))];
        // From each corner, by rows and by columns: one way fits more than another.
        return sites_[town] = new[] { (1, 100), (-1, 100), (1, -100), (-1, -100), (100, 1), (100, -1), (-100, 1), (-100, -1) }
            .Select(way => Fit(free.OrderBy(cell => way.Item1 * cell.x + way.Item2 * cell.y))).MaxBy(fitting => fitting.Count)!;
    }

    private static List<Vector2D<int>> Fit(IEnumerable<Vector2D<int>> cells)
    {
        List<Vector2D<int>> fitting = [];
        foreach (Vector2D<int> cell in cells)
            if (fitting.TrueForAll(other => Math.Abs(other.x - cell.x) > PlotSize || Math.Abs(other.y - cell.y) > PlotSize)) fitting.Add(cell);
        return fitting;
    }

    /// <summary>Also the way around it.</summary>
    private bool IsSite(Vector2D<int> cell) => sites_.Values.Any(sites => sites.Exists(site =>
        cell.x >= site.x - 1 && cell.x <= site.x + PlotSize && cell.y >= site.y - 1 && cell.y <= site.y + PlotSize));

    private static bool IsTree(Vector2D<int> cell) => Game.Get<TerritorySystem>().IsTerritory(cell.x, cell.y)
        && MapSystem.GetMapChip(World.map, cell.x, cell.y, true) is { isDestroyed: false, hasMapChip: true } chip && chip.mapChip.data.type is MapChipData.TYPE_PLANT or MapChipData.TYPE_ORE
        && DestructSystem.CheckDestruct(World, cell.x, cell.y, chip.mapChip.data);

    /// <summary>What the town lacks and can pay. What the next rank needs is spared.</summary>
    private void Build(Entity town)
    {
        GetSites(town);
        if (IsBusy) return;
        CellComponent hall = town.town.townhall.cell;
        // Where the hurt get well comes first.
        foreach (MapChipData row in Data.mapChipData.OrderByDescending(row => row?.facilityData?.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY) == true))
        {
            if (row == null || !row.Check(MapChipData.FLAG_PLACABLE) || !row.facilityData.CheckStock(1) || Count(town, row) >= GetWanted(town, row) || IsBeingBuilt(row)) continue;
            Cost[] costs = row.facilityData.GetCosts();
            if (!State.CheckCost(costs)) WaitFor("material for " + row.name);
            else if (costs.Any(cost => cost.PointType == saved_) && !IsStoreOf(row, saved_)) continue;
            else if (Place(row, GetCells(town).Where(cell => Math.Abs(cell.x - hall.xi) <= HallColumn), new Location(hall.xi, hall.yi))
                || Place(row, GetCells(town), new Location(hall.xi, hall.yi))) return;
            else WaitFor("room for " + row.name);
        }
    }

    /// <summary>What would lie about makes buildings better: all of a kind at once, the least improved first.</summary>
    private void Improve(Entity town)
    {
        if (!Enumerable.Range(Param.Grass, Param.MagicStone - Param.Grass + 1).Any(type => IsPlenty(town, new Cost(1, AppData.CURRENCY_POINT, type)))) return;
        foreach (Entity e in World.GetSubSet(ComponentType.Facility).entities.Where(e => e.facility.belongTown == town && FacilitySystem.CanLevelUp(e) && (e.mapChip.data.Check(MapChipData.FLAG_PLACABLE) || VisitorSystem.IsPort(e)))
            .DistinctBy(e => e.mapChip.dataId).OrderBy(e => e.facility.data.level).ToArray())
        {
            Cost[] costs = e.facility.data.GetLvupCosts(e.facility.limitLevel);
            if (costs.Length == 0 || !Array.TrueForAll(costs, cost => IsPlenty(town, cost)) || !GetSpareParts(town, e) || !Pay(costs)) continue;
            Game.Get<UpgradeSystem>().Upgrade(e);
            return;
        }
    }

    private bool IsPlenty(Entity town, Cost cost) =>
        cost.PointType != saved_ && State.GetPoint(cost.PointType, town) is var stock && stock >= cost.Value && stock * 100 >= State.GetMaxPoint(cost.PointType, town) * NearlyFull;

    private static bool IsStoreOf(MapChipData row, int material) => row.type == MapChipData.TYPE_WAREHOUSE && Data.warehouseData[row.facilityData.dataId].materialType == material;

    /// <summary>How many of a kind a town should have.</summary>
    private int GetWanted(Entity town, MapChipData row)
    {
        switch (row.type)
        {
            case MapChipData.TYPE_BUILDING when row.category is not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_SIGNBOARD or MapChipData.CATEGORY_TORCH):
                return OfAKind;
            case MapChipData.TYPE_FARMING:
                return Math.Min(FirstFields + 2 * Param.GetValue(town, Param.Rank), row.facilityData.dataId == BreadBush ? BreadFields : Fields);
            case MapChipData.TYPE_WAREHOUSE:
                int material = Data.warehouseData[row.facilityData.dataId].materialType, limit = Data.rankData[Param.GetValue(town, Param.Rank)].maxWarehouseNums[material];
                return IsRoomWanted(town, material) ? Math.Min(Count(town, row) + 1, limit) : 0;
            default:
                return 0;
        }
    }

    /// <summary>For the next rank, or for what comes in.</summary>
    private static bool IsRoomWanted(Entity town, int material)
    {
        int room = State.GetMaxPoint(material, town);
        FacilityComponent hall = town.town.townhall.facility;
        return State.GetPoint(material, town) * 100 >= room * NearlyFull || hall.data.EnumerateLvupCost(hall.limitLevel).ElementAtOrDefault(material) > room;
    }

    /// <summary>What stands in which town, for one look.</summary>
    private readonly Dictionary<(Entity Town, int Chip), int> standing_ = [];

    private void CountBuildings()
    {
        standing_.Clear();
        foreach (Entity e in World.GetSubSet(ComponentType.Facility))
            if (e is { hasMapChip: true, hasConstruction: false, facility.belongTown: { } town })
                standing_[(town, e.mapChip.dataId)] = standing_.GetValueOrDefault((town, e.mapChip.dataId)) + 1;
    }

    private int Count(Entity town, MapChipData row) => standing_.GetValueOrDefault((town, row.id));

    private static bool IsBeingBuilt(MapChipData row) => World.GetSubSet(ComponentType.Construction).entities.Any(site => site.construction.data == row);

    /// <summary>At the free place nearest to somewhere, with a way around it.</summary>
    private bool Place(MapChipData row, IEnumerable<Vector2D<int>> cells, Location near)
    {
        foreach (Vector2D<int> cell in cells.OrderBy(cell => Math.Abs(cell.x - near.x) + Math.Abs(cell.y - near.y)))
        {
            List<Vector2D<int>> range = CellUtil.GetRange(cell.x, cell.y, row.sizeWidth, row.sizeHeight, Direction.DOWN);
            if (range.Exists(IsSite) || !range.TrueForAll(c => ChipPlaceSystem.CheckPlace(World, c.x, c.y, Direction.UP, row)) || !IsInRow(range, near)) continue;
            if (!Pay(row.facilityData.GetCosts())) return false;
            // Some only come from another building, such as the Hot Spring.
            if (!(row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) ? ChipPlaceSystem.EvolveChip(World, cell.x, cell.y, row)
                : ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, row, range, constructStart: true, constructEnd: false, animation: true))) return false;
            ChipPlaceSystem.SubFacilityStock(1, row);
            return true;
        }
        return false;
    }

    private static IEnumerable<Vector2D<int>> GetCells(Entity town) => Towns.EnumerateTownArea(town).SelectMany(area => CellUtil.EnumerateRange(area, Direction.DOWN));

    /// <summary>Buildings stand in rows, with a way above and below them and one across the rows.</summary>
    private static bool IsInRow(List<Vector2D<int>> range, Location hall) =>
        range.TrueForAll(c => (c.x - hall.x + 96) % 6 != 3 && (IsWay(c.x, c.y - 1) || range.Contains(new(c.x, c.y - 1))) && (IsWay(c.x, c.y + 1) || range.Contains(new(c.x, c.y + 1))));

    private static bool HasWayAround(Vector2D<int> cell, int width, int height) =>
        CellUtil.GetRect(cell.x - 1, cell.y - 1, width + 2, height + 2).All(c => IsWay(c.x, c.y) || MapSystem.GetMapChip(World.map, c.x, c.y, true)?.mapChip?.data.type == MapChipData.TYPE_BARRIER);

    /// <summary>Ground, road or wood: nothing that stays in the way.</summary>
    private static bool IsWay(int x, int y) => MapSystem.GetMapChip(World.map, x, y, true) is { isDestroyed: false, hasMapChip: true, hasConstruction: false } chip
        && chip.mapChip.data is
        {
            type: MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY or MapChipData.TYPE_ROAD or MapChipData.TYPE_PLANT or MapChipData.TYPE_ORE,
            category: not MapChipData.CATEGORY_WATER
        };
}
