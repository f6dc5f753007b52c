namespace data;

/// <summary>Something that residents ride.</summary>
public sealed class VehicleData : BaseData
{
    public const int TYPE_NONE = 0;
    public const int TYPE_HORSE = 1;
    public const int TYPE_REINDEER = 2;
    public const int TYPE_DRAGON = 3;
    public const int TYPE_SHIP = 4;

    /// <summary>The vehicle flies, so the ground doesn't slow it down.</summary>
    public const int FLAG_AIR_MOVEMENT = 1;
    public const int FLAG_WATER_MOVEMENT = 2;

    public int type { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    public int res2 { get; set; }
    public int seb { get; set; }
    public int sebLoad { get; set; }
    /// <summary>The rider's speed in percent of the walking speed.</summary>
    public int speedRate { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        res2 = row.GetInt();
        seb = row.GetInt();
        sebLoad = row.GetInt();
        speedRate = row.GetInt();
        flag = row.GetInt();
    }
}
