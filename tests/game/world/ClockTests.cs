using model.research;
using model.resident;
using model.survey;

namespace tests.world;

/// <summary>A computer's clock can be wrong for a while.</summary>
public class ClockTests
{
    private const long Day = 86_400_000;
    private const int Thinkers = 6;

    private static AppData State => AppData.GetInstance();

    [Fact]
    public void What_began_while_the_clock_was_ahead_takes_no_longer_than_usual()
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        long now = ClockTime.GetTime();
        try
        {
            ClockTime.SetTime(now + 1000 * Day, 0);
            using (var run = new GameRun(host))
            {
                var realm = Realm.MakeSample(run);
                Begin(realm);
                Assert.All(GetEnds(realm.World), end => Assert.True(end.Left > 0, end.What));
                Assert.Null(State.SaveAndWait());
            }
            ClockTime.SetTime(now, 0);
            using (GameRun run = new GameRun(host).ReachMap())
            {
                (string What, long Left, long Usual)[] ends = [.. GetEnds(Worlds.Instance.Main)];
                // Whatever takes its time, such as an egg, a study or a date, goes on in the next game.
                Assert.Equal("building child date egg place rank research survey", string.Join(' ', ends.Select(end => end.What).Distinct().Order()));
                Assert.All(ends, end => Assert.True(end.Left <= end.Usual, $"{end.What}: {end.Left} ms instead of {end.Usual}"));
                Assert.All(ends, end => Assert.True(end.Left > end.Usual - Day / 24, $"{end.What}: only {end.Left} ms instead of {end.Usual}"));
                ClockTime.SetTime(now - 1000 * Day, 0);
                State.PopAllSubForms();
                run.Step(5);
                // It takes no longer either when the clock is put right during play.
                Assert.All(GetEnds(Worlds.Instance.Main), end => Assert.True(end.Left <= end.Usual, $"{end.What}: {end.Left} ms instead of {end.Usual}"));
            }
        }
        finally
        {
            ClockTime.Destroy();
        }
    }

    [Fact]
    public void A_building_in_work_takes_as_long_after_a_load_also_when_a_small_town_has_one_too()
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        long left;
        int kind;
        using (var run = new GameRun(host))
        {
            var realm = Realm.MakeSample(run);
            Entity lab = realm.Find(MapChipData.CATEGORY_LAB)!, neighbour = realm.FoundNeighbour();
            run.Step(5);
            State.PopAllSubForms();
            Param.SetValue(realm.Town, Param.Rank, 40, force: true);
            FacilityComponent other = realm.World.GetSystem<FacilitySystem>().GetFacilityList().First(e => e.facility.belongTown == realm.Town
                && e.mapChip.data.category != MapChipData.CATEGORY_TOWN_HALL && e.facility.data != lab.facility.data).facility;
            (other.belongTown, other.dataId) = (neighbour, kind = lab.facility.dataId);
            while (lab.facility.data.level < 39) lab.facility.data.Levelup();
            realm.World.GetSystem<UpgradeSystem>().StartUpgrade(lab);
            left = lab.facility.remainingUpgradeTimeMillis;
            Assert.Null(State.SaveAndWait());
        }
        using (new GameRun(host).ReachMap()) Assert.InRange(Data.facilityData[kind].remainingUpgradeTimeMillis, left - 60_000, left);
    }

    private static void Begin(SampleRealm realm)
    {
        World world = realm.World;
        world.GetSystem<UpgradeSystem>().StartUpgrade(realm.Hall);
        world.GetSystem<UpgradeSystem>().StartUpgrade(realm.Find(MapChipData.CATEGORY_LAB)!);
        world.GetSystem<DateSystem>().StartDate(realm.Couple);
        SurveyData place = Data.surveyData.First(row => row != null);
        world.GetSystem<SurveySystem>().StartSurvey([place], realm.People[3], new Location(realm.Hall.cell.xi + 4, realm.Hall.cell.yi));
        realm.MakeEgg().egg.hatchTimeMillis = AppData.GetTimeMillis() + Data.expData[1].hatchTimeSeconds * 1000L;
        FamilySystem families = world.GetSystem<FamilySystem>();
        Family family = families.CreateFamily(realm.Couple);
        families.AddFamily(family);
        (family.Children![0], family.BirthCount) = (realm.Child, 1);
        realm.Child.FamilyId = family.Id;
        realm.Child.GrowthFinishTimeMillis = AppData.GetTimeMillis() + GetGrowth(realm.Child);
        JobData job = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Thinkers });
        Entity thinker = world.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(world, realm.Town, thinker);
        Entity lab = realm.Find(MapChipData.CATEGORY_LAB)!;
        lab.facility.AssignStaff(thinker);
        thinker.ai.bl[BKL.LAB_ENTITY_ID] = lab.id;
        ResearchSystem researches = world.GetSystem<ResearchSystem>();
        researches.AttachResearcher(researches.researches.First(), thinker);
        Assert.True(researches.StartResearch(researches.researches.First()));
    }

    private static long GetGrowth(Child child) => Lib.ConvertHourToMillis(Define.CHILD_GROWTH_REQUIRED_TIMES[child.JobRank]);

    /// <summary>All that ends at a time of day.</summary>
    private static IEnumerable<(string What, long Left, long Usual)> GetEnds(World world)
    {
        foreach (Entity e in world.GetSystem<FacilitySystem>().GetFacilityList().Where(e => e.facility.isUpgrading))
            if (world.GetSystem<TownSystem>().SearchTown(e) is { } town)
                yield return ("rank", e.facility.remainingUpgradeTimeMillis, Data.rankData[town.parameter[Param.Rank].value].GetRankupTimeMillis());
            else yield return ("building", e.facility.data.remainingUpgradeTimeMillis, e.facility.data.GetLevelupTimeMillis(e.facility.limitLevel));
        foreach (Child child in world.GetSystem<FamilySystem>().EnumerateAllChildren())
            yield return ("child", child.RemainingGrowthTimeMillis, GetGrowth(child));
        foreach (Research research in world.GetSystem<ResearchSystem>().researches.Where(research => research.state == Research.State.Running))
            yield return ("research", research.remainingTimeMs, research.data.GetTimeMillis());
        foreach (Date date in world.GetSystem<DateSystem>().dates)
            yield return ("date", date.RemainingTimeMillis, Lib.ConvertHourToMillis(DateSystem.REQUIRED_HOURS));
        foreach (Survey survey in world.GetSystem<SurveySystem>().runningSurveys)
        {
            SurveyData place = Data.surveyData[survey.DataIds![0]];
            yield return ("survey", survey.RemainingTimeMillis, place.GetAdditionTimeSeconds() * 1000L);
            yield return ("place", place.remainingCooldownTimeMillis, place.cooldownTimeSeconds * 1000L);
        }
        foreach (Entity e in world.GetSubSet(ComponentType.Egg).entities.Where(e => e.egg.isGrowing))
            yield return ("egg", e.egg.remainingHatchTimeMillis, Data.expData[e.egg.rank].hatchTimeSeconds * 1000L);
    }

    [Fact]
    public void A_new_rank_or_a_victory_fills_the_fast_forward_bar()
    {
        using var realm = new Realm(0);
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
        Assert.Equal(50, fast.rate);
        realm.Town.parameter[Param.Rank].exp = realm.Town.parameter[Param.Rank].maxExp;
        Assert.True(TownSystem.Rankup(Realm.World, realm.Town));
        // A new rank fills the fast-forward bar.
        Assert.Equal(100, fast.rate);
        // A beaten landlord or cave fills the bar, too.
        foreach (Action win in (Action[])[
            () => Realm.World.GetSystem<BossConquestSystem>().CompleteConquest(new model.conquest.BossConquest { areaDataId = 1, bossId = -1 }),
            () => Realm.World.GetSystem<DungeonConquestSystem>().CompleteConquest(new model.conquest.DungeonConquest { dungeonId = -1 })])
        {
            SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
            win();
            Assert.Equal(100, fast.rate);
        }
        // The player hears that the fast-forward bar is full again only when the bar was empty before.
        Assert.DoesNotContain("full again", Realm.Explanation ?? "");
        SetBar(fast, isRecharging: true, HighSpeedModeSystem.maxUsableTimeMillis, AppData.GetTimeMillis() + HighSpeedModeSystem.maxUsableTimeMillis);
        fast.Reward();
        Assert.Contains("full again", Realm.Explanation);
    }

    [Fact]
    public void An_empty_fast_forward_bar_fills_with_time()
    {
        using var realm = new Realm(0);
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        long all = HighSpeedModeSystem.maxUsableTimeMillis;
        foreach ((long left, int least) in new[] { (all, 0), (all / 2, 50), (0, 100) })
        {
            SetBar(fast, isRecharging: true, all, AppData.GetTimeMillis() + left);
            fast.Update(0);
            Assert.InRange(fast.rate, least, least + 40);
        }

        // Who only presses the button for fast-forward for a moment hears how it works. Who lets go when the bar is nearly empty waits, too.
        foreach ((long used, bool waits) in new[] { (all / 2, false), (all * 999 / 1000, true) })
        {
            SetBar(fast, isRecharging: false, used, 0);
            Touch(TouchEvent.TYPE_DOWN);
            Touch(TouchEvent.TYPE_UP);
            Assert.Equal(waits, fast.remainingChargingTimeMillis > 0);
            Assert.StartsWith("Hold it", Realm.Explanation);
        }

        SetBar(fast, isRecharging: false, 0, 0);
        Touch(TouchEvent.TYPE_DOWN);
        for (int i = 0; i < 50 * Define.UPDATES_PER_SECOND; i++) fast.Update(0);
        // A full bar lasts for 100 seconds: after 50 it's half empty.
        Assert.InRange(fast.rate, 45, 55);

        static void Touch(int type) => Realm.World.Send(EventType.TouchEvent, new TouchEvent
        {
            type = type,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = GameView.VALUE_HIGH_SPEED_MODE_BUTTON },
        });
    }

    /// <summary>Also under the finger that still holds it. Glints fill it at once.</summary>
    [Fact]
    public void Time_runs_three_times_as_fast_until_the_bar_is_empty()
    {
        using var realm = new Realm(0);
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        GameForm map = State.frmGame;
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        realm.Live(60);
        // Time can run fast only once a letter has brought the button for it.
        Assert.Null(GameView.GetInstance().GetComponent(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON));
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        realm.Live(GameRun.Look);
        SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis - 30_000, 0);
        // A press counts only once the button has stood there for a moment: what has just opened over the map may have hidden it.
        for (int i = 0; i < 5 && !State.IsFastForward; i++)
        {
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.Alpha8)]);
            realm.Live(GameRun.Look);
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Alpha8)]);
            realm.Live(4);
        }
        // As long as the key for fast-forward is held, time runs fast.
        Assert.True(State.IsFastForward);
        long played = State.GetPlayTimeMillis();
        // A slow machine makes two updates of one.
        int fastest = 0;
        for (int i = 0; i < 10; i++)
        {
            int before = map.backScroll_;
            realm.Live(1);
            fastest = Math.Max(fastest, map.backScroll_ - before);
        }
        // Time runs three times as fast.
        Assert.InRange(fastest, 3, int.MaxValue);
        realm.Live(40);
        // The fast-forward bar gets emptier while time runs fast, and once it's empty, time runs as usual.
        Assert.False(State.IsFastForward);
        // The player hears what fills the fast-forward bar.
        Assert.StartsWith("The bar is empty", Realm.Explanation);
        // How long the player has played is counted, and that time doesn't run faster.
        Assert.InRange(State.GetPlayTimeMillis() - played, 30 * 50, 50 * 50);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.Alpha8)]);
        realm.Live(20);
        // The bar stays empty after the key is let go.
        Assert.InRange(fast.rate, 0, 5);

        State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = State.GetCoin();
        var mouse = Hands.Make("mouse", realm.Run);
        mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON));
        // Before glints fill the bar the player is asked, and nothing is paid yet.
        Assert.IsType<MessageDialog>(Realm.Top);
        Assert.Equal(glints, State.GetCoin());
        Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes)));
        // An empty bar would take 33 minutes to fill, and each that's spared costs a glint.
        Assert.InRange(glints - State.GetCoin(), 30, 33);
        // For glints the bar is full at once.
        Assert.Equal(100, fast.rate);
    }

    [Fact]
    public void An_empty_fast_forward_bar_says_how_long_it_takes_and_fills_for_glints()
    {
        const int wait = 630_000;
        using Realm realm = new Realm(0).Calm();
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        SetBar(fast, isRecharging: true, wait, AppData.GetTimeMillis() + wait);
        State.AddCoin(10_000, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Live(3);
        Assert.Contains(realm.Read(), text => text.StartsWith("10:"));
        long glints = State.GetCoin();
        Realm.World.Send(EventType.TouchEvent, new TouchEvent
        {
            type = TouchEvent.TYPE_DOWN,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = GameView.VALUE_HIGH_SPEED_MODE_BUTTON },
        });
        realm.Run.Step(GameRun.Look);
        realm.Agree();
        // Whoever agrees to pay has a full bar.
        Assert.Equal(100, fast.rate);
        Assert.True(realm.CountSigns(ResGame.FastForward, pictures: State.resGame) > 0, "Nobody sees how full the bar is.");
        float full = Measure();
        SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
        // The button shows how much of the bar is left.
        Assert.InRange(Measure(), 1, full - 5);
        // A full bar costs glints.
        Assert.InRange(State.GetCoin(), 0, glints - 1);

        // All the parts of the button together.
        float Measure()
        {
            realm.Live(3);
            string? button = State.resGame.GetImage(State.resGame.seb[ResGame.FastForward].GetSprite(0, 0)![Seb.SP_TEX_ID])!.GetName();
            return realm.ReadFigures().Where(drawn => drawn.Name == button).Sum(drawn => drawn.Place.right - drawn.Place.left);
        }
    }

    /// <summary>As a save has it.</summary>
    internal static void SetBar(HighSpeedModeSystem fast, bool isRecharging, long used, long end)
    {
        var stream = new java.io.ByteArrayOutputStream();
        fast.Serialize(stream);
        byte[] saved = stream.ToByteArray()!;
        System.Buffers.Binary.BinaryPrimitives.WriteInt32BigEndian(saved.AsSpan(saved.Length - 20), isRecharging ? 2 : 0);
        System.Buffers.Binary.BinaryPrimitives.WriteInt64BigEndian(saved.AsSpan(saved.Length - 16), used);
        System.Buffers.Binary.BinaryPrimitives.WriteInt64BigEndian(saved.AsSpan(saved.Length - 8), end);
        fast.Deserialize(new java.io.ByteArrayInputStream(saved));
    }
}
