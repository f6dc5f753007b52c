/*
 * Answers calls about adverts as if none existed: creating and loading give null, queries give
 * false or None, and the rest do nothing. AdMobView and InterstitialAd can therefore call it
 * without asking for the platform.
 */
namespace lumet.tarn.native;

/// <summary>Adverts, which only phones show: on a computer there are none.</summary>
public static class AdMobPlugin
{
    public static void Init() { }
    public static object? CreateAdMobView(int adSize, string adUnitId, int location) => null;
    public static void RemoveAdMobView(object? view) { }
    public static void ResetAdMobView() { }
    public static void Start(object? view) { }
    public static bool IsStart(object? view) => false;
    public static bool IsLoad(object? view) => false;
    public static object? LoadInterstitialAd(string adUnitId) => null;
    /// <summary>
    /// The number must be one of InterstitialAd.State, because InterstitialAd.GetState casts it
    /// back.
    /// </summary>
    public static int GetInterstitialAdState(object? advert) => (int)ad.InterstitialAd.State.None;
    public static void ShowInterstitialAd(object? advert) { }
    public static void SetWeakOmit(bool omit) { }
}
