/*
 * Holds the state of the plots and the questions other systems ask about them: by cell, id,
 * rectangle, town or kind of house. Init must run first, as it fetches the map, rebuilds each
 * plot's furniture list and subscribes the event handlers. Lookups by cell go through
 * landsByCell_, which is collected anew after plots are added, removed or moved; the other
 * searches walk lands_. Those that return IEnumerable do so only while the caller enumerates, so
 * plots shouldn't be added or removed during the loop. Each month the houses also use up material
 * here.
 */
using Rect = ext.util.Rect;

namespace ecs;

/// <summary>Plots on which residents live: the empty plot, the house and its furniture, and what happens when the owner dies.</summary>
[NotSerialized]
public sealed partial class LandSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>
    /// The order matters: a plot's size, 0 to 3, is the index.
    /// </summary>
    private static readonly int[] LandSizeFlags =
        [FacilityData.FLAG_LAND_S, FacilityData.FLAG_LAND_M, FacilityData.FLAG_LAND_L, FacilityData.FLAG_LAND_XL];

    private readonly Subset lands_ = world.GetSubSet(ComponentType.Land);
    /// <summary>
    /// Shared by all calls of SearchLandsTypeOf, so a caller that wants to keep a result must copy
    /// it.
    /// </summary>
    private readonly List<Entity> found_ = [];
    private readonly LandIndex landsByCell_ = new(world);
    /// <summary>
    /// Null until Init has run.
    /// </summary>
    private MapComponent map_ = null!;

    public int landsCount => lands_.count;

    public void Init(World world)
    {
        map_ = world.map;
        foreach (Entity land in lands_)
        {
            land.land.furnitures = [];
            // Furniture larger than one cell is met once for each cell it covers, so a 2 by 2
            // piece turns up four times and Contains keeps it to one entry.
            foreach (Vector2D<int> cell in EnumerateCells(land.land))
                if (MapSystem.GetMapChip(map_, cell.x, cell.y, building: true) is { isDestroyed: false } chip && IsFurniture(chip)
                    && !land.land.furnitures.Contains(chip))
                    land.land.furnitures.Add(chip);
        }
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDown, OnCameraTouch);
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchDrag, OnCameraTouch);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<object[]>(EventType.ChangeMapChip, OnChangeMapChip);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
        world.AddEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Only a call with frameCount 0 looks at the cursor, and a watched button gets its full
        // time back.
        if (frameCount == 0 && infoButton.IsAlive() && IsWatched()) infoButton.garbage.frame = BUTTON_HIDE_FRAME;
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    private static bool IsFurniture(Entity chip) => chip.hasMapChip && chip.mapChip.data.type == MapChipData.TYPE_FURNITURE;

    private static IEnumerable<Vector2D<int>> EnumerateCells(LandComponent land) =>
        CellUtil.EnumerateRange(land.xi, land.yi, land.width, land.height, Direction.DOWN);

    /// <summary>
    /// The far edges are exclusive: a plot at xi 4 with width 3 holds 4, 5 and 6, but not 7.
    /// </summary>
    internal static bool Contains(LandComponent land, int xi, int yi) =>
        xi >= land.xi && xi < land.xi + land.width && yi >= land.yi && yi < land.yi + land.height;

    /// <summary>Call this when a plot has moved.</summary>
    internal void ForgetCells() => landsByCell_.Forget();

    public Entity? SearchLand(int xi, int yi) => GetLandHits(world_, xi, yi);

    /// <summary>
    /// Null when the world has no LandSystem or the cell has no plot. If plots overlap, the first
    /// one collected keeps the cell.
    /// </summary>
    public static Entity? GetLandHits(World world, int xi, int yi) => world.GetSystem<LandSystem>()?.landsByCell_.Find(xi, yi);

    public static Entity? GetLandHits(World world, CellComponent cell) => GetLandHits(world, cell.xi, cell.yi);

    /// <summary>
    /// Looks for a plot's id, not a cell, by walking the plots. The boards use it to turn a
    /// button's value back into a plot.
    /// </summary>
    public Entity? SearchLand(int id)
    {
        foreach (Entity land in lands_)
            if (land.land.id == id) return land;
        return null;
    }

    public static bool IsInLand(CellComponent cell, Entity land) => Contains(land.land, cell.xi, cell.yi);

    public IEnumerable<Entity> SearchLandsHit(Rect rect)
    {
        // The comparisons are strict, so rectangles that merely touch don't hit: a plot at 0 with
        // width 3 misses a rect that starts at x 3.
        foreach (Entity land in lands_)
            if (land.land is var l && l.xi < rect.x + rect.width && rect.x < l.xi + l.width && l.yi < rect.y + rect.height && rect.y < l.yi + l.height)
                yield return land;
    }

    /// <summary>
    /// The first cell alone decides, so a plot across a border belongs to the town under its (xi,
    /// yi). IsLandCompletelyWithinTownArea is the one that checks each cell.
    /// </summary>
    public Entity? FindTown(Entity land) => world_.GetSystem<TownSystem>().SearchTown(land.land.xi, land.land.yi);

    public bool IsLandCompletelyWithinTownArea(Entity land, Entity town) =>
        EnumerateCells(land.land).All(cell => TownSystem.IsTownTerritory(town, cell.x, cell.y));

    /// <summary>The furnished houses of a town that are of some categories.</summary>
    public IEnumerable<Entity> SearchLands(Entity town, params int[] houseCategories)
    {
        foreach (Entity land in lands_)
            if (land.land.isHouseSetupFinished && Array.IndexOf(houseCategories, land.land.houseData.category) != -1 && FindTown(land) == town)
                yield return land;
    }

    public bool IsThereLandOfCategory(Entity town, int houseCategory) => SearchLands(town, houseCategory).Any();

    /// <summary>The next call fills the same list anew.</summary>
    public List<Entity> SearchLandsTypeOf(Entity town, int houseType)
    {
        found_.Clear();
        foreach (Entity land in lands_)
            if (land.land.isHouseSetupFinished && land.land.houseData.type == houseType && FindTown(land) == town)
                found_.Add(land);
        return found_;
    }

    /// <summary>Houses that have an owner. If the owner's job belongs to the given group, the house also needs a studio that isn't locked.</summary>
    public IEnumerable<Entity> EnumerateLandsHasAvailableStudio(Entity town, int houseCategory, int ownerJobGroupId) =>
        SearchLands(town, houseCategory).Where(land => land.land.owner is { isDestroyed: false } owner && (owner.human.job.group != ownerJobGroupId
            || SearchMapChip(land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_STUDIO) is { isDestroyed: false } studio
            && !studio.facility.isUseCountLocked));

    /// <param name="houseData">The kind; null for any.</param>
    public int CountHouseOf(HouseData? houseData)
    {
        // Counts over all towns, and leaves out plots whose house isn't furnished yet.
        int count = 0;
        foreach (Entity land in lands_)
            if (land.land.isHouseSetupFinished && (houseData == null || land.land.houseId == houseData.id)) count++;
        return count;
    }

    /// <summary>
    /// isLivingHouse is tested before the plot is touched, as OnHumanDied sets that link to null.
    /// For a resident who lives in a house, this and IsLodger give opposite answers.
    /// </summary>
    public static bool IsHouseowner(Entity? resident) =>
        resident is { hasResident: true } && resident.resident.isLivingHouse && resident.resident.land!.land.owner == resident;

    public static bool IsLodger(Entity resident) =>
        resident.hasResident && resident.resident.isLivingHouse && resident.resident.land!.land.owner != resident;

    /// <summary>Whether one more piece of a kind of furniture may stand on a plot.</summary>
    public static bool CheckFurniturePlacementNum(Entity? land, Func<HouseData, int[]> getMaxPlacementNums, Func<Entity, bool> countPredicate)
    {
        if (land.IsNullOrDestroyed()) return false;
        // The limit is looked up by the plot's size. The count must still be below it: with a
        // limit of 2, one matching piece allows another and two don't.
        int max = getMaxPlacementNums(land.land.houseData)[land.land.size];
        return max != 0 && land.land.furnitures.Count(countPredicate) < max;
    }

    /// <summary>
    /// A missing or destroyed plot gives null like an unsuccessful search, so callers need only one
    /// test.
    /// </summary>
    public Entity? SearchMapChip(Entity? land, int type, int category) => land is not { isDestroyed: false, hasLand: true } ? null
        : MapSystem.SearchMapChip(world_, land.land.xi, land.land.yi, land.land.width, land.land.height, type, category);

    public IEnumerable<Entity> GetMapChips(Entity land, IEnumerable<int> categories) =>
        MapSystem.GetMapChipsOfCategoriesInRect(world_, land.land.xi, land.land.yi, land.land.width, land.land.height, categories, excludeLocations: null, null,
            includesConstruction: false);

    private Entity? SearchMaterialPlace(Entity land) => SearchMapChip(land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_MATERIAL_PLACE);

    /// <summary>The stock of material for the work that is done in a house. Null when the house has no usable place for it.</summary>
    public static Parameter? GetMaterialPlaceParameter(World world, Entity land)
    {
        Entity? place = world.GetSystem<LandSystem>().SearchMaterialPlace(land);
        if (place is not { isDestroyed: false, hasFacility: true, hasParameter: true } || place.facility.isUseCountLocked) return null;
        // Which parameter holds the stock depends on the material that this place is made for, so
        // it's found through the material data.
        return place.parameter.Get(Data.materialData[place.facility.data.dataId].GetParamId());
    }

    public static void SetHouseId(Entity? land, int houseDataId)
    {
        if (land.IsAlive()) land.land.houseId = houseDataId;
    }

    /// <summary>
    /// Takes the monthly material from each house that has a usable place for it; plots without one
    /// are passed over.
    /// </summary>
    private void OnChangeMonth(int oldMonth, int newMonth)
    {
        foreach (Entity land in lands_)
        {
            if (SearchMaterialPlace(land) is not { isDestroyed: false } place || GetMaterialPlaceParameter(world_, land) is not { } store) continue;
            int needed = land.land.houseData.materialPoint;
            // It's all or nothing: with 30 needed, a stock of 20 stays as it is, while 50 drops to
            // 20.
            if (store.value < needed) continue;
            store.Sub(needed);
            // The picture of the store has to follow the lowered stock.
            WarehouseSystem.UpdateWarehouseMaterialSebLayer(world_, place);
            if (Config.DEBUG && land.land.owner is { hasHuman: true } owner) Log.Info(owner.human.name + " 家の資材置き場の資源を消費");
        }
    }
}
