namespace tests.world;

/// <summary>What comes each day, each week and each month, in a realm that is visited for four weeks.</summary>
public sealed class CalendarTests : IDisposable
{
    private static World World => Realm.World;

    private const int Weeks = 4, Day = 86400;

    public void Dispose() => ClockTime.Destroy();

    [Fact]
    public void An_errand_ends_with_its_day()
    {
        using var realm = new Realm(0);
        MissionSystem errands = Realm.TakeErrand();
        ClockTime.SetTime((AppData.GetTimeSeconds() + Day) * 1000, 0);
        // An errand that isn't done when its day ends is lost.
        Assert.True(realm.Live(() => !errands.isChallenging, 400));
    }

    [Fact]
    public void Each_day_and_each_week_brings_what_the_texts_say()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        state.SetStartFlag((int)AppData.StartFlag.Campaign, on: true);
        Param.AddValue(realm.Town, Param.Rank, 30);
        state.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 31;
        FriendCampaignSystem hunts = Realm.World.GetSystem<FriendCampaignSystem>();
        MonsterData[] forSale = Array.FindAll(Data.monsterData, row => row.saleCond is { Length: > 0 });
        // Only those that were met.
        foreach (MonsterData kind in Data.monsterData) kind.AddDefeatCount(1);
        long start = AppData.GetTimeSeconds();
        int today = AppData.GetDayNumber(), newHunts = 0, lastHunt = -1;
        HashSet<int> jobs = [];
        for (int day = 1; day <= 7 * Weeks; day++)
        {
            ClockTime.SetTime((start + (long)day * Day) * 1000, 0);
            // Each day brings new errands.
            Assert.True(realm.Live(() => state.save.ints[AppData.SAVEI_MISSION_DATE] == today + day, 400),
                $"{Realm.Top} {state.save.ints[AppData.SAVEI_MISSION_DATE]} {AppData.GetDayNumber()} {World.systemManager.isPause}");
            realm.Live(25);

            // New errands, whatever was done of the last ones.
            MissionData[] errands = Array.FindAll(Data.missionData, errand => errand is { IsOpen: true });
            Assert.NotEmpty(errands);
            Assert.All(errands, errand => Assert.False(errand.IsComplete));
            Array.ForEach(errands, errand => errand.Complete());

            // Each kind of Dozer can be bought once a day.
            Assert.Contains(forSale, kind => kind.isOnSale);
            foreach (MonsterData kind in forSale) kind.UpdateLastBuyDay();
            Assert.DoesNotContain(forSale, kind => kind.isOnSale);

            // Each day of the week has jobs of its own for sale.
            foreach (JobData job in Data.jobData)
                if (job is { IsForSale: true, saleCond: [[(int)Script.Type.RealDayOfWeek, ..], ..] }) jobs.Add(job.id);

            // Each week brings a new hunt, with nothing beaten yet.
            CampaignData hunt = hunts.GetCurrentCampaignData()!;
            if (hunt.id == lastHunt) continue;
            (lastHunt, newHunts) = (hunt.id, newHunts + 1);
            Assert.False(hunt.IsRewardGet, $"The hunt of day {day} is over before it begins.");
            Assert.All(hunt.defeateCount, count => Assert.Equal(0, count));
            foreach (int[] term in hunt.clearTerm) hunts.AddDefeat(term[1], term[2]);
            // A hunt is won once all its Dozers are beaten.
            Assert.True(hunts.CheckClear());
            hunt.ReceiveReward();
        }
        // Each week brings a new hunt.
        Assert.InRange(newHunts, Weeks, Weeks + 1);
        // Each job that is sold on some days of the week comes up within four weeks.
        Assert.All(Data.jobData.Where(job => job is { isUnreleased: false, saleCount: > 0, saleCond: [[(int)Script.Type.RealDayOfWeek, ..], ..] }),
            job => Assert.Contains(job.id, jobs));
    }

    /// <summary>A day on the map is a month.</summary>
    [Fact]
    public void Three_times_a_year_the_full_moon_shines_for_a_night()
    {
        using var realm = new Realm(0);
        GameForm map = Realm.State.frmGame;
        List<int> moons = [];
        int year = Realm.State.GetYear();
        for (int month = 0; month < 12; month++)
        {
            if (Realm.State.IsFullMoon()) moons.Add(Realm.State.GetMonth());
            int next = (Realm.State.GetMonth() + 1) % 12;
            map.ProgressTime(Day, 0);
            // Each day of the map is another month.
            Assert.Equal(next, Realm.State.GetMonth());
        }
        // Three nights of a year have a full moon.
        Assert.Equal(3, moons.Count);
        // After twelve months a new year begins.
        Assert.Equal(year + 1, Realm.State.GetYear());
    }

    [Fact]
    public void From_21_to_6_o_clock_time_runs_five_times_as_fast()
    {
        using var realm = new Realm(0);
        Assert.Equal([1, 5, 5, 1], new[] { 20, 21, 5, 6 }.Select(hour =>
        {
            residents.Life.SetHour(hour);
            return Realm.State.GetAddTime() / AppData.FRAME_TIME;
        }));
    }
}
