/*
 * Takes the world's mines through emptying, resting and refilling. Update walks the mine set: a
 * mine whose deposit falls below 1 gets a finish time and the recovering flag, and once that time
 * has run out Refill tops it up and turns its miners back to mining. The set isn't saved, so Init
 * has to rebuild it from the world before Update or DrawDynamic can see a mine; the two map chip
 * events keep it current afterwards.
 */
namespace ecs;

/// <summary>Lets empty mines rest until they're full again, and sends the miners back to work.</summary>
public sealed class MiningSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    private static readonly IFilter buildings_ = Filter.And(ComponentType.MapChip, ComponentType.Facility);

    [NotSerialized] private readonly EntitySet mineSet_ = new();
    [NotSerialized] private int loopCounter_;
    private Entity[] mines_ = [];

    public void Init(World world)
    {
        mineSet_.Clear();
        foreach (Entity building in world.GetSubSet(buildings_))
            if (IsMine(building)) mineSet_.Add(building);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Wraps to 0 before the addition could overflow. CallMinersBack needs a remainder of 1, so
        // it runs on counts 1, 21, 41 and so on.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        foreach (Entity mine in mineSet_.CopyTo(ref mines_))
        {
            if (mine.IsNullOrDestroyed() || Param.Get(mine, Param.Deposit) is not { } deposit) continue;
            FacilityComponent facility = mine.facility;
            if (facility.isRecovering)
            {
                if (facility.remainingRecoveryTimeMillis <= 0) Refill(mine, deposit);
            }
            else if (deposit.value < 1)
            {
                // Time and flag are set in the same pass, so the next pass takes the recovering
                // branch and doesn't push the finish time back again.
                facility.recoveryFinishTimeMillis = AppData.GetTimeMillis() + facility.data.GetProductTimeMillis(facility.limitLevel);
                facility.FlagOn(FacilityComponent.FLAG_RECOVERING);
            }
            else if (loopCounter_ % 20 == 1) CallMinersBack(mine);
        }
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity mine in mineSet_)
        {
            if (mine.IsNullOrDestroyed() || !mine.facility.isRecovering) continue;
            Pos pos = AppData.ToScreenPos(world_, mine.position, offsetsByCamera: true);
            if (apdat_.IsInOffscreen(pos.x, pos.y - 31, 40, 63))
                UpgradeSystem.DrawTimer(g, pos, Math.Max(mine.facility.remainingRecoveryTimeSeconds, 0));
        }
    }

    /// <summary>
    /// The facility is required because Update and DrawDynamic read it without a check of their
    /// own.
    /// </summary>
    private static bool IsMine(Entity chip) => chip.mapChip?.data.category == MapChipData.CATEGORY_MINE && chip.hasFacility;

    private static void Refill(Entity mine, Parameter deposit)
    {
        FacilityComponent facility = mine.facility;
        facility.recoveryFinishTimeMillis = 0;
        facility.FlagOff(FacilityComponent.FLAG_RECOVERING);
        // The maximum follows the current limit level and is set first, so that Full fills up to
        // the new capacity.
        deposit.SetMaxValue(facility.data.GetProductCapacity(facility.limitLevel));
        deposit.Full();
        foreach (Entity? miner in facility.staffs)
        {
            // Miners who are out with a party or on a date don't go back to the mine yet: their companions would wait for them.
            if (!miner.IsAlive() || miner.human.Check(AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH)) continue;
            // Sleeping or downed miners get only this priority state; the others are also given a
            // mining command.
            miner.ai.priorityState = HumanComponent.STATE_MINING;
            if (miner.ai.state is not (HumanComponent.STATE_SLEEP or HumanComponent.STATE_DOWN))
                miner.ai.AddCommandState(HumanComponent.STATE_MINING, 0);
        }
    }

    private static void CallMinersBack(Entity mine)
    {
        Entity?[] staffs = mine.facility.staffs;
        for (int i = 0; i < staffs.Length; i++)
        {
            // A miner is reattached when their priority isn't mining or their staffId is -1. Empty
            // slots and miners who are away are passed over.
            if (staffs[i] is not { isDestroyed: false, hasHuman: true } miner || miner.human.Check(AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH)
                || miner.ai.priorityState == HumanComponent.STATE_MINING && miner.human.staffId != -1)
                continue;
            // Detaching comes first, and passing i puts the miner back into the slot where they
            // were found.
            TownSystem.DetachStaff(mine, miner);
            TownSystem.AttachStaff(mine, miner, i);
            Log.Info("[MiningSystem] " + miner.human.name + " を " + mine.mapChip.data.name + " に再設定");
        }
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (IsMine(chip)) mineSet_.Add(chip);
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips) mineSet_.Remove(chip);
    }
}
