/*
 * Works out a blow between two entities from their parameters, skills and afflictions. Attack
 * leads: it rolls for a critical and a hit, computes the damage, scales it by skill and terrain,
 * lets the receiver's skills alter the result, and then updates the attacker's running skills. HP
 * isn't touched here, but other state is: skills are paid for, use counts drop and afflictions run
 * down. Attack must therefore be called once per blow, not as a preview.
 */
using model.skill;

namespace model.battle;

// Blows between the creatures of a world. They only give results: whoever handles the Attack event applies them.
public static partial class BattleHelper
{
    public static int CalcCriticalRate(Entity attacker) => CalcCriticalRate(Param.GetValue(attacker, Param.Luck));

    public static int CalcHitRate(Entity attacker, Entity receiver) => CalcHitRate(
        Param.GetValue(attacker, Param.Dexterity), Param.GetValue(receiver, Param.Agility), Param.GetValue(receiver, Param.Luck));

    public static bool LotCritical(Entity attacker)
    {
        int rate = CalcCriticalRate(attacker);
        // The value is a raise in percent: a rate of 12 with value 50 becomes 12 * 150 / 100 = 18.
        if (FindInvoking(attacker, SkillData.TYPE_CRITICAL_UP) is { } skill) rate = rate * (skill.value + 100) / 100;
        return Random.Hits(rate);
    }

    public static bool LotHit(Entity attacker, Entity receiver)
    {
        int rate = CalcHitRate(attacker, receiver);
        // Here the receiver's skill counts, and it lowers the rate: 80 with value 25 becomes 75 *
        // 80 / 100 = 60.
        if (FindInvoking(receiver, SkillData.TYPE_EVATION_UP) is { } skill) rate = (100 - skill.value) * rate / 100;
        return Random.Hits(rate);
    }

    /// <summary>
    /// Only the first running skill of the type counts, so two of them don't add up. Null also when
    /// the entity has no skills.
    /// </summary>
    private static SkillData? FindInvoking(Entity e, int type)
    {
        if (e.hasSkill)
            foreach (InvokingSkill invoking in e.skill.invokingSkills)
                if (Data.skillData[invoking.DataId] is var skill && skill.type == type) return skill;
        return null;
    }

    /// <param name="type">Whether the attack is a magic one.</param>
    public static int CalcDamage(bool critical, Entity attacker, Entity receiver, bool type)
    {
        int defense = Param.GetValue(receiver, Param.Defense);
        // A defense of 200 under an affliction of value 30 counts as 140.
        if (GetAffliction(receiver) is { type: SkillData.TYPE_DEFENSE_DOWN } affliction)
            defense = (100 - affliction.value) * defense / 100;
        return CalcDamage(critical, GetStrength(attacker, type ? AttackType.Magic : AttackType.Physics), defense);
    }

    /// <summary>
    /// A monster without an Intelligence parameter uses half its Dexterity for magic, so 45 gives
    /// 22. Everyone else uses the parameter that belongs to the type.
    /// </summary>
    private static int GetStrength(Entity attacker, AttackType type) =>
        type == AttackType.Magic && attacker.hasMonster && Param.Get(attacker, Param.Intelligence) == null
            ? CalcMonsterIntelligence(attacker)
            : Param.GetValue(attacker, AttackTypeToParamId(type));

    public static int CalcMonsterIntelligence(Entity monster) => Param.GetValue(monster, Param.Dexterity) / 2;

    public static int AttackTypeToParamId(AttackType type) => type == AttackType.Magic ? Param.Intelligence : Param.Attack;

    /// <summary>Whether the attacker's weapon is made for the ground of the fight.</summary>
    public static bool IsGoodMatchAttribute(Entity attacker)
    {
        if (!attacker.hasEquip) return false;
        World world = attacker.world;
        // The ground is that under the attacker, not the receiver. -1 means that no terrain is
        // known, and it must never match, even if a weapon's attribute were -1.
        int terrain = world == Worlds.Instance.Main
            ? MapSystem.GetMapChip(world.map, attacker.cell.xi, attacker.cell.yi, building: false)?.mapChip.data.terrainData?.type ?? -1
            : FighterSystem.IsBattlefieldOf(world) ? world.GetSystem<BattleSystem>().GetTerrain() : -1;
        return terrain != -1 && terrain == attacker.equip.weapon?.attribute;
    }

