/*
 * Turns one use of a skill into its results. UseSkill checks the use, pays for it unless the
 * caller has done so, and picks one way to carry it out, by the target first and the skill second.
 * Cures and hits on a single target leave as events through the user's world, area skills strike
 * cell by cell in Sweep, and projectiles are only launched here. Skills of everyday life take a
 * shorter path, which pays and then hands the skill to a callback.
 */
using model.battle;
using model.skill;

namespace ecs;

// Carrying skills out.
public sealed partial class SkillSystem
{
    private const int BalloonFrames = 20;
    private const int ProjectileSpeed = 10;

    /// <param name="countNow">Whether the caller has paid for the skill and shown its name.</param>
    /// <param name="takenDamage">What the user has just suffered; a reflection throws it back.</param>
    public static void UseSkill(Entity user, Entity? opponent, SkillData skill, bool countNow = true, int takenDamage = 0)
    {
        // The check comes before the payment, so a refused skill costs nothing here. The last
        // argument is true only when this call still has to pay.
        if (!CanUseSkill(user, opponent, skill, !countNow)) return;
        if (!countNow) PaySkill(user, skill);
        // This test comes first, so a living target with a map chip and parameters gets a plain
        // blow whatever the skill is.
        if (opponent.IsAlive() && opponent.hasMapChip && opponent.hasParameter) StrikeBuilding(user, opponent);
        else if (opponent.IsAlive() && skill.type is SkillData.TYPE_MAGIC or SkillData.TYPE_LONG_RANGE_ATTACK)
            FireAround(user, opponent!, skill);
        else if (skill.category == SkillData.CATEGORY_CURE)
        {
            // ToArray runs Cure for the whole list before the event goes out, so a single event
            // carries the results.
            user.world.Send(EventType.Cure, ChoosePatients(user, opponent!, skill).Select(e => BattleHelper.Cure(user, e, skill)).ToArray());
            PlaySkillSe(skill, user);
        }
        else if (skill.category == SkillData.CATEGORY_ATTACK) Attack(user, opponent, skill, takenDamage);
        else Log.Info("[UseSkill] 未対応の技を発動。技名 = " + skill.name);
    }

    /// <summary>The patient for whom the skill is used. If the skill heals an area, also all wounded of the user's own side who are near the user.</summary>
    private static List<Entity> ChoosePatients(Entity user, Entity patient, SkillData skill)
    {
        // The chosen patient is taken without a test for wounds. The loop below skips them, so
        // they aren't listed twice.
        List<Entity> patients = [patient];
        if (skill is not { type: SkillData.TYPE_RECOVERY, range: > 1 }) return patients;
        // Distance is measured from the user, not from the patient. A wounded user is at distance
        // 0 and can be among the healed.
        foreach (Entity e in user.world.GetSubSet(creatures_))
            if (e != patient && e.hasCell && e.hasAlly == user.hasAlly && IsWounded(e) && CellUtil.MeasureManhattanDistance(user.cell, e.cell) <= skill.range)
                patients.Add(e);
        return patients;
    }

    /// <summary>
    /// The type is tested before the buff flag, so the flag counts only for skills whose type is
    /// none of the four above it.
    /// </summary>
    private static void Attack(Entity user, Entity? opponent, SkillData skill, int takenDamage)
    {
        if (skill.type == SkillData.TYPE_RANGE_ATTACK) Sweep(user, GetRangeAttackLocations(user, skill), skill, BattleHelper.DamageEntitiesOnCell);
        else if (skill.type == SkillData.TYPE_LINE_ATTACK) Sweep(user, GetLineAttackLocations(user, skill), skill, BattleHelper.DamageEntitiesOnCell);
        else if (skill.type == SkillData.TYPE_ALL_ATTACK) Sweep(user, GetAllAttackLocations(user, skill), skill, BattleHelper.DamageEntitiesOnCell);
        else if (skill.type == SkillData.TYPE_REFLECTION)
        {
            // The skill's value is a percentage: 30 damage taken at a value of 50 throws back 15.
            // Less than 1 is raised to 1, also when the caller passes no damage.
            Send(new AttackResult<Entity>(user, opponent!, Hit: true, Critical: false, Math.Max(takenDamage * skill.value / 100, 1), skill));
            PlaySkillSe(skill, user);
        }
        else if (skill.Check(SkillData.FLAG_BUFF))
            Sweep(user, GetRangeAttackLocations(user, skill), skill, BattleHelper.BuffEntitiesOnCell);
        else
        {
            Send(BattleHelper.Attack(user, opponent, skill));
            PlaySkillSe(skill, user);
        }
    }

    private static void Sweep(Entity user, IEnumerable<Location> cells, SkillData skill, Action<int, int, Entity, SkillData> strike)
    {
        // The cells are copied first, so a strike that changes what the sequence is drawn from
        // can't disturb the loop.
        foreach (Location cell in cells.ToArray())
        {
            strike(cell.x, cell.y, user, skill);
            CreateSkillEffect(user.world, cell.x, cell.y, skill);
            PlaySkillSe(skill, user);
        }
    }

