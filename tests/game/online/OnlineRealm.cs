/*
 * Runs a game against one StandInServer by pointing the save, support and common addresses at it,
 * and puts these back at the end. Realm and Server are made by initialisers, so both exist when
 * the constructor's body needs them.
 */
using lumet.tarn.system;

namespace tests.online;

/// <summary>A running game whose servers are all on this machine.</summary>
internal sealed class OnlineRealm : IDisposable
{
    private readonly (bool, string?, string, string) before_ = (Config.POST_MARK, Config.URL_SP, Deployment.SupportHost, Deployment.CommonHost);

    public OnlineRealm()
    {
        (Config.INTERNET, Config.HTTPS, Config.POST_MARK, LumetBase.OfflineMode) = (true, false, false, false);
        // Get copes with the empty part between "?" and "&": for the key "pid" it returns "25".
        Config.URL_SP = Server.Address + "save.php?&pid=25";
        Deployment.SupportHost = Deployment.CommonHost = Server.Address;
        Realm.Run.Expects<IOException>().Expects<LumetException>();
    }

    public Realm Realm { get; } = new(1);
    public StandInServer Server { get; } = new();

    /// <summary>A parameter of a plain address.</summary>
    public static string? Get(string url, string key) => url.Split('?', '&').FirstOrDefault(part => part.StartsWith(key + "="))?[(key.Length + 1)..];

    public void Dispose()
    {
        Server.Dispose();
        (Config.POST_MARK, Config.URL_SP, Deployment.SupportHost, Deployment.CommonHost) = before_;
        LumetBase.SetOfflineMode(true);
        Realm.Dispose();
    }
}
