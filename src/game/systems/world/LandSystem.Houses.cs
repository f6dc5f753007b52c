/*
 * Takes a plot through its life, driven mostly by events. A placed land chip becomes floor under
 * construction; once no construction is left on the plot, OnChangeMapChip sets
 * FLAG_PLACE_ENTRANCE. Starting the entrance clears that flag, and finishing it runs SetupHouse,
 * which places the furniture and sets the owner to work. The handlers for placed and destroyed
 * chips keep each plot's furnitures list in step with the map. DestroyLand ends a plot, and when
 * an owner dies a new empty one is placed on the same cells.
 */
namespace ecs;

// A plot becomes a house: floor and fence, then the entrance, then the furniture.
public sealed partial class LandSystem
{
    private void OnPlaceMapChips(List<Entity> chips)
    {
        // The loop goes over a copy of the list: it may lay a floor, which sends this same event again.
        foreach (Entity chip in chips.ToArray())
        {
            // Handling an earlier chip may have changed a later one in the copy, so each is tested
            // when its turn comes.
            if (chip is not { isDestroyed: false, hasMapChip: true }) continue;
            int type = chip.mapChip.data.type;
            if (type == MapChipData.TYPE_LAND) OnPlaceLandChip(chip);
            else if (type == MapChipData.TYPE_ENTRANCE || chip.hasConstruction && chip.construction.data.type == MapChipData.TYPE_ENTRANCE)
            {
                OnPlaceEntranceChip(chip);
                // An entrance ends the whole loop, so chips after it in the list aren't looked at.
                return;
            }
            else if (type == MapChipData.TYPE_FURNITURE && SearchLand(chip.cell.xi, chip.cell.yi) is { isDestroyed: false } land
                && !land.land.furnitures.Contains(chip))
            {
                land.land.furnitures.Add(chip);
                // The new piece may be the house's own bed, which the owner should get at once.
                GiveBed(land.land);
            }
        }
    }

    private void OnPlaceLandChip(Entity chip)
    {
        if (SearchLand(chip.cell.xi, chip.cell.yi) is not { } land) return;
        // Each land chip gets one floor cell, with the size forced to 1 by 1. Construction is
        // started but not ended here, and its end is what OnChangeMapChip waits for.
        ChipPlaceSystem.PlaceChip(
            world_, chip.cell.xi, chip.cell.yi, Direction.UP, Data.mapChipData[land.land.houseData.floorId], [new Vector2D<int>(chip.cell.xi, chip.cell.yi)],
            constructStart: true, constructEnd: false, animation: true, overrideUnitWidth: 1, overrideUnitHeight: 1);
    }

    private void OnPlaceEntranceChip(Entity chip)
    {
        if (SearchLand(chip.cell.xi, chip.cell.yi) is not { } land) return;
        // An entrance comes here under construction and again when finished. The first time it
        // only takes back the request for an entrance; the second time it furnishes the house. An
        // entrance placed later finds the setup finished and adds no second set of furniture.
        if (chip.hasConstruction) land.land.FlagOff(Land.FLAG_PLACE_ENTRANCE);
        else if (!land.land.isHouseSetupFinished)
        {
            SetupHouse(world_, land);
            land.land.FlagOn(Land.FLAG_HOUSE_SETUP_FINISHED);
        }
        UpdateNodeCost(land.land);
    }

    private void UpdateNodeCost(LandComponent land) =>
        PathFindingSystem.UpdateNodeCost(land.xi, land.yi, land.width, land.height);

    private void OnChangeMapChip(object[] args)
    {
        // The event's arguments are untyped: the first is the chip, the third is read as an id of
        // map chip data.
        var chip = (Entity)args[0];
        if (Data.mapChipData[(int)args[2]].type is not (MapChipData.TYPE_LAND_BOUNDARY or MapChipData.TYPE_FLOOR)) return;
        // Each finished floor cell comes through here, but the flag waits for the last one. While
        // any other cell is still being built, the search finds it and the method returns. The
        // flag itself stops a second pass.
        if (SearchLand(chip.cell.xi, chip.cell.yi) is not { } land || land.land.Check(Land.FLAG_PLACE_ENTRANCE)
            || SearchMapChip(land, MapChipData.TYPE_CONSTRUCTION, MapChipData.CATEGORY_CONSTRUCTION) != null) return;
        land.land.FlagOn(Land.FLAG_PLACE_ENTRANCE);
        UpdateNodeCost(land.land);
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
        {
            // The plot must still be found at this point, so DestroyLand removes the chips before
            // the plot entity.
            if (!IsFurniture(chip) || SearchLand(chip.cell.xi, chip.cell.yi) is not { isDestroyed: false } land) continue;
            land.land.furnitures.Remove(chip);
            // Only furniture that lodgers can be assigned to goes further. Losing it costs them
            // their place in the house.
            if (!chip.hasFacility || !chip.facility.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) continue;
            foreach (Entity lodger in new List<Entity>(chip.facility.EnumerateAssignedStaffs())) LandPlaceSystem.RemoveLodger(land, lodger);
        }
    }

