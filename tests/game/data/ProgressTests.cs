using game.gacha;

namespace tests.data;

/// <summary>Missions, research, surveys, ranks, campaigns, chests and lotteries.</summary>
public class ProgressTests
{
    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 11)]
    [InlineData(50, 59)]
    [InlineData(99, 109)]
    [InlineData(150, 109)]
    public void Missions_grow_with_the_best_town(int rank, int border)
    {
        Tables.StartGame();
        Tables.SetBestRank(rank);
        var mission = new MissionData { condValueMin = 10, condValueMax = 109, rewardValueMin = 10, rewardValueMax = 109 };
        mission.StartMission();
        // The higher the best town has risen, the more an errand asks for.
        Assert.Equal(border, mission.clearBorder);
        // The higher the best town has risen, the more an errand brings.
        Assert.Equal(border, mission.rewardAmount);
        // What was done for an errand never falls below nothing, nor goes beyond its aim.
        mission.AddNowValue(-5);
        Assert.Equal(0, mission.nowValue);
        mission.AddNowValue(long.MaxValue);
        Assert.Equal(border, mission.nowValue);
        // An errand is done only once.
        mission.Complete();
        mission.Complete();
        Assert.Equal(1, mission.clearCount);
        // A closed errand begins with nothing the next time.
        mission.CloseMission();
        Assert.True(mission is { IsOpen: false, IsComplete: false, nowValue: 0 });
    }

    [Fact]
    public void Mission_titles_name_their_target()
    {
        Tables.StartGame();
        Data.Set(new MonsterData { id = 2, name = "Sockling" });
        Data.Set(new MaterialData { id = 2, name = "Wood" });
        Data.Set(new ItemData { id = 2, name = "Honey Bun" });
        string[] titles = [.. new[] { 0, 4, 5 }.Select(type => Title(type, 2))];
        Assert.Equal(["Get 8 Sockling", "Get 8 Wood", "Get 8 Honey Bun"], titles);
        // Where any material will do, the title names none.
        Assert.Equal("Get 8 " + Language.TranslateText("資源", tabCheck: true), Title(4, target: -1));

        static string Title(int type, int target)
        {
            var mission = new MissionData { name = "Get <0> <1>", condType = type, condTarget = target, condValueMax = 8 };
            mission.NewGame();
            return mission.GetMissionTitle();
        }
    }

    [Fact]
    public void Events_count_their_runs()
    {
        var row = (EventData)new EventData().Load("3\t0\t0\t1\t1\t38");
        Assert.True(row.onceLimit && row.execScript![0][0] == 38);
        // Some events happen more than once.
        Assert.False(((EventData)new EventData().Load("3\t1\t0\t0")).onceLimit);
        // The count of an event never overflows, and never goes back.
        row.AddExeCount(int.MaxValue - 3);
        row.AddExeCount(5);
        Assert.Equal(int.MaxValue, row.execNum);
        bool debug = Config.DEBUG;
        Config.DEBUG = false;
        row.SubExeCount(5);
        Config.DEBUG = debug;
        Assert.Equal(int.MaxValue, row.execNum);
    }

    [Fact]
    public void Research_costs_start_with_grass()
    {
        Tables.StartGame();
        var study = new ResearchData
        {
            minCosts = [200, 0, 0],
            maxCosts = [2000, 0, 5],
            minLevel = 1,
            maxLevel = 10,
            minTimeSeconds = 60,
            maxTimeSeconds = 600,
        };
        study.NewGame();
        Assert.Equal((1, 3, -1), (study.GetFirstCostType(), study.GetSecondCostType(), study.GetCostType(2)));
        Assert.Equal((200, 60, -1), (study.GetCost(0), study.GetTimeSeconds(), study.GetCost(-1)));
        // A study of a higher level costs more and takes longer.
        for (int i = 0; i < 4; i++) study.LevelUp();
        Assert.Equal(300_000, study.GetTimeMillis());
        while (study.LevelUp())
        {
        }
        Assert.Equal((10, 2000, 5), (study.level, study.GetCost(0), study.GetCost(1)));
    }

    [Fact]
    public void Surveys_succeed_by_hearts()
    {
        Tables.StartGame();
        var survey = new SurveyData
        {
            maxEarnableRewardCount = -1,
            minCost = -1,
            maxCost = -1,
            minHearts = 50,
            maxHearts = 50,
            minSuccessRate = 20,
            maxSuccessRate = 80,
            jobGroupId = 2,
        };
        Assert.Equal([20, 50, 80, 80], new[] { 0, 25, 50, 70 }.Select(hearts => survey.GetSuccessRate(hearts, null)));
        // Who is of the right trade succeeds more often.
        Assert.Equal(100, survey.GetSuccessRate(50, new JobGroupData { id = 2 }));
        // A survey whose table row names no price is free.
        Assert.Equal(0, survey.GetSilverCoinCost());
        // A survey whose table row sets no limit can bring its reward again and again.
        Assert.Equal((100, true), (survey.GetEasingLength(), survey.isRemainingEarnableRewardCount));
        // Some places have something only once.
        survey.maxEarnableRewardCount = 1;
        Assert.True(survey.isRemainingEarnableRewardCount);
        survey.AddSuccessCount();
        Assert.False(survey.isRemainingEarnableRewardCount);
        // A place with nothing left can still be surveyed.
        Assert.True(survey.canSurvey);
        // A place has to rest between two surveys.
        survey.cooldownFinishTimeMillis = AppData.GetTimeMillis() + 60_000;
        Assert.True(survey is { isCoolingdown: true, canSurvey: false });
    }

    [Fact]
    public void Arena_points_depend_on_the_opponent()
    {
        Tables.StartGame();
        Data.Set(
            new PvPBattleData { id = 3, plusPointBase = 10, minusPointBase = 8, levelUpBorder = 200, levelDownBorder = -1 },
            new PvPBattleData { id = 5, plusPointBase = 10 });
        // A victory over an opponent of a higher arena rank brings more points.
        Assert.Equal((35, 10), (PvPBattleData.GetExp(win: true, 3, 20), PvPBattleData.GetExp(win: true, 5, 2)));
        // A defeat by an opponent of a higher arena rank costs fewer points.
        Assert.Equal((-4, 0), (PvPBattleData.GetExp(win: false, 3, 5), PvPBattleData.GetExp(win: false, 3, 10)));
        // Points above 0 count towards the next arena rank, and points below 0 towards the rank below. After the highest rank there's none to reach.
        Assert.Equal((25, 300, 0), (PvPBattleData.GetRate(3, 50), PvPBattleData.GetRate(3, -3), PvPBattleData.GetRate(5, 1)));
        // A curio shortens the wait for a new rank.
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN, 20);
        Assert.Equal(480_000, new RankData { rankupTimeSeconds = 600 }.GetRankupTimeMillis());
    }

    [Fact]
    public void Campaigns_report_their_defeats()
    {
        Tables.StartGame();
        var campaign = new CampaignData { id = 1, clearTerm = [[85, 4, 10, 1], [85, 6, 10, 1], [85, 8, 10, 1]] };
        campaign.NewGame();
        campaign.AddDefeatCount(1, 7);
        campaign.ReceiveReward();
        Assert.Equal([0, 0, 0, 0, 0, 1, 0, 3, 0, 0, 0, 0, 0, 0, 0, 7, 0, 0, 0, 0], TablesTests.Save(campaign));
        Assert.Equal(4 + 4 + 2 + 12, campaign.GetSendByteData().Length);
        Assert.Null(campaign.GetDefeatTarget(3));
    }

    [Fact]
    public void Each_place_of_a_chest_has_numbers_of_its_own()
    {
        var chest = new TreasureData
        {
            equipId1 = 1,
            equipId2 = 2,
            equipId3 = 3,
            itemId1 = 4,
            itemId2 = 5,
            itemId3 = 6,
            furnitureId = 7,
            valuableId = 8,
            skillId = 9,
            jobId = 10,
            equipNum1 = 1,
            equipNum2 = 2,
            equipNum3 = 3,
            furnitureNum = 10,
            valuableNum = 11,
            skillNum = 12,
            jobNum = 13,
            minItemNum1 = 4,
            maxItemNum1 = 5,
            minItemNum2 = 6,
            maxItemNum2 = 7,
            minItemNum3 = 8,
            maxItemNum3 = 9,
        };
        chest.NewGame();
        Assert.Equal([(1, 1, 1), (2, 2, 2), (3, 3, 3), (4, 4, 5), (5, 6, 7), (6, 8, 9), (7, 10, 10), (8, 11, 11), (9, 12, 12), (10, 13, 13)],
            chest.treasureChanceList.Select(chance => (chance.Info.DataId, chance.MinNum, chance.MaxNum)));
    }

    [Fact]
    public void Chests_list_their_contents_once()
    {
        var chest = new TreasureData
        {
            equipId1 = -1,
            equipId2 = -1,
            equipId3 = -1,
            itemId1 = -1,
            itemId2 = 4,
            itemId3 = -1,
            furnitureId = -1,
            valuableId = -1,
            skillId = -1,
            jobId = 9,
            minItemNum2 = 3,
            maxItemNum2 = 3,
            itemRate2 = 100,
        };
        chest.NewGame();
        chest.NewGame();
        Assert.Equal([(24, 4, 3), (11, 9, 0)], chest.treasureChanceList.Select(chance => (chance.Info.DataType, chance.Info.DataId, chance.MaxNum)));
        // A chest gives as many pieces of an item as its table row says.
        Assert.Equal(3, Assert.Single(chest.LotContents()).Num);
    }

    [Theory]
    [InlineData(12, 20, 1, 10, "12-25 1-5", "1-11 11-30 2-1")]
    [InlineData(3, 10, 3, 5, "", "3-7 3-10")]
    [InlineData(3, 5, 3, 10, "3-5 3-10", "3-4 3-11")]
    [InlineData(4, 1, 6, 30, "5-31 4-1 6-30", "3-31 7-1")]
    public void Pools_run_for_a_part_of_the_year(int startMonth, int startDate, int finishMonth, int finishDate, string during, string outside)
    {
        Tables.StartGame();
        var pool = new GachaItemData { startMonth = startMonth, startDate = startDate, finishMonth = finishMonth, finishDate = finishDate };
        foreach ((string days, bool expected) in new[] { (during, true), (outside, false) })
            foreach (string day in days.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                int[] date = [.. day.Split('-').Select(int.Parse)];
                ClockTime.SetTime(new DateTimeOffset(new DateTime(2026, date[0], date[1], 12, 0, 0)).ToUnixTimeMilliseconds(), 0);
                Assert.True(pool.IsDuring == expected, day);
            }
        ClockTime.Destroy();
    }

    [Fact]
    public void Pools_read_their_rates()
    {
        Tables.StartGame();
        var item = new GachaItemData { groupRateTable = "1,600<br> 2,300", groupSRankExtraRate = " n/a " };
        item.NewGame();
        Assert.Equal([[1, 600], [2, 300]], item.GroupRateTable);
        Assert.Empty(item.GroupSRankExtraRateTable);
        item.groupRateTable = "1,much";
        Assert.Throws<FormatException>(item.NewGame);

        var job = new GachaJobData { groupRateTable = [[[1, 500], [13, 20]]], groupSRankExtraRate = [[]] };
        job.NewGame();
        Assert.Equal([[1, 500], [13, 20]], job.GroupRateTable);
        Assert.Empty(job.GroupSRankExtraRateTable);
    }

    [Fact]
    public void Prizes_name_their_row()
    {
        Tables.StartGame();
        Data.Set(new ItemData { id = 3, name = "Pepper Stew" });
        Data.Set(new MonsterData { id = 3, name = "Slipperoo" });
        Assert.Equal("Pepper Stew", new GachaPrize((int)DataTypes.Item, 3, GachaPrize.RANK_B).GetName());
        Assert.Equal("", new GachaPrize((int)DataTypes.Monster, 3, GachaPrize.RANK_B).GetName());
        Assert.Null(new GachaPrize((int)DataTypes.Item, 9, 0).GetData<ItemData>());
    }

    [Fact]
    public void Slot_titles_show_the_amount()
    {
        Assert.Equal("300 Grass", new SlotData { name = "<0> Grass", execScript = [[5, -300]] }.GetSlotTitle());
        Assert.Equal("<0> Grass", new SlotData { name = "<0> Grass", execScript = [[5]] }.GetSlotTitle());
        Assert.Equal("Nothing", new SlotData { name = "Nothing", execScript = [] }.GetSlotTitle());
    }

    [Fact]
    public void Special_rows_are_found_once()
    {
        Tables.StartGame();
        Assert.Empty(DataCache.groundData);
        Assert.Null(DataCache.jobTicket);
        // A table with gaps is no trouble.
        Data.Set(
            new EquipData { id = 1, flag = EquipData.FLAG_EMPTY, type = 3 },
            new EquipData { id = 4, flag = EquipData.FLAG_EMPTY },
            new EquipData { id = 6, category = 1, type = EquipData.TYPE_BODY, flag = EquipData.FLAG_EMPTY });
        Data.Set(new ItemData { id = 2, type = ItemData.TYPE_JOB_TICKET },
            new ItemData { id = 5, type = ItemData.TYPE_JOB_TICKET, category = ItemData.CATEGORY_TICKET });
        Assert.Equal((1, 6, 5), (DataCache.emptyWeapon!.id, DataCache.emptyBody!.id, DataCache.jobTicket!.id));
    }
}
