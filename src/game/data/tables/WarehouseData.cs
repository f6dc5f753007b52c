namespace data;

/// <summary>What a warehouse keeps, and how much of it.</summary>
public sealed class WarehouseData : BaseData
{
    /// <summary>The warehouse keeps a single amount, drawn as a pile.</summary>
    public const int DATA_STRUCTURE_VALUE = 0;
    /// <summary>The warehouse keeps a list of pieces.</summary>
    public const int DATA_STRUCTURE_LIST = 1;

    public const int FLAG_DISPLAY_STOCK = 1;
    public const int FLAG_HIDE_CONTENTS = 2;

    public int materialType { get; set; }
    public int dataStructure { get; set; }
    public int capacity { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        materialType = row.GetInt();
        dataStructure = row.GetInt();
        capacity = row.GetInt();
        flag = row.GetInt();
    }
}
