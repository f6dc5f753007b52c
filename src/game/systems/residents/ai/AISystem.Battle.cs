/*
 * Runs a fight as a chain of steps in ai.phase: run to the cell, take a stand, charge the gauge,
 * then strike or use a skill and get ready again. StartBattle must have set the subject and the
 * cell first. UpdateBattle checks the opponent before each step, and a null subject or an opponent
 * without HP leads to EndBattle, which chooses what the fighter goes back to. The gauge lives on
 * the blackboard and the swing count in Swing(e); ExitBattle clears the cell, gauge and dash flag.
 */
using lumet.tarn.ai;
using model.battle;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// The fight itself, as residents and allied monsters lead it.
public sealed partial class AISystem
{
    /// <summary>
    /// Battles are entered with phase 0, so Run has to stay 0. OnTheWay has no case in
    /// UpdateBattle: the command queued by RunToBattle ends it.
    /// </summary>
    private static class BattleStep { public const int Run = 0, OnTheWay = 1, Arrived = 2, Ready = 3, Charging = 4, Striking = 5, UsingSkill = 6; }

    /// <summary>Whether a fighter still waits for the next blow, strikes now or uses a skill.</summary>
    private enum Charge
    {
        Charging,
        Strikes,
        UsesSkill,
    }

    /// <summary>How many updates a swing takes. In one of them the blow lands.</summary>
    private const int SwingFrames = 20;

    private static readonly Occupation fighting_ = new(STATE_BATTLE, "戦闘中")
    {
        Ignores = Occupation.Callers.All,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterBattle(e),
        Update = static (ai, e) => ai.UpdateBattle(e),
        Exit = static (ai, e) => ai.ExitBattle(e),
    };

    /// <summary>
    /// Empty because StartBattle assigns the subject after the state change; setup that needs the
    /// opponent waits for the Run step.
    /// </summary>
    public void EnterBattle(Entity e) { }

    public void UpdateBattle(Entity e)
    {
        AIComponent ai = e.ai;
        // Checked ahead of the steps, so a fighter also stops when the opponent falls to somebody
        // else while it runs or charges.
        if (ai.subject is not { } opponent || Param.GetValue(opponent, Param.HP) <= 0)
        {
            EndBattle(e);
            return;
        }
        switch (ai.phase)
        {
            case BattleStep.Run:
                RunToBattle(e, opponent);
                ai.phase = BattleStep.OnTheWay;
                break;
            case BattleStep.Arrived:
                TakeStand(e, opponent);
                ai.phase = BattleStep.Ready;
                break;
            case BattleStep.Ready:
                Animate(e, BEHAVIOR_EQUIP_WAIT);
                ai.phase = BattleStep.Charging;
                break;
            case BattleStep.Charging:
                ai.phase = ChargeBlow(e, opponent) switch
                {
                    Charge.Strikes => BattleStep.Striking,
                    Charge.UsesSkill => BattleStep.UsingSkill,
                    _ => BattleStep.Charging,
                };
                break;
            case BattleStep.Striking:
                // Swing returns a reference, so the count rises once per update here and the
                // second call just reads it. It starts at 0, so the 20th update reaches
                // SwingFrames and returns to Ready unless the blow lands in that very update.
                if (IsStroke(++Swing(e))) Strike(e, opponent);
                else if (Swing(e) >= SwingFrames) ai.phase = BattleStep.Ready;
                break;
            case BattleStep.UsingSkill:
                // Waits until the skill command has left the queue. The gauge is emptied here
                // because this path doesn't pass through Strike.
                if (ai.HasCommand(SCR_SKILL)) break;
                ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
                ai.phase = BattleStep.Ready;
                break;
        }
    }

    private void RunToBattle(Entity e, Entity opponent)
    {
        AIComponent ai = e.ai;
        // Falls back to the opponent's own cell if no battle cell was stored.
        MoveRoute(e, ai.bi.Get(BKI.BATTLE_XI, opponent.cell.xi), ai.bi.Get(BKI.BATTLE_YI, opponent.cell.yi));
        if (e.hasHuman) e.human.FlagOn(FLAG_DASH);
        else e.monster.On(MonsterComponent.FLAG_DASH);
        Animate(e, BEHAVIOR_EQUIP_DASH);
        ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        // Queued behind the route, so Arrived comes after the walk. Until then the OnTheWay step
        // set by UpdateBattle stands.
        ai.AddCommandPhase(BattleStep.Arrived);
        Swing(e) = 0;
    }

    private void TakeStand(Entity e, Entity opponent)
    {
        // Leaves no count from an earlier swing for the first blow at this place.
        Swing(e) = 0;
        if (e.hasHuman)
        {
            ShowOwnWeapon(e);
            e.human.FlagOff(FLAG_DASH);
            Animate(e, e.equip.weapon.motion);
        }
        else e.monster.Off(MonsterComponent.FLAG_DASH);
        Face(e, opponent);
        world_.Send(EventType.ArrivedAtNextCell, e, opponent);
    }

    /// <summary>
    /// Works from cells, not exact positions, so movement within a cell doesn't turn the fighter.
    /// </summary>
    private static void Face(Entity e, Entity target) =>
        e.direction.dir = Direction.Look(e.cell.xi, e.cell.yi, target.cell.xi, target.cell.yi);

