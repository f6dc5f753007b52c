namespace data;

public sealed partial class AreaData
{
    public const int STATE_EXPLORED = 0;
    public const int STATE_OPENED = 1;
    public const int STATE_CLOSED = 2;
    public const int STATE_UNPLAYABLE = 3;

    public const int REWARD_NONE = 0;
    public const int REWARD_TOWN = 1;
    public const int REWARD_JOB = 2;

    /// <summary>The area's state at the start of a game.</summary>
    public int initState { get; set; }
    /// <summary>The area's terrain kind, compared with the terrain rows' type.</summary>
    public int terrain { get; set; }
    public int group { get; set; }
    /// <summary>The level of the area's monsters. It also decides which treasures are found there, and which surveys and collections are possible.</summary>
    public int level { get; set; }
    public int bossLevel { get; set; }
    /// <summary>Extra stamina that sending residents into the area costs.</summary>
    public int extraStamina { get; set; }
    /// <summary>Monster row of the area's boss.</summary>
    public int boss { get; set; }
    /// <summary>Number of followers that accompany the boss.</summary>
    public int followersNum { get; set; }
    /// <summary>Reward for opening the area.</summary>
    public int rewardType { get; set; }
    /// <summary>Job row of the resident gained with REWARD_JOB.</summary>
    public int jobId { get; set; }
    public int gender { get; set; }
    /// <summary>Treasure row of the chest placed in the area while it is unexplored; -1 none.</summary>
    public int treasureId { get; set; }
    /// <summary>Map chip made available when the area opens; -1 none.</summary>
    public int secretChipId { get; set; }
    /// <summary>Extra material in each pile that a harvest in the area brings, indexed by material type; added to the terrain's amount.</summary>
    public int[] materialPoints { get; set; } = null!;
    /// <summary>Experience that a town gets when one of its residents defeats an enemy in the area.</summary>
    public int townExpEnemy { get; set; }
    /// <summary>Experience that a town gets for each cell of the area that its residents clear of smoke.</summary>
    public int townExpCloud { get; set; }
    /// <summary>Dungeon row of the area's dungeon.</summary>
    public int dungeonId { get; set; }
    public string comment { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        initState = row.GetInt();
        terrain = row.GetInt();
        group = row.GetInt();
        level = row.GetInt();
        bossLevel = row.GetInt();
        extraStamina = row.GetInt();
        boss = row.GetInt();
        followersNum = row.GetInt();
        rewardType = row.GetInt();
        jobId = row.GetInt();
        gender = row.GetInt();
        treasureId = row.GetInt();
        secretChipId = row.GetInt();
        materialPoints = row.GetIntArray()!;
        townExpEnemy = row.GetInt();
        townExpCloud = row.GetInt();
        dungeonId = row.GetInt();
        comment = row.GetString();
    }
}
