using lumet.tarn.form;
using system.coin;
using system.form;

namespace main;

// What something costs, and paying for it.
public sealed partial class AppData
{
    public const int EVENT_MONEY_NOT_ENOUGH = 8;
    public const int EVENT_GRASS_NOT_ENOUGH = 9;
    public const int EVENT_STAMINA_NOT_ENOUGH = 24;
    public const int EVENT_ITEM_NOT_ENOUGH = 27;
    public const int EVENT_JOB_UNFOUND = 18;
    public const int EVENT_NO_RECRUIT_CHANCE = 28;

    /// <summary>For each currency the event that tells the player there's too little of it.</summary>
    private static readonly int[] NOT_ENOUGH_EVENTS =
        [EVENT_GRASS_NOT_ENOUGH, EVENT_MONEY_NOT_ENOUGH, EVENT_MONEY_NOT_ENOUGH, EVENT_STAMINA_NOT_ENOUGH, EVENT_ITEM_NOT_ENOUGH];

    /// <summary>For each type of points: [a, b] means that b glints can be paid instead of a points.</summary>
    private static readonly int[][] COST_SUBSTITUTE_RATE_TABLE =
    [
        [1, 1], Define.GRASS_SUBSTITUTE_RATES, Define.WOOD_SUBSTITUTE_RATES, Define.FOOD_SUBSTITUTE_RATES, Define.IRON_SUBSTITUTE_RATES,
        Define.MAGIC_STONE_SUBSTITUTE_RATES, Define.STAMINA_SUBSTITUTE_RATES,
    ];

    public bool CheckCost(int cost, int currency, int pointType) => currency switch
    {
        CURRENCY_POINT => pointType == FreePoint || CheckPoint(pointType, cost),
        CURRENCY_MONEY => CheckMoney(cost),
        CURRENCY_COIN => CheckCoin(cost),
        CURRENCY_STAMINA => CheckStamina(cost),
        _ => GetCoinItem(currency) is { } coin && CheckCoinDeposit(currentTown, coin, cost),
    };

    /// <summary>Whether all can be paid together: costs in the same currency and of the same point type are added up first.</summary>
    public bool CheckCost(Cost[] costs)
    {
        for (int i = 0; i < costs.Length; i++)
        {
            int sum = 0;
            for (int j = 0; j <= i; j++)
                if (GetPurse(costs[j]) == GetPurse(costs[i])) sum += costs[j].Value;
            if (!CheckCost(sum, costs[i].Currency, costs[i].PointType)) return false;
        }
        return true;
    }

    /// <summary>Pays at once, or tells the player what is missing.</summary>
    public bool PayCost(int cost, int currency, int pointType)
    {
        if (!CheckCost(cost, currency, pointType))
        {
            ExecNotEnoughEvent(currency);
            return false;
        }
        switch (currency)
        {
            case CURRENCY_POINT:
                SubPoint(pointType, cost);
                break;
            case CURRENCY_COIN:
                SubCoin(cost, MyCoin.LOGTYPE_GAME);
                break;
            case CURRENCY_STAMINA:
                SubPoint(Param.Stamina, cost);
                break;
            case CURRENCY_GOLD_COIN or CURRENCY_SILVER_COIN or CURRENCY_COPPER_COIN:
                SubCoinDeposit(currentTown, GetCoinItem(currency)!, cost);
                break;
        }
        return true;
    }

    public bool PayCoin(int cost) => PayCost(cost, CURRENCY_COIN, 0);

    /// <summary>Lets the player pay, also with glints for what is missing.</summary>
    /// <param name="paidCostMethod">Does what the player pays for. It's called once all is paid, always with true, and not at all otherwise.</param>
    public void PayCost(SubForm.PaidCostMethod paidCostMethod, params Cost[] costs) =>
        Show(SubForm.CreatePayCost(paidCostMethod, costs));

    public void PayCost(int cost, int currency, int pointType, SubForm.PaidCostMethod method) =>
        PayCost(method, new Cost(cost, currency, pointType));

