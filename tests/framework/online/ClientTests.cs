/*
 * Runs a LumetBase client through login, queued requests, counters, records, batches, backups and
 * rows against a StandInServer. The constructor sets the static settings and registers the client;
 * a test then calls Start, which logs in, swaps the reply and looks at what was asked or changed.
 * Replies set through Answer check each request and note it in asked_, while a test that sets
 * server_.Answer itself goes without both unless it calls the former function. Much of the state
 * is static, so Dispose has to reset it.
 */
using System.Text;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.system;
using lumet.tarn.util;

namespace tests.online;

/// <summary>The server client against a server on this machine.</summary>
public sealed class ClientTests : IDisposable
{
    /// <summary>
    /// Static calls such as LumetBase.ConnectAsync name no client, so one has to be registered
    /// through Use before they can work on it.
    /// </summary>
    private sealed class Client : LumetBase
    {
        public int Saves;
        public override void Save() => Saves++;
        public override void SaveAll() { }
        public void Use() => Register(this);
    }

    /// <summary>
    /// After the mark come the latest version, the server's time in milliseconds, the user's id,
    /// the friend id and the package id; the last line holds the arguments, separated by commas.
    /// </summary>
    private const string Login = "OK\n300\n1760000000000\n12\n34\n5\n0\n5,0x1F,abc";

    private readonly StandInServer server_ = new();
    private readonly Client client_ = new();
    private readonly (bool, bool, bool, int) before_ = (Config.INTERNET, Config.DEBUG, Config.POST_MARK, HttpObject.StartPatience);
    private readonly List<string> asked_ = [];

    public ClientTests()
    {
        (Config.INTERNET, Config.DEBUG, Config.POST_MARK, Config.PRINT) = (true, false, false, false);
        // On a busy machine the first reply may take longer than a player would wait.
        HttpObject.StartPatience = HttpObject.Patience;
        Deployment.QueryKey = "1234AB";
        LumetBase.OfflineMode = false;
        Platform.Host = new NullHost();
        PlayerPrefs.DeleteKey(LumetBase.PREF_RESET);
        Answer(script => script == "login" ? Login : "OK\n");
        client_.Use();
    }

    public void Dispose()
    {
        server_.Dispose();
        (Config.INTERNET, Config.DEBUG, Config.POST_MARK, HttpObject.StartPatience) = before_;
        Deployment.QueryKey = "";
        LumetBase.Clear();
        ClockTime.Destroy();
    }

    /// <summary>Only whole requests are answered.</summary>
    private void Answer(Func<string, string> answer) => server_.Answer = (url, body) =>
    {
        // The key is Deployment.QueryKey from the constructor, two hex digits to a byte. The two
        // must be changed together, or each request is refused.
        if (!StandInServer.IsWhole(url, body, [0x12, 0x34, 0xAB])) return "NG\n1\nbroken"u8.ToArray();
        // The script is what stands between the last slash before the query and ".php", so
        // friend/friend_get.php gives "friend_get". Searching backwards from the question mark
        // keeps slashes in the query out of it.
        string plain = LumetBase.DecodeUrl(url),
            script = plain[(plain.LastIndexOf('/', plain.IndexOf('?')) + 1)..plain.IndexOf(".php", StringComparison.Ordinal)];
        asked_.Add(script + plain[plain.IndexOf('?')..]);
        return Encoding.UTF8.GetBytes(answer(script));
    };

    private void Start(byte[]? record = null)
    {
        // Init has to come first, as it brings the addresses and the record that the login uses.
        // Start returns after the login, so its results can be checked at once.
        client_.Init(265, server_.Address, server_.Address, record, LumetBase.NETLEVEL_LOW);
        client_.Start();
    }

    [Fact]
    public void Notices_of_several_lines_say_so()
    {
        Start();
        string sent = "";
        // Answer passes on the script's name only, so the body has to be caught here.
        server_.Answer = (_, body) =>
        {
            sent = Encoding.UTF8.GetString(body);
            return "OK\n"u8.ToArray();
        };
        new lumet.tarn.system.notification.ui.NotifyManager().SendPushText(7, "345", "Hi,\nthere", "");
        Assert.Contains("@id 100@text Hi,\nthere @level 1 @id 7 @multiline on ", sent);
    }

