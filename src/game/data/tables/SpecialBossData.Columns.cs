namespace data;

public sealed partial class SpecialBossData
{
    public string title { get; set; } = "";
    /// <summary>Base level of the boss (the battle screens raise it by one for every five defeats).</summary>
    public int level { get; set; }
    /// <summary>The table has this column, but nothing uses it.</summary>
    public int bossLevel { get; set; }
    /// <summary>Difficulty index 0 … 3 into the game-balance tables of surprise battles.</summary>
    public int difficulty { get; set; }
    /// <summary>Monster row id of the boss.</summary>
    public int boss { get; set; }
    /// <summary>Only the first of its lists is used: the boss's followers, each as [monster row id or -1, chance in percent].</summary>
    public int[][][] enemyTable { get; set; } = null!;
    /// <summary>Treasure group from which a reward chest is drawn.</summary>
    public int rewardGroupId { get; set; }
    /// <summary>The conditions under which the battle is offered, one in each row. An empty list always counts as met.</summary>
    public int[][]? AppearTerm { get; set; }
    /// <summary>Map-chip row id of the place where it is offered.</summary>
    public int chipId { get; set; }
    public string comment { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        title = row.GetString();
        level = row.GetInt();
        bossLevel = row.GetInt();
        difficulty = row.GetInt();
        boss = row.GetInt();
        enemyTable = row.GetIntTripleArray()!;
        rewardGroupId = row.GetInt();
        AppearTerm = row.GetIntDoubleArray();
        chipId = row.GetInt();
        comment = row.GetString();
    }
}
