/*
 * Applies the results of attacks and cures to HP and settles what follows when somebody runs out
 * of it. OnAttack passes each blow to TakeBlow, which handles a fallen monster directly through
 * OnMonsterFallen but announces fallen people and buildings as events. OnHumanDown then puts a
 * person into STATE_DOWN. OnArrivedAtNextCell arranges the order in which a monster takes on its
 * opponents.
 */
using model.battle;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Blows and cures, and who falls by them.
public sealed partial class AISystem
{
    private const int BossFlightCells = 10;
    private const int FallenFrames = 15;

    public void OnAttack(AttackResult<Entity>[] results)
    {
        // HP is tested again for each result, so a receiver felled by an earlier blow of the same
        // batch is passed over and doesn't fall twice.
        foreach (AttackResult<Entity> result in results)
            if (result.Receiver.IsAlive() && Param.GetValue(result.Receiver, Param.HP) > 0) TakeBlow(result);
    }

    private void TakeBlow(AttackResult<Entity> result)
    {
        (Entity attacker, Entity receiver) = (result.Attacker, result.Receiver);
        // Comes before the test for a miss, so that misses get their effect too.
        BattleHelper.ProcessAttackEffect(result);
        if (result.Miss) return;
        if (attacker.hasAI && receiver.hasAI)
            world_.GetSystem<BattleScoreSystem>().UpdateBattleScore(result, attacker.hasAlly);
        if (receiver.hasHuman) ChangeAnimation(receiver, BEHAVIOR_DAMAGE, playsOnce: true);
        Param.SubValue(receiver, Param.HP, result.Damage);
        // Only a plain blow can steal, not a skill. It is tried before the HP check, so the
        // felling blow counts as well.
        if (result.Skill == null && receiver is { hasMonster: true, hasEnemy: true }
            && receiver.monster.data.dropDataType == MonsterData.DROP_DATA_TYPE_TREASURE)
            Steal(attacker, receiver);
        // Guts are tried only when HP has run out; if they take hold, the receiver counts as a
        // survivor and nothing below happens.
        if (Param.GetValue(receiver, Param.HP) > 0 || EndureByGuts(receiver)) return;
        if (receiver.hasMonster) OnMonsterFallen(receiver, attacker);
        else if (receiver.hasHuman) world_.Send(EventType.HumanDown, receiver, attacker);
        else if (receiver.hasMapChip) world_.Send(EventType.ChipDown, receiver, attacker);
        if (receiver.hasEnemy && attacker.hasResident && attacker.resident.town.IsAlive()
            && world_.GetSystem<AreaSystem>().GetArea(receiver.enemy.areaIndex) is { } area)
            AreaSystem.LaunchTownExpStar(world_, receiver.cell.xi, receiver.cell.yi, area.area.data.townExpEnemy, attacker);
        Animate(attacker, BEHAVIOR_EQUIP_WAIT);
    }

    private static void Steal(Entity thief, Entity victim) =>
        SkillSystem.UseActivitySkillIfSatisfyConditions(thief, SkillData.TYPE_STEAL, skill =>
        {
            if (Random.Hits(skill.value)) EnemyBaseSystem.DropTreasure(victim);
        });

