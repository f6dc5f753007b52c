/*
 * Keeps, for each town id, a table from each stored parameter to the set of the town's buildings
 * that have it. Init builds the tables by a scan of the buildings, and events then keep them in
 * step: a building that is placed or joins a town is added, a destroyed one is taken out, and
 * whole tables come and go with their towns. DrawDynamic walks the same tables to write stock
 * numbers. Sets are found by a building's town and parameters, so both must still be there when
 * it's taken out.
 */
namespace ecs;

/// <summary>
/// Knows the storage buildings of each town by what they store. Materials and stamina are numbers; treasures, items and eggs lie
/// in their warehouse as entities. Nothing here is saved: the tables are made anew from the buildings.
/// </summary>
public sealed partial class WarehouseSystem(World world) : BaseSystem(world), IInitSystem, IDynamicDrawSystem
{
    /// <summary>The parameters for which there are stores.</summary>
    public static readonly int[] WAREHOUSE_PARAM_IDS =
        [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone, Param.Stamina, Param.Treasure, Param.Item, Param.Egg];

    /// <summary>
    /// Only narrows the search to buildings; IsWarehouse then picks by the chip's category.
    /// </summary>
    private static readonly IFilter buildings_ = Filter.And(ComponentType.MapChip, ComponentType.Facility);

    /// <summary>
    /// Keyed by town.town.id. Each table has a set for every id in WAREHOUSE_PARAM_IDS, even an
    /// empty one, so the loops can index it without a check.
    /// </summary>
    [NotSerialized] private Dictionary<int, WarehouseTable> townWarehouseTable_ = [];
    [NotSerialized] private ItemSystem itemSystem_ = null!;

    /// <summary>
    /// The tables must come first, as the repairs after them find the warehouses through them.
    /// </summary>
    public void Init(World world)
    {
        itemSystem_ = world.GetSystem<ItemSystem>();
        townWarehouseTable_ = [];
        foreach (Entity town in world.GetSystem<TownSystem>().towns)
            townWarehouseTable_[town.town.id] = CreateWarehouseTable(town);
        // A warehouse in several sets comes here more than once; the second time its id already
        // matches and nothing happens.
        foreach (Entity warehouse in EnumerateWarehouses()) FixDataId(warehouse);
        foreach (WarehouseTable table in townWarehouseTable_.Values)
            foreach (Entity warehouse in table[Param.Item]) RemoveStrangers(warehouse);
        if (apdat_.IsPriorityDrawing()) RemoveInvisibleFromAllItems();
        else AddInvisibleToAllItems();
        // OnDisabled doesn't take these two handlers away, unlike those added in OnEnabled.
        world.AddEventHandler<BelongToTownEventArgs>(EventType.BelongToTown, OnBelongToTown);
        world.AddEventHandler<RemovingTownEventArgs>(EventType.RemovingTown, OnRemoveTown);
    }

