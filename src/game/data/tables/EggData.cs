/*
 * Reads an egg kind's columns from its table row, leaving state and saving to BaseData.
 */
namespace data;

/// <summary>A kind of monster egg.</summary>
public sealed class EggData : BaseData
{
    public string name { get; set; } = "";
    public int res { get; set; }
    public int img { get; set; }

    public override void Load(StringArrayStream row)
    {
        // Each read consumes the next column, so reordering these lines would misassign values.
        id = row.GetInt();
        name = row.GetString();
        res = row.GetInt();
        img = row.GetInt();
    }
}
