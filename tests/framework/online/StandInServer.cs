using System.Net;
using System.Net.Sockets;

namespace tests.online;

/// <summary>A server on this machine that answers as it's told, and remembers what it was asked.</summary>
internal sealed class StandInServer : IDisposable
{
    private readonly HttpListener listener_ = new();

    public StandInServer()
    {
        var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        int port = ((IPEndPoint)probe.LocalEndpoint).Port;
        probe.Stop();
        Address = $"http://127.0.0.1:{port}/";
        listener_.Prefixes.Add(Address);
        listener_.Start();
        _ = Serve();
    }

    public string Address { get; }

    public List<(string Url, byte[] Body)> Requests { get; } = [];

    /// <summary>The reply to an address and a body; null never answers, an error is a failure of the server.</summary>
    public Func<string, byte[], byte[]?> Answer { get; set; } = (_, _) => "OK\n"u8.ToArray();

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
                context.Response.OutputStream.Write(reply);
            }
            catch (IOException)
            {
                context.Response.StatusCode = (int)HttpStatusCode.InternalServerError;
            }
            context.Response.Close();
        }
    }

    public void Dispose() => listener_.Close();
}
