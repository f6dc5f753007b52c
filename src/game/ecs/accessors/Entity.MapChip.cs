namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<MapChipComponent> mapChipComponents_ = new();

    public MapChipComponent mapChip => Get<MapChipComponent>(ComponentType.MapChip);

    public bool hasMapChip => Holds(ComponentType.MapChip);

    public Entity AddMapChip(int dataId)
    {
        MapChipComponent component = Take(mapChipComponents_);
        component.dataId = dataId;
        component.visitingHumanIds_ = [-1, -1, -1, -1, -1];
        return Add(ComponentType.MapChip, component);
    }

    public Entity RemoveMapChip() => Remove(ComponentType.MapChip, mapChipComponents_);
}
