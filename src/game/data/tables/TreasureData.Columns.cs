namespace data;

public sealed partial class TreasureData
{
    public const int FLAG_SPECIAL = 1;
    public const int FLAG_SCORE_RANKING = 2;
    public const int FLAG_NON_LOST = 4;
    public const int FLAG_PVP_REWARD = 8;

    public string name { get; set; } = "";
    public int res { get; set; }
    public int img { get; set; }
    /// <summary>
    /// Drop group: gathering on a terrain draws chests of the terrain's drop group, special bosses draw their reward from their
    /// reward group.
    /// </summary>
    public int group { get; set; }
    /// <summary>Lowest area level at which the chest can be gathered.</summary>
    public int minLevel { get; set; }
    public int maxLevel { get; set; }
    /// <summary>
    /// Analysis effort: the time a resident needs to analyse the chest is hp divided by a fifth of the resident's intelligence.
    /// </summary>
    public int hp { get; set; }
    /// <summary>For a reward of the battle-score ranking or the arena: its tier.</summary>
    public int rank { get; set; }
    /// <summary>For a chest of the battle-score ranking (flag 2): the day of the week on which it's the reward, from 0 for Sunday.</summary>
    public int week { get; set; }
    public int equipId1 { get; set; }
    public int equipRate1 { get; set; }
    public int equipNum1 { get; set; }
    public int equipId2 { get; set; }
    public int equipRate2 { get; set; }
    public int equipNum2 { get; set; }
    public int equipId3 { get; set; }
    public int equipRate3 { get; set; }
    public int equipNum3 { get; set; }
    public int itemId1 { get; set; }
    public int itemRate1 { get; set; }
    public int minItemNum1 { get; set; }
    public int maxItemNum1 { get; set; }
    public int itemId2 { get; set; }
    public int itemRate2 { get; set; }
    public int minItemNum2 { get; set; }
    public int maxItemNum2 { get; set; }
    public int itemId3 { get; set; }
    public int itemRate3 { get; set; }
    public int minItemNum3 { get; set; }
    public int maxItemNum3 { get; set; }
    public int furnitureId { get; set; }
    public int furnitureRate { get; set; }
    public int furnitureNum { get; set; }
    public int valuableId { get; set; }
    public int valuableRate { get; set; }
    public int valuableNum { get; set; }
    public int skillId { get; set; }
    public int skillRate { get; set; }
    public int skillNum { get; set; }
    public int jobId { get; set; }
    public int jobRate { get; set; }
    public int jobNum { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        res = row.GetInt();
        img = row.GetInt();
        group = row.GetInt();
        minLevel = row.GetInt();
        maxLevel = row.GetInt();
        hp = row.GetInt();
        rank = row.GetInt();
        week = row.GetInt();
        equipId1 = row.GetInt();
        equipRate1 = row.GetInt();
        equipNum1 = row.GetInt();
        equipId2 = row.GetInt();
        equipRate2 = row.GetInt();
        equipNum2 = row.GetInt();
        equipId3 = row.GetInt();
        equipRate3 = row.GetInt();
        equipNum3 = row.GetInt();
        itemId1 = row.GetInt();
        itemRate1 = row.GetInt();
        minItemNum1 = row.GetInt();
        maxItemNum1 = row.GetInt();
        itemId2 = row.GetInt();
        itemRate2 = row.GetInt();
        minItemNum2 = row.GetInt();
        maxItemNum2 = row.GetInt();
        itemId3 = row.GetInt();
        itemRate3 = row.GetInt();
        minItemNum3 = row.GetInt();
        maxItemNum3 = row.GetInt();
        furnitureId = row.GetInt();
        furnitureRate = row.GetInt();
        furnitureNum = row.GetInt();
        valuableId = row.GetInt();
        valuableRate = row.GetInt();
        valuableNum = row.GetInt();
        skillId = row.GetInt();
        skillRate = row.GetInt();
        skillNum = row.GetInt();
        jobId = row.GetInt();
        jobRate = row.GetInt();
        jobNum = row.GetInt();
        flag = row.GetInt();
    }
}
