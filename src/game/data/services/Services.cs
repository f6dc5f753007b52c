namespace data.services;

/// <summary>
/// What tables, costs and scripts ask of the world's systems. A system answers by implementing the interface; as long as none does,
/// the answer is what an empty realm would give.
/// </summary>
public static class Services
{
    public static IValuables Valuables { get; internal set; } = new Nobody();

    private sealed class Nobody : IValuables;
}
