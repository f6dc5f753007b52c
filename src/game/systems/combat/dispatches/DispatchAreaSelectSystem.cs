using game.ui;

namespace ecs;

/// <summary>Lets the player choose on the map where a resident is sent.</summary>
[NotSerialized]
public sealed partial class DispatchAreaSelectSystem(World world) : BaseCursorSystem(world), IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    /// <summary>So many cells around the town hall cost nothing.</summary>
    private const int FreeDistance = 10;
    private const int FarDistance = 75;
    private const int BarOffset = 40;
    private const int SearchDistance = 40, LevelWeight = 6, GapWeight = 4, Courage = 3;
    /// <summary>
    /// If the player points at a cell that can't be chosen, the goal moves to one that can, at most so many cells away. The ragged edge of the fog would be
    /// hard to hit otherwise.
    /// </summary>
    private const int NearEdge = 2;

    private int frame_;
    private Entity? explorer_;
    /// <summary>The other people who are sent to the same place.</summary>
    private Entity[] others_ = [];
    private bool skipDraw_;
    private bool canSurvey_;
    private bool isChangeLocation_;

    public void SetExplorer(Entity explorer, bool isChangeLocation, params Entity[] others)
    {
        explorer_ = explorer;
        others_ = others;
        canSurvey_ = others.Length == 0 && SurveySystem.IsLivingInAvailableSurveyRoom(explorer);
        isChangeLocation_ = isChangeLocation;
    }

    public void CancelExplore(Entity explorer) => world_.GetSystem<DispatchSystem>().CancelExplore(explorer);

    public override void OnEnabled()
    {
        base.OnEnabled();
        frame_ = 0;
        skipDraw_ = false;
        world_.GetSystem<InfoSystem>().SetOffsetBottom(BarOffset);
        // A new goal is often chosen beside the old one, so the tool stays there if it can.
        Vector2D<int> middle = MapCursor.GetCell(world_);
        if (!OfferLikelyGoal() && !(isChangeLocation_ && CanOffer(middle.x, middle.y) && IsWorthTheWay(middle.x, middle.y))) OfferPlace();
    }

    /// <summary>While there's fog anywhere, an explorer isn't offered places around which all has been seen.</summary>
    private bool IsWorthTheWay(int xi, int yi) =>
        DispatchSystem.HasFogAround(explorer_!, xi, yi) || world_.GetSystem<AreaSystem>().CountSleeping() == 0;

    /// <summary>Whoever explores already and is sent elsewhere is only offered places outside the part that they explore.</summary>
    private bool CanOffer(int xi, int yi) => CheckDispatch(xi, yi, isSurvey: false, showToast: false)
        && !(isChangeLocation_ && explorer_!.human is var human
            && CellUtil.MeasureManhattanDistance(human.dispatchXi, human.dispatchYi, xi, yi) <= GetDispatchRange(explorer_));

    /// <summary>
    /// Begins at the place to which somebody was just sent, or at which the player pointed, as several people mostly go to the same place. An explorer who is
    /// there already is offered another place.
    /// </summary>
    private bool OfferLikelyGoal()
    {
        if (world_.GetSystem<DispatchSystem>().LikelyGoal is not var (xi, yi) || isChangeLocation_ && DispatchSystem.IsBoundFor(explorer_!, xi, yi))
            return false;
        Vector2D<int> point = Coordinate.CellLocationToIsometric(xi, yi, world_.map.stepX, world_.map.stepZ);
        apdat_.frmGame.OfferPlace(point.x, point.y, keepsView: false);
        // If the likely goal lies in the fog, the edge of the fog is offered.
        bool isFound = MapCursor.MoveToNearest(world_, SearchDistance, keepsView: false, cell => CanOffer(cell.x, cell.y));
        Vector2D<int> cursor = MapCursor.GetCell(world_);
        (cursorLocation.x, cursorLocation.y) = (cursor.x, cursor.y);
        return isFound;
    }

    /// <summary>
    /// Puts the tool at the edge of the fog, at a place that's near and harmless. Without any fog on the map, the tool begins at the nearest place outside the
    /// towns.
    /// </summary>
    private void OfferPlace()
    {
        if (explorer_?.resident?.town is not { isDestroyed: false } town) return;
        CellComponent hall = town.town.townhall.cell;
        if ((FindFog(hall, SearchDistance) ?? FindFog(hall, Math.Max(world_.map.width, world_.map.height))) is not var (xi, yi))
        {
            MapCursor.MoveToNearest(world_, SearchDistance, keepsView: false, cell => CanOffer(cell.x, cell.y));
            Vector2D<int> cursor = MapCursor.GetCell(world_);
            (xi, yi) = (cursor.x, cursor.y);
        }
        Vector2D<int> point = Coordinate.CellLocationToIsometric(xi, yi, world_.map.stepX, world_.map.stepZ);
        apdat_.frmGame.OfferPlace(point.x, point.y, keepsView: false);
        (cursorLocation.x, cursorLocation.y) = (xi, yi);
    }

    private (int Xi, int Yi)? FindFog(CellComponent hall, int maxDistance)
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        int reach = Math.Max(GetDispatchRange(explorer_!), 1);
        (int best, int bestX, int bestY) = (int.MaxValue, 0, 0);
        for (int yi = hall.yi - maxDistance; yi <= hall.yi + maxDistance; yi++)
            for (int xi = hall.xi - maxDistance; xi <= hall.xi + maxDistance; xi++)
            {
                int distance = CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, xi, yi);
                if (distance >= best || !CanOffer(xi, yi)) continue;
                // Nobody can be sent into the fog itself. Explorers look at the nearest cells first, so from a place right before the fog they reach it
                // soonest.
                for (int gap = 1; gap <= reach; gap++)
                    foreach ((int dx, int dy) in (ReadOnlySpan<(int, int)>)[(gap, 0), (-gap, 0), (0, gap), (0, -gap)])
                        if (HasSmoke(xi + dx, yi + dy)
                            && distance + GapWeight * gap + LevelWeight * (areas.GetArea(xi + dx, yi + dy)?.area.data.level ?? 0) is var worth && worth < best)
                            (best, bestX, bestY) = (worth, xi, yi);
            }
        return best == int.MaxValue ? null : (bestX, bestY);
    }

    protected override void OnCursorCellChange(Vector2D<int> oldLoc, Vector2D<int> newLoc)
    {
        base.OnCursorCellChange(oldLoc, newLoc);
        if (MapCursor.FindNearest(newLoc, NearEdge, CanGo) is { } goal) (cursorLocation.x, cursorLocation.y) = (goal.x, goal.y);
    }

    /// <summary>Whoever points into the fog, or at water, means the place beside it.</summary>
    internal void OfferPlaceNear()
    {
        Vector2D<int> meant = MapCursor.GetCell(world_);
        if (world_.GetSystem<TownSystem>().IsOutOfTownTerritory(meant.x, meant.y) && MapCursor.FindNearest(meant, SearchDistance, CanGo) is { } goal
            && (goal.x, goal.y) != (meant.x, meant.y))
            MapCursor.Show(world_, goal, new Plot(goal.x, goal.y, 1, 1));
    }

    private bool CanGo(Vector2D<int> cell) => CheckDispatch(cell.x, cell.y, isSurvey: false, showToast: false);

    private bool HasSmoke(int xi, int yi) => MapSystem.GetMapChip(world_.map, xi, yi, building: false) is { isDestroyed: false, hasCell: true } ground
        && ground.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null;

    /// <summary>Why nobody can be sent to the place.</summary>
    private string GetObstacle()
    {
        (int x, int y) = (cursorLocation.x, cursorLocation.y);
        // Beyond the map there's sea, too.
        if (!MapSystem.CheckLocationInRange(world_.map, x, y, 1, 1)
            || MapSystem.GetMapChip(world_.map, x, y, building: true)?.mapChip?.data.category == MapChipData.CATEGORY_WATER && !HasSmoke(x, y))
            return "Nobody packed a boat.<br>Touch dry land.";
        if (world_.GetSystem<TerritorySystem>().IsOutOfTerritory(x, y)) return "Not into the fog itself.<br>Touch a place at its edge.";
        return world_.GetSystem<TownSystem>().IsOutOfTownTerritory(x, y)
            ? "Something stands there.<br>Touch a place beside it." : "That's still in town. Touch<br>a place outside, by the fog.";
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        explorer_ = null;
        others_ = [];
        world_.GetSystem<InfoSystem>().SetOffsetBottom(0);
    }

    protected override Rect? GetDragRect() => new Rect(cursorLocation.x - 1, cursorLocation.y - 1, 2, 2);

    protected override bool CanPutDown => CheckDispatch(isSurvey: false, showToast: false);

    /// <summary>How far around the chosen place somebody explores, in cells.</summary>
    public static int GetDispatchRange(Entity explorer) => explorer.human.job.dispatchExploreRange
        + ((explorer.hasSkill ? explorer.skill.SearchSkillTypeOf(SkillData.TYPE_DISPATCH_RANGE_EXPAND) : null)?.value ?? 0);

    public static bool IsExplorableChip(World world, int xi, int yi) =>
        MapSystem.CheckLocationInRange(world.map, xi, yi, 1, 1) && MapSystem.GetMapChip(world.map, xi, yi, building: false) != null
        && world.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi)
        && world.GetSystem<AreaSystem>().GetAreaState(xi, yi) != AreaData.STATE_UNPLAYABLE;

    /// <summary>Whether a place can be chosen.</summary>
    public bool CheckDispatch(int xi, int yi, bool isSurvey, bool showToast)
    {
        if (!MapSystem.CheckLocationInRange(world_.map, xi, yi, 1, 1) || MapSystem.GetMapChip(world_.map, xi, yi, building: true) is not { } chip
            || world_.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi) || !world_.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi))
            return false;
        MapChipData data = chip.mapChip.data;
        if (data.type == MapChipData.TYPE_BUILDING) return data.category == MapChipData.CATEGORY_DUNGEON;
        if (data.category == MapChipData.CATEGORY_WATER) return false;
        if (!isSurvey || world_.GetSystem<SurveySystem>().SearchSurvey(xi, yi) == null) return true;
        if (showToast) Toast.Add(Language.LT("すでに調査中です"));
        return false;
    }

    public bool CheckDispatch(bool isSurvey, bool showToast) => CheckDispatch(cursorLocation.x, cursorLocation.y, isSurvey, showToast);

    /// <summary>How much stamina it costs to send an explorer. Far from the town hall it costs more; from FarDistance on, the way costs double.</summary>
    public static int GetCost(Entity town, int xi, int yi, Entity explorer)
    {
        CellComponent hall = town.town.townhall.cell;
        int distance = CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, xi, yi);
        if (distance <= FreeDistance) return 0;
        int way = (distance - FreeDistance) * Define.DISPATCH_COST_RATE_OF_DISTANCE / 100 * (distance >= FarDistance ? 2 : 1);
        int cost = explorer.human.job.dispatchExtraCost + way + (town.world.GetSystem<AreaSystem>().GetArea(xi, yi)?.area.data.extraStamina ?? 0);
        cost = Math.Max((100 - ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_DISPATCH_COST_DOWN)) * cost / 100, 1);
        return explorer.hasSkill && explorer.skill.SearchSkillTypeOf(SkillData.TYPE_DISPATCH_COST_DOWN) is { } skill
            ? Math.Max(cost - skill.value, 0)
            : cost;
    }

    /// <summary>What it costs to send an explorer to the chosen place. Nothing if they're going there already: that has been paid.</summary>
    public int GetCost(Entity explorer) =>
        explorer.resident?.town is { isDestroyed: false } town && !DispatchSystem.IsBoundFor(explorer, cursorLocation.x, cursorLocation.y)
            ? GetCost(town, cursorLocation.x, cursorLocation.y, explorer)
            : 0;

    /// <summary>When several people are sent, those for whom the place is far too dangerous stay at home.</summary>
    private Entity[] Party =>
        [explorer_!, .. others_.Where(e => e.IsAlive() && DispatchSystem.CanDispatch(e) && Courage * e.parameter[Param.HP].level >= GoalLevel)];

    private int GoalLevel => world_.GetSystem<AreaSystem>().GetArea(cursorLocation.x, cursorLocation.y)?.area.data.level ?? 0;

    private int PartyCost => Party.Sum(GetCost);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        var canvas = Canvas.GetInstance();
        if (canvas.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (!HasExplorer()) return;
            if (!CheckDispatch(isSurvey: false, showToast: false))
            {
                // The tool moves to the nearest place that can be chosen, where the player first sees what it costs.
                MapCursor.MoveToNearest(world_, SearchDistance, keepsView: false, CanGo);
                return;
            }
            Entity[] party = Party, left = [.. others_.Where(e => e.IsAlive() && !party.Contains(e))];
            apdat_.PayCost(party.Sum(GetCost), AppData.CURRENCY_STAMINA, _ =>
            {
                if (!HasExplorer()) return;
                (int xi, int yi) = (cursorLocation.x, cursorLocation.y);
                skipDraw_ = true;
                apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
                world_.GetSystem<DispatchSystem>().Send(Array.FindAll(party, e => e.IsAlive()), xi, yi);
                if (left.Length == 0) return;
                // The notice has room for two names.
                string whom = left.Length > 2 ? Language.LT("<0>人", left.Length) : Language.Enumerate([.. left.Select(e => e.human.name)]);
                InfoSystem.AddPopup(world_, Language.LT("Too wild for <0>.", whom));
            });
        }
        else if (canvas.CheckKeyPulse(Canvas.KEY_USER1) && !isChangeLocation_ && CheckDispatch(isSurvey: true, showToast: true) && HasExplorer())
            apdat_.Show(SubForm.CreateSurveySelect(explorer_!, cursorLocation.x, cursorLocation.y));
        frame_ = (frame_ + 1) % int.MaxValue;
    }

    /// <summary>Whether the explorer is still alive. If not, the choice of a place ends.</summary>
    private bool HasExplorer()
    {
        if (explorer_.IsAlive()) return true;
        apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
        return false;
    }
}
