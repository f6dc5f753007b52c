using static ecs.HumanComponent;

namespace ecs;

// From one state to the next.
public sealed partial class AISystem
{
    /// <summary>So many changes of state may cause one another. More of them mean that the states lead in a circle.</summary>
    private const int MaxNestedChanges = 8;

    /// <summary>What a monster does when it takes a state, in every update, and when it leaves it. People have an <see cref="Occupation"/>.</summary>
    private readonly record struct StateHandlers(Action<Entity>? Enter, Action<Entity>? Update, Action<Entity>? Exit);

    private static int nestedChanges_;

    private readonly StateHandlers[] monsterStates_ = new StateHandlers[MonsterComponent.STATE_RECOVERY + 1];

    /// <summary>The failures that are in the log already: the creature's id, and the state in which it failed.</summary>
    private readonly HashSet<(long, int)> failures_ = [];

    public void EnterStateResident(Entity e) => Occupation.Get(e.ai.state)?.Enter?.Invoke(this, e);

    public void UpdateStateResident(Entity e) => Occupation.Get(e.ai.state)?.Update?.Invoke(this, e);

    public void ExitStateResident(Entity e) => Occupation.Get(e.ai.state)?.Exit?.Invoke(this, e);

    public void EnterStateVisitor(Entity e) => Occupation.Get(e.ai.state)?.EnterVisitor?.Invoke(this, e);

    public void UpdateStateVisitor(Entity e) => Occupation.Get(e.ai.state)?.UpdateVisitor?.Invoke(this, e);

    public void ExitStateVisitor(Entity e) => Occupation.Get(e.ai.state)?.ExitVisitor?.Invoke(this, e);

    public void EnterStateMonster(Entity e) => GetMonsterState(e).Enter?.Invoke(e);

    public void UpdateStateMonster(Entity e) => GetMonsterState(e).Update?.Invoke(e);

    public void ExitStateMonster(Entity e) => GetMonsterState(e).Exit?.Invoke(e);

    private StateHandlers GetMonsterState(Entity e) => (uint)e.ai.state < (uint)monsterStates_.Length ? monsterStates_[e.ai.state] : default;

    /// <summary>Switches at once, even if <see cref="StateTable"/> forbids it: callers who care ask it first. Commands stay queued.</summary>
    public static void ChangeState(Entity e, int state, int phase)
    {
        if (Worlds.Instance.Main.GetSystem<AISystem>() is not { } system)
        {
            SetState(e, state, phase);
            return;
        }
        if (nestedChanges_ >= MaxNestedChanges)
        {
            Log.Error($"Too many state changes within one: {e.ai.state} -> {state}");
            e.ai.RemoveAllCommands();
            SetState(e, GetSafeState(e), 0);
            return;
        }
        nestedChanges_++;
        try
        {
            system.Leave(e, state);
            SetState(e, state, phase);
            system.Enter(e);
        }
        finally
        {
            nestedChanges_--;
        }
    }

    private static void SetState(Entity e, int state, int phase)
    {
        e.ai.state = state;
        e.ai.phase = phase;
    }

    private void Enter(Entity e)
    {
        if (e.hasMonster) EnterStateMonster(e);
        else if (e.hasResident) EnterStateResident(e);
        else if (e.hasVisitor) EnterStateVisitor(e);
    }

    private void Leave(Entity e, int nextState)
    {
        if (e.hasMonster)
        {
            ExitStateMonster(e);
            return;
        }
        if (!e.hasHuman) return;
        if (e.hasResident) ExitStateResident(e);
        else if (e.hasVisitor) ExitStateVisitor(e);
        ChangeWeaponImage(e, e.equip.weapon);
        ChangeShieldImage(e, e.equip.shield);
        // Who goes home rides to the stable first. A vehicle that was only reserved is free at once.
        if ((!IsOnVehicle(e) || nextState != STATE_GO_TOWN) && e.ai.priorityState is not (STATE_EXPLORE or STATE_RAIDING))
            ReturnVehicle(e);
        e.human.FlagOff(FLAG_DASH);
        // Whoever is called away on the way to bed must not count as sleepy during the next day.
        if (!IsOnWayToBed(nextState)) e.human.FlagOff(FLAG_SLEEPY);
    }

    /// <summary>Lets a creature go on after the commands already queued: to its next state, else to its standing duty, else to thinking.</summary>
    public void ToNextState(Entity e, int phase)
    {
        AIComponent ai = e.ai;
        if (e.hasHuman)
        {
            if (ai.nextState != AIComponent.NoState)
            {
                ai.AddCommandState(ai.nextState, phase);
                ai.nextState = AIComponent.NoState;
            }
            else if (ai.priorityState != AIComponent.NoState) ai.AddCommandState(ai.priorityState, phase);
            else AddCommandStateOnce(ai, STATE_THINKING, phase);
        }
        else if (e.hasMonster) AddCommandStateOnce(ai, MonsterComponent.STATE_IDLE, phase);
    }

    private static void AddCommandStateOnce(AIComponent ai, int state, int phase)
    {
        if (!ai.HasCommandState(state)) ai.AddCommandState(state, phase);
    }

    public void ToNextStateImmediate(Entity e, int phase)
    {
        AIComponent ai = e.ai;
        if (e.hasHuman)
        {
            int state = ai.nextState != AIComponent.NoState ? ai.nextState : ai.priorityState;
            ai.nextState = AIComponent.NoState;
            ChangeState(e, state, phase);
        }
        else if (e.hasMonster) ChangeState(e, MonsterComponent.STATE_IDLE, phase);
    }

    /// <summary>
    /// One creature's step. A fault in it mustn't stop the others: the creature forgets its plans and starts afresh.
    /// Developers see the fault at once.
    /// </summary>
    private void Step(Entity e)
    {
        try
        {
            Update(e);
            if (e.IsAlive()) Script(e);
        }
        catch (Exception exception) when (!Config.DEBUG)
        {
            if (e.IsAlive()) StartAfresh(e, exception);
        }
    }

    private void StartAfresh(Entity e, Exception exception)
    {
        if (failures_.Add((e.id, e.ai.state)))
            Log.Error($"AI #{e.id}, state {e.ai.state}, phase {e.ai.phase}", exception);
        e.ai.RemoveAllCommands();
        try
        {
            ChangeState(e, GetSafeState(e), 0);
        }
        catch (Exception another)
        {
            Log.Error(another);
            SetState(e, GetSafeState(e), 0);
        }
    }

    private static int GetSafeState(Entity e) =>
        e.hasMonster ? MonsterComponent.STATE_IDLE : e.hasVisitor ? STATE_RETURN_EXIT : STATE_THINKING;
}
