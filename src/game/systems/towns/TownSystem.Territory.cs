namespace ecs;

// A town's territory is all that lies around its hall and around the chips that widen it.
public sealed partial class TownSystem
{
    /// <summary>By town id: the building sites of chips that will widen the town. Towns founded since the save was loaded are missing.</summary>
    [NotSerialized] private Dictionary<int, List<Entity>> constructingExpansionChipTable_ = [];

    /// <summary>Where territories overlap, the older town has the cell.</summary>
    public Entity? SearchTown(int xi, int yi)
    {
        foreach (Entity town in townsByCell_.GetCandidates(xi, yi))
            if (IsTownTerritory(town, xi, yi)) return town;
        return null;
    }

    /// <summary>The town on whose ground the map cursor is. Where territories overlap, the current town comes first.</summary>
    internal Entity? FindTownAtCursor()
    {
        Vector2D<int> cell = MapCursor.GetCell(world_);
        return IsTownTerritory(currentTown, cell.x, cell.y) ? currentTown : SearchTown(cell.x, cell.y);
    }

    public Entity? SearchTown(int townId)
    {
        foreach (Entity town in subset_.Span)
            if (town.town.id == townId) return town;
        return null;
    }

    public Entity? SearchTown(Entity townhall)
    {
        foreach (Entity town in subset_.Span)
            if (town.town.townhall == townhall) return town;
        return null;
    }

    public IEnumerable<Entity> SearchTowns(int xi, int yi)
    {
        foreach (Entity town in townsByCell_.GetCandidates(xi, yi))
            if (IsTownTerritory(town, xi, yi)) yield return town;
    }

    public Entity? SearchNearestTown(int xi, int yi, bool limitsOfDistance)
    {
        Entity? nearest = null;
        int shortest = int.MaxValue;
        foreach (Entity town in townsCache)
        {
            CellComponent hall = town.town.townhall.cell;
            int distance = CellUtil.MeasureManhattanDistance(xi, yi, hall.xi, hall.yi);
            if (distance >= shortest || (limitsOfDistance && distance > Define.MAX_ATTACK_DISTANCE_TO_TOWN)) continue;
            nearest = town;
            shortest = distance;
        }
        return nearest;
    }

    public static bool IsTownTerritory(Entity? town, int xi, int yi)
    {
        if (town.IsNullOrDestroyed()) return false;
        foreach (Entity chip in town.town.territoryChips)
            if (IsInExpansionRect(chip, xi, yi)) return true;
        return false;
    }

    public bool IsTownTerritory(int xi, int yi) => SearchTown(xi, yi) != null;

    private bool WidensTown(Entity chip)
    {
        foreach (Entity town in townsCache)
            if (town.hasTown && town.town.territoryChips.Contains(chip)) return true;
        return false;
    }

    /// <summary>To be called when a building that widens a town has turned into another kind of building.</summary>
    public void ForgetTerritories() => townsByCell_.Forget();

    public bool IsOutOfTownTerritory(int xi, int yi) => !IsTownTerritory(xi, yi);

    public static Rect GetTownAreaExpansionRect(Entity chip)
    {
        chip = FirstChip(chip);
        int radius = GetTownAreaExpansionRadius(chip);
        MapChipRectComponent? rect = chip.mapChipRect;
        return rect == null
            ? RectUtil.GetRangeRect(chip.cell.xi, chip.cell.yi, 1, 1, radius)
            : RectUtil.GetRangeRect(rect.xi, rect.yi, rect.width, rect.height, radius);
    }

    private static int GetRankReach(int rank) => rank / Define.TOWN_AREA_EXPANSION_RANK_INTERVAL * Define.TOWN_AREA_EXPANSION_NUM;

    internal static int HighestRankReach => GetRankReach(HighestRank);

    /// <summary>The hall of a town reaches further with every tenth rank.</summary>
    public static int GetTownAreaExpansionRadius(Entity chip)
    {
        chip = FirstChip(chip);
        MapChipData data = chip.construction?.data ?? chip.mapChip.data;
        int radius = data.facilityData.validRange;
        if (data.category == MapChipData.CATEGORY_TOWN_HALL && chip.facility?.belongTown is { isDestroyed: false } town)
            radius += GetRankReach(Param.GetValue(town, Param.Rank));
        return radius;
    }

    /// <summary>The rectangles of a town's territory as far as they lie on the map.</summary>
    public IEnumerable<Rect> EnumerateTownArea(Entity town)
    {
        (int mapWidth, int mapHeight) = (world_.map.width, world_.map.height);
        foreach (Entity chip in town.town.territoryChips)
        {
            Rect rect = GetTownAreaExpansionRect(chip);
            yield return new Rect(
                Math.Clamp(rect.x, 0, mapWidth - 1),
                Math.Clamp(rect.y, 0, mapHeight - 1),
                Math.Max(Math.Min(rect.width, mapWidth - rect.x), 1),
                Math.Max(Math.Min(rect.height, mapHeight - rect.y), 1));
        }
    }

