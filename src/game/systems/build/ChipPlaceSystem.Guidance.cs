using game.ui;

namespace ecs;

// What makes building pleasant: a free place to begin with, a reason when one won't do, and a little joy when something stands.
public sealed partial class ChipPlaceSystem
{
    /// <summary>How far a tool looks for a free place, in cells.</summary>
    internal const int Reach = 24;
    internal const int PraiseFrames = 80;
    /// <summary>How far a tool looks for a free place for a chip that widens a town, in cells.</summary>
    private const int FarReach = 72;
    private const int NearReach = 6, MaxPuffs = 8, ShadowLength = 3;

    private const string InHouse = "It belongs inside a house.";

    /// <summary>The words of praise for a new building rise by so many dots, so they begin that far below the building.</summary>
    private const int PraiseBelow = 20;

    private static readonly string[] praise_ = ["There!", "Lovely spot!", "That'll stand!", "Straight enough!", "Up it goes!", "Just so!"];

    /// <summary>Why the tool didn't stay where the player has pointed, the cell to which it has moved instead, and when.</summary>
    private (string Text, int X, int Y, int Frame)? passed_;

    internal static string OneMore => Language.LT("There it is! Place one more,<br>or touch Close.");

    /// <summary>Moves a tool that places a cradle or a wedding bell to the home of people who lack one.</summary>
    private void GoToWhoWaits()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        Entity? shown = towns.FindTownAtCursor() ?? towns.currentTown;
        Entity? waiting = mapChipData_ is { category: MapChipData.CATEGORY_BABY_BED } ? world_.GetSystem<FamilySystem>().FindFamilyWithoutCradle()?.Father
            : mapChipData_?.id == Define.CHURCH_DATA_ID ? world_.GetSystem<CoupleSystem>().FindCoupleWithoutBell(shown)?.Resident1 : null;
        if (waiting?.resident.land?.land is not { } home) return;
        Vector2D<int> point = Coordinate.CellLocationToIsometric(home.xi + home.width / 2, home.yi + home.height / 2, world_.map.stepX, world_.map.stepZ);
        apdat_.frmGame.OfferPlace(point.x, point.y, keepsView: false);
    }

    internal void OfferPlace(int distance = Reach, bool keepsView = false)
    {
        if (isRangeMode_ || mapChipData_ is not { } data || apdat_.save_ == null || world_.map == null) return;
        bool stays = IsDecoration(data) && !keepsView;
        keepsView |= stays;
        // A new town may have only a few places left, far from where the player looks.
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) distance = world_.map.width;
        // Some places are offered only when there's no better one: for a door where it would lead nowhere, for an Inn Bed outside an inn, and for a store where
        // houses fit.
        HashSet<(int, int)> houses = distance < NearReach || IsDecoration(data) ? [] : FindRoomForHouses(data);
        int reach = data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) && distance == Reach ? FarReach : distance;
        TownSystem towns = world_.GetSystem<TownSystem>();
        int wildest = FindTamestLevel(data);
        if (TownPlan.Widens(data) && distance == Reach && (towns.FindTownAtCursor() ?? towns.currentTown) is { isDestroyed: false } narrow
            && FindWidening(world_, narrow, data) is { } edge)
        {
            Vector2D<int> point = Coordinate.CellLocationToIsometric(edge.x, edge.y, world_.map.stepX, world_.map.stepZ);
            apdat_.frmGame.OfferPlace(point.x, point.y, keepsView);
            Aim(data);
            return;
        }
        // What belongs to a town is first offered a place in the town that the player looks at, even if a place in another town is nearer.
        Entity? town = data.category == MapChipData.CATEGORY_TOWN_HALL || data.Check(MapChipData.FLAG_OUT_TERRITORY_OK) ? null
            : towns.FindTownAtCursor();
        if (!MapCursor.MoveToNearest(world_, reach, keepsView,
            cell => (town == null || towns.SearchTown(cell.x, cell.y) == town) && (wildest == int.MaxValue || GetLevel(cell.x, cell.y) <= wildest)
                && IsApart(data, cell) && IsFreeAt(data, cell) && IsOfUse(data, cell)
                && !IsHidden() && !GetRange().Exists(c => houses.Contains((c.x, c.y))))
            // A place in this town where houses would fit is better than any place in the next town.
            && !(town != null && MapCursor.MoveToNearest(world_, distance, keepsView,
                cell => towns.SearchTown(cell.x, cell.y) == town && IsFreeAt(data, cell) && IsOfUse(data, cell)))
            && !MapCursor.MoveToNearest(world_, distance, keepsView, cell => IsFreeAt(data, cell) && IsOfUse(data, cell)))
            MapCursor.MoveToNearest(world_, distance, keepsView, cell => IsFreeAt(data, cell));
        Aim(data);
        if (stays && !apdat_.frmGame.SeesCursor) MapCursor.ShowFully(world_, new Plot(endLocation_.x, endLocation_.y, 1, 1));
    }

    /// <summary>
    /// Whether a chip belongs beside houses or into the lanes between them. The tool offers to build such a chip right where the player looks.
    /// </summary>
    internal static bool IsDecoration(MapChipData data) => data.type is MapChipData.TYPE_ROAD or MapChipData.TYPE_BARRIER
        || data.category is MapChipData.CATEGORY_TORCH or MapChipData.CATEGORY_PLAZA;

    /// <summary>Leaves the tool where the player has pointed if it can build there, or else moves it beside that place and says what was in the way.</summary>
    internal void OfferPlaceNear(int distance)
    {
        if (isRangeMode_ || mapChipData_ is not { } data || world_.map == null) return;
        Vector2D<int> meant = MapCursor.GetCell(world_);
        Aim(data);
        List<Vector2D<int>> taken = GetRange().FindAll(cell => !CheckPlace(cell));
        if (!MapCursor.MoveToNearest(world_, distance, keepsView: true,
            cell => IsFreeAt(data, cell) && ((cell.x, cell.y) == (meant.x, meant.y) || IsOfUse(data, cell))))
            MapCursor.MoveToNearest(world_, distance, keepsView: true, cell => IsFreeAt(data, cell));
        Aim(data);
        // When a bed was moved into a house, the player needn't be told why: that's where beds belong.
        passed_ = taken.Count > 0 && GetObstacle(world_, taken, data) is var obstacle && obstacle != Red(InHouse)
            ? (obstacle, endLocation_.x, endLocation_.y, popupFrame_) : null;
    }

    /// <summary>Why the tool isn't where the player has pointed. Null once the tool has moved on, or a moment has passed.</summary>
    private string? FindPassedObstacle() =>
        passed_ is { } passed && (endLocation_.x, endLocation_.y) == (passed.X, passed.Y) && popupFrame_ - passed.Frame < PraiseFrames ? passed.Text : null;

    /// <summary>Whether the tool holds the door of a plot, which goes into its fence.</summary>
    internal bool FollowsFence => mapChipData_?.type == MapChipData.TYPE_ENTRANCE && specifiedLand is { isDestroyed: false };

    /// <summary>Arrow keys lead a door from piece to piece.</summary>
    /// <param name="wayX">To the right on the screen.</param>
    /// <param name="wayY">Down on the screen.</param>
    internal void GoAlongFence(int wayX, int wayY)
    {
        (MapChipData data, LandComponent land, Vector2D<int> from) = (mapChipData_!, specifiedLand!.land, MapCursor.GetCell(world_));
        (Vector2D<int>? next, int best) = (null, int.MaxValue);
        foreach (Vector2D<int> cell in CellUtil.GetRect(land.xi, land.yi, land.width, land.height))
        {
            int right = cell.x - from.x - cell.y + from.y, down = cell.x - from.x + cell.y - from.y, far = Math.Abs(right) + Math.Abs(down);
            if (right * wayX + down * wayY > 0 && far < best && IsFreeAt(data, cell)) (next, best) = (cell, far);
        }
        if (next != null) MapCursor.Show(world_, next, new Plot(next.x, next.y, 1, 1));
        Aim(data);
    }

    /// <summary>The cells to keep free for houses, and for the ways beside them.</summary>
    private HashSet<(int, int)> FindRoomForHouses(MapChipData data)
    {
        if (data.Check(MapChipData.FLAG_OUT_TERRITORY_OK | MapChipData.FLAG_FLOOR_ONLY | MapChipData.FLAG_LAND_ONLY) || BaseWallSystem.IsEntrance(data)
            || world_.GetSystem<TownSystem>()
            .SearchNearestTown(MapCursor.GetCell(world_).x, MapCursor.GetCell(world_).y, limitsOfDistance: false) is not { } town) return [];
        var plan = new TownPlan(world_, town);
        return [.. plan.FindRoom(), .. plan.FindWaysBesidePlots()];
    }

    /// <summary>Whether the tool's place is right behind a large building, which would hide what is built there.</summary>
    private bool IsHidden()
    {
        return GetRange().Exists(cell => Enumerable.Range(1, ShadowLength).Any(step =>
            IsLarge(cell.x + step, cell.y + step) || IsLarge(cell.x + step + 1, cell.y + step) || IsLarge(cell.x + step, cell.y + step + 1)));

        bool IsLarge(int x, int y) =>
            MapSystem.GetMapChip(map_, x, y, building: true) is { isDestroyed: false, hasMapChipRect: true, mapChipRect.width: > 1 };
    }

    private bool IsOfUse(MapChipData data, Vector2D<int> cell) =>
        BaseWallSystem.IsEntrance(data) ? !IsWalledIn(cell) && !OpensOnFurniture(cell) : FindMisplacement(world_, cell.x, cell.y, data) == null
            && (!TownPlan.Widens(data) || CountNewGround(world_, cell.x, cell.y, data) >= data.facilityData.validRange * data.facilityData.validRange);

    /// <summary>Whether people would have to climb over furniture when they come in.</summary>
    private bool OpensOnFurniture(Vector2D<int> cell)
    {
        LandSystem lands = world_.GetSystem<LandSystem>();
        return lands.SearchLand(cell.x, cell.y) is { } own && Array.Exists(Direction.DIRECTIONS, dir =>
            MapSystem.GetNeighborMapChip(map_, cell.x, cell.y, dir) is { isDestroyed: false, hasMapChip: true } thing
                && thing.mapChip.data.type == MapChipData.TYPE_FURNITURE && lands.SearchLand(thing.cell.xi, thing.cell.yi) == own);
    }

    /// <summary>
    /// The cell near the cursor on which a chip would widen the town so that the next plot fits. If possible, nothing has to be cleared for that plot. Null
    /// when no cell helps.
    /// </summary>
    internal static Vector2D<int>? FindWidening(World world, Entity town, MapChipData data)
    {
        if (GuideSteps.FindPlot() is not { } plot) return null;
        TownSystem towns = world.GetSystem<TownSystem>();
        Vector2D<int> near = MapCursor.GetCell(world);
        int reach = data.facilityData.validRange;
        Vector2D<int>? wild = null;
        // Where one cell would do, its neighbours mostly do, too: to look at every other one is enough.
        foreach (Vector2D<int> cell in towns.EnumerateTownArea(town).SelectMany(area => CellUtil.GetRange(area, Direction.DOWN))
            .Where(cell => (cell.x & 1) == 0 && (cell.y & 1) == 0).OrderBy(cell => Math.Abs(cell.x - near.x) + Math.Abs(cell.y - near.y)))
        {
            if (towns.SearchTown(cell.x, cell.y) != town || !CheckPlace(world, cell.x, cell.y, Direction.UP, data)
                || CountNewGround(world, cell.x, cell.y, data) < plot.sizeWidth * plot.sizeHeight) continue;
            var plan = new TownPlan(world, town, widening: (cell, reach));
            if (plan.HasFreePlace(plot.sizeWidth, plot.sizeHeight)) return cell;
            if (wild == null && plan.HasPlace(plot.sizeWidth, plot.sizeHeight)) wild = cell;
        }
        return wild;
    }

    /// <summary>
    /// The tool proposes no place for a new town where Dozers have a higher level than this, as the town's first resident fights alone. Other chips have no
    /// limit.
    /// </summary>
    private int FindTamestLevel(MapChipData data)
    {
        if (data.category != MapChipData.CATEGORY_TOWN_HALL || world_.GetSystem<TownSystem>().townsCache is not [{ isDestroyed: false } first, ..])
            return int.MaxValue;
        int lowest = int.MaxValue;
        for (int y = 1; y < world_.map.height; y += 2)
            for (int x = 1; x < world_.map.width; x += 2)
            {
                var cell = new Vector2D<int>(x, y);
                if (GetLevel(x, y) is var level && level < lowest && IsApart(data, cell) && IsFreeAt(data, cell)) lowest = level;
            }
        return lowest == int.MaxValue ? lowest : Math.Max(lowest, GetLevel(first.town.townhall.cell.xi, first.town.townhall.cell.yi) + 1);
    }

    private int GetLevel(int xi, int yi) =>
        world_.GetSystem<AreaSystem>().GetArea(xi, yi) is { isDestroyed: false } area ? area.area.data.level : int.MaxValue;

    /// <summary>How many cells a town would gain if a chip that widens it stood here: land within the chip's reach that no town has yet.</summary>
    private static int CountNewGround(World world, int xi, int yi, MapChipData data)
    {
        int reach = data.facilityData.validRange, side = 2 * reach + 1, count = 0;
        (TownSystem towns, TerritorySystem territory) = (world.GetSystem<TownSystem>(), world.GetSystem<TerritorySystem>());
        for (int y = yi - reach; y < yi - reach + side; y++)
            for (int x = xi - reach; x < xi - reach + side; x++)
                if (territory.IsTerritory(x, y) && towns.SearchTown(x, y) == null
                    && MapSystem.GetMapChip(world.map, x, y, building: true) is { isDestroyed: false, hasMapChip: true } ground
                    && ground.mapChip.data.category != MapChipData.CATEGORY_WATER) count++;
        return count;
    }

    /// <summary>
    /// Whether a new town hall would share no ground with another town. Shared ground leaves both towns too little. True for everything but town halls.
    /// </summary>
    private bool IsApart(MapChipData data, Vector2D<int> cell)
    {
        if (data.category != MapChipData.CATEGORY_TOWN_HALL) return true;
        int reach = data.facilityData.validRange;
        return !world_.GetSystem<TownSystem>().EnumerateAllTownsArea().Any(area =>
            cell.x - reach < area.x + area.width && cell.x + data.sizeWidth + reach > area.x && cell.y - reach < area.y + area.height
                && cell.y + data.sizeHeight + reach > area.y);
    }

    /// <summary>Why a chip would be of no use on this cell; null when it would be of use.</summary>
    private static string? FindMisplacement(World world, int xi, int yi, MapChipData data) =>
        TownPlan.Widens(data) ? CountNewGround(world, xi, yi, data) == 0 ? Red("All ground around here<br>has a town already.") : null
        : LandSystem.GetLandHits(world, xi, yi)?.land.houseData is not { } house ? null
        : data.category == MapChipData.CATEGORY_BED && data.facilityData.forAdventurer && house.category != HouseData.CATEGORY_INN
        ? Red("Travellers only stay at an<br>inn.")
        : data.category == MapChipData.CATEGORY_REGISTER && house.type != HouseData.TYPE_STORE ? Red("Nobody buys anything in<br>this house.")
        : data.category == MapChipData.CATEGORY_BABY_BED && world.GetSystem<FamilySystem>().SearchFamilyInLand(LandSystem.GetLandHits(world, xi, yi)!) == null
        ? Red("Nobody is married in<br>this house.")
        : null;

    private bool IsFreeAt(MapChipData data, Vector2D<int> cell)
    {
        endLocation_ = new Vector2D<int>(cell.x, cell.y);
        if (BaseWallSystem.IsEntrance(data)) UpdateEntranceDir();
        endLocation_ = Snap(world_, data, cell, dir_, dragStart: null);
        return CheckPlace(GetRange()) && (data.category != MapChipData.CATEGORY_TOWN_HALL || CheckTownHallRing(data, endLocation_));
    }

    /// <summary>Whether the player can place no more of a chip now: none is left, or there's nothing to pay with.</summary>
    internal static bool IsLast(MapChipData data) => !CheckStock(1, data) || !CheckCost(1, data, null, executesEvent: false);

    internal static void Celebrate(World world, MapChipData data, Vector2D<int> origin)
    {
        apdat_.PlaySe(Sounds.SeSecchi);
        (int width, int height) = (data.sizeWidth * data.unitWidth, data.sizeHeight * data.unitHeight);
        MapComponent map = world.map;
        List<Vector2D<int>> edge = [.. CellUtil.GetRect(origin.x, origin.y, width, height)];
        int step = Math.Max((edge.Count + MaxPuffs - 1) / MaxPuffs, 1);
        for (int i = 0; i < edge.Count; i += step)
            world.CreateEffect(edge[i].x * map.stepX, 0, edge[i].y * map.stepZ, EffectComponent.TYPE_NORMAL, 0, AppData.RSRES_EFFECT,
                EffectIds.SebIds[EffectIds.SMOKE], frame: -i / step, imgId: EffectIds.SMOKE, anim: false);
        // No praise for a town hall: the new town asks for its name at once.
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) return;
        // The praise stands at the building's front corner, as the signs of what can be done with it hang over its middle.
        Vector2D<int> front = Coordinate.CellLocationToIsometric(origin.x + width - 1, origin.y + height - 1, map.stepX, map.stepZ);
        GameForm screen = apdat_.frmGame;
        Toast.Clear();
        Toast.AddOnMap(praise_[Random.Rand(praise_.Length)], AppData.ColorWhite, (front.x - screen.camX_) * screen.scale_ / 100,
            (front.y - screen.camY_) * screen.scale_ / 100 + PraiseBelow);
    }

    /// <summary>Why the tool's place won't do. Null when it will.</summary>
    private string? FindObstacle()
    {
        MapChipData data = mapChipData_!;
        if (isRangeMode_ || isConfirmMode) return null;
        // If nothing is left in stock, or all builders are busy, the player is told that first: another place wouldn't help.
        if (!CheckStock(1, data)) return GetShortage(1, data);
        if (NeedsFreeBuilders(data) && !HasRoomForSite(world_)) return Red("All builders are busy.<br>Close this to let them work.");
        List<Vector2D<int>> taken = GetRange().FindAll(cell => !CheckPlace(cell));
        if (taken.Count > 0) return GetObstacle(world_, taken, data);
        if (data.category == MapChipData.CATEGORY_TOWN_HALL && !CheckTownHallRing(data, endLocation_)) return Red("It needs a free strip<br>around it.");
        return GetShortage(1, data);
    }

    internal static string? GetShortage(int cells, MapChipData data) =>
        !CheckStock(cells, data)
            ? Red(data.category == MapChipData.CATEGORY_TOWN_HALL ? "Some districts give you one<br>when you wake them."
            : "None left. Ranks, studies<br>and draws bring more.")
        : CheckCost(cells, data, null, executesEvent: false) ? null
        : WarehouseSystem.FindLackOfRoom(Worlds.Instance.Main.GetSystem<TownSystem>().currentTown,
            data.facilityData.GetCosts(GetRequiredStock(cells, data))) is { } lack
        ? Red("The stores hold only <0>.", lack.Room + " " + Language.LT(Param.Names[lack.Material]))
            + (WarehouseSystem.DescribeWayOut(lack) is { } way ? "<br>" + way : "")
        : Red("Not enough material yet.");

    internal static string Red(string text, string? args = null) => "<co=d02010>" + Language.LT(text, args) + "</co>";

    /// <summary>
    /// What keeps a building from a place of which some cells are taken. If several things do, one that the player can't clear away is named.
    /// </summary>
    internal static string GetObstacle(World world, List<Vector2D<int>> taken, MapChipData data)
    {
        Vector2D<int> worst = taken.Find(cell => FindUnfitness(world, cell.x, cell.y, data) != null || !CanDemolish(world, cell.x, cell.y)) ?? taken[0];
        return GetObstacle(world, worst.x, worst.y, data);
    }

    /// <summary>What is wrong with a cell on which a chip can't stand.</summary>
    internal static string GetObstacle(World world, int xi, int yi, MapChipData data) =>
        FindUnfitness(world, xi, yi, data) ?? (MapSystem.GetMapChip(world.map, xi, yi, building: true)!.mapChip.data.name is not "" and var name
            ? Red(CanDemolish(world, xi, yi) ? "In the way: <0>.<br>Demolish clears it." : "In the way: <0>.", name) : Red("Something is in the way."));

    private static bool CanDemolish(World world, int xi, int yi) =>
        DestructSystem.CheckDestruct(world, xi, yi, MapSystem.GetMapChip(world.map, xi, yi, building: true)?.mapChip.data);

    /// <summary>Why a chip can't be placed on a cell. Null when the only reason is that something else stands there.</summary>
    private static string? FindUnfitness(World world, int xi, int yi, MapChipData data)
    {
        if (data.type == MapChipData.TYPE_ENTRANCE) return Red("Doors go into the fence,<br>not into a corner.");
        TownSystem towns = world.GetSystem<TownSystem>();
        if (MapSystem.GetMapChip(world.map, xi, yi, building: true) is not { isDestroyed: false, hasMapChip: true } target)
            return Red("Nothing can stand here.");
        if ((data.category == MapChipData.CATEGORY_LAND || !data.Check(MapChipData.FLAG_OUT_TERRITORY_OK)) && IsOutside(world, xi, yi))
            return Red(towns.townsCount == 0 ? "Found a town first. The rest<br>goes around it."
                : data.Check(MapChipData.FLAG_FLOOR_ONLY) ? InHouse : "Too far from the town:<br>come closer to its hall.");
        if (world.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi) || world.GetSystem<AreaSystem>().GetAreaState(xi, yi) != AreaData.STATE_EXPLORED)
            return Red("Too far yet: the fog<br>comes first.");
        if (target.hasConstruction) return Red("Somebody is building here.");
        if (data.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY)
            && Array.Find(Data.mapChipData, row => row?.facilityData.evolutionChipId == data.id) is { } old)
            return Red("It takes the place of this:<br><0>.", old.name);
        if (data.category is MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_TOWNHALL_BOUNDARY && towns.IsTownTerritory(xi, yi))
            return Red("Too near another town.");
        if (data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND))
        {
            if (towns.ContainsExpansionChip(xi, yi, containsConstruction: true)) return Red("Too near another one.");
            if (GetExpansion(xi, yi, data) is var gained && !MapSystem.CheckLocationInRange(world.map, gained.X, gained.Y, gained.Width, gained.Height))
                return Red("Too near the edge of the map:<br>go further inland.");
            if (!IsExpansionInTerritory(world, xi, yi, data)) return Red("Too near the fog: all the<br>land around must be awake.");
        }
        return FindUnfitGround(world, xi, yi, data, target.mapChip.data);
    }

    /// <summary>What is wrong with the ground.</summary>
    private static string? FindUnfitGround(World world, int xi, int yi, MapChipData data, MapChipData under)
    {
        Entity? land = LandSystem.GetLandHits(world, xi, yi);
        if ((data.Check(MapChipData.FLAG_WATER_ONLY) || data.category == MapChipData.CATEGORY_RECLAIM) && under.category != MapChipData.CATEGORY_WATER)
            return Red("It belongs on water.");
        if (data.type == MapChipData.TYPE_BARRIER_ENTRANCE) return Red("It goes into a hedge or wall,<br>not at an end or a corner.");
        if (data.Check(MapChipData.FLAG_FLOOR_ONLY))
        {
            if (under.type is not (MapChipData.TYPE_FLOOR or MapChipData.TYPE_FURNITURE)) return Red(InHouse);
            if (land?.land.isHouseSetupFinished != true) return Red("The house needs its front<br>door first.");
        }
        else if (data.Check(MapChipData.FLAG_LAND_ONLY))
        {
            if (under.type != MapChipData.TYPE_LAND) return Red("It belongs on a plot.");
        }
        else if (land != null) return Red(data.category == MapChipData.CATEGORY_LAND ? "Another plot is in the way." : "A plot is in the way.");
        if (under.category == MapChipData.CATEGORY_WATER) return Red("Too wet here.");
        if (data.category == MapChipData.CATEGORY_EXHIBITION_SHELF && Array.Find(Data.houseData, row => row?.shelfId == data.id) is { } museum
            && land?.land.houseData != museum) return Red("It belongs in this house:<br><0>.", museum.name);
        if (under.type != MapChipData.TYPE_FLOOR || CheckFurniture(land, data)) return null;
        if (MapChipData.IsShelfForStore(data.category) && land?.land is { } house && house.houseData.maxStoreShelfPlacementNums[house.size] == 0)
            return Red("Only shops have room for it.");
        return Red(data.category is MapChipData.CATEGORY_BED or MapChipData.CATEGORY_MONSTER_ROOM ? "No room for one more. Houses<br>on larger plots have some."
            : "No more of these fit into<br>this house.");
    }
}
