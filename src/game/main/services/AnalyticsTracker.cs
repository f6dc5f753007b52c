namespace analytics;

/// <summary>Is told which pages players see, but neither counts nor sends them.</summary>
public static class AnalyticsTracker
{
    /// <summary>The id of this game at the service that counts installations.</summary>
    internal static string ReferrerId => GetId(0);

    private static string GetId(int index) => Deployment.AnalyticsIds.Split(',') is var ids && index < ids.Length ? ids[index].Trim() : "";

    public static void DispatchPageView()
    {
    }

    // Offered, but not used by this game.

    public static void TrackPageView(bool packageName, params string[] parts) => TrackPageViewId(packageName, PageId, parts);

    public static void TrackPageViewId(bool packageName, string id, params string[] parts) =>
        lumet.tarn.analytics.AnalyticsTracker.TrackPageView(packageName, id, string.Join('/', parts));
    private static string PageId => GetId(1);
}
