using System.Globalization;

namespace data;

/// <summary>An outcome of the slot game.</summary>
public sealed class SlotData : BaseData
{
    public const int FLAG_INIT_MISS = 1;

    public string name { get; set; } = "";
    public int type { get; set; }
    /// <summary>How often the outcome stands on the reel.</summary>
    public int rate { get; set; }
    public int[][]? execScript { get; set; }

    /// <summary>The name of the outcome, with the amount that the outcome gives.</summary>
    public string GetSlotTitle() =>
        execScript is [{ Length: >= 2 } first, ..]
            ? StringUtil.Replace(name, Math.Abs((long)first[^1]).ToString(CultureInfo.InvariantCulture))
            : name;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        type = row.GetInt();
        rate = row.GetInt();
        execScript = row.GetIntDoubleArray();
        flag = row.GetInt();
    }
}
