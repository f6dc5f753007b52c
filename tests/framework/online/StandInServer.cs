using System.Net;
using System.Net.Sockets;
using System.Text;

using MD5 = System.Security.Cryptography.MD5;

namespace tests.online;

/// <summary>A server on this machine that answers as it's told, and remembers what it was asked.</summary>
internal sealed class StandInServer : IDisposable
{
    private readonly HttpListener listener_;

    public StandInServer()
    {
        listener_ = Listen();
        Address = listener_.Prefixes.Single();
        _ = Serve();
    }

    /// <summary>Tests of other programs run beside these and may take a free port first.</summary>
    private static HttpListener Listen()
    {
        for (int left = 10; ; left--)
        {
            var probe = new TcpListener(IPAddress.Loopback, 0);
            probe.Start();
            int port = ((IPEndPoint)probe.LocalEndpoint).Port;
            probe.Stop();
            var listener = new HttpListener();
            listener.Prefixes.Add($"http://127.0.0.1:{port}/");
            try
            {
                listener.Start();
                return listener;
            }
            catch (HttpListenerException) when (left > 0)
            {
            }
        }
    }

    public string Address { get; }

    public List<(string Url, byte[] Body)> Requests { get; } = [];

    /// <summary>The reply to an address and a body; null never answers, an error is a failure of the server.</summary>
    public Func<string, byte[], byte[]?> Answer { get; set; } = (_, _) => "OK\n"u8.ToArray();

    /// <summary>Where everybody is sent instead.</summary>
    public string? MovedTo { get; set; }

    /// <summary>The connection ends in the middle of each reply.</summary>
    public bool BreaksOff { get; set; }

    /// <summary>Whether a query can be read with the shared key, and the checksums of query and body agree.</summary>
    public static bool IsWhole(string url, byte[] body, byte[] key)
    {
        var parts = url[(url.IndexOf('?') + 1)..].Split('&').Select(part => part.Split('=', 2)).GroupBy(part => part[0])
            .ToDictionary(part => part.Key, part => Uri.UnescapeDataString(part.First()[1]));
        byte[] query = Convert.FromBase64String(parts["_1"]);
        for (int i = 0; i < query.Length; i++) query[i] ^= key[i % key.Length];
        return Encoding.UTF8.GetString(query).Contains("pid=")
            && parts["_2"] == Digest(Encoding.UTF8.GetBytes(parts["_1"]))
            && (body.Length == 0 ? !parts.ContainsKey("_3") : parts["_3"] == Digest(body));

        static string Digest(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));
    }

    private async System.Threading.Tasks.Task Serve()
    {
        while (listener_.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await listener_.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            using var body = new MemoryStream();
            await context.Request.InputStream.CopyToAsync(body);
            string url = context.Request.Url!.PathAndQuery;
            lock (Requests) Requests.Add((url, body.ToArray()));
            try
            {
                if (Answer(url, body.ToArray()) is not { } reply) continue;
                if (MovedTo != null) (context.Response.StatusCode, context.Response.RedirectLocation) = ((int)HttpStatusCode.TemporaryRedirect, MovedTo);
                if (BreaksOff) context.Response.ContentLength64 = reply.Length + 100;
                context.Response.OutputStream.Write(reply);
                if (BreaksOff)
                {
                    context.Response.Abort();
                    continue;
                }
            }
            catch (IOException)
            {
                context.Response.StatusCode = (int)HttpStatusCode.InternalServerError;
            }
            catch (HttpListenerException)
            {
                // Nobody waits for the reply any longer.
                continue;
            }
            context.Response.Close();
        }
    }

    public void Dispose() => listener_.Close();
}
