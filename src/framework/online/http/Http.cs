using System.Threading;
using lumet.tarn.native;

namespace lumet.tarn.io;

/// <summary>Requests to our servers. The last request of each thread is kept, so that the thread can ask what went wrong.</summary>
public static class Http
{
    public const int HTTP_OK = 0, HTTP_NOMYMENU = -1, HTTP_NG = -98, HTTP_PERMISSION = -99;

    private const int KnownMax = 20;

    private sealed class HttpThread(Thread thread)
    {
        public readonly Thread thread_ = thread;
        public HttpObject http_ = new(false);
        public bool connect_;
    }

    private static readonly object lock_ = new();
    /// <summary>The threads that have made requests, the most recent first.</summary>
    private static readonly List<HttpThread> httpThreads_ = [];

    /// <summary>Whether a dialog tells the player when a request fails that begins from now on.</summary>
    public static bool IsRetryEnable { get; set; }

    /// <summary>Old names of hosts and those that took their place: "old=new;old=new".</summary>
    private static (string Old, string New)[] HTTP_TO_HTTPS =>
        [.. from pair in Deployment.HttpsAliases.Split(';',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) let at = pair.IndexOf('=') where at > 0 select (pair[..at],
            pair[(at + 1)..])];

    public static string GetHttpsUrl(string url)
    {
        if (!Config.HTTPS) return url;
        foreach ((string old, string current) in HTTP_TO_HTTPS) url = url.Replace(old, current);
        return url.Replace("http://", "https://");
    }

    public static byte[] Connect(string url, byte[]? send, bool check) => Connect(url, send, check, split: false)[0];

    public static byte[][] Connect(string url, byte[]? send, bool check, bool split)
    {
        if (Config.DEBUG && IApplication.GetCurrentApp()?.CheckUiThread() == true) LumetPlugin.ShowToast("UIスレッドで通信が行われました。\niOS版ではフリーズします。\n" + url, 0);
        HttpThread record = MakeHttp();
        try
        {
            return record.http_.Connect(url, send, check, split);
        }
        finally
        {
            lock (lock_)
            {
                MoveToFront(record);
                record.connect_ = false;
            }
        }
    }

    private static void MoveToFront(HttpThread record)
    {
        httpThreads_.Remove(record);
        httpThreads_.Insert(0, record);
    }

    private static HttpThread MakeHttp()
    {
        lock (lock_)
        {
            HttpThread record = httpThreads_.Find(known => known.thread_ == Thread.CurrentThread) ?? new HttpThread(Thread.CurrentThread);
            MoveToFront(record);
            if (httpThreads_.Count > KnownMax && httpThreads_.FindLastIndex(known => known != record && !known.connect_) is var idle and >= 0)
                httpThreads_.RemoveAt(idle);
            (record.http_, record.connect_) = (new HttpObject(IsRetryEnable), true);
            return record;
        }
    }

    /// <summary>The last request of this thread. If it has made none, the last request of another thread, if possible one that has ended.</summary>
    public static HttpObject? GetHttp()
    {
        lock (lock_)
            return (httpThreads_.Find(known => known.thread_ == Thread.CurrentThread) ?? httpThreads_.Find(known => !known.connect_)
                ?? httpThreads_.FirstOrDefault())?.http_;
    }

    /// <summary>Ends all requests in flight.</summary>
    public static void Interrupt()
    {
        lock (lock_)
            foreach (HttpThread record in httpThreads_)
                if (record.connect_) record.http_.Interrupt();
    }

    public static int GetErrorCode() => GetHttp()?.GetErrorCode() ?? 0;
    public static string GetErrorText() => GetHttp()?.GetErrorText() ?? "";
    public static string GetErrorText2() => GetHttp()?.GetErrorText2() ?? "";
    public static string GetErrorUrl() => GetHttp()?.GetErrorUrl() ?? "";
    public static int PopErrorCode() => GetHttp()?.PopErrorCode() ?? 0;
    public static string PopErrorText() => GetHttp()?.PopErrorText() ?? "";

    // Offered, but not used by this game.

    public static string PopErrorUrl() => GetHttp()?.PopErrorUrl() ?? "";
}
