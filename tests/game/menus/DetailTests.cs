/*
 * Opens the game's menus in a small test realm and checks that the text on them holds certain
 * facts. Each test makes its own Realm and puts known, mostly unusual figures into the game state
 * and the Data tables, so that a match on a page can hardly come from elsewhere. Tests with many
 * pages collect them in a table of menu, fact and reason and give it to AssertTold, which shows
 * the pages one after the other. The others open one page, press keys or let some steps pass, and
 * read what stands there. State has to be set before a menu is created, because the tables build
 * their menus and their expected texts at once.
 */
using model.research;
using model.resident;

namespace tests.menus;

/// <summary>The smaller lines of a page are about what it shows.</summary>
public class DetailTests
{
    /// <summary>Checks that each page tells its fact, in a line that may say more.</summary>
    /// <param name="isAlone">When nothing else may stand in the line.</param>
    internal static void AssertTold(Realm realm, (SubForm Menu, string Fact, string What)[] pages, bool isAlone = false)
    {
        // Collects every page that fails instead of stopping at the first, so one run names them
        // all. The query runs only inside Join, and shows the menus in the order of the table. The
        // last one is still open afterwards, which a caller can rely on.
        string missing = string.Join(", ", pages
            .Where(page => !ListTests.Show(realm, page.Menu).Exists(text => isAlone ? text == page.Fact : text.Contains(page.Fact)))
            .Select(page => $"{page.Menu.GetType().Name} doesn't tell {page.What}: {page.Fact}"));
        Assert.True(missing == "", missing);
    }

