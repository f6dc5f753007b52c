namespace ecs;

public sealed partial class PatchSystem
{
    /// <summary>For saves with town ids above 65535, which have no room in the number of a button.</summary>
    private void FixTownIds()
    {
        Entity[] towns = GetAll(ComponentType.Town);
        foreach (Entity town in towns)
        {
            int oldId = town.town.id;
            if (oldId <= MaxTownId) continue;
            int newId = Enumerable.Range(1, MaxTownId).FirstOrDefault(id => !Array.Exists(towns, other => other.town.id == id));
            if (newId == 0) continue;
            fixedTownIds_.Add((oldId, newId));
            town.town.id = newId;
            Note($"ID {oldId} の街に新たな ID {newId} を設定");
        }
    }

    /// <summary>
    /// Gives saves from before version 270 the land that was added to the map since. Players never make sea, so all sea becomes land where the present map has
    /// land. Areas that can't be played yet become sea.
    /// </summary>
    private void RaiseNewLand()
    {
        MapSystem map = world_.GetSystem<MapSystem>();
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        for (int y = 0; y < world_.map.height; y++)
            for (int x = 0; x < world_.map.width; x++)
            {
                if (areas.GetAreaState(x, y) == AreaData.STATE_UNPLAYABLE)
                {
                    if (MapSystem.GetMapChip(world_, x, y, building: false) is { hasMapChip: true, mapChip.data.category: not MapChipData.CATEGORY_WATER })
                        MapSystem.ChangeMapChip(world_.map, x, y, Define.WATER_MAPCHIP_DATA_IDS[^1]);
                    continue;
                }
                if (MapSystem.GetMapChip(world_, x, y, building: true) is not { hasMapChip: true, mapChip.data.category: MapChipData.CATEGORY_WATER } water)
                    continue;
                (int dataId, int texId) = map.GetDefaultMapChipData(x, y);
                if (dataId == -1 || Data.mapChipData[dataId].category == MapChipData.CATEGORY_WATER
                    || !MapSystem.ChangeMapChip(world_.map, x, y, dataId, destroyChildren: false)) continue;
                water.image.texId = texId;
            }
    }

    /// <summary>Saves up to version 270 may have a beach in the sea where jetties and bridges were built.</summary>
    private void RemoveShoresOfJetties()
    {
        MapSystem map = world_.GetSystem<MapSystem>();
        foreach (Entity chip in GetAll(ComponentType.MapChip, ComponentType.Cell))
            if (!chip.isDestroyed && chip.mapChip.data.Check(MapChipData.FLAG_WATER_ONLY)
                && MapSystem.GetMapChip(world_, chip.cell.xi, chip.cell.yi, building: false) is { hasMapChip: true } ground)
                map.UpdateShores(ground);
    }

    /// <summary>Saves up to version 270 may have the piles of stores that came down.</summary>
    private void RemoveNeedlessPiles() => DestroyAll([.. GetAll(ComponentType.MapChip, ComponentType.Cell).Where(e =>
        e.mapChip.data.type == MapChipData.TYPE_MATERIAL && e.cell.parent == null)], "不要な資材の山を {0} 個削除");

    /// <summary>For saves in which <see cref="FixTownIds"/> has changed ids: whatever kept an old one gets the new one.</summary>
    private void FixReferencedTownIds()
    {
        if (fixedTownIds_.Count == 0) return;
        world_.GetSystem<TownSystem>().FixCreatedTownsNum();
        world_.GetSystem<TownSystem>().FixDictionariesTownIdKey(fixedTownIds_);
        world_.GetSystem<VehicleRentalSystem>().FixDictionariesTownIdKey(fixedTownIds_);
        world_.GetSystem<DungeonConquestSystem>().FixConquestsTownId(fixedTownIds_);
        world_.GetSystem<BossConquestSystem>().FixConquestsTownId(fixedTownIds_);
        world_.GetSystem<ResearchSystem>().FixResearchesTownId(fixedTownIds_);
        world_.GetSystem<BlockSystem>().FixBlocksTownId(fixedTownIds_);
    }