    public static AttackResult<Entity> Attack(Entity attacker, Entity? receiver, SkillData? skill)
    {
        if (receiver.IsNullOrDestroyed()) return new AttackResult<Entity>(attacker, receiver!, Hit: false, Critical: false, 0, skill);
        bool critical = LotCritical(attacker);
        // A critical blow always hits; the hit roll is then skipped.
        bool hit = critical || LotHit(attacker, receiver);
        int damage = hit ? CalcDamage(critical, attacker, receiver, skill?.type == SkillData.TYPE_MAGIC) : 0;
        // A skill's value is its strength, in percent of a plain blow.
        if (hit && skill != null) damage = (int)Math.Max((long)damage * skill.value / 100, 1);
        // Comes after the skill's minimum of 1. A miss stays at 0, as the bonus only multiplies.
        if (IsGoodMatchAttribute(attacker)) damage = damage * Define.ATTRIBUTE_MATCH_ATTACK_RATE / 100;
        var result = new AttackResult<Entity>(attacker, receiver, hit, critical, damage, skill);
        if (receiver.hasSkill) result = Defend(result);
        // Must follow the rolls: a running skill still helps this blow before its count drops, and
        // one started here works from the next blow on.
        if (attacker.hasSkill) UseSkillsOfAttack(attacker, receiver);
        return result;
    }

    /// <summary>Lets the first skill that goes off in defence change what happens. Such skills are tried on a miss, too.</summary>
    private static AttackResult<Entity> Defend(AttackResult<Entity> blow)
    {
        (Entity attacker, Entity receiver) = (blow.Attacker, blow.Receiver);
        // The damage is already worked out, so a lowered defense still counts for the blow that
        // ends the affliction.
        if (blow.Hit && IsAfflicted(receiver)) EndTurnOfAffliction(receiver);
        if (ChooseTriggered(receiver, attacker, SkillData.FLAG_INVOKE_WHEN_DEFENCE) is not { } skill) return blow;
        switch (skill.type)
        {
            case SkillData.TYPE_REFLECTION:
                // Reflection passes the damage on to the attacker, but the blow itself stays as it
                // was. So it does for a counter, which only queues a command for the receiver's
                // AI.
                SkillSystem.UseSkill(receiver, attacker, skill, countNow: false, blow.Damage);
                break;
            case SkillData.TYPE_COUNTER:
                receiver.ai.AddCommandSkill(attacker, skill);
                break;
            case SkillData.TYPE_HALF_DAMAGE:
                SkillSystem.PaySkill(receiver, skill);
                // With value 50, damage 45 becomes 22; damage 1 would round to 0 and is raised to
                // 1.
                blow = blow with { Damage = Math.Max(blow.Damage * skill.value / 100, 1) };
                break;
            case SkillData.TYPE_PERFECT_DEFENCE:
                SkillSystem.PaySkill(receiver, skill);
                blow = blow with { Hit = false, Critical = false, Damage = 0 };
                break;
        }
        if (ext.util.Lib.Hits(FighterSystem.SE_PLAYING_RATE))
            AppData.GetInstance().PlaySe(Sounds.SeBtlGuard, receiver);
        return blow;
    }

    /// <summary>Some skills last for several attacks. Counts this attack for the skills that the attacker has running, and may start another skill.</summary>
    private static void UseSkillsOfAttack(Entity attacker, Entity receiver)
    {
        List<InvokingSkill> invoking = attacker.skill.invokingSkills;
        // Runs backwards so that RemoveAt doesn't shift entries still to be visited. A count of 2
        // becomes 1, and the next attack removes the skill.
        for (int i = invoking.Count - 1; i >= 0; i--)
            if (invoking[i].RemainingUseCount > 1)
                invoking[i] = new InvokingSkill(invoking[i].DataId, invoking[i].RemainingUseCount - 1);
            else invoking.RemoveAt(i);
        // Chosen after the countdown, so a new skill keeps its full count, and one that has just
        // run out can start again.
        if (ChooseTriggered(attacker, receiver, SkillData.FLAG_INVOKE_WHEN_ATTACK) is not { } skill) return;
        SkillSystem.PaySkill(attacker, skill);
        if (!attacker.skill.IsInvoking(skill)) invoking.Add(new InvokingSkill(skill.id, Define.MAX_INVOKING_SKILL_USE_COUNT));
    }

    /// <summary>The user's first skill with this flag that can be used and whose chance comes up.</summary>
    private static SkillData? ChooseTriggered(Entity user, Entity opponent, int flag)
    {
        SkillComponent skills = user.skill;
        // Slot order is priority: a later skill gets its chance only if the earlier ones fail. The
        // roll comes last, so unusable skills don't use one up. Paying is left to the caller.
        for (int i = 0; i < skills.maxSlotNum; i++)
            if (skills.GetSkillAt(i) is { } skill && skill.Check(flag) && SkillSystem.CanUseSkill(user, opponent, skill, consumesMp: true)
                && SkillSystem.DecideToUseSkill(new SkillInfo(skill.id, skills.GetInvocationLevelAt(i))))
                return skill;
        return null;
    }

    /// <summary>
    /// Heals a share of the maximum HP, not of what is missing: 250 with value 30 gives 75. The
    /// long keeps the product from overflowing.
    /// </summary>
    public static CureResult<Entity> Cure(Entity healer, Entity receiver, SkillData skill) =>
        new(healer, receiver, skill, (int)((long)Param.GetMaxValue(receiver, Param.HP) * skill.value / 100));
}
