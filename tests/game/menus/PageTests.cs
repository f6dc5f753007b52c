namespace tests.menus;

/// <summary>What a player reads about somebody or something is so.</summary>
public class PageTests
{
    private static readonly int[] abilities_ =
        [Param.Attack, Param.Defense, Param.Agility, Param.Luck, Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love];

    private const int Lives = 57;

    /// <summary>Each ability has a number of its own.</summary>
    private static Entity Train(Realm realm)
    {
        Entity human = realm.People[0];
        foreach (int id in abilities_) Param.SetValue(human, id, 1000 + 111 * id, force: true);
        human.parameter[Param.HP].SetMaxValue(888);
        Param.SetValue(human, Param.HP, 777, force: true);
        human.parameter[Param.Life].SetMaxValue(Lives);
        Param.SetValue(human, Param.Life, Lives, force: true);
        return human;
    }

    [Fact]
    public void The_list_tells_all_about_somebody_on_its_pages()
    {
        using var realm = new Realm(1);
        Entity human = Train(realm);
        SkillData skill = Data.skillData.First(row => row is { type: SkillData.TYPE_MINING });
        human.skill.SetSkillAt(0, skill.id, human, force: true, changeStock: false);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        List<string> texts = [];
        for (int page = 0; page < SubForm.RESIDENT_LIST_INFO_TYPE_END; page++)
        {
            texts.AddRange(realm.Read());
            realm.Press(Canvas.KEY_USER1);
        }
        // The list tells how many lives somebody has left.
        Assert.Contains(Lives.ToString(), texts);
        // The list tells how many live in the town, and of each the name, the job, the skills, the abilities and the health.
        string[] facts = [$"{realm.Town.town.shownName}: {SubForm.LT("<0>人", 2)}", human.human.name, human.human.jobName, skill.name,
            .. abilities_.Select(id => Param.GetValue(human, id).ToString()), $"{Param.GetValue(human, Param.HP)}/{Param.GetMaxValue(human, Param.HP)}"];
        Assert.All(facts, fact => Assert.Contains(texts, text => Realm.Has(text, fact)));
    }

    [Fact]
    public void The_card_of_somebody_tells_what_they_can()
    {
        using var realm = new Realm(1);
        Entity human = Train(realm);
        human.skill.ExtendSlot(Define.MAX_SKILL_SLOT - human.skill.maxSlotNum, Define.MAX_SKILL_SLOT);
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        List<string> texts = realm.Read();
        // The card tells how many skills somebody has and can have: nine at most.
        Assert.Contains($"{human.skill.usingSlotNum}/9", texts);
        // The card tells how many lives somebody has left.
        Assert.Contains(Lives.ToString(), texts);
        // The card tells in which town somebody lives.
        Assert.Equal(1, realm.CountSigns(ResCom.TownNumberIcon, 10));
        // The card tells name, job, health and abilities.
        string[] facts = [human.human.name, human.human.jobName, Param.GetValue(human, Param.HP).ToString(), Param.GetMaxValue(human, Param.HP).ToString(),
            .. abilities_.Select(id => Param.GetValue(human, id).ToString())];
        Assert.All(facts, fact => Assert.Contains(texts, text => Realm.Has(text, fact)));
    }

