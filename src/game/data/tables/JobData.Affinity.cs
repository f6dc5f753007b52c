using lumet.tarn.ecs;

namespace data;

public sealed partial class JobData
{
    /// <summary>How well a person of this job wears a piece: an EQUIPMENT_AFFINITY of <see cref="JobGroupData"/>. A skill can make up for it.</summary>
    public int GetAffinity(Entity? person, EquipData equip)
    {
        if (GetJobGroup() is not { } group) return JobGroupData.EQUIPMENT_AFFINITY_NORMAL;
        int affinity = group.equipAffinity[equip.type];
        if (affinity is not (JobGroupData.EQUIPMENT_AFFINITY_WEAK or JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE) || person?.skill is not { } skills) return affinity;
        foreach (SkillData skill in skills.SearchSkillsTypesOf(SkillData.TYPE_EQUIP_MASTER))
            if (skill.value == equip.type)
                return JobGroupData.EQUIPMENT_AFFINITY_NORMAL;
        return affinity;
    }
}
