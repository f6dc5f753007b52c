using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// A resident without orders stands for a moment and takes the first occupation that suits it.
public sealed partial class AISystem
{
    private const int ThinkingFrames = 20;

    /// <summary>Each of these looks for one kind of work, and answers whether the resident has taken it up. What residents like best comes first.</summary>
    internal static readonly Func<Entity, bool>[] decisions_ =
    [
        DecideTalking, DecideRaid, DecideGathering, DecideRepairing, DecideTreasureAnalysing, DecideFarming, DecideCapturingAnimal,
        DecideBreeding, DecideCollecting, DecideShopping, DecideWastelandRestoring, DecideScouting, DecideUseFurniture,
        DecideUseOutdoorFacility,
    ];

    private static readonly Occupation thinking_ = new(STATE_THINKING, "思考中")
    {
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterThinking(e),
        Update = static (ai, e) => ai.UpdateThinking(e),
        Exit = static (ai, e) => ai.ExitThinking(e),
    };

    public void EnterThinking(Entity e)
    {
        Stop(e);
        Spent(e) = 0;
        if (GetBehaviorBySebId(TYPE_HUMAN, e.seb.id, 0) != BEHAVIOR_EQUIP_WAIT) Animate(e, BEHAVIOR_EQUIP_WAIT);
    }

    public void UpdateThinking(Entity e)
    {
        AIComponent ai = e.ai;
        // Whoever knows already what comes next, as at bedtime, doesn't begin anything else: they'd end up with two things in their hands.
        if (Spent(e)++ <= ThinkingFrames || ai.HasCommand(SCR_STATE)) return;
        if (e.hasOwnerPlayer)
        {
            if (ai.priorityState == STATE_EXPLORE) ToNextStateImmediate(e, 0);
            else ChangeState(e, STATE_WANDER, 0);
            return;
        }
        if (GetStateAway(e) is not AIComponent.NoState and var away) ai.priorityState = ai.nextState = away;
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

    public void ExitThinking(Entity e) => Spent(e) = 0;

    public static void DecideNextState(Entity e)
    {
        if (!e.human.Check(FlagsAway | FLAG_DISPATCH))
            foreach (Func<Entity, bool> decides in decisions_)
                if (decides(e)) return;
        ChangeState(e, Random.Hits(50) ? STATE_WANDER : STATE_GATHER, 0);
    }
}
