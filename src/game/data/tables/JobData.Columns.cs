namespace data;

public sealed partial class JobData
{
    public const int Man = 0;
    public const int Woman = 1;

    public const int PARAMETER_MAX_LEVEL = 999;

    public const int TYPE_RESIDENT = 0;
    public const int TYPE_ENEMY = 1;
    public const int TYPE_SPECIAL = 2;
    public const int TYPE_TOURIST = 3;

    public const int CATEGORY_WORKER = 0;
    public const int CATEGORY_FIGHTER = 1;
    public const int CATEGORY_TRADER = 2;

    public const int FLAG_INIT_FIND = 1;
    public const int FLAG_KING = 2;
    public const int FLAG_RESCUABLE = 4;
    public const int FLAG_RECOVERABLE = 8;
    public const int FLAG_WANDERER = 16;
    public const int FLAG_RECRUIT = 32;
    public const int FLAG_GACHA = 64;
    public const int FLAG_ALL_JOB_AWAKABLE = 128;
    public const int FLAG_AIRSHIP_ONLY = 256;
    public const int FLAG_HAS_SILVER_COIN = 512;
    public const int FLAG_UNRELEASED = 1024;

    /// <summary>The job's name. If men and women have different ones, it's that of the men.</summary>
    public string name { get => names_[0]; set => names_ = value.Split('|'); }
    public int type { get; set; }
    public int category { get; set; }
    public int group { get; set; }
    /// <summary>Base cost of recruiting a person of this job.</summary>
    public int recruitCost { get; set; }
    /// <summary>How many times the job can be bought in the job shop.</summary>
    public int saleCount { get; set; }
    /// <summary>Copper-coin cost of restocking the offer; -1 means it cannot be restocked.</summary>
    public int restockCopperCoinCost { get; set; }
    /// <summary>The conditions under which the job shop offers the job, one in each row.</summary>
    public int[][]? saleCond { get; set; }
    public int jobRank { get; set; }
    /// <summary>How many people of this job the player has the right to call at the start of a game.</summary>
    public int initRecruitChancesNum { get; set; }
    public int resHead { get; set; }
    public int[] imgHeads { get; set; } = null!;
    public int resBody { get; set; }
    public int[] imgBodys { get; set; } = null!;
    public int resHand { get; set; }
    public int[] imgHands { get; set; } = null!;
    public int resFoot { get; set; }
    public int[] imgFoots { get; set; } = null!;
    /// <summary>Equipment row id of the weapon a new person of this job holds.</summary>
    public int weapon { get; set; }
    /// <summary>Equipment row id of the shield a new person holds.</summary>
    public int shield { get; set; }
    /// <summary>Lives that a new person of this job begins with (parameter 25, Life).</summary>
    public int life { get; set; }
    public int slotsNum { get; set; }
    public int searchingRange { get; set; }
    public int dispatchExploreRange { get; set; }
    public int cloudDispelRange { get; set; }
    public int conquestExtraCost { get; set; }
    public int dispatchExtraCost { get; set; }
    /// <summary>
    /// One row per parameter id 10 … 22, at index id − 10: [maximum level, experience rate in percent, initial value, raise per
    /// level].
    /// </summary>
    public int[][] parameters { get; set; } = null!;
    /// <summary>Skill row ids a new person of this job starts with, by slot.</summary>
    public int[] skills { get; set; } = null!;
    public string explain { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        type = row.GetInt();
        category = row.GetInt();
        group = row.GetInt();
        recruitCost = row.GetInt();
        saleCount = row.GetInt();
        restockCopperCoinCost = row.GetInt();
        saleCond = row.GetIntDoubleArray();
        jobRank = row.GetInt();
        initRecruitChancesNum = row.GetInt();
        resHead = row.GetInt();
        imgHeads = row.GetIntArray()!;
        resBody = row.GetInt();
        imgBodys = row.GetIntArray()!;
        resHand = row.GetInt();
        imgHands = row.GetIntArray()!;
        resFoot = row.GetInt();
        imgFoots = row.GetIntArray()!;
        weapon = row.GetInt();
        shield = row.GetInt();
        life = row.GetInt();
        slotsNum = row.GetInt();
        searchingRange = row.GetInt();
        dispatchExploreRange = row.GetInt();
        cloudDispelRange = row.GetInt();
        conquestExtraCost = row.GetInt();
        dispatchExtraCost = row.GetInt();
        parameters = row.GetIntDoubleArray()!;
        skills = row.GetIntArray()!;
        explain = row.GetString();
        flag = row.GetInt();
    }
}
