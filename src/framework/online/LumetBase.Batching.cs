using System.Text;
using System.Text.RegularExpressions;
using java.lang;
using lumet.tarn.io;

namespace lumet.tarn.system;

// One request instead of many: EndConnectBatching saves the requests that the game has made since StartConnectBatching. The next StartConnectBatching sends
// them all at once, and each reply is kept until the game makes the same request again.
public abstract partial class LumetBase
{
    private const string PrefBatch = "BATCH_CONNECTION";
    /// <summary>Stands before the pattern of a request that the next batch has again, even if the game hasn't made that request in this run.</summary>
    private const int CarriedOver = 1;
    private const int LoggedLength = 100;

    private static readonly string[] batchable_ =
    [
        @"login\.php\?userid=[0-9]+", @"counter\.php\?values=boot\+1&", @"appli\.php\?mode=update", @"regist_friend\.php", @"friend_get\.php",
        @"arena_log\.php\?mode=list",
        @"gamedata\.php\?mode=get", CarriedOver + "\t" + @"lineup\.php\?mode=list", @"friend_random\.php",
    ];

    /// <summary>A request that the next <see cref="StartConnectBatching"/> sends together with others, before the game asks for the reply.</summary>
    public sealed class ConnectCommand(string url, string decodeUrl, byte[]? send)
    {
        public readonly string url_ = url, decodeUrl_ = decodeUrl;
        public readonly byte[]? send_ = send;
        /// <summary>The whole reply, until it's handed out.</summary>
        public byte[]? result_;

        public bool Equals(string url, byte[]? send) =>
            url_ == url && (send_ == null || send == null ? send_ == send : send_.AsSpan().SequenceEqual(send));
    }

    private static readonly object batchLock_ = new();
    private static readonly List<string> connectBatchingCgi_ = [];
    private static List<ConnectCommand> connectBatching_ = [], connectBatchingNew_ = [];
    private static List<(int Key, Regex Pattern)> connectBatchingCgiList_ = [];
    private static volatile bool isStartConnectBatching_;

    /// <summary>Sends the requests that the last <see cref="EndConnectBatching"/> has saved, all at once, and notes those that are made from now on.</summary>
    /// <param name="extCgiList">Patterns of further requests to note. <see cref="CarriedOver"/> and a tab character can stand in front of a pattern.</param>
    public void StartConnectBatching(string[]? extCgiList)
    {
        if (OfflineMode) return;
        List<ConnectCommand> commands = [];
        connectBatchingCgiList_ = [.. batchable_.Concat(extCgiList ?? []).Select(ReadPattern)];
        lock (batchLock_) (connectBatching_, connectBatchingNew_) = (commands, []);
        RunOnEngine(() => commands.AddRange(LoadCommands()));
        if (commands.Count > 0) Prefetch(commands);
        isStartConnectBatching_ = true;
    }

    private static (int, Regex) ReadPattern(string entry)
    {
        string[] parts = entry.Split('\t');
        return (parts.Length == 1 ? 0 : JInteger.ParseInt(parts[0]), new Regex($@"\b{parts[^1]}\b"));
    }

    private static void RunOnEngine(Action work)
    {
        if (IApplication.GetCurrentApp() is { } app) app.RunOnUiThread(work, wait: true);
        else work();
    }

    private void Prefetch(List<ConnectCommand> commands)
    {
        using var body = new ByteArrayOutputStream();
        StreamUtil.WriteInt(body, commands.Count);
        foreach (ConnectCommand command in commands)
        {
            StreamUtil.WriteString(body, command.url_);
            StreamUtil.Write(body, command.send_, size: true);
        }
        long begin = JSystem.CurrentTimeMillis();
        byte[][] replies = CgiBatch(body.ToByteArray()) ?? [];
        if (replies.Length > commands.Count) throw new IOException("The server answers what nobody asked.");
        for (int i = 0; i < replies.Length; i++) commands[i].result_ = replies[i];
        if (!Config.PRINT) return;
        long took = JSystem.CurrentTimeMillis() - begin;
        var text = new StringBuilder();
        for (int i = 0; i < replies.Length; i++)
        {
            string reply = Encoding.UTF8.GetString(replies[i]).Replace("\n", "\\n");
            text.Append($"\n#{i + 1} {commands[i].decodeUrl_}\n\t[{replies[i].Length,3} bytes] ")
                .Append(reply.Length > LoggedLength ? reply[..LoggedLength] + "..." : reply);
        }
        Log.Info($"通信バッチの実行結果({took}ms){text}");
    }

