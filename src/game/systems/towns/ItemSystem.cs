/*
 * Adds, takes and counts items, choosing the store by kind: coins go to a town's deposit, items of
 * CATEGORY_ITEM become single entities inside warehouses, and the rest change a stock kept on the
 * ItemData itself. So that a query needn't walk the warehouses, townItemStockTable_ keeps a count
 * per town. It is counted once in full, at Init or when a town is created, and afterwards only
 * adjusted as pieces are pushed, popped or reported by AddedItemToWarehouse. Whatever moves pieces
 * in another way must adjust the table too, or CheckItem answers for goods that aren't there.
 */
using system.coin;

namespace ecs;

/// <summary>
/// What a town has of each item. Some items lie in the town's warehouses and are counted here; coins lie in coin boxes; all
/// others the player has everywhere.
/// </summary>
public sealed class ItemSystem : BaseSystem, IInitSystem
{
    /// <summary>
    /// Only these items get a row in a town's table; ChangeStock passes over an item without one.
    /// </summary>
    [NotSerialized] private readonly ItemData[] targetItemData_;
    /// <summary>By town id and item id.</summary>
    [NotSerialized] private readonly Dictionary<int, Dictionary<int, int>> townItemStockTable_ = [];

    public ItemSystem(World world) : base(world) =>
        targetItemData_ = Array.FindAll(Data.itemData ?? [], item => item?.category == ItemData.CATEGORY_ITEM);

    private WarehouseSystem warehouses => world_.GetSystem<WarehouseSystem>();

    public void Init(World world)
    {
        // TownCreate reports only towns that come later, so those already in the world get their
        // tables here.
        foreach (Entity town in world.GetSubSet(ComponentType.Town)) OnTownCreate(town);
    }

    public override void OnEnabled()
    {
        world_.AddEventHandler<Entity, ItemData>(EventType.AddedItemToWarehouse, OnAddedItemToWarehouse);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.AddEventHandler<Entity>(EventType.TownCreate, OnTownCreate);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<Entity, ItemData>(EventType.AddedItemToWarehouse, OnAddedItemToWarehouse);
        world_.RemoveEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.RemoveEventHandler<Entity>(EventType.TownCreate, OnTownCreate);
    }

    /// <summary>Answers how many found no place.</summary>
    public int AddItem(Entity? town, ItemData itemData, int num)
    {
        // Comes before the search for room, so an item counts as found even if none of it can be
        // stored.
        if (itemData.isUnfound) itemData.Find(true);
        if (itemData.IsCoinItem)
        {
            if (town == null) return Refuse(num);
            return apdat_.AddCoinDeposit(town, itemData, num) == 0 ? 0 : AddItemToWarehouse(town, itemData, num);
        }
        if (itemData.category == ItemData.CATEGORY_ITEM) return AddItemToWarehouse(town, itemData, num);
        if (itemData.category == ItemData.CATEGORY_DIA && itemData.type == ItemData.TYPE_DIA)
            apdat_.AddCoin(num, MyCoin.LOGTYPE_GAME);
        else itemData.AddStock(num);
        return 0;
    }

    /// <inheritdoc cref="AddItem"/>
    public int AddItemToWarehouse(Entity? town, ItemData itemData, int num)
    {
        if (town == null) return Refuse(num);
        foreach (Entity warehouse in warehouses.SearchEmptyWarehouses(town, Param.Item))
        {
            // Fills one warehouse after the other. With num 5 and room for 3 and then 4, the first
            // takes 3 and the second 2, and the answer is 0; with the first alone, 2 are left over
            // and returned.
            int room = warehouse.parameter.GetMaxValue(Param.Item) - warehouse.parameter.GetValue(Param.Item);
            for (; room > 0 && num > 0; room--, num--) PushItemToWarehouse(warehouse, itemData);
            if (num <= 0) return 0;
        }
        return num;
    }

