/*
 * Moves goods in and out of warehouses, which keep them in one of two ways. A warehouse of the
 * value kind only counts its material in a parameter; one of the list kind also holds each piece
 * as a child of its cell, so pushing and popping change the children and the count together. Loads
 * arrive through DropMaterialToWarehouse, which either adds to the count or stores clones piece by
 * piece. PickupMaterialFromWarehouse goes the other way, and makes a new pile or pops a stored
 * piece. Afterwards the picture of the stock or the places of the remaining pieces are brought up
 * to date.
 */
namespace ecs;

// Putting things into warehouses and taking them out.
public sealed partial class WarehouseSystem
{
    /// <summary>Stores what fits of a number of things. Answers the rest.</summary>
    public static int AddMaterialToWarehouse(World world, Entity warehouse, int paramId, int num)
    {
        int rest = CalcRest(warehouse, paramId, num);
        // Nothing fits, or the warehouse lacks this parameter, for which CalcRest answers the full
        // number. The picture needs no update then.
        if (rest >= num) return num;
        Param.AddValue(warehouse, paramId, num - rest);
        UpdateWarehouseMaterialSebLayer(world, warehouse);
        return rest;
    }

    /// <summary>Stores as much of a load as fits, and answers how much stays in the load.</summary>
    public static int DropMaterialToWarehouse(World world, Entity warehouse, int paramId, Entity gatherable)
    {
        // A load without a stock component counts as a single piece.
        int num = gatherable.hasStock ? gatherable.stock.num : 1;
        int rest;
        switch (GetWarehouseData(warehouse)?.dataStructure)
        {
            case WarehouseData.DATA_STRUCTURE_LIST:
                rest = CalcRest(warehouse, paramId, num);
                // Runs once for each piece that fits: with 5 in the load and a rest of 2, i goes
                // from 2 to 4 and three pieces are stored.
                for (int i = rest; i < num; i++) StorePiece(world, warehouse, gatherable);
                break;
            case WarehouseData.DATA_STRUCTURE_VALUE:
                rest = AddMaterialToWarehouse(world, warehouse, paramId, num);
                break;
            default:
                // The warehouse has no data or keeps its goods in another way, so the load stays
                // whole.
                return num;
        }
        // The load is gone once all of it is stored, so callers mustn't use it after an answer of
        // 0.
        if (rest < 1) gatherable.Destroy();
        else if (gatherable.hasStock) gatherable.stock.num = rest;
        return rest;
    }

    /// <summary>Puts a treasure, an item or an egg into a warehouse that keeps each piece as an entity.</summary>
    /// <param name="world">Has no effect.</param>
    public static bool PushGatherableToWarehouse(World world, Entity warehouse, Entity gatherable)
    {
        if (!gatherable.hasTreasure && !gatherable.hasProduct && !gatherable.hasEgg || GetWarehouseData(warehouse) is not { } kind)
            return false;
        // The parameter that counts the piece comes from the warehouse's data, not from the kind
        // of the piece.
        int paramId = kind.materialType;
        if (!Stores(warehouse, paramId) || !HasRoom(warehouse, paramId)) return false;
        // The count before the piece is added serves as its index: with 5 pieces stored, the new
        // one gets index 5, the sixth place. So this must come before the count is raised.
        AdjustGatherablePosition(warehouse, gatherable, Param.GetValue(warehouse, paramId));
        // What lies in a warehouse isn't there to be gathered. Drop adds the component again when
        // the piece goes back to the ground.
        if (gatherable.hasGatherable) gatherable.RemoveGatherable();
        if ((gatherable.hasProduct && AppData.GetInstance().IsPriorityPerformance()) || kind.Check(WarehouseData.FLAG_HIDE_CONTENTS))
            gatherable.AddInvisible();
        CellSystem.AddChild(warehouse, gatherable);
        Param.AddValue(warehouse, paramId, 1);
        return true;
    }

