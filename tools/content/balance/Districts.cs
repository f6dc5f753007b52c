using content.check;
using data;

namespace content.balance;

/// <summary>
/// The hundred districts. They wind outwards from the first land in the lower right corner, ring by ring; each ring is
/// stronger than the one inside it. Their comments are written by hand and stay.
/// </summary>
internal static class Districts
{
    private const int Home = 9, WithLargeLandlords = 36, FarSea = 97;
    /// <summary>From here on Dozers grow slower than what the towns ask for.</summary>
    private const int FarFrom = 36;
    private const int FirstLandlord = 42, FirstStrongbox = 28;
    /// <summary>From this district on there are landlords whom nobody has met; in the last one lies the one who sleeps longest.</summary>
    private const int WithNewLandlords = 50, Last = 99, BigYawn = 119;

    /// <summary>Who takes turns in the far districts of a kind of land, the new ones first.</summary>
    private static readonly int[][] landlords_ = [[], [], [69, 45, 43, 42], [70, 47, 46], [71, 49, 48], [72, 51, 50], [73, 53, 52], [74, 55, 54]];
    /// <summary>Levels. Three people without training have to be able to win the first districts.</summary>
    private const int WithFollowers = 9, WithMoreFollowers = 28;

    /// <summary>The kind of land by district.</summary>
    private const string Lands = "1222222222223222222333444222336444442223366644444222336666644444222336665666777772223366655566677777";

    /// <summary>First district of a ring, its level, and how much each further one adds.</summary>
    private static readonly (int First, int Level,
        int Step)[] rings_ = [(9, 7, -1), (16, 9, 2), (25, 28, 2), (36, 50, 1), (49, 64, 1), (64, 80, 1), (81, 98, 1)];

    private static readonly int[] townRights_ = [16, 24, 33, 45, 54, 66, 77, 90];

    /// <summary>Somebody who joins when their district is won. The further out, the better they fight.</summary>
    private static readonly Dictionary<int, int> jobs_ = new()
    {
        [12] = 28,
        [20] = 34,
        [29] = 31,
        [36] = 12,
        [40] = 37,
        [43] = 17,
        [47] = 32,
        [50] = 36,
        [53] = 13,
        [57] = 45,
        [60] = 41,
        [63] = 18,
        [68] = 44,
        [71] = 43,
        [74] = 14,
        [80] = 19,
        [83] = 39,
        [85] = 40,
        [88] = 13,
        [92] = 14,
        [95] = 44,
        [99] = 42,
    };

    private static readonly Dictionary<int, int> secrets_ = new() { [11] = 163, [24] = 164, [35] = 165, [48] = 166 };

    public static IEnumerable<object[]> GetRows() => Enumerable.Range(0, Lands.Length).Select(id => id < Home ? GetHome(id) : GetDistrict(id));

    private static object[] GetHome(int id) =>
        [id, AreaData.STATE_EXPLORED, GetLand(id), 0, 1, 0, 0, -1, 0, AreaData.REWARD_NONE, -1, 0, -1, -1, new int[6], 2, 2, GetLand(id) - 1, ""];

    private static object[] GetDistrict(int id)
    {
        int land = GetLand(id), level = GetLevel(id);
        bool isTown = townRights_.Contains(id), isSea = id >= FarSea;
        int job = jobs_.GetValueOrDefault(id, defaultValue: -1);
        return
        [
            id,
            isSea ? AreaData.STATE_UNPLAYABLE : AreaData.STATE_CLOSED,
            land,
            isSea ? 1 : 0,
            level,
            // In the outer rings people get to the landlords sooner than past them.
            level + Math.Min(level / 4, 2) + level / 10 + (id < FarFrom ? 0 : level / 8),
            level / 6,
            GetLandlord(id),
            level < WithFollowers ? 0 : level < WithMoreFollowers ? 1 : Math.Min(2 + level / 40, 12),
            isTown ? AreaData.REWARD_TOWN : job >= 0 ? AreaData.REWARD_JOB : AreaData.REWARD_NONE,
            job,
            job >= 0 ? id % 2 : 0,
            id % 3 == 0 ? FirstStrongbox + (int)Math.Sqrt(id) - 3 : -1,
            secrets_.GetValueOrDefault(id, defaultValue: -1),
            GetYield(id),
            2 + level / 5 + Math.Max(id - FarFrom, 0) / 4,
            3 + level / 20 + Math.Max(id - FarFrom, 0) / 16,
            land - 1,
            TableSet.Find<AreaData>(id)?.comment ?? "",
        ];
    }

    private static int GetLandlord(int id)
    {
        if (id == Last) return BigYawn;
        int land = GetLand(id);
        if (id < WithLargeLandlords) return FirstLandlord + 2 * (land - 1);
        int from = id < WithNewLandlords ? WithLargeLandlords : WithNewLandlords;
        int[] known = id < WithNewLandlords ? landlords_[land][1..] : landlords_[land];
        return known[Enumerable.Range(from, id - from).Count(earlier => GetLand(earlier) == land) % known.Length];
    }

    /// <summary>What each pick brings besides: the halls of high ranks cost a lot.</summary>
    private static int[] GetYield(int id) => [0, .. new[] { 500, 500, 600, 800, 1200 }.Select(share => id * id / share)];

    private static int GetLand(int id) => Lands[id] - '0';

    private static int GetLevel(int id)
    {
        (int first, int level, int step) = rings_.Last(ring => ring.First <= id);
        return level + step * (id - first);
    }
}
