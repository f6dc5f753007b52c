/*
 * Decides which of a fighter's skills can be used now, on whom, and which one goes off.
 * ChooseSkillCandidates collects the affordable battle skills from the slots and passes them to
 * three Enumerate methods, which search targets through ChooseTargets and test each pair with
 * CanUseSkill. ChooseSkillByInvocationLevel then rolls for the candidates in list order, so the
 * order in which they were gathered sets their priority.
 */
using model.skill;

namespace ecs;

// Which skill a fighter uses, and against whom.
public sealed partial class SkillSystem
{
    private static readonly IFilter creatures_ = Filter.Or(ComponentType.Human, ComponentType.Monster);

    /// <param name="consumesMp">Whether the user must have enough magic for the skill.</param>
    public static bool CanUseSkill(Entity user, Entity? opponent, SkillData? skill, bool consumesMp)
    {
        // Each line names one ground for refusal, and the null test must stay first because the
        // others read the skill. The opponent may be missing unless the skill has to be aimed at
        // one. A requiredEquipType of -1 means that no weapon is asked for.
        if (skill == null || skill.category == SkillData.CATEGORY_ACTIVITY
            || consumesMp && Param.GetValue(user, Param.MP) < skill.CalcUseMP(user)
            || skill.Check(SkillData.FLAG_OPPONENT_APPOINT) && opponent.IsNullOrDestroyed()
            || skill.requiredEquipType != -1 && !(user.hasEquip && user.equip.weapon?.type == skill.requiredEquipType)
            || skill.category == SkillData.CATEGORY_CURE && !NeedsCure(opponent, skill)
            || user.hasSkill && user.skill.IsInvoking(skill))
            return false;
        // Away from a battlefield, or for a skill that isn't for the front, the tests above are
        // enough. Otherwise the user must stand in front and have an opponent in the cells that
        // the skill sweeps.
        return !FighterSystem.IsBattlefieldOf(user.world) || !IsForFront(skill)
            || FighterSystem.IsMostFront(user) && user.world.GetSystem<FighterSystem>().ExistsOpponentIsInRange(
                user, skill.type == SkillData.TYPE_LINE_ATTACK ? GetLineAttackLocations(user, skill) : GetRangeAttackLocations(user, skill));
    }

    /// <summary>
    /// Raising needs a patient without HP and healing a wounded one, so neither is spent in vain.
    /// Other cures are let through whatever the patient's state.
    /// </summary>
    private static bool NeedsCure(Entity? patient, SkillData skill) => skill.type switch
    {
        SkillData.TYPE_RESURRECTION => Param.GetValue(patient, Param.HP) <= 0,
        SkillData.TYPE_RECOVERY => IsWounded(patient),
        _ => true,
    };

    /// <summary>
    /// Rates of 0 and 100 are both left out, so healing is offered neither for the fallen nor for
    /// the unhurt.
    /// </summary>
    private static bool IsWounded(Entity? e) => Param.GetRate(e, Param.HP) is >= 1 and <= 99;

    /// <summary>A skill that sweeps the field right ahead is no use from the back rows.</summary>
    private static bool IsForFront(SkillData skill) => skill.type is SkillData.TYPE_LINE_ATTACK or SkillData.TYPE_RANGE_ATTACK or SkillData.TYPE_ALL_ATTACK
        || skill.Check(SkillData.FLAG_INVALID_FOR_ALLY | SkillData.FLAG_BUFF);

    /// <summary>The nearest creature that the skill reaches and the predicate accepts.</summary>
    public static Entity? GetEntityInSkillRange(Entity user, SkillData skill, Predicate<Entity> predicate)
    {
        Entity? nearest = null;
        // One more than the range, so that a creature right at its edge still passes the test
        // below: with a range of 3, a distance of 3 is accepted and 4 is not.
        int least = skill.shootingRange + 1;
        foreach (Entity e in user.world.GetSubSet(creatures_))
        {
            if (e == user || !e.hasCell) continue;
            int distance = CellUtil.MeasureManhattanDistance(user.cell, e.cell);
            // The cheap distance test comes before the predicate. Of two creatures equally near,
            // the one met first is kept, as the second isn't below least.
            if (distance >= least || !predicate(e)) continue;
            nearest = e;
            least = distance;
        }
        return nearest;
    }

    /// <summary>
    /// Doesn't look at sides itself; the predicate must tell friend from foe. The same goes for
    /// GetEnemyInSkillRange.
    /// </summary>
    public static Entity? GetAllyInSkillRange(Entity user, SkillData skill, Predicate<Entity> predicate) =>
        GetEntityInSkillRange(user, skill, predicate);

    public static Entity? GetEnemyInSkillRange(Entity user, SkillData skill, Predicate<Entity> predicate) =>
        GetEntityInSkillRange(user, skill, predicate);

