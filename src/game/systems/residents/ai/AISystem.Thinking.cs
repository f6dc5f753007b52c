using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// A resident without orders stands for a moment and takes the first occupation that suits it.
public sealed partial class AISystem
{
    private const int ThinkingFrames = 20;

    /// <summary>Each answers whether it has found work and taken it up. The order is the residents' order of preference.</summary>
    private static readonly Func<Entity, bool>[] decisions_ =
    [
        DecideTalking, DecideRaid, DecideGathering, DecideRepairing, DecideTreasureAnalysing, DecideFarming, DecideCapturingAnimal,
        DecideBreeding, DecideCollecting, DecideShopping, DecideWastelandRestoring, DecideScouting, DecideUseFurniture,
        DecideUseOutdoorFacility,
    ];

    public void EnterThinking(Entity e)
    {
        Stop(e);
        e.ai.work1 = 0;
        if (GetBehaviorBySebId(TYPE_HUMAN, e.seb.id, 0) != BEHAVIOR_EQUIP_WAIT) Animate(e, BEHAVIOR_EQUIP_WAIT);
    }

    public void UpdateThinking(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.work1++ <= ThinkingFrames) return;
        if (e.hasOwnerPlayer)
        {
            if (ai.priorityState == STATE_EXPLORE) ToNextStateImmediate(e, 0);
            else ChangeState(e, STATE_WANDER, 0);
            return;
        }
        if (e.human.Check(FLAG_CONQUEST)) ai.priorityState = ai.nextState = STATE_CONQUERING;
        if (ai.nextState == AIComponent.NoState && ai.priorityState == AIComponent.NoState)
        {
            if (!e.human.Check(FLAG_DISPATCH))
            {
                DecideNextState(e);
                return;
            }
            ai.priorityState = STATE_EXPLORE;
        }
        ToNextStateImmediate(e, 0);
    }

    public void ExitThinking(Entity e) => e.ai.work1 = 0;

    public static void DecideNextState(Entity e)
    {
        if (!e.human.Check(FlagsAway | FLAG_DISPATCH))
            foreach (Func<Entity, bool> decides in decisions_)
                if (decides(e)) return;
        ChangeState(e, Random.Hits(50) ? STATE_WANDER : STATE_GATHER, 0);
    }
}
