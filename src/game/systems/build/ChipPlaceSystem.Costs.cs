namespace ecs;

// What chips cost, and how many are left in stock. A chip that covers several cells counts as one.
public sealed partial class ChipPlaceSystem
{
    public static int GetRequiredStock(int cells, MapChipData data) => Math.Max(cells / data.unitWidth / data.unitHeight, 1);

    public static bool CheckStock(int cells, MapChipData data) => data.facilityData.CheckStock(GetRequiredStock(cells, data));

    public static bool SubFacilityStock(int cells, MapChipData data)
    {
        if (data.facilityData.infiniteStock) return true;
        if (!CheckStock(cells, data)) return false;
        data.facilityData.SubStock(GetRequiredStock(cells, data));
        return true;
    }

    /// <param name="paid">Called when the player has paid. It has to take the chip from the stock itself.</param>
    public static void PayCost(int cells, MapChipData data, Action paid)
    {
        if (!CheckStock(cells, data))
        {
            apdat_.ExecEvent(EventOutOfStock, null, data.name);
            return;
        }
        apdat_.PayCost(_ => paid(), data.facilityData.GetCosts(GetRequiredStock(cells, data)));
    }

    /// <param name="house">A plot's entrance costs what its house costs.</param>
    /// <param name="executesEvent">Whether to tell the player what is missing.</param>
    public static bool CheckCost(int cells, MapChipData data, HouseData? house, bool executesEvent)
    {
        if (house != null && data.type == MapChipData.TYPE_ENTRANCE)
            return house.Costs.All(cost => apdat_.CheckCost(cost.Value, cost.Currency, cost.PointType));
        foreach (Cost cost in data.facilityData.GetCosts(GetRequiredStock(cells, data)))
        {
            if (apdat_.CheckCost(cost.Value, cost.Currency, cost.PointType)) continue;
            // There is a notice for each type of points, in their order.
            if (executesEvent) apdat_.ExecEvent(AppData.EVENT_MONEY_NOT_ENOUGH + cost.PointType);
            return false;
        }
        return true;
    }

    /// <summary>How many sites may be open at once.</summary>
    public static int GetCurrentConstructMax() => Define.CURRENT_CONSTRUCTION_MAX_BASE + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_CONSTRUCTION_UP);
}
