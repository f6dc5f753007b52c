/*
 * Gives fields to residents and releases them again. SearchAndFarm walks the fields of the subset
 * that Init fetches, picks a resident for each from CreatePriorityResidents, and AttachWorker
 * reserves the field and turns the resident's AI to farming. Init has to run before
 * SearchAvailableFarms or SearchAndFarm, as both read that subset.
 */
namespace ecs;

/// <summary>Knows which fields are free and gives them to residents.</summary>
public sealed class FarmingSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    /// <summary>
    /// Matches other gatherable facilities too, so IsUsable still has to check the chip's type.
    /// </summary>
    private static readonly IFilter farms_ = Filter.And(ComponentType.MapChip, ComponentType.Facility, ComponentType.Gatherable);

    [NotSerialized] private Subset subset_ = null!;
    /// <summary>
    /// Reused by each call of CreatePriorityResidents: a list returned earlier changes with the
    /// next call, and SearchAndFarm removes entries from it.
    /// </summary>
    [NotSerialized] private readonly List<Entity> priorityResidents_ = [];
    private int frame_;

    public void Init(World world) => subset_ = world.GetSubSet(farms_);

    public bool NeedsUpdate(int frameCount) => enabled_;

    /// <summary>
    /// Wraps to 0 after int.MaxValue - 1, so the sum never overflows.
    /// </summary>
    public void Update(int frameCount) => frame_ = (frame_ + 1) % int.MaxValue;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, frame_);

    public override void Deserialize(InputStream stream) => frame_ = StreamUtil.ReadInt(stream);

    public static void AttachWorker(Entity chipEntity, Entity workerEntity)
    {
        // The reservation comes first: if it's refused, the resident's flag and state stay as they
        // were.
        if (!chipEntity.gatherable.Reserve(workerEntity)) return;
        workerEntity.ai.bl[BKL.FARMING_FACILITY_ENTITY_ID] = chipEntity.id;
        workerEntity.human.FlagOn(HumanComponent.FLAG_FARMING);
        AISystem.ChangeState(workerEntity, HumanComponent.STATE_FARMING, 0);
    }

    public static bool IsAvailableFarm(Entity entity) => IsUsable(entity) && entity.gatherable.isFree;

    public IEnumerable<Entity> SearchAvailableFarms(Entity town)
    {
        foreach (Entity farm in subset_)
            if (farm.facility.belongTown == town && IsAvailableFarm(farm)) yield return farm;
    }

    private static bool IsUsable(Entity entity) =>
        entity.mapChip?.data.type == MapChipData.TYPE_FARMING && entity.hasGatherable && !entity.facility.isUseCountLocked;

    // Offered, but not used by this game.

    /// <summary>Whoever hasn't learnt to farm only helps while so few are farming.</summary>
    private const int MaxUnskilled = 3;

    private const int BusyFlags = HumanComponent.FLAG_LOOKOUT | HumanComponent.FLAG_SLEEPY | HumanComponent.FLAG_CONQUEST
        | HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DATE;

    /// <summary>
    /// Gives up only the reservation; the worker's flag, state and remembered field id stay. A
    /// field that's gone is skipped.
    /// </summary>
    public static void DetachWorker(Entity? chipEntity, Entity workerEntity)
    {
        if (chipEntity.IsAlive() && chipEntity.hasGatherable) chipEntity.gatherable.Cancel(workerEntity);
    }

    /// <summary>Who could farm now: first those who have learnt it.</summary>
    public List<Entity> CreatePriorityResidents()
    {
        priorityResidents_.Clear();
        foreach (Entity resident in world_.GetSubSet(ComponentType.Resident))
        {
            if (!resident.hasHuman || !resident.hasAI || Param.GetValue(resident, Param.HP) < 1 || resident.human.Check(BusyFlags) || IsBusy(resident))
                continue;
            // Inserting at the front reverses the farmers: with A and B skilled, the order A, C,
            // B, D becomes B, A, C, D.
            if (IsFarmer(resident)) priorityResidents_.Insert(0, resident);
            else priorityResidents_.Add(resident);
        }
        return priorityResidents_;
    }

    /// <summary>Sends residents to all free fields of the realm.</summary>
    public void SearchAndFarm()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        int farming = 0;
        // Counts those about to start as well, since a state change may still be pending.
        foreach (Entity resident in world_.GetSubSet(ComponentType.Resident))
            if (resident.ai is { } ai && (ai.state == HumanComponent.STATE_FARMING || ai.nextState == HumanComponent.STATE_FARMING))
                farming++;
        List<Entity> residents = CreatePriorityResidents();
        foreach (Entity farm in subset_.entities.ToArray())
        {
            if (!IsUsable(farm)) continue;
            if (residents.Count == 0) return;
            if (farm.gatherable.isBusy) continue;
            Entity? town = towns.SearchTown(farm.cell.xi, farm.cell.yi);
            // The limit counts skilled farmers too: with 2 farming, one unskilled resident may
            // still join, and from 3 on only skilled ones. A field outside any town takes
            // residents from everywhere.
            int index = residents.FindIndex(resident =>
                (farming < MaxUnskilled || IsFarmer(resident)) && (town == null || resident.resident.town == town));
            if (index < 0) continue;
            AttachWorker(farm, residents[index]);
            residents.RemoveAt(index);
            farming++;
        }
    }

    /// <summary>
    /// Without a skill component a resident counts as unskilled.
    /// </summary>
    private static bool IsFarmer(Entity resident) => resident.skill?.HasSkillTypeOf(SkillData.TYPE_FARM) ?? false;

    private static bool IsBusy(Entity e) =>
        e.ai.nextState == HumanComponent.STATE_FARMING || !Occupation.Hears(e, Occupation.Callers.Farmers);
}
