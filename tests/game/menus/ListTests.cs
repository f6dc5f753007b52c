/*
 * Checks what the game's list menus show and how they behave: the order of their lines, the
 * figures and pictures beside them, and their answers to keys, touches and drags. A test creates a
 * Realm, then changes the static data, the save state or the people in it, and then builds the
 * menu, since a change made later might not reach the page. Show opens a menu and returns its page
 * as lines, and Find turns a text into a line index that can be compared even when the text is
 * absent. Tests with a table of menus and expected texts hand it to DetailTests.AssertTold.
 * Dragging and clicking tests bypass the text and look at the scroll list's cursor and offset.
 */
using System.Reflection;
using game.gacha;

namespace tests.menus;

/// <summary>Lists begin with what somebody can use or wants most, and their figures are right.</summary>
public class ListTests
{
    /// <summary>
    /// The menu is built by the caller, before the open ones are closed here, so whatever it should
    /// show has to be set up before this call. ListTests isn't the sole user it could have: the
    /// method is internal, and the realm stays the caller's to dispose.
    /// </summary>
    internal static List<string> Show(Realm realm, SubForm menu)
    {
        // Menus are stacked, so those of an earlier call are taken off first; otherwise they would
        // pile up when a test shows one page after another.
        Realm.State.PopAllSubForms();
        realm.Open(menu);
        // Runs five steps of the game before reading, so that the menu has been updated and drawn
        // by then.
        realm.Run.Step(5);
        return realm.Read();
    }

    /// <summary>Whatever has left the page lies behind all that's on it.</summary>
    private static int Find(List<string> page, string text) => page.FindIndex(line => line.Contains(text)) is var place && place < 0 ? int.MaxValue : place;

    /// <summary>
    /// Empties three sources in turn (the eggs in store, the coin log) and expects a sentence in
    /// place of the list. The second menu needs no emptying of its own: with the eggs gone there's
    /// nothing left to offer the Dozer.
    /// </summary>
    [Fact]
    public void An_empty_list_says_what_there_is_none_of()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        EggSystem eggs = Realm.World.GetSystem<EggSystem>();
        // ToArray takes a copy first, because removing eggs while the search is still being
        // enumerated could break the loop.
        foreach (Entity egg in eggs.SearchEggsInWarehouse(realm.Town).ToArray()) EggSystem.Remove(egg);
        // The log belongs to a shared instance, so it's emptied in place rather than replaced.
        system.coin.MyCoin.GetInstance().log_.Clear();
        AssertSays("選択できるタマゴはありません", SubForm.CreateEggList(MonsterSystem.GetHome(dozer)!));
        AssertSays("タマゴがありません", SubForm.CreateAllyMonsterGrow(dozer));
        AssertSays("増減状況はありません", SubForm.CreateCoinHistory(CoinShop.COIN_HISTORY_PAGE_GET_AND_USE));

