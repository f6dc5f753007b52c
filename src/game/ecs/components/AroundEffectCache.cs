namespace ecs;

/// <summary>What neighbouring facilities do to a facility in one category: the sum of their effects for each type.</summary>
public sealed class AroundEffectCache
{
    public readonly Dictionary<int, int> ValueTable = [];
}
