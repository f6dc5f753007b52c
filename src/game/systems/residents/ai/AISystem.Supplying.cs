/*
 * Takes a shop owner through one trip for material: plan the load, walk to a warehouse or the town
 * hall, pick up, then begin the day's crafting. UpdateSupplyMaterial chooses the step by ai.phase,
 * and a step either sets the next phase itself or queues commands that end by setting it. Load(e)
 * keeps the planned amount until the pick-up, so Plan has to come first. The trip ends in
 * StartCrafting, or early through SuspendSupplyMaterial or ToNextState.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Shop owners fetch what they work with before their day begins.
public sealed partial class AISystem
{
    /// <summary>
    /// OnTheWay and Carrying are pauses: a queued phase command leads on from them to Arrived and
    /// Supplied.
    /// </summary>
    private static class SupplyStep { public const int Plan = 0, Go = 1, OnTheWay = 2, Arrived = 3, Carrying = 4, Supplied = 5, Done = 6; }

    public static void SuspendSupplyMaterial(Entity e, string? reason)
    {
        if (reason != null) Log.Info($"[資源補充中断] {e.human.name} -> {reason} -> 資源補充終了");
        GiveUpWork(e);
    }

    /// <summary>
    /// Null for somebody without land or with destroyed land, which makes UpdateSupplyMaterial
    /// suspend the work.
    /// </summary>
    private Parameter? GetMaterialPlace(Entity e) =>
        e.resident?.land is { isDestroyed: false } land ? LandSystem.GetMaterialPlaceParameter(world_, land) : null;

    /// <summary>How much one trip is to bring.</summary>
    private static ref int Load(Entity e) => ref e.ai.work1;

    private static readonly Occupation supplying_ = new(STATE_SUPPLY_MATERIAL, "資源補充中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Rescuers,
        GivesWayTo = Occupation.Calls.Leaving,
        Update = static (ai, e) => ai.UpdateSupplyMaterial(e),
        Exit = static (ai, e) => ai.ExitSupplyMaterial(e),
    };

    public void UpdateSupplyMaterial(Entity e)
    {
        AIComponent ai = e.ai;
        // The remaining phases wait for queued commands, so a place lost during the walk is
        // noticed on arrival.
        if (ai.phase is not (SupplyStep.Plan or SupplyStep.Go or SupplyStep.Arrived or SupplyStep.Supplied)) return;
        if (GetMaterialPlace(e) is not { } place)
        {
            SuspendSupplyMaterial(e, ai.phase == SupplyStep.Plan ? "利用可能な室内資材置き場が無い" : "資材置場の資源パラメータが無い");
            return;
        }
        // GetMaterialPlace has found land through e.resident, so the resident can't be null here.
        HouseData house = e.resident.houseData!;
        MaterialData? material = Array.Find(Data.materialData, row => row?.type == house.materialType);
        switch (ai.phase)
        {
            case SupplyStep.Plan:
                // The smallest of three limits counts: a materialPoint of 30, a place holding 35
                // of 50 and a Movement of 20 give a load of 15.
                Load(e) = Math.Min(Math.Min(house.materialPoint, place.maxValue - place.value), Param.GetValue(e, Param.Movement));
                ai.phase = SupplyStep.Go;
                break;
            case SupplyStep.Go when material != null:
                GoToMaterial(e, material);
                break;
            case SupplyStep.Arrived when material != null:
                LoadMaterial(e, material);
                break;
            // Supplied ends here, and so do Go and Arrived when no row fits the house's
            // materialType: then there is nothing to fetch.
            default:
                StartCrafting(e, place, house);
                break;
        }
    }

    private void GoToMaterial(Entity e, MaterialData material)
    {
        AIComponent ai = e.ai;
        Entity? town = e.resident.town;
        Vector2D<int>? goal = town.IsAlive()
            ? world_.GetSystem<WarehouseSystem>().ChooseRandomlyWarehousePositionHasStock(town, material.GetParamId())
            : null;
        if (goal == null)
        {
            if (GetTownhall(e) is not { } hall || SearchTownhallPosition(e, center: true) is not { } center)
            {
                ToNextState(e, 0);
                return;
            }
            goal = center;
            bool isAlongX = hall.direction?.dir is Direction.UP or Direction.RIGHT;
            // Both this step and the route below are put first, so the route, added later, runs
            // before it: the walk ends half a cell beside the hall's center.
            ai.AddCommandMove(
                isAlongX ? center.x - world_.map.stepX / 2 : center.x, isAlongX ? center.y : center.y - world_.map.stepZ / 2, first: true);
        }
        Animate(e, BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMoveRoute(goal.x, goal.y, first: true);
        // Queued behind the walk, so that Arrived waits for its end. OnTheWay keeps the next
        // update from queuing the route again.
        ai.AddCommandPhase(SupplyStep.Arrived);
        ai.phase = SupplyStep.OnTheWay;
    }

    private void LoadMaterial(Entity e, MaterialData material)
    {
        AIComponent ai = e.ai;
        Entity? source = GetChip(e);
        string? store = null;
        if (IsChipOf(source, MapChipData.CATEGORY_WAREHOUSE))
        {
            store = "倉庫";
            Carried(e) = WarehouseSystem.PickupMaterialFromWarehouse(world_, source!, material.GetParamId(), Load(e));
        }
        else if (IsChipOf(source, MapChipData.CATEGORY_TOWN_HALL) || IsChipOf(source, MapChipData.CATEGORY_TOWNHALL_BOUNDARY))
        {
            store = "タウンホール";
            Carried(e) = TakeFromTown(e.resident.town, source!, material, Load(e));
        }
        // Without a load there is nothing to lift, so the owner goes straight on to Supplied and
        // tries to work with what the place holds.
        if (store != null && Carried(e) == null)
        {
            Log.Info($"[資源補充中] {e.human.name} -> {store}から資源を取り出そうとする -> 資源が無い -> 工作する");
            ai.phase = SupplyStep.Supplied;
            return;
        }
        ai.AddCommandLift();
        ai.AddCommandPhase(SupplyStep.Supplied);
        ai.phase = SupplyStep.Carrying;
    }

    private static Entity? TakeFromTown(Entity? town, Entity hall, MaterialData material, int amount)
    {
        // With 30 wanted and 12 in stock, the town loses 12 and a load of 12 appears. Below 1, the
        // stock stays untouched.
        int taken = Math.Min(amount, Param.GetValue(town, material.GetParamId()));
        if (taken < 1) return null;
        Param.SubValue(town, material.GetParamId(), taken);
        MapComponent map = hall.world.map;
        return hall.world.CreateMaterial(hall.cell.xi * map.stepX, 0, hall.cell.yi * map.stepZ, material.id, taken);
    }

    private void StartCrafting(Entity e, Parameter place, HouseData house)
    {
        AIComponent ai = e.ai;
        // The place must hold the full materialPoint: 14 of 15 suspends the work, 15 of 15 lets it
        // begin.
        if (place.value < house.materialPoint)
        {
            SuspendSupplyMaterial(e, $"資材が足りない {place.name} : {place.value} / {house.materialPoint}");
            return;
        }
        int time = CalcCraftTimeSecInOneDay(e);
        ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] = time;
        ai.bi[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = 0;
        Log.Info($"[工作] {e.human.name} -> 今日の工作可能時間 -> {time / 60} 分");
        // Has to precede ToNextState, which reads priorityState. A nextState set earlier still
        // goes first.
        if (!e.human.Check(FlagsAway)) ai.priorityState = STATE_CRAFTING;
        ToNextState(e, 0);
        // The change of state is merely queued; Done keeps updates from starting the crafting
        // again until it happens.
        ai.phase = SupplyStep.Done;
    }

    public void ExitSupplyMaterial(Entity e) => DropOffOnLeaving(e);
}
