namespace data;

// What a piece is worth to somebody.
public sealed partial class EquipData
{
    /// <summary>A piece's bonus for a wearer: half of it for a job that is bad at the type.</summary>
    /// <param name="level">Below 1 for the piece's own.</param>
    public static int GetParamValue(Entity? person, EquipData piece, int paramId, int level)
    {
        int bonus = piece.GetParamValue(paramId, level);
        if (bonus == 0 || !person.IsAlive() || !person.hasHuman
            || person.human.job.GetAffinity(person, piece) != JobGroupData.EQUIPMENT_AFFINITY_WEAK)
            return bonus;
        return bonus < 1 ? 0 : Math.Max(bonus / 2, 1);
    }

    /// <summary>The sum of the bonuses by which pieces of this category are judged.</summary>
    public int GetTotalParamValue(Entity? person)
    {
        int total = 0;
        foreach (int paramId in CATEGORY_PARAM_IDS[category]) total += GetParamValue(person, this, paramId, level_);
        return total;
    }

    public int GetEvaluation(Entity? person) => GetTotalParamValue(person);

    /// <summary>
    /// How much a parameter changes when the piece <paramref name="dst"/> takes the place of <paramref name="src"/>. When one of
    /// them is null, the answer is how much the other piece adds to the parameter.
    /// </summary>
    public static int Diff(EquipData? src, EquipData? dst, int paramId, Entity? person)
    {
        int Value(EquipData piece) => GetParamValue(person, piece, paramId, piece.level);
        return (src, dst) switch
        {
            (null, null) => 0,
            (null, _) => Value(dst),
            (_, null) => Value(src),
            _ => Value(dst) - Value(src),
        };
    }

    /// <summary>The picture with the icons of all equipment for the same slot.</summary>
    public int? iconSheet => slot switch
    {
        EquipComponent.SLOT_WEAPON => ResCom.Images.IconsWeapon,
        EquipComponent.SLOT_SHIELD => ResCom.Images.IconsShield,
        EquipComponent.SLOT_BODY => ResCom.Images.IconsBody,
        EquipComponent.SLOT_HEAD => ResCom.Images.IconsHead,
        EquipComponent.SLOT_ACCESSORY => ResCom.Images.IconsAccessory,
        _ => null,
    };

    /// <summary>The place where it's worn; −1 for a piece that can't be.</summary>
    public int slot => category == CATEGORY_WEAPON ? EquipComponent.SLOT_WEAPON : type switch
    {
        TYPE_SHIELD => EquipComponent.SLOT_SHIELD,
        TYPE_BODY => EquipComponent.SLOT_BODY,
        TYPE_HEAD => EquipComponent.SLOT_HEAD,
        TYPE_ACCESSORY => EquipComponent.SLOT_ACCESSORY,
        _ => -1,
    };

    /// <summary>Whether the piece is better than what the person wears in the same slot.</summary>
    public bool IsBetterFor(Entity person) => person.equip.GetEquipData(slot) is { } worn && GetEvaluation(person) > worn.GetEvaluation(person);

    public static bool CanEquip(Entity person, EquipData piece) =>
        person.human.job.GetAffinity(person, piece) != JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE
        && !(piece.Check(FLAG_FOR_WOMEN) && person.human.gender == JobData.Man);
}
