using model.research;

namespace tests.menus;

public class TownMenuTests
{
    private const int Researchers = 6;

    [Fact]
    public void A_carter_is_told_where_to_go_and_retires()
    {
        using var realm = new Realm(1);
        Entity park = realm.Build(MapChipData.CATEGORY_CART_PARK), carter = realm.People[0];
        SubForm menu = realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        // Nobody is chosen yet.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(menu, Realm.Top);
        (((CartSetting)menu).carter_, ((CartSetting)menu).town_) = (carter, realm.Town);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Null(Realm.Top);
        Assert.Equal(carter, park.facility.staffs[0]);
        Assert.Equal(realm.Town.id, carter.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1));

        carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID] = Param.Wood;
        realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(Param.Wood, carter.ai.bi[BKI.TRANSPORT_CARGO_PARAM_ID]);

        realm.Open(SubForm.CreateStaffAssignForm(park)!);
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_USER4);
        Assert.Null(park.facility.staffs[0]);
        Assert.False(carter.ai.bl.ContainsKey(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID));
        Assert.Null(SubForm.CreateStaffAssignForm(realm.Town.town.townhall));
    }

    [Theory]
    [InlineData(MapChipData.CATEGORY_MINE)]
    [InlineData(MapChipData.CATEGORY_TOWER)]
    public void Whoever_is_chosen_for_a_building_works_there(int category)
    {
        using var realm = new Realm(12);
        Entity building = realm.Build(category);
        int mining = Data.skillData.First(row => row?.type == SkillData.TYPE_MINING).id;
        foreach (Entity human in realm.People) human.skill.SetSkillAt(0, mining, human, force: true, changeStock: false);
        realm.Open(SubForm.CreateStaffAssignForm(building)!);
        realm.Press(Canvas.KEY_SELECT);
        var list = Assert.IsType<ResidentList>(Realm.Top);
        list.select_ = list.residents_.FindIndex(e => realm.People.Contains(e) && list.CanSelectResident(e, null));
        Entity chosen = list.residents_[list.select_];
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(chosen, building.facility.staffs[0]);

        // Who takes the place over sets the other one free, until it's given up.
        Entity next = realm.People.First(e => e != chosen);
        TownSystem.AttachStaff(building, next, 0);
        Assert.Equal((-1, building.id), (chosen.human.staffId, next.human.staffId));
        realm.Press(category == MapChipData.CATEGORY_MINE ? Canvas.KEY_USER1 : Canvas.KEY_USER2);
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
        Assert.Equal(0, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Param.SetValue(realm.Town, research.data.GetCostType(1), 1, force: true);
        Assert.Empty(ResearchSystem.FindMissing(research));
        Param.SetValue(realm.Town, research.data.GetCostType(1), 0, force: true);
        Assert.Equal([type, research.data.GetCostType(1)], ResearchSystem.FindMissing(research));
        Param.SetValue(realm.Town, type, 5, force: true);
        Assert.Equal(1, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Assert.Equal(-1, ((ResearchSelect)menu).AddResearchPoint(research, 0));
        Assert.Equal(4, Realm.State.GetPoint(type));

        // Tables change, and what was put in before may be enough by now.
        research.points![1] = research.data.GetCost(1) + 1;
        Assert.Equal(Research.State.PreparingPoints, research.state);
        Assert.Equal(-1, ((ResearchSelect)menu).AddResearchPoint(research, 1));
        Assert.Equal(Research.State.Startable, research.state);
    }

    [Fact]
    public void A_study_brings_what_it_was_for()
    {
        using var realm = new Realm(1);
        GrownRealm.LetNobodyTalk();
        Research research = Realm.World.GetSystem<ResearchSystem>().researches.First(r => r.data.effectScript is [[(int)Script.Type.Building, ..]]);
        MapChipData building = Data.mapChipData[research.data.effectScript![0][1]];
        int had = building.facilityData.stock;
        Entity thinker = realm.People[0];
        thinker.skill.SetSkillAt(0, Data.skillData.First(row => row is { type: SkillData.TYPE_RESEARCH }).id, thinker, force: true, changeStock: false);
        thinker.ai.bl[BKL.LAB_ENTITY_ID] = realm.Build(MapChipData.CATEGORY_LAB).id;
        research.researcherId = thinker.id;
        research.points = [research.data.GetCost(0), research.data.GetCost(1)];
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        Assert.True(studies.StartResearch(research));
        studies.Update(0);
        Assert.Equal(Research.State.Running, research.state);
        realm.Live(100);
        Realm.State.delayEvents_.Clear();
        research.finishTimeMs = 1;
        // It's told in passing, and the building is there already.
        InfoSystem edge = Realm.World.GetSystem<InfoSystem>();
        Assert.True(realm.Run.Await(() => edge.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup) != null || Realm.Top != null, 30));
        Assert.Null(Realm.Top);
        Assert.Equal((true, had + research.data.effectScript[0][2]), (building.isFound, building.facilityData.stock));
        // It would be paid for anew.
        Assert.Equal([0, 0], research.points);
        Assert.True(Realm.Counts(Script.Type.ResearchCount));

        // Some can be done again, after a while.
        Research again = studies.researches.First(r => r.data.rebirthTimeSeconds > 0);
        (again.state, again.researcherId) = (Research.State.Running, thinker.id);
        studies.CompleteResearch(again);
        Assert.Equal(Research.State.Rebirth, again.state);
        again.rebirthFinishTimeMs = 1;
        studies.Update(0);
        Assert.Equal(Research.State.None, again.state);
    }

    /// <summary>So it is in a realm that was saved before they were thought of.</summary>
    [Fact]
    public void Many_studies_are_found_at_once_and_told_on_one_page()
    {
        using var realm = new Realm(0);
        ResearchSystem researches = Realm.World.GetSystem<ResearchSystem>();
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        Research[] due = [.. researches.researches.Where(r => r.data.isUnfound && Realm.State.CheckTerm(r.data.findTermScript, allowNoTerm: true))];
        Assert.True(due.Length > 20);
        realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        Assert.All(due, research => Assert.True(research.data.isFound));
        Assert.Equal(SubForm.TYPE_NEWS, Realm.Top?.type_);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(5);
        Assert.Equal(SubForm.TYPE_RESEARCH_SELECT, Realm.Top?.type_);
    }

    [Fact]
    public void A_thinker_with_a_shed_can_study()
    {
        using var realm = new Realm(0);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        JobData thinker = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Researchers });
        Entity human = Realm.World.CreateHuman(0, 0, 0, 1, thinker.id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, human);
        Assert.Empty(SubForm.GetResearcherList(false));
        realm.Run.Step(200);
        TownSystem.AttachStaff(shed, human, 0);
        Assert.Equal([human], SubForm.GetResearcherList(false));
    }

    [Fact]
    public void Buildings_are_listed_by_town_and_shown_on_the_map()
    {
        using var realm = new Realm(0);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER);
        realm.Open(SubForm.CreateBuildingList());
        realm.Run.Step(10);
        SubForm.BuildingListModel model = new([tower], tower.mapChip.data.name, 1, 1);
        realm.Open(SubForm.CreateBuildingList(model));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_LOOKOUT_SETTING, 100));
        Assert.Same(tower, ((LookoutSetting)Realm.Top!).building_);
    }

    /// <summary>A town hall wants parts that nobody finds on the ground.</summary>
    [Fact]
    public void Missing_parts_lead_to_the_shop_that_sells_them()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall;
        Param.SetValue(realm.Town, Param.Rank, 11, force: true);
        while (hall.facility.data.level < 11) hall.facility.data.Levelup();
        Assert.NotEmpty(FacilitySystem.FindMissingLvupItems(hall));
        MapChipData shop = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_MATRIAL_SHOP)!;
        shop.AddStock(1);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        realm.Press(Canvas.KEY_USER1);
        Assert.IsType<MessageDialog>(Realm.Top);
        realm.Run.Step(5);
        Realm.State.PopAllSubForms();

        realm.Build(MapChipData.CATEGORY_MATRIAL_SHOP);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        realm.Press(Canvas.KEY_USER1);
        Assert.True(realm.Run.Await(() => Realm.Top is MaterialShop, 100));
    }

    [Fact]
    public void A_plan_that_is_used_up_opens_no_tool()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        int used = Enumerable.Range(0, 100).First(card => build.GetChip(card) is { facilityData.infiniteStock: false });
        build.GetChip(used)!.facilityData.SubStock(100);
        build.select2_ = used;
        build.scrollList_!.MoveTo(used);
        realm.Press(Canvas.KEY_SELECT);
        // Somebody says so, over the menu.
        Assert.True(FormManager.GetInstance().GetFormIndex(build) >= 0);
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top?.type_);
    }

    [Fact]
    public void Cards_keep_their_places_while_something_is_used_up()
    {
        using var realm = new Realm(0);
        MapChipData[] before = GetCards();
        // What is only known of comes last.
        Assert.True(before.SkipWhile(card => card.facilityData.hasStock || card.type == MapChipData.TYPE_COMMAND).All(card => !card.facilityData.hasStock));
        MapChipData plot = before.First(card => card is { type: MapChipData.TYPE_COMMAND, facilityData.infiniteStock: false });
        plot.facilityData.SubStock(100);
        Assert.Equal(before, GetCards());
        // As a study would.
        plot.facilityData.AddStock(1);
        Assert.Equal(before, GetCards());

        MapChipData[] GetCards()
        {
            Realm.State.PopAllSubForms();
            var build = (Build)realm.Open(new Build());
            return [.. Enumerable.Range(0, 100).Select(build.GetChip).OfType<MapChipData>()];
        }
    }
}