    /// <summary>For saves whose towns still list buildings that are gone, and those from before version 270, whose towns reached less far.</summary>
    private void FixTownTerritoryChips()
    {
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache)
        {
            if (town.town.territoryChips.RemoveAll(chip => chip.IsNullOrDestroyed()) is var count and > 0)
                Note($"{town.town.name} の領域が広がるチップのリストから無効なチップを {count} 個削除");
            world_.GetSystem<TownSystem>().ClaimAgain(town);
        }
    }

    /// <summary>For saves whose towns still count the room of stores that are gone.</summary>
    private void FixTownsParameter()
    {
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache)
            if (town.parameter.extras?.RemoveAll(extra => extra is not { isDestroyed: false, hasParameter: true }) > 0)
                Note(town.town.name + " の追加パラメータエンティティのリストから無効なエンティティを削除");
    }

    /// <summary>For saves in which a town has grown over a special chest that nobody could open.</summary>
    private void ToOpenableSpecialTreasuresInTown()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity e in GetAll(ComponentType.Treasure))
        {
            if (!e.treasure.data.isSpecial || e.treasure.isOpenable || !towns.IsTownTerritory(e.cell.xi, e.cell.yi)) continue;
            e.treasure.isOpenable = true;
            e.seb.frame = 1;
            world_.GetSystem<CameraScrollSystem>().StartScrollCamera(e.cell.xi, e.cell.yi,
                () => world_.GetSystem<InfoSystem>().AddPopup(Language.LT("特別な宝箱を見つけました。")));
        }
    }

    /// <summary>For saves whose houses list people who are gone, or lack those who have a guest bed there.</summary>
    private void FixLandResidentList()
    {
        Entity[] lands = GetAll(ComponentType.Land);
        foreach (Entity land in lands)
        {
            // The first place is the owner's and may be empty.
            List<Entity> residents = land.land.residents;
            if (land.land.owner is { isDestroyed: true }) land.land.owner = null;
            int count = 0;
            for (int i = residents.Count - 1; i >= 1; i--)
                if (residents[i].IsNullOrDestroyed())
                {
                    residents.RemoveAt(i);
                    count++;
                }
            if (count > 0) Note($"土地から無効な住民を {count} 人削除");
        }
        foreach (Entity land in lands)
        {
            // In saves up to version 270, whoever took over a house may have found its bed still taken.
            LandSystem.GiveBed(land.land);
            int count = 0;
            foreach (Entity bed in land.land.furnitures.ToArray())
            {
                if (bed is not { isDestroyed: false, hasMapChip: true, hasFacility: true } || bed.mapChip.data.category != MapChipData.CATEGORY_BED
                    || !bed.facility.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) continue;
                if (bed.facility.GetFirstStaff() is not { isDestroyed: false } staff || land.land.IsLiving(staff)) continue;
                if (staff.resident.isLivingHouse) bed.facility.UnassignStaff(staff);
                else
                {
                    LandPlaceSystem.AddLodger(land, staff);
                    count++;
                }
            }
            if (count > 0) Note($"客用ベッドに設定されているけど、土地の住民じゃない人を {count} 人、住民として追加");
        }
    }

    /// <summary>For saves in which somebody lives in a house that doesn't know them.</summary>
    private void FixLandOwnerSetting()
    {
        foreach (Entity resident in GetRealmResidents())
        {
            if (!resident.resident.isLivingHouse) continue;
            LandComponent land = resident.resident.land!.land;
            HouseData house = land.houseData;
            if (!land.isNonOwner || land.IsLiving(resident) || house.jobGroup != -1 && house.jobGroup != resident.human.job.group) continue;
            if (land.residents is not { Count: > 0 } || land.residents is [null]) land.owner = resident;
            Entity? bed = land.furnitures.Find(e =>
                e is { isDestroyed: false, hasMapChip: true, hasFacility: true } && e.mapChip.dataId == house.bedId && e.facility.NotAnyStaff());
            bed?.facility.AssignStaff(resident);
            Note(resident.human.name + " を " + house.name + " へ再設定");
        }
    }

    /// <summary>Before version 270, all shops had the same few floors and walls. They get those of their own kind, which match the door.</summary>
    private void LayFloorsOfHouses()
    {
        foreach (Entity land in GetAll(ComponentType.Land))
        {
            if (!land.land.isHouseSetupFinished) continue;
            MapChipData floor = Data.mapChipData[land.land.houseData.floorId];
            foreach (Vector2D<int> cell in CellUtil.GetRange(land.land.xi + 1, land.land.yi + 1, land.land.width - 2, land.land.height - 2, Direction.DOWN))
            {
                if (MapSystem.GetMapChip(world_, cell.x, cell.y, building: false) is not { hasMapChip: true } chip
                    || chip.mapChip.data is not { category: MapChipData.CATEGORY_HOME_FLOOR } old || old == floor) continue;
                MapSystem.ChangeMapChip(world_.map, cell.x, cell.y, floor.id, destroyChildren: false);
                if (chip.hasFacility) chip.facility.dataId = floor.facilityData.id;
                foreach (Entity wall in (chip.cell.parent ?? chip).cell.children)
                    if (wall is { isDestroyed: false, hasSeb: true, hasImage: true }
                        && wall.seb.res == AppData.RSRES_WALL && wall.image.texId == old.wallData.img)
                        wall.image.texId = floor.wallData.img;
            }
        }
    }

    /// <summary>Lets all looks at an exhibit be counted. Versions before 267 stopped at thirty, so exhibits never wore out.</summary>
    private void FixUseCountLimits()
    {
        foreach (Entity e in GetAll(ComponentType.Facility, ComponentType.MapChip, ComponentType.Parameter))
            if (e.parameter.Get(Param.UseCount) is { hasMaxValue: true } count && e.facility.data.GetUseCountLimit(0) == 0)
                count.SetMaxValue(Parameter.Unlimited);
    }

    /// <summary>
    /// In saves up to version 270, a town's buildings may be as weak, and its pumps as small, as the town's rank allowed when they were built.
    /// </summary>
    private void FixWeakBuildings()
    {
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache) FacilitySystem.RaiseToRank(town);
    }

    /// <summary>Before version 267, pastures weren't joined to a block, so that no herder found them.</summary>
    private void FixMissingBlocks()
    {
        BlockSystem blocks = world_.GetSystem<BlockSystem>();
        foreach (Entity e in GetAll(ComponentType.MapChip, ComponentType.Facility))
            if (e.mapChip.data.category == MapChipData.CATEGORY_PASTURE && blocks.SearchBlockContains(e) == null) blocks.Join(e);
    }

    /// <summary>Before version 268, buildings with two storeys belonged to no town.</summary>
    private void FixTowersWithoutTown()
    {
        foreach (Entity e in GetAll(ComponentType.Facility, ComponentType.MapChip))
            if (e.facility is { isIndependence: true, data.combinatoin: FacilityData.COMBINATION_STACK })
                e.facility.belongTown = world_.GetSystem<FacilitySystem>().FindTown(e);
    }

    private void FixDateSpotSebId()
    {
        Entity? spot = Array.Find(GetAll(ComponentType.Facility), e => e.hasMapChip && e.mapChip.data.category == MapChipData.CATEGORY_DATE_SPOT);
        if (spot.IsAlive() && spot.seb.id != ResBuilding.DateSpot) spot.seb.id = ResBuilding.DateSpot;
    }
}
