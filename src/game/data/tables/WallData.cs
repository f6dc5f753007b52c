namespace data;

/// <summary>A kind of wall, barrier, fence or entrance.</summary>
public sealed class WallData : BaseData
{
    public const int TYPE_WALL = 0;
    public const int TYPE_BARRIER = 1;
    public const int TYPE_FENCE = 2;
    public const int TYPE_ENTRANCE = 3;

    /// <summary>Stands for the wall of a facility without one.</summary>
    public static readonly WallData nullData = new() { img = -1, seb = -1 };

    public int type { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    public int seb { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        seb = row.GetInt();
    }
}