    /// <summary>Places the furniture that belongs to a kind of house.</summary>
    public void SetupHouse(World world, Entity landEntity)
    {
        // The space for furniture leaves out the plot's outer ring, and right and bottom are
        // exclusive. A 6 by 6 plot at (10, 20) has left 11, top 21, right 15 and bottom 25, so the
        // usable cells are 11 to 14 and 21 to 24.
        LandComponent land = landEntity.land;
        HouseData house = land.houseData;
        (int left, int top, int right, int bottom) = (land.xi + 1, land.yi + 1, land.xi + land.width - 1, land.yi + land.height - 1);
        List<Entity> placed = [];
        Place(house.bedId, Direction.DOWN, _ => (left, top));
        // A studio 2 wide on that plot starts at 15 - 2 = 13 and fills cells 13 and 14, flush with
        // the right side.
        Place(house.studioId, Direction.DOWN, d => (right - d.sizeWidth, top));
        Place(house.shelfId, Direction.LEFT, d => (left + 1 - d.sizeWidth, bottom - d.sizeHeight));
        Place(house.storageId, Direction.DOWN, d => (right - d.sizeWidth, bottom - d.sizeHeight));
        // Centred, with halves rounded so that it leans to the upper left. For a piece 2 wide on
        // that plot, x is 11 + 4 / 2 - 3 / 2 = 12, which covers the middle cells 12 and 13.
        Place(house.regiId, Direction.UP, d => (left + (land.width - 2) / 2 - (d.sizeWidth + 1) / 2, top + (land.height - 2) / 2 - (d.sizeHeight + 1) / 2));

        foreach (Entity furniture in placed)
        {
            if (!furniture.hasFacility) continue;
            furniture.facility.FlagOn(FacilityComponent.FLAG_FIXTURE);
            // -1 means that no item unlocks the use count, so such a piece isn't locked.
            if (furniture.facility.data.useCountLimitUnlockItemId != -1) furniture.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        }
        if (house.category == HouseData.CATEGORY_RESEARCH && land.owner is { } thinker) world.GetSystem<ResearchSystem>().LeaveLab(thinker);
        // The owner begins to work at once. Who is away or lies wounded begins when they can.
        if (house.Check(HouseData.FLAG_CRAFTABLE) && land.owner is { } owner && !owner.human.Check(AISystem.FlagsAway)
            && owner.ai.state != HumanComponent.STATE_DOWN)
        {
            // The owner first fetches material, with crafting already noted as the state to
            // prefer.
            owner.ai.priorityState = HumanComponent.STATE_CRAFTING;
            AISystem.ChangeState(owner, HumanComponent.STATE_SUPPLY_MATERIAL, 0);
        }

        void Place(int id, int dir, Func<MapChipData, (int X, int Y)> getCell)
        {
            // -1 means that this kind of house has no such piece.
            if (id == -1) return;
            MapChipData data = Data.mapChipData[id];
            (int x, int y) = getCell(data);
            ChipPlaceSystem.PlaceChip(world, x, y, dir, data, CellUtil.GetRange(x, y, data.sizeWidth, data.sizeHeight, Direction.DOWN), animation: true);
            // The chip is read back from the map at its first cell. If nothing stands there, it's
            // simply not marked as a fixture below.
            if (MapSystem.GetMapChip(map_, x, y, building: true) is { } chip) placed.Add(chip);
        }
    }

