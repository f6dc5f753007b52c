/*
 * Gathers the methods through which other classes open the fight menus, so that callers need to
 * know SubForm but not the class behind each menu. They mostly pass their arguments on to a
 * constructor and leave showing the result to the caller, who pushes it. GetTreasureRank builds no
 * menu: it turns a place in the ranking into a grade of reward.
 */
using model.conquest;
using model.survey;

namespace form;

// How other classes open the menus about fights.
public abstract partial class SubForm
{
    public static SubForm CreateArenaSelect() => new ArenaSelect(ArenaSelect.MODE_AREANA_SELECT);

    public static SubForm CreateRandomArena() => new ArenaSelect(ArenaSelect.MODE_AREANA_RANDOM);

    /// <summary>
    /// The friend's id goes along only in this mode; the other two modes of ArenaSelect do without
    /// it.
    /// </summary>
    public static SubForm CreateTargetArena(int friendId) => new ArenaSelect(ArenaSelect.MODE_AREANA_TARGET, friendId);

    public static SubForm CreateArenaHistory(int page) => new ArenaHistory { page_ = page };

    public static SubForm CreateArenaResultPoint(bool win) => new ArenaResultPoint(ArenaResultPoint.MODE_PVP_RESULT, win);

    /// <summary>
    /// Here the two counts carry the outcome, so hasWon is fixed to true.
    /// </summary>
    public static SubForm CreateArenaResultPointSrever(int winCount, int loseCount) =>
        new ArenaResultPoint(ArenaResultPoint.MODE_SERVER_CONNECT, hasWon: true, winCount, loseCount);

    public static SubForm CreateArenaResultRequest() => new ArenaResultRequest();

    public static SubForm CreateArenaResultReward(bool win) => new ArenaResultReward(win);

    public static SubForm CreateBattleScoreHistory() => new BattleScoreHistory();

    public static SubForm CreateBattleScoreRankingResult() => new BattleScoreResult();

    /// <summary>How good a reward a place in the ranking of battle scores brings, from 0 to 6.</summary>
    public static int GetTreasureRank(int currentRank, int allNum)
    {
        int[] borders = Define.BATTLE_SCORE_RANKING_BORDER;
        int highest = borders.Length - 1;
        // An empty ranking is treated as one with a single player, which leads to the first case
        // below.
        allNum = Math.Max(allNum, 1);
        // With few players each place costs one grade. Given 7 borders, place 1 gets 6, place 2
        // gets 5 and place 7 gets 0.
        if (allNum <= borders.Length) return Math.Clamp(borders.Length - currentRank, 0, highest);
        // Here two neighbouring places share a grade. Given 7 borders and 13 players, place 1 gets
        // 6, places 2 and 3 get 5, and place 13 gets 6 - 6 = 0.
        if (allNum < 2 * borders.Length) return Math.Clamp(highest - currentRank / 2, 0, highest);
        // Each border is a percentage of players to be left behind. With 200 players a border of
        // 90 gives 200 - 180 = 20, so places 1 to 20 reach it. The highest index reached is the
        // grade, and -1 for none becomes 0. The long keeps the product from overflowing.
        return Math.Max(Array.FindLastIndex(borders, border => allNum - (int)((long)allNum * border / 100) >= currentRank), 0);
    }

    public static SubForm CreateBattleScoreRankingSend() => new BattleScoreSend();

    /// <summary>
    /// The -1 stands in for the row number, since the monster itself is passed.
    /// </summary>
    public static SubForm CreateBossBattleStart(Entity? monster) => new BossBattleStart(bossRow: -1, monster);

    public static SubForm CreateBossBattleStart(int monsterId) => new BossBattleStart(monsterId);

    public static SubForm CreateCampaign() => new Campaign();

    public static SubForm CreateCampaignReward(int campaignId) => new CampaignReward(campaignId);

    public static SubForm CreateCampaignDefeatList(int campaignId, int number) => new CampaignDefeatList(campaignId, number);

    public static SubForm CreateConquestMemberSelect(Conquest conquest) => new ConquestMemberSelect(conquest);

    /// <summary>
    /// Values for the mode of CreateDeparture, which hands them on unchanged.
    /// </summary>
    public const int DEPARTURE_MODE_DISPATCH = 0;
    public const int DEPARTURE_MODE_SURVEY = 1;
    public const int DEPARTURE_MODE_CONQUEST = 2;

    /// <param name="supporters">Those who walk behind the residents as the party leaves.</param>
    public static SubForm CreateDeparture(int mode, IEnumerable<Entity> residents, IEnumerable<Entity>? supporters) => new Departure(
        mode, [.. residents.Select(e => new Departure.ActorEntity(e))], [.. (supporters ?? []).Select(e => new Departure.ActorEntity(e))]);

    /// <param name="allowWounded">Whether members without HP learn, too.</param>
    public static SubForm CreateExpGet(List<Entity> members, BattleSystem.Prize[] exps, bool allowWounded) =>
        new ExpGet(members, exps, allowWounded);

    /// <param name="friends">The ids of the chosen friends: the menu changes this list itself.</param>
    public static SubForm CreateFriendCallSelect(List<int> friends, Conquest conquest) => new FriendCallSelect(friends, conquest);

    /// <summary>
    /// The menu closes itself at once if the entity has no map chip.
    /// </summary>
    public static SubForm CreateGuerrillaDungeon(Entity entity, Conquest conquest) => new GuerrillaDungeon(entity, conquest);

    public static SubForm CreateSurveyResult(SurveyResult result) => new SurveyReport(result);

    public static SubForm CreateReturnFromSurvey(Entity surveyor) => new ReturnFromSurvey(surveyor);

    public static SubForm CreateSurveySelect(Entity surveyor, int xi, int yi) => new SurveySelect(surveyor, new Location(xi, yi));

    public static SubForm CreateTreasureBoxOpen(string title, Queue<TreasureData.TreasureResult> data) => new TreasureBoxOpen(title, data);
}
