using tests.data;
using BattleScoreSystem = ecs.BattleScoreSystem;
using FriendCampaignSystem = ecs.FriendCampaignSystem;
using PvPBattleSystem = ecs.PvPBattleSystem;

namespace tests.combat;

/// <summary>What follows the calendar or goes on from day to day.</summary>
public sealed class DailyTests : IDisposable
{
    private readonly AppData game_ = Tables.StartGame();

    public DailyTests() => SetDay(100);

    public void Dispose() => ClockTime.Destroy();

    private static void SetDay(int day) => ClockTime.SetTime((AppData.GetDateForDayNumber(day) + 3600) * 1000, 0);

    private static CampaignData Campaign(int id, int days) => new() { id = id, periodOfTime = days, clearTerm = [[85, 3, 5, 0], [85, 4, 1, 0]] };

    [Fact]
    public void Campaigns_follow_one_another_by_the_day()
    {
        Data.Set([Campaign(0, 7), Campaign(1, 7), Campaign(2, 7)]);
        foreach (CampaignData row in Data.campaignData) row.NewGame();
        game_.SetStartFlag((int)AppData.StartFlag.Campaign, on: true);
        var campaigns = new FriendCampaignSystem(new World("Test"));
        SetDay(22);
        campaigns.Init(null!);
        Assert.Equal(0, campaigns.GetCurrentCampaignData()!.id);
        // A hunt ends at midnight, when its week is over.
        Assert.InRange(campaigns.GetRestCampaignTime(), 6 * 86400 - 3600 - 60, 6 * 86400 - 3600 - 1);

        // Only the prey of the hunt is counted.
        campaigns.AddDefeat(3, 2);
        campaigns.AddDefeat(9, 1);
        Assert.Equal([2, 0], Data.campaignData[0].defeateCount);
        Assert.Equal(2, campaigns.GetDefeatForMonsterId(3));
        Assert.True(campaigns.IsCampaignTargetMonster(4));
        Assert.False(campaigns.IsCampaignTargetMonster(9));

        // After a week the next hunt begins.
        SetDay(28);
        campaigns.Update(0);
        Assert.Equal(1, campaigns.GetCurrentCampaignData()!.id);
        // A clock set back finds the defeats again; two campaigns on they're gone.
        SetDay(27);
        campaigns.Update(0);
        Assert.Equal([2, 0], Data.campaignData[0].defeateCount);
        foreach (int day in (int[])[28, 35, 42])
        {
            SetDay(day);
            campaigns.Update(0);
        }
        Assert.Equal([0, 0], Data.campaignData[0].defeateCount);
    }

    [Fact]
    public void The_score_of_a_day_begins_anew_and_never_falls_below_nothing()
    {
        var scores = new BattleScoreSystem(new World("Test"));
        scores.UpdateBattleScore(500, 500, allysAttack: true);
        // Before the contest has opened, fights bring no points.
        Assert.Equal(0, scores.GetBattleScore());
        game_.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        // A tenth of the damage counts, and no more than there was life left.
        scores.UpdateBattleScore(50, 30, allysAttack: true);
        scores.UpdateBattleScore(25, 900, allysAttack: true);
        Assert.Equal(5, scores.GetBattleScore());
        // Blows from the enemy cost points, but nobody falls below nothing.
        scores.UpdateBattleScore(900, 900, allysAttack: false);
        Assert.Equal(0, scores.GetBattleScore());
        // On the next day the score begins anew.
        scores.UpdateBattleScore(100, 900, allysAttack: true);
        SetDay(101);
        scores.UpdateBattleScore(20, 900, allysAttack: true);
        Assert.Equal(2, scores.GetBattleScore());
    }

    /// <summary>By the player's own clock.</summary>
    [Fact]
    public void One_visit_a_day_is_paid_and_a_new_day_begins_at_midnight()
    {
        SetHour(4, 1);
        game_.UpdateLoginDaily();
        SetHour(4, 23);
        Assert.False(game_.CheckLoginDaily());
        game_.sysSave.lngs![AppData.SYSSAVEL_LAST_LOGIN_DATE] = AppData.GetTimeSeconds();
        SetHour(5, 0);
        Assert.True(game_.CheckLoginDaily());

        static void SetHour(int day, int hour) =>
            ClockTime.SetTime(new DateTimeOffset(new DateTime(2026, 3, day, hour, 30, 0)).ToUnixTimeMilliseconds(), 0);
    }

