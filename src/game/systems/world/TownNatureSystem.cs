namespace ecs;

/// <summary>What can be gathered within each town, so that gatherers needn't search the map.</summary>
public sealed class TownNatureSystem(World world) : BaseSystem(world), IInitSystem
{
    [NotSerialized] private readonly Dictionary<int, HashSet<Entity>> townNatureTable_ = [];

    public void Init(World world)
    {
        foreach (Entity town in Towns.townsCache)
            foreach (Rect area in Towns.EnumerateTownArea(town)) AddNaturesInRect(town.town.id, area);
        world.AddEventHandler<TownArea>(EventType.AddTownArea, OnAddTownArea);
        world.AddEventHandler<TownArea>(EventType.RemoveTownArea, OnRemoveTownArea);
        world.AddEventHandler<object[]>(EventType.ChangeMapChip, OnChangeMapChip);
        world.AddEventHandler<object[]>(EventType.ChangeMapChips, args => OnChangeMapChips((List<Entity>)args[0]));
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>>(EventType.ReplaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, cells => UpdateGround(cells.Select(cell => (cell.x, cell.y))));
        world.AddEventHandler<Entity>(EventType.GrowNature, OnGrowNature);
        world.AddEventHandler<EntityDestroyedEventArgs>(EventType.EntityDestroyed, OnEntityDestroyed);
    }

    private TownSystem Towns => world_.GetSystem<TownSystem>();

    /// <summary>Whether something counts as a town's nature: a tree, rock or plant, or a chip to gather from on which none of these stands.</summary>
    public static bool CanAddNature(Entity? e) =>
        MaterialSystem.IsNature(e) || e.IsAlive() && e.hasMapChip && MaterialSystem.CanGather(e) && !MaterialSystem.HasNatureChild(e);

    public bool AddNature(int townId, Entity? e)
    {
        if (e.IsNullOrDestroyed() || !CanAddNature(e)) return false;
        if (!townNatureTable_.TryGetValue(townId, out HashSet<Entity>? natures)) townNatureTable_[townId] = natures = [];
        return natures.Add(e);
    }

    public bool RemoveNature(int townId, Entity? e) =>
        e.IsAlive() && townNatureTable_.TryGetValue(townId, out HashSet<Entity>? natures) && natures.Remove(e);

    private Entity? GetCandidate(int xi, int yi)
    {
        Entity? chip = MapSystem.GetMapChip(world_.map, xi, yi, building: true);
        return chip == null ? null : MaterialSystem.GetNature(chip) ?? chip;
    }

    public void AddNaturesInRect(int townId, Rect rect)
    {
        foreach (var cell in CellUtil.EnumerateRange(rect, Direction.DOWN)) AddNature(townId, GetCandidate(cell.x, cell.y));
    }

    public void RemoveNaturesInRect(int townId, Rect rect)
    {
        foreach (var cell in CellUtil.EnumerateRange(rect, Direction.DOWN)) RemoveNature(townId, GetCandidate(cell.x, cell.y));
    }

    public IEnumerable<Entity> EnumerateNaturesInTown(Entity town) => GetNatures(town)?.Where(IsThere) ?? [];

    /// <summary>What can be gathered in a town. Some of it may be gone already: ask <see cref="IsThere"/>.</summary>
    internal HashSet<Entity>? GetNatures(Entity town) => townNatureTable_.GetValueOrDefault(town.town.id);

    internal static bool IsThere(Entity nature) => nature is { isDestroyed: false, hasCell: true };

    private void OnAddTownArea(TownArea area) => AddNaturesInRect(area.town.town.id, area.rect);

    private void OnRemoveTownArea(TownArea area) => RemoveNaturesInRect(area.town.town.id, area.rect);

    private void OnChangeMapChip(object[] args) => OnChangeMapChips([(Entity)args[0]]);

    private void OnChangeMapChips(List<Entity> chips)
    {
        foreach (Entity town in Towns.townsCache)
        {
            int townId = town.town.id;
            if (!townNatureTable_.ContainsKey(townId)) continue;
            foreach (Entity chip in chips)
            {
                if (chip.IsNullOrDestroyed() || !TownSystem.IsTownTerritory(town, chip.cell.xi, chip.cell.yi)) continue;
                if (!AddNature(townId, chip) && !CanAddNature(chip)) RemoveNature(townId, chip);
            }
        }
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (chip is { isDestroyed: false, hasMapChipRect: true })
                UpdateGround(CellUtil.EnumerateRange(chip.mapChipRect.ToRect(), Direction.DOWN).Select(cell => (cell.x, cell.y)));
    }

    /// <summary>Updates what can be gathered on these cells: nothing that lies under a building.</summary>
    private void UpdateGround(IEnumerable<(int X, int Y)> cells)
    {
        foreach ((int x, int y) in cells)
            foreach (Entity town in Towns.SearchTowns(x, y))
            {
                Entity? ground = MapSystem.GetMapChip(world_.map, x, y, building: false);
                if (MapSystem.GetMapChip(world_.map, x, y, building: true) != ground) RemoveNature(town.town.id, ground);
                else AddNature(town.town.id, GetCandidate(x, y));
            }
    }

    private void OnGrowNature(Entity e)
    {
        if (Towns.SearchTown(e.cell.xi, e.cell.yi) is { } town) AddNature(town.town.id, e);
    }

    private void OnEntityDestroyed(EntityDestroyedEventArgs args)
    {
        Entity e = args.Entity;
        if (!MaterialSystem.IsNature(e)) return;
        Entity[] towns = [.. Towns.SearchTowns(e.cell.xi, e.cell.yi)];
        foreach (Entity town in towns.Length > 0 ? towns : [.. Towns.townsCache])
        {
            RemoveNature(town.town.id, e);
            if (towns.Length > 0) AddNature(town.town.id, MapSystem.GetMapChip(world_.map, e.cell.xi, e.cell.yi, building: true));
        }
    }
}
