using System.Text;
using lumet.tarn.system;
using system.form;

namespace tests.online;

/// <summary>The ways to the pages of the player's account, against a server on this machine.</summary>
public sealed class AccountTests : IDisposable
{
    private readonly OnlineRealm online_ = new();
    private readonly (string?, string?) before_ = (Config.NUMB_SERVER, Config.LUMET_ACOUNT_SERVER);
    private string player_ = "", refused_ = "";

    public AccountTests()
    {
        (Config.NUMB_SERVER, Config.LUMET_ACOUNT_SERVER) = (online_.Server.Address + "ncmb/", online_.Server.Address + "web/");
        Host.HasBrowser = true;
        online_.Server.Answer = (url, body) =>
        {
            string form = Encoding.UTF8.GetString(body), kind = form[(form.LastIndexOf('=') + 1)..];
            return Encoding.UTF8.GetBytes(url.Contains("getUsrObjId") ? player_ : kind == refused_ ? "" : "x" + kind);
        };
    }

    public void Dispose()
    {
        (Config.NUMB_SERVER, Config.LUMET_ACOUNT_SERVER) = before_;
        online_.Dispose();
    }

    private NullHost Host => online_.Realm.Run.Host;

    private string AwaitPage()
    {
        Assert.True(online_.Realm.Run.Await(() => Host.OpenedUrl != null));
        string page = Host.OpenedUrl![online_.Server.Address.Length..];
        Host.OpenedUrl = null;
        return page;
    }

    [Fact]
    public void A_device_gets_its_player_when_that_one_comes_back()
    {
        LoginForm.Open();
        Assert.StartsWith($"ncmb/html/login.html?keyword1=%78%30&keyword2={LumetAccount.Key}&keyword3=%78%34", AwaitPage());
        player_ = "somebody";
        online_.Realm.Run.Step(5);
        // Who has only opened the page for logging in isn't logged in yet.
        Assert.False(LoginForm.IsLogined());
        online_.Realm.Run.Click(1, 1);
        // Who comes back to the game from the page for logging in is logged in.
        Assert.True(online_.Realm.Run.Await(LoginForm.IsLogined));
        LoginForm.Open();
        // Who is logged in gets to their own page.
        Assert.StartsWith("web/mypage.php?keyword=%78%33&keyword1=%78%30&", AwaitPage());

        refused_ = LumetAccount.ENC_KEY_0;
        LoginForm.SearchFriends();
        // When the account's server refuses, the player reads so and no page opens.
        Assert.True(online_.Realm.Run.Await(() => Realm.Top is { } message && message.text_.EndsWith("(E102)")));
        Assert.Null(Host.OpenedUrl);
    }
}
