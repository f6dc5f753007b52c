using lumet.tarn.io;
using lumet.tarn.system;
using lumet.tarn.system.tapjoy.ui;

namespace system.tapjoy;

/// <summary>
/// Offers and videos for which an outside service credits the player. What was earned moves into a balance of our own, which the game turns into glints. The
/// service itself is a phone's: on a computer there's none, and the game shows no button for it.
/// </summary>
public sealed class Tapjoy : ITapjoy
{
    /// <summary>The service's client. Its answers come on the engine thread.</summary>
    public interface IService
    {
        bool IsConnected { get; }
        void Connect(string key);
        /// <summary>Shows the content of a placement. <paramref name="changed"/> hears whether there's any, and once more when the player closes it.</summary>
        void Show(string placement, Action<OfferState> changed);
        void GetBalance(Action<int> done);
        /// <summary>Takes an amount from the player's account with the service, then calls <paramref name="done"/>.</summary>
        void Spend(int amount, Action done);
    }

    public enum OfferState { None, Start, Failed, Disp }

    public const string PREFS_KEY = "_Tapjoy", OFFEREALL_NAME = "GetFreeTicket", MOVIEAD_NAME = "PlayAd", FREEAD_NAME = "FreeAd";

    private readonly IService service_;
    private int balance_ = PlayerPrefs.GetInt(PREFS_KEY, 0);
    private OfferState offerState_;

    private Tapjoy(IService service) => service_ = service;

    /// <summary>Null without the service.</summary>
    public static Tapjoy? GetInstance() => LumetBase.Tapjoy as Tapjoy;

    public static Tapjoy Connect(IService service)
    {
        var offers = new Tapjoy(service);
        LumetBase.Tapjoy = offers;
        service.Connect(Deployment.OfferWallKey);
        return offers;
    }

    public OfferState GetOfferState() => offerState_;
    public int GetBalance() => balance_;

    public bool ShowOffers() => Show(OFFEREALL_NAME);
    public bool ShowMovie() => Show(MOVIEAD_NAME);
    public bool ShowFreeMovie() => Show(FREEAD_NAME);

    private bool Show(string placement)
    {
        offerState_ = service_.IsConnected ? OfferState.Start : OfferState.Failed;
        if (!service_.IsConnected) return false;
        service_.Show(placement, state =>
        {
            offerState_ = state;
            if (state == OfferState.None) CallBalance();
        });
        return true;
    }

    /// <summary>Adds what was earned to our balance only once it's gone from the account with the service: else the next call would add it again.</summary>
    public void CallBalance() => service_.GetBalance(earned =>
    {
        if (earned > 0) service_.Spend(earned, () => AddBalance(earned));
    });

    public void AddBalance(int add) => SetBalance(balance_ + add);
    public void SubBalance(int sub) => SetBalance(Math.Max(balance_ - sub, 0));

    private void SetBalance(int balance)
    {
        balance_ = balance;
        PlayerPrefs.SetInt(PREFS_KEY, balance);
        PlayerPrefs.Save();
        Log.Info("[Tapjoy] balance: " + balance);
    }
}
