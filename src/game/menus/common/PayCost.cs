/*
 * Settles a list of costs in one go. CreatePayCost merges the costs with Sum and opens this
 * screen; OnUpdate then splits them into what the player can pay and what is missing, and prices
 * the missing part in coins. From there it pays at once, asks through Ask, or gives up through
 * Refuse. Nothing is taken before Pay, which is also the only place that calls OnPaidCost.
 */
namespace form;

/// <summary>Takes all that something costs, or nothing. Glints can replace what's missing. Before it takes glints, it asks.</summary>
[Menu(SubForm.TYPE_PAY_COST, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class PayCost(SubForm.PaidCostMethod paidCostMethod, Cost[] costs) : SubForm
{
    private readonly PaidCostMethod OnPaidCost = paidCostMethod;
    private readonly Cost[] costs_ = costs;
    /// <summary>
    /// Set by Ask and never cleared: from then on, only the answer to a dialog leads on to Pay,
    /// Refuse or Pop.
    /// </summary>
    private bool asked_;

    /// <summary>One cost for each currency and kind of point.</summary>
    internal static Cost[] Sum(Cost[] costs)
    {
        var sums = new List<Cost>();
        foreach (Cost cost in costs)
        {
            // CheckCost looks at one cost at a time. With 10 held, two costs of 7 would each pass,
            // but their sum of 14 is refused.
            int same = sums.FindIndex(c => c.Currency == cost.Currency && c.PointType == cost.PointType);
            if (same < 0) sums.Add(cost);
            else sums[same] = cost with { Value = sums[same].Value + cost.Value };
        }
        return [.. sums];
    }

    private static bool IsCoin(Cost cost) =>
        cost.Currency is AppData.CURRENCY_MONEY or AppData.CURRENCY_COIN || cost.Currency == AppData.CURRENCY_POINT && cost.PointType == Param.Coin;

    /// <summary>
    /// A currency that isn't listed counts as 0 held, so a refused cost of that kind is replaced in
    /// full.
    /// </summary>
    private int GetHeld(Cost cost)
    {
        Entity? town = world_.GetSystem<TownSystem>().currentTown;
        return cost.Currency switch
        {
            AppData.CURRENCY_POINT => cost.PointType == -1 ? 0 : apdat_.GetPoint(cost.PointType),
            AppData.CURRENCY_STAMINA => apdat_.GetStamina(),
            AppData.CURRENCY_GOLD_COIN => apdat_.GetCoinDeposit(town, ItemData.GoldCoinItem!),
            AppData.CURRENCY_SILVER_COIN => apdat_.GetCoinDeposit(town, ItemData.SilverCoinItem!),
            AppData.CURRENCY_COPPER_COIN => apdat_.GetCoinDeposit(town, ItemData.CopperCoinItem!),
            _ => 0,
        };
    }

    protected override void OnUpdate()
    {
        // This screen waits below the question until it's answered.
        if (asked_) return;
        var payments = new List<Cost>();
        var missing = new List<Cost>();
        int coins = 0, substitute = 0;
        foreach (Cost cost in costs_)
        {
            if (apdat_.CheckCost(cost.Value, cost.Currency, cost.PointType))
            {
                payments.Add(cost);
                if (IsCoin(cost)) coins += cost.Value;
                continue;
            }
            // Coins are what replaces the other currencies, so nothing can stand in for them when
            // they are short.
            if (IsCoin(cost))
            {
                Refuse();
                return;
            }
            // With 12 held of 30, 12 are paid as they are and 18 are replaced. The lack is at
            // least 1, even if the held amount reaches the cost, because CheckCost has already
            // refused it.
            int held = GetHeld(cost), lack = Math.Max(cost.Value - held, 1);
            substitute += apdat_.CalcCostSubstituteCoin(lack, cost.Currency, cost.PointType);
            if (held > 0) payments.Add(cost with { Value = held });
            missing.Add(cost with { Value = lack });
        }
        if (missing.Count == 0)
        {
            // Only coins need a question. Costs in other currencies that can be met in full are
            // paid straight away.
            if (coins == 0) Pay(payments);
            else Ask(LT("ダイヤ<0>個<br>消費しますか？", coins), coins, () => Pay(payments));
            return;
        }
        payments.Add(new Cost { Value = substitute, Currency = AppData.CURRENCY_COIN });
        AskForCoins(payments, missing, coins + substitute, substitute);
    }

    private void Refuse()
    {
        apdat_.ExecEvent(AppData.EVENT_MONEY_NOT_ENOUGH);
        Pop();
    }

    private void AskForCoins(List<Cost> payments, List<Cost> missing, int coins, int substitute)
    {
        string list = "";
        foreach (Cost cost in missing) list += "<pic=" + Param.PicKeys[GetPicture(cost)] + ">" + cost.Value + " ";
        string text = LT("<0>が不足しています").Replace("<0>", list.TrimEnd());
        text = (Latin() ? "<br>" + text : text + "<br>") + "<br>" + LT("<0> で実行します").Replace("<0>", "<pic=money>" + substitute);
        Ask(text, substitute, () =>
        {
            // The coin costs were checked without the substitute, so the total is checked here.
            // With 1000 held, a cost of 600 and a substitute of 500 pass one by one, but 1100 is
            // refused. The first question names only the 500; a total from LargeCost up is asked
            // about again in full.
            if (!apdat_.CheckCost(coins, AppData.CURRENCY_COIN, 0)) Refuse();
            else if (coins < LargeCost) Pay(payments);
            else Ask(LT("ダイヤ<0>個<br>消費しますか？", coins), coins, () => Pay(payments));
        });
    }

    /// <summary>The parameter whose picture stands for a cost: points name theirs, each other currency has only one.</summary>
    private static int GetPicture(Cost cost) => cost.Currency switch
    {
        AppData.CURRENCY_STAMINA => Param.Stamina,
        AppData.CURRENCY_GOLD_COIN => Param.GoldCoin,
        AppData.CURRENCY_SILVER_COIN => Param.SilverCoin,
        AppData.CURRENCY_COPPER_COIN => Param.CopperCoin,
        _ => Math.Max(cost.PointType, 0),
    };

    private void Ask(string text, int cost, Action yes)
    {
        asked_ = true;
        Push(MakeDialog(text, LT("いいえ") + "\t" + GetCoinLabel(cost), method: result =>
        {
            // The coin label is the second button, whose result is Yes. Any other result closes
            // this screen with nothing paid and no call of OnPaidCost.
            if (result == Yes) yes();
            else Pop();
        }));
    }

    private void Pay(List<Cost> payments)
    {
        foreach (Cost payment in payments) apdat_.PayCost(payment.Value, payment.Currency, payment.PointType);
        OnPaidCost?.Invoke(true);
        Pop();
    }
}
