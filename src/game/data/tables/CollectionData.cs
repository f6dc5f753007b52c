namespace data;

/// <summary>An insect, a fish or a work of art to be exhibited. How many were made isn't saved.</summary>
public sealed class CollectionData : GoodsData, IName
{
    public const int CATEGORY_INSECT = 0;
    public const int CATEGORY_FISH = 1;
    public const int CATEGORY_ART = 2;

    public const int FLAG_CRAFTABLE = 1;
    /// <summary>What a collector gets who catches nothing else.</summary>
    public const int FLAG_MISS = 2;

    public int category { get; set; }
    public string name { get; set; } = "";
    public int res { get; set; }
    public int seb { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    public int silverPrice { get; set; }
    /// <summary>Where it can be collected; -1 anywhere.</summary>
    public int terrain { get; set; }
    /// <summary>The insect or fish is only found in areas of at least this level.</summary>
    public int areaLevel { get; set; }
    /// <summary>The rows are tried in their order until one is caught: this is the row's chance in percent.</summary>
    public int rate { get; set; }
    /// <summary>Once visitors have looked at an exhibited piece more than so many times, they pay only little for a look.</summary>
    public int watchCountLimit { get; set; }

    public override bool IsCraftable => Check(FLAG_CRAFTABLE);

    public override void AddStock(int value)
    {
        base.AddStock(value);
        if (isUnfound) Find(true);
    }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        category = row.GetInt();
        name = row.GetString();
        res = row.GetInt();
        seb = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        silverPrice = row.GetInt();
        craftTermStudioLevel = row.GetInt();
        craftTermIntelligence = row.GetInt();
        craftTimeSeconds = row.GetInt();
        terrain = row.GetInt();
        areaLevel = row.GetInt();
        rate = row.GetInt();
        watchCountLimit = row.GetInt();
        flag = row.GetInt();
    }

    public override void OnCreate()
    {
        base.OnCreate();
        stock_ = 0;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, stock_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        stock_ = StreamUtil.ReadInt(stream);
    }
}
