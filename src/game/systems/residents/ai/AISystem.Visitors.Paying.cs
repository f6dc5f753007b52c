/*
 * Takes a visitor from the till, or from the king, through calling a server, handing over and
 * paying. BeServed is called on each update and first checks that the land, the owner, the goods
 * and the till the phase needs are still there; if not, the visitor goes on to another shop.
 * Houses paid in advance have no goods to hand over: the visitor pays an admission and walks
 * around the exhibits. The land, till and goods were stored by the earlier steps of the visit.
 */
using static main.AnimationSet;

namespace ecs;

// Visitors who pay at the till, or who come before the king.
public sealed partial class AISystem
{
    private const int WatchedExhibits = 3;

    private void BeServed(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        Entity? till = VisitedTill(visitor).IsAlive() ? VisitedTill(visitor) : null, goods = Goods(visitor).IsAlive() ? Goods(visitor) : null;
        if (GetVisitedLand(visitor) is not { } land)
        {
            GoToOtherShop(visitor, "土地がない");
            return;
        }
        // The king sells nothing and a house paid in advance sells only the look, so both do
        // without goods.
        bool isKing = IsKingHouse(land), needsGoods = !isKing && !IsPaidInAdvance(land);
        if (land.land.isNonOwner) GoToOtherShop(visitor, "店が無所有者");
        else if (needsGoods && goods == null && ai.phase != CustomerStep.Calling)
            GoToOtherShop(visitor, ai.phase == CustomerStep.AtTill ? "客が持ってた商品が消えた" : "商品がない");
        else if (!isKing && till == null && ai.phase is CustomerStep.AtTill or CustomerStep.Served) GoToOtherShop(visitor, "レジがない");
        else
            switch (ai.phase)
            {
                case CustomerStep.AtTill:
                    CallServer(visitor, land, isKing ? ai.subject : till);
                    break;
                case CustomerStep.Calling:
                    WaitForServer(visitor, land, till);
                    break;
                case CustomerStep.Served:
                    HandOver(visitor, isKing, needsGoods ? goods : null, till);
                    break;
                case CustomerStep.Paying:
                    PayForVisit(visitor, land, till, goods);
                    break;
            }
    }

    /// <summary>
    /// A till with auto service skips the call and is Served at once. Otherwise the server is the
    /// clerk of the facility or, without a living facility, the owner, who exists because BeServed
    /// has turned away from land without one.
    /// </summary>
    private void CallServer(Entity visitor, Entity land, Entity? facility)
    {
        AIComponent ai = visitor.ai;
        bool isKing = IsKingHouse(land);
        if (!isKing && IsAutoService(facility))
        {
            ai.phase = CustomerStep.Served;
            return;
        }
        Entity server = (facility.IsAlive() ? GetClerk(facility, land) : land.land.owner)!;
        // The balloon is left out if the server already stands at the till, but the event is sent
        // all the same.
        if (!isKing && !IsAtTill(server)) ai.AddCommandFukidashi(BalloonFlags.CallClerk);
        ai.subject4 = server;
        ai.phase = CustomerStep.Calling;
        world_.Send(isKing ? EventType.KingCall : EventType.BillingCall, visitor, server);
    }

    /// <summary>
    /// Closing time is checked on every update, the rest only at each CheckInterval. For the king
    /// or a staffed till this only repeats the call and leaves the phase alone; a till that has
    /// auto service by now moves the visitor on.
    /// </summary>
    private void WaitForServer(Entity visitor, Entity land, Entity? till)
    {
        AIComponent ai = visitor.ai;
        if (land.land.houseData.isPastClosing) GoToOtherShop(visitor, 0);
        else if (ai.loopCounter % CheckInterval != 0) return;
        else if (IsKingHouse(land)) world_.Send(EventType.KingCall, visitor, land.land.owner!);
        else if (IsAutoService(till)) ai.phase = CustomerStep.Served;
        else
        {
            if (Random.Hits(30)) ai.AddCommandFukidashi(BalloonFlags.CallClerk);
            world_.Send(EventType.BillingCall, visitor, land.land.owner!);
        }
    }

    private static void HandOver(Entity visitor, bool isKing, Entity? goods, Entity? till)
    {
        AIComponent ai = visitor.ai;
        if (isKing || goods != null)
        {
            // Goods are passed in only for shops, where BeServed has made sure of a living till,
            // so the till can't be null here.
            if (goods != null) PutOnTill(goods, till!);
            ai.AddCommandChangeAnime(isKing ? BEHAVIOR_EQUIP_SIT : BEHAVIOR_HAND);
            if (goods != null) ai.AddCommandFukidashi(BalloonFlags.BeforeBuy);
            ai.AddCommandWait(20);
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        }
        ai.AddCommandPhase(CustomerStep.Paying);
        // Handing has no case in BeServed, so the visitor is left alone until the queued command
        // sets Paying. Without it the goods would be handed over again on the next update.
        ai.phase = CustomerStep.Handing;
    }

