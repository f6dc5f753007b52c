namespace data;

public sealed partial class SurveyData
{
    public const int FLAG_INIT_FIND = 0x1;

    public int res { get; set; }
    public int img { get; set; }
    public int imgU { get; set; }
    public int imgV { get; set; }
    /// <summary>How many successes earn a reward; -1 without limit.</summary>
    public int maxEarnableRewardCount { get; set; }
    public int rewardType { get; set; }
    /// <summary>Treasure row given as reward.</summary>
    public int rewardTreasureId { get; set; }
    /// <summary>Cost in silver coins of the first survey; -1 counts as 0.</summary>
    public int minCost { get; set; }
    public int maxCost { get; set; }
    /// <summary>Hearts (the surveyor's Param.Love) that the first survey needs for the highest chance.</summary>
    public int minHearts { get; set; }
    public int maxHearts { get; set; }
    /// <summary>Success rate in percent for a surveyor without hearts (Param.Love).</summary>
    public int minSuccessRate { get; set; }
    public int maxSuccessRate { get; set; }
    /// <summary>Job group whose people have a higher chance of success.</summary>
    public int jobGroupId { get; set; }
    /// <summary>How many seconds the first survey of the place takes. The times of places that are surveyed together are added up.</summary>
    public int minAdditionTimeSeconds { get; set; }
    public int maxAdditionTimeSeconds { get; set; }
    /// <summary>Seconds from the start of a survey until the place can be surveyed again.</summary>
    public int cooldownTimeSeconds { get; set; }
    /// <summary>Terrain kind on which the survey is possible; -1 any.</summary>
    public int terrain { get; set; }
    /// <summary>Lowest level of an area in which the survey is possible.</summary>
    public int minAreaLevel { get; set; }
    /// <summary>The glints for which the player gets the reward after a failure that was near success.</summary>
    public int costToEarnRewardUsingDia { get; set; }
    public string nameText { get; set; } = "";
    public string nameArg { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        row.skip();
        res = row.GetInt();
        img = row.GetInt();
        imgU = row.GetInt();
        imgV = row.GetInt();
        maxEarnableRewardCount = row.GetInt();
        rewardType = row.GetInt();
        rewardTreasureId = row.GetInt();
        minCost = row.GetInt();
        maxCost = row.GetInt();
        minHearts = row.GetInt();
        maxHearts = row.GetInt();
        minSuccessRate = row.GetInt();
        maxSuccessRate = row.GetInt();
        jobGroupId = row.GetInt();
        minAdditionTimeSeconds = row.GetInt();
        maxAdditionTimeSeconds = row.GetInt();
        cooldownTimeSeconds = row.GetInt();
        terrain = row.GetInt();
        minAreaLevel = row.GetInt();
        costToEarnRewardUsingDia = row.GetInt();
        nameText = row.GetString();
        nameArg = row.GetString();
        flag = row.GetInt();
    }
}
