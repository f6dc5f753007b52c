namespace parameter;

// An entity's parameters, together with what its equipment and its neighbours add. Where the entity lacks a parameter, nothing is changed.
public static partial class Param
{
    /// <summary>The entity's own parameter; null when it has none.</summary>
    public static Parameter? Get(Entity entity, int id) => entity.hasParameter ? entity.parameter.Get(id) : null;

    private static Parameter? Find(Entity? entity, int id) => entity.IsAlive() ? Get(entity, id) : null;

    /// <summary>Equipment raises the value of a parameter that has no maximum. If there's a maximum, equipment raises only the maximum.</summary>
    public static int GetValue(Entity? entity, int id, int defaultValue = 0)
    {
        if (Find(entity, id) is not { } parameter) return defaultValue;
        int value = parameter.value;
        if (!parameter.hasMaxValue && entity!.hasEquip) value += GetEquipmentBonus(entity, id);
        // A life of -1 never ends.
        return id == Life ? value : Math.Max(Math.Min(value, GetMaxValue(entity, id)), 0);
    }

    /// <summary>The largest int when there is no maximum.</summary>
    public static int GetMaxValue(Entity? entity, int id, int defaultValue = 0)
    {
        if (Find(entity, id) is not { } parameter) return defaultValue;
        if (!parameter.hasMaxValue) return Parameter.Unlimited;
        int max = parameter.maxValue;
        if (entity!.hasEquip) return max + GetEquipmentBonus(entity, id);
        if (id == HP && entity.hasFacility && !entity.facility.data.Check(FacilityData.FLAG_NO_AROUND_EFFECT))
            return max * (100 + entity.facility.GetAroundEffectValue(FacilityData.AroundEffect.CategoryHpMax, type: -1)) / 100;
        return max;
    }

    private static int GetEquipmentBonus(Entity entity, int id)
    {
        if ((DataCache.raisedParams & 1UL << id) == 0) return 0;
        int[] pieces = entity.equip.dataIds;
        int bonus = 0;
        for (int slot = 0; slot < pieces.Length; slot++)
        {
            EquipData piece = Data.equipData[pieces[slot]];
            bonus += EquipData.GetParamValue(entity, piece, id, GetEquipmentLevel(entity, piece, slot));
        }
        return bonus;
    }

    /// <summary>The player's people share the levels of the realm's equipment; friends' helpers and opponents in the arena bring levels of their own.</summary>
    private static int GetEquipmentLevel(Entity entity, EquipData piece, int slot)
    {
        if (entity.hasOwnerPlayer) return entity.ownerPlayer.equipLevels[slot];
        return entity.hasHuman && !entity.hasAlly ? piece.pvpOpponentEquipLevel : piece.level;
    }

    /// <summary>The value in percent of the maximum. Never 0 while something is left.</summary>
    public static int GetRate(Entity? entity, int id)
    {
        if (Find(entity, id) is not { hasMaxValue: true }) return 0;
        int value = GetValue(entity, id);
        int max = GetMaxValue(entity, id);
        if (max == 0) return 0;
        int rate = (int)Math.Clamp(value * 100L / max, 0, 100);
        return rate == 0 && value > 0 ? 1 : rate;
    }

    public static void SetValue(Entity? entity, int id, int value, bool force) =>
        Find(entity, id)?.Set(value, GetMaxValue(entity, id), force);

    /// <summary>Answers what didn't fit.</summary>
    public static int AddValue(Entity? entity, int id, int value) =>
        Find(entity, id)?.Add(value, GetMaxValue(entity, id)) ?? value;

    /// <summary>Answers how much was lacking.</summary>
    public static int SubValue(Entity? entity, int id, int value) => Find(entity, id)?.Sub(value) ?? value;

    public static void Full(Entity? entity, int id) => SetValue(entity, id, GetMaxValue(entity, id), force: false);

    /// <summary>At least 1, also for whoever isn't human.</summary>
    public static int AverageHumanParamLevels(Entity entity)
    {
        if (!entity.hasHuman) return 1;
        int total = 0;
        foreach (int id in PARAM_IDS_FOR_HUMAN_AVERAGE_LEVEL) total += entity.parameter[id].level;
        return Math.Max(total / PARAM_IDS_FOR_HUMAN_AVERAGE_LEVEL.Length, 1);
    }
}
