namespace tests.data;

/// <summary>Jobs, monsters, names, houses and speech.</summary>
public class PeopleTests
{
    [Fact]
    public void Jobs_keep_their_chances_and_records()
    {
        Tables.StartGame();
        Tables.SetExp(10);
        var job = new JobData { parameters = [[60, 150, 20, 3]], initRecruitChancesNum = 3, saleCount = 4, flag = JobData.FLAG_UNRELEASED };
        job.NewGame();
        // Each level takes more experience than the one before.
        Assert.Equal((15, 15 + 30 + 45, 0), (job.GetParamNeedExp(10, 1), job.GetParamNeedExpTotal(10, 1, 3), job.GetParamNeedExpTotal(10, 5, 4)));
        // Only a level that nobody of the job has reached yet is a record.
        Assert.True(job.UpdateParamHighestLevel(10, 7));
        Assert.False(job.UpdateParamHighestLevel(10, 7));
        // No more chances can be used than there are; those that are won aren't cut off.
        job.SubStock(5);
        job.AddStock(2000);
        Assert.Equal((2000, 999), (job.stock, job.maxStock));
        // After a restock everything can be bought again, and no more than that.
        job.AddPurchaseCount();
        job.Restock(5);
        Assert.Equal(job.saleCount, job.RestBuyCount);
        // Jobs of a higher rank cost more, from the lowest that's sold.
        int[] prices = [.. Enumerable.Range(2, 5).Select(rank => JobData.CalcJobPurchaseCost(rank, discount: false))];
        Assert.Equal(prices.Distinct().Order(), prices);
        // Without a curio that makes jobs cheaper, a job costs its whole price.
        Assert.Equal(prices[0], JobData.CalcJobPurchaseCost(2, discount: true));
        // Only HP, MP, vigour and lives can be used up and filled again.
        Assert.Equal([10, 11, 12, 25], Enumerable.Range(0, 44).Where(job.ParamHasMaxValue));
    }

    /// <summary>Fields that an older version didn't save keep what the new game gave them.</summary>
    [Theory]
    [InlineData(157, false, false)]
    [InlineData(158, true, false)]
    [InlineData(168, true, false)]
    [InlineData(169, true, true)]
    public void Older_saves_lack_fields(int version, bool hasStock, bool hasRelease)
    {
        Tables.StartGame();
        var saved = new MonsterData { flag = MonsterData.FLAG_UNRELEASED };
        saved.NewGame();
        saved.AddStock(5);
        var loaded = new MonsterData();
        AppData.GetInstance().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = version;
        TablesTests.Load(loaded, TablesTests.Save(saved));
        Assert.Equal((hasStock ? 5 : 0, hasRelease), (loaded.stock, loaded.isUnreleased));
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 10)]
    [InlineData(50, 59)]
    [InlineData(100, 109)]
    [InlineData(550, 559)]
    [InlineData(5500, 5509)]
    [InlineData(20000, 10009)]
    public void Monsters_grow_between_four_levels(int level, int value) =>
        Assert.Equal(value, new MonsterData { parameters = [[10, 109, 1009, 10009]] }.GetParameter(10, level));

    [Fact]
    public void Monsters_give_experience_and_take_items()
    {
        var monster = new MonsterData { exps = [0, 0, 0, 10, 0, 0, 0, 0, 0, 0, 0, 0, 0] };
        Assert.Equal((21, 13, -1), (monster.GetExp(13, 7), monster.RandomChoiceExpParamId(7), monster.RandomChoiceExpParamId(0)));
        // The higher a Dozer's rank, the more skills it can learn.
        Assert.Equal([4, 1, 2, 3, 4], new[] { 0, 4, 5, 12, 13 }.Select(MonsterData.GetMaxAddableSkillSlotNum));
        // Each further place for a skill takes more items.
        Assert.Equal([10, 15, 50], new[] { 0, 2, 9 }.Select(MonsterData.GetItemNumToAddSkillSlot));
        // The count of beaten Dozers never falls below nothing, and never overflows.
        monster.AddDefeatCount(3);
        monster.AddDefeatCount(-5);
        Assert.Equal(0, monster.defeatCount);
        monster.AddDefeatCount(int.MaxValue);
        monster.AddDefeatCount(1);
        Assert.Equal(int.MaxValue, monster.defeatCount);
    }

    [Fact]
    public void Names_fit_the_gender_and_the_language()
    {
        Tables.StartGame();
        Data.Set(
            new NameData { id = 0, name = "Ada", flag = NameData.FLAG_LAST_NAME | NameData.FLAG_WOMAN_ONLY },
            new NameData { id = 1, name = "Bo", flag = NameData.FLAG_LAST_NAME | NameData.FLAG_MAN_ONLY },
            new NameData { id = 3, name = "Corn", flag = NameData.FLAG_FIRST_NAME | NameData.FLAG_RANDOM_FOWARD },
            new NameData { id = 4, name = "ford", flag = NameData.FLAG_FIRST_NAME | NameData.FLAG_RANDOM_BACK });
        Assert.Equal("Bo Cornford", NameData.GenerateName(JobData.Man));
        Assert.Equal("Ada Cornford", NameData.GenerateName(JobData.Woman));
    }

    [Fact]
    public void Houses_take_some_jobs_and_open_at_their_hours()
    {
        AppData game = Tables.StartGame();
        var shop = new HouseData { jobGroup = -1, jobCategory = 2, jobRank = 3, openingHour = 9, closingHour = 21, costs = [0, 3000, 0, 0, 0, 0, 12] };
        shop.NewGame();
        Assert.Equal([new Cost(3000, 1, 0), new Cost(12, 6, 0)], shop.Costs);
        // A house takes only people whose job is of the right kind, and of a rank that is high enough.
        Assert.True(shop.CheckJob(new JobData { category = 2, jobRank = 3 }));
        Assert.False(shop.CheckJob(new JobData { category = 2, jobRank = 2 }));
        Assert.False(shop.CheckJob(new JobData { category = 1, jobRank = 3 }));
        int[] open = [.. Enumerable.Range(0, 24).Where(hour =>
        {
            game.save.ints![AppData.SAVEI_TIME] = hour * 3600 + 3599;
            return !shop.isClosed;
        })];
        // A shop is open from its opening hour until its closing hour.
        Assert.Equal(Enumerable.Range(9, 12), open);
    }

    [Fact]
    public void Balloons_are_tested_in_one_half()
    {
        Tables.StartGame();
        var sleepy = new BalloonData { id = 0, flag = 0x40 };
        var thankful = new BalloonData { id = 1, flag2 = 1 };
        Data.Set(sleepy, thankful);
        Assert.True(sleepy.CheckFlag(BalloonFlags.Sleep) && !sleepy.CheckFlag(BalloonFlags.Rest));
        // Where balloon flags have a bit in their upper half, only that half counts: the bit for sleep, in the lower half, fits no line.
        Assert.False(sleepy.CheckFlag(BalloonFlags.Sleep | BalloonFlags.FriendThank));
        // Only words that fit the occasion are said; without any, nobody speaks.
        Assert.Same(thankful, BalloonData.GetRandData(BalloonFlags.FriendThank));
        Assert.Null(BalloonData.GetRandData(BalloonFlags.Watching));
    }
}
