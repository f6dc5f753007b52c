namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<EquipComponent> equipComponents_ = new();

    public EquipComponent equip => Get<EquipComponent>(ComponentType.Equip);

    public bool hasEquip => Holds(ComponentType.Equip);

    public Entity AddEquip(int[]? dataIds)
    {
        EquipComponent component = Take(equipComponents_);
        component.dataIds = dataIds ?? new int[EquipComponent.SLOT_END];
        return Add(ComponentType.Equip, component);
    }
}
