/*
 * Keeps a list of buildings for each town id and takes destroyed chips out of all that their towns
 * hold. Buildings get in through AddBuilding, on placement or through ListReached once they belong
 * to a town; GiveTo moves one from town to town. OnDestructMapChips looks up the towns of each
 * chip, unregisters it there and releases its staff, and for a hall TearDown removes what falls
 * with the town. The lists may hold destroyed buildings between cleanups, so whoever reads them
 * must reckon with that.
 */
namespace ecs;

// Which buildings each town has, and how a town loses them.
public sealed partial class TownSystem
{
    /// <summary>By town id. Destroyed buildings stay in the lists until these are next cleaned up.</summary>
    [NotSerialized] private Dictionary<int, List<Entity>> buildings_ = [];

    /// <summary>
    /// Makes the town's list on first use, but doesn't look for duplicates: a building added twice
    /// counts twice, and RemoveBuilding takes out just one entry. ListReached therefore checks
    /// first.
    /// </summary>
    public void AddBuilding(int townId, Entity building)
    {
        if (!buildings_.TryGetValue(townId, out List<Entity>? buildings)) buildings_[townId] = buildings = [];
        buildings.Add(building);
    }

    /// <summary>What stood there before its town reached it is one of the town's buildings, too. Else nobody would use it.</summary>
    private void ListReached(Entity building)
    {
        // A facility with a parent is left out, so only the parent is listed. A town without a
        // list gives null here, which counts as not containing the building.
        if (building is { mapChip.data.type: MapChipData.TYPE_BUILDING, facility: { parent: null, belongTown: { isDestroyed: false } town } }
            && GetBuildings(town.town.id)?.Contains(building) != true) AddBuilding(town.town.id, building);
    }

    /// <summary>Gives buildings without a town to the one that has grown to reach them. A harbour waits until the player gives it to a town.</summary>
    internal void TakeReached()
    {
        FacilitySystem facilities = world_.GetSystem<FacilitySystem>();
        foreach (Entity building in world_.GetSubSet(ComponentType.Facility))
        {
            // Passed over are facilities with a parent, those with FLAG_BELONG and those for which
            // no town is found.
            if (building is not { mapChip.data.type: MapChipData.TYPE_BUILDING, facility: { isIndependence: true, parent: null } facility }
                || facility.data.Check(FacilityData.FLAG_BELONG) || facilities.FindTown(building) is not { } town) continue;
            GiveTo(building, town);
        }
    }

    /// <summary>Makes a building a town's own. Only the town that has it counts it among its buildings.</summary>
    internal void GiveTo(Entity building, Entity town)
    {
        // The old owner must be read before belongTown is overwritten, and belongTown must be set
        // before the event is sent: ListReached takes the town from the building, not from the
        // event.
        if (building.facility.belongTown is { isDestroyed: false } owner) RemoveBuilding(owner.town.id, building);
        building.facility.belongTown = town;
        world_.Send(EventType.BelongToTown, new BelongToTownEventArgs(building, town));
    }

    /// <summary>
    /// False if the town has no list or the building isn't on it; Unregister logs only when
    /// something was removed.
    /// </summary>
    public bool RemoveBuilding(int townId, Entity building) => buildings_.GetValueOrDefault(townId)?.Remove(building) ?? false;

    /// <summary>
    /// Hands out the list itself, not a copy, and null for a town that has none. Adding or removing
    /// buildings while walking through it breaks the loop.
    /// </summary>
    public List<Entity>? GetBuildings(int townId) => buildings_.GetValueOrDefault(townId);

    public List<Entity> SearchBuildingsCategoryOf(Entity town, int category)
    {
        if (!buildings_.TryGetValue(town.town.id, out List<Entity>? buildings))
        {
            buildings_[town.town.id] = [];
            return [];
        }
        // Cleans the town's own list before searching it, so don't call this while walking through
        // what GetBuildings returned. The result is a new list that the caller may change.
        buildings.RemoveAll(building => building.IsNullOrDestroyed());
        return buildings.FindAll(building => building.mapChip?.data.category == category);
    }

    /// <param name="mapChipDataId">-1 for all.</param>
    public int CountFacilities(Entity town, int mapChipDataId)
    {
        if (GetBuildings(town.town.id) is not { } buildings) return 0;
        // This is the length of the list, so destroyed buildings count until the next cleanup.
        if (mapChipDataId == -1) return buildings.Count;
        int count = 0;
        foreach (Entity building in buildings)
            if (building?.mapChip?.dataId == mapChipDataId) count++;
        return count;
    }

