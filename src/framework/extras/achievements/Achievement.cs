/*
 * Keeps a table of achievements in memory and reports progress on them to LumetPlugin. SetData
 * must run first, since Unlock finds key and unlock time in that table and does nothing without a
 * key. An achievementId is a position in the table; id_ isn't consulted for the lookup.
 */
using java.lang;

namespace lumet.tarn.native;

/// <summary>Achievements of a phone's game service, unlocked by progress.</summary>
public static class Achievement
{
    public const int ACHIEVEMENT_GRADE_BRONZE = 0, ACHIEVEMENT_GRADE_SILVER = 1, ACHIEVEMENT_GRADE_GOLD = 2, ACHIEVEMENT_GRADE_MAX = 3;

    /// <summary>
    /// Stands in getDate_ for not yet unlocked; an unlocked achievement has a time in milliseconds
    /// there.
    /// </summary>
    private const long Locked = -1;
    private const int Whole = 100;

    public sealed class AchievementData
    {
        public int id_;
        public string key_ = "";
        public long getDate_ = Locked;

        public AchievementData(string record)
        {
            string[] fields = StringUtil.Split(record, "\t");
            // The first field must be a number, or int.Parse throws. Without a second field the
            // key stays empty, and Unlock then ignores the achievement.
            id_ = int.Parse(fields[0].Trim());
            if (fields.Length > 1) key_ = fields[1].Trim();
        }
    }

    private static AchievementData[]? achievementDatas_;

    public static void SetData(string[]? achievements)
    {
        // Null keeps the present table. A new one starts with everything locked, as the unlock
        // times live in the replaced objects.
        if (achievements != null) achievementDatas_ = Array.ConvertAll(achievements, record => new AchievementData(record));
    }

    public static AchievementData[]? GetData() => achievementDatas_;

    public static bool IsLogin() => LumetPlugin.IsAuthenticateNativeUser();
    public static void Show() => LumetPlugin.AchievementShow();
    public static void LoadAll() => LumetPlugin.AchievementLoad();

    public static void ResetAll()
    {
        // Clears the times here as well, so that Unlock with checkOnetime reports again after the
        // reset.
        foreach (AchievementData achievement in achievementDatas_ ?? []) achievement.getDate_ = Locked;
        LumetPlugin.AchievementResetAll();
    }

    public static void Unlock(int achievementId, int progress, bool checkOnetime)
    {
        // GetKey returns an empty string without data or for an index out of range, so this test
        // also guards the array access below.
        if (GetKey(achievementId) is not { Length: > 0 } key) return;
        AchievementData achievement = achievementDatas_![achievementId];
        if (checkOnetime && achievement.getDate_ != Locked)
        {
            Log.Info($"Achievement.Unlock( {key} )    ALREADY");
            return;
        }
        progress = Math.Clamp(progress, 0, Whole);
        // Sets the time at full progress and keeps the first one. A progress of 150 is clamped to
        // 100 and unlocks; 40 is sent but leaves the achievement locked.
        if (progress == Whole && achievement.getDate_ == Locked) achievement.getDate_ = JSystem.CurrentTimeMillis();
        Log.Info($"Achievement.Unlock( {key} / {progress} )");
        LumetPlugin.AchievementSend(key, progress);
    }

    public static string GetKey(int achievementId)
    {
        // The cast to uint below checks both ends at once: -1 becomes 4294967295, which is beyond
        // the length of any array.
        if (achievementDatas_ == null) Log.Info($"Achievement.GetKey( {achievementId} )    [ERROR]Not Set Data");
        else if ((uint)achievementId < (uint)achievementDatas_.Length) return achievementDatas_[achievementId].key_;
        else Log.Info($"Achievement.GetKey( {achievementId} )    [ERROR]Array Over({achievementId}/{achievementDatas_.Length})");
        return "";
    }

    public static int GetUnlockPoint() => 0;
    public static int GetUnlockPoint(int achievementId) => 0;
}
