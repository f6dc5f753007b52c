using lumet.tarn.ai;
using model.conquest;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Conquests and surveys take residents off the map.
public sealed partial class AISystem
{
    internal static class ConquestStep { public const int OnTheWay = 0, Arrived = 1, Waiting = 2, Enter = 3, Inside = 4; }
    internal static class SurveyStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Away = 3; }

    private Conquest? SearchConquest(Entity e)
    {
        BlackboardLong memory = e.ai.bl;
        int id = (int)memory.Get(BKL.CONQUEST_ID, defaultValue: -1);
        return (Conquest.Type)memory.Get(BKL.CONQUEST_TYPE, (long)Conquest.Type.None) switch
        {
            Conquest.Type.Boss => world_.GetSystem<BossConquestSystem>().SearchConquest(id),
            Conquest.Type.Dungeon => world_.GetSystem<DungeonConquestSystem>().SearchConquest(id) is { isThere: true } cave ? cave : null,
            _ => null,
        };
    }

    private static readonly Occupation conquering_ = new(STATE_CONQUERING, "討伐中")
    {
        // Who has fallen inside is thrown out in this state, and mustn't go to bed or to a till instead of lying there.
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Fighters | Occupation.Callers.Bed,
        KeepsCustomersWaiting = static _ => true,
        Ways = [ConquestStep.OnTheWay],
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterConquering(e),
        Update = static (ai, e) => ai.UpdateConquering(e),
        Exit = static (ai, e) => ai.ExitConquering(e),
    };

    public void EnterConquering(Entity e)
    {
        AIComponent ai = e.ai;
        if (SearchConquest(e) is not { } conquest)
        {
            Log.Info($"EnterConquering: conquestType = {ai.bl.Get(BKL.CONQUEST_TYPE, defaultValue: -1)}, conquestId = {ai.bl.Get(BKL.CONQUEST_ID, defaultValue: -1)}");
            LeaveLostConquest(e);
            return;
        }
        e.human.FlagOn(FLAG_DASH);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        MoveRoute(e, conquest.xi, conquest.yi);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandPhase(ConquestStep.Arrived);
    }

    /// <summary>Whoever stays a member of a conquest that is over would look for it for ever.</summary>
    private static void LeaveLostConquest(Entity e)
    {
        AIComponent ai = e.ai;
        ai.bl.Remove(BKL.CONQUEST_TYPE);
        ai.bl.Remove(BKL.CONQUEST_ID);
        e.human.FlagOff(FLAG_CONQUEST);
        ai.priorityState = ai.bi.Pop(BKI.PRIORITY_STATE_BACK_UP, 0);
        if (ai.nextState == STATE_CONQUERING) ai.nextState = AIComponent.NoState;
        ChangeState(e, STATE_WANDER, 0);
    }

    public void UpdateConquering(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == ConquestStep.Arrived)
        {
            ai.phase = ConquestStep.Waiting;
            FukidashiSystem.Say(e, BalloonFlags.EnemyWait);
            world_.Send(EventType.ArrivedAtConquestPlace, e);
        }
        else if (ai.phase == ConquestStep.Enter)
        {
            ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeOutAndHide, 10);
            ai.phase = ConquestStep.Inside;
        }
    }

    public void ExitConquering(Entity e)
    {
        e.human.FlagOff(FLAG_DASH);
        // Who is called to the wounded right after a fight would stay unseen.
        ComeIntoSight(e);
    }

    private static readonly Occupation surveying_ = new(STATE_SURVEYING, "調査中")
    {
        Ways = [SurveyStep.OnTheWay],
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Update = static (ai, e) => ai.UpdateSurveying(e),
        Exit = static (ai, e) => ai.ExitSurveying(e),
    };

    public void UpdateSurveying(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == SurveyStep.Arrived)
        {
            ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeOutAndHide, 20);
            ai.phase = SurveyStep.Away;
        }
        else if (ai.phase is not (SurveyStep.Go or SurveyStep.Away)) return;
        else if (world_.GetSystem<SurveySystem>().SearchSurvey(e) is { } survey)
        {
            if (ai.phase == SurveyStep.Away) return;
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
            MoveRoute(e, survey.Location.x, survey.Location.y);
            ai.AddCommandChangeAnime(BEHAVIOR_HAND);
            ai.AddCommandPhase(SurveyStep.Arrived);
            ai.phase = SurveyStep.OnTheWay;
        }
        else
        {
            ai.priorityState = AIComponent.NoState;
            e.human.FlagOff(FLAG_SURVEY);
            ToNextStateImmediate(e, 0);
        }
    }

    public void ExitSurveying(Entity e) => ComeIntoSight(e);

    /// <summary>Ends a time away from the map; whoever was fetching something goes on with it.</summary>
    /// <param name="state">The state in which people are away.</param>
    internal static void ComeBack(Entity e, int state)
    {
        e.ai.priorityState = e.ai.nextState = AIComponent.NoState;
        if (e.ai.state != state)
        {
            // Who was about to get up and set out would still go, and stay away for nothing.
            if (e.ai.RemoveAllCommands(command => command[0] == SCR_STATE && command[StateCommand.State] == state) > 0) GetSystem().ToNextState(e, 0);
            return;
        }
        e.ai.RemoveAllCommands();
        StopCompletely(e);
        ChangeState(e, e.ai.bl.ContainsKey(BKL.GATHERABLE_ENTITY_ID) ? STATE_GATHER : STATE_THINKING, 0);
    }

    /// <summary>Shows somebody again who has faded out, or is about to.</summary>
    private static void ComeIntoSight(Entity e)
    {
        if (e.modifyAnimation?.type == ModifyAnimationComponent.Type.FadeOutAndHide) e.RemoveModifyAnimation();
        e.Show();
    }
}
