/*
 * Reacts to newly placed chips: a hall founds a town, a chip that widens towns adds to the one it
 * stands in, and the first warehouse for a material is announced. OnPlaceMapChip sorts these cases
 * and claims the land, for building sites as well. FoundTown creates the town and then its
 * boundary, barrier, warehouses and, for the first town, the king. New ground is reported as a
 * TownArea, from which OnAddTownArea gives independent facilities to the town. The counter
 * createdTownsNum_ supplies each new town's id and name.
 */
namespace ecs;

// What the building of halls, of chips that widen a town and of first warehouses brings about.
public sealed partial class TownSystem
{
    /// <summary>What the first towns are called until the player says otherwise; later ones are counted.</summary>
    private static readonly string[] suggestedNames_ =
        ["Buttercup", "Teapot Hill", "Lower Yawn", "Sockbridge", "Marmalade", "Little Snore", "Crumbly", "Pillowton", "Upper Nap", "Thistle Lane"];

    /// <summary>
    /// Compares with the entries as written above, before translation, and upper and lower case
    /// matter.
    /// </summary>
    internal static bool IsSuggestedName(string name) => Array.IndexOf(suggestedNames_, name) != -1;

    private void OnPlaceMapChips(List<Entity> chips)
    {
        // OnPlaceMapChip uses the chip's data and footprint without asking again, so chips that
        // lack either are sorted out here.
        foreach (Entity chip in chips)
            if (chip.hasMapChip && chip.hasMapChipRect) OnPlaceMapChip(chip);
    }

