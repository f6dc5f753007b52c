/*
 * Attaches a number and an anchor to an entity as its stock component, and takes it off again;
 * RemoveStock passes Remove the spares that AddStock takes from.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<StockComponent> stockComponents_ = ComponentSpares.Of<StockComponent>();

    public StockComponent stock => Get<StockComponent>(ComponentType.Stock);

    public bool hasStock => Holds(ComponentType.Stock);

    public Entity AddStock(int num, int anchor)
    {
        StockComponent component = stockComponents_.Take();
        component.num = num;
        component.anchor = anchor;
        return Add(ComponentType.Stock, component);
    }

    public Entity RemoveStock() => Remove(ComponentType.Stock, stockComponents_);
}
