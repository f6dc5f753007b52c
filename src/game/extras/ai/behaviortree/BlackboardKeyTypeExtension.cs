/*
 * Translates a declared key type into its .NET type; String and undefined values both give string.
 */
namespace lumet.tarn.ai.behaviortree;

public static class BlackboardKeyTypeExtension
{
    public static Type ToType(this BlackboardKeyType type) => type switch
    {
        BlackboardKeyType.Int => typeof(int),
        BlackboardKeyType.Float => typeof(float),
        BlackboardKeyType.Bool => typeof(bool),
        _ => typeof(string),
    };
}
