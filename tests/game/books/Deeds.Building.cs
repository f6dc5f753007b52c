using balance;
using ComponentType = ecs.ComponentType;

namespace tests.books;

// What is built, moved and taken down, by the player or by raiders.
internal sealed partial class Deeds
{
    /// <summary>How far from something a place is looked for, and for how many kinds of buildings.</summary>
    private const int Reach = 12, Ideas = 10;

    private Deed[] GetBuildingDeeds() =>
    [
        new("buy a building", BuyBuilding, "building+"),
        new("build", () => Place(isFurniture: false)),
        new("furnish", () => Place(isFurniture: true)),
        new("demolish", Demolish, "home-", "post-", "material+", "dozer-"),
        new("rearrange", Rearrange),
        new("move what is fixed", MoveFixed),
        new("beat down", () => BeatDown(AnyKind(Buildings)), Contents),
        new("upgrade", Upgrade),
        new("finish sites", FinishSites),
        new("take a new site back", TakeSiteBack),
        new("lay out a plot", LayOutPlot, "home+"),
        new("move a plot", MovePlot),
        new("clear a plot", ClearPlot, "home-", "post-", "dozer-"),
        new("give a house to somebody else", SwapOwner, "home-"),
        // The hall's sign says that money and Dozers are to be brought away before.
        new("raze a town", Raze, "home-", "post-", "glint+", "material", "pep-", "goods-", "dozer-"),
    ];

    /// <summary>What raiders beat down is gone with all that is in it.</summary>
    private static readonly string[] Contents = ["home-", "post-", "material-", "goods-", "chest-", "egg-", "pep-", "dozer-", "building-"];

    private static IEnumerable<Entity> Buildings =>
        All(ComponentType.Facility).Where(e => e is { hasMapChip: true, hasCell: true, hasConstruction: false });

    private static bool IsHall(Entity building) => building.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL;

    private static IEnumerable<Entity> Plots => All(ComponentType.Land);

    /// <summary>There are more fields and stores than anything else, so the dice choose a kind first.</summary>
    private Entity? AnyKind(IEnumerable<Entity> all) => Any(all.GroupBy(e => e.mapChip.dataId)) is { } kind ? Any(kind) : null;

    /// <summary>A cell near something, where a deed is possible.</summary>
    private Vector2D<int>? FindCell(Entity? near, Func<Vector2D<int>, bool> fits)
    {
        for (int i = 0; near != null && i < Tries; i++)
        {
            var cell = new Vector2D<int>(near.cell.xi + dice_.Next(-Reach, Reach + 1), near.cell.yi + dice_.Next(-Reach, Reach + 1));
            if (fits(cell)) return cell;
        }
        return null;
    }

