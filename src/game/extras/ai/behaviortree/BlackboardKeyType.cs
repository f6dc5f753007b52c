/*
 * The value types that a BlackboardKey can declare for its value.
 */
namespace lumet.tarn.ai.behaviortree;

public enum BlackboardKeyType
{
    Int,
    Float,
    Bool,
    String,
}
