using System.Collections;
using System.Net.Http;
using System.Threading.Tasks;

namespace lumet.tarn.ui;

// Short questions to the account server, while the game runs on.
public abstract partial class IApplication
{
    private const int TIMEOUT_SEC = 10;
    private const int LongestReply = 1 << 20;

    // No redirects and no cookies: what is posted is meant for this server alone.
    private static readonly HttpClient server_ =
        new(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false })
        {
            Timeout = TimeSpan.FromSeconds(TIMEOUT_SEC),
            MaxResponseContentBufferSize = LongestReply
        };
    private string ret_ = "";

    /// <summary>What the server answered last; empty when it failed or took too long.</summary>
    public static string GetRetOfSrvProc() => instance_?.ret_ ?? "";

    /// <summary>Posts the texts as keyword1, keyword2 and so on. For <see cref="StartRoutine"/>.</summary>
    public IEnumerator DoProcOnSrv(string url, string[] keys)
    {
        ret_ = "";
        if (Config.HTTPS) url = url.Replace("http://", "https://");
        Task<string> reply = System.Threading.Tasks.Task.Run(() => Post(url, keys));
        while (!reply.IsCompleted) yield return null;
        ret_ = reply.Result;
    }

    private static async Task<string> Post(string url, string[] keys)
    {
        try
        {
            using var form = new FormUrlEncodedContent(keys.Select((key, i) => KeyValuePair.Create("keyword" + (i + 1), key)));
            using HttpResponseMessage response = await server_.PostAsync(url, form);
            return response.IsSuccessStatusCode ? await response.Content.ReadAsStringAsync() : "";
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or InvalidOperationException or UriFormatException)
        {
            Log.Info("The server doesn't answer.", e);
            return "";
        }
    }
}
