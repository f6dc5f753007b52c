/*
 * Runs a shopping trip as a state machine on ai.phase. On each update UpdateShopping first checks
 * that the trip can go on, then StepThroughShop does one step, often by queueing commands that set
 * the next phase once they have run. The ids of shop, shelf, till and carried unit are kept in
 * ai.bl between updates, and ExitShopping clears them. A finished or failed visit ends in
 * GoToNextShop, which starts the state again; EnterShopping leaves it when the search finds no
 * further shop.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Fighters go shopping in the late afternoon. What they buy gives experience to a piece that they wear.
public sealed partial class AISystem
{
    /// <summary>
    /// Scratch set shared by all searches: its content counts only until the next call of
    /// SearchRandomlyShopsWhereCanGetEquipExp, which clears it first.
    /// </summary>
    private static readonly HashSet<int> equipExpTypes_ = [];

    private static bool IsShoppingTime() => apdat_.IsHourBetween(15, 19);

    private static readonly Occupation shopping_ = new(STATE_SHOPPING, "買い物中")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterShopping(e),
        Update = static (ai, e) => ai.UpdateShopping(e),
        Exit = static (ai, e) => ai.ExitShopping(e),
    };

    /// <summary>
    /// Stores the shop before the change of state, because EnterShopping keeps a shop that it finds
    /// there and searches only without one.
    /// </summary>
    public static bool DecideShopping(Entity e)
    {
        if (!IsShoppingTime() || !Random.Hits(30) || e.human.job.category != JobData.CATEGORY_FIGHTER
            || SearchRandomlyShopsWhereCanGetEquipExp(e) is not { } shop)
            return false;
        e.ai.bl[BKL.SHOP_ENTITY_ID] = shop.id;
        ChangeState(e, STATE_SHOPPING, 0);
        return true;
    }

    /// <summary>
    /// Armour other than shields and headgear falls through to NONE, so wearing it never makes a
    /// shop worth a visit.
    /// </summary>
    public static int EquipDataToEquipExpType(EquipData equip) => (equip.category, equip.type) switch
    {
        (EquipData.CATEGORY_WEAPON, _) => HouseData.EQUIP_EXP_TYPE_WEAPON,
        (EquipData.CATEGORY_ARMOR, EquipData.TYPE_SHIELD) => HouseData.EQUIP_EXP_TYPE_SHIELD,
        (EquipData.CATEGORY_ARMOR, EquipData.TYPE_HEAD) => HouseData.EQUIP_EXP_TYPE_HEAD,
        (EquipData.CATEGORY_ACCESSORY, _) => HouseData.EQUIP_EXP_TYPE_ACCESSORY,
        _ => HouseData.EQUIP_EXP_TYPE_NONE,
    };

    /// <summary>
    /// Matches the worn pieces against what each store trains. With a shield on and an empty head
    /// slot, only SHIELD gets into the set, so a store for headgear is passed over. Shops in
    /// usedShopsOneday are left out, which keeps a round of visits from repeating itself.
    /// </summary>
    public static Entity? SearchRandomlyShopsWhereCanGetEquipExp(Entity e)
    {
        if (e.resident?.town is not { isDestroyed: false } town) return null;
        equipExpTypes_.Clear();
        foreach (EquipData equip in e.equip.EnumerateEquip())
            if (!equip.Check(EquipData.FLAG_EMPTY) && EquipDataToEquipExpType(equip) is var type and not HouseData.EQUIP_EXP_TYPE_NONE)
                equipExpTypes_.Add(type);
        // Owners don't shop at their own store; for everybody else this is null and excludes
        // nothing.
        Entity? own = LandSystem.IsHouseowner(e) ? e.resident.land : null;
        found_.Clear();
        foreach (Entity land in e.world.GetSystem<LandSystem>().SearchLandsTypeOf(town, HouseData.TYPE_STORE))
            if (land != own && !e.resident.usedShopsOneday.Contains(land) && equipExpTypes_.Contains(land.land.houseData.equipExpType))
                found_.Add(land);
        return PickFound();
    }

    public void EnterShopping(Entity e)
    {
        if (Find(e, BKL.SHOP_ENTITY_ID) != null) return;
        if (SearchRandomlyShopsWhereCanGetEquipExp(e) is { } shop) e.ai.bl[BKL.SHOP_ENTITY_ID] = shop.id;
        else ToNextStateImmediate(e, 0);
    }

    private static void GoToNextShop(Entity e, string? reason)
    {
        if (reason != null) Log.Info(reason);
        ChangeState(e, STATE_SHOPPING, 0);
    }

    public void UpdateShopping(Entity e)
    {
        AIComponent ai = e.ai;
        // Served (8) to Paid (11): from here a conquest no longer interrupts, so the purchase is
        // completed first.
        bool isPaying = ai.phase is >= CustomerStep.Served and <= CustomerStep.Paid;
        // The hour counts only at Go, before the walk to a shop begins. Whoever is already on the
        // way or inside finishes the visit even after shopping time.
        if ((e.human.Check(FLAG_CONQUEST) && !isPaying) || (ai.phase == CustomerStep.Go && !IsShoppingTime()))
        {
            StopAndForget(e);
            ToNextStateImmediate(e, 0);
            return;
        }
        // In these steps queued commands are still running and will set the next phase themselves.
        // Acting now would queue the same work twice.
        if (ai.phase is CustomerStep.OnTheWay or CustomerStep.MovingOn or CustomerStep.Handing or CustomerStep.Paid or CustomerStep.OnTheWayOut) return;
        Entity? till = Find(e, BKL.REGI_ENTITY_ID), unit = Find(e, BKL.PRODUCT_ENTITY_ID);
        // The order matters: the shop is checked first because the later tests read shop.land.
        // These tests also guarantee a unit and a till at AtTill and Served, on which the !
        // operators in StepThroughShop rely.
        if (Find(e, BKL.SHOP_ENTITY_ID) is not { isDestroyed: false, hasLand: true } shop) LeaveShop(e, "店がない");
        else if (ai.phase is >= CustomerStep.AtTill and <= CustomerStep.Leaving && shop.land.isNonOwner) GoToNextShop(e, "店が無所有者");
        else if (ai.phase is CustomerStep.AtTill or CustomerStep.Served && unit == null) GoToNextShop(e, "客が持ってた商品が消えた");
        else if (ai.phase is CustomerStep.InQueue or CustomerStep.AtTill or CustomerStep.Served && till == null) LeaveShop(e, "レジがない");
        else StepThroughShop(e, shop, till, unit);
    }

    private static void LeaveShop(Entity e, string reason)
    {
        StopAndForget(e);
        LeaveQueue(e);
        GoToNextShop(e, reason);
    }

    /// <summary>
    /// A step whose "when" condition fails falls to default and so gives up this shop, for example
    /// when no shelf has two units left or the shop has no entrance. Outside has no case of its own
    /// and ends there too, as the normal close of a visit.
    /// </summary>
    private void StepThroughShop(Entity e, Entity shop, Entity? till, Entity? unit)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case CustomerStep.Go when GetEntrance(shop) is { } entrance:
                WalkTo(e, entrance.position, CustomerStep.AtDoor);
                ai.phase = CustomerStep.OnTheWay;
                break;
            case CustomerStep.AtDoor when ChooseShelf(shop) is { } shelf:
                ai.bl[BKL.SHELF_ENTITY_ID] = shelf.id;
                ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                MoveTo(e, shelf.cell.xi, shelf.cell.yi, shelf.direction.dir);
                ai.AddCommandPhase(CustomerStep.AtGoods);
                ai.phase = CustomerStep.MovingOn;
                break;
            case CustomerStep.AtGoods when TakeGoods(e, shop):
                ai.phase = CustomerStep.InQueue;
                break;
            case CustomerStep.InQueue:
                if (HasLostQueue(e)) LeaveShop(e, "レジがない");
                break;
            case CustomerStep.AtTill:
                CallClerk(e, shop, till!);
                break;
            case CustomerStep.Calling:
                WaitForClerk(e, shop, till);
                break;
            case CustomerStep.Served:
                PutOnTill(unit!, till!);
                HandleAndSay(ai, BalloonFlags.BeforeBuy, BEHAVIOR_EQUIP_WAIT);
                ai.AddCommandPhase(CustomerStep.Paying);
                ai.phase = CustomerStep.Handing;
                break;
            case CustomerStep.Paying:
                Pay(e, shop, till, unit);
                // Paid is among the steps that UpdateShopping skips, so Pay runs once while its
                // commands play out.
                ai.phase = CustomerStep.Paid;
                break;
            case CustomerStep.Leaving when GetEntrance(shop) is { } exit:
                MoveRoute(e, exit.cell.xi, exit.cell.yi);
                ai.AddCommandPhase(CustomerStep.Outside);
                Animate(e, BEHAVIOR_LIFT);
                ai.phase = CustomerStep.OnTheWayOut;
                break;
            default:
                GoToNextShop(e, null);
                break;
        }
    }

    /// <summary>The last unit isn't sold, so that the shelf keeps its kind of goods.</summary>
    private static bool HasGoodsToSell(Entity shelf) =>
        GetProductOn(shelf) is { hasStock: true } goods && goods.stock.num >= 2;

    private static Entity? ChooseShelf(Entity shop)
    {
        Entity[] shelves = [.. GetChipsInLand(shop, [MapChipData.CATEGORY_STORE_SHELF]).Where(HasGoodsToSell)];
        return shelves.Length == 0 ? null : Random.Pick(shelves);
    }

    private static bool TakeGoods(Entity e, Entity shop)
    {
        AIComponent ai = e.ai;
        // The shelf is checked again, since others may have bought during the walk: with 2 units
        // the first customer leaves 1, and the second gets false. TakeUnit comes last because it
        // reduces the stock; a missing till must be noticed before that.
        if (Find(e, BKL.SHELF_ENTITY_ID) is not { } shelf || !HasGoodsToSell(shelf) || GetTill(shop) is not { } till
            || TakeUnit(GetProductOn(shelf)!) is not { } unit)
            return false;
        HoldProduct(e, unit);
        ai.bl[BKL.PRODUCT_ENTITY_ID] = unit.id;
        ai.bl[BKL.REGI_ENTITY_ID] = till.id;
        ai.AddCommandWait(5);
        HandleAndSay(ai, BalloonFlags.Shopping, BEHAVIOR_LIFT);
        GoToFront(e, till);
        Queue(e, till);
        return true;
    }

    private void CallClerk(Entity e, Entity shop, Entity till)
    {
        if (IsAutoService(till))
        {
            e.ai.phase = CustomerStep.Served;
            return;
        }
        // GetClerk falls back to the owner, and UpdateShopping has already turned customers away
        // from a shop without one.
        Entity clerk = GetClerk(till, shop)!;
        if (!IsAtTill(clerk)) e.ai.AddCommandFukidashi(BalloonFlags.CallClerk);
        // Set before the event is sent, so that a handler that runs at once and changes the phase
        // isn't overwritten.
        e.ai.phase = CustomerStep.Calling;
        world_.Send(EventType.BillingCall, e, clerk);
    }

    /// <summary>
    /// Closing is checked on every update, but the rest only when loopCounter is a multiple of 40,
    /// so the call is repeated at intervals. A till that has become self-service meanwhile lets the
    /// customer go on without a clerk.
    /// </summary>
    private void WaitForClerk(Entity e, Entity shop, Entity? till)
    {
        if (shop.land.houseData.isClosed)
        {
            LeaveQueue(e);
            GoToNextShop(e, null);
        }
        else if (e.ai.loopCounter % 40 != 0) return;
        else if (IsAutoService(till)) e.ai.phase = CustomerStep.Served;
        else
        {
            e.ai.AddCommandFukidashi(BalloonFlags.CallClerk);
            world_.Send(EventType.BillingCall, e, shop.land.owner!);
        }
    }

    private static void Pay(Entity e, Entity shop, Entity? till, Entity? unit)
    {
        AIComponent ai = e.ai;
        if (IsAutoService(till)) FukidashiSystem.Say(till!, BalloonFlags.Payment);
        ai.AddCommandChangeAnime(BEHAVIOR_HAND);
        ai.AddCommandWait(20);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        // The shop's type decides which worn piece gains, not the goods bought. The amount is
        // looked up by the piece's rank; an empty or growth-locked piece gets nothing.
        EquipData? piece = shop.land.houseData.equipExpType switch
        {
            HouseData.EQUIP_EXP_TYPE_WEAPON => e.equip.weapon,
            HouseData.EQUIP_EXP_TYPE_SHIELD => e.equip.shield,
            HouseData.EQUIP_EXP_TYPE_HEAD => e.equip.head,
            HouseData.EQUIP_EXP_TYPE_ACCESSORY => e.equip.accessory,
            _ => null,
        };
        if (piece != null && !piece.IsGrowLock && !piece.Check(EquipData.FLAG_EMPTY))
            ai.AddCommandEquipExp(piece, Define.EQUIP_EXPS_GET_IN_SHOPPING[piece.rank]);
        ai.AddCommandReturnQueue();
        ai.AddCommandPhase(CustomerStep.Leaving);
        if (unit == null) return;
        // The price is read from the unit, so this has to come before Destroy.
        DropCoins(e, DataCache.copperCoin, GetCustomerPrice(unit));
        unit.Destroy();
    }

    /// <summary>
    /// Marks the shop as used however the visit ended, so a shop that failed isn't tried again at
    /// once. This needs the shop's id, hence the removal further down. A unit still carried is
    /// destroyed, not put back on its shelf.
    /// </summary>
    public void ExitShopping(Entity e)
    {
        if (Find(e, BKL.SHOP_ENTITY_ID) is { } shop) e.resident.usedShopsOneday.Add(shop);
        LeaveQueue(e);
        DestroyKept(e, BKL.PRODUCT_ENTITY_ID);
        e.ai.bl.Remove(BKL.SHOP_ENTITY_ID);
        e.ai.bl.Remove(BKL.SHELF_ENTITY_ID);
        e.ai.bl.Remove(BKL.REGI_ENTITY_ID);
    }
}
