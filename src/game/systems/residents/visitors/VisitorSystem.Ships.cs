/*
 * Turns a click on a port's button into a paid ship and leads each ship through arrival, stay and
 * departure. OnButtonTouch checks the conditions, OfferShip asks for the payment, and its callback
 * adds the ship to ships_ through CallShip. Update then moves every ship on by one step, and Stay
 * lets visitors appear at the gate at intervals. Each change of state goes through Enter, because
 * the new state counts its frames from 0.
 */
using game;
using game.ui;

namespace ecs;

// Calling a ship, and what it does until it has left.
public sealed partial class VisitorSystem
{
    public void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        // Reacts only to the id and value that DrawPortButton gives its buttons. Six arguments are
        // needed, since the port's id is in the last two.
        if (e.type != TouchEvent.TYPE_CLICK || e.component is not { id: ButtonId, value: ButtonValue } component
            || component.option?.args is not { Length: >= 6 } args)
            return;
        Entity? port = world_.GetEntity(BitUtil.Join(args[4], args[5]));
        if (port.IsNullOrDestroyed()) return;
        // The limit holds back new ships only; those already at a port go on bringing visitors.
        if (subset_.count > MaxVisitors) ShowToast(component, "観光客が最大です。");
        else if (!HasSignboardNearby(port)) ShowToast(component, "近くに看板が必要です");
        else if (view_.MayPay()) OfferShip(port);
    }

    private static void ShowToast(TouchComponent component, string text) => Toast.Add(
        Language.LT(text, ""), Toast.COLOR_RED, component.x + component.width / 2, component.y + component.height / 2);

    private bool HasSignboardNearby(Entity port)
    {
        // The range comes from the first signboard in the data and is 0 if there is none.
        int radius = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD)?.facilityData.validRange ?? 0;
        return MapSystem.GetMapChipsOfCategoriesInRadius(
            world_, port.cell.xi, port.cell.yi, radius, [MapChipData.CATEGORY_SIGNBOARD], [], [], includesConstruction: false).Any();
    }

    private void OfferShip(Entity port)
    {
        world_.GetSystem<TownSystem>().SetCurrentTown(port.facility.belongTown);
        apdat_.PayCost(_ =>
        {
            // The port may have been torn down by the time the payment goes through.
            if (!port.IsAlive()) return;
            CallShip(port);
            // Relies on CallShip adding its ship at the end of the list.
            ShowArrival(ships_[^1]);
        }, GetShipCost(port));
    }

    public static Cost GetShipCost(Entity port) =>
        new(port.facility.data.GetWorkCost(port.facility.limitLevel), AppData.CURRENCY_POINT, port.facility.data.workCostType);

    /// <summary>Moves the view to an arriving ship if it's out of sight, which it can be even while its port is in the middle.</summary>
    private void ShowArrival(Ship ship)
    {
        // Tests a single point half a ship's height above the water, so that a ship seen only at
        // its edge counts as out of sight.
        Pos pos = AppData.ToScreenPos(world_, ship.X, 0, ship.Z);
        if (!apdat_.IsInOffscreen(pos.x, pos.y - ShipHeight / 2, 1, 1))
            world_.GetSystem<CameraScrollSystem>().StartScrollCamera((int)ship.X / world_.map.stepX, (int)ship.Z / world_.map.stepZ);
    }

    internal void CallShip(Entity port)
    {
        // An airship comes to the depot's own cell, a ship lies off the port: for a port at (10,
        // 20) at cell (18, 24).
        Vector2D<int> place = IsAirDepot(port) ? At(port.cell.xi, port.cell.yi) : At(port.cell.xi + 8, port.cell.yi + 4);
        ships_.Add(new Ship { X = place.x, Z = place.y, State = SHIP_STATE_ARRIVAL, PortId = port.id });
    }

    public void Update(int frameCount)
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        for (int i = 0; i < ships_.Count;)
        {
            Ship ship = ships_[i];
            switch (ship.State)
            {
                case SHIP_STATE_ARRIVAL:
                    Arrive(ship);
                    break;
                case SHIP_STATE_STAY:
                    Stay(ship);
                    break;
                case SHIP_STATE_DEPARTURE:
                    Depart(ship);
                    break;
            }
            // Removing a ship moves the next one to this index, so the index only grows when
            // nothing was removed.
            if (ship.State == SHIP_STATE_NONE) ships_.RemoveAt(i);
            else i++;
        }
    }

    private void Arrive(Ship ship)
    {
        Entity? port = GetPort(ship);
        if (IsAirDepot(port)) ship.Y = Graph.Easing(10, 0, MovingFrames, ship.Frame, 80);
        // The frames 0 to 20 are all shown, so arriving takes 21 updates.
        if (++ship.Frame <= MovingFrames) return;
        // The end of the stay is fixed as a point in real time. The long factor keeps the product
        // from overflowing an int.
        ship.DepartureTimeMillis = port.IsAlive()
            ? AppData.GetTimeMillis() + port.facility.data.GetWorkTimeSeconds(port.facility.limitLevel) * 1000L
            : 0;
        Enter(ship, SHIP_STATE_STAY);
    }

    private void Stay(Ship ship)
    {
        // Frame 0 counts as well, so the first visitor appears as soon as the stay begins. Without
        // a port nobody comes.
        if (GetPort(ship) is { } port && ship.Frame % GetVisitorAppearIntervalFrame(port) == 0) CreateVisitor(port);
        ship.Frame++;
        // The clock ends the stay and not the frame count, which only spaces out the visitors.
        if (ship.RemainingStayTimeMillis >= 1) return;
        ship.DepartureTimeMillis = 0;
        Enter(ship, SHIP_STATE_DEPARTURE);
    }

    private void Depart(Ship ship)
    {
        if (IsAirDepot(GetPort(ship))) ship.Y = Graph.Easing(0, 15, MovingFrames, ship.Frame, 80);
        if (++ship.Frame > MovingFrames) Enter(ship, SHIP_STATE_NONE);
    }

    private static void Enter(Ship ship, int state)
    {
        ship.State = state;
        ship.Frame = 0;
    }

    /// <summary>Adventurers come by sea, rich tourists by air.</summary>
    private void CreateVisitor(Entity port)
    {
        bool byAir = IsAirDepot(port);
        JobData[] adventurers = byAir ? [] : Array.FindAll(Data.jobData, job => job is { isWanderer: true, isFound: true });
        // Jobs with these flags come only by air, and those without them only by sea. Empty
        // entries in the job data are passed over.
        JobData[] tourists = Array.FindAll(Data.jobData, job => job?.type == JobData.TYPE_TOURIST
            && job.Check(JobData.FLAG_AIRSHIP_ONLY | JobData.FLAG_HAS_SILVER_COIN) == byAir);
        // With no adventurer to choose, no chance is drawn and a tourist comes.
        bool isAdventurer = adventurers.Length > 0 && Random.Hits(Define.RATE_OF_WANDERER_APPEAR_FROM_SHIP);
        JobData[] jobs = isAdventurer ? adventurers : tourists;
        if (jobs.Length == 0) return;
        Vector2D<int> gate = GetGatePosition(port);
        int id = IdUtil.SearchUnusedId(subset_.entities, visitor => visitor.visitor.id);
        Entity visitor = world_.CreateHuman(
            gate.x, 0, gate.y, Direction.LEFT, jobs.Random().id, Random.Rand(2), isAdventurer: isAdventurer, level: port.facility.level);
        visitor.AddVisitor(id, isAdventurer ? VisitorComponent.FLAG_ADVENTURER : 0, null);
        ModifyAnimatinSystem.Play(visitor, ModifyAnimationComponent.Type.FadeIn, 10);
        visitor.ai.bl[BKL.PORT_ENTITY_ID] = port.id;
        AISystem.ChangeState(visitor, HumanComponent.STATE_GO_GATE, 0);
        apdat_.save.ints![AppData.SAVEI_TOTAL_VISITOR_NUM]++;
    }
}
