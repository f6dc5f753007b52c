using model.resident;
using model.survey;

namespace tests.menus;

/// <summary>What opens on an occasion says what it's about.</summary>
public class OccasionTests
{
    [Fact]
    public void A_survey_says_what_it_takes_and_who_is_back_with_what()
    {
        using var realm = new Realm();
        Entity surveyor = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        SurveyData[] rows = [.. Data.surveyData.Where(row => row is { rewardTreasureId: not -1 }).Take(3)];
        foreach (SurveyData row in Data.surveyData)
            if (!rows.Contains(row)) row.ChangeState(BaseData.STATE_UNFOUND);
            else
            {
                row.Find(false);
                (row.terrain, row.minAreaLevel) = (-1, 0);
            }
        var result = new SurveyResult(new Survey([.. rows.Select(row => row.id)], surveyor, 0, default));
        (result.Details[0].Succeeded, result.Details[0].CanEarnReward) = (true, true);
        (result.Details[1].Succeeded, result.Details[1].CanEarnReward, result.Details[1].SuccessRate) = (false, false, 0);
        int chance = rows[0].GetSuccessRate(Param.GetValue(surveyor, Param.Love), surveyor.human.job.jobGroup);
        DetailTests.AssertTold(realm,
        [
            (SubForm.CreateSurveySelect(surveyor, hall.xi, hall.yi), Language.LT("確率 <0>%", chance), "how likely a survey is to succeed"),
            (SubForm.CreateSurveyResult(result), Language.LT("お宝ｹﾞｯﾄ!"), "that a survey has found a treasure"),
            (SubForm.CreateSurveyResult(result), Language.LT("調査失敗!"), "that a survey has failed"),
            (SubForm.CreateSurveyResult(result), Language.LT("<0>さん帰還", surveyor.human.name), "who is back from a survey"),
            (SubForm.CreateReturnFromSurvey(surveyor), Language.LT("ただいま"), "that somebody is home again"),
        ]);
        realm.Open(SubForm.CreateSurveySelect(surveyor, hall.xi, hall.yi));
        realm.Choose(0);
        // The list adds up how long the chosen surveys take.
        Assert.Contains(Language.LT("計<0>分", rows[0].GetAdditionTimeSeconds() / 60), realm.Read());
        int bits = Realm.State.GetCoinDeposit(realm.Town, ItemData.SilverCoinItem!);
        Realm.State.SubCoinDeposit(realm.Town, ItemData.SilverCoinItem!, bits);
        // A town's bits are red while they aren't enough for the chosen surveys.
        Assert.Equal(["0"], realm.ReadRed());
    }

    [Fact]
    public void Whoever_sets_out_says_goodbye_and_so_do_those_behind()
    {
        using var realm = new Realm(2);
        realm.Open(SubForm.CreateDeparture(SubForm.DEPARTURE_MODE_CONQUEST, [realm.People[0]], [realm.People[1]]));
        foreach (string words in (string[])["いってきます!", "私も行きます!"])
            Assert.True(realm.Run.Await(() => realm.Read().Contains(Language.LT(words)), 300, seconds: 0), words);
        realm.Press(Canvas.KEY_SELECT);
        // After a press those who set out run, and are soon gone.
        Assert.True(realm.Run.Await(() => Realm.Top == null, 30, seconds: 0));
    }

