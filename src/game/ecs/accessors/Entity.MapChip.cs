namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MapChipComponent> mapChipComponents_ = new();
    /// <summary>All chips share these visiting spots, as nobody in the game takes one: −1 is a free spot.</summary>
    private static readonly long[] freePlaces_ = [-1, -1, -1, -1, -1];

    public MapChipComponent mapChip => Get<MapChipComponent>(ComponentType.MapChip);

    public bool hasMapChip => Holds(ComponentType.MapChip);

    public Entity AddMapChip(int dataId)
    {
        MapChipComponent component = mapChipComponents_.Take();
        component.dataId = dataId;
        component.visitingHumanIds_ = freePlaces_;
        return Add(ComponentType.MapChip, component);
    }
}