    [Fact]
    public void Login_tells_who_plays()
    {
        Start();
        Assert.Equal(("12", "34", 5, 300), (client_.GetUserId(), client_.GetFriendId(), client_.GetPackageId(), client_.GetLatestVersion()));
        // 0x1F is read as hexadecimal, thus 31. A text that is no number counts as 0, and an index
        // outside the list gives an empty text or 0 instead of an error.
        Assert.Equal((5, 31, 0, "abc", "", 0),
            (client_.GetArgumentInt(0), client_.GetArgumentInt(1), client_.GetArgumentInt(2), client_.GetArgument(2), client_.GetArgument(3),
                client_.GetArgumentInt(-1)));
        // The clock starts from the time in the login and runs on, hence the range of a minute.
        Assert.InRange(ClockTime.GetTime(), 1760000000000, 1760000060000);
        Assert.True(client_.IsStart());
        Assert.Equal(100, client_.GetStartProgress());
        // A new player logs in without a number. The counts of starts are sent afterwards, with the number that the login has brought.
        Assert.StartsWith("login?", asked_[0]);
        Assert.DoesNotContain("userid", asked_[0]);
        Assert.Contains("values=first_boot+1,boot+1", asked_[1]);
        Assert.Contains("userid=12", asked_[1]);
    }

    /// <summary>
    /// In order: empty ids, a piece of a web page instead of an id, a version too large for an int,
    /// a time in seconds instead of milliseconds, and a reply that ends after the version.
    /// </summary>
    [Theory]
    [InlineData("300\n1760000000000\n\n\n5")]
    [InlineData("300\n1760000000000\n<b>Warning</b>\n34\n5")]
    [InlineData("99999999999\n1760000000000\n13\n34\n5")]
    [InlineData("300\n1760000000\n13\n34\n5")]
    [InlineData("300")]
    public void A_login_that_makes_no_sense_changes_nobody(string reply)
    {
        Start();
        // Written after a good login, the record holds 12 and 34. The bad replies mostly name 13,
        // so a reply taken over in part would show.
        byte[] record = client_.Write();
        Answer(_ => "OK\n" + reply);
        var other = new Client();
        other.Use();
        other.Init(265, server_.Address, server_.Address, record, LumetBase.NETLEVEL_HIGH);
        other.Start();
        Assert.Equal(("12", "34", true, true), (other.GetUserId(), other.GetFriendId(), other.IsStart(), LumetBase.OfflineMode));
        // ClockTime is shared by both clients and must keep the time from the first login.
        Assert.InRange(ClockTime.GetTime(), 1760000000000, 1760000600000);
    }

    [Fact]
    public void A_record_keeps_everything()
    {
        Start();
        // With the server closed, the request queued below can't be delivered and must travel with
        // the record.
        Answer(_ => "NG\n2\nclosed");
        client_.AccessCounter(LumetBase.ACCESSCOUNT_USER, "x", -2);
        LumetBase.ConnectAsync("report.php&a=1", [1, 2, 3]);
        client_.On(4);
        var other = new Client();
        other.Init(265, "", "", client_.Write(), LumetBase.NETLEVEL_LOW);
        Assert.Equal(("12", "34", 2, 1, true), (other.GetUserId(), other.GetFriendId(), other.GetStartCount(), other.GetAsyncConnectNum(), other.Check(4)));
        byte[] game = client_.WriteGame();
        // NewGame drops this flag but keeps 4, so not every flag belongs to a single game.
        client_.On(1 << 20);
        client_.NewGame(false);
        Assert.Equal((false, true), (client_.Check(1 << 20), client_.Check(4)));
        client_.LoadGame(game);
        Assert.True(client_.Check(4));
        // A client that was never initialised has nothing to save and writes an empty record.
        Assert.Empty(new Client().Write());
    }

    [Fact]
    public void Requests_wait_for_an_open_server()
    {
        Start();
        // This only queues the request; ExecuteAsyncConnects makes the attempts.
        LumetBase.ConnectAsync("report.php&a=1", [1, 2, 3]);
        Answer(_ => "NG\n2\nclosed");
        // Code 2 means that the server is closed and costs no attempt. Five runs are more than the
        // attempts allowed, so the request would be gone if it did.
        for (int i = 0; i < 5; i++) client_.ExecuteAsyncConnects();
        Assert.Equal(1, client_.GetAsyncConnectNum());
        // Other failures use up attempts: two by default.
        Answer(_ => "NG\n1\nno");
        client_.ExecuteAsyncConnects();
        Assert.Equal(1, client_.GetAsyncConnectNum());
        client_.ExecuteAsyncConnects();
        Assert.Equal(0, client_.GetAsyncConnectNum());
    }

    [Fact]
    public void Counters_come_back_when_nobody_takes_them()
    {
        Start();
        Answer(_ => "NG\n1\nno");
        client_.AccessCounter(LumetBase.ACCESSCOUNT_COMMON, "boot", 2);
        Assert.Throws<LumetException>(client_.ConnectAccessCounter);
        client_.AccessCounter(LumetBase.ACCESSCOUNT_COMMON, "boot");
        Answer(_ => "OK\n");
        asked_.Clear();
        client_.ConnectAccessCounter();
        // The refused 2 went back to the counters and was joined by the 1 that AccessCounter adds
        // by default, so a single entry of 3 is sent.
        Assert.Contains("values=boot+3", asked_[0]);
    }