    /// <summary>The nimbler a fighter is, the more often it strikes. Whoever a spell has put to sleep doesn't strike.</summary>
    private static Charge ChargeBlow(Entity e, Entity opponent)
    {
        AIComponent ai = e.ai;
        // Here -1 stands for no spell. Sleep returns before the gauge rises, so the charge
        // gathered so far is frozen, not lost.
        if (ai.bi.Get(BKI.CURRENT_AFFECTED_SKILL_ID, defaultValue: -1) is var spell and not -1 && Data.skillData[spell].type == SkillData.TYPE_SLEEP)
            return Charge.Charging;
        int gauge = ai.bi.Get(BKI.BATTLE_ATTACK_GAUGE, 0) + 1;
        ai.bi[BKI.BATTLE_ATTACK_GAUGE] = gauge;
        // The gauge must exceed the interval: with an interval of 30, thirty updates go on
        // charging and the 31st acts. Agility counts as at least 1.
        if (gauge <= BattleHelper.CalcAttackIntervalFrame(Math.Max(Param.GetValue(e, Param.Agility), 1))) return Charge.Charging;
        // Opponents with a map chip, such as buildings, get plain blows and no skills.
        if (!opponent.hasMapChip && e.skill?.ChooseSkillByInvocationLevel(e, opponent) is { } skill)
        {
            // Recovery skills are turned on the fighter itself, others on the opponent.
            ai.AddCommandSkill(skill.type == SkillData.TYPE_RECOVERY ? e : opponent, skill);
            return Charge.UsesSkill;
        }
        Animate(e, e.hasHuman ? e.equip.weapon.motion : BEHAVIOR_ATTACK);
        e.animation.rate = 1;
        // Striking counts up from here, so the next update is the first of the swing.
        Swing(e) = 0;
        return Charge.Strikes;
    }

    private void Strike(Entity e, Entity opponent)
    {
        // Emptied when the blow lands; it fills again once the swing is over and Charging returns.
        e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        if (e.hasHuman && e.equip.weapon is var weapon && weapon.Check(EquipData.FLAG_PROJECTILE))
        {
            SkillData? shot = weapon.type switch
            {
                EquipData.TYPE_BOW => DataCache.bowNormalAttack,
                EquipData.TYPE_GUN => DataCache.gunNormalAttack,
                _ => null,
            };
            if (shot != null) SkillSystem.FireProjectile(e, ToPoint(opponent.position), shot);
            // A shot leaves the subject alone, since the HP check in UpdateBattle ends the fight
            // once the opponent has fallen.
            return;
        }
        world_.Send<AttackResult<Entity>[]>(EventType.Attack, [BattleHelper.Attack(e, opponent, null)]);
        // HP is read after the attack was sent, and the null subject makes the next update end the
        // battle.
        if (Param.GetValue(opponent, Param.HP) <= 0) e.ai.subject = null;
    }

    /// <summary>Back to what the fight interrupted.</summary>
    private void EndBattle(Entity e)
    {
        AIComponent ai = e.ai;
        Animate(e, BEHAVIOR_EQUIP_WAIT);
        // The order sets the priority: a recall beats a kept outing, exploring beats the watch,
        // and the watch beats a raid. Non-humans have no such duties and go straight on.
        if (e.human is not { } human) ToNextState(e, 0);
        else if (human.Check(FLAG_RECALL)) DispatchSystem.RecallExplorer(e, immediately: false);
        else if (ai.priorityState == STATE_EXPLORE)
        {
            human.FlagOn(FLAG_NO_ROUTE);
            Resume(e, STATE_EXPLORE, GetKeptOutingStep(ai));
        }
        else if (human.Check(FLAG_LOOKOUT)) Resume(e, STATE_LOOKOUT, ai.phaseBackup);
        else if (human.Check(FLAG_RAID)) Resume(e, STATE_RAIDING, GetKeptOutingStep(ai));
        // Whoever is still on the way walks to the end, and comes by here with each step.
        else if (ai.nextState != AIComponent.NoState || !ai.HasCommandState(ai.priorityState)) ToNextState(e, 0);
    }

    private static void Resume(Entity e, int state, int phase)
    {
        // The caller has already passed the kept step as phase, so clearing the backup afterwards
        // loses nothing.
        ChangeState(e, state, phase);
        e.ai.phaseBackup = 0;
    }

    public void ExitBattle(Entity e)
    {
        BlackboardInt memory = e.ai.bi;
        // Without this the next battle could run to the old cell, as RunToBattle prefers a stored
        // one.
        memory.Remove(BKI.BATTLE_XI);
        memory.Remove(BKI.BATTLE_YI);
        memory.Remove(BKI.BATTLE_ATTACK_GAUGE);
        e.human?.FlagOff(FLAG_DASH);
        e.monster?.Off(MonsterComponent.FLAG_DASH);
        e.animation.rate = 1;
    }

    /// <summary>Exhausted residents sweat.</summary>
    public void UpdateSweat(Entity e)
    {
        HumanComponent human = e.human;
        bool isExhausted = Param.GetValue(e, Param.Energy) < 1;
        // Acts only when the flag and the energy disagree, so the effect is created once on
        // exhaustion and destroyed once on recovery.
        if (isExhausted == human.Check(FLAG_SWEAT)) return;
        if (!isExhausted)
        {
            human.FlagOff(FLAG_SWEAT);
            DestroyKept(e, BKL.SWEAT_ENTITY_ID);
            return;
        }
        human.FlagOn(FLAG_SWEAT);
        PositionComponent position = e.position;
        Entity sweat = world_.CreateEffect(
            position.x, position.y, position.z, 0, 0, AppData.RSRES_EFFECT, EffectIds.SebIds[EffectIds.SWEAT], depth: true, loop: true, parent: e);
        sweat.position.parent = e;
        sweat.position.offsetY = 23;
        // The id is what DestroyKept needs to find the effect again.
        e.ai.bl[BKL.SWEAT_ENTITY_ID] = sweat.id;
    }
}
