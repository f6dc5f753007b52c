namespace data;

/// <summary>The experience of a level, which is the row's id.</summary>
public sealed class ExpData : BaseData
{
    /// <summary>What completes the level.</summary>
    public int exp { get; set; }
    /// <summary>How long an egg of the level takes.</summary>
    public int hatchTimeSeconds { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        row.skip();
        exp = row.GetInt();
        hatchTimeSeconds = row.GetInt();
    }
}
