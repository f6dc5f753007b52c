namespace data;

/// <summary>
/// An item of the realm. Coins and what towns store (CATEGORY_ITEM) are counted in the towns, not in this row: it refuses to
/// change their stock.
/// </summary>
public sealed partial class ItemData : GoodsData, IName, IPrice, IGroup, IRank, ICopperCoinExchange
{
    /// <summary>Gold first.</summary>
    public static readonly int[] COIN_ITEM_TYPES = [TYPE_COIN_GOLD, TYPE_COIN_SILVER, TYPE_COIN_COPPER];

    private int purchaseCount_;
    private bool isThrowingLocked_;

    public override int maxStock => category is CATEGORY_ITEM or CATEGORY_TICKET ? int.MaxValue : 999;

    public override void AddStock(int value)
    {
        if (IsCoinItem)
        {
            Log.Info($"{name} goes into a store with ItemSystem.AddItem, or into a penny box with CoinSystem.AddDepositToTown.");
            return;
        }
        if (category == CATEGORY_ITEM)
        {
            Log.Info($"{name} belongs to a town: give it with ItemSystem.AddItem.");
            return;
        }
        if (isUnfound) Find(true);
        stock_ = (int)Math.Min((long)stock_ + value, maxStock);
    }

    public override void SubStock(int value)
    {
        if (IsCoinItem)
        {
            Log.Info($"{name} is taken out of a store with ItemSystem.SubItem, or out of a penny box with CoinSystem.SubDepositFromTown.");
            return;
        }
        if (category == CATEGORY_ITEM)
        {
            Log.Info($"{name} belongs to a town: take it with ItemSystem.SubItem.");
            return;
        }
        stock_ = Math.Max(stock_ - value, 0);
    }

    public int GetPrice(SellTarget target) => prices[(int)target];

    /// <summary>The price in the glint shop. If the item costs glints, the discount is already taken off.</summary>
    public int coinShopPrice => currency == AppData.CURRENCY_COIN ? apdat_.DiscountCoinCost(GetPrice(SellTarget.User)) : GetPrice(SellTarget.User);

    public bool IsTicket => category == CATEGORY_TICKET;

    public bool IsFood => type == TYPE_FOOD;

    public bool IsCoinItem => type is TYPE_COIN_GOLD or TYPE_COIN_SILVER or TYPE_COIN_COPPER;

    public bool purcahsed => purchaseCount_ > 0;

    public void AddPurchaseCount() => purchaseCount_++;

    public bool feedsEggs => eggBonusType != -1 || eggBonusExp != 0 || eggBonusTime != 0;

    public override bool IsCraftable => Check(FLAG_CRAFTABLE);

    public bool IsRequiredSelectTownWhenGet => Check(FLAG_SELECT_TOWN_WHEN_GET);

    public bool isCoinShopItem => Check(FLAG_SHOP_SALE);

    public bool isTargetPlatform =>
        Check(FLAG_ANY_PLATFORM)
        || Check(FLAG_ANDROID) && Config.APPLI_TYPE == Config.APPLITYPE_ANDROID
        || Check(FLAG_IOS) && Config.APPLI_TYPE == Config.APPLITYPE_IPHONE;

    public bool canExchange => copperCoinExchangeRateNum != -1;

    /// <summary>The player keeps the item from being used up in the growth menu.</summary>
    public bool isThrowingLocked { get => isThrowingLocked_; set => isThrowingLocked_ = value; }

    /// <summary>How much the item does: a random amount for each use.</summary>
    public int GetRandomBonusValue() => bonusMinValue < bonusMaxValue ? Random.Rand(bonusMinValue, bonusMaxValue) : bonusMinValue;

    /// <summary>Whether the item works without a chosen resident.</summary>
    public bool IsGrobalEffect() => (bonusCategory, bonusType) switch
    {
        (BONUS_CATEGORY_RECOVERY, BONUS_TYPE_RCV_HP_ALL or BONUS_TYPE_RCV_MP_ALL or BONUS_TYPE_RCV_STAMINA_ALL) => true,
        (BONUS_CATEGORY_LIFE_UP, BONUS_TYPE_LIFE_UP_ALL) => true,
        (BONUS_CATEGORY_COMMAND, BONUS_TYPE_CMD_GO_TOWN_ALL or (>= BONUS_TYPE_CMD_WAKE_UP_ALL and <= BONUS_TYPE_CMD_WASTELAND_RECOVERY)) => true,
        (BONUS_CATEGORY_FILL_POINT or BONUS_CATEGORY_EXP_PRESENT, _) => true,
        _ => false,
    };

    /// <summary>The picture drawn beside an amount of the item; empty for most.</summary>
    public string GetIconTag() => type switch
    {
        // The item types from glints to magic stones have the order of the parameters.
        >= 8 and <= TYPE_POINT_MAGIC_STONE => Param.PicKeys[type - 8],
        TYPE_COIN_COPPER => Param.PicKeys[Param.CopperCoin],
        TYPE_COIN_SILVER => Param.PicKeys[Param.SilverCoin],
        TYPE_COIN_GOLD => Param.PicKeys[Param.GoldCoin],
        TYPE_FRIEND_TICKET => "ticket4",
        TYPE_JOB_TICKET => "ticket0",
        TYPE_EQUIP_TICKET => "ticket1",
        TYPE_CHIP_TICKET => "ticket2",
        TYPE_ITEM_TICKET => "ticket3",
        _ => "",
    };

    public override void OnCreate()
    {
        base.OnCreate();
        purchaseCount_ = 0;
        isThrowingLocked_ = false;
    }

    public override void NewGame()
    {
        stock_ = initNum;
        if (Check(FLAG_INIT_FIND)) Find(true);
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteInt(stream, purchaseCount_);
        StreamUtil.WriteInt(stream, craftCount_);
        StreamUtil.WriteBoolean(stream, isThrowingLocked_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        stock_ = StreamUtil.ReadInt(stream);
        purchaseCount_ = StreamUtil.ReadInt(stream);
        craftCount_ = StreamUtil.ReadInt(stream);
        isThrowingLocked_ = StreamUtil.ReadBoolean(stream);
    }
}