    /// <summary>Assigns a house's beds to its present owner, but only beds of the kind that came with the house.</summary>
    internal static void GiveBed(LandComponent land)
    {
        foreach (Entity furniture in land.furnitures)
        {
            if (furniture is not { isDestroyed: false, hasMapChip: true, hasFacility: true } || furniture.mapChip.dataId != land.houseData.bedId
                || furniture.facility.data.Check(FacilityData.FLAG_FOR_ADVENTURER | FacilityData.FLAG_LODGER_ASSIGNABLE | FacilityData.FLAG_GUEST_USABLE))
                continue;
            // Cleared first, so a former owner doesn't keep the bed. In a house without an owner
            // it ends up empty.
            furniture.facility.UnassignAllStaffs();
            if (land.owner != null) furniture.facility.AssignStaff(land.owner);
        }
    }

    /// <summary>
    /// The size picks the flag by index, from 0 for FLAG_LAND_S to 3 for FLAG_LAND_XL. Empty rows
    /// of the table are passed over, and null comes back when no row fits.
    /// </summary>
    internal static MapChipData? FindLandChip(LandComponent land) =>
        Array.Find(Data.mapChipData, row => row?.category == MapChipData.CATEGORY_LAND && row.facilityData.Check(LandSizeFlags[land.size]));

    /// <summary>A dead owner leaves an empty plot of the same size.</summary>
    private void OnHumanDied(HumanDiedEventArgs args)
    {
        Entity human = args.Human;
        if (!human.hasResident || !human.resident.isLivingHouse) return;
        Entity land = human.resident.land!;
        if (IsHouseowner(human))
        {
            (int xi, int yi) = (land.land.xi, land.land.yi);
            // Position and chip are read before DestroyLand, which destroys the plot entity.
            // DestroyLand adds one such chip to the stock and Place takes one out, so a death
            // doesn't hand the player an extra plot.
            MapChipData? chip = FindLandChip(land.land);
            DestroyLand(land);
            if (chip != null) world_.GetSystem<LandPlaceSystem>().Place(chip, xi, yi, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
        }
        else
        {
            foreach (Entity furniture in land.land.furnitures)
                if (furniture is { isDestroyed: false, hasFacility: true } && furniture.facility.IsAssigned(human))
                    furniture.facility.UnassignStaff(human);
            LandPlaceSystem.RemoveLodger(land, human);
        }
        // Cleared last, because IsHouseowner and the steps above still need the link to the plot.
        human.resident.land = null;
    }

    /// <summary>Why a plot and its house can't be removed now; null when they can.</summary>
    internal string? FindHindrance(Entity land)
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        // A study of the owner or a lodger would be lost together with its desk.
        if (land.land.furnitures.Exists(furniture => studies.SearchFacilityResearch(furniture) != null)) return "研究中";
        Entity? owner = land.land.owner;
        if (owner is not { isDestroyed: false }) return null;
        // In a research house the owner's study only stands in the way if no living lab is noted
        // for them; -1 stands for none. This answer is final, so surveys and dates aren't looked
        // at in that case.
        if (land.land.houseData.category == HouseData.CATEGORY_RESEARCH && studies.SearchHumanResearch(owner) != null)
            return world_.GetEntity(owner.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } ? null : "研究中";
        return owner.human.Check(HumanComponent.FLAG_SURVEY) ? "調査中" : owner.human.Check(HumanComponent.FLAG_DATE) ? "デート中" : null;
    }

    /// <summary>Clears a plot. Its land chip goes back into the player's stock.</summary>
    public bool DestroyLand(Entity? landEntity)
    {
        if (landEntity.IsNullOrDestroyed()) return false;
        LandComponent land = landEntity.land;
        if (Config.DEBUG && land.owner is { hasHuman: true } owner) Log.Info(owner.human.name + " の土地を撤去");
        // The chips go first and the plot entity last: the handler for destroyed chips looks up
        // the plot to remove furniture and lodgers, and DetachOwner needs it too.
        world_.GetSystem<DestructSystem>()
            .DestructChip(land.xi, land.yi, CellUtil.GetRange(land.xi, land.yi, land.width, land.height, Direction.DOWN), smoke: true, playSe: true,
            rangeMode: false, addStock: true,
            building: false, byAttack: false);
        FindLandChip(land)?.AddStock(1);
        LandPlaceSystem.DetachOwner(landEntity);
        landEntity.Destroy();
        return true;
    }
}