    public void PayCost(
        int cost1, int currency1, int pointType1, int cost2, int currency2, int pointType2, SubForm.PaidCostMethod method) =>
        PayCost(method, new Cost(cost1, currency1, pointType1), new Cost(cost2, currency2, pointType2));

    public void PayCost(int cost, int currency, SubForm.PaidCostMethod method) =>
        PayCost(cost, currency, currency == CURRENCY_STAMINA ? Param.Stamina : 0, 0, CURRENCY_POINT, 0, method);

    /// <summary>The glints that the player can pay instead of a cost.</summary>
    public int CalcCostSubstituteCoin(int cost, int currency, int pointType)
    {
        if (cost < 1) return 0;
        int[] rate = currency switch
        {
            CURRENCY_POINT or CURRENCY_STAMINA when (uint)pointType < (uint)COST_SUBSTITUTE_RATE_TABLE.Length =>
                COST_SUBSTITUTE_RATE_TABLE[pointType],
            CURRENCY_GOLD_COIN => Define.GOLD_COIN_SUBSTITUTE_RATES,
            CURRENCY_SILVER_COIN => Define.SILVER_COIN_SUBSTITUTE_RATES,
            CURRENCY_COPPER_COIN => Define.COPPER_COIN_SUBSTITUTE_RATES,
            _ => COST_SUBSTITUTE_RATE_TABLE[0],
        };
        return DiscountCoinCost(Math.Max(cost / rate[0] * rate[1], rate[1]));
    }

    /// <summary>Tells the player that there's too little of a currency.</summary>
    public void ExecNotEnoughEvent(int currency)
    {
        if (GetCoinItem(currency) is { } coin)
        {
            string picture = "<pic=" + Param.PicKeys[Param.GoldCoin + currency - CURRENCY_GOLD_COIN] + "> " + coin.name;
            Show(SubForm.MakeTalkForm(2, Language.LT("<0>が足りないようです。"), picture, 2));
            return;
        }
        if ((uint)currency >= (uint)NOT_ENOUGH_EVENTS.Length) return;
        ExecEvent(NOT_ENOUGH_EVENTS[currency]);
        if (NOT_ENOUGH_EVENTS[currency] == EVENT_MONEY_NOT_ENOUGH)
        {
            bool hasOffers = TapjoyForm.IsAvailable;
            // If the glint shop is open already, the player isn't led there: a second one would open over the first.
            if (!hasOffers && FormManager.GetInstance().EnumerateForms().Any(form => form is CoinShop)) return;
            Show(SubForm.MakeDialog(SubForm.DIALOG_COIN_NOT_ENOUGH, "", Language.LT(hasOffers ? "TAPJOY\tショップ" : "ショップ"), method: result =>
            {
                if (result == 0 && hasOffers) Show(SubForm.CreateTapjoy(0));
                else if (result >= 0) Show(SubForm.CreateCoinShop());
            }));
        }
    }

    /// <summary>The coin item (gold, silver or copper) that is paid in this currency; null for all other currencies.</summary>
    private static ItemData? GetCoinItem(int currency) => currency switch
    {
        CURRENCY_GOLD_COIN => DataCache.goldCoin,
        CURRENCY_SILVER_COIN => DataCache.silverCoin,
        CURRENCY_COPPER_COIN => DataCache.copperCoin,
        _ => null,
    };

    /// <summary>
    /// The currency and point type that a cost is really taken from: glints and stamina can be asked for as points or as
    /// currencies of their own.
    /// </summary>
    private static (int Currency, int PointType) GetPurse(Cost cost) => cost switch
    {
        { Currency: CURRENCY_POINT, PointType: Param.Coin } => (CURRENCY_COIN, 0),
        { Currency: CURRENCY_POINT, PointType: Param.Stamina } => (CURRENCY_STAMINA, 0),
        { Currency: CURRENCY_POINT } => (CURRENCY_POINT, cost.PointType),
        _ => (cost.Currency, 0),
    };

    /// <summary>Draws all open menus anew once something has been paid, as those below the top one may show the amount, too.</summary>
    private void Redraw()
    {
        if (FormManagerBase.GetInstance() is { } forms && forms.GetTopForm() != frmGame_) forms.DrawAllForms();
    }
}
