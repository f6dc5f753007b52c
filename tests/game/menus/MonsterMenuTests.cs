namespace tests.menus;

public class MonsterMenuTests
{
    private static MonsterSystem Monsters => Realm.World.GetSystem<MonsterSystem>();

    /// <summary>So long the choices of a building take to arrive.</summary>
    private const int Arrival = 5;

    private static int Glints => Realm.State.GetCoin();

    /// <summary>Marks one, says yes, and goes back to the map.</summary>
    private static void Take(Realm realm, int choice)
    {
        realm.Choose(choice);
        realm.Agree();
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
    }

    [Fact]
    public void From_its_card_a_dozer_is_fed_and_sent_to_the_farm()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        EggSystem eggs = Realm.World.GetSystem<EggSystem>();
        Entity[] basket = [.. eggs.SearchEggsInWarehouse(realm.Town)];
        int stored = basket.Length;
        for (int i = 0; i < stored; i++) (basket[i].egg.rank, basket[i].egg.dataId) = ((i + 1) % stored + 1, basket[0].egg.dataId);
        Entity neighbour = Realm.World.CreateAllyMonster(0, 0, 0, Direction.RIGHT, dozer.monster.dataId + 1, 1, 5, 50);
        neighbour.ai.bl.Set(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, MonsterSystem.GetHome(dozer)!.id);
        SubForm card = realm.Open(SubForm.CreateAllyMonsterProfile(dozer));
        Assert.Contains(dozer.monster.data.name, realm.Read());
        // The arrows on a Dozer's card lead to the town's other Dozers.
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Contains(neighbour.monster.data.name, realm.Read());
        realm.Press(Canvas.KEY_LEFT);

        realm.Press(Canvas.KEY_USER3);
        // A button of the card leads to the Dozer's meal.
        var meal = Assert.IsType<AllyMonsterGrow>(Realm.Top);
        var mouse = new MouseHands(realm.Run);
        // The arrows lead from one Dozer's meal to the next one's, too.
        mouse.Choose(TouchComponent.GetKey(GameView.ID_KEYPRESS, GameView.KEYID_RIGHT));
        Assert.Contains(neighbour.monster.data.name, realm.Read());
        mouse.Choose(TouchComponent.GetKey(GameView.ID_KEYPRESS, GameView.KEYID_LEFT));
        // Who has chosen nothing feeds nothing, and a second press takes an egg back.
        realm.Press(Canvas.KEY_USER1);
        Assert.False(meal.HasGift);
        realm.Choose(0);
        realm.Choose(1);
        realm.Choose(0);
        (int level, int exp) = (dozer.monster.level, dozer.monster.exp);
        Entity eaten = basket.OrderBy(egg => egg.egg.rank).ElementAt(1);
        string worth = Language.LT("+<0>", eaten.egg.expWhenChargeToMonster);
        // An egg that was chosen can be fed.
        realm.Press(Canvas.KEY_USER1);
        Assert.True(meal.HasGift);
        List<string> told = [];
        for (int i = 0; i < 200 && meal.HasGift; i++) told.AddRange(realm.Read());
        // The player reads how much the chosen egg teaches. The simplest eggs come first.
        Assert.Contains(worth, told);
        // Only the chosen egg is eaten.
        Assert.DoesNotContain(eaten, eggs.SearchEggsInWarehouse(realm.Town));
        Assert.Equal(stored - 1, eggs.SearchEggsInWarehouse(realm.Town).Count());
        // A Dozer learns from an egg that it eats.
        Assert.True(dozer.monster.level > level || dozer.monster.exp > exp);
        // Who closes the window in the middle of a meal loses nothing.
        realm.Choose(0);
        realm.Press(Canvas.KEY_USER1);
        meal.Give();
        Assert.Equal(stored - 2, eggs.SearchEggsInWarehouse(realm.Town).Count());
        // A Dozer that has learnt all it can isn't fed for nothing.
        dozer.monster.level = dozer.monster.maxLevel;
        Entity last = eggs.SearchEggsInWarehouse(realm.Town).First();
        last.egg.rank = dozer.monster.rank + 1;
        realm.Choose(0);
        realm.Press(Canvas.KEY_USER1);
        Assert.False(meal.HasGift);
        realm.Press(Canvas.KEY_SOFT2);
        // The way back leads to the Dozer's card.
        Assert.Same(card, Realm.Top);