    /// <summary>The whole replies to the requests that a body holds.</summary>
    public byte[][]? CgiBatch(byte[] post) => OfflineMode ? null : HttpConnect(MakeUrl("batch.php", post), post, check: true, split: true);

    /// <summary>The reply that the batch has already brought; null when the request has to be sent.</summary>
    public static byte[][]? RegistConnectBatching(string? url, byte[]? send, bool check, bool split)
    {
        if (!isStartConnectBatching_ || OfflineMode || url?.Contains(".php") != true) return null;
        byte[]? reply = null;
        lock (batchLock_)
        {
            if (connectBatching_.Find(command => command.result_ != null && command.Equals(url, send)) is { } known)
                (reply, known.result_) = (known.result_, null);
            if (!connectBatchingNew_.Exists(command => command.Equals(url, send)))
            {
                string plain = DecodeUrl(url);
                bool isBatchable = connectBatchingCgiList_.Exists(kind => kind.Pattern.IsMatch(plain));
                if (isBatchable) connectBatchingNew_.Add(new ConnectCommand(url, plain, (byte[]?)send?.Clone()));
                connectBatchingCgi_.Add((isBatchable ? "○" : "×") + "\t" + plain);
            }
        }
        return reply == null ? null : HttpObject.Unpack(reply, check, split);
    }

    /// <summary>Saves the requests made since <see cref="StartConnectBatching"/>. The next call of that method sends them all at once.</summary>
    public void EndConnectBatching()
    {
        if (!isStartConnectBatching_) return;
        isStartConnectBatching_ = false;
        using var stream = new ByteArrayOutputStream();
        lock (batchLock_)
        {
            foreach ((int key, Regex pattern) in connectBatchingCgiList_)
                if ((key & CarriedOver) != 0 && !connectBatchingNew_.Exists(command => pattern.IsMatch(command.decodeUrl_)))
                    connectBatchingNew_.AddRange(connectBatching_.Where(command => pattern.IsMatch(command.decodeUrl_)));
            StreamUtil.WriteInt(stream, connectBatchingNew_.Count);
            foreach (ConnectCommand command in connectBatchingNew_)
            {
                StreamUtil.WriteString(stream, command.url_);
                StreamUtil.WriteString(stream, command.decodeUrl_);
                StreamUtil.Write(stream, command.send_, size: true);
            }
            if (Config.PRINT && connectBatchingCgi_.Count > 0) Log.Info("バッチ記録\t接続先\n" + string.Join('\n', connectBatchingCgi_));
            connectBatchingCgi_.Clear();
        }
        RunOnEngine(() =>
        {
            PlayerPrefs.SetString(PrefBatch, Base64.Encode(stream.ToByteArray()));
            PlayerPrefs.Save();
        });
    }

    private static List<ConnectCommand> LoadCommands()
    {
        if (PlayerPrefs.GetString(PrefBatch) is not { Length: > 0 } text) return [];
        try
        {
            using var stream = new ByteArrayInputStream(Base64.Decode(text) ?? []);
            List<ConnectCommand> commands = [];
            for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
                commands.Add(new ConnectCommand(StreamUtil.ReadString(stream) ?? "", StreamUtil.ReadString(stream) ?? "", StreamUtil.Read(stream, size: true)));
            return commands;
        }
        catch (Exception e)
        {
            Log.Info("The requests of the last time can't be read.", e);
            return [];
        }
    }
}
