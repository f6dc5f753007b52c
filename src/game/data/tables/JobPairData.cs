namespace data;

/// <summary>What a child gets from parents of two job groups: a job group, and a part of their skill slots.</summary>
public sealed class JobPairData : BaseData
{
    public int group1 { get; set; }
    public int group2 { get; set; }
    public int resultGroup { get; set; }
    /// <summary>How much of the parents' skill slots the child inherits, in percent.</summary>
    public int affinity { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        group1 = row.GetInt();
        group2 = row.GetInt();
        resultGroup = row.GetInt();
        affinity = row.GetInt();
    }
}
