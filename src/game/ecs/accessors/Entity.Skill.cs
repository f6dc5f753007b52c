using model.skill;

namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<SkillComponent> skillComponents_ = new();

    public SkillComponent skill => Get<SkillComponent>(ComponentType.Skill);

    public bool hasSkill => Holds(ComponentType.Skill);

    /// <summary>
    /// Puts the skills into the slots without checking whether the entity may have them, and without taking them from the realm's
    /// stock.
    /// </summary>
    public Entity AddSkill(int maxSlotNum, List<int>? dataIds, List<int>? invocationLevels, List<InvokingSkill>? invokingSkills)
    {
        SkillComponent component = skillComponents_.Take();
        component.maxSlotNum = maxSlotNum;
        component.dataIds = [];
        component.invocationLevels = [];
        component.invokingSkills = invokingSkills ?? [];
        for (int i = 0; i < maxSlotNum; i++)
        {
            component.dataIds.Add(-1);
            component.invocationLevels.Add(InvocationLevel.Normal);
        }
        for (int i = 0; i < dataIds?.Count; i++) component.SetSkillAt(i, dataIds[i], this, force: true, changeStock: false);
        if (invocationLevels != null) component.invocationLevels = invocationLevels;
        return Add(ComponentType.Skill, component);
    }
}
