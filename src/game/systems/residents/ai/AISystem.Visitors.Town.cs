/*
 * Leads visitors through a town: from waypoint to waypoint, into open houses, to a shelf and into
 * the queue at the till, then out again. UpdateVisitorVisitTown picks the step by the phase; steps
 * that queue commands also set a phase without a case there, or one that merely watches, until a
 * command sets the following one. The visited land is kept by id in the blackboard, the goods and
 * the till in subject slots, and BeServed uses them for the payment. GoToOtherShop is the common
 * way out of a failed step and leads back to choosing a waypoint.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Visitors follow the signboards from house to house, and leave their money there.
public sealed partial class AISystem
{
    /// <summary>
    /// Signboards and barrier entrances only lead the way; an entrance is where EnterHouse can let
    /// the visitor in.
    /// </summary>
    private static readonly int[] waypoints_ =
        [MapChipData.CATEGORY_SIGNBOARD, MapChipData.CATEGORY_BARRIER_ENTRANCE, MapChipData.CATEGORY_ENTRANCE];

    private static readonly int[] displays_ = [MapChipData.CATEGORY_STORE_SHELF, MapChipData.CATEGORY_EXHIBITION_SHELF];

    /// <summary>Lets a visitor leave a shop and go to another one. With balloon flags they first say why.</summary>
    public static void GoToOtherShop(Entity visitor, BalloonFlags balloonFlags)
    {
        AIComponent ai = visitor.ai;
        // The place in the queue is given up first, so that the visitor doesn't hold it while
        // walking off.
        LeaveQueue(visitor);
        Animate(visitor, BEHAVIOR_EQUIP_WAIT);
        if (balloonFlags != 0) ai.AddCommandFukidashi(balloonFlags);
        ai.AddCommandWait(10);
        ai.AddCommandPhase(CustomerStep.Go);
        // MovingOn keeps the update idle until the wait is over and the command sets Go.
        ai.phase = CustomerStep.MovingOn;
    }

    /// <summary>
    /// The reason goes only to the log. The 0 passed on picks the overload with balloon flags, so
    /// the visitor says nothing.
    /// </summary>
    private static void GoToOtherShop(Entity visitor, string reason)
    {
        Log.Info(reason);
        GoToOtherShop(visitor, 0);
    }

    /// <summary>
    /// Looked up by id each time, so land that was destroyed since the visitor came in gives null,
    /// and the steps can break off.
    /// </summary>
    private Entity? GetVisitedLand(Entity visitor) =>
        Find(visitor, BKL.VISITING_LAND_ENTITY_ID) is { isDestroyed: false, hasLand: true } land ? land : null;

    /// <summary>
    /// These are slots shared with other states: treasure analysis keeps its desk and its chest in
    /// the same two. They may be read as goods and till only during a visit.
    /// </summary>
    private static ref Entity? Goods(Entity visitor) => ref visitor.ai.subject2;
    private static ref Entity? VisitedTill(Entity visitor) => ref visitor.ai.subject3;

    private static bool IsKingHouse(Entity land) => land.land.houseData.category == HouseData.CATEGORY_KING_HOUSE;
    private static bool IsPaidInAdvance(Entity land) => land.land.houseData.Check(HouseData.FLAG_ADVANCE_PAYMENT);

    private static readonly Occupation visiting_ = new(STATE_VISIT_TOWN, "街を訪問中")
    {
        GivesWayTo = Occupation.Calls.Leaving,
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorVisitTown(e),
        ExitVisitor = static (ai, e) => ai.ExitVisitorVisitTown(e),
    };

    public void UpdateVisitorVisitTown(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        switch (ai.phase)
        {
            case CustomerStep.Go:
                ChooseWaypoint(visitor);
                // Set even if no waypoint was found; the visitor then stays idle in this phase
                // until the queued change of state is carried out.
                ai.phase = CustomerStep.OnTheWay;
                break;
            case CustomerStep.OnTheWay:
                if (ai.scripts.Count == 0 && LandSystem.GetLandHits(world_, visitor.cell.xi, visitor.cell.yi) is { isDestroyed: false } land
                    && land.land.houseData.isClosed)
                {
                    Stop(visitor);
                    GoToOtherShop(visitor, 0);
                }
                break;
            case CustomerStep.AtDoor:
                EnterHouse(visitor);
                break;
            case CustomerStep.AtGoods:
                ChooseGoods(visitor);
                break;
            case CustomerStep.InQueue:
                StayInQueue(visitor);
                break;
            case CustomerStep.AtTill or CustomerStep.Calling or CustomerStep.Served or CustomerStep.Paying:
                BeServed(visitor);
                break;
            case CustomerStep.Leaving:
                LeaveHouse(visitor);
                break;
            case CustomerStep.Outside:
                ai.phase = CustomerStep.Go;
                break;
        }
    }

    /// <summary>
    /// Looks for a random waypoint within the range of a signboard and adds it to the route, so the
    /// route grows with each stop. With none left the visitor waits briefly and makes for the exit.
    /// </summary>
    private void ChooseWaypoint(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        List<Entity> route = visitor.visitor.signboardRoute;
        int radius = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD)?.facilityData.validRange ?? 0;
        // The lands behind the entrances on the route, each once. The search gets them beside the
        // route itself, so that a second door of a house already visited can be told apart from a
        // new house.
        Entity[] seen =
        [
            .. route.Where(chip => IsChipOf(chip, MapChipData.CATEGORY_ENTRANCE))
                .Select(chip => LandSystem.GetLandHits(world_, chip.cell.xi, chip.cell.yi)).OfType<Entity>().Where(land => land.IsAlive()).Distinct(),
        ];
        if (MapSystem.GetMapChipOfCategoriesInRadiusRandomly(
            world_, visitor.cell.xi, visitor.cell.yi, radius, waypoints_, route, seen, includesConstruction: false) is not { } target)
        {
            ai.AddCommandWait(10);
            ai.AddCommandState(STATE_RETURN_EXIT, 0);
            return;
        }
        route.Add(target);
        ai.AddCommandMoveRoute(target.position);
        // Turns the visitor along the axis of the board: one facing up or down gives UP, one
        // facing left or right gives LEFT.
        if (IsChipOf(target, MapChipData.CATEGORY_SIGNBOARD) && target.hasDirection)
            ai.AddCommandRotate(Direction.IsUpOrDown(target.direction.dir) ? Direction.UP : Direction.LEFT);
        ai.AddCommandPhase(CustomerStep.AtDoor);
        // Goods bought earlier are still carried, and the animation must show it.
        Animate(visitor, Goods(visitor).IsAlive() ? BEHAVIOR_LIFT : BEHAVIOR_EQUIP_WALK);
    }

    /// <summary>Lets a visitor who stands at the door of an open house go in. From anywhere else the visitor goes on to another shop.</summary>
    private void EnterHouse(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        // Signboards and barriers lead to this phase too, so what the visitor stands on has to be
        // checked. So does the house, which may have closed during the walk.
        if (GetChip(visitor)?.mapChip.data.type != MapChipData.TYPE_ENTRANCE
            || LandSystem.GetLandHits(world_, visitor.cell.xi, visitor.cell.yi) is not { isDestroyed: false } land
            || land.land.isNonOwner || land.land.houseData.isClosed)
        {
            GoToOtherShop(visitor, 0);
            return;
        }
        // Stored before the branches, because each later step finds the house through
        // GetVisitedLand.
        ai.bl[BKL.VISITING_LAND_ENTITY_ID] = land.id;
        // Visitors who aren't adventurers treat an inn like any other shop.
        if (land.land.houseData.category == HouseData.CATEGORY_INN && visitor.visitor.isAdventurer)
            CheckIn(visitor, land);
        else if (IsKingHouse(land))
        {
            if (SearchInLand(land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_STUDIO) is { hasFacility: true } studio
                && !studio.facility.isUseCountLocked)
                GoToDisplay(visitor, studio);
            else GoToOtherShop(visitor, 0);
        }
        else EnterShop(visitor, land);
    }

    /// <summary>
    /// Reserves a free bed meant for adventurers and notes the town, the inn and a stay of 0 days.
    /// The change to wandering then ends the visit. Nothing is reserved unless both a bed and a
    /// town are found.
    /// </summary>
    private void CheckIn(Entity visitor, Entity inn)
    {
        AIComponent ai = visitor.ai;
        Entity? town = world_.GetSystem<TownSystem>().SearchTown(visitor.cell.xi, visitor.cell.yi);
        Entity? bed = inn.land.furnitures.Find(furniture =>
            IsChipOf(furniture, MapChipData.CATEGORY_BED) && furniture.hasFacility && furniture.facility.data.forAdventurer && !furniture.facility.AnyStaff());
        if (bed == null || town.IsNullOrDestroyed())
        {
            GoToOtherShop(visitor, 0);
            return;
        }
        bed.facility.AssignStaff(visitor);
        ai.bl[BKL.ADVENTURER_STAYING_TOWN_ENTITY_ID] = town.id;
        ai.bl[BKL.ADVENTURER_STAYING_INN_ENTITY_ID] = inn.id;
        ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT] = 0;
        ChangeState(visitor, STATE_WANDER, 0);
        Log.Info("[冒険者予約] " + visitor.human.name);
    }

    private void EnterShop(Entity visitor, Entity land)
    {
        AIComponent ai = visitor.ai;
        HouseData house = land.land.houseData;
        JobData job = visitor.human.job;
        bool isSilverPayment = house.Check(HouseData.FLAG_SILVER_PAYMENT), hasSilverCoin = job.Check(JobData.FLAG_HAS_SILVER_COIN);
        // Both must agree: silver shops take only jobs with silver coins, and those jobs go to no
        // other shop. Two times false is a match as well.
        if (isSilverPayment != hasSilverCoin)
        {
            if (Config.DEBUG)
                Log.Info($"[お客の店利用条件一致せず] {house.name}, #{job.id} {job.name}, isSilverPayment: {isSilverPayment}, hasSilverCoin: {hasSilverCoin}");
            GoToOtherShop(visitor, 0);
            return;
        }
        // Only displays with something on them count. If all are empty the visitor says so and
        // leaves, even where the admission would be paid first.
        Entity[] displays = [.. GetChipsInLand(land, displays_).Where(chip => chip.cell.children is { Count: > 0 })];
        if (displays.Length == 0) GoToOtherShop(visitor, BalloonFlags.SoldOut);
        else if (!IsPaidInAdvance(land)) GoToDisplay(visitor, Random.Pick(displays));
        else if (GetTill(land) is not { } till) GoToOtherShop(visitor, 0);
        else
        {
            // Where payment comes first the visitor skips the shelves and queues at once. InQueue
            // is set by command after the walk here, while ChooseGoods sets it directly.
            GoToFront(visitor, till);
            Queue(visitor, till);
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
            ai.AddCommandPhase(CustomerStep.InQueue);
            (VisitedTill(visitor), ai.phase) = (till, CustomerStep.MovingOn);
        }
    }

    private static void GoToDisplay(Entity visitor, Entity display)
    {
        AIComponent ai = visitor.ai;
        MoveTo(visitor, display.cell.xi, display.cell.yi, display.direction.dir);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandPhase(CustomerStep.AtGoods);
        // ChooseGoods reads the display from here on arrival, and at the king's house CallServer
        // gets the same studio as its facility.
        ai.subject = display;
        ai.phase = CustomerStep.MovingOn;
    }

    /// <summary>
    /// Runs when the visitor has reached the display. At the king's studio there is nothing to
    /// take, so the visitor just queues; at a store shelf one unit is taken and brought to the
    /// till. An exhibition shelf sells nothing and sends the visitor on.
    /// </summary>
    private void ChooseGoods(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        if (ai.subject is not { isDestroyed: false } display || GetVisitedLand(visitor) is not { } land)
            GoToOtherShop(visitor, 0);
        else if (IsKingHouse(land) && IsChipOf(display, MapChipData.CATEGORY_STUDIO))
        {
            Queue(visitor, display);
            ai.phase = CustomerStep.InQueue;
        }
        else if (!IsChipOf(display, MapChipData.CATEGORY_STORE_SHELF) || GetTill(land) is not { } till)
            GoToOtherShop(visitor, 0);
        else if (GetProductOn(display) is not { } goods || TakeUnit(goods) is not { } unit)
            GoToOtherShop(visitor, BalloonFlags.SoldOut);
        else
        {
            // What was carried from an earlier shop must go before the slot is overwritten, or it
            // would stay in the world with no visitor pointing to it.
            Goods(visitor)?.Destroy();
            HoldProduct(visitor, unit);
            (Goods(visitor), VisitedTill(visitor)) = (unit, till);
            ai.AddCommandWait(5);
            HandleAndSay(ai, BalloonFlags.Shopping, BEHAVIOR_LIFT);
            GoToFront(visitor, till);
            Queue(visitor, till);
            ai.phase = CustomerStep.InQueue;
        }
    }

    private void StayInQueue(Entity visitor)
    {
        Entity? land = GetVisitedLand(visitor);
        // The visitor stays as long as the house stands, the place in the queue is kept and the
        // till is alive; the king's house needs no till.
        if (land != null && (IsKingHouse(land) || VisitedTill(visitor).IsAlive()) && !HasLostQueue(visitor)) return;
        StopAndForget(visitor);
        LeaveQueue(visitor);
        visitor.ai.phase = CustomerStep.Go;
        Log.Info(land == null ? "土地がない" : "レジがない");
    }

    private void LeaveHouse(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        // Goods stay with the visitor as a hidden child, and the lifting animation below stands
        // for them on the way out.
        if (Goods(visitor) is { isDestroyed: false } goods)
        {
            goods.position.parent = visitor;
            goods.Hide();
        }
        if (GetEntrance(LandSystem.GetLandHits(world_, visitor.cell.xi, visitor.cell.yi)) is not { } entrance)
        {
            // Without an entrance there is no way to walk out by, so the next waypoint is chosen
            // from where the visitor stands.
            ai.phase = CustomerStep.Go;
            return;
        }
        MoveRoute(visitor, entrance.cell.xi, entrance.cell.yi);
        ai.AddCommandPhase(CustomerStep.Outside);
        Animate(visitor, Goods(visitor).IsAlive() ? BEHAVIOR_LIFT : BEHAVIOR_EQUIP_WALK);
        ai.phase = CustomerStep.OnTheWayOut;
    }

    /// <summary>
    /// Clears the queue place and the land id, so that neither outlasts the visit if it ends
    /// halfway, as it does on checking in at an inn.
    /// </summary>
    public void ExitVisitorVisitTown(Entity visitor)
    {
        LeaveQueue(visitor);
        visitor.ai.bl.Remove(BKL.VISITING_LAND_ENTITY_ID);
    }
}
