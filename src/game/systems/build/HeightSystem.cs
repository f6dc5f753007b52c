namespace ecs;

/// <summary>Lifts those who move onto what they stand on.</summary>
public sealed class HeightSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private MapComponent map_ = null!;

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Position, ComponentType.Cell, ComponentType.Speed)
            .Nor(ComponentType.MapChip, ComponentType.Projectile, ComponentType.Effect));
        map_ = world.map;
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        foreach (Entity e in subset_)
        {
            if (e.hasProduct || e.hasTreasure || e.hasHuman && e.human.Check(HumanComponent.FLAG_HEIGHT_NO_EFFECT) || AISystem.CanMoveInAir(e)) continue;
            Entity? ground = MapSystem.GetMapChip(map_, e.cell.xi, e.cell.yi, building: false);
            if (ground.IsNullOrDestroyed()) e.position.y = 0;
            else if (!ground.mapChip.data.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE)) e.position.y = GetHeight(ground, e.hasHuman);
        }
    }

    private static float GetHeight(Entity ground, bool human)
    {
        float height = ground.position.y + ground.mapChip.data.height;
        foreach (Entity child in ground.cell.children)
        {
            if (child is not { isDestroyed: false, hasMapChip: true }) continue;
            MapChipData data = child.mapChip.data;
            // People sit and lie on furniture; their animations lift them.
            if (!(human && data.type == MapChipData.TYPE_FURNITURE) && !data.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE)) height += data.height;
        }
        return height;
    }
}
