/*
 * Marks an entity as a material by its data id alone, kept in a component from the static spares
 * and stored under ComponentType.Material.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MaterialComponent> materialComponents_ = ComponentSpares.Of<MaterialComponent>();

    public MaterialComponent material => Get<MaterialComponent>(ComponentType.Material);

    public bool hasMaterial => Holds(ComponentType.Material);

    public Entity AddMaterial(int dataId)
    {
        MaterialComponent component = materialComponents_.Take();
        component.dataId = dataId;
        return Add(ComponentType.Material, component);
    }
}