    [Fact]
    public void Offline_all_answers_at_once()
    {
        LumetBase.SetOfflineMode(true);
        Start();
        Assert.Equal((true, true, "", true), (client_.IsStart(), client_.IsLogin(), client_.GetUserId(), client_.ConnectUser("2", null)));
        // A direct Connect throws when offline, whereas ConnectTime returns quietly; neither may
        // reach the server.
        Assert.Throws<IOException>(() => LumetBase.Connect("time.php"));
        client_.ConnectTime();
        Assert.Empty(server_.Requests);
    }

    [Fact]
    public void Nothing_waits_for_a_server_that_does_not_exist()
    {
        LumetBase.SetOfflineMode(true);
        client_.Init(265, "", "", data: null, LumetBase.NETLEVEL_HIGH);
        client_.Start();
        LumetBase.ConnectAsync("report.php", [1]);
        // Without an address the request is dropped at once, or the queue would grow with each
        // call.
        Assert.Equal(0, client_.GetAsyncConnectNum());
    }

    [Fact]
    public void A_failed_login_makes_the_run_offline()
    {
        Answer(_ => "NG\n2\nclosed");
        client_.Init(265, server_.Address, server_.Address, data: null, LumetBase.NETLEVEL_HIGH);
        client_.Start();
        // The player can go on without a server: the start counts as done, and the run is switched
        // to offline.
        Assert.Equal((true, true), (client_.IsStart(), LumetBase.OfflineMode));
    }

    /// <summary>Each reply with its mark, as pieces of one.</summary>
    private static byte[] Pieces(params string[] replies)
    {
        // Only the outer mark has no length. Each reply follows its length in four bytes, so
        // "NG\n1\nno" is preceded by 0, 0, 0, 7.
        using var stream = new java.io.ByteArrayOutputStream();
        StreamUtil.Write(stream, "OK\n"u8.ToArray());
        foreach (string reply in replies) StreamUtil.Write(stream, Encoding.UTF8.GetBytes(reply), size: true);
        return stream.ToByteArray();
    }

    private static string Ask(string cgi) => Encoding.UTF8.GetString(LumetBase.Connect(cgi)!);

    [Fact]
    public void What_was_asked_last_time_is_asked_at_once()
    {
        // A list left by an earlier run would make the first start below send a batch.
        PlayerPrefs.DeleteKey("BATCH_CONNECTION");
        Start();
        asked_.Clear();
        client_.StartConnectBatching(["special\\.php"]);
        Assert.Empty(asked_);
        string[] requests = ["friend/friend_get.php", "gamedata.php?mode=set", "special.php&a=1", "lineup.php?mode=list"];
        foreach (string request in requests.Concat(requests)) Ask(request);
        // While the requests are being learned, each goes to the server, repeated ones included:
        // two rounds of four.
        Assert.Equal(8, asked_.Count);
        // Ending leaves the list for the next start. Each request is listed once, and gamedata.php
        // with mode=set is left out, which makes three.
        client_.EndConnectBatching();

        // Three of them are asked again; the one for the friends is refused this time.
        Func<string, byte[], byte[]?> usual = server_.Answer;
        // The pieces are matched by their order: friend_get, special, lineup.
        server_.Answer = (url, body) => url.Contains("batch.php") ? Pieces("NG\n1\nno", "OK\nspecial", "OK\nlineup") : usual(url, body);
        asked_.Clear();
        client_.StartConnectBatching(["special\\.php"]);
        // The batch's body starts with the number of requests, highest byte first, hence the
        // reversal. It must be read before the calls of Ask add further requests. A batched answer
        // serves once: the second special.php goes to the server and gets an empty payload, as
        // does the refused friend_get.php. These are the two requests counted below.
        Assert.Equal((3, "special", "", ""),
            (BitConverter.ToInt32([.. server_.Requests[^1].Body[..4].Reverse()]), Ask("special.php&a=1"), Ask("special.php&a=1"),
                Ask("friend/friend_get.php")));
        Assert.Equal(2, asked_.Count);
        client_.EndConnectBatching();

        // The lineup wasn't asked for, and is kept nevertheless. More answers than questions are a failure.
        server_.Answer = (url, body) => url.Contains("batch.php") ? Pieces("OK\n", "OK\n", "OK\nlineup", "OK\n") : usual(url, body);
        Assert.Throws<IOException>(() => client_.StartConnectBatching(null));
        // Nothing of a failed batch is used, so this answer comes from the server and is empty,
        // not "lineup".
        Assert.Equal("", Ask("lineup.php?mode=list"));
        // A stored value that is no list must not make the start fail.
        PlayerPrefs.SetString("BATCH_CONNECTION", "AAAA");
        asked_.Clear();
        client_.StartConnectBatching(null);
        client_.EndConnectBatching();
        Assert.Empty(asked_);
    }