    [Fact]
    public void For_ten_minutes_around_midnight_no_score_is_taken()
    {
        const int Day = 24 * 60;
        DateTime midnight = new(2026, 3, 4);
        Assert.Equal([.. Enumerable.Range(0, 5), .. Enumerable.Range(Day - 5, 5)], Enumerable.Range(0, Day).Where(minute =>
        {
            ClockTime.SetTime(new DateTimeOffset(midnight.AddMinutes(minute)).ToUnixTimeMilliseconds(), 0);
            return !BattleScoreSystem.IsEnabledTime();
        }));
    }

    [Fact]
    public void Scores_are_kept_for_thirty_days()
    {
        var scores = new BattleScoreSystem(new World("Test"));
        for (int day = 1; day <= 31; day++) scores.AddBattleScoreLog(day, day);
        scores.AddBattleScoreLog(31, 500);
        scores.AddBattleScoreLog(31, 400);
        Assert.Equal(30, scores.GetBattleScoreLog().Count);
        // Of each day the best score is kept.
        Assert.Equal(new BattleScoreSystem.BattleScoreLog(31, 500, 0), scores.GetBattleScoreLog()[0]);
        // The best score of all days is remembered, too.
        Assert.Equal(500, game_.save.lngs![AppData.SAVEL_BEST_BATTLE_SCORE_POINT]);
        // When there are scores of more than thirty days, that of the oldest day is dropped.
        Assert.Equal(2, scores.GetBattleScoreLog()[^1].entryDayNumber);
        scores.UpdateBattleScoreRanking(31, 4);
        scores.UpdateBattleScoreRanking(31, 2);
        // The player's place in the ranking of a day stays as it was first told.
        Assert.Equal(4, scores.GetBattleScoreLog()[0].rank);
        // The player's best place in the ranking of any day is remembered.
        Assert.Equal(2, game_.save.ints![AppData.SAVEI_BEST_BATTLE_SCORE_RANK]);
        scores.UpdateBattleScoreRanking(30, 9);
        Assert.True(game_.save.ints[AppData.SAVEI_BEST_BATTLE_SCORE_RANK] == 2, "a worse place later doesn't count");
    }

    [Fact]
    public void Points_lead_from_class_to_class()
    {
        Data.Set([.. Enumerable.Range(0, 4).Select(id => new PvPBattleData { id = id, levelUpBorder = 100, levelDownBorder = 50 })]);
        int[] ints = game_.save.ints!;
        (ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE], ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT]) = (2, 95);
        var arena = new PvPBattleSystem(new World("Test"));
        arena.AddPvPBattlePoint(5);
        // Enough points lead to the next arena rank, where they begin anew.
        Assert.Equal((3, 0, 3), Read());
        // In the highest arena rank the points end where another one would begin.
        arena.AddPvPBattlePoint(300);
        Assert.Equal((3, 100, 3), Read());
        // Who loses too many points falls back by a rank; the best one stays remembered.
        arena.AddPvPBattlePoint(-150);
        Assert.Equal((2, 0, 3), Read());
        // In the first arena rank the points don't fall below nothing.
        arena.AddPvPBattlePoint(-50);
        arena.AddPvPBattlePoint(-80);
        Assert.Equal((1, -50, 3), Read());

        (int, int, int) Read() =>
            (ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE], ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT], ints[AppData.SAVEI_BEST_PVP_BATTLE_RANK]);
    }

    [Fact]
    public void The_further_up_an_opponent_stands_the_rarer_the_chest()
    {
        Data.Set([.. Enumerable.Range(0, 7).Select(id => new TreasureData { id = id, rank = id, flag = TreasureData.FLAG_PVP_REWARD })]);
        game_.save.ints![AppData.SAVEI_BEST_PVP_BATTLE_RANK] = 3;
        var arena = new PvPBattleSystem(new World("Test"));
        Assert.Equal([0, 0, 1, 2, 6], Array.ConvertAll([1, 4, 5, 7, 99], stage => arena.LotPvPReward(new() { battleRank = stage })));
    }
}
