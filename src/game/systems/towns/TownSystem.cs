/*
 * Keeps an id-ordered array of the towns in step with the world's Town entities, and with it the
 * current town and the index that finds towns by cell. Init fills these and subscribes to added
 * and removed towns and building sites; afterwards those callbacks and the world's events drive
 * the changes. Towns that are to go wait in a list until LateUpdate announces, destroys and
 * announces them again, and OnRemovedTown then picks a new current town and settles who owns the
 * orphaned facilities. The save holds the town counter and the current town, and the extra part
 * the tables of wounded and buildings.
 */
namespace ecs;

/// <summary>
/// Keeps the towns: their list, the current one on which most menus act, and by town id their buildings, their wounded and the
/// sites of chips that will widen them.
/// </summary>
public sealed partial class TownSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, ILateUpdateSystem, IDynamicDrawSystem
{
    private const int RESIDENT_FULL_BUTTON_HIDE_FRAME = 60;

    /// <summary>
    /// Towns waiting for LateUpdate to destroy them; IsFalling answers from this list, so a town
    /// counts as falling until the list is cleared.
    /// </summary>
    [NotSerialized] private readonly List<Entity> removalTowns_ = [];
    private Entity[] checkedResidents_ = [];
    /// <summary>
    /// Null until Init; the searches by town id or by hall go through this set, not through
    /// townsCache.
    /// </summary>
    [NotSerialized] private Subset subset_ = null!;
    /// <summary>
    /// Must hear of each change: SetTowns when the list of towns changes, Forget when a chip's
    /// reach does.
    /// </summary>
    private readonly TownIndex townsByCell_ = new(world);
    private int createdTownsNum_;
    [NotSerialized] private int frame_;
    /// <summary>
    /// For how many updates full towns have shown the sign for newcomers, which a touch on a full town's hall brings up; -1 while the sign is hidden.
    /// </summary>
    [NotSerialized] private int buttonHideFrame_ = -1;

    /// <summary>The town on which most menus act.</summary>
    public Entity? currentTown { get; private set; }

    /// <summary>
    /// Position of currentTown in townsCache: 0 when no current town is alive, -1 when the town
    /// isn't in the array.
    /// </summary>
    public int currentIndex { get; private set; }

    /// <summary>All towns by id.</summary>
    public Entity[] townsCache { get; private set; } = [];

    public Entity[] towns => townsCache;

    public int townsCount => townsCache.Length;

    /// <summary>
    /// The cache comes first, because the table of expansion sites at the end gets one list for
    /// each town in it. Both subsets share the same two handlers, which tell them apart by
    /// component type.
    /// </summary>
    public void Init(World world)
    {
        buttonHideFrame_ = -1;
        subset_ = world.GetSubSet(ComponentType.Town);
        Subset sites = world.GetSubSet(ComponentType.Construction);
        foreach (Subset subset in (Subset[])[subset_, sites])
        {
            subset.OnEntityAdded += EntityAdded;
            subset.OnEntityRemoved += EntityRemoved;
        }
        UpdateTownsCache();
        EnlargeHalls();
        RemoveInvalidBuildings();
        // In older saves these are missing.
        foreach (Entity facility in world.GetSubSet(ComponentType.Facility)) ListReached(facility);
        VerifyAndFixWoundeds();
        CreateConstructingExpansionChipTable(sites);
    }

