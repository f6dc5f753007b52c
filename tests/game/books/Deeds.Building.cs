/*
 * Offers the deeds that change what stands on the map: building, moving, upgrading, demolishing,
 * plots, and whole towns. GetBuildingDeeds pairs each deed with the things it can be done to and a
 * method that tells by its result whether it was done. Most methods draw a place with FindCell,
 * ask the game's own check whether it fits, and only then act, so a refused deed mostly leaves the
 * map as it was. The game's tools keep their own state, so mode, source and aim must be set before
 * they are asked anything. Raze is the longest path: it empties a town step by step and takes its
 * hall last.
 */
using balance;
using ComponentType = ecs.ComponentType;

namespace tests.books;

// What is built, moved and taken down, by the player or by raiders.
internal sealed partial class Deeds
{
    /// <summary>How far from something a place is looked for, also for a hall, and how many towns there are before one is razed instead.</summary>
    private const int Reach = 12, FarReach = 34, MostTowns = 5;

    /// <summary>A young realm has no room for that many.</summary>
    private readonly int manyTowns_ = Math.Clamp(Towns.Count(), 2, MostTowns);

    /// <summary>
    /// Some candidates carry a limit that the method relies on. Razing needs at least manyTowns_
    /// towns, which is never below two, so Raze can count on another town to move to: a start with
    /// one town gives 2, with three gives 3, with eight gives 5. Plots are cleared only while
    /// houses are at least half as many as people: with 10 people, 5 houses are enough and 4 are
    /// not.
    /// </summary>
    private Deed[] GetBuildingDeeds() =>
    [
        On("buy buildings", () => Do(() => Array.ForEach([.. Kinds.Where(row => !row.facilityData.CheckStock(1))], row => row.AddStock(1))), "building+"),
        On("build", () => InStock, Build),
        On("demolish", () => All(ComponentType.MapChip).Where(e => e.hasCell
            && (e.hasConstruction || e.mapChip.data.Check(MapChipData.FLAG_PLACABLE) && !IsHall(e) && e.mapChip.data.type != MapChipData.TYPE_ROAD)),
            Demolish, "home-", "post-", "material+", "pep+", "dozer-"),
        On("demolish what somebody uses", () => Buildings.Where(e => e.mapChip.data.Check(MapChipData.FLAG_PLACABLE) && !IsHall(e) && e.facility.AnyStaff()),
            Demolish, "home-", "post-", "material+", "dozer-"),
        On("move a building", () => Movable, e => Rearrange(e, swaps: false)),
        On("swap two buildings", () => Movable, e => Rearrange(e, swaps: true)),
        On("move what is fixed", () => Buildings.Where(ChipReplaceSystem.CanReplace), MoveFixed),
        On("beat down", () => Buildings.Where(e => e.mapChip.data.Check(MapChipData.FLAG_ATTACK_TARGET) && !IsHall(e)),
            e => Do(() => World.Send(EventType.ChipDown, e, (Entity?)null)), Contents),
        On("upgrade", () => Buildings.Where(FacilitySystem.CanLevelUp), e => Do(() => Get<UpgradeSystem>().StartUpgrade(e))),
        On("end an upgrade", () => Buildings.Where(e => e.facility.isUpgrading && e.facility.Check(FacilityComponent.FLAG_UPGRADING)),
            e => Do(() => UpgradeSystem.FinishSoon(e))),
        On("turn into a better kind", () => Buildings.Where(e => e.facility.data.evolutionChipId != -1), Evolve, "building"),
        On("give a harbour to a town", () => Buildings.Where(e =>
            VisitorSystem.IsPort(e) && Get<AreaSystem>().GetAreaState(e.cell.xi, e.cell.yi) == AreaData.STATE_EXPLORED),
            harbour => Any(Towns) is { } town && Do(() => Get<TownSystem>().GiveTo(harbour, town))),
        On("finish a site", () => All(ComponentType.Construction).Where(e => e.hasCell && ConstructionSystem.IsConstructionParent(e)),
            site => Do(() => ConstructionSystem.CompleteConstructionImmediately(site))),
        On("take a new site back", () => InStock.Where(row => row is { type: MapChipData.TYPE_BUILDING, needsConstruction: true }), TakeSiteBack),
        On("lay out a plot", () => People.Where(e => !e.resident.isLivingHouse), LayOutPlot, "home+"),
        On("move a plot", () => Houses, MovePlot),
        On("move a shop while somebody waits there", () => Houses.Where(HasLine), MovePlot),
        On("move a shop while somebody pays", () => Houses.Where(HasGoodsOnTill), MovePlot),
        On("clear a plot", () => 2 * Houses.Count() < People.Count() ? [] : Houses.Where(plot => Get<LandSystem>().FindHindrance(plot) == null),
            plot => Do(() => Get<LandSystem>().DestroyLand(plot)), "home-", "post-", "dozer-"),
        // Who gets a study leaves the laboratory.
        On("give a house to somebody else", () => Houses.Where(plot => plot.land.owner != null), SwapOwner, "home-", "post-"),
        On("found a town", () => Towns.Count() < MostTowns ? Towns : [], FoundTown, "building+", "material+", "pep+"),
        On("raise ranks", () => Towns.Where(town => !TownSystem.IsMaxTownRank(town)), RaiseRanks, "glint+", "goods+", "gear+", "skill+", "building+", "pep+"),
        // The hall's sign says that money and Dozers are to be brought away before.
        On("raze a town", () => Towns.Count() >= manyTowns_ ? Towns.Where(town => GetPeople(town).All(AISystem.CanRemoveResident)) : [], Raze,
            "home-", "post-", "glint+", "material", "pep", "goods-", "dozer-"),
    ];

