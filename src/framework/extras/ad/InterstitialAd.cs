using System.Text.RegularExpressions;
using lumet.tarn.native;

namespace lumet.tarn.ad;

/// <summary>An advert that fills the screen. None ever loads here, so nobody waits for one and nothing is drawn.</summary>
public sealed partial class InterstitialAd : IDisposable
{
    public enum State
    {
        None = -1, Load, Loaded, Show, Close, Error = 10,
    }

    private object? object_;

    [GeneratedRegex(@"@ja\s+([^\s@]+)")]
    private static partial Regex Japanese();

    [GeneratedRegex(@"@en\s+([^\s@]+)")]
    private static partial Regex English();

    /// <summary>One id, or one for each language: "@ja id @en id".</summary>
    internal static string ChooseUnitId(string id) => id.Contains('@') ? (Language.Japanese() ? Japanese() : English()).Match(id).Groups[1].Value : id;

    public void Dispose() => object_ = null;

    private string? adUnitId_;

    public void SetAdUnitId(string id) => adUnitId_ = ChooseUnitId(id);

    /// <summary>Answers whether there's an advert.</summary>
    public bool Load() => (object_ = AdMobPlugin.LoadInterstitialAd(adUnitId_ ?? throw new ArgumentException("広告IDが未設定"))) != null;

    public void Show()
    {
        AdMobPlugin.ShowInterstitialAd(object_);
        Dispose();
    }

    public State GetState() => (State)AdMobPlugin.GetInterstitialAdState(object_);

    public bool IsLoaded() => GetState() is State.Loaded or State.Show;
}
