namespace lumet.tarn.system;

// The list of games that this one recommends.
public abstract partial class LumetBase
{
    private static string LineupScript => GetInstance().GetCommonServer() + "com/cgi/lineup.php";
}
