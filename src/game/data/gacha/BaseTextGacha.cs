namespace data;

/// <summary>A pool whose texts and rates stand in the table as they are.</summary>
public abstract class BaseTextGacha : BaseGacha
{
    public string groupRateTable { get; set; } = "";
    public string groupSRankExtraRate { get; set; } = "";

    public override string GetGroupRateTableString() => groupRateTable;

    public override string GetGroupSRankExtraRateString() => groupSRankExtraRate;

    public override void Load(StringArrayStream row)
    {
        LoadPeriod(row);
        explain = row.GetString();
        groupRateTable = row.GetString();
        rankRates = row.GetIntArray()!;
        groupSRankExtraRate = row.GetString();
    }
}
