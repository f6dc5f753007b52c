namespace lumet.tarn.system.tapjoy.ui;

/// <summary>An outside service where players earn premium coins.</summary>
public interface ITapjoy
{
    /// <summary>Fetches what the player has earned at this service.</summary>
    void CallBalance();
}
