/*
 * Checks when letters come, what they bring, and the present for a daily visit. A letter is a row
 * of Data.eventData: termScript holds what it waits for, execScript the lines it carries out.
 * EventSystem.CheckEvents lists the ids that are ready, ExecEvent carries one out, and lines still
 * to come wait in delayEvents_, which PatchSystem.Init also fills with letters that were skipped.
 * Each test makes its own Realm and then sets the best rank and the execution counts, on which it
 * depends whether a letter is new, late or already read.
 */
namespace tests.towns;

/// <summary>Letters that are newer than the ranks of an old game.</summary>
public class LetterTests
{
    /// <summary>So do trophies and the guide.</summary>
    [Fact]
    public void What_a_letter_waits_for_counts_as_soon_as_it_is_so()
    {
        using var realm = new Realm(1);
        World world = Realm.World;
        (Entity chests, Entity eggs) = (realm.BuildStore(Param.Treasure), realm.BuildStore(Param.Egg));
        MonsterData layer = Data.monsterData.First(row => row is { eggId: not -1 });
        Parameter rank = realm.Town.parameter[Param.Rank];
        // Each row has a kind of term, its arguments and a deed that fulfils it. The deeds run in
        // turn in the same realm, so none may fulfil the term of a later row.
        foreach ((Script.Type type, int[] what, Action deed) in ((Script.Type, int[], Action)[])
        [
            (Script.Type.TreasureStockNum, [1, Script.COMPARA_OVER], () => Store(chests, world.CreateTreasure(0, 0, 0, 1))),
            (Script.Type.EggStockNum, [1, Script.COMPARA_OVER], () => Store(eggs, world.CreateEgg(0, 0, 0, layer.eggId, layer.id, 1))),
            (Script.Type.AllyMonsterNum, [1, Script.COMPARA_OVER], () => world.CreateAllyMonster(0, 0, 0, 1, 2, 1, 1, 10)),
            (Script.Type.DownNum, [1, Script.COMPARA_OVER], () => world.Send(EventType.Wound, realm.People[0])),
            (Script.Type.DangeonsNum, [1, Script.COMPARA_OVER], () => combat.ConquestTests.PlaceCave(realm)),
            (Script.Type.RankPointFull, [], () => rank.exp = rank.maxExp),
            (Script.Type.PointFull, [Param.Food], () => Realm.State.FillPointOfAllTowns([Param.Food])),
        ])
        {
            // The term must not hold beforehand, or the deed would prove nothing. No frame is
            // stepped between deed and second check, so the count can't lag behind.
            Assert.False(IsSo(), type.ToString());
            deed();
            Assert.True(IsSo(), type.ToString());

            // Builds the line as a letter would have it, the type first and the arguments behind
            // it, and asks anew at each call.
            bool IsSo() => Realm.State.CheckTerm([(int)type, .. what]);
        }

        static void Store(Entity store, Entity thing) => WarehouseSystem.PushGatherableToWarehouse(Realm.World, store, thing);
    }

    [Fact]
    public void Late_letters_come_one_by_one()
    {
        using var realm = new Realm(1);
        EventSystem events = Realm.World.GetSystem<EventSystem>();
        // Unread letters whose only term is a rank below 50. With the best rank set to 50 they are
        // all overdue at once.
        EventData[] letters = [.. Data.eventData.Where(row => row is { isExecuted: false, termScript: [[(int)Script.Type.Rank, < 50, ..]] })];
        // This rank also decides the texts at the end of the test: 31 lies below it and its words
        // are dropped, while 50 equals it and stays.
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 50;

        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        // Of the letters that come late only one comes at a time.
        EventData first = Assert.Single(letters, IsReady);
        // Counts the letter as read, so that only the wait can hold back the next one.
        first.AddExeCount(1);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        // After a late letter the next one waits a while.
        Assert.DoesNotContain(letters, IsReady);

        // When many late letters wait, each comes soon after the last: all shall come within an evening.
        foreach (EventData late in letters.Skip(letters.Length / 2)) late.AddExeCount(1);
        // The wait is counted in updates, not in time, as each of them is given 0.
        for (int i = 0; i < EventSystem.LateInterval; i++) events.Update(0);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        Assert.Single(letters, IsReady);

        // A letter begins with words such as "Rank 31!" only while no town has reached a higher rank.
        Assert.Equal(["The cat asks.", "Rank 50! Half way up!"],
            new[] { "Rank 31! The cat asks.", "Rank 50! Half way up!" }.Select(SubForm.WithoutOldRank));

        // Looks only at the list that is checked each frame, which CheckEvents has to renew first.
        bool IsReady(EventData row) => events.executableEventIds[EventSystem.EVENT_CHECK_EVERY_FRAME].Contains(row.id);
    }

