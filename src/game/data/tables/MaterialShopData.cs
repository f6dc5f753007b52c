/*
 * Prices and sells one limited set of an item, with the number of past purchases as the state
 * behind it. That count sets both the current price and how many sets are left, and it is saved
 * after the base data. Buy joins the checks, the payment, the delivery and the count, while
 * NewGame builds the displayed name and clears the count.
 */
using System.Globalization;

namespace data;

/// <summary>An offer of the material shop. Its price rises with each purchase.</summary>
public sealed partial class MaterialShopData : BaseData
{
    [NotSerialized] private string name_ = "";
    private int purchaseCount_;

    public string name => name_;

    public bool IsBuyLimit => RestBuyCount < 1;

    public int RestBuyCount => saleEnableCount - purchaseCount_;

    public int GetPrice(ItemData.CoinType coinType)
    {
        // The count is that of earlier purchases, so Buy charges this price before it raises the
        // count.
        int copper = Graph.Easing(priceMin, priceMax, saleEnableCount, purchaseCount_);
        return coinType switch
        {
            ItemData.CoinType.Gold => ItemData.ExchangeGoldCoin(ItemData.CoinType.Copper, copper, roundUp: true),
            ItemData.CoinType.Silver => ItemData.ExchangeSilverCoin(ItemData.CoinType.Copper, copper, roundUp: true),
            _ => copper,
        };
    }

    public void AddPurchaseCount() => purchaseCount_++;

    public bool isOnSale => !IsBuyLimit && apdat_.CheckTerm(saleTerm, allowNoTerm: true);

    /// <summary>Whether the town has room for the whole set.</summary>
    public bool HasRoom(Entity town) => apdat_.GetRoom(town, Data.itemData[saleItemId]) >= saleAmount;

    /// <summary>Sells a set to a town that can pay it and has room.</summary>
    public bool Buy(Entity town, ItemData.CoinType coinType)
    {
        // The payment stands last because it takes the coins: a sold-out set or a lack of room
        // ends the sale before it.
        if (!isOnSale || !HasRoom(town) || !apdat_.SubCoinDeposit(town, ItemData.GetCoinItem(coinType), GetPrice(coinType))) return false;
        apdat_.AddItem(town, Data.itemData[saleItemId], saleAmount);
        AddPurchaseCount();
        return true;
    }

    public override void NewGame()
    {
        if (saleItemId != -1)
            name_ = Data.itemData[saleItemId].name + " "
                + Language.LT("<0>個ｾｯﾄ", saleAmount.ToString(CultureInfo.InvariantCulture));
        purchaseCount_ = 0;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, purchaseCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        purchaseCount_ = StreamUtil.ReadInt(stream);
    }
}
