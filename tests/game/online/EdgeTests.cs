using lumet.tarn.form;
using lumet.tarn.panel;
using system.form;
using system.surface;

namespace tests.online;

/// <summary>What lies at the edge: the strip of banners, and the exchange of language packs.</summary>
public class EdgeTests
{
    [Fact]
    public void Banners_change_while_the_strip_can_be_seen()
    {
        using var realm = new Realm(0);
        var strip = GameBanner.GetInstance();
        realm.Run.Step(2);
        Assert.Equal((false, -1), (strip.Visible(), strip.Current));
        try
        {
            Developer.ShowsBanner = true;
            realm.Run.Step(3);
            int first = strip.Current;
            strip.Load();
            int second = strip.Current;
            strip.Load();
            // Each time that the strip loads, another banner comes.
            Assert.Equal((0, true, 0), (first, second > 1, strip.Current));
        }
        finally
        {
            Developer.ShowsBanner = false;
        }
        realm.Run.Step(3);
        // A strip that can't be seen has no banner.
        Assert.Equal(-1, strip.Current);
    }

    [Fact]
    public void Translators_take_a_pack_from_the_web()
    {
        using var online = new OnlineRealm();
        Realm realm = online.Realm;
        bool before = Config.DEBUG;
        Config.DEBUG = true;
        try
        {
            FormManager.GetInstance().Push(new LanguageForm());
            Assert.True(realm.Run.Await(() => FormManager.GetInstance().GetTopForm() is LanguageSelectForm));
            realm.Run.Step(3);
            // Below the languages: a pack from the web, and the texts that go there in two languages.
            for (int i = 0; i < 3; i++) realm.Press(Canvas.KEY_UP);
            realm.Press(Canvas.KEY_SELECT);
            Assert.True(realm.Run.Await(FepPanel.IsOpen));
            realm.Run.Enter(online.Server.Address + "fr.csv");
            Assert.True(realm.Run.Await(() => online.Server.Requests.Any(request => request.Url.Contains("fr.csv"))));
        }
        finally
        {
            Config.DEBUG = before;
        }
    }
}
