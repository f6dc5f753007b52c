namespace balance;

// Once the island is awake: explorers gather and fight on where the land gives the most.
internal sealed partial class Player
{
    internal static bool IsIslandAwake => Game.Get<AreaSystem>().CountExploredArea() == Data.areaData.Length;

    /// <summary>Who goes there to learn has more of it where the land is hardly stronger.</summary>
    private const double Ease = 1.5;

    /// <summary>In the strongest district where somebody learns well, away from where others have been.</summary>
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
