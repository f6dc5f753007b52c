using game.multiplay;
using java.lang;
using lumet.tarn.system;
using system.friend.ui;

namespace system;

// Offered, but not used by this game.
public sealed partial class GameNetwork
{
    public void ConnectArenaLogClear()
    {
        if (CanConnect()) LumetBase.Connect(ARENALOG_CGI + LumetBase.MakeQuery("mode", "clear") + Own);
    }

    /// <summary>The team that attacked; null when the server hasn't kept it.</summary>
    public byte[]? ConnectArenaLogData(BattleLog log) =>
        CanConnect() && LumetBase.Connect(ARENALOG_CGI + LumetBase.MakeQuery("mode", "data") + Own + LumetBase.MakeQuery("vs_friendid", log.vsFriendid_)
            + LumetBase.MakeQuery("key", log.key_)) is { Length: > 0 } team ? team : null;

    public bool DebugBecomeFriend(string targetId)
    {
        if (!Config.DEBUG) return false;
        try
        {
            byte[]? reply = LumetBase.Connect("debug/debug_become_friend.php" + Own + LumetBase.MakeQuery("targetFriendid", targetId)
                + LumetBase.MakeQuery("max", FriendData.GetInstance().FRIEND_MAX));
            return reply is { Length: > 0 } && JInteger.ParseInt(JString.New(reply)) != 0;
        }
        catch (Exception e)
        {
            Lib.Log(e.Message);
            return false;
        }
    }

    /// <summary>The first four fields of each player whom the server knows.</summary>
    public List<string[]>? DebugGetFriendList()
    {
        if (!Config.DEBUG) return null;
        List<string[]> players = [];
        try
        {
            if (LumetBase.Connect("debug/debug_get_user_list.php" + Own) is not { Length: > 0 } reply) return null;
            players.AddRange(GetServerData(reply).Select(record => record[..4]));
        }
        catch (Exception e)
        {
            Lib.Log(e.Message);
        }
        return players;
    }

    /// <summary>Unpacks a block whose first byte tells whether it's compressed.</summary>
    public static byte[]? ExpandFileData(byte[]? value) => value is not { Length: > 0 } ? value : value[0] == 1 ? Compressor.Expand(value[1..]) : value[1..];
}
