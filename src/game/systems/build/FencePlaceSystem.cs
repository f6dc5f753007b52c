/*
 * Puts a fence, post or barrier piece on map chips as they are placed, and keeps barriers drawn as
 * joined to the barriers beside them. Both placement events end in OnPlaceMapChips, which picks
 * the work by the chip's type. Each piece becomes a child of its chip, which is how later calls
 * find it again to turn a fence into a post or to change a barrier's frame. FenceRemoveSystem uses
 * GetBarrier and Join for the cells around destroyed chips. Nothing is remembered between calls:
 * neighbours are read from the map each time.
 */
namespace ecs;

/// <summary>Fences around plots and town halls, and barriers that join their neighbours.</summary>
public sealed class FencePlaceSystem(World world) : BaseSystem(world), IInitSystem
{
    /// <summary>Stands in place of a direction: the piece is a post at the end of a fence.</summary>
    public const int FENCE_END = 4;

    /// <summary>
    /// Equals 1 &lt;&lt; FENCE_END, so it is no direction's bit as long as no direction has the
    /// value 4. PlaceFences therefore finds no single side for it and sets a post.
    /// </summary>
    private const int Corner = 16;

    [NotSerialized] private MapComponent map_ => world_.map;

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<Entity>(EventType.PlaceMapChip, chip => OnPlaceMapChips([chip]));
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        if (!chips.Exists(HasFence)) return;
        List<Entity> barriers = [];
        HashSet<Entity> neighbors = [];
        foreach (Entity chip in chips)
        {
            if (!HasFence(chip)) continue;
            MapChipData data = chip.mapChip.data;
            if (data.type == MapChipData.TYPE_TOWNHALL_BOUNDARY) PlaceTownhallFence(chip);
            else if (data.type == MapChipData.TYPE_LAND_BOUNDARY) PlaceLandFence(chip);
            else if (data.type == MapChipData.TYPE_ENTRANCE) OpenFence(chip);
            else if (data.type == MapChipData.TYPE_BARRIER)
            {
                // Only barriers outside the batch are gathered, as those within it get their frame
                // from PlaceBarrier on their own turn. The set keeps an old barrier that touches
                // two new ones from being joined and animated twice.
                foreach (int dir in Direction.DIRECTIONS)
                    if (GetBarrier(chip, dir) is { } neighbor && !chips.Contains(neighbor)) neighbors.Add(neighbor);
                barriers.Add(PlaceBarrier(chip, GetJoinedSides(chip), data.wallData.img));
            }
        }
        foreach (Entity neighbor in neighbors) Join(neighbor);
        AddModifyAnimations(barriers);
    }

    /// <summary>Joins a barrier to those that stand beside it now, and to no others.</summary>
    internal void Join(Entity barrier)
    {
        if (ChangeBarrierFrame(barrier, GetJoinedSides(barrier)) is { } piece) ModifyAnimatinSystem.PopIn(piece);
    }

    private static bool HasFence(Entity chip) =>
        chip is { isDestroyed: false, hasMapChip: true } && chip.mapChip.data.type
            is MapChipData.TYPE_TOWNHALL_BOUNDARY or MapChipData.TYPE_LAND_BOUNDARY or MapChipData.TYPE_ENTRANCE or MapChipData.TYPE_BARRIER;

    private Entity? GetNeighbor(Entity chip, int dir) =>
        MapSystem.GetNeighborMapChip(map_, chip.cell.xi, chip.cell.yi, dir) is { isDestroyed: false, hasMapChip: true } neighbor ? neighbor : null;

    private Entity? GetBarrier(Entity chip, int dir) => GetBarrier(chip.cell.xi, chip.cell.yi, dir);

    /// <summary>
    /// Takes coordinates rather than a chip, so that FenceRemoveSystem can ask about the
    /// surroundings of a cell whose own chip is gone.
    /// </summary>
    internal Entity? GetBarrier(int xi, int yi, int dir) =>
        MapSystem.GetNeighborMapChip(map_, xi, yi, dir) is { isDestroyed: false, hasMapChip: true, mapChip.data.type: MapChipData.TYPE_BARRIER } barrier
            ? barrier : null;

    /// <summary>
    /// Builds one bit per side, and the sum serves directly as the barrier's frame: barriers in
    /// directions 0 and 2 give 1 | 4 = 5, none gives 0. The frames of the barrier drawing must
    /// follow this order of bits.
    /// </summary>
    private int GetJoinedSides(Entity barrier)
    {
        int sides = 0;
        foreach (int dir in Direction.DIRECTIONS)
            if (GetBarrier(barrier, dir) != null) sides |= 1 << dir;
        return sides;
    }

    /// <summary>The fence beside an entrance ends in a post.</summary>
    private void OpenFence(Entity entrance)
    {
        foreach (int dir in Direction.DIRECTIONS)
            if (GetNeighbor(entrance, dir) is { } neighbor && neighbor.mapChip.data.type == MapChipData.TYPE_LAND_BOUNDARY)
            {
                // Only the first land boundary in the order of DIRECTIONS becomes a post; the
                // return leaves a fence on the other side as it is.
                ChangeFenceDir(neighbor, FENCE_END);
                return;
            }
    }

    public void PlaceLandFence(Entity entity)
    {
        if (LandSystem.GetLandHits(world_, entity.cell.xi, entity.cell.yi) is not { } e) return;
        LandComponent land = e.land;
        (int x, int y, int right, int bottom) = (entity.cell.xi - land.xi, entity.cell.yi - land.yi, land.width - 1, land.height - 1);
        // Strictly between two corners. On a land of 5 by 4, right is 4 and bottom is 3: x = 0, y
        // = 2 gives the left side, while x = 0, y = 0 passes neither test and falls through to
        // Corner.
        bool betweenX = x > 0 && x < right, betweenY = y > 0 && y < bottom;
        int side = x == 0 && betweenY ? 1 << Direction.LEFT
            : y == 0 && betweenX ? 1 << Direction.UP
            : x == right && betweenY ? 1 << Direction.RIGHT
            : y == bottom && betweenX ? 1 << Direction.DOWN
            : Corner;
        AddModifyAnimations(PlaceFences(entity, side, GetFenceImgId(e), adjustDepth: false));
    }

    public void PlaceTownhallFence(Entity entity)
    {
        // A side counts as outside only if a live chip of another kind lies there, so a side
        // without a chip adds no bit.
        int outside = 0;
        foreach (int dir in Direction.DIRECTIONS)
            if (GetNeighbor(entity, dir) is { } neighbor
                && neighbor.mapChip.data.type is not (MapChipData.TYPE_TOWNHALL_BOUNDARY or MapChipData.TYPE_BUILDING or MapChipData.TYPE_CONSTRUCTION))
                outside |= 1 << dir;
        if (MapSystem.GetMapChip(map_, entity.cell.xi, entity.cell.yi, building: true) is not { isDestroyed: false } chip) return;
        // The old children go before the new piece is made; otherwise a repeated call would stack
        // pieces, of which GetPiece finds just the first.
        MapSystem.DestroyChildren(chip);
        AddModifyAnimations(PlaceFences(chip, outside, ResWall.Images.TownHallFence, adjustDepth: true));
    }

    /// <summary>Places a single piece: a fence if one side is open, a post if several are, nothing if none is.</summary>
    public IEnumerable<Entity> PlaceFences(Entity e, int directions, int imgId, bool adjustDepth)
    {
        // As an iterator, the method creates nothing until its result is walked, which
        // AddModifyAnimations does for the callers here. Whoever drops the result gets no fence.
        if (directions <= 0) yield break;
        // Two open sides, such as 1 | 2 = 3, equal no single 1 << dir, so the index is -1 and a
        // post is set. A match yields the index, not the direction itself, so DIRECTIONS must hold
        // each direction at the index of the same value.
        int dir = Array.FindIndex(Direction.DIRECTIONS, dir => directions == 1 << dir);
        yield return PlaceFence(e, dir == -1 ? FENCE_END : dir, imgId, adjustDepth);
    }

    public Entity PlaceFence(Entity e, int dir, int imgId, bool adjustDepth) =>
        Attach(e, world_.CreateWall(e.cell.xi, e.cell.yi, e.mapChip.data.height, AppData.RSRES_WALL, ResWall.LandFence, imgId, map_.stepX, map_.stepZ, dir,
            adjustDepth));

    public Entity PlaceBarrier(Entity e, int frame, int imgId) =>
        Attach(e, world_.CreateBarrier(e.cell.xi, e.cell.yi, e.mapChip.data.height, AppData.RSRES_WALL, ResWall.Barrier, frame, imgId, map_.stepX, map_.stepZ));

    private static Entity Attach(Entity chip, Entity piece)
    {
        CellSystem.AddChild(chip, piece);
        return piece;
    }

    /// <summary>
    /// Fences and barriers share the wall resource, so this finds either kind; the chip's type
    /// tells which one it is.
    /// </summary>
    private static Entity? GetPiece(Entity mapChip) =>
        mapChip.cell.children.Find(child => child is { isDestroyed: false, hasSeb: true } && child.seb.res == AppData.RSRES_WALL);

    public static void ChangeFenceDir(Entity mapChip, int dir)
    {
        // The layer of the drawing selects the side, or the post for FENCE_END. Without a piece on
        // the chip nothing happens, so the fence must be placed before it can be turned.
        if (GetPiece(mapChip) is { } fence) fence.seb.layer = dir;
    }

    public static Entity? ChangeBarrierFrame(Entity mapChip, int frame)
    {
        Entity? barrier = GetPiece(mapChip);
        if (barrier != null) barrier.seb.frame = frame;
        return barrier;
    }

    public static int GetFenceImgId(Entity land) => land.land.houseData.fenceId is var fence and not -1 ? Data.wallData[fence].img : -1;

    private static void AddModifyAnimations(IEnumerable<Entity> fences)
    {
        int frame = 0;
        // The first piece is passed 0, the next -1, then -2, so the pieces of one batch each have
        // their own start frame.
        foreach (Entity fence in fences) AddModifyAnimation(fence, frame--);
    }

    private static void AddModifyAnimation(Entity fence, int frame) => ModifyAnimatinSystem.PopIn(fence, frame);
}
