/*
 * Answers calls about trophies, sign-in, rankings and achievements with constants or empty bodies,
 * so that callers can run unchanged without such a service. Nothing is remembered between calls.
 */
namespace lumet.tarn.native;

// No game service stands behind these: nobody is signed in, and a ranking never comes. Don't wait for one.
public static partial class LumetPlugin
{
    public static void TrophyInitialise() { }
    public static void TrophyTerminate() { }
    public static void TrophyUnlock(int trophyId) { }
    /// <summary>
    /// Stays false even after TrophyUnlock with the same id, as that call records nothing.
    /// </summary>
    public static bool TrophyIsUnlock(int trophyId) => false;

    public static void AuthenticateNativeUser() { }
    public static bool IsAuthenticateNativeUser() => false;
    public static string? GetAuthenticateNativeUserName() => null;
    /// <summary>
    /// Callers must cope with null here, as with the name.
    /// </summary>
    public static Image? GetAuthenticateNativeUserImage() => null;

    public static void ShowScores() { }
    public static void SendScore(string key, long score) { }
    public static void StartRankingLoad(string keys) { }
    public static int IsEndRankingLoad() => Leaderboard.RESULT_CONNECTING;
    public static string GetResultRankingLoad() => "";

    public static void AchievementShow() { }
    public static void AchievementLoad() { }
    public static void AchievementSend(string key, int progress) { }
    public static void AchievementResetAll() { }
}
