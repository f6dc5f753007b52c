namespace main;

// Prices in glints.
public sealed partial class AppData
{
    /// <summary>The price after the discount that the owned valuables give: at least 1.</summary>
    public int DiscountCoinCost(int cost)
    {
        int price = (100 - ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_DIA_COST_DOWN)) * cost / 100;
        return price < 2 ? 1 : price;
    }
}
