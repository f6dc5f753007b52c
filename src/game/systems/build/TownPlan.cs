namespace ecs;

/// <summary>How a town is laid out: its houses stand around a square, where the other buildings are.</summary>
internal sealed class TownPlan
{
    /// <summary>The town's square reaches so many cells beyond the hall's fence.</summary>
    private const int Square = 4;

    private readonly World world_;
    private readonly Entity town_;
    private readonly Entity? moving_;
    private readonly (Vector2D<int> Cell, int Reach)? widening_;
    private readonly int left_, top_, width_, height_;
    private readonly HashSet<(int, int)> doorsteps_ = [];
    private readonly List<Plot> doorless_ = [];
    private readonly (int X, int Y, int Right, int Bottom) square_;
    private bool clearsHedge_;

    private bool HasGrown => TownSystem.GetTownAreaExpansionRadius(town_.town.townhall) > town_.town.townhall.mapChip.data.facilityData.validRange;

    /// <param name="moving">A plot whose ground counts as free.</param>
    /// <param name="widening">Where a building that widens the town is still to be built, and how many cells to each side of it the town then has.</param>
    public TownPlan(World world, Entity town, Entity? moving = null, (Vector2D<int> Cell, int Reach)? widening = null)
    {
        (world_, town_, moving_, widening_) = (world, town, moving, widening);
        List<Rect> areas = [.. world.GetSystem<TownSystem>().EnumerateTownArea(town)];
        if (widening is var (hut, reach)) areas.Add(new Rect(hut.x - reach, hut.y - reach, 2 * reach + 1, 2 * reach + 1));
        // The plan reaches a cell beyond the town's ground, as people can get past there.
        (left_, top_) = (areas.Min(area => area.x) - 1, areas.Min(area => area.y) - 1);
        (width_, height_) = (areas.Max(area => area.x + area.width) + 1 - left_, areas.Max(area => area.y + area.height) + 1 - top_);
        MapChipRectComponent hall = town.town.townhall.mapChipRect;
        square_ = (hall.xi - 1 - Square, hall.yi - 1 - Square, hall.xi + hall.width + Square, hall.yi + hall.height + Square);
        foreach (LandComponent land in EnumeratePlots())
            if (land != moving?.land) LookAtPlot(land);
    }

    private IEnumerable<LandComponent> EnumeratePlots() => world_.GetSubSet(ComponentType.Land).entities.Select(e => e.land);

