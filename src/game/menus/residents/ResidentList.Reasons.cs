/*
 * Finds the short text that tells why somebody on the list can't be picked. GetHindrance goes by
 * purpose_ and turns to FindStaffHindrance for posts in a building, to FindErrand for what a
 * person has been sent to do, and to FindOccupation for states that block a task. The helpers
 * answer null when they find nothing, which lets the caller go on to the next reason with ??.
 * Whether somebody may be picked isn't decided here: most purposes yield a text for anybody, so
 * the answer makes sense only for people already ruled out.
 */
using BossConquest = model.conquest.BossConquest;

namespace form;

// Why somebody on the list of residents can't be chosen, in a word or two.
public partial class ResidentList
{
    /// <summary>
    /// The first arm that fits wins. An arm whose "when" fails falls through to the last one, as
    /// for staff without a living building. Where reasons are chained, the more specific ones come
    /// first: for equipment, being able to wear it leaves "Has it on", then the piece for women is
    /// tested, and the job is blamed last.
    /// </summary>
    internal string GetHindrance(Entity human) => LT(purpose_ switch
    {
        RESIDENT_LIST_MODE_LAND_GIVE or RESIDENT_LIST_MODE_LODGER_SELECT => "すでに家があります",
        RESIDENT_LIST_MODE_RESIDENTS_SWAP => land_?.land.owner == human ? "Lives there" : HumanComponent.STATE_NAMES[HumanComponent.STATE_RESEARCHING],
        RESIDENT_LIST_MODE_STAFF_SELECT when facility_.IsAlive() => FindStaffHindrance(human, facility_!) ?? "",
        RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT or RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND =>
            conquest_ is BossConquest { spBossDataId: -1 } && IsRuler(human) && DungeonConquestSystem.IsAtHand(human) ? "Leads them"
                : FindErrand(human) ?? (!IsRuler(human) ? "出撃不可" : conquest_ is BossConquest ? "Stays out of it" : "Not in caves"),
        RESIDENT_LIST_MODE_INHERRIT_SELECT => "Only once each",
        RESIDENT_LIST_MODE_MASTER_CREATE when AISystem.CanRemoveResident(human) => IsRuler(human) ? "Wrong job" : "Not skilled enough",
        RESIDENT_LIST_MODE_ITEM_USE => "No need",
        RESIDENT_LIST_MODE_EQUIP => EquipData.CanEquip(human, Data.equipData[givenId_]) ? "Has it on"
            : Data.equipData[givenId_].Check(EquipData.FLAG_FOR_WOMEN) && human.human.gender == JobData.Man ? "女性用" : "Wrong job",
        _ => FindErrand(human) ?? FindOccupation(human, HumanComponent.STATE_DELETE) ?? "Has work",
    });

    /// <summary>What keeps somebody from working in a building. Null when nothing does.</summary>
    private string? FindStaffHindrance(Entity human, Entity facility)
    {
        // Null for somebody without a skill component. The test for research below counts that as
        // lacking the skill.
        SkillComponent? skills = human.hasSkill ? human.skill : null;
        // Tested before the category of the map chip, so a building for research is judged by
        // these rules whatever its category. The lack of skill comes first, then a survey, then a
        // home in a lab, then work in one.
        if (facility.facility.data.Check(FacilityData.FLAG_RESEARCHABLE))
            return skills?.HasSkillTypeOf(SkillData.TYPE_RESEARCH) != true ? NameJob(JobData.FindGroupWith(SkillData.TYPE_RESEARCH))
                : human.human.Check(HumanComponent.FLAG_SURVEY) ? FindErrand(human)
                : LivesInLab(human) ? "すでに家があります"
                : world_.GetEntity(human.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)) != null
                || ResearchSystem.SearchAvailableLabAtHomeOf(human) != null ? "Has work" : null;
        switch (facility.mapChip.data.category)
        {
            case MapChipData.CATEGORY_TOWER:
                // Somebody without a job group fails this test too and is told that the job is for
                // guards.
                return human.human.jobGroup?.Check(JobGroupData.FLAG_CAN_SET_LOOKOUT) == true
                    ? FindOccupation(human, HumanComponent.STATE_LOOKOUT) : NameJob(Data.jobGroupData[JobGroupData.GUARDS]);
            case MapChipData.CATEGORY_CART_PARK:
                return FindOccupation(human, HumanComponent.STATE_TRANSPORT);
            case MapChipData.CATEGORY_MINE:
                if (skills?.HasSkillTypeOf(SkillData.TYPE_MINING) == false) return NameJob(JobData.FindGroupWith(SkillData.TYPE_MINING));
                // Working at a mine already is named before other occupations. A staffId that
                // leads to no entity, or to another kind of building, goes on to the check of
                // states.
                return world_.GetEntity(human.human.staffId) is { hasMapChip: true, mapChip.data.category: MapChipData.CATEGORY_MINE }
                    ? "Has work" : FindOccupation(human, HumanComponent.STATE_MINING);
            default:
                return "Wrong job";
        }
    }

    /// <summary>Says which group of jobs the work is for.</summary>
    private static string NameJob(JobGroupData? group) => group == null ? "Wrong job" : LT("A job for <0>", group.name);

    /// <summary>Which of somebody's occupations keeps them from another task: the most urgent one, the present one or the next.</summary>
    private static string? FindOccupation(Entity human, int task)
    {
        // The order decides which state is named. If the urgent state would give way to the task
        // but the present one wouldn't, the present one is the answer, and the next one isn't
        // looked at.
        foreach (int state in (ReadOnlySpan<int>)[human.ai.priorityState, human.ai.state, human.ai.nextState])
            if (!StateTable.CanChange(state, task)) return HumanComponent.STATE_NAMES[state];
        return null;
    }

    /// <summary>What the player has sent somebody to do, or what has befallen them.</summary>
    private string? FindErrand(Entity human)
    {
        // The first match wins, so somebody marked for both a survey and a conquest is shown as
        // surveying. Flags come before the state of being down, and a lasting post or a place in
        // research is named last.
        int state = human.human.Check(HumanComponent.FLAG_DATE) ? HumanComponent.STATE_DATING
            : human.human.Check(HumanComponent.FLAG_SURVEY) ? HumanComponent.STATE_SURVEYING
            : human.human.Check(HumanComponent.FLAG_CONQUEST) ? HumanComponent.STATE_CONQUERING
            : human.ai.state == HumanComponent.STATE_DOWN ? HumanComponent.STATE_DOWN
            : Occupation.HasPost(human) ? human.ai.priorityState
            : world_.GetSystem<ResearchSystem>().IsAttached(human) ? HumanComponent.STATE_RESEARCHING : -1;
        // -1 stands for no errand and must not reach the array of names. The null lets
        // GetHindrance look for another reason.
        return state == -1 ? null : HumanComponent.STATE_NAMES[state];
    }
}