    /// <summary>Skills are no stronger against buildings than plain blows, and buildings strike back.</summary>
    internal static void StrikeBuilding(Entity user, Entity building)
    {
        // A monster's damage depends on its size alone, and any other user does 1.
        int damage = user.hasMonster ? Define.MONSTER_TO_FACILITY_DAMAGES[user.monster.data.size] : 1;
        Send(new AttackResult<Entity>(user, building, Hit: true, Critical: false, damage, null));
        // This sees the blow only if the handlers of the event have run by the time Send returns.
        if (building.isDestroyed) return;
        // The share is taken from the maximum HP, so a damaged building hits as hard as a whole
        // one. At a rate of 5, a maximum of 200 gives 10.
        int revenge = Math.Max(Param.GetMaxValue(building, Param.HP) * Define.FACILITY_TO_MONSTER_DAMAGE_RATE / 100, 1);
        Send(new AttackResult<Entity>(building, user, Random.Hits(Define.FACILITY_TO_MONSTER_HIT_RATE), Critical: false, revenge, null));
    }

    private static void Send(AttackResult<Entity> result) => result.Attacker.world.Send(EventType.Attack, new[] { result });

    private static void FireAround(Entity user, Entity opponent, SkillData skill)
    {
        PositionComponent position = opponent.position;
        (float x, float y, float z) = (position.x, position.y, position.z);
        // The range is asked for around 0, 0, so its cells serve as offsets, and the map's steps
        // turn them into world distances. One projectile flies to each cell, the opponent's own
        // included.
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(0, 0, skill.range, includeCenter: true))
            FireProjectile(user, new Vector3(x + cell[1].x * user.world.map.stepX, y, z + cell[1].y * user.world.map.stepZ), skill);
    }

    /// <summary>The skill does its damage where the projectile lands.</summary>
    public static void FireProjectile(Entity user, Vector3 targetPosition, SkillData skill)
    {
        PositionComponent from = user.position;
        Entity projectile = user.world.CreateProjectile(from.x, from.y + 15, from.z, skill);
        // The start must match the point at which the projectile was created, 15 above the user.
        AISystem.FireProjectile(
            projectile, from.x, from.y + 15, from.z, targetPosition.x, targetPosition.y, targetPosition.z, ProjectileSpeed, parent: user, animate: true);
        PlaySkillSe(skill, user);
    }

    /// <summary>Takes the cost off the user and shows the skill's name.</summary>
    internal static void PaySkill(Entity user, SkillData skill)
    {
        // Nothing here tests whether the user has enough MP. Callers must do so first.
        Param.SubValue(user, Param.MP, skill.CalcUseMP(user));
        CreateSkillBalloon(user, skill);
    }

    public static Entity CreateSkillBalloon(Entity entity, SkillData skill) => entity.world.CreateEffect(
        entity.position.x, entity.position.y + 50, entity.position.z, EffectComponent.TYPE_SKILL_BALLOON, skill.id, AppData.RSRES_GAME,
        ResGame.SkillBalloon, maxFrame: BalloonFrames, value2: entity.hasAlly ? 0 : 1);

    /// <summary>
    /// Takes cell indexes, not world coordinates: the map's steps convert them.
    /// </summary>
    public static Entity CreateSkillEffect(World world, int xi, int yi, SkillData skill) => world.CreateEffect(
        xi * world.map.stepX, 30, yi * world.map.stepZ, EffectComponent.TYPE_NORMAL, 0, AppData.RSRES_EFFECT, skill.impactSeb, depth: true,
        imgId: skill.impactImg);

    public static void PlaySkillSe(SkillData skill, Entity user)
    {
        // Sound is left to chance on each call, so a sweep over several cells rolls once per cell.
        // The first case that fits wins: a guard skill that also buffs sounds like a guard.
        if (ext.util.Lib.Hits(FighterSystem.SE_PLAYING_RATE))
            apdat_.PlaySe(
                skill.category == SkillData.CATEGORY_CURE ? Sounds.SeHeal
                : skill.type == SkillData.TYPE_MAGIC ? Sounds.SeBtlMagic
                : skill.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE) ? Sounds.SeBtlGuard
                : skill.Check(SkillData.FLAG_BUFF) ? Sounds.SeBtlMagic
                : Sounds.SeBtlCritical,
                user);
    }

    /// <summary>Tries a skill of everyday life. Answers whether it went off.</summary>
    public static bool UseActivitySkillIfSatisfyConditions(Entity user, int type, Action<SkillData>? use)
    {
        // The chance is rolled last, only for a user who has the skill and the MP for it.
        if (!user.hasSkill || user.skill.SearchSkillTypeOf(type) is not { category: SkillData.CATEGORY_ACTIVITY } skill
            || Param.GetValue(user, Param.MP) < skill.CalcUseMP(user)
            || !DecideToUseSkill(new SkillInfo(skill.id, user.skill.GetInvocationLevelOf(skill))))
            return false;
        PaySkill(user, skill);
        // The cost is gone and the name is shown before the callback runs.
        use?.Invoke(skill);
        return true;
    }
}
