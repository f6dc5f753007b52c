namespace lumet.tarn.ai.fsm;

/// <summary>
/// A stack of states, of which the top one runs. Only <see cref="ChangeState"/> calls their Enter and Exit: Push and Pop don't. The game's creatures don't use
/// this class.
/// </summary>
public sealed class FiniteStateMachine
{
    private readonly List<IState> stack_ = [];

    public FiniteStateMachine(IState? firstState)
    {
        if (firstState != null) Push(firstState);
    }

    public void Update()
    {
        if (!IsEmpty()) Peek().Update();
    }

    public bool IsEmpty() => stack_.Count == 0;

    public IState Peek() => IsEmpty() ? throw new InvalidOperationException("スタックが空です。") : stack_[^1];

    public void Push(IState state) => stack_.Add(state);

    public IState Pop()
    {
        IState state = Peek();
        stack_.RemoveAt(stack_.Count - 1);
        return state;
    }

    public void ChangeState(IState state)
    {
        if (!IsEmpty())
        {
            Peek().Exit();
            Pop();
        }
        Push(state);
        state.Enter();
    }
}
