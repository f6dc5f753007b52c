using game.gacha;
using system.coin;

namespace main;

// What the player can pay with.
public sealed partial class AppData
{
    public const int CURRENCY_POINT = 0;
    public const int CURRENCY_MONEY = 1;
    public const int CURRENCY_COIN = 2;
    public const int CURRENCY_STAMINA = 3;
    public const int CURRENCY_TICKET = 4;
    public const int CURRENCY_GOLD_COIN = 5;
    public const int CURRENCY_SILVER_COIN = 6;
    public const int CURRENCY_COPPER_COIN = 7;

    /// <summary>Stands in place of a point type where there's nothing to pay.</summary>
    private const int FreePoint = -1;

    private static World mainWorld => Worlds.Instance.Main;

    private static Entity? currentTown => mainWorld.GetSystem<TownSystem>()?.currentTown;

    /// <summary>What the current town has of a point type: 0 the glints, 6 the realm's stamina, else a parameter of the town.</summary>
    public int GetPoint(int type) => GetPoint(type, currentTown);

    public int GetPoint(int type, Entity? town) => type switch
    {
        FreePoint => 0,
        Param.Coin => GetCoin(),
        Param.Stamina => GetStamina(),
        _ => town?.parameter.GetValueOrDefault(type, 0) ?? 0,
    };

    public int GetMaxPoint(int type, Entity? town) => type switch
    {
        FreePoint => 0,
        Param.Coin => GetMaxCoin(),
        Param.Stamina => GetMaxStamina(),
        _ => town?.parameter.GetMaxValueOrDefault(type, 0) ?? 0,
    };

    public int GetCoin() => MyCoin.GetInstance().GetCoin();

    /// <summary>The most glints that the player can have; -1 for no limit.</summary>
    public int GetMaxCoin() => MyCoin.GetInstance().GetCoinMax();

    public int GetStamina() => mainWorld.realmEntity.parameter.GetValue(Param.Stamina);

    public int GetMaxStamina() => mainWorld.realmEntity.parameter.GetMaxValue(Param.Stamina);

    public bool CheckPoint(int type, int cost, Entity? town = null) => GetPoint(type, town ?? currentTown) >= cost;

    public bool CheckCoin(int n) => n < 1 || GetCoin() >= n;

    public bool CheckStamina(int n) => n < 1 || GetStamina() >= n;

    /// <summary>The realm has no money, only coins and points: a price in money can be paid only when it's 0.</summary>
    public bool CheckMoney(int price) => price < 1;

    /// <summary>Adds to the town's own store first, then to its warehouses. Answers how much found no room.</summary>
    public int AddPoint(int id, int value, Entity? town = null)
    {
        switch (id)
        {
            case Param.Stamina:
                return AddStamina(value);
            case Param.Coin:
                AddCoin(value, MyCoin.LOGTYPE_GAME);
                return 0;
        }
        town ??= currentTown;
        if (town == null) return value;
        int rest = Param.AddValue(town, id, value);
        if (rest <= 0) return 0;
        foreach (Entity warehouse in mainWorld.GetSystem<WarehouseSystem>().SearchEmptyWarehouses(town, id))
        {
            rest = WarehouseSystem.AddMaterialToWarehouse(mainWorld, warehouse, id, rest);
            if (rest <= 0) return 0;
        }
        return rest;
    }

    // Methods that take money or goods from the player also see to it that the game is saved soon.

    public void SubPoint(int id, int value)
    {
        if (id == FreePoint) return;
        ReserveAutoSave();
        if (id == Param.Coin) SubCoin(value, MyCoin.LOGTYPE_GAME);
        else mainWorld.GetSystem<TownSystem>().UsePoint(id, value);
        Redraw();
    }

