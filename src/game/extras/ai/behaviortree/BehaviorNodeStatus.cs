/*
 * States of a node; Success and Failure make BehaviorTree reset its root.
 */
namespace lumet.tarn.ai.behaviortree;

public enum BehaviorNodeStatus
{
    Ready,
    Running,
    Success,
    Failure,
}
