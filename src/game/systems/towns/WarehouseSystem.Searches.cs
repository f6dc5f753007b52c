using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using parameter;

namespace ecs;

// Which warehouses of a town have room, or have something.
public sealed partial class WarehouseSystem
{
    public IEnumerable<Entity> SearchEmptyWarehouses(Entity town, int paramId) => Search(town, paramId, HasRoom);

    public IEnumerable<Entity> SearchWarehousesHasStock(Entity town, int paramId) =>
        Search(town, paramId, static (warehouse, id) => Param.GetValue(warehouse, id) > 0);

    public Entity? ChooseRandomlyWarehouseHasStock(Entity town, int paramId) => Choose(SearchWarehousesHasStock(town, paramId));

    /// <summary>Where the warehouse stands, in world units.</summary>
    public Vector2D<int>? ChooseRandomlyWarehousePositionHasStock(Entity town, int paramId) =>
        GetPosition(ChooseRandomlyWarehouseHasStock(town, paramId));

    /// <inheritdoc cref="ChooseRandomlyWarehousePositionHasStock"/>
    public Vector2D<int>? SearchEmptyWarehousePosition(Entity town, int paramId) => GetPosition(Choose(SearchEmptyWarehouses(town, paramId)));

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, Predicate<ItemData> predicate) =>
        Search(town, Param.Item, (warehouse, _) => warehouse.cell.children.Exists(child => Holds(child, predicate)));

    public bool HasItemInStock(Entity town, ItemData item)
    {
        if (GetWarehouseTable(town)?.GetValueOrDefault(Param.Item) is { } set)
            foreach (Entity warehouse in set)
                foreach (Entity child in warehouse.cell.children)
                    if (child.hasProduct && child.product.itemData?.id == item.id)
                        return true;
        return false;
    }

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, ItemData item) =>
        SearchInStockItemWarehouses(town, row => row.id == item.id);

    /// <summary>Also when there's none.</summary>
    public bool IsItemWarehousesFull(Entity town) => Choose(SearchEmptyWarehouses(town, Param.Item)) == null;

    public int TotalCapacityOfWarehouse(Entity town, int paramId) => Sum(town, paramId, static (e, id) => e.parameter.GetMaxValue(id));

    public int TotalStockInWarehouse(Entity town, int paramId) => Sum(town, paramId, static (e, id) => e.parameter.GetValue(id));

    public static int CountItemInWarehouse(Entity warehouse, ItemData item)
    {
        int count = 0;
        foreach (Entity child in warehouse.cell.children)
            if (child.hasProduct && child.product.dataId == item.id)
                count++;
        return count;
    }

    private static bool HasRoom(Entity warehouse, int paramId) => warehouse.parameter.GetRate(paramId) < 100;

    private static bool Holds(Entity child, Predicate<ItemData> predicate) => child.hasProduct && child.product.itemData is { } item && predicate(item);

    private IEnumerable<Entity> Search(Entity town, int paramId, Func<Entity, int, bool> condition)
    {
        if (GetWarehouseTable(town)?.GetValueOrDefault(paramId) is not { } set)
            yield break;
        foreach (Entity warehouse in set)
            if (condition(warehouse, paramId))
                yield return warehouse;
    }

    private int Sum(Entity town, int paramId, Func<Entity, int, int> count)
    {
        int sum = 0;
        foreach (Entity warehouse in GetWarehouseTable(town)?.GetValueOrDefault(paramId) ?? [])
            sum += count(warehouse, paramId);
        return sum;
    }

    private static Entity? Choose(IEnumerable<Entity> warehouses)
    {
        List<Entity> found = [.. warehouses];
        return found.Count == 0 ? null : found[Random.Rand(found.Count)];
    }

    private Vector2D<int>? GetPosition(Entity? warehouse) =>
        warehouse == null ? null : new Vector2D<int>(warehouse.cell.xi * world_.map.stepX, warehouse.cell.yi * world_.map.stepZ);
}
