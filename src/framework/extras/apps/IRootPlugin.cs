namespace lumet.tarn.plugin;

/// <summary>What the application that was started first lets the others do.</summary>
public interface IRootPlugin
{
    int GetCoin();
    bool CheckCoin(int num);
    /// <summary>Spends coins of the player. False when there are too few.</summary>
    bool UseCoin(int num);
}
