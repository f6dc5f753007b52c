using lumet.tarn.native;

namespace lumet.tarn.ad;

/// <summary>The strip at the edge of the screen that phones show adverts in. Here it has no height.</summary>
public sealed class AdMobView(object? view) : IDisposable
{
    private object? admob_ = view;

    public void Start() => AdMobPlugin.Start(admob_);
    public bool IsStart() => AdMobPlugin.IsStart(admob_);
    public bool IsLoad() => AdMobPlugin.IsLoad(admob_);

    public static int GetAdHeight() => 0;
    public static void SetAdmobPosition(int pos) { }

    public void Dispose()
    {
        AdMobPlugin.RemoveAdMobView(admob_);
        admob_ = null;
    }
}
