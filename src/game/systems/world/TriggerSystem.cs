namespace ecs;

/// <summary>Opens doors while somebody stands at them.</summary>
public sealed class TriggerSystem(World world) : BaseSystem(world), IInitSystem
{
    private const int Closed = 0, Open = 1;

    [NotSerialized] private Subset subset_ = null!;
    /// <summary>Keys of all cells that have ever had a trigger. When somebody walks from one cell to the next, only these are searched for triggers.</summary>
    [NotSerialized] private readonly HashSet<int> cells_ = [];

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Trigger, ComponentType.Cell));
        List<Entity> invalid = [];
        foreach (Entity e in subset_)
            if (e.trigger.dependencyEntity is not { isDestroyed: false, hasMapChip: true } door
                || door.mapChip.data.category is not (MapChipData.CATEGORY_ENTRANCE or MapChipData.CATEGORY_BARRIER_ENTRANCE))
                invalid.Add(e);
        if (invalid.Count > 0 && Config.DEBUG) Log.Info($"無効なトリガーを {invalid.Count} 個削除");
        foreach (Entity e in invalid) e.RemoveTrigger();
        // Nobody counts as standing at a door after a load.
        cells_.Clear();
        foreach (Entity e in subset_)
        {
            e.trigger.stayingEntitiesNum = 0;
            Remember(e);
        }
        subset_.OnEntityAdded += (e, _, _) => Remember(e);
        world.AddEventHandler<Entity, int>(EventType.CellChange, OnCellChange);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    private void Remember(Entity e) => cells_.Add(CellCullingSystem.GetCellKey(world_.map, e.cell.xi, e.cell.yi));

    private void OnCellChange(Entity entity, int oldCellKey)
    {
        if (entity is { hasTrigger: true, hasCell: true }) Remember(entity);
        if (entity is not { isDestroyed: false, hasHuman: true }) return;
        MapComponent map = world_.map;
        if (!cells_.Contains(oldCellKey) && !cells_.Contains(CellCullingSystem.GetCellKey(map, entity.cell.xi, entity.cell.yi))) return;
        int oldXi = CellCullingSystem.GetXiFromKey(map, oldCellKey), oldYi = CellCullingSystem.GetYiFromKey(map, oldCellKey);
        Entity? ground = MapSystem.GetMapChip(map, entity.cell.xi, entity.cell.yi, building: false);
        CellCullingSystem cells = world_.GetSystem<CellCullingSystem>();
        IReadOnlyList<Entity> here = cells.GetCellEntities(entity.cell.xi, entity.cell.yi);
        for (int i = 0; i < here.Count; i++)
            if (here[i].hasTrigger) Enter(here[i].trigger);
        if (oldXi == entity.cell.xi && oldYi == entity.cell.yi) return;
        IReadOnlyList<Entity> left = cells.GetCellEntities(oldXi, oldYi);
        for (int i = 0; i < left.Count; i++)
            if (left[i].hasTrigger) Leave(left[i].trigger, ground);
    }

    private static void Enter(TriggerComponent trigger)
    {
        if (++trigger.stayingEntitiesNum == 1) SwitchDoor(trigger, Open);
    }

    private static void Leave(TriggerComponent trigger, Entity? next)
    {
        trigger.stayingEntitiesNum = Math.Max(trigger.stayingEntitiesNum - 1, 0);
        if (next.IsNullOrDestroyed()) return;
        bool sameDoor = next.hasTrigger && next.trigger.dependencyEntity == trigger.dependencyEntity;
        if (!sameDoor && trigger.stayingEntitiesNum == 0) SwitchDoor(trigger, Closed);
    }

    private static void SwitchDoor(TriggerComponent trigger, int layer)
    {
        if (trigger.dependencyEntity is not { isDestroyed: false, hasMapChip: true } entrance || !BaseWallSystem.IsEntrance(entrance.mapChip.data)) return;
        Entity? door = entrance.cell.children.Find(child => child is { hasSeb: true } && child.seb.res == AppData.RSRES_WALL);
        if (door.IsAlive()) door.seb.layer = layer;
    }

    private void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        List<Entity> orphans = [];
        foreach (Entity e in subset_)
            if (e.trigger.dependencyEntity is { } door && entities.Contains(door)) orphans.Add(e);
        foreach (Entity e in orphans) e.RemoveTrigger();
    }
}
