namespace balance;

// Where explorers are sent to fight, so that they learn. Mostly people go there who aren't strong enough for the fog. Once no fog is left, all explorers do.
internal sealed partial class Player
{
    internal static bool IsIslandAwake => Game.Get<AreaSystem>().CountExploredArea() == Data.areaData.Length;

    /// <summary>People learn most where the land's level is at most so many times their own.</summary>
    private const double Ease = 1.5;

    /// <summary>The middle of the strongest district where somebody learns well, away from where others have been.</summary>
    private Location? FindHuntingGround(Entity explorer)
    {
        AreaSystem areas = Game.Get<AreaSystem>();
        DispatchAreaSelectSystem tool = Game.Get<DispatchAreaSelectSystem>();
        return Data.areaData.Where(row => row.level <= Ease * explorer.parameter[Param.HP].level).OrderByDescending(row => row.level)
            .Select(row => areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(row))!.Value))
            .Select(corner => new Location(corner.x + World.map.areaWidth / 2, corner.y + World.map.areaHeight / 2))
            .FirstOrDefault(place => !IsExplored(place.x, place.y) && tool.CheckDispatch(place.x, place.y, isSurvey: false, showToast: false));
    }
}
