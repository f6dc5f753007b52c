/*
 * Takes beaten fighters off the grid. People pass through KnockingDown, where they spin and lie on
 * the heap, and then Leaving; monsters come to Leaving straight from Damaging. Both states move
 * the fighter with Fly, and entering Leaving is also when a rival monster yields its prizes.
 */
namespace ecs;

// The way out of a battle: people fly onto the heap beside the grid and lie there for a while, then leave.
public sealed partial class FighterSystem
{
    private const int HeapColumn = -2;
    private const int GridsOfRetreat = 100;
    private const int FallSpeed = 5;
    private const int LeaveSpeed = 10;

    private void EnterKnockingDown(Entity e)
    {
        // Counts team mates who already lie there, so that each lands a row beyond the last: with
        // two down, the third lies two rows further.
        int fallen = Array.FindAll(
            teams_[GetTeamId(e)].Member.Entities, member => member != e && member.IsAlive() && GetState(member) == State.KnockingDown).Length;
        // -1 is in no column (-1 % 5 is -1), so GetLastRow can't count the fallen. EnterLeaving
        // later makes it 99.
        e.ai.bi[BKI.BATTLE_GRID] = -1;
        e.ai.RemoveAllCommands();
        Fly(e, HeapColumn * world_.map.stepX, Direction.OFFSETS[GetDirection(e)].y * (GetRowOffset() + fallen) * world_.map.stepZ, FallSpeed);
        AnimationSet.ChangeAnimation(e, AnimationSet.BEHAVIOR_EQUIP_SIT, playsOnce: false);
        PlaySe(Sounds.SeMiss, e);
    }

    private void UpdateKnockingDown(Entity e)
    {
        switch (GetFrame(e))
        {
            case <= SpinFrames:
                Turn(e, 1);
                break;
            case SpinFrames + 1:
                AnimationSet.ChangeAnimation(e, AnimationSet.BEHAVIOR_DOWN, playsOnce: false);
                break;
            case > FallenFrames:
                ChangeState(State.Leaving, e);
                break;
        }
    }

    private static void Turn(Entity e, int steps) => e.direction.dir = (e.direction.dir + steps) % Direction.END;

    private void EnterLeaving(Entity e)
    {
        // 100 is a multiple of COLUMN_NUM, so a monster keeps its column and goes 20 rows back: 7,
        // in row 1 and column 2, becomes 107, in row 21 and column 2.
        int grid = GetGrid(e) + GridsOfRetreat;
        e.ai.bi[BKI.BATTLE_GRID] = grid;
        Fly(e, GridToPositionX(grid), GridToPositionZ(GetDirection(e), GetRowOffset(), grid), LeaveSpeed);
        if (e.hasMonster && GetTeamId(e) == RivalTeam.Id && !Battle.isPvP) LeavePrizes(e);
        PlaySe(Sounds.SeMiss, e);
    }

    private void Fly(Entity e, float x, float z, int speed)
    {
        // Someone may still be in flight to the heap; that flight has to end before a new one
        // starts.
        StopFlight(e);
        PositionComponent position = e.position;
        world_.CreateEffect(position.x, position.y + 10, position.z, EffectIds.SMOKE);
        AISystem.FireProjectile(e, position.x, position.y, position.z, x, 0, z, speed);
    }

    private void LeavePrizes(Entity monster)
    {
        BattleSystem battle = Battle;
        if (battle.isGuerrilla)
        {
            // Here the leader alone yields something, and the usual roll is skipped for the whole
            // team.
            if (monster == RivalTeam.Member.Leader) battle.AddGuerrillaPrize();
            return;
        }
        foreach (BattleSystem.Prize prize in BattleSystem.RollPrizes(monster.monster.data, monster.monster.level, battle.bonusChance)) battle.AddPrize(prize);
    }
}
