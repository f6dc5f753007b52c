/*
 * Marks an entity as a product by a pair of numbers, a data type and a data id, stored together
 * under ComponentType.Product.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ProductComponent> productComponents_ = new();

    public ProductComponent product => Get<ProductComponent>(ComponentType.Product);

    public bool hasProduct => Holds(ComponentType.Product);

    public Entity AddProduct(int dataType, int dataId)
    {
        ProductComponent component = productComponents_.Take();
        component.dataType = dataType;
        component.dataId = dataId;
        return Add(ComponentType.Product, component);
    }
}
