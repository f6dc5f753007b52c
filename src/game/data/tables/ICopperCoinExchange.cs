namespace data;

/// <summary>A row whose pieces can be turned into copper coins.</summary>
public interface ICopperCoinExchange
{
    bool canExchange { get; }

    /// <summary>How many pieces the player gives for one copper coin.</summary>
    int copperCoinExchangeRateNum { get; }
}
