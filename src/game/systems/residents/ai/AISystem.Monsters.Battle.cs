/*
 * Drives the fights of monsters and the raids of those that attack a town. A raider picks a
 * facility, walks there and turns to it, and a lookout found in a tower is drawn into battle with
 * it. In battle, a wild monster fights the front of its opponentQueue through the phases of
 * MonsterBattleStep, while battle.opponents tells who is still involved. Both collections must be
 * kept in step, which UpdateMonsterBattle does before each step of a fight. Allied monsters are
 * passed on to the battle code of residents.
 */
using model.battle;
using static main.AnimationSet;

namespace ecs;

// Monsters against residents and against towns.
public sealed partial class AISystem
{
    private static class MonsterBattleStep { public const int Meet = 0, Waiting = 1, Ready = 2, Charging = 3, Striking = 4, UsingSkill = 5; }
    private static class AttackStep { public const int Choose = 0, OnTheWay = 1, Arrived = 2, Fighting = 3; }

    /// <summary>Allied monsters fight as residents do; wild ones fight their opponents one after another.</summary>
    public void UpdateMonsterBattle(Entity e)
    {
        if (e.hasAlly)
        {
            UpdateBattle(e);
            return;
        }
        if (Param.GetValue(e, Param.HP) < 1) return;
        // KeepOpponents has to run before the queue is refilled below. A fallen opponent already
        // taken off the queue is still in opponents until then, and would be queued again.
        if (!e.hasbattle || !KeepOpponents(e.battle))
        {
            LeaveBattle(e);
            return;
        }
        BattleComponent battle = e.battle;
        foreach (Entity opponent in battle.opponents)
            if (!battle.opponentQueue.Contains(opponent)) battle.opponentQueue.Enqueue(opponent);
        // KeepOpponents doesn't touch the queue, so its front may have fallen or been destroyed.
        // Such a front is dropped further down, and the next one gets its turn in the next update.
        if (!battle.opponentQueue.TryPeek(out Entity? front)) return;
        if (CanFight(front))
        {
            Fight(e, front);
            return;
        }
        battle.opponents.Remove(front);
        battle.opponentQueue.Dequeue();
    }

    /// <summary>Forgets opponents who have fallen or turned to something else. False when none are left.</summary>
    private static bool KeepOpponents(BattleComponent battle)
    {
        // Entries are removed during the enumeration, which a HashSet allows but a List answers
        // with an exception. Opponents that are neither human nor monster, such as buildings, stay
        // as long as they have HP.
        foreach (Entity opponent in battle.opponents)
            if (!CanFight(opponent) || (opponent.hasHuman && opponent.ai.state != HumanComponent.STATE_BATTLE)
                || (opponent.hasMonster && opponent.ai.state != MonsterComponent.STATE_BATTLE))
                battle.opponents.Remove(opponent);
        return battle.opponents.Count > 0;
    }

    private static bool CanFight(Entity? opponent) =>
        opponent is { isDestroyed: false, hasParameter: true } && Param.GetValue(opponent, Param.HP) > 0;

    private static void LeaveBattle(Entity e)
    {
        // The priority state comes first, so a raider goes back to its raid after a fight; others
        // return to patrol.
        ChangeState(e, e.ai.priorityState != AIComponent.NoState ? e.ai.priorityState : MonsterComponent.STATE_PATROL, 0);
        if (!e.hasbattle) return;
        e.battle.opponentQueue.Clear();
        e.RemoveBattle();
    }

