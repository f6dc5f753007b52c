namespace ecs;

/// <summary>The summed around effects of one category on a facility, by type.</summary>
public sealed class AroundEffectCache
{
    public readonly Dictionary<int, int> ValueTable = [];
}
