using ecs;
using game.multiplay;

namespace system;

// The arena's requests. Without a server there are no opponents.
public partial class GameNetwork
{
    public List<PvPBattleSystem.PvPUserData> GetSearchPvPDataList(int max) => [];

    /// <summary>The player's own team as it was uploaded.</summary>
    public byte[]? FetchUsersPvPData() => null;

    /// <summary>The attacks on the player's team since a time.</summary>
    public List<BattleLog> ConnectArenaLogList(long timestamp) => [];

    public void ConnectArenaLogInsert(BattleLog log) { }
}
