/*
 * Checks Http.Connect against a StandInServer: the mark of a reply, the error it leaves, replies
 * in pieces, stopping, silence and redirection. A test sets the reply, connects, and then reads
 * either the payload or the error, which Http keeps in static state until it is popped or
 * replaced. The constructor permits connections, and Dispose restores that setting and closes the
 * server.
 */
using System.Text;
using System.Threading;
using lumet.common.cfg;
using lumet.tarn.io;
using lumet.tarn.util;

namespace tests.online;

public sealed class HttpTests : IDisposable
{
    private readonly StandInServer server_ = new();
    private readonly bool internet_ = Config.INTERNET;

    public HttpTests() => (Config.INTERNET, Config.PRINT, Config.POST_MARK) = (true, false, false);

    public void Dispose()
    {
        Config.INTERNET = internet_;
        server_.Dispose();
    }

    private void Reply(string text) => server_.Answer = (_, _) => Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// A mark without a line after it is still a success, with an empty payload.
    /// </summary>
    [Theory]
    [InlineData("OK\nabc", "abc")]
    [InlineData("OK", "")]
    public void Payload_follows_the_mark(string reply, string payload)
    {
        Reply(reply);
        Assert.Equal(payload, Encoding.UTF8.GetString(Http.Connect(server_.Address + "time.php?a=1", null, check: true)));
        Assert.Equal(0, Http.GetErrorCode());
        // Connect adds a time stamp of fourteen digits to the query.
        Assert.Matches(@"^/time\.php\?a=1&_ts=\d{14}$", server_.Requests[0].Url);
    }

    /// <summary>
    /// The number after NG is the code, and | in the text starts a new line. Without a number the
    /// code is -98, line breaks become blanks, and angle brackets become round ones so that they
    /// can't act as tags.
    /// </summary>
    [Theory]
    [InlineData("NG\n2\nclosed|until noon", 2, "closed\nuntil noon")]
    [InlineData("NG\nbusy<b>\nnow", -98, "busy(b) now")]
    // The page of somebody else's server tells the player nothing.
    [InlineData("<html>Welcome to the hotel", -98, "Make sure to allow connection to network and<br>check your signal quality.")]
    public void Server_tells_what_is_wrong(string reply, int code, string text)
    {
        Reply(reply);
        Assert.Throws<LumetException>(() => Http.Connect(server_.Address, null, check: true));
        Assert.Equal((code, text, reply), (Http.GetErrorCode(), Http.GetErrorText(), Http.GetErrorText2()));
        // Popping returns the code and sets it back to 0.
        Assert.Equal((code, 0), (Http.PopErrorCode(), Http.GetErrorCode()));
    }

    [Fact]
    public void Replies_come_in_pieces()
    {
        // Each piece follows its length in four bytes, highest first. A length of 0 is an empty
        // piece, not the end.
        server_.Answer = (_, _) => [.. "OK\n"u8, 0, 0, 0, 3, 7, 8, 9, 0, 0, 0, 0];
        Assert.Equal([[7, 8, 9], []], Http.Connect(server_.Address, [1, 2], check: true, split: true));
        Assert.Equal([1, 2], server_.Requests[0].Body);
        // A reply that breaks off is none.
        server_.Answer = (_, _) => [.. "OK\n"u8, 0, 0, 0, 30, 7];
        // The length promises 30 bytes but one follows.
        Assert.Throws<IOException>(() => Http.Connect(server_.Address, null, check: true, split: true));
        Assert.Equal(Http.HTTP_NG, Http.GetErrorCode());
    }

    [Fact]
    public void Requests_can_be_stopped()
    {
        server_.Answer = (_, _) => null;
        Exception? failure = null;
        // The exception is caught within the thread, as one that escapes it would end the whole
        // test run.
        var worker = new Thread(() => failure = Record.Exception(() => Http.Connect(server_.Address, null, check: true)));
        worker.Start();
        while (server_.Requests.Count == 0) Thread.Sleep(1);
        // The loop above makes sure that a request is under way, or there might be nothing to stop
        // yet.
        Http.Interrupt();
        Assert.True(worker.Join(60000));
        Assert.Equal("interrupted", failure!.Message);
    }

    [Fact]
    public void Nobody_waits_twice_for_a_server_that_is_silent()
    {
        int patience = HttpObject.Patience;
        try
        {
            HttpObject.Patience = 100;
            server_.Answer = (_, _) => null;
            for (int i = 0; i < 3; i++) Assert.Equal("timeout", Assert.Throws<IOException>(() => Http.Connect(server_.Address, null, check: true)).Message);
            // All three calls time out, but after the first the server isn't asked again. Even the
            // first may give up before its request is noted, so 0 is allowed.
            Assert.InRange(server_.Requests.Count, 0, 1);
        }
        finally
        {
            HttpObject.Patience = patience;
        }
    }

    [Fact]
    public void What_is_posted_is_not_sent_on_to_another_server()
    {
        using var other = new StandInServer();
        server_.MovedTo = other.Address;
        // The redirection would have the body sent again to the new address, so Connect fails
        // instead. Without a body, as below, it is followed.
        Assert.Throws<IOException>(() => Http.Connect(server_.Address, [1], check: true));
        Assert.Empty(other.Requests);
        Http.Connect(server_.Address, null, check: true);
        Assert.Single(other.Requests);
    }

    [Fact]
    public void Offline_nothing_leaves()
    {
        Config.INTERNET = false;
        Assert.Throws<IOException>(() => Http.Connect(server_.Address, null, check: true));
        Assert.Empty(server_.Requests);
    }
}
