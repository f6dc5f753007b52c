namespace data;

// How well people of the job handle equipment.
public sealed partial class JobData
{
    /// <summary>
    /// How well somebody of the job handles a piece: one of the affinities of <see cref="JobGroupData"/>. A bad one becomes
    /// normal by a skill that is a licence for the type.
    /// </summary>
    public int GetAffinity(Entity? person, EquipData equip)
    {
        if (GetJobGroup() is not { } group) return JobGroupData.EQUIPMENT_AFFINITY_NORMAL;
        int affinity = group.equipAffinity[equip.type];
        bool isBad = affinity is JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE or JobGroupData.EQUIPMENT_AFFINITY_WEAK;
        return isBad && person is { hasSkill: true } && HasLicence(person.skill, equip) ? JobGroupData.EQUIPMENT_AFFINITY_NORMAL : affinity;
    }

    private static bool HasLicence(SkillComponent skills, EquipData equip)
    {
        for (int slot = 0; slot < skills.maxSlotNum; slot++)
            if (skills.GetSkillAt(slot) is { type: SkillData.TYPE_EQUIP_MASTER } skill && skill.value == equip.type)
                return true;
        return false;
    }
}
