/*
 * Checks SpOut, which uploads a report and a save to the support's server, and SpIn, which fetches
 * what was left there. The StandInServer takes the place of Deployment.SupportHost, and the tests
 * read the steps from the queries it has noted, by means of Get.
 */
using System.Text;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.system;
using lumet.tarn.util;

namespace tests.online;

/// <summary>Reports to the support's server, and what it has left there.</summary>
public sealed class SupportRequestTests : IDisposable
{
    private readonly StandInServer server_ = new();
    private readonly (bool, bool, bool) before_ = (Config.INTERNET, Config.DEBUG, Config.POST_MARK);

    public SupportRequestTests()
    {
        (Config.INTERNET, Config.DEBUG, Config.POST_MARK) = (true, false, false);
        Platform.Host = new NullHost();
        Deployment.SupportHost = server_.Address;
    }

    public void Dispose()
    {
        server_.Dispose();
        (Config.INTERNET, Config.DEBUG, Config.POST_MARK) = before_;
        Deployment.SupportHost = "";
    }

    [Fact]
    public void A_report_comes_in_parts()
    {
        var progress = new Progress();
        // The save is one byte longer than 1_048_576, so it needs a second part with a single
        // byte. Control characters and blanks around the name must go, which leaves Ann.
        LumetBase.SpOut(progress, new byte[1_048_577], "\tAnn \b\n", "It broke.", new InvalidOperationException("here"));
        Assert.Equal(100, progress.Value);
        Assert.Equal([("info", "0"), ("save", "0"), ("save", "1")], server_.Requests.Select(request => (Get(request.Url, "file"), Get(request.Url, "index"))));
        Assert.Equal([1_048_576, 1], server_.Requests.Skip(1).Select(request => request.Body.Length));
        Assert.Matches(@"^\(\d{4}(\.\d\d){2}_\d\d(\.\d\d){2}\)\+Ann$", Get(server_.Requests[0].Url, "name"));
        Assert.Equal("1", Get(server_.Requests[0].Url, "err"));
        string report = Encoding.UTF8.GetString(server_.Requests[0].Body);
        Assert.Contains("\nIt broke.\nerror=", report);
        Assert.Contains("InvalidOperationException: here", report);
    }

    [Fact]
    public void Data_is_fetched_once()
    {
        // Since 251 divides no power of two, a piece from the wrong position would show: byte
        // 1_048_576 is 149, not 0.
        byte[] data = [.. Enumerable.Range(0, 1_100_000).Select(i => (byte)(i % 251))];
        // The order of the cases matters: delete first, then unknown names, then the size, and
        // last the bytes from pos on.
        server_.Answer = (url, _) => Get(url, "delete") != "" ? "OK\n"u8.ToArray()
            : Get(url, "load") != "7.bin" ? "NG\n-200\n"u8.ToArray()
            : Get(url, "size") != "" ? Encoding.UTF8.GetBytes(data.Length.ToString())
            : data[int.Parse(Get(url, "pos"))..(int.Parse(Get(url, "pos")) + int.Parse(Get(url, "len")))];
        // Code -200 means that nothing is there, which gives an empty result after one request.
        Assert.Empty(LumetBase.SpIn("8"));
        Assert.Single(server_.Requests);
        Assert.Equal(data, LumetBase.SpIn("7"));
        // The deletion comes last, once all bytes have arrived.
        Assert.Equal("7.bin", Get(server_.Requests[^1].Url, "delete"));
        server_.Answer = (_, _) => "NG\n5\n"u8.ToArray();
        // Any other refusal must not look like an empty result.
        Assert.ThrowsAny<IOException>(() => LumetBase.SpIn("7"));
    }

    /// <summary>
    /// A missing key gives an empty text. The value stays as it stands in the address, without
    /// unescaping.
    /// </summary>
    private static string Get(string url, string key) => url.Split('?', '&').FirstOrDefault(part => part.StartsWith(key + "="))?[(key.Length + 1)..] ?? "";
}
