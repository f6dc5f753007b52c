using System.Globalization;
using System.Text;
using System.Threading;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.system;

// The login, and the methods that send all requests.
public abstract partial class LumetBase
{
    private const int ClockPrecision = 10, LoginLines = 5, ForeignVersion = 100;

    /// <summary>Sends the requests of one thread, without dialogs.</summary>
    public sealed class ConnectObject(LumetBase client) : HttpObject(false), IDisposable
    {
        public readonly Thread thread_ = Thread.CurrentThread;

        public void Dispose()
        {
            lock (client.connectsLock_) client.connects_.Remove(this);
        }
    }

    private readonly object connectsLock_ = new();
    private readonly List<ConnectObject> connects_ = [];
    private string[] arguments_ = [];
    private int[] argumentsInt_ = [];

    /// <summary>May change a login before it's sent.</summary>
    protected virtual void OnPreConnection(ref string url, ref byte[]? send) { }
    protected virtual void OnPostConnection(string url, byte[]? send, byte[]? recv) { }

    /// <summary>Logs the player in. False when that has failed, but the game can go on without it.</summary>
    /// <param name="enforce">Whether every failure throws an exception.</param>
    /// <param name="retry">Whether a dialog tells the player of a failure.</param>
    public virtual bool ConnectLogin(bool enforce, bool retry)
    {
        StartProcess? step = processNow_ >= 0 && processNow_ < processList_.Count && processList_[processNow_].Name == StepLogin ? processList_[processNow_]
            : null;
        if (!OfflineMode)
        {
            string[]? reply;
            bool wasRetry = Http.IsRetryEnable;
            try
            {
                if (retry) Http.IsRetryEnable = true;
                reply = CgiLogin(userId_, JLocale.GetDefault().GetCountry(), GetPackageName(), "0");
            }
            catch (Exception e) when (!enforce && networkLevel_ < NETLEVEL_HIGH && (networkLevel_ < NETLEVEL_MIDDLE || CanReachServer))
            {
                Log.Info("The game starts without a login.", e);
                return false;
            }
            finally
            {
                Http.IsRetryEnable = wasRetry;
            }
            SetSystemStartProgress(25);
            if (step != null) step.TaskIndex = 1;
            TakeLogin(reply!);
            // If the player's number belonged to no server yet, it belongs to the one that has just answered.
            if (accountType_ == AccountUnknown) accountType_ = IsDevelopment ? AccountDevelop : AccountPublic;
        }
        login_ = true;
        Save();
        if (!OfflineMode) Connect(null);
        SetSystemStartProgress(50);
        if (step != null) step.TaskIndex = 2;
        return true;
    }

    /// <summary>The reply of the server, line by line; null without one.</summary>
    public string[]? CgiLogin(string userid, string c, string pkg, string r)
    {
        if (OfflineMode) return null;
        string url = "login.php" + MakeQuery("userid", userid) + MakeQuery("c", c) + MakeQuery("pkg", pkg) + MakeQuery("r", r);
        byte[]? send = null;
        OnPreConnection(ref url, ref send);
        byte[] reply = HttpConnect(MakeUrl(url, send), send, check: true);
        OnPostConnection(url, send, reply);
        return StringUtil.Split(Encoding.UTF8.GetString(reply), "\n");
    }

    private void TakeLogin(string[] lines)
    {
        // A reply that's no answer to a login must not change who the player is.
        if (lines.Length < LoginLines || !int.TryParse(lines[0], out int latest) || !TryReadTime(lines[1], out long time) || lines[2] == "" || !IsId(lines[2])
            || !IsId(lines[3])
            || !int.TryParse(lines[4], out int package)) throw new IOException("The login was answered with something else.");
        (latestVersion_, userId_, friendId_, pkgId_) = (latest, lines[2], lines[3], package);
        arguments_ = lines.Length > 6 ? StringUtil.Split(lines[6], ",") : [];
        argumentsInt_ = Array.ConvertAll(arguments_, ReadNumber);
        ClockTime.SetTime(time, ClockPrecision);
    }

    private static int ReadNumber(string text) =>
        int.TryParse(text, out int number) || text.StartsWith("0x", StringComparison.Ordinal)
            && int.TryParse(text.AsSpan(2), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out number)
            ? number : 0;

    // Requests

    public static byte[]? Connect(string? cgi) => First(Connect(cgi, null, split: false, autoLogin: true));
    public static byte[][]? Connect(string? cgi, bool split) => Connect(cgi, null, split, autoLogin: true);
    public static byte[]? Connect(string? cgi, byte[]? send) => First(Connect(cgi, send, split: false, autoLogin: true));

    private static byte[]? First(byte[][]? pieces) => pieces is [var first, ..] ? first : null;

    /// <summary>Without a server each request fails at once, and nobody is asked anything.</summary>
    public static byte[][]? Connect(string? cgi, byte[]? send, bool split, bool autoLogin)
    {
        LumetBase client = GetInstance();
        if (OfflineMode) return cgi == null ? null : throw new IOException("There's no server.");
        if (cgi != null && autoLogin && !client.login_) client.ConnectLogin(enforce: false, retry: false);
        byte[][]? reply = cgi == null ? null : client.HttpConnect(client.MakeUrl(cgi, send), send, check: true, split);
        if (autoLogin) client.Connected(cgi, send, split);
        return reply;
    }

    protected byte[] HttpConnect(string url, byte[]? send, bool check) => HttpConnect(url, send, check, split: false)[0];

    protected byte[][] HttpConnect(string url, byte[]? send, bool check, bool split) =>
        RegistConnectBatching(url, send, check, split) ?? FindConnection()?.Connect(url, send, check, split) ?? Http.Connect(url, send, check, split);

    private ConnectObject? FindConnection()
    {
        lock (connectsLock_) return connects_.Find(connection => connection.thread_ == Thread.CurrentThread);
    }

    private int GetErrorCode() => FindConnection()?.GetErrorCode() ?? Http.GetErrorCode();

    /// <summary>A request object for this thread. Until it's disposed, all requests of the thread go through it.</summary>
    public ConnectObject ReadyConnection()
    {
        var connection = new ConnectObject(this);
        lock (connectsLock_) connects_.Add(connection);
        return connection;
    }

    // Offered, but not used by this game.

    public string GetArgument(int index) => (uint)index < (uint)arguments_.Length ? arguments_[index] : "";

    public int GetArgumentInt(int index) => (uint)index < (uint)argumentsInt_.Length ? argumentsInt_[index] : 0;
}
