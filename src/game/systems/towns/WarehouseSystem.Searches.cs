namespace ecs;

// Which warehouses of a town have room, or have something.
public sealed partial class WarehouseSystem
{
    private readonly List<Entity> found_ = [];

    public IEnumerable<Entity> SearchEmptyWarehouses(Entity town, int paramId) => Search(town, paramId, HasRoom);

    public IEnumerable<Entity> SearchWarehousesHasStock(Entity town, int paramId) => Search(town, paramId, HasStock);

    public Entity? ChooseRandomlyWarehouseHasStock(Entity town, int paramId) => Choose(town, paramId, HasStock);

    /// <summary>The place of the warehouse that is found, in world units. Null when none is found.</summary>
    public Vector2D<int>? ChooseRandomlyWarehousePositionHasStock(Entity town, int paramId) =>
        GetPosition(ChooseRandomlyWarehouseHasStock(town, paramId));

    /// <inheritdoc cref="ChooseRandomlyWarehousePositionHasStock"/>
    public Vector2D<int>? SearchEmptyWarehousePosition(Entity town, int paramId) => GetPosition(Choose(town, paramId, HasRoom));

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, Predicate<ItemData> predicate) =>
        Search(town, Param.Item, (warehouse, _) => warehouse.cell.children.Exists(child => Holds(child, predicate)));

    public bool HasItemInStock(Entity town, ItemData item)
    {
        if (GetWarehouseTable(town)?.GetValueOrDefault(Param.Item) is { } set)
            foreach (Entity warehouse in set)
                foreach (Entity child in warehouse.cell.children)
                    if (child.hasProduct && child.product.itemData?.id == item.id) return true;
        return false;
    }

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, ItemData item) =>
        SearchInStockItemWarehouses(town, row => row.id == item.id);

    /// <summary>True also for a town without any.</summary>
    public bool IsItemWarehousesFull(Entity town) => Choose(town, Param.Item, HasRoom) == null;

    /// <summary>What must be built before a town has room for all that its next rank takes. Null when there's room.</summary>
    public MapChipData? FindMissingStore(Entity town)
    {
        FacilityComponent hall = town.town.townhall.facility;
        int material = 0;
        foreach (int cost in hall.data.EnumerateLvupCost(hall.limitLevel))
        {
            int wanted = material++;
            if (cost <= 0 || cost <= apdat_.GetMaxPoint(wanted, town)) continue;
            return FindStore(wanted) is { facilityData.hasStock: true } store ? store : null;
        }
        return null;
    }

    /// <summary>
    /// For something that costs more of a material than the town can store: that material, how much of it the full stores hold, and the store to build; null
    /// when the town may have no more of them.
    /// </summary>
    internal readonly record struct LackOfRoom(int Material, int Room, MapChipData? Store);

    internal static LackOfRoom? FindLackOfRoom(Entity? town, Cost[] costs)
    {
        foreach (Cost cost in costs)
            if (cost is { Currency: AppData.CURRENCY_POINT, PointType: >= Param.Grass and <= Param.MagicStone }
                && apdat_.GetMaxPoint(cost.PointType, town) is var room
                && cost.Value > room)
                return new(cost.PointType, room, ChipPlaceSystem.MayHaveStore(town, cost.PointType) ? FindStore(cost.PointType) : null);
        return null;
    }

    /// <summary>All kinds of buildings that store something, also those that the player doesn't know yet.</summary>
    internal static MapChipData[] GetStores(int paramId) => Array.FindAll(Data.mapChipData, chip => chip is { category: MapChipData.CATEGORY_WAREHOUSE }
        && chip.Check(MapChipData.FLAG_PLACABLE) && Data.warehouseData[chip.facilityData.dataId].materialType == paramId);

    /// <summary>The store to build for a material, if possible one that the player has in stock.</summary>
    private static MapChipData? FindStore(int material)
    {
        MapChipData[] stores = Array.FindAll(GetStores(material), store => store.isFound);
        return Array.Find(stores, store => store.facilityData.hasStock) ?? stores.FirstOrDefault();
    }

    /// <summary>Tells the player which store to build for more room, or which study brings such a store. Null when there's neither.</summary>
    internal static string? DescribeWayOut(LackOfRoom lack)
    {
        if (lack.Store is not { } store) return null;
        if (store.facilityData.hasStock) return Language.LT("Build a <0>.", store.name);
        return Worlds.Instance.Main.GetSystem<ResearchSystem>().FindStudyThatBrings(chip => chip == store) is { } study
            ? Language.LT("The study <0> brings<br>another store.", study.nameText) : null;
    }

    public int TotalCapacityOfWarehouse(Entity town, int paramId) => Sum(town, paramId, static (e, id) => e.parameter.GetMaxValue(id));

    public int TotalStockInWarehouse(Entity town, int paramId) => Sum(town, paramId, static (e, id) => e.parameter.GetValue(id));

    public int GetRoom(Entity town, int paramId) => TotalCapacityOfWarehouse(town, paramId) - TotalStockInWarehouse(town, paramId);

    public static int CountItemInWarehouse(Entity warehouse, ItemData item)
    {
        int count = 0;
        foreach (Entity child in warehouse.cell.children)
            if (child.hasProduct && child.product.dataId == item.id) count++;
        return count;
    }

    public bool IsThereEmptyWarehouse(Entity town, int paramId)
    {
        if (GetWarehouseTable(town)?.GetValueOrDefault(paramId) is { } set)
            foreach (Entity warehouse in set)
                if (HasRoom(warehouse, paramId)) return true;
        return false;
    }

    /// <summary>True also when the store is full.</summary>
    public bool HasStoreFor(Entity town, int paramId) => GetWarehouseTable(town)?.GetValueOrDefault(paramId) is { Count: > 0 };

    /// <summary>Whether a warehouse of any town has room for one more unit of what the parameter counts.</summary>
    public bool IsRoomAnywhere(int paramId) =>
        Array.Exists(world_.GetSystem<TownSystem>().townsCache, town => town.IsAlive() && IsThereEmptyWarehouse(town, paramId));

    private static bool HasRoom(Entity warehouse, int paramId) => warehouse.parameter.GetRate(paramId) < 100;

    /// <summary>The conditions of events can ask for it several times a second, so it allocates no memory.</summary>
    public int CountEggs(Entity town)
    {
        int eggs = 0;
        if (GetWarehouseTable(town)?.GetValueOrDefault(Param.Egg) is { } set)
            foreach (Entity warehouse in set)
                if (HasStock(warehouse, Param.Egg))
                    foreach (Entity child in warehouse.cell.children)
                        if (child.hasEgg) eggs++;
        return eggs;
    }

    private static bool HasStock(Entity warehouse, int paramId) => Param.GetValue(warehouse, paramId) > 0;

    private static bool Holds(Entity child, Predicate<ItemData> predicate) => child.hasProduct && child.product.itemData is { } item && predicate(item);

    private IEnumerable<Entity> Search(Entity town, int paramId, Func<Entity, int, bool> condition)
    {
        if (GetWarehouseTable(town)?.GetValueOrDefault(paramId) is not { } set) yield break;
        foreach (Entity warehouse in set)
            if (condition(warehouse, paramId)) yield return warehouse;
    }

    private int Sum(Entity town, int paramId, Func<Entity, int, int> count)
    {
        int sum = 0;
        foreach (Entity warehouse in GetWarehouseTable(town)?.GetValueOrDefault(paramId) ?? [])
            sum += count(warehouse, paramId);
        return sum;
    }

    private Entity? Choose(Entity town, int paramId, Func<Entity, int, bool> condition)
    {
        found_.Clear();
        if (GetWarehouseTable(town)?.GetValueOrDefault(paramId) is { } set)
            foreach (Entity warehouse in set)
                if (condition(warehouse, paramId)) found_.Add(warehouse);
        return found_.Count == 0 ? null : found_[Random.Rand(found_.Count)];
    }

    private Vector2D<int>? GetPosition(Entity? warehouse) =>
        warehouse == null ? null : new Vector2D<int>(warehouse.cell.xi * world_.map.stepX, warehouse.cell.yi * world_.map.stepZ);
}