    private static bool EndureByGuts(Entity e) =>
        SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_GUTS, skill =>
        {
            // With a maximum of 250 and a skill value of 30 the person gets up with 75 HP. The
            // lower bound of 1 matters for small maximums: 3 * 30 / 100 would not reach one point.
            Param.SetValue(e, Param.HP, Math.Max(Param.GetMaxValue(e, Param.HP) * skill.value / 100, 1), force: false);
            ChangeAnimation(e, BEHAVIOR_BANZAI, playsOnce: true);
            ShowEffect(e, EffectIds.KIRAKIRA, 15);
        });

    private void OnMonsterFallen(Entity monster, Entity attacker)
    {
        MonsterData data = monster.monster.data;
        int level = monster.monster.level;
        // -1 means there is no experience to give for this fall.
        int expId = data.RandomChoiceExpParamId(level);
        if (expId != -1) ExpSystem.Give(attacker, expId, data.GetExp(expId, level));
        if (monster.monster.isBoss) OnBossFallen(monster, attacker);
        // An ally recovers instead of being removed, and isn't reported as defeated. Experience
        // and the boss's fall have been dealt with by then.
        if (monster.hasAlly)
        {
            ChangeState(monster, MonsterComponent.STATE_RECOVERY, 0);
            return;
        }
        monster.animation.rate = 0;
        StopAndForget(monster);
        // A blow reaches everybody on a cell, also those who sleep there.
        DestroyKept(monster, BKL.ZZZ_ENTITY_ID);
        ModifyAnimatinSystem.Play(monster, ModifyAnimationComponent.Type.Blink, FallenFrames);
        // The same number of frames as the blinking. The check keeps a second garbage component
        // from being added.
        if (!monster.hasGarbage) monster.AddGarbage(FallenFrames);
        // A monster that fell by its own doing doesn't count as a defeat.
        if (attacker != monster) world_.GetSystem<MonsterSystem>().OnMonsterDefeated(data);
        world_.Send(EventType.MonsterDown, monster, attacker);
    }

    /// <summary>The area of a fallen boss becomes the realm's, and the boss is flung out of sight.</summary>
    private void OnBossFallen(Entity boss, Entity attacker)
    {
        if (boss.hasEnemy) world_.GetSystem<AreaSystem>().CompleteArea(boss.enemy.areaIndex, attacker, showEvent: true);
        PositionComponent position = boss.position;
        // The boss flies the way the attacker is facing, or UP if the attacker has no direction.
        // Facing (1, 0) with a stepX of 20, it lands 10 * 20 = 200 further along x.
        Vector2D<int> ahead = Direction.OFFSETS[attacker.direction?.dir ?? Direction.UP];
        var start = new Vector3(position.x, 0, position.z);
        var end = new Vector3(
            start.x + ahead.x * BossFlightCells * world_.map.stepX, 0, start.z + ahead.y * BossFlightCells * world_.map.stepZ);
        // The boss may already be in flight, and the old projectile has to go before a new one is
        // added.
        if (boss.hasProjectile) boss.RemoveProjectile();
        boss.AddProjectile(start, end, 10, 300, 20);
        if (!attacker.hasAI) return;
        attacker.ai.AddCommandChangeAnime(BEHAVIOR_BANZAI);
        attacker.ai.AddCommandFukidashi(BalloonFlags.BattleEnd);
    }

    public void OnCure(CureResult<Entity>[] results)
    {
        foreach (CureResult<Entity> result in results)
        {
            if (result.Receiver.IsNullOrDestroyed()) continue;
            Param.AddValue(result.Receiver, Param.HP, result.Value);
            ShowNumber(result.Receiver, EffectComponent.TYPE_DAMAGE_NUM, result.Value);
        }
    }

    public void OnHumanDown(Entity human, Entity attacker)
    {
        // Going down again would start the fall over and could replace the name of the monster
        // that felled them.
        if (human.ai.state == STATE_DOWN) return;
        ChangeState(human, STATE_DOWN, 0);
        RememberFall(human, attacker.hasMonster ? attacker.monster.data : null);
    }

    /// <summary>A monster that attacks a building first turns to whoever has come to fight it, and then goes back to the building.</summary>
    public void OnArrivedAtNextCell(Entity e1, Entity e2)
    {
        if (!e2.hasMonster || !e2.hasbattle) return;
        Queue<Entity> queue = e2.battle.opponentQueue;
        Entity? building = null;
        // Only the head of the queue is looked at. A building there moves behind the newcomer, so
        // [building] becomes [e1, building] and [building, a] becomes [a, e1, building]; a
        // destroyed head is dropped.
        if (queue.TryPeek(out Entity? first) && (first.IsNullOrDestroyed() || first.hasMapChip))
        {
            queue.Dequeue();
            building = first.IsAlive() ? first : null;
        }
        queue.Enqueue(e1);
        if (building != null) queue.Enqueue(building);
    }
}
