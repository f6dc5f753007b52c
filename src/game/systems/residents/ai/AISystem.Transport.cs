/*
 * Sends a carter from a cart park to another town for a load and back again. HireCarter stores the
 * order in the carter's bl and bi, where it stays for further trips until RetireCarter removes it.
 * UpdateTransport leads through the phases: to the park, to the pick-up point, LoadCart, back to
 * the park and DropOff. During the three journeys it does nothing, and a queued phase command
 * marks the arrival. Without a destination or a cargo, Dismiss ends the post; with nothing to
 * load, the cart comes home empty.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Carters fetch goods from another town.
public sealed partial class AISystem
{
    private static class TransportStep
    {
        /// <summary>
        /// Go is 0, the usual phase for entering a state. ToCartPark, OnTheWay and OnTheWayBack are
        /// the journeys, and carting_ lists the same three in Ways.
        /// </summary>
        public const int Go = 0, ToCartPark = 1, AtCartPark = 2, OnTheWay = 3,
            Arrived = 4, Loaded = 5, OnTheWayBack = 6, Back = 7;
    }

    /// <summary>Lets somebody fetch things from another town.</summary>
    /// <param name="cargo">A material, a coin or the items; −1 for nothing.</param>
    /// <param name="option">Which items: a flag of <see cref="ItemData"/>.</param>
    public static void HireCarter(Entity cartPark, Entity carter, Entity from, int cargo, int option)
    {
        // The carter takes place 0 of the park's staff, the same place that RetireCarter clears.
        TownSystem.AttachStaff(cartPark, carter, 0);
        carter.ai.bl.Set(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, from.id);
        carter.ai.bi.Set(BKI.TRANSPORT_CARGO_PARAM_ID, cargo);
        carter.ai.bi.Set(BKI.TRANSPORT_CARGO_OPTION, option);
    }

    /// <summary>
    /// Doesn't change the carter's state. One who is under way notices later: LoadCart, for
    /// instance, reads −1 once the cargo entry is gone, and dismisses them.
    /// </summary>
    public static void RetireCarter(Entity cartPark, Entity carter)
    {
        TownSystem.DetachStaff(cartPark, 0);
        carter.ai.bl.Remove(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID);
        carter.ai.bi.Remove(BKI.TRANSPORT_CARGO_PARAM_ID);
        carter.ai.bi.Remove(BKI.TRANSPORT_CARGO_OPTION);
    }

    /// <summary>
    /// The assigned cell is checked anew at each call, so a park that was torn down or replaced by
    /// another building gives null.
    /// </summary>
    private static Entity? GetCartPark(Entity e) =>
        MapSystem.GetMapChipBuild(e.world.map, e.human.assignedXi, e.human.assignedYi) is { isDestroyed: false, hasFacility: true } chip
            && IsChipOf(chip, MapChipData.CATEGORY_CART_PARK) ? chip : null;

    private static readonly Occupation carting_ = new(STATE_TRANSPORT, "輸送中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers | Occupation.Callers.Bed,
        Ways = [TransportStep.ToCartPark, TransportStep.OnTheWay, TransportStep.OnTheWayBack],
        IsDuty = true,
        IsPost = true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterTransport(e),
        Update = static (ai, e) => ai.UpdateTransport(e),
        Exit = static (ai, e) => ai.ExitTransport(e),
    };

    public void EnterTransport(Entity e)
    {
        // A missing park gives null, which isn't true, so it counts as not being assigned.
        if (GetCartPark(e)?.facility.IsAssigned(e) == true) return;
        // ToNextState would otherwise queue the standing duty, which may be this very state, and
        // the carter would come straight back.
        e.ai.priorityState = AIComponent.NoState;
        ToNextState(e, 0);
    }

    public void UpdateTransport(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case TransportStep.Go:
                GoToCartPark(e, TransportStep.AtCartPark);
                Animate(e, BEHAVIOR_EQUIP_WALK);
                ai.phase = TransportStep.ToCartPark;
                break;
            case TransportStep.AtCartPark:
                LeaveForTown(e);
                break;
            case TransportStep.Arrived:
                LoadCart(e);
                break;
            case TransportStep.Loaded:
                // Loaded sets out for home even if LoadCart found nothing.
                GoToCartPark(e, TransportStep.Back);
                ai.phase = TransportStep.OnTheWayBack;
                break;
            case TransportStep.Back:
                DropOff(e);
                // Where towns overlap, the load may lie on another town's ground: without this, only that town's people would take it.
                if (Carried(e) is { isDestroyed: false, hasGatherable: true } load) load.gatherable.town = e.resident.town;
                // Either way the trip is over but the post is kept: unlike Dismiss, this leaves
                // priorityState and the staff alone.
                if (apdat_.IsNight() && !e.human.IsDontSleep) Sleep(e);
                else ChangeState(e, STATE_WANDER, 0);
                break;
        }
    }

    /// <summary>
    /// Queues the walk and the phase that follows it. The caller has to set the journey's phase at
    /// once, or the next update would queue the walk again.
    /// </summary>
    private static void GoToCartPark(Entity e, int phase)
    {
        MoveRoute(e, e.human.assignedXi, e.human.assignedYi);
        e.ai.AddCommandPhase(phase);
    }

    /// <summary>
    /// Ends the post from the carter's side. The park may be gone already, and then there is no
    /// staff to leave. The order in bl and bi stays.
    /// </summary>
    private void Dismiss(Entity e)
    {
        if (GetCartPark(e) is { } park) TownSystem.DetachStaff(park, e);
        e.ai.priorityState = AIComponent.NoState;
        ToNextState(e, 0);
    }

    private void LeaveForTown(Entity e)
    {
        AIComponent ai = e.ai;
        if (GetCartPark(e) is { } park) park.seb.frame = 1;
        // The town may have vanished since the hiring, so it's looked up before each departure.
        if (Find(e, BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID) is not { isDestroyed: false } town)
        {
            Dismiss(e);
            return;
        }
        // When no store has the cargo, the carter heads for the town hall, where LoadMaterials can
        // still draw on the town's own stock.
        Vector2D<int> place = ChoosePickUpPoint(e, town) ?? ToPosition(town.town.townhall);
        ai.AddCommandMoveRoute(place.x, place.y);
        ai.AddCommandPhase(TransportStep.Arrived);
        ShowCart(e, isLoaded: false);
        ai.phase = TransportStep.OnTheWay;
    }

    private static void ShowCart(Entity e, bool isLoaded)
    {
        e.human.imgIds[IMG_VEHICLE] = ImgCart;
        Animate(e, isLoaded ? BEHAVIOR_CART_LOAD : BEHAVIOR_CART);
    }

    /// <summary>
    /// Materials are sought in warehouses. Coins are sought in coin boxes first, then, like items,
    /// in warehouses that hold a fitting item. Null means that there is no such place.
    /// </summary>
    private Vector2D<int>? ChoosePickUpPoint(Entity e, Entity town)
    {
        int cargo = e.ai.bi.Get(BKI.TRANSPORT_CARGO_PARAM_ID, defaultValue: -1);
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        if (cargo != Param.Item && !IsCoin(cargo))
            return warehouses.ChooseRandomlyWarehousePositionHasStock(town, cargo);
        if (ItemData.ParamIdToCoinType(cargo) is { } coin)
        {
            // Empty boxes are left out, or the carter might pick one of them while another has
            // coins.
            Entity[] boxes = [.. world_.GetSystem<CoinSystem>().SearchCoinBoxes(town, coin)
                .Where(box => CoinSystem.GetDeposit(box) > 0)];
            if (boxes.Length > 0) return ToPosition(Random.Pick(boxes));
        }
        Entity[] stores = [.. warehouses.SearchInStockItemWarehouses(town, GetCargoFilter(e, cargo))];
        return stores.Length == 0 ? null : ToPosition(Random.Pick(stores));
    }

    private static bool IsCoin(int paramId) => paramId is Param.GoldCoin or Param.SilverCoin or Param.CopperCoin;

    /// <summary>
    /// Coins are told by their type and ignore the option; other items must pass the option's flag.
    /// The option is read once, so the filter doesn't follow later changes.
    /// </summary>
    private static Predicate<ItemData> GetCargoFilter(Entity e, int cargo)
    {
        if (ItemData.ParamIdToCoinType(cargo) is { } coin) return item => ItemData.ItemDataToCoinType(item) == coin;
        int option = e.ai.bi.Get(BKI.TRANSPORT_CARGO_OPTION, 0);
        return item => item.Check(option);
    }

    private void LoadCart(Entity e)
    {
        AIComponent ai = e.ai;
        int cargo = ai.bi.Get(BKI.TRANSPORT_CARGO_PARAM_ID, defaultValue: -1);
        if (cargo == -1)
        {
            Dismiss(e);
            return;
        }
        Entity? store = GetChip(e);
        // A Movement of 20 and room for 12 give 12. The room can be 0 or less when other loads
        // fill it, and then nothing is taken.
        int capacity = Math.Min(Param.GetValue(e, Param.Movement), GetRoomAtHome(e, cargo));
        // Materials don't depend on the chip underfoot, as LoadMaterials can turn to the town
        // instead. Goods and coins need a warehouse or a coin box, and anywhere else the cart
        // stays empty.
        Entity? load = capacity < 1 ? null : (cargo == Param.Item || IsCoin(cargo)) switch
        {
            false => LoadMaterials(e, store, cargo, capacity),
            true when IsChipOf(store, MapChipData.CATEGORY_WAREHOUSE) => LoadGoods(e, store!, cargo, capacity),
            true when IsChipOf(store, MapChipData.CATEGORY_COIN_BOX) => LoadCoins(e, store!, cargo, capacity),
            _ => null,
        };
        Carried(e) = load;
        if (load != null)
        {
            // The animation is left alone here because ShowCart chooses it below, by whether there
            // is a load.
            PickUp(e, load.stock?.num ?? 1, changesAnimation: false);
            ai.AddCommandFukidashi(BalloonFlags.Lift);
        }
        ShowCart(e, load != null);
        ai.phase = TransportStep.Loaded;
    }

    /// <summary>How much of a cargo the carter's own town can take: more would be thrown away, or lie at the park until it vanishes.</summary>
    private int GetRoomAtHome(Entity e, int cargo)
    {
        // A home that has a box for this coin sets no limit, so the carter's Movement alone
        // decides.
        if (e.resident.town is not { isDestroyed: false } home || HasBox(home, ItemData.ParamIdToCoinType(cargo))) return int.MaxValue;
        // Coins without a box at home go into the warehouse as items, so they share the items'
        // room.
        int kind = IsCoin(cargo) ? Param.Item : cargo;
        // With a maximum of 100 and 70 in stock there is room for 30; a colleague's load of 20
        // leaves 10.
        int room = kind == Param.Item ? world_.GetSystem<WarehouseSystem>().GetRoom(home, kind) : apdat_.GetMaxPoint(kind, home) - apdat_.GetPoint(kind, home);
        // What other carters are bringing, or have left at their parks, takes its room, too, but for coins that have a box there.
        foreach (Entity load in world_.GetSubSet(ComponentType.Stock))
            if (GetStorageParamId(load) == kind && !HasBox(home, load.product?.itemData is { } item ? ItemData.ItemDataToCoinType(item) : null)
                && (load.gatherable?.town == home
                    || load.position?.parent is { isDestroyed: false, ai.state: STATE_TRANSPORT } carter && carter.resident?.town == home))
                room -= load.stock.num;
        return room;
    }

    /// <summary>
    /// Null stands for a cargo that isn't a coin, and that has no box.
    /// </summary>
    private bool HasBox(Entity town, ItemData.CoinType? coin) => coin is { } kind && world_.GetSystem<CoinSystem>().SearchCoinBoxes(town, kind).Count > 0;

    private static Entity? LoadMaterials(Entity e, Entity? store, int cargo, int capacity)
    {
        bool isWarehouse = IsChipOf(store, MapChipData.CATEGORY_WAREHOUSE);
        // Stock is taken from the warehouse underfoot, or else from the town itself; the steps
        // below treat both alike.
        Entity? source = isWarehouse ? store : Find(e, BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID);
        // Whoever found no way to the other town has nothing to load.
        if (!isWarehouse && !TownSystem.IsTownTerritory(source, e.cell.xi, e.cell.yi)) return null;
        int amount = Math.Min(capacity, Param.GetValue(source, cargo));
        // The row is looked up before anything is subtracted, so that an unknown cargo costs the
        // source nothing.
        if (amount <= 0 || Array.Find(Data.materialData, row => row?.GetParamId() == cargo) is not { } material)
            return null;
        Param.SubValue(source, cargo, amount);
        // Has to follow the subtraction, to go by the stock that is left.
        if (isWarehouse) WarehouseSystem.UpdateWarehouseMaterialSebLayer(e.world, store);
        return e.world.CreateMaterial(e.position.x, e.position.y, e.position.z, material.id, amount);
    }

    private Entity? LoadGoods(Entity e, Entity store, int cargo, int capacity)
    {
        ItemSystem items = world_.GetSystem<ItemSystem>();
        Predicate<ItemData> isCargo = GetCargoFilter(e, cargo);
        // Takes the first fitting kind of item and up to the capacity of it. Other kinds stay in
        // the store, even if there is room on the cart.
        return items.EnumerateItemData(store).FirstOrDefault(item => isCargo(item)) is { } item
            && items.PopItemFromWarehouse(store, item, capacity) is { isDestroyed: false } load ? load : null;
    }

    private static Entity? LoadCoins(Entity e, Entity box, int cargo, int capacity)
    {
        int amount = Math.Min(capacity, CoinSystem.GetDeposit(box));
        ItemData? coin = cargo switch
        {
            Param.GoldCoin => ItemData.GoldCoinItem,
            Param.SilverCoin => ItemData.SilverCoinItem,
            _ => ItemData.CopperCoinItem,
        };
        // The box must hold the very coin that was ordered. This also turns away Param.Item, for
        // which the switch above falls through to copper.
        if (coin == null || amount <= 0 || CoinSystem.GetCoinParamId(box.mapChip.data) != cargo) return null;
        // The deposit falls by the same amount that the new product holds: a capacity of 20 and a
        // deposit of 8 move 8.
        CoinSystem.SubDeposit(box, coin, amount);
        return e.world.CreateProduct(e.position.x, 0, e.position.z, (int)DataTypes.Item, coin.id, amount);
    }

    /// <summary>
    /// Runs at any departure from the state, so also right after the DropOff of a finished trip,
    /// when the carter goes on to wander.
    /// </summary>
    public void ExitTransport(Entity e) => DropOffOnLeaving(e);
}
