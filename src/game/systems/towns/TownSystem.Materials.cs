/*
 * Manages what towns store and spend. Warehouses are entered in the extras of their town or, for
 * stamina, of the realm; OnBelongToTown does this when a facility gets a town. UsePoint pays from
 * warehouses first and then from the town or its hall. OnDropoff and OnProjectileImpact bring in
 * what was carried or thrown, sorted by the kind of entity and the chip it reaches.
 */
namespace ecs;

// How a town gets materials and goods, and how it pays with them.
public sealed partial class TownSystem
{
    /// <summary>
    /// Once a town has reached rank 30, every town has room for at least 30 of each material, and so on. Prices rise with the highest rank: a town that is
    /// founded late couldn't pay for its first store otherwise.
    /// </summary>
    private void EnlargeHalls()
    {
        int room = apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK];
        // Room only grows: with a best rank of 30, a maximum of 20 becomes 30 and one of 50 stays.
        // The loop takes every id from Grass to MagicStone, so materials must keep their ids in
        // that range.
        foreach (Entity town in townsCache)
            for (int id = Param.Grass; id <= Param.MagicStone; id++)
                if (town.parameter[id] is { } goods && goods.maxValue < room) goods.SetMaxValue(room);
    }

    /// <summary>Adds a warehouse's content and room to those of its town; if the warehouse stores stamina, to those of the realm.</summary>
    public static void AddWarehouseToRealmOrTownParam(Entity warehouse, Entity? town)
    {
        // The realm also refuses a stamina warehouse it already has. The second call does no harm
        // then, since a town refuses stamina.
        if (!AddWarehouseToRealmParam(warehouse)) AddWarehouseToTownParam(warehouse, town);
    }

    public static bool AddWarehouseToRealmParam(Entity warehouse)
    {
        List<Entity> extras = warehouse.world.realmEntity.parameter.extras;
        // The check for an existing entry keeps a warehouse from being added twice when it is
        // reported again.
        if (WarehouseSystem.GetWarehouseData(warehouse)?.materialType != Param.Stamina || extras.Contains(warehouse))
            return false;
        extras.Add(warehouse);
        if (Config.DEBUG) Log.Info("王国の追加パラメータに" + warehouse.mapChip.data.name + "を追加");
        return true;
    }

    public static bool AddWarehouseToTownParam(Entity warehouse, Entity? town)
    {
        // Refused are material places, warehouses without data, and those for stamina, treasure,
        // items or eggs. A warehouse already entered is refused too, so calling this repeatedly is
        // fine.
        if (town == null || warehouse.mapChip.data.category == MapChipData.CATEGORY_MATERIAL_PLACE
            || WarehouseSystem.GetWarehouseData(warehouse)?.materialType is null or Param.Stamina or Param.Treasure or Param.Item or Param.Egg
            || town.parameter.extras.Contains(warehouse))
            return false;
        town.parameter.extras.Add(warehouse);
        if (Config.DEBUG) Log.Info(town.town.name + "の追加パラメータに" + warehouse.mapChip.data.name + "を追加");
        return true;
    }

    /// <summary>Takes points from the current town, or stamina from all towns. False, and nothing taken, when there are too few.</summary>
    public bool UsePoint(int type, int amount)
    {
        // The only test of the whole amount. The loops below take what they find and give nothing
        // back, so it has to come first.
        if (!apdat_.CheckPoint(type, amount)) return false;
        bool isStamina = type == Param.Stamina;
        // Stamina is asked of the towns in random order, so the same town isn't always emptied
        // first. Without a current town nobody pays for other points.
        Entity[] payers = isStamina ? [.. townsCache.Shuffle()] : currentTown == null ? [] : [currentTown];
        // Warehouses pay before the town's own store. To pay 50 with warehouses holding 20 and 15,
        // both are emptied and the last 15 come from the second loop.
        foreach (Entity town in payers)
            foreach (Entity warehouse in isStamina ? EnumerateStaminaWarehouses(town) : town.parameter.extras)
            {
                // Take must stay last in this condition, as it already removes the goods.
                if (warehouse.IsNullOrDestroyed() || WarehouseSystem.GetWarehouseData(warehouse)?.materialType != type || !Take(warehouse))
                    continue;
                // Done before the return, so the warehouse that pays the last part is brought up
                // to date as well.
                WarehouseSystem.UpdateWarehouseMaterialSebLayer(world_, warehouse);
                if (amount <= 0) return true;
            }
        foreach (Entity town in payers)
        {
            // Stamina is kept by the hall, other points by the town entity itself.
            Take(isStamina ? town.town.townhall : town);
            if (amount <= 0) break;
        }
        return true;

        bool Take(Entity store)
        {
            // Takes no more than the store has and lowers the shared amount: with 30 still owed, a
            // store of 12 gives 12 and leaves 18. A store without this parameter gives nothing.
            int taken = Math.Min(amount, Param.Get(store, type)?.value ?? 0);
            if (taken <= 0) return false;
            Param.SubValue(store, type, taken);
            amount -= taken;
            return true;
        }
    }

    /// <summary>
    /// Stamina warehouses aren't among a town's extras, so they are gathered from its blocks and
    /// its building list. Those for other materials come along; UsePoint sorts them out.
    /// </summary>
    private List<Entity> EnumerateStaminaWarehouses(Entity town)
    {
        var warehouses = new List<Entity>();
        foreach (Entity block in world_.GetSystem<BlockSystem>().SearchBlocksByCategory(town.town.id, MapChipData.CATEGORY_WAREHOUSE))
            warehouses.AddRange(block.block.entities);
        warehouses.AddRange(SearchBuildingsCategoryOf(town, MapChipData.CATEGORY_WAREHOUSE));
        return warehouses;
    }

    private void OnBelongToTown(BelongToTownEventArgs e)
    {
        // The store goes to the town in the event, while ListReached goes by the facility's
        // belongTown, so senders must set that first.
        if (WarehouseSystem.IsWarehouse(e.Facility)) AddWarehouseToRealmOrTownParam(e.Facility, e.Town);
        ListReached(e.Facility);
    }

    /// <summary>Somebody has set down what he carried.</summary>
    private void OnDropoff(Entity entity)
    {
        if (MapSystem.GetMapChip(world_.map, entity.cell.xi, entity.cell.yi, building: true) is not { isDestroyed: false, hasMapChip: true } chip)
            return;
        int category = chip.mapChip.data.category;
        // Material is dealt with before the category is looked at more closely. Anything else is
        // left untouched unless it lies on a collector hall or a warehouse.
        if (entity.hasMaterial) DropMaterial(entity, chip, category);
        else if (category == MapChipData.CATEGORY_COLLECTOR_HALL) DropToCollector(entity);
        else if (category == MapChipData.CATEGORY_WAREHOUSE) DropToWarehouse(entity, chip);
    }

    private void DropMaterial(Entity entity, Entity chip, int category)
    {
        // An entity without a stock counts as one piece.
        int num = entity.stock?.num ?? 1;
        MaterialData material = entity.material.data;
        int paramId = material.GetParamId();
        int rest;
        switch (category)
        {
            // The warehouses of a hall fail this condition and go on to the hall's case below,
            // where the town itself takes the material.
            case MapChipData.CATEGORY_WAREHOUSE when !chip.mapChip.data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE):
                rest = WarehouseSystem.DropMaterialToWarehouse(world_, chip, paramId, entity);
                break;
            case MapChipData.CATEGORY_MATERIAL_PLACE:
                // Nothing is counted for missions here, hence the return instead of a break.
                WarehouseSystem.DropMaterialToWarehouse(world_, chip, paramId, entity);
                entity.Destroy();
                return;
            // Material that is brought to a town hall may land on the chest or shelf that stands before the hall's door.
            case MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_TOWNHALL_BOUNDARY or MapChipData.CATEGORY_WAREHOUSE:
                // Without an owner the material stays where it is. Otherwise the entity is
                // destroyed even if only part of it found room.
                if (FindOwner(chip, entity.cell.xi, entity.cell.yi) is not { } town) return;
                rest = town.parameter.AddIfContainsId(paramId, num);
                entity.Destroy();
                break;
            default:
                return;
        }
        // Only what found room counts: of 5 pieces with 2 left over, 3 go to the mission.
        MissionSystem.CheckAndAddPoint(MissionData.TYPE_MATERIAL_GET, num - rest, material.id);
    }

    private void DropToWarehouse(Entity entity, Entity chip)
    {
        if (entity.hasTreasure) WarehouseSystem.DropMaterialToWarehouse(world_, chip, Param.Treasure, entity);
        else if (entity.hasProduct)
        {
            // Number and id are read before the drop, which may change the entity. Only products
            // count for missions here, not treasures or eggs.
            int num = entity.stock?.num ?? 1;
            int id = entity.product.dataId;
            int rest = WarehouseSystem.DropMaterialToWarehouse(world_, chip, Param.Item, entity);
            MissionSystem.CheckAndAddPoint(MissionData.TYPE_ITEM_GET, num - rest, id);
        }
        else if (entity.hasEgg) WarehouseSystem.DropMaterialToWarehouse(world_, chip, Param.Egg, entity);
    }

    private static void DropToCollector(Entity entity)
    {
        int num = entity.stock?.num ?? 1;
        if (entity.hasProduct)
        {
            (entity.product.data as CollectionData)?.AddStock(num);
            entity.Destroy();
        }
        else if (entity.hasMonster)
        {
            entity.monster.data.AddStock(num);
            // The monster isn't destroyed at once but marked as garbage, unless it already is.
            if (!entity.hasGarbage) entity.AddGarbage(1);
        }
    }

    private void OnProjectileImpact(Entity? e)
    {
        if (e.IsNullOrDestroyed()) return;
        // A rank star is known by its picture and effect together, and is tested before goods and
        // treasure.
        if (e.hasSeb && e is { seb: { res: AppData.RSRES_EFFECT, id: ResEffect.RankStar }, hasEffect: true })
            LandRankPointStar(e);
        else if (e.hasProduct && e.hasStock) LandProduct(e);
        else if (e.hasTreasure) Sparkle(e.position);
    }

    private void LandRankPointStar(Entity star)
    {
        // The points go to the town where the star's parent is a resident. If either is gone by
        // now, the star has no effect.
        if (star.projectile?.parent is not { isDestroyed: false, resident.town: { isDestroyed: false } town }) return;
        town.parameter[Param.Rank].expBuf += star.effect.value1;
        world_.Send(EventType.GetExp, new GetExpEventArgs(town, Param.Rank, star.effect.value1));
        Sparkle(star.position);
    }

    /// <summary>Goods that land on others of the same kind are added to those. Otherwise they go onto the shelf, if the cell has one.</summary>
    private void LandProduct(Entity e)
    {
        if (e.product.itemData?.IsCoinItem == true) return;
        (int xi, int yi) = (e.cell.xi, e.cell.yi);
        // Only the first other goods in the cell are looked at: the loop ends there even if they
        // are of another kind and nothing is merged.
        foreach (Entity other in world_.GetSystem<CellCullingSystem>().GetCellEntities(xi, yi))
        {
            if (other == e || !other.hasProduct || !other.hasStock) continue;
            if (other.product.dataType == e.product.dataType && other.product.dataId == e.product.dataId)
                StockSystem.PushStock(e, other);
            break;
        }
        // Merging may have used up the entity, so it goes onto the shelf only if it is still
        // alive.
        if (e.IsAlive() && MapSystem.GetMapChip(world_.map, xi, yi, building: true) is { } chip
            && chip.mapChip?.data.category == MapChipData.CATEGORY_STORE_SHELF)
            CellSystem.AddChild(chip, e);
    }

    private void Sparkle(PositionComponent position) =>
        world_.CreateEffect(position.x, position.y + 10, position.z, EffectIds.KIRAKIRA);
}
