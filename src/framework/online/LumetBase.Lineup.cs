namespace lumet.tarn.system;

// The list of games that this one recommends.
public abstract partial class LumetBase
{

    // Offered, but not used by this game.

    private static string LineupScript => GetInstance().GetCommonServer() + "com/cgi/lineup.php";
}
