/*
 * Runs the state in which a resident fetches a stored chest from a warehouse, carries it to an
 * analysis facility and takes out its contents one by one. DecideTreasureAnalysing starts it,
 * Enter reserves the facility, and Update goes from step to step by the phase, where any step that
 * returns false ends the state. The facility, the chest and the counters lie in the general slots
 * of the AI component, so they mean this only while the state lasts. Exit gives back the facility
 * and either destroys an emptied chest or releases it with what it still holds.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Stored treasure chests are opened piece by piece by those who know how.
public sealed partial class AISystem
{
    /// <summary>
    /// OnTheWay, Carrying and Finishing are pauses in which the update does nothing; a queued
    /// command sets the following phase when the walk or the wait is over.
    /// </summary>
    private static class AnalysisStep
    {
        public const int OnTheWay = 0, AtWarehouse = 1, Carrying = 2, AtDesk = 3,
            Analysing = 4, Finishing = 5, Done = 6;
    }

    // Where a chest is opened, the chest, the updates spent on getting out its next piece, and how many that takes
    private static ref Entity? Desk(Entity e) => ref e.ai.subject2;
    private static ref Entity? Chest(Entity e) => ref e.ai.subject3;
    private static ref int Analysed(Entity e) => ref e.ai.work1;
    private static ref int AnalysisFrames(Entity e) => ref e.ai.work2;

    private static readonly Occupation analysing_ = new(STATE_TREASURE_ANALYSING, "宝箱解析中")
    {
        Ignores = Occupation.Callers.Farmers,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterTreasureAnalysing(e),
        Update = static (ai, e) => ai.UpdateTreasureAnalysing(e),
        Exit = static (ai, e) => ai.ExitTreasureAnalysing(e),
    };

    public static bool DecideTreasureAnalysing(Entity e)
    {
        if (!HasSkill(e, SkillData.TYPE_TREASURE_ANALYSIS) || !Random.Hits(50)) return false;
        ChangeState(e, STATE_TREASURE_ANALYSING, 0);
        return true;
    }

    /// <summary>
    /// Null and destroyed entities give false, so callers can pass a slot without checking it
    /// first.
    /// </summary>
    internal static bool IsAnalysisFacility(Entity? e) =>
        e is { isDestroyed: false, hasFacility: true } && e.facility.data.Check(FacilityData.FLAG_TREASURE_ANALYZABLE);

    /// <summary>
    /// Gives the facility in the resident's own analysis house, or null if it is locked or staffed
    /// by others only. With A assigned to it, A gets the facility and a housemate B gets null.
    /// </summary>
    public static Entity? SearchTreasureAnalysisFacilityAtHomeOf(Entity e)
    {
        if (e.resident?.houseData?.category != HouseData.CATEGORY_ANALYSIS
            || e.resident.land!.land.furnitures.Find(IsAnalysisFacility) is not { } facility)
            return null;
        FacilityComponent component = facility.facility;
        return component.isUseCountLocked || (component.AnyStaff() && !component.IsAssigned(e)) ? null : facility;
    }

    /// <summary>
    /// The facility at home comes first; otherwise one is drawn at random from those in town
    /// without staff. The resident must have a town, which Enter checks before it calls this.
    /// </summary>
    private Entity? ChooseAnalysisFacility(Entity e)
    {
        if (SearchTreasureAnalysisFacilityAtHomeOf(e) is { } own) return own;
        List<Entity>? free = world_.GetSystem<TownSystem>().GetBuildings(e.resident.town!.town.id)
            ?.FindAll(building => IsAnalysisFacility(building) && !building.facility.AnyStaff());
        return free is { Count: > 0 } ? free[Random.Rand(free.Count)] : null;
    }

    public void EnterTreasureAnalysing(Entity e)
    {
        if (e.resident?.town is not { isDestroyed: false } town
            || world_.GetSystem<WarehouseSystem>().ChooseRandomlyWarehouseHasStock(town, Param.Treasure) is not { } warehouse
            || ChooseAnalysisFacility(e) is not { } facility)
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        e.ai.subject = warehouse;
        Desk(e) = facility;
        // Assigned before the walk begins, so that others who look for a facility without staff
        // pass over this one in the meantime.
        facility.facility.AssignStaff(e);
        WalkTo(e, warehouse.position, AnalysisStep.AtWarehouse);
    }

    public void UpdateTreasureAnalysing(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase is not (AnalysisStep.AtWarehouse or AnalysisStep.AtDesk or AnalysisStep.Analysing or AnalysisStep.Done)) return;
        // Both are tested anew at each step, since the facility or the chest may have been
        // destroyed during a walk. A null makes the steps that need it return false.
        Entity? facility = Desk(e).IsAlive() ? Desk(e) : null;
        Entity? chest = Chest(e) is { isDestroyed: false, hasTreasure: true } treasure ? treasure : null;
        bool goesOn = ai.phase switch
        {
            AnalysisStep.AtWarehouse => facility != null && FetchChest(e, facility),
            AnalysisStep.AtDesk => facility != null && chest != null && SitDownToChest(e, facility, chest),
            AnalysisStep.Analysing => facility != null && chest != null && Analyse(e, facility, chest),
            _ => EndAnalysis(e, chest),
        };
        if (!goesOn) ToNextStateImmediate(e, 0);
    }

    private bool FetchChest(Entity e, Entity facility)
    {
        AIComponent ai = e.ai;
        // The stock is checked again on arrival, because somebody else may have taken the last
        // chest during the walk.
        if (ai.subject is not { isDestroyed: false } warehouse || Param.GetValue(warehouse, Param.Treasure) == 0
            || WarehouseSystem.PickupMaterialFromWarehouse(world_, warehouse, Param.Treasure, 1) is not { hasTreasure: true } chest)
            return false;
        chest.position.parent = e;
        // The chest itself is hidden while it is carried; its image goes into the resident's
        // lifting slot instead.
        chest.Hide();
        e.human.imgIds[IMG_LIFT] = chest.treasure.data.img;
        Vector3 place = FacilitySystem.GetUserPosition(facility);
        ai.AddCommandChangeAnime(BEHAVIOR_LIFT);
        ai.AddCommandMoveRoute(place);
        ai.AddCommandPhase(AnalysisStep.AtDesk);
        // From here on Exit can find the chest and let go of it if the state is broken off on the
        // way.
        Chest(e) = chest;
        ai.phase = AnalysisStep.Carrying;
        return true;
    }

    private bool SitDownToChest(Entity e, Entity facility, Entity chest)
    {
        AIComponent ai = e.ai;
        PlaceChest(chest, facility);
        Animate(e, BEHAVIOR_EQUIP_SIT);
        ai.AddCommandRotate(facility.direction.dir == Direction.UP ? Direction.LEFT : Direction.UP);
        TreasureData data = chest.treasure.data;
        // The contents are drawn once and stay with the chest. One that was put aside half empty
        // goes on with its remaining pieces instead of a new draw.
        Queue<TreasureData.TreasureResult> results = chest.treasure.resultQueue ??= data.LotContents();
        if (results.Count == 0)
        {
            Log.Info("宝箱解析: 宝箱の中身が空っぽ");
            return false;
        }
        Analysed(e) = 0;
        // Every full 5 points of intelligence divide the time, in whole numbers and by 1 at least.
        // With 300 hp, intelligence 23 gives 300 / 4 = 75, while intelligence 3 gives 300 / 1 =
        // 300.
        AnalysisFrames(e) = data.hp / Math.Max(Math.Max(Param.GetValue(e, Param.Intelligence), 1) / 5, 1);
        // With 0 needed, the test in Analyse passes at once and each update gets out a piece.
        SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_TREASURE_ANALYSIS_SKIP, skill => AnalysisFrames(e) = 0);
        ai.phase = AnalysisStep.Analysing;
        return true;
    }

    /// <summary>
    /// Moves the chest from the carrier to the facility's cell. The key of the old cell must be
    /// taken before xi and yi are overwritten, because the CellChange event carries it.
    /// </summary>
    private void PlaceChest(Entity chest, Entity facility)
    {
        Detach(chest);
        int oldKey = world_.GetSystem<CellCullingSystem>().GetCellKey(chest.cell.xi, chest.cell.yi);
        chest.position.x = facility.position.x;
        chest.position.z = facility.position.z;
        chest.cell.xi = facility.cell.xi;
        chest.cell.yi = facility.cell.yi;
        world_.Send(EventType.CellChange, chest, oldKey);
    }

    /// <summary>
    /// The cast to uint covers both ends of the range in one test: an id of -1 becomes 4294967295
    /// and gives null, like an id past the end.
    /// </summary>
    private static BaseData? GetRow(TreasureData.TreasureInfo info) =>
        Data.GetData(info.DataType) is { } rows && (uint)info.DataId < (uint)rows.Length ? rows[info.DataId] : null;

    private static bool Analyse(Entity e, Entity facility, Entity chest)
    {
        AIComponent ai = e.ai;
        Queue<TreasureData.TreasureResult> results = chest.treasure.resultQueue!;
        if (results.Count > 0)
        {
            // A studio counts double: for 75 the piece comes at the 38th update, when the count
            // reaches 76, instead of at the 75th.
            Analysed(e) += IsChipOf(facility, MapChipData.CATEGORY_STUDIO) ? 2 : 1;
            if (Analysed(e) < AnalysisFrames(e)) return true;
            chest.seb.frame = 1;
            TreasureBoxResult(results, chest, addsPopup: true);
            ShowEffect(chest, ResEffect.Images.Glint, 20);
            if (Random.Hits(50)) FukidashiSystem.Say(e, BalloonFlags.Analysing);
            Analysed(e) = 0;
        }
        // Not an else, so the update that takes the last piece also queues the end. The queue
        // stays empty until Exit, which knows by this that the chest is used up.
        if (results.Count == 0)
        {
            ai.AddCommandWait(10);
            ai.AddCommandPhase(AnalysisStep.Done);
            ai.phase = AnalysisStep.Finishing;
        }
        return true;
    }

    /// <summary>
    /// Returns false in either case, which makes the update leave the state. The saved count rises
    /// only if the chest is still there.
    /// </summary>
    private static bool EndAnalysis(Entity e, Entity? chest)
    {
        if (chest != null)
        {
            ShowEffect(chest, ResEffect.Images.Puff, 20);
            chest.Destroy();
            apdat_.save.ints![AppData.SAVEI_TREASURE_ANALYSIS_COUNT]++;
            e.ai.priorityState = AIComponent.NoState;
        }
        return false;
    }

    /// <summary>What is still in the chest stays there for another time.</summary>
    public void ExitTreasureAnalysing(Entity e)
    {
        if (IsAnalysisFacility(Desk(e))) Desk(e)!.facility.UnassignStaff(e);
        if (Chest(e) is { isDestroyed: false, hasTreasure: true } chest)
        {
            // A chest that was never opened has a null queue, which doesn't match this pattern, so
            // it is released like one with pieces left.
            if (chest.treasure.resultQueue is { Count: 0 }) chest.Destroy();
            else Release(e, chest);
        }
        e.ai.subject = Desk(e) = Chest(e) = null;
    }
}
