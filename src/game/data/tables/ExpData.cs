namespace data;

/// <summary>How much experience a level takes. The row's id is the level.</summary>
public sealed class ExpData : BaseData
{
    /// <summary>The experience to gain at this level until the next.</summary>
    public int exp { get; set; }
    /// <summary>How long an egg takes to hatch when its rank is the row's id.</summary>
    public int hatchTimeSeconds { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        row.skip();
        exp = row.GetInt();
        hatchTimeSeconds = row.GetInt();
    }
}
