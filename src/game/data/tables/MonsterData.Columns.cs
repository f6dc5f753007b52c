namespace data;

public sealed partial class MonsterData
{
    public const int TYPE_MONSTER = 0;
    public const int TYPE_ANIMAL = 1;

    public const int SIZE_S = 0;
    public const int SIZE_M = 1;
    public const int SIZE_L = 2;
    public const int SIZE_XL = 3;

    public const int DROP_DATA_TYPE_NONE = 0;
    public const int DROP_DATA_TYPE_MATERIAL = 1;
    public const int DROP_DATA_TYPE_TREASURE = 2;

    public const int FLAG_ENDLESS_MONSTER = 1;
    public const int FLAG_ENDLESS_BOSS = 2;
    public const int FLAG_FOR_ZOO = 4;
    public const int FLAG_UNRELEASED = 8;

    public string name { get; set; } = "";
    public int res { get; set; }
    public int img { get; set; }
    public int type { get; set; }
    public int size { get; set; }
    public int group { get; set; }
    /// <summary>The values at levels 1, 100, 1000 and 10000: a row for each parameter, in the order of PARAM_ID_TO_INDEX_TABLE.</summary>
    public int[][] parameters { get; set; } = null!;
    /// <summary>Experience that a victory over the monster gives, by parameter: index parameter id − 10 (ids 10 … 22).</summary>
    public int[] exps { get; set; } = null!;
    /// <summary>The conditions under which the monster shop offers the monster, one in each row.</summary>
    public int[][]? saleCond { get; set; }
    public int terrain { get; set; }
    /// <summary>Lowest area level where it is met.</summary>
    public int areaLevelMin { get; set; }
    /// <summary>Highest area level where it is met.</summary>
    public int areaLevelMax { get; set; }
    public int dropDataType { get; set; }
    /// <summary>Row id of the dropped material or treasure.</summary>
    public int dropDataId { get; set; }
    public int maxDropCount { get; set; }
    public int dropNum { get; set; }
    public int dropTakeTimeSeconds { get; set; }
    public int dropRate { get; set; }
    /// <summary>EggData row of the egg it hatches from; -1 for none.</summary>
    public int eggId { get; set; }
    /// <summary>Which egg parameter decides the hatching: parameter id hatchCategory + 40.</summary>
    public int hatchCategory { get; set; }
    /// <summary>Lowest value of the egg parameter in <see cref="hatchCategory"/> at which this monster can hatch.</summary>
    public int minHatchBasis { get; set; }
    public int maxHatchBasis { get; set; }
    /// <summary>
    /// In percent. When tame monsters are merged, one with a higher rate is worth more experience to another, and gains less experience itself.
    /// </summary>
    public int allyExpRate { get; set; }
    public int skillId { get; set; }
    /// <summary>Item row consumed to add a skill slot.</summary>
    public int skillAdditionItemId { get; set; }
    /// <summary>What the monster says as the landlord of a district, before the fight for it: in each further district the next of these.</summary>
    public string[]? bossComments { get; set; }
    public int silverPrice { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        res = row.GetInt();
        img = row.GetInt();
        type = row.GetInt();
        size = row.GetInt();
        group = row.GetInt();
        parameters = row.GetIntDoubleArray()!;
        exps = row.GetIntArray()!;
        saleCond = row.GetIntDoubleArray();
        terrain = row.GetInt();
        areaLevelMin = row.GetInt();
        areaLevelMax = row.GetInt();
        dropDataType = row.GetInt();
        dropDataId = row.GetInt();
        maxDropCount = row.GetInt();
        dropNum = row.GetInt();
        dropTakeTimeSeconds = row.GetInt();
        dropRate = row.GetInt();
        eggId = row.GetInt();
        hatchCategory = row.GetInt();
        minHatchBasis = row.GetInt();
        maxHatchBasis = row.GetInt();
        allyExpRate = row.GetInt();
        skillId = row.GetInt();
        skillAdditionItemId = row.GetInt();
        bossComments = row.GetStringArray();
        silverPrice = row.GetInt();
        flag = row.GetInt();
    }
}
