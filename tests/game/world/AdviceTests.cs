/*
 * Checks which advice the guide gives for a given state of the town, and that the advice
 * disappears once its reason is gone. A test builds its own realm through Begin, brings the town
 * into a known state, and hands cases to AssertSpeaksOf, which runs them in order on that same
 * realm. Hear collects the guide's words by asking an advisor and passing its ideas over one by
 * one, so the tests compare plain phrases with one joined text. The cases build on what earlier
 * ones left behind (stock, coins, food, flags), so moving or removing one can change what a later
 * one finds.
 */
using model.resident;
using static tests.residents.Life;

namespace tests.world;

/// <summary>The guide speaks of whatever there is to do while it's so, and no longer once it's done.</summary>
public class AdviceTests
{
    private static World World => Realm.World;

    /// <summary>A realm whose guide has no step left, only advice.</summary>
    private static Realm Begin(int people)
    {
        var realm = new Realm(people);
        // Neither this call nor the next takes the realm as an argument; they act on shared state,
        // so they follow the constructor that sets up the realm.
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        return realm;
    }

    /// <summary>All that she has to say now, in the order in which one hears it.</summary>
    internal static string Hear(TutorialData? step = null)
    {
        // Every call walks the advice with a new advisor and new steps, so ideas passed over in
        // one call are offered again in the next. AssertSpeaksOf relies on this when it listens
        // several times per case.
        var advisor = new GuideAdvice(World, new GuideSteps(World));
        List<string> said = [];
        // The walk ends when the advisor finds nothing more, when an idea can't be passed over, or
        // after 50 ideas. The cap keeps a guide that invents new words without end from hanging
        // the test.
        while (said.Count < 50 && advisor.Find(step) is { } advice)
        {
            // Line breaks in the text become blanks, so an expected phrase matches even where the
            // guide's text wraps, and a newline in the result separates one idea from the next.
            string words = advice.Text.Replace("<br>", " ");
            // An idea that the player has passed over makes way for the guide's next one.
            Assert.DoesNotContain(words, said);
            said.Add(words);
            // A touch on the guide's words opens the menu in which her advice can be followed.
            if (advice.Opens != null) Assert.True(advice.OpenMenu() != null, words);
            // Advice that can't be passed over is still part of the result, but hides whatever
            // would come after it. A phrase can therefore be absent from the result because such
            // advice stands before it.
            if (!advisor.CanBePassed) break;
            advisor.PassOver();
        }
        // With nothing to say the result is an empty string, not null; the test about the next
        // rank compares with exactly that.
        return string.Join('\n', said);
    }

    /// <param name="cases">The guide's words, what makes them true unless they are already, and what ends that. Each case goes on from the one before.</param>
    private static void AssertSpeaksOf(params (string Words, Action? Begins, Action Ends)[] cases)
    {
        foreach ((string words, Action? begins, Action ends) in cases)
        {
            // The guide speaks of no trouble that hasn't come yet.
            if (begins != null) Assert.DoesNotContain(words, Hear());
            // A null here means that the words must already be true through the set-up or an
            // earlier case. The check for silence beforehand is then skipped, since it would fail.
            begins?.Invoke();
            // The guide speaks of what there is to do.
            Assert.Contains(words, Hear());
            ends();
            // The guide no longer speaks of what is done.
            Assert.DoesNotContain(words, Hear());
        }
    }

    private static void LetEverybodyLiveSomewhere(Realm realm)
    {
        // The home's own list of residents stays empty. Only the residents' reference to the land
        // is set below, so any number of them can share this one home.
        Entity home = World.CreateEntity(EntityType.Base, isDraft: false).AddLand(
            0, 0, 0, 0, 0, 2, 2, Land.FLAG_HOUSE_SETUP_FINISHED, residents: [], furnitures: []);
        // Only residents without land get the shared home, so a house given earlier is kept.
        // Whoever joins the town after this call has no land until it's called again or the test
        // sets it.
        foreach (Entity e in TownSystem.GetResidents(World, realm.Town, inFrined: false)) e.resident.land ??= home;
    }

