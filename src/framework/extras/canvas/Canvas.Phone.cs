using lumet.tarn.ad;
using lumet.tarn.native;

namespace lumet.tarn.ui;

// What a phone's screen has besides: a strip for adverts, and drawing that must be locked.
public partial class Canvas
{
    private AdMobView? admobView_;

    public void SetDisplayCurrent(IApplication app) { }

    public void Paint(object? target) { }

    public void Update() { }

    public void LockAndUnlock() { }

    public void RemoveView() { }

    public bool IsGetStatusBarHeight() => true;

    public bool IsGetStatusBarPosition() => false;

    public int GetSyncMillSecound(int framerate) => 0;

    public void SetLinearFilterEnable(bool enable) { }

    public bool IsLinearFilterEnable() => false;

    public AdMobView? GetAdMobView() => admobView_;

    /// <summary>Makes the strip for adverts or removes it, as the settings say; false when there was nothing to do.</summary>
    public bool UpdateAdMobView()
    {
        if (!IApplication.GetReadyAd() || Config.ADMOB_ENABLE == (admobView_ != null)) return false;
        if (!Config.ADMOB_ENABLE) RemoveAdMobView();
        else if (AdMobPlugin.CreateAdMobView(Config.AD_SIZE, InterstitialAd.ChooseUnitId(Config.AD_UNIT_ID), Config.AD_LOCATION) is { } view)
            admobView_ = new AdMobView(view);
        return true;
    }

    public void RemoveAdMobView()
    {
        admobView_?.Dispose();
        admobView_ = null;
    }
}
