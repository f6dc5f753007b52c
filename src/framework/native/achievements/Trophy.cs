/*
 * Keeps in memory when each trophy was unlocked. StartAchievementSystem fills the store ids and
 * SetData creates the records; both then renew the cached platinum state, on which LimitNum
 * depends. Unlock, IsUnlock and GetUnlockPoint(int) test an id against LimitNum before they look
 * up its record through Find. Until SetData has run there are no records, so Unlock changes
 * nothing.
 */
using java.lang;

namespace lumet.tarn.native;

/// <summary>The trophies of consoles and desktop stores. The game's own trophies are another thing.</summary>
public static class Trophy
{
    public const int TROPHY_GRADE_BRONZE = 0, TROPHY_GRADE_SILVER = 1, TROPHY_GRADE_GOLD = 2, TROPHY_GRADE_PLATINUM = 3, TROPHY_GRADE_MAX = 4;
    public const int PLATINUM_UNKNOWN = -1, PLATINUM_DISABLE = 0, PLATINUM_ENABLE = 1;

    private const int LimitPlatinum = 128, LimitXbox = 100, Limit = 6, PlatinumSet = 19, Ids = 100;
    /// <summary>
    /// Stands in getDate_ for "not unlocked"; any other value is the time of unlocking in
    /// milliseconds.
    /// </summary>
    private const long Locked = -1;

    public sealed class TrophyData
    {
        public int id_, grade_;
        public bool hide_;
        public string title_ = "", explain_ = "";
        public long getDate_ = Locked;

        /// <summary>
        /// Takes id, grade, hidden flag ("1" is hidden), title and explanation, separated by tabs.
        /// With fewer than five fields just the id is read: "7" gives id 7, grade 0 and empty
        /// texts.
        /// </summary>
        public TrophyData(string record)
        {
            string[] fields = StringUtil.Split(record, "\t");
            id_ = int.Parse(fields[0].Trim());
            if (fields.Length < 5) return;
            (grade_, hide_, title_, explain_) = (int.Parse(fields[1].Trim()), fields[2].Trim() == "1", fields[3].Trim(), fields[4].Trim());
        }
    }

    /// <summary>What the store calls each trophy.</summary>
    public static readonly string?[] STEAM_ACHIEVEMENT_IDS = new string?[Ids];

    private static int[] trophyPoints_ = [3, 6, 18, 36];
    private static int platinumState_ = PLATINUM_UNKNOWN;
    private static TrophyData[]? trophyDatas_;

    /// <summary>
    /// The platinum test comes first, so its limit also wins on Xbox.
    /// </summary>
    public static int LimitNum => IsPlatinum(false) ? LimitPlatinum : Config.IsXbox() ? LimitXbox : Limit;

    public static void Clear() { }
    public static void Lock(int trophyId) { }

    /// <summary>Whether the game has a trophy for getting all others.</summary>
    public static bool IsPlatinum(bool reCheck)
    {
        // The answer is cached until reCheck asks for a new one. Platinum needs exactly 19
        // records, or an id list whose place 0 is null while place 1 is filled.
        if (reCheck || platinumState_ == PLATINUM_UNKNOWN)
            platinumState_ = trophyDatas_?.Length == PlatinumSet || STEAM_ACHIEVEMENT_IDS[0] == null && !string.IsNullOrEmpty(STEAM_ACHIEVEMENT_IDS[1])
                ? PLATINUM_ENABLE : PLATINUM_DISABLE;
        return platinumState_ == PLATINUM_ENABLE;
    }

    public static bool IsEnable() => (Platforms)Config.Platform is Platforms.PS4 or Platforms.x86;

    private static TrophyData? Find(int trophyId, string caller)
    {
        // The caller's name serves the log alone. As uint, −1 becomes 4294967295, so a single
        // comparison rejects negative ids too.
        if (trophyDatas_ == null) Log.Info($"Trophy.{caller}({trophyId})    [ERROR]Not Set Data");
        return trophyDatas_ != null && (uint)trophyId < (uint)trophyDatas_.Length ? trophyDatas_[trophyId] : null;
    }

    public static void Unlock(int trophyId, bool checkOnetime)
    {
        if (trophyId >= LimitNum || !IsEnable() || Find(trophyId, nameof(Unlock)) is not { } trophy) return;
        bool isKnown = trophy.getDate_ != Locked;
        // A repeated call keeps the first time; checkOnetime merely adds a word to the log.
        if (!isKnown) trophy.getDate_ = JSystem.CurrentTimeMillis();
        Log.Info($"Trophy.Unlock({trophyId})" + (checkOnetime && isKnown ? "    ALREADY" : ""));
    }

    /// <summary>
    /// Ids from LimitNum on count as unlocked, so shouldUnlock refuses them: with a limit of 6, id
    /// 6 gives true at once.
    /// </summary>
    public static bool IsUnlock(int trophyId) => trophyId >= LimitNum || IsEnable() && Find(trophyId, nameof(IsUnlock)) is { getDate_: not Locked };

    public static string? GetAchievementId(int trophyId) => (uint)trophyId < Ids && STEAM_ACHIEVEMENT_IDS[trophyId] is { Length: > 0 } id ? id : null;

    public static int GetAchievementIndex(string id) => Array.IndexOf(STEAM_ACHIEVEMENT_IDS, id);

    // Offered, but not used by this game.

    public static void Initialise() { }
    public static void Terminate() { }
    public static void Update() { }

    public static void SetData(int trophyMax)
    {
        if (trophyMax < 1) return;
        // New records replace the old ones, and their unlock times are lost.
        trophyDatas_ = new TrophyData[trophyMax];
        for (int i = 0; i < trophyMax; i++) trophyDatas_[i] = new TrophyData(i.ToString());
        IsPlatinum(true);
    }

    public static TrophyData[]? GetData() => trophyDatas_;

    public static void SetPoints(int[] points)
    {
        // GetGradePoint needs one number for each of the four grades. The caller's array itself is
        // kept, not a copy.
        if (points.Length == TROPHY_GRADE_MAX) trophyPoints_ = points;
        else Log.Info($"Trophy.SetPoints[ERROR]    points.Length = {points.Length}(MISMATCH)");
    }

    public static void StartAchievementSystem(string?[] achievementIds)
    {
        // A shorter list leaves the remaining places as they were; ids beyond the hundredth are
        // dropped.
        Array.Copy(achievementIds, STEAM_ACHIEVEMENT_IDS, Math.Min(achievementIds.Length, Ids));
        IsPlatinum(true);
    }

    public static bool shouldUnlock(int trophyId) => IsEnable() && !IsUnlock(trophyId);

    /// <summary>
    /// The remainder keeps larger grades inside the table: 5 becomes 1, which is 6 points by
    /// default.
    /// </summary>
    public static int GetGradePoint(int grade) => trophyPoints_[grade % TROPHY_GRADE_MAX];

    public static int GetUnlockPoint(int trophyId) =>
        trophyId < LimitNum && Find(trophyId, "_getUnlockPoint") is { getDate_: not Locked } trophy ? GetGradePoint(trophy.grade_) : 0;

    public static int GetUnlockPoint()
    {
        // Called for its log message when no data is set; the result isn't needed.
        Find(trophyId: -1, "_getUnlockPoint");
        int sum = 0;
        foreach (TrophyData trophy in trophyDatas_ ?? [])
            if (trophy.getDate_ != Locked) sum += GetGradePoint(trophy.grade_);
        return sum;
    }
}
