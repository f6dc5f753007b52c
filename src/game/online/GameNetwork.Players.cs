using System.Buffers.Binary;
using java.lang;
using lumet.tarn.system;
using system.friend.ui;

namespace system;

// Rankings, and players who aren't friends yet.
public sealed partial class GameNetwork
{
    private static string Own => LumetBase.MakeQuery("friendid", zq.GetFriendId());

    /// <summary>Sends the day's score for the ranking. Answers −1 if that failed, else the number in the server's reply.</summary>
    public int SendBattleRanking(long score, int dayNum) => !CanConnect() || dayNum == -1 ? -1 : Try("The battle score isn't sent.", otherwise: -1, () =>
    {
        byte[] body = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64BigEndian(body, score);
        return ReadRecords("SendBattleRanking",
            LumetBase.Connect("battle_score/set_battle_score_ranking.php" + Own + LumetBase.MakeQuery("daynum", dayNum), body)) is [[var answer, ..]]
            ? JInteger.ParseInt(answer) : -1;
    });

    /// <summary>The ranking of a day: [the player's place, the player's points, how many took part]; null when it isn't known.</summary>
    public int[]? RecvBattleScoreRanking(int dayNum) => !CanConnect() || dayNum == -1 ? null : Try<int[]?>("The battle scores can't be fetched.", null, () =>
    {
        return ReadRecords("RecvBattleScoreRanking",
            LumetBase.Connect("battle_score/get_battle_score_ranking.php" + Own + LumetBase.MakeQuery("daynum", dayNum))) is [{ Length: 3 } fields]
            ? Array.ConvertAll(fields, JInteger.ParseInt) : null;
    });

    private static string[][] ReadRecords(string name, byte[]? reply)
    {
        if (Config.DEBUG) Log.Info($"[{name}] recv = {(reply == null ? "" : JString.New(reply))}");
        return GetServerData(reply);
    }

    /// <summary>Players whom the shop for trial friends offers.</summary>
    public List<FriendData.Friend> TrialFriendList(int max)
    {
        List<FriendData.Friend> found = [];
        if (!CanConnect() || !FriendData.GetInstance().CheckRegistFriend()) return found;
        try
        {
            found.AddRange(FriendData.ReadFriends(LumetBase.Connect("friend/friend_trial_list.php" + LumetBase.MakeQuery("max", max))));
        }
        catch (Exception e)
        {
            Lib.Log(e.Message);
        }
        return found;
    }
}