    [Fact]
    public void A_letter_comes_only_once()
    {
        using var realm = new Realm(0);
        EventData once = Data.eventData.First(row => row is { onceLimit: true, isExecuted: false });
        // The second call has to be ignored, or execNum would be 2.
        for (int i = 0; i < 2; i++) Realm.State.ExecEvent(once.id);
        // Who has read a letter doesn't get it again.
        Assert.Equal(1, once.execNum);
    }

    [Fact]
    public void A_letter_for_a_rank_of_long_ago_stops_nobodys_game()
    {
        using Realm realm = new Realm(0).Calm();
        // Picks a letter whose only term is a rank, that begins with talk and names a house. One
        // that opens a button is left out.
        EventData letter = Data.eventData.First(row =>
            row is { termScript: [[(int)Script.Type.Rank, ..]], execScript: [[(int)Script.Type.Talk, ..], ..] script }
            && script.Any(line => line[0] == (int)Script.Type.House) && !AppData.OpensButton(row.id));
        // What a letter says of a new house stands at the edge of the map when its rank was reached long ago, and else in a window.
        Assert.Equal([false, true], new[] { 90, letter.termScript![0][1] }.Select(rank =>
        {
            // Plays the same letter twice, first with a best rank of 90, long past its own, then
            // with exactly the rank it waits for. Select runs each round to its end before the
            // next begins.
            Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = rank;
            // Makes the letter unread again, without which the second round could find it already
            // told.
            letter.NewGame();
            Realm.State.ExecEvent(letter.id);
            realm.Run.Step(2);
            bool stopsGame = Realm.Top is Talk;
            // A window left open would be taken for that of the next round.
            Realm.State.PopAllSubForms();
            return stopsGame;
        }));
    }