    /// <summary>
    /// Gives each thing its own figure (rank 7, 83 lives, level 2, 64 chances) and looks for that
    /// figure on the page that should show it.
    /// </summary>
    [Fact]
    public void People_and_their_things_come_with_lives_levels_and_prices()
    {
        using var realm = new Realm();
        AppData state = Realm.State;
        (Entity human, Entity other) = (realm.People[0], realm.People[1]);
        state.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE] = 7;
        Param.SetValue(human, Param.Life, 83, force: true);
        EquipData piece = Realm.FindGearFor(human);
        // Adds a full level's worth of experience until the piece reaches level 2, the level that
        // two of the pages below are expected to show.
        Realm.RepeatWhile(() => piece.level < 2, () => piece.AddExpAndLevelup(piece.maxExp));
        AISystem.PutOn(human, piece);
        // Hides the rest of the gear, so that the level and the mark for worn gear in the item box
        // can only belong to this piece.
        foreach (EquipData? rest in Data.equipData)
            if (rest != piece) rest?.ChangeState(BaseData.STATE_UNFOUND);
        // The explanation must not be empty: its first line becomes a fact below, and an empty
        // fact would be contained in any text, so that check could never fail.
        SkillData[] attacks = [.. Data.skillData.Where(row => row != null && row.CalcUseMP(human) > 0 && row.explain.Length > 0)];
        // The two skills must differ in their MP, or the MP of the skill that is held already
        // could pass for that of the wanted one. First throws if all of them cost the same.
        SkillData own = attacks[^1], wanted = attacks.First(row => row.CalcUseMP(human) != own.CalcUseMP(human));
        human.skill.SetSkillAt(0, own.id, human, force: true, changeStock: false);
        // Adds the difference, so that every job ends at 64 whatever it had: a job with 10 chances
        // gets 54 more. Thus it doesn't matter which job the page shows first.
        foreach (JobData? job in Data.jobData) job?.AddRecruitChance(64 - job.recruitChancesNum);
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (new MainMenu(), Language.LT("ﾊﾞﾄﾙﾗﾝｸ : <0>", 7), "the player's rank in fights"),
            (SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People), "83", "how many lives somebody has"),
            (SubForm.CreateEquipment(human, realm.People), Language.LT("Lv<0>", 2), "the level of what somebody wears"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_NORMAL), Language.LT("Lv<0>", 2), "the level of gear"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, human, piece.slot), Language.LT("装備中"),
                "which piece is worn"),
            (SubForm.CreateSkillSelect(human, 0, wanted), own.name, "which skill somebody has now"),
            (SubForm.CreateSkillSelect(human, 0, wanted), Language.LT("MP <0>", wanted.CalcUseMP(human)), "what a skill takes"),
            (SubForm.CreateSkillSlot(human, realm.People), own.explain.Split("<br>")[0], "what a skill does"),
            (SubForm.CreateNewResidentSelect(realm.Town), Language.LT("<0>人目", realm.People.Count + 2), "which number a newcomer would have"),
            (SubForm.CreateNewResidentSelect(realm.Town), Language.LT("<0>回", 64), "how many of a job can be called"),
        ];
        AssertTold(realm, pages);
    }

    /// <summary>
    /// Sets every stock to its own figure by adding the difference to what is there, such as 77 -
    /// stock, so that a number on a page points to one thing only.
    /// </summary>
    [Fact]
    public void What_is_on_offer_says_how_many_the_player_has_and_what_it_is_good_for()
    {
        using var realm = new Realm();
        AppData state = Realm.State;
        state.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        state.AddCoin(4321 - state.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        // Goes through three tables: the first entry of the exchange list is an index into
        // exchangeData, whose srcEquipId is an index into equipData. The piece found is the one
        // that the first swap takes.
        EquipData source = Data.equipData[Data.exchangeData[EquipExchange.CreateExchangeDataArray(0)[0]].srcEquipId];
        source.AddStock(77 - source.stock);
        // The pattern takes a curio with exactly one term of payment, which has at least three
        // numbers and starts with the type for items. Its second number is then the index of the
        // item that is paid. Empty rows don't match.
        ValuableData curio = Data.valuableData.First(row => row?.buyTerm is [[(int)Script.Type.Item, _, _, ..]]);
        Data.itemData[curio.buyTerm![0][1]].AddStock(87 - Data.itemData[curio.buyTerm[0][1]].stock);
        curio.AddStock(36 - curio.stock);
        // These conditions pick the first item that the coin shop is expected to offer; the first
        // line of its explanation is looked for there.
        ItemData sold = Data.itemData.First(item => item is { isCoinShopItem: true, isTargetPlatform: true, category: ItemData.CATEGORY_GLOBAL_ITEM });
        JobData job = Data.jobData.First(row => row is { IsForSale: true, canRestock: true, rank: 2 });
        // The test later selects entry 0 of the job shop and expects the chosen job there. A sale
        // condition of rank 999 keeps the other jobs of rank 2 from taking that place.
        foreach (JobData other in Data.jobData.Where(row => row is { IsForSale: true, rank: 2 } && row != job))
            other.saleCond = [[(int)Script.Type.Rank, 999, 1]];
        state.AddGachaTicket((int)game.gacha.GachaType.Equip, 53 - state.GetGachaTicketsNum((int)game.gacha.GachaType.Equip));
        WarehouseSystem stores = Realm.World.GetSystem<WarehouseSystem>();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        // The food has to be in the stores before the table is made, since the expected stock and
        // capacity are read while the array is built.
        state.AddItem(realm.Town, food, 1);
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateCoinHistory(0), Language.LT("所持 <0>", 4321), "how many glints the player has"),
            (SubForm.CreateGachaCountSelect((int)game.gacha.GachaType.Equip), "53", "how many tickets for a draw there are"),
            (new ItemTown([(food, 1)], (_, _) => { }),
                $"{stores.TotalStockInWarehouse(realm.Town, Param.Item)}/{stores.TotalCapacityOfWarehouse(realm.Town, Param.Item)}",
                "how full the stores of a town are"),
            (SubForm.CreateCoinShop(), sold.explain.Split("<br>")[0], "what a thing for sale is good for"),
            (SubForm.CreateCoinShop(), "4321", "how many glints the player has"),
            (SubForm.CreateEquipExchange(), "x77", "how many there are of the piece that a swap takes"),
            (new ValuableList(), "×36", "how many of a curio there are"),
            (SubForm.CreateValuableConfirm(curio.id), "87", "how many there are of what a curio is paid with"),
        ];
        AssertTold(realm, pages);
        // A job for sale says what it's good for.
        realm.Open(SubForm.CreateJobShopList()).select_ = 0;
        Assert.Contains(realm.Read(), text => text.Contains(job.explain.Split("<br>")[0]));
        // Counts purchases up to the job's limit while the shop stays open. The next read
        // therefore also proves that the open page follows the change.
        Realm.RepeatWhile(() => !job.IsBuyLimit, () => job.AddPurchaseCount());
        // A job that is sold out says how many more purchases a restock allows.
        Assert.Contains(Language.LT("再入荷 +<0>", Define.JOB_SHOP_RESTOCK_NUM), realm.Read());
    }

    /// <summary>
    /// Covers pages that show progress as "done/limit" or as what is left, then the bar over a
    /// shelf, and last a study in its running and its resting state.
    /// </summary>
    [Fact]
    public void Buildings_studies_and_dozers_say_how_far_they_are()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        (Entity tower, Entity dozer) = (sample.Find(MapChipData.CATEGORY_TOWER)!, sample.Monster);
        Entity healthy = Realm.World.GetSystem<MonsterSystem>().GetMonstersInFarm()[0];
        dozer.monster.level = 4;
        // Takes the egg of the lowest rank, whose experience the page for training a Dozer is
        // expected to show. First throws if the town has no egg in its warehouse.
        Entity egg = Realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town).OrderBy(e => e.egg.rank).First();
        Entity shelf = realm.Build(MapChipData.CATEGORY_EXHIBITION_SHELF, type: MapChipData.TYPE_FURNITURE);
        CollectionData bug = Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_INSECT);
        bug.silverPrice = 54;
        // Puts the insect on the shelf as its child. Its name, its price of 54 and its limit of
        // looks then have to appear on the page of the shelf, with 3 looks used.
        CellSystem.AddChild(shelf, Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Collection, bug.id, 1));
        Param.SetValue(shelf, Param.UseCount, 3, force: true);
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        // Gives all studies the same numbers, so any of them will do: 65 possible less 3 done
        // leaves the expected "x62".
        foreach (Research research in studies.researches) (research.data.researchMax, research.researchCount) = (65, 3);
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateFacilityLvupConfirm(tower), Lib.SecondsToString(Realm.World.GetSystem<UpgradeSystem>().GetUpgradeSeconds(tower) ?? 0),
                "how long a building takes to its next level"),
            (SubForm.CreateFacilityInfo(shelf), bug.name, "what a shelf shows"),
            (SubForm.CreateFacilityInfo(shelf), "54", "what it's worth to look at a shelf"),
            (SubForm.CreateFacilityInfo(shelf), $"3/{bug.watchCountLimit}", "how often a shelf was looked at, and how often people like to"),
            (SubForm.CreateAllyMonsterGrow(dozer), $"4/{dozer.monster.maxLevel}", "which level a Dozer has and can reach"),
            (SubForm.CreateAllyMonsterGrow(dozer), Language.LT("EXP") + " " + Language.LT("+<0>", egg.egg.expWhenChargeToMonster),
                "what a Dozer would learn by an egg"),
            (SubForm.CreateSelectMonsterRecover(healthy), Language.LT("HPは全快です"), "that a healthy Dozer needs no cure"),
            (SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL), "x62", "how often a study can still be done"),
        ];
        AssertTold(realm, pages);
        // Clears away the pages of the table, so that what is read next comes from the bar and not
        // from a menu that still lies open.
        Realm.State.PopAllSubForms();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        info.AddPopupBar(info.CreateFacilityInfo(shelf), force: true);
        realm.AwaitView();
        realm.Live(15);
        // The bar of a touched shelf says what it shows, and how often that was looked at.
        Assert.Contains($"{bug.name} 3/{bug.watchCountLimit}", realm.Read());
        // The end is 359,990 seconds away, which is 4 days, 3 hours, 59 minutes and 50 seconds.
        // The spare 50 seconds keep the text at 59 minutes while the test runs. The rest further
        // below works alike: 273,590 seconds are 3 days, 3 hours, 59 minutes and 50 seconds.
        Research running = studies.researches.First();
        (running.state, running.researcherId, running.finishTimeMs) = (Research.State.Running, realm.People[0].id, AppData.GetTimeMillis() + 359_990_000);
        // A study that somebody is at says how long it still takes.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_SKIP)), text => text.StartsWith("4 d 3 h 59 min"));
        // A study shows who is at it.
        Assert.Contains(Realm.GetHead(realm.People[0]), realm.ReadPictures());
        (running.state, running.rebirthFinishTimeMs) = (Research.State.Rebirth, AppData.GetTimeMillis() + 273_590_000);
        // A study that was done and rests says when it can be done again.
        Assert.True(realm.Read().Exists(text => text.StartsWith("3 d 3 h 59 min")), string.Join(", ", realm.Read()));
    }

    [Fact]
    public void The_hall_says_how_long_its_pep_takes_to_fill_up()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall;
        // Filled to the maximum, the hall has nothing to wait for. The page opened here stays
        // open, and the later reads look at it again after each change of the stock.
        Param.SetValue(hall, Param.StaminaStock, Param.GetMaxValue(hall, Param.StaminaStock), force: true);
        // A hall whose pep is full tells no time to wait.
        Assert.Contains("--", ListTests.Show(realm, SubForm.CreateFacilityInfo(hall)));
        Param.SetValue(hall, Param.StaminaStock, 0, force: true);
        // A hall whose pep isn't full tells how long that takes.
        Assert.DoesNotContain("--", realm.Read());
        // An empty hall fills in its whole time, a half full one in half of it.
        foreach (int share in (int[])[1, 2])
        {
            // A share of 1 gives max * 0 / 2, an empty hall; a share of 2 gives max * 1 / 2, a
            // half full one.
            Param.SetValue(hall, Param.StaminaStock, Param.GetMaxValue(hall, Param.StaminaStock) * (share - 1) / 2, force: true);
            // The page counts in whole minutes, so the last update is set half a minute ahead to
            // leave room for the time that passes during the test.
            hall.mining.lastUpdateTimeMillis = AppData.GetTimeMillis() + 30_000;
            // The text must be the whole line, not a part of it. With 7200 seconds, for example,
            // it would be "120 min" for the empty hall and "60 min" for the half full one.
            Assert.Contains($"{Data.rankData[1].staminaProductTimeSeconds / 60 / share} min", realm.Read());
        }
    }

    [Fact]
    public void Furniture_names_whose_it_is_and_an_empty_shop_who_would_fill_it()
    {
        using var realm = new Realm(2);
        // Needs a house that comes with furniture, as the first piece is opened next and should
        // bear the name of the resident.
        Entity house = world.LandTests.BuildHouse(realm, realm.People[0]);
        Assert.Contains(Language.LT("<0>家", realm.People[0].human.name), ListTests.Show(realm, SubForm.CreateFacilityInfo(house.land.furnitures[0])));
        // What a Tool Shop makes is for guests only.
        world.LandTests.BuildHouse(realm, realm.People[1], Data.houseData.First(row => row?.category == HouseData.CATEGORY_ITEM).id);
        Assert.Contains(ListTests.Show(realm, SubForm.CreateTownShop()), text => text.Contains("The Eatery fills this shelf"));
    }

    [Fact]
    public void A_new_rank_tells_its_glints_and_its_room_and_an_awakening_how_far_it_reaches()
    {
        using var realm = new Realm(1);
        // Only the second and third number are checked: 13 glints and room for 4 more people. They
        // differ, so neither line can stand in for the other.
        realm.Open(SubForm.CreateRankUp(12, 13, 4));
        // The news is read only after some steps, since the page doesn't have to show all of it at
        // once. The awakening below gets 45 steps for the same reason.
        realm.Run.Step(30);
        List<string> news = realm.Read();
        Assert.Contains(Language.LT("<0> 入手", 13), news);
        Assert.Contains(Language.LT("<0>人追加", 4), news);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreatePotentialUp(realm.People[0], realm.People[0].human.jobId, 0));
        realm.Run.Step(45);
        // Whoever awakens hears how many levels more they can learn.
        Assert.Contains(Language.LT("レベルの上限 <0>UP!", Define.POTENTIAL_UP_LEVEL_LIMIT), realm.Read());
    }

    [Fact]
    public void The_list_of_residents_can_be_ordered_by_each_of_its_rules()
    {
        // Four of the five residents each get the highest value for one rule. The values stay in
        // place for the whole loop, so nobody may lead in a rule that is meant for another.
        using var realm = new Realm(5);
        (Entity skilled, Entity healthy, Entity sturdy, Entity noble) = (realm.People[0], realm.People[1], realm.People[2], realm.People[3]);
        // Raises the limit before the level, so that the 40 new levels have room.
        foreach (int id in JobData.PARAM_IDS)
        {
            skilled.parameter[id].AddMaxLevel(80);
            skilled.parameter[id].AddLevel(40);
        }
        // The list is expected to go by the greatest HP that somebody can have: this resident has
        // a maximum of 9999, but only 1 left after the next step.
        healthy.parameter[Param.HP].SetMaxValue(9999);
        // Who is hurt keeps their place.
        Param.SetValue(healthy, Param.HP, 1, force: true);
        Param.SetValue(sturdy, Param.Defense, 5000, force: true);
        // Kings are left out, and the pattern also drops empty rows. The resident gets the job of
        // the highest rank that remains.
        noble.human.jobId = Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false }).MaxBy(job => job.rank)!.id;
        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        // The rule's name is compared along with the resident's, so that a failure tells which
        // order was wrong.
        foreach ((SubForm.ResidentSortCondition rule, Entity first) in ((SubForm.ResidentSortCondition, Entity)[])[
            (SubForm.ResidentSortCondition.AveLevel, skilled), (SubForm.ResidentSortCondition.Hp, healthy), (SubForm.ResidentSortCondition.Defence, sturdy),
            (SubForm.ResidentSortCondition.Rank, noble)])
        {
            Order(rule);
            // Whoever has the most of what the list is ordered by stands first, such as the highest level.
            Assert.Equal((rule.Name, first.human.name), (rule.Name, list.residents_[0].human.name));
        }
        // Those of a trade stand together.
        JobData[] jobs = [.. Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false }).DistinctBy(job => job.group).Take(2)];
        // Deals out the two trades by turns: 0, 1, 0, 1, 0. Unsorted, the five would change trade
        // four times, so the check can't pass by chance.
        for (int i = 0; i < realm.People.Count; i++) realm.People[i].human.jobId = jobs[i % 2].id;
        Order(SubForm.ResidentSortCondition.Job);
        int?[] trades = [.. list.residents_.Select(person => person.human.jobGroup?.id)];
        // Counts the places where the trade differs from the one before. If those of a trade stand
        // together, there is one change fewer than there are trades, here 2 - 1 = 1.
        Assert.Equal(trades.Distinct().Count() - 1, Enumerable.Range(1, trades.Length - 1).Count(i => trades[i] != trades[i - 1]));

        // Stores the rule where the list looks for its first sort condition, then has the open
        // list sort itself again. Without the refresh it would keep the old order.
        void Order(SubForm.ResidentSortCondition rule)
        {
            Realm.State.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1] = rule.Id;
            list.RefreshResidentList();
        }
    }

    [Fact]
    public void Miners_parties_and_dozers_are_named_with_their_figures()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        (Entity mine, Entity dozer) = (sample.Find(MapChipData.CATEGORY_MINE)!, sample.Monster);
        Entity pump = realm.Build(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_STAMINA_PUMP)!);
        // The mine needs somebody at work, because its page is checked for that name, and a known
        // deposit, because the page should begin the amount with "37/".
        TownSystem.AttachStaff(mine, realm.People[0], 0);
        Param.SetValue(mine, Param.Deposit, 37, force: true);
        // The skill must cost the Dozer some MP, since the profile is checked for that cost later.
        // An empty row gives null, which isn't greater than 0.
        SkillData blow = Data.skillData.First(row => row?.CalcUseMP(dozer) > 0);
        dozer.skill.SetSkillAt(0, blow.id, dozer, force: true, changeStock: false);
        MonsterSystem dozers = Realm.World.GetSystem<MonsterSystem>();
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateStaffAssignForm(mine)!, realm.People[0].human.name, "who works in a mine"),
            (SubForm.CreateStaffAssignForm(mine)!, "37/", "how much is left in a mine"),
            (SubForm.CreateSelectMonsterFarm(dozer, MonsterSystem.GetHome(dozer)!), $"{dozers.monstersNumInFarm}/{dozers.farmMaxCapacity}",
                "how many Dozers the farm has and holds"),
            (SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true), $"1/{SubForm.RESIDENT_LIST_INFO_TYPE_END}",
                "which of its pages the list shows"),
        ];
        AssertTold(realm, pages);
        // Works on the list of residents, which is still open because it is the last entry of the
        // table. A page added after it would receive this key instead.
        realm.Press(Canvas.KEY_USER1);
        // In the list of residents a button leads to the next page of facts about them.
        Assert.Contains($"2/{SubForm.RESIDENT_LIST_INFO_TYPE_END}", realm.Read());
        ListTests.Show(realm, SubForm.CreateAllyMonsterProfile(dozer));
        realm.Press(Canvas.KEY_USER2);
        // A Dozer's skill says how much MP it takes.
        Assert.Contains(Language.LT("MP <0>", blow.CalcUseMP(dozer)), realm.Read());
        // Empties the pump so that there is a time to tell. The check wants a digit in the line,
        // as the words alone would say nothing about how long.
        Param.SetValue(pump, Param.StaminaStock, 0, force: true);
        // A pump says how long it takes until it's full.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateFacilityInfo(pump)), text => text.StartsWith(Language.LT("満タン")) && text.Any(char.IsDigit));
    }

    [Fact]
    public void Those_who_wait_elsewhere_are_counted_and_the_rights_to_call_somebody_begin_with_most()
    {
        using var realm = new Realm(5);
        // Takes four of the five out of the town and hands them to the relocation system, so 4 is
        // the number of those who wait.
        foreach (Entity person in realm.People.Take(4))
            Realm.World.GetSystem<RelocationSystem>().AddRelocator(AISystem.TakeOut(person, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        // Other lines may happen to read "4" as well. The count on this page serves as a base, and
        // the page for finding people must have exactly one more.
        int fours = ListTests.Show(realm, new RealmInfo()).Count(text => text == "4");
        Assert.Equal(fours + 1, ListTests.Show(realm, new FindingWay(realm.Town)).Count(text => text == "4"));
        // Takes the first job rank with at least two jobs, so that the number of chances decides
        // between them and not the rank.
        JobData[] jobs = [.. Data.jobData.Where(job => job is { isFound: true, type: JobData.TYPE_RESIDENT }).GroupBy(job => job.jobRank)
            .First(rank => rank.Count() > 1)];
        jobs[^1].AddRecruitChance(500);
        List<string> rights = ListTests.Show(realm, SubForm.CreateJobRecruitChanceList());
        // The lower bound of 0 also fails a job that isn't listed, as IndexOf gives -1 for it. The
        // job with 500 more chances has to stand no later than the other.
        Assert.InRange(rights.IndexOf(jobs[^1].name), 0, rights.IndexOf(jobs[0].name));
    }

    [Fact]
    public void The_best_friends_stand_on_top_of_the_card()
    {
        using var realm = new Realm(4);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        Entity human = realm.People[0];
        // Gives the three friends the other gender: 1 - gender turns 0 into 1 and 1 into 0.
        realm.People[2].human.gender = realm.People[1].human.gender = realm.People[3].human.gender = 1 - human.human.gender;
        world.LandTests.BuildHouse(realm, human);
        Realm.State.SetSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1, true);
        // The friends are added neither in rising nor in falling order of closeness, so the
        // expected order 2, 3, 1 can only come from sorting. The 700 of the closest one appears on
        // the card as "70".
        foreach ((int friend, int closeness) in ((int, int)[])[(1, 300), (2, 700), (3, 500)])
        {
            Couple couple = couples.CreateCouple(human, realm.People[friend]);
            couple.FriendlyValue = closeness;
            couples.AddCouple(couple);
        }
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: [human]));
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_SOFT1);
        List<string> card = realm.Read();
        // Turns each line into the place of the resident with that name. Other text gives -1 and
        // the card's owner gives 0, so "place > 0" leaves just the friends, in the order shown.
        Assert.Equal([2, 3, 1], card.Select(text => realm.People.FindIndex(person => person.human.name == text)).Where(place => place > 0));
        // The card says how close each friend is.
        Assert.Contains("70", card);
    }

    [Fact]
    public void The_smith_lists_the_better_pieces_first_and_a_museum_takes_no_fish()
    {
        using var realm = new Realm();
        // The names are short and have no spaces, so that each can be found as one whole line in
        // the list. Sorting by id matters for the ranks set below: the piece with the higher id
        // gets the higher rank, so an order by id alone would fail.
        EquipData[] weapons = [.. Data.equipData.Where(row => row is { category: EquipData.CATEGORY_WEAPON, name.Length: < 9 } && !row.name.Contains(' ')
            && !row.Check(EquipData.FLAG_EMPTY)).DistinctBy(row => row.rank).OrderBy(row => row.id).Take(2)];
        foreach (EquipData? other in Data.equipData)
            if (!weapons.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        (weapons[0].rank, weapons[1].rank) = (1, 2);
        List<string> smithy = ListTests.Show(realm, SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_BLACK_SMITH));
        Assert.InRange(smithy.IndexOf(weapons[1].name), 0, smithy.IndexOf(weapons[0].name));

        HouseData museum = Data.houseData.First(house => house?.category == HouseData.CATEGORY_MUSEUM);
        // Makes a piece of land with the museum's house id but no residents or furniture, which is
        // enough for the list to know what kind of house it chooses for.
        Entity land = Realm.World.CreateEntity(EntityType.Base, isDraft: false).AddLand(0, 0, museum.id, 0, 0, 2, 2, 0, residents: [], furnitures: []);
        var list = (CollectionList)realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, realm.Town.town.townhall, land));
        list.OpenTab(SubForm.COLLECTION_LIST_TAB_FISH);
        realm.Run.Step(2);
        // Tries to choose a fish. The list must still be on top afterwards, which shows that the
        // choice was refused; the same key on the art tab has to lead away from it.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(list, Realm.Top);
        list.OpenTab(SubForm.COLLECTION_LIST_TAB_ART);
        realm.Run.Step(2);
        realm.Press(Canvas.KEY_SELECT);
        // A museum takes works of art.
        Assert.NotSame(list, Realm.Top);
    }

    [Theory]
    [InlineData(AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1)]
    [InlineData(AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE)]
    public void The_order_of_the_list_and_who_fills_shelves_are_kept_for_the_next_game(int setting)
    {
        NullHost host;
        int chosen;
        using (var realm = new Realm(0))
        {
            // The host outlives the first realm and is handed to the next game, so what was stored
            // through it is the only thing that carries the setting over.
            host = realm.Run.Host;
            int before = Realm.State.sysSave.ints![setting];
            if (setting == AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE)
            {
                realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null));
                realm.Press(Canvas.KEY_SOFT1);
                // Picks the entry whose number equals the present setting: entry 0 is expected to
                // turn a 0 into 1, and entry 1 a 1 into 0. So the choice always changes something.
                Assert.IsType<MessageDialog>(Realm.Top).select_ = before;
                realm.Press(Canvas.KEY_SELECT);
            }
            else
            {
                realm.Open(SubForm.CreateResidentListSortConfig());
                realm.Press(Canvas.KEY_RIGHT);
                realm.Press(Canvas.KEY_USER1);
            }
            chosen = Realm.State.sysSave.ints[setting];
            // The player can turn the order of the list round, and choose whether shelves are filled by themselves.
            Assert.Equal(1 - before, chosen);
        }
        using GameRun next = new GameRun(host).AwaitTitle();
        // The next game keeps to what the player has chosen.
        Assert.Equal(chosen, Realm.State.sysSave.ints![setting]);
    }

    [Fact]
    public void No_name_is_longer_than_a_card_has_room_for()
    {
        using var realm = new Realm(1);
        realm.Open(new ResidentMenu(realm.People[0]));
        realm.Choose(ResidentMenu.RESIDENT_MENU_RENAME);
        realm.Write(new string('o', 30));
        realm.Open(SubForm.CreateFacilityInfo(realm.Town.town.townhall));
        realm.Press(Canvas.KEY_USER1);
        realm.Write(new string('o', 30));
        // Counts only the typed letter. Fewer than 5 would mean that the name was hardly taken
        // over, more than 14 that the 30 letters weren't cut.
        foreach (string name in (string[])[realm.People[0].human.name, realm.Town.town.name]) Assert.InRange(name.Count(letter => letter == 'o'), 5, 14);
    }

    [Fact]
    public void A_skill_says_how_often_it_is_used_and_what_it_takes()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        // Not every skill lets the player set how often it is used, so the flag is required, along
        // with a cost in MP for the second check.
        SkillData blow = Data.skillData.First(row => row?.Check(SkillData.FLAG_INVOCATION_RATE_SETTABLE) == true && row.CalcUseMP(human) > 0);
        human.skill.SetSkillAt(0, blow.id, human, force: true, changeStock: false);
        human.skill.SetInvocationLevelAt(0, 1);
        realm.Open(SubForm.CreateSkillSlot(human, realm.People));
        Assert.Contains(Language.LT(Define.SKILL_INVOCATION_LEVEL_STRS[1]), realm.Read());
        Assert.Contains(Language.LT("MP <0>", blow.CalcUseMP(human)), realm.Read());
        // The card has a line for each skill that somebody could have.
        human.skill.ExtendSlot(Define.MAX_SKILL_SLOT - human.skill.maxSlotNum, Define.MAX_SKILL_SLOT);
        Entity king = RealmSystem.GetKing(Realm.World)!;
        // Opens the card at the king and moves on to the resident, whose slots were just extended
        // to the maximum. So the number of lines must follow the resident shown, not the one the
        // card was opened with.
        SubForm card = realm.Open(SubForm.CreateResidentProfile(king, SubForm.RESIDENT_CTRL_NORMAL, residents: [king, human]));
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Equal(Define.MAX_SKILL_SLOT, card.scrollList_!.elementsNum);
    }

    [Fact]
    public void Their_home_leads_to_their_home()
    {
        using var realm = new Realm(1);
        realm.AwaitView();
        LandComponent home = world.LandTests.BuildHouse(realm, realm.People[0]).land;
        GameForm map = Realm.State.frmGame;
        realm.Open(new ResidentMenu(realm.People[0]));
        realm.Choose(ResidentMenu.RESIDENT_MENU_HOME);
        // The entry for a resident's home closes the menu, and leads the view to the house where the resident lives.
        Assert.True(realm.Run.Await(() => Realm.Top == null, 60));
        MapComponent cells = Realm.World.map;
        // Takes the cell in the middle of the house and turns it into a point on the map, the same
        // measure as the camera's position.
        Vector2D<int> place = Coordinate.CellLocationToIsometric(home.xi + home.width / 2, home.yi + home.height / 2, cells.stepX, cells.stepZ);
        // Adds the distances across and down between the middle of the view and the house. Up to
        // 60 in all is accepted, so the view needn't stop exactly on the spot.
        Assert.InRange(Math.Abs(map.camX_ + map.GetGameWidth() / 2 - place.x) + Math.Abs(map.camY_ + map.GetGameHeight() / 2 - place.y), 0, 60);
    }

    [Fact]
    public void The_smith_says_what_each_piece_would_teach_and_how_far_the_other_one_is()
    {
        using var realm = new Realm(0);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL, rank: < 5 }
            && !row.Check(EquipData.FLAG_EMPTY));
        // The piece to be improved must be able to grow, and the other one must teach it at least
        // 10 points of experience.
        EquipData sword = weapons.First(row => !row.IsGrowLock), food = weapons.First(row => row != sword && SubForm.CalcEquipExp(sword, row, 1) > 9);
        // Hides all gear first and then finds the two pieces again, so that the smith's page can
        // offer nothing else.
        foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
        sword.Find(false);
        food.Find(false);
        food.AddStock(2);
        sword.AddExpAndLevelup(sword.maxExp);
        // One full level and then half of the next leave the bar partly filled. maxExp is read
        // again here, as it may have changed with the level.
        sword.AddExpAndLevelup(sword.maxExp / 2);
        realm.Open(SubForm.CreateEquipGrow(sword.id));
        // The tab separates the two values: the first goes into <0>, the second into <1>.
        Assert.Contains(Language.LT("Lv.<0>/<1>", $"{sword.level}\t{sword.maxLevel}"), realm.Read());
        // A bar shows how close the piece that the smith works on is to its next level.
        Assert.Single(realm.MeasureBars(ResGauge.Images.BarExperience));
        // Beside a piece stands how many there are.
        Assert.Contains(Language.LT("x<0>", food.stock), realm.Read());
        // The smith's list shows by turns a piece's name and what the piece would teach.
        Assert.True(realm.Run.Await(() => realm.Read().Contains("+" + SubForm.CalcEquipExp(sword, food, 1)), 60, seconds: 0));
    }

    [Fact]
    public void The_realm_tells_how_long_it_was_played_and_errands_how_long_they_last()
    {
        using var realm = new Realm(0);
        Assert.Contains(ListTests.Show(realm, new RealmInfo()), text => System.Text.RegularExpressions.Regex.IsMatch(text, @"^\d\d+:\d\d:\d\d$"));
        // Equal lowest and highest rewards leave nothing to chance. They must be set before the
        // errands are started, so that those on the page pay 4321.
        foreach (MissionData? errand in Data.missionData)
            if (errand != null) errand.rewardValueMin = errand.rewardValueMax = 4321;
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        // Each errand says what it pays.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateMissionSelect()), text => text.EndsWith("4321"));
        // Each errand says how much time is left for it.
        string deadline = Language.LT("〆切 あと<0>", "|").Split('|')[0];
        // The beginning of the line comes from the translated text, cut where the time would
        // stand. A digit from 1 to 9 is required, so a deadline made of zeros alone doesn't count
        // as time left.
        Assert.Contains(ListTests.Show(realm, SubForm.CreateMissionSelect()),
            text => text.StartsWith(deadline) && text.Any(digit => digit is >= '1' and <= '9'));
    }
}
