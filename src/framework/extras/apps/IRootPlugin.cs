namespace lumet.tarn.plugin;

/// <summary>What the application that was started first lets the others do.</summary>
public interface IRootPlugin
{
    int GetCoin();
    bool CheckCoin(int num);
    /// <summary>Whether the coins could be spent.</summary>
    bool UseCoin(int num);
}