    public IEnumerable<Rect> EnumerateAllTownsArea()
    {
        foreach (Entity town in townsCache)
            foreach (Rect rect in EnumerateTownArea(town)) yield return rect;
    }

    /// <summary>The realm's land that no town has.</summary>
    public IEnumerable<Location> EnumerateLocationsOutOfTownTerritory()
    {
        TerritorySystem territory = world_.GetSystem<TerritorySystem>();
        for (int y = 0; y < world_.map.height; y++)
            for (int x = 0; x < world_.map.width; x++)
                if (territory.IsTerritory(x, y) && IsOutOfTownTerritory(x, y)) yield return new Location(x, y);
    }

    /// <summary>Whether a cell belongs to a town because of a chip that widens the town, and not only because of its hall.</summary>
    public bool ContainsExpansionChip(Entity? town, int xi, int yi, bool containsConstruction)
    {
        if (town.IsNullOrDestroyed()) return false;
        foreach (Entity chip in town.town.territoryChips)
            if (chip.mapChip?.data.category != MapChipData.CATEGORY_TOWN_HALL && IsInExpansionRect(chip, xi, yi))
                return true;
        return containsConstruction && IsConstructingExpansionChipArea(xi, yi);
    }

    public bool ContainsExpansionChip(int xi, int yi, bool containsConstruction)
    {
        foreach (Entity town in townsCache)
            if (ContainsExpansionChip(town, xi, yi, containsConstruction)) return true;
        return false;
    }

    public List<Entity>? GetConstructingExpansionChips(Entity? town) =>
        town.IsAlive() ? constructingExpansionChipTable_.GetValueOrDefault(town.town.id) : null;

    public bool IsConstructingExpansionChipArea(int xi, int yi)
    {
        foreach (Entity site in GetConstructingExpansionChips(SearchTown(xi, yi)) ?? [])
            if (IsInExpansionRect(site, xi, yi)) return true;
        return false;
    }

    private void CreateConstructingExpansionChipTable(Subset sites)
    {
        constructingExpansionChipTable_ = [];
        foreach (Entity town in townsCache)
            constructingExpansionChipTable_[town.town.id] =
                [.. sites.entities.Where(site => Expands(site.construction) && IsTownTerritory(town, site.cell.xi, site.cell.yi))];
    }

    private void AddConstructingExpansionChip(Entity site, ConstructionComponent construction)
    {
        if (Expands(construction)) GetConstructingExpansionChips(SearchTown(site.cell.xi, site.cell.yi))?.Add(site);
    }

    private void RemoveConstructingExpansionChip(Entity site, ConstructionComponent construction)
    {
        if (Expands(construction) && site.hasCell)
            GetConstructingExpansionChips(SearchTown(site.cell.xi, site.cell.yi))?.Remove(site);
    }

    private static bool Expands(ConstructionComponent construction) =>
        construction.data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND);

    /// <summary>On a building site of several cells, the chip of the first cell, which alone knows what is built. Otherwise the given chip.</summary>
    private static Entity FirstChip(Entity chip)
    {
        while (chip.construction is { } construction && !construction.IsParent(chip)
            && MapSystem.GetMapChip(chip.world.map, construction.parentXi, construction.parentYi, building: true) is { } parent && parent != chip)
            chip = parent;
        return chip;
    }

    private static bool IsInExpansionRect(Entity chip, int xi, int yi)
    {
        if (chip.IsNullOrDestroyed()) return false;
        chip = FirstChip(chip);
        int radius = GetTownAreaExpansionRadius(chip);
        (int x, int y, int width, int height) = chip.mapChipRect is { } rect
            ? (rect.xi, rect.yi, rect.width, rect.height) : (chip.cell.xi, chip.cell.yi, 1, 1);
        return xi >= x - radius && xi < x + width + radius && yi >= y - radius && yi < y + height + radius;
    }

    // Offered, but not used by this game.

    /// <summary>A cell comes once for each chip that reaches it.</summary>
    public IEnumerable<Location> EnumerateLocationsOfTownTerritory()
    {
        foreach (Entity town in townsCache)
            foreach (Entity chip in town.town.territoryChips)
            {
                Rect rect = GetTownAreaExpansionRect(chip);
                int right = Math.Min(rect.x + rect.width, world_.map.width);
                int bottom = Math.Min(rect.y + rect.height, world_.map.height);
                for (int y = Math.Max(rect.y, 0); y < bottom; y++)
                    for (int x = Math.Max(rect.x, 0); x < right; x++) yield return new Location(x, y);
            }
    }
}