    /// <summary>Takes material as a pile that can be carried, or one treasure or egg.</summary>
    public static Entity? PickupMaterialFromWarehouse(World world, Entity warehouse, int paramId, int num)
    {
        if (Param.Get(warehouse, paramId) is not { } parameter) return null;
        if (GetWarehouseData(warehouse)?.dataStructure == WarehouseData.DATA_STRUCTURE_LIST)
        {
            // Items leave through PopItemFromWarehouse instead; here the attempt is only logged
            // and the answer is null.
            if (paramId == Param.Item) Log.Info("[PickupMaterialFromWarehouse] アイテムを倉庫から拾おうとしました。");
            return paramId switch
            {
                Param.Egg => PopEggFromWarehouse(warehouse),
                Param.Treasure => PopTreasureFromWarehouse(warehouse),
                _ => null,
            };
        }
        // Sub answers the part that it couldn't take off. If 30 are wanted and it answers 10, the
        // pile gets 20.
        int taken = num - parameter.Sub(num);
        UpdateWarehouseMaterialSebLayer(world, warehouse);
        if (taken <= 0 || Array.Find(Data.materialData, row => row?.type == paramId) is not { } material) return null;
        CellComponent cell = warehouse.cell;
        return world.CreateMaterial(cell.xi * world.map.stepX, 0, cell.yi * world.map.stepZ, material.id, taken);
    }

    /// <summary>What came in last comes out first.</summary>
    public static Entity? PopGatherableFromWarehouse(Entity warehouse, Predicate<Entity> predicate, Action<Entity>? popped)
    {
        if (GetWarehouseData(warehouse) is not { } kind || Param.GetValue(warehouse, kind.materialType) < 1)
            return null;
        List<Entity> children = warehouse.cell.children;
        int index = children.FindLastIndex(predicate);
        if (index < 0) return null;
        Entity gatherable = children[index];
        // Both the child and the count are gone before the callback runs, so a callback that lays
        // out the rest no longer meets the popped piece.
        children.RemoveAt(index);
        Param.SubValue(warehouse, kind.materialType, 1);
        popped?.Invoke(gatherable);
        return gatherable;
    }

    /// <summary>Takes several goods out of the warehouse as one stack.</summary>
    public static Entity? PopGatherableFromWarehouse(Entity warehouse, int num, Predicate<Entity> predicate, Action<Entity>? popped)
    {
        // The first piece becomes the stack, so even a num below 1 takes one piece. The callback
        // runs for each piece popped, also for those merged below.
        if (PopGatherableFromWarehouse(warehouse, predicate, popped) is not { } stack) return null;
        if (!stack.hasStock) stack.AddStock(1, 0);
        // Starts at 1 because the first piece is already in the stack, and ends early when no more
        // pieces match: asking for 5 where 3 are stored gives a stack of 3.
        for (int i = 1; i < num && PopGatherableFromWarehouse(warehouse, predicate, popped) is { } next; i++)
        {
            stack.stock.num++;
            next.Destroy();
        }
        return stack;
    }

    /// <summary>Doesn't touch the town's count of items: the item system's operation of the same name does.</summary>
    public static Entity? PopItemFromWarehouse(Entity warehouse, int num, Predicate<ItemData> predicate) => PopGatherableFromWarehouse(
        warehouse, num, child => Holds(child, predicate), _ => AdjustGatherablesPosition(warehouse, child => child.hasProduct));

    /// <summary>
    /// The remaining treasures move up to close the gap that the popped one leaves in the layers.
    /// </summary>
    public static Entity? PopTreasureFromWarehouse(Entity warehouse) => PopGatherableFromWarehouse(warehouse, child => child.hasTreasure, treasure =>
    {
        treasure.depth.extra = 25;
        AdjustGatherablesPosition(warehouse, child => child.hasTreasure);
    });

    public static Entity? PopEggFromWarehouse(Entity warehouse) => PopEgg(warehouse, child => child.hasEgg);

    /// <summary>
    /// Takes just this egg, wherever it lies among the others. Null when it isn't in this
    /// warehouse.
    /// </summary>
    public static Entity? PopEggFromWarehouse(Entity warehouse, Entity egg) => PopEgg(warehouse, child => child == egg);

