namespace main;

// What the towns' shops sell to the player, and what the player sells for pennies.
public sealed partial class AppData
{
    /// <summary>The price of so many pieces in a town's shop, in pennies; 0 for what isn't sold.</summary>
    public static int GetTownPrice(BaseData? row, int count = 1) => row is IPrice good ? count * good.GetPrice(SellTarget.User) : 0;

    /// <summary>
    /// Whether a town's shop sells it to the player. What has no price for the player, such as tools, is only for residents and
    /// visitors: otherwise the player could take it for nothing and sell it at the Buyer.
    /// </summary>
    public static bool IsTownGood(BaseData? row) => row is ICraft { IsCrafted: true } && GetTownPrice(row) > 0 && row switch
    {
        ItemData item => item.category == ItemData.CATEGORY_ITEM,
        EquipData equip => equip.IsCraftable,
        // What can be built without limit isn't kept in stock, so there's nothing to buy.
        MapChipData chip => chip.IsCraftable && !chip.facilityData.infiniteStock,
        _ => true,
    };

    /// <summary>How many pieces the town can pay and has room for.</summary>
    /// <param name="store">The town that keeps the pieces, where it isn't the one that pays.</param>
    public int GetMostToBuy(Entity? town, BaseData? row, Entity? store = null)
    {
        int price = GetTownPrice(row);
        return price == 0 ? 0 : Math.Min(GetCoinDeposit(town, ItemData.CopperCoinItem!) / price, GetRoom(store ?? town, row!));
    }

    /// <summary>How many more pieces find room: of a town's items in that town's stores, of everything else in the realm.</summary>
    public int GetRoom(Entity? town, BaseData row) => row switch
    {
        ItemData { category: ItemData.CATEGORY_ITEM } => town == null ? 0 : mainWorld.GetSystem<WarehouseSystem>().GetRoom(town, Param.Item),
        IStock good => good.maxStock - good.stock,
        _ => 0,
    };

    /// <summary>Buys from a town's shop. Nothing happens unless all can be paid and has room.</summary>
    /// <inheritdoc cref="GetMostToBuy"/>
    public bool BuyInTown(Entity? town, BaseData row, int count, Entity? store = null)
    {
        if (count < 1 || count > GetMostToBuy(town, row, store) || !SubCoinDeposit(town, ItemData.CopperCoinItem!, GetTownPrice(row, count))) return false;
        if (row is ItemData item) AddItem(store ?? town, item, count);
        else
        {
            if (!row.isFound) row.Find(false);
            ((IStock)row).AddStock(count);
        }
        return true;
    }

    /// <summary>Gives pieces of something to the player. What towns store goes to the town in view, or to another one if only that has room.</summary>
    public void Give(BaseData row, int count)
    {
        if (row is not ItemData item || !item.IsRequiredSelectTownWhenGet && item.category != ItemData.CATEGORY_ITEM
            || FindTownWithRoom(item, count) is not { } town)
        {
            Give([(row, count)]);
            return;
        }
        if (!row.isFound) row.Find(true);
        Store(town, item, count);
    }

    /// <summary>Gives several presents at once. Those that towns store go together to one town, which the player chooses.</summary>
    public void Give(IEnumerable<(BaseData Row, int Count)> presents)
    {
        var forTown = new List<(ItemData Item, int Count)>();
        foreach ((BaseData row, int count) in presents)
        {
            if (!row.isFound) row.Find(true);
            if (row is not ItemData item) (row as IStock)?.AddStock(count);
            else if (!item.IsRequiredSelectTownWhenGet && item.category != ItemData.CATEGORY_ITEM) AddItem(null, item, count);
            else if (FindTownWithRoom(item, count) is not { } town) KeepForLater(item, count);
            else if (mainWorld.GetSystem<TownSystem>().townsCount > 1) forTown.Add((item, count));
            else Store(town, item, count);
        }
        if (forTown.Count > 0) Push(new ItemTown([.. forTown]));
    }

    /// <summary>Puts a present into a town's stores. What finds no room there comes later.</summary>
    internal void Store(Entity? town, ItemData item, int count)
    {
        if (AddItem(town, item, count) is > 0 and var rest) KeepForLater(item, rest);
    }

    /// <summary>Whether a town can take a present now. For a very large present, half of the stores' room is enough: the rest comes later.</summary>
    internal bool HasRoomFor(Entity town, ItemData item, int count)
    {
        if (item.category != ItemData.CATEGORY_ITEM || item.IsCoinItem && mainWorld.GetSystem<CoinSystem>().HasCoinBox(town, item)) return true;
        WarehouseSystem stores = mainWorld.GetSystem<WarehouseSystem>();
        return stores.GetRoom(town, Param.Item) is > 0 and var room && room >= Math.Min(count, stores.TotalCapacityOfWarehouse(town, Param.Item) / 2);
    }

