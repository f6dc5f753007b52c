using System.Text;
using lumet.tarn.system;
using system.form;

namespace tests.online;

public class NewsTests
{
    [Fact]
    public void News_stay_on_the_device()
    {
        using var online = new OnlineRealm();
        byte[] picture = Texture.EncodePng(new byte[8 * 4 * 4], 8, 4);
        online.Server.Answer = (url, _) => url.Contains("getImgData") ? picture
            : Encoding.UTF8.GetBytes("OK\na.png#Long#Short#https://example.org|too#short|../b.png#1#2#3|c.png#Late#Caption#x|back.png###");
        Fetch();
        // News that lacks a part, or whose picture lies outside its folder, is left out.
        Assert.Equal(["a.png", "c.png", "back.png"], online.Server.Requests.Select(request => OnlineRealm.Get(request.Url, "img")).Where(name => name != null));
        Assert.Equal(["Long", "Late", ""], NewsForm.GetInstance().GetIntroList());

        LumetBase.OfflineMode = true;
        online.Server.Requests.Clear();
        Fetch();
        // Without a server the news of the last time is shown.
        Assert.Empty(online.Server.Requests);
        Assert.Equal(["Short", "Caption", ""], NewsForm.GetInstance().GetBnrIntroList());
        Assert.Equal(8, NewsForm.GetInstance().GetBnrImgList()[1]!.GetWidth());
        Assert.NotNull(NewsBanner.Create(80));

        static void Fetch()
        {
            NewsForm.Forget();
            // There's no banner before there is news.
            Assert.Null(NewsBanner.Create(80));
            NewsForm.GetInstance().GetNewsData();
        }
    }
}