    private void Fight(Entity e, Entity opponent)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case MonsterBattleStep.Meet:
                NoticeTown(e);
                Swing(e) = 0;
                // An opponent with AI has to come up first, so the monster goes to the corner of
                // its own cell and waits. One without AI, such as a building, can be struck right
                // away.
                if (opponent.hasAI)
                    ai.AddCommandMove(e.cell.xi * world_.map.stepX, e.cell.yi * world_.map.stepZ);
                ai.phase = opponent.hasAI ? MonsterBattleStep.Waiting : MonsterBattleStep.Ready;
                break;
            case MonsterBattleStep.Waiting:
                if (opponent.hasAI) Face(e, opponent);
                // Checked again because the opponent may be another one than at Meet:
                // TurnToNextOpponent comes back to this phase, and the next in the queue may have
                // no AI.
                if (!opponent.hasAI || opponent.ai.phase >= BattleStep.Arrived) ai.phase = MonsterBattleStep.Ready;
                break;
            case MonsterBattleStep.Ready:
                ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
                Animate(e, BEHAVIOR_EQUIP_WAIT);
                e.animation.rate = 2;
                Face(e, opponent);
                ai.phase = MonsterBattleStep.Charging;
                break;
            case MonsterBattleStep.Charging:
                ai.phase = ChargeBlow(e, opponent) switch
                {
                    Charge.Strikes => MonsterBattleStep.Striking,
                    Charge.UsesSkill => MonsterBattleStep.UsingSkill,
                    _ => MonsterBattleStep.Charging,
                };
                break;
            case MonsterBattleStep.Striking:
                // Swing counts updates. The blow falls at the stroke within the swing, and the
                // monster gets ready again only when the swing has run its full length.
                if (IsStroke(++Swing(e))) StrikeAsMonster(e, opponent);
                else if (Swing(e) >= SwingFrames) ai.phase = MonsterBattleStep.Ready;
                break;
            case MonsterBattleStep.UsingSkill:
                // The skill runs as a queued command, so the fight stands still until that command
                // is gone.
                if (ai.HasCommand(SCR_SKILL)) break;
                ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
                if (CanFight(opponent)) ai.phase = MonsterBattleStep.Ready;
                else TurnToNextOpponent(e, opponent);
                break;
        }
    }

    /// <summary>Reports that a town is being raided, but only once in each raid.</summary>
    private void NoticeTown(Entity e)
    {
        // The flag belongs to the town, not to the raider, so the other monsters of a raid find it
        // set and send nothing.
        if (e.ai.priorityState != MonsterComponent.STATE_ATTACK || Find(e, BKL.ATTACK_TARGET_TOWN_ENTITY_ID) is not { isDestroyed: false } town
            || town.town.Check(TownComponent.FLAG_TODAY_ATTACK_NOTICED))
            return;
        town.town.BitOn(TownComponent.FLAG_TODAY_ATTACK_NOTICED);
        world_.Send(EventType.TownAttack, town);
    }

    private void StrikeAsMonster(Entity e, Entity opponent)
    {
        if (opponent is { hasMapChip: true, hasParameter: true }) SkillSystem.StrikeBuilding(e, opponent);
        else world_.Send<AttackResult<Entity>[]>(EventType.Attack, [BattleHelper.Attack(e, opponent, null)]);
        // The blow may have felled the opponent, so its HP are read again after the strike.
        if (!CanFight(opponent)) TurnToNextOpponent(e, opponent);
        e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
    }

    private static void TurnToNextOpponent(Entity e, Entity fallen)
    {
        // Only a fallen opponent that is still in front is taken off; otherwise somebody who
        // hasn't been fought yet would lose their place. With nobody left in the queue the phase
        // stays, and the next update refills the queue or ends the battle.
        if (!e.hasbattle || !e.battle.opponentQueue.TryPeek(out Entity? front) || front != fallen) return;
        e.battle.opponentQueue.Dequeue();
        if (e.battle.opponentQueue.Count > 0) e.ai.phase = MonsterBattleStep.Waiting;
    }

    public void ExitMonsterBattle(Entity e)
    {
        if (e.hasAlly)
        {
            ExitBattle(e);
            return;
        }
        // Undoes the doubled animation rate set at Ready, which would otherwise last beyond the
        // battle.
        e.animation.rate = 1;
        e.ai.bi.Remove(BKI.BATTLE_ATTACK_GAUGE);
    }

    /// <summary>Raiders go from one facility of a town to the next.</summary>
    public void UpdateMonsterAttack(Entity e)
    {
        AIComponent ai = e.ai;
        Entity? target = Find(e, BKL.ATTACK_TARGET_FACILITY_ENTITY_ID);
        switch (ai.phase)
        {
            case AttackStep.Choose:
                ChooseAttackTarget(e);
                break;
            case AttackStep.Arrived:
                // The facility may have ceased to be a target during the walk. The target! below
                // relies on IsAttackTarget turning null down.
                if (!IsAttackTarget(target, Find(e, BKL.ATTACK_TARGET_TOWN_ENTITY_ID)))
                {
                    ai.phase = AttackStep.Choose;
                    break;
                }
                ai.AddCommandRotate(Direction.Look(e.cell.xi, e.cell.yi, target!.cell.xi, target.cell.yi));
                if (IsChipOf(target, MapChipData.CATEGORY_TOWER) && target.facility.GetFirstStaff() is { isDestroyed: false } lookout)
                {
                    lookout.ai.phase = LookoutStep.Attacked;
                    StartBattle(lookout, e);
                }
                else ai.phase = AttackStep.Fighting;
                break;
            case AttackStep.Fighting:
                if (!CanFight(target) || !e.hasbattle) ai.phase = AttackStep.Choose;
                break;
        }
    }

    private void ChooseAttackTarget(Entity e)
    {
        Entity? town = Find(e, BKL.ATTACK_TARGET_TOWN_ENTITY_ID);
        if (town.IsNullOrDestroyed() || ChooseAttackTargetOf(town) is not { } target)
        {
            AbortAttack(e);
            return;
        }
        AIComponent ai = e.ai;
        ai.bl[BKL.ATTACK_TARGET_FACILITY_ENTITY_ID] = target.id;
        // A tower is attacked from the next row: for one at yi 7 the raider walks to yi 8.
        int yi = IsChipOf(target, MapChipData.CATEGORY_TOWER) ? target.cell.yi + 1 : target.cell.yi;
        ai.AddCommandMoveAttackRoute(target.cell.xi * world_.map.stepX, yi * world_.map.stepZ);
        ai.AddCommandPhase(AttackStep.Arrived);
        Swing(e) = 0;
        ai.phase = AttackStep.OnTheWay;
    }

    /// <summary>Raiders choose targets all the time, so the list of a town's targets is only renewed once a second.</summary>
    private const int TargetsLast = FramesPerSecond;
    /// <summary>
    /// Targets of targetsTown_ as found at frame targetsFound_. These fields aren't saved, so the
    /// first choice after loading searches anew.
    /// </summary>
    [NotSerialized] private readonly List<Entity> targets_ = [];
    [NotSerialized] private Entity? targetsTown_;
    [NotSerialized] private int targetsFound_;

    /// <summary>One of the facilities that attract monsters most.</summary>
    private Entity? ChooseAttackTargetOf(Entity town)
    {
        found_.Clear();
        int highest = int.MinValue;
        // A negative age means that frame_ has gone back since the search, for example from 1000
        // to 900, and the list is renewed then, too.
        if (targetsTown_ != town || frame_ - targetsFound_ is < 0 or > TargetsLast)
        {
            (targetsTown_, targetsFound_) = (town, frame_);
            targets_.Clear();
            // This goes through thousands, as the fog is made of facilities, too.
            foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).entities)
                if (IsAttackTarget(facility, town)) targets_.Add(facility);
        }
        foreach (Entity facility in targets_)
        {
            // The list may be up to TargetsLast frames old, so each entry is checked again before
            // use.
            if (!IsAttackTarget(facility, town)) continue;
            int priority = facility.facility.GetAttackPriority();
            // Keeps all facilities that share the highest priority. Priorities 3, 5, 5, 2 leave
            // the two fives: the first 5 clears the 3, the second joins it, and the 2 is skipped.
            if (priority < highest) continue;
            if (priority > highest) found_.Clear();
            highest = priority;
            found_.Add(facility);
        }
        return PickFound();
    }
}
