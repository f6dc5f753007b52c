namespace data;

/// <summary>What a facility needs to reach its next level.</summary>
public sealed class ItemGroupData : BaseData
{
    /// <summary>For each level, from 1 on, a list of [item id, amount].</summary>
    public int[][][] items { get; set; } = null!;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        items = row.GetIntTripleArray()!;
    }
}
