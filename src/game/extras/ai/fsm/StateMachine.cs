namespace lumet.tarn.ai.fsm;

/// <summary>Runs the present state of its owner. The factory makes each state by its number.</summary>
public sealed class StateMachine<T>
{
    private readonly T owner_;
    private readonly StateFactoryBase factory_;
    private IState? currentState_;

    public StateMachine(T owner, StateFactoryBase factory)
    {
        owner_ = owner;
        factory_ = factory;
    }

    public T owner => owner_;

    /// <summary>Fails until <see cref="ChangeState"/> has chosen the first state.</summary>
    public void Update() => currentState_!.Update();

    public void ChangeState(int state)
    {
        currentState_?.Exit();
        currentState_ = factory_.Create(state);
        currentState_.Enter();
    }
}
