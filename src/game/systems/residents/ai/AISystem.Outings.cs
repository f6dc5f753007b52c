using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// An afternoon out: to a place beyond the gate, and from there to a few cells around it. Scouts and restorers share it.
public sealed partial class AISystem
{
    private static class OutingStep { public const int ToPlace = 0, AtPlace = 1, NextCell = 2, OnTheWay = 3, AtCell = 4, Carrying = 5, Working = 6; }

    private const int OutingCells = 3;

    /// <summary>
    /// The facilities of a kind that can be reached from the gates of the resident's town. One near two gates is listed twice. The next search fills the same
    /// list anew.
    /// </summary>
    public static List<Entity> SearchFacilitiesCanReachFromBarrierEntrance(Entity e, MapChipData mapChipData)
    {
        Entity? town = e.resident?.town;
        found_.Clear();
        foreach (Entity gate in e.world.GetSystem<AISystem>().GetGates())
        {
            // A gate can fall in the update in which they were listed.
            if (!gate.hasFacility || gate.facility.belongTown != town) continue;
            found_.AddRange(MapSystem.GetMapChipsOfCategoriesInRadius(
                e.world, gate.cell.xi, gate.cell.yi, mapChipData.facilityData.validRange, [mapChipData.category], [], [], includesConstruction: false));
        }
        return found_;
    }

    private readonly List<Entity> gates_ = [];
    private int gatesFrame_ = -1;

    /// <summary>The gates of all towns. They're listed once in an update, as many people ask for them and there are thousands of buildings.</summary>
    private List<Entity> GetGates()
    {
        if (gatesFrame_ == frame_) return gates_;
        gatesFrame_ = frame_;
        gates_.Clear();
        foreach (Entity building in world_.GetSubSet(ComponentType.Facility).entities)
            if (IsChipOf(building, MapChipData.CATEGORY_BARRIER_ENTRANCE)) gates_.Add(building);
        return gates_;
    }

    private static bool DecideOuting(Entity e, int placeCategory, BKL key, int state)
    {
        if (!apdat_.IsHourBetween(12, 18) || !Random.Hits(30) || MapChipData.FirstDataCategoryOf(placeCategory) is not { } data)
            return false;
        SearchFacilitiesCanReachFromBarrierEntrance(e, data);
        if (PickFound() is not { } place) return false;
        e.ai.bl[key] = place.id;
        ChangeState(e, state, 0);
        return true;
    }

    private void EnterOuting(Entity e, BKL key)
    {
        if (Find(e, key) is { } place) WalkTo(e, place.position, OutingStep.AtPlace);
        else EndOuting(e);
    }

    private void EndOuting(Entity e)
    {
        e.ai.nextState = STATE_WANDER;
        ToNextState(e, 0);
    }

    /// <summary>The steps that scouts and restorers share: up to their arrival at a cell. What they do there differs.</summary>
    /// <param name="worn">Whether cells of wasteland are visited before others.</param>
    private void UpdateOuting(Entity e, BKL key, bool worn)
    {
        AIComponent ai = e.ai;
        Entity? place = Find(e, key);
        switch (ai.phase)
        {
            case OutingStep.ToPlace or OutingStep.NextCell when ai.priorityState != AIComponent.NoState:
                StopAndForget(e);
                ChangeState(e, ai.priorityState, 0);
                break;
            case OutingStep.AtPlace when place != null:
                ai.path = ChooseOutingCells(place, worn).ToQueue();
                ai.phase = OutingStep.NextCell;
                break;
            case OutingStep.NextCell when place != null && ai.path?.TryDequeue(out Vector2D<int>? cell) == true:
                ShowOwnWeapon(e);
                GoTo(e, cell.x, cell.y);
                ai.AddCommandPhase(OutingStep.AtCell);
                ai.phase = OutingStep.OnTheWay;
                break;
            case OutingStep.AtPlace or OutingStep.NextCell:
                ShowOwnWeapon(e);
                EndOuting(e);
                ai.phase = OutingStep.OnTheWay;
                break;
        }
    }

    private IEnumerable<Vector2D<int>> ChooseOutingCells(Entity place, bool worn)
    {
        IEnumerable<Vector2D<int>> cells =
            CellUtil.GetRange(place.cell.xi, place.cell.yi, place.facility.data.validRange, includeCenter: true)
                .Select(cell => cell[0]).Where(cell => IsWild(cell.x, cell.y)).Shuffle();
        if (worn)
            cells = cells.OrderBy(cell => IsChipOf(MapSystem.GetMapChip(world_, cell.x, cell.y, building: false), MapChipData.CATEGORY_WASTELAND) ? 0 : 1);
        return cells.Take(OutingCells);
    }

    private bool IsWild(int xi, int yi) =>
        MapSystem.CheckLocationInRange(world_.map, xi, yi, 1, 1)
        && !world_.GetSystem<TownSystem>().IsTownTerritory(xi, yi)
        && world_.GetSystem<AreaSystem>().GetAreaState(xi, yi) is AreaData.STATE_EXPLORED or AreaData.STATE_OPENED
        && MapSystem.GetMapChip(world_, xi, yi, building: false) is { isDestroyed: false } chip && IsTerrain(chip);

    private static bool IsTerrain(Entity chip) =>
        chip.mapChip.data.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY;

    /// <summary>Takes up what lies on the cell. Answers whether there was something.</summary>
    private bool PickUpOnOuting(Entity e)
    {
        foreach (Entity item in world_.GetSystem<CellCullingSystem>().GetCellEntities(e.cell.xi, e.cell.yi))
        {
            if (!CanPickUpGatherable(item, e.cell.xi, e.cell.yi, 1) || !item.gatherable.Reserve(e)) continue;
            Carried(e) = item;
            Carry(e, OutingStep.NextCell);
            e.ai.phase = OutingStep.Carrying;
            return true;
        }
        return false;
    }

    private static void ExitOuting(Entity e, BKL key)
    {
        DropOffOnLeaving(e);
        e.ai.path?.Clear();
        e.ai.bl.Remove(key);
    }

    private static readonly Occupation scouting_ = new(STATE_SCOUTING, "偵察中")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterScouting(e),
        Update = static (ai, e) => ai.UpdateScouting(e),
        Exit = static (ai, e) => ai.ExitScouting(e),
    };

    public static bool DecideScouting(Entity e) =>
        DecideOuting(e, MapChipData.CATEGORY_EXPEDITION_HUT, BKL.EXPEDITION_HUT_ENTITY_ID, STATE_SCOUTING);

    public void EnterScouting(Entity e) => EnterOuting(e, BKL.EXPEDITION_HUT_ENTITY_ID);

    public void UpdateScouting(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase != OutingStep.AtCell)
        {
            UpdateOuting(e, BKL.EXPEDITION_HUT_ENTITY_ID, worn: false);
            return;
        }
        if (PickUpOnOuting(e)) return;
        if (GetChip(e) is not { isDestroyed: false } chip || !IsTerrain(chip))
        {
            ai.phase = OutingStep.NextCell;
            return;
        }
        ai.AddCommandGather(false);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandWait(20);
        ai.AddCommandLift();
        ai.AddCommandWait(10);
        ai.AddCommandPhase(OutingStep.NextCell);
        ai.phase = OutingStep.Working;
    }

    public void ExitScouting(Entity e) => ExitOuting(e, BKL.EXPEDITION_HUT_ENTITY_ID);
}