    /// <summary>The current town if it has room for the given items, else any other town that has; null for none.</summary>
    internal Entity? FindTownWithRoom(ItemData item, int count) => currentTown is { isDestroyed: false } town && HasRoomFor(town, item, count) ? town
        : Array.Find(mainWorld.GetSystem<TownSystem>().townsCache, other => HasRoomFor(other, item, count));

    private void KeepForLater(ItemData item, int count) =>
        KeepForLater([(int)Script.Type.Item, item.id, count, EventMessageData.ID_GET], item.name);

    /// <summary>Puts presented materials into the stores. What the town has no room for goes to other towns, or comes later.</summary>
    internal void StorePoint(int point, int count, Entity? town = null)
    {
        int rest = AddPoint(point, count, town);
        foreach (Entity other in mainWorld.GetSystem<TownSystem>().townsCache)
            if (rest > 0 && other.IsAlive()) rest = AddPoint(point, rest, other);
        if (rest > 0 && point is not (Param.Stamina or Param.Coin)) KeepForLater([(int)Script.Type.Point, point, rest], Language.LT(Param.Names[point]));
    }

    /// <summary>A present that no town can store waits until one can.</summary>
    private void KeepForLater(int[] present, string name)
    {
        delayEvents_.Add(new DelayEvent([[(int)Script.Type.Delay, DelayEvent.LongPause], present], line: 1, wait: 1, argi: null));
        mainWorld.GetSystem<InfoSystem>().TellOnce(Language.LT("The stores are full:<br><0> waits outside.", name));
    }

    private static bool IsKept(int[][] script) => script is [[(int)Script.Type.Delay, DelayEvent.LongPause], _];

    /// <summary>How many the town has of an item, or the realm of anything else.</summary>
    public int GetOwned(Entity? town, BaseData row) => row is ItemData item ? GetItemStock(town, item) : ((IStock)row).stock;

    /// <summary>
    /// Whether a row gets the badge of something new: the player must own some of it, and not only have heard of it. An item must be in stock in the town in
    /// view, as the item box shows that town's stock.
    /// </summary>
    internal static bool IsNewlyOwned(BaseData? row)
    {
        if (row is not { isFound: true, isNew: true }) return false;
        if (row is MapChipData chip) return chip.facilityData.hasStock;
        if (row is not ItemData item) return row is not IStock { stock: < 1 };
        AppData apdat = GetInstance();
        return mainWorld.GetSystem<TownSystem>().currentTown is { isDestroyed: false } town
            && (apdat.GetItemStock(town, item) > 0 || item.IsCoinItem && apdat.GetCoinDeposit(town, item) > 0);
    }

    /// <summary>Whether a row's goods can be sold, and the player owns at least as many pieces as bring one penny.</summary>
    public bool CanSell(Entity? town, BaseData row) =>
        row is ICopperCoinExchange { canExchange: true } good && GetOwned(town, row) >= good.copperCoinExchangeRateNum;

    /// <summary>For how many pennies the player could sell all pieces of these goods.</summary>
    public int GetMostToSell(Entity? town, BaseData row) =>
        CanSell(town, row) ? GetOwned(town, row) / Math.Max(((ICopperCoinExchange)row).copperCoinExchangeRateNum, 1) : 0;

    /// <summary>Sells as many pieces as bring so many pennies. Answers how many pennies came: the town may have no room for more.</summary>
    public int Sell(Entity? town, BaseData row, int pennies)
    {
        int sold = 0;
        while (sold < pennies && Sell(town, row)) sold++;
        return sold;
    }

    /// <summary>Sells as many pieces as bring one penny. False when there are too few, or when the town has no room for the penny.</summary>
    public bool Sell(Entity? town, BaseData row)
    {
        if (!CanSell(town, row) || AddCoinDeposit(town, ItemData.CopperCoinItem!, 1) > 0) return false;
        int count = ((ICopperCoinExchange)row).copperCoinExchangeRateNum;
        if (row is ItemData item) SubItem(town, item, count);
        else ((IStock)row).SubStock(count);
        ReserveAutoSave();
        return true;
    }

    public const int GoldUnit = 1;

    /// <summary>How many coins of a kind buy a gold one; −1 for what can't be changed into gold.</summary>
    public static int GetGoldPrice(ItemData coin) => ItemData.ItemDataToCoinType(coin) switch
    {
        ItemData.CoinType.Silver => ItemData.ExchangeSilverCoin(ItemData.CoinType.Gold, GoldUnit, roundUp: true),
        ItemData.CoinType.Copper => ItemData.ExchangeCopperCoin(ItemData.CoinType.Gold, GoldUnit, roundUp: true),
        _ => -1,
    };

    /// <summary>Changes coins of a town into one gold coin. False when there are too few, or when the town has no room for gold.</summary>
    public bool ChangeIntoGold(Entity? town, ItemData coin)
    {
        int price = GetGoldPrice(coin);
        return price > 0 && CheckCoinDeposit(town, coin, price) && AddCoinDeposit(town, ItemData.GoldCoinItem!, GoldUnit) == 0
            && SubCoinDeposit(town, coin, price);
    }
}