    /// <summary>Takes nothing when there are too few.</summary>
    public bool SubItem(Entity? town, ItemData itemData, int num)
    {
        if (itemData.IsCoinItem) return num <= 0 || apdat_.SubCoinDeposit(town, itemData, num);
        // Checked up front because SubItemFromWarehouse removes piece by piece and puts nothing
        // back if it runs short.
        if (!CheckItem(town, itemData, num)) return false;
        // The town can't be null when it is used here: for a null town and num above 0 the stock
        // is 0, so CheckItem has already failed.
        if (itemData.category == ItemData.CATEGORY_ITEM) return num <= 0 || SubItemFromWarehouse(town!, itemData, num);
        itemData.SubStock(num);
        return true;
    }

    /// <summary>
    /// Needs num above 0, since the count is tested only after a piece is gone: 0 would still cost
    /// one. On false, the pieces found so far have been destroyed.
    /// </summary>
    public bool SubItemFromWarehouse(Entity town, ItemData itemData, int num)
    {
        foreach (Entity warehouse in warehouses.SearchInStockItemWarehouses(town, itemData))
            for (int i = WarehouseSystem.CountItemInWarehouse(warehouse, itemData); i > 0; i--)
            {
                PopAndDestroyItemFromWarehouse(warehouse, itemData, 1);
                if (--num <= 0) return true;
            }
        return false;
    }

    /// <summary>
    /// Zero or less is always available, even without a town.
    /// </summary>
    public bool CheckItem(Entity? town, ItemData itemData, int num) => num <= 0 || GetItemStock(town, itemData) >= num;

    public bool HasItem(Entity? town, ItemData itemData) => GetItemStock(town, itemData) > 0;

    /// <summary>Whether an item belongs to the realm. All others lie in the stores of a town.</summary>
    internal static bool IsShared(ItemData itemData) => !itemData.IsCoinItem && itemData.category != ItemData.CATEGORY_ITEM;

    public int GetItemStock(Entity? town, ItemData itemData)
    {
        if (IsShared(itemData)) return itemData.stock;
        if (town != null) return GetStockTable(town)?.GetValueOrDefault(itemData.id) ?? 0;
        Log.Info("[ItemSystem.GetItemStock] アイテムの所持数を取得する街が未指定です。town = null");
        return 0;
    }

    /// <summary>
    /// Null until OnTownCreate has run for the town. This is the live table, so a change made to it
    /// changes the town's stock.
    /// </summary>
    public Dictionary<int, int>? GetStockTable(Entity town) => townItemStockTable_.GetValueOrDefault(town.town.id);

    public Dictionary<int, int> CreateStockTable(Entity town)
    {
        var table = new Dictionary<int, int>();
        // The rows of 0 also serve as the filter: below, a product whose item has no row isn't
        // counted.
        foreach (ItemData item in targetItemData_) table[item.id] = 0;
        foreach (Entity warehouse in warehouses.SearchWarehousesHasStock(town, Param.Item))
            foreach (ItemData item in EnumerateItemData(warehouse))
                if (table.TryGetValue(item.id, out int count)) table[item.id] = count + 1;
        return table;
    }

    /// <summary>
    /// The sum is made as long because an int could wrap to a negative number, which would pass the
    /// upper limit. With 98 in stock, a maxStock of 99 and num 5, the result is 99.
    /// </summary>
    public void AddStockInTable(Entity town, ItemData itemData, int num) =>
        ChangeStock(town, itemData, count => (int)Math.Min((long)count + num, itemData.maxStock));

    public void SubStockInTable(Entity town, ItemData itemData, int num) => ChangeStock(town, itemData, count => Math.Max(count - num, 0));

