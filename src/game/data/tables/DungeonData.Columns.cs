namespace data;

public sealed partial class DungeonData
{
    public const int FLAG_ENDLESS = 1;

    public string name { get; set; } = "";
    /// <summary>Length of the dungeon (positions along it are percentages of it).</summary>
    public int distance { get; set; }
    /// <summary>Lowest level of its monsters.</summary>
    public int minExtraLv { get; set; }
    public int maxExtraLv { get; set; }
    /// <summary>The table has this column, but nothing uses it.</summary>
    public int defeatCountMaxExtraLv { get; set; }
    /// <summary>Chance in percent that a position receives an enemy.</summary>
    public int enemyRate { get; set; }
    /// <summary>Chance in percent that a position receives a chest.</summary>
    public int treasureRate { get; set; }
    public int minEnemyHitCount { get; set; }
    public int maxEnemyHitCount { get; set; }
    public int minTreasureHitCount { get; set; }
    public int maxTreasureHitCount { get; set; }
    /// <summary>Terrain whose monsters live in the dungeon.</summary>
    public int monsterTerrain { get; set; }
    /// <summary>Its first list holds the enemy entries [monster row id or -1, chance in percent], tried in order.</summary>
    public int[][][] enemyTable { get; set; } = null!;
    /// <summary>Its first list holds the chest entries [treasure row id or -1, chance in percent], tried in order.</summary>
    public int[][][] treasureTable { get; set; } = null!;
    /// <summary>Monster row id of the boss.</summary>
    public int boss { get; set; }
    /// <summary>Treasure row id of the reward chest.</summary>
    public int rewardTreasure { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        distance = row.GetInt();
        minExtraLv = row.GetInt();
        maxExtraLv = row.GetInt();
        defeatCountMaxExtraLv = row.GetInt();
        enemyRate = row.GetInt();
        treasureRate = row.GetInt();
        minEnemyHitCount = row.GetInt();
        maxEnemyHitCount = row.GetInt();
        minTreasureHitCount = row.GetInt();
        maxTreasureHitCount = row.GetInt();
        monsterTerrain = row.GetInt();
        enemyTable = row.GetIntTripleArray()!;
        treasureTable = row.GetIntTripleArray()!;
        boss = row.GetInt();
        rewardTreasure = row.GetInt();
        flag = row.GetInt();
    }
}
