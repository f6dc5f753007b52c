/*
 * Counts and finds things across a whole world: residents, jobs, facilities, built chips,
 * warehouse stock and the king. Most queries are static and take a component-filtered subset of
 * the world, then run a condition over it through Count, Any or First. The king is kept in a
 * static field that Init clears, so Init must run when another world is taken up. There is no work
 * per frame; the instance otherwise only listens for destroyed chips, to take them out of the
 * realm's extra parameters.
 */
namespace ecs;

/// <summary>Answers questions about the realm as a whole: who lives in it, what stands in it and who the king is.</summary>
public sealed partial class RealmSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    private static readonly IFilter residents_ = Filter.And(ComponentType.Resident);
    private static readonly IFilter ownResidents_ = Filter.And(ComponentType.Resident).Nor(ComponentType.OwnerPlayer);
    /// <summary>
    /// Chips still under construction are left out, so the built counts rise only when the work is
    /// finished.
    /// </summary>
    private static readonly IFilter builtFacilities_ =
        Filter.And(ComponentType.MapChip, ComponentType.Facility).Nor(ComponentType.Construction);

    /// <summary>The king of the world that is played; looked for again once he is gone.</summary>
    private static Entity? king_;

    private static TownSystem Towns(World world) => world.GetSystem<TownSystem>();

    public int stamina => parameter.GetValue(Param.Stamina);

    public ParameterComponent parameter => world_.realmEntity.parameter;

    public void Init(World world)
    {
        // The field is static and outlives this system. Without the reset, GetKing could go on
        // returning a living king of the world before.
        king_ = null;
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    /// <param name="includeFriend">Whether the characters of friends who stay in the realm count.</param>
    public static EntitySet GetResidents(World world, bool includeFriend) =>
        world.GetSubSet(includeFriend ? residents_ : ownResidents_).entities;

    public static int CountResidnets(World world, bool includeFriend) => GetResidents(world, includeFriend).Count;

    public static bool IsRecruited(World world, JobData job) => Any(GetResidents(world, includeFriend: false), e => e.human?.jobId == job.id);

    /// <summary>
    /// Friends' characters count here, unlike in the overload that asks for a single job.
    /// </summary>
    public static bool IsRecruited(World world, JobGroupData jobGroup) =>
        Any(GetResidents(world, includeFriend: true), e => e.human?.job.group == jobGroup.id);

    public static int CountRecruitedJobs(World world)
    {
        // The set keeps each job id once: residents with jobs 4, 4 and 7 give 2.
        var jobs = new HashSet<int>();
        foreach (Entity resident in GetResidents(world, includeFriend: false))
            if (resident.hasHuman) jobs.Add(resident.human.jobId);
        return jobs.Count;
    }

    public static int CountHouseowner(World world) => Count(GetResidents(world, includeFriend: true), LandSystem.IsHouseowner);

    /// <summary>Residents with at most that percentage of a parameter left; who lacks the parameter counts.</summary>
    public static int CountResidentLowParameter(World world, int paramId, int lowRateThreshold) =>
        Count(GetResidents(world, includeFriend: true), e => Param.GetRate(e, paramId) <= lowRateThreshold);

    /// <param name="mapChipDataId">-1 for all.</param>
    public static int CountFacilities(World world, int mapChipDataId)
    {
        // The id goes to each town's own count as it is, -1 included.
        TownSystem towns = Towns(world);
        int count = 0;
        foreach (Entity town in towns.towns) count += towns.CountFacilities(town, mapChipDataId);
        return count;
    }

    public static int CountTreasureStock(World world) => CountWarehouseStock(world, Param.Treasure);

    public static int CountItemStock(World world) => CountWarehouseStock(world, Param.Item);

    /// <summary>How many chips of a kind have been built; a chip of several cells counts once.</summary>
    public static int CountBuiltMapChip(World world, int mapChipDataId)
    {
        // Counts matching components, one for each cell, and turns them into chips at the end. The
        // id is also used as an index into the chip data, so -1 for all doesn't work here.
        int cells = 0;
        foreach (MapChipComponent chip in world.GetSubSet(builtFacilities_).Components<MapChipComponent>())
            if (chip.dataId == mapChipDataId) cells++;
        return CellsToChips(cells, Data.mapChipData[mapChipDataId]);
    }

    public static int CountBuiltMapChipAll(World world)
    {
        // Cells are tallied by kind in one pass, because each kind must be divided by its own
        // size. With 8 cells of a 2×2 chip and 3 of a 1×1 chip, the result is 2 + 3 = 5, provided
        // both kinds pass CountsAsBuilt.
        int[] cells = new int[Data.mapChipData.Length];
        foreach (MapChipComponent chip in world.GetSubSet(builtFacilities_).Components<MapChipComponent>())
            cells[chip.dataId]++;
        int count = 0;
        for (int id = 0; id < cells.Length; id++)
            if (cells[id] > 0 && CountsAsBuilt(Data.mapChipData[id]))
                count += CellsToChips(cells[id], Data.mapChipData[id]);
        return count;
    }

    /// <summary>Also finds a king who waits in the relocation shop. Null when there is none.</summary>
    public static Entity? GetKing(World world)
    {
        // The world is searched only when the remembered king is missing or no longer alive.
        if (king_.IsAlive()) return king_;
        king_ = First(GetResidents(world, includeFriend: true), IsKing);
        // Those waiting in the shop are out of the world, so the resident search can't find them.
        // If this fails too, the field stays null and the next call searches again.
        return king_ ??= First(world.GetSystem<RelocationSystem>()?.relocators ?? [], IsKing);
    }

    /// <summary>Gives the player's new name to the king as well, unless the king has a name of his own.</summary>
    /// <param name="before">What the player was called.</param>
    public static void RenamePlayer(World world, string before, string name)
    {
        // A reference into the save's strings, so the assignment to known below writes the save
        // itself. The king's name must be compared before that, while the old name is still there.
        // A king whose name matches neither the saved name nor before keeps it.
        ref string? known = ref apdat_.save.strs![AppData.SAVES_NAME];
        if (GetKing(world) is { isDestroyed: false } king && (king.human.name == known || king.human.name == before)) king.human.name = name;
        known = name;
        apdat_.ReserveAutoSave();
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        // RemoveExtra stands last in both conditions, so it touches only chips of the wanted kind,
        // and a line is logged only if something was really removed.
        foreach (Entity chip in chips)
            if (chip.mapChip?.data.category == MapChipData.CATEGORY_WAREHOUSE
                && WarehouseSystem.GetWarehouseData(chip)?.materialType == Param.Stamina && RemoveExtra(chip))
                Log.Info("王国の追加パラメータから " + chip.mapChip.data.name + " を削除");
        foreach (Entity chip in chips)
            if (chip.mapChip?.data.category == MapChipData.CATEGORY_TOWN_HALL && RemoveExtra(chip))
                Log.Info("王国の追加パラメータからタウンホールを削除");
    }

    /// <summary>
    /// True when the chip was among the realm's extras; a chip that never was changes nothing.
    /// </summary>
    private bool RemoveExtra(Entity chip) => parameter.extras.RemoveAll(extra => extra == chip) > 0;

    private static bool IsKing(Entity entity) => entity.human?.job.isKing ?? false;

    /// <summary>
    /// Being found and placable is required of warehouses too; their category only stands in for
    /// the type.
    /// </summary>
    private static bool CountsAsBuilt(MapChipData chip) =>
        chip.isFound && chip.Check(MapChipData.FLAG_PLACABLE)
        && (chip.type is MapChipData.TYPE_BUILDING or MapChipData.TYPE_FARMING or MapChipData.TYPE_RESERVOIR or MapChipData.TYPE_PASTURE
            || chip.category == MapChipData.CATEGORY_WAREHOUSE);

    /// <summary>
    /// A chip with a width or height of 0 gives 0 instead of a division by zero. The division drops
    /// any remainder: 13 cells of a 2×3 chip make 2.
    /// </summary>
    private static int CellsToChips(int cells, MapChipData chip) =>
        chip.unitWidth * chip.unitHeight is var size and not 0 ? cells / size : 0;

    /// <summary>
    /// Adds up the parameter only from warehouses whose material is that same parameter. A
    /// warehouse without data is skipped.
    /// </summary>
    private static int CountWarehouseStock(World world, int paramId)
    {
        int count = 0;
        foreach (Entity warehouse in world.GetSystem<WarehouseSystem>().EnumerateWarehouses())
            if (WarehouseSystem.GetWarehouseData(warehouse)?.materialType == paramId)
                count += Param.GetValue(warehouse, paramId);
        return count;
    }

    private static int Count(EntitySet entities, Predicate<Entity> condition)
    {
        int count = 0;
        foreach (Entity entity in entities)
            if (condition(entity)) count++;
        return count;
    }

    private static bool Any(EntitySet entities, Predicate<Entity> condition) => First(entities, condition) != null;

    /// <summary>
    /// Stops at the first match in the order of the collection. It takes any enumerable because
    /// GetKing passes both the resident set and the relocators' list.
    /// </summary>
    private static Entity? First(IEnumerable<Entity> entities, Predicate<Entity> condition)
    {
        foreach (Entity entity in entities)
            if (condition(entity)) return entity;
        return null;
    }

    // Offered, but not used by this game.

    public int facilitiesCount => CountFacilities(world_, mapChipDataId: -1);

    /// <summary>
    /// A resident without a skill component counts as not having the skill.
    /// </summary>
    public static int CountResidentHasSkill(World world, int skillId) =>
        Count(GetResidents(world, includeFriend: true), e => e.skill?.HasSkillIdOf(skillId) ?? false);

    public static int GetMaxResidents(World world)
    {
        int count = 0;
        foreach (Entity town in Towns(world).towns) count += TownSystem.GetMaxResidents(town);
        return count;
    }
}
