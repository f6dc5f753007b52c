/*
 * Draws the placing tool's hints over the map for the chip it holds. NeedsDrawDynamic has to be
 * true before DrawDynamic runs, since that reads mapChipData_ without a null check. DrawDynamic
 * marks the cells of the current range, adds a preview of the chip if enough cells are free, then
 * what the pointer hovers over, and last the extras that depend on the chip's category, such as
 * its reach or lines to related facilities. Most cell marks go through DrawInCells, which turns
 * cells into screen positions and hands each callback the chip that stands there. CheckPlace
 * decides between free and taken, as it does when PlaceChip lays the chip.
 */
namespace ecs;

// Marks on the map: which cells are free, what the chip will look like there, and what it will belong to.
public sealed partial class ChipPlaceSystem
{
    /// <param name="chip">What stands on the cell.</param>
    public delegate void DrawCellMethod(Graphics g, int x, int y, Entity? chip);

    public bool NeedsDrawDynamic() => enabled_ && mapChipData_ != null;

    public void DrawDynamic(Graphics g)
    {
        MapChipData data = mapChipData_!;
        // In confirm mode the chip stays where it was put down, otherwise it follows the end
        // location. The preview, the town hall ring and the area below all start from this cell.
        Vector2D<int> origin = isConfirmMode ? startLocation_ : endLocation_;
        MarkPossibleEntrances(g, data);
        List<Vector2D<int>> range = GetRange();
        MarkCells(g, range, data);
        // The count is compared with the cells one whole chip needs: a chip of size 2 × 2 with
        // units of 1 × 1 needs 4, so a single taken cell hides its preview.
        List<Vector2D<int>> free = GetFreeRange();
        // Of a row, the preview shows only the pieces that can be laid. The marks of the other cells stay red.
        if (free.Count >= data.sizeWidth * data.unitWidth * data.sizeHeight * data.unitHeight)
            DrawPreview(g, world_, IsDragChip(data) ? free : range, origin, data, dir_);
        DrawBelowMouse(g, data);
        if (BaseWallSystem.IsEntrance(data)) WarnOfBlockedEntrances(g, range);
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) MarkTownHallRing(g, data, origin);
        // The area grows by the reach on both sides. A chip 2 cells wide with a reach of 3 gets an
        // area that starts 3 cells before the origin and is 2 + 2 · 3 = 8 wide.
        int reach = data.facilityData.validRange;
        if (data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) && reach > 0)
            world_.GetSystem<TownAreaRenderSystem>().DrawArea(g, origin.x - reach, origin.y - reach, data.sizeWidth + 2 * reach, data.sizeHeight + 2 * reach,
                map_.stepX, map_.stepZ);
        if (data.category is MapChipData.CATEGORY_WASTELAND_GUIDE or MapChipData.CATEGORY_EXPEDITION_HUT)
            DrawBallLinesTo(g, reach - 2, [MapChipData.CATEGORY_BARRIER_ENTRANCE]);
        else if (data.category == MapChipData.CATEGORY_SIGNBOARD)
        {
            DrawBallLinesTo(g, reach - 2, WaypointNeighborCategories);
            MarkWaypoints(g);
        }
    }

    /// <summary>Shows where a click would put what the tool holds, or the end of a line that was begun.</summary>
    private void DrawBelowMouse(Graphics g, MapChipData data)
    {
        if (isConfirmMode || FollowsFence || apdat_.frmGame.HoveredPlace is not { } point) return;
        var cell = new Vector2D<int>(Coordinate.IsometricToCellLocation(point.x, point.y, map_.stepX, map_.stepZ));
        // While a line is being drawn, its start goes into Snap too, so that the hovered end is
        // fitted to that line and not just to the pointer.
        Vector2D<int> origin = Snap(world_, data, cell, dir_, isRangeMode_ ? startLocation_ : null);
        List<Vector2D<int>> there = CellUtil.GetRange(isRangeMode_ ? GetDraggedRect(data, startLocation_, origin) : GetRect(data, origin), dir_);
        // Nothing is drawn if it would repeat the marks of the current range: in range mode when
        // the snapped end equals the present one, otherwise when the hovered cell already lies in
        // the range.
        if (isRangeMode_ ? (origin.x, origin.y) == (endLocation_.x, endLocation_.y) : GetRange().Exists(c => (c.x, c.y) == (cell.x, cell.y))) return;
        List<Vector2D<int>> free = there.FindAll(c => CheckPlace(world_, c.x, c.y, dir_, data));
        // A line may show just its free pieces, while a single chip appears whole or not at all.
        if (isRangeMode_ || free.Count == there.Count) DrawPreview(g, world_, free, origin, data, dir_);
        DrawInCells(g, world_, there, (_, x, y, chip) =>
        {
            // Taken cells are told apart in range mode alone; a single chip gets outlines on all
            // its cells, and the missing preview shows that it doesn't fit. The chip's cell is
            // compared because x and y are screen positions here.
            if (chip.IsAlive())
                CellMark.Draw(g, x, y - MapSystem.GetHeight(chip),
                    isRangeMode_ && !free.Exists(c => (c.x, c.y) == (chip.cell.xi, chip.cell.yi)) ? CellMark.Taken : CellMark.Outline);
        });
    }

    /// <summary>
    /// The callback gets the cell's position on the screen at ground level, with the camera already
    /// taken off, so callers subtract heights themselves. The chip may be null or destroyed, and
    /// each callback that reads it has to test that first.
    /// </summary>
    public static void DrawInCells(Graphics g, World world, IEnumerable<Vector2D<int>> cells, DrawCellMethod drawFunc)
    {
        PositionComponent camera = world.camera.position;
        foreach (Vector2D<int> cell in cells)
        {
            Vector2D<int> pos = Coordinate.CellLocationToIsometric(cell.x, cell.y, world.map.stepX, world.map.stepZ);
            drawFunc(g, pos.x - (int)camera.x, pos.y - (int)camera.y, MapSystem.GetMapChip(world.map, cell.x, cell.y, building: true));
        }
    }

    /// <summary>Whether a door or a gate can stand on a cell, turned as the fence there wants it.</summary>
    internal bool CanPlaceEntrance(int x, int y, MapChipData data)
    {
        // Both orientations are tried, whichever way the tool is turned now, and one that fits is
        // enough.
        Rect land = GetSpecifiedLand();
        return CheckPlace(world_, x, y, Direction.UP, data, land, constructionEnd: false)
            || CheckPlace(world_, x, y, Direction.RIGHT, data, land, constructionEnd: false);
    }

    private void MarkPossibleEntrances(Graphics g, MapChipData data)
    {
        // A door is looked for along the edge of the chosen land, without its corners, and nothing
        // is marked while no living land is chosen. A gate belongs to no land, so every barrier on
        // the map is tested instead.
        if (data.type == MapChipData.TYPE_ENTRANCE && specifiedLand is { isDestroyed: false } e)
            DrawInCells(g, world_, CellUtil.GetRect(e.land.xi, e.land.yi, e.land.width, e.land.height, excludeCorner: true).Where(cell =>
                MapSystem.GetMapChip(map_, cell.x, cell.y, building: true) is { isDestroyed: false, hasMapChip: true } chip
                && chip.mapChip.data.type == MapChipData.TYPE_LAND_BOUNDARY && CanPlaceEntrance(cell.x, cell.y, data)),
                (_, x, y, _) => CellMark.Draw(g, x, y, CellMark.Possible));
        else if (data.type == MapChipData.TYPE_BARRIER_ENTRANCE)
            foreach (Entity barrier in world_.GetSubSet(Filter.And(ComponentType.MapChip, ComponentType.Facility)))
                if (barrier.mapChip.data.type == MapChipData.TYPE_BARRIER && CanPlaceEntrance(barrier.cell.xi, barrier.cell.yi, data))
                {
                    Pos pos = AppData.ToScreenPos(world_, barrier.cell.xi, barrier.cell.yi, map_.stepX, map_.stepZ);
                    CellMark.Draw(g, pos.x, pos.y, CellMark.Possible);
                }
    }

    /// <summary>How opaque the preview of a chip is, of 255: the ground shows through, but one sees which way the chip faces.</summary>
    private const int PreviewShare = 192;

    /// <summary>The chip itself, a little transparent.</summary>
    internal static void DrawPreview(Graphics g, World world, IEnumerable<Vector2D<int>> range, Vector2D<int> origin, MapChipData data, int dir)
    {
        // Barriers need pictures that depend on their neighbours, so they take a path of their
        // own.
        if (data.type == MapChipData.TYPE_BARRIER)
        {
            DrawBarrierPreview(g, world, [.. range], data);
            return;
        }
        if (apdat_.GetResourceManager(data.res) is not { } resource) return;
        bool large = data.sizeWidth > 1 || data.sizeHeight > 1;
        DrawInCells(g, world, range, (_, x, y, chip) =>
        {
            if (chip is not { isDestroyed: false, hasMapChip: true }) return;
            // A large chip is one picture, drawn from its lower right cell, the same cell that
            // PlaceOn uses. With its origin at (4, 7) and a size of 2 × 2, the cell (5, 8) draws
            // it and the other three are skipped.
            if (large && (chip.cell.xi != origin.x + data.sizeWidth - 1 || chip.cell.yi != origin.y + data.sizeHeight - 1)) return;
            // The weights of picture and ground add up to 255, here 192 and 63, which keeps the
            // brightness level. The mode has to be popped again before the callback ends, or later
            // drawing would inherit it.
            g.PushRenderMode(Graphics.OP_ADD, PreviewShare, 255 - PreviewShare);
            int height = MapSystem.GetHeight(chip);
            // A stacked building lists its upper parts in facility.chips, from bottom to top. Each
            // part is drawn at the height reached so far: on ground of height 10, a first storey
            // of 16 puts the second one at 26.
            MapChipData[] storeys = data.facilityData is { combinatoin: FacilityData.COMBINATION_STACK } facility
                ? [data, .. facility.chips.Select(id => Data.mapChipData[id])] : [data];
            foreach (MapChipData storey in storeys)
            {
                resource.DrawSebImg(g, x, y - height, storey.seb, 0, storey.img, storey.rotation != MapChipData.ROTATION_NONE ? dir : 0,
                    anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
                height += storey.height;
            }
            // By now the height includes the gate itself, so its doors are drawn from the top of
            // the stack.
            if (data.type == MapChipData.TYPE_BARRIER_ENTRANCE)
                foreach ((Entity _, int facing, bool isDouble) in world.GetSystem<WallPlaceSystem>().GetGateDoors(chip.cell.xi, chip.cell.yi, dir))
                    apdat_.resWall.DrawSebImg(g, x, y - height, ResWall.Doors + facing, isDouble ? 0 : 1, data.wallData.img, layer: 0,
                        anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            g.PopRenderMode();
        });
    }

    /// <summary>The previewed pieces of a hedge or wall are drawn joined to one another, and to those that stand beside them already.</summary>
    private static void DrawBarrierPreview(Graphics g, World world, List<Vector2D<int>> range, MapChipData data)
    {
        if (apdat_.GetResourceManager(AppData.RSRES_WALL) is not { } resource) return;
        FencePlaceSystem fences = world.GetSystem<FencePlaceSystem>();
        DrawInCells(g, world, range, (_, x, y, chip) =>
        {
            if (chip is not { isDestroyed: false, hasMapChip: true, cell: var cell }) return;
            // Each direction in which a piece joins sets one bit, and the sum selects the picture.
            // Joins in directions 1 and 2 give 2 + 4 = 6. Cells of the preview count as well as
            // standing barriers, because the previewed ones aren't on the map yet.
            int sides = 0;
            foreach (int dir in Direction.DIRECTIONS)
                if (Direction.OFFSETS[dir] is var beside && range.Exists(other => (other.x, other.y) == (cell.xi + beside.x, cell.yi + beside.y))
                    || fences.GetBarrier(cell.xi, cell.yi, dir) != null) sides |= 1 << dir;
            g.PushRenderMode(Graphics.OP_ADD, PreviewShare, 255 - PreviewShare);
            resource.DrawSebImg(g, x, y - MapSystem.GetHeight(chip) - data.height, ResWall.Barrier, sides, data.wallData.img,
                anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            g.PopRenderMode();
        });
    }

    private void MarkCells(Graphics g, List<Vector2D<int>> range, MapChipData data) => DrawInCells(g, world_, range, (_, x, y, chip) =>
    {
        if (chip is not { isDestroyed: false, hasMapChip: true }) return;
        (int xi, int yi) = (chip.cell.xi, chip.cell.yi);
        // The first unit of a line keeps its own mark, whether its cells are free or not. With the
        // start at (5, 5) and a unit of 2 × 1, these are the cells (5, 5) and (6, 5).
        bool first = isRangeMode_ && xi >= startLocation_.x && xi < startLocation_.x + data.unitWidth && yi >= startLocation_.y
            && yi < startLocation_.y + data.unitHeight;
        // For a door, all pieces of the fence that it can replace are marked already. So the piece under the cursor gets another mark.
        bool isFree = CheckPlace(xi, yi), isChosen = first || isFree && data.type == MapChipData.TYPE_ENTRANCE;
        CellMark.Draw(g, x, y - chip.mapChip.data.height, isChosen ? CellMark.First : isFree ? CellMark.Free : CellMark.Taken);
    });

    private void WarnOfBlockedEntrances(Graphics g, List<Vector2D<int>> range)
    {
        foreach (Vector2D<int> cell in range)
        {
            // Cells where the entrance can't be placed are passed over, as they already carry the
            // mark for taken.
            if (!CheckPlace(cell) || !IsWalledIn(cell)) continue;
            Pos pos = AppData.ToScreenPos(world_, cell.x, cell.y, map_.stepX, map_.stepZ);
            // The balloon hops by one pixel each time frame_ has grown by ten.
            FukidashiSystem.DrawFukidashi(g, pos.x, pos.y - 4 - frame_ / 10 % 2, Language.LT("通れない"), AppData.ColorOrange, 9);
        }
    }

    /// <summary>Whether nobody could reach an entrance on this cell.</summary>
    private bool IsWalledIn(Vector2D<int> cell)
    {
        LandSystem lands = world_.GetSystem<LandSystem>();
        Entity? own = lands.SearchLand(cell.x, cell.y);
        // One open side is enough to reach the entrance. A side without a living chip counts as
        // open too.
        return Array.TrueForAll(Direction.DIRECTIONS, dir => Blocks(MapSystem.GetNeighborMapChip(map_, cell.x, cell.y, dir)));

        // Roads and plain terrain let people through, but water blocks although it may be of a
        // terrain type. A fence blocks if it lies on the same land as the entrance; other
        // buildings and objects block wherever they belong.
        bool Blocks(Entity? neighbor) => neighbor is { isDestroyed: false, hasMapChip: true } && neighbor.mapChip.data is var data
            && data.type != MapChipData.TYPE_ROAD
            && (data.category == MapChipData.CATEGORY_WATER || data.type is not (MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY))
            // The fence of the house next door is no obstacle: people walk along it.
            && (data.type != MapChipData.TYPE_LAND_BOUNDARY || lands.SearchLand(neighbor.cell.xi, neighbor.cell.yi) == own);
    }

    private void MarkTownHallRing(Graphics g, MapChipData data, Vector2D<int> origin)
    {
        var boundary = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWNHALL_BOUNDARY);
        foreach (Vector2D<int> cell in GetTownHallRing(data, origin))
        {
            Pos pos = AppData.ToScreenPos(world_, cell.x, cell.y, map_.stepX, map_.stepZ);
            // The ring's cells are tested for the boundary chip, not for the hall, whose own cells
            // MarkCells has dealt with.
            CellMark.Draw(g, pos.x, pos.y, CheckPlace(world_, cell.x, cell.y, dir_, boundary) ? CellMark.Free : CellMark.Taken);
        }
    }

    /// <summary>
    /// Facilities still under construction are included, so a line can lead to one before it's
    /// finished.
    /// </summary>
    private void DrawBallLinesTo(Graphics g, int radius, int[] categories) => DrawBallLines(g, endLocation_.x, endLocation_.y,
        MapSystem.GetMapChipsOfCategoriesInRadius(world_, endLocation_.x, endLocation_.y, radius, categories, excludeLocations: null, excludeLands: null,
            includesConstruction: true));

    private void MarkWaypoints(Graphics g)
    {
        foreach ((Entity facility, bool hasNeighbor) in waypointFacilityStates_)
        {
            // The stored states can outlast a facility, so destroyed ones are skipped here.
            if (facility.isDestroyed) continue;
            Pos pos = AppData.ToScreenPos(facility, offsetsByCamera: true);
            if (!apdat_.IsInOffscreen(pos.x, pos.y, 48, 48)) continue;
            // The strength swings between 128 and 255 and repeats after 18 counts, as 18 · 20 =
            // 360 degrees. At count 0 it is 63 + 128 = 191. The ground keeps its full weight of
            // 255, so the mark glows on top of it.
            g.PushRenderMode(Graphics.OP_ADD, (int)((MathF.Sin(20 * loopCounter_ % 360 * MathF.PI / 180) + 1) * 0.5f * 127) + 128, 255);
            CellMark.Draw(g, pos.x, pos.y, hasNeighbor ? CellMark.Possible : CellMark.Taken);
            g.PopRenderMode();
        }
    }

    public static void DrawBallLines(Graphics g, int xi, int yi, IEnumerable<Entity> chips)
    {
        foreach (Entity chip in chips)
        {
            MapComponent map = chip.world.map;
            Pos from = AppData.ToScreenPos(chip.world, xi, yi, map.stepX, map.stepZ), to = AppData.ToScreenPos(chip, offsetsByCamera: true);
            // With a loop counter fixed at 0 the balls stand still, and their number follows from
            // the distance.
            DrawBallLine(g, from.x, from.y, to.x, to.y, 0, 0, 0, ballsNum: 0, loopCounter: 0, ballsNumRate: 100, fades: true);
        }
    }

    /// <summary>Balls that wander from one point to another.</summary>
    /// <param name="ballsNum">0 for as many as fit the distance.</param>
    /// <param name="fades">Whether the first ball appears and the last one vanishes on the way.</param>
    public static void DrawBallLine(Graphics g, int sx, int sy, int ex, int ey, int offX, int offY, int frame, int ballsNum, int loopCounter, int ballsNumRate,
        bool fades)
    {
        // One ball is reckoned for each full 20 pixels, scaled by the rate in percent: 200 pixels
        // at 100 give 10. The loop below draws one fewer, 9 here, so a distance under 40 pixels at
        // that rate shows none.
        if (ballsNum == 0) ballsNum = Math.Max(ballsNumRate * ((int)MathF.Sqrt((ex - sx) * (ex - sx) + (ey - sy) * (ey - sy)) / 20) / 100, 1);
        int n = ballsNum - 1, step = loopCounter % 10;
        for (int k = 1; k <= n; k++)
        {
            // The way is cut into n stretches, and ball k covers the stretch from point k − 1 to
            // point k in ten steps. When step falls back to 0, ball k + 1 starts where ball k was
            // heading, so the row seems to flow on without a jump.
            float x = Graph.Easing((float)Graph.Easing(sx, ex, n, k - 1), Graph.Easing(sx, ex, n, k), 10f, step);
            float y = Graph.Easing((float)Graph.Easing(sy, ey, n, k - 1), Graph.Easing(sy, ey, n, k), 10f, step);
            // If there is a single ball, it counts as the first and fades in, without fading out.
            int strength = !fades ? 255 : k == 1 ? Graph.Easing(0, 255, 10, step, 100) : k == n ? Graph.Easing(255, 0, 10, step, 156) : 255;
            // Push and pop hang on the same unchanged value, so they stay paired; a fully opaque
            // ball needs neither.
            if (strength < 255) g.PushRenderMode(Graphics.OP_ADD, strength, 255 - strength);
            apdat_.resGame.DrawSeb(g, offX + x, offY + y, ResGame.LinkBall, frame);
            if (strength < 255) g.PopRenderMode();
        }
    }
}
