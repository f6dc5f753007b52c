/*
 * Settles whether a resident can make a certain piece in its studio and how long the work takes.
 * The crafting state filters its rows with CanCraft and then counts frames up to
 * CalcCraftTimeFrame, while CalcCraftTimeSecInOneDay limits the whole day's work.
 */
namespace ecs;

// Who can make what, and how long it takes.
public sealed partial class AISystem
{
    /// <summary>In seconds of the game's clock.</summary>
    private const int CraftTimeInOneDay = Define.MAX_CRAFT_HOURS_IN_ONE_DAY * 3600;
    private const int FramesPerSecond = Define.UPDATES_PER_SECOND;

    public static bool IsCraftableDataType(int type) => (DataTypes)type is
        DataTypes.Equip or DataTypes.Item or DataTypes.Skill or DataTypes.MapChip or DataTypes.Collection;

    /// <summary>
    /// A house without a craft gives -1, which IsCraftableDataType turns down.
    /// </summary>
    private static int GetCraftDataType(HouseData house) => house.craftCategory switch
    {
        HouseData.CRAFT_CATEGORY_EQUIP => (int)DataTypes.Equip,
        HouseData.CRAFT_CATEGORY_ITEM => (int)DataTypes.Item,
        HouseData.CRAFT_CATEGORY_SKILL => (int)DataTypes.Skill,
        HouseData.CRAFT_CATEGORY_FURNITURE => (int)DataTypes.MapChip,
        HouseData.CRAFT_CATEGORY_COLLECTION => (int)DataTypes.Collection,
        _ => -1,
    };

    /// <summary>
    /// The craft must also be a BaseData, because it's cast to read isUnfound.
    /// </summary>
    public static bool CanCraft(ICraft craft, int dataType, Entity human, Entity studio, bool allowsUnfound)
    {
        if (!IsCraftableDataType(dataType) || !craft.IsCraftable || (!allowsUnfound && ((BaseData)craft).isUnfound)
            || studio.facility.level < craft.CraftTermStudioLevel || Param.GetValue(human, Param.Intelligence) < craft.CraftTermIntelligence)
            return false;
        // Without a house this is -1. The type matters for equipment and items; the other kinds
        // pass whatever the house.
        int houseType = human.resident?.houseData?.craftType ?? -1;
        return craft switch
        {
            EquipData equip => equip.category == houseType,
            ItemData item => houseType == (item.Check(ItemData.FLAG_COOKED_GOODS) ? HouseData.CRAFT_TYPE_FOOD : HouseData.CRAFT_TYPE_ITEM),
            _ => true,
        };
    }

    /// <summary>How long a resident works in its studio each day.</summary>
    public static int CalcCraftTimeSecInOneDay(Entity e) => e.skill?.SearchSkillTypeOf(SkillData.TYPE_CRAFT_TIME_EXTENSION) is { } skill
        ? (skill.value * CraftTimeInOneDay + 100 * CraftTimeInOneDay) / 100
        : CraftTimeInOneDay;

    /// <summary>The first piece of a kind takes twice as long.</summary>
    public static int CalcCraftTimeFrame(Entity e, ICraft data)
    {
        // Skills take off percentage points: 100 less a skill value of 30 leaves 70, but an
        // unfound piece at 200 still needs 170.
        int percent = ((BaseData)data).isUnfound ? Define.UNFOUND_CRAFT_TIME_RATE : 100;
        if (data is ItemData item && item.Check(ItemData.FLAG_HARVEST))
        {
            if (HasSkill(e, SkillData.TYPE_FARM))
                percent -= Graph.Easing(10, 50, 999, Param.GetValue(e, Param.Gathering));
        }
        else if (e.skill?.SearchSkillTypeOf(data is CollectionData ? SkillData.TYPE_ART : SkillData.TYPE_CRAFT) is { } skill)
            percent -= skill.value;
        else percent = percent * Define.CRAFT_TIME_RATE_WHEN_NO_CRAFT_SKILL / 100;
        // The division comes before the frames, so the time is cut to whole seconds: 70 percent of
        // 25 seconds is 17, not 17.5.
        return percent * data.CraftTimeSec / 100 * FramesPerSecond;
    }

    public static int CalcCraftTimeSec(Entity e, ICraft data) => CalcCraftTimeFrame(e, data) / FramesPerSecond;
}
