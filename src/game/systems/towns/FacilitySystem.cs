namespace ecs;

/// <summary>The player's facilities: their towns, their levels, and what the player can do with them on the map.</summary>
public sealed partial class FacilitySystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    private const int HIDE_SELECTED_FACILITY_BUTTON_TIME_FRAMES = 60;

    [NotSerialized] private Subset facilitiesSet_ = null!;
    /// <summary>The facility that the player touched last; null again after a while.</summary>
    [NotSerialized] private Entity? selectFacility_;
    [NotSerialized] private int selectButtonCounter_;
    [NotSerialized] private int loopCounter_;

    public void Init(World world)
    {
        facilitiesSet_ = world.GetSubSet(ComponentType.Facility);
        selectFacility_ = null;
        selectButtonCounter_ = 0;
        loopCounter_ = 0;
        isTouchedFriendBedButton_ = false;
        RemoveBrokenDoors();
    }

    public override void OnEnabled()
    {
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.RemoveEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        if (selectButtonCounter_ > 0 && --selectButtonCounter_ == 0)
        {
            if (world_.GetSystem<InfoSystem>().Tells(selectFacility_)) selectButtonCounter_ = 1;
            else selectFacility_ = null;
        }
        foreach (Entity facility in world_.visibleEntities_.Span)
            if (facility.hasFacility && facility.facility.isUseCountLocked && facility.mapChip?.data.type == MapChipData.TYPE_FURNITURE)
                DrawLocks(facility);
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (frameCount == 0) UpdateBusiness();
    }

    public EntitySet GetFacilityList() => facilitiesSet_.entities;

    /// <summary>All facilities of a kind share one level. A facility can raise that level up to the rank of its own town.</summary>
    public static bool CanLevelUp(Entity? facility) =>
        facility.IsAlive() && facility is { hasFacility: true, hasConstruction: false, hasMapChip: true }
        && facility.mapChip.data.category != MapChipData.CATEGORY_TOWN_HALL
        && facility.facility is { isUpgrading: false, isReachedLimitLevel: false, isIndependence: false }
        && facility.facility.data.level < Define.FACILITY_MAX_LEVEL && !facility.facility.data.Check(FacilityData.FLAG_NO_LVUP);

    /// <summary>Whether a building of a category is finished anywhere.</summary>
    internal static bool Stands(World world, int category)
    {
        foreach (Entity facility in world.GetSubSet(ComponentType.Facility))
            if (facility is { isDestroyed: false, hasMapChip: true, hasConstruction: false } && facility.mapChip.data.category == category) return true;
        return false;
    }

    /// <summary>For a level that has been paid for: it isn't checked again whether the facility may have it.</summary>
    internal static void RaiseLevel(Entity facility)
    {
        facility.facility.data.Levelup();
        facility.world.Send(EventType.LeveledFacilityUp, new LeveledFacilityUpEventArgs(facility));
        UpdateAndRecoveryFacilityMaxHp(facility);
    }

    /// <summary>Whether the facility's town has what the next level needs.</summary>
    public static bool CheckLvupItems(Entity facility) => !FindMissingLvupItems(facility).Any();

    internal static IEnumerable<ItemData> FindMissingLvupItems(Entity facility)
    {
        Entity? town = facility.facility.belongTown;
        foreach (int[] pair in GetLvupItems(facility))
        {
            (ItemData item, int num) = (Data.itemData[pair[0]], pair[1]);
            if (!(item.IsCoinItem ? apdat_.CheckCoinDeposit(town, item, num) : apdat_.CheckItem(town, item, num))) yield return item;
        }
    }

    public static bool UseLvupItems(Entity facility)
    {
        if (!CheckLvupItems(facility)) return false;
        Entity? town = facility.facility.belongTown;
        foreach (int[] pair in GetLvupItems(facility))
        {
            (ItemData item, int num) = (Data.itemData[pair[0]], pair[1]);
            if (item.IsCoinItem) apdat_.SubCoinDeposit(town, item, num);
            else apdat_.SubItem(town, item, num);
        }
        return true;
    }

    /// <summary>
    /// Whether there are enough of the items that all towns share for this facility's next level, apart from those in "taken". If so, "taken" gets them, too.
    /// </summary>
    internal static bool TakesSharedItems(Entity facility, Dictionary<ItemData, int> taken)
    {
        (ItemData Item, int Count)[] shared = [.. GetLvupItems(facility).Select(pair => (Data.itemData[pair[0]], pair[1]))
            .Where(pair => ItemSystem.IsShared(pair.Item1))];
        if (Array.Exists(shared, pair => taken.GetValueOrDefault(pair.Item) + pair.Count > pair.Item.stock)) return false;
        foreach ((ItemData item, int count) in shared) taken[item] = taken.GetValueOrDefault(item) + count;
        return true;
    }

    /// <summary>For each item its id and how many the next level takes.</summary>
    private static int[][] GetLvupItems(Entity facility)
    {
        FacilityComponent component = facility.facility;
        if ((uint)component.data.levelupItemGroupId >= (uint)Data.itemGroupData.Length) return [];
        int[][][] items = Data.itemGroupData[component.data.levelupItemGroupId].items;
        return (uint)(component.level - 1) < (uint)items.Length ? items[component.level - 1] : [];
    }

    /// <summary>
    /// Raises the HP and the room of a facility, and of all others of its kind, to what their level allows. For a town hall, the other halls stay as they are.
    /// </summary>
    public static void UpdateAndRecoveryFacilityMaxHp(Entity facility)
    {
        if (Param.Get(facility, Param.HP) == null) return;
        if (facility.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL)
        {
            Update(facility);
            return;
        }
        foreach (Entity other in facility.world.GetSubSet(ComponentType.Facility))
            if (other.facility.dataId == facility.facility.dataId) Update(other);

        static void Update(Entity entity)
        {
            if (Param.Get(entity, Param.HP) is { } hp)
            {
                hp.SetMaxValue(GetMaxHp(entity));
                if (entity.facility.data.hpType == FacilityData.HP_TYPE_HP) Param.Full(entity, Param.HP);
            }
            UpdateRoom(entity);
        }
    }

    /// <summary>Lets all buildings of a town but its hall have the HP and the room that its rank allows. What's damaged stays as damaged as it was.</summary>
    internal static void RaiseToRank(Entity town)
    {
        foreach (Entity building in town.world.GetSubSet(ComponentType.Facility))
        {
            if (building.facility.belongTown != town || building == town.town.townhall) continue;
            if (Param.Get(building, Param.HP) is { } hp && GetMaxHp(building) - hp.maxValue is var rise and > 0)
            {
                int damage = Param.GetMaxValue(building, Param.HP) - Param.GetValue(building, Param.HP);
                hp.AddMaxValue(rise);
                Param.SetValue(building, Param.HP, Param.GetMaxValue(building, Param.HP) - damage, force: false);
            }
            UpdateRoom(building);
        }
    }

    private static int GetMaxHp(Entity facility) => facility.facility.data.GetMaxHp(facility.facility.limitLevel) + facility.facility.data.extraHp;

    private static void UpdateRoom(Entity facility)
    {
        int room = facility.facility.data.GetProductCapacity(facility.facility.limitLevel);
        Param.Get(facility, Param.Deposit)?.SetMaxValue(room);
        if (facility.mapChip?.data.category == MapChipData.CATEGORY_STAMINA_PUMP) Param.Get(facility, Param.StaminaStock)?.SetMaxValue(room);
    }

    /// <summary>In which direction somebody looks while using a facility that is turned like this.</summary>
    public static int GetUserDirection(MapChipData mapChipData, int facilityDir)
    {
        int dir = facilityDir;
        if (mapChipData.rotation == MapChipData.ROTATION_2_WAY)
            dir = dir switch { Direction.UP => Direction.DOWN, Direction.LEFT => Direction.RIGHT, _ => dir };
        FacilityData facility = mapChipData.facilityData;
        if (facility.Check(FacilityData.FLAG_USER_FLIP_HORIZONTAL) && dir is >= 0 and < Direction.END) dir = 3 - dir;
        if (facility.Check(FacilityData.FLAG_USER_FLIP_FRONT_AND_BACK) && dir is >= 0 and < Direction.END)
            dir = Direction.Invert(dir);
        return dir;
    }

    public static int GetUserDirection(Entity? facility) =>
        facility.IsAlive() && facility.hasMapChip && facility.hasDirection ? GetUserDirection(facility.mapChip.data, facility.direction.dir) : 0;

    /// <param name="dir">-1 for the facility's own.</param>
    public static Vector3 GetUserPosition(Entity facility, int dir = -1)
    {
        if (dir == -1) dir = facility.direction?.dir ?? 0;
        MapChipData chip = facility.mapChip.data;
        MapComponent map = facility.world.map;
        return new Vector3(
            facility.position.x - map.stepX * (chip.sizeWidth - 1) / 2 + facility.facility.GetOffsetX(dir, chip.rotation),
            0,
            facility.position.z - map.stepZ * (chip.sizeHeight - 1) / 2 + facility.facility.GetOffsetZ(dir, chip.rotation));
    }

    /// <summary>Gives each new facility the town in which it stands. A harbour of several blocks waits until the player gives it to a town.</summary>
    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
        {
            if (!chip.IsAlive() || !chip.hasFacility || !chip.facility.isIndependence
                || chip.facility.data.combinatoin == FacilityData.COMBINATION_NEIGHBOR && chip.facility.parent == null)
                continue;
            chip.facility.belongTown = FindTown(chip);
        }
    }

    internal Entity? FindTown(Entity chip)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        if (towns.FindGroundOwner(chip.cell.xi, chip.cell.yi) is { isDestroyed: false } town) return town;
        if (chip.mapChipRect is { } rect)
            foreach (Vector2D<int> cell in CellUtil.EnumerateRange(rect.ToRect(), Direction.DOWN))
                if (towns.SearchTown(cell.x, cell.y) is { isDestroyed: false } other) return other;
        return null;
    }

    /// <summary>A first touch on a facility shows its buttons for a while; a second one opens the menu for its next level.</summary>
    private void OnCameraTouchClick(Vector2D<int> position)
    {
        if (world_.systemManager.isPause) return;
        Entity? chip = MapSystem.FindTouched(world_, position.x, position.y);
        if (chip.IsNullOrDestroyed() || !chip.hasMapChip) return;
        if (chip.mapChip.data.category == MapChipData.CATEGORY_GATE && chip.facility?.parent is { isDestroyed: false } gate)
            chip = gate;
        MapChipData data = chip.mapChip.data;
        if (CanLevelUp(chip))
        {
            if (selectFacility_ == chip && world_.GetSystem<InfoSystem>().FindResident(position) == null)
                apdat_.Show(form.SubForm.CreateFacilityLvupConfirm(chip));
            else if (data.Check(MapChipData.FLAG_SELECTABLE)) Select(chip);
        }
        else if (HasSign(data)) Select(chip);
    }

    /// <summary>Shows the sign of a building as if the player had touched the building.</summary>
    /// <returns>False when no building with a sign stands on the cell.</returns>
    internal bool PointOut(int xi, int yi)
    {
        if (MapSystem.GetMapChip(world_, xi, yi, building: true) is not { isDestroyed: false, hasFacility: true } building
            || !HasSign(building.mapChip.data)) return false;
        Select(building);
        return true;
    }

    private static bool HasSign(MapChipData data) => data.Check(MapChipData.FLAG_AVAILABLE)
        || data.category is MapChipData.CATEGORY_LAB or MapChipData.CATEGORY_GATE or MapChipData.CATEGORY_EXHIBITION_SHELF;

    private void Select(Entity facility)
    {
        selectFacility_ = facility;
        selectButtonCounter_ = HIDE_SELECTED_FACILITY_BUTTON_TIME_FRAMES;
    }

    /// <summary>Destroys barrier doors under which there's nothing any more: older saves have such doors.</summary>
    private void RemoveBrokenDoors()
    {
        if (MapChipData.FirstDataTypeOf(MapChipData.TYPE_BARRIER_ENTRANCE) is not { } entrance) return;
        int wall = entrance.facilityData.wall;
        if ((uint)wall >= (uint)Data.wallData.Length) return;
        int img = Data.wallData[wall].img;
        IFilter doors = Filter.And(
            ComponentType.Position, ComponentType.Seb, ComponentType.Depth, ComponentType.Cell, ComponentType.Image, ComponentType.Direction)
            .Nor(ComponentType.MapChip);
        foreach (Entity door in world_.GetSubSet(doors).entities.ToArray())
        {
            if (door.seb.res != AppData.RSRES_WALL || door.image.texId != img || !door.cell.parent.IsNullOrDestroyed())
                continue;
            door.Destroy();
            if (Config.DEBUG) Log.Info("壊れた防壁玄関のドアを破棄 " + door.id);
        }
    }

    private void DrawLocks(Entity facility)
    {
        if (facility.mapChipRect is not { } rect) return;
        foreach (Vector2D<int> cell in CellUtil.EnumerateRange(rect.ToRect(), Direction.DOWN))
        {
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false) is not { } ground) continue;
            Pos pos = AppData.ToScreenPos(world_, ground.position, offsetsByCamera: true);
            int y = pos.y - facility.mapChip.data.height;
            if (apdat_.IsInOffscreen(pos.x - 24, y - 50, 48, 50))
                apdat_.InsertZSortObject(
                    AppData.RSRES_GAME, facility.depth.depth + facility.depth.extra + 50, ResGame.WornLock, pos.x, y);
        }
    }

    // Offered, but not used by this game.

    public static bool LevelUp(Entity facility)
    {
        if (!CanLevelUp(facility)) return false;
        RaiseLevel(facility);
        return true;
    }
}