    /// <summary>What raiders beat down is gone with all that is in it.</summary>
    private static readonly string[] Contents = ["home-", "post-", "material-", "goods-", "chest-", "egg-", "pep-", "dozer-", "building-"];

    /// <summary>Without what hides the ground that still sleeps, which is most of them.</summary>
    private static IEnumerable<Entity> Buildings => All(ComponentType.Facility)
        .Where(e => e is { hasMapChip: true, mapChip.data.type: not MapChipData.TYPE_HIDE, hasCell: true, hasConstruction: false });

    /// <summary>Whoever works there is stopped.</summary>
    private static IEnumerable<Entity> Movable => Buildings.Where(e => ReplaceSystem.CanReplace(e) && !GetStaff(e).Any(IsAtStore));

    /// <summary>
    /// The usual centres for a search, since ground near a building of a living town is likelier to
    /// fit than a random cell of the map.
    /// </summary>
    private static IEnumerable<Entity> TownBuildings => Buildings.Where(e => e.facility.belongTown.IsAlive());

    /// <summary>
    /// Demolishing and beating down leave halls out by this test, because a town must lose its
    /// people before its hall. Raze does that, and uses the test to put the hall last.
    /// </summary>
    private static bool IsHall(Entity building) => building.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL;

    /// <summary>
    /// Also has plots whose house isn't finished or that have no owner. Raze needs these, while
    /// deeds that need a finished house take Houses.
    /// </summary>
    private static IEnumerable<Entity> Plots => All(ComponentType.Land);

    /// <summary>Their buttons are there when they're finished, and the lower right corner isn't being built.</summary>
    private static IEnumerable<Entity> Houses => Plots.Where(plot => plot.land.isHouseSetupFinished
        && MapSystem.GetMapChip(World, plot.land.xi + plot.land.width - 1, plot.land.yi + plot.land.height - 1, building: true) is { hasConstruction: false });