    /// <param name="logType">A LOGTYPE of <see cref="MyCoin"/>.</param>
    /// <param name="menu">The type of the menu that the glints are logged for; -1 for the one that is open.</param>
    public int AddCoin(int n, int logType, int menu = -1)
    {
        MyCoin.GetInstance().AddCoin(n, logType, menu != -1 ? [menu] : MyCoin.FindPurpose());
        return GetCoin();
    }

    /// <param name="logType">A LOGTYPE of <see cref="MyCoin"/>.</param>
    public int SubCoin(int n, int logType)
    {
        MyCoin.GetInstance().UseCoin(n, logType, MyCoin.FindPurpose());
        ReserveAutoSave();
        return GetCoin();
    }

    /// <summary>Answers how much stamina found no room.</summary>
    public int AddStamina(int n) => mainWorld.GetSystem<StaminaSystem>().AddStamina(n);

    public int SubStamina(int n)
    {
        SubPoint(Param.Stamina, n);
        return GetStamina();
    }

    // Some items lie in a town's stores, and need the town. All others belong to the player: for them the town has no effect and may be null.

    public int AddItem(Entity? town, ItemData item, int num) => mainWorld.GetSystem<ItemSystem>().AddItem(town, item, num);

    public bool SubItem(Entity? town, ItemData item, int num) => SaveSoonIf(mainWorld.GetSystem<ItemSystem>().SubItem(town, item, num));

    private bool SaveSoonIf(bool taken)
    {
        if (taken) ReserveAutoSave();
        return taken;
    }

    public int GetItemStock(Entity? town, ItemData item) => mainWorld.GetSystem<ItemSystem>().GetItemStock(town, item);

    public bool CheckItem(Entity? town, ItemData item, int num) => mainWorld.GetSystem<ItemSystem>().CheckItem(town, item, num);

    public bool HasItem(Entity? town, ItemData item) => mainWorld.GetSystem<ItemSystem>().HasItem(town, item);

    // Gold, silver and copper coins lie in the coin boxes of the towns.

    public bool CheckCoinDeposit(Entity? town, ItemData coin, int value) =>
        mainWorld.GetSystem<CoinSystem>().CheckTownDeposit(town, coin, value);

    public int GetCoinDeposit(Entity? town, ItemData coin) => mainWorld.GetSystem<CoinSystem>().GetTownDeposit(town, coin);

    public int AddCoinDeposit(Entity? town, ItemData coin, int value) =>
        mainWorld.GetSystem<CoinSystem>().AddDepositToTown(town, coin, value);

    public bool SubCoinDeposit(Entity? town, ItemData coin, int value) =>
        SaveSoonIf(mainWorld.GetSystem<CoinSystem>().SubDepositFromTown(town, coin, value));

    /// <summary>The ticket for one draw of a lottery, null when it has none.</summary>
    public static ItemData? GetTicketData(int gachaType) => (GachaType)gachaType switch
    {
        GachaType.Job => DataCache.jobTicket,
        GachaType.Equip => DataCache.equipTicket,
        GachaType.MapChip => DataCache.chipTicket,
        GachaType.Item => DataCache.itemTicket,
        GachaType.Friend => DataCache.friendTicket,
        _ => null,
    };

    public int GetGachaTicketsNum(int type) => GetTicketData(type) is { } ticket ? GetItemStock(null, ticket) : 0;

    public bool CheckGachaTicket(int type, int n) => GetTicketData(type) is { } ticket && CheckItem(null, ticket, n);

    public bool UseGachaTicket(int type, int n)
    {
        if (!CheckGachaTicket(type, n)) return false;
        SubGachaTicket(type, n);
        return true;
    }

    public int SubGachaTicket(int type, int n)
    {
        if (GetTicketData(type) is { } ticket) SubItem(null, ticket, n);
        return GetGachaTicketsNum(type);
    }

    // Offered, but not used by this game.

    public int AddGachaTicket(int type, int n)
    {
        if (GetTicketData(type) is { } ticket) AddItem(null, ticket, n);
        return GetGachaTicketsNum(type);
    }
}