    public override void OnEnabled()
    {
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnTouchCamera);
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnTouchCamera);
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDrag, OnTouchCamera);
        world_.AddEventHandler<Entity>(EventType.Dropoff, OnDropoff);
        world_.AddEventHandler<Entity>(EventType.TownCreate, SetCurrentTown);
        world_.AddEventHandler<Entity>(EventType.TownhallTouch, SetCurrentTown);
        world_.AddEventHandler<Entity>(EventType.Wound, AddWounded);
        world_.AddEventHandler<lumet.tarn.surface.TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world_.AddEventHandler<Entity>(EventType.TownAttack, OnTownAttack);
        world_.AddEventHandler<GetExpEventArgs>(EventType.GetExp, OnGetExp);
        world_.AddEventHandler<Entity>(EventType.ProjectileImpact, OnProjectileImpact);
        world_.AddEventHandler<TownArea>(EventType.AddTownArea, OnAddTownArea);
        world_.AddEventHandler<BelongToTownEventArgs>(EventType.BelongToTown, OnBelongToTown);
        world_.AddEventHandler<RemovedTownEventArgs>(EventType.RemovedTown, OnRemovedTown);
    }

    /// <summary>A disabled system only stops listening for new buildings and for clicks on the map: all other events still concern the towns.</summary>
    public override void OnDisabled()
    {
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnTouchCamera);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // The remainder keeps the counter from overflowing: after int.MaxValue - 1 comes 0, not a
        // negative number.
        frame_ = (frame_ + 1) % int.MaxValue;
        // Counted from 0, the sign stays through 59 updates, and the 60th sets -1 again.
        if (buttonHideFrame_ >= 0 && ++buttonHideFrame_ >= RESIDENT_FULL_BUTTON_HIDE_FRAME) buttonHideFrame_ = -1;
        if (frame_ % 20 == 0)
        {
            RegisterLostWoundeds();
            RepairStaffs();
        }
        DrawRescueFlags();
    }

    public bool NeedsLateUpdate() => enabled_;

    /// <summary>Whether a town's hall is coming down, and all its buildings with it.</summary>
    internal bool IsFalling(Entity? town) => town != null && removalTowns_.Contains(town);

    /// <summary>Removes the towns whose halls have fallen in this frame.</summary>
    public void LateUpdate()
    {
        if (removalTowns_.Count == 0) return;
        // Loops over a copy, since a listener that changes the list during the loop would
        // otherwise make it throw.
        foreach (Entity town in removalTowns_.ToArray())
        {
            // Sent while the town still exists, so listeners can read it; after Destroy they get
            // only the id, which is why it's read beforehand.
            world_.Send(EventType.RemovingTown, new RemovingTownEventArgs(town));
            int id = town.town.id;
            town.Destroy();
            world_.Send(EventType.RemovedTown, new RemovedTownEventArgs(id));
        }
        removalTowns_.Clear();
    }

    public bool NeedsDrawDynamic() => enabled_ && !world_.systemManager.isPause;

    /// <summary>
    /// Null leaves the current town as it is, so callers may pass the result of a search unchecked.
    /// </summary>
    public void SetCurrentTown(Entity? town)
    {
        if (town == null) return;
        currentTown = town;
        currentIndex = Array.IndexOf(townsCache, town);
    }

    public void SetCurrentTown(int index)
    {
        // As uint, -1 becomes 4294967295, so one comparison turns away negative and too large
        // indexes alike.
        if ((uint)index < (uint)townsCache.Length) SetCurrentTown(townsCache[index]);
    }

    public int SelectNextTown() => SelectTown(1);

    public int SelectPrevTown() => SelectTown(-1);

    /// <summary>Makes the town that owns the touched building or ground the current one.</summary>
    public Entity? SelectCurrentTown(Vector2D<int> position)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(position.x, position.y, world_.map.stepX, world_.map.stepZ);
        (int xi, int yi) = (cell.x, cell.y);
        // Bare ground without a building changes nothing; the town returned is then the one that
        // was current before.
        if (MapSystem.GetMapChip(world_.map, xi, yi, building: true) is { isDestroyed: false } chip && FindOwner(chip, xi, yi) is { isDestroyed: false } town)
            SetCurrentTown(town);
        return currentTown;
    }

    /// <summary>Where territories overlap: a facility belongs to the town that it was given to, and anything else on a plot to the plot's town.</summary>
    private Entity? FindOwner(Entity chip, int xi, int yi) =>
        chip is { hasFacility: true, facility.belongTown: { isDestroyed: false } town } ? town : FindGroundOwner(xi, yi);

    /// <summary>
    /// Where there's a plot, its answer is final, even if it has no town; territory decides only
    /// where no plot is found.
    /// </summary>
    internal Entity? FindGroundOwner(int xi, int yi) =>
        world_.GetSystem<LandSystem>() is { } lands && lands.SearchLand(xi, yi) is { } land ? lands.FindTown(land) : SearchTown(xi, yi);

    /// <summary>For older saves in which so many town ids were given out that the buttons of a new town couldn't hold its id.</summary>
    public void FixCreatedTownsNum()
    {
        // A counter of 70000 with towns 3 and 12 drops to 12, the highest id in use; with no towns
        // it becomes 1. Relies on townsCache being filled.
        if (createdTownsNum_ < 65535) return;
        int old = createdTownsNum_;
        createdTownsNum_ = 1;
        foreach (Entity town in townsCache) createdTownsNum_ = Math.Max(createdTownsNum_, town.town.id);
        if (Config.DEBUG) Log.Info("生成された街の累計数を修正 " + old + " -> " + createdTownsNum_);
    }

    /// <summary>
    /// The pairs are applied one after another, and a list already stored under newId is replaced.
    /// An id must therefore be vacated before another town moves to it: 2 to 1 first, then 5 to 2.
    /// </summary>
    public void FixDictionariesTownIdKey(IEnumerable<(int oldId, int newId)> pairs)
    {
        foreach ((int oldId, int newId) in pairs)
        {
            Fix(woundeds_, "負傷者リスト");
            Fix(buildings_, "建物のリスト");

            void Fix(Dictionary<int, List<Entity>> table, string name)
            {
                // A town without an entry in this table is skipped.
                if (!table.Remove(oldId, out List<Entity>? list)) return;
                table[newId] = list;
                if (Config.DEBUG) Log.Info(name + "の街 ID " + oldId + " に新たな ID " + newId + " を設定");
            }
        }
    }

    public override void Serialize(OutputStream stream)
    {
        // Deserialize must read in this same order.
        StreamUtil.WriteInt(stream, createdTownsNum_);
        EntityUtil.SerializeEntityRef(stream, currentTown);
    }

    public override void Deserialize(InputStream stream)
    {
        createdTownsNum_ = StreamUtil.ReadInt(stream);
        currentTown = EntityUtil.DeserializeEntityRef(stream);
    }

    public override void SerializeExtra(OutputStream stream)
    {
        // Wounded first, then buildings, as DeserializeExtra expects; both tables have the same
        // format, so a swap would go unnoticed.
        WriteTable(stream, woundeds_);
        WriteTable(stream, buildings_);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        woundeds_ = ReadTable(stream);
        buildings_ = ReadTable(stream);
    }

    /// <summary>
    /// Writes the number of towns, then an id and a list for each; ReadTable depends on this
    /// layout.
    /// </summary>
    private static void WriteTable(OutputStream stream, Dictionary<int, List<Entity>> table)
    {
        StreamUtil.WriteInt(stream, table.Count);
        foreach ((int townId, List<Entity> entities) in table)
        {
            StreamUtil.WriteInt(stream, townId);
            EntityUtil.SerializeEntityList(stream, entities);
        }
    }

    private static Dictionary<int, List<Entity>> ReadTable(InputStream stream)
    {
        var table = new Dictionary<int, List<Entity>>();
        // The count is read once, as the loop starts; 0 gives an empty table.
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            int townId = StreamUtil.ReadInt(stream);
            // A list that comes back as null becomes an empty one, so each id read has a list.
            table[townId] = EntityUtil.DeserializeEntityList(stream) ?? [];
        }
        return table;
    }

    private int SelectTown(int step)
    {
        // Adding the length keeps a step back from going below zero: with 3 towns, from index 0,
        // (3 + 0 - 1) % 3 is 2, and forward from 2, (3 + 2 + 1) % 3 is 0. Without towns the
        // division is skipped, as it would be by zero.
        if (townsCache.Length > 0) SetCurrentTown((townsCache.Length + currentIndex + step) % townsCache.Length);
        return currentIndex;
    }

    private void UpdateTownsCache()
    {
        // Makes a new array instead of changing the old one, so a loop already running over the
        // towns isn't disturbed.
        townsCache = [.. subset_.entities.OrderBy(town => town.town.id)];
        townsByCell_.SetTowns(townsCache);
        // Only the index is reset when the current town is gone; currentTown itself is replaced in
        // OnRemovedTown.
        currentIndex = currentTown.IsAlive() ? Array.IndexOf(townsCache, currentTown) : 0;
    }

    private void EntityAdded(Entity entity, int componentType, IComponent component)
    {
        if (componentType == ComponentType.Town) UpdateTownsCache();
        else if (componentType == ComponentType.Construction)
        {
            // A chip's reach is taken from its construction while it has one, and otherwise from
            // its map chip. A site that starts on a chip of a town's territory can thus change
            // that territory, and the index by cell must be worked out anew.
            if (WidensTown(entity)) townsByCell_.Forget();
            AddConstructingExpansionChip(entity, (ConstructionComponent)component);
        }
    }

    private void EntityRemoved(Entity entity, int componentType, IComponent component)
    {
        if (componentType == ComponentType.Town) UpdateTownsCache();
        else if (componentType == ComponentType.Construction)
        {
            // The reach now comes from the finished chip again.
            if (WidensTown(entity)) townsByCell_.Forget();
            RemoveConstructingExpansionChip(entity, (ConstructionComponent)component);
        }
    }

    private void OnRemovedTown(RemovedTownEventArgs e)
    {
        // Must come before the choice of the current town, so that the first entry isn't the town
        // just removed.
        UpdateTownsCache();
        currentTown = townsCache.Length > 0 ? townsCache[0] : null;
        currentIndex = 0;
        LandSystem lands = world_.GetSystem<LandSystem>();
        foreach (Entity entity in world_.GetSubSet(ComponentType.Facility))
        {
            FacilityComponent facility = entity.facility;
            // Facilities whose town still lives keep it; only those without one are looked at.
            if (!facility.belongTown.IsNullOrDestroyed()) continue;
            // Facilities flagged as belonging to a town, or without a cell, end up with none.
            // Others follow the owner of the plot they stand on, and get that resident's town, or
            // null if the owner isn't alive or no resident.
            Entity? owner = facility.data.Check(FacilityData.FLAG_BELONG) || !entity.hasCell ? null
                : lands.SearchLand(entity.cell.xi, entity.cell.yi) is { isDestroyed: false } land ? land.land.owner : null;
            facility.belongTown = owner.IsAlive() ? owner.resident?.town : null;
        }
        // Emptied as well as removed, so that whoever still holds the list sees no buildings of
        // the lost town.
        if (buildings_.Remove(e.TonwId, out List<Entity>? buildings)) buildings.Clear();
    }

    // Offered, but not used by this game.

    public int GetCurrentTonwIndex() => currentIndex;
}
