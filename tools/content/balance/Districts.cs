using content.check;
using data;

namespace content.balance;

/// <summary>
/// The hundred districts. They wind outwards from the first land in the lower right corner, ring by ring; each ring is
/// stronger than the one inside it. Comments in the table are written by hand, and are kept when its rows are calculated anew.
/// </summary>
internal static class Districts
{
    private const int Home = 9, WithLargeLandlords = 36, FarSea = 97;
    /// <summary>
    /// From this district on Dozers and fog bring extra points, as the level of the land alone no longer brings enough for a town's next rank. Landlords are
    /// stronger there, too.
    /// </summary>
    private const int FarFrom = 36;
    /// <summary>The first district with new landlords, and the last of all, where The Big Yawn sleeps.</summary>
    private const int WithNewLandlords = 50, Last = 99;

    /// <summary>Every district of level 1 has this cave. Two beginners can win there.</summary>
    private static int FirstCave => TableSet.GetId<DungeonData>("The Doorstep");

    /// <summary>The landlords of the districts near the place where the realm begins, one for each kind of land.</summary>
    private static readonly string[] firstLandlords_ =
        ["", "", "Sir Mowsalot", "Lost Luggage", "Mount Grumpy", "Hot Potato", "Blizzeard", "Lady Puddle"];

    /// <summary>The landlords that take turns in the far districts of each kind of land, the new ones first.</summary>
    private static readonly string[][] landlords_ =
    [
        [],
        [],
        ["Watering Can't", "Garden Party", "The Loft", "Grand Clutter"],
        ["Castle Crumble", "The Low Tidy", "Lost Luggage"],
        ["Grand Pianope", "The Cellar", "Mount Grumpy"],
        ["Birthdaze Cake", "Chief Furnace", "Hot Potato"],
        ["Winter o'Clock", "Deep Freezer", "Blizzeard"],
        ["Endless Rinse", "The Big Drip", "Lady Puddle"],
    ];

    /// <summary>The land's levels from which on landlords have followers. Three people without training have to be able to win the first districts.</summary>
    private const int WithFollowers = 9, WithMoreFollowers = 28;

    /// <summary>The kind of land by district.</summary>
    private const string Lands = "1222222222223222222333444222336444442223366644444222336666644444222336665666777772223366655566677777";

    /// <summary>The first district of each ring, its level, and by how much the level rises with each further district of the ring.</summary>
    private static readonly (int First, int Level, int Step)[] rings_ =
        [(9, 7, -1), (16, 9, 2), (25, 28, 2), (36, 50, 1), (49, 64, 1), (64, 80, 1), (81, 98, 1)];

    private static readonly int[] townRights_ = [16, 24, 33, 45, 54, 66, 77, 90];

    /// <summary>By district, the job of somebody who joins when it's won. The further out, the better they fight.</summary>
    private static readonly Dictionary<int, string> newcomers_ = new()
    {
        [12] = "Doctor",
        [20] = "Archer",
        [29] = "Knight",
        [36] = "Captain",
        [40] = "Longboater",
        [43] = "Wand Clerk",
        [47] = "Walking Closet",
        [50] = "Duellist",
        [53] = "Marshal",
        [57] = "Rager",
        [60] = "Old Ringer",
        [63] = "Storm Clerk",
        [68] = "Sky Lancer",
        [71] = "Pathfinder",
        [74] = "Isle Shield",
        [80] = "Weather Chief",
        [83] = "Living Legend",
        [85] = "Sage",
        [88] = "Marshal",
        [92] = "Isle Shield",
        [95] = "Sky Lancer",
        [99] = "Gift Uncle",
    };

    /// <summary>Old buildings that lie under the fog.</summary>
    private static readonly Dictionary<int, string> secrets_ =
        new() { [11] = "Old Bath", [24] = "Talkative Well", [35] = "Moon Dial", [48] = "Wishing Pump" };

    public static IEnumerable<TableRow> GetRows() => Enumerable.Range(0, Lands.Length).Select(id => id < Home ? GetHome(id) : GetDistrict(id));

