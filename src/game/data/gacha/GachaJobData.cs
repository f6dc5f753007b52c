namespace data;

/// <summary>A pool of the job lottery.</summary>
public sealed class GachaJobData : BaseGacha
{
    public string explainText { get; set; } = "";
    public string explainArg { get; set; } = "";
    /// <summary>Only the first list counts: pairs of group and rate.</summary>
    public int[][][] groupRateTable { get; set; } = null!;
    /// <summary>As <see cref="groupRateTable"/>, but for the extra chance of a prize of rank S; an empty first list for none.</summary>
    public int[][][] groupSRankExtraRate { get; set; } = null!;
    public int[] numOfOccurrence { get; set; } = null!;

    public override string GetGroupRateTableString() => Write(groupRateTable[0]);

    public override string GetGroupSRankExtraRateString() => groupSRankExtraRate[0].Length == 0 ? "n/a" : Write(groupSRankExtraRate[0]);

    public override int[] GetNumOfOccurrence() => numOfOccurrence;

    private static string Write(int[][] pairs) => string.Join("<br>\n", pairs.Select(pair => $"{pair[0]},{pair[1]}"));

    public override void Load(StringArrayStream row)
    {
        LoadPeriod(row);
        explainText = row.GetString();
        explainArg = row.GetString();
        row.skip();
        groupRateTable = row.GetIntTripleArray()!;
        groupSRankExtraRate = row.GetIntTripleArray()!;
        rankRates = row.GetIntArray()!;
        numOfOccurrence = row.GetIntArray()!;
    }

    public override void NewGame()
    {
        base.NewGame();
        explain = Language.LT(explainText, $"{startMonth}\t{startDate}\t{finishDate}\t{explainArg}");
    }
}
