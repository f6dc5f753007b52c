/*
 * Answers questions about a creature's skills by row, category, type or a caller's own test. The
 * slot loops go through GetSkillAt, which gives null for an empty slot, so their results come in
 * slot order. The id queries read dataIds directly, and the running skills come from their own
 * list.
 */
using model.skill;

namespace ecs;

// Offered, but not used by this game.
public sealed partial class SkillComponent
{
    public IEnumerable<SkillData> EnumerateAllHaveSkills()
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill) yield return skill;
    }

    /// <summary>The predicate also sees the -1 of empty slots; they give no skill.</summary>
    public IEnumerable<SkillData> SearchSkills(Predicate<int> predicate)
    {
        // Enumerates the list itself as the caller asks for results, so a slot must not be changed
        // until the loop is over.
        foreach (int id in dataIds)
            if (predicate(id) && id != Empty) yield return Data.skillData[id];
    }

    public IEnumerable<SkillData> SearchSkills(Predicate<SkillData> predicate)
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && predicate(skill)) yield return skill;
    }

    public bool HasSkill(Predicate<SkillData> predicate)
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && predicate(skill)) return true;
        return false;
    }

    public SkillData? SearchSkillIdOf(int skillDataId) => HasSkillIdOf(skillDataId) ? Data.skillData[skillDataId] : null;

    /// <summary>
    /// Empty is refused first because dataIds holds -1 for each empty slot and would match it.
    /// </summary>
    public bool HasSkillIdOf(int skillDataId) => skillDataId != Empty && dataIds.Contains(skillDataId);

    public SkillData? SearchSkillCategoryOf(int category)
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && skill.category == category) return skill;
        return null;
    }

    public bool HasSkillCategoryOf(int category) => SearchSkillCategoryOf(category) != null;

    /// <summary>The first skill of each category, in the order of the categories.</summary>
    public IEnumerable<SkillData> SearchSkillsCategoriesOf(int[] categories)
    {
        // With categories 5 and 3 and slots of category 3, 5 and 5, this gives the second slot's
        // skill, then the first's.
        foreach (int category in categories)
            if (SearchSkillCategoryOf(category) is { } skill) yield return skill;
    }

    public IEnumerable<SkillData> SearchSkillsTypesOf(params int[] types)
    {
        // Gives every match rather than one per type, whatever the order of types.
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && Array.IndexOf(types, skill.type) >= 0) yield return skill;
    }

    public bool HasSkillsTypesOf(params int[] types)
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && Array.IndexOf(types, skill.type) >= 0) return true;
        return false;
    }

    public IEnumerable<SkillData> EnumerateInvokingSkills()
    {
        foreach (InvokingSkill invoking in invokingSkills) yield return Data.skillData[invoking.DataId];
    }
}
