/*
 * Ties a town's harbours to its hall and shops with chains of signposts, and pays for ships.
 * WelcomeGuests picks the ports that qualify and hands each to SetSignposts, then calls a ship
 * only if GetShopDoors finds a shop. The same doors serve as goals for the signposts. Payment
 * respects saved_, the material that RaiseRank reserves, so that has to be up to date beforehand.
 */
namespace balance;

// Guests, who bring pennies.
internal sealed partial class Player
{
    /// <summary>Signposts stand nearer to each other than guests can see.</summary>
    private const int SignpostStep = 9;

    /// <summary>
    /// Gives harbours without a town to this one, sets signposts from its harbours to the hall and to every shop, and calls ships when there's food to spare.
    /// </summary>
    private void WelcomeGuests(Entity town)
    {
        VisitorSystem visitors = Game.Get<VisitorSystem>();
        // Copied to an array first, as the signposts set in this loop are facilities too and would
        // change the set during the enumeration.
        foreach (Entity port in World.GetSubSet(ComponentType.Facility).entities.Where(VisitorSystem.IsPort).ToArray())
        {
            if (Game.Get<AreaSystem>().GetAreaState(port.cell.xi, port.cell.yi) != AreaData.STATE_EXPLORED) continue;
            if (port.facility.isIndependence) Game.Get<TownSystem>().GiveTo(port, town);
            if (port.facility.belongTown != town || port.facility.Check(FacilityComponent.FLAG_LOCK) || visitors.IsShipStayingAtPort(port)) continue;
            SetSignposts(port, town.town.townhall);
            if (!HasShop(town)) continue;
            Cost cost = VisitorSystem.GetShipCost(port);
            // The town must hold twice the price, so at least half its stock remains: a price of
            // 30 needs 60.
            if (cost.PointType != saved_ && State.GetPoint(cost.PointType, town) >= 2 * cost.Value && Pay(cost)) visitors.CallShip(port);
        }
    }

    private static IEnumerable<Entity> GetShopDoors(Entity town) => World.GetSubSet(ComponentType.Land).entities
        .Where(land => land is { isDestroyed: false, land: { isNonOwner: false, houseData.type: HouseData.TYPE_STORE } }
        && Game.Get<LandSystem>().FindTown(land) == town)
        .SelectMany(land => Game.Get<LandSystem>().GetMapChips(land, [MapChipData.CATEGORY_ENTRANCE]));

    private static bool HasShop(Entity town) => GetShopDoors(town).Any();

    /// <summary>
    /// Extends a chain greedily from whichever post is nearest to the goal. On open ground, a port
    /// 25 cells from the hall gets posts 16 and 7 cells away from it, and 7 is near enough to stop.
    /// </summary>
    private void SetSignposts(Entity port, Entity hall)
    {
        MapChipData signpost = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD)!;
        // The port itself counts as a post, so the list is never empty and Min always has a value.
        List<Location> posts = [.. World.GetSubSet(ComponentType.Facility).entities.Where(e => e is { isDestroyed: false, hasMapChip: true }
            && e.mapChip.data == signpost)
            .Select(e => new Location(e.cell.xi, e.cell.yi)), new(port.cell.xi, port.cell.yi)];
        HashSet<(int, int)> houses = new TownPlan(World, hall.facility.belongTown!).FindRoom();
        foreach (Entity goal in GetShopDoors(hall.facility.belongTown!).Prepend(hall))
            for (int way = int.MaxValue; posts.Min(post => Measure(post, goal.cell)) is var next && next > SignpostStep && next < way;)
            {
                // Unless the next post comes nearer than this, the loop ends; otherwise blocked
                // ground could keep it going forever.
                way = next;
                Location last = posts.MinBy(post => Measure(post, goal.cell))!;
                Vector2D<int>[] free = [.. CellUtil.GetRange(last.x - SignpostStep, last.y - SignpostStep, 2 * SignpostStep + 1, 2 * SignpostStep + 1,
                    Direction.DOWN)
                    .Where(cell => Math.Abs(cell.x - last.x) + Math.Abs(cell.y - last.y) <= SignpostStep && !houses.Contains((cell.x, cell.y))
                    && ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, Direction.UP, signpost))];
                if (free.Length == 0) break;
                Vector2D<int> place = free.MinBy(cell => Math.Abs(cell.x - goal.cell.xi) + Math.Abs(cell.y - goal.cell.yi))!;
                if (!ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.UP, signpost, [place], constructStart: true, constructEnd: false,
                    animation: true)) break;
                // Counts at once, so that chains to later shops can branch off here.
                posts.Add(new(place.x, place.y));
            }
    }

    private static int Measure(Location from, CellComponent to) => Math.Abs(from.x - to.xi) + Math.Abs(from.y - to.yi);
}
