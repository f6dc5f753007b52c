namespace data;

public sealed partial class MaterialShopData
{
    public int saleItemId { get; set; }
    /// <summary>Pieces of the item in one set.</summary>
    public int saleAmount { get; set; }
    /// <summary>Price of the first purchase, in copper coins.</summary>
    public int priceMin { get; set; }
    /// <summary>Price that the rising price approaches, in copper coins.</summary>
    public int priceMax { get; set; }
    /// <summary>How often the set can be bought in a whole game.</summary>
    public int saleEnableCount { get; set; }
    /// <summary>The conditions on which the shop offers the set; without any it always does.</summary>
    public int[][]? saleTerm { get; set; }
    public string explain { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        row.skip();
        saleItemId = row.GetInt();
        saleAmount = row.GetInt();
        priceMin = row.GetInt();
        priceMax = row.GetInt();
        saleEnableCount = row.GetInt();
        saleTerm = row.GetIntDoubleArray();
        explain = row.GetString();
        flag = row.GetInt();
    }
}
