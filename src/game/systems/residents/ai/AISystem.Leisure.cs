/*
 * Lets residents spend free hours on furniture at home or on a building in town, which may bring
 * them a crafted item, experience or recovery. Two Pastime records hold the differences, so both
 * occupations share the same code for deciding, entering, updating and leaving. The id of the
 * chosen thing is kept under the pastime's key and links these calls. UpdatePastime steps through
 * the phases of PastimeStep, where queued commands set Arrived and, after a use, Go. Each use ends
 * with the key removed, so the state then begins anew with another thing, until the hours are over
 * or nothing suitable is left.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Free time: residents use the furniture at home or the town's facilities. That trains them, and sometimes they make something.
public sealed partial class AISystem
{
    /// <summary>
    /// UpdatePastime does nothing in OnTheWay and Finishing: the queued commands run then, and the
    /// last of them sets Arrived or Go.
    /// </summary>
    private static class PastimeStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Using = 3, Finishing = 4; }

    /// <summary>What differs between free time at home and in town.</summary>
    private sealed record Pastime(
        int State, BKL Key, Func<bool> IsTime, Func<Entity, List<Entity>?> GetThings, Predicate<Entity> Suits, Func<ResidentComponent, EntitySet> GetUsed);

    /// <summary>
    /// Without a house there is no list of furniture, and ChooseThing then returns null.
    /// </summary>
    private static readonly Pastime atHome_ = new(
        STATE_USE_FURNITURE, BKL.USE_FURNITURE_ENTITY_ID, () => apdat_.IsHourBetween(6, 10) || apdat_.IsHourBetween(18, 24),
        e => e.resident.isLivingHouse ? e.resident.land!.land.furnitures : null, IsForLeisure, resident => resident.usedFurnituresOneday);

    private static readonly Pastime inTown_ = new(
        STATE_USE_OUTDOOR_FACILITY, BKL.USE_FACILITY_ENTITY_ID, () => apdat_.IsHourBetween(12, 18),
        e => e.resident.town is { } town ? e.world.GetSystem<TownSystem>().GetBuildings(town.town.id) : null, _ => true,
        resident => resident.usedOutdoorFacilityOneday);

    private static readonly Occupation usingFurniture_ = new(STATE_USE_FURNITURE, "家具利用中")
    {
        Ignores = Occupation.Callers.Farmers,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterUseFurniture(e),
        Update = static (ai, e) => ai.UpdateUseFurniture(e),
        Exit = static (ai, e) => ai.ExitUseFurniture(e),
    };

    public static bool DecideUseFurniture(Entity e) => DecidePastime(e, atHome_);

    private static readonly Occupation usingFacility_ = new(STATE_USE_OUTDOOR_FACILITY, "屋外施設利用中")
    {
        Uses = Occupation.Building.Guest,
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterUseOutdoorFacility(e),
        Update = static (ai, e) => ai.UpdateUseOutdoorFacility(e),
        Exit = static (ai, e) => ai.ExitUseOutdoorFacility(e),
    };

    /// <summary>
    /// The draw comes first, so when it fails the town's buildings aren't searched.
    /// </summary>
    public static bool DecideUseOutdoorFacility(Entity e) => Random.Hits(30) && DecidePastime(e, inTown_);

    public void EnterUseFurniture(Entity e) => EnterPastime(e, atHome_);

    public void UpdateUseFurniture(Entity e) => UpdatePastime(e, atHome_);

    public void ExitUseFurniture(Entity e) => ExitPastime(e, atHome_);

    public void EnterUseOutdoorFacility(Entity e) => EnterPastime(e, inTown_);

    public void UpdateUseOutdoorFacility(Entity e) => UpdatePastime(e, inTown_);

    public void ExitUseOutdoorFacility(Entity e) => ExitPastime(e, inTown_);

    /// <summary>
    /// Furniture with a craft group, that is other than -1, counts as leisure just in the
    /// categories furniture and cooking.
    /// </summary>
    private static bool IsForLeisure(Entity furniture) =>
        furniture.facility.data.craftGroup == -1 || furniture.mapChip.data.category is MapChipData.CATEGORY_FURNITURE or MapChipData.CATEGORY_COOKING;

    private static bool DecidePastime(Entity e, Pastime pastime)
    {
        if (!pastime.IsTime() || ChooseThing(e, pastime) is not { } thing) return false;
        // Stored before the state changes, because EnterPastime looks for the thing under this
        // key.
        e.ai.bl[pastime.Key] = thing.id;
        ChangeState(e, pastime.State, 0);
        return true;
    }

    /// <summary>
    /// Gathers in the shared list what is free, unlocked, suitable and not yet in the resident's
    /// used set, then draws one at once, before another search can overwrite the list. Null when
    /// nothing qualifies.
    /// </summary>
    private static Entity? ChooseThing(Entity e, Pastime pastime)
    {
        if (!e.hasResident || pastime.GetThings(e) is not { } things) return null;
        EntitySet used = pastime.GetUsed(e.resident);
        found_.Clear();
        foreach (Entity thing in things)
            if (thing is { isDestroyed: false, hasFacility: true } && pastime.Suits(thing)
                && thing.facility is { isAvailable: true, isLocked: false } && !thing.facility.AnyStaff() && !used.Contains(thing))
                found_.Add(thing);
        return PickFound();
    }

    /// <summary>
    /// Takes the thing that DecidePastime stored, or chooses one if there is none. Assigning the
    /// resident already now reserves it during the walk, since ChooseThing passes over things with
    /// staff. If the stored thing turns out to be destroyed, no other is chosen here and the state
    /// ends.
    /// </summary>
    private void EnterPastime(Entity e, Pastime pastime)
    {
        Entity? thing = Find(e, pastime.Key) ?? ChooseThing(e, pastime);
        if (thing is not { isDestroyed: false, hasFacility: true })
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        e.ai.bl[pastime.Key] = thing.id;
        thing.facility.AssignStaff(e);
    }

    private void UpdatePastime(Entity e, Pastime pastime)
    {
        AIComponent ai = e.ai;
        if (ai.phase is not (PastimeStep.Go or PastimeStep.Arrived or PastimeStep.Using)) return;
        // The hours are checked just before setting out. Who is on the way or in the middle of a
        // use when they end still finishes.
        if (ai.phase == PastimeStep.Go && !pastime.IsTime())
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        // If the furniture or facility is gone, the state begins anew and looks for another one.
        if (Find(e, pastime.Key) is not { isDestroyed: false, hasFacility: true } thing)
        {
            // This is also the normal way on after a use: EndUsing has removed the key, so Find
            // gives null and the state starts over.
            ChangeState(e, pastime.State, 0);
            return;
        }
        switch (ai.phase)
        {
            case PastimeStep.Go:
                Vector3 place = FacilitySystem.GetUserPosition(thing, thing.direction?.dir ?? -1);
                WalkTo(e, (int)place.x, (int)place.z, PastimeStep.Arrived);
                // WalkTo merely queues commands. Without this phase, the next update would queue
                // the same walk again.
                ai.phase = PastimeStep.OnTheWay;
                break;
            case PastimeStep.Arrived when thing.facility.IsAssigned(e):
                StartUsing(e, thing, pastime);
                ai.phase = PastimeStep.Using;
                break;
            // Reached when the reservation no longer holds on arrival. Adding the thing to the
            // used set keeps ChooseThing from picking it again.
            case PastimeStep.Arrived:
                pastime.GetUsed(e.resident).Add(thing);
                FukidashiSystem.Say(e, BalloonFlags.SomeoneUsing);
                ChangeState(e, pastime.State, 0);
                break;
            case PastimeStep.Using:
                if (ai.loopCounter <= GetUseFrames(e, thing.facility)) break;
                EndUsing(e, thing, pastime);
                ai.phase = PastimeStep.Finishing;
                break;
        }
    }

    /// <summary>
    /// The item that StartUsing chose, or null when the resident merely uses the thing.
    /// </summary>
    private static ItemData? GetItemInWork(Entity e) =>
        e.ai.bi.Get(BKI.CRAFT_DATA_ID, defaultValue: -1) is var id and not -1 ? Data.itemData[id] : null;

    /// <summary>
    /// The item being made decides the time, else the facility's work time at its level. With 5
    /// seconds, the use ends once loopCounter is greater than 5 * FramesPerSecond.
    /// </summary>
    private static int GetUseFrames(Entity e, FacilityComponent facility) =>
        FramesPerSecond * (GetItemInWork(e) is { } item ? CalcCraftTimeSec(e, item) : facility.data.GetWorkTimeSeconds(facility.limitLevel));

    private static void StartUsing(Entity e, Entity thing, Pastime pastime)
    {
        AIComponent ai = e.ai;
        FacilityData data = thing.facility.data;
        // Making something takes a craft group, a lucky draw, room in the town's warehouses and an
        // item that fits, tested in this order. If one is lacking, item stays null and the thing
        // is just used.
        ItemData? item = data.craftGroup != -1 && Random.Hits(Define.CRAFT_SUCCESS_RATE) && HasRoomForPastimes(e) ? ChooseItemToMake(e, data.craftGroup) : null;
        if (item != null)
        {
            ai.bi[BKI.CRAFT_DATA_TYPE] = (int)DataTypes.Item;
            ai.bi[BKI.CRAFT_DATA_ID] = item.id;
        }
        // Fits the figure's height to the furniture. EndUsing and ExitPastime set it back to 0.
        e.position.offsetY = thing.facility.GetOffsetY(thing.direction?.dir ?? 0, thing.mapChip.data.rotation);
        ai.AddCommandRotate(FacilitySystem.GetUserDirection(thing));
        ai.AddCommandChangeAnime(data.motion);
        ai.AddCommandFukidashi(
            item != null ? BalloonFlags.CraftStart
            : pastime == atHome_ && IsChipOf(thing, MapChipData.CATEGORY_TRAINING) ? BalloonFlags.Training : BalloonFlags.UseFurniture);
        // Must come before the skill: that sets the counter forward to the crafting time, so that
        // little or no waiting is left, and a later reset would undo it.
        ai.loopCounter = 0;
        if (item != null)
            SkillSystem.UseActivitySkillIfSatisfyConditions(
                e, SkillData.TYPE_CRAFT_SKIP, skill => ai.loopCounter = CalcCraftTimeFrame(e, item));
    }

    /// <summary>Whether the town's warehouses have room for what a resident makes for fun: otherwise it would only lie about.</summary>
    private static bool HasRoomForPastimes(Entity e) =>
        e.resident.town is { isDestroyed: false } town && e.world.GetSystem<WarehouseSystem>().GetRoom(town, Param.Item) > 0;

    /// <summary>
    /// The resident needs at least the item's intelligence: with a term of 40, 39 is too little and
    /// 40 is enough. Food must also be craftable, tools and harvest already found. Null when no
    /// item passes.
    /// </summary>
    private static ItemData? ChooseItemToMake(Entity e, int craftGroup)
    {
        int intelligence = Param.GetValue(e, Param.Intelligence);
        ItemData[] items = Array.FindAll(Data.itemData, item =>
            item != null && item.craftGroup == craftGroup && intelligence >= item.CraftTermIntelligence
            && ((item.Check(ItemData.FLAG_FOOD) && item.IsCrafted)
                || (item.isFound && item.Check(ItemData.FLAG_TOOL | ItemData.FLAG_HARVEST))));
        return items.Length == 0 ? null : Random.Pick(items);
    }

    /// <summary>
    /// Frees the thing, gives out what its use brings and queues the return to Go. Removing the key
    /// here is what makes the next update look for another thing.
    /// </summary>
    private static void EndUsing(Entity e, Entity thing, Pastime pastime)
    {
        AIComponent ai = e.ai;
        thing.facility.UnassignStaff(e);
        ai.bl.Remove(pastime.Key);
        pastime.GetUsed(e.resident).Add(thing);
        e.position.offsetY = 0;
        Animate(e, BEHAVIOR_EQUIP_WAIT);
        // Make returns true whenever it runs, so hasMade tells whether an item had been chosen.
        bool hasMade = GetItemInWork(e) is { } item && Make(e, item);
        if (!hasMade) ai.AddCommandFukidashi(BalloonFlags.UseFurnitureEnd);
        // Residents with an owner player get neither experience nor recovery from a pastime.
        if (!e.hasOwnerPlayer)
        {
            Train(e, thing.facility);
            if (thing.facility.data.Check(FacilityData.FLAG_EXTRA_RECOVERY_FACILITY)) Refresh(e, thing);
        }
        ai.AddCommandWait(10);
        // ScrLift finds the product through Carried and brings it to a store. The phase command is
        // queued behind it, so the next search waits until that is over.
        if (hasMade) ai.AddCommandLift();
        ai.AddCommandPhase(PastimeStep.Go);
    }

    private static bool Make(Entity e, ItemData item)
    {
        AIComponent ai = e.ai;
        PositionComponent position = e.position;
        Entity product = e.world.CreateProduct(position.x, position.y, position.z, (int)DataTypes.Item, item.id, 1);
        ModifyAnimatinSystem.PopIn(product);
        ShowEffect(product, EffectIds.KIRAKIRA, 0);
        item.AddCraftCount(1);
        // ScrLift takes an item without this component for gone and would drop the work.
        if (!product.hasGatherable) product.AddGatherable(e, GatherableComponent.LifeFrames, null);
        Carried(e) = product;
        ai.AddCommandFukidashi(BalloonFlags.CraftEnd);
        // Otherwise the next use would last as long as this item's crafting and could make it a
        // second time.
        ForgetItemInWork(e);
        return true;
    }

    private static void ForgetItemInWork(Entity e)
    {
        e.ai.bi.Remove(BKI.CRAFT_DATA_TYPE);
        e.ai.bi.Remove(BKI.CRAFT_DATA_ID);
    }

    /// <summary>Trains one to three of the abilities that the facility teaches.</summary>
    private static void Train(Entity e, FacilityComponent facility)
    {
        // Shuffling before taking means that no entry is drawn twice. If a facility offers fewer
        // than the number drawn, such as one instead of two, all of them are trained.
        foreach (FacilityData.BonusParam bonus in facility.GetAvailableBonusParams().Shuffle().Take(Random.Rand(1, 3)))
            e.ai.AddCommandExp(bonus.ParamId, bonus.Value);
    }

    private static void Refresh(Entity e, Entity thing)
    {
        int paramId = DecideRecoveryParamId(e, thing);
        // With -1 there is nothing to recover, so no number is shown either.
        if (paramId == -1) return;
        int value = CalcRecoveryValue(e, thing, paramId);
        Param.AddValue(e, paramId, value);
        ShowNumber(e, EffectComponent.TYPE_RECOVERY_NUM, value);
    }

    /// <summary>
    /// Cleans up in whatever phase the state is left, even halfway through a use. The key is
    /// removed after the thing is freed, because Find needs it.
    /// </summary>
    private static void ExitPastime(Entity e, Pastime pastime)
    {
        e.position.offsetY = 0;
        DropGatherableIfCarrying(e);
        if (Find(e, pastime.Key) is { isDestroyed: false, hasFacility: true } thing) thing.facility.UnassignStaff(e);
        ForgetItemInWork(e);
        e.ai.bl.Remove(pastime.Key);
    }
}
