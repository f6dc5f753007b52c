using System.Collections.Concurrent;
using System.Globalization;
using System.Net.Http;
using System.Text;
using System.Threading;

namespace lumet.tarn.io;

/// <summary>
/// Sends one request after another and keeps what went wrong with the last one. The calling thread waits for the reply, so nobody
/// calls it from the engine thread.
/// </summary>
public class HttpObject(bool retryEnable)
{
    private const int RetryPauseMs = 500, SilenceMs = 30000, SmallBody = 1 << 16;
    private const int Prefix = 3;
    private const string Scores = "get_score.php";

    // Only requests without a body follow a redirect: a file may have moved, but what is posted is meant for one server alone.
    private static readonly HttpClient getter_ = MakeClient(true), poster_ = MakeClient(false);

    /// <summary>The game's services use no cookies. A reply that never ends fails when it's too large for the buffer or takes too long.</summary>
    private static HttpClient MakeClient(bool follows) =>
        new(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = follows, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
        {
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = 64 << 20,
        };

    /// <summary>
    /// Hosts that didn't answer in time, and until when further requests to them fail at once. So an action with many requests doesn't wait for each of them.
    /// </summary>
    private static readonly ConcurrentDictionary<string, long> silent_ = [];

    /// <summary>How long a reply may take, in milliseconds.</summary>
    internal static int Patience { get; set; } = 60000;

    /// <summary>How long a reply may take while the game starts, in milliseconds. That's less than later on, as the player waits for the start.</summary>
    internal static int StartPatience { get; set; } = 8000;

    internal static bool IsStarting { get; set; }

    private readonly object lock_ = new();
    private CancellationTokenSource? http_;
    private bool interrupted_, askRetry_;
    private string? errorUrl_, errorText_, errorTextOrg_;
    private int errorCode_;

    /// <summary>Whether a dialog tells the player that the connection failed.</summary>
    public bool IsRetryEnable { get; set; } = retryEnable;

    public byte[] Connect(string url, byte[]? send, bool check) => Connect(url, send, check, split: false)[0];

    /// <param name="check">The reply begins with "OK", or tells an error.</param>
    /// <param name="split">The reply comes in pieces, each after its length.</param>
    public byte[][] Connect(string url, byte[]? send, bool check, bool split)
    {
        while (true)
        {
            try
            {
                return ConnectOnce(url, send, check, split);
            }
            catch (Exception) when (askRetry_ && AskRetry())
            {
                Thread.Sleep(RetryPauseMs);
            }
        }
    }

    /// <summary>In the game the dialog only informs: the failure goes to the caller, which offers to try again in its own way.</summary>
    private static bool AskRetry()
    {
        bool japanese = Language.Japanese();
        var dialog = new Dialog(Config.GUI_DIALOG ? Dialog.DIALOG_ERROR : Dialog.DIALOG_YESNO, japanese ? "接続確認" : "Connection");
        dialog.SetText(japanese
            ? "ネットワーク接続に失敗しました。\n電波が無いか、通信が許可されていない可能性があります。"
            : "Failure to network connection. \nOr radio waves do not, there is a possibility that the communication is not permitted.");
        if (!Config.GUI_DIALOG) dialog.SetButtons(japanese ? ["再接続", "中止"] : ["Retry", "Cancel"]);
        return dialog.Show() == Dialog.BUTTON_YES;
    }

    private byte[][] ConnectOnce(string url, byte[]? send, bool check, bool split)
    {
        askRetry_ = false;
        if (url.Contains(Scores)) return ["OK\n0,0"u8.ToArray()];
        (errorText_, errorUrl_, errorTextOrg_, errorCode_) = (null, null, null, 0);
        url += (url.Contains('?') ? "&_ts=" : "?_ts=") + MakeTimeStamp(ClockTime.GetTime());
        if (Config.TRACE_URL && Config.PRINT) Log.Info("[URL] " + (Deployment.SecretPath == "" ? url : url.Replace(Deployment.SecretPath, "***")));
        try
        {
            if (!Config.INTERNET) throw new IOException("インターネット通信は無効です！。Config.INTERNETを確認してください。");
            url = Http.GetHttpsUrl(url);
            byte[] reply = Send(url, send);
            int start = check ? CheckReply(reply) : 0;
            return split ? Split(reply, start) : [reply[start..]];
        }
        catch
        {
            errorUrl_ = url;
            if (errorCode_ == 0) errorCode_ = Http.HTTP_NG;
            throw;
        }
    }

    private static string MakeTimeStamp(long millis) =>
        DateTimeOffset.FromUnixTimeMilliseconds(millis).ToLocalTime().ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);

