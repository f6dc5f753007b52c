namespace data;

/// <summary>A good whose owned pieces help the whole realm.</summary>
public sealed partial class ValuableData : BaseData, IName, IStock
{
    private int stock_;
    private int purchaseCount_;

    public int stock => stock_;

    [NotSerialized] public int maxStock => MAX_STOCK;

    public bool isInStock => stock_ > 0;

    public bool purcahsed => purchaseCount_ > 0;

    public bool isShopItem => Check(FLAG_SHOP_SALE);

    public void AddStock(int num) => ChangeStock(Math.Min(stock_ + num, MAX_STOCK));

    public void SubStock(int num) => ChangeStock(Math.Max(stock_ - num, 0));

    /// <summary>The valuables' effect is measured before and after the change, so that residents and buildings get the difference.</summary>
    private void ChangeStock(int stock)
    {
        ValuableSystem.OnBeforeChangeValuableStock(bonusType);
        stock_ = stock;
        ValuableSystem.OnAfterChangedValuableStock(bonusType);
    }

    public int GetCoinPrice() => apdat_.DiscountCoinCost(coinPrice);

    public void AddPurchaseCount() => purchaseCount_++;

    /// <summary>How strong the effect of a piece is, drawn anew each time.</summary>
    public int GetBonusValue() => bonusMinValue < bonusMaxValue ? Random.Rand(bonusMinValue, bonusMaxValue) : bonusMinValue;

    public bool EnableSale() => isShopItem && !(Check(FLAG_SELL_ONLY_ONCE) && (purcahsed || isInStock));

    /// <summary>Whether the player can buy it, and keep it. What lets towns rise to higher ranks is on sale only while they still can.</summary>
    public bool isOnSale => EnableSale() && stock_ < maxStock && (bonusType != VALUABLE_TYPE_TOWN_RANK || TownSystem.CanRaiseLimit)
        && apdat_.CheckTerm(saleTerm, allowNoTerm: true);

    /// <summary>Called once the player has paid. The scene that follows gives them the valuable.</summary>
    public void Buy()
    {
        AddPurchaseCount();
        apdat_.ReserveAutoSave();
        apdat_.Push(SubForm.CreateGetEvent(GetEventType.valuable, id, 1, 0));
    }

    public override void OnCreate()
    {
        base.OnCreate();
        purchaseCount_ = 0;
    }

    public override void NewGame() => stock_ = 0;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteInt(stream, purchaseCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        stock_ = StreamUtil.ReadInt(stream);
        purchaseCount_ = StreamUtil.ReadInt(stream);
    }
}
