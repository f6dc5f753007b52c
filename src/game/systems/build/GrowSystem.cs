/*
 * Grows trees and rocks on bare cells of the realm, and moves crops on stage by stage until they
 * can be gathered. Init sorts cells into lists by terrain, and the event handlers update those
 * lists as ground changes, buildings come and go, the realm expands or nature is removed. Update
 * works from them: at each run it tries at most one new growth per terrain below its limit, and at
 * every fifth run it advances the farms. The lists are rebuilt by Init rather than saved; the farm
 * counter is saved.
 */
namespace ecs;

/// <summary>Lets trees and rocks appear on free land of the realm, and crops ripen.</summary>
public sealed class GrowSystem(World world) : BaseIntervalSystem(world), IInitSystem, IPausable
{
    /// <summary>The largest share of a terrain that carries nature, in percent.</summary>
    public const int MAX_RATE = 40;

    /// <summary>
    /// The position in this array is the index i that the lists and the public counting methods
    /// share. MakeLists creates one list per entry, so a new category gets its lists by being added
    /// here.
    /// </summary>
    public static readonly int[] NATURE_GROWABLE_CATEGORIES =
    [
        MapChipData.CATEGORY_GROUND, MapChipData.CATEGORY_GRASS, MapChipData.CATEGORY_SAND, MapChipData.CATEGORY_ROCK, MapChipData.CATEGORY_SNOW,
        MapChipData.CATEGORY_SWAMP, MapChipData.CATEGORY_VOLCANO,
    ];

    /// <summary>
    /// Farms advance once in this many runs of Update, so with an interval of 80 that is once in 5
    /// × 80 = 400.
    /// </summary>
    private const int FarmRuns = 5;

    private int farmFrame_;
    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private MapComponent map_ = null!;
    // The cells on which nature can grow, by the category of their ground: those of the whole map, those of the realm, and the realm's bare and overgrown ones.
    [NotSerialized]
    private readonly List<Entity>[] allChipLists_ = MakeLists(), territoryChipLists_ = MakeLists(), territoryEmptyChipLists_ = MakeLists(),
        territoryPlacedChipLists_ = MakeLists();

    private static List<Entity>[] MakeLists() => [.. NATURE_GROWABLE_CATEGORIES.Select(_ => new List<Entity>())];

    protected override int interval => 80;