    public static List<SkillTarget> EnumerateAvailableResurrectionSkill(Entity user, IEnumerable<SkillInfo> enoughMpSkills) => ChooseTargets(
        user, enoughMpSkills, skill => skill is { category: SkillData.CATEGORY_CURE, type: SkillData.TYPE_RESURRECTION },
        skill => GetAllyInSkillRange(user, skill, e => e.hasAlly == user.hasAlly && Param.GetValue(e, Param.HP) < 1), needsTarget: true);

    public static List<SkillTarget> EnumerateAvailableRecoverySkill(Entity user, IEnumerable<SkillInfo> enoughMpSkills) => ChooseTargets(
        user, enoughMpSkills, skill => skill is { category: SkillData.CATEGORY_CURE, type: SkillData.TYPE_RECOVERY },
        skill => GetAllyInSkillRange(user, skill, e => e.hasAlly == user.hasAlly && IsWounded(e)), needsTarget: true);

    /// <summary>
    /// A skill that needn't be aimed gets a null target, which needsTarget: false lets through. An
    /// aimed one that finds nobody also arrives with null, but CanUseSkill then refuses it.
    /// </summary>
    public static List<SkillTarget> EnumerateAvailableAttackSkill(Entity user, IEnumerable<SkillInfo> enoughMpSkills) => ChooseTargets(
        user, enoughMpSkills,
        skill => skill.category == SkillData.CATEGORY_ATTACK
            && !skill.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE | SkillData.FLAG_INVOKE_WHEN_ATTACK),
        skill => skill.Check(SkillData.FLAG_OPPONENT_APPOINT)
            ? GetEnemyInSkillRange(user, skill, e => e.hasAlly != user.hasAlly && Param.GetRate(e, Param.HP) > 0)
            : null,
        needsTarget: false);

    /// <summary>
    /// Keeps the order of the skills given, and searches a target only for those that isWanted
    /// accepts. A skill appears at most once per entry, with the one target that the search
    /// returned.
    /// </summary>
    private static List<SkillTarget> ChooseTargets(
        Entity user, IEnumerable<SkillInfo> skills, Predicate<SkillData> isWanted, Func<SkillData, Entity?> search, bool needsTarget)
    {
        List<SkillTarget> targets = [];
        foreach (SkillInfo info in skills)
            if (isWanted(info.Data) && search(info.Data) is var target && (target != null || !needsTarget)
                && CanUseSkill(user, target, info.Data, consumesMp: true))
                targets.Add(new SkillTarget(target, info));
        return targets;
    }

    /// <summary>The skills that a fighter can use now: first those that raise the fallen, then those that heal, then attacks.</summary>
    public static List<SkillTarget> ChooseSkillCandidates(Entity user)
    {
        if (!user.hasSkill) return [];
        SkillComponent skills = user.skill;
        int mp = Param.GetValue(user, Param.MP);
        List<SkillInfo> usable = [];
        // Goes through the slots and skips empty ones. Skills flagged for defence are dropped
        // here, so no later step sees them.
        for (int i = 0; i < skills.maxSlotNum; i++)
            if (skills.GetSkillAt(i) is { } skill && skill.Check(SkillData.FLAG_FOR_BATTLE)
                && !skill.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE) && skill.CalcUseMP(user) <= mp)
                usable.Add(new SkillInfo(skill.id, skills.GetInvocationLevelAt(i)));
        // This order is the priority: an attack gets its roll only after each usable resurrection
        // and recovery has failed its own.
        return usable.Count == 0 ? [] :
        [
            .. EnumerateAvailableResurrectionSkill(user, usable), .. EnumerateAvailableRecoverySkill(user, usable),
            .. EnumerateAvailableAttackSkill(user, usable),
        ];
    }

    /// <summary>The first skill that goes off; <see cref="SkillTarget.Null"/> when none does.</summary>
    public static SkillTarget ChooseSkillByInvocationLevel(List<SkillTarget> candidates)
    {
        // Each candidate has a roll of its own, and the first success ends the search. With two
        // candidates at 50 percent, the first is chosen in 50 percent of cases, the second in 25,
        // and none in the remaining 25.
        foreach (SkillTarget candidate in candidates)
            if (DecideToUseSkill(candidate.Info)) return candidate;
        return SkillTarget.Null;
    }

    /// <summary>
    /// A forced skill goes off without a roll. For others the invocation level is the index into
    /// the rate table for the skill's type, so it must lie within that table.
    /// </summary>
    public static bool DecideToUseSkill(SkillInfo info) =>
        info.Data.Check(SkillData.FLAG_FORCE_INVOCATION) || Random.Hits(GetInvocationRate(info));

    /// <summary>The chance in percent that a skill goes off.</summary>
    public static int GetInvocationRate(SkillInfo info) => (info.Data.type switch
    {
        SkillData.TYPE_RESURRECTION => Define.SKILL_RESURRECTION_INVOCATION_RATES,
        SkillData.TYPE_RECOVERY => Define.SKILL_RECOVERY_INVOCATION_RATES,
        _ => Define.SKILL_INVOCATION_RATES,
    })[info.InvocationLevel];
}
