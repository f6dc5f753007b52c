using resource;

namespace balance;

// Surveys around the towns.
internal sealed partial class Player
{
    private const int SurveyReach = 24;
    /// <summary>The most glints that a survey may cost where the town lacks the silver coins for it.</summary>
    private const int DearSurvey = 10;
    private const int SpareSilver = 20;

    /// <summary>How many surveys were completed.</summary>
    public int Surveys { get; private set; }

    /// <summary>Who lives in a Survey Office looks at the land around the town.</summary>
    private void Survey(Entity town)
    {
        SurveySystem surveys = Game.Get<SurveySystem>();
        if (surveys.runningSurveys.FirstOrDefault(survey => survey.RemainingTimeMillis < 1) is { } done)
        {
            Touch(ButtonIds.Survey, 0, 0, 0, 0, done.Location.x, done.Location.y);
            Surveys++;
            return;
        }
        if (TownSystem.GetResidents(World, town, inFrined: false)
            .FirstOrDefault(e => IsFit(e) && SurveySystem.IsLivingInAvailableSurveyRoom(e)) is not { } surveyor)
            return;
        SurveyData[] offers = [.. Data.surveyData.Where(row => row is { isFound: true, canSurvey: true, isRemainingEarnableRewardCount: true })
            .OrderBy(row => row.GetSilverCoinCost())];
        CellComponent hall = town.town.townhall.cell;
        foreach (Vector2D<int> cell in CellUtil.GetRange(hall.xi - SurveyReach, hall.yi - SurveyReach, 2 * SurveyReach, 2 * SurveyReach, Direction.DOWN))
        {
            if (!Game.Get<DispatchAreaSelectSystem>().CheckDispatch(cell.x, cell.y, isSurvey: true, showToast: false)) continue;
            int level = Game.Get<AreaSystem>().GetArea(cell.x, cell.y)?.area.data.level ?? 0;
            int terrain = MapSystem.GetMapChip(World, cell.x, cell.y, building: true)?.mapChip.data.terrainData?.type ?? -1;
            if (Array.Find(offers, row => level >= row.minAreaLevel && (row.terrain == -1 || row.terrain == terrain)) is not { } offer) continue;
            if (Pay(GetSilver(town, offer.GetSilverCoinCost()),
                new Cost(DispatchAreaSelectSystem.GetCost(town, cell.x, cell.y, surveyor), AppData.CURRENCY_STAMINA, Param.Stamina)))
                surveys.StartSurvey([offer], surveyor, new Location(cell.x, cell.y));
            return;
        }
    }

    /// <summary>Whether a town wants its first Survey Office, which is of most use where exhibits bring silver.</summary>
    private static bool WantsSurveyor(Entity town) => State.GetCoinDeposit(town, ItemData.SilverCoinItem!) >= SpareSilver
        && !GetHomes(town).Any(home => home.land.houseData.category == HouseData.CATEGORY_SURVEY);

    /// <summary>The cost of a survey in silver coins, or in glints where the town lacks these coins and few glints are enough.</summary>
    private static Cost GetSilver(Entity town, int count)
    {
        int glints = State.CalcCostSubstituteCoin(count, AppData.CURRENCY_SILVER_COIN, Param.SilverCoin);
        return State.GetCoinDeposit(town, ItemData.SilverCoinItem!) < count && glints <= DearSurvey
            ? new Cost(glints, AppData.CURRENCY_COIN, 0) : new Cost(count, AppData.CURRENCY_SILVER_COIN, Param.SilverCoin);
    }
}