    private static TableRow GetHome(int id) => new()
    {
        ["id"] = id,
        ["initState"] = AreaData.STATE_EXPLORED,
        ["terrain"] = GetLand(id),
        ["group"] = 0,
        ["level"] = 1,
        ["bossLevel"] = 0,
        ["extraStamina"] = 0,
        ["boss"] = -1,
        ["followersNum"] = 0,
        ["rewardType"] = AreaData.REWARD_NONE,
        ["jobId"] = -1,
        ["gender"] = 0,
        ["treasureId"] = -1,
        ["secretChipId"] = -1,
        ["materialPoints"] = new int[6],
        ["townExpEnemy"] = 2,
        ["townExpCloud"] = 2,
        ["dungeonId"] = FirstCave,
        ["comment"] = "",
    };

    private static TableRow GetDistrict(int id)
    {
        int land = GetLand(id), level = GetLevel(id);
        bool isSea = id >= FarSea;
        string? newcomer = newcomers_.GetValueOrDefault(id), secret = secrets_.GetValueOrDefault(id);
        return new()
        {
            ["id"] = id,
            ["initState"] = isSea ? AreaData.STATE_UNPLAYABLE : AreaData.STATE_CLOSED,
            ["terrain"] = land,
            ["group"] = isSea ? 1 : 0,
            ["level"] = level,
            // Landlords of the outer rings are stronger than their land, so people reach them some time before they can beat them.
            ["bossLevel"] = level + Math.Min(level / 4, 2) + level / 10 + (id < FarFrom ? 0 : level / 8) + level * GetMight(id) / 100,
            ["extraStamina"] = level / 6,
            ["boss"] = TableSet.GetId<MonsterData>(GetLandlord(id)),
            ["followersNum"] = level < WithFollowers ? 0 : level < WithMoreFollowers ? 1 : Math.Min(2 + level / 40, 12),
            ["rewardType"] = townRights_.Contains(id) ? AreaData.REWARD_TOWN : newcomer != null ? AreaData.REWARD_JOB : AreaData.REWARD_NONE,
            ["jobId"] = newcomer == null ? -1 : TableSet.GetId<JobData>(newcomer),
            ["gender"] = newcomer == null ? 0 : id % 2,
            ["treasureId"] = id % 3 == 0 ? TableSet.GetId<TreasureData>("Old Strongbox " + (int)Math.Sqrt(id)) : -1,
            ["secretChipId"] = secret == null ? -1 : TableSet.GetId<MapChipData>(secret),
            ["materialPoints"] = GetYield(id),
            ["townExpEnemy"] = 2 + level / 5 + Math.Max(id - FarFrom, 0) / 4,
            ["townExpCloud"] = 3 + level / 20 + Math.Max(id - FarFrom, 0) / 16,
            ["dungeonId"] = level == 1 ? FirstCave : land - 1,
            ["comment"] = TableSet.Find<AreaData>(id)?.comment ?? "",
        };
    }

    /// <summary>
    /// How much stronger a far landlord is than others, in percent of the land's level: even the strongest people lose there now and then, unless somebody
    /// helps them.
    /// </summary>
    private static int GetMight(int id) => 4 * Math.Clamp(id - WithNewLandlords, 0, 14) + 3 * Math.Max(id - 85, 0);

    private static string GetLandlord(int id)
    {
        if (id == Last) return "The Big Yawn";
        int land = GetLand(id);
        if (id < WithLargeLandlords) return firstLandlords_[land];
        int from = id < WithNewLandlords ? WithLargeLandlords : WithNewLandlords;
        string[] known = id < WithNewLandlords ? landlords_[land][1..] : landlords_[land];
        return known[Enumerable.Range(from, id - from).Count(earlier => GetLand(earlier) == land) % known.Length];
    }

    /// <summary>How many pieces a district adds to each find, by material. Late districts add more, as the halls of high ranks cost a lot.</summary>
    private static int[] GetYield(int id) => [0, .. new[] { 500, 500, 600, 800, 1200 }.Select(share => id * id / share)];

    private static int GetLand(int id) => Lands[id] - '0';

    private static int GetLevel(int id)
    {
        (int first, int level, int step) = rings_.Last(ring => ring.First <= id);
        return level + step * (id - first);
    }
}
