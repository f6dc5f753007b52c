namespace ecs;

// What monsters cost, and what they are worth.
public sealed partial class MonsterSystem
{
    /// <summary>From the shop to the farm. Nothing is paid unless there's room.</summary>
    public bool Buy(MonsterData row, Entity? town)
    {
        ItemData coin = ItemData.SilverCoinItem!;
        if (!row.isOnSale || !apdat_.CheckCoinDeposit(town, coin, Define.MONSTER_SHOP_PRICE)) return false;
        int[] ints = apdat_.save.ints!;
        int rank = ints[AppData.SAVEI_MONSTER_SHOP_RANK], level = ints[AppData.SAVEI_MONSTER_SHOP_LEVEL];
        Entity monster = world_.CreateAllyMonster(0, 0, 0, Direction.RIGHT, row.id, rank, level, CalcInitAllyMonsterMaxLevel(rank));
        bool isStored = AddMonsterToFarmAndDestroy(monster);
        if (!monster.isDestroyed) monster.Destroy();
        if (!isStored) return false;
        apdat_.SubCoinDeposit(town, coin, Define.MONSTER_SHOP_PRICE);
        row.AddBuyCount(1);
        row.UpdateLastBuyDay();
        return true;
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

    /// <summary>What another monster's worth brings to one that absorbs it.</summary>
    public static int CalcMixGain(Entity learner, int exp) =>
        learner.monster.data.allyExpRate is > 0 and var rate ? (int)Math.Clamp(exp * 100L / rate, 1, int.MaxValue) : 1;

    /// <summary>The coins to heal a monster at once.</summary>
    public static int CalcRecoverCost(Entity monster)
    {
        int missing = Param.GetMaxValue(monster, Param.HP) - Param.GetValue(monster, Param.HP);
        return apdat_.DiscountCoinCost((missing / 10 + monster.monster.level * monster.monster.rank) * Define.MONSTER_RECOVER_COST_RATE / 100);
    }
}
