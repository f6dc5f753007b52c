/*
 * Checks what menus draw rather than what they do: a test sets game state, opens a menu with
 * realm.Open, and asks the realm how many signs were drawn, which texts are red or dark, or how
 * long the bars are. Each test makes its realm first and only then touches Data, Realm.State or
 * Realm.World, which are reached statically and so belong to no single test object. Many checks
 * come in pairs, before and after one change, so that a sign which is drawn regardless of the
 * state fails one of the two. Texts are found by their exact wording, which is why numbers and
 * names are picked that stand out on a page.
 */
using model.resident;

namespace tests.menus;

/// <summary>Small pictures, colours and shadows say what no word does.</summary>
public class SignTests
{
    /// <summary>
    /// People 0 and 1 marry and person 2 gets the house, so the marks for marriage and home are
    /// expected in different numbers, 2 and 1, and neither can pass for the other.
    /// </summary>
    [Fact]
    public void The_list_of_residents_marks_men_women_couples_and_who_has_a_home()
    {
        using var realm = new Realm(4);
        // The couple exists before the list is first counted, but isn't married yet. The count of
        // 0 for MarriedMark therefore also shows that being a couple isn't enough for the mark.
        Couple couple = Realm.World.GetSystem<CoupleSystem>().CreateCouple(realm.People[0], realm.People[1]);
        Realm.World.GetSystem<CoupleSystem>().AddCouple(couple);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        // The test doesn't set anybody's gender, so the expected numbers are counted from the
        // residents of the town instead of being written down.
        Entity[] listed = [.. TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false)];
        // The gender stands on both sides of the comparison only so that a failure tells which of
        // the two went wrong.
        foreach (int gender in (int[])[JobData.Man, JobData.Woman])
            Assert.Equal((gender, listed.Count(e => e.human.gender == gender)), (gender, realm.CountSigns(ResCom.GenderSign, gender)));
        // Who isn't married has no mark of a marriage.
        Assert.Equal(0, realm.CountSigns(ResCom.MarriedMark));
        // Who has no home has no mark of one.
        Assert.Equal(0, realm.CountSigns(ResCom.ResidentBadges));
        // From here on the state changes while the list stays open. The counts that follow thus
        // show that an open list follows the state and doesn't keep the marks it began with.
        couple.FriendlyValue = 10;
        MarriageSystem.Marry(couple);
        world.LandTests.BuildHouse(realm, realm.People[2]);
        // Both who are married have a mark for it.
        Assert.Equal(2, realm.CountSigns(ResCom.MarriedMark));
        // Who has a home has a mark for it.
        Assert.Equal(1, realm.CountSigns(ResCom.ResidentBadges));
    }

    [Fact]
    public void Low_health_is_red_in_the_list_and_on_the_card()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        // 37 of 888 is about 4 percent, which has to count as low. Both numbers are searched for
        // as whole texts, so they should be ones that hardly turn up elsewhere on the page.
        human.parameter[Param.HP].SetMaxValue(888);
        Param.SetValue(human, Param.HP, 37, force: true);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        List<string> red = [];
        // The list shows one kind of information at a time, and KEY_USER1 is relied on to turn to
        // the next. Red texts are collected before each press, so it doesn't matter at which kind
        // the list begins or which one shows health.
        for (int page = 0; page < SubForm.RESIDENT_LIST_INFO_TYPE_END; page++)
        {
            red.AddRange(realm.ReadRed());
            realm.Press(Canvas.KEY_USER1);
        }
        Assert.Contains("37", red);
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        // Low health is red.
        Assert.Contains("37", realm.ReadRed());
        // Who is well isn't red.
        Param.SetValue(human, Param.HP, 888, force: true);
        // The card is still the one opened above. Health now equals its maximum of 888, so the
        // colour must have followed the value without the card being opened again.
        Assert.DoesNotContain("888", realm.ReadRed());
    }

    [Fact]
    public void Who_cannot_be_chosen_and_what_is_used_up_is_dark()
    {
        using var realm = new Realm();
        (Entity busy, Entity free) = (realm.People[1], realm.People[2]);
        // This flag is the only difference that the test makes between the two residents, so it
        // must be what keeps the busy one from being chosen.
        busy.human.FlagOn(HumanComponent.FLAG_DATE);
        // The busy resident is looked for at the end of the list and the free one at its
        // beginning. That's why the list is scrolled here, and opened afresh for the second check.
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT)).scrollList_!.ScrollToBottom();
        Assert.True(realm.IsDark(busy.human.name));
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT));
        Assert.False(realm.IsDark(free.human.name));

        // IsDark finds a text by its wording, so only short names without a space are taken, which
        // are likely to be drawn in one piece. The pattern also skips rows of the table that are
        // null.
        SkillData[] skills = [.. Data.skillData.Where(row => row is { name.Length: < 8 } && !row.name.Contains(' ')).Take(2)];
        // With all other skills unfound, the two chosen ones needn't compete for room in the box.
        // Rows can be null, hence the question mark.
        foreach (SkillData? other in Data.skillData)
            if (!skills.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        // Taking away exactly what is there leaves 0, whatever the stock was at first.
        skills[1].SubStock(skills[1].stock);
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_SKILL, SubForm.ITEM_BOX_MODE_NORMAL)).select_ = SubForm.ITEM_BOX_TAB_SKILL;
        // In the item box a skill that's out of stock is dark.
        Assert.Equal((false, true), (realm.IsDark(skills[0].name), realm.IsDark(skills[1].name)));

        // Looks at the first four places of the build menu. OfType drops the places that hold no
        // plan, and names with a bracket are passed over because the name must match a drawn text.
        var build = (Build)realm.Open(new Build());
        MapChipData plan = Enumerable.Range(0, 4).Select(build.GetChip).OfType<MapChipData>().First(chip => !chip.name.Contains('('));
        // A plan that can be built isn't dark.
        Assert.False(realm.IsDark(plan.name));
        // A plan that is used up is dark, and its number is red.
        plan.facilityData.flag &= ~FacilityData.FLAG_INFINITE_STOCK;
        // The flag for endless stock has to be gone before this, or an empty stock wouldn't make
        // the plan used up. What is left is 0, which the menu writes as x0.
        plan.facilityData.SubStock(plan.facilityData.stock);
        Assert.Contains("x0", realm.ReadRed());
        Assert.True(realm.IsDark(plan.name));
    }

    [Fact]
    public void What_is_new_has_its_badge_in_the_box_and_in_the_shop_until_it_was_seen()
    {
        using var realm = new Realm();
        // Clears the mark in all four tables, so that any badge counted below can only come from
        // the one piece that is made new.
        foreach (BaseData? row in Data.skillData.Concat<BaseData?>(Data.equipData).Concat(Data.itemData).Concat(Data.mapChipData)) row?.new_ = false;
        // The piece has to turn up in both menus: it must be found, be a real piece and not the
        // empty entry, and be something that the town sells.
        EquipData piece = Data.equipData.First(row => row is { isFound: true } && !row.Check(EquipData.FLAG_EMPTY) && AppData.IsTownGood(row));
        (SubForm, int)[] menus = [(SubForm.CreateTownShop(), SubForm.TOWN_SHOP_TAB_EQUIP),
            (SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_NORMAL), SubForm.ITEM_BOX_TAB_EQUIP)];
        foreach ((SubForm menu, int tab) in menus)
        {
            // Both menus are tested with the same piece, so each round starts from a piece that
            // isn't new, whatever the round before has left behind.
            piece.new_ = false;
            // The tab is chosen before the menu opens, so that the page with the piece is the one
            // that is drawn and looked at.
            menu.select_ = tab;
            realm.Open(menu);
            Assert.Equal((menu, 0), (menu, realm.CountSigns(ResCom.NewBadge, -1)));
            piece.new_ = true;
            // What is new has a badge, and so has its tab.
            Assert.Equal((menu, 2), (menu, realm.CountSigns(ResCom.NewBadge, -1)));
            // Leaving the menu is what takes the mark away. The test itself has just set new_ to
            // true, and the check after the loop finds it false only if looking and leaving have
            // cleared it.
            realm.Press(Canvas.KEY_SOFT2);
        }
        // What the player has looked at is no longer new.
        Assert.False(piece.new_);
    }

    [Fact]
    public void A_job_that_the_player_has_not_seen_is_new_on_the_first_card()
    {
        using var realm = new Realm(2);
        JobData job = realm.People[0].human.job;
        // ReadPictures gives the names of the pictures that were drawn, so the mark is looked up
        // by its name, too.
        string mark = Realm.State.resCom.GetImage(ResCom.Images.NewJobPicture)!.GetName()!;
        job.new_ = true;
        // The two calls of Look are the same, and new_ is set only once before them. The first
        // sees the mark and closes the card, after which the second must find it gone.
        Assert.Contains(mark, Look());
        Assert.DoesNotContain(mark, Look());

        // Opens the card, notes its pictures and closes it again. The pictures have to be read
        // before the key is pressed, since afterwards the card is no longer there to be read.
        List<string> Look()
        {
            realm.Open(SubForm.CreateResidentProfile(realm.People[0], SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
            List<string> pictures = realm.ReadPictures();
            realm.Press(Canvas.KEY_SOFT2);
            return pictures;
        }
    }

    [Fact]
    public void Parts_for_the_next_rank_are_ticked_once_the_town_has_them()
    {
        using var realm = new Realm(0);
        Entity hall = TownMenuTests.LetGrow(realm);
        // Copied into an array before anything is added, so parts.Length remains the number of
        // parts that were missing at first.
        ItemData[] parts = [.. FacilitySystem.FindMissingLvupItems(hall)];
        realm.Open(SubForm.CreateFacilityLvupConfirm(hall));
        // Picture 1 of TickCross stands for a part that is missing, the one counted without a
        // number for a part that is there. With three missing parts this is (0, 3), and after the
        // delivery below (1, 2).
        Assert.Equal((0, parts.Length), (realm.CountSigns(ResCom.TickCross), realm.CountSigns(ResCom.TickCross, 1)));
        // Delivers far more than one piece, so that the part counts as complete whatever amount is
        // asked for. Coins are left out, and the confirmation stays open to show the change.
        Realm.State.AddItem(realm.Town, parts.First(part => !part.IsCoinItem), 99);
        Assert.Equal((1, parts.Length - 1), (realm.CountSigns(ResCom.TickCross), realm.CountSigns(ResCom.TickCross, 1)));
    }

    [Fact]
    public void Padlocks_hang_on_jobs_that_nobody_knows_and_on_gear_that_goes_no_further()
    {
        using var realm = new Realm();
        // The jobs are copied before their states change, so the indexes below keep meaning the
        // same jobs.
        JobData[] jobs = [.. Data.jobData.Where(job => job is { isRecruitable: true })];
        realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        // The selection gets ten frames before its padlocks are counted, here and below, so that
        // both counts are taken at the same moment of its life.
        realm.Run.Step(10);
        Assert.Equal(0, realm.CountSigns(ResCom.Padlock));
        // Together with the loop below this leaves only jobs[1] known among the recruitable jobs,
        // so the selection still has something to offer beside what is locked.
        jobs[0].ChangeState(BaseData.STATE_UNFOUND);
        foreach (JobData job in jobs.Skip(2)) job.ChangeState(BaseData.STATE_UNFOUND);
        realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(10);
        Assert.NotEqual(0, realm.CountSigns(ResCom.Padlock));

        // The weapon must still be able to grow, or the first count wouldn't be 0, and it must
        // have something that unlocks it further, which makes its limit a lock.
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false, equipDataForUnlock: not null }
            && !row.Check(EquipData.FLAG_EMPTY));
        // Leaves the sword as the only found piece, so the single small padlock at the end can't
        // belong to another one.
        foreach (EquipData? other in Data.equipData)
            if (other != sword) other?.ChangeState(BaseData.STATE_UNFOUND);
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_BLACK_SMITH)).select_ = SubForm.ITEM_BOX_TAB_EQUIP;
        Assert.Equal(0, realm.CountSigns(ResCom.PadlockSmall));
        // Each round gives as much experience as the sword's present level asks for, until it
        // stops at its lock. Nothing is assumed about how many levels that takes.
        Realm.RepeatWhile(() => !sword.IsGrowLock, () => sword.AddExpAndLevelup(sword.maxExp));
        Assert.Equal(1, realm.CountSigns(ResCom.PadlockSmall));
    }

    [Fact]
    public void A_star_shows_the_favourites_and_a_tick_who_was_chosen_for_a_mix()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        // Picture 1 of FavouriteButton is the star of a favourite. The menu stays open while the
        // flag is set, so the star must change at once.
        realm.Open(SubForm.CreateResidentGrow(human, realm.People, cacheTry: false));
        Assert.Equal(0, realm.CountSigns(ResCom.FavouriteButton, 1));
        human.human.flag |= HumanComponent.FLAG_FAVORITE;
        Assert.Equal(1, realm.CountSigns(ResCom.FavouriteButton, 1));
        realm.Open(SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_MIX_SELECT, null, []));
        Assert.Equal(0, realm.CountSigns(ResCom.TickCross));
        realm.Choose(1);
        Assert.Equal(1, realm.CountSigns(ResCom.TickCross));
    }

    [Fact]
    public void A_trophy_that_was_won_shines_until_its_prize_is_taken()
    {
        using var realm = new Realm(0);
        // The trophy must not be completed yet, and its prize must be more than nothing, since the
        // test later takes that prize and expects the shine to end with it.
        TrophyData trophy = Data.trophyData.First(row => row is { rewardType: TrophyData.REWARD_TYPE_COIN, num: > 0, isCompleted: false });
        realm.Open(new TrophyList());
        Assert.Equal(0, realm.CountSigns(ResCom.TrophyPlate, 1));
        Assert.False(realm.ShowsIcon(ResCom.Images.IconsTrophy, trophy.iconU, trophy.iconV, 25));
        trophy.ChangeState(TrophyData.STATE_COMPLETED);
        // Opened anew because the place of a trophy in the list depends on its state, and the won
        // one is expected at the top.
        realm.Open(new TrophyList());
        // A trophy whose prize waits stands first, and shines.
        Assert.Equal(1, realm.CountSigns(ResCom.TrophyPlate, 1));
        // Waits until the light that runs over the trophy has gone.
        realm.Run.Step(40);
        // A trophy that was won shows its cup, the others a lock.
        Assert.True(realm.ShowsIcon(ResCom.Images.IconsTrophy, trophy.iconU, trophy.iconV, 25));
        // Once its prize is taken, a trophy no longer shines.
        Assert.True(Realm.World.GetSystem<TrophySystem>().ReceiveReward(trophy, message: false));
        // The same list is still open, so the shine has to end as soon as the prize is received,
        // not only when the list is next opened.
        Assert.Equal(0, realm.CountSigns(ResCom.TrophyPlate, 1));
    }

    [Fact]
    public void Prices_are_red_while_they_cannot_be_paid()
    {
        using var realm = new Realm();
        // Only glints are taken away. For a price in other coins, such as the copper price of the
        // material shop, the test relies on the realm itself having too little.
        Realm.State.SubCoin(Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        // Monsters that were defeated and a couple that is fond enough of each other give the
        // monster shop and the marriage menu something to put a price on.
        foreach (MonsterData kind in Data.monsterData) kind.AddDefeatCount(1);
        realm.Sample!.Couple.FriendlyValue = 500;
        // These three rows are picked because their shops have them on offer. A row that isn't for
        // sale would have a price that no page shows.
        MaterialShopData offer = Data.materialShopData.First(row => row is { isOnSale: true });
        BaseData good = Data.itemData.First(row => row != null && AppData.IsTownGood(row))!;
        ItemData sold = Data.itemData.First(item => item is { isCoinShopItem: true, isTargetPlatform: true, category: ItemData.CATEGORY_GLOBAL_ITEM });
        (SubForm Menu, int Price)[] shops =
        [
            (SubForm.CreateMaterialShopList(), offer.GetPrice(ItemData.CoinType.Copper)), (SubForm.CreateTownShop(), AppData.GetTownPrice(good)),
            (SubForm.CreateCoinShop(), sold.coinShopPrice), (new CoinTrade(), AppData.GetGoldPrice(ItemData.CopperCoinItem!)),
            (SubForm.CreateMonsterShop(), Define.MONSTER_SHOP_PRICE),
            (SubForm.CreateMarriageSelect(realm.Town, null), MarriageSystem.CalcMarriageDiaCost(realm.Sample!.Couple)),
        ];
        // Assert.All goes through the whole table even when a shop fails, and then reports each
        // failure. The older menus are closed first, so a red price can only come from the shop
        // being tested.
        Assert.All(shops, shop =>
        {
            Realm.State.PopAllSubForms();
            realm.Open(shop.Menu);
            Assert.Contains(shop.Price.ToString(), realm.ReadRed());
        });
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateTownShop());
        // Goods that the town can't pay for lie in the shade.
        Assert.True(realm.IsDark(realm.Read().First(text => Array.Exists(Data.itemData, row => row?.name == text && AppData.IsTownGood(row)))));
    }

    [Fact]
    public void The_bar_of_an_ability_grows_with_its_experience()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        realm.Press(Canvas.KEY_SOFT1);
        Parameter attack = human.parameter[Param.Attack];
        // Integer arithmetic: with a maxExp of 50 this gives 11 and then 46. The 1 keeps the bar
        // from being empty if the division comes to 0. Max takes the longest bar on the card, so
        // no other ability may have a longer one than attack.
        float[] lengths = [.. new[] { 20, 90 }.Select(percent =>
        {
            attack.exp = attack.maxExp * percent / 100 + 1;
            return realm.MeasureBars(ResGauge.Images.BarExperience).Max();
        })];
        // The two lengths should differ by a factor of about four. Asking only for more than two
        // leaves room for rounding and for the ends of the bar.
        Assert.True(lengths[1] > 2 * lengths[0], string.Join(", ", lengths));
        // In training there's only room for a strip that shows how near the next level is.
        realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        // The experience of attack still stands at 90 percent from the last round above, so this
        // is the long strip. The next line empties it, and only the sum over the strips is
        // compared, as the other abilities don't change.
        float long_ = realm.MeasureStrips(2).Sum();
        attack.exp = 0;
        Assert.True(long_ > realm.MeasureStrips(2).Sum(), "Training doesn't show how near the next level is.");
        Parameter potential = human.parameter[Param.Potential];
        potential.exp = potential.maxExp / 2;
        // Training shows how near somebody is to awakening, too.
        Assert.Single(realm.MeasureBars(ResGauge.Images.BarPotential));
    }

    [Fact]
    public void A_house_that_does_not_suit_somebody_is_dark_and_the_others_say_what_they_cost()
    {
        using var realm = new Realm();
        // Houses made for a group of jobs, without a rank of their own. They need at least one
        // cost because Costs[0] is overwritten below.
        HouseData[] houses = [.. Data.houseData.Where(house => house is { jobGroup: not -1, jobRank: -1, Costs.Count: > 0 })];
        // A house that is made for a job suits only those who have that job: for all others it's dark.
        Entity human = realm.People.First(person => houses.Any(house => house.CheckJob(person.human.job)));
        HouseData shop = houses.First(house => house.CheckJob(human.human.job));
        // Hides all houses but the suitable one. The unsuitable one is then found again, so the
        // page has one house of each sort.
        foreach (HouseData? house in Data.houseData)
            if (house != shop) house?.ChangeState(BaseData.STATE_UNFOUND);
        HouseData other = houses.First(house => !house.CheckJob(human.human.job));
        other.Find(false);
        // Replaces the first cost by a copy with another value. 4567 is a number that is easily
        // told from the rest of the page.
        shop.Costs[0] = shop.Costs[0] with { Value = 4567 };
        realm.Open(SubForm.CreateHousePolicy(human, realm.Sample!.Land));
        Assert.Equal((false, true), (realm.IsDark(shop.name), realm.IsDark(other.name)));
        // A frame stands around the chosen house.
        Assert.Equal(2, realm.MeasureStrips(66).Count);
        // Houses say what they cost and what they are for.
        List<string> page = realm.Read();
        Assert.Contains("4567", page);
        Assert.Contains(page, text => text != "" && shop.explain.StartsWith(text.Trim()));
    }

    [Fact]
    public void A_button_is_grey_until_all_is_chosen_that_it_needs()
    {
        using var realm = new Realm();
        // The form is kept so that the end of this part can check that closing the list of members
        // leads back to this very form.
        SubForm party = realm.Open(SubForm.CreateConquestMemberSelect(realm.Sample!.MakeConquest()));
        Assert.False(Realm.Offers(Canvas.KEY_USER1));
        // Who was chosen has a tick, and then the party may go.
        realm.Press(Canvas.KEY_USER2);
        ((ResidentList)Realm.Top!).party_.Add(realm.People[0]);
        // The member was put into the party directly, not by a key. The tick therefore shows that
        // the list draws from party_ itself.
        Assert.Equal(1, realm.CountSigns(ResCom.TickCross));
        // Closing the list returns to the party, which gets three frames to notice its new member
        // before its button is looked at.
        Realm.Top.Pop();
        realm.Run.Step(3);
        Assert.Equal((party, true), (Realm.Top, Realm.Offers(Canvas.KEY_USER1)));

        realm.Open(SubForm.CreateAllyMonsterGrow(realm.Sample.Monster));
        // A Dozer can't be fed before an egg is chosen.
        Assert.False(Realm.Offers(Canvas.KEY_USER1));
        // An egg that isn't chosen has no tick.
        Assert.Equal(0, realm.CountSigns(ResCom.TickCross));
        realm.Choose(1);
        // A Dozer can be fed once an egg is chosen.
        Assert.True(Realm.Offers(Canvas.KEY_USER1));
        // The chosen egg has a tick.
        Assert.Equal(1, realm.CountSigns(ResCom.TickCross));

        // A cart needs a carter and a town.
        var cart = (CartSetting)realm.Open(SubForm.CreateStaffAssignForm(realm.Sample.Find(MapChipData.CATEGORY_CART_PARK)!)!);
        // The two needs are met one after the other: with a carter alone the button must stay
        // grey. After each change two frames pass, so that the form can decide anew what it
        // offers.
        cart.carter_ = realm.People[0];
        realm.Run.Step(2);
        Assert.False(Realm.Offers(Canvas.KEY_SELECT));
        cart.town_ = realm.Town;
        realm.Run.Step(2);
        Assert.True(Realm.Offers(Canvas.KEY_SELECT));
    }

    [Fact]
    public void Explorers_have_a_sign_and_another_one_once_they_wait()
    {
        using var realm = new Realm(2);
        realm.People[0].human.FlagOn(HumanComponent.FLAG_DISPATCH);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        Assert.Equal((1, 0, 1), (realm.CountSigns(ResCom.ExploringSign), realm.CountSigns(ResCom.ExploringSign, 1), realm.CountSigns(ResCom.TickCross, 1)));
        // The first flag stays set while this one is added. The counts go from (1, 0) to (0, 1),
        // so the second sign takes the place of the first and isn't drawn beside it.
        realm.People[0].human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        Assert.Equal((0, 1), (realm.CountSigns(ResCom.ExploringSign), realm.CountSigns(ResCom.ExploringSign, 1)));
    }

    [Fact]
    public void Training_marks_the_abilities_that_a_dish_is_for()
    {
        using var realm = new Realm(2);
        (Entity novice, Entity veteran) = (realm.People[0], realm.People[1]);
        // The highest level is raised before the level, so that there's room for the 40 levels
        // that make the veteran the more experienced one.
        foreach (int id in JobData.PARAM_IDS)
        {
            veteran.parameter[id].AddMaxLevel(80);
            veteran.parameter[id].AddLevel(40);
        }
        // One level of Potential is one awakening, which is the number 1 that the page has to name
        // at the end.
        veteran.parameter[Param.Potential].AddLevel(1);
        // With empty hands it's the first one.
        Data.itemData[1].bonusType = Param.Attack;
        // Nobody is named to begin with, so the menu must choose. The novice stands first in the
        // list, and so the veteran can't be shown merely because of the order.
        realm.Open(SubForm.CreateResidentGrow(null, [novice, veteran], cacheTry: false));
        // The ability that a dish is good for is marked.
        Assert.Equal(1, realm.CountSigns(ResCom.LevelBox, 1));
        // Training without favourites begins with the most experienced. The page names them, and says how often they have awoken.
        List<string> page = realm.Read();
        Assert.Contains(page, text => text.Contains(veteran.human.name));
        Assert.Contains(Language.LT("覚醒 <0>回", 1), page);
    }

    [Fact]
    public void What_was_spent_is_red_in_the_history_and_the_buyer_shades_what_he_does_not_take()
    {
        using var realm = new Realm();
        Realm.State.AddCoin(77, system.coin.MyCoin.LOGTYPE_GAME);
        // Noted between gain and loss, so both entries can be worked out from it. With 177 glints
        // here, the gain reads 100⇒177 and the loss 177⇒172, and only the latter may be red.
        int glints = Realm.State.GetCoin();
        Realm.State.SubCoin(5, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Open(SubForm.CreateCoinHistory(0));
        List<string> red = realm.ReadRed();
        // The list of glints tells what was spent, in red.
        Assert.Contains($"{glints}⇒{glints - 5}", red);
        Assert.DoesNotContain($"{glints - 77}⇒{glints}", red);

        SkillData[] skills = [.. Data.skillData.Where(row => row is ICopperCoinExchange { canExchange: true } && row.name.Length < 8 && !row.name.Contains(' '))
            .Take(2)];
        // As in the item box, one of the two skills is sold out and the other isn't, and all
        // others are hidden, so the shade can only come from the stock.
        skills[1].SubStock(skills[1].stock);
        foreach (SkillData? other in Data.skillData)
            if (!skills.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        realm.Open(new BuyerShop { select_ = SubForm.ITEM_BOX_TAB_SKILL });
        Assert.Equal((false, true), (realm.IsDark(skills[0].name), realm.IsDark(skills[1].name)));
    }

    [Fact]
    public void Children_of_the_realm_and_who_keeps_a_dozer_have_their_marks()
    {
        using var realm = new Realm(2);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        // ResidentBadges holds more than one sign: without a number it's the one for a home, with
        // 1 the one for whoever keeps a Dozer.
        Assert.Equal((0, 0), (realm.CountSigns(ResCom.ChildMark), realm.CountSigns(ResCom.ResidentBadges, 1)));
        // The two marks go to different people, and the list is opened again afterwards to show
        // both.
        realm.People[0].ai.bi[BKI.FAMILY_GENERATION] = 2;
        combat.ConquestTests.KeepMonster(realm, realm.People[1], 5);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        // Children of the realm have a mark in the list.
        Assert.Equal(1, realm.CountSigns(ResCom.ChildMark));
        // Who keeps a Dozer has a mark in the list.
        Assert.Equal(1, realm.CountSigns(ResCom.ResidentBadges, 1));
        // The card of a child of the realm has the mark, too.
        realm.Open(SubForm.CreateResidentProfile(realm.People[0], SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        Assert.Equal(1, realm.CountSigns(ResCom.ChildMark));
    }

    [Fact]
    public void What_can_rise_no_further_says_so()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0], tower = realm.Build(MapChipData.CATEGORY_TOWER);
        SubForm training = realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        // The sign blinks, so a single count could fall into a moment when it's away. Await looks
        // again and again: here it must not appear within 40 frames, and below it must do so
        // within 60.
        Assert.False(realm.Run.Await(() => realm.CountSigns(ResCom.MaxBlink) > 0, 40, seconds: 0));
        // Sets the limit to the level that attack has already, so that nothing is left to gain.
        human.parameter[Param.Attack].SetMaxLevel(human.parameter[Param.Attack].level);
        Assert.True(realm.Run.Await(() => realm.CountSigns(ResCom.MaxBlink) > 0, 60, seconds: 0));

        // A building says so as long as the rank of its town holds it back.
        string word = Realm.State.resCom.GetImage(ResCom.Images.LimitWord)!.GetName()!;
        Assert.True(tower.facility.isReachedLimitLevel);
        realm.Open(SubForm.CreateFacilityLevelup(tower, false));
        Assert.Contains(word, realm.ReadPictures());
        // A higher rank of the town lifts the limit of the tower. The form isn't opened again, so
        // the word has to vanish from the open page.
        Param.SetValue(realm.Town, Param.Rank, 5, force: true);
        Assert.DoesNotContain(word, realm.ReadPictures());
    }

    [Fact]
    public void A_study_marks_which_material_is_complete_and_new_pieces_have_their_badge()
    {
        using var realm = new Realm();
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        foreach (ResearchData? row in Data.researchData) row?.new_ = false;
        // Empties the first seven values of the town, so that no study has enough of a material
        // before the test puts some in.
        for (int type = 0; type < 7; type++) Param.SetValue(realm.Town, type, 0, force: true);
        realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        Assert.Equal((0, 0), (realm.CountSigns(ResCom.FullMark), realm.CountSigns(ResCom.NewBadge, -1)));
        // Only studies that ask for a second material will do, as -1 means there is none. The test
        // fills the first material whole and the second by half.
        model.research.Research[] rows = [.. studies.researches.Where(study => study.data.GetCostType(1) != -1).OrderBy(study => study.data.level).Take(2)];
        studies.AttachResearcher(rows[0], realm.People.First(person => person.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH)));
        (rows[0].points![0], rows[0].points![1]) = (rows[0].data.GetCost(0), rows[0].data.GetCost(1) / 2);
        var list = (ResearchSelect)realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        // The list itself is asked for its second study in the order of levels, so the badge
        // belongs to a study that is on the page.
        list.CreateResearchVector(0, levelAscendingOrder: true)[1].data.new_ = true;
        // Material of which a study has enough has a mark.
        Assert.Equal(1, realm.CountSigns(ResCom.FullMark));
        // A new study has a badge.
        Assert.Equal(1, realm.CountSigns(ResCom.NewBadge, -1));
        // A study's bars tell how much of each material is in.
        List<float> bars = realm.MeasureMeters(ResCom.ResearchMeter);
        // The second bar should be half as long as the first. The cost is halved in whole numbers,
        // so 25 becomes 12, or 0.48 of the full bar, and the range allows for that.
        Assert.True(bars is [var full, var half, ..] && half / full is > 0.4f and < 0.6f, "The bars don't show how much has been put in.");
        // While a study still lacks some of a material, a number beside the bar tells how much has been put in.
        Assert.Contains("+" + rows[0].points![1], realm.Read());

        // What is new in the collection has its badge, too.
        foreach (BaseData? row in Data.collectionData.Concat<BaseData?>(Data.monsterData)) row?.new_ = false;
        realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null));
        Assert.Equal(0, realm.CountSigns(ResCom.NewBadge, -1));
        // Set while the list is open on its first view, so the test relies on fish being part of
        // what that view shows.
        Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_FISH).new_ = true;
        Assert.Equal(1, realm.CountSigns(ResCom.NewBadge, -1));
    }

    [Fact]
    public void Eggs_dozers_and_jobs_show_their_rank()
    {
        using var realm = new Realm();
        SampleRealm sample = realm.Sample!;
        Realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town).First().egg.rank = 47;
        sample.Monster.monster.rank = 48;
        // Among these numbers 49 is the rank and 37 the level, as the checks below show. The ranks
        // 47, 48 and 49 differ so that no menu can pass with the rank of another.
        Realm.World.GetSystem<MonsterSystem>().AddMonsterToFarmAndDestroy(Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 49, 37, 50));
        // The farm comes last on purpose: its list is still open after the loop, and the level 37
        // is read from there.
        foreach ((SubForm menu, string rank) in ((SubForm, string)[])[(SubForm.CreateEggList(MonsterSystem.GetHome(sample.Monster)!), "47"),
            (SubForm.CreateAllyMonsterProfile(sample.Monster), "48"), (SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null), "49")])
            Assert.Contains(rank, ListTests.Show(realm, menu));
        // On the farm each Dozer's card shows its level, too.
        Assert.Contains("37", realm.Read());
        ListTests.Show(realm, SubForm.CreateNewResidentSelect(realm.Town));
        Assert.NotEqual(0, realm.CountSigns(ResCom.StarMini));
    }
}
