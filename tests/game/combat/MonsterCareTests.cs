namespace tests.combat;

public class MonsterCareTests
{
    /// <summary>Each takes its price once, and nothing where it brings nothing.</summary>
    [Fact]
    public void What_helps_dozers_has_its_price()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        ItemData rankItem = Data.itemData[Define.MONSTER_SHOP_RANK_UP_ITEM];
        int items = rankItem.stock, rank = MonsterSystem.SalesRank;
        // For an item the shop gets better Dozers.
        Assert.True(MonsterSystem.RaiseSalesRank());
        Assert.Equal((items - 1, rank + 1), (rankItem.stock, MonsterSystem.SalesRank));
        // The shop's Dozers can rise to rank 50 and to level 99.
        foreach ((int best, int highest, bool canRise) in ((int, int, bool)[])[(49, 98, true), (50, 99, false)])
        {
            (MonsterSystem.SalesRank, MonsterSystem.SalesLevel) = (best, highest);
            Assert.Equal((canRise, canRise), (MonsterSystem.CanRaiseSalesRank, MonsterSystem.CanRaiseSalesLevel));
        }
        // When the shop already sells the best Dozers, it takes no item for better ones.
        Assert.False(MonsterSystem.RaiseSalesRank());
        Assert.Equal(items - 1, rankItem.stock);
        MonsterSystem.SalesRank = 1;
        rankItem.SubStock(rankItem.stock);
        // Who has nothing to pay with gets nothing.
        Assert.False(MonsterSystem.RaiseSalesRank());

