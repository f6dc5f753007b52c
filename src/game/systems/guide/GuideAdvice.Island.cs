namespace ecs;

// The island: what still sleeps, what explorers do, and what is left when all of it is awake.
internal sealed partial class GuideAdvice
{
    /// <summary>When so few districts still sleep, they're hard to find.</summary>
    private const int LastDistricts = 30;
    /// <summary>
    /// When so few districts still sleep, she speaks of them before any other idea: a feast awaits the player when the whole island is awake.
    /// </summary>
    private const int VeryLastDistricts = 3;

    private int CountSleeping() => world_.GetSystem<AreaSystem>().CountSleeping();

    private bool IsIslandAwake => CountSleeping() == 0;

    private Advice? FindLastLandlord() => CountSleeping() is > 0 and <= LastDistricts && FindLandlord() is { } boss
        ? At(boss, "<0> still snores there.<br>Touch the sign and send a party.", boss.monster.data.name) : null;

    /// <summary>The weakest of the wanted districts that still sleep, and its middle.</summary>
    private (AreaData District, (int, int) Place)? FindDistrict(Predicate<AreaData> isWanted)
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        if (Data.areaData.Where(row => isWanted(row) && areas.GetAreaState(row) is not (AreaData.STATE_EXPLORED or AreaData.STATE_UNPLAYABLE))
                .MinBy(row => row.level) is not { } next
            || areas.GetAreaIndex(areas.GetArea(next)) is not { } index) return null;
        Location corner = areas.AreaIndexToLocation(index);
        return (next, (corner.x + world_.map.areaWidth / 2, corner.y + world_.map.areaHeight / 2));
    }

    internal Advice? FindLastFog() =>
        CountSleeping() is > 0 and <= LastDistricts and var count && FindDistrict(_ => true) is var (next, place)
            ? new(Language.LT("Districts still asleep: <0>. The<br>next is over there: level <1>.", count + "\t" + next.level), Place: place) : null;

    private Advice? FindWayToFeast() => CountSleeping() <= VeryLastDistricts ? FindLastLandlord() ?? FindLastFog() : null;

    /// <summary>A touch on this advice opens the list of the explorers at that place, where all can be led on at once.</summary>
    internal Advice? FindIdleExplorers()
    {
        DispatchSystem explorers = world_.GetSystem<DispatchSystem>();
        if (IsIslandAwake || explorers.FindIdleExplorer() is not { } first || explorers.SearchDispatch(first) is not { } place) return null;
        return new(place.explorers.Count > 1 ? Language.LT("<0> and the others find no<br>more fog there. Lead them all on.", first.human.name)
            : Language.LT("<0> finds no more fog there.<br>Lead them on.", first.human.name),
            Opens: () => explorers.SearchDispatch(place.xi, place.yi) is { } open
                ? SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, dispatch: open) : null);
    }

    private Advice? FindOpenTrophies() => IsIslandAwake && Data.trophyData.Count(row => row is { isCompleted: false }) is > 0 and var open
        && FindBuilding(MapChipData.CATEGORY_TROPHY) is { } board
        ? At(board, "Trophies still open: <0>.<br>The <1> names them.", open + "\t" + board.mapChip.data.name) : null;

    private Advice? FindMissingFinds() => IsIslandAwake && Data.collectionData.Count(row => row is { isFound: false }) is > 0 and var missing
        ? new(Language.LT("Missing in your collection: <0>.<br>Somebody has to look.", missing)) : null;

    private Advice? FindFreeHarbour() => world_.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(e =>
        VisitorSystem.IsPort(e) && e.facility.isIndependence && world_.GetSystem<AreaSystem>().GetAreaState(e.cell.xi, e.cell.yi) == AreaData.STATE_EXPLORED)
        is { } port ? At(port, "A harbour is free. Touch it and<br>give it to a town: guests come.") : null;
}
