using java.lang;

namespace data;

/// <summary>
/// A lottery's pool: in which part of the year it runs, which groups of prizes it has at which rates, and how likely each rank is.
/// Rates are tenths of a percent.
/// </summary>
public abstract class BaseGacha : BaseData
{
    private const string NoExtras = "n/a";

    [NotSerialized] private List<int[]> cacheGroupRateTable_ = [];
    [NotSerialized] private List<int[]> cacheGroupSRankExtraRateTable_ = [];

    public int startMonth { get; set; }
    public int startDate { get; set; }
    public int finishMonth { get; set; }
    public int finishDate { get; set; }
    /// <summary>How likely prizes of the ranks C, B, A and S are, in tenths of a percent.</summary>
    public int[] rankRates { get; set; } = null!;
    /// <summary>What the lottery's screen says. Some pools have it in their table, others make it when a game begins.</summary>
    public string explain { get; protected set; } = "";

    public int[] GetRankRates() => rankRates;

    public string GetExplain() => explain;

    public abstract string GetGroupRateTableString();

    public abstract string GetGroupSRankExtraRateString();

    /// <summary>The chances that the prize list shows for the ranks D to S, in thousandths of a percent.</summary>
    public abstract int[] GetNumOfOccurrence();

    /// <summary>Pairs of a prize group's number and its rate.</summary>
    public List<int[]> GroupRateTable => cacheGroupRateTable_;

    /// <summary>
    /// Pairs of a prize group's number and its rate. They are tried when none of the usual groups was drawn, and give prizes of
    /// rank S.
    /// </summary>
    public List<int[]> GroupSRankExtraRateTable => cacheGroupSRankExtraRateTable_;

    /// <summary>Whether the pool runs today.</summary>
    public bool IsDuring => IsDuringDay(apdat_.GetRealMonth(), apdat_.GetRealDay());

    /// <summary>The period may go over the turn of the year; both ends belong to it.</summary>
    public bool IsDuringDay(int month, int day)
    {
        if (startMonth == finishMonth) return month == startMonth && startDate <= day && day <= finishDate;
        if (month == startMonth) return day >= startDate;
        if (month == finishMonth) return day <= finishDate;
        return startMonth < finishMonth ? startMonth < month && month < finishMonth : month > startMonth || month < finishMonth;
    }

    public override void NewGame()
    {
        cacheGroupRateTable_ = ParseRateTable(GetGroupRateTableString());
        string extras = GetGroupSRankExtraRateString();
        cacheGroupSRankExtraRateTable_ = extras.Trim() == NoExtras ? [] : ParseRateTable(extras);
    }

    /// <summary>Pairs "group,rate" with "&lt;br&gt;" between them.</summary>
    internal static List<int[]> ParseRateTable(string text)
    {
        var table = new List<int[]>();
        foreach (string pair in StringUtil.Split(text, "<br>", trim: true, excludeZeroLength: false))
            table.Add(Array.ConvertAll(StringUtil.Split(pair, ","), JInteger.ParseInt));
        return table;
    }

    protected void LoadPeriod(StringArrayStream row)
    {
        id = row.GetInt();
        startMonth = row.GetInt();
        startDate = row.GetInt();
        finishMonth = row.GetInt();
        finishDate = row.GetInt();
    }

    // Offered, but not used by this game.

    public int GetStartMonth() => startMonth;

    public int GetStartDate() => startDate;

    public int GetFinishMonth() => finishMonth;

    public int GetFinishDate() => finishDate;

    public int[] RankRates => GetRankRates();

    public int[] NumOfOccurrence => GetNumOfOccurrence();
}