    /// <summary>
    /// A meeting with the king costs 1 copper coin, a product its customer price. In the last case
    /// goods can't be null, since BeServed sends away a visitor whose product is gone.
    /// </summary>
    private void PayForVisit(Entity visitor, Entity land, Entity? till, Entity? goods)
    {
        AIComponent ai = visitor.ai;
        if (IsAutoService(till)) FukidashiSystem.Say(till!, BalloonFlags.Payment);
        if (!IsKingHouse(land) && IsPaidInAdvance(land))
        {
            WatchExhibits(visitor, land);
            return;
        }
        ai.AddCommandChangeAnime(BEHAVIOR_HAND);
        if (IsKingHouse(land))
        {
            ai.AddCommandFukidashi(BalloonFlags.MeetingKing);
            ai.AddCommandWait(20);
            DropCoins(visitor, ItemData.CopperCoinItem, 1);
        }
        else
        {
            ai.AddCommandWait(20);
            ai.AddCommandFukidashi(BalloonFlags.AfterBuy);
            DropCoins(visitor, ItemData.CopperCoinItem, GetCustomerPrice(goods!));
        }
        ai.AddCommandReturnQueue();
        ai.AddCommandPhase(CustomerStep.Leaving);
        ai.phase = CustomerStep.Paid;
    }

    /// <summary>Pays the admission and looks at three places of the house.</summary>
    private void WatchExhibits(Entity visitor, Entity land)
    {
        AIComponent ai = visitor.ai;
        List<Entity> shelves = land.land.furnitures.FindAll(
            shelf => IsChipOf(shelf, MapChipData.CATEGORY_EXHIBITION_SHELF) && shelf.cell.children is { Count: > 0 });
        if (shelves.Count == 0)
        {
            GoToOtherShop(visitor, "展示棚がない");
            return;
        }
        // Shelf prices are in hundredths, so 250 and 180 make 430 / 100 = 4 as the upper bound of
        // the draw. A sum below 100 would give 0 and is raised to 1.
        int price = Random.Rand(1, Math.Max(shelves.Sum(GetExhibitSilverPrice) / 100, 1));
        if (Config.DEBUG) Log.Info($"[銀貨価格] {price}");
        // Each stocked shelf counts as used, not just those near the three places. This comes
        // after the price is drawn, so the visit can lower the price only for later ones.
        foreach (Entity shelf in shelves)
        {
            Param.AddValue(shelf, Param.UseCount, 1);
            world_.Send(EventType.AddedExhibitUseCount, new AddedExhibitUseCountEventArgs(shelf, land));
        }
        DropCoins(visitor, ItemData.SilverCoinItem, price);
        Vector2D<int>[] spots = GetWatchingSpots(land.land);
        ai.AddCommandChangeAnime(BEHAVIOR_HAND);
        ai.AddCommandWait(20);
        ai.AddCommandReturnQueue();
        for (int i = 0; i < WatchedExhibits; i++)
        {
            // Each place is drawn on its own, so the same one can come up twice.
            Vector2D<int> spot = Random.Pick(spots);
            GoTo(visitor, spot.x, spot.y);
            ai.AddCommandFukidashi(BalloonFlags.Watching);
            ai.AddCommandWait(20);
        }
        ai.AddCommandPhase(CustomerStep.Leaving);
        ai.phase = CustomerStep.Paid;
    }

    private Vector2D<int>[] GetWatchingSpots(LandComponent land)
    {
        // Leaves out the outermost ring of cells: a land of 6 by 5 gives the 4 by 3 cells within.
        List<Vector2D<int>> inside = CellUtil.GetRange(land.xi + 1, land.yi + 1, land.width - 2, land.height - 2, Direction.DOWN);
        Vector2D<int>[] free = [.. inside.Where(cell => MapSystem.GetMapChip(world_, cell.x, cell.y, building: true) is { isDestroyed: false } chip
            && IsFloor(chip))];
        // Without any floor the whole inside is used, so that the draw doesn't face an empty array
        // just because of the furniture.
        return free.Length > 0 ? free : [.. inside];
    }

    /// <summary>
    /// A carpet counts as furniture by its type but can be stood on, so it is let through.
    /// </summary>
    private static bool IsFloor(Entity chip) => chip.mapChip.data.type == MapChipData.TYPE_FLOOR
        || (chip.mapChip.data.type == MapChipData.TYPE_FURNITURE && IsChipOf(chip, MapChipData.CATEGORY_CARPET));
}
