/*
 * Holds one table row, in which the rates and the explanation are still raw text. Load has to come
 * first, since NewGame parses the rates through the base class and then builds the explanation
 * from the loaded fields.
 */
namespace data;

/// <summary>A pool of the facility lottery.</summary>
public sealed class GachaChipData : BaseGacha
{
    public string groupRateTable { get; set; } = "";
    public int[] numOfOccurrence { get; set; } = null!;
    public string explainText { get; set; } = "";
    public string explainArg { get; set; } = "";
    public string groupSRankExtraRate { get; set; } = "";

    public override string GetGroupRateTableString() => groupRateTable;

    public override string GetGroupSRankExtraRateString() => groupSRankExtraRate;

    public override int[] GetNumOfOccurrence() => numOfOccurrence;

    public override void Load(StringArrayStream row)
    {
        LoadPeriod(row);
        // Passes over one column; without this, each later read would take its neighbour's value.
        row.skip();
        groupRateTable = row.GetString();
        rankRates = row.GetIntArray()!;
        numOfOccurrence = row.GetIntArray()!;
        explainText = row.GetString();
        explainArg = row.GetString();
        groupSRankExtraRate = row.GetString();
    }

    public override void NewGame()
    {
        base.NewGame();
        // Start 4/1, finish date 30 and argument "x" give "4", "1", "30" and "x", separated by
        // tabs.
        explain = Language.LT(explainText, $"{startMonth}\t{startDate}\t{finishDate}\t{explainArg}");
    }
}
