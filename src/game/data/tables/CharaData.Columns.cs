namespace data;

public sealed partial class CharaData
{
    public const int ID_ASSIST = 2;
    public const int ID_DADOD = 3;

    public const int TYPE_RESIDENT = 0;
    public const int TYPE_ENEMY = 1;
    public const int TYPE_SPECIAL = 2;
    public const int TYPE_VISITOR = 3;

    public const int FLAG_ANIMATION = 1;

    public string name { get; set; } = "";
    public int type { get; set; }
    /// <summary>The table has this column, but nothing uses it.</summary>
    public int dataId { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    /// <summary>Column of a still face in its image sheet, in face widths.</summary>
    public int imgU { get; set; }
    /// <summary>Row of a still face in its image sheet, in face heights.</summary>
    public int imgV { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        type = row.GetInt();
        dataId = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        imgU = row.GetInt();
        imgV = row.GetInt();
        flag = row.GetInt();
    }
}
