/*
 * Lets residents fetch loose items or work on nature nearby, one piece at a time. DecideGathering
 * picks an item from a shared list and stores its id; EnterGather reserves it, or else a nature
 * chip, and queues the whole job, which ends by setting the phase to Done. UpdateGather then
 * leaves the state, and ExitGather gives the reservations back. Reserving on the gatherable keeps
 * others off a piece, and Carried(e) remembers which one it is. SearchAndGather and
 * AttemptGathering queue similar work for travellers, who go on with ExploringStep.NextCell
 * instead.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Looking for something to gather, and carrying one piece.
public sealed partial class AISystem
{
    private static class GatheringStep { public const int Gathering = 0, Done = 1; }
    private static class LiftingStep { public const int Start = 0, Lifting = 1; }

    /// <summary>
    /// Reaches are in cells. The first two limit a Manhattan distance, PickUpReach a square: an
    /// offset of 5 by 5 is still within reach there, but counts as 10 for the others.
    /// </summary>
    private const int FarGatheringReach = 180;
    private const int NatureReach = 5;
    private const int PickUpReach = 5;

    private Subset? looseItems_;

    /// <summary>What lies about, free to be carried.</summary>
    private Subset looseItems => looseItems_ ??= world_.GetSubSet(Filter.And(ComponentType.Gatherable, ComponentType.Speed).Nor(ComponentType.MapChip));

    /// <summary>A loose item that nobody is after, with the town in which it lies and the one that it belongs to.</summary>
    private readonly record struct LooseItem(Entity Item, int Xi, int Yi, Entity? Town, Entity? Owner);

    private readonly List<LooseItem> freeItems_ = [];
    /// <summary>
    /// Lies one interval in the past, so that the first call already fills the list.
    /// </summary>
    private int freeItemsSince_ = -ListInterval;

    /// <summary>
    /// All who look for items share this list, which is renewed twice a second: each on their own would go through many items of other towns.
    /// </summary>
    private List<LooseItem> GetFreeItems()
    {
        // Callers get the shared list itself and must not change it. Its entries may be out of
        // date, which is why CanBringHome checks the item again.
        if (!IsOutdated(ref freeItemsSince_)) return freeItems_;
        freeItems_.Clear();
        foreach (Entity item in looseItems.Span)
            if (!item.gatherable.isBusy)
                freeItems_.Add(new LooseItem(item, item.cell.xi, item.cell.yi, FindKeeper(item), GetOwner(item)));
        return freeItems_;
    }

    /// <summary>The town in which something lies. Null if that town has no store for it: then anybody may take it home.</summary>
    internal Entity? FindKeeper(Entity item) =>
        world_.GetSystem<TownSystem>().SearchTown(item.cell.xi, item.cell.yi) is { isDestroyed: false } town && CanKeep(town, item) ? town : null;

    private Entity? GetOwner(Entity item) => item.gatherable.town is { isDestroyed: false } owner && CanKeep(owner, item) ? owner : null;

    /// <summary>Whether a store of those who may fetch something has room for it. Where no town keeps it, that's anybody.</summary>
    internal bool HasRoomFor(Entity item)
    {
        (WarehouseSystem stores, int paramId) = (world_.GetSystem<WarehouseSystem>(), GetStorageParamId(item));
        // The owner's town goes before the town where the item lies. Only without either does room
        // in any warehouse count.
        return (GetOwner(item) ?? FindKeeper(item)) is { } keeper ? stores.IsThereEmptyWarehouse(keeper, paramId) : stores.IsRoomAnywhere(paramId);
    }

    /// <summary>
    /// Materials and collection pieces are accepted by every town. Other items need a store of
    /// their kind, whether or not it has room.
    /// </summary>
    private bool CanKeep(Entity town, Entity item) => item.hasMaterial || IsCollectionPiece(item)
        || world_.GetSystem<WarehouseSystem>().HasStoreFor(town, GetStorageParamId(item));

    private static bool HasSkill(Entity e, int type) => e.skill?.HasSkillTypeOf(type) == true;

    public static bool DecideGathering(Entity e)
    {
        if (HasSkill(e, SkillData.TYPE_NON_GATHER)) return false;
        // Without an item only those with the maintenance skill enter the state. No id is stored
        // for them, so EnterGather sends them on to nature.
        if (GetSystem().ChooseLooseItem(e) is { } item) e.ai.bl[BKL.GATHERABLE_ENTITY_ID] = item.id;
        else if (!HasSkill(e, SkillData.TYPE_TOWN_MAINTENANCE_PRIORITY)) return false;
        ChangeState(e, STATE_GATHER, 0);
        return true;
    }

    /// <summary>The nearest item that the resident may bring to its town.</summary>
    private Entity? ChooseLooseItem(Entity e)
    {
        int reach = e.human.jobGroup?.id == Define.JOB_CARRIER ? FarGatheringReach : Define.MAX_DISTANCE_TO_GO_TO_GATHERING;
        // Of equally near items the first in the list wins: a find 7 cells away lowers the reach
        // to 6, so a second one at 7 is passed over.
        Entity? best = null;
        (int xi, int yi) = (e.cell.xi, e.cell.yi);
        Entity? home = e.resident?.town;
        foreach (LooseItem found in GetFreeItems())
        {
            int distance = CellUtil.MeasureManhattanDistance(xi, yi, found.Xi, found.Yi);
            // An item outside any keeping town passes the middle test, because its Town falls back
            // to home. One in a foreign town passes only if home owns it. The costlier check comes
            // last.
            if (distance > reach || (found.Town ?? home) != home && found.Owner != home || !CanBringHome(e, found.Item)) continue;
            best = found.Item;
            // Only nearer items count from here on.
            reach = distance - 1;
        }
        return best;
    }

    private bool CanBringHome(Entity e, Entity item)
    {
        if (item is not { isDestroyed: false, hasGatherable: true, gatherable: var gatherable }) return false;
        Entity? home = e.resident?.town, owner = GetOwner(item);
        if (gatherable.isBusy || (owner != null && owner != home)) return false;
        Entity? town = FindKeeper(item);
        // In a town that keeps it, the item must lie at home or belong to home. Where no town
        // keeps it, residents with the maintenance skill leave it alone, while others may take it.
        if (town.IsAlive() ? town != home && owner != home : HasSkill(e, SkillData.TYPE_TOWN_MAINTENANCE_PRIORITY))
            return false;
        int paramId = GetStorageParamId(item);
        if (paramId == -1) return false;
        // Materials and collection pieces need no free warehouse; for anything else home must have
        // room now.
        return item.hasMaterial || IsCollectionPiece(item)
            || (home != null && world_.GetSystem<WarehouseSystem>().IsThereEmptyWarehouse(home, paramId));
    }

    /// <summary>What a warehouse counts the item as.</summary>
    private static int GetStorageParamId(Entity item) => item.hasEgg ? Param.Egg : MaterialSystem.GetParamId(item);

    private static bool IsCollectionPiece(Entity item) => item.product?.dataType == (int)DataTypes.Collection;

    private static readonly Occupation gathering_ = new(STATE_GATHER, "採集中")
    {
        AlsoTo = [STATE_WANDER, STATE_GATHER, STATE_WELCOMING],
        Enter = static (ai, e) => ai.EnterGather(e),
        Update = static (ai, e) => ai.UpdateGather(e),
        Exit = static (ai, e) => ai.ExitGather(e),
    };

    public void EnterGather(Entity e)
    {
        AIComponent ai = e.ai;
        // Somebody else may have reserved the item since the decision. Then, as when no id was
        // stored, nature is tried, and after that a stroll.
        if (Find(e, BKL.GATHERABLE_ENTITY_ID) is { isDestroyed: false, hasGatherable: true } item
            && (item.gatherable.isFree || item.gatherable.carrier == e))
        {
            item.gatherable.Reserve(e);
            Carried(e) = item;
            GoTo(e, item.cell.xi, item.cell.yi);
            Carry(e, GatheringStep.Done);
            return;
        }
        if (ChooseNature(e) is { } chip && Reserve(e, chip))
        {
            GoTo(e, chip.cell.xi, chip.cell.yi);
            ai.AddCommandWait(10);
            ai.AddCommandGather(leveling: true);
            ai.AddCommandWait(20);
            ai.AddCommandLift();
            ai.AddCommandWait(10);
            ai.AddCommandPhase(GatheringStep.Done);
            return;
        }
        ai.AddCommandWait(20);
        WanderNext(e);
    }

    /// <summary>Adds the walk to a cell to somebody's queued commands.</summary>
    private static void GoTo(Entity e, int xi, int yi)
    {
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        MoveRoute(e, xi, yi);
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
    }

    /// <summary>Lets somebody stroll about after the queued commands, unless another state is next.</summary>
    private void WanderNext(Entity e)
    {
        if (e.ai.nextState == AIComponent.NoState) e.ai.nextState = STATE_WANDER;
        ToNextState(e, 0);
    }

    private Entity? ChooseNature(Entity e)
    {
        if (e.resident?.town is not { } town || world_.GetSystem<TownNatureSystem>().GetNatures(town) is not { } natures)
            return null;
        int reach = HasSkill(e, SkillData.TYPE_TOWN_MAINTENANCE_PRIORITY) ? 999 : NatureReach;
        Entity? best = null;
        foreach (Entity chip in natures)
        {
            if (!TownNatureSystem.IsThere(chip)) continue;
            int distance = CellUtil.MeasureManhattanDistance(e.cell.xi, e.cell.yi, chip.cell.xi, chip.cell.yi);
            if (distance > reach) continue;
            best = chip;
            reach = distance - 1;
        }
        return best;
    }

    /// <summary>
    /// A chip without a gatherable of its own is reserved through the nature that stands on it.
    /// False if there is none or the reservation fails.
    /// </summary>
    private static bool Reserve(Entity e, Entity chip) =>
        (chip.hasGatherable ? chip : MaterialSystem.GetNature(chip)) is { hasGatherable: true } nature && nature.gatherable.Reserve(e);

    public void UpdateGather(Entity e)
    {
        // An empty queue counts as done too, in case the commands ended without setting the phase.
        // The state is then left at the next update.
        if (e.ai.phase == GatheringStep.Done) ToNextStateImmediate(e, 0);
        else if (e.ai.phase == GatheringStep.Gathering && e.ai.scripts.Count == 0) e.ai.phase = GatheringStep.Done;
    }

    public void ExitGather(Entity e)
    {
        // Must run before Carried is cleared, since it reads the item from there, and while the
        // state is still STATE_GATHER, since otherwise it does nothing.
        CancelMaterialGatherReserve(world_, e);
        Carried(e) = null;
        e.ai.bl.Remove(BKL.GATHERABLE_ENTITY_ID);
    }

    public static void CancelMaterialGatherReserve(World world, Entity e)
    {
        if (!e.hasHuman || e.ai?.state != STATE_GATHER) return;
        if (Carried(e) is { isDestroyed: false, hasGatherable: true } item)
        {
            item.gatherable.Cancel(e);
            // Let go only if this person holds it; a parent other than that stays.
            if (item.position.parent == e) item.position.parent = null;
            item.Show();
        }
        if (MapSystem.GetMapChip(world.map, e.human.targetXi_, e.human.targetYi_, building: false) is { isDestroyed: false, hasGatherable: true } chip)
            chip.gatherable.Cancel(e);
    }

    private static readonly Occupation lifting_ = new(STATE_LIFT, "運搬中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers,
        Update = static (ai, e) => ai.UpdateLift(e),
        Exit = static (ai, e) => ai.ExitLift(e),
    };

    public void UpdateLift(Entity e)
    {
        // The commands are queued only once; the phase set below stops later updates here.
        if (e.ai.phase != LiftingStep.Start) return;
        e.ai.AddCommandLift();
        e.ai.AddCommandWait(20);
        ToNextState(e, 0);
        e.ai.phase = LiftingStep.Lifting;
    }

    public void ExitLift(Entity e)
    {
        // An item that hangs on another living parent by now is left to it. Only what this person
        // holds, or what nobody holds, is put down and freed.
        if (Carried(e) is { isDestroyed: false } item && (item.position.parent == e || item.position.parent.IsNullOrDestroyed()))
        {
            Detach(item);
            item.gatherable?.Cancel(e);
        }
        Carried(e) = null;
    }

    /// <summary>Explorers and rangers pick up what lies near their way.</summary>
    public bool SearchAndGather(Entity e)
    {
        // Reserving comes last because it has an effect: it must not happen for somebody who may
        // not gather, and it can still fail.
        if (HasSkill(e, SkillData.TYPE_NON_GATHER) || SearchGatherable(e.cell.xi, e.cell.yi, PickUpReach, e.resident?.town) is not { } item
            || !item.gatherable.Reserve(e))
            return false;
        Carried(e) = item;
        GoTo(e, item.cell.xi, item.cell.yi);
        Carry(e, ExploringStep.NextCell);
        return true;
    }

    /// <param name="town">Has no effect: what lies out there is anybody's.</param>
    public Entity? SearchGatherable(int xi, int yi, int radius, Entity? town)
    {
        // Takes the first match in the order of the subset, not the nearest.
        foreach (Entity item in looseItems)
            if (CanPickUpGatherable(item, xi, yi, radius)) return item;
        return null;
    }

    public static bool CanPickUpGatherable(Entity e, int fromXi, int fromYi, int radius) =>
        e is { isDestroyed: false, hasGatherable: true, hasSpeed: true, hasMapChip: false, hasInvisible: false, gatherable.isBusy: false }
        && Math.Abs(e.cell.xi - fromXi) <= radius && Math.Abs(e.cell.yi - fromYi) <= radius;

    /// <summary>Lets a traveller clear the cell on which it stands, and then go on.</summary>
    public void AttemptGathering(Entity e)
    {
        AIComponent ai = e.ai;
        if (GetChip(e) is { isDestroyed: false } chip
            && (chip.mapChip.data.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY || IsChipOf(chip, MapChipData.CATEGORY_LOG_BRIDGE)))
        {
            // Without leveling, the end of the work runs EndClearing, which makes the cell
            // passable and leaves the commands queued behind in place. The traveller depends on
            // that to go on.
            ai.AddCommandGather(false);
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
            // Those who don't gather still clear their way, but lift nothing.
            if (!HasSkill(e, SkillData.TYPE_NON_GATHER))
            {
                ai.AddCommandWait(20);
                ai.AddCommandLift();
            }
        }
        ai.AddCommandWait(10);
        ai.AddCommandPhase(ExploringStep.NextCell);
    }
}