        int housed = Monsters.monstersNumInFarm;
        realm.Press(Canvas.KEY_USER1);
        realm.Run.Step(Arrival);
        realm.Choose(1);
        // Whoever says no keeps the Dozer at home.
        realm.Refuse();
        Assert.Equal(housed, Monsters.monstersNumInFarm);
        realm.Choose(1);
        realm.Agree();
        // Whoever says yes sends the Dozer to the farm.
        Assert.Equal((housed + 1, true), (Monsters.monstersNumInFarm, dozer.isDestroyed));
        realm.Run.Step(Arrival);
        // The card of a Dozer closes when it goes to the farm.
        Assert.Null(Realm.Top);
    }

    [Fact]
    public void Keys_reach_every_egg_of_a_meal()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        Entity neighbour = Realm.World.CreateAllyMonster(0, 0, 0, Direction.RIGHT, dozer.monster.dataId + 1, 1, 5, 50);
        neighbour.ai.bl.Set(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, MonsterSystem.GetHome(dozer)!.id);
        SubForm meal = realm.Open(SubForm.CreateAllyMonsterGrow(dozer));
        realm.Run.Step(20);
        // The eggs stand in two columns, so an arrow key leads to the next egg and not to the next Dozer.
        new KeyHands(realm.Run).PressArrow(isAcross: true, isOn: true);
        Assert.Equal(1, meal.select_);
        Assert.Contains(dozer.monster.data.name, realm.Read());
        realm.Press(Canvas.KEY_SELECT);
        new PadHands(realm.Run).Hold(PadHands.Right, 30);
        realm.Press(Canvas.KEY_USER1);
        // Also while it's held: this Dozer still gets the egg that was chosen before.
        Assert.True(meal is IGift { HasGift: true });
    }

    [Fact]
    public void Each_choice_at_a_dozers_bed_leads_to_its_menu()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster, room = MonsterSystem.GetHome(dozer)!;
        foreach ((int choice, Type menu) in ((int, Type)[])[(0, typeof(AllyMonsterProfile)), (2, typeof(AllyMonsterGrow)), (3, typeof(MonsterGrow))])
            Lead(SubForm.CreateSelectMonsterFarm(dozer, room), choice, menu);
        Lead(SubForm.CreateSelectEggRoom(room), 0, typeof(EggList));
        EggSystem eggs = Realm.World.GetSystem<EggSystem>();
        int stored = eggs.SearchEggsInWarehouse(realm.Town).Count();
        Entity second = eggs.SearchEggsInWarehouse(realm.Town).ElementAt(1);
        realm.Open(SubForm.CreateEggList(room));
        realm.Choose(1);
        // The chosen egg leaves the store, and no other.
        Assert.DoesNotContain(second, eggs.SearchEggsInWarehouse(realm.Town));
        Assert.Equal(stored - 1, eggs.SearchEggsInWarehouse(realm.Town).Count());
        // Once an egg is chosen the list closes.
        Assert.Null(Realm.Top);
        Lead(SubForm.CreateSelectEggRoom(room), 1, typeof(MonsterFarmList));
        Lead(SubForm.CreateSelectMonsterShop(), 0, typeof(MonsterShop));

        ItemData[] prices = [Data.itemData[Define.MONSTER_SHOP_RANK_UP_ITEM], Data.itemData[Define.MONSTER_SHOP_LEVEL_UP_ITEM]];
        int[] stock = [.. prices.Select(item => item.stock)];
        (int rank, int level) = (MonsterSystem.SalesRank, MonsterSystem.SalesLevel);
        realm.Open(SubForm.CreateSelectMonsterShop());
        realm.Choose(1);
        realm.Refuse();
        // Who says no to better Dozers in the shop keeps the item that they cost, and the shop sells what it did.
        Assert.Equal((rank, stock[0]), (MonsterSystem.SalesRank, prices[0].stock));
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
        Raise(1);
        Raise(2);
        // One item raises the rank of the Dozers that the shop sells, and another item raises their level.
        Assert.Equal((rank + 1, level + 1), (MonsterSystem.SalesRank, MonsterSystem.SalesLevel));
        Assert.Equal(stock.Select(count => count - 1), prices.Select(item => item.stock));
        MonsterSystem.SalesRank = Define.MONSTER_SHOP_MAX_RANK;
        Raise(1);
        // Once the shop's Dozers have the highest rank, the choice to raise their level takes the place of the one for their rank.
        Assert.Equal(level + 2, MonsterSystem.SalesLevel);
        prices[1].SubStock(prices[1].stock);
        realm.Open(SubForm.CreateSelectMonsterShop());
        realm.Choose(1);
        // Without the item that it costs, the level of the shop's Dozers can't be raised.
        Assert.IsType<SelectForm>(Realm.Top);
        Realm.State.PopAllSubForms();

        // Only where there's a room for it a Dozer learns from others.
        Assert.False(OffersMix());
        realm.Build("Stitching Room");
        Assert.True(OffersMix());

        bool OffersMix()
        {
            realm.Open(SubForm.CreateSelectMonsterFarm(dozer, room));
            bool offers = GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT | 3) != null;
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
            return offers;
        }

        void Lead(SubForm choices, int choice, Type menu)
        {
            realm.Open(choices);
            realm.Choose(choice);
            Assert.IsType(menu, Realm.Top);
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
        }

        void Raise(int choice)
        {
            realm.Open(SubForm.CreateSelectMonsterShop());
            Take(realm, choice);
        }
    }

    [Fact]
    public void A_dozer_learns_further_skills_but_keeps_its_own()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        dozer.monster.rank = 5;
        SkillComponent skills = dozer.skill;
        SkillData? own = skills.GetSkillAt(0);
        ItemData price = Data.itemData[dozer.monster.data.skillAdditionItemId];
        Realm.State.SubItem(realm.Town, price, Realm.State.GetItemStock(realm.Town, price));
        SubForm card = realm.Open(SubForm.CreateAllyMonsterProfile(dozer));
        realm.Press(Canvas.KEY_USER2);
        realm.Choose(skills.maxSlotNum);
        // Who can't pay is told so.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top!.type_);
        realm.Listen();
        Realm.State.AddItem(realm.Town, price, 99);
        (int slots, int stock) = (skills.maxSlotNum, Realm.State.GetItemStock(realm.Town, price));
        realm.Choose(slots);
        // Whoever says no to room for another skill pays nothing.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((card, slots, stock), (Realm.Top, skills.maxSlotNum, Realm.State.GetItemStock(realm.Town, price)));
        realm.Choose(slots);
        realm.Agree();
        // Whoever says yes pays, and the Dozer has room for one more skill.
        Assert.Equal((slots + 1, stock - MonsterData.GetItemNumToAddSkillSlot(slots)), (skills.maxSlotNum, Realm.State.GetItemStock(realm.Town, price)));
        // The player is told that there's room for another skill.
        Assert.IsType<MessageBox>(Realm.Top).Pop();
        realm.Run.Step(3);
        // The Dozer's next place for a skill costs more.
        Assert.Contains(MonsterData.GetItemNumToAddSkillSlot(slots + 1).ToString(), realm.Read());

        realm.Choose(slots);
        // A press on the free place offers skills to learn.
        Assert.IsType<SkillSelect>(Realm.Top);
        // A skill that a Dozer learns would be lost with it, so that is asked first.
        realm.Choose(Array.FindAll(Data.skillData, skill => skill?.Check(SkillData.FLAG_MONSTER_EQUIPPABLE) == true)
            .TakeWhile(skill => skill.type == own!.type && !skill.Check(SkillData.FLAG_TYPE_DUPLICATE_OK) || skill == own).Count());
        Assert.IsType<MessageDialog>(Realm.Top).select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // Once the player has agreed, a message tells which skill the Dozer has learnt.
        Assert.IsType<MessageBox>(Realm.Top).Pop();
        realm.Run.Step(3);
        SkillData learnt = skills.GetSkillAt(slots)!;
        // A Dozer only learns skills that are meant for Dozers.
        Assert.True(learnt.Check(SkillData.FLAG_MONSTER_EQUIPPABLE));

        int owned = learnt.stock;
        card.select_ = slots;
        card.scrollList_!.SetCursorIndex(slots);
        realm.Press(Canvas.KEY_SOFT1);
        // A skill that a Dozer has to forget comes back into stock.
        Assert.Equal((null, owned + 1), (skills.GetSkillAt(slots), learnt.stock));
        realm.Choose(0);
        // What a Dozer could from the beginning can be neither changed nor forgotten.
        Assert.Same(card, Realm.Top);
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Same(own, skills.GetSkillAt(0));
        // The way back from the skills first leads to the other side of the Dozer's card, and only then closes it.
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Same(card, Realm.Top);
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Null(Realm.Top);
    }

    [Fact]
    public void In_the_farm_a_dozer_is_healed_or_let_go_and_glints_make_room()
    {
        using var realm = new Realm();
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        Entity hurt = Monsters.GetMonstersInFarm()[0];
        Param.SetValue(hurt, Param.HP, 1, force: true);
        Monsters.UpdateMonsterFromFarm(hurt);
        int housed = Monsters.monstersNumInFarm, glints = Glints, price = MonsterSystem.CalcRecoverCost(Monsters.GetMonstersInFarm()[0]);
        // It costs glints to heal a hurt Dozer, and more when it's strong.
        Assert.True(price > 0);
        hurt.monster.level += 50;
        Assert.True(MonsterSystem.CalcRecoverCost(hurt) > price);
        hurt.monster.level -= 50;
        Use(1);
        // A Dozer on the farm is healed for glints.
        Assert.Equal((glints - price, 100), (Glints, Param.GetRate(Monsters.GetMonstersInFarm()[0], Param.HP)));
        // Nobody pays to heal a Dozer that's well.
        realm.Open(SubForm.CreateSelectMonsterRecover(Monsters.GetMonstersInFarm()[0]));
        realm.Choose(1);
        Assert.IsType<SelectForm>(Realm.Top);
        Realm.State.PopAllSubForms();
        Use(0);
        // A Dozer that is let go leaves the farm.
        Assert.Equal(housed - 1, Monsters.monstersNumInFarm);
        Assert.DoesNotContain(Monsters.GetMonstersInFarm(), dozer => MonsterFarmList.IsSameFarmMonster(hurt, dozer));

        (int room, glints) = (Monsters.farmMaxCapacity, Glints);
        realm.Open(SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null));
        realm.Choose(Monsters.monstersNumInFarm);
        realm.Agree();
        // For 150 glints the farm has room for ten more Dozers.
        Assert.Equal((room + 10, glints - 150), (Monsters.farmMaxCapacity, Glints));
        // The farm can grow a few times only.
        SubForm farm = FormManager.GetInstance().EnumerateForms().OfType<MonsterFarmList>().Single();
        for (int i = 1; i < Define.MONSTER_FARM_MAX_NUM_OF_EXPANSION; i++)
        {
            Assert.IsType<MessageBox>(Realm.Top).Pop();
            realm.Run.Step(3);
            realm.Choose(Monsters.monstersNumInFarm);
            realm.Agree();
        }
        Assert.Equal(Monsters.monstersNumInFarm, farm.scrollList_!.elementsNum);

        void Use(int choice)
        {
            realm.Open(SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null));
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(Arrival);
            Take(realm, choice);
        }
    }

    [Fact]
    public void A_dozer_from_the_shop_costs_silver_and_waits_in_the_farm()
    {
        using var realm = new Realm();
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Silver);
        foreach (MonsterData kind in Data.monsterData) kind.AddDefeatCount(1);
        int housed = Monsters.monstersNumInFarm, silver = Silver();
        SubForm shop = realm.Open(SubForm.CreateMonsterShop());
        realm.Press(Canvas.KEY_SELECT);
        // Who can't pay gets nothing.
        Assert.Equal((housed, silver), (Monsters.monstersNumInFarm, Silver()));
        // Who can't pay is told what's missing.
        Assert.NotSame(shop, Realm.Top);
        Realm.State.PopAllSubForms();
        // Who can pay has the Dozer, which leaves the shop.
        Realm.State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, Define.MONSTER_SHOP_PRICE);
        realm.Open(shop = SubForm.CreateMonsterShop());
        int offers = shop.scrollList_!.elementsNum;
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((housed + 1, silver), (Monsters.monstersNumInFarm, Silver()));
        Assert.Equal(offers - 1, shop.scrollList_!.elementsNum);
        Assert.IsType<MessageDialog>(Realm.Top).Pop();
        realm.Run.Step(3);

        // A full farm says so, to whoever buys one and to whoever brings one.
        Realm.RepeatWhile(() => !Monsters.isMonsterFarmFull, () => Monsters.AddMonsterToFarmAndDestroy(Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 1, 10)));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Contains(Language.LT("牧場が満員です。"), realm.Read());
        Entity dozer = realm.Sample!.Monster;
        realm.Open(SubForm.CreateSelectMonsterFarm(dozer, MonsterSystem.GetHome(dozer)!));
        realm.Choose(1);
        Assert.IsType<SelectForm>(Realm.Top);

        int Silver() => Realm.State.GetCoinDeposit(realm.Town, ItemData.SilverCoinItem!);
    }

    [Fact]
    public void An_egg_is_asked_about_before_food_is_lost_on_it_and_then_hatches()
    {
        using var realm = new Realm();
        Entity egg = realm.Sample!.MakeEgg();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, eggBonusTime: > 0 });
        Realm.State.AddItem(realm.Town, food, 1);
        var menu = (EggHatching)realm.Open(SubForm.CreateEggHatching(egg));
        // The page tells how much the egg can still eat.
        Assert.Contains(egg.egg.remainingItemChargeNum.ToString(), realm.Read());
        // Of the Dozers that may hatch only those are named that the player has met.
        foreach (MonsterData kind in Data.monsterData) kind.ChangeState(BaseData.STATE_UNFOUND);
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Contains("? ? ? ?", realm.Read());
        Assert.IsType<MonsterExpectation>(Realm.Top).Pop();
        realm.Run.Step(3);
        // Food that lies ready for the egg would stay behind: who goes back is asked first.
        menu.ChargeItems[food.id] = 1;
        realm.Press(Canvas.KEY_SOFT2);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(menu, Realm.Top);
        // With so little time left it hatches before it has eaten all it can.
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + 900;
        realm.Press(Canvas.KEY_USER2);
        // Whoever says no to feeding the egg keeps the food.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((menu, 0), (Realm.Top, menu.phase_));
        realm.Press(Canvas.KEY_USER2);
        // The player is asked each time, and only with a yes the egg begins to eat.
        Assert.Equal(0, menu.phase_);
        realm.Agree();
        Assert.Equal(1, menu.phase_);
        menu.Give();
        // All of the chosen food is eaten, also when the window closes meanwhile.
        Assert.Equal((0, 1), (menu.phase_, egg.egg.itemChargeNum));
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SOFT2);
        // When no food lies ready for the egg any more, the way back asks nothing.
        Assert.Null(Realm.Top);
        // Who wants to leave the food with the egg after all may go.
        menu = (EggHatching)realm.Open(SubForm.CreateEggHatching(egg));
        menu.ChargeItems[food.id] = 1;
        realm.Press(Canvas.KEY_SOFT2);
        realm.Agree();
        Assert.Null(Realm.Top);

        SubForm birth = realm.Open(SubForm.CreateMonsterBorn(egg));
        realm.Run.Step(150);
        // The new Dozer is shown until the player goes on.
        Assert.Same(birth, Realm.Top);
        realm.Run.Step(50);
        // A star tells the new Dozer's rank.
        Assert.Equal(1, realm.CountSigns(ResCom.RankStar));
        realm.Press(Canvas.KEY_SELECT);
        Assert.NotSame(birth, Realm.Top);
    }

    [Fact]
    public void A_learner_is_chosen_and_up_to_ten_others_teach_it_at_once_when_the_window_closes()
    {
        using var realm = new Realm();
        for (int i = 0; i < 12; i++) Monsters.AddMonsterToFarmAndDestroy(Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 1, 10));
        var menu = (MonsterGrow)realm.Open(SubForm.CreateMonsterGrow(null));
        realm.Press(Canvas.KEY_USER1);
        realm.Choose(Monsters.monstersNumInFarm - 1);
        // Whoever has chosen the Dozer that learns is back on the page where its teachers are chosen.
        Assert.Same(menu, Realm.Top);
        // Without others that teach it a Dozer learns nothing.
        realm.Press(Canvas.KEY_USER2);
        Assert.Same(menu, Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        for (int card = 0; card < 11; card++) realm.Choose(card);
        // No more than ten Dozers can teach another one at once.
        Assert.Equal(10, menu.chosen_.Count);
        realm.Press(Canvas.KEY_SOFT2);
        // A Dozer that is chosen to learn after all no longer teaches.
        realm.Press(Canvas.KEY_USER1);
        realm.Choose(0);
        Assert.Equal(9, menu.chosen_.Count);
        realm.Press(Canvas.KEY_USER1);
        realm.Choose(Monsters.monstersNumInFarm - 1);
        int housed = Monsters.monstersNumInFarm, level = Monsters.GetMonstersInFarm()[^1].monster.level;
        realm.Press(Canvas.KEY_USER2);
        realm.Agree();
        menu.Give();
        // Dozers that have taught another one are gone.
        Assert.Equal(housed - 9, Monsters.monstersNumInFarm);
        // A Dozer learns from those that are given to it, and more from those of a higher level.
        Assert.True(Monsters.GetMonstersInFarm()[^1].monster.level > level);
    }
}