    private void LookAtPlot(LandComponent land)
    {
        bool hasDoor = false;
        foreach (Vector2D<int> cell in CellUtil.GetRect(land.xi, land.yi, land.width, land.height))
        {
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is not
                {
                    isDestroyed: false, hasMapChip: true,
                    mapChip.data.type: MapChipData.TYPE_ENTRANCE
                }) continue;
            hasDoor = true;
            foreach (Vector2D<int> step in Direction.OFFSETS) doorsteps_.Add((cell.x + step.x, cell.y + step.y));
        }
        if (!hasDoor) doorless_.Add(new Plot(land.xi - left_, land.yi - top_, land.width, land.height));
    }

    /// <summary>The upper left cell of the best place for a plot, and null when the town has none.</summary>
    public Vector2D<int>? FindPlace(int width, int height, Vector2D<int> near) => Find(width, height, near)?.Place;

    private (Vector2D<int> Place, int Room)? Find(int width, int height, Vector2D<int> near)
    {
        if ((Find(keepsSquare: true, PlotGround.Free) ?? Find(keepsSquare: false, PlotGround.Free) ?? Find(keepsSquare: true, PlotGround.Wild)
            ?? FindBeyondHedge()) is not var (place, room)) return null;
        return (new(place.x + left_, place.y + top_), room);

        // If the town has grown beyond its old hedge, a plot may also take the place of that hedge.
        (Vector2D<int> Place, int Room)? FindBeyondHedge()
        {
            if (!HasGrown) return null;
            clearsHedge_ = true;
            (Vector2D<int> Place, int Room)? found = Find(keepsSquare: true, PlotGround.Wild);
            clearsHedge_ = false;
            return found;
        }

        (Vector2D<int> Place, int Room)? Find(bool keepsSquare, PlotGround least) =>
            Lay(keepsSquare).FindPlace(width, height, near.x - left_, near.y - top_, least);
    }

    /// <summary>Whether a plot fits before anything is cleared away.</summary>
    public bool HasFreePlace(int width, int height) => Lay(false).HasPlace(width, height);

    /// <summary>Whether there's any room for a plot, which is quicker to find out than the best place.</summary>
    public bool HasPlace(int width, int height) =>
        Lay(false).HasPlace(width, height) || Lay(false).HasPlace(width, height, PlotGround.Wild) || FindPlace(width, height, new(left_, top_)) != null;

    /// <summary>
    /// A better place for a plot of the town, and how many other plots would still fit then. Null when no place leaves room for more of them than the present
    /// one.
    /// </summary>
    public static (Vector2D<int> Place, int Room)? FindBetterPlace(World world, Entity land)
    {
        if (world.GetSystem<LandSystem>().FindTown(land) is not { isDestroyed: false } town) return null;
        LandComponent l = land.land;
        return new TownPlan(world, town, land).Find(l.width, l.height, new(l.xi + l.width / 2, l.yi + l.height / 2)) is { } better
            && better.Room > new TownPlan(world, town).CountRoom() ? better : null;
    }

    /// <summary>The cells on which houses can still stand.</summary>
    public HashSet<(int, int)> FindRoom() =>
        [.. Lay(true).FindRoom().SelectMany(plot => CellUtil.GetRange(plot.X + left_, plot.Y + top_, plot.Width, plot.Height, Direction.DOWN))
            .Select(cell => (cell.x, cell.y))];

    /// <summary>The cells around the plots, where doors lead.</summary>
    public IEnumerable<(int, int)> FindWaysBesidePlots() => EnumeratePlots()
        .SelectMany(land => CellUtil.GetRect(land.xi - 1, land.yi - 1, land.width + 2, land.height + 2, excludeCorner: true)).Select(cell => (cell.x, cell.y));

    public int CountRoom() => Lay(true).CountRoom();

    /// <summary>Tells the player what to do when no plot fits into the town any more.</summary>
    public static string GetFullText(World world, Entity town) => GetFullText(world, town, out _);

    /// <param name="way">The building or the study that the text names.</param>
    public static string GetFullText(World world, Entity town, out BaseData? way)
    {
        way = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL);
        if (way is MapChipData { facilityData.hasStock: true })
            return Language.LT("No plot fits in <0>. Start a<br>new town: you have a Town Hall.", town.town.shownName);
        MapChipData? hut = FindWidener();
        // Whether anything can widen the town: between the sea and a neighbour nothing does.
        bool canGrow = (hut ?? Array.Find(Data.mapChipData, chip => chip != null && chip.Check(MapChipData.FLAG_PLACABLE) && Widens(chip))) is { } kind
            && ChipPlaceSystem.FindWidening(world, town, kind) != null;
        way = !canGrow ? null : hut != null ? hut : world.GetSystem<ResearchSystem>().FindStudyThatBrings(Widens);
        return way == hut && hut != null
            ? Language.LT("No plot fits in <0>. At its<br>edge, a <1> widens it.", town.town.shownName + "\t" + hut.name)
            : way is ResearchData study
            ? Language.LT("No plot fits in <0>. Study<br><1>: then it grows.", town.town.shownName + "\t" + study.nameText)
            : Language.LT("No plot fits in <0>. Some<br>districts bring a new Town Hall.", town.town.shownName);
    }

    /// <summary>Whether a chip gives a town more ground. A hall doesn't: it begins a town of its own.</summary>
    public static bool Widens(MapChipData chip) =>
        chip.category != MapChipData.CATEGORY_TOWN_HALL && chip.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND);

    /// <summary>A building that widens a town, if the player has one in stock.</summary>
    public static MapChipData? FindWidener() =>
        Array.Find(Data.mapChipData, chip => chip is { isFound: true, facilityData.hasStock: true } && chip.Check(MapChipData.FLAG_PLACABLE) && Widens(chip));

    /// <summary>A plot may reach into a neighbour's ground, but belongs to the town that has its upper left cell.</summary>
    private PlotPlan Lay(bool keepsSquare) =>
        new(width_, height_, (x, y) => Look(x + left_, y + top_, keepsSquare), (x, y) => IsOwn(x + left_, y + top_), doorless_);

    private bool IsOwn(int x, int y) => world_.GetSystem<TownSystem>().SearchTown(x, y) == town_ || IsGained(x, y);

    private bool IsGained(int x, int y) => widening_ is var (cell, reach) && Math.Abs(x - cell.x) <= reach && Math.Abs(y - cell.y) <= reach
        && world_.GetSystem<TerritorySystem>().IsTerritory(x, y) && world_.GetSystem<TownSystem>().SearchTown(x, y) == null;

    private PlotGround Look(int x, int y, bool keepsSquare)
    {
        if (MapSystem.GetMapChip(world_.map, x, y, building: true) is not { isDestroyed: false, hasMapChip: true } chip) return PlotGround.Closed;
        MapChipData data = chip.mapChip.data;
        Entity? land = world_.GetSystem<LandSystem>().SearchLand(x, y);
        if (land != null && land != moving_ || data.category is MapChipData.CATEGORY_WATER or MapChipData.CATEGORY_TOWN_HALL
            || data.type == MapChipData.TYPE_TOWNHALL_BOUNDARY) return PlotGround.Closed;
        if (world_.GetSystem<AreaSystem>().GetAreaState(x, y) != AreaData.STATE_EXPLORED) return PlotGround.Passable;
        bool isGained = IsGained(x, y);
        if (!isGained && !TownSystem.IsTownTerritory(town_, x, y) || widening_ is var (hut, _) && (hut.x, hut.y) == (x, y)) return PlotGround.Passable;
        bool isKept = keepsSquare && x >= square_.X && x <= square_.Right && y >= square_.Y && y <= square_.Bottom || doorsteps_.Contains((x, y));
        if (land != null || (isGained ? LandPlaceSystem.IsOpenGround(data) : world_.GetSystem<LandPlaceSystem>().CheckPlace(x, y)))
            return isKept ? PlotGround.Open : PlotGround.Free;
        if (data is { type: MapChipData.TYPE_TERRAIN, layer: MapChipData.LAYER_BOTTOM } && world_.GetSystem<TerritorySystem>().IsTerritory(x, y))
            return isKept ? PlotGround.Open : PlotGround.Wild;
        if (clearsHedge_ && data.type == MapChipData.TYPE_BARRIER) return PlotGround.Wild;
        return data.type == MapChipData.TYPE_ROAD ? PlotGround.Open : PlotGround.Passable;
    }
}
