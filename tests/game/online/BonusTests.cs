using System.Text;
using lumet.tarn.io;
using lumet.tarn.panel;
using lumet.tarn.system;
using system;
using system.form;
using system.install;
using system.tapjoy;

namespace tests.online;

/// <summary>Glints from outside of the game.</summary>
public class BonusTests
{
    [Fact]
    public void A_code_brings_coins_once_it_is_known()
    {
        using var online = new OnlineRealm();
        Realm realm = online.Realm;
        string reply = "NG\n210\nNo such code";
        online.Server.Answer = (url, _) => Encoding.UTF8.GetBytes(url.Contains("gift.php") ? reply
            : $"OK\n{AppData.APPLI_VERSION}\n{DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()}\n12\n34\n5");
        LumetService.Forget();
        LumetService.GetInstance().Init(AppData.APPLI_VERSION, online.Server.Address, online.Server.Address, data: null, LumetBase.NETLEVEL_LOW);
        SubForm shop = realm.Open(SubForm.CreateCoinShop());
        int before = Realm.State.GetCoin();
        Redeem();
        // An unknown code brings nothing.
        Assert.Equal(before, Realm.State.GetCoin());
        reply = "OK\n\r\n30\r\n\r\n12\r\n";
        Redeem();
        // A gift code brings all the glints that the server sends for it, also when they come as several gifts.
        Assert.Equal(before + 42, Realm.State.GetCoin());

        void Redeem()
        {
            string[] labels = SoftLabels.Names;
            shop.SetSoftLabel(labels[AppData.SOFT_SUPPORT], labels[AppData.SOFT_MODORU], null, null);
            realm.Run.Step(2);
            realm.Press(Canvas.KEY_SOFT1);
            Assert.True(realm.Run.Await(FepPanel.IsOpen, 60));
            realm.Run.Enter("77");
            Assert.True(realm.Run.Await(() => Realm.Top is { type_: SubForm.TYPE_DIALOG }));
            Assert.True(realm.Run.Await(() =>
            {
                // Pressed in the shop, the key buys something.
                if (Realm.Top == shop) return true;
                Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
                realm.Run.Step(5);
                return false;
            }));
            realm.Run.Step(3);
        }
    }

    [Fact]
    public void An_installation_counts_once_and_one_a_day()
    {
        using var realm = new Realm(0);
        int before = Realm.State.GetCoin();
        long now = ClockTime.GetTime();
        InstallManager bonuses = MyInstall.GetInstance();
        // Each day has room for one bonus.
        Assert.True(bonuses.EnableTodayBonus());
        var item = new BonusItem(1, 500, now - 2 * 86400000, InstallManager.STATE_NONE, 9, [(4, 1)]);
        // Installing one of the maker's other games brings glints only once.
        Assert.Equal((true, false), (bonuses.ExecuteApplyBonus(item), bonuses.ExecuteApplyBonus(item)));
        Assert.Equal(before + 500, Realm.State.GetCoin());
        // Whoever got a bonus on another day can still get today's.
        Assert.True(bonuses.EnableTodayBonus());
        bonuses.ExecuteApplyBonus(item with { InstallDataGid = 10, ReceivedTimeMillis = now });
        // After today's bonus there's no other one on this day.
        Assert.False(bonuses.EnableTodayBonus());

        byte[] kept = bonuses.Write();
        bonuses.Init();
        Assert.True(bonuses.EnableTodayBonus());
        // The next game still knows which bonuses have come.
        bonuses.Load(kept);
        Assert.Equal((false, false, true),
            (bonuses.EnableTodayBonus(), bonuses.EnableBonusItemData(item), bonuses.EnableBonusItemData(item with { InstallDataGid = 11 })));
    }

    [Fact]
    public void A_bonus_comes_after_the_page_of_games()
    {
        using var online = new OnlineRealm();
        Realm realm = online.Realm;
        (string?, string?) before = (Config.LUMET_ACOUNT_SERVER, Config.NUMB_SERVER);
        Config.LUMET_ACOUNT_SERVER = Config.NUMB_SERVER = online.Server.Address;
        using var bonus = new ByteArrayOutputStream();
        foreach (int part in (int[])[1, 20]) StreamUtil.WriteInt(bonus, part);
        StreamUtil.WriteLong(bonus, ClockTime.GetTime());
        foreach (int part in (int[])[-1, 5, 1, 3, 1]) StreamUtil.WriteInt(bonus, part);
        online.Server.Answer = (url, _) => Encoding.UTF8.GetBytes(
            url.Contains("oneTime") ? "OK\nc0de" : url.Contains("getBonus") ? $"OK\n0|fine|{Convert.ToBase64String(bonus.ToByteArray())}" : "OK\n");
        int coins = Realm.State.GetCoin();
        try
        {
            LumetAccount.UserObjectId = "someone";
            realm.Run.Host.HasBrowser = true;
            InstallForm.Show();
            Assert.True(realm.Run.Await(() => Realm.Top is { type_: SubForm.TYPE_DIALOG }));
            realm.Run.Step(3);
            realm.Press(Canvas.KEY_SELECT);
            Assert.True(realm.Run.Await(() => Realm.State.GetCoin() == coins + 20));
            // After a bonus there's no other one on the same day.
            Assert.False(MyInstall.GetInstance().EnableTodayBonus());
            // A reply without a bonus brings none.
            Assert.ThrowsAny<Exception>(() => InstallForm.ReadBonus("0|no bonus"));
        }
        finally
        {
            LumetAccount.UserObjectId = "";
            (Config.LUMET_ACOUNT_SERVER, Config.NUMB_SERVER) = (before.Item1!, before.Item2!);
        }
    }

    private sealed class Offers : Tapjoy.IService
    {
        public int Balance = 7;
        public bool CanSpend;

        public bool IsConnected => true;
        public void Connect(string key) { }
        public void Show(string placement, Action<Tapjoy.OfferState> changed) => changed(Tapjoy.OfferState.None);
        public void GetBalance(Action<int> done) => done(Balance);

        public void Spend(int amount, Action done)
        {
            if (!CanSpend) return;
            Balance -= amount;
            done();
        }
    }

    [Fact]
    public void What_was_earned_outside_comes_exactly_once()
    {
        using var realm = new Realm(0);
        // Without the outside service that pays for offers, the game has no offers.
        Assert.False(TapjoyForm.IsAvailable);
        PlayerPrefs.DeleteKey(Tapjoy.PREFS_KEY);
        var service = new Offers();
        try
        {
            var offers = Tapjoy.Connect(service);
            int before = Realm.State.GetCoin();
            // A reward that the service still keeps isn't the player's yet.
            offers.CallBalance();
            Assert.False(TapjoyForm.AcquireBalance());
            service.CanSpend = true;
            offers.CallBalance();
            offers.CallBalance();
            // However often a reward is asked for, it comes once.
            Assert.Equal(7, offers.GetBalance());
            // The player hears that a reward has come.
            Assert.True(realm.Run.Await(() => FormManager.GetInstance().GetTopForm() is TapjoyForm));
            realm.Run.Step(3);
            realm.Press(Canvas.KEY_SELECT);
            realm.Press(Canvas.KEY_SELECT);
            // The player gets all glints of a reward, and none of them are left to come.
            Assert.Equal((before + 7, 0), (Realm.State.GetCoin(), offers.GetBalance()));
        }
        finally
        {
            LumetBase.Tapjoy = null;
        }
    }
}