        // Assert.Contains compares whole lines here, unlike Find, which looks for a part. A text
        // with <br> in it spans several lines of the page, so its first piece alone is sought.
        void AssertSays(string words, SubForm menu) => Assert.Contains(Language.LT(words).Split("<br>")[0], Show(realm, menu));
    }

    /// <summary>
    /// Takes two things of a sort, checks that the first stands before the second, uses up the
    /// first and expects the two to have changed places. Change does this for skills, gear, jobs
    /// and Dozers; the swaps at the end are checked as a whole.
    /// </summary>
    [Fact]
    public void What_is_used_up_lies_behind_what_can_be_had()
    {
        using var realm = new Realm();
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        // Take(2) keeps the order of the data, and that's the order in which the two are expected
        // before anything is used up.
        SkillData[] skills = [.. Data.skillData.Where(row => row != null).Take(2)];
        // Find looks within one line, so names with a space, which might be broken over two, are
        // passed over.
        EquipData[] gear = [.. Data.equipData.Where(row => row is ICopperCoinExchange { canExchange: true } && !row.name.Contains(' ')).Take(2)];
        JobData[] jobs = [.. Data.jobData.Where(row => row is { IsForSale: true, rank: 2 }).Take(2)];
        MonsterData[] kinds = [.. Data.monsterData.Where(row => row is { type: MonsterData.TYPE_MONSTER }).Take(2)];
        // The counts are far enough apart to be turned round later: 900 stands before 800, and
        // another 200 for the second kind makes 1000, which stands before 900.
        kinds[0].AddDefeatCount(900);
        kinds[1].AddDefeatCount(800);
        // Skills that this person has already learned could change what the selection offers, so
        // they're removed before the two skills are compared.
        realm.People[0].skill.RemoveAllSkills(realm.People[0], force: true);
        Change(() => SubForm.CreateSkillSelect(realm.People[0], 0), skills[0].name, skills[1].name, () => skills[0].SubStock(skills[0].stock));
        // The first skill's stock is gone by now, so the item box is tested with two other skills
        // whose order is still untouched.
        SkillData[] others = [.. Data.skillData.Where(row => row != null && !row.name.Contains(' ') && !skills.Contains(row)).Take(2)];
        Change(() => SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_SKILL, SubForm.ITEM_BOX_MODE_NORMAL), others[0].name, others[1].name,
            () => others[0].SubStock(others[0].stock));
        Change(() => new BuyerShop { select_ = SubForm.ITEM_BOX_TAB_EQUIP }, gear[0].name, gear[1].name, () => gear[0].SubStock(gear[0].stock));
        Change(SubForm.CreateJobShopList, jobs[0].name, jobs[1].name, () =>
        {
            // The Job Exchange has only so many of each job: then it's sold out.
            Realm.RepeatWhile(() => !jobs[0].IsBuyLimit, () => jobs[0].AddPurchaseCount());
        });
        // In the Dozer book those stand first who were beaten most.
        Change(SubForm.CreateMonsterList, kinds[0].name, kinds[1].name, () => kinds[1].AddDefeatCount(200));

        // Takes away the pieces for the swap that stands first now. The array is made anew below,
        // so this swap has to give way to those that can still be made.
        EquipData source = Data.equipData[Data.exchangeData[EquipExchange.CreateExchangeDataArray(0)[0]].srcEquipId];
        source.SubStock(source.stock);
        bool[] swaps = [.. EquipExchange.CreateExchangeDataArray(0).Select(id => Data.exchangeData[id].canExchange)];
        // Swaps that the player has the pieces for stand first.
        Assert.Contains(true, swaps);
        // True sorts above false, so the row equals its sorted self just when no possible swap
        // comes after an impossible one: true, false, true would be sorted to true, true, false
        // and fail. The check before it rules out a row without any possible swap, which would
        // pass unnoticed.
        Assert.Equal(swaps.OrderDescending(), swaps);

        // Takes a function instead of a menu because the menu must be built twice, the second time
        // from the changed data.
        void Change(Func<SubForm> open, string first, string second, Action change)
        {
            List<string> page = Show(realm, open());
            // Find gives int.MaxValue for a missing text. If the second name is off the page, the
            // upper bound is int.MaxValue - 1 and any visible line passes; if the first is
            // missing, its int.MaxValue lies above every bound and the check fails.
            Assert.InRange(Find(page, first), 0, Find(page, second) - 1);
            change();
            page = Show(realm, open());
            Assert.InRange(Find(page, second), 0, Find(page, first) - 1);
        }
    }

    /// <summary>
    /// Leaves the first of two kinds without a defeat and gives the second 4321 of them, a number
    /// unlikely to stand on the page for another reason.
    /// </summary>
    [Fact]
    public void The_book_of_dozers_has_those_that_were_met()
    {
        using var realm = new Realm(0);
        MonsterData[] kinds = [.. Data.monsterData.Where(row => row is { type: MonsterData.TYPE_MONSTER }).Take(2)];
        // The count is added to, not set, so the expected 4321 also relies on a realm in which
        // this kind has no defeats yet.
        kinds[1].AddDefeatCount(4321);
        List<string> book = Show(realm, SubForm.CreateMonsterList());
        // The book of Dozers says how many of each were beaten.
        Assert.Contains("4321", book);
        // A kind of Dozers that nobody has met isn't in the book.
        Assert.DoesNotContain(kinds[0].name, book);
    }

    /// <summary>
    /// Opens three menus in one realm and looks at the entities behind the lines instead of the
    /// text. The menus are cast to their own types to reach those lists.
    /// </summary>
    [Fact]
    public void Who_can_come_or_go_is_listed_before_those_who_cant()
    {
        using var realm = new Realm(5);
        // Set before the list is created, because the order is settled from what the people are
        // like at that time.
        realm.People[0].human.FlagOn(HumanComponent.FLAG_DATE);
        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT));
        // Asks the opened menu itself who can be selected, so the test follows the menu's rule and
        // checks nothing but the order.
        AssertFirst(list.residents_, human => list.CanSelectResident(human, null));
        Realm.State.PopAllSubForms();
        // Of some trades that are known nobody is left.
        JobData[] trades = [.. Data.jobData.Where(job => job is { isRecruitable: true }).Take(4)];
        for (int i = 0; i < trades.Length; i++)
        {
            trades[i].Find(false);
            // Adds the difference to the present number, so that i / 2 remains: the four trades
            // end with 0, 0, 1 and 1 chances. That gives known jobs both with and without somebody
            // to call.
            trades[i].AddRecruitChance(i / 2 - trades[i].recruitChancesNum);
        }
        var newcomers = (NewResidentSelect)realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        // Jobs that the player knows stand first, and of them those of whom somebody can still be called.
        AssertFirst(newcomers.candidates_.Skip(2), candidate => candidate.human.job.isFound);
        // Chances are compared among known jobs alone, since an unknown job stands behind them
        // whatever its chances. The first two candidates are left out of both checks.
        AssertFirst(newcomers.candidates_.Skip(2).Where(candidate => candidate.human.job.isFound), candidate => candidate.human.job.recruitChancesNum > 0);
        Realm.State.PopAllSubForms();
        // Training begins with whom the player likes best.
        realm.People[3].human.flag |= HumanComponent.FLAG_FAVORITE;
        // Nobody is named as trainee (null), so the menu has to choose. The favourite is the
        // fourth of the people, and the name on the page can't come from simply taking the first.
        realm.Open(SubForm.CreateResidentGrow(null, realm.People, cacheTry: false));
        Assert.Contains(realm.Read(), text => text.Contains(realm.People[3].human.name));

        // Passes when everybody who meets the condition stands before everybody who doesn't. At
        // least one has to meet it, or an empty list would pass too.
        static void AssertFirst(IEnumerable<Entity> people, Func<Entity, bool> isFirst)
        {
            bool[] order = [.. people.Select(isFirst)];
            Assert.Contains(true, order);
            Assert.Equal(order.OrderDescending(), order);
        }
    }

    /// <summary>
    /// Covers two lists that run from the top down: prizes by rank and coin payments by time.
    /// </summary>
    [Fact]
    public void The_best_prizes_and_the_latest_payments_are_on_top()
    {
        using var realm = new Realm();
        const int kind = (int)GachaType.Equip;
        List<string> prizes = Show(realm, SubForm.CreateGachaPrizeList(GachaType.Equip));
        int best = GachaSystem.GetPossiblePrizeList(kind, isFriendGacha: false).Max(prize => prize.Rank);
        // Builds the line that stands for each rank, in the order of the letters, so that a
        // prize's rank serves as an index into it.
        string[] ranks = Array.ConvertAll(GachaPrize.RANK_ALPHABETS, letter => Language.LT("<0> ランク", letter));
        // The first line of the page that is a rank's line at all must be that of the best rank
        // found among the possible prizes.
        Assert.Equal(ranks[best], prizes.Find(ranks.Contains));
        // The list tells the chance of each rank.
        int chance = GachaSystem.GetDuringGachaData(kind)!.GetNumOfOccurrence()![best - GachaPrize.RANK_D];
        // The table of chances begins at RANK_D, hence the subtraction in its index. Its values
        // are thousandths of a percent: 2500 would be told as 2.5.
        Assert.Contains(Language.LT("確率<0>%", AppData.Decimal(chance / 1000f, 3)), prizes);

        Realm.State.AddCoin(77, system.coin.MyCoin.LOGTYPE_GAME);
        // The balance is noted between the two payments, so the first one's line ends in this
        // number and the second one's in 5 more.
        int first = Realm.State.GetCoin();
        Realm.State.AddCoin(5, system.coin.MyCoin.LOGTYPE_GAME);
        // The latest payments are on top, also in the next game.
        var ledger = system.coin.MyCoin.GetInstance();
        // Writes the log and reads it back at once, as a saved game would, to show that the order
        // outlasts it.
        ledger.LoadGame(ledger.WriteGame());
        List<string> payments = Show(realm, SubForm.CreateCoinHistory(0));
        Assert.InRange(Find(payments, $"⇒{first + 5}"), 0, Find(payments, $"⇒{first}") - 1);
    }

    /// <summary>
    /// Gives each source a number that's easy to tell apart, such as 4321, 37 or 43, and then
    /// expects it on the page that should draw on that source. A figure taken from the wrong place
    /// would show another number.
    /// </summary>
    [Fact]
    public void Figures_beside_a_thing_are_its_own()
    {
        using var realm = new Realm();
        AppData state = Realm.State;
        Entity human = realm.People[0];
        JobData job = human.human.job;
        // Six newcomers with this person's job make seven, the number that several pages below
        // have to tell.
        for (int i = 0; i < 6; i++)
            TownSystem.AttachResident(Realm.World, realm.Town, Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town));
        // Adding the target less the present value leaves exactly the target, here 4321; the
        // tickets are brought to 37 in the same way.
        job.AddRecruitChance(4321 - job.recruitChancesNum);
        state.AddGachaTicket((int)GachaType.Equip, 37 - state.GetGachaTicketsNum((int)GachaType.Equip));
        // With one login day counted, the slot house is expected to say that two are left.
        state.save.ints![AppData.SAVEI_SLOT_LOGIN_DAY_COUNT] = 1;
        state.save.ints[AppData.SAVEI_BEST_TOWN_RANK] = 99;
        MaterialShopData offer = Data.materialShopData.First(row => row is { isOnSale: true });
        state.AddItem(realm.Town, Data.itemData[offer.saleItemId], 7);
        JobData sold = Data.jobData.First(row => row is { IsForSale: true, rank: 2 });
        // The job sought was picked above, but its remaining count is read further down, when the
        // table is built, and so reflects this.
        foreach (JobData other in Data.jobData.Where(row => row is { IsForSale: true })) other.saleCount = 17;
        foreach (ItemData? food in Data.itemData)
            if (food is { category: ItemData.CATEGORY_ITEM, IsFood: true }) food.ChangeState(BaseData.STATE_UNFOUND);
        // The coin box is built before the deposit is made, so that the 43 coins have somewhere to
        // go.
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        state.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 43);
        AISystem.PutOnBest(human);
        // Counted after the best gear has been put on, since what the person wears is left out of
        // the number.
        int weapons = AISystem.FindGear(human, SubForm.EQUIP_SLOTS[0]).Count(row => !human.equip.dataIds.Contains(row.id));
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateJobRecruitChanceList(), "4321", "how many of a job can be called"),
            (SubForm.CreateNewResidentSelect(realm.Town), Language.LT("街に<0>人", 7), "how many of a job live in the town"),
            (SubForm.CreateNewResidentSelect(realm.Town), Language.LT("<0>人目", RealmSystem.GetResidents(Realm.World, includeFriend: false).Count + 1),
                "which number a newcomer would have"),
            (SubForm.CreateGachaCountSelect((int)GachaType.Item), GachaSystem.GetCoinCost((int)GachaType.Item, 10).ToString(), "what ten draws cost"),
            (SubForm.CreateGachaTypeSelect(), GachaSystem.GetCoinCost((int)GachaType.Job, 1).ToString(), "what a draw costs"),
            (SubForm.CreateGachaTypeSelect(), Language.LT("x<0>", 37), "how many tickets are left"),
            (SubForm.CreateSlotHouse(), Language.LT("次のスロットまで あと<0>日ログイン", 2), "when the next slot comes"),
            (SubForm.CreateMaterialShopList(), Language.LT("所持 <0>", state.GetItemStock(realm.Town, Data.itemData[offer.saleItemId])),
                "how many of a thing for sale are in store"),
            (SubForm.CreateJobShopList(), "x" + sold.RestBuyCount, "how often a job can still be bought"),
            (SubForm.CreateEquipment(human, realm.People), weapons.ToString(), "how many other pieces somebody could wear"),
            (SubForm.CreateNewResident(Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town, isDraft: true), realm.Town,
                SubForm.NEW_RESIDENT_MODE_NORMAL), "7", "how many have the job of a newcomer already"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_NORMAL), "x43", "how many pennies there are"),
            (SubForm.CreateEventNewResident(human, SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL),
                Language.LT(Data.eventMessageData[EventMessageData.ID_NEW_RESIDENT].text, $"7\t{human.human.jobName}\t-").Split("<br>")[1],
                "which one of their job somebody is"),
        ];
        // All menus and expected texts were made when the table was filled, in the order written.
        // A change to the state from here on wouldn't alter the expected texts.
        DetailTests.AssertTold(realm, pages, isAlone: true);
    }

    /// <summary>What stands there is what's taken.</summary>
    [Fact]
    public void Whatever_has_a_price_or_a_limit_tells_it()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        AppData state = Realm.State;
        state.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        state.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT] = 3;
        sample.Couple.FriendlyValue = 500;
        (int least, int most) = DateSystem.GetGain(sample.Couple);
        MonsterSystem dozers = Realm.World.GetSystem<MonsterSystem>();
        Entity hurt = dozers.GetMonstersInFarm()[0];
        // One HP is left, so that the cure has something to restore and a price to tell.
        Param.SetValue(hurt, Param.HP, 1, force: true);
        (MonsterSystem.SalesRank, MonsterSystem.SalesLevel) = (2, 7);
        MaterialShopData offer = Data.materialShopData.First(row => row is { isOnSale: true });
        // Set before the table is built, where the rest that can still be bought is read from this
        // offer.
        offer.saleEnableCount = 23;
        JobData job = Data.jobData.First(row => row is { IsForSale: true, rank: 2 });
        job.AddRecruitChance(77 - job.recruitChancesNum);
        EquipData gear = Data.equipData.First(row => row is ICopperCoinExchange { canExchange: true });
        // A fixed rate gives the second number of the buyer's line: with 9 pieces in stock it
        // would read 9/4.
        gear.copperCoinExchangeRateNum = 4;
        ExchangeData swap = Data.exchangeData[EquipExchange.CreateExchangeDataArray(0)[0]];
        // Needs a weapon that isn't locked yet but has data for unlocking, because the lock is
        // brought about by levelling below.
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false, equipDataForUnlock: not null }
            && !row.Check(EquipData.FLAG_EMPTY));
        // Feeds the weapon its full experience until its growth locks; only then does the page
        // have a lock to tell the cost of.
        Realm.RepeatWhile(() => !sword.IsGrowLock, () => sword.AddExpAndLevelup(sword.maxExp));
        Array.Fill(sword.lockCondValues, 6);
        SkillComponent skills = realm.People[0].skill;
        // Extends by what is missing up to the maximum, so the free slots expected below are that
        // maximum less those in use.
        skills.ExtendSlot(Define.MAX_SKILL_SLOT - skills.maxSlotNum, Define.MAX_SKILL_SLOT);
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL),
                $"{realm.Town.town.shownName}: {Language.LT("<0>人", TownSystem.CountResidents(Realm.World, realm.Town))}", "how many live in a town"),
            (SubForm.CreateSkillSlot(realm.People[0], realm.People),
                Language.LT("技を選んで下さい") + " " + Language.LT("空き <0>枠", skills.maxSlotNum - skills.usingSlotNum),
                "how many skills somebody can still learn"),
            (SubForm.CreateEquipExchange(), Data.equipData[swap.srcEquipId].name + "  " + Language.LT("<0>個", swap.requiredNum),
                "how many pieces a swap takes"),
            (SubForm.CreateEquipGrow(sword.id), sword.GetParamValue(Param.Attack, sword.level).ToString(), "how strong a weapon is"),
            (SubForm.CreateEquipGrow(sword.id), Language.LT("<0>個で解除", sword.GetOpenEquipCost()), "how many pieces open a lock"),
            (SubForm.CreateEquipGrow(sword.id), Language.LT("Lv.<0>/<1>", $"{sword.level}\t{sword.maxLevel}"), "which level gear has and can reach"),
            (SubForm.CreateAllyMonsterProfile(sample.Monster), Param.GetValue(sample.Monster, Param.Attack).ToString(), "how strong a Dozer is"),
            (SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null),
                Language.LT("モンスター牧場 <0>/<1>", $"{dozers.monstersNumInFarm}\t{dozers.farmMaxCapacity}"),
                "how many Dozers the farm has and holds"),
            (SubForm.CreateSelectMonsterRecover(hurt), MonsterSystem.CalcRecoverCost(hurt).ToString(), "what a cure costs"),
            (SubForm.CreateSelectMonsterShop(), Language.LT("<0> → <1>", "2\t3"), "to which rank the Dozers for sale rise"),
            (SubForm.CreateDateSpot(), $"+{least}-{most}%", "what a date may bring"),
            (SubForm.CreateMarriageSelect(realm.Town, null), MarriageSystem.CalcMarriageDiaCost(sample.Couple).ToString(), "what a wedding costs"),
            (SubForm.CreateChildJobSelect(sample.Child), Language.LT("<0>級", GachaPrize.RANK_ALPHABETS[sample.Child.JobRank]),
                "which rank a child will have"),
            (new BuyerShop { select_ = SubForm.ITEM_BOX_TAB_EQUIP }, $"{gear.stock}/4", "how many pieces a buyer wants"),
            (new CoinTrade(), AppData.GetGoldPrice(ItemData.CopperCoinItem!).ToString(), "what a crown costs"),
            (SubForm.CreateJobShopList(), Language.LT("所持 <0>", 77), "how many of a job for sale can be called already"),
            (SubForm.CreateMaterialShopList(), Language.LT("残り<0>", offer.RestBuyCount), "how many of a thing are left"),
            (SubForm.CreateSlotHouse(), Language.LT("あと<0>回", 3), "how many turns are left"),
        ];
        DetailTests.AssertTold(realm, pages, isAlone: true);
    }

    /// <summary>
    /// Sets up one person, one Dozer, one couple and one prize so that each has something
    /// particular to tell, then looks for it on the page where they are listed.
    /// </summary>
    [Fact]
    public void What_stands_beside_a_name_is_about_them()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        Entity veteran = realm.People[2];
        veteran.human.explorerCount = 37;
        // Raises the ceiling before the level, which leaves room for the 60 levels. With all these
        // parameters raised, the average should stand out from other people's.
        foreach (int id in JobData.PARAM_IDS)
        {
            veteran.parameter[id].AddMaxLevel(80);
            veteran.parameter[id].AddLevel(60);
        }
        // The Dozer refers to its hut by entity id, so the hut has to be built first.
        sample.Monster.ai.bl.Set(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, realm.Build(MapChipData.CATEGORY_MONSTER_HUT).id);
        // One couple is out already, and the page is expected to have room for two more.
        Realm.World.GetSystem<DateSystem>().StartDate(sample.Couple);
        // Picks the prize of the highest rank, and among equals the one with the lowest id, so
        // that the choice doesn't depend on the order of the list.
        GachaPrize prize = GachaSystem.GetPossiblePrizeList((int)GachaType.MapChip, isFriendGacha: false).OrderByDescending(row => row.Rank)
            .ThenBy(row => row.DataId).First();
        Data.mapChipData[prize.DataId].gachaEarnNum = 6;
        (SubForm Menu, string Fact, string What)[] pages =
        [
            (SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT), Language.LT("<0>回", 37), "how often somebody has explored"),
            (SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT), Param.AverageHumanParamLevels(veteran).ToString(),
                "somebody's average level"),
            (SubForm.CreateAllyMonsterProfile(sample.Monster), Language.LT("攻め込まれた時に防衛してくれます"), "what a Dozer does in town"),
            (SubForm.CreateDateSpot(), Language.LT("デートスポット") + " " + Language.LT("あと<0>組", 2), "how many couples can still go out"),
            (SubForm.CreateGachaPrizeList(GachaType.MapChip), prize.GetName() + "  " + Language.LT("<0>個", 6), "how many of a prize there are already"),
            (SubForm.CreateChildGrown(sample.Child),
                Language.LT("<0>さん<br><1>さん<br>の子供が成長して…", $"-\t{realm.People[1].human.name}").Split("<br>")[2],
                "whose child has grown up"),
        ];
        DetailTests.AssertTold(realm, pages, isAlone: true);
    }

    /// <summary>
    /// Counts the different pictures that a page draws from one sheet. A list that gave every line
    /// the same icon would come to one, however many lines it had.
    /// </summary>
    [Fact]
    public void Each_thing_has_a_picture_of_its_own()
    {
        using var realm = new Realm();
        // Empties the sale terms before the shop's list is created, so that no curio is bound to a
        // particular time.
        foreach (ValuableData? curio in Data.valuableData)
            if (curio != null) curio.saleTerm = [];
        (SubForm Menu, string Sheet)[] lists =
        [
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_GENERAL_ITEM, SubForm.ITEM_BOX_MODE_NORMAL), "icons-realm-item.png"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_NORMAL), "icons-item.png"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_NORMAL), "icons-weapon.png"),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_SKILL, SubForm.ITEM_BOX_MODE_NORMAL), "icons-skill.png"),
            (SubForm.CreateValuableListShop(), "icons-valuable.png"),
            (SubForm.CreateResidentProfile(realm.People[0], SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People), "parameter-icons-sheet.png"),
        ];
        foreach ((SubForm menu, string sheet) in lists)
        {
            Show(realm, menu);
            // Repeats count once, and at least four different pictures are needed to pass.
            int pictures = realm.ReadSigns(sheet).Distinct().Count();
            Assert.True(pictures > 3, $"Of {sheet} the page shows only {pictures} different pictures.");
        }
    }

    /// <summary>
    /// Arranges two traps: the player is looking at another town than the trainee's, and a known
    /// job is at hand that can't awaken the trainee's own.
    /// </summary>
    [Fact]
    public void Somebody_is_trained_with_the_food_of_their_own_town_and_with_jobs_that_awaken_them()
    {
        using var realm = new Realm();
        Entity trainee = realm.People[3];
        JobData own = trainee.human.job,
            stranger = Data.jobData.First(job => job is { isFound: true, isKing: false } && !job.name.Contains(' ') && !job.CanAwaken(own));
        // The rights are brought to 41 and the food to 3, two different numbers, so that either
        // can be recognised on the page.
        own.AddRecruitChance(41 - own.recruitChancesNum);
        ItemData dish = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET });
        // Hides all items and jobs but the dish and the two jobs, which keeps other things with
        // the same counts off the page.
        foreach (BaseData? row in Data.itemData.Concat<BaseData?>(Data.jobData))
            if (row != own && row != stranger && row != dish) row?.ChangeState(BaseData.STATE_UNFOUND);
        // Clears the stock first, so that exactly three remain after the next line.
        Realm.State.SubItem(realm.Town, dish, Realm.State.GetItemStock(realm.Town, dish));
        Realm.State.AddItem(realm.Town, dish, 3);
        // Makes a neighbouring town the current one while the food lies in the trainee's town. A
        // menu that looked in the current town's store would miss it.
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.FoundNeighbour());
        List<string> page = Show(realm, SubForm.CreateResidentGrow(trainee, realm.People, cacheTry: false));
        // Whoever is in training is offered the food of their own town, and the rights to jobs that awaken them.
        foreach (int count in (int[])[3, 41]) Assert.Contains(Language.LT("x<0>", count), page);
        // Whoever is in training isn't offered rights to jobs that can't awaken them.
        Assert.DoesNotContain(stranger.name, page);
    }

    [Fact]
    public void Another_tab_shows_its_list_from_the_top()
    {
        using var realm = new Realm();
        var box = (TabMenu)realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_NORMAL));
        box.scrollList_!.ScrollToBottom();
        // The offset is zero at the top and negative further down. This makes sure that the list
        // was long enough to scroll, without which the last check would prove nothing.
        Assert.True(box.scrollList_.GetScroll() < 0);
        box.OpenTab(SubForm.ITEM_BOX_TAB_SKILL);
        // Lets the new tab's list be laid out before its offset is read.
        realm.Run.Step(3);
        Assert.Equal(0, box.scrollList_.GetScroll());
    }

    /// <summary>
    /// Touches the third line, then presses down once, and expects the cursor to go on from the
    /// touched line and not from where it stood before.
    /// </summary>
    [Fact]
    public void Arrow_keys_go_on_from_the_line_that_a_touch_has_marked()
    {
        const int touched = 2;
        using var realm = new Realm();
        ScrollList list = realm.Open(SubForm.CreateJobShopList()).scrollList_!;
        // The list's value type and the line's index are combined in one value, by which the touch
        // area of that line is found.
        TouchComponent line = GameView.GetInstance().GetComponent(GameView.ID_LIST, list.ValueType | touched)!;
        // The scale is a percentage: at 200 one unit of the menu covers two on the screen. Clicks
        // are given in screen measure, so the middle of the line is multiplied by it.
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((line.x + line.width / 2) * dot, (line.y + line.height / 2) * dot);
        realm.Press(Canvas.KEY_DOWN);
        // Down moves by a whole row, which is as many elements as the list is wide: from 2 to 3 in
        // a single column, to 4 in two.
        Assert.Equal(touched + list.GetWidth(), list.GetCursorIndex());
    }

    /// <summary>
    /// Calls the menu's update a second time within the same step, twice over, and expects the one
    /// key press to have moved the cursor once.
    /// </summary>
    [Fact]
    public void A_press_moves_a_list_by_one_line_however_often_its_menu_asks()
    {
        using var realm = new Realm();
        SubForm menu = realm.Open(new RealmInfo());
        Canvas.GetInstance().KeyClick(Canvas.KEY_DOWN);
        // The update method isn't public and is looked up by its name, so renaming it would break
        // this test when it runs and not when it's built.
        for (int i = 0; i < 2; i++)
        {
            realm.Run.Step();
            // As a menu does that has moved its list before it calls its base.
            typeof(SubForm).GetMethod("OnUpdate", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(menu, null);
        }
        Assert.Equal(1, menu.scrollList_!.GetCursorIndex());
    }

    /// <summary>
    /// Drags slowly, then flicks, then uses a key on the same list. After both gestures the cursor
    /// and the top menu must be what they were at the start.
    /// </summary>
    [Fact]
    public void A_drag_scrolls_a_list_and_opens_nobodys_card()
    {
        const int far = 90;
        using var realm = new Realm();
        SubForm menu = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        ScrollList list = menu.scrollList_!;
        var view = GameView.GetInstance();
        // Touch areas of other sorts are in the same collection; the last one with the list's id
        // gives the place where the finger goes down.
        TouchComponent line = Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i)).Last(area => area.id == GameView.ID_LIST);
        float dot = view.GetScaleRatio() / 100f, x = view.GetX() + (line.x + 20) * dot, y = view.GetY() + (line.y + 5) * dot;
        // Noted before the first touch, as the value that dragging must leave unchanged.
        int chosen = list.GetCursorIndex();
        // Beside a list that goes on below stands a scroll bar.
        Assert.Contains(realm.ReadFigures(), drawn => drawn.Name == "" && drawn.Place.left > (line.x + line.width) * dot
            && drawn.Place.right - drawn.Place.left < 7 * dot && drawn.Place.bottom - drawn.Place.top > 40 * dot);
        Move(InputKind.MouseDown, 0);
        for (int way = 0; way <= far; way += 5) Move(InputKind.MouseMove, way);
        // Holds the finger still for five steps before it's lifted, so that the slow drag doesn't
        // end as a flick.
        for (int i = 0; i < 5; i++) Move(InputKind.MouseMove, far);
        // A list follows the finger.
        Assert.InRange(-list.GetScroll(), far - 20, far);
        Move(InputKind.MouseUp, far);
        realm.Run.Step(5);
        // Whoever lets go after a drag has chosen nothing.
        Assert.Equal((chosen, menu), (list.GetCursorIndex(), Realm.Top));

        // After a flick the list goes on for a while.
        Move(InputKind.MouseDown, far);
        // Goes back from 90 to 50 in steps of 10, twice as fast as before, and lets go without a
        // pause. That's what makes it a flick.
        for (int way = far; way >= far - 40; way -= 10) Move(InputKind.MouseMove, way);
        Move(InputKind.MouseUp, far - 40);
        int left = list.GetScroll();
        realm.Run.Step(10);
        // The finger moved down, so a list that's still gliding brings its offset nearer to zero,
        // which makes it greater than at release.
        Assert.True(list.GetScroll() > left, "The list stops at once.");
        // However often somebody drags a list, nothing in it is chosen.
        Assert.Equal((chosen, menu), (list.GetCursorIndex(), Realm.Top));

        // From the first line a key leads up to the last one.
        list.ResetScroll();
        realm.Press(Canvas.KEY_UP);
        Assert.True(list.GetCursorIndex() == list.elementsNum - 1, "Up leads from the first line nowhere.");
        // The list scrolls to what keys have chosen.
        Assert.True(list.GetScroll() < 0);

        // Sends one input event and runs one step, so the distance between two calls is also the
        // speed. The way is counted upwards from the starting point, as y shrinks towards the top:
        // 90 lies 90 menu units above it.
        void Move(InputKind kind, int way)
        {
            realm.Run.Host.Script.Enqueue([new InputEvent(kind, 0, x, y - way * dot)]);
            realm.Run.Step();
        }
    }
}