    /// <summary>
    /// Each handler added here needs its counterpart in OnDisabled, or it would be called twice
    /// after the system is switched off and on.
    /// </summary>
    public override void OnEnabled()
    {
        world_.AddEventHandler<Entity>(EventType.TownCreate, AddTownToWarehouseTable);
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<Entity>(EventType.TownCreate, AddTownToWarehouseTable);
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.RemoveEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    /// <summary>A town hall counts, too: it stores stamina.</summary>
    public static bool IsWarehouse(Entity entity) =>
        entity.mapChip?.data.category is MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_TOWN_HALL;

    /// <summary>
    /// The data id is an index into Data.warehouseData. The cast to uint rejects negative ids with
    /// the same comparison as those too large: −1 becomes 4294967295. Null comes back for these and
    /// for an entity without a facility.
    /// </summary>
    public static WarehouseData? GetWarehouseData(Entity warehouse) =>
        warehouse.facility?.data.dataId is { } id && (uint)id < (uint)Data.warehouseData.Length ? Data.warehouseData[id] : null;

    public IEnumerable<Entity> GetAllWarehouses()
    {
        foreach (Entity building in world_.GetSubSet(buildings_))
            if (IsWarehouse(building)) yield return building;
    }

    /// <summary>
    /// Scans all warehouses once for each of the nine parameters.
    /// </summary>
    public WarehouseTable CreateWarehouseTable(Entity town)
    {
        var table = new WarehouseTable();
        foreach (int paramId in WAREHOUSE_PARAM_IDS) table[paramId] = CreateWarehouseSet(town, paramId);
        return table;
    }

    /// <summary>
    /// Asks whether the building has the parameter at all, not how much of it lies there. A
    /// building with wood and food therefore lands in both sets.
    /// </summary>
    public EntitySet CreateWarehouseSet(Entity town, int paramId)
    {
        var set = new EntitySet();
        foreach (Entity warehouse in GetAllWarehouses())
            if (warehouse.facility.belongTown == town && Stores(warehouse, paramId)) set.Add(warehouse);
        return set;
    }

    /// <summary>
    /// The table is built before TryAdd looks; if the town has one already, the new one is dropped
    /// and the existing sets stay.
    /// </summary>
    public void AddTownToWarehouseTable(Entity town) => townWarehouseTable_.TryAdd(town.town.id, CreateWarehouseTable(town));

    public void RemoveTownFromWarehouseTable(Entity town)
    {
        // Remove must stand before the test of DEBUG, or the table would stay in other builds.
        if (townWarehouseTable_.Remove(town.town.id) && Config.DEBUG)
            Log.Info("[WarehouseSystem] " + town.town.name + " を倉庫セットテーブルから削除");
    }

    public void AddWarehouseToSet(Entity warehouse)
    {
        // A building without a town is left out for now; OnBelongToTown brings it back here once
        // it has one.
        if (warehouse.facility.belongTown is not { } town) return;
        // Ensures that the lookup by id in the loop finds a table, even for a town that had none.
        AddTownToWarehouseTable(town);
        foreach ((int paramId, EntitySet set) in townWarehouseTable_[town.town.id])
            if (Stores(warehouse, paramId)) set.Add(warehouse);
    }

    public void RemoveWarehouseFromSet(Entity warehouse)
    {
        // The test of hasTown comes first because GetWarehouseTable reads the town's id. Without a
        // table there is nothing to take out.
        if (warehouse.facility.belongTown is not { hasTown: true } town || GetWarehouseTable(town) is not { } table)
            return;
        foreach ((int paramId, EntitySet set) in table)
            if (Stores(warehouse, paramId)) set.Remove(warehouse);
        Log.Info(warehouse.mapChip.data.name + " を倉庫セットから削除");
    }

    /// <summary>
    /// Null if no table has been made for the town, or if it has been removed.
    /// </summary>
    public WarehouseTable? GetWarehouseTable(Entity town) => townWarehouseTable_.GetValueOrDefault(town.town.id);

    /// <summary>A warehouse for several parameters comes once for each of them.</summary>
    public IEnumerable<Entity> EnumerateWarehouses()
    {
        foreach (WarehouseTable table in townWarehouseTable_.Values)
            foreach (int paramId in WAREHOUSE_PARAM_IDS)
                foreach (Entity warehouse in table[paramId]) yield return warehouse;
    }

    /// <summary>
    /// A missing game form counts as not capturing, since null differs from true.
    /// </summary>
    public bool NeedsDrawDynamic() => enabled_ && apdat_.frmGame_?.IsCaptureState() != true;

    /// <summary>Writes over a warehouse how much it holds, if that kind of warehouse shows it and the player looks there.</summary>
    public void DrawDynamic(Graphics g)
    {
        foreach (WarehouseTable table in townWarehouseTable_.Values)
            foreach (int paramId in WAREHOUSE_PARAM_IDS)
                foreach (Entity warehouse in table[paramId]) DrawStock(g, warehouse);
    }

    /// <summary>
    /// The number is that of the kind's own material, not of the set in which the warehouse was
    /// found.
    /// </summary>
    private void DrawStock(Graphics g, Entity warehouse)
    {
        if (GetWarehouseData(warehouse) is not { } kind || !kind.Check(WarehouseData.FLAG_DISPLAY_STOCK)) return;
        Pos pos = AppData.ToScreenPos(world_, warehouse.position, offsetsByCamera: true);
        // Just above a full pile.
        int top = pos.y - 26;
        // For a warehouse at (200, 100) on the screen, top is 74 and the tested area starts at x
        // 184, 34 wide and 7 high. The number is left out if a facility's sign claims the place.
        if (MapSigns.IsLookedAt(pos.x, top) && apdat_.IsInOffscreen(pos.x - 16, top, 34, 7)
            && !world_.GetSystem<FacilitySystem>().Signs.HidesNumber(pos.x, top, 16, 7))
            apdat_.resCom.DrawNum(
                g, Param.GetValue(warehouse, kind.materialType), pos.x + 1, top, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
    }

    private static bool Stores(Entity warehouse, int paramId) => Param.Get(warehouse, paramId) != null;

    /// <summary>
    /// The map chip decides: its relatedDataId replaces whatever id the facility holds.
    /// </summary>
    private static void FixDataId(Entity warehouse)
    {
        FacilityComponent facility = warehouse.facility;
        MapChipData chip = warehouse.mapChip.data;
        if (facility == null || facility.dataId == chip.relatedDataId) return;
        // Logged before the assignment, while the old id can still be read.
        if (Config.DEBUG)
            Log.Info(chip.name + " (" + warehouse.cell.xi + ", " + warehouse.cell.yi + ") の facility.dataId を修正 " + facility.dataId
                + " -> " + chip.relatedDataId);
        facility.dataId = chip.relatedDataId;
    }

    /// <summary>Removes goods that aren't items from an item warehouse: older versions of the game let them in.</summary>
    private static void RemoveStrangers(Entity warehouse)
    {
        int removed = warehouse.cell.children.RemoveAll(child => child.hasProduct && child.product.itemData == null);
        if (removed == 0) return;
        // The stored amount is a number of its own beside the children, so it goes down by as many
        // as were removed: 10 with 3 removed leaves 7.
        Param.SubValue(warehouse, Param.Item, removed);
        AdjustGatherablesPosition(warehouse, child => child.hasProduct);
        if (Config.DEBUG) Log.Info("アイテム倉庫からアイテム以外のものを削除");
    }

    /// <summary>
    /// The test of hasFacility protects AddWarehouseToSet, which reads the facility at once.
    /// </summary>
    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (IsWarehouse(chip) && chip.hasFacility) AddWarehouseToSet(chip);
    }

    /// <summary>A warehouse that the player removes leaves its goods on the ground.</summary>
    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
        {
            if (!IsWarehouse(chip) || !chip.hasFacility) continue;
            // After an attack the goods aren't dropped.
            if (!byAttack) PopAndDropGatherableFromWarehouse(chip);
            // Comes before AddStamina, so that the tables no longer list this building when its
            // stamina is shared out. A town hall's stamina isn't passed on.
            RemoveWarehouseFromSet(chip);
            // Stamina can't lie on the ground, so the other stores take what they have room for.
            if (!byAttack && GetWarehouseData(chip)?.materialType == Param.Stamina && chip.mapChip.data.category == MapChipData.CATEGORY_WAREHOUSE)
                world_.GetSystem<StaminaSystem>().AddStamina(Param.GetValue(chip, Param.Stamina));
        }
    }

    /// <summary>
    /// The facility's belongTown must be set before this event is sent, as AddWarehouseToSet finds
    /// the table by it.
    /// </summary>
    private void OnBelongToTown(BelongToTownEventArgs e)
    {
        if (!IsWarehouse(e.Facility)) return;
        AddWarehouseToSet(e.Facility);
        Log.Info(e.Facility.mapChip.data.name + " を倉庫セットへ追加");
    }

    /// <summary>
    /// The sets go with the table, so the town's warehouses needn't be taken out one by one.
    /// </summary>
    private void OnRemoveTown(RemovingTownEventArgs e) => RemoveTownFromWarehouseTable(e.Town);

    /// <summary>A town's warehouses by the parameter that they store.</summary>
    public sealed class WarehouseTable : Dictionary<int, EntitySet>;
}
