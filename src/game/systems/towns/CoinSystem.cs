/*
 * Keeps, by town id and kind of coin, the coin boxes of the towns, and lets coins fly into them.
 * Init builds the table from the world, and the handlers for placed chips, destructed chips and
 * changes of town then keep it up to date. On every 20th update, coins that lie about or are
 * stored are thrown at a randomly chosen box of their town, and the deposit grows when the impact
 * is reported. The amounts are parameters of the box entities, so the table tells where boxes are,
 * not what they hold.
 */
namespace ecs;

/// <summary>
/// The gold, silver and copper coins of the towns lie in coin boxes, a kind of coin in each. Coins that lie about fly into a box
/// of their own accord.
/// </summary>
public sealed class CoinSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    private const int CollectInterval = 20;
    private const int ThrowSpeed = 10;

    private static readonly IFilter buildings_ = Filter.And(ComponentType.MapChip, ComponentType.Facility);

    /// <summary>
    /// Init makes this anew from the entities, as it isn't saved. A town's table has an entry for
    /// each of the three kinds from the start, so the code that adds and removes boxes can index it
    /// by kind without a test.
    /// </summary>
    [NotSerialized] private readonly Dictionary<int, Dictionary<ItemData.CoinType, EntitySet>> townCoinBoxTable_ = [];
    [NotSerialized] private int loopCounter_;

    public void Init(World world)
    {
        foreach (Entity town in world.GetSubSet(ComponentType.Town))
            townCoinBoxTable_.TryAdd(town.town.id, CreateCoinBoxTable(town));
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlacedMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<Entity>(EventType.ProjectileImpact, OnProjectileImpact);
        world.AddEventHandler<BelongToTownEventArgs>(EventType.BelongToTown, OnBelongToTown);
    }

    public static bool IsCoinBox(Entity e) => e.mapChip?.data.category == MapChipData.CATEGORY_COIN_BOX;

    /// <summary>
    /// The cast to uint turns a negative id into a huge number, so one comparison rejects both -1
    /// and ids past the end of the item table. The id is the row of the item that the box takes.
    /// </summary>
    public static ItemData.CoinType? GetCoinType(MapChipData chipData) =>
        chipData.category == MapChipData.CATEGORY_COIN_BOX && chipData.facilityData.dataId is var id && (uint)id < (uint)Data.itemData.Length
            ? ItemData.ItemDataToCoinType(Data.itemData[id]) : null;

    /// <summary>The parameter that holds a box's coins; -1 when the chip is no box.</summary>
    public static int GetCoinParamId(MapChipData chipData) => GetCoinType(chipData) switch
    {
        ItemData.CoinType.Gold => Param.GoldCoin,
        ItemData.CoinType.Silver => Param.SilverCoin,
        ItemData.CoinType.Copper => Param.CopperCoin,
        _ => -1,
    };

    /// <summary>
    /// 0 stands both for an empty box and for an entity that is no coin box.
    /// </summary>
    public static int GetDeposit(Entity coinBox) => FindDeposit(coinBox)?.value ?? 0;

    public bool HasCoinBox(Entity town, ItemData coin) => ChooseCoinBox(town, coin) != null;

    /// <summary>Does nothing when the box doesn't take coins of this kind.</summary>
    public static void AddDeposit(Entity coinBox, ItemData itemData, int value)
    {
        // The test comes before the mission's count, so coins that the box refuses bring no
        // progress in missions.
        if (!Takes(coinBox, itemData) || FindDeposit(coinBox) is not { } deposit) return;
        MissionSystem.CheckAndAddPoint(MissionData.TYPE_ITEM_GET, value, itemData.id);
        deposit.Add(value);
    }

    /// <inheritdoc cref="AddDeposit"/>
    public static void SubDeposit(Entity coinBox, ItemData itemData, int value)
    {
        if (Takes(coinBox, itemData)) FindDeposit(coinBox)?.Sub(value);
    }

    public static bool IsCorrectCoinBox(Entity? e, ItemData.CoinType coinType) =>
        e.IsAlive() && e.hasMapChip && e.hasFacility && GetCoinType(e.mapChip.data) == coinType;

    /// <summary>
    /// Answers the very set from the table, not a copy, so boxes mustn't be added or removed while
    /// a caller walks it. An unknown town gives an empty collection.
    /// </summary>
    public IReadOnlyCollection<Entity> SearchCoinBoxes(Entity town, ItemData.CoinType coinType) =>
        townCoinBoxTable_.GetValueOrDefault(town.town.id)?.GetValueOrDefault(coinType) ?? (IReadOnlyCollection<Entity>)[];

    /// <summary>Puts coins into one of the town's boxes. Answers how many weren't taken: all of them when no box takes such coins, else 0.</summary>
    public int AddDepositToTown(Entity? town, ItemData itemData, int value)
    {
        if (ChooseCoinBox(town, itemData) is not { } box) return value;
        AddDeposit(box, itemData, value);
        return 0;
    }

    /// <summary>Takes nothing when there's too little.</summary>
    public bool SubDepositFromTown(Entity? town, ItemData itemData, int value)
    {
        // The whole sum is checked before the first box is touched, so nothing is taken in part.
        // With 30 and 50 in two boxes, a price of 60 takes 30 and then 30, which leaves 0 and 20.
        // An item that is no coin gives false even when the value is 0.
        if (!itemData.IsCoinItem || !CheckTownDeposit(town, itemData, value)) return false;
        foreach (Entity box in EnumerateCoinBoxes(town, itemData))
        {
            int taken = Math.Min(GetDeposit(box), value);
            SubDeposit(box, itemData, taken);
            value -= taken;
            if (value <= 0) return true;
        }
        // Reached with a value of 0 or less when the town has no box for the coin; paying nothing
        // then succeeds.
        return value <= 0;
    }

    public bool CheckTownDeposit(Entity? town, ItemData itemData, int value) => GetTownDeposit(town, itemData) >= value;

    public int GetTownDeposit(Entity? town, ItemData itemData)
    {
        // Summed as long and capped, as several full boxes together could exceed an int and turn
        // negative.
        long sum = 0;
        foreach (Entity box in EnumerateCoinBoxes(town, itemData)) sum += GetDeposit(box);
        return (int)Math.Min(sum, int.MaxValue);
    }

    public int GetAllTownsDeposit(ItemData itemData)
    {
        long sum = 0;
        foreach (Entity town in world_.GetSystem<TownSystem>().towns) sum += GetTownDeposit(town, itemData);
        return (int)Math.Min(sum, int.MaxValue);
    }

    public void AddCoinBoxToSet(Entity coinBox)
    {
        // A box without a living town is left out here; OnBelongToTown brings it in once it gets
        // one.
        if (FindTown(coinBox) is not { } town) return;
        townCoinBoxTable_.TryAdd(town.town.id, CreateCoinBoxTable(town));
        if (GetCoinType(coinBox.mapChip.data) is { } coinType) townCoinBoxTable_[town.town.id][coinType].Add(coinBox);
    }

    public void RemoveCoinBoxFromSet(Entity coinBox)
    {
        if (FindTown(coinBox) is { } town && GetCoinType(coinBox.mapChip.data) is { } coinType)
            townCoinBoxTable_.GetValueOrDefault(town.town.id)?[coinType].Remove(coinBox);
    }

    public Dictionary<ItemData.CoinType, EntitySet> CreateCoinBoxTable(Entity town)
    {
        var table = new Dictionary<ItemData.CoinType, EntitySet>
        {
            [ItemData.CoinType.Gold] = new(),
            [ItemData.CoinType.Silver] = new(),
            [ItemData.CoinType.Copper] = new(),
        };
        foreach (Entity building in world_.GetSubSet(buildings_))
            if (building.facility.belongTown == town && GetCoinType(building.mapChip.data) is { } coinType)
                table[coinType].Add(building);
        return table;
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // The remainder keeps the counter from overflowing into negative numbers.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (loopCounter_ % CollectInterval != 0) return;
        CollectLyingCoins();
        CollectStoredCoins();
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsDrawDynamic() => enabled_;

    /// <summary>Shows how many coins lie in each of the boxes that the player looks at.</summary>
    public void DrawDynamic(Graphics g)
    {
        foreach (Dictionary<ItemData.CoinType, EntitySet> table in townCoinBoxTable_.Values)
            foreach (EntitySet boxes in table.Values)
                foreach (Entity box in boxes)
                {
                    Pos pos = AppData.ToScreenPos(world_, box.position, offsetsByCamera: true);
                    // The number's right edge is fixed 14 dots right of the box, so longer numbers
                    // grow to the left.
                    if (MapSigns.IsLookedAt(pos.x, pos.y) && apdat_.IsInOffscreen(pos.x - 14, pos.y - 31, 48, 12))
                        apdat_.resCom.DrawNum(
                            g, GetDeposit(box), pos.x + 14, pos.y - 21, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM, padding: -1);
                }
    }

    private static Parameter? FindDeposit(Entity coinBox) =>
        coinBox.mapChip != null && GetCoinParamId(coinBox.mapChip.data) is var id and not -1 ? Param.Get(coinBox, id) : null;

    private static bool Takes(Entity coinBox, ItemData itemData) =>
        ItemData.ItemDataToCoinType(itemData) is { } coinType && coinBox.hasMapChip && GetCoinType(coinBox.mapChip.data) == coinType;

    private IReadOnlyCollection<Entity> EnumerateCoinBoxes(Entity? town, ItemData itemData) =>
        town != null && ItemData.ItemDataToCoinType(itemData) is { } coinType ? SearchCoinBoxes(town, coinType) : [];

    /// <summary>
    /// The random choice spreads coins over the boxes of a kind. The count is tested first, as an
    /// empty set has no index to pick.
    /// </summary>
    private Entity? ChooseCoinBox(Entity? town, ItemData itemData) =>
        EnumerateCoinBoxes(town, itemData) is { Count: > 0 } boxes
            ? boxes is EntitySet set ? set.Span[Random.Rand(set.Count)] : boxes.ElementAt(Random.Rand(boxes.Count)) : null;

    private static Entity? FindTown(Entity coinBox)
    {
        if (coinBox.facility?.belongTown is { isDestroyed: false, hasTown: true } town) return town;
        if (Config.DEBUG) Log.Info(coinBox.mapChip.data.name + " が街に未所属");
        return null;
    }

    private void CollectLyingCoins()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        // Works on a copy, because the loop takes components off these entities and fires them,
        // which may change the set.
        foreach (Entity coin in world_.GetSubSet(ComponentType.Product).entities.ToArray())
        {
            // Coins already in flight are skipped, so none is thrown twice, and so are those whose
            // gatherable is busy. The town is the one on whose ground the coin lies.
            if (coin.hasProjectile || !coin.hasGatherable || coin.gatherable.isBusy || coin.product.itemData is not { IsCoinItem: true } item
                || towns.SearchTown(coin.cell.xi, coin.cell.yi) is not { } town || ChooseCoinBox(town, item) is not { } box)
                continue;
            // Without its gatherable the coin can't be gathered in flight. OnProjectileImpact
            // gives it a new one if it lands where no fitting box stands.
            coin.RemoveGatherable();
            Throw(coin, coin.position.y, box);
        }
    }

    /// <summary>Lets coins fly from the warehouses into coin boxes. These coins were stored while the town had no box for them.</summary>
    private void CollectStoredCoins()
    {
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        ItemSystem items = world_.GetSystem<ItemSystem>();
        ItemData?[] coins = [.. ItemData.EnumerateCoinItem()];
        foreach (Entity town in world_.GetSystem<TownSystem>().towns)
            foreach (ItemData? item in coins)
            {
                // One box is chosen for all the coins of this kind in the town's warehouses; the
                // next kind gets its own choice.
                if (item == null || ChooseCoinBox(town, item) is not { } box || !warehouses.HasItemInStock(town, item))
                    continue;
                foreach (Entity warehouse in warehouses.SearchInStockItemWarehouses(town, item))
                    foreach (Entity coin in items.PopAllItemFromWarehouse(warehouse, item))
                    {
                        coin.Show();
                        Throw(coin, 0, box);
                    }
            }
    }

    private static void Throw(Entity coin, float y, Entity box) => AISystem.FireProjectile(
        coin, coin.position.x, y, coin.position.z, box.position.x, box.position.y, box.position.z, ThrowSpeed);

    private void OnPlacedMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (IsCoinBox(chip)) AddCoinBoxToSet(chip);
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
        {
            if (!IsCoinBox(chip)) continue;
            // The box leaves the table before its money is stored anew, so a search for the town's
            // boxes no longer finds it.
            RemoveCoinBoxFromSet(chip);
            // What raiders beat down is lost with all that's in it.
            if (byAttack || GetDeposit(chip) is not (> 0 and var money)) continue;
            // Who takes a box down keeps the money. If the whole town comes down, another one gets it: what was in the stores there lies about, and vanishes.
            Entity? town = chip.facility.belongTown;
            apdat_.Store(world_.GetSystem<TownSystem>().IsFalling(town) ? null : town, Data.itemData[chip.facility.data.dataId], money);
        }
    }

    private void OnBelongToTown(BelongToTownEventArgs e)
    {
        if (IsCoinBox(e.Facility)) AddCoinBoxToSet(e.Facility);
    }

    private void OnProjectileImpact(Entity? e)
    {
        if (e.IsNullOrDestroyed() || !e.hasCell || !e.hasPosition || !e.hasProduct || e.product.itemData is not { } item
            || ItemData.ItemDataToCoinType(item) is not { } coinType)
            return;
        PositionComponent position = e.position;
        // If the coin's cell holds no fitting box, the cell under its position is tried too: with
        // a step of 16, an x of 50 gives column 3.
        Entity? box = FindBox(e.cell.xi, e.cell.yi) ?? FindBox((int)position.x / world_.map.stepX, (int)position.z / world_.map.stepZ);
        if (box == null)
        {
            // CollectLyingCoins passes over coins without a gatherable, so this lets a later round
            // throw the coin again.
            if (!e.hasGarbage && !e.hasGatherable) e.AddGatherable(null, GatherableComponent.LifeFrames, null);
            return;
        }
        // A coin without a stock counts as one.
        AddDeposit(box, item, e.stock?.num ?? 1);
        world_.CreateEffect(position.x, position.y + 10, position.z, EffectIds.KIRAKIRA);
        e.Destroy();

        Entity? FindBox(int xi, int yi) =>
            MapSystem.GetMapChip(world_.map, xi, yi, building: true) is { } chip && IsCorrectCoinBox(chip, coinType) ? chip : null;
    }
}
