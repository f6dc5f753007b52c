/*
 * Keeps the ships, the ports and the set of visitors on which the calling, moving and drawing of
 * ships in this class rely, and looks after adventurers who stay at inns. Init collects the ports
 * from the world and registers handlers that keep the list current, so it must run before updates
 * and drawing. Saves hold only the ships and the gate cell besides the base data. Ships know their
 * port by id, so a ship can outlast its port and every use of GetPort has to expect null.
 */
using game;

namespace ecs;

/// <summary>Ships and airships that the player calls to the ports, and the visitors whom they bring. How long a ship stays is counted in real time.</summary>
public sealed partial class VisitorSystem(World world)
    : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public const int SHIP_STATE_NONE = Ship.STATE_NONE;
    public const int SHIP_STATE_ARRIVAL = Ship.STATE_ARRIVAL;
    public const int SHIP_STATE_STAY = Ship.STATE_STAY;
    public const int SHIP_STATE_DEPARTURE = Ship.STATE_DEPARTURE;

    private const int MaxVisitors = 99;
    /// <summary>
    /// The length of both arrival and departure, for the movement as well as for the fading.
    /// </summary>
    private const int MovingFrames = 20;
    private const int ShipHeight = 80;
    /// <summary>
    /// Drawing and touch handling share this pair; a touch with any other id or value is ignored.
    /// </summary>
    private const int ButtonId = 39;
    private const int ButtonValue = 10;

    /// <summary>The cell at which visitors leave the map if their port is gone.</summary>
    public int gateXi_;
    public int gateYi_;
    /// <summary>
    /// New ships go to the end, and OfferShip relies on that to find the one it has just called.
    /// </summary>
    private List<Ship> ships_ = [];
    [NotSerialized] private readonly List<Entity> ports_ = [];
    /// <summary>
    /// Only drives animation, so it may start from 0 after loading; each ship counts its own
    /// frames.
    /// </summary>
    [NotSerialized] private int frame_;
    [NotSerialized] private Subset subset_ = null!;

    public IReadOnlyList<Ship> ships => ships_;

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Human, ComponentType.Visitor));
        ports_.Clear();
        foreach (Entity facility in world.GetSubSet(ComponentType.Facility).Span)
            if (IsPort(facility)) ports_.Add(facility);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public bool NeedsDrawDynamic() => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>The interval gets shorter with the port's level, by whole seconds.</summary>
    public int GetVisitorAppearIntervalFrame(Entity port)
    {
        int[] seconds = Define.VISITOR_APPEAR_INTERVAL_SECONDS;
        // Level 1 is step 0 of 99 and gives the first number of seconds; level 100 would reach the
        // second. The whole seconds are then turned into frames.
        return Lib.SecToFrame(Graph.Easing(seconds[0], seconds[1], 99, port.facility.level - 1));
    }

    public Vector2D<int> GetGatePosition(Entity port)
    {
        int x = port.cell.xi, y = port.cell.yi;
        // Visitors step ashore between the port and its ship: for a port at (10, 20) at cell (16,
        // 21). At an air depot it's the depot's own cell.
        return IsAirDepot(port) ? At(x, y) : At(x + 6, y + 1);
    }

    /// <summary>
    /// A gate counts as a port only if its data names a parent chip, where -1 means none. Entities
    /// without a map chip are no ports.
    /// </summary>
    public static bool IsPort(Entity entity) =>
        entity.mapChip?.data is { } data
        && (data.category == MapChipData.CATEGORY_AIR_DEPOT
            || (data.category == MapChipData.CATEGORY_GATE && data.facilityData.parentChipId != -1));

    /// <summary>
    /// Arriving and departing ships count too, so the button stays hidden until the last ship has
    /// left the list.
    /// </summary>
    public bool IsShipStayingAtPort(Entity port)
    {
        foreach (Ship ship in ships_)
            if (ship.PortId == port.id) return true;
        return false;
    }

    public IEnumerable<Entity> SearchStayingAdventurers(Entity town) => SearchStaying(BKL.ADVENTURER_STAYING_TOWN_ENTITY_ID, town);

    /// <summary>
    /// Runs while the caller loops over the result, so it sees the visitors as they are then.
    /// </summary>
    private IEnumerable<Entity> SearchStaying(BKL key, Entity place)
    {
        foreach (Entity visitor in subset_)
            if (visitor.visitor.isAdventurer && visitor.ai.bl.Get(key, defaultValue: -1) == place.id) yield return visitor;
    }

    /// <param name="immediately">False only sets the adventurer's next state: the caller must then switch to that state.</param>
    public static void ReturnAdventurerToCountry(Entity adventurer, bool immediately)
    {
        // Done in both cases and before the state changes, as long as the id of the inn is at
        // hand.
        LeaveBed(adventurer, BKL.ADVENTURER_STAYING_INN_ENTITY_ID);
        if (immediately)
        {
            // Drops what the adventurer still had to do, so that no old command goes on in the new
            // state.
            adventurer.ai.RemoveAllCommands();
            AISystem.ChangeState(adventurer, HumanComponent.STATE_RETURN_EXIT, 0);
        }
        else adventurer.ai.nextState = HumanComponent.STATE_RETURN_EXIT;
        InfoSystem.AddPopup(adventurer.world, Language.LT(Define.ADVENTURER_RETURN_POPUP_TEXT, adventurer.human.name));
    }

    /// <summary>Frees the guest's bed at an inn. <paramref name="innKey"/> is the key under which the guest keeps the inn's id.</summary>
    internal static void LeaveBed(Entity guest, BKL innKey)
    {
        // Guests without an inn, or whose inn is gone or has no land, have no bed to free.
        if (guest.world.GetEntity(guest.ai.bl.Get(innKey, defaultValue: -1)) is not { hasLand: true } inn) return;
        foreach (Entity furniture in inn.land.furnitures)
        {
            if (furniture.IsNullOrDestroyed() || !furniture.facility.IsAssigned(guest)) continue;
            furniture.facility.UnassignStaff(guest);
            // A guest is taken off the first piece of furniture that has them; the rest isn't
            // searched.
            return;
        }
    }

    public void OnPlaceMapChips(List<Entity> entities) => ports_.AddRange(entities.FindAll(IsPort));

    /// <summary>
    /// Only the list of ports changes. A ship whose port is torn down stays and goes through its
    /// remaining states without it.
    /// </summary>
    public void OnDestructMapChips(List<Entity> entities, bool byAttack) => ports_.RemoveAll(entities.Contains);

    /// <summary>An adventurer's days at the inn are counted.</summary>
    public void OnChangeMonth(int oldMonth, int newMonth)
    {
        foreach (Entity visitor in subset_.Span)
            if (visitor.visitor.isAdventurer && visitor.ai.bl.ContainsKey(BKL.ADVENTURER_STAYING_INN_ENTITY_ID))
                visitor.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT]++;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, gateXi_);
        StreamUtil.WriteInt(stream, gateYi_);
        StreamUtil2.WriteList(stream, ships_);
    }

    /// <summary>
    /// Reads in the same order as Serialize writes. A missing list becomes an empty one, so ships_
    /// is never null.
    /// </summary>
    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        gateXi_ = StreamUtil.ReadInt(stream);
        gateYi_ = StreamUtil.ReadInt(stream);
        ships_ = StreamUtil2.ReadList<Ship>(stream) ?? [];
    }

    private Entity? GetPort(Ship ship) => world_.GetEntity(ship.PortId);

    /// <summary>
    /// Also false when the port is gone, so callers that mean a sea port have to check that it's
    /// alive.
    /// </summary>
    private static bool IsAirDepot(Entity? port) => port.IsAlive() && port.mapChip.data.category == MapChipData.CATEGORY_AIR_DEPOT;

    private Vector2D<int> At(int xi, int yi) => new(xi * world_.map.stepX, yi * world_.map.stepZ);

    // Offered, but not used by this game.

    public IEnumerable<Entity> SearchStayingAdventurersInInn(Entity land) => SearchStaying(BKL.ADVENTURER_STAYING_INN_ENTITY_ID, land);
}
