using lumet.tarn.io;

namespace ext.util;

// Small questions to a server that the game names itself.
public static partial class Lib
{
    private static string? host_;

    public static void SetHost(string host) => host_ = "http://" + host.TrimEnd('/') + "/";

    /// <summary>Waits for the answer.</summary>
    public static byte[] ConnectPHP(string cgi)
    {
        string platform = Config.APPLI_TYPE switch { Config.APPLITYPE_ANDROID => "android", Config.APPLITYPE_DOCOMO => "docomo", Config.APPLITYPE_SOFTBANK => "softbank", _ => "" };
        return Http.Connect($"{host_}{platform}/gm{Config.PID}/cgi/{cgi}", null, false);
    }
}
