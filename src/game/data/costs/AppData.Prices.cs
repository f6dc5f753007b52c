using ecs;
using data;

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

    /// <summary>What it costs to end a wait at once.</summary>
    /// <param name="rate">So many minutes, and the price of each time that they're left.</param>
    public int CalcSkipCost(long remainingSeconds, int[] rate) =>
        DiscountCoinCost((int)Math.Clamp(remainingSeconds / 60 / rate[0] * rate[1], rate[1], int.MaxValue / 100));
}
