namespace tests.world;

/// <summary>What the game says that it will do.</summary>
public class PromiseTests
{
    private static World World => Realm.World;

    [Fact]
    public void Whoever_comes_back_on_another_day_gets_glints_and_a_turn_of_the_slot()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        state.SetStartFlag((int)AppData.StartFlag.SlotHouse, on: true);
        ref long last = ref state.sysSave.lngs![AppData.SYSSAVEL_LAST_LOGIN_DATE];
        int turns = state.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT];
        // The first visit of all isn't paid.
        if (state.sysSave.lngs[AppData.SYSSAVEL_LOGIN_DAILY_COUNT] == 0) state.UpdateLoginDaily();
        for (int day = 1; day <= 4; day++)
        {
            int glints = state.GetCoin();
            last -= 2 * 86400;
            realm.Open(new RealmInfo());
            state.PopAllSubForms();
            for (int i = 0; i < 20 && state.GetCoin() == glints; i++)
            {
                realm.Run.Step(10);
                if (Realm.Top is GetEvent) realm.Press(Canvas.KEY_SELECT);
            }
            // Each new day brings ten glints.
            Assert.Equal(glints + 10, state.GetCoin());
            state.PopAllSubForms();
        }
        // Every third day on which the player comes brings one more turn of the slot, and the fourth one none.
        Assert.Equal(turns + 1, state.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT]);
        // Glints for coming back are given once a day.
        last = AppData.GetTimeSeconds() - 1;
        Assert.False(state.CheckLoginDaily());
    }

    [Fact]
    public void Districts_that_shall_rise_one_day_lie_below_the_sea_until_then()
    {
        using var realm = new Realm(0);
        AreaSystem areas = World.GetSystem<AreaSystem>();
        AreaData[] sunken = Array.FindAll(Data.areaData, row => row.initState == AreaData.STATE_UNPLAYABLE);
        Assert.NotEmpty(sunken);
        Entity district = areas.GetArea(sunken[0])!;
        Vector2D<int>[] cells = [.. CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN)
            .Where(cell => areas.GetArea(cell.x, cell.y) == district)];
        Assert.Equal(cells.Length, CountWater());
        // An older save has it too early.
        MapSystem.ChangeMapChip(World.map, cells[0].x, cells[0].y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!.id);
        World.GetSystem<PatchSystem>().Init(World);
        // Land that rose too early sinks again.
        Assert.Equal(cells.Length, CountWater());
        // A letter raises districts from the sea.
        Realm.State.ExecuteScript([(int)Script.Type.AreaGroupOpen, sunken[0].group]);
        Assert.NotEqual(AreaData.STATE_UNPLAYABLE, district.area.state);
        World.GetSystem<PatchSystem>().Init(World);
        Assert.True(CountWater() < cells.Length);

        int CountWater() => cells.Count(cell =>
            MapSystem.GetMapChip(World.map, cell.x, cell.y, building: false)!.mapChip.data.category == MapChipData.CATEGORY_WATER);
    }

    [Fact]
    public void What_makes_glints_go_further_does_so_in_the_glint_shop()
    {
        using var realm = new Realm(0);
        ItemData[] goods = Array.FindAll(Data.itemData, item => item is { isCoinShopItem: true } && item.GetPrice(SellTarget.User) > 0);
        Assert.NotEmpty(goods);
        int[] before = [.. goods.Select(item => item.coinShopPrice)];
        foreach (ValuableData curio in Data.valuableData)
            if (curio is { bonusType: ValuableData.VALUABLE_TYPE_DIA_COST_DOWN }) curio.AddStock(1);
        // Things in the glint shop cost less by the same share as all else that costs glints.
        Assert.All(goods.Zip(before), pair => Assert.Equal(Realm.State.DiscountCoinCost(pair.Second), pair.First.coinShopPrice));
        Assert.True(goods.Sum(item => item.coinShopPrice) < before.Sum());
    }

    [Theory]
    [InlineData(MapChipData.CATEGORY_MINE)]
    [InlineData(MapChipData.CATEGORY_STAMINA_PUMP)]
    public void A_level_tells_what_a_mine_or_a_pump_gains_and_brings_it(int category)
    {
        using var realm = new Realm(0);
        Param.AddValue(realm.Town, Param.Rank, 11);
        Entity building = realm.Build(category);
        FacilityData row = building.facility.data;
        int store = category == MapChipData.CATEGORY_MINE ? Param.Deposit : Param.StaminaStock, before = row.GetProductCapacity(0);
        int strength = Param.GetMaxValue(building, Param.HP);
        // A mine or pump holds as much as its level says.
        Assert.Equal(before, Param.GetMaxValue(building, store));
        string gain = string.Join(' ', Levelup.Describe(building, row.level + 1, 0));
        FacilitySystem.RaiseLevel(building);
        // A mine or pump of a higher level holds more.
        Assert.True(row.GetProductCapacity(0) > before);
        Assert.Equal(row.GetProductCapacity(0), Param.GetMaxValue(building, store));
        // Beforehand the player reads how far each figure will rise with the next level, and nothing of figures that stay the same.
        Assert.Contains($"{before} → {row.GetProductCapacity(0)}", gain);
        int stronger = Param.GetMaxValue(building, Param.HP);
        Assert.Equal(stronger != strength, gain.Contains($"{strength} → {stronger}"));
    }

    [Theory]
    [InlineData("Big Swing", "Flower Bed")]
    [InlineData("Big Swing", "Park Bench")]
    [InlineData("Warm Spring", "Fountain")]
    public void What_helps_its_neighbours_does_so_from_its_first_level(string building, string helper)
    {
        using var realm = new Realm(0);
        Entity neighbour = realm.Build(building);
        int before = GetGain();
        Realm.BuildBeside(neighbour, helper);
        Assert.True(GetGain() > before, $"{before} → {GetGain()}");

        int GetGain() => neighbour.facility.GetBonusParamExp(Param.Luck) + neighbour.facility.GetRecoveryRate(Param.HP);
    }

    [Fact]
    public void What_widens_a_full_town_leaves_room_for_the_plot()
    {
        using var realm = new Realm(0);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        int water = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id;
        TownSystem towns = World.GetSystem<TownSystem>();
        foreach (Vector2D<int> cell in CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN))
        {
            if (MapSystem.GetMapChip(World, cell, building: true)?.mapChip.data is not { type: MapChipData.TYPE_TERRAIN }) continue;
            // Only a strip at the edge is dry, too narrow for a plot.
            bool isInside = Direction.OFFSETS.All(step => towns.SearchTown(cell.x + 3 * step.x, cell.y + 3 * step.y) != null);
            MapSystem.ChangeMapChip(World.map, cell.x, cell.y, isInside ? water : MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!.id);
        }
        MapChipData plot = GuideSteps.FindPlot()!, hut = Data.mapChipData.First(chip => chip.category != MapChipData.CATEGORY_TOWN_HALL
            && chip.Check(MapChipData.FLAG_PLACABLE) && chip.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        Assert.False(new TownPlan(World, realm.Town).HasPlace(plot.sizeWidth, plot.sizeHeight));
        GameForm map = Realm.State.frmGame;
        map.SetCursor((int)(realm.Town.town.townhall.position.x - realm.Town.town.townhall.position.z),
            (int)(realm.Town.town.townhall.position.x + realm.Town.town.townhall.position.z) / 2);
        hut.facilityData.AddStock(1);
        map.ChangeState(GameForm.STATE_BUILD);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(hut);
        tool.OfferPlace();
        Vector2D<int> place = MapCursor.GetCell(World);
        // A hut is offered where it can stand.
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, hut, [place], skipConstruction: true));
        // A hut that widens a full town makes room for a plot.
        Assert.True(new TownPlan(World, realm.Town).HasPlace(plot.sizeWidth, plot.sizeHeight), $"{place.x},{place.y}");
    }

    [Fact]
    public void The_next_town_is_offered_where_somebody_can_live_alone()
    {
        using var realm = new Realm(0);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        // The view is far away, where the Dozers are strong.
        AreaSystem areas = World.GetSystem<AreaSystem>();
        Vector2D<int> wild = Coordinate.CellLocationToIsometric(World.map.width / 2, World.map.height / 3, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(wild.x, wild.y);
        Assert.True(areas.GetArea(World.map.width / 2, World.map.height / 3)!.area.data.level > 20);
        MapChipData hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!;
        hall.facilityData.AddStock(1);
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(hall);
        tool.OfferPlace();
        Vector2D<int> place = MapCursor.GetCell(World);
        // A new town is offered where the Dozers are weak.
        Assert.InRange(areas.GetArea(place.x, place.y)!.area.data.level, 1, 2);
    }

    /// <summary>Lies in a town that has no store for it, beside one that has.</summary>
    [Fact]
    public void What_a_town_has_no_store_for_is_fetched_by_its_neighbours()
    {
        using var realm = new Realm(2);
        AISystem ai = World.GetSystem<AISystem>();
        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => chip.name == "Egg Store", MapChipData.TYPE_WAREHOUSE);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = World.map.stepX;
        Entity egg = World.CreateEgg((hall.xi + 6) * step, 0, (hall.yi + 6) * step, 1, 3, 1);
        if (!egg.hasGatherable) egg.AddGatherable(null, 100000, null);
        // A town that has a store for eggs fetches those that lie around.
        Assert.Same(realm.Town, ai.FindKeeper(egg));
        Assert.True(World.GetSystem<WarehouseSystem>().IsRoomAnywhere(Param.Egg));
        DestructSystem.DestructChip(World, store.cell.xi, store.cell.yi, [new(store.cell.xi, store.cell.yi)]);
        realm.Live(3);
        // Without any store for eggs there's no room for them, and nobody fetches them.
        Assert.Null(ai.FindKeeper(egg));
        Assert.False(World.GetSystem<WarehouseSystem>().IsRoomAnywhere(Param.Egg));
        // A touch on the egg names the rank that brings a store for it.
        MapChipData kind = Data.mapChipData.First(chip => chip.name == "Egg Store");
        Assert.Equal(23, InfoSystem.FindRankThatBrings(kind));
    }

    [Fact]
    public void Whoever_waits_for_material_can_study_something_else_and_loses_nothing()
    {
        using var realm = new Realm(1);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        Entity thinker = realm.People[0];
        model.research.Research[] two = [.. studies.researches.Where(study => study.data.GetCostType(1) != -1).Take(2)];
        studies.AttachResearcher(two[0], thinker);
        two[0].points![0] = 3;
        // Whoever has taken up a study waits until its material is there.
        Assert.True(studies.IsWaiting(thinker));
        studies.AttachResearcher(two[1], thinker);
        // Whoever takes up another study leaves the first one with all that went into it.
        Assert.Equal((two[1], model.research.Research.State.None, 3), (studies.SearchHumanResearch(thinker), two[0].state, two[0].points![0]));
        studies.AttachResearcher(two[0], thinker);
        // A study that is taken up again goes on with what was put into it.
        Assert.Equal(3, two[0].points![0]);
        AISystem.RemoveResident(thinker, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        // So does a study whose thinker has left.
        Assert.Equal((model.research.Research.State.None, 3), (two[0].state, two[0].points![0]));
    }

    [Fact]
    public void A_price_that_no_store_can_hold_names_the_way_out()
    {
        using var realm = new Realm(0);
        MapChipData mine = Data.mapChipData.First(chip => chip.name == "Iron Mine"), store = Data.mapChipData.First(chip => chip.name == "Iron Store");
        SetPrice(5000);
        store.Find(true);
        store.facilityData.SubStock(store.facilityData.stock);
        ResearchData study = Data.researchData.First(row => row.nameText == "Iron Manners");
        study.Find(true);
        // As long as the player has no plan for a store, the study that brings one is named.
        Assert.Contains(study.nameText, ChipPlaceSystem.GetShortage(1, mine));
        store.facilityData.AddStock(1);
        // Whoever has the plan for a store is told to build it.
        Assert.Contains("Build a " + store.name, ChipPlaceSystem.GetShortage(1, mine));
        SetPrice(1);
        Param.SetValue(realm.Town, Param.Iron, 0, force: true);
        // When the stores could hold a price but the town lacks the material, the player reads that there isn't enough of it yet.
        Assert.Contains("yet", ChipPlaceSystem.GetShortage(1, mine));

        void SetPrice(int iron)
        {
            mine.facilityData.minCosts = mine.facilityData.maxCosts = [0, 0, 0, 0, iron, 0, 0];
            mine.facilityData.NewGame();
            mine.facilityData.AddStock(1);
        }
    }

    [Fact]
    public void The_slot_has_its_whole_table_on_the_reel_also_when_the_stores_are_full()
    {
        using var realm = new Realm(0);
        for (int material = Param.Grass; material <= Param.MagicStone; material++) realm.Town.parameter[material].Full();
        var slot = (SlotHouse)realm.Open(SubForm.CreateSlotHouse());
        int places = Data.slotData.Sum(row => row.rate);
        Assert.All(Data.slotData, row => Assert.InRange(slot.reelRows_.Count(id => id == row.id), row.rate - (places - slot.reelRows_.Length), row.rate));
    }

    [Fact]
    public void Who_has_no_hall_left_hears_which_landlord_to_beat_next()
    {
        using var realm = new Realm(0);
        AreaSystem areas = World.GetSystem<AreaSystem>();
        AreaData[] districts = [.. Data.areaData.Where(row => row is { rewardType: AreaData.REWARD_TOWN, boss: not -1 }).OrderBy(row => row.bossLevel)];
        foreach (AreaData district in districts.Take(2))
        {
            Assert.Contains($"level {district.bossLevel}:", InfoSystem.DescribeNext(World, realm.Town.town.townhall.mapChip.data));
            areas.CompleteArea(district.id, showEvent: false);
        }
    }

    [Fact]
    public void Nobody_is_promised_a_building_that_does_not_come()
    {
        using var realm = new Realm(0);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 30;
        // These bells wait for another town, and not for a rank that is reached.
        Assert.Equal("Wedding Bell is used up.<br>More come with 3 towns.", Describe("Wedding Bell"));
        foreach (EventData? letter in Data.eventData) letter?.AddExeCount(1);
        // There's only one of it in a realm.
        Assert.Contains("No more will come", Describe("Errand Board"));
        // Plots are cleared without the demolishing tool.
        Assert.EndsWith("No more will come.", Describe("Plot XL"));
        // Draws may bring more.
        Assert.Null(Describe("Flower Bed"));

        static string? Describe(string name) => InfoSystem.DescribeNext(World, Data.mapChipData.First(chip => chip?.name == name));
    }

    [Fact]
    public void Who_has_used_up_a_building_hears_which_study_brings_more()
    {
        using var realm = new Realm(0);
        model.research.Research[] studies = [.. World.GetSystem<ResearchSystem>().researches];
        foreach (model.research.Research study in studies) study.data.Find(isNew: false);
        MapChipData[] buildings = [.. Data.mapChipData.Where(chip => chip != null && FindNames(chip).Any())];
        Assert.NotEmpty(buildings);
        foreach (MapChipData building in buildings)
        {
            string? text = InfoSystem.DescribeNext(World, building);
            // The study that is named brings the building that was used up.
            Assert.Contains(FindNames(building), name => text?.Contains(name) == true);
        }

        IEnumerable<string> FindNames(MapChipData chip) =>
            studies.Where(study => Script.Brings(study.data.effectScript, brought => brought == chip)).Select(study => study.data.nameText);
    }

    [Fact]
    public void Jobs_are_looked_for_where_they_cost_least()
    {
        using var realm = new Realm(0);
        // Where no Job Exchange stands, no job is on offer.
        Assert.Null(JobData.FindOffer(World));
        realm.Build(MapChipData.CATEGORY_JOB);
        Param.AddValue(realm.Town, Param.Rank, 20);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 21;
        JobData offer = JobData.FindOffer(World)!;
        // The job on offer costs less than a draw for one.
        Assert.True(offer.GetCoinPrice() < GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1));
        // The job on offer is the cheapest of all that are on sale.
        Assert.All(Data.jobData.Where(job => job is { IsForSale: true, IsBuyLimit: false, rank: > 1 }), job =>
            Assert.True(job.GetCoinPrice() >= offer.GetCoinPrice()));
        // The guide speaks of the job on offer to whoever can pay it.
        GuideAdvice guide = World.GetSystem<TutorialSystem>().Advisor;
        Realm.State.SubCoin(Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        Assert.Null(guide.FindJob());
        Realm.State.AddCoin(offer.GetCoinPrice(), system.coin.MyCoin.LOGTYPE_GAME);
        Assert.Contains("nobody to<br>call", guide.FindJob()?.Text);
        // What is sold out is no offer.
        Realm.RepeatWhile(() => !offer.IsBuyLimit, () => offer.AddPurchaseCount());
        Assert.NotSame(offer, JobData.FindOffer(World));
    }

    [Fact]
    public void A_money_changer_comes_with_a_box_for_his_crowns()
    {
        using var realm = new Realm(0);
        int changer = FindRank("Money Changer");
        Assert.InRange(FindRank("Crown Box"), 1, changer);
        string letter = Data.talkData.SelectMany(row => row?.text ?? []).First(text => text.StartsWith($"Rank {changer}!", StringComparison.Ordinal));
        // The letter that brings the money changer says how many bits a crown costs.
        Assert.Contains($"{AppData.GetGoldPrice(ItemData.SilverCoinItem!)} bits", letter);

        static int FindRank(string name) => InfoSystem.FindRankThatBrings(Data.mapChipData.First(chip => chip?.name == name))!.Value;
    }

    [Fact]
    public void What_a_later_letter_brings_is_promised_with_the_rank_of_the_first()
    {
        using var realm = new Realm(0);
        foreach (EventData? letter in Data.eventData)
            if (letter is { termScript: [[(int)Script.Type.Rank, var rank, ..], ..] })
                foreach (int next in Find(letter, Script.Type.Event))
                    foreach (int chip in Find(Data.eventData[next], Script.Type.Building))
                        Assert.True(InfoSystem.FindRankThatBrings(Data.mapChipData[chip]) <= rank, $"{Data.mapChipData[chip].name}, rank {rank}");

        // What waits for a server isn't promised for any rank.
        Assert.All(Data.mapChipData.Where(chip => chip is { needsServer: true }), chip => Assert.Null(InfoSystem.FindRankThatBrings(chip)));
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 30;
        // Nothing is promised for a rank that a town has already.
        Assert.All(Data.mapChipData.Where(chip => chip != null), chip => Assert.False(InfoSystem.FindRankThatBrings(chip) <= 30, chip.name));

        static IEnumerable<int> Find(EventData letter, Script.Type type) => letter.execScript!.Where(line => line[0] == (int)type).Select(line => line[1]);
    }

    /// <summary>As many as the smallest egg takes.</summary>
    [Fact]
    public void Ten_biscuits_make_the_kind_of_Dozer_that_they_promise_from_every_egg()
    {
        using var realm = new Realm(0);
        ItemData[] biscuits = Array.FindAll(Data.itemData, item => item is { eggBonusType: >= 0 and < 4, eggBonusValue: > 0 } && item.name.EndsWith("Biscuit"));
        Assert.Equal(4, biscuits.Length);
        foreach (IGrouping<int, MonsterData> brood in Data.monsterData.Where(row => row.eggId >= 0).GroupBy(row => row.eggId))
            foreach (ItemData biscuit in biscuits)
            {
                Entity egg = World.CreateEgg(0, 0, 0, brood.Key, brood.First().id, 1);
                int[] effects = new int[EggSystem.Effects];
                EggSystem.AddEffects(effects, biscuit, 10);
                for (int i = EggSystem.FirstParamEffect; i < effects.Length; i++) EggSystem.Absorb(egg, i, effects[i]);
                int likeliest = EggSystem.ChooseBornMonsterCandidates(egg).MaxBy(candidate => candidate.Rate).MonsterDataId;
                Assert.Equal((brood.Key, biscuit.eggBonusType), (brood.Key, Data.monsterData[likeliest].hatchCategory));
            }
    }

    // What the sheep advises

    private static TutorialSystem BeginStep(Script.Type? aim)
    {
        TutorialSystem guide = World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        if (aim != null) guide.StartTutorial(Data.tutorialData.First(step => step.endTermScript is [[var type, ..], ..] && type == (int)aim));
        return guide;
    }

    [Theory]
    [InlineData(null)]
    [InlineData(Script.Type.ResearchCount)]
    public void Somebody_is_called_home_when_all_are_out_and_the_larder_is_empty(Script.Type? aim)
    {
        using var realm = new Realm(2);
        TutorialSystem guide = BeginStep(aim);
        Param.SetValue(realm.Town, Param.Food, 0, force: true);
        Assert.DoesNotContain("Call", guide.FindAdvice()?.Text ?? "");
        foreach (Entity e in realm.People) e.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Assert.Contains("larder is empty", guide.FindAdvice()?.Text);
        guide.Advisor.PassOver();
        // Whoever passes over an advice doesn't hear it again at once.
        Assert.DoesNotContain("larder is empty", guide.FindAdvice()?.Text ?? "");
    }

    /// <summary>Without a Thinker and without room for one nobody can study.</summary>
    [Fact]
    public void A_step_that_cannot_be_done_does_not_hide_what_leads_out()
    {
        using var realm = new Realm(0);
        TutorialSystem guide = BeginStep(Script.Type.ResearchCount);
        JobData idler = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false }
            && !Array.Exists(job.skills, id => id >= 0 && Data.skillData[id].type == SkillData.TYPE_RESEARCH));
        realm.FillTown(idler.id);
        Parameter rank = realm.Town.parameter[Param.Rank];
        Param.SetValue(realm.Town, Param.Food, 7, force: true);
        Assert.NotNull(guide.FindAdvice());
        // As long as there's neither a Thinker nor room for one, the guide doesn't ask for a Thinking Shed.
        Assert.Null(guide.FindAdvice()!.Chip);
        (rank.exp, Data.mapChipData.First(chip => chip.category == MapChipData.CATEGORY_TOWN_HALL).facilityData.minLvupCosts) = (rank.maxExp,
            [0, 0, 0, 10, 0, 0, 0]);
        // When the town has earned its next rank, the guide speaks of that, and not of a step that can't be done.
        Assert.Contains("star is full", guide.FindAdvice()?.Text);
    }
}
