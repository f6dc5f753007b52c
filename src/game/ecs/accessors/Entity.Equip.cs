/*
 * Attaches equipment to an entity as an array of data ids.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<EquipComponent> equipComponents_ = new();

    public EquipComponent equip => Get<EquipComponent>(ComponentType.Equip);

    public bool hasEquip => Holds(ComponentType.Equip);

    public Entity AddEquip(int[]? dataIds)
    {
        EquipComponent component = equipComponents_.Take();
        // A given array is kept by reference; null becomes a new array of SLOT_END zeros.
        component.dataIds = dataIds ?? new int[EquipComponent.SLOT_END];
        return Add(ComponentType.Equip, component);
    }
}
