/*
 * Turns a number into the state that StateMachine.ChangeState enters next.
 */
namespace lumet.tarn.ai.fsm;

public abstract class StateFactoryBase
{
    public StateFactoryBase? Instance { get; set; }

    public abstract IState Create(int state);
}
