namespace lumet.tarn.system;

// The list of games that this one recommends.
public abstract partial class LumetBase
{
    private static string LineupScript => GetInstance().GetCommonServer() + "com/cgi/lineup.php";

    /// <summary>A newer list and its time, if there is one.</summary>
    public static byte[][]? ConnectLineupList(string time) =>
        IsUpdateLineup && Connect(LineupScript + MakeQuery("mode", "list") + MakeQuery("time", time), null, true, false) is { Length: > 0 } reply ? reply : null;

    public static byte[][]? ConnectLineupImage(string files) => Connect(LineupScript + MakeQuery("mode", "img") + MakeQuery("files", files), null, true, false);
}
