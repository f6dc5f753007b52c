namespace ecs;

/// <summary>When a barrier is gone, its neighbours are no longer drawn joined to it. Other fences vanish with the chips that they stand on.</summary>
public sealed class FenceRemoveSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) => world.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, OnDestructedMapChips);

    private void OnDestructedMapChips(IEnumerable<Location> cells)
    {
        FencePlaceSystem fences = world_.GetSystem<FencePlaceSystem>();
        foreach (Location cell in cells)
            foreach (int dir in Direction.DIRECTIONS)
                if (fences.GetBarrier(cell.x, cell.y, dir) is { } barrier) fences.Join(barrier);
    }

    // Offered, but not used by this game.

    /// <summary>Destroys what stands on a side of a cell.</summary>
    public static void RemoveWall(Entity e, int dir)
    {
        foreach (Entity child in e.cell.children.FindAll(child => child.hasDirection && child.direction.dir == dir)) CellSystem.DestroyChild(e, child);
    }
}
