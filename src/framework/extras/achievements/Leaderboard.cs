/*
 * Keeps the table of rankings and turns a position in it into the key that LumetPlugin takes.
 * SetData must come first: until then GetKey and GetAllKey give an empty text, so Send sends
 * nothing and StartRankingLoad returns false. After StartRankingLoad has handed over the joined
 * keys, IsEndRankingLoad and GetResultRankingLoad pass on what the plugin reports.
 */
namespace lumet.tarn.native;

/// <summary>Rankings of a phone's game service.</summary>
public static class Leaderboard
{
    public const int RESULT_CONNECTING = -1, RESULT_ERROR = -2, RESULT_ERROR_OS = -3, RESULT_ERROR_NODATA = -4, RESULT_ERROR_CLOSE = -5;

    public sealed class LeaderboardData
    {
        public int id_, score_, ranking_;
        public string key_ = "", title_ = "";
        public long date_ = -1;
        public bool enable_ = true;

        public LeaderboardData(string record)
        {
            // Fields are id, key, flag and title, and only the id is required. "3\tabc\t0\tTop"
            // gives id 3, key "abc", disabled, title "Top"; "3" alone stays enabled with an empty
            // key. An id that isn't a number throws.
            string[] fields = StringUtil.Split(record, "\t");
            id_ = int.Parse(fields[0].Trim());
            if (fields.Length > 1) key_ = fields[1].Trim();
            if (fields.Length > 2) enable_ = fields[2].Trim() != "0";
            if (fields.Length > 3) title_ = fields[3].Trim();
        }
    }

    private static LeaderboardData[]? leaderboardDatas_;

    public static void SetData(string[]? leaderboards)
    {
        // Null keeps the table that was set before.
        if (leaderboards != null) leaderboardDatas_ = Array.ConvertAll(leaderboards, record => new LeaderboardData(record));
    }

    public static LeaderboardData[]? GetData() => leaderboardDatas_;

    public static bool IsLogin() => LumetPlugin.IsAuthenticateNativeUser();
    public static void Show() => LumetPlugin.ShowScores();

    public static string GetKey(int leaderboardId)
    {
        string error = "Not Set Data";
        if (leaderboardDatas_ != null)
        {
            // The position in the table counts here, not id_. As uint a negative position becomes
            // a huge number, so one comparison catches both ends.
            if ((uint)leaderboardId >= (uint)leaderboardDatas_.Length) error = $"Array Over({leaderboardId}/{leaderboardDatas_.Length})";
            else if (leaderboardDatas_[leaderboardId].enable_) return leaderboardDatas_[leaderboardId].key_;
            else error = "Flag Disable";
        }
        Log.Info($"Leaderboard.GetKey( {leaderboardId} )    [ERROR]{error}");
        return "";
    }

    /// <summary>The keys of all rankings in use, separated by "|". The text also begins with "|" when the first ranking isn't in use.</summary>
    public static string GetAllKey()
    {
        string keys = "";
        for (int i = 0; i < leaderboardDatas_?.Length; i++)
            if (leaderboardDatas_[i] is { enable_: true, key_: not "" } board) keys += (i == 0 ? "" : "|") + board.key_;
        if (leaderboardDatas_ != null) Log.Info($"GetAllKey({keys})");
        return keys;
    }

    public static void Send(int leaderboardId, int score)
    {
        // GetKey has already logged the reason when the key is empty because of a bad position, a
        // disabled ranking or missing data.
        if (GetKey(leaderboardId) is not { Length: > 0 } key) return;
        Log.Info($"Leaderboard.SendS( {key} / {score} )");
        LumetPlugin.SendScore(key, score);
    }

    public static bool StartRankingLoad()
    {
        string keys = GetAllKey();
        Log.Info($"StartRankingLoad({keys})");
        if (keys == "") return false;
        LumetPlugin.StartRankingLoad(keys);
        return true;
    }

    public static int IsEndRankingLoad() => LumetPlugin.IsEndRankingLoad();
    public static string GetResultRankingLoad() => LumetPlugin.GetResultRankingLoad();
}
