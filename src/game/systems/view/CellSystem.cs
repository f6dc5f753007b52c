namespace ecs;

/// <summary>Keeps the cell of everything that moves, and which thing stands on which.</summary>
public sealed class CellSystem : BaseSystem, IInitSystem, IUpdateSystem
{
    public delegate Location CalcCell(int x, int z, int stepX, int stepZ);

    /// <param name="Key">The key of the cell that the entity has left.</param>
    public readonly record struct EntityAndKey(Entity Entity, int Key);

    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private MapComponent map_ = null!;
    [NotSerialized] private readonly List<EntityAndKey> cellChangedEntities_ = [];

    public CellSystem(World world) : base(world) => calcCell = GetNearestCell;

    public CalcCell calcCell { get; set; }

    private static Location GetNearestCell(int x, int z, int stepX, int stepZ) => new((x + stepX / 2) / stepX, (z + stepZ / 2) / stepZ);

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Cell, ComponentType.Position, ComponentType.Speed));
        map_ = world.map;
        cellChangedEntities_.Clear();
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        ReadOnlySpan<CellComponent> cells = subset_.Components<CellComponent>();
        ReadOnlySpan<PositionComponent> positions = subset_.Components<PositionComponent>();
        (int stepX, int stepZ) = (map_.stepX, map_.stepZ);
        for (int i = 0; i < cells.Length; i++)
        {
            CellComponent cell = cells[i];
            Location now = calcCell((int)positions[i].x, (int)positions[i].z, stepX, stepZ);
            if (now.x == cell.xi && now.y == cell.yi) continue;
            cellChangedEntities_.Add(new EntityAndKey(subset_.Span[i], CellCullingSystem.GetCellKey(map_, cell.xi, cell.yi)));
            (cell.xi, cell.yi) = (now.x, now.y);
        }
        // All entities have moved before others are told that any of them did.
        foreach (EntityAndKey changed in cellChangedEntities_) world_.Send(EventType.CellChange, changed.Entity, changed.Key);
        cellChangedEntities_.Clear();
    }

    /// <summary>Puts something onto something else. The list of a former parent isn't touched.</summary>
    public static bool AddChild(Entity? parent, Entity? child)
    {
        if (parent is not { hasCell: true } || child is not { hasCell: true } || parent == child || parent.cell.children.Contains(child)) return false;
        child.cell.parent = parent;
        parent.cell.children.Add(child);
        parent.world.GetSystem<HeightSystem>()?.Forget(parent.cell);
        return true;
    }

    public static bool RemoveChild(Entity? parent, Entity? child)
    {
        if (parent is not { hasCell: true }) return false;
        if (child.IsAlive())
        {
            if (parent == child || !child.hasCell) return false;
            child.cell.parent = null;
        }
        parent.cell.children.Remove(child!);
        parent.world.GetSystem<HeightSystem>()?.Forget(parent.cell);
        return true;
    }

    public static bool DestroyChild(Entity? parent, Entity? child)
    {
        if (parent == null || child == null) return false;
        bool removed = RemoveChild(parent, child);
        if (!child.isDestroyed) child.Destroy();
        return removed;
    }

    public static void DestroyChildren(Entity parent)
    {
        List<Entity> children = parent.cell.children;
        while (children.Count > 0)
        {
            Entity? first = children[0];
            // A child that has no cell isn't taken off the list by DestroyChild.
            if (first == null || !DestroyChild(parent, first)) children.RemoveAt(0);
        }
    }

    /// <summary>All that stands on something, the topmost first.</summary>
    /// <param name="predicate">Null for everything.</param>
    public static List<Entity> SearchAllChildren(Entity? parent, Predicate<Entity>? predicate) => SearchAllChildren(parent, predicate, []);

    public static List<Entity> SearchAllChildren(Entity? parent, Predicate<Entity>? predicate, List<Entity> list)
    {
        if (parent is not { isDestroyed: false, hasCell: true }) return list;
        foreach (Entity child in parent.cell.children)
        {
            if (child is { hasCell: true }) SearchAllChildren(child, predicate, list);
            if (predicate == null || predicate(child)) list.Add(child);
        }
        return list;
    }
}
