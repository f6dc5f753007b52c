using lumet.tarn.ai;
using model.conquest;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Conquests and surveys take residents off the map.
public sealed partial class AISystem
{
    private Conquest? SearchConquest(Entity e)
    {
        BlackboardLong memory = e.ai.bl;
        int id = (int)memory.Get(BKL.CONQUEST_ID, -1);
        return (Conquest.Type)memory.Get(BKL.CONQUEST_TYPE, (long)Conquest.Type.None) switch
        {
            Conquest.Type.Boss => world_.GetSystem<BossConquestSystem>().SearchConquest(id),
            Conquest.Type.Dungeon => world_.GetSystem<DungeonConquestSystem>().SearchConquest(id),
            _ => null,
        };
    }

    public void EnterConquering(Entity e)
    {
        AIComponent ai = e.ai;
        if (SearchConquest(e) is not { } conquest)
        {
            Log.Info($"EnterConquering: conquestType = {ai.bl.Get(BKL.CONQUEST_TYPE, -1)}, conquestId = {ai.bl.Get(BKL.CONQUEST_ID, -1)}");
            LeaveLostConquest(e);
            return;
        }
        e.human.FlagOn(FLAG_DASH);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        MoveRoute(e, conquest.xi, conquest.yi);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandPhase(1, false);
    }

    /// <summary>Whoever stays a member of a conquest that is over would look for it for ever.</summary>
    private static void LeaveLostConquest(Entity e)
    {
        AIComponent ai = e.ai;
        ai.bl.Remove(BKL.CONQUEST_TYPE);
        ai.bl.Remove(BKL.CONQUEST_ID);
        e.human.FlagOff(FLAG_CONQUEST);
        ai.priorityState = ai.bi.Pop(BKI.PRIORITY_STATE_BACK_UP, 0);
        if (ai.nextState == STATE_CONQUERING) ai.nextState = 0;
        ChangeState(e, STATE_WANDER, 0);
    }

    public void UpdateConquering(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == 1)
        {
            ai.phase = 2;
            world_.Send(EventType.ArrivedAtConquestPlace, e);
        }
        else if (ai.phase == 3)
        {
            Modify(e, ModifyAnimationComponent.Type.FadeOutAndHide, 10);
            ai.phase = 4;
        }
    }

    public void ExitConquering(Entity e) => e.human.FlagOff(FLAG_DASH);

    public void EnterSurveying(Entity e) { }

    public void UpdateSurveying(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == 2)
        {
            Modify(e, ModifyAnimationComponent.Type.FadeOutAndHide, 20);
            ai.phase = 3;
        }
        else if (ai.phase != 0) return;
        else if (world_.GetSystem<SurveySystem>().SearchSurvey(e) is { } survey)
        {
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
            MoveRoute(e, survey.Location.x, survey.Location.y);
            ai.AddCommandChangeAnime(BEHAVIOR_HAND);
            ai.AddCommandPhase(2, false);
            ai.phase = 1;
        }
        else
        {
            ai.priorityState = 0;
            e.human.FlagOff(FLAG_SURVEY);
            ToNextStateImmediate(e, 0);
        }
    }

    public void ExitSurveying(Entity e)
    {
        if (e.modifyAnimation?.type == ModifyAnimationComponent.Type.FadeOutAndHide) e.RemoveModifyAnimation();
        Show(e);
    }
}
