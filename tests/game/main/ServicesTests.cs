using analytics;
using ext.lua;
using MoonSharp.Interpreter;
using tests.online;

namespace tests.main;

/// <summary>What the game asks of servers, and scripts.</summary>
public class ServicesTests
{
    [Fact]
    public void Missing_parameters_are_left_out_of_questions_about_scores()
    {
        (Config.URL_REGIST_SCORE, Config.URL_RANKING, Config.URL_REGIST) = ("score?", "ranking?", "regist?");
        Assert.Equal($"ranking?&ver={AppData.APPLI_VERSION}&r=1", AppData.CgiRankingURL(null, "1", null));
        Assert.Equal($"score?&ver={AppData.APPLI_VERSION}&m=a&r=b", AppData.CgiRegistScoreURL("a", null, "b"));
        Assert.Equal($"regist?&ver={AppData.APPLI_VERSION}&cm=&r=1", AppData.CgiRegistURL("", "1"));
    }

    [Fact]
    public void The_link_of_an_installation_is_kept_until_it_has_been_sent()
    {
        using var run = new GameRun();
        using var server = new StandInServer();
        (Config.HTTPS, Config.INTERNET) = (false, true);
        AnalyticsSender.SaveInstallReferrer("a&b/c");
        // As long as no server is set for it, the link of an installation isn't sent.
        Assert.False(AnalyticsSender.RetrySendInstallReferrer());
        Assert.Empty(server.Requests);

        (Deployment.AnalyticsHost, Deployment.AnalyticsIds) = (new Uri(server.Address).Authority, "A-1, P-2");
        try
        {
            server.Answer = (_, _) => throw new IOException();
            // What couldn't be sent is kept.
            Assert.False(AnalyticsSender.RetrySendInstallReferrer());
            Assert.Equal("a&b/c", AnalyticsSender.LoadInstallReferrer());

            server.Answer = (_, _) => [];
            // What has been sent is forgotten, and isn't sent again.
            Assert.True(AnalyticsSender.RetrySendInstallReferrer());
            Assert.Null(AnalyticsSender.LoadInstallReferrer());
            int count = server.Requests.Count;
            Assert.True(AnalyticsSender.RetrySendInstallReferrer());
            Assert.Equal(count, server.Requests.Count);
            // The message says which installation it was and where it came from.
            string hit = server.Requests[^1].Url;
            Assert.StartsWith("/collect?&v=1&tid=A-1&cid=", hit);
            Assert.Contains("%2Freferrer%2Fa%26b%2Fc&z=", hit);
            // No two messages are the same, so that none is answered from a cache.
            Assert.Equal(server.Requests.Count, server.Requests.Select(request => request.Url).Distinct().Count());
        }
        finally
        {
            (Deployment.AnalyticsHost, Deployment.AnalyticsIds) = ("", "");
        }
    }

    public sealed class Counter
    {
        public int Value { get; set; }
    }

    [Fact]
    public void Scripts_use_the_types_that_they_know_and_their_failures_end_with_them()
    {
        string path = Path.Combine(TemporaryFolder.Create(), "test.lua");
        File.WriteAllText(path, "function add(n) counter.Value = counter.Value + n return counter.Value end function fail() error('no') end");
        var counter = new Counter { Value = 1 };
        LuaScript script = ScriptManager.Instance.RegisterType<Counter>().CreateScript(path).SetGlobalValue("counter", counter).Load();
        // Whoever asks for a script again gets the same one, and no copy.
        Assert.Same(script, ScriptManager.Instance.CreateScript(path));
        // Scripts can change what the game has given them.
        Assert.Equal(4, script.Call("add", 3)!.Number);
        Assert.Equal(4, counter.Value);
        // What a script doesn't have or fails at gives nothing, and the game goes on.
        Assert.Same(DynValue.Nil, script.Call("unknown"));
        Assert.Null(script.Call("fail"));

        using var run = new GameRun();
        File.WriteAllText(path, "function onReload() counter.Value = 100 end");
        ScriptManager.Instance.ReloadScript(path);
        // A script that has changed is read anew.
        Assert.Equal(100, counter.Value);
        File.Delete(path);
        ScriptManager.Instance.ReloadScript(path);
    }
}