    [Fact]
    public void A_buildings_page_tells_what_it_is_good_for()
    {
        using var realm = new Realm(0);
        MapChipData plan = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BUILDING } && chip.facilityData.Check(FacilityData.FLAG_USE)
            && abilities_.Any(id => chip.facilityData.GetBonusParamExp(id, 0) > 0));
        Entity gym = realm.Build(plan);
        int ability = abilities_.First(id => gym.facility.GetBonusParamExp(id) > 0);
        realm.Town.parameter[Param.Rank].Set(5, 99, force: true);
        Realm.RepeatWhile(() => gym.facility.data.level < 3, () => gym.facility.data.Levelup());
        List<string> texts = Open(gym);
        // A building's page tells its level, and the highest one that can be reached.
        Assert.Contains(texts, text => text.Contains(plan.name) && text.EndsWith("3/5"));
        // A building's page tells how much people learn there.
        Assert.Contains(gym.facility.GetBonusParamExp(ability) + "~", texts);
        // A building's page tells how much of it still stands.
        Assert.Contains(texts, text => Realm.Has(text, $"{Param.GetValue(gym, Param.HP)}/{Param.GetMaxValue(gym, Param.HP)}"));

        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => Data.warehouseData[chip.facilityData!.dataId].materialType == Param.Item,
            MapChipData.TYPE_WAREHOUSE);
        Realm.State.AddItem(realm.Town, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }), 3);
        // A store tells how much is in it and how much it holds.
        Assert.Contains(Open(store), text => text.EndsWith($" 3/{Data.warehouseData[store.mapChip.data.facilityData.dataId].capacity}"));

        List<string> Open(Entity building)
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateFacilityInfo(building));
            List<string> page = realm.Read();
            // A building's page names it below the heading.
            Assert.Contains(page, text => text.Contains(building.mapChip.data.name));
            Assert.Contains(Language.LT("施設の情報"), page);
            return page;
        }
    }

    [Fact]
    public void The_hall_counts_its_defeats_and_what_it_holds()
    {
        using var realm = new Realm(2);
        Entity hall = realm.Town.town.townhall;
        realm.Town.town.lossCount = 17;
        Param.SetValue(realm.Town, Param.Rank, 30, force: true);
        realm.Open(SubForm.CreateFacilityInfo(hall));
        List<string> texts = realm.Read();
        string[] facts = ["17", $"{Param.GetValue(hall, Param.HP)}/{Param.GetMaxValue(hall, Param.HP)}", (hall.mapChip.data.facilityData.validRange + 6).ToString(),
            $"{Param.GetValue(hall, Param.StaminaStock)}/{Param.GetMaxValue(hall, Param.StaminaStock)}", RealmSystem.GetKing(Realm.World)!.human.name];
        // The hall's page tells its defeats, its health, how far it reaches at its rank, the pep it has in store, and who rules.
        Assert.All(facts, fact => Assert.Contains(fact, texts));
    }

    /// <summary>What stands on the button is what's taken.</summary>
    [Fact]
    public void Each_shop_shows_its_price()
    {
        using var realm = new Realm();
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        var materials = (MaterialShop)realm.Open(SubForm.CreateMaterialShopList());
        MaterialShopData offer = Data.materialShopData[materials.offers_[0]];
        offer.priceMin = 54321;
        foreach (ItemData.CoinType coin in (ItemData.CoinType[])[ItemData.CoinType.Copper, ItemData.CoinType.Silver, ItemData.CoinType.Gold])
        {
            Assert.Contains(offer.GetPrice(coin).ToString(), realm.Read());
            realm.Press(Canvas.KEY_USER1);
        }
        Realm.State.PopAllSubForms();

        var goods = (TownShop)realm.Open(SubForm.CreateTownShop());
        BaseData good = Enumerable.Range(0, 20).Select(i => goods.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_ITEM, i)).First(row => row != null)!;
        Assert.Contains(AppData.GetTownPrice(good).ToString(), realm.Read());
        Realm.State.PopAllSubForms();

        realm.Open(SubForm.CreateCoinShop());
        ItemData sold = Data.itemData.First(item => item is { isCoinShopItem: true, isTargetPlatform: true, category: ItemData.CATEGORY_GLOBAL_ITEM });
        Assert.Contains(sold.coinShopPrice.ToString(), realm.Read());
        Realm.State.PopAllSubForms();

        realm.Open(SubForm.CreateJobShopList());
        JobData job = Data.jobData.First(row => row is { IsForSale: true, rank: 2 });
        Assert.Contains(job.GetCoinPrice().ToString(), realm.Read());
    }

    /// <summary>Whatever there is to choose from can be read.</summary>
    [Fact]
    public void Each_list_names_what_is_in_it()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        string master = realm.People[^1].human.name, mover = realm.People[^2].human.name;
        Realm.World.GetSystem<InheritSystem>().AddMasterList(AISystem.TakeOut(realm.People[^1], returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited));
        Realm.World.GetSystem<RelocationSystem>().AddRelocator(
            AISystem.TakeOut(realm.People[^2], returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        (SubForm Menu, IEnumerable<string> Names)[] lists =
        [
            (SubForm.CreateBuyerShop(), Data.itemData.Where(row => row is ICopperCoinExchange { canExchange: true }).Select(row => row.name)),
            (SubForm.CreateSkillSelect(realm.People[0], 0), Data.skillData.Where(row => row != null).Select(row => row.name)),
            (SubForm.CreateJobRecruitChanceList(), Data.jobData.Where(row => row != null).Select(row => row.name)),
            (SubForm.CreateJobShopList(), Data.jobData.Where(row => row is { IsForSale: true }).Select(row => row.name)),
            (SubForm.CreateMaterialShopList(), Data.materialShopData.Where(row => row is { isOnSale: true }).Select(row => Data.itemData[row.saleItemId].name)),
            (SubForm.CreateMonsterList(), [sample.Monster.monster.data.name]),
            (SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null),
                Realm.World.GetSystem<MonsterSystem>().GetMonstersInFarm().Select(e => $"{Param.GetValue(e, Param.HP)}/{Param.GetMaxValue(e, Param.HP)}")),
            (SubForm.Create(SubForm.TYPE_TROPHY), Data.trophyData.Where(row => row != null).Select(row => row.name)),
            (SubForm.CreateInheritSelect(), [master]),
            (SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null), [mover]),
            (SubForm.CreateResidentListSortConditionSelect(0, [0, 0, 0]), [Language.LT(SubForm.ResidentSortCondition.Attack.Name)]),
        ];
        List<string> empty = [];
        foreach ((SubForm menu, IEnumerable<string> names) in lists)
        {
            realm.Open(menu);
            realm.Run.Step(10);
            List<string> page = realm.Read();
            if (!names.Any(name => page.Exists(text => text.Contains(name)))) empty.Add($"{menu}: {string.Join(", ", page.Distinct())}");
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
        }
        Assert.Empty(empty);
    }

    [Fact]
    public void The_next_rank_says_what_it_takes_and_brings()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall;
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        string promise = string.Join(' ', realm.Read());
        Realm.State.PopAllSubForms();
        (int pep, int people) = (Realm.State.GetMaxStamina(), TownSystem.GetMaxResidents(realm.Town));
        realm.Town.parameter[Param.Rank].exp = realm.Town.parameter[Param.Rank].maxExp;
        // A town with enough experience can rise to the next rank.
        Assert.True(TownSystem.Rankup(Realm.World, realm.Town));
        Realm.State.PopAllSubForms();
        // What the next rank promises in pep and residents is what comes.
        Assert.Contains($"{pep} → {Realm.State.GetMaxStamina()}", promise);
        Assert.Contains($"{people} → {TownSystem.GetMaxResidents(realm.Town)}", promise);

        MapChipData plan = Data.mapChipData.First(chip => chip is { isFound: false } && InfoSystem.FindRankThatBrings(chip) > 3);
        int level = InfoSystem.FindRankThatBrings(plan)!.Value - 1;
        Param.SetValue(realm.Town, Param.Rank, level, force: true);
        for (int i = hall.facility.data.level; i < level; i++) hall.facility.data.Levelup();
        // A hall's level can be as high as its town's rank.
        Assert.Equal(level, hall.facility.level);
        foreach (MapChipData other in Data.mapChipData)
            if (other is { isFound: false } && other != plan) other.Find(false);
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        List<string> page = realm.Read();
        // The page names the plan that the next rank brings.
        Assert.Contains(page, text => text.Contains(plan.name));
        // The page tells the hall's level before and after.
        Assert.Contains(page, text => Realm.Has(text, $"{level} → {level + 1}"));
        foreach (Cost cost in hall.facility.data.GetLvupCosts(hall.facility.limitLevel))
            if (cost.PointType > 0)
            {
                // The page tells how much of each material the next rank costs, with the material's sign.
                Assert.Contains(cost.Value.ToString(), page);
                Assert.True(realm.CountSigns(ResCom.MaterialIcons, cost.PointType) > 0, Param.Names[cost.PointType]);
            }
    }

    [Fact]
    public void What_cannot_be_paid_is_red()
    {
        using var realm = new Realm();
        AppData state = Realm.State;
        foreach (int type in (int[])[SubForm.TYPE_BUILD, SubForm.TYPE_FACILITY_LVUP_CONFIRM, SubForm.TYPE_RESEARCHER_SELECT, SubForm.TYPE_TRIAL_SHOP_SELECT])
        {
            realm.FillStores(10_000);
            state.AddStamina(state.GetMaxStamina());
            realm.Open(Showcase.Create(realm.Sample!, type)!);
            // While there's enough of everything, nothing is red.
            Assert.Equal((type, 0), (type, realm.ReadRed().Count));
            realm.FillStores(0);
            state.SubStamina(state.GetStamina());
            realm.Run.Step();
            // Without goods and pep the price is red.
            Assert.NotEqual((type, 0), (type, realm.ReadRed().Count));
            state.PopAllSubForms();
        }
    }
}
