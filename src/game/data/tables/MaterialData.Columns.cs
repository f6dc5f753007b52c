namespace data;

public sealed partial class MaterialData
{
    public const int TYPE_GRASS = 1;
    public const int TYPE_WOOD = 2;
    public const int TYPE_STONE = 3;
    public const int TYPE_IRON = 4;
    public const int TYPE_MAGIC_STONE = 5;
    public const int TYPE_STAMINA = 6;
    public const int TYPE_TREASURE = 7;
    public const int TYPE_ITEM = 8;
    public const int TYPE_EGG = 9;

    public string name { get; set; } = "";
    /// <summary>Material type, which is also the id of the parameter it fills.</summary>
    public int type { get; set; }
    public int res { get; set; }
    /// <summary>Image ids: entry 0 the picture of a drop on the map, entry 1 the picture in a warehouse.</summary>
    public int[] imgs { get; set; } = null!;
    public int seb { get; set; }
    public int groupId { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        type = row.GetInt();
        res = row.GetInt();
        imgs = row.GetIntArray()!;
        seb = row.GetInt();
        groupId = row.GetInt();
    }
}
