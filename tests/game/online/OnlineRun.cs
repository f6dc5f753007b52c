/*
 * Starts a game that logs in to a StandInServer, whose requests all pass through Answer. Answer
 * checks a request, notes it in Asked and looks up the script's name in Replies, which tests fill
 * with Reply or with functions of their own. Pieces and Row build the binary replies. The order in
 * the constructor matters: old singletons go first, and the server can answer before the service
 * starts.
 */
using System.Text;
using game.friend;
using lumet.tarn.system;
using system;
using system.friend;

namespace tests.online;

/// <summary>A running game whose server is on this machine. It has logged in as user 12, for others player 34, called Ann.</summary>
internal sealed class OnlineRun : IDisposable
{
    private readonly (string, bool) before_ = (Deployment.QueryKey, Config.POST_MARK);

    public readonly Realm Realm = new(1);
    public readonly StandInServer Server = new();
    /// <summary>Scripts with their parameters, in order.</summary>
    public readonly List<string> Asked = [];
    /// <summary>What a script answers to a body, without the mark of a good reply; others answer nothing.</summary>
    public readonly Dictionary<string, Func<byte[], byte[]>> Replies = new()
    {
        ["login"] = _ => Encoding.UTF8.GetBytes($"{AppData.APPLI_VERSION}\n{DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()}\n12\n34\n5"),
    };

    public OnlineRun()
    {
        (Config.INTERNET, Config.HTTPS, Config.POST_MARK, Deployment.QueryKey) = (true, false, false, "1234AB");
        LumetBase.OfflineMode = false;
        // Instances left by an earlier game would bring their own player and friends along.
        MyFriend.Reset();
        GameFriendManager.Reset();
        LumetService.Forget();
        Server.Answer = Answer;
        LumetService.GetInstance().Init(AppData.APPLI_VERSION, Server.Address, Server.Address, data: null, LumetBase.NETLEVEL_HIGH);
        MyFriend.GetInstance().SetFriendName("Ann");
        LumetService.GetInstance().Start();
        Realm.Run.Expects<IOException>().Expects<LumetException>();
    }

    public void Reply(string script, string text) => Replies[script] = _ => Encoding.UTF8.GetBytes(text);

    private byte[] Answer(string url, byte[] body)
    {
        // These are the bytes that QueryKey spells in hexadecimal; the two have to be changed
        // together.
        if (!StandInServer.IsWhole(url, body, [0x12, 0x34, 0xAB])) return "NG\n1\nbroken"u8.ToArray();
        // The slash is searched backwards from the question mark, so one among the parameters does
        // no harm: "/login.php?a=b/c" gives "login", and Asked gets "login?a=b/c".
        string plain = LumetBase.DecodeUrl(url),
            script = plain[(plain.LastIndexOf('/', plain.IndexOf('?')) + 1)..plain.IndexOf(".php", StringComparison.Ordinal)];
        // Tests read the list while the server may still be adding to it, so they take the same
        // lock.
        lock (Asked) Asked.Add(script + plain[plain.IndexOf('?')..]);
        try
        {
            return [.. "OK\n"u8, .. Replies.TryGetValue(script, out Func<byte[], byte[]>? reply) ? reply(body) : []];
        }
        catch (InvalidOperationException refusal)
        {
            // A reply function refuses a request by throwing; its message becomes the last line of
            // the "NG" reply.
            return Encoding.UTF8.GetBytes("NG\n1\n" + refusal.Message);
        }
    }

    /// <summary>Pieces of a reply, each with its length.</summary>
    public static byte[] Pieces(params IEnumerable<byte[]> pieces)
    {
        using var stream = new ByteArrayOutputStream();
        foreach (byte[] piece in pieces) StreamUtil.Write(stream, piece, size: true);
        return stream.ToByteArray();
    }

    /// <summary>A player's row of the table of games.</summary>
    public static byte[] Row(int friendId, params (string Name, byte[] Value)[] columns)
    {
        using var row = new ByteArrayOutputStream();
        // Four ints lead the row, the last being the number of columns; then come name and sized
        // value of each column.
        foreach (int value in (int[])[-1, friendId, 0, columns.Length]) StreamUtil.WriteInt(row, value);
        foreach ((string name, byte[] value) in columns)
        {
            StreamUtil.WriteString(row, name);
            // Columns of type 2 are first turned into their database form, the others go out as
            // they are.
            StreamUtil.Write(row, LumetBase.GetColumnType("t_gamedata", name) == 2 ? LumetBase.ToDBValue("t_gamedata", name, value)! : value, size: true);
        }
        return row.ToByteArray();
    }

    public void Dispose()
    {
        Server.Dispose();
        (Deployment.QueryKey, Config.POST_MARK) = before_;
        LumetBase.SetOfflineMode(true);
        Realm.Dispose();
    }
}
