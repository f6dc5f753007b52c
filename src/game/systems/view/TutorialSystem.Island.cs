/*
 * Supplies suggestions for the late game as pairs of a name and a function that returns the words
 * to say, or null while the suggestion doesn't apply. The count of sleeping districts decides
 * which can apply: a few left, at least one left, or none. The two helpers that point at fog or a
 * flag also store a cell in advisedPlace_, which the speech code reads when her words are touched,
 * to bring the camera there.
 */
using model.conquest;

namespace ecs;

// What the sheep advises when little of the island still sleeps, and when all of it is awake.
public sealed partial class TutorialSystem
{
    /// <summary>So few are hard to find.</summary>
    private const int LastDistricts = 30;

    /// <summary>
    /// Building the list tests nothing; each condition runs when its Find is called. With 31
    /// districts asleep only "flag" can apply, with 30 also "landlord" and "fog", with 0 only the
    /// last three.
    /// </summary>
    internal IEnumerable<(string Name, Func<Entity, string?> Find)> GetIslandSuggestions() =>
    [
        ("landlord", _ => CountSleeping() is > 0 and <= LastDistricts && FindWaitingLandlord() is { } boss
            ? SuggestPlace(boss.cell, "<0> still snores there.<br>Touch the sign and send a party.", boss.monster.data.name) : null),
        ("fog", _ => CountSleeping() is > 0 and <= LastDistricts and var count ? FindNextFog(count) : null),
        ("flag", _ => !IsIslandAwake && world_.GetSystem<DispatchSystem>().FindIdleExplorer() is { human: var explorer } ? FindNextPlace(explorer) : null),
        ("ranks", town => IsIslandAwake && Param.GetValue(town, Param.Rank) is var rank && TownSystem.GetMaxTownRank() is var highest && rank < highest
            ? SuggestPlace(town.town.townhall.cell, "The whole island is awake. <0><br>can still rise, up to rank <1>.",
                town.town.shownName + "\t" + highest) : null),
        ("open trophies", _ => IsIslandAwake && Data.trophyData.Count(row => row is { isCompleted: false }) is > 0 and var open
            && FindBuilding(MapChipData.CATEGORY_TROPHY) is { } board
            ? SuggestPlace(board.cell, "Trophies still open: <0>.<br>The <1> names them.", open + "\t" + board.mapChip.data.name) : null),
        ("missing finds", _ => IsIslandAwake && Data.collectionData.Count(row => row is { isFound: false }) is > 0 and var missing
            ? Language.LT("Missing in your collection: <0>.<br>Somebody has to look.", missing) : null),
    ];

    private string FindNextPlace(HumanComponent explorer)
    {
        advisedPlace_ = (explorer.dispatchXi, explorer.dispatchYi);
        return Language.LT("<0> finds no more fog there.<br>Touch the flag to lead them on.", explorer.name);
    }

    private int CountSleeping() => world_.GetSystem<AreaSystem>().CountSleeping();

    private bool IsIslandAwake => CountSleeping() == 0;

    /// <summary>
    /// A conquest can still be listed after its boss entity is destroyed, so both are checked.
    /// Without a match the result is null.
    /// </summary>
    private Entity? FindWaitingLandlord() => world_.GetSystem<BossConquestSystem>().conquests
        .FirstOrDefault(conquest => conquest.state == (int)BossConquest.State.Found && conquest.boss is { isDestroyed: false })?.boss;

    /// <summary>The middle of the weakest district that sleeps.</summary>
    private string? FindNextFog(int count)
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        // On equal levels the first row wins. Null is returned before advisedPlace_ is touched.
        if (Data.areaData.Where(row => areas.GetAreaState(row) is not (AreaData.STATE_EXPLORED or AreaData.STATE_UNPLAYABLE))
                .MinBy(row => row.level) is not { } next
            || areas.GetAreaIndex(areas.GetArea(next)) is not { } index) return null;
        Location corner = areas.AreaIndexToLocation(index);
        // Integer division rounds down: from corner 20, a width of 9 gives 24.
        advisedPlace_ = (corner.x + world_.map.areaWidth / 2, corner.y + world_.map.areaHeight / 2);
        return Language.LT("Districts still asleep: <0>. The<br>next is over there: level <1>.", count + "\t" + next.level);
    }
}
