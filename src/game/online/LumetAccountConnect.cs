using System.Text;
using java.lang;
using lumet.tarn.system;
using system.form;

namespace system;

/// <summary>The player's account remembers which transfer is under way, so that nobody has to type its code.</summary>
public sealed class LumetAccountConnect
{
    private const string NONE = "-99";
    private const int FIELDS = 3;

    private static LumetAccountConnect? instance_;

    private LumetAccountConnect()
    {
    }

    public static LumetAccountConnect GetInstance() => instance_ ??= new LumetAccountConnect();

    /// <summary>Lets the account remember the code of a transfer. False without an account.</summary>
    public bool SendLumetAccountMigData(string passward) => Ask(LumetBase.MakeQuery("mode", "start") + LumetBase.MakeQuery("pw", passward)) is { Length: > 0 };

    /// <summary>The transfer that the account remembers: the old device's player, the code, and when it began, in seconds. Null when there's none.</summary>
    public string[]? GetLumetAccountMigData() =>
        Ask(LumetBase.MakeQuery("mode", "read")) is { Length: > 0 } reply && JString.New(reply) is var text && text != NONE
            && text.Split(',') is { Length: FIELDS } fields ? fields : null;

    private static byte[]? Ask(string query)
    {
        if (!LoginForm.IsLogined()) return null;
        try
        {
            return LumetBase.Connect(Config.LUMET_ACOUNT_SERVER + "external_lumetgame/lumetgame_migration.php" + query,
                Encoding.UTF8.GetBytes(LoginForm.GetUsrObjId()));
        }
        catch (Exception e)
        {
            Log.Info("The account can't be asked.", e);
            return null;
        }
    }
}