    /// <summary>Lays a stored thing onto its place: four to a layer.</summary>
    public static void AdjustGatherablePosition(Entity warehouse, Entity gatherable, int index)
    {
        (int stepX, int stepZ) = (warehouse.world.map.stepX, warehouse.world.map.stepZ);
        // The height of a layer depends on what the warehouse stores, not on the piece that is
        // laid down.
        int layerHeight = GetWarehouseData(warehouse)?.materialType switch
        {
            Param.Treasure => 8,
            Param.Egg => 27,
            _ => 4,
        };
        // The index picks the column by index % 2, the row by index / 2 % 2 and the layer by index
        // / 4. Index 5 thus means the second column, first row and second layer. With a stepX of
        // 40 and a cell at xi 3, x becomes 20 + 120 - 10 + 2 = 132.
        gatherable.position.x = stepX / 2 * (index % 2) + stepX * warehouse.cell.xi - stepX / 4 + 2;
        gatherable.position.z = stepZ / 2 * (index / 2 % 2) + stepZ * warehouse.cell.yi - stepZ / 4 + 2;
        gatherable.position.y = layerHeight * (index / 4);
    }

    public static void AdjustGatherablesPosition(Entity warehouse, Predicate<Entity> predicate)
    {
        // Counts only the children that match, so they fill the places from 0 without gaps,
        // whatever else the cell holds.
        int index = 0;
        foreach (Entity child in warehouse.cell.children)
            if (predicate(child)) AdjustGatherablePosition(warehouse, child, index++);
    }

    /// <summary>Empties a warehouse onto the ground, where residents can gather the goods.</summary>
    public void PopAndDropGatherableFromWarehouse(Entity warehouse)
    {
        if (!IsWarehouse(warehouse) || warehouse.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL
            || GetWarehouseData(warehouse) is not { } kind || kind.materialType == Param.Stamina)
            return;
        // Read once beforehand, because each pop lowers the parameter and a loop that asked for it
        // again would stop halfway.
        int num = Param.GetValue(warehouse, kind.materialType);
        if (kind.dataStructure == WarehouseData.DATA_STRUCTURE_VALUE)
        {
            // The whole stock leaves as a single pile, unlike the pieces below, which are dropped
            // one by one.
            if (PickupMaterialFromWarehouse(world_, warehouse, kind.materialType, num) is { } pile) Drop(pile);
            return;
        }
        for (int i = 0; i < num; i++)
        {
            // Items go through the item system, so that the town's count of items follows.
            Entity? dropped = kind.materialType switch
            {
                Param.Treasure => PopTreasureFromWarehouse(warehouse),
                Param.Item => itemSystem_.PopItemFromWarehouse(warehouse, _ => true, 1),
                Param.Egg => PopEggFromWarehouse(warehouse),
                _ => null,
            };
            if (dropped.IsNullOrDestroyed()) continue;
            Drop(dropped);
            // The piece may have been hidden in the warehouse and lain on an upper layer, so it is
            // shown and set on the ground.
            dropped.Show();
            dropped.position.y = 0;
        }
    }

    /// <summary>Lets the picture of a store of material follow its stock.</summary>
    public static void UpdateWarehouseMaterialSebLayer(World world, Entity? warehouse)
    {
        if (warehouse.IsNullOrDestroyed() || warehouse.mapChip is not { } chip) return;
        int type = GetWarehouseData(warehouse)?.materialType ?? 0;
        // The fill level in percent; a warehouse without the parameter counts as empty.
        int rate = Param.Get(warehouse, type)?.rate ?? 0;
        if (chip.data.category == MapChipData.CATEGORY_MATERIAL_PLACE)
        {
            warehouse.seb.id = chip.data.seb;
            // The frame follows the type of material, and frame 0 stands for an empty place.
            warehouse.seb.frame = rate > 0 ? type : 0;
        }
        else if (chip.data.category == MapChipData.CATEGORY_WAREHOUSE && chip.data.layer == MapChipData.LAYER_BOTTOM
            && FindPile(world, warehouse) is { } pile)
        {
            // The fuller the store, the more layers the pile shows. A rate of 60 gives level 3:
            // layers 0 to 2 are shown and the others get -1. Even an empty store keeps layer 0.
            int level = rate switch { 0 => 1, < 50 => 2, < 75 => 3, < 100 => 4, _ => 5 };
            for (int i = 0; i < pile.seb.layers.Length; i++) pile.seb.layers[i] = i < level ? i : -1;
        }
        else return;
        AppData.GetInstance().frmGame_?.UpdateStaticRender();
    }

