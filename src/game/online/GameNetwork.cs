using ecs;
using lumet.tarn.ecs;
using lumet.tarn.system;

namespace system;

/// <summary>The game's requests to its server.</summary>
public partial class GameNetwork
{
    private static GameNetwork? instance_;

    public static GameNetwork GetInstance() => instance_ ??= new GameNetwork();

    /// <summary>Whether there's anybody to ask.</summary>
    public static bool CanConnect => !LumetBase.OfflineMode && LumetBase.GetInstance().CheckUserId();

    public bool UpdateUserGameData(Entity? helper, byte[]? campaign = null, byte[]? pvp = null) => false;
    public void UpdateUserGameDataOfDia() { }

    /// <summary>The player's team for the arenas of others.</summary>
    public bool SendPvPTeamData(byte[] send) => UpdateUserGameData(null, null, send);

    /// <summary>−1 when the score wasn't taken.</summary>
    public int SendBattleRanking(long score, int dayNum) => -1;

    /// <summary>The player's place on a day, the points and how many took part; null when it isn't known.</summary>
    public int[]? RecvBattleScoreRanking(int dayNum) => null;

    public bool SendCampaignData(int campaignId) => false;

    /// <summary>The teams of certain players; null without a server.</summary>
    public List<PvPBattleSystem.PvPUserData>? GetSearchPvPUsers(List<int> friendIds) => null;

    /// <summary>Players who aren't friends yet.</summary>
    public List<friend.ui.FriendData.Friend> TrialFriendList(int max) => [];

    // Thanks for helping, by friend; −1 is the player. 0 is the answer when nothing was done.
    public int AddHelperCount(int friendId) => 0;
    public int GetHelperCount(int friendId) => 0;
    public int ResetHelperCount(int friendId) => 0;
}
