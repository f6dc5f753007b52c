/*
 * Maps coins between their item rows, parameter ids and CoinType, and converts amounts along the
 * chain gold, silver, copper. The three public Exchange methods differ only in the target coin and
 * share the private Exchange.
 */
namespace data;

// The gold, silver and copper coins, and how amounts of one are converted into another.
public sealed partial class ItemData
{
    public enum CoinType
    {
        /// <summary>
        /// Exchange relies on these numbers running from the most to the least valuable coin
        /// without gaps.
        /// </summary>
        Gold = 0,
        Silver = 1,
        Copper = 2,
    }

    public static ItemData? GoldCoinItem => DataCache.goldCoin;

    public static ItemData? SilverCoinItem => DataCache.silverCoin;

    public static ItemData? CopperCoinItem => DataCache.copperCoin;

    /// <summary>
    /// Any value other than gold or silver gives the copper row. DataCache must be filled before,
    /// or the result is null despite its type.
    /// </summary>
    public static ItemData GetCoinItem(CoinType coinType) => coinType switch
    {
        CoinType.Gold => GoldCoinItem!,
        CoinType.Silver => SilverCoinItem!,
        _ => CopperCoinItem!,
    };

    public static IEnumerable<ItemData?> EnumerateCoinItem()
    {
        yield return GoldCoinItem;
        yield return SilverCoinItem;
        yield return CopperCoinItem;
    }

    public static CoinType? ItemDataToCoinType(ItemData item) => item.type switch
    {
        TYPE_COIN_GOLD => CoinType.Gold,
        TYPE_COIN_SILVER => CoinType.Silver,
        TYPE_COIN_COPPER => CoinType.Copper,
        _ => null,
    };

    public static CoinType? ParamIdToCoinType(int paramId) => paramId switch
    {
        Param.GoldCoin => CoinType.Gold,
        Param.SilverCoin => CoinType.Silver,
        Param.CopperCoin => CoinType.Copper,
        _ => null,
    };

    /// <summary>An amount of the given coins in gold.</summary>
    public static int ExchangeGoldCoin(CoinType coinType, int amount, bool roundUp) => Exchange(coinType, CoinType.Gold, amount, roundUp);

    public static int ExchangeSilverCoin(CoinType coinType, int amount, bool roundUp) => Exchange(coinType, CoinType.Silver, amount, roundUp);

    public static int ExchangeCopperCoin(CoinType coinType, int amount, bool roundUp) => Exchange(coinType, CoinType.Copper, amount, roundUp);

    private static int Exchange(CoinType from, CoinType to, int amount, bool roundUp)
    {
        if (from is < CoinType.Gold or > CoinType.Copper)
        {
            Log.Info("不正な通貨が使われています。");
            return amount;
        }
        int factor = 1;
        // Walks from the more valuable coin to the lesser, multiplying one rate per step; equal
        // coins take no step and keep factor 1. With rates of 10 and 20, say, copper to gold gives
        // 200.
        for (var coin = (CoinType)Math.Min((int)from, (int)to); coin < from || coin < to; coin++)
            factor *= coin == CoinType.Gold ? Define.SILVER_COIN_RATE_GOLD : Define.COPPER_COIN_RATE_SILVER;
        if (from <= to) return amount * factor;
        // With factor 200, 450 copper become 2 gold, or 3 with roundUp; 400 become 2 either way.
        return amount / factor + (roundUp && amount % factor != 0 ? 1 : 0);
    }
}