    public void PushItemToWarehouse(Entity warehouse, ItemData itemData)
    {
        PositionComponent position = warehouse.position;
        Entity item = world_.CreateProduct(position.x, position.y, position.z, (int)DataTypes.Item, itemData.id, 1).RemoveStock();
        // A piece that the warehouse refuses is destroyed, so that it doesn't stay in the world,
        // and isn't counted.
        if (!WarehouseSystem.PushGatherableToWarehouse(world_, warehouse, item)) item.Destroy();
        else if (warehouse.facility.belongTown is { } town) AddStockInTable(town, itemData, 1);
    }

    public Entity? PopItemFromWarehouse(Entity warehouse, ItemData itemData, int num) =>
        PopItemFromWarehouse(warehouse, row => row.id == itemData.id, num);

    /// <summary>Takes several items out of a warehouse as a single stack, and off the town's count.</summary>
    public Entity? PopItemFromWarehouse(Entity warehouse, Predicate<ItemData> predicate, int num)
    {
        if (WarehouseSystem.PopItemFromWarehouse(warehouse, num, predicate) is not { isDestroyed: false } stack)
            return null;
        // Books what the stack really holds rather than the num asked for; a stack without a stock
        // component is one piece. The caller then has to place or destroy the stack.
        if (warehouse.facility.belongTown is { } town)
            SubStockInTable(town, stack.product.itemData!, stack.stock?.num ?? 1);
        return stack;
    }

    public void PopAndDestroyItemFromWarehouse(Entity warehouse, ItemData itemData, int num) =>
        PopItemFromWarehouse(warehouse, itemData, num)?.Destroy();

    /// <summary>Each step of the enumeration takes one piece out of the warehouse.</summary>
    public IEnumerable<Entity> PopAllItemFromWarehouse(Entity warehouse, ItemData itemData)
    {
        while (PopItemFromWarehouse(warehouse, itemData, 1) is { } item) yield return item;
    }

    /// <summary>An item for each piece in a warehouse.</summary>
    public IEnumerable<ItemData> EnumerateItemData(Entity warehouse)
    {
        // Walks the live list of children, so a caller that removes pieces meanwhile must copy the
        // result first.
        foreach (Entity child in warehouse.cell.children)
            if (child.hasProduct && child.product.itemData is { } item) yield return item;
    }

    /// <summary>
    /// Hands back the whole amount, which tells the caller of AddItem that nothing was stored.
    /// </summary>
    private static int Refuse(int num)
    {
        Log.Info("[ItemSystem.AddItem] アイテムを追加する街が未指定です。town = null");
        return num;
    }

    private void ChangeStock(Entity town, ItemData itemData, Func<int, int> change)
    {
        if (town.hasTown && GetStockTable(town) is { } table && table.TryGetValue(itemData.id, out int count))
            table[itemData.id] = change(count);
    }

    /// <summary>
    /// TryAdd keeps a table that exists already, so reporting a town twice doesn't reset its
    /// counts.
    /// </summary>
    private void OnTownCreate(Entity town) => townItemStockTable_.TryAdd(town.town.id, CreateStockTable(town));

    private void OnAddedItemToWarehouse(Entity warehouse, ItemData itemData)
    {
        if (warehouse.facility.belongTown is not { } town) return;
        // The piece already lies in the warehouse when this event arrives; one event stands for
        // one piece.
        AddStockInTable(town, itemData, 1);
        if (itemData.isUnfound) itemData.Find(true);
    }

    /// <summary>
    /// What a warehouse holds is lost when monsters destroy it. One that the player demolishes is empty by now: <see cref="WarehouseSystem"/> has put its goods
    /// on the ground.
    /// </summary>
    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        // ToArray is needed because each pop takes a child from the cell being enumerated.
        // Popping, rather than just destroying, also lowers the town's count.
        foreach (Entity chip in chips)
            if (chip.mapChip?.data.category == MapChipData.CATEGORY_WAREHOUSE && chip.hasCell)
                foreach (ItemData item in EnumerateItemData(chip).ToArray())
                    PopAndDestroyItemFromWarehouse(chip, item, 1);
    }
}