    private static void LetNobodyBeCalled()
    {
        // Taking away exactly what is in stock brings each job to zero, so there's nobody left to
        // call. Null rows in the table are skipped by OfType.
        foreach (JobData job in Data.jobData.OfType<JobData>()) job.SubStock(job.stock);
    }

    private static void Place(Entity house, MapChipData furniture)
    {
        // The search starts one cell inside the plot and leaves out its border: a plot 4 cells
        // wide and 4 high offers 2 by 2 cells. The predicate itself places the furniture, and
        // Assert.Contains stops at the first cell that succeeds, so one piece is placed. If no
        // cell takes it, the test fails here.
        LandComponent land = house.land;
        Assert.Contains(CellUtil.GetRange(land.xi + 1, land.yi + 1, land.width - 2, land.height - 2, Direction.DOWN), cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, furniture)
            && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, furniture, [cell], skipConstruction: true));
    }

    [Fact]
    public void The_guide_knows_what_eggs_and_chests_need()
    {
        using Realm realm = Begin(4);
        LetEverybodyLiveSomewhere(realm);
        // Eggs and chests get a store each, because the cases below push their goods straight into
        // these two entities.
        Entity thinker = realm.People[0], eggs = realm.BuildStore(Param.Egg), chests = realm.BuildStore(Param.Treasure);
        MapChipData hut = Find(FacilityData.FLAG_MONSTER_EGG_SETTABLE), desk = Find(FacilityData.FLAG_TREASURE_ANALYZABLE);
        model.research.Research study = World.GetSystem<ResearchSystem>().researches.First();
        // The last three cases form a chain. The thinker gets the skill and the desk at the end of
        // the second, which makes the third true as soon as the thinker is dispatched. Once the
        // thinker is back, the fourth makes the same person a researcher, so the chests stay shut
        // for another reason.
        AssertSpeaksOf(
            ("An egg lies in store", () =>
            {
                // The hut is found and in stock before the egg arrives, so the town has the means
                // to follow the advice; building the hut then ends it.
                hut.Find(isNew: false);
                hut.AddStock(1);
                WarehouseSystem.PushGatherableToWarehouse(World, eggs, World.CreateEgg(0, 0, 0, 1, 3, 1));
            }, () => realm.Build(hut)),
            ("Chests lie in store", () =>
            {
                Data.houseData.First(house => house?.category == HouseData.CATEGORY_ANALYSIS).Find(false);
                WarehouseSystem.PushGatherableToWarehouse(World, chests, World.CreateTreasure(0, 0, 0, 1));
            }, GiveThemToThinker),
            (thinker.human.name + " can open the chests, but is out", () => thinker.human.FlagOn(HumanComponent.FLAG_DISPATCH),
                () => thinker.human.FlagOff(HumanComponent.FLAG_DISPATCH)),
            (thinker.human.name + " studies, and the chests stay shut", () => study.researcherId = thinker.id,
                () => Realm.State.save.ints![AppData.SAVEI_TREASURE_ANALYSIS_COUNT] = 1));

        // Ends the case of the stored chests and prepares the two after it, since the skill and
        // the desk remain.
        void GiveThemToThinker()
        {
            Teach(thinker, SkillData.TYPE_TREASURE_ANALYSIS);
            realm.Build(desk);
        }

        // Takes the first building whose facility has the given flag. The pattern also skips null
        // rows, which would otherwise fail at facilityData.
        static MapChipData Find(int use) => Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING } && row.facilityData.Check(use));
    }

    [Fact]
    public void The_guide_leads_a_family_from_the_cradle_to_the_childs_own_home()
    {
        using Realm realm = Begin(2);
        (Entity home, Couple couple) = LandTests.MarryFirstTwo(realm);
        // Called after the wedding, so the couple's own home, into which the cradle is placed
        // later, isn't replaced by the shared one.
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        // With room for a child.
        Param.AddValue(realm.Town, Param.Rank, 2);
        FamilySystem families = World.GetSystem<FamilySystem>();
        Family family = families.SearchFamilyOfResident(realm.People[0])!;
        MapChipData cradle = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED)!,
            nursery = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DAY_CARE_CENTER)!;
        // Both must be found and in stock, or the guide couldn't send the player to place the one
        // and build the other.
        foreach (MapChipData chip in (MapChipData[])[cradle, nursery])
        {
            chip.Find(isNew: false);
            chip.AddStock(1);
        }
        realm.FillStores(1000);
        // The guide speaks of each step in its turn: the cradle, the nursery, the birth, the child's trade and its home.
        AssertSpeaksOf(
            ("wish for a Cradle at home", () => couple.FriendlyValue = FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH, () => Place(home, cradle)));
        // Placing the cradle ended the first case and made this true at once. It stands outside
        // the cases because no separate action begins it.
        Assert.Contains($"needs a {nursery.name} first", Hear());
        AssertSpeaksOf(("expect a child", () => realm.Build(nursery), () => families.GiveBirth(family)));
        // The child exists only after GiveBirth has run as the end of the case above, so the
        // remaining cases can't be part of that same call.
        Child child = family.Children![0]!;
        // The state is set by hand instead of letting the child grow through play. GrowToAdult
        // ends the waiting and gives the trade, which leads directly to the wish for a home
        // checked next.
        AssertSpeaksOf(("has grown up and waits", () => child.State = Child.STATE_GROWN, () => families.GrowToAdult(child, Child.JOB_GROUP_TYPE_FATHER)));
        Assert.Contains("has a trade and wants a home", Hear());
        families.MoveToTown(child, realm.Town);
        Assert.DoesNotContain("has a trade and wants a home", Hear());
    }

    [Fact]
    public void The_guide_speaks_of_weddings_that_can_be_paid_and_of_one_date_at_a_time()
    {
        using Realm realm = Begin(4);
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        // Subtracting the whole balance leaves no coins, so the test decides when a wedding can be
        // paid.
        Realm.State.SubCoin(Realm.State.GetCoin(), 0);
        CoupleSystem couples = World.GetSystem<CoupleSystem>();
        // The indices 0 and 2 pair person 0 with 1 and person 2 with 3, which is why the realm
        // begins with four people.
        Couple[] lovers = [.. new[] { 0, 2 }.Select(i => couples.CreateCouple(realm.People[i], realm.People[i + 1]))];
        foreach (Couple couple in lovers)
        {
            couple.FriendlyValue = 500;
            couples.AddCouple(couple);
        }
        realm.Build(MapChipData.CATEGORY_DATE_SPOT);
        MapChipData bell = Data.mapChipData[Define.CHURCH_DATA_ID];
        realm.FillStores(1000);
        // Coins are there before the bell is asked for, so the bell is what the lovers lack, not
        // the money.
        Realm.State.AddCoin(5000, 0);
        // Lovers can marry only once there's a bell.
        AssertSpeaksOf(("are in love. They need a " + bell.name, () => bell.AddStock(1), () => realm.Build(bell)));
        // The coins go again before the next cases, because "can marry now" has to be absent until
        // its own action pays for the wedding.
        Realm.State.SubCoin(Realm.State.GetCoin(), 0);
        // The second case starts with an empty purse, left by the first. Sending out one couple
        // must silence the wish for both, although the other pair is still at home: that is the
        // one date at a time.
        AssertSpeaksOf(
            ("can marry now", () => Realm.State.AddCoin(5000, 0), () => Realm.State.SubCoin(Realm.State.GetCoin(), 0)),
            ("would like to go out", null, () => World.GetSystem<DateSystem>().StartDate(lovers[0])));
    }

    [Fact]
    public void The_guide_sees_when_nobody_is_left_at_home()
    {
        using Realm realm = Begin(1);
        LetEverybodyLiveSomewhere(realm);
        Entity first = realm.People[0], king = RealmSystem.GetKing(World)!;
        CellComponent hall = realm.Town.town.townhall.cell;
        MapChipData shed = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAB)!;
        // Tries cells from a point 3 cells off the hall in both directions until one takes the
        // shed. Its construction is started but not ended, which leaves work that somebody has to
        // do.
        Assert.Contains(CellUtil.GetRange(hall.xi + 3, hall.yi + 3, 9, 9, Direction.DOWN), cell =>
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, shed, [cell], constructStart: true, constructEnd: false));
        realm.Run.Step();
        // The very first explorer may go alone.
        first.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        // Even with no food, one explorer out of so small a town is no cause for warning. The food
        // is restored below so that the later case can empty it itself.
        Param.SetValue(realm.Town, Param.Food, 0, force: true);
        Assert.DoesNotContain("the larder is empty", Hear());
        Param.SetValue(realm.Town, Param.Food, 100, force: true);
        Entity second = World.CreateHuman(0, 0, 0, 1, first.human.jobId, 0, townEntity: realm.Town);
        TownSystem.AttachResident(World, realm.Town, second);
        // All three leave, so nobody builds; the king's return ends that. Two are then still out,
        // and with food at 0 the larder is reported. When the first comes home the food is still
        // 0, yet the warning must stop: it depends on how many are out as well as on the food.
        Entity[] all = [king, first, second];
        // When nearly everybody is out exploring, the guide says that nobody builds, or that the larder is empty.
        AssertSpeaksOf(
            ("nobody builds", () => Array.ForEach(all, e => e.human.FlagOn(HumanComponent.FLAG_DISPATCH)),
                () => king.human.FlagOff(HumanComponent.FLAG_DISPATCH)),
            ("the larder is empty", () => Param.SetValue(realm.Town, Param.Food, 0, force: true),
                () => first.human.FlagOff(HumanComponent.FLAG_DISPATCH)));
    }

    [Fact]
    public void The_guide_knows_where_new_jobs_come_from()
    {
        using Realm realm = Begin(1);
        LetEverybodyLiveSomewhere(realm);
        // The draws are opened but the purse is emptied, so the guide can't point to them until
        // the first case adds coins.
        Realm.State.SetStartFlag((int)AppData.StartFlag.GachaStart, on: true);
        Realm.State.SubCoin(Realm.State.GetCoin(), 0);
        LetNobodyBeCalled();
        JobData job = Data.jobData.First(row => row is { type: JobData.TYPE_RESIDENT, isKing: false, rank: 2, saleCount: > 0 });
        // Replaces the row's own sale condition with a single one on the rank, so whether this job
        // is for sale doesn't depend on other progress.
        job.saleCond = [[(int)Script.Type.Rank, 1, Script.COMPARA_OVER]];
        AssertSpeaksOf(
            ("nobody to call. The draws have jobs", () => Realm.State.AddCoin(5000, 0), () => realm.Build(MapChipData.CATEGORY_JOB)));
        Assert.Contains("sells new jobs", Hear());
        // A job in stock means there is somebody to call, which ends the advice without anyone
        // being called.
        job.Find(isNew: false);
        job.AddStock(1);
        Assert.DoesNotContain("nobody to call", Hear());
    }

    [Fact]
    public void The_guide_knows_who_sleeps_where()
    {
        using Realm realm = Begin(4);
        // Only the first person gets a house; the other three still sleep in tents, which the
        // advice on plots and beds needs.
        Entity house = LandTests.BuildHouse(realm, realm.People[0], "Survey Office");
        MapChipData bed = Data.mapChipData.First(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE));
        realm.FillStores(1000);
        // Whoever sleeps in a tent needs a plot, and the guide says so.
        Assert.Contains("Stake out a plot", Hear());
        realm.FillStores(0);
        // The guide asks for no plot that the town can't pay.
        Assert.DoesNotContain("Stake out a plot", Hear());
        // With no plots in stock the guide can't ask for one even when the stores are full again,
        // so its advice turns to the bed.
        foreach (MapChipData plot in Data.mapChipData.Where(chip => chip.category == MapChipData.CATEGORY_LAND))
            plot.facilityData.SubStock(plot.facilityData.stock);
        realm.FillStores(1000);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Silver);
        AssertSpeaksOf(
            ($"Somebody still sleeps in a tent. A {bed.name} makes room", () =>
            {
                bed.Find(isNew: false);
                bed.AddStock(1);
            }, () => LetEverybodyLiveSomewhere(realm)));
        // The bed is still in stock, but now everybody has land. The same piece of furniture is
        // therefore recommended for another reason and in other words.
        Assert.Contains($"A {bed.name} in a larger house takes a second resident", Hear());
        AssertSpeaksOf(
            (realm.People[0].human.name + " can survey the land", () => Realm.State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, 1),
                () => Data.surveyData.First(row => row != null).cooldownFinishTimeMillis = 1),
            (bed.name + " is free", () =>
            {
                // Two things are needed for a free bed to matter: the bed stands in the house, and
                // somebody has no home. The second person was given the shared home above, so it
                // is taken away again.
                Place(house, bed);
                realm.People[1].resident.land = null;
            }, () => LandPlaceSystem.AddLodger(house, realm.People[1])));
    }

    [Fact]
    public void The_guide_knows_how_towns_rise_beyond_the_highest_rank()
    {
        using Realm realm = Begin(4);
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        ValuableData chair = Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_TOWN_RANK })!;
        // The town is put at its highest rank, where it can't rise further. One chair in stock
        // raises that limit, which ends the advice.
        AssertSpeaksOf(
            ("has a " + chair.name, () => realm.Town.parameter[Param.Rank].Set(TownSystem.GetMaxTownRank(), 999, force: true), () => chair.AddStock(1)));
        // Taking the chair back restores the limit, so the explanation below is read for a town
        // that can't rise.
        chair.AddStock(-chair.stock);
        // Whoever touches the rank of a town that can rise no higher reads that a curio helps.
        Assert.Contains("A curio lifts the limit", StatusRenderSystem.Explain(Param.Rank));
        // The curio that lifts the limit is sold until towns can rise as high as there are ranks.
        Assert.True(chair.isOnSale);
        // The sale follows the stock: with 0 the curio is on sale, with 7 it no longer is.
        chair.AddStock(7);
        Assert.False(chair.isOnSale);
    }

    [Fact]
    public void The_guide_names_what_is_missing_until_it_is_there()
    {
        using Realm realm = Begin(4);
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        realm.FillStores(1000);
        TrophySystem trophies = World.GetSystem<TrophySystem>();
        // Two different studies are needed: the first is marked as done later, so that the guide
        // has to choose the second, which nobody has studied.
        model.research.Research done = World.GetSystem<ResearchSystem>().researches.First(),
            study = World.GetSystem<ResearchSystem>().researches.ElementAt(1);
        Entity thinker = realm.People[0], shed = realm.Build(MapChipData.CATEGORY_LAB),
            harbour = World.GetSystem<FacilitySystem>().GetFacilityList().First(VisitorSystem.IsPort);
        // The large building is one not yet found whose costs exceed the room in the town's
        // stores, and for which a way out can be described. The room is judged for the town as it
        // stands here, before the buildings below are added.
        MapChipData spring = Data.mapChipData.First(chip => chip.facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY)),
            hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!,
            large = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BUILDING, isFound: false } && chip.Check(MapChipData.FLAG_PLACABLE)
                && WarehouseSystem.FindLackOfRoom(realm.Town, chip.facilityData.GetCosts()) is { } lack && WarehouseSystem.DescribeWayOut(lack) != null);
        // These two buildings are the ground for later cases: the one for the trophies' glints,
        // the other for the veteran who can leave.
        realm.Build(MapChipData.CATEGORY_TROPHY);
        realm.Build(MapChipData.CATEGORY_INHERIT);
        // The guide advises nothing that can't be paid.
        realm.FillStores(0);
        Assert.DoesNotContain("Never built yet", Hear());
        realm.FillStores(1000);
        // The guide gives advice as soon as there's a reason for it, and until the player has followed it.
        AssertSpeaksOf(
            ($"You have a {hall.name}", null, () => hall.SubStock(hall.stock)),
            ($"has no {spring.name}", null, () => realm.Build(spring)),
            ("Glints wait on the", () => Count(() => Data.trophyData[0].ChangeState(TrophyData.STATE_COMPLETED)),
                () => Count(() => trophies.ReceiveAllRewards())),
            ("A harbour is free", () => Realm.World.GetSystem<AreaSystem>().GetArea(harbour.cell.xi, harbour.cell.yi)!.area.state = AreaData.STATE_EXPLORED,
                () => harbour.facility.belongTown = realm.Town),
            ("A veteran can leave", () => thinker.parameter[Param.HP].SetLevel(30), () => Param.SetValue(realm.People[1], Param.InhertNum, 1, force: true)),
            (thinker.human.name + " has time to think", () =>
            {
                // A finished study, a thinker with the skill and a lab, and a found but undone
                // study together make the advice true. Emptying the stores ends it and makes the
                // next case true, where the guide speaks of the study by name; that ends when the
                // thinker goes on a date. The stores stay empty until the flower bed's case fills
                // them.
                done.data.Find(isNew: false);
                done.researchCount = 1;
                Teach(thinker, SkillData.TYPE_RESEARCH);
                thinker.ai.bl.Set(BKL.LAB_ENTITY_ID, shed.id);
                study.data.Find(isNew: false);
                // Of the studies that are found, the guide speaks of one that nobody has done yet.
                Assert.Contains($"Nobody has studied {study.data.nameText} yet", Hear());
            }, () => realm.FillStores(0)),
            (study.data.name + ": ", null, () => thinker.human.FlagOn(HumanComponent.FLAG_DATE)),
            ("Never built yet: Flower Bed", () => realm.FillStores(1000), () => realm.Build("Flower Bed")),
            ($"A {large.name} takes more", () =>
            {
                large.Find(isNew: false);
                large.AddStock(1);
                realm.FillStores(0);
            }, () => large.SubStock(1)));

        // The trophy check runs directly after each deed, so the guide's next words rest on the
        // new state without the game having to run.
        void Count(Action deed)
        {
            deed();
            trophies.CheckTrophyState(false);
        }
    }

    [Fact]
    public void Of_several_studies_the_guide_names_one_that_the_town_can_pay()
    {
        using Realm realm = Begin(1);
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        Teach(realm.People[0], SkillData.TYPE_RESEARCH);
        realm.People[0].ai.bl.Set(BKL.LAB_ENTITY_ID, realm.Build(MapChipData.CATEGORY_LAB).id);
        // Empty stores make FindLacks report what a study needs, not merely what happens to be
        // short; the lists below depend on that.
        realm.FillStores(0);
        model.research.Research[] studies = [.. World.GetSystem<ResearchSystem>().researches];
        // No study stays found but the two chosen below, so the guide can't name a third.
        foreach (model.research.Research study in studies) study.data.ChangeState(BaseData.STATE_UNFOUND);
        // If the first study lacks, say, materials 3 and 5, this is 3, and the other study is the
        // first whose list doesn't contain 3. First throws if either doesn't exist.
        int missing = FindMaterials(studies[0]).First();
        model.research.Research other = studies.First(study => !FindMaterials(study).Contains(missing));
        studies[0].data.Find(isNew: false);
        other.data.Find(isNew: false);
        realm.FillStores(10_000);
        // This must come after filling the stores, which would otherwise supply the material
        // again. Now the first study can't be paid, while the other can.
        Param.SetValue(realm.Town, missing, 0, force: true);
        // Of several studies the guide names one that the town can pay.
        Assert.Contains($"Nobody has studied {other.data.nameText} yet", Hear());

        int[] FindMaterials(model.research.Research study) => [.. ResearchSystem.FindLacks(study, realm.Town).Select(lack => lack.Material)];
    }

    [Fact]
    public void The_guide_says_which_building_no_store_has_room_for()
    {
        using Realm realm = Begin(0);
        LetNobodyBeCalled();
        // Of some stores there are no more until they're studied again.
        foreach (model.research.Research study in World.GetSystem<ResearchSystem>().researches) study.data.Find(isNew: false);
        foreach (MapChipData store in Data.mapChipData.Where(chip => chip is { category: MapChipData.CATEGORY_WAREHOUSE })) store.Find(isNew: false);
        MapChipData[] kinds = Array.FindAll(Data.mapChipData, chip => chip is { type: MapChipData.TYPE_BUILDING, isFound: false }
            && chip.Check(MapChipData.FLAG_PLACABLE) && chip.facilityData.GetCosts().Length > 0);
        // The small building fits into the stores and merely waits for material. The large one
        // exceeds a store of which none is in stock, so the way out is a study. Having both shows
        // that the wait for the one doesn't hide the other.
        MapChipData small = kinds.First(chip => FindLack(chip) == null),
            large = kinds.Last(chip => FindLack(chip) is { Store.facilityData.hasStock: false } lack && WarehouseSystem.DescribeWayOut(lack) != null);
        foreach (MapChipData chip in (MapChipData[])[small, large])
        {
            chip.Find(isNew: false);
            chip.AddStock(1);
        }
        realm.FillStores(0);
        string words = $"A {large.name} takes more";
        // The guide says which building takes more than the stores hold, whatever else has to be waited for.
        Assert.Contains(words, Hear());
        // Hear returns only text, but the study attached to the advice is needed here, so the walk
        // is repeated by hand. It stops before passing over the match, so the next Find gives that
        // advice again. If the words never came, Find would return null and the test would fail.
        var advisor = new GuideAdvice(World, new GuideSteps(World));
        while (!advisor.Find(null)!.Text.Contains(words)) advisor.PassOver();
        Advice advice = advisor.Find(null)!;
        // A touch on the guide's words about missing room leads to the study that brings another store.
        Assert.Contains(advice.Study!.nameText, advice.Text);

        WarehouseSystem.LackOfRoom? FindLack(MapChipData chip) => WarehouseSystem.FindLackOfRoom(realm.Town, chip.facilityData.GetCosts());
    }

    [Fact]
    public void The_guide_knows_how_the_next_rank_comes()
    {
        using Realm realm = Begin(4);
        LetEverybodyLiveSomewhere(realm);
        LetNobodyBeCalled();
        Parameter rank = realm.Town.parameter[Param.Rank];
        CellComponent hall = realm.Town.town.townhall.cell;
        MapChipData field = Data.mapChipData.First(chip => chip is { category: MapChipData.CATEGORY_FARM, isFound: true });
        realm.FillStores(1000);
        AssertSpeaksOf(
            ("Nobody is out exploring", null, () => World.GetSystem<DispatchSystem>().Send([realm.People[0]], hall.xi, hall.yi)),
            ($"the larder isn't. Dig a {field.name}", () =>
            {
                // Full experience leaves only the other needs of the next rank open, and the empty
                // larder is one of them. The field ends this advice but brings no food, so the
                // case after it is true without any action.
                rank.exp = rank.maxExp;
                Param.SetValue(realm.Town, Param.Food, 0, force: true);
            }, BuildField),
            ("Keep one at home", null, () => Param.SetValue(realm.Town, Param.Food, 1000, force: true)));
        // What the next rank lacks is also said in place of a step that waits for that rank.
        TutorialData step = Data.tutorialData.First(row => row.endTermScript is [[(int)Script.Type.Rank, ..], ..]);
        // Experience is full, food and stores are filled, so there's nothing to say in place of
        // the step.
        Assert.Equal("", Hear(step));
        realm.FillStores(0);
        // Food is set again after the stores are emptied, so that what is missing is material and
        // not the larder.
        Param.SetValue(realm.Town, Param.Food, 1000, force: true);
        Assert.Contains("Still missing", Hear(step));

        // Runs as the end of its case, so its check falls while the larder is empty and no field
        // has been dug.
        void BuildField()
        {
            // The guide speaks of an empty larder rather than of any of her steps.
            Assert.Contains("the larder isn't", Hear(Data.tutorialData[^1]));
            realm.Build(field);
        }
    }
}