    /// <summary>
    /// The table has empty rows, so the first test also drops null and the later ones may read the
    /// row freely. Halls come by FoundTown and evolved kinds by Evolve, never by plain building.
    /// </summary>
    private static IEnumerable<MapChipData> Kinds => Data.mapChipData.Where(row => row?.Check(MapChipData.FLAG_PLACABLE) == true
        && row.category != MapChipData.CATEGORY_TOWN_HALL && !row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY));

    /// <summary>
    /// Evaluated anew at each use, so a kind whose last one was just built is no longer in it.
    /// </summary>
    private static IEnumerable<MapChipData> InStock => Kinds.Where(row => row.type != MapChipData.TYPE_COMMAND && row.facilityData.CheckStock(1));

    /// <summary>A cell near something, where a deed is possible.</summary>
    private Vector2D<int>? FindCell(Entity? near, Func<Vector2D<int>, bool> fits, int reach = Reach)
    {
        // The number of tries grows with the reach, in whole numbers: a reach of 34 gets Tries *
        // 34 / 12, nearly three times as many, and a reach of 4 a third. Without anything to be
        // near, there's no try and the result is null.
        for (int i = 0; near != null && i < Tries * reach / Reach; i++)
        {
            // The upper bound of Next is exclusive, hence the + 1: a reach of 12 gives offsets
            // from -12 to 12, a square of 25 by 25 cells with the starting cell in its middle.
            var cell = new Vector2D<int>(near.cell.xi + dice.Next(-reach, reach + 1), near.cell.yi + dice.Next(-reach, reach + 1));
            // The test may do the deed itself, as in Build, FoundTown and MoveFixed. The search
            // therefore has to stop at the first success, or a second thing would be placed.
            if (fits(cell)) return cell;
        }
        return null;
    }

    private bool Build(MapChipData row) => Build(row, TownBuildings);

    /// <summary>
    /// With isReady the building stands at once, without a site, so that the caller can use it in
    /// the same call. The stock goes down only after a chip was really placed.
    /// </summary>
    private bool Build(MapChipData row, IEnumerable<Entity> near, bool isReady = false)
    {
        // A deed that failed in the same frame may have built the last one.
        if (!row.facilityData.CheckStock(1)) return false;
        // Drawn once for all tries, so the cells checked and the chip placed always have the same
        // direction.
        int dir = ChipPlaceSystem.Turn(row, dice.Next(Direction.END));
        // Reads as (a is furniture) == (b is furniture): furniture is placed near other furniture,
        // and everything else near what isn't furniture.
        return FindCell(Any(near.Where(e => e.mapChip.data.type == MapChipData.TYPE_FURNITURE == (row.type == MapChipData.TYPE_FURNITURE))), at =>
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, at), dir);
            // All cells are checked before anything is placed, so one bad cell only costs this
            // try. PlaceChip may still refuse, and then the search goes on.
            return cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, row))
                && ChipPlaceSystem.PlaceChip(World, at.x, at.y, dir, row, cells, constructStart: !isReady, constructEnd: isReady, animation: true);
        }) != null && Do(() => ChipPlaceSystem.SubFacilityStock(1, row));
    }

    /// <summary>A building of a town where somebody can live. When there's none it's built.</summary>
    private Entity? FindHome(Entity? town, int flag, Func<Entity, bool> isFree)
    {
        // Only this town's buildings, also as centres for a new one. A town without any gets no
        // home built, as there's nothing to search near.
        IEnumerable<Entity> near = TownBuildings.Where(e => e.facility.belongTown == town);
        // The query runs again with each call, so the second call also sees what Build has placed
        // in between.
        Entity? Find() => Any(near.Where(e => e.facility.data.Check(flag) && isFree(e)));
        // Search, else build one of a fitting kind that is ready at once, then search again. It's
        // null when no such kind is in stock, no place was found, or the new building isn't free
        // by the caller's test either.
        return Find() ?? (Any(InStock.Where(row => row.facilityData.Check(flag))) is { } row && Build(row, near, isReady: true) ? Find() : null);
    }

    /// <summary>
    /// Takes a chip down with the player's tool. It's refused when the pep that the chip gives is
    /// more than the room left: with 95 of 100 and a chip that gives 10, there's room for 5 only.
    /// </summary>
    private static bool Demolish(Entity chip)
    {
        // Pep that finds no room elsewhere is lost.
        if (Game.State.GetMaxStamina() - Game.State.GetStamina() < Param.GetMaxValue(chip, Param.Stamina)) return false;
        DestructSystem tool = Get<DestructSystem>();
        Aim(new(chip.cell.xi, chip.cell.yi), tool);
        // The tool works out its range from where it's aimed, so Aim must come first. The check
        // and the demolition both use the tool's cell, not the chip's, and so speak of the same
        // target.
        Vector2D<int> cell = tool.GetRange()[0];
        return tool.CheckDestruct(World, cell.x, cell.y, toast: false) && Do(() => tool.DestructChip(cell.x, cell.y, addStock: true));
    }

    /// <summary>Moves a building to a place nearby, or lets it change places with another one.</summary>
    private bool Rearrange(Entity building, bool swaps)
    {
        MapChipData row = building.mapChip.data;
        // Only buildings with the same width and height can change places: 2 by 3 goes with 2 by
        // 3, but not with 3 by 2.
        Entity? other = !swaps ? null : Any(Movable.Where(e => e != building
            && (e.mapChip.data.sizeWidth, e.mapChip.data.sizeHeight) == (row.sizeWidth, row.sizeHeight)));
        // Left before Take, so there's nothing to put back yet.
        if (swaps && other == null) return false;
        ReplaceSystem tool = Get<ReplaceSystem>();
        // From here on the tool holds the building, and each way out must either replace it or put
        // it back.
        tool.Take(building);
        // For a swap the drawn cell is ignored and each try aims at the other building. For a move
        // each try aims at a new cell.
        if (FindCell(building, cell => Aim(other == null ? cell : new(other.cell.xi, other.cell.yi), tool) && tool.CheckPlace()) == null)
        {
            tool.PutBack();
            return false;
        }
        // The search stops at the first success, so the tool still aims at the place that was
        // accepted.
        Vector2D<int> place = tool.GetEndLocation();
        return Do(() => tool.ReplaceChip(place.x, place.y));
    }

    /// <summary>
    /// Points a tool at a cell as the player would. The tool is updated by hand, with no time
    /// passing, so that callers can ask it about the new cell at once instead of a frame later.
    /// </summary>
    private static bool Aim(Vector2D<int> cell, IUpdateSystem tool) => Do(() =>
    {
        Player.LookAt(cell.x, cell.y);
        tool.Update(0);
    });

    private bool MoveFixed(Entity building)
    {
        ChipReplaceSystem tool = Get<ChipReplaceSystem>();
        // The source must be known before the search, as checking and placing are about this
        // building.
        tool.SetSrcFacility(building);
        // Aiming, checking and placing are one test for FindCell: a refusal at any step only leads
        // to the next cell, and success means that the building has already moved.
        return FindCell(building, cell => Aim(cell, tool) && tool.CheckPlace(tool.GetRange()) && tool.PlaceChip()) != null;
    }

    private bool Evolve(Entity building)
    {
        // The id is used as an index. The deed offers only buildings where it isn't -1, and other
        // callers would have to keep to that.
        MapChipData row = Data.mapChipData[building.facility.data.evolutionChipId];
        // Asked before the upgrade below, so that a building whose better kind doesn't fit here
        // isn't left with an upgrade begun for nothing.
        if (!ChipPlaceSystem.CheckPlace(World, building.cell.xi, building.cell.yi, 0, row)) return false;
        // The next level that all of its kind were paid for stays with the others.
        if (dice.Next(2) == 0 && FacilitySystem.CanLevelUp(building)) Get<UpgradeSystem>().StartUpgrade(building);
        return ChipPlaceSystem.EvolveChip(World, building.cell.xi, building.cell.yi, row);
    }

    /// <summary>Who has paid for a site and takes it back before anybody builds there has lost nothing.</summary>
    private bool TakeSiteBack(MapChipData row)
    {
        int dir = ChipPlaceSystem.Turn(row, dice.Next(Direction.END));
        // Filled by the search below. As that stops at the first fit, these are the cells of the
        // place found when it succeeds.
        List<Vector2D<int>> cells = [];
        // A deed that failed in the same frame may have built the last one.
        if (!row.facilityData.CheckStock(1) || FindCell(Any(TownBuildings), at => Get<TownSystem>().SearchTown(at.x, at.y) != null
            && (cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, at), dir))
                .TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, row))) is not { } place) return false;
        // Checking and paying the costs name no town, so the town on whose ground the site lies is
        // made the current one before.
        Get<TownSystem>().SetCurrentTown(Get<TownSystem>().SearchTown(place.x, place.y));
        Cost[] costs = row.facilityData.GetCosts();
        // The order keeps the books right: what can't be paid isn't placed, and what couldn't be
        // placed isn't paid.
        if (!Game.State.CheckCost(costs)
            || !ChipPlaceSystem.PlaceChip(World, place.x, place.y, dir, row, cells, constructStart: true, constructEnd: false)) return false;
        foreach (Cost cost in costs) Game.State.PayCost(cost.Value, cost.Currency, cost.PointType);
        // Balances the demolition below, which puts one back into the stock with addStock.
        ChipPlaceSystem.SubFacilityStock(1, row);
        DestructSystem tool = Get<DestructSystem>();
        return Aim(place, tool) && Do(() => tool.DestructChip(place.x, place.y, addStock: true));
    }

    /// <summary>A new plot near somebody's town, and a house for them if it's on the town's ground.</summary>
    private bool LayOutPlot(Entity e)
    {
        // A plot comes from the stock like a building. Without one there, nothing is touched.
        if (Any(Kinds.Where(row => row.category == MapChipData.CATEGORY_LAND && row.facilityData.CheckStock(1))) is not { } row) return false;
        LandPlaceSystem tool = Get<LandPlaceSystem>();
        tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        List<Vector2D<int>> cells = [];
        // Here the search only tests. A cell will do if it's free or can be cleared, and the
        // clearing waits until the whole plot is known to fit. The person must belong to a town,
        // since its hall is the centre.
        if (FindCell(e.resident.town!.town.townhall, cell => (cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, cell), Direction.DOWN))
            .TrueForAll(at => tool.CheckPlace(at) || tool.IsClearable(at)), FarReach) is not { } place) return false;
        // Must come before Place, which needs free ground. Each cell is checked only when its turn
        // comes, so one that was freed along with an earlier cell isn't destroyed again.
        foreach (Vector2D<int> cell in cells.Where(cell => !tool.CheckPlace(cell))) DestructSystem.DestructChip(World, cell.x, cell.y, [cell]);
        tool.Place(row, place.x, place.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
        // Found again by its corner, which was laid a moment ago.
        Entity plot = Get<LandSystem>().SearchLand(place.x, place.y)!;
        // Without a known house for this person's job, or on another town's ground, the plot stays
        // empty. The deed counts as done all the same.
        if (e.resident.town == Get<LandSystem>().FindTown(plot)
            && Any(Data.houseData.Where(house => house is { isFound: true } && house.CheckJob(e.human.job))) is { } house)
            LandPlaceSystem.BuildHouse(World, plot, e, house);
        return true;
    }

    /// <summary>
    /// A plot has a line when a queue's own cell lies on it, wherever the people in it may be
    /// standing.
    /// </summary>
    private static bool HasLine(Entity plot) =>
        All(ComponentType.Queue).Any(e => Get<LandSystem>().SearchLand(e.queue.queueXi_, e.queue.queueYi_) == plot);

    /// <summary>
    /// Counts products that lie free on a cell of the plot. What has a parent, can be gathered or
    /// is in flight is left out.
    /// </summary>
    private static bool HasGoodsOnTill(Entity plot) => All(ComponentType.Product).Any(e =>
        e is { hasCell: true, cell.parent: null, position.parent: null, hasGatherable: false, hasProjectile: false } && LandSystem.IsInLand(e.cell, plot));

    /// <summary>Often by a few cells only, so that something else stands where people are on their way to.</summary>
    private bool MovePlot(Entity plot)
    {
        LandPlaceSystem tool = Get<LandPlaceSystem>();
        // Mode, size and source land are set before the first check, because CheckPlace gets only
        // the target cells and has to know which plot moves.
        tool.SetMode(LandPlaceSystem.MODE_REPLACE);
        tool.SetLandSize(plot.land.width, plot.land.height);
        tool.SetSrcLand(plot);
        // Used for the check and for the move, so both speak of the same cells.
        List<Vector2D<int>> GetCells(Vector2D<int> cell) => CellUtil.GetRange(cell.x, cell.y, plot.land.width, plot.land.height, Direction.DOWN);
        bool isStep = dice.Next(2) == 0;
        // A step starts from the plot's own furniture and goes as far as the plot is wide: a width
        // of 4 gives offsets from -4 to 4. Without furniture left there's no try. Otherwise it
        // goes near any town building.
        Entity? near = isStep ? plot.land.furnitures.Find(e => !e.isDestroyed) : Any(TownBuildings);
        return FindCell(near, cell => tool.CheckPlace(GetCells(cell)), isStep ? plot.land.width : Reach) is { } place
            && Do(() => tool.PlaceLand(LandPlaceSystem.MODE_REPLACE, GetCells(place)));
    }

    private bool SwapOwner(Entity plot)
    {
        Entity owner = plot.land.owner!;
        // Somebody who studies at home stays. The other one must be of the same town, and the game
        // must see no hindrance for them on this plot.
        if (Studies.StudiesAtHome(owner) || Any(People.Where(e => e.resident.town == owner.resident.town
            && LandPlaceSystem.FindHindrance(plot, e) == null)) is not { } other) return false;
        LandPlaceSystem.SwapResidents(World, plot, other);
        Note("moved out", owner);
        Note("moved in", other);
        return true;
    }

    private bool FoundTown(Entity town)
    {
        // The old town lends only the kind of its hall and the centre of the search.
        MapChipData hall = town.town.townhall.mapChip.data, fence = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWNHALL_BOUNDARY)!;
        return FindCell(town.town.townhall, at =>
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(at.x, at.y, hall.sizeWidth, hall.sizeHeight, Direction.DOWN);
            // The checked square is one cell wider on each side, to leave room for the fence: a
            // hall of 4 by 4 needs 6 by 6, where 16 cells are checked for the hall and 20 for the
            // fence. Only the hall is placed here, as a site.
            return CellUtil.GetRange(at.x - 1, at.y - 1, hall.sizeWidth + 2, hall.sizeHeight + 2, Direction.DOWN)
                    .TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, cells.Exists(cell.Equals) ? hall : fence))
                && ChipPlaceSystem.PlaceChip(World, at.x, at.y, 0, hall, cells, constructStart: true, constructEnd: false, animation: true);
        }, FarReach) != null;
    }

    /// <summary>As far as the next tenth one, with which a town reaches further.</summary>
    private static bool RaiseRanks(Entity town)
    {
        Parameter rank = town.parameter[Param.Rank];
        // The rank is tested after the rise, so a town already on a tenth one doesn't stop there:
        // one at a time, 7 goes to 10, and 10 goes on to 20. It also ends when Rankup refuses.
        do rank.exp = rank.maxExp;
        while (TownSystem.Rankup(World, town) && rank.value % 10 != 0);
        return true;
    }

    /// <summary>
    /// Follows the present state, so a loop that moves people away must copy it first, as Raze
    /// does.
    /// </summary>
    private static IEnumerable<Entity> GetPeople(Entity town) => People.Where(e => e.resident.town == town);

    /// <summary>Everybody moves to another town. Then the hall is taken down, and before it as much as must be, or all.</summary>
    private bool Raze(Entity town)
    {
        // These sites are finished with the next update: the town falls another time.
        Entity[] sites = [.. Get<ConstructionSystem>().EnumerateConstructionsInTown(town)];
        foreach (Entity site in sites) ConstructionSystem.CompleteConstructionImmediately(site);
        // Nothing else has been touched yet, so the deed can be tried again later from the start.
        if (sites.Length > 0) return false;
        // Covers the cart parks of all towns, not only of this one. The carters are retired before
        // anybody is moved.
        foreach (Entity park in Buildings.Where(e => e.mapChip.data.category == MapChipData.CATEGORY_CART_PARK).ToArray())
            if (park.facility.GetFirstStaff() is { hasAI: true } carter) AISystem.RetireCarter(park, carter);
        // Exists because the deed is offered only with two towns or more.
        Entity other = Any(Towns.Where(e => e != town))!;
        foreach (Entity e in GetPeople(town).ToArray())
        {
            // The draft that TakeOut returns stands for the person from here on. It must be known
            // as a relocator before it's sent to the other town.
            Entity draft = AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated);
            Get<RelocationSystem>().AddRelocator(draft);
            Get<RelocationSystem>().MoveToTown(draft, other);
        }
        // No upgrade may still be running when the buildings are pulled down below.
        foreach (Entity building in Buildings.Where(e => e.facility.belongTown == town && e.facility.isUpgrading).ToArray())
            Get<UpgradeSystem>().FinishUpgrade(building);
        // Comes after the people have left, as it takes only plots without an owner.
        foreach (Entity plot in Plots.Where(e => e.land.isNonOwner && Get<LandSystem>().FindTown(e) == town).ToArray()) Get<LandSystem>().DestroyLand(plot);
        // In haste only the hall and what widens the town's area are taken down, and the rest
        // stays standing.
        bool isHasty = dice.Next(2) == 0;
        // Sorted as plain chips 0, wideners 1, hall 2. The list is complete before the first one
        // falls: the territory shrinks on the way, and a later search would no longer count
        // outlying chips to this town.
        foreach (Entity chip in All(ComponentType.MapChip).Where(e => e is { hasCell: true, hasConstruction: false }
            && e.mapChip.data.Check(MapChipData.FLAG_PLACABLE)
            && (!isHasty || IsHall(e) || e.mapChip.data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND))
            // A town that has grown may reach as far as the hall of a younger one.
            && (IsHall(e) ? e == town.town.townhall : Get<TownSystem>().SearchTown(e.cell.xi, e.cell.yi) == town))
            .OrderBy(e => IsHall(e) ? 2 : e.mapChip.data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) ? 1 : 0).ToArray())
        {
            // An earlier demolition may have taken this one with it.
            if (chip.isDestroyed) continue;
            // The steps above have changed what the hall's demolition depends on, so its
            // conditions are renewed right before the check.
            if (IsHall(chip)) DestructSystem.UpdateConditionsOfTownHallDestruction(chip);
            // A chip without a rectangle of its own covers just its cell.
            Rect area = chip.hasMapChipRect ? chip.mapChipRect.ToRect() : new(chip.cell.xi, chip.cell.yi, 1, 1);
            // What the game refuses is left standing, and the loop goes on with the next.
            if (DestructSystem.CheckDestruct(World, area.x, area.y, chip.mapChip.data))
                DestructSystem.DestructChip(World, area.x, area.y, CellUtil.GetRange(area, Direction.DOWN));
        }
        // While the tool is open the guide pauses, so she never sees a town whose hall has just fallen.
        Get<TownSystem>().LateUpdate();
        return true;
    }
}
