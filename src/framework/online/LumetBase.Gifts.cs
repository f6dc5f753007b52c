using System.Globalization;
using System.Text;

namespace lumet.tarn.system;

// Gifts for a code, and language packs that players write.
public abstract partial class LumetBase
{
    private static string LangPackScript => GetInstance().GetCommonServer() + "com/cgi/langpack.php";

    /// <summary>What a code brings, one gift a line. Each code is good only once.</summary>
    public static string[] ConnectGift(string pw) =>
        OfflineMode ? [] : GetText(Connect("gift.php" + MakeQuery("pw", pw)))
            .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Whether the server lacks this file of texts to translate.</summary>
    public static bool ConnectLangPackCheck(string file, int ver, int hash) =>
        int.Parse(GetText(Connect(LangPackScript + MakeQuery("mode", "check") + MakePackQuery(file, ver, hash))), CultureInfo.InvariantCulture) == 1;

    public static void ConnectLangPackSet(string file, int ver, int hash, string data) =>
        Connect(LangPackScript + MakeQuery("mode", "set") + MakePackQuery(file, ver, hash), Encoding.UTF8.GetBytes(data));

    private static string MakePackQuery(string file, int ver, int hash) => MakeQuery("file", file) + MakeQuery("ver", ver) + MakeQuery("hash", hash);

    /// <summary>Opens the page where a pack is translated.</summary>
    public static bool ConnectLangPackWeb(string file, string? copyFile) =>
        Canvas.OpenBrowser(LangPackScript + "?file=" + Shrink(file) + (copyFile == null ? "" : "&file2=" + Shrink(copyFile)));

    private static string Shrink(string name) => name.Replace(" ", "").Replace("\u3000", "");

    private static string GetText(byte[]? reply) => Encoding.UTF8.GetString(reply ?? []).TrimStart('\uFEFF');
}
