namespace analytics;

/// <summary>Told which pages players see. Nothing counts them.</summary>
public static class AnalyticsTracker
{
    /// <summary>The service's id for counting installations.</summary>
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
