namespace balance;

// Towns, plots and buildings, each at the place that the game itself proposes.
internal sealed partial class Player
{
    /// <summary>How many buildings or fields of each kind a town wants. Bread bushes are wanted most, as they also give wood.</summary>
    private const int OfAKind = 1, FirstFields = 2, Fields = 4, GrassFields = 8, BreadFields = 14;
    /// <summary>After how many minutes a full town is looked at again.</summary>
    private const int LongLook = 4;
    /// <summary>For so many people a town wants one more Warm Spring.</summary>
    private const int Bathers = 12;
    private const int Carts = 2;
    private const int Settlers = 3, NearGround = 16, StudioLead = 5;
    private const int BreadBush = 70, Woolweed = 73, NearlyFull = 80;

    /// <summary>Founds a town once somebody can be called to live there: without people it only stands in the way of building elsewhere.</summary>
    private void FoundTown()
    {
        MapChipData hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!;
        if (!hall.facilityData.CheckStock(1) || Towns.townsCache.Length > 0 && !Array.Exists(Data.jobData, row => row is { isFound: true } && CanCall(row)))
            return;
        if (!FindGround().Any(place => Place(hall, place.x, place.y, NearGround))) WaitFor("room for a town");
    }

    /// <summary>The middles of the districts that are awake, the quietest first: settlers are no fighters.</summary>
    private static IEnumerable<Location> FindGround()
    {
        if (Towns.townsCache.Length == 0) return [new Location(World.map.width - 23, World.map.height - 23)];
        AreaSystem areas = Game.Get<AreaSystem>();
        return Data.areaData.Where(row => areas.GetAreaState(row) == AreaData.STATE_EXPLORED).OrderBy(row => row.level)
            .Select(row => areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(row))!.Value))
            .Select(corner => new Location(corner.x + World.map.areaWidth / 2, corner.y + World.map.areaHeight / 2));
    }

    /// <summary>A house for everybody who has none. Who can run a new kind of shop comes first.</summary>
    private void GivePlots(Entity town)
    {
        Entity[] homeless = [.. GetHomeless(town).OrderByDescending(HasCalling).ThenBy(CountShops)];
        Entity[] lands = [.. World.GetSubSet(ComponentType.Land).entities.Where(land => Game.Get<LandSystem>().FindTown(land) == town)];
        foreach (Entity land in lands)
            if (land.land.Check(Land.FLAG_PLACE_ENTRANCE)) BuildDoor(land);
            else if (land.land.Check(Land.FLAG_GIVE) && homeless.Length > 0)
            {
                GivePlot(land, homeless[0]);
                return;
            }
        if (homeless.Length == 0 || lands.Any(land => land.land.Check(Land.FLAG_GIVE))) return;
        // At higher ranks the largest plot that can be spared is taken: a large house has room for lodgers, who then need less ground.
        MapChipData[] plots = FindPlots(town);
        MapChipData? plot = (game.Rank < Young ? null
            : plots.LastOrDefault(row => Array.TrueForAll(row.facilityData.GetCosts(), cost => IsSpare(town, cost)))) ?? plots.FirstOrDefault();
        // One or two people without a home can wait until the town is larger.
        if (plot == null)
        {
            if (homeless.Length >= Tents) WaitFor(GetPlotWait(town));
        }
        else if (!IsBusy) StakeOut(town, plot);
    }

    private static string GetPlotWait(Entity town)
    {
        MapChipData[] stock = Array.FindAll(Data.mapChipData, row => row is { category: MapChipData.CATEGORY_LAND, type: MapChipData.TYPE_COMMAND }
            && row.facilityData.CheckStock(1));
        return stock.Length == 0 ? "a plot to be given"
            : Array.Exists(stock, row => FitsStores(town, row.facilityData.GetCosts())) ? "ground for a plot" : "stores that hold what a plot takes";
    }

    private static bool FitsStores(Entity town, Cost[] costs) => Array.TrueForAll(costs, cost => cost.Value <= State.GetMaxPoint(cost.PointType, town));

    /// <summary>
    /// The plots in stock for which the town has a place, and stores large enough to hold what they cost; the smallest plot first. Looking for places takes
    /// long, so the answer is kept for some minutes.
    /// </summary>
    private MapChipData[] FindPlots(Entity town)
    {
        if (plots_.TryGetValue(town, out (MapChipData[] Found, double Until) last) && game.Minutes < last.Until
            && (game.Rank >= Settled || last.Found.Length == 0))
            return Array.FindAll(last.Found, row => row.facilityData.CheckStock(1));
        var plan = new TownPlan(World, town);
        MapChipData[] payable = Array.FindAll(Data.mapChipData, row => row is { category: MapChipData.CATEGORY_LAND, type: MapChipData.TYPE_COMMAND }
            && row.facilityData.CheckStock(1) && FitsStores(town, row.facilityData.GetCosts()));
        MapChipData[] found = [.. payable.Where(row => plan.HasPlace(row.sizeWidth, row.sizeHeight)).OrderBy(row => row.sizeWidth)];
        if (payable.Length > 0 && found.Length == 0) full_.Add(town);
        else full_.Remove(town);
        plots_[town] = (found, game.Minutes + (found.Length == 0 ? LongLook : 1));
        return found;
    }

    private readonly Dictionary<Entity, (MapChipData[] Found, double Until)> plots_ = [];
    /// <summary>Towns without room for another house.</summary>
    private readonly HashSet<Entity> full_ = [];

    /// <summary>Takes away the cottage of somebody who lives there alone and could have a house of their own trade instead.</summary>
    private void OpenShop(Entity town)
    {
        if (game.Minutes < nextShop_) return;
        // If the realm lacks a kind of house that suits a lodger's trade, the lodger moves out, to get such a house.
        if (TownSystem.GetResidents(World, town, inFrined: false).FirstOrDefault(e => e.resident.isLivingHouse && !LandSystem.IsHouseowner(e) && HasCalling(e)
            && !MarriageSystem.IsMarried(e)) is { } lodger) LandPlaceSystem.LeaveLodging(lodger.resident.land!, lodger);
        if (TownSystem.GetResidents(World, town, inFrined: false)
            .FirstOrDefault(e => e.resident.land is { isDestroyed: false, land: { isHouseSetupFinished: true, residents.Count: 1, houseData.jobGroup: -1 } }
            && LandSystem.IsHouseowner(e) && (HasCalling(e) || WantsSurveyor(town) && !GetBest().Contains(e) || IsCramped(e.resident.land))) is not { } keeper)
            return;
        nextShop_ = game.Minutes + Training;
        Game.Get<LandSystem>().DestroyLand(keeper.resident.land);
    }

    private double nextShop_;

    /// <summary>Where no plot fits any more, a house for one makes way for a kind that holds two.</summary>
    private bool IsCramped(Entity home) => home.land.capacity == 1 && full_.Contains(Game.Get<LandSystem>().FindTown(home)!)
        && Data.houseData.Any(row => row is { isFound: true, jobGroup: -1, type: HouseData.TYPE_HOUSE } && row.capacity[home.land.size] > 1);

    /// <summary>The shops that somebody could run. Shops that only collect things are left out, as they earn nothing.</summary>
    private static IEnumerable<HouseData> GetShops(Entity e) =>
        Data.houseData.Where(row => row is { isFound: true, type: HouseData.TYPE_STORE, craftCategory: not HouseData.CRAFT_CATEGORY_COLLECTION }
            && row.Check(HouseData.FLAG_CRAFTABLE) && row.CheckJob(e.human.job));

    /// <summary>Whether the realm lacks a kind of house for this person's trade, and can pay for one.</summary>
    private static bool HasCalling(Entity e) => LacksHouse(e.human.job);

    private static bool LacksHouse(JobData job) => Data.houseData.Any(row => row is { isFound: true, jobGroup: not -1 } && row.CheckJob(job)
        && CountHouses(row) == 0 && State.CheckCost([.. row.Costs]));

    private static int CountHouses(HouseData house) => World.GetSubSet(ComponentType.Land).entities.Count(land => land.land.houseData == house);

    private static int CountShops(Entity e) => GetShops(e).Select(CountHouses).DefaultIfEmpty(int.MaxValue).Min();

    private static bool IsBusy => Game.Get<ConstructionSystem>().GetConstructionCount() >= ChipPlaceSystem.GetCurrentConstructMax();

    private void GivePlot(Entity land, Entity owner)
    {
        HouseData? house = Data.houseData.Where(row => row is { isFound: true } && row.CheckJob(owner.human.job))
            .OrderByDescending(row => row.category == HouseData.CATEGORY_SURVEY && WantsSurveyor(owner.resident.town!))
            .ThenByDescending(row => row.jobGroup != -1)
            // A player who got this far tries every kind of house once.
            .ThenByDescending(row => game.Rank >= Settled && CountHouses(row) == 0 && !full_.Contains(owner.resident.town!))
            .ThenByDescending(row => row.capacity[land.land.size]).ThenBy(CountHouses)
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

    /// <summary>Ground, or road: nothing that stays in the way.</summary>
    private static bool IsWay(int x, int y) =>
        MapSystem.GetMapChip(World.map, x, y, building: true) is { isDestroyed: false, hasMapChip: true, hasConstruction: false } chip
        && chip.mapChip.data is
        {
            type: MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY or MapChipData.TYPE_ROAD,
            category: not MapChipData.CATEGORY_WATER
        };

    /// <summary>Places a plot where the game's own tool proposes it, and clears what grows there.</summary>
    private void StakeOut(Entity town, MapChipData plot)
    {
        LandPlaceSystem tool = Game.Get<LandPlaceSystem>();
        LookAt(town.town.townhall.cell.xi, town.town.townhall.cell.yi);
        tool.SetMapChipData(plot);
        tool.SetLandSize(plot.sizeWidth, plot.sizeHeight);
        tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        State.frmGame.ChangeState(GameForm.STATE_LAND_PLACE);
        List<Vector2D<int>> cells =
            CellUtil.GetRange(tool.cursorLocation.x - plot.sizeWidth / 2, tool.cursorLocation.y - plot.sizeHeight / 2, plot.sizeWidth, plot.sizeHeight,
                Direction.DOWN);
        State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Towns.SetCurrentTown(town);
        if (Towns.SearchTown(cells[0].x, cells[0].y) != town || !cells.TrueForAll(cell => tool.CheckPlace(cell) || IsWay(cell.x, cell.y) || IsHedge(cell)))
        {
            // No place will turn up soon, so the town counts as full for some minutes.
            plots_[town] = ([], game.Minutes + LongLook);
            if (GetHomeless(town).Length >= Tents) WaitFor("room for a plot");
        }
        else if (!Pay(plot.facilityData.GetCosts()))
        {
            WaitFor("materials for a plot");
            plotAsked_ ??= game.Minutes;
        }
        else
        {
            foreach (Vector2D<int> cell in cells.Where(cell => !tool.CheckPlace(cell))) DestructSystem.DestructChip(World, cell.x, cell.y, [cell]);
            tool.Place(plot, cells[0].x, cells[0].y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
            plots_.Clear();
            plotAsked_ = null;
        }
    }

    /// <summary>Since when a town waits for the materials of a plot. Smaller things, which would use them up again and again, have to wait then.</summary>
    private double? plotAsked_;
    /// <summary>Once a plot has waited so many minutes for its materials, smaller things aren't built.</summary>
    private const int PlotPatience = 1;

    /// <summary>Whether a building helps to pay for plots, which take wood and grass: stores do, and fields of grass.</summary>
    private static bool IsForPlots(MapChipData row) => row.type == MapChipData.TYPE_WAREHOUSE
        || row is { type: MapChipData.TYPE_FARMING, facilityData.dataId: Woolweed };

    private bool SavesForPlot => game.Rank < Young && game.Minutes - plotAsked_ > PlotPatience;

    private static bool IsHedge(Vector2D<int> cell) =>
        MapSystem.GetMapChip(World, cell, building: true) is { hasMapChip: true, mapChip.data.type: MapChipData.TYPE_BARRIER };

    internal static void LookAt(int xi, int yi)
    {
        Vector2D<int> point = Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ);
        State.frmGame.SetCursor(point.x, point.y);
    }

    /// <summary>
    /// Builds what the town lacks and can pay. A material that the next rank lacks is only used for urgent buildings, and for more room to store it.
    /// </summary>
    private void Build(Entity town)
    {
        if (IsBusy) return;
        CellComponent hall = town.town.townhall.cell;
        bool savesForMine = false;
        foreach (MapChipData row in Data.mapChipData.OrderByDescending(IsUrgent))
        {
            if (row == null || !row.Check(MapChipData.FLAG_PLACABLE) || !row.facilityData.CheckStock(1) || Count(town, row) >= GetWanted(town, row)
                || IsBeingBuilt(row)) continue;
            Cost[] costs = row.facilityData.GetCosts();
            // Only for the first building of its kind a missing material counts as a wait: players hardly mind when another one is late.
            if (!State.CheckCost(costs))
            {
                if (!IsThere(row)) WaitFor("material for " + row.name);
                // Until the first mine can be paid, less urgent buildings wait: they would use up the materials for the mine again and again.
                savesForMine |= IsFirstMine(row);
            }
            else if (!IsUrgent(row) && (savesForMine || SavesForPlot && !IsForPlots(row)
                || costs.Any(cost => cost.PointType == saved_) && !IsStoreOf(row, saved_)
                || game.Rank >= Young && row.type != MapChipData.TYPE_WAREHOUSE && !Array.TrueForAll(costs, cost => IsSpare(town, cost)))) continue;
            else if (row.type == MapChipData.TYPE_FURNITURE ? Furnish(town, row)
                : Place(row, hall.xi, hall.yi)) return;
            // Some things never find room, which is no trouble: more ground for a town as wide as it gets, a fishing spot without a pond, a Dozer's corner in a
            // small house.
            else if (!row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND | FacilityData.FLAG_MONSTER_EGG_SETTABLE)
                && row.category != MapChipData.CATEGORY_FISHING_SPOT)
                WaitFor("room for " + row.name);
        }
    }

    /// <summary>
    /// Springs for the hurt don't wait, nor does what lovers need. The first mine and the first shed for studies are worth more than they cost.
    /// </summary>
    private bool IsUrgent(MapChipData? row) =>
        HealsAll(row) || row is { category: MapChipData.CATEGORY_BABY_BED } or { id: Define.CHURCH_DATA_ID } || IsFirstMine(row)
        || row is { category: MapChipData.CATEGORY_LAB } && !IsThere(row);

    private bool IsFirstMine(MapChipData? row) => row is { category: MapChipData.CATEGORY_MINE } && !IsThere(row);

    private bool IsThere(MapChipData row) => standing_.Keys.Any(place => place.Chip == row.id);

    private static bool HealsAll(MapChipData? row) => row?.facilityData?.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY) == true;

    /// <summary>
    /// Raises the level of one kind of building, if the town has plenty of the materials for it. The lowest level comes first, but workshops are kept ahead of
    /// the others, as better workshops make better gear.
    /// </summary>
    private void Improve(Entity town)
    {
        foreach (Entity e in World.GetSubSet(ComponentType.Facility).entities.Where(e => e.facility.belongTown == town && FacilitySystem.CanLevelUp(e)
            && (e.mapChip.data.Check(MapChipData.FLAG_PLACABLE) || VisitorSystem.IsPort(e) || IsStudio(e) || e.facility.isLocked))
            .DistinctBy(e => e.mapChip.dataId).OrderByDescending(e => e.facility.isLocked)
            .ThenBy(e => e.facility.data.level / (IsStudio(e) ? StudioLead : 1)).ToArray())
        {
            Cost[] costs = e.facility.data.GetLvupCosts(e.facility.limitLevel);
            // An old ruin is opened as soon as that can be paid.
            if (costs.Length == 0 || !Array.TrueForAll(costs, cost => IsPlenty(town, cost) || (IsStudio(e) || e.facility.isLocked) && IsSpare(town, cost))
                || !GetSpareParts(town, e)
                || !Pay(costs)) continue;
            Game.Get<UpgradeSystem>().Upgrade(e);
            return;
        }
    }

    private static bool IsStudio(Entity e) => e.mapChip.data.category == MapChipData.CATEGORY_STUDIO;

    /// <summary>Whether the town can pay a cost and still keeps what its next rank will cost.</summary>
    private static bool IsSpare(Entity town, Cost cost)
    {
        FacilityComponent hall = town.town.townhall.facility;
        return State.GetPoint(cost.PointType, town) - cost.Value >= hall.data.EnumerateLvupCost(hall.limitLevel).ElementAtOrDefault(cost.PointType);
    }

    private bool IsPlenty(Entity town, Cost cost) =>
        cost.PointType != saved_ && State.GetPoint(cost.PointType, town) is var stock && stock >= cost.Value
            && stock * 100 >= State.GetMaxPoint(cost.PointType, town) * NearlyFull;

    private static bool IsStoreOf(MapChipData row, int material) =>
        row.type == MapChipData.TYPE_WAREHOUSE && Data.warehouseData[row.facilityData.dataId].materialType == material;

    /// <summary>How many of a kind a town should have.</summary>
    private int GetWanted(Entity town, MapChipData row)
    {
        // Only one person at a time gets well in a spring, so large towns want several. But first each town needs one.
        if (HealsAll(row) && !row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) && CountSprings(town) is > 0 and var springs)
            return springs <= CountPeople(town) / Bathers && Towns.townsCache.All(other => CountSprings(other) > 0) ? Count(town, row) + 1 : 0;
        // Where no plot fits any more, the town needs ground.
        if (row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) && row.category != MapChipData.CATEGORY_TOWN_HALL && full_.Contains(town))
            return Count(town, row) + 1;
        switch (row.type)
        {
            case MapChipData.TYPE_BUILDING when row.category == MapChipData.CATEGORY_LAB:
                return Math.Max(CountThinkers(town), OfAKind);
            // The first town uses up more than the others, so it gets carts that bring what other towns have too much of.
            case MapChipData.TYPE_BUILDING when row.category == MapChipData.CATEGORY_CART_PARK && town == Towns.townsCache[0] && game.Rank >= Settled:
                return Carts;
            case MapChipData.TYPE_BUILDING when row.category is not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_SIGNBOARD
                or MapChipData.CATEGORY_TORCH):
                return OfAKind;
            case MapChipData.TYPE_PASTURE:
                return Fields;
            case MapChipData.TYPE_FARMING:
                return Math.Min(FirstFields + 2 * Param.GetValue(town, Param.Rank),
                    row.facilityData.dataId switch { BreadBush => BreadFields, Woolweed => GrassFields, _ => Fields });
            case MapChipData.TYPE_WAREHOUSE:
                int material = Data.warehouseData[row.facilityData.dataId].materialType,
                    limit = Data.rankData[Param.GetValue(town, Param.Rank)].maxWarehouseNums[material];
                return IsRoomWanted(town, material) ? Math.Min(Count(town, row) + 1, limit) : 0;
            case MapChipData.TYPE_FURNITURE:
                return FindHome(town, row) != null ? Count(town, row) + 1 : 0;
            default:
                return 0;
        }
    }

    private int CountSprings(Entity town) => Data.mapChipData.Where(HealsAll).Sum(row => Count(town, row));

    /// <summary>Whether a material needs more room than there is: for the next rank's cost, or for what comes in.</summary>
    private static bool IsRoomWanted(Entity town, int material)
    {
        int room = State.GetMaxPoint(material, town);
        FacilityComponent hall = town.town.townhall.facility;
        return State.GetPoint(material, town) * 100 >= room * NearlyFull || hall.data.EnumerateLvupCost(hall.limitLevel).ElementAtOrDefault(material) > room;
    }

    /// <summary>How many of each building every town has, counted anew now and then.</summary>
    private readonly Dictionary<(Entity Town, int Chip), int> standing_ = [];

    private void CountBuildings()
    {
        standing_.Clear();
        foreach (Entity e in World.GetSubSet(ComponentType.Facility))
            if (e is { hasMapChip: true, hasConstruction: false, facility: { belongTown: { } town, isLocked: false } })
                standing_[(town, e.mapChip.dataId)] = standing_.GetValueOrDefault((town, e.mapChip.dataId)) + 1;
    }

    private int Count(Entity town, MapChipData row) => standing_.GetValueOrDefault((town, row.id));

    private static bool IsBeingBuilt(MapChipData row) => World.GetSubSet(ComponentType.Construction).entities.Any(site => site.construction.data == row);

    /// <summary>
    /// Builds something at the place that the game's own tool proposes while the player looks at the given cell. False when there's no room, or when the costs
    /// can't be paid.
    /// </summary>
    /// <param name="reach">The greatest distance between that cell and the place.</param>
    private static bool Place(MapChipData row, int xi, int yi, int reach = int.MaxValue)
    {
        Entity? town = Towns.currentTown;
        LookAt(xi, yi);
        ChipPlaceSystem tool = Game.Get<ChipPlaceSystem>();
        tool.SetMapChipData(row);
        State.frmGame.ChangeState(GameForm.STATE_BUILD);
        List<Vector2D<int>> cells = tool.GetRange();
        bool isFree = tool.CheckPlace(cells) && Math.Abs(cells[0].x - xi) + Math.Abs(cells[0].y - yi) <= reach;
        State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Towns.SetCurrentTown(town);
        if (!isFree || !Pay(row.facilityData.GetCosts())) return false;
        // Some, such as the Hot Spring, can only be made from another building.
        if (!(row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) ? ChipPlaceSystem.EvolveChip(World, cells[0].x, cells[0].y, row)
            : ChipPlaceSystem.PlaceChip(World, cells[0].x, cells[0].y, Direction.UP, row, cells, constructStart: true, constructEnd: false, animation: true)))
            return false;
        ChipPlaceSystem.SubFacilityStock(1, row);
        return true;
    }
}
