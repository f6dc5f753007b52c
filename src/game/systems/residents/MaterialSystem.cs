namespace ecs;

/// <summary>
/// Looks after what can be gathered: things on the ground vanish after a while, and nothing stays reserved for somebody who has
/// turned to something else.
/// </summary>
public sealed class MaterialSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>Each gatherable chip is checked once in so many updates.</summary>
    private const int Slices = 20;
    /// <summary>Each thing that lies about is checked once in so many updates.</summary>
    private const int DropSlices = 4;

    [NotSerialized] private Subset drops_ = null!;
    [NotSerialized] private Subset natures_ = null!;
    [NotSerialized] private readonly List<Entity> removals_ = [];
    [NotSerialized] private int loopCounter_;

    public void Init(World world)
    {
        drops_ = world.GetSubSet(Filter.And(ComponentType.Gatherable).Nor(ComponentType.MapChip));
        natures_ = world.GetSubSet(Filter.And(ComponentType.Gatherable, ComponentType.MapChip));
        removals_.Clear();
        loopCounter_ = 0;
        foreach (Entity drop in drops_.entities.ToArray()) MoveOntoMap(drop);
        world.AddEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        ReadOnlySpan<Entity> drops = drops_.Span;
        for (int i = loopCounter_ % DropSlices; i < drops.Length; i += DropSlices)
        {
            Entity drop = drops[i];
            UpdateGatherableStatus(drop);
            if (drop.gatherable.isFree && !IsNature(drop) && Vanishes(drop) && (drop.gatherable.lifeFrame -= DropSlices) <= 0)
                removals_.Add(drop);
        }
        int length = natures_.count / Slices;
        // Trees and other chips are never carried, only reserved. So all there is to do for them is to end reservations that nobody needs any more.
        foreach (Entity chip in natures_.Span.Slice(loopCounter_ % Slices * length, length))
            if (chip.gatherable.isBusy) UpdateGatherableStatus(chip);
        foreach (Entity drop in removals_)
        {
            drop.RemoveGatherable();
            ModifyAnimatinSystem.Play(drop, ModifyAnimationComponent.Type.Blink, 20, destroy: true);
        }
        removals_.Clear();
    }

    /// <summary>Whether something that lies about is gone after a while if nobody fetches it. What was won waits.</summary>
    internal static bool Vanishes(Entity drop) => drop is { hasGatherable: true, gatherable.lifeFrame: <= GatherableComponent.LifeFrames }
        && !(drop.hasTreasure && drop.treasure.data.Check(TreasureData.FLAG_NON_LOST));

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g)
    {
    }

    /// <summary>A thing that lies on a cell and counts towards a parameter: see <see cref="GetParamId"/>.</summary>
    /// <param name="paramId">-1 for anything.</param>
    /// <param name="excludeInvisible">Despite its name, true finds only hidden things.</param>
    public static Entity? SearchMaterial(World world, int xi, int yi, int paramId, bool excludeInvisible)
    {
        foreach (Entity entity in world.GetSystem<CellCullingSystem>().GetCellEntities(xi, yi))
            if (entity.hasGatherable && !entity.hasMapChip && (paramId == -1 || GetParamId(entity) == paramId)
                && entity.seb?.res != AppData.RSRES_NATURE && (!excludeInvisible || entity.hasInvisible))
                return entity;
        return null;
    }

    /// <summary>Whether a chip itself, not what stands on it, can be gathered.</summary>
    public static bool CanGather(Entity? entity) =>
        entity is { hasGatherable: true, gatherable.isFree: true, hasMapChip: true, mapChip.data: var data }
        && data.type != MapChipData.TYPE_FARMING && data.Check(MapChipData.FLAG_WANDER_TARGET)
        && entity.world.GetSystem<TerritorySystem>().IsTerritory(entity.cell.xi, entity.cell.yi);

    /// <summary>The tree, rock or plant that stands on a chip.</summary>
    public static Entity? GetNature(Entity? chip)
    {
        if (chip.IsAlive() && chip.cell?.children is { } children)
            foreach (Entity child in children)
                if (IsNature(child)) return child;
        return null;
    }

    public static bool HasNatureChild(Entity? chip) => GetNature(chip).IsAlive();

    public static bool IsNature(Entity? entity) => entity is { isDestroyed: false, hasGatherable: true, seb.res: AppData.RSRES_NATURE };

    /// <summary>The parameter of a town that counts things of this kind in its stores; -1 for none.</summary>
    public static int GetParamId(Entity entity) =>
        entity.hasTreasure ? Param.Treasure : entity.hasProduct ? Param.Item : entity.hasMaterial ? entity.material.data.GetParamId() : -1;

    private static void UpdateGatherableStatus(Entity e)
    {
        GatherableComponent gatherable = e.gatherable;
        if (gatherable.isBusy)
        {
            if (gatherable.carrier!.ai?.subject4 != e) gatherable.carrier = null;
        }
        else if (e.position?.parent is { isDestroyed: false, hasAI: true } carrier && carrier.ai.subject4 == null)
            e.position.parent = null;
    }

    private void OnChangeMonth(int oldMonth, int newMonth)
    {
        foreach (Entity chip in natures_)
            if (chip.gatherable is { isBusy: true } gatherable && gatherable.carrier!.ai?.subject4 != chip)
                gatherable.carrier = null;
    }

    private void MoveOntoMap(Entity drop)
    {
        MapComponent map = world_.map;
        CellComponent cell = drop.cell;
        int xi = Math.Clamp(cell.xi, 0, map.width - 1);
        int yi = Math.Clamp(cell.yi, 0, map.height - 1);
        // Saves up to version 270 may hold prizes and surveyors' finds that have fallen into the sea.
        if (drop.hasTreasure && drop.position.parent == null && PathFindingSystem.FindShore(xi, yi) is var shore) (xi, yi) = (shore.x, shore.y);
        if (xi == cell.xi && yi == cell.yi) return;
        int key = CellCullingSystem.GetCellKey(map, cell.xi, cell.yi);
        if (xi != cell.xi) drop.position.x = xi * map.stepX;
        if (yi != cell.yi) drop.position.z = yi * map.stepZ;
        cell.xi = xi;
        cell.yi = yi;
        world_.Send(EventType.CellChange, drop, key);
    }

    // Offered, but not used by this game.

    public static bool CanGather(World world, Location location) => CanGather(world, location.x, location.y);

    public static bool CanGather(World world, int xi, int yi) => CanGather(MapSystem.GetMapChip(world.map, xi, yi, building: false));
}