    /// <summary>Whatever a letter's line names is the player's once it has been told.</summary>
    [Fact]
    public void Each_kind_of_present_is_had()
    {
        using var realm = new Realm(1);
        AppData state = Realm.State;
        GrownRealm.LetNobodyTalk();
        Realm.EndGuide();
        // What already waits there could bring presents of its own and upset the counts.
        state.delayEvents_.Clear();
        // The things chosen here are mostly ones the player hasn't found or has none of, so that
        // the last assertion can see them become known.
        ItemData soup = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true })!;
        MapChipData chip = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, isFound: false, facilityData.infiniteStock: false })!;
        EquipData equip = Data.equipData.First(row => row is { isFound: false })!;
        SkillData skill = Data.skillData.First(row => row is { isFound: false })!;
        ValuableData curio = Data.valuableData.First(row => row is { stock: 0 })!;
        JobData job = Data.jobData.First(row => row is { isFound: true, type: JobData.TYPE_RESIDENT, isKing: false })!;
        HouseData house = Data.houseData.First(row => row is { isFound: false })!;
        ResearchData study = Data.researchData.First(row => row is { isFound: false })!;
        Param.SetValue(realm.Town, Param.Wood, 0, force: true);
        // Stamina is used up first, so that there is room for the gain. The 50 in its line is per
        // cent, which is why half of the maximum is expected.
        state.SubStamina(state.GetStamina());
        realm.Town.town.townhall.parameter[Param.Stamina].SetMaxValue(240);
        realm.Run.Step();
        int animals = CountAnimals(isUnreleased: true);
        // Without animals to release, that row would expect a gain of 0 and pass whatever
        // happened.
        Assert.True(animals > 0);
        (int[] Line, int Gain, Func<int> Count)[] presents =
        [
            ([(int)Script.Type.Coin, 7], 7, state.GetCoin),
            ([(int)Script.Type.Point, Param.Wood, 5], 5, () => state.GetPoint(Param.Wood)),
            ([(int)Script.Type.Item, soup.id, 2, 3], 2, () => state.GetItemStock(realm.Town, soup)),
            ([(int)Script.Type.Building, chip.id, 2, 1], 2, () => chip.stock),
            ([(int)Script.Type.Equip, equip.id, 2, 1], 2, () => equip.stock),
            ([(int)Script.Type.Skill, skill.id, 2, 1], 2, () => skill.stock),
            ([(int)Script.Type.Valuable, curio.id, 1, 1], 1, () => curio.stock),
            ([(int)Script.Type.Job, job.id, 2], 2, () => job.recruitChancesNum),
            ([(int)Script.Type.House, house.id], 1, () => house.isFound ? 1 : 0),
            ([(int)Script.Type.FindResearch, study.id], 1, () => study.isFound ? 1 : 0),
            ([(int)Script.Type.Stamina, 50], state.GetMaxStamina() / 2, state.GetStamina),
            ([(int)Script.Type.ReleaseAllAnimals], animals, () => CountAnimals(isUnreleased: false)),
            ([(int)Script.Type.EnableHighSpeed], 1, () => state.CheckStartFlag(AppData.StartFlag.HighSpeed) ? 1 : 0),
            ([(int)Script.Type.EnableGacha], 1, () => state.CheckStartFlag(AppData.StartFlag.GachaStart) ? 1 : 0),
        ];
        // Things that are either had or not count as 0 or 1, so a gain of 1 also shows that they
        // were missing before.
        foreach ((int[] line, int gain, Func<int> count) in presents)
        {
            int before = count();
            state.delayEvents_.Add(new DelayEvent([line], 0, 1, null));
            // Runs for at least 10 frames, then until the count has changed and no form is open,
            // and gives up after 200.
            for (int i = 0; i < 200 && (i < 10 || count() == before || Realm.Top != null); i++)
            {
                // A press each tenth frame dismisses what the present has to say, since the loop
                // waits for an empty screen.
                if (i % 10 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
                realm.Run.Step();
            }
            // The type stands on both sides only so that a failure names the present.
            Assert.Equal(((Script.Type)line[0], before + gain), ((Script.Type)line[0], count()));
        }
        // What the player gets for the first time is known from then on: it can be built, worn and learnt.
        Assert.All(new BaseData[] { chip, equip, skill, curio }, present => Assert.True(present.isFound));

        static int CountAnimals(bool isUnreleased) => Data.monsterData.Count(row => row is { type: MonsterData.TYPE_ANIMAL }
            && row.Check(MonsterData.FLAG_FOR_ZOO) && row.isUnreleased == isUnreleased);
    }

    /// <summary>Each third one also brings a turn at the slot.</summary>
    [Fact]
    public void The_crown_pays_for_the_first_visit_of_a_day()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        state.SetStartFlag((int)AppData.StartFlag.SlotHouse, on: true);
        // One visit short of a turn, so that the next one completes the count.
        state.save.ints![AppData.SAVEI_SLOT_LOGIN_DAY_COUNT] = Define.SLOT_ADD_LOGIN_COUNT - 1;
        (int glints, int turns) = (state.GetCoin(), state.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT]);
        state.sysSave.lngs![AppData.SYSSAVEL_LOGIN_DAILY_COUNT] = 1;
        for (int visit = 0; visit < 2; visit++)
        {
            // Sets the last visit back by 86400 seconds, a day, but only in the first round. The
            // second falls on the same day, so both rounds expect the same sums: 10 glints and one
            // turn more than at the start.
            if (visit == 0) state.sysSave.lngs[AppData.SYSSAVEL_LAST_LOGIN_DATE] -= 24 * 3600;
            state.CheckLoginBonus();
            Assert.Null(state.SaveBeforeEnd());
            Assert.Equal((glints + 10, turns + 1), (state.GetCoin(), state.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT]));
        }
        // Each third day with a visit earns a turn of the slot machine, and the days are counted anew.
        Assert.Equal(0, state.save.ints[AppData.SAVEI_SLOT_LOGIN_DAY_COUNT]);
        state.SetStartFlag((int)AppData.StartFlag.SlotHouse, on: false);
        // Another day has passed, so this visit would count if the flag were still on.
        state.sysSave.lngs[AppData.SYSSAVEL_LAST_LOGIN_DATE] -= 24 * 3600;
        state.CheckLoginBonus();
        // Before there's a slot machine, the player's daily visits don't count towards a turn of it.
        Assert.Equal(0, state.save.ints[AppData.SAVEI_SLOT_LOGIN_DAY_COUNT]);
    }

    [Fact]
    public void On_the_next_day_the_map_opens_with_a_present()
    {
        using var realm = new Realm(0);
        realm.Calm();
        Realm.State.sysSave.lngs![AppData.SYSSAVEL_LOGIN_DAILY_COUNT] = 1;
        Realm.State.sysSave.lngs[AppData.SYSSAVEL_LAST_LOGIN_DATE] -= 24 * 3600;
        // The state has to be saved before the next run starts on the same host, which is how the
        // changed date reaches it.
        Assert.Null(Realm.State.SaveBeforeEnd());
        // Read before the new run, since the present may already come while that run reaches the
        // map.
        int glints = Realm.State.GetCoin();
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Assert.True(next.Await(() => Realm.State.GetCoin() == glints + 10, 100, seconds: 0), "Whoever comes back gets nothing.");
    }

    /// <summary>Also one that an earlier version has skipped.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_late_letter_only_leaves_out_what_the_realm_has(bool wasSkipped)
    {
        using var realm = new Realm(1);
        // Takes the last letter that brings both a house and a building whose stock is limited, as
        // the present can only be counted in a stock that isn't infinite.
        EventData letter = Data.eventData.Last(row => Find(row, Script.Type.House) != null
            && Find(row, Script.Type.Building) is { } line && !Data.mapChipData[line[1]].facilityData.infiniteStock);
        // The ids of the letters that this one calls up.
        int[] behind = [.. letter.execScript!.Where(line => line[0] == (int)Script.Type.Event).Select(line => line[1])];
        MapChipData building = Data.mapChipData[Find(letter, Script.Type.Building)![1]];
        // The realm already has the house, so of the two only the building is left to bring.
        Data.houseData[Find(letter, Script.Type.House)![1]].Find(isNew: false);
        // Counts the other letters as read, so that nothing but this one and those behind it can
        // come.
        foreach (EventData? row in Data.eventData)
            if (row != letter && !behind.Contains(row?.id ?? -1)) row?.AddExeCount(1);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 90;
        Realm.State.delayEvents_.Clear();
        building.OnCreate();
        // Read after OnCreate, so whatever that call does to the stock isn't taken for the
        // present.
        int had = building.facilityData.stock;
        if (wasSkipped)
        {
            // Counted as read though it brought nothing, as a skipped letter is. Init then runs
            // twice and must queue it just once.
            letter.AddExeCount(1);
            for (int i = 0; i < 2; i++) Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
            // A letter that an earlier version has skipped comes after all, and once.
            Assert.Single(Realm.State.delayEvents_);
            Realm.State.PopAllSubForms();
        }
        else Realm.State.ExecEvent(letter.id);
        // Stops as soon as the building is found, so that the letter behind is still waiting when
        // it is looked for below.
        for (int i = 0; i < 1000 && !building.isFound; i++)
        {
            if (i % 10 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            realm.Run.Step();
        }
        // A late letter brings what the realm doesn't have yet, and the next letter comes behind it.
        Assert.Equal(had + Find(letter, Script.Type.Building)![2], building.facilityData.stock);
        Assert.Contains(Realm.State.delayEvents_, waiting => waiting.script!.Any(line => line is [(int)Script.Type.Event, var next] && next == behind[0]));

        // Gives the first line of a type, or null if the row, its script or such a line is
        // missing. Empty lines are passed over, because line[0] would throw on them.
        static int[]? Find(EventData? row, Script.Type type) => row?.execScript?.FirstOrDefault(line => line.Length > 0 && line[0] == (int)type);
    }

    /// <summary>Some that stand behind it also come at a rank of their own.</summary>
    [Fact]
    public void The_last_letter_behind_a_skipped_one_comes_though_another_did()
    {
        using var realm = new Realm(1);
        // For each letter that brings a house, the ids it calls up. The first with more than one
        // is taken, as the test needs a last letter with another before it.
        int[] behind = Data.eventData.Where(row => row?.execScript?.Any(line => line is [(int)Script.Type.House, ..]) == true)
            .Select(row => row!.execScript!.Where(line => line is [(int)Script.Type.Event, _]).Select(line => line[1]).ToArray())
            .First(next => next.Length > 1);
        GrownRealm.LetNobodyTalk();
        // Makes only the last of them unread, and leaves the others as the realm has them.
        Data.eventData[behind[^1]]!.NewGame();
        Realm.State.delayEvents_.Clear();
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        // Exactly one entry may be queued, and the last letter's id has to be among its Event
        // lines.
        Assert.Contains(behind[^1], Assert.Single(Realm.State.delayEvents_).script!.Where(line => line is [(int)Script.Type.Event, _]).Select(line => line[1]));
    }
}