    public void AddInvisibleToAllItems()
    {
        foreach (Entity item in EnumerateStoredItems(_ => true)) item.AddInvisible();
    }

    /// <summary>Shows all stored items again, except in warehouses that always hide what they hold.</summary>
    public void RemoveInvisibleFromAllItems()
    {
        // Comparing with true lets warehouses without data pass as well, since the check gives
        // null for them.
        foreach (Entity item in EnumerateStoredItems(warehouse => GetWarehouseData(warehouse)?.Check(WarehouseData.FLAG_HIDE_CONTENTS) != true))
            item.RemoveInvisible();
    }

    /// <summary>
    /// What goes beyond the maximum: 25 more on top of 90 of 100 leave a rest of 15. The sum is
    /// made in long, so that large numbers can't overflow, and a result below 0 means that all
    /// fits.
    /// </summary>
    private static int CalcRest(Entity warehouse, int paramId, int num) =>
        Param.Get(warehouse, paramId) is { } parameter ? (int)Math.Max((long)num + parameter.value - parameter.maxValue, 0) : num;

    private static void StorePiece(World world, Entity warehouse, Entity load)
    {
        // A clone is stored, so the load itself remains for whatever doesn't fit. The clone loses
        // its stock because each stored piece counts as one.
        Entity piece = load.Clone(world, isDraft: false);
        if (piece.hasStock) piece.RemoveStock();
        PushGatherableToWarehouse(world, warehouse, piece);
        if (load.hasProduct && load.product.itemData is { } item)
            world.Send(EventType.AddedItemToWarehouse, warehouse, item);
    }

    /// <summary>
    /// Lays out the remaining eggs after each pop, for both ways of choosing an egg.
    /// </summary>
    private static Entity? PopEgg(Entity warehouse, Predicate<Entity> predicate) =>
        PopGatherableFromWarehouse(warehouse, predicate, _ => AdjustGatherablesPosition(warehouse, child => child.hasEgg));

    internal static void Drop(Entity gatherable)
    {
        ModifyAnimatinSystem.Play(gatherable, ModifyAnimationComponent.Type.Jump, 20);
        // A thing that is gatherable already keeps its component as it is.
        if (!gatherable.hasGatherable) gatherable.AddGatherable(null, GatherableComponent.LifeFrames, null);
    }

    /// <summary>The material lies on the warehouse, or beside it on the ground of the cell.</summary>
    private static Entity? FindPile(World world, Entity warehouse) =>
        warehouse.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_MATERIAL)
        ?? MapSystem.GetMapChip(world.map, warehouse.cell.xi, warehouse.cell.yi, building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_MATERIAL);

    /// <summary>
    /// Walks the live lists while the caller works on each item, so callers may change the items
    /// but mustn't add or remove children or warehouses during the loop.
    /// </summary>
    private IEnumerable<Entity> EnumerateStoredItems(Predicate<Entity> condition)
    {
        foreach (WarehouseTable table in townWarehouseTable_.Values)
            foreach (Entity warehouse in table[Param.Item])
                if (condition(warehouse))
                    foreach (Entity child in warehouse.cell.children)
                        if (child.hasProduct) yield return child;
    }

    // Offered, but not used by this game.

    /// <inheritdoc cref="PopItemFromWarehouse(Entity, int, Predicate{ItemData})"/>
    public static Entity? PopItemFromWarehouse(Entity warehouse, ItemData itemData, int num) =>
        PopItemFromWarehouse(warehouse, num, row => row.id == itemData.id);
}
