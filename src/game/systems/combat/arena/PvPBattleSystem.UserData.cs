using model.battle;

namespace ecs;

public sealed partial class PvPBattleSystem
{
    /// <summary>The opponents that the game remembers, one for each of these purposes.</summary>
    public enum PvPCache
    {
        Select = 0,
        /// <summary>The opponent who waits on the map. The server has found them, and the player hasn't chosen them.</summary>
        Random = 1,
        Target = 2,
        /// <summary>The opponent of the present battle.</summary>
        Versus = 3,
        /// <summary>The opponent who will wait on the map after the present one.</summary>
        NextRand = 4,
    }

    /// <summary>An opponent of the arena.</summary>
    public struct PvPUserData
    {
        public int friendId;
        public string? name;
        /// <summary>The opponent's class in the arena.</summary>
        public int battleRank;
        /// <summary>The team as it was uploaded.</summary>
        public byte[]? data;
        public int win;
        public int lose;
        /// <summary>The treasure for beating this opponent.</summary>
        public int rewardId;
        public bool isValidReward;
        public bool isRevengeAtk;
        /// <summary>The player's town near which the opponent stands; -1 for none.</summary>
        public long townId;
        /// <summary>The team, rebuilt to be shown.</summary>
        public TeamMember dispTeam_;

        public readonly bool IsAlive => friendId > 0;

        public void Clear() => friendId = -1;
    }
}
