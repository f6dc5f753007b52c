/*
 * Names the kinds of tree node that GetNodeType can answer.
 */
namespace lumet.tarn.ai.behaviortree.node;

public enum NodeTypes
{
    Action,
    Decorator,
    Selector,
    Sequence,
}