    [Fact]
    public void Without_a_show_the_caretaker_sends_people_home()
    {
        using var realm = new Realm(0);
        foreach (SpecialBossData row in Data.specialBossData) row.AppearTerm = [[(int)Script.Type.Rank, 9999, 1]];
        realm.Open(FacilitySystem.CreateSurpriseDungeon(realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD)));
        string words = Language.LT("今日は開催してないよ。<br>違う日にまた来てね。").Split("<br>")[0];
        // Where no landlord is on show, the caretaker says so.
        Assert.True(realm.Run.Await(() => realm.Read().Exists(text => text.Contains(words)), 60, seconds: 0));
    }

    [Fact]
    public void The_house_with_the_slot_counts_the_rounds_that_are_left()
    {
        using var realm = new Realm(0);
        ref int rounds = ref Realm.State.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT];
        rounds = 7;
        realm.Open(SubForm.CreateSlotHouse());
        Assert.Contains(Language.LT("あと<0>回", 7), realm.Read());
        rounds = 0;
        // When no round is left, the player is asked to come again.
        Assert.Contains(Language.LT("またきてね。"), realm.Read());
    }

    [Fact]
    public void An_egg_lets_guess_what_is_in_it_but_names_no_kind_that_nobody_has_seen()
    {
        using var realm = new Realm();
        Entity egg = realm.Sample!.MakeEgg();
        EggSystem.BornMonsterCandidate guess = EggSystem.ChooseBornMonsterCandidates(egg)[0];
        MonsterData kind = Data.monsterData[guess.MonsterDataId];
        kind.Find(false);
        List<string> page = ListTests.Show(realm, SubForm.CreateMonsterExpectation(egg));
        // The page names who may hatch, and how likely that is.
        Assert.Contains(kind.name, page);
        Assert.Contains(page, text => text.Contains(EggSystem.BornPossibilityToString(guess.Possibility)));
        kind.ChangeState(BaseData.STATE_UNFOUND);
        page = realm.Read();
        // For a kind that nobody has seen there's a question mark.
        Assert.Equal((false, true), (page.Contains(kind.name), page.Contains("?")));

        egg.egg.monsterDataId = kind.id;
        realm.Open(SubForm.CreateMonsterBorn(egg));
        Assert.True(realm.Run.Await(() => realm.Read().Exists(text => text.Contains(kind.name)), 300, seconds: 0), "Nobody says what has hatched.");
        Assert.True(realm.AwaitPaperRain(), "No paper rains on a newborn Dozer.");
    }

    [Fact]
    public void A_date_says_how_long_it_lasts_what_it_may_bring_and_what_it_has_brought()
    {
        const int Rise = 37;
        using var realm = new Realm();
        Couple couple = realm.Sample!.Couple;
        couple.FriendlyValue = 100;
        (int least, int most) = DateSystem.GetGain(couple);
        DetailTests.AssertTold(realm,
        [
            (SubForm.CreateDateSpot(), Language.LT("所要 <0>時間", DateSystem.REQUIRED_HOURS), "how long a date lasts"),
            (SubForm.CreateDateSpot(), $"+{least}-{most}%", "what a date may bring"),
            (SubForm.CreateDateResult(new Date { CoupleId = couple.Id, Result = Date.RESULT_SUCCESS, FriendlyRisingRate = Rise }),
                Language.LT("親密度 <0>%UP!", Rise), "what a date has brought"),
        ]);
        couple.Resident1!.human.FlagOn(HumanComponent.FLAG_SURVEY);
        string busy = Language.LT("忙しい…").Split(' ')[^1];
        // Who is away for something else can't go on a date, and the list says that they are busy.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateDateSpot()), text => text.Contains(busy));
        // A couple that can't go on a date is pale.
        Assert.NotEqual(0, realm.CountDim(Realm.GetHead(couple.Resident1)));
    }

    [Fact]
    public void A_newcomer_is_welcomed_in_the_name_of_the_town()
    {
        using var realm = new Realm(1);
        realm.Town.town.name = "Puddle";
        Entity newcomer = realm.People[0];
        List<string> welcome = Welcome(SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL), move = Welcome(SubForm.EVENT_NEW_RESIDENT_MODE_RELOCATION);
        Assert.All([welcome, move], told => Assert.Contains(told, text => text.Contains("Puddle")));
        // The welcome tells the newcomer's name and job, and how many of that job the town has now.
        Assert.All([newcomer.human.name, newcomer.human.jobName, "1"], word => Assert.Contains(welcome, text => Realm.Has(text, word)));
        // Who only moves house is welcomed in other words than somebody new.
        Assert.NotEqual(welcome.First(text => text.Contains("Puddle")), move.First(text => text.Contains("Puddle")));
        // A friend's resident only stays for a while, and is welcomed by name too.
        newcomer.AddOwnerPlayer("78", "Bo", 0, new int[EquipComponent.SLOT_END]);
        Assert.Contains(Welcome(SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL), text => text.Contains(newcomer.human.name));

        List<string> Welcome(int origin) => ListTests.Show(realm, SubForm.CreateEventNewResident(newcomer, origin));
    }
}
