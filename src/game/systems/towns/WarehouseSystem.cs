using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class WarehouseSystem(World world) : BaseSystem(world), IInitSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static readonly int[] WAREHOUSE_PARAM_IDS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

    public static bool IsWarehouse(Entity entity) => false;

    public static WarehouseData? GetWarehouseData(Entity warehouse) => null;

    public static int AddMaterialToWarehouse(World world, Entity warehouse, int paramId, int num) => num;

    public static int DropMaterialToWarehouse(World world, Entity warehouse, int paramId, Entity gatherable) => 0;

    public static bool PushGatherableToWarehouse(World world, Entity warehouse, Entity gatherable) => false;

    public static Entity? PickupMaterialFromWarehouse(World world, Entity warehouse, int paramId, int num) => null;

    public static Entity? PopEggFromWarehouse(Entity warehouse) => null;

    public static Entity? PopEggFromWarehouse(Entity warehouse, Entity egg) => null;

    public static Entity? PopTreasureFromWarehouse(Entity warehouse) => null;

    public static void UpdateWarehouseMaterialSebLayer(World world, Entity? warehouse) { }

    public IEnumerable<Entity> SearchEmptyWarehouses(Entity town, int paramId) => [];

    public IEnumerable<Entity> SearchWarehousesHasStock(Entity town, int paramId) => [];

    public Entity? ChooseRandomlyWarehouseHasStock(Entity town, int paramId) => null;

    public Vector2D<int>? ChooseRandomlyWarehousePositionHasStock(Entity town, int paramId) => null;

    public Vector2D<int>? SearchEmptyWarehousePosition(Entity town, int paramId) => null;

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, Predicate<ItemData> predicate) => [];

    public IEnumerable<Entity> SearchInStockItemWarehouses(Entity town, ItemData itemData) => [];

    public bool IsItemWarehousesFull(Entity town) => true;

    public int TotalCapacityOfWarehouse(Entity town, int paramId) => 0;

    public int TotalStockInWarehouse(Entity town, int paramId) => 0;

    public IEnumerable<Entity> EnumerateWarehouses() => [];

    public void AddInvisibleToAllItems() { }

    public void RemoveInvisibleFromAllItems() { }
}
