/*
 * Shared ground for systems that react to chips being placed or destroyed: enabling one subscribes
 * its two abstract handlers to the world's events, and the helpers classify chips and find live
 * neighbours.
 */
namespace ecs;

/// <summary>Walls, rails and doors aren't placed by hand: these systems add and remove them as chips come and go.</summary>
[NotSerialized]
public abstract class BaseWallSystem(World world) : BaseSystem(world)
{
    [NotSerialized] protected MapComponent map_ => world_.map;

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    protected abstract void OnPlaceMapChips(List<Entity>? entities);

    protected abstract void OnDestructMapChips(List<Entity> entities, bool byAttack);

    /// <summary>
    /// Null, destroyed and chipless entities fail the pattern first, so the chip's data is only
    /// read when it exists.
    /// </summary>
    public static bool IsWallEnabled(Entity? e) => e is { isDestroyed: false, hasMapChip: true } && e.mapChip.data.Check(MapChipData.FLAG_WALL_PLACE);

    public static bool IsEntrance(MapChipData data) => data.type is MapChipData.TYPE_ENTRANCE or MapChipData.TYPE_BARRIER_ENTRANCE;

    public static bool IsBridge(MapChipData data) => data.type == MapChipData.TYPE_BRIDGE && data.category != MapChipData.CATEGORY_LOG_BRIDGE;

    protected Entity? GetNeighbor(Entity e, int dir, bool building)
    {
        // OFFSETS turns the direction into a step in cells. A destroyed or chipless find counts as
        // no neighbour, so callers need only test for null.
        Entity? chip = MapSystem.GetMapChip(map_, e.cell.xi + Direction.OFFSETS[dir].x, e.cell.yi + Direction.OFFSETS[dir].y, building);
        return chip is { isDestroyed: false, hasMapChip: true } ? chip : null;
    }
}