    private void OnPlaceMapChip(Entity chip)
    {
        // For a site, the data of what is being built count. A site claims its land below, but
        // isn't listed, founds no town and widens none.
        bool isSite = chip.hasConstruction;
        MapChipData data = isSite ? chip.construction.data : chip.mapChip.data;
        if (!isSite && data.type == MapChipData.TYPE_BUILDING && FindTown(chip) is { isDestroyed: false } owner)
            AddBuilding(owner.town.id, chip);
        // Only the chip at the origin of the footprint goes on to ShowFirstWarehouse, so a
        // warehouse of several cells gets one balloon. The method ends here for the other cells
        // and after a first warehouse.
        if (!isSite && data.category == MapChipData.CATEGORY_WAREHOUSE
            && (chip.cell.xi != chip.mapChipRect.xi || chip.cell.yi != chip.mapChipRect.yi || ShowFirstWarehouse(chip, data)))
            return;
        bool isTownHall = data.category == MapChipData.CATEGORY_TOWN_HALL;
        if (!isTownHall && !data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND)) return;
        MapChipRectComponent footprint = chip.mapChipRect;
        Rect range = RectUtil.GetRangeRect(footprint.xi, footprint.yi, footprint.width, footprint.height, data.facilityData.validRange);
        Claim(range);
        if (isSite) return;
        // FoundTown enters the hall among the territory chips itself. Another chip joins the town
        // that holds its cell; without one, the land is claimed but no town grows.
        if (isTownHall) FoundTown(chip, range);
        else if (SearchTown(chip.cell.xi, chip.cell.yi) is { } town)
        {
            town.town.territoryChips.Add(chip);
            // The index remembers candidates by blocks of cells. It has to forget them before the
            // event goes out, or handlers that look for the town of a cell could get the old
            // answer.
            townsByCell_.Forget();
            world_.Send(EventType.AddTownArea, new TownArea(range, chip, town));
        }
    }

    /// <summary>
    /// The owner comes before the place: a building that belongs to one town but stands in another
    /// counts for its owner.
    /// </summary>
    private Entity? FindTown(Entity chip) =>
        chip.facility?.belongTown is { isDestroyed: false } town ? town : SearchTown(chip.cell.xi, chip.cell.yi);

    /// <summary>Makes the land part of the realm.</summary>
    private void Claim(Rect range)
    {
        TerritorySystem territory = world_.GetSystem<TerritorySystem>();
        // The range can reach beyond the edge of the map, so each cell is checked.
        foreach (Vector2D<int> cell in CellUtil.EnumerateRange(range, Direction.DOWN))
            if (MapSystem.CheckLocationInRange(world_.map, cell.x, cell.y, 1, 1))
                territory.SetTerritory(cell.x, cell.y, 1);
    }

    /// <summary>Adds to the realm all land that a town reaches by now, but none in districts that nobody has found yet.</summary>
    internal void ClaimAgain(Entity town)
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        // Unlike Claim, this asks for the state of the district at each cell and leaves closed
        // ones alone.
        foreach (Rect range in EnumerateTownArea(town))
            foreach (Vector2D<int> cell in CellUtil.EnumerateRange(range, Direction.DOWN))
                if (areas.GetAreaState(cell.x, cell.y) != AreaData.STATE_CLOSED) AreaSystem.ToTerritory(world_, cell.x, cell.y, animFrame: 0);
    }

    /// <summary>Shows the player the first warehouse for a material. Answers whether this was the first one.</summary>
    private bool ShowFirstWarehouse(Entity chip, MapChipData data)
    {
        PositionComponent position = chip.position;
        // Every warehouse gets the balloon, not just the first.
        world_.CreateEffect(position.x, position.y, position.z, EffectComponent.TYPE_WAREHOUSE_BALLOON, data.id, res: -1, sebId: -1, maxFrame: 100,
            anim: false);
        // Each material has its own event. Other contents give -1, which counts as not the first,
        // so the caller goes on.
        int eventId = WarehouseSystem.GetWarehouseData(chip)?.materialType switch
        {
            Param.Grass => 3,
            Param.Wood => 4,
            Param.Food => 5,
            Param.Iron => 6,
            Param.MagicStone => 7,
            Param.Stamina => 25,
            _ => -1,
        };
        if (eventId == -1 || !apdat_.IsFirstExecEvent(eventId)) return false;
        // The event waits until the player does nothing on the map.
        apdat_.AnnounceEvent(eventId);
        apdat_.Show(SubForm.CreateBuildComplete(data.id));
        return true;
    }

    private void FoundTown(Entity townhall, Rect range)
    {
        // The first town takes entry 0, the tenth entry 9; the eleventh finds no entry left and
        // gets the counted name with 11.
        string name = createdTownsNum_ < suggestedNames_.Length ? Language.LT(suggestedNames_[createdTownsNum_])
            : Language.LT("<0>つ目の街", (createdTownsNum_ + 1).ToString());
        // Raised before the town is created, so ids start at 1 and PaintRoof can tell the first
        // town by it.
        createdTownsNum_++;
        Entity town = world_.CreateEntity(EntityType.Base, isDraft: false)
            .Addtown(createdTownsNum_, range.x, range.y, range.width, range.height, townhall, [townhall], 1, name, lossCount: 0, 0)
            .AddParameter(Param.CreateTownParamSet(), null);
        // Set before the event below, so the hall already has its town when facilities are handed
        // out; OnAddTownArea also skips it as the centre chip.
        townhall.facility.belongTown = town;
        PaintRoof(town);
        EnlargeHalls();
        world_.Send(EventType.AddTownArea, new TownArea(range, townhall, town));
        world_.Send(EventType.TownCreate, town);

        MapChipRectComponent hall = townhall.mapChipRect;
        // The boundary comes before the warehouses, which stand on cells of its ring, directly
        // below the hall, and are placed with force.
        PlaceBoundary(hall);
        PlaceBarrier(range);
        // The warehouses stand side by side: the first at hall.xi, the second at hall.xi + 1, in
        // the order of the data.
        int column = 0;
        foreach (MapChipData? warehouse in Data.mapChipData)
            if (warehouse?.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE) == true)
                PlaceAround(hall.xi + column++, hall.yi + hall.height, Direction.RIGHT, warehouse, force: true);
        if (createdTownsNum_ == 1) CreateKing(town, townhall);
        // When OnPlaceMapChip looked for an owner to list the hall under, this town didn't exist
        // yet, so it is listed here.
        AddBuilding(town.town.id, townhall);
        apdat_.Show(SubForm.CreateNewTownhall(town));
    }

    private const int FirstRoof = 390, Roofs = 8;

    /// <summary>The first town's roof is blue; each further one has a colour of its own, so that one knows from afar which town that is.</summary>
    public static void PaintRoof(Entity town)
    {
        // Town 1 keeps the image it has. Town 2 gets 390 and town 9 gets 397; with town 10 the
        // eight colours start again at 390.
        if (town.town is { id: > 1, townhall: { isDestroyed: false, hasImage: true } hall }) hall.image.texId = FirstRoof + (town.town.id - 2) % Roofs;
    }

    private void PlaceBoundary(MapChipRectComponent hall)
    {
        if (MapChipData.FirstDataTypeOf(MapChipData.TYPE_TOWNHALL_BOUNDARY) is not { } boundary) return;
        // The fixed 4 by 4 ring encloses a hall of 2 by 2 cells; a hall of another size would need
        // other numbers. It is kept as a list because both loops use it.
        List<Vector2D<int>> ring = [.. CellUtil.GetRect(hall.xi - 1, hall.yi - 1, 4, 4)];
        foreach (Vector2D<int> cell in ring) PlaceAround(cell.x, cell.y, Direction.UP, boundary, force: true);
        // The events wait for a second pass, so that whoever handles one finds the whole ring in
        // place.
        foreach (Vector2D<int> cell in ring)
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is { } chip)
                world_.Send(EventType.PlaceMapChip, chip);
    }

    private void PlaceBarrier(Rect range)
    {
        if (Array.Find(Data.mapChipData, row => row?.Check(MapChipData.FLAG_INIT_BARRIER) == true) is not { } barrier)
            return;
        // Only the edge of the range is fenced. CheckPlace and the missing force leave out cells
        // where a barrier can't stand, unlike the boundary, which is forced.
        foreach (Vector2D<int> cell in CellUtil.GetRect(range.x, range.y, range.width, range.height))
            if (ChipPlaceSystem.CheckPlace(world_, cell.x, cell.y, Direction.UP, barrier))
                PlaceAround(cell.x, cell.y, Direction.UP, barrier, force: false);
    }

    private void PlaceAround(int xi, int yi, int dir, MapChipData data, bool force) => ChipPlaceSystem.PlaceChip(
        world_, xi, yi, dir, data, [new Vector2D<int>(xi, yi)], constructEnd: false, animation: true, force: force, skipConstruction: true);

    /// <summary>The player himself moves into the first town.</summary>
    private void CreateKing(Entity town, Entity townhall)
    {
        if (Array.Find(Data.jobData, row => row is { isKing: true, type: JobData.TYPE_RESIDENT }) is not { } job)
            return;
        // The king appears to the right of the hall: for 2 by 2 cells at (10, 10) this gives (12,
        // 11), and with the extra column below he stands at column 13, row 11.
        MapChipRectComponent hall = townhall.mapChipRect;
        (int xi, int yi) = (hall.xi + hall.width, hall.yi + hall.height / 2);
        Entity king = world_.CreateHuman(
            world_.map.stepX * (xi + 1), 0, world_.map.stepZ * yi, Direction.RIGHT, job.id, apdat_.save.ints![AppData.SAVEI_GENDER], townEntity: town);
        king.AddResident(town);
        king.human.name = apdat_.save.strs![AppData.SAVES_NAME]!;
    }

    /// <summary>Gives facilities without a town to the town whose ground now reaches them.</summary>
    private void OnAddTownArea(TownArea area)
    {
        UnlockChests(area.rect);
        // Taking a facility sends an event whose handlers may change the set, so a copy is walked
        // through.
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).entities.ToArray())
        {
            // Only the facility's own cell has to lie in the new ground, not its whole footprint.
            if (facility == area.centerChip || !facility.facility.isIndependence || !area.rect.Contains(facility.cell.xi, facility.cell.yi))
                continue;
            // With a footprint, the chips on all its cells are taken, even those outside the new
            // ground, so a building isn't split. Each piece is asked again whether it is
            // independent.
            if (facility.mapChipRect is not { } rect) Take(facility);
            else
                foreach (Vector2D<int> cell in CellUtil.EnumerateRange(rect.ToRect(), Direction.DOWN))
                    if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is { isDestroyed: false, hasFacility: true } piece
                        && piece.facility.isIndependence)
                        Take(piece);
        }

        void Take(Entity facility)
        {
            // The owner is set before the event, because ListReached reads it from the facility.
            facility.facility.belongTown = area.town;
            world_.Send(EventType.BelongToTown, new BelongToTownEventArgs(facility, area.town));
            if (Config.DEBUG) Log.Info(facility.mapChip.data.name + " の所属先に " + area.town.town.name + " を設定");
        }
    }

    /// <summary>Nobody explores the ground of a town, so the player can open the special chests there.</summary>
    private void UnlockChests(Rect ground)
    {
        foreach (Entity treasure in world_.GetSubSet(ComponentType.Treasure))
            if (treasure.treasure.data.isSpecial && ground.Contains(treasure.cell.xi, treasure.cell.yi)) treasure.treasure.isOpenable = true;
    }

    /// <summary>Turns the water under a building to be into land.</summary>
    public static void FillWater(World world, int xi, int yi, int width, int height)
    {
        // Cells that aren't water stay as they are. Each water cell draws its own random ground.
        foreach (Vector2D<int> cell in CellUtil.EnumerateRange(xi, yi, width, height, Direction.DOWN))
            if (MapSystem.GetMapChip(world.map, cell.x, cell.y, building: false)?.mapChip.data.category == MapChipData.CATEGORY_WATER)
                ChipPlaceSystem.PlaceChip(
                    world, cell.x, cell.y, Direction.DOWN, DataCache.groundData[Random.Rand(DataCache.groundData.Length)], [cell], constructEnd: false,
                    force: true, skipConstruction: true);
    }
}
