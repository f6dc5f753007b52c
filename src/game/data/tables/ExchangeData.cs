namespace data;

/// <summary>Some pieces of one equipment for one piece of another. Each exchange makes the next one dearer.</summary>
public sealed class ExchangeData : BaseData
{
    public const int CATEOGRY_WEAPON = 0;
    public const int CATEOGRY_SHIELD = 1;
    public const int CATEOGRY_BODY = 2;
    public const int CATEOGRY_HEAD = 3;
    public const int CATEOGRY_ACCESSORY = 4;

    public const int FLAG_INIT_FIND = 1;

    private int exchangedCount_;

    public int category { get; set; }
    /// <summary>The equipment given up.</summary>
    public int srcEquipId { get; set; }
    /// <summary>The equipment received.</summary>
    public int dstEquipId { get; set; }
    /// <summary>How many pieces the player gives up in the first exchange.</summary>
    public int initRequiredNum { get; set; }
    /// <summary>How many more pieces each further exchange takes.</summary>
    public int requiredNumRisingNum { get; set; }

    public int exchangedCount => exchangedCount_;

    public int requiredNum => initRequiredNum + requiredNumRisingNum * exchangedCount_;

    public void AddExchangedCount(int n) => exchangedCount_ += n;

    public bool canExchange => Data.equipData[srcEquipId].stock >= requiredNum && Data.equipData[dstEquipId] is { } gain && gain.stock < gain.maxStock;

    public void Exchange()
    {
        EquipData gain = Data.equipData[dstEquipId];
        if (!gain.isFound) gain.Find(true);
        gain.AddStock(1);
        Data.equipData[srcEquipId].SubStock(requiredNum);
        AddExchangedCount(1);
        apdat_.ReserveAutoSave();
    }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        category = row.GetInt();
        srcEquipId = row.GetInt();
        dstEquipId = row.GetInt();
        initRequiredNum = row.GetInt();
        requiredNumRisingNum = row.GetInt();
        flag = row.GetInt();
    }

    public override void NewGame()
    {
        exchangedCount_ = 0;
        if (Check(FLAG_INIT_FIND)) Find(true);
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, exchangedCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        exchangedCount_ = StreamUtil.ReadInt(stream);
    }
}
