using model.resident;

namespace tests.menus;

public class FamilyMenuTests
{
    /// <summary>Of men and boys first, then of women and girls.</summary>
    private const string GenderSigns = "gender-sign-sheet.png";

    [Fact]
    public void A_recruit_joins_the_town_for_one_right()
    {
        using var realm = new Realm(0);
        JobData job = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false, isUnreleased: false });
        job.Find(true);
        job.AddRecruitChance(1 - job.recruitChancesNum);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 2;
        SubForm choice = realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(10);
        // A hand points at a trade of which nobody has been called yet.
        Assert.Contains(realm.ReadPictures(), name => name.StartsWith("tutorial-hand"));
        // The man stands on the left.
        float[] signs = realm.ReadSigns(GenderSigns);
        Assert.True(signs[0] < signs[1]);
        choice.select_ = ((NewResidentSelect)choice).candidates_.FindIndex(e => e.human.jobId == job.id) / 2;
        realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        // For each job a man or a woman can be called: whoever has looked at the woman can still choose the man.
        Assert.Equal(JobData.Man, choice.GetTouchValue(GameView.VALUE_1, 0));
        // The player chooses the woman of the two.
        realm.Press(Canvas.KEY_USER2);
        // The menu tells how many people of a job can still be called.
        Assert.Contains(Language.LT("<0>回", 1), realm.Read());
        realm.Press(Canvas.KEY_USER3);
        // Before somebody is called the player sees their card.
        Assert.Equal(SubForm.TYPE_NEW_RESIDENT, Realm.Top!.type_);
        // A trade that nobody here has had yet says so.
        Assert.Contains("new-job-picture.png", realm.ReadPictures());
        Assert.DoesNotContain("So far", realm.Read());
        realm.Press(Canvas.KEY_USER2);
        // Who is called is welcomed in the town, and uses up one right.
        Assert.Equal(SubForm.TYPE_EVENT_NEW_RESIDENT, Realm.Top!.type_);
        Assert.Equal(0, job.recruitChancesNum);
        Assert.Equal(2, TownSystem.CountResidents(Realm.World, realm.Town));
        Entity newcomer = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).Single(e => e.human.jobId == job.id);
        // Who comes is a man or a woman, as the player has chosen.
        Assert.Equal(JobData.Woman, newcomer.human.gender);
        // Newcomers talk about being new.
        Assert.True(residents.Life.Says(newcomer, BalloonFlags.Debut));
        // Newcomers come rested, and with what their trade knows.
        Assert.All(new[] { Param.HP, Param.MP, Param.Energy }, id => Assert.Equal(100, Param.GetRate(newcomer, id)));
        Assert.Equal(job.skills.Where(id => id >= 0).Take(job.slotsNum), newcomer.skill.dataIds.Where(id => id >= 0));
        realm.Press(Canvas.KEY_SELECT);
        // Who has called somebody is back on the map: the list of newcomers closes.
        Assert.Null(Realm.Top);
        // Once somebody of a new trade was called, that trade is no longer marked as new.
        Assert.False(job.new_);

        Entity another = Realm.World.CreateHuman(0, 0, 0, Direction.RIGHT, job.id, JobData.Man, townEntity: realm.Town, isDraft: true);
        realm.Open(SubForm.CreateNewResident(another, realm.Town, SubForm.NEW_RESIDENT_MODE_NORMAL));
        // The card of a newcomer counts who has that trade already.
        Assert.Contains("So far", realm.Read());
        // Without a right nobody else comes.
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal((SubForm.TYPE_TALK, 2), (Realm.Top?.type_, TownSystem.CountResidents(Realm.World, realm.Town)));
    }

    [Fact]
    public void A_couple_marries_and_their_child_grows_up_into_a_job()
    {
        using var realm = new Realm(2);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        FamilySystem families = Realm.World.GetSystem<FamilySystem>();
        Couple couple = couples.CreateCouple(realm.People[0], realm.People[1]);
        couples.AddCouple(couple);
        couple.FriendlyValue = 10;
        int dear = MarriageSystem.CalcMarriageDiaCost(couple);
        couple.FriendlyValue = 1000;
        // A wedding costs 5 glints, and 20 more for each percent that the two lack to 100.
        Assert.Equal((5 + 99 * 20, 5), (dear, MarriageSystem.CalcMarriageDiaCost(couple)));
        // Two men or two women can't marry.
        int gender = realm.People[1].human.gender;
        realm.People[1].human.gender = realm.People[0].human.gender;
        Assert.False(MarriageSystem.CanMarry(couple));
        realm.People[1].human.gender = gender;
        // Who was born here founds no family.
        realm.People[1].ai.bi[BKI.FAMILY_GENERATION] = 2;
        Assert.False(MarriageSystem.CanMarry(couple));
        realm.People[1].ai.bi.Remove(BKI.FAMILY_GENERATION);
        realm.Open(SubForm.CreateMarriageSelect(realm.Town, null));
        realm.Press(Canvas.KEY_SELECT);
        // Nobody marries before the player says yes.
        Assert.False(MarriageSystem.IsMarried(realm.People[0]));
        (int glints, int price) = (Realm.State.GetCoin(), MarriageSystem.CalcMarriageDiaCost(couple));
        // The question names both who would marry.
        Assert.All(realm.People, partner => Assert.Contains(partner.human.name, Realm.Top!.text_));
        // Whoever says yes pays, and the two are married.
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.All(realm.People, person => Assert.True(MarriageSystem.IsMarried(person)));
        Assert.Equal(glints - price, Realm.State.GetCoin());
        // Both who marry are at their wedding.
        Assert.IsType<Marriage>(Realm.Top);
        List<string> pictures = realm.ReadPictures();
        Assert.All(realm.People, partner => Assert.Contains(Realm.GetHead(partner), pictures));
        // The wedding says their names, too.
        List<string> names = realm.Read();
        Assert.All(realm.People, partner => Assert.Contains(names, text => text.Contains(partner.human.name)));
        // A wedding counts for trophies.
        Assert.True(Realm.Counts(ext.util.Script.Type.MarriageNum));
        // A wedding doesn't count as a birth.
        Assert.False(Realm.Counts(ext.util.Script.Type.BirthNum));
        realm.Press(Canvas.KEY_SELECT);

        Family family = families.SearchFamilyOfResident(realm.People[0])!;
        // A child comes only when the two are 200 percent close.
        Assert.False(FamilySystem.CanGiveBirth(family));
        couple.FriendlyValue = 1990;
        Assert.False(FamilySystem.CanGiveBirth(family));
        couple.FriendlyValue = 2000;
        // A couple that is 200 percent close can have a child.
        Assert.True(FamilySystem.CanGiveBirth(family));
        foreach (Entity parent in realm.People)
        {
            parent.parameter[Param.Potential].AddMaxLevel(20);
            parent.parameter[Param.Potential].AddLevel(20);
            parent.skill.ExtendSlot(5, Define.MAX_SKILL_SLOT);
        }
        families.GiveBirth(family);
        // It's told that their first child is born.
        Assert.IsType<HumanBorn>(Realm.Top);
        Assert.Contains(Language.LT("<0>さん<br><1>さん<br><2>人目の子供がうまれました!", "-\t-\t1").Split("<br>")[^1], realm.Read());
        // A birth counts for trophies.
        Assert.True(Realm.Counts(ext.util.Script.Type.BirthNum));
        Child child = family.Children![0]!;
        // The player closes the box for the newborn child's name without writing one.
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Escape)]);
        realm.Run.Host.Script.Enqueue([new(InputKind.KeyUp, (int)KeyCode.Escape)]);
        realm.Run.Step(30);
        // Whoever gives their child no name is asked again.
        realm.Press(Canvas.KEY_SELECT);
        realm.Write("Pip");
        // A newborn child has the name that the player gives it.
        Assert.Equal("Pip", child.Name!.TrimEnd('\b'));
        // Nobody can move into a town before they have grown up.
        Assert.False(TownSystem.IsAnybodyWaiting(Realm.World));
        // A child whose parents' jobs go well together is born with more potential than the first parent has.
        Assert.InRange(child.InitPotentialLevel, realm.People[0].parameter[Param.Potential].level + 1, 40);
        JobData job = realm.People[0].human.job;
        // A child of skilled parents has room for more skills than its job brings.
        Assert.True(families.CalcSkillSlotNum(child, job) > job.slotsNum);
        Realm.State.PopAllSubForms();
        // Growing up takes time.
        Assert.InRange(child.RemainingGrowthTimeMillis, 1, long.MaxValue);
        (child.Name, child.GrowthFinishTimeMillis) = ("Pip", 1);
        // When its time is over a child has grown up, and a message says so.
        Assert.True(realm.Live(() => child.State == Child.STATE_GROWN, 100));
        Assert.NotNull(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));

        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        realm.Press(Canvas.KEY_SELECT);
        // The day-care centre tells whose child has grown up.
        Assert.Equal(SubForm.TYPE_CHILD_GROWN, Realm.Top!.type_);
        List<string> news = realm.Read();
        Assert.All(realm.People, parent => Assert.Contains(news, text => text.Contains(parent.human.name)));
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_SELECT);
        // The player chooses the job of a grown child.
        var choice = Assert.IsType<ChildJob>(Realm.Top);
        // The mother's job stands on the right.
        var keys = new KeyHands(realm.Run);
        for (int i = choice.select_; i < 2; i++) keys.Press(KeyCode.RightArrow);
        // Arrow keys lead from job to job, and the one they're on is shown.
        Assert.Equal(2, choice.select_);
        // A child can take up its mother's job.
        Assert.Null(choice.FindHindrance(Child.JOB_GROUP_TYPE_MOTHER));
        keys.Press(KeyCode.Return);
        // A grown child takes up the job that was chosen.
        Assert.Equal(realm.People[1].human.job.group, child.Entity!.human.job.group);
        // It's told what has become of the child.
        Assert.Contains(realm.Read(), text => text.Contains(child.Entity.human.jobGroup!.name));
        // Until a town calls it the child waits, with all that its parents have given it.
        Assert.Equal(("Pip", Child.STATE_WAITING, child.InitPotentialLevel),
            (child.Entity.human.name, child.State, child.Entity.parameter[Param.Potential].level));
        Assert.True(TownSystem.IsAnybodyWaiting(Realm.World));
        Assert.True(child.Entity.skill.maxSlotNum > child.Entity.human.job.slotsNum);
        int[][] gifts = child.InitParamLevels[Child.JOB_GROUP_TYPE_MOTHER];
        Assert.All(gifts, gift => Assert.Equal(gift[1], child.Entity.parameter[gift[0]].level));
        Realm.State.PopAllSubForms();

        // A child that is still small is listed above those who have grown up.
        family.Couple!.FriendlyValue = FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH;
        families.GiveBirth(family);
        Realm.State.PopAllSubForms();
        family.Children[1]!.Name = "Zip";
        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        Assert.Equal(["Zip", "Pip"], realm.Read().Where(text => text is "Zip" or "Pip"));
        // Whoever touches a grown child hears how it finds a home.
        realm.Choose(1);
        Assert.Contains("The sign over a hall finds a home.", realm.Read());
        Realm.State.PopAllSubForms();
        // A town that looks for people can call those who have grown up.
        realm.Open(SubForm.CreateNewResidentFindingWaySelect(realm.Town));
        realm.Press(Canvas.KEY_USER2);
        // A town can't look for people in the moving office while nobody waits there.
        Assert.IsType<FindingWay>(Realm.Top);
        realm.Press(Canvas.KEY_USER3);
        // A town that looks for new people can choose a grown child at the day-care centre.
        Assert.IsType<DayCare>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        int slots = child.Entity.skill.maxSlotNum;
        realm.Press(Canvas.KEY_USER3);
        // Who is called from the day-care centre lives in the town.
        Assert.Equal(Child.STATE_LIVE_IN_TOWN, child.State);
        Assert.Contains(TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false), e => e.human.name == "Pip");
        // A grown child is welcomed in its town.
        Assert.IsType<EventNewResident>(Realm.Top);
        // A grown child brings along all that it was born with.
        Assert.All(gifts, gift => Assert.Equal(gift[1], child.Entity.parameter[gift[0]].level));
        Assert.Equal(slots, child.Entity.skill.maxSlotNum);
        // Who lives in a town has no place in the day-care centre any more.
        Assert.False(TownSystem.IsAnybodyWaiting(Realm.World));
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        Assert.DoesNotContain("Pip", realm.Read());
        Realm.State.PopAllSubForms();

        foreach (Entity e in (Entity[])[.. realm.People, child.Entity])
        {
            // Whoever stays in the realm keeps the family, even a child whose parents are both gone.
            Assert.Same(family, families.SearchFamilyOfResident(e));
            AISystem.RemoveResident(e, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
            // Whoever has lost a partner never marries again.
            Assert.All(realm.People.Where(partner => !partner.isDestroyed), partner => Assert.True(MarriageSystem.IsMarried(partner)));
            // Whoever leaves the realm leaves the family, too.
            Assert.DoesNotContain(e, new[] { family.Couple!.Resident1, family.Couple.Resident2, child.Entity });
        }
    }

    /// <summary>Farmers and Herders aren't handed down and have one rank, Citizens and Guards have all.</summary>
    [Theory]
    [InlineData(2, 2, 1, 13, "Isn't handed down", null, "Only both together")]
    [InlineData(2, 1, -1, 12, null, "None", null)]
    [InlineData(3, 1, -1, 12, null, "None", "Has no rank C")]
    public void A_job_that_a_child_cant_take_up_says_why(int rank, int father, int pair, int mother, string? fathers, string? pairs, string? mothers)
    {
        using var realm = new Realm(0);
        var child = new Child(default, rank) { JobGroupIds = [father, mother, pair] };
        var choice = (ChildJob)SubForm.CreateChildJobSelect(child);
        Assert.Equal([fathers, mothers, pairs], Enumerable.Range(0, 3).Select(choice.FindHindrance));
        // Jobs that the child can take up are named.
        realm.Open(choice);
        string buttons = string.Join(' ', realm.Read());
        foreach ((int jobs, string? hindrance) in new[] { (father, fathers), (mother, mothers), (pair, pairs) })
            if (hindrance == null) Assert.Contains(Data.jobGroupData[jobs].name, buttons);
        choice.select_ = Array.FindIndex([fathers, pairs, mothers], hindrance => hindrance != null);
        realm.Press(Canvas.KEY_SELECT);
        // A press on a job that the child can't take up does nothing.
        Assert.Same(choice, Realm.Top);
    }

    [Fact]
    public void The_second_child_waits_until_the_first_has_grown_up()
    {
        using var realm = new Realm(2);
        Couple couple = Introduce(realm);
        couple.FriendlyValue = 1000;
        realm.Open(SubForm.CreateMarriageSelect(realm.Town, null));
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Realm.State.PopAllSubForms();
        FamilySystem families = Realm.World.GetSystem<FamilySystem>();
        Family? wedded = families.SearchFamilyOfResident(realm.People[0]);
        Assert.True(wedded != null, "The closer two are, the cheaper their wedding: these two couldn't be closer, and it's still too dear.");
        Family family = wedded;
        family.Couple!.FriendlyValue = Math.Max(FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH, FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH);
        families.GiveBirth(family);
        // There's no second child while the first is still small.
        Assert.False(FamilySystem.CanGiveBirth(family));
        family.Children![0]!.AgeGroup = Child.AGE_GROUP_ADULT;
        // Once the first has grown up, a second one may come.
        Assert.True(FamilySystem.CanGiveBirth(family));
        HashSet<int> genders = [];
        for (int i = 0; i < 40 && genders.Count < 2; i++)
        {
            (family.Children, family.BirthCount) = (new Child?[FamilySystem.MAX_CHILDREN_NUM], 0);
            families.GiveBirth(family);
            genders.Add(family.Children[0]!.Gender);
        }
        // Boys are born and girls.
        Assert.Equal(2, genders.Count);

        // A good job of either parent helps their child to a better one.
        foreach ((int father, int mother, int child) in new[] { (6, 2, 4), (2, 6, 4), (2, 2, 3) })
        {
            (family.Father!.human.jobId, family.Mother!.human.jobId) = (FindJob(father), FindJob(mother));
            Assert.True(FamilySystem.CalcChildRank(family) == child, $"Parents of ranks {father} and {mother} have no child of rank {child}.");
        }

        static int FindJob(int rank) => Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false } && job.jobRank == rank).id;
    }

    [Fact]
    public void A_date_takes_both_away_until_it_is_cancelled()
    {
        using var realm = new Realm(4);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        DateSystem dates = Realm.World.GetSystem<DateSystem>();
        // While there are no couples, the page for dates says how people meet.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateDateSpot()), text => text.StartsWith("Couples begin"));
        Realm.State.PopAllSubForms();

        Couple couple = couples.CreateCouple(realm.People[0], realm.People[1]);
        couples.AddCouple(couple);
        realm.People[1].ai.bi[BKI.FAMILY_GENERATION] = 2;
        realm.Open(SubForm.CreateDateSpot());
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(dates.IsDating(couple));
        // Who is out can't go on another date.
        Assert.False(dates.CanDate(couple));
        // A couple that sets out on a date is shown as it leaves.
        Assert.IsType<MessageBelt>(Realm.Top);
        // While a couple is shown as it leaves, the list of couples stays open below for the next one.
        Assert.NotNull(FormManager.GetInstance().GetSubForm(SubForm.TYPE_DATE_SPOT));
        // Those who go on a date leave by themselves, without one more touch.
        Assert.True(realm.Run.Await(() => Realm.Top is DateSpot, 100, seconds: 0));
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateDateSpot());
        realm.Press(Canvas.KEY_SELECT);
        // Who can't marry hears only how much closer a date brings the two.
        (int least, int most) = DateSystem.GetGain(couple);
        Assert.Contains(Language.LT("It brings them <0> to <1>% closer.", $"{least}\t{most}"), Realm.Top!.text_);
        int closeness = couple.FriendlyValue;
        realm.Press(Canvas.KEY_SELECT);
        Realm.Top!.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // An outing goes on when the player doesn't want to end it after all.
        Assert.True(dates.IsDating(couple));
        // An outing ends when the player says yes.
        for (int i = 0; i < 2; i++) realm.Press(Canvas.KEY_SELECT);
        Realm.Top!.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        Assert.False(dates.IsDating(couple));
        Assert.True(couple.FriendlyValue == closeness, "an outing that is cancelled brings nobody closer");

        // While three couples are out, a fourth stays at home.
        Realm.State.PopAllSubForms();
        for (int i = 0; i < 3; i++) dates.StartDate(couples.CreateCouple(realm.People[2], realm.People[3]));
        realm.Open(SubForm.CreateDateSpot());
        realm.Press(Canvas.KEY_SELECT);
        Assert.False(dates.IsDating(couple));
    }

    [Fact]
    public void A_date_brings_a_couple_closer()
    {
        using var realm = new Realm(2);
        DateSystem dates = Realm.World.GetSystem<DateSystem>();
        Couple couple = Realm.World.GetSystem<CoupleSystem>().CreateCouple(realm.People[0], realm.People[1]);
        Realm.World.GetSystem<CoupleSystem>().AddCouple(couple);
        dates.StartDate(couple);
        // A date takes three hours.
        Assert.InRange(dates.dates[0].RemainingTimeMillis / 60_000f, 179, 181);
        int before = couple.FriendlyValue;
        (int least, int most) = DateSystem.GetGain(couple);
        dates.CompleteDate(dates.dates[0]);
        // When a date is over, it's told how it was.
        Assert.IsType<DateResult>(Realm.Top);
        // After a date the two are closer.
        Assert.True(couple.FriendlyValue > before);
        // After a date the two can go out again.
        Assert.True(dates.CanDate(couple));
        // A date brings as much as the menu has promised.
        Assert.InRange((couple.FriendlyValue - before) / Couple.FRIENDLY_RATE_SCALE, least, most);
        // After a date the player reads how much closer the couple has come, and what a good date has added.
        Assert.Contains(Language.LT("親密度 <0>%UP!", 25), ComeHome(Date.RESULT_NORMAL));
        List<string> success = ComeHome(Date.RESULT_SUCCESS);
        Assert.Contains(Language.LT("親密度 <0>%UP!", 17), success);
        Assert.Contains(Language.LT(Define.DATE_SUCCESS_TEXT, 8), success);
        // The two are as happy as their date was good.
        Assert.Contains(Language.LT(Define.DATE_RESULT_TEXTS[Date.RESULT_BIG_SUCCESS]), ComeHome(Date.RESULT_BIG_SUCCESS));

        // A date brings more to those whose jobs go well together.
        JobPairData[] pairs = [.. Data.jobPairData.Where(pair => pair != null).OrderBy(pair => pair.affinity)];
        Assert.True(GetMost(pairs[^1]) > GetMost(pairs[0]));
        int best = GetMost(pairs[^1]);
        (realm.People[0].human.jobId, realm.People[1].human.jobId) = (realm.People[1].human.jobId, realm.People[0].human.jobId);
        // How much a date brings doesn't depend on which of the two has which job.
        Assert.Equal(best, DateSystem.GetGain(couple).Most);
        // Each of the two who knows how to please makes a date bring more.
        foreach (Entity partner in realm.People)
        {
            best = DateSystem.GetGain(couple).Most;
            residents.Life.Teach(partner, SkillData.TYPE_FRIENDLY_RATE_UP);
            Assert.True(DateSystem.GetGain(couple).Most > best);
        }

        List<string> ComeHome(int result)
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateDateResult(new Date(couple.Id, result, 17, 8, 0)));
            return realm.Read();
        }

        int GetMost(JobPairData pair)
        {
            realm.People[0].human.jobId = Data.jobData.First(job => job?.group == pair.group1).id;
            realm.People[1].human.jobId = Data.jobData.First(job => job?.group == pair.group2).id;
            return DateSystem.GetGain(couple).Most;
        }
    }

    [Fact]
    public void Couples_are_listed_by_how_close_they_are_and_those_on_a_date_last()
    {
        using var realm = new Realm(6);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        JobPairData best = Data.jobPairData.Where(pair => pair != null).MaxBy(pair => pair.affinity)!;
        realm.People[2].human.jobId = Data.jobData.First(job => job?.group == best.group1).id;
        realm.People[3].human.jobId = Data.jobData.First(job => job?.group == best.group2).id;
        foreach ((int first, int closeness) in ((int, int)[])[(0, 300), (2, 700), (4, 500)])
        {
            Couple couple = couples.CreateCouple(realm.People[first], realm.People[first + 1]);
            couple.FriendlyValue = closeness;
            couples.AddCouple(couple);
        }
        Assert.Equal([2, 4, 0], List(SubForm.CreateDateSpot()));
        // The list says how well the jobs of a couple go together.
        Assert.Contains(Language.LT("相性 <0>", game.gacha.GachaPrize.RANK_ALPHABETS[FamilySystem.ConvertAffinityToRank(best.affinity)]), realm.Read());
        Realm.World.GetSystem<DateSystem>().StartDate(couples.EnumerateCouplesOfResident(realm.People[2]).Single());
        // Those on a date stand at the end, also where weddings are chosen.
        Assert.Equal([4, 0, 2], List(SubForm.CreateDateSpot()));
        Assert.Equal([4, 0, 2], List(SubForm.CreateMarriageSelect(realm.Town, null)));
        // Who is on a date isn't there to marry.
        realm.Choose(2);
        Assert.IsType<MarriageSelect>(Realm.Top);

        IEnumerable<int> List(SubForm menu)
        {
            Realm.State.PopAllSubForms();
            realm.Open(menu);
            return realm.Read().Select(text => realm.People.FindIndex(person => person.human.name == text)).Where(place => place is 0 or 2 or 4).Distinct();
        }
    }

    [Fact]
    public void Who_loses_their_date_comes_home()
    {
        using var realm = new Realm(2);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        DateSystem dates = Realm.World.GetSystem<DateSystem>();
        (Entity gone, Entity left) = (realm.People[0], realm.People[1]);
        couples.AddCouple(couples.CreateCouple(gone, left));
        dates.StartDate(couples.EnumerateCouplesOfResident(left).Single());
        // Who is on a date can't go on another one.
        Assert.False(DateSystem.CanDate(left));
        // Whoever is on a date can't be seen in town.
        Assert.True(realm.Live(() => left is { hasInvisible: true, ai.state: HumanComponent.STATE_DATING }));
        AISystem.RemoveResident(gone, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        // When one of the two has gone for good, the date is over, and they are no couple any more.
        Assert.Empty(dates.dates);
        Assert.Empty(couples.EnumerateCouplesOfResident(left));
        // Whoever has lost their partner on a date comes home, and can go out with somebody else.
        Assert.True(realm.Live(() => left is { hasInvisible: false, ai.state: not HumanComponent.STATE_DATING }, 50));
        Assert.True(DateSystem.CanDate(left));
        // Who explores has no time for a date.
        left.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Assert.False(DateSystem.CanDate(left));
        // A guard has no time for a date.
        left.human.FlagOff(HumanComponent.FLAG_DISPATCH);
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_TOWER), left, 0);
        Assert.False(DateSystem.CanDate(left));
    }

    [Fact]
    public void A_married_couple_that_moves_is_one_in_the_new_town()
    {
        using var realm = new Realm(2);
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        Marry(realm.People[0], realm.People[1]);
        foreach (Entity partner in realm.People) office.AddRelocator(AISystem.TakeOut(partner, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        Entity[] moved = [.. office.relocators.ToArray().Select(partner => office.MoveToTown(partner, realm.Town))];
        // Who has moved into a town waits in the moving office no more.
        Assert.Empty(office.relocators);
        // A couple that has moved to another town is still married.
        Couple couple = Realm.World.GetSystem<FamilySystem>().SearchFamilyOfResident(moved[0])!.Couple!;
        Assert.Equal(moved.OrderBy(e => e.id), new[] { couple.Resident1!, couple.Resident2! }.OrderBy(e => e.id));
    }

    [Fact]
    public void Parents_know_a_grown_child_that_has_moved_to_another_town()
    {
        using var realm = new Realm(2);
        FamilySystem families = Realm.World.GetSystem<FamilySystem>();
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        Child child = HaveChild(realm);
        // Nobody takes the one who comes for a sibling who has gone for good.
        families.SearchFamily(child.FamilyId)!.Children = [new Child(child.FamilyId, 0) { Name = "Ann", State = Child.STATE_GONE }, child];
        families.GrowToAdult(child, Child.JOB_GROUP_TYPE_FATHER);
        Entity heir = families.MoveToTown(child, realm.Town);
        office.AddRelocator(AISystem.TakeOut(heir, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        heir = office.MoveToTown(office.relocators[0], realm.Town);
        Assert.Equal((Child.STATE_LIVE_IN_TOWN, heir), (child.State, child.Entity));

        // In an older save such a child may have left for ever.
        (child.State, child.Entity) = (Child.STATE_GONE, null);
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Assert.Equal([null, heir.id], Realm.World.GetSystem<FamilySystem>().EnumerateAllChildren().Select(each => each.Entity?.id));
    }

    private static Couple Introduce(Realm realm)
    {
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        Couple couple = couples.CreateCouple(realm.People[0], realm.People[1]);
        couples.AddCouple(couple);
        return couple;
    }

    private static Family Marry(Entity first, Entity second)
    {
        Couple couple = Realm.World.GetSystem<CoupleSystem>().CreateCouple(first, second);
        couple.FriendlyValue = 10;
        MarriageSystem.Marry(couple);
        // A wedding brings a couple as close as can be.
        Assert.Equal(1000, couple.FriendlyValue);
        return Realm.World.GetSystem<FamilySystem>().SearchFamilyOfResident(first)!;
    }

    [Fact]
    public void Who_is_away_is_so_in_the_next_game_too_and_only_three_couples_go_out_at_once()
    {
        using var realm = new Realm(10);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        for (int i = 0; i < 8; i += 2) couples.AddCouple(couples.CreateCouple(realm.People[i], realm.People[i + 1]));
        for (int i = 0; i < 4; i++)
        {
            SubForm list = realm.Open(SubForm.CreateDateSpot());
            realm.Press(Canvas.KEY_SELECT);
            // Three couples can go out at once: as one leaves, the list goes on to the next.
            Assert.Equal(i < 3 ? 1 : 0, list.select_);
            Realm.State.PopAllSubForms();
        }
        // No more than three couples are out at once.
        Assert.Equal(3, Realm.World.GetSystem<DateSystem>().dates.Count);

        Entity[] free = [.. realm.People.Take(8).Where(e => !e.human.Check(HumanComponent.FLAG_DATE))];
        for (int i = 0; i < 2; i++) couples.AddCouple(couples.CreateCouple(free[i], realm.People[9 - i]));
        Family family = Marry(free[0], free[1]);
        // Who else has courted one of two newlyweds no longer does.
        Assert.All(realm.People.Skip(8), rival => Assert.Empty(couples.EnumerateCouplesOfResident(rival)));
        CoupleSystem.IncreaseFriendlyValue(family.Couple!, FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH);
        Realm.World.GetSystem<FamilySystem>().GiveBirth(family);
        Realm.State.PopAllSubForms();
        (string teacher, string mover) = (realm.People[8].human.name, realm.People[9].human.name);
        Realm.World.GetSystem<InheritSystem>().AddMasterList(
            AISystem.TakeOut(realm.People[8], returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited));
        Realm.World.GetSystem<RelocationSystem>().AddRelocator(
            AISystem.TakeOut(realm.People[9], returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));

        couples.EnumerateCouplesOfResident(realm.People[0]).Single().FriendlyValue = 370;

        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // Who was on a date still is in the next game.
        Assert.Equal(3, Realm.World.GetSystem<DateSystem>().dates.Count);
        // Couples are as close in the next game as before.
        Assert.Contains(Realm.World.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly(), couple => couple.FriendlyValue == 370);
        // Masters are still in their hall in the next game.
        Assert.Equal(teacher, Assert.Single(Realm.World.GetSystem<InheritSystem>().masterHumans).human.name);
        // Who waits in the moving office still waits there in the next game.
        Assert.Equal(mover, Assert.Single(Realm.World.GetSystem<RelocationSystem>().relocators).human.name);
        FamilySystem families = Realm.World.GetSystem<FamilySystem>();
        // A couple still has its child in the next game.
        Child child = Assert.Single(families.EnumerateAllChildren());
        // A child that had no name yet when the game was closed has got one.
        Assert.False(string.IsNullOrEmpty(child.Name));
        families.Update(0);
        // A child goes on growing in the next game, and is grown up when its time is over.
        Assert.Equal(Child.STATE_GROWING, child.State);
        child.GrowthFinishTimeMillis = 1;
        families.Update(0);
        Assert.Equal(Child.STATE_GROWN, child.State);
    }

    [Fact]
    public void Haste_brings_a_couple_home_for_glints()
    {
        using var realm = new Realm(2);
        DateSystem dates = Realm.World.GetSystem<DateSystem>();
        Couple couple = Realm.World.GetSystem<CoupleSystem>().CreateCouple(realm.People[0], realm.People[1]);
        Realm.World.GetSystem<CoupleSystem>().AddCouple(couple);
        (realm.People[0].human.gender, realm.People[1].human.gender, couple.FriendlyValue) = (JobData.Man, JobData.Woman, 100);
        dates.StartDate(couple);
        Realm.State.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        (int glints, int closeness, int price) = (Realm.State.GetCoin(), couple.FriendlyValue, DateSystem.CalcCostToCompleteDateImmediately(dates.dates[0]));
        int minutes = (int)(dates.dates[0].RemainingTimeSeconds / 60);
        // To end a date at once costs a glint a minute.
        Assert.InRange(price, minutes, minutes + 1);
        dates.dates[0].FinishTimeMillis -= 2 * 3_600_000;
        int rest = DateSystem.CalcCostToCompleteDateImmediately(dates.dates[0]);
        // The longer a date still takes, the more it costs to end it at once.
        Assert.InRange(rest, 1, price - 1);
        realm.Open(SubForm.CreateDateSpot());
        realm.Press(Canvas.KEY_SELECT);
        int saved = MarriageSystem.CalcMarriageDiaCost(couple) - MarriageSystem.CalcMarriageDiaCost(couple, DateSystem.GetGain(couple).Least);
        // Before anybody pays for haste, it's said how much cheaper the date makes the wedding.
        Assert.Contains($"<pic=money>{saved} to ", Realm.Top!.text_);
        for (int i = 0; i < 10 && dates.IsDating(couple); i++)
        {
            if (Realm.Top is MessageDialog question) question.select_ = 1;
            realm.Press(Canvas.KEY_SELECT);
        }
        // A couple that comes home early is closer all the same.
        Assert.True(couple.FriendlyValue > closeness);
        // Haste costs no more glints than it said, and less by the minute.
        Assert.InRange(glints - Realm.State.GetCoin(), 1, rest);
    }

    [Fact]
    public void New_lives_cost_glints()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        Param.SetValue(human, Param.Life, 0, force: true);
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin();
        Realm.State.ResetAutoSaveReservation();
        realm.Open(SubForm.CreateRevival(human, realm.People[1]));
        // The game is saved as soon as somebody has no life left: closing it doesn't bring them back.
        Assert.True(Realm.State.IsReservedAutoSave());
        realm.Press(Canvas.KEY_USER1);
        // The button that pays says so, beside the price.
        List<string> question = realm.Read();
        Assert.All(new[] { Language.LT("使用"), human.human.job.CalcRevivalCost().ToString() }, words => Assert.Contains(words, question));
        // For glints somebody without a life left lives on, with three new ones.
        Realm.Top!.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((3, glints - human.human.job.CalcRevivalCost()), (Param.GetValue(human, Param.Life), Realm.State.GetCoin()));
        // The better somebody's job, the more it costs to revive them after their last life: 200 glints for rank D, 600 for rank S.
        Assert.Equal([200, 600], new[] { 2, 6 }.Select(rank => Data.jobData.First(job => job.jobRank == rank).CalcRevivalCost()));
        // A resident who gets new lives comes back under falling feathers.
        Assert.True(realm.AwaitRain(Realm.State.resEffect, ResEffect.Feather));
    }

    [Fact]
    public void Who_has_no_life_left_is_gone_where_no_priest_helps()
    {
        using var realm = new Realm(1);
        Func<(int Gear, int Skills)> count = residents.Life.Provide(realm.People[0]);
        (int gear, int skills) = count();
        realm.Open(SubForm.CreateEndOfLife(realm.People[0]));
        for (int i = 0; i < 20 && Realm.Top is EndOfLife; i++)
        {
            realm.Run.Step(30);
            realm.Press(Canvas.KEY_SELECT);
        }
        // Who has no life left is gone for good where no priest helps.
        Assert.True(realm.People[0].isDestroyed);
        // The gear and the skills of somebody who has died stay in the realm.
        Assert.Equal((gear + 1, skills + 1), count());
    }

    [Theory]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.Escape)]
    public void Who_is_given_up_after_their_last_life_is_gone(KeyCode way)
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        SubForm revival = realm.Open(SubForm.CreateRevival(human, realm.People[1]));
        var keys = new KeyHands(realm.Run);
        for (int answer = 0; answer < 2; answer++)
        {
            realm.Run.Step(GameRun.Look);
            // The button that gives somebody up asks first, with "no" chosen, and so does the way back.
            if (way == KeyCode.Escape) keys.Press(way);
            else Assert.True(keys.Choose(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_USER2)));
            realm.Run.Step(GameRun.Look);
            Assert.IsType<MessageDialog>(Realm.Top);
            if (answer == 1) keys.Press(KeyCode.RightArrow);
            keys.Press(KeyCode.Return);
            realm.Run.Step(5);
            SubForm? left = answer == 1 ? null : revival;
            // Nobody is gone before the player says yes.
            Assert.Equal((answer == 1, left), (human.isDestroyed, Realm.Top));
        }
    }

    [Fact]
    public void Who_is_busy_has_no_date_and_who_lacks_glints_no_wedding()
    {
        using var realm = new Realm(2);
        Couple couple = Introduce(realm);
        realm.People[1].human.FlagOn(HumanComponent.FLAG_DISPATCH);
        realm.People[1].ai.priorityState = HumanComponent.STATE_EXPLORE;
        SubForm list = realm.Open(SubForm.CreateDateSpot());
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((list, false), (Realm.Top, Realm.World.GetSystem<DateSystem>().IsDating(couple)));
        // The list of couples says which of a couple is busy.
        Assert.Contains(realm.Read(), text => text.StartsWith(realm.People[1].human.name + ": "));
        Realm.State.PopAllSubForms();

        couple.FriendlyValue = 500;
        int price = MarriageSystem.CalcMarriageDiaCost(couple);
        Realm.State.SubCoin(Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        Realm.State.AddCoin(price - 1, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Open(SubForm.CreateMarriageSelect(realm.Town, null));
        realm.Press(Canvas.KEY_SELECT);
        // Who lacks glints for a wedding hears how many are missing.
        Assert.Contains("<pic=money>1.", Assert.IsType<MessageDialog>(Realm.Top).text_);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // Who can't pay can't marry.
        Assert.False(MarriageSystem.IsMarried(realm.People[0]));
    }

    /// <summary>The first two people get married and have a child.</summary>
    private static Child HaveChild(Realm realm)
    {
        Family family = Marry(realm.People[0], realm.People[1]);
        CoupleSystem.IncreaseFriendlyValue(family.Couple!, FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH);
        Realm.World.GetSystem<FamilySystem>().GiveBirth(family);
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
        return family.Children![0]!;
    }

    [Fact]
    public void A_child_takes_after_both_parents_also_when_only_one_of_them_is_left()
    {
        using var realm = new Realm(3);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        FamilySystem families = Realm.World.GetSystem<FamilySystem>();
        (Entity father, Entity mother) = (realm.People[0], realm.People[1]);
        JobData[] jobs = [.. Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false })];
        JobPairData pair = Data.jobPairData.First(row => row != null && row.resultGroup != row.group1 && row.resultGroup != row.group2
            && jobs.Any(job => job.group == row.group1) && jobs.Any(job => job.group == row.group2));
        father.human.jobId = jobs.First(job => job.group == pair.group1).id;
        mother.human.jobId = jobs.First(job => job.group == pair.group2).id;
        Child child = HaveChild(realm);
        // A child can take up its father's trade, its mother's, or a third one that comes of these two together.
        Assert.Equal([pair.group1, pair.group2, pair.resultGroup], child.JobGroupIds!);

        string name = father.human.name;
        AISystem.RemoveResident(father, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.EndOfLife);
        // A widow stays married: whoever moves in with her courts her in vain.
        Entity house = world.LandTests.BuildHouse(realm, mother);
        LandPlaceSystem.AddLodger(house, realm.People[2]);
        Assert.Empty(couples.EnumerateCouplesOfResident(mother));
        // A widow's child grows up all the same, and still knows its father.
        (child.Name, child.GrowthFinishTimeMillis) = ("Pip", 1);
        Assert.True(realm.Live(() => child.State == Child.STATE_GROWN, 100));
        realm.Open(SubForm.CreateChildGrown(child));
        Assert.Contains(realm.Read(), text => text.Contains(name));
        Realm.State.PopAllSubForms();
        // A grown child has the trade that was chosen for it.
        families.GrowToAdult(child, Child.JOB_GROUP_TYPE_PAIR);
        Entity heir = families.MoveToTown(child, realm.Town);
        Assert.Equal(pair.resultGroup, heir.human.job.group);
        // A grown child lives in the town that has called it.
        Assert.Same(realm.Town, heir.resident.town);
        // Nobody has children alone.
        Family family = families.SearchFamilyOfResident(mother)!;
        family.Couple!.FriendlyValue = FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH;
        Assert.False(FamilySystem.CanGiveBirth(family));

        // Who was born here courts nobody.
        LandPlaceSystem.RemoveLodger(house, realm.People[2]);
        Entity friend = realm.People[2];
        friend.human.gender = 1 - heir.human.gender;
        LandPlaceSystem.AddLodger(world.LandTests.BuildHouse(realm, friend), heir);
        Assert.Empty(couples.EnumerateCouplesOfResident(heir));
    }

    [Fact]
    public void A_sign_tells_whether_a_child_is_a_boy_or_a_girl()
    {
        using var realm = new Realm(2);
        Child child = HaveChild(realm);
        Family family = Realm.World.GetSystem<FamilySystem>().SearchFamily(child.FamilyId)!;
        Func<SubForm>[] menus = [() => SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null), () => SubForm.CreateHumanBorn(family, child),
            () => SubForm.CreateChildJobSelect(child)];
        foreach (Func<SubForm> menu in menus) Assert.True(Read(menu(), JobData.Man) < Read(menu(), JobData.Woman));

        float Read(SubForm menu, int gender)
        {
            child.Gender = gender;
            Realm.State.PopAllSubForms();
            realm.Open(menu);
            return Assert.Single(realm.ReadSigns(GenderSigns));
        }
    }

    [Fact]
    public void A_child_grows_up_at_once_for_glints()
    {
        using var realm = new Realm(2);
        Child child = HaveChild(realm);
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin(), early = FamilySystem.CalcCostToGrownImmediately(child);
        // To have a child grown up at once costs a glint for every two minutes.
        Assert.InRange(early, child.RemainingGrowthTimeMillis / 120_000 - 1, child.RemainingGrowthTimeMillis / 120_000 + 1);
        child.GrowthFinishTimeMillis -= child.RemainingGrowthTimeMillis / 2;
        int price = FamilySystem.CalcCostToGrownImmediately(child);
        // The less time a child still takes to grow up, the less it costs to have it grown up at once.
        Assert.InRange(price, 1, early - 1);
        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        for (int i = 0; i < 2 && child.State == Child.STATE_GROWING; i++)
        {
            if (Realm.Top is not MessageDialog) realm.Press(Canvas.KEY_SELECT);
            realm.Agree();
            realm.Run.Step(3);
        }
        // Whoever pays has a grown child at once.
        Assert.Equal(Child.STATE_GROWN, child.State);
        // To have a child grown up at once costs glints, and no more than was said.
        Assert.InRange(glints - Realm.State.GetCoin(), 1, price);

        // Who grows up sooner stands above the others.
        Realm.State.PopAllSubForms();
        (child.Name, child.State, child.GrowthFinishTimeMillis) = ("Pip", Child.STATE_GROWING, AppData.GetTimeMillis() + Lib.ConvertHourToMillis(99));
        Realm.World.GetSystem<FamilySystem>().SearchFamily(child.FamilyId)!.Children![1] =
            new Child(child.FamilyId, child.JobRank) { Name = "Zip", GrowthFinishTimeMillis = AppData.GetTimeMillis() + 77 * 3_600_000 + 30_000 };
        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        List<string> nursery = realm.Read();
        Assert.Equal(["Zip", "Pip"], nursery.Where(text => text is "Zip" or "Pip"));
        // Above the children stands how many there are.
        Assert.Contains(nursery, text => text.EndsWith("(2)"));
        // Each child says how long it takes to grow up.
        Assert.Contains(nursery, text => text.StartsWith("77:00:"));
    }

    [Fact]
    public void The_card_of_a_parent_names_partner_and_child()
    {
        using var realm = new Realm(2);
        Child child = HaveChild(realm);
        child.Name = "Pip";
        Realm.State.SetSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1, true);
        realm.Open(SubForm.CreateDateSpot());
        // Those who are married read how close they must be for their next child.
        Assert.Contains("A child at 300%", realm.Read());
        realm.Open(SubForm.CreateResidentProfile(realm.People[0], SubForm.RESIDENT_CTRL_NORMAL));
        // Whom somebody has married stands on the card from the start.
        Assert.Contains(realm.People[1].human.name, realm.Read());
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_SOFT1);
        List<string> card = realm.Read();
        // The card names the partner and the children.
        foreach (string name in (string[])[realm.People[1].human.name, "Pip"]) Assert.Contains(name, card);
        // A sign on the card tells who is married.
        Assert.Equal(1, realm.CountSigns(ResCom.MarriedMark, -1));
        // Of a child that has left the realm the card says so.
        child.State = Child.STATE_GONE;
        Assert.Contains(Language.LT("他の島にいきました"), realm.Read());
    }
}