    public void RemoveInvalidBuildings()
    {
        // RemoveAll stands before the test for DEBUG, so the cleanup happens in either case and
        // only the log depends on it.
        foreach (List<Entity> buildings in buildings_.Values)
            if (buildings.RemoveAll(building => building.IsNullOrDestroyed()) is var count and > 0 && Config.DEBUG)
                Log.Info("[TownSystem] 無効な建物を " + count + " 個削除");
    }

    /// <summary>
    /// Cleans the lists of all towns, not just that of the attacked one.
    /// </summary>
    private void OnTownAttack(Entity town) => RemoveInvalidBuildings();

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
        {
            if (!chip.hasMapChip) continue;
            // FindTownsOf returns a list of its own, so Unregister can change the towns' lists
            // during this loop.
            foreach (Entity town in FindTownsOf(chip)) Unregister(chip, town);
            // Allied monsters inside the chip go down with it; they are reported without anybody
            // who beat them.
            foreach (Entity monster in CellSystem.SearchAllChildren(chip, child => child.hasMonster && child.hasAlly))
                world_.Send(EventType.MonsterDown, monster, (Entity?)null);
            if (chip.hasFacility && chip.facility.AnyStaff()) ReleaseStaffs(chip);
            if (chip.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL) TearDown(chip);
        }
        RemoveInvalidBuildings();
    }

    /// <summary>
    /// A chip can be known to a town in three ways: as its owner, through the store list in its
    /// parameters, or through the building list.
    /// </summary>
    private List<Entity> FindTownsOf(Entity chip)
    {
        var found = new List<Entity>();
        if (chip.facility?.belongTown is { isDestroyed: false } owner) found.Add(owner);
        // A store may be among the extras of a town that doesn't own it, so all towns are asked.
        // The check against found keeps the owner from appearing twice.
        if (StoresForTown(chip))
            foreach (Entity town in townsCache)
                if (town.parameter.extras.Contains(chip) && !found.Contains(town)) found.Add(town);
        // Searching every building list is the last resort, for chips that neither way above has
        // led to a town.
        if (found.Count == 0)
            foreach ((int townId, List<Entity> buildings) in buildings_)
                if (buildings.Contains(chip) && SearchTown(townId) is { } town) found.Add(town);
        return found;
    }

    /// <summary>
    /// Stamina warehouses are left out because AddWarehouseToRealmParam puts them into the realm's
    /// extras, not a town's. A warehouse without data gives false as well.
    /// </summary>
    private static bool StoresForTown(Entity chip) =>
        chip.mapChip.data.category == MapChipData.CATEGORY_WAREHOUSE && WarehouseSystem.GetWarehouseData(chip) is { materialType: not Param.Stamina };

    private void Unregister(Entity chip, Entity town)
    {
        string name = chip.mapChip.data.name;
        // The removal comes first in the condition on purpose of order: behind the test for DEBUG
        // it would be skipped whenever that is off. The same holds for the extras below.
        if (RemoveBuilding(town.town.id, chip) && Config.DEBUG)
            Log.Info(town.town.name + " の建物リストから " + name + " を削除");
        if (StoresForTown(chip) && town.parameter.extras.Remove(chip) && Config.DEBUG)
            Log.Info(town.town.name + "の追加パラメータから" + name + "を削除");
        // A hall stays among the territory chips, as TearDown deals with its town. For other chips
        // the event goes out only if the chip really widened this town.
        if (chip.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL || !town.town.territoryChips.Remove(chip))
            return;
        world_.Send(EventType.RemoveTownArea, new TownArea(GetTownAreaExpansionRect(chip), chip, town));
        if (Config.DEBUG) Log.Info(town.town.name + "の領域が広がるチップのリストから" + name + "を削除");
    }

    private void ReleaseStaffs(Entity chip)
    {
        // Works on a copy, since the events and removals below may change who is assigned.
        foreach (Entity staff in chip.facility.EnumerateAssignedStaffs().ToArray())
        {
            if (staff.isDestroyed) continue;
            // The first branch that fits decides. An allied monster goes down, a human visitor's
            // day count is set to the full stay, an owner player's stayLife becomes 0, and anybody
            // else is removed as a lodger if the building takes lodgers and stands on a land.
            if (staff.hasMonster && staff.hasAlly) world_.Send(EventType.MonsterDown, staff, (Entity?)null);
            else if (staff.hasVisitor && staff.hasHuman) staff.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT] = Define.ADVENTURER_STAYING_DAYS;
            else if (staff.hasOwnerPlayer) staff.ownerPlayer.stayLife = 0;
            else if (chip.facility.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)
                && world_.GetSystem<LandSystem>().SearchLand(chip.cell.xi, chip.cell.yi) is { isDestroyed: false } land)
                LandPlaceSystem.RemoveLodger(land, staff);
        }
        // Must follow the loop, which still needs the assignments.
        DetachAllStaffs(chip);
    }

    /// <summary>A town falls with its hall. What stands on somebody's land stays.</summary>
    private void TearDown(Entity townhall)
    {
        Entity? town = SearchTown(townhall);
        // The town is only noted for removal here; the steps below still compare with it.
        if (town.IsAlive()) removalTowns_.Add(town);
        LandSystem lands = world_.GetSystem<LandSystem>();
        // The lands go before the facilities: FallsWithTown spares what stands on a living land,
        // so buildings on a land destroyed here can fall too.
        if (town != null)
            foreach (Entity land in world_.GetSubSet(ComponentType.Land).entities.ToArray())
                if (land.land.isNonOwner && land.land.Check(Land.FLAG_GIVE) && lands.IsLandCompletelyWithinTownArea(land, town))
                    lands.DestroyLand(land);
        var hall = townhall.mapChipRect.ToRect();
        // Towers and flags are children of the ground chips under the hall, so they are looked for
        // cell by cell.
        foreach (Vector2D<int> cell in CellUtil.GetRange(hall, Direction.DOWN))
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false) is { } ground)
            {
                DestroyChild(ground, MapChipData.TYPE_BUILDING, MapChipData.CATEGORY_TOWN_HALL_TOWER);
                DestroyChild(ground, MapChipData.TYPE_FLAG, MapChipData.CATEGORY_FLAG);
            }
        // The array is a snapshot, and one destruction may take others with it, hence IsAlive for
        // each facility.
        if (town != null)
            foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).entities.ToArray())
                if (facility.IsAlive() && facility.facility.belongTown == town && FallsWithTown(facility, lands))
                    DestructSystem.DestructChip(world_, facility.cell.xi, facility.cell.yi, GetCells(facility), smoke: false, playSe: false);
        foreach (Vector2D<int> cell in CellUtil.GetRange(hall, Direction.DOWN))
            MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false)?.cell.children.RemoveAll(child => child.IsNullOrDestroyed());
        // The ring lies one cell outside the hall: for 2 by 2 cells at (10, 10) it starts at (9,
        // 9) and measures 4 by 4.
        foreach (Vector2D<int> cell in CellUtil.GetRect(hall.x - 1, hall.y - 1, hall.width + 2, hall.height + 2))
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true)?.mapChip.data.category == MapChipData.CATEGORY_TOWNHALL_BOUNDARY)
                DestructSystem.DestructChip(world_, cell.x, cell.y, [cell]);
    }

    private static bool FallsWithTown(Entity facility, LandSystem lands)
    {
        // The hall itself is already being destructed and mustn't be destructed again from here.
        if (facility.mapChip?.data is not { } chip || chip.category == MapChipData.CATEGORY_TOWN_HALL) return false;
        // Three things save a facility: it may stand outside a territory, it can't be destroyed,
        // or it is on a living land. The second doesn't save the hall's own warehouses.
        return !chip.Check(MapChipData.FLAG_OUT_TERRITORY_OK)
            && (!chip.Check(MapChipData.FLAG_NO_DESTRUCT) || chip.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE))
            && !lands.SearchLand(facility.cell.xi, facility.cell.yi).IsAlive();
    }

    /// <summary>Ground still has the size of a building that stood there and was moved: of a path or hedge, only its own cell counts.</summary>
    private static IEnumerable<Vector2D<int>> GetCells(Entity chip) => chip is { mapChipRect: { } rect, mapChip.data.layer: not MapChipData.LAYER_BOTTOM }
        ? CellUtil.GetRange(rect.ToRect(), Direction.DOWN) : [new Vector2D<int>(chip.cell.xi, chip.cell.yi)];

    private static void DestroyChild(Entity ground, int type, int category)
    {
        // Removes at most one child for each call, and does nothing if none fits.
        if (ground.cell.SearchChildHasMapChipTypeAndCategoryOf(type, category) is { } child)
            CellSystem.DestroyChild(ground, child);
    }
}