    private byte[] Send(string url, byte[]? body)
    {
        using var stop = new CancellationTokenSource(IsStarting ? Math.Min(StartPatience, Patience) : Patience);
        string host = "";
        lock (lock_) (http_, interrupted_) = (stop, false);
        try
        {
            host = new Uri(url).Authority;
            if (silent_.TryGetValue(host, out long until) && Environment.TickCount64 < until) throw new IOException("timeout");
            using var request = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, url);
            if (body != null) request.Content = new ByteArrayContent(Config.POST_MARK ? [.. body, .. Convert.FromHexString(Deployment.PostMark)] : body);
            using HttpResponseMessage response = (body == null ? getter_ : poster_).SendAsync(request, stop.Token).GetAwaiter().GetResult();
            silent_.TryRemove(host, out _);
            response.EnsureSuccessStatusCode();
            return response.Content.ReadAsByteArrayAsync(stop.Token).GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            if (interrupted_) throw new OperationCanceledException("interrupted", e);
            askRetry_ = IsRetryEnable;
            // Much to send takes its time on a slow line: that doesn't make the host a silent one.
            if (stop.IsCancellationRequested && (body == null || body.Length < SmallBody)) silent_[host] = Environment.TickCount64 + SilenceMs;
            throw new IOException(stop.IsCancellationRequested ? "timeout" : e.Message, e);
        }
        finally
        {
            lock (lock_) http_ = null;
        }
    }

    /// <summary>Where the payload of a good reply begins. A bad reply holds an error code and, in the next line, a message.</summary>
    private int CheckReply(byte[] reply)
    {
        if (reply.Length < 2) throw new IOException($"response {reply.Length} bytes");
        if (reply[0] == 'O' && reply[1] == 'K') return Math.Min(Prefix, reply.Length);
        errorTextOrg_ = Encoding.UTF8.GetString(reply);
        string rest = Encoding.UTF8.GetString(reply, Math.Min(Prefix, reply.Length), Math.Max(reply.Length - Prefix, 0));
        string[] lines = rest.Split('\n');
        if (int.TryParse(lines[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int code))
            (errorCode_, errorText_) = (code, lines.Length > 1 ? lines[1].Replace('|', '\n') : null);
        // What isn't from our scripts at all, such as the page of a proxy, would tell the player nothing, so it isn't shown.
        else (errorCode_, errorText_) = (Http.HTTP_NG, reply.AsSpan().StartsWith("NG"u8) ? rest.Replace('<', '(').Replace('>', ')').Replace('\n', ' ') : null);
        if (Config.PRINT) Log.Info($"The server answers with the error {errorCode_}: {errorText_}");
        throw new LumetException("http error", errorText_ ?? "", null);
    }

    /// <summary>The payload of a reply that came in a batch with others; null when it tells an error or is damaged.</summary>
    internal static byte[][]? Unpack(byte[] reply, bool check, bool split)
    {
        if (check && reply is not [(byte)'O', (byte)'K', ..]) return null;
        int start = check ? Math.Min(Prefix, reply.Length) : 0;
        try
        {
            return split ? Split(reply, start) : [reply[start..]];
        }
        catch (IOException)
        {
            return null;
        }
    }

    private static byte[][] Split(byte[] reply, int at)
    {
        List<byte[]> pieces = [];
        while (at < reply.Length)
        {
            int length = at + 4 <= reply.Length ? System.Buffers.Binary.BinaryPrimitives.ReadInt32BigEndian(reply.AsSpan(at)) : -1;
            if (length < 0 || length > reply.Length - at - 4) throw new IOException("The reply breaks off.");
            pieces.Add(reply[(at + 4)..(at + 4 + length)]);
            at += 4 + length;
        }
        return [.. pieces];
    }

    /// <summary>Ends the request in flight; its caller fails at once.</summary>
    public void Interrupt()
    {
        lock (lock_)
        {
            interrupted_ = true;
            http_?.Cancel();
        }
        (errorUrl_, errorCode_) = (null, Http.HTTP_NG);
    }

    // What went wrong

    public int GetErrorCode() => errorCode_;

    public string GetErrorText() => errorText_ ?? (Language.Japanese()
        ? Language.TranslateText("通信を許可し電波状況<br>を確認して下さい")
        : "Make sure to allow connection to network and<br>check your signal quality.");

    /// <summary>The server's whole reply, if it told an error.</summary>
    public string? GetErrorText2() => errorTextOrg_;

    public string? GetErrorUrl() => errorUrl_;

    public int PopErrorCode()
    {
        int code = errorCode_;
        errorCode_ = 0;
        return code;
    }

    public string PopErrorText()
    {
        string text = GetErrorText();
        errorText_ = null;
        return text;
    }

    // Offered, but not used by this game.

    public bool IsConnect()
    {
        lock (lock_) return http_ != null;
    }

    public string? PopErrorUrl()
    {
        string? url = errorUrl_;
        errorUrl_ = null;
        return url;
    }
}
