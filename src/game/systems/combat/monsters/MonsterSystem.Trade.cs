namespace ecs;

// What monsters cost, and what they are worth.
public sealed partial class MonsterSystem
{
    /// <summary>The rank and the level of the monsters that the shop sells.</summary>
    public static ref int SalesRank => ref apdat_.save.ints![AppData.SAVEI_MONSTER_SHOP_RANK];
    public static ref int SalesLevel => ref apdat_.save.ints![AppData.SAVEI_MONSTER_SHOP_LEVEL];

    public static bool CanRaiseSalesRank => SalesRank < Define.MONSTER_SHOP_MAX_RANK;
    public static bool CanRaiseSalesLevel => SalesLevel < Define.MONSTER_SHOP_MAX_LEVEL;

    /// <summary>Raises the rank of the monsters that the shop sells, which costs an item. False without that item, or at the highest rank.</summary>
    public static bool RaiseSalesRank() => CanRaiseSalesRank && Raise(ref SalesRank, Define.MONSTER_SHOP_RANK_UP_ITEM);
    public static bool RaiseSalesLevel() => CanRaiseSalesLevel && Raise(ref SalesLevel, Define.MONSTER_SHOP_LEVEL_UP_ITEM);

    private static bool Raise(ref int value, int itemId)
    {
        ItemData item = Data.itemData[itemId];
        if (item.stock < 1) return false;
        item.SubStock(1);
        value++;
        return true;
    }

    /// <summary>Buys a monster, which goes from the shop to the farm. Nothing is paid unless there's room.</summary>
    public bool Buy(MonsterData row, Entity? town)
    {
        ItemData coin = ItemData.SilverCoinItem!;
        if (!row.isOnSale || !apdat_.CheckCoinDeposit(town, coin, Define.MONSTER_SHOP_PRICE)) return false;
        Entity monster = world_.CreateAllyMonster(0, 0, 0, Direction.RIGHT, row.id, SalesRank, SalesLevel, CalcInitAllyMonsterMaxLevel(SalesRank));
        bool isStored = AddMonsterToFarmAndDestroy(monster);
        if (!monster.isDestroyed) monster.Destroy();
        if (!isStored) return false;
        apdat_.SubCoinDeposit(town, coin, Define.MONSTER_SHOP_PRICE);
        row.AddBuyCount(1);
        row.UpdateLastBuyDay();
        return true;
    }

    /// <summary>One more than can be added, for the skill that the monster has by itself.</summary>
    public static int GetMostSkillSlots(Entity monster) => MonsterData.GetMaxAddableSkillSlotNum(monster.monster.rank) + 1;

    /// <summary>Gives a monster room for one more skill. The items that this costs come from the town in which it lives.</summary>
    public static bool AddSkillSlot(Entity monster)
    {
        Entity? town = GetMonsterLivingTown(monster);
        ItemData item = Data.itemData[monster.monster.data.skillAdditionItemId];
        int count = MonsterData.GetItemNumToAddSkillSlot(monster.skill.maxSlotNum);
        return apdat_.CheckItem(town, item, count) && monster.skill.ExtendSlot(1, GetMostSkillSlots(monster)) && apdat_.SubItem(town, item, count);
    }

    /// <summary>What a monster is worth: all it has learnt.</summary>
    public static int CalcWorth(Entity e)
    {
        MonsterComponent monster = e.monster;
        long exp = monster.exp;
        for (int level = 0; level <= Math.Min(monster.level, Data.expData.Length - 1); level++)
            exp += (long)monster.data.allyExpRate * Data.expData[level].exp / 100;
        return (int)Math.Clamp(exp, 1, int.MaxValue);
    }

    /// <summary>How much experience a monster gains when it absorbs another one.</summary>
    /// <param name="exp">What the other monster is worth.</param>
    public static int CalcMixGain(Entity learner, int exp) =>
        learner.monster.data.allyExpRate is > 0 and var rate ? (int)Math.Clamp(exp * 100L / rate, 1, int.MaxValue) : 1;

    /// <summary>The glints to heal a monster at once.</summary>
    public static int CalcRecoverCost(Entity monster)
    {
        int missing = Param.GetMaxValue(monster, Param.HP) - Param.GetValue(monster, Param.HP);
        return apdat_.DiscountCoinCost((missing / 10 + monster.monster.level * monster.monster.rank) * Define.MONSTER_RECOVER_COST_RATE / 100);
    }
}
