namespace model.battle;

// Skills that weaken: a creature bears one at a time, for some turns, on the blackboard of its AI.
public static partial class BattleHelper
{
    public static bool IsAfflicted(Entity e) => e.hasAI && e.ai.bi.ContainsKey(BKI.CURRENT_AFFECTED_SKILL_ID);

    /// <summary>The skill whose effect the creature suffers from at present, or null.</summary>
    public static SkillData? GetAffliction(Entity e) =>
        IsAfflicted(e) ? Data.skillData[e.ai.bi[BKI.CURRENT_AFFECTED_SKILL_ID]] : null;

    /// <summary>Counts down the turns of an affliction, which ends with the last one.</summary>
    internal static void EndTurnOfAffliction(Entity e)
    {
        if (--e.ai.bi[BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL] > 0) return;
        e.ai.bi.Remove(BKI.CURRENT_AFFECTED_SKILL_ID);
        e.ai.bi.Remove(BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL);
        e.ai.bi.Remove(BKI.CURRENT_AFFECTED_SKILL_ELAPSED_FRAMES);
    }

    /// <summary>Tries to weaken an opponent.</summary>
    public static void Buff(Entity user, Entity opponent, SkillData skill)
    {
        if (!Random.Hits(CalcBuffAccuracy(user, opponent, skill)))
        {
            CreateAttackStrEffect(opponent, SkillData.STR_MISS);
            return;
        }
        opponent.ai.bi[BKI.CURRENT_AFFECTED_SKILL_ID] = skill.id;
        opponent.ai.bi[BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL] = CalcBuffTurnNum(user);
        opponent.ai.bi[BKI.CURRENT_AFFECTED_SKILL_ELAPSED_FRAMES] = 0;
        opponent.world.GetSystem<SkillSystem>()?.Watch(opponent);
        if (skill.type == SkillData.TYPE_SLEEP) CreateAttackStrEffect(opponent, SkillData.STR_SLEEP);
        else if (skill.type == SkillData.TYPE_DEFENSE_DOWN) CreateAttackStrEffect(opponent, SkillData.STR_DEFENSE_DOWN);
    }

    /// <summary>The chance in percent that the skill's effect takes hold.</summary>
    public static int CalcBuffAccuracy(Entity user, Entity opponent, SkillData skill) =>
        Graph.Easing(Define.MIN_HIT_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT, Define.MAX_HIT_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT, 1000,
            Param.GetValue(user, Param.Dexterity))
        + (skill.type == SkillData.TYPE_SLEEP ? skill.value : 0)
        - Graph.Easing(Define.MIN_EVASION_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT, Define.MAX_EVASION_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT, 1000,
        Param.GetValue(opponent, Param.Luck));

    public static int CalcBuffTurnNum(Entity user) => Graph.Easing(
        Define.MIN_TURN_NUM_OF_SKILL_THAT_AFFECTS_OPPONENT, Define.MAX_TURN_NUM_OF_SKILL_THAT_AFFECTS_OPPONENT, 1000, user.hasMonster
        ? CalcMonsterIntelligence(user) : Param.GetValue(user, Param.Intelligence));
}