    public void Init(World world)
    {
        map_ = world.map;
        subset_ = world.GetSubSet(Filter.And(ComponentType.MapChip, ComponentType.Seb, ComponentType.Image, ComponentType.Cell).Nor(ComponentType.Facility));
        TerritorySystem territory = world.GetSystem<TerritorySystem>();
        // Gathered first and destroyed after the loop, so that nothing is destroyed while the
        // subset is being walked.
        List<Entity> surplus = [];
        foreach (Entity chip in subset_)
        {
            // Fogged cells count towards the whole map's terrain, so the realm's share of it isn't
            // overstated while much is still hidden. The fog is itself a map chip child, so
            // CheckNatureGrowable fails for such a cell and it isn't added twice. Nature already
            // standing under fog ends up in surplus.
            if (IsUnderSmoke(chip)) allChipLists_[GetCategoryIndex(chip.mapChip.data.category)].Add(chip);
            if (CheckNatureGrowable(chip))
            {
                int i = GetCategoryIndex(chip.mapChip.data.category);
                allChipLists_[i].Add(chip);
                if (territory.IsTerritory(chip.cell.xi, chip.cell.yi)) AddToTerritory(i, chip);
            }
            else if (GetNature(chip) is { } nature) surplus.Add(nature);
        }
        if (surplus.Count > 0 && Config.DEBUG) Log.Info($"不要な自然物を {surplus.Count} 個削除");
        world.DestroyEntities(surplus);

        world.AddEventHandler<object[]>(EventType.ChangeMapChip, args => OnChangeMapChip((Entity)args[0], (int)args[1]));
        world.AddEventHandler<object[]>(EventType.ChangeMapChips, OnChangeMapChips);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>>(EventType.ReplaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, OnDestructedMapChips);
        world.AddEventHandler<Entity>(EventType.ToTerritory, OnToTerritory);
        world.AddEventHandler<EntityDestroyedEventArgs>(EventType.EntityDestroyed, OnEntityDestroyed);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        // Keeps the farms' rhythm across a saved game. Deserialize must read in the same order,
        // after the base class's part.
        StreamUtil.WriteInt(stream, farmFrame_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        farmFrame_ = StreamUtil.ReadInt(stream);
    }

    public int GetAllChipNum(int i) => allChipLists_[i].Count;

    public int GetTerritoryChipNum(int i) => territoryChipLists_[i].Count;

    public int GetTerritoryEmptyChipNum(int i) => territoryEmptyChipLists_[i].Count;

    public int GetTerritoryPlacedChipNum(int i) => territoryPlacedChipLists_[i].Count;

    public IReadOnlyList<IReadOnlyList<Entity>> territoryEmptyChipList => territoryEmptyChipLists_;

    /// <summary>
    /// In whole percent, rounded down: 5 overgrown cells of 50 give 10, 1 of 150 gives 0. A terrain
    /// that the realm doesn't own gives 0 instead of a division by zero.
    /// </summary>
    public int GetTerritoryPlacedRate(int i) => GetTerritoryChipNum(i) == 0 ? 0 : GetTerritoryPlacedChipNum(i) * 100 / GetTerritoryChipNum(i);

    /// <summary>The more of a terrain the realm owns, the denser its nature may be.</summary>
    public int GetTerritoryMaxPlacableRate(int i) => GetAllChipNum(i) == 0 || GetTerritoryChipNum(i) == 0 ? 0
        : Math.Clamp(GetTerritoryChipNum(i) * 100 / GetAllChipNum(i) * MAX_RATE / 100, 1, MAX_RATE);

    /// <summary>
    /// With 50 cells at 10 percent this is 5. At 1 percent the division gives 0, and the lower
    /// bound makes it 1.
    /// </summary>
    public int GetTerritoryMaxPlacableChipNum(int i) =>
        GetTerritoryChipNum(i) == 0 ? 0 : Math.Max(GetTerritoryChipNum(i) * GetTerritoryMaxPlacableRate(i) / 100, 1);

    public static int GetCategoryIndex(int category) => Array.IndexOf(NATURE_GROWABLE_CATEGORIES, category);

    /// <summary>
    /// True only for terrain without a live map chip on it, such as a building or fog. Callers then
    /// use GetCategoryIndex without testing for -1, as IsTerrain has ruled that out. It doesn't ask
    /// whether a tree stands there; HasNature does.
    /// </summary>
    public static bool CheckNatureGrowable(Entity? chip) =>
        IsTerrain(chip) && !chip.cell.children.Exists(child => child is { isDestroyed: false, hasMapChip: true });

    private static bool IsTerrain([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Entity? chip) =>
        chip is { isDestroyed: false, hasMapChip: true, hasCell: true }
        && chip.mapChip.data is { type: MapChipData.TYPE_FARMING or MapChipData.TYPE_TERRAIN } data && GetCategoryIndex(data.category) != -1;

    /// <summary>Whether a chip is terrain that still lies under fog.</summary>
    private static bool IsUnderSmoke(Entity chip) =>
        IsTerrain(chip) && chip.cell.children.Exists(
            child => child is { isDestroyed: false, hasMapChip: true, mapChip.data.category: MapChipData.CATEGORY_HIDE });

    public static bool IsNature(Entity? e) => e is { isDestroyed: false, hasSeb: true } && e.seb.res == AppData.RSRES_NATURE;

    private static Entity? GetNature(Entity chip) => chip.cell.children.Find(IsNature);

    public static bool HasNature(Entity chip) => GetNature(chip) != null;

    private void AddToTerritory(int i, Entity chip)
    {
        // A cell enters the full list and exactly one of the other two. The rates divide the
        // length of the overgrown list by that of the full one, so a cell must not be added twice.
        territoryChipLists_[i].Add(chip);
        (HasNature(chip) ? territoryPlacedChipLists_ : territoryEmptyChipLists_)[i].Add(chip);
    }

    public override void Update(int frameCount)
    {
        // The remainder returns the counter to 0 when it reaches int.MaxValue, so it never
        // overflows into negative numbers.
        farmFrame_ = (farmFrame_ + 1) % int.MaxValue;
        if (farmFrame_ % FarmRuns == 0) GrowFarms();
        for (int i = 0; i < NATURE_GROWABLE_CATEGORIES.Length; i++) GrowNature(i);
    }

    private void GrowFarms()
    {
        foreach (Entity farm in world_.GetSubSet(Filter.And(ComponentType.MapChip, ComponentType.Facility)))
        {
            MapChipData data = farm.mapChip.data;
            if (data.category != MapChipData.CATEGORY_FARM || farm.facility.isUseCountLocked) continue;
            // The farm's current frame is the only record of its stage, so the row is looked up by
            // crop type and frame. A ripe crop's row lacks the grow flag, which is what stops it
            // from advancing further.
            TerrainData? stage = FindStage(data.terrainData.type, farm.seb.frame);
            if (stage == null || !stage.Check(TerrainData.FLAG_GROW_NATURE)) continue;
            // In a row with the grow flag, natureId is the index of the next stage and must point
            // to an existing row.
            TerrainData next = Data.terrainData[stage.natureId];
            farm.seb.frame = next.frame;
            // A stage that can still grow waits for a later pass. With stages A, B and C, where
            // only A and B carry the flag, the first pass shows B and the second shows C, and only
            // then does the crop become gatherable with full vitality.
            if (next.Check(TerrainData.FLAG_GROW_NATURE)) continue;
            if (!farm.hasGatherable) farm.AddGatherable(null, GatherableComponent.LifeFrames, null);
            Param.Full(farm, Param.Vitality);
        }
    }

    private static TerrainData? FindStage(int type, int frame)
    {
        // The table may have empty rows, hence the null checks; the first row that fits wins.
        foreach (TerrainData? row in Data.terrainData)
            if (row?.type == type && row.frame == frame) return row;
        return null;
    }

    private void GrowNature(int i)
    {
        List<Entity> empty = territoryEmptyChipLists_[i];
        if (empty.Count == 0 || GetTerritoryPlacedRate(i) >= GetTerritoryMaxPlacableRate(i)) return;
        int index = Random.Rand(empty.Count);
        Entity chip = empty[index];
        if (chip is not { isDestroyed: false, hasMapChip: true })
        {
            // Cells that were destroyed meanwhile are dropped only when drawn. That uses up this
            // terrain's try for the run.
            empty.RemoveAt(index);
            return;
        }
        // In towns nothing grows on bare ground.
        if (NATURE_GROWABLE_CATEGORIES[i] == MapChipData.CATEGORY_GROUND && world_.GetSystem<TownSystem>().IsTownTerritory(chip.cell.xi, chip.cell.yi)) return;
        TerrainData terrain = chip.mapChip.data.terrainData;
        if (terrain.type == -1 || terrain.category != TerrainData.CATEGORY_TERRAIN || !terrain.Check(TerrainData.FLAG_GROW_NATURE))
        {
            // This ground can't carry nature as it is, so it leaves the list; OnChangeMapChip can
            // list it again when the ground changes.
            empty.RemoveAt(index);
            return;
        }
        if (ChooseNature(chip, terrain) is not { } data) return;
        Entity nature = world_.CreateNature(chip.cell.xi, chip.cell.yi, chip.position.y, AppData.RSRES_NATURE, data.seb, data.img, map_.stepX, map_.stepZ,
            animation: data.Check(TerrainData.FLAG_ANIMATION)).AddGatherable(null, GatherableComponent.LifeFrames, null);
        // HasNature and GetNature search the chip's children, so without this step the cell would
        // count as bare.
        CellSystem.AddChild(chip, nature);
        ModifyAnimatinSystem.Play(nature, ModifyAnimationComponent.Type.Pop, 20, scaleY: 0.25f);
        // Uses the index drawn above, so nothing between the draw and this line may alter the
        // list, or another cell would be removed. The cell moves to the overgrown list at once,
        // which raises the rate that the next run compares.
        empty.RemoveAt(index);
        territoryPlacedChipLists_[i].Add(chip);
        world_.Send(EventType.GrowNature, nature);
    }

    /// <summary>What grows on a piece of ground: mostly what belongs to its picture, at times something else of its group.</summary>
    private static TerrainData? ChooseNature(Entity chip, TerrainData terrain)
    {
        // The first row with the ground's texture names its own growth in natureId. Without such a
        // row, or with a negative natureId, nothing grows this time.
        if (!Random.Hits(35))
            return Array.Find(Data.terrainData, row => row?.img == chip.image.texId) is { natureId: >= 0 and var natureId } ? Data.terrainData[natureId] : null;
        TerrainData[] group = Array.FindAll(Data.terrainData,
            row => row?.category == TerrainData.CATEGORY_NATURE && row.natureGroupId == terrain.natureGroupId);
        if (group.Length == 0) return null;
        TerrainData drawn = group[0];
        // Draws until a row passes its own appearRate, at most ten times. After ten misses the
        // last row drawn is taken, so a group that isn't empty always yields something.
        for (int i = 0; i < 10; i++)
        {
            drawn = group[Random.Rand(group.Length)];
            if (Random.Hits1000(drawn.appearRate)) break;
        }
        return drawn;
    }

    private void OnChangeMapChips(object[] args)
    {
        if (args is not [List<Entity> chips, List<int> oldIds, ..]) return;
        // The two lists run in parallel: oldIds[i] is what chips[i] was before, so oldIds must be
        // at least as long as chips.
        for (int i = 0; i < chips.Count; i++) OnChangeMapChip(chips[i], oldIds[i]);
    }

    private void OnChangeMapChip(Entity chip, int oldId)
    {
        // The chip already holds its new data, so only the old id tells which list it has to
        // leave.
        if (GetCategoryIndex(Data.mapChipData[oldId].category) is var old and not -1) territoryEmptyChipLists_[old].TakeOut(chip);
        if (CheckNatureGrowable(chip)) territoryEmptyChipLists_[GetCategoryIndex(chip.mapChip.data.category)].AddOnce(chip);
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
        {
            if (!chip.hasMapChipRect) continue;
            MapChipRectComponent rect = chip.mapChipRect;
            // A building can cover several cells, so the whole rectangle is walked and not only
            // the chip's own cell.
            for (int y = rect.yi; y < rect.yi + rect.height; y++)
                for (int x = rect.xi; x < rect.xi + rect.width; x++)
                    if (MapSystem.GetMapChip(map_, x, y, building: false) is { isDestroyed: false } ground
                        && GetCategoryIndex(ground.mapChip.data.category) is var i and not -1)
                    {
                        // A tree that stayed under a new building could still be felled, and the building would be destroyed along with it.
                        if (ground != chip && GetNature(ground) is { } nature) world_.DestroyEntities([nature]);
                        // Comes after the destruction, because OnEntityDestroyed could list the
                        // cell as bare again.
                        territoryEmptyChipLists_[i].TakeOut(ground);
                    }
        }
    }

    private void OnDestructedMapChips(IEnumerable<Location> cells)
    {
        foreach (Location cell in cells)
            if (MapSystem.GetMapChip(map_, cell.x, cell.y, building: false) is { } ground && CheckNatureGrowable(ground))
                territoryEmptyChipLists_[GetCategoryIndex(ground.mapChip.data.category)].AddOnce(ground);
    }

    private void OnToTerritory(Entity chip)
    {
        // The test against the full list keeps a repeated event from counting a cell twice. Cells
        // still covered by fog or a building are passed over.
        if (CheckNatureGrowable(chip) && GetCategoryIndex(chip.mapChip.data.category) is var i && !territoryChipLists_[i].Has(chip))
            AddToTerritory(i, chip);
    }

    /// <summary>Where a plant or rock was removed, a new one can grow.</summary>
    private void OnEntityDestroyed(EntityDestroyedEventArgs args)
    {
        // IsNature can't be used here, as it rejects destroyed entities and this one may already
        // be marked so; the resource is compared directly.
        if (args.Entity is not { hasSeb: true, hasCell: true } nature || nature.seb.res != AppData.RSRES_NATURE
            || MapSystem.GetMapChip(map_, nature.cell.xi, nature.cell.yi, building: false) is not { isDestroyed: false, hasMapChip: true } chip) return;
        // The ground under the tree or rock may have changed, so its cell can be in the list of another terrain.
        if (Array.Exists(territoryPlacedChipLists_, list => list.TakeOut(chip)) && CheckNatureGrowable(chip))
            territoryEmptyChipLists_[GetCategoryIndex(chip.mapChip.data.category)].AddOnce(chip);
    }
}
