namespace ecs;

/// <summary>Groups chips of one kind that lie side by side in a town, such as pastures and warehouse grounds.</summary>
public sealed class BlockSystem(World world) : BaseSystem(world), IInitSystem
{
    [NotSerialized] private readonly Subset subset_ = world.GetSubSet(ComponentType.Block);

    public void Init(World world)
    {
        foreach (Entity block in subset_) block.block.entities.RemoveAll(e => e.IsNullOrDestroyed());
        DestroyEmptyBlocks();
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<RemovedTownEventArgs>(EventType.RemovedTown, OnRemovedTown);
    }

    private void DestroyEmptyBlocks() => world_.DestroyEntities(SearchBlocks(block => block.block.entities.Count == 0));

    private static bool CanMerge(Entity e) => e is { hasMapChip: true } && e.mapChip.data.Check(MapChipData.FLAG_AREA_MERGE);

    private void OnPlaceMapChips(List<Entity> entities)
    {
        foreach (Entity e in entities)
            if (CanMerge(e)) Join(e);
    }

    /// <summary>After a chip was moved: it leaves its block and joins the one beside its new place.</summary>
    internal void Rejoin(Entity e)
    {
        if (!CanMerge(e)) return;
        OnDestructMapChips([e], byAttack: false);
        Join(e);
    }

    /// <summary>Adds a chip to the block beside it. Without such a neighbour the chip becomes a new block.</summary>
    public void Join(Entity e)
    {
        if (SearchSameAreaAdjacentTo(e) is { } block) block.block.entities.Add(e);
        else if (world_.GetSystem<TownSystem>().SearchTown(e.cell.xi, e.cell.yi) is { } town)
            world_.CreateEntity(EntityType.Base, isDraft: false).AddBlock(town.town.id, [e]);
    }

    private void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        foreach (Entity e in entities)
            if (CanMerge(e))
                foreach (Entity block in subset_) block.block.entities.Remove(e);
        DestroyEmptyBlocks();
    }

    /// <summary>What still stands where a fallen town overlapped another is the other's now.</summary>
    private void OnRemovedTown(RemovedTownEventArgs e)
    {
        foreach (Entity block in SearchBlocks(block => block.block.townId == e.TonwId))
            if (block.block.entities is [{ cell: var cell }, ..] && world_.GetSystem<TownSystem>().SearchTown(cell.xi, cell.yi) is { } town)
                block.block.townId = town.town.id;
    }

    /// <summary>The block of the same kind beside a chip. If several blocks touch the chip, the first one is taken.</summary>
    public Entity? SearchSameAreaAdjacentTo(Entity entity)
    {
        List<Entity> neighbors = [];
        foreach (int dir in Direction.DIRECTIONS)
            if (MapSystem.GetNeighborMapChip(world_.map, entity.cell.xi, entity.cell.yi, dir) is { isDestroyed: false, hasMapChip: true } chip
                && chip.mapChip.dataId == entity.mapChip.dataId)
                neighbors.Add(chip);
        foreach (Entity block in subset_)
            if (neighbors.Exists(block.block.entities.Contains)) return block;
        return null;
    }

    public Entity? SearchBlockContains(Entity entity)
    {
        foreach (Entity block in subset_)
            if (block.block.entities.Contains(entity)) return block;
        return null;
    }

    public List<Entity> SearchBlocks(Predicate<Entity> predicate)
    {
        List<Entity> found = [];
        foreach (Entity block in subset_)
            if (predicate(block)) found.Add(block);
        return found;
    }

    public List<Entity> SearchBlocks(int townId, int mapChipType) =>
        SearchBlocks(e => e.block.townId == townId && e.block.entities is [var first, ..] && first.mapChip.data.type == mapChipType);

    public List<Entity> SearchBlocksByCategory(int townId, int mapChipCategory) =>
        SearchBlocks(e => e.block.townId == townId && e.block.entities is [var first, ..] && first.mapChip.data.category == mapChipCategory);

    public void FixBlocksTownId(List<(int OldId, int NewId)> fixedTownIds)
    {
        foreach ((int oldId, int newId) in fixedTownIds)
            foreach (Entity block in subset_)
            {
                if (block.block.townId != oldId) continue;
                block.block.townId = newId;
                if (Config.DEBUG) Log.Info($"ブロックの街 ID {oldId} に新たな ID {newId} を設定");
            }
    }
}
