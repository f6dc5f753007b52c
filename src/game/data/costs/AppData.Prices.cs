namespace main;

// Prices in premium coins.
public sealed partial class AppData
{
    /// <summary>What the owned valuables leave of a price: at least 1.</summary>
    public int DiscountCoinCost(int cost)
    {
        int price = (100 - ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_DIA_COST_DOWN)) * cost / 100;
        return price < 2 ? 1 : price;
    }
}
