namespace data;

public sealed partial class ResearchData
{
    public const int STATE_PREPARING_POINT = 2;
    public const int STATE_RESEARCH_STARTABLE = 3;
    public const int STATE_RESEARCHING = 4;

    public const int CATEGORY_FACILITY = 0;
    public const int CATEGORY_EQUIP = 1;
    public const int CATEGORY_ITEM = 2;

    public const int COST_TYPE_INDEX = 0;
    public const int MIN_COST_NUM_INDEX = 1;
    public const int MAX_COST_NUM_INDEX = 2;

    public const int FLAG_INIT_FIND = 0x1;

    /// <summary>The subject's name without the word for research.</summary>
    public string nameText { get; set; } = "";
    public int category { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    /// <summary>Level at the start of a game.</summary>
    public int minLevel { get; set; }
    public int maxLevel { get; set; }
    /// <summary>The rank that some town must have reached before the find condition is tested and its text shown.</summary>
    public int findTermTextReleaseTownRank { get; set; }
    /// <summary>Cost at the first level; entry i is for point type i + 1.</summary>
    public int[] minCosts { get; set; } = null!;
    public int[] maxCosts { get; set; } = null!;
    /// <summary>Research time at the first level, seconds.</summary>
    public int minTimeSeconds { get; set; }
    public int maxTimeSeconds { get; set; }
    /// <summary>How many seconds must pass before a finished subject can be studied again; 0 for no wait.</summary>
    public int rebirthTimeSeconds { get; set; }
    /// <summary>How many times the subject can be studied; -1 without limit.</summary>
    public int researchMax { get; set; }
    /// <summary>The conditions on which the player finds the subject.</summary>
    public int[][]? findTermScript { get; set; }
    /// <summary>Script run when a research completes.</summary>
    public int[][]? effectScript { get; set; }
    /// <summary>Format of the find-condition text, with placeholders &lt;0&gt; … &lt;3&gt;.</summary>
    public string findTermTextBase { get; set; } = "";
    /// <summary>First argument of the find-condition text.</summary>
    public string findTermTextItemName1 { get; set; } = "";
    public int findTermTextItemNum1 { get; set; }
    public string findTermTextItemName2 { get; set; } = "";
    public int findTermTextItemNum2 { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        nameText = row.GetString();
        category = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        minLevel = row.GetInt();
        maxLevel = row.GetInt();
        findTermTextReleaseTownRank = row.GetInt();
        minCosts = row.GetIntArray()!;
        maxCosts = row.GetIntArray()!;
        minTimeSeconds = row.GetInt();
        maxTimeSeconds = row.GetInt();
        rebirthTimeSeconds = row.GetInt();
        researchMax = row.GetInt();
        findTermScript = row.GetIntDoubleArray();
        effectScript = row.GetIntDoubleArray();
        row.skip();
        findTermTextBase = row.GetString();
        row.skip();
        findTermTextItemName1 = row.GetString();
        findTermTextItemNum1 = row.GetInt();
        findTermTextItemName2 = row.GetString();
        findTermTextItemNum2 = row.GetInt();
        flag = row.GetInt();
    }
}