    [Fact]
    public void Copies_of_the_saves_go_to_a_server()
    {
        Start();
        Deployment.SaveHost = server_.Address;
        try
        {
            byte[]? data = null;
            client_.SetBackupMethod(() => data, 1000);
            // The result is the wait before the next try: short while there is nothing to copy,
            // longer after a success.
            Assert.Equal(30_000, client_.TryBackup());
            data = new byte[1000];
            Assert.Equal(180_000, client_.TryBackup());
            Assert.Equal(["server", "savedata"], asked_.TakeLast(2).Select(asked => asked[..asked.IndexOf('?')]));
            Assert.Equal(data, LumetBase.Expand(server_.Requests[^1].Body));
            // The preference is 0 after a success and 1 after a failure, so it tells whether a
            // copy is still owed.
            Assert.Equal(0, PlayerPrefs.GetInt(LumetBase.BACKUP_RESERVE_PREF));
            // The more often a copy fails, the longer the next one waits.
            Answer(_ => "NG\n1\nno");
            // The wait rises with each failure in a row and stays at 3_600_000 from the fourth on.
            Assert.Equal([300_000, 600_000, 1_800_000, 3_600_000, 3_600_000], Enumerable.Range(0, 5).Select(_ => client_.TryBackup()));
            Assert.Equal(1, PlayerPrefs.GetInt(LumetBase.BACKUP_RESERVE_PREF));
        }
        finally
        {
            PlayerPrefs.DeleteKey(LumetBase.BACKUP_RESERVE_PREF);
            Deployment.SaveHost = "";
        }
    }

    [Fact]
    public void Addresses_can_be_read_again()
    {
        string url = LumetBase.MakeUrl(client: null, appliVersion: 100, "5", "http://host/", "friend/get.php?a=x.y_z", [1]);
        // _1 is the query encoded with the key; _2 and _3 are the checksums of _1 and of the body.
        // DecodeUrl gives back the plain query without the checksums.
        Assert.Matches(@"^http://host/android/gm\d+/cgi/friend/get\.php\?_1=.*&_2=[0-9a-f]{32}&_3=[0-9a-f]{32}&hl=..&log=222", url);
        string plain = LumetBase.DecodeUrl(url);
        Assert.Contains("?a=x.y_z&", plain);
        Assert.Contains("&ver=100&userid=5", plain);
        Assert.DoesNotContain("_2=", plain);
        // Letters are escaped as well, so x becomes %78, while the dot and the underscore stay.
        Assert.Equal("&n=%78.%79_%7A", LumetBase.MakeQuery("n", "x.y_z"));
        // An empty value leaves out the whole parameter, name included.
        Assert.Equal("", LumetBase.MakeQuery("n", ""));
    }

    [Fact]
    public void Rows_are_written_and_read()
    {
        Start();
        // Columns without a value are asked for; s0 brings its own. The apostrophe must survive.
        var record = new GameDataRecord(34, 0, "v0, d0, s0=it's", insert: true);
        byte[] data = new byte[200];
        record.Add("d1", data);
        server_.Answer = (_, body) =>
        {
            var row = new java.io.ByteArrayOutputStream();
            // The last number, 2, is the count of the columns that follow, each as a name and a
            // value with its length.
            foreach (int value in (int[])[-1, 34, 0, 2]) StreamUtil.WriteInt(row, value);
            StreamUtil.WriteString(row, "v0");
            StreamUtil.Write(row, "7"u8.ToArray(), size: true);
            StreamUtil.WriteString(row, "d0");
            // Byte columns travel in the form that ToDBValue makes, which GetData has to undo.
            StreamUtil.Write(row, LumetBase.ToDBValue("t_gamedata", "d0", data), size: true);
            var reply = new java.io.ByteArrayOutputStream();
            StreamUtil.Write(reply, "OK\n"u8.ToArray());
            StreamUtil.Write(reply, row.ToByteArray(), size: true);
            return reply.ToByteArray();
        };
        GameDataRecord answer = client_.ConnectGameData(record);
        // The row holds no s0, so its value comes from the record that was sent. v0 arrives as
        // text and is turned into a number.
        Assert.Equal((true, 7, "it's"), (answer.Exist(), answer.GetInteger("v0"), answer.GetString("s0")));
        Assert.Equal(data, answer.GetData("d0"));
        // Values of s columns get quotes, those of v columns don't, and the blank after the comma
        // goes.
        Assert.Equal("s0='a',v0=3", LumetBase.CorrectWhereGameData("s0=a, v0=3"));
    }
}
