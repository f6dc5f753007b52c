/*
 * Gives fixed answers: an interval of 1 whatever the agility, a blow that doesn't hit and does 0
 * damage, and a cure of 0, while the two Process methods do nothing.
 */
using data;
using lumet.tarn.ecs;

namespace model.battle;

/// <summary>Decides whether a blow lands and what it does.</summary>
public static partial class BattleHelper
{
    public static int CalcAttackIntervalFrame(int agility) => 1;
    /// <summary>
    /// A null receiver is passed on in the result.
    /// </summary>
    public static AttackResult<Entity> Attack(Entity attacker, Entity? receiver, SkillData? skill) => new(attacker, receiver!, false, false, 0, skill);
    public static CureResult<Entity> Cure(Entity healer, Entity receiver, SkillData skill) => new(healer, receiver, skill, 0);
    public static void ProcessAttackEffect(AttackResult<Entity> result) { }
    public static void ProcessProjectileImpact(Entity? projectile, bool enabledAttackToHuman) { }
}
