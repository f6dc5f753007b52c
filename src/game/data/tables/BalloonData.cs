namespace data;

/// <summary>A line for a speech balloon, with the situations in which it may be said.</summary>
public sealed class BalloonData : BaseData
{
    private const int HighShift = 32;
    private const long FirstHigh = 0x80000000;

    private static readonly List<BalloonData> fitting_ = [];

    public string text { get; set; } = "";
    /// <summary>The upper half of the <see cref="BalloonFlags"/>.</summary>
    public int flag2 { get; set; }

    /// <summary>
    /// Whether the line may be said in one of the mask's situations. When the mask has bits in the upper half, only that half is
    /// compared.
    /// </summary>
    public bool CheckFlag(BalloonFlags mask)
    {
        long bits = (long)mask;
        return bits >= FirstHigh ? ((bits >>> HighShift) & flag2) != 0 : (bits & flag_) != 0;
    }

    /// <summary>Any line that fits; null when there is none.</summary>
    public static BalloonData? GetRandData(BalloonFlags mask)
    {
        fitting_.Clear();
        foreach (BalloonData? row in Data.balloonData)
            if (row != null && row.CheckFlag(mask)) fitting_.Add(row);
        return fitting_.RandomOrDefault(null!);
    }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        text = row.GetString();
        flag = row.GetInt();
        flag2 = row.GetInt();
    }
}
