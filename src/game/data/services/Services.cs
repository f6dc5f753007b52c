namespace data.services;

/// <summary>
/// What tables, costs and scripts ask of the world's systems. A system answers by implementing the interface; as long as none does,
/// the answer is what an empty realm would give.
/// </summary>
public static class Services
{
    private static readonly Nobody nobody_ = new();

    public static IValuables Valuables { get; internal set; } = nobody_;

    public static ICoinBoxes CoinBoxes { get; internal set; } = nobody_;

    private sealed class Nobody : IValuables, ICoinBoxes;
}
