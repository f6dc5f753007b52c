namespace lumet.tarn.ui;

/// <summary>The service of a desktop store, which this edition doesn't use.</summary>
public static class SteamManager
{
    public static bool Initialized => false;
}
