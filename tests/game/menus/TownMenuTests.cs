using model.research;
using static tests.residents.Life;

namespace tests.menus;

public class TownMenuTests
{
    /// <summary>The hall of a town so large that it wants parts for its next rank.</summary>
    internal static Entity LetGrow(Realm realm)
    {
        const int rank = 11;
        Entity hall = realm.Town.town.townhall;
        Param.SetValue(realm.Town, Param.Rank, rank, force: true);
        Realm.RepeatWhile(() => hall.facility.data.level < rank, () => hall.facility.data.Levelup());
        return hall;
    }

    private const int Researchers = 6;

    [Fact]
    public void A_carter_is_told_where_to_go_and_retires()
    {
        using var realm = new Realm(1);
        Entity park = realm.Build(MapChipData.CATEGORY_CART_PARK), carter = realm.People[0];
        SubForm menu = realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        // Without a carter a cart can't be sent anywhere.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(menu, Realm.Top);
        ((CartSetting)menu).carter_ = carter;
        // Nobody gets a cart before there's a town to go to.
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(park.facility.NotAnyStaff());
        ((CartSetting)menu).town_ = realm.Town;
        realm.Press(Canvas.KEY_SELECT);
        // Who is chosen for a cart fetches things from the chosen town.
        Assert.Null(Realm.Top);
        Assert.Equal(carter, park.facility.staffs[0]);
        Assert.Equal(realm.Town.id, carter.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1));

        carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID] = Param.Wood;
        realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        // Whoever only confirms a carter's page doesn't change what the carter fetches.
        Assert.Equal(Param.Wood, carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID]);

        realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_USER4);
        // A retired carter is free, and has nowhere to go any more.
        Assert.Null(park.facility.staffs[0]);
        Assert.False(carter.ai.bl.ContainsKey(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID));
        // Nobody is put to work in a hall.
        Assert.Null(SubForm.CreateStaffAssignForm(realm.Town.town.townhall));
    }

    [Theory]
    [InlineData(MapChipData.CATEGORY_MINE)]
    [InlineData(MapChipData.CATEGORY_TOWER)]
    public void Whoever_is_chosen_for_a_building_works_there(int category)
    {
        using var realm = new Realm(12);
        Entity building = realm.Build(category);
        Realm.TouchGround(building.cell.xi, building.cell.yi);
        Assert.True(Array.Exists(Realm.World.GetSubSet(ComponentType.Button).entities.ToArray(), e => e.button.parent == building),
            "A touched building doesn't offer to choose who works there.");
        int mining = Data.skillData.First(row => row?.type == SkillData.TYPE_MINING).id;
        foreach (Entity human in realm.People) human.skill.SetSkillAt(0, mining, human, force: true, changeStock: false);
        realm.Open(SubForm.CreateStaffAssignForm(building)!);
        realm.Press(Canvas.KEY_SELECT);
        // A press leads to the people from whom the player can choose.
        var list = Assert.IsType<ResidentList>(Realm.Top);
        list.select_ = list.residents_.FindIndex(e => realm.People.Contains(e) && list.CanSelectResident(e, null));
        Entity chosen = list.residents_[list.select_];
        realm.Press(Canvas.KEY_SELECT);
        // Who is chosen works there from now on.
        Assert.Equal(chosen, building.facility.staffs[0]);

        // Whoever takes over somebody's place at work sets them free.
        Entity next = realm.People.First(e => e != chosen);
        TownSystem.AttachStaff(building, next, 0);
        Assert.Equal((-1, building.id), (chosen.human.staffId, next.human.staffId));
        // A mine says how many seconds its next yield takes.
        if (category == MapChipData.CATEGORY_MINE)
            Assert.Contains(Language.LT("<0>秒", (building.facility.data.GetProductTimeMillis(building.facility.limitLevel) / 1000).ToString()), realm.Read());
        realm.Press(category == MapChipData.CATEGORY_MINE ? Canvas.KEY_USER1 : Canvas.KEY_USER2);
        // The player can take a worker away.
        Assert.Equal((null, -1), (building.facility.staffs[0], next.human.staffId));
    }

    [Fact]
    public void Research_takes_what_the_town_has_and_is_ready_when_all_is_in()
    {
        using var realm = new Realm(1);
        ResearchSystem researches = Realm.World.GetSystem<ResearchSystem>();
        Research research = researches.researches.First(r => r.data.GetCostType(1) != -1);
        research.data.Find(false);
        researches.AttachResearcher(research, realm.People[0]);
        SubForm menu = realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        int type = research.data.GetCostType(0), cost = research.data.GetCost(0);
        Param.SetValue(realm.Town, type, cost - 1, force: true);
        Assert.Equal(cost - 1, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        // What is put into a study leaves the town's stores.
        Assert.Equal(0, Realm.State.GetPoint(type, realm.Town));
        // A town that has nothing left of a material puts none of it into a study.
        Assert.Equal(0, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Param.SetValue(realm.Town, research.data.GetCostType(1), 1, force: true);
        // A study says what material it lacks only while the town has nothing to put in.
        Assert.Empty(ResearchSystem.FindMissing(research));
        Param.SetValue(realm.Town, research.data.GetCostType(1), 0, force: true);
        Assert.Equal([type, research.data.GetCostType(1)], ResearchSystem.FindMissing(research));
        Param.SetValue(realm.Town, type, 5, force: true);
        // No more is put in than the study takes.
        Assert.Equal(1, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Assert.Equal(-1, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Assert.Equal(4, Realm.State.GetPoint(type));

        // When the tables have changed, what was put into a study before may be enough already.
        research.points![1] = research.data.GetCost(1) + 1;
        Assert.Equal(Research.State.PreparingPoints, research.state);
        Assert.Equal(-1, ((ResearchSelect)menu).AddResearchPoint(research, 1));
        Assert.Equal(Research.State.Startable, research.state);

        // Nobody studies two things at once.
        Research other = researches.researches.First(r => r != research);
        researches.AttachResearcher(other, realm.People[0]);
        Assert.Equal((Research.State.None, other), (research.state, researches.SearchHumanResearch(realm.People[0])));
    }

    [Fact]
    public void A_study_brings_what_it_was_for()
    {
        using var realm = new Realm(1);
        GrownRealm.LetNobodyTalk();
        Research research = Realm.World.GetSystem<ResearchSystem>().researches.First(r => r.data.effectScript is [[(int)Script.Type.Building, ..]]);
        MapChipData building = Data.mapChipData[research.data.effectScript![0][1]];
        int had = building.facilityData.stock;
        string gain = ((INews)SubForm.CreateGetEvent(GetEventType.Chip, building.id, research.data.effectScript[0][2], 1)).Line;
        Entity thinker = realm.People[0];
        Teach(thinker, SkillData.TYPE_RESEARCH);
        thinker.ai.bl[BKL.LAB_ENTITY_ID] = realm.Build(MapChipData.CATEGORY_LAB).id;
        research.researcherId = thinker.id;
        research.points = [research.data.GetCost(0), research.data.GetCost(1)];
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        // A thinker with a shed can begin a study.
        Assert.True(studies.StartResearch(research));
        // A study takes its time.
        studies.Update(0);
        Assert.Equal(Research.State.Running, research.state);
        realm.Live(100);
        Realm.State.delayEvents_.Clear();
        research.finishTimeMs = 1;
        // What a study has brought is told in passing, without a window.
        InfoSystem edge = Realm.World.GetSystem<InfoSystem>();
        Assert.True(realm.Run.Await(() => edge.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup) != null || Realm.Top != null, 300, seconds: 0));
        Assert.Null(Realm.Top);
        Assert.True(edge.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup)!.Equals(new game.popupBar.Popup(0, gain, header: null)));
        // The building that a study has brought can be built at once.
        Assert.Equal((true, had + research.data.effectScript[0][2]), (building.isFound, building.facilityData.stock));
        // Whoever does a study again pays for it anew.
        Assert.Equal([0, 0], research.points);
        // Letters and trophies count the studies that are done.
        Assert.True(Realm.Counts(Script.Type.ResearchCount));

        // Some studies can be done again, after a while.
        Research again = studies.researches.First(r => r.data.rebirthTimeSeconds > 0);
        (again.state, again.researcherId) = (Research.State.Running, thinker.id);
        studies.CompleteResearch(again);
        studies.Update(0);
        Assert.True(again.state == Research.State.Rebirth, "a study rests before it can be done again");
        Assert.InRange(again.rebirthTimeSeconds, again.data.rebirthTimeSeconds / 2, again.data.rebirthTimeSeconds);
        again.rebirthFinishTimeMs = 1;
        studies.Update(0);
        Assert.Equal(Research.State.None, again.state);
    }

    /// <summary>So it is in a realm that was saved before they were thought of.</summary>
    [Fact]
    public void Many_studies_are_found_at_once_and_told_in_one_line()
    {
        using var realm = new Realm(0);
        ResearchSystem researches = Realm.World.GetSystem<ResearchSystem>();
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        Research[] due = [.. researches.researches.Where(r => r.data.isUnfound && Realm.State.CheckTerm(r.data.findTermScript, allowNoTerm: true))];
        Research early = due[0];
        early.data.findTermScript = [[(int)Script.Type.TownsNum, 9, Script.COMPARA_OVER]];
        due = due[1..];
        // A realm of a high rank finds many studies.
        Assert.True(due.Length > 20);
        realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        Assert.All(due, research => Assert.True(research.data.isFound));
        // A study is found only once the realm meets its condition, for example has enough towns.
        Assert.True(early.data.isUnfound);
        // Studies that are found don't each open a window.
        Assert.Equal(SubForm.TYPE_RESEARCH_SELECT, Realm.Top?.type_);
        // Of studies that aren't found yet one reads what they wait for.
        var menu = (ResearchSelect)Realm.Top!;
        List<Research> studies = menu.CreateResearchVector(0, levelAscendingOrder: true);
        studies[^1].data.ChangeState(BaseData.STATE_UNFOUND);
        menu.scrollList_!.MoveTo(studies.Count - 1);
        Assert.Contains(realm.Read(), text => studies[^1].data.findTermText.Split("<br>").Contains(text));
        // A young realm hasn't heard yet of studies that come late.
        Realm.State.save.ints[AppData.SAVEI_BEST_TOWN_RANK] = studies[^1].data.findTermTextReleaseTownRank - 1;
        Assert.DoesNotContain(studies[^1], menu.CreateResearchVector(0, levelAscendingOrder: true));
        menu.scrollList_.MoveTo(0);
        realm.Run.Step();
        // New studies that the player has seen are no longer new.
        int isNew = due.Count(research => research.data.new_);
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Null(Realm.Top);
        Assert.InRange(due.Count(research => research.data.new_), 0, isNew - 1);
        realm.Run.Step(3);
        // New studies are announced: one line tells how many there are.
        Assert.True(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup)!
            .Equals(new game.popupBar.Popup(0, "New studies: " + due.Length, header: null)));
        Realm.State.save.ints[AppData.SAVEI_BEST_TOWN_RANK] = 99;
        early.data.findTermScript = [];
        realm.AwaitView();
        Realm.World.Send(EventType.ChangeHour, 9, 10);
        // A study is found within the hour once what it waits for is there, also when nobody opens the list.
        Assert.True(early.data.isFound);
    }

    [Fact]
    public void A_thinker_with_a_shed_can_study()
    {
        using var realm = new Realm(0);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        JobData thinker = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Researchers });
        Entity human = Realm.World.CreateHuman(0, 0, 0, 1, thinker.id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, human);
        // Nobody studies without a place in a shed.
        Assert.Empty(SubForm.GetResearcherList(false));
        realm.Run.Step(200);
        TownSystem.AttachStaff(shed, human, 0);
        // A thinker with a place in a shed can study.
        Assert.Equal([human], SubForm.GetResearcherList(false));
        JobData other = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false, group: not Researchers });
        Entity guest = Realm.World.CreateHuman(0, 0, 0, 1, other.id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, guest);
        TownSystem.AttachStaff(shed, guest, 0);
        // Only who has learnt to think can study, whoever sits in the shed.
        Assert.Empty(SubForm.GetResearcherList(false));

        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 50;
        var menu = (ResearchSelect)realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        realm.Choose(menu.CreateResearchVector(0, levelAscendingOrder: true).FindIndex(study => !study.data.isFound));
        // A study that nobody has found yet can't be begun.
        Assert.Same(menu, Realm.Top);
    }

    [Fact]
    public void Buildings_are_listed_by_town_and_shown_on_the_map()
    {
        using var realm = new Realm(0);
        Entity other = realm.Build(MapChipData.CATEGORY_TOWER);
        realm.Build(MapChipData.CATEGORY_TOWER);
        Entity tower = Realm.World.GetSystem<FacilitySystem>().GetFacilityList().Last(e => e.mapChip.data == other.mapChip.data);
        realm.Open(SubForm.CreateBuildingList());
        realm.Run.Step(10);
        SubForm.BuildingListModel model = new([other, tower], tower.mapChip.data.name, 2, 1);
        realm.Open(SubForm.CreateBuildingList(model));
        realm.Run.Step(10);
        realm.Choose(1);
        // A press on a building in the list goes to it, and opens its page.
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_LOOKOUT_SETTING, 100, seconds: 20));
        // Each line leads to its own building.
        Assert.Same(tower, ((LookoutSetting)Realm.Top!).building_);
    }

    /// <summary>A town hall wants parts that nobody finds on the ground.</summary>
    [Fact]
    public void Missing_parts_lead_to_the_shop_that_sells_them()
    {
        using var realm = new Realm(0);
        Entity hall = LetGrow(realm);
        // A hall of a high rank wants parts for its next one.
        Assert.NotEmpty(FacilitySystem.FindMissingLvupItems(hall));
        MapChipData shop = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_MATRIAL_SHOP)!;
        ResearchData study = Data.researchData.First(row => Script.Brings(row?.effectScript, chip => chip == shop));
        study.Find(false);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        realm.Press(Canvas.KEY_USER1);
        // Who can't build the shop yet hears which study brings it.
        Assert.Contains(study.nameText, Assert.IsType<MessageDialog>(Realm.Top).text_);
        Realm.State.PopAllSubForms();

        shop.AddStock(1);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        realm.Press(Canvas.KEY_USER1);
        // Who could build the shop is told to do so.
        Assert.IsType<MessageDialog>(Realm.Top);
        realm.Run.Step(5);
        Realm.State.PopAllSubForms();

        realm.Build(MapChipData.CATEGORY_MATRIAL_SHOP);
        GrownRealm.ClearFog(Realm.World);
        for (int i = 0; i < 2; i++) towns.TownTests.FoundSecondTown(realm);
        foreach (Entity town in Realm.World.GetSystem<TownSystem>().townsCache)
        {
            town.parameter[Param.Rank].exp = town.parameter[Param.Rank].maxExp;
            foreach (Cost cost in town.town.townhall.facility.data.GetLvupCosts(0)) Param.SetValue(town, cost.PointType, cost.Value, force: true);
        }
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        // Where a town can't rise yet, its page doesn't offer to raise the two others.
        Assert.DoesNotContain(SubForm.LT("All <0> towns", 2), realm.Read());
        realm.Press(Canvas.KEY_USER1);
        // Once a shop for parts stands, the page of a hall that lacks parts leads to that shop.
        Assert.True(realm.Run.Await(() => Realm.Top is MaterialShop, 100, seconds: 20));
        foreach (ItemData part in FacilitySystem.FindMissingLvupItems(hall)) part.AddStock(99);
        Realm.Top!.Pop();
        realm.Run.Step(2);
        // Whoever has bought a part is back where it's needed, and all towns can rise at once.
        Assert.IsType<LevelupConfirm>(Realm.Top);
        Assert.Contains(SubForm.LT("All <0> towns", 3), realm.Read());
    }

    private static (Entity Thinker, Entity Shed) SendThinkerToShed(Realm realm)
    {
        Entity shed = realm.Sample!.Find(MapChipData.CATEGORY_LAB)!, thinker = realm.People.First(e => e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH));
        TownSystem.AttachStaff(shed, thinker, 0);
        return (thinker, shed);
    }

    [Fact]
    public void Whoever_calls_a_thinker_away_from_a_study_hears_that_its_material_is_lost()
    {
        using var realm = new Realm();
        (Entity thinker, Entity shed) = SendThinkerToShed(realm);
        Realm.StartStudy(thinker, shed);
        realm.Open(new ResearcherSetting(shed));
        realm.Press(Canvas.KEY_USER2);
        Assert.Contains("is lost", Realm.Top!.text_);
    }

    [Fact]
    public void A_study_that_lost_its_shed_does_not_begin_and_keeps_its_material()
    {
        using var realm = new Realm();
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        (Entity thinker, Entity shed) = SendThinkerToShed(realm);
        var menu = (ResearchSelect)realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        Research study = menu.CreateResearchVector(0, levelAscendingOrder: true)[0];
        studies.AttachResearcher(study, thinker);
        study.points = [study.data.GetCost(0), study.data.GetCost(1)];
        study.state = Research.State.Startable;
        Realm.State.PopAllSubForms();
        Assert.True(DestructSystem.DestructChip(shed, addStock: false, smoke: false, playSe: false));
        realm.Live(20);
        realm.Open(menu = (ResearchSelect)SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        menu.select_ = menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(study);
        menu.scrollList_!.SetCursorIndex(menu.select_);
        // Who wants to begin a study whose shed is gone hears that one is missing.
        Assert.True(Realm.IsAnswered(() => realm.Press(Canvas.KEY_USER1)));
        // What was put into a study waits for the next shed.
        Assert.Equal((Research.State.Startable, study.data.GetCost(0)), (study.state, study.points![0]));
    }

    [Fact]
    public void A_plan_that_is_used_up_opens_no_tool()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        int used = Enumerable.Range(0, 100).First(card => build.GetChip(card) is { facilityData.infiniteStock: false });
        // There are no cards of what the player doesn't know yet.
        Assert.DoesNotContain(Enumerable.Range(0, 200).Select(build.GetChip), chip => chip is { isFound: false });
        // The price of a plan stands on its card.
        List<string> cards = realm.Read();
        MapChipData[] priced = [.. Enumerable.Range(0, 4).Select(build.GetChip).OfType<MapChipData>().Where(chip => chip.facilityData.GetFirstCost() > 0)];
        Assert.NotEmpty(priced);
        Assert.All(priced, chip => Assert.Contains(chip.facilityData.GetFirstCost().ToString(), cards));
        build.GetChip(used)!.facilityData.AddStock(77);
        // In the build menu, a building's card says how many of that building are in stock.
        Assert.Contains("x" + build.GetChip(used)!.facilityData.stock, realm.Read());
        build.GetChip(used)!.facilityData.SubStock(100);
        build.select2_ = used;
        build.scrollList_!.MoveTo(used);
        realm.Press(Canvas.KEY_SELECT);
        // A plan that is used up opens no tool, and somebody says so over the menu.
        Assert.True(FormManager.GetInstance().GetFormIndex(build) >= 0);
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top?.type_);
    }

    [Fact]
    public void What_the_player_lacks_comes_last_and_arrows_lead_to_the_next_town()
    {
        using var realm = new Realm();
        Entity neighbour = realm.FoundNeighbour();
        var build = (Build)realm.Open(new Build());
        build.OpenTab(1);
        MapChipData[] cards = GetCards();
        MapChipData first = cards.First(chip => !chip.facilityData.infiniteStock);
        Array.ForEach(cards, card => card.AddStock(1));
        first.facilityData.SubStock(first.stock);
        build = (Build)realm.Open(new Build());
        build.OpenTab(1);
        Assert.True(GetCards()[^1] == first, "What is used up stands before what one has.");

        build.SetTouchValue(GameView.VALUE_TOWN, 1);
        realm.Run.Step(3);
        Assert.True(Realm.World.GetSystem<TownSystem>().currentTown == neighbour, "The arrows of the build menu lead to no other town.");
        realm.ChooseEntry(Array.FindIndex(GetCards(), card => card.facilityData.hasStock));
        // What the player builds for another town is placed there.
        Assert.Same(neighbour, Realm.World.GetSystem<TownSystem>().FindTownAtCursor());

        MapChipData[] GetCards() => [.. Enumerable.Range(0, 200).Select(build.GetChip).OfType<MapChipData>()];
    }

    [Fact]
    public void The_way_back_from_a_plan_leads_to_its_menu_once()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(5);
        // Who chooses a plan looks for a place on the map.
        Assert.Equal((null, true), (Realm.Top, Realm.State.frmGame.IsCursorState));
        realm.Press(Canvas.KEY_SOFT3);
        realm.Run.Step(5);
        // Who goes back instead of choosing a place on the map is in the build menu again.
        Assert.Same(build, Realm.Top);
        realm.Press(Canvas.KEY_SOFT2);
        realm.Run.Step(5);
        // From the menu the way back leads to the map.
        Assert.Equal((null, false), (Realm.Top, Realm.State.frmGame.IsCursorState));
    }

    [Fact]
    public void A_plan_is_new_until_it_has_been_seen()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        const string Badge = "new-badge-sheet.png";
        MapChipData plan = build.GetChip(0)!;
        foreach (MapChipData? chip in Data.mapChipData) chip?.new_ = false;
        // The tab of a new plan has a badge while another tab is open.
        build.OpenTab(1);
        realm.Run.Step(2);
        Assert.DoesNotContain(Badge, realm.ReadPictures());
        plan.new_ = true;
        Assert.Contains(Badge, realm.ReadPictures());
        build.OpenTab(0);
        realm.Run.Step(2);
        // The card of a new plan has a badge, too.
        Assert.Equal((true, 2), (AppData.IsNewlyOwned(plan), realm.CountSigns(ResCom.NewBadge, -1)));
        realm.Press(Canvas.KEY_SOFT2);
        // What has been seen is no longer new.
        Assert.Null(Realm.Top);
        Assert.False(AppData.IsNewlyOwned(plan));
    }

    [Fact]
    public void Cards_keep_their_places_while_one_builds_and_what_is_used_up_comes_last_in_the_next_menu()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        MapChipData[] before = GetCards();
        // There are no cards of what the player doesn't know yet.
        Assert.All(before, card => Assert.True(card.isFound));
        MapChipData used = before.First(card => !card.facilityData.infiniteStock);
        build.select2_ = Array.IndexOf(before, used);
        build.scrollList_!.MoveTo(build.select2_);
        realm.Press(Canvas.KEY_SELECT);
        used.facilityData.SubStock(100);
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SOFT3);
        realm.Run.Step(5);
        // Who comes back from placing a building finds all cards where they were.
        Assert.Equal((build, true), (Realm.Top, before.SequenceEqual(GetCards())));
        Realm.State.PopAllSubForms();
        build = (Build)realm.Open(new Build());
        // When the build menu is opened anew, the cards of all that can be built come first, in the usual order, and one of them is chosen.
        Assert.Equal(before.OrderBy(card => !card.facilityData.hasStock).ThenBy(card => card.sortId), GetCards());
        Assert.True(build.GetChip(build.select2_)!.facilityData.hasStock);

        MapChipData[] GetCards() => [.. Enumerable.Range(0, 100).Select(build.GetChip).OfType<MapChipData>()];
    }

    [Fact]
    public void A_carter_is_chosen_with_a_town_and_a_cargo()
    {
        using var realm = new Realm();
        Entity park = realm.Sample!.Find(MapChipData.CATEGORY_CART_PARK)!, other = realm.FoundNeighbour();
        SubForm menu = realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Press(Canvas.KEY_USER1);
        var list = (ResidentList)Realm.Top!;
        Entity carter = list.residents_.First(e => list.CanSelectResident(e, null));
        realm.Choose(list.residents_.IndexOf(carter));
        // A cart's own town isn't among those to choose from.
        Param.SetValue(other, Param.Iron, 321, force: true);
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal(Realm.World.GetSystem<TownSystem>().townsCount - 1, Realm.Top!.scrollList_!.elementsNum);
        // In the list of towns for a cart, each town shows the material that it has most of.
        Assert.Contains(realm.Read(), text => text.EndsWith(" 321"));
        realm.Choose(0);
        realm.Press(Canvas.KEY_USER3);
        realm.Choose(1);
        // Each choice leads back to the cart's page, which shows it, and nobody leaves before the player says so.
        Assert.Same(menu, Realm.Top);
        List<string> page = realm.Read();
        Assert.Contains(carter.human.name, page);
        Assert.Contains(other.town.shownName, page);
        Assert.Null(park.facility.staffs[0]);
        realm.Press(Canvas.KEY_SELECT);
        // Now the carter goes to the chosen town for the chosen goods.
        Assert.Equal((carter, other.id, Param.Wood), (park.facility.staffs[0], carter.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1),
            carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID]));

        // The page remembers what was chosen.
        const int Goods = 6;
        Realm.State.AddItem(other, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }), 3);
        realm.Open(SubForm.CreateStaffAssignForm(park)!);
        Assert.Contains(other.town.shownName, realm.Read());
        realm.Press(Canvas.KEY_USER3);
        Realm.Top!.scrollList_!.MoveTo(Goods);
        // The choice tells how much the town has of each thing, and food doesn't count among other goods.
        Assert.Single(realm.Read(), text => text == "3");
        realm.Choose(Goods);
        realm.Press(Canvas.KEY_SELECT);
        // A cart that fetches goods brings either food or all else.
        Assert.Equal((Param.Item, ItemData.FLAG_TRANSPORT_EXCEPT_FOOD), (carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID], carter.ai.bi[BKI.TRANSPORT_CARGO_OPTION]));
    }

    /// <summary>What was put in is lost, so each way out of a study asks first.</summary>
    [Fact]
    public void A_thinker_is_chosen_fills_the_study_and_leaves_it_only_when_the_player_says_so()
    {
        using var realm = new Realm();
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        (Entity thinker, Entity shed) = SendThinkerToShed(realm);
        for (int type = 0; type < 7; type++) Param.SetValue(realm.Town, type, 0, force: true);
        var menu = (ResearchSelect)realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        Research study = menu.CreateResearchVector(0, levelAscendingOrder: true)[0];
        realm.Press(Canvas.KEY_SELECT);
        // A press on a study asks who shall do it.
        Assert.IsType<ResearcherSelect>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        // Who is chosen for a study waits until all its material is in.
        Assert.Equal((Research.State.PreparingPoints, thinker.id), (study.state, study.researcherId));

        // Each of its two materials has a button, and the line takes both.
        int row = menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(study);
        // When the town has no material to put into a study, the player is told so.
        Assert.All((int[])[Canvas.KEY_USER1, Canvas.KEY_USER2], key => Assert.True(Realm.IsAnswered(() => Press(key))));
        // Each button puts in what the town has of its material.
        Param.SetValue(realm.Town, study.data.GetCostType(0), 2, force: true);
        Press(Canvas.KEY_USER2);
        Assert.Equal((2, 0), (study.points![0], study.points[1]));
        if (study.data.GetCostType(1) is not -1 and var second)
        {
            Param.SetValue(realm.Town, second, 1, force: true);
            Press(Canvas.KEY_USER3);
            Assert.Equal(1, study.points[1]);
        }
        Param.SetValue(realm.Town, study.data.GetCostType(0), 1, force: true);
        Press(Canvas.KEY_USER1);
        // A press on the study's line puts in what the town has of both materials.
        Assert.Equal(3, study.points[0]);
        // The page tells how many thinkers there are, and how many of them have a study.
        Assert.Contains(Language.LT("担当者: <0>/<1>", "1\t1"), realm.Read());
        // The list tells who waits for material: they can still be given another study.
        realm.Open(SubForm.CreateResearcherSelect());
        Assert.Contains("Waits for material", realm.Read());
        // The list of thinkers says that whoever studies does nothing else.
        Assert.Contains(Language.LT("研究中は他のことはできなくなります。"), realm.Read());
        Realm.Top!.Pop();
        realm.Run.Step(3);

        SubForm work = realm.Open(SubForm.CreateResearcherSetting(shed));
        realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_SELECT);
        // Nobody leaves the shed, nor their study, before the player says yes.
        Assert.Equal((work, thinker, Research.State.PreparingPoints), (Realm.Top, shed.facility.staffs[0], study.state));
        realm.Press(Canvas.KEY_USER2);
        realm.Agree();
        // Who leaves the shed gives up their study.
        Assert.Equal((null, Research.State.None), (shed.facility.staffs[0], study.state));
        realm.Press(Canvas.KEY_USER1);
        // The page of an empty Thinking Shed leads to the people who could work there.
        var list = Assert.IsType<ResidentList>(Realm.Top);
        realm.Choose(list.residents_.IndexOf(thinker));
        // The player can put somebody into the empty shed.
        Assert.Same(thinker, shed.facility.staffs[0]);

        Realm.State.PopAllSubForms();
        studies.AttachResearcher(study, thinker);
        realm.Open(menu = (ResearchSelect)SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        row = menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(study);
        Press(Canvas.KEY_USER4);
        realm.Press(Canvas.KEY_SELECT);
        // No study is given up before the player says yes.
        Assert.Equal(Research.State.PreparingPoints, study.state);
        study.points![0] = 1;
        Press(Canvas.KEY_USER4);
        realm.Agree();
        // Once the player says yes, the study is given up.
        Assert.Equal(Research.State.None, study.state);
        Assert.True(study.points[0] == 0, "what was put into a study is lost with it");

        studies.AttachResearcher(study, thinker);
        for (int type = 0; type < 7; type++) Param.SetValue(realm.Town, type, 100_000, force: true);
        Realm.State.AddCoin(10_000, system.coin.MyCoin.LOGTYPE_GAME);
        row = menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(study);
        // Below the list stands that a study could begin, but hasn't yet.
        Assert.Contains(Language.LT("Not begun yet: touch <0>.", Language.LT("開始")), realm.Read());
        // When all its material is there, one press begins a study.
        Press(Canvas.KEY_USER1);
        Assert.Equal(Research.State.Running, study.state);
        realm.Open(SubForm.CreateResearcherSelect());
        // Where everybody studies already, nobody can be chosen, and the player is told why.
        Assert.Contains(realm.Read(), text => text.Contains("All of them study already"));
        Realm.Top!.Pop();
        realm.Run.Step(3);
        int glints = Realm.State.GetCoin(), price = ResearchSystem.CalcCostToCompleteImmediately(study);
        row = menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(study);
        Press(Canvas.KEY_USER1);
        realm.Agree();
        // Glints end a study at once, for the price that was told.
        Assert.Equal((true, glints - price), (study.state != Research.State.Running, Realm.State.GetCoin()));

        void Press(int key)
        {
            menu.select_ = row;
            menu.scrollList_!.SetCursorIndex(row);
            realm.Press(key);
        }
    }

    [Fact]
    public void Studies_are_sorted_by_kind_and_level_and_come_back_at_once_for_glints()
    {
        using var realm = new Realm();
        realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        var menu = (ResearchSelect)Realm.Top!;
        int all = menu.scrollList_!.elementsNum, listed = 0;
        for (int tab = 1; tab < ResearchSelect.RESEARCH_CATEGORY_END; tab++)
        {
            realm.Press(Canvas.KEY_USER6);
            listed += menu.scrollList_.elementsNum;
            // Each tab holds the studies of one kind.
            Assert.All(menu.CreateResearchVector(tab, levelAscendingOrder: true), study => Assert.Equal(tab - 1, study.data.category));
        }
        // Each study is on the tab of one kind, and on no other.
        Assert.Equal(all, listed);
        realm.Press(Canvas.KEY_USER6);
        List<Research> studies = menu.CreateResearchVector(0, levelAscendingOrder: true);
        // The simplest study comes first.
        Assert.Same(studies[0], FindFirst());
        // A study that only waits for the player to begin it stands before all others.
        studies[^1].state = Research.State.Startable;
        Assert.Same(studies[^1], menu.CreateResearchVector(0, levelAscendingOrder: true)[0]);
        studies[^1].state = Research.State.None;
        // The page tells how much a study still takes: what was put in before counts.
        List<string> figures = realm.Read();
        int cost = studies[0].data.GetCost(0), rest = Enumerable.Range(1, cost).First(number => !figures.Contains(number.ToString()));
        studies[0].points = [cost - rest, 0];
        Assert.Contains(rest.ToString(), realm.Read());
        // Each study tells what it brings.
        Assert.All(studies, study => Assert.NotEqual("", ResearchSelect.DescribeGain(study.data)));
        Research highest = studies.Skip(1).First(study => study.data.LevelUp());
        realm.Press(Canvas.KEY_SOFT1);
        // The player can turn the order around.
        Assert.Same(highest, FindFirst());

        Research again = studies.First(study => study.data.rebirthTimeSeconds > 0);
        (again.state, again.rebirthFinishTimeMs) = (Research.State.Rebirth, AppData.GetTimeMillis() + 3_600_000);
        Realm.State.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin(), price = ResearchSystem.CalcCostToRebirthImmediately(again);
        Realm.State.PopAllSubForms();
        realm.Open(menu = (ResearchSelect)SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        realm.Choose(menu.CreateResearchVector(0, levelAscendingOrder: true).IndexOf(again));
        realm.Agree();
        // Glints bring back a study that rests, for no more than was told.
        Assert.Equal(Research.State.None, again.state);
        Assert.InRange(glints - Realm.State.GetCoin(), 1, price);

        // The topmost study on the page.
        Research FindFirst() => realm.Read().Select(text => studies.Find(study => text.Contains(study.data.name))).First(study => study != null)!;
    }

    [Fact]
    public void The_list_of_buildings_leads_from_a_kind_to_each_of_them()
    {
        using var realm = new Realm(0);
        Entity lab = realm.Build(MapChipData.CATEGORY_LAB);
        realm.Build(MapChipData.CATEGORY_LAB);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER);
        MapChipData site = Data.mapChipData.First(chip => chip is { category: MapChipData.CATEGORY_JOB, type: MapChipData.TYPE_BUILDING });
        // Somewhere on the town's ground a building site can be laid out.
        Assert.Contains(CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, realm.Town.town.width, realm.Town.town.height, Direction.DOWN), cell =>
            ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, site)
                && ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, site, [cell], constructStart: true));
        var kinds = (BuildingList)realm.Open(SubForm.CreateBuildingList());
        List<string> page = realm.Read();
        // The list tells what stands in the town, and which town it is.
        Assert.Contains(tower.mapChip.data.name, page);
        Assert.Contains(page, text => text.Contains(realm.Town.town.shownName));
        // In the list of buildings, what there's only one of comes first.
        Assert.True(page.IndexOf(tower.mapChip.data.name) < page.IndexOf(lab.mapChip.data.name));
        // What is still being built isn't in the list of buildings.
        Assert.DoesNotContain(site.name, page);
        // What stands outside of all towns has a page of its own.
        realm.Press(Canvas.KEY_RIGHT);
        Assert.DoesNotContain(tower.mapChip.data.name, realm.Read());
        realm.Press(Canvas.KEY_LEFT);
        int rows = kinds.scrollList_!.elementsNum;
        // Each kind of building has a line of its own.
        Assert.True(rows > 1);
        // Above the first line comes the last.
        realm.Press(Canvas.KEY_UP);
        Assert.Equal(rows - 1, kinds.scrollList_.GetCursorIndex());
        realm.Press(Canvas.KEY_DOWN);
        // Below the last line comes the first.
        Assert.Equal(0, kinds.scrollList_.GetCursorIndex());
        // Each line leads to buildings of another kind, with the place of each.
        List<string>[] lists = [.. Enumerable.Range(0, rows).Select(Open)];
        Assert.All(Realm.World.GetSystem<FacilitySystem>().GetFacilityList().Where(e => e.mapChip.data == lab.mapChip.data), e =>
            Assert.Contains(e.cell.xi + ",", lists.First(list => list.Contains(lab.mapChip.data.name))));
        realm.Choose(Array.FindIndex(lists, list => list.Contains(tower.mapChip.data.name)));
        realm.Choose(0);
        // Each building in the list opens its own page.
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_LOOKOUT_SETTING, 100, seconds: 20));

        List<string> Open(int row)
        {
            realm.Choose(row);
            List<string> list = realm.Read();
            Realm.Top!.Pop();
            realm.Run.Step(3);
            return list;
        }
    }

    [Fact]
    public void Each_card_of_the_hammer_opens_its_tool()
    {
        using var realm = new Realm();
        (int Category, int State)[] tools = [(MapChipData.CATEGORY_LAND, GameForm.STATE_LAND_PLACE), (MapChipData.CATEGORY_DESTRUCT, GameForm.STATE_DESTRUCT),
            (MapChipData.CATEGORY_REPLACE, GameForm.STATE_REPLACE), (MapChipData.CATEGORY_TOWER, GameForm.STATE_BUILD),
            (MapChipData.CATEGORY_RECLAIM, GameForm.STATE_BUILD)];
        var keys = new KeyHands(realm.Run);
        foreach ((int category, int state) in tools)
        {
            var build = (Build)realm.Open(new Build());
            int card = -1;
            for (int tab = 0; card == -1; tab++)
            {
                // Each tool has its card on one of the tabs.
                Assert.InRange(tab, 0, 3);
                build.OpenTab(tab);
                card = Enumerable.Range(0, 100).FirstOrDefault(i => build.GetChip(i)?.category == category, -1);
            }
            build.GetChip(card)!.AddStock(1);
            build.select2_ = card;
            build.scrollList_!.MoveTo(card);
            realm.Press(Canvas.KEY_SELECT);
            // A card opens its own tool on the map.
            Assert.Equal((state, null), (Realm.State.frmGame.state_, Realm.Top));
            MapChipData tool = build.GetChip(card)!;
            int openTab = build.select_;
            for (int i = 0; i < 3 && Realm.Top == null; i++) keys.Press(KeyCode.Escape);
            // Who puts the tool away comes back to the build menu.
            Assert.Same(build, Realm.Top);
            Realm.State.PopAllSubForms();
            realm.Open(build = new Build());
            // The build menu opens on the tab where the player was last.
            Assert.Equal(openTab, build.select_);
            // The card that was used last is chosen when the build menu opens again.
            Assert.Same(tool, build.GetChip(build.select2_));
            Realm.State.PopAllSubForms();
        }
    }

    [Fact]
    public void A_purchase_goes_to_a_town_with_room_or_isnt_made()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 100);
        (Entity Town, int Count)? bought = null;
        realm.Open(new ItemTown([(food, 1)], (town, count) => bought = (town, count)));
        realm.Press(Canvas.KEY_SOFT2);
        // Who goes back buys nothing.
        Assert.Equal((null, null), (Realm.Top, bought));

        SubForm choice = realm.Open(new ItemTown([(food, 1)], (town, count) => bought = (town, count)));
        Realm.State.AddItem(other, food, Realm.State.GetRoom(other, food));
        bool isOther = choice.page_ == Array.IndexOf(Realm.World.GetSystem<TownSystem>().townsCache, other);
        if (!isOther) realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // Where there's no room nothing is bought, and the player is told so.
        Assert.Null(bought);
        Assert.IsType<MessageDialog>(Realm.Top).Pop();
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_RIGHT);
        // Buttons set how many are bought: one more, and one less again.
        realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((realm.Town, 2), bought);

        // Below one comes the most that can be bought, and above that one again.
        choice = realm.Open(new ItemTown([(food, 1)], (town, count) => bought = (town, count)));
        int most = Realm.State.GetMostToBuy(realm.Town, food, realm.Town);
        Assert.True(most > 2);
        realm.Press(Canvas.KEY_USER1);
        Assert.Contains(realm.Read(), text => text.EndsWith(" " + AppData.GetTownPrice(food, most)));
        realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((realm.Town, 1), bought);
    }

    [Fact]
    public void A_present_that_is_too_large_for_a_town_is_shared()
    {
        using var realm = new Realm();
        Entity other = realm.Sample!.FoundNeighbour();
        ItemData[] food = [.. Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }).Take(2)];
        int room = Math.Min(Realm.State.GetRoom(realm.Town, food[0]), Realm.State.GetRoom(other, food[0]));
        int[] before = [.. food.Select(Count)];
        realm.Open(new ItemTown([(food[0], room), (food[1], room)]));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(before.Select(count => count + room), food.Select(Count));

        int Count(ItemData item) => Realm.State.GetItemStock(realm.Town, item) + Realm.State.GetItemStock(other, item);
    }

    [Fact]
    public void A_building_that_lacks_a_thing_stays_at_its_level()
    {
        using var realm = new Realm(0);
        Entity hall = LetGrow(realm);
        for (int material = Param.Grass; material <= Param.MagicStone; material++) Param.SetValue(realm.Town, material, 100_000, force: true);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        string missing = Language.Enumerate([.. FacilitySystem.FindMissingLvupItems(hall).Select(item => item.name)]);
        // The page names all that's missing.
        Assert.Contains(realm.Read(), text => text.Contains(missing) && text.Length > missing.Length);
        realm.Press(Canvas.KEY_SELECT);
        // While a thing for its next level is missing, a building doesn't rise.
        Assert.False(hall.facility.isUpgrading);
        // The player is told why a building can't rise to its next level.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top?.type_);
    }

    /// <summary>Before anything is paid.</summary>
    [Fact]
    public void Who_raises_a_hall_or_a_building_reads_what_that_takes_and_brings()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall, tower = realm.Build("Lookout");
        List<string> page = Open(hall);
        Assert.Contains(page, text => text.Contains("Rank 1 → 2"));
        // The page of the next rank tells how many more people there's room for.
        Assert.Contains($"Residents: {Data.rankData[1].maxResidents} → {Data.rankData[2].maxResidents}", page);
        // The page names the new kind of building that some ranks bring.
        (MapChipData plan, int rank) = Data.mapChipData.Where(row => row is { isFound: false }).Select(row => (row, InfoSystem.FindRankThatBrings(row) ?? 0))
            .First(found => found.Item2 > 2);
        Param.SetValue(realm.Town, Param.Rank, rank - 1, force: true);
        Realm.RepeatWhile(() => hall.facility.data.level < rank - 1, () => hall.facility.data.Levelup());
        Assert.Contains("Soon: " + plan.name, Open(hall));
        plan.Find(false);
        // A plan that another town has brought already isn't announced as new.
        Assert.DoesNotContain("Soon: " + plan.name, Open(hall));
        // The page that raises a building tells which level the building has.
        Assert.Contains(Open(tower), text => text.Contains($"{tower.mapChip.data.name} Lv.1/"));

        List<string> Open(Entity building)
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateFacilityLvupConfirm(building));
            List<string> page = realm.Read();
            // The page tells what the next level takes.
            Assert.Contains(page, text => text.StartsWith("Takes "));
            Assert.All(building.facility.data.GetLvupCosts(building.facility.limitLevel), cost => Assert.Contains(cost.Value.ToString(), page));
            return page;
        }
    }

    [Fact]
    public void The_hall_tells_of_its_town_and_gives_it_another_name()
    {
        using var realm = new Realm(3);
        realm.Town.town.name = "Puddle";
        SubForm page = realm.Open(SubForm.CreateFacilityInfo(realm.Town.town.townhall));
        List<string> texts = realm.Read();
        Assert.Contains("Puddle", texts);
        // The hall tells how many people the town has, and how many it has room for.
        Assert.Contains($"4/{TownSystem.GetMaxResidents(realm.Town)}", texts);
        realm.Press(Canvas.KEY_USER1);
        realm.Write("Mud");
        // The player can give the town another name, and reads it there at once.
        Assert.Contains("Mud", realm.Town.town.name);
        Assert.Same(page, Realm.Top);
        page.scrollList_?.ResetScroll();
        List<string> renamed = realm.Read();
        Assert.Contains(realm.Town.town.shownName.TrimEnd('\b'), renamed);
        Assert.DoesNotContain("Puddle", renamed);
    }

    [Fact]
    public void A_building_between_towns_belongs_to_one_and_changes_it_for_glints()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour(), port = realm.Sample!.Find(MapChipData.CATEGORY_TOWER)!;
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin();
        port.facility.belongTown = realm.Town;
        realm.Open(SubForm.CreateBelongTownSelect(port));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // Nothing changes before the player says yes.
        Assert.Same(realm.Town, port.facility.belongTown);
        realm.Agree();
        // For 20 glints the building goes to the other town.
        Assert.Equal((other, glints - 20, null), (port.facility.belongTown, Realm.State.GetCoin(), Realm.Top));
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(other);
        realm.Open(SubForm.CreateBuildingList());
        // The list of buildings is that of the town in view.
        Assert.Contains(realm.Read(), text => text.EndsWith(": " + other.town.shownName));
        Realm.State.PopAllSubForms();
        // A building that belongs to no town yet gets one for nothing.
        port.facility.belongTown = null;
        realm.Open(SubForm.CreateBelongTownSelect(port));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((true, glints - 20), (port.facility.belongTown != null, Realm.State.GetCoin()));
    }
}
