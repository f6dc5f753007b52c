namespace ecs;

// What is put into an egg while it grows, and what monsters get from eggs.
public sealed partial class EggSystem
{
    /// <summary>
    /// What feeding changes, as places in a list of effects: the egg's experience, how many seconds sooner the egg hatches, and its four parameters from
    /// <see cref="Param.Offensive"/> on.
    /// </summary>
    public const int ExpEffect = 0, TimeEffect = 1, FirstParamEffect = 2, Effects = 6;

    private const int AllParams = 4;

    /// <summary>Adds what some pieces of an item do to an egg.</summary>
    public static void AddEffects(int[] effects, ItemData item, int amount)
    {
        effects[ExpEffect] += amount * item.eggBonusExp;
        effects[TimeEffect] += amount * item.eggBonusTime;
        for (int i = FirstParamEffect; i < Effects; i++)
            if (item.eggBonusType == AllParams || item.eggBonusType == i - FirstParamEffect)
                effects[i] += amount * item.eggBonusValue;
    }

    /// <summary>Takes the goods from the town and adds what they do to the effects, which <see cref="Absorb"/> then lets happen. False without the
    /// goods.</summary>
    public static bool Feed(Entity egg, Entity? town, ItemData item, int amount, int[] effects)
    {
        if (!apdat_.SubItem(town, item, amount)) return false;
        egg.egg.AddChargeItem(amount);
        AddEffects(effects, item, amount);
        return true;
    }

    /// <summary>Gives an egg one effect of its feeding, or a part of that effect.</summary>
    public static void Absorb(Entity egg, int effect, int amount)
    {
        if (effect == ExpEffect) egg.egg.AddExp(amount);
        else if (effect == TimeEffect) egg.egg.TimeSaving(amount * 1000L);
        else Param.Get(egg, Param.Offensive + effect - FirstParamEffect)?.Add(amount);
    }

    /// <summary>Gives a monster what an egg brings: experience, and perhaps a higher limit of its level. The caller then removes the egg.</summary>
    public static (bool RaisesLimit, bool RaisesLevel) GiveTo(Entity monster, Entity egg)
    {
        bool raisesLimit = CanMonsterMaxLevelUp(egg, monster);
        if (raisesLimit) monster.monster.maxLevel++;
        bool raisesLevel = monster.monster.AddExp(egg.egg.expWhenChargeToMonster) > 0;
        if (raisesLevel) MonsterSystem.UpdateMonsterParameter(monster);
        return (raisesLimit, raisesLevel);
    }

    /// <summary>Takes an egg out of its warehouse, and out of the world.</summary>
    public static void Remove(Entity egg)
    {
        if (egg.cell.parent is { isDestroyed: false } warehouse) WarehouseSystem.PopEggFromWarehouse(warehouse, egg);
        egg.Destroy();
    }

    /// <summary>What the egg was fed decides anew what will hatch.</summary>
    public static void EndFeeding(Entity egg)
    {
        egg.egg.monsterDataId = LotBornMonster(egg);
        apdat_.ReserveAutoSave();
    }
}
