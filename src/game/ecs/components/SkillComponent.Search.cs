using model.skill;

namespace ecs;

public sealed partial class SkillComponent
{
    public SkillData? SearchSkillTypeOf(int type)
    {
        for (int i = 0; i < maxSlotNum; i++)
            if (GetSkillAt(i) is { } skill && skill.type == type) return skill;
        return null;
    }

    public bool HasSkillTypeOf(int type) => SearchSkillTypeOf(type) != null;

    public bool IsInvoking(SkillData skill)
    {
        foreach (InvokingSkill invoking in invokingSkills)
            if (invoking.DataId == skill.id) return true;
        return false;
    }

    /// <summary>The skill that the user uses in this turn. In slot order, each usable skill has one random chance; null when none succeeds.</summary>
    public SkillData? ChooseSkillByInvocationLevel(Entity user, Entity? opponent)
    {
        for (int i = 0; i < maxSlotNum; i++)
        {
            // What goes off beside a blow is no blow itself.
            if (GetSkillAt(i) is not { } skill || skill.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE | SkillData.FLAG_INVOKE_WHEN_ATTACK)) continue;
            Entity? target = skill.type == SkillData.TYPE_RECOVERY ? user : opponent;
            if (SkillSystem.CanUseSkill(user, target, skill, consumesMp: true)
                && Random.Hits(Define.SKILL_INVOCATION_RATES[GetInvocationLevelAt(i)]))
                return skill;
        }
        return null;
    }
}
