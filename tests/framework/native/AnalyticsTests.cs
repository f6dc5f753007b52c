/*
 * Checks how AnalyticsTracker keeps unsent requests under ANALYTICS_KEY and works them off. Each
 * test writes the stored text itself, calls Clear and Setup so that the tracker reads it, and then
 * compares what is stored afterwards. Tracker, settings and preferences are static, so Dispose
 * puts them back for the next test.
 */
using System.Threading;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.analytics;
using lumet.tarn.io;
using lumet.tarn.system;
using tests.online;

namespace tests.native;

public sealed class AnalyticsTests : IDisposable
{
    private readonly StandInServer server_ = new();
    private readonly (bool, bool, bool, string) before_ = (Config.INTERNET, LumetBase.OfflineMode, Config.POST_MARK, Deployment.GameHost);

    public AnalyticsTests() => Platform.Host = new NullHost();

    public void Dispose()
    {
        (Config.INTERNET, LumetBase.OfflineMode, Config.POST_MARK, Deployment.GameHost) = before_;
        PlayerPrefs.DeleteKey(AnalyticsTracker.ANALYTICS_KEY);
        AnalyticsTracker.Clear();
        server_.Dispose();
    }

    private static string Stored => PlayerPrefs.GetString(AnalyticsTracker.ANALYTICS_KEY);

    /// <summary>One that fails stays the first; a line that can't be read ends the list.</summary>
    [Fact]
    public void Requests_left_behind_are_sent_once_there_is_a_server()
    {
        (Config.INTERNET, LumetBase.OfflineMode, Config.POST_MARK, Deployment.GameHost) = (true, false, false, "");
        PlayerPrefs.SetString(AnalyticsTracker.ANALYTICS_KEY, $"1{server_.Address}a\t2\t5\n{server_.Address}b\t0\t6");
        AnalyticsTracker.Clear();
        AnalyticsTracker.Setup();
        AnalyticsTracker.DispatchPageView();
        // With an empty GameHost nothing is sent, so the dispatch leaves both lines waiting.
        Assert.False(AnalyticsTracker.IsSending);

        Deployment.GameHost = "here";
        server_.Answer = (url, _) => url.Contains("/b") ? throw new IOException() : [];
        Send();
        // The leading 1 belongs to the list and not to an address: a has been sent, so 1 now
        // precedes b, whose second field went from 0 to 1 with the failed attempt.
        Assert.Equal($"1{server_.Address}b\t1\t6", Stored);
    }

    [Fact]
    public void A_damaged_list_is_read_as_far_as_it_goes()
    {
        // The second line has two fields instead of three, so z is lost too, although it is whole.
        PlayerPrefs.SetString(AnalyticsTracker.ANALYTICS_KEY, "1x\t2\t5\ny\t0\nz\t0\t6");
        AnalyticsTracker.Clear();
        AnalyticsTracker.Setup();
        AnalyticsTracker.Save();
        Assert.Equal("1x\t2\t5", Stored);
    }

    private static void Send()
    {
        // Sending goes on after this call returns, so the stored text may only be read once
        // IsSending is false.
        AnalyticsTracker.DispatchPageView();
        Assert.True(SpinWait.SpinUntil(() => !AnalyticsTracker.IsSending, 60000));
    }
}
