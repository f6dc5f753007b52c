/*
 * Lets both state machines drive a state; ChangeState calls the old state's Exit before the new
 * one's Enter.
 */
namespace lumet.tarn.ai.fsm;

public interface IState
{
    void Enter();

    void Update();

    void Exit();
}