    private static IEnumerable<MapChipData> Kinds => Data.mapChipData.Where(row => row?.Check(MapChipData.FLAG_PLACABLE) == true
        && row.category != MapChipData.CATEGORY_TOWN_HALL && !row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY));

    private string? BuyBuilding()
    {
        MapChipData row = Any(Kinds)!;
        row.AddStock(1);
        return row.name;
    }

    private string? Place(bool isFurniture)
    {
        foreach (MapChipData row in Kinds.Where(row => row.type != MapChipData.TYPE_COMMAND && row.type == MapChipData.TYPE_FURNITURE == isFurniture
            && row.facilityData.CheckStock(1)).OrderBy(_ => dice_.Next()).Take(Ideas))
        {
            int dir = ChipPlaceSystem.Turn(row, dice_.Next(Direction.END));
            if (FindCell(Any(Buildings.Where(e => e.mapChip.data.type == MapChipData.TYPE_FURNITURE == isFurniture)), IsPlaced) is not { } place) continue;
            ChipPlaceSystem.SubFacilityStock(1, row);
            return $"{row.name} at {place.x},{place.y}";

            bool IsPlaced(Vector2D<int> at)
            {
                List<Vector2D<int>> cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, at), dir);
                return cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, row))
                    && ChipPlaceSystem.PlaceChip(World, at.x, at.y, dir, row, cells, constructStart: true, constructEnd: false, animation: true);
            }
        }
        return null;
    }

    private string? Demolish()
    {
        Entity[] all = Array.FindAll(All(ComponentType.MapChip), e => e.hasCell
            && (e.hasConstruction || e.mapChip.data.Check(MapChipData.FLAG_PLACABLE) && !IsHall(e) && e.mapChip.data.type != MapChipData.TYPE_ROAD));
        // What holds something is taken down more often than a player would: that's where things get lost.
        if ((Rarely(2) ? null : AnyKind(all.Where(e => e.cell.HasChildren()))) is not { } chip && (chip = AnyKind(all)) == null) return null;
        // Pep that finds no room elsewhere is lost.
        if (Game.State.GetMaxStamina() - Game.State.GetStamina() < Param.GetMaxValue(chip, Param.Stamina)) return null;
        string told = Findings.Describe(chip);
        DestructSystem tool = Get<DestructSystem>();
        Player.LookAt(chip.cell.xi, chip.cell.yi);
        tool.Update(0);
        Vector2D<int> cell = tool.GetRange()[0];
        if (!tool.CheckDestruct(World, cell.x, cell.y, toast: false)) return null;
        tool.DestructChip(cell.x, cell.y, addStock: true);
        return told;
    }

    /// <summary>Moves a building to a place nearby, or lets it change places with another one.</summary>
    private string? Rearrange()
    {
        Entity[] all = [.. Buildings.Where(ReplaceSystem.CanReplace)];
        if (AnyKind(all) is not { } building) return null;
        string told = Findings.Describe(building);
        MapChipData row = building.mapChip.data;
        Entity[] alike = Array.FindAll(all, e => e != building && (e.mapChip.data.sizeWidth, e.mapChip.data.sizeHeight) == (row.sizeWidth, row.sizeHeight));
        ReplaceSystem tool = Get<ReplaceSystem>();
        tool.Take(building);
        bool swaps = Rarely(2);
        if (FindCell(building, cell => Aim(swaps && Any(alike) is { } other ? new(other.cell.xi, other.cell.yi) : cell, tool) && tool.CheckPlace()) == null)
        {
            tool.PutBack();
            return null;
        }
        Vector2D<int> place = tool.GetEndLocation();
        tool.ReplaceChip(place.x, place.y);
        return $"{told} to {place.x},{place.y}";
    }

    private static bool Aim(Vector2D<int> cell, IUpdateSystem tool)
    {
        Player.LookAt(cell.x, cell.y);
        tool.Update(0);
        return true;
    }

    private string? MoveFixed()
    {
        if (Any(Buildings.Where(ChipReplaceSystem.CanReplace)) is not { } building) return null;
        string told = Findings.Describe(building);
        ChipReplaceSystem tool = Get<ChipReplaceSystem>();
        tool.SetSrcFacility(building);
        return FindCell(building, cell => Aim(cell, tool) && tool.CheckPlace(tool.GetRange()) && tool.PlaceChip()) == null ? null
            : $"{told}, now {Findings.Describe(building)}";
    }

    private static string? BeatDown(Entity? building)
    {
        if (building?.mapChip.data.Check(MapChipData.FLAG_ATTACK_TARGET) != true || IsHall(building)) return null;
        string told = Findings.Describe(building);
        World.Send(EventType.ChipDown, building, (Entity?)null);
        return told;
    }

    private string? Upgrade()
    {
        if (AnyKind(Buildings.Where(FacilitySystem.CanLevelUp)) is not { } building) return null;
        Get<UpgradeSystem>().StartUpgrade(building);
        if (Rarely(2)) UpgradeSystem.FinishSoon(building);
        return Findings.Describe(building);
    }

    /// <summary>Who has paid for a site and takes it back before anybody builds there has lost nothing.</summary>
    private string? TakeSiteBack()
    {
        foreach (MapChipData row in Kinds.Where(row => row is { type: MapChipData.TYPE_BUILDING, needsConstruction: true }
            && row.facilityData.CheckStock(1)).OrderBy(_ => dice_.Next()).Take(Ideas))
        {
            int dir = ChipPlaceSystem.Turn(row, dice_.Next(Direction.END));
            List<Vector2D<int>> cells = [];
            if (FindCell(Any(Buildings), at => Get<TownSystem>().SearchTown(at.x, at.y) != null
                && (cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, at), dir))
                    .TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, row))) is not { } place) continue;
            Get<TownSystem>().SetCurrentTown(Get<TownSystem>().SearchTown(place.x, place.y));
            Cost[] costs = row.facilityData.GetCosts();
            if (!Game.State.CheckCost(costs)
                || !ChipPlaceSystem.PlaceChip(World, place.x, place.y, dir, row, cells, constructStart: true, constructEnd: false)) continue;
            foreach (Cost cost in costs) Game.State.PayCost(cost.Value, cost.Currency, cost.PointType);
            ChipPlaceSystem.SubFacilityStock(1, row);
            DestructSystem tool = Get<DestructSystem>();
            Aim(place, tool);
            tool.DestructChip(place.x, place.y, addStock: true);
            return $"{row.name} at {place.x},{place.y}";
        }
        return null;
    }

    private string? FinishSites()
    {
        Entity[] sites = [.. All(ComponentType.Construction).Where(_ => Rarely(2))];
        foreach (Entity site in sites) ConstructionSystem.CompleteConstructionImmediately(site);
        return sites.Length == 0 ? null : $"{sites.Length}";
    }

    private string? LayOutPlot()
    {
        if (Any(Kinds.Where(row => row.category == MapChipData.CATEGORY_LAND && row.facilityData.CheckStock(1))) is not { } row) return null;
        LandPlaceSystem tool = Get<LandPlaceSystem>();
        tool.SetMode(LandPlaceSystem.MODE_NEW_LAND);
        List<Vector2D<int>> cells = [];
        if (FindCell(Any(Buildings), cell => (cells = CellUtil.GetRange(ChipPlaceSystem.GetRect(row, cell), Direction.DOWN))
            .TrueForAll(at => tool.CheckPlace(at) || tool.IsClearable(at))) is not { } place) return null;
        foreach (Vector2D<int> cell in cells.Where(cell => !tool.CheckPlace(cell))) DestructSystem.DestructChip(World, cell.x, cell.y, [cell]);
        tool.Place(row, place.x, place.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
        Entity plot = Get<LandSystem>().SearchLand(place.x, place.y)!;
        if (Any(People.Where(e => !e.resident.isLivingHouse && e.resident.town == Get<LandSystem>().FindTown(plot))) is { } owner
            && Any(Data.houseData.Where(house => house is { isFound: true } && house.CheckJob(owner.human.job))) is { } house)
            LandPlaceSystem.BuildHouse(World, plot, owner, house);
        return $"{Findings.Describe(plot)} for {Findings.Describe(plot.land.owner)}";
    }

    /// <summary>The buttons of a house are there when it's finished, and its lower right corner isn't being built.</summary>
    private Entity? AnyHouse() => Any(Plots.Where(plot => plot.land.isHouseSetupFinished
        && MapSystem.GetMapChip(World, plot.land.xi + plot.land.width - 1, plot.land.yi + plot.land.height - 1, building: true) is { hasConstruction: false }));

    private string? MovePlot()
    {
        if (AnyHouse() is not { } plot) return null;
        string told = Findings.Describe(plot);
        LandPlaceSystem tool = Get<LandPlaceSystem>();
        tool.SetMode(LandPlaceSystem.MODE_REPLACE);
        tool.SetLandSize(plot.land.width, plot.land.height);
        tool.SetSrcLand(plot);
        List<Vector2D<int>> GetCells(Vector2D<int> cell) => CellUtil.GetRange(cell.x, cell.y, plot.land.width, plot.land.height, Direction.DOWN);
        Entity? near = Rarely(2) ? plot.land.furnitures.Find(e => !e.isDestroyed) : Any(Buildings);
        if (FindCell(near, cell => tool.CheckPlace(GetCells(cell))) is not { } place) return null;
        tool.PlaceLand(LandPlaceSystem.MODE_REPLACE, GetCells(place));
        return $"{told}, now {Findings.Describe(plot)}";
    }

    private string? ClearPlot()
    {
        if (Rarely(2) || AnyHouse() is not { } plot || Get<LandSystem>().FindHindrance(plot) != null) return null;
        string told = Findings.Describe(plot);
        Get<LandSystem>().DestroyLand(plot);
        return told;
    }

    private string? SwapOwner()
    {
        if (AnyHouse() is not { land.owner: { } owner } plot || Get<ResearchSystem>().StudiesAtHome(owner)) return null;
        if (Any(People.Where(e => e.resident.town == owner.resident.town && LandPlaceSystem.FindHindrance(plot, e) == null)) is not { } other) return null;
        LandPlaceSystem.SwapResidents(World, plot, other);
        return $"{Findings.Describe(plot)}: {Note("moved out", owner)}, {Note("moved in", other)}";
    }

    private static IEnumerable<Entity> GetPeople(Entity town) => People.Where(e => e.resident.town == town);

    /// <summary>Everybody moves to another town. Then all is taken down, the hall last.</summary>
    private string? Raze()
    {
        Entity[] towns = [.. Get<TownSystem>().townsCache];
        if (towns.Length < 2 || !Rarely(4) || Any(towns.Where(e => GetPeople(e).All(AISystem.CanRemoveResident))) is not { } town) return null;
        // These sites are finished with the next update: the town falls another time.
        Entity[] sites = [.. Get<ConstructionSystem>().EnumerateConstructionsInTown(town)];
        foreach (Entity site in sites) ConstructionSystem.CompleteConstructionImmediately(site);
        if (sites.Length > 0) return null;
        foreach (Entity park in Buildings.Where(e => e.mapChip.data.category == MapChipData.CATEGORY_CART_PARK).ToArray())
            if (park.facility.GetFirstStaff() is { hasAI: true } carter) AISystem.RetireCarter(park, carter);
        Entity other = Any(towns.Where(e => e != town))!;
        Entity[] people = [.. GetPeople(town)];
        string told = $"{Findings.Describe(town)}, everybody to {Findings.Describe(other)}";
        foreach (Entity e in people)
        {
            Entity draft = AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated);
            Get<RelocationSystem>().AddRelocator(draft);
            Get<RelocationSystem>().MoveToTown(draft, other);
        }
        foreach (Entity building in Buildings.Where(e => e.facility.belongTown == town && e.facility.isUpgrading).ToArray())
            Get<UpgradeSystem>().FinishUpgrade(building);
        foreach (Entity plot in Plots.Where(e => e.land.isNonOwner && Get<LandSystem>().FindTown(e) == town).ToArray()) Get<LandSystem>().DestroyLand(plot);
        foreach (Entity chip in All(ComponentType.MapChip).Where(e => e is { hasCell: true, hasConstruction: false }
            && e.mapChip.data.Check(MapChipData.FLAG_PLACABLE)
            // A town that has grown may reach as far as the hall of a younger one.
            && (IsHall(e) ? e == town.town.townhall : Get<TownSystem>().SearchTown(e.cell.xi, e.cell.yi) == town))
            .OrderBy(e => IsHall(e) ? 2 : e.mapChip.data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) ? 1 : 0).ToArray())
        {
            if (chip.isDestroyed) continue;
            if (IsHall(chip)) DestructSystem.UpdateConditionsOfTownHallDestruction(chip);
            Rect area = chip.hasMapChipRect ? chip.mapChipRect.ToRect() : new(chip.cell.xi, chip.cell.yi, 1, 1);
            if (DestructSystem.CheckDestruct(World, area.x, area.y, chip.mapChip.data))
                DestructSystem.DestructChip(World, area.x, area.y, CellUtil.GetRange(area, Direction.DOWN));
        }
        // While the tool is open the guide pauses, so she never sees a town whose hall has just fallen.
        Get<TownSystem>().LateUpdate();
        return told;
    }
}