        Entity dozer = realm.Monster;
        ItemData slotItem = Data.itemData[dozer.monster.data.skillAdditionItemId];
        int slots = dozer.skill.maxSlotNum, price = MonsterData.GetItemNumToAddSkillSlot(slots);
        AppData.GetInstance().AddItem(realm.Town, slotItem, price);
        int owned = AppData.GetInstance().GetItemStock(realm.Town, slotItem);
        // Room for another skill has its price.
        Assert.True(MonsterSystem.AddSkillSlot(dozer));
        Assert.Equal((slots + 1, owned - price), (dozer.skill.maxSlotNum, AppData.GetInstance().GetItemStock(realm.Town, slotItem)));
        while (dozer.skill.maxSlotNum < MonsterSystem.GetMostSkillSlots(dozer)) dozer.skill.ExtendSlot(1, MonsterSystem.GetMostSkillSlots(dozer));
        // A Dozer has only so much room for skills.
        Assert.False(MonsterSystem.AddSkillSlot(dozer));
    }

    [Fact]
    public void A_dozer_from_the_shop_is_paid_for()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Silver);
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        foreach (MonsterData kind in Data.monsterData) kind.AddDefeatCount(1);
        Assert.Equal(0, Realm.State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, 2));
        MonsterData offer = Data.monsterData.First(kind => kind is { saleCond.Length: > 0, isOnSale: true });
        (MonsterSystem.SalesRank, MonsterSystem.SalesLevel) = (2, 3);
        // Who has enough bits can buy a Dozer.
        Assert.True(monsters.Buy(offer, realm.Town));
        // A bought Dozer comes to the farm.
        Assert.Equal(1, monsters.monstersNumInFarm);
        // A bought Dozer is as good as the shop's are now.
        Assert.True(monsters.GetMonstersInFarm()[0].monster is { rank: 2, level: 3 });
        // A bought Dozer costs one of the town's bits.
        Assert.Equal(1, Realm.State.GetCoinDeposit(realm.Town, ItemData.SilverCoinItem!));
        // A kind that was bought isn't on sale again before tomorrow.
        Assert.False(offer.isOnSale);
        MonsterData other = Data.monsterData.First(kind => kind is { saleCond.Length: > 0, isOnSale: true });
        // Who hasn't enough bits gets no Dozer.
        Assert.True(Realm.State.SubCoinDeposit(realm.Town, ItemData.SilverCoinItem!, 1));
        Assert.Equal((false, 1), (monsters.Buy(other, realm.Town), monsters.monstersNumInFarm));
        Assert.Equal(0, Realm.State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, Define.MONSTER_SHOP_PRICE));
        Realm.State.save.ints![AppData.SAVEI_MONSTER_FARM_EXPANDED_CAPACITY] = 1 - Define.MONSTER_FARM_MAX;
        // Nobody can buy a Dozer for a full farm.
        Assert.False(monsters.Buy(other, realm.Town));
        // Nothing is paid for a Dozer that finds no room on the farm.
        Assert.Equal(Define.MONSTER_SHOP_PRICE, Realm.State.GetCoinDeposit(realm.Town, ItemData.SilverCoinItem!));
    }

    [Fact]
    public void An_egg_makes_a_dozer_stronger_and_is_gone()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        Entity dozer = realm.Monster, egg = realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town).First();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, eggBonusExp: > 0 });
        AppData.GetInstance().AddItem(realm.Town, food, 3);
        int meals = AppData.GetInstance().GetItemStock(realm.Town, food);
        // An egg can be fed, and what it has eaten is gone.
        Assert.True(EggSystem.Feed(egg, realm.Town, food, 2, new int[EggSystem.Effects]));
        Assert.Equal(meals - 2, AppData.GetInstance().GetItemStock(realm.Town, food));
        // An egg is only fed what the town has.
        Assert.False(EggSystem.Feed(egg, realm.Town, food, meals - 1, new int[EggSystem.Effects]));
        (int level, int limit) = (dozer.monster.level, dozer.monster.maxLevel);
        // Only an egg of its own kind and of a lower rank lets a Dozer learn further.
        (egg.egg.dataId, dozer.monster.rank) = (dozer.monster.data.eggId + 1, egg.egg.rank + 1);
        Assert.False(EggSystem.CanMonsterMaxLevelUp(egg, dozer));
        (egg.egg.dataId, dozer.monster.rank) = (dozer.monster.data.eggId, egg.egg.rank);
        Assert.False(EggSystem.CanMonsterMaxLevelUp(egg, dozer));
        dozer.monster.rank++;
        dozer.monster.exp = dozer.monster.expMax - 1;
        EggSystem.GiveTo(dozer, egg);
        // A Dozer learns from an egg.
        Assert.True(dozer.monster.level > level);
        // An egg of its own kind lets a Dozer learn one level more.
        Assert.Equal(limit + 1, dozer.monster.maxLevel);
        // A Dozer is as strong as its new level.
        Assert.Equal(dozer.monster.data.GetParameter(Param.Attack, dozer.monster.level), Param.GetValue(dozer, Param.Attack));
        EggSystem.Remove(egg);
        (int highest, int reached) = (dozer.monster.maxLevel, dozer.monster.level);
        dozer.monster.maxLevel = reached;
        MonsterSystem.Learn(dozer, 1_000_000);
        // A Dozer doesn't rise above its highest level.
        Assert.Equal(reached, dozer.monster.level);
        dozer.monster.maxLevel = highest;
        // An egg that was given to a Dozer is gone.
        Assert.DoesNotContain(egg, realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town));

        // Another one is laid into a room, and hatches there once.
        Entity second = realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town).First(), room = MonsterSystem.GetHome(dozer)!;
        second.egg.level = 3;
        realm.World.GetSystem<EggSystem>().Lay(second, room);
        // An egg that's laid into a room is no longer in store.
        Assert.DoesNotContain(second, realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town));
        Entity[] before = realm.World.GetSystem<MonsterSystem>().allyMonsters;
        AppData.GetInstance().Push(SubForm.CreateMonsterBorn(second));
        run.Step(3);
        // What hatches has the level of its egg, which is gone.
        Assert.True(second.isDestroyed);
        Assert.Equal(3, Assert.Single(realm.World.GetSystem<MonsterSystem>().allyMonsters.Except(before)).monster.level);
    }

    [Fact]
    public void A_full_farm_takes_nobody_and_who_leaves_it_is_gone_from_there()
    {
        using var realm = new Realm(0);
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        // The farm has room for forty Dozers, and takes no more.
        for (int i = 0; i < 40; i++) Assert.True(monsters.AddMonsterToFarmAndDestroy(CreateAlly()));
        Assert.False(monsters.AddMonsterToFarmAndDestroy(CreateAlly()));

        Entity hurt = monsters.GetMonstersInFarm()[0];
        Param.SetValue(hurt, Param.HP, 1, force: true);
        int scratched = MonsterSystem.CalcRecoverCost(hurt);
        hurt.parameter[Param.HP].SetMaxValue(5000);
        // Healing a wounded Dozer is never free.
        Assert.True(scratched > 0);
        // The more health is missing, the more it costs to heal a Dozer.
        Assert.True(MonsterSystem.CalcRecoverCost(hurt) > scratched);
        monsters.RecoverMonsterFromFarm(hurt);
        // Who is healed on the farm is quite well again.
        Assert.Equal(100, Param.GetRate(monsters.GetMonstersInFarm()[0], Param.HP));
        monsters.Release(hurt);
        // Who is set free leaves the farm.
        Assert.Equal(Define.MONSTER_FARM_MAX - 1, monsters.monstersNumInFarm);

        Entity hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        for (int i = 0; i < 2; i++)
        {
            realm.Open(SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_TAKE_MONSTER, hut, null));
            realm.Press(Canvas.KEY_SELECT);
            // The farm's list closes when a Dozer is called into a hut, and stays when the hut is full.
            Assert.Equal(i == 0, Realm.Top == null);
            Realm.State.PopAllSubForms();
            // Who moves into a hut leaves the farm, but a hut has room for one only.
            Assert.Equal(Define.MONSTER_FARM_MAX - 2, monsters.monstersNumInFarm);
        }
        Assert.True(hut.facility.AnyStaff());

        static Entity CreateAlly() => Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 1, 10);
    }
}
