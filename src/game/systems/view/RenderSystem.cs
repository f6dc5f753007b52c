namespace ecs;

/// <summary>Turns what is visible into entries of the draw list, each with its depth.</summary>
[NotSerialized]
public sealed partial class RenderSystem : BaseSystem, IInitSystem, ILateUpdateSystem
{
    public delegate int CalcDepth(int x, int y, int z, int xi, int yi, int mapWidth, int extraDepth, int add);

    /// <summary>Lifts balloons and gauges above the world.</summary>
    public const int UI_RENDER_DEPTH = 9999999;

    private const int CellDepth = 100;
    /// <summary>People and things that move are drawn over the chip below them, but not over the walls of the next cell.</summary>
    private const int OnChipDepth = 30;
    private const int HalfBodyWidth = 10;

    public static int extraDepthRate_ = 100;

    private MapComponent map_ = null!;

    public RenderSystem(World world) : base(world) =>
        calcDepth = (x, y, z, xi, yi, mapWidth, extraDepth, add) => (xi + yi * mapWidth) * CellDepth + x + y + z + extraDepth + add;

    public CalcDepth calcDepth { get; set; }

    public ViewType viewType { get; set; }

    /// <summary>Where a fight shows a point of its ground (x, z) on the screen. Null in worlds that show it in the usual isometric way.</summary>
    public Func<float, float, Pos>? stage { get; set; }

    /// <summary>In a fight that's seen from the side: how far down the screen the ground lies.</summary>
    public int offsetY { get; set; }

    public void Init(World world) => map_ = world.map;

    public bool NeedsLateUpdate() => enabled_;

    public void LateUpdate()
    {
        if (stepping_.Count > 0 && GetLook() != look_) apdat_.frmGame.UpdateStaticRender();
        List(AppData.ZSOP_TYPE_DYNAMIC);
    }

    /// <summary>Lists what stands still, whenever its layer is drawn anew.</summary>
    public void ListStatics()
    {
        apdat_.zsortObjectSizes_[AppData.ZSOP_TYPE_STATIC] = 0;
        stepping_.Clear();
        List(AppData.ZSOP_TYPE_STATIC);
        look_ = GetLook();
    }

    /// <summary>The sprites that move in step, as those of water do: between two steps they stand still.</summary>
    private readonly HashSet<Seb> stepping_ = [];
    private int look_;

    private int GetLook()
    {
        var look = new HashCode();
        foreach (Seb seb in stepping_) look.Add(seb.GetLook(seb.GetCurFrame()));
        return look.ToHashCode();
    }

    private void List(int type)
    {
        darkness_ = world_.GetSystem<MapChipColorSystem>()?.Darkness ?? 0;
        foreach (Entity e in world_.visibleEntities_)
            try
            {
                if (GetListType(e) == type) InsertZSortObject(e);
            }
            catch (Exception error)
            {
                // An entity that can't be drawn mustn't keep the others from being drawn.
                Log.Error("[RenderSystem] Error entity ID : " + e.id, error);
            }
    }

    public Pos ToScreenPos(float x, float y, float z, bool offsetsByCamera)
    {
        Pos pos = viewType switch
        {
            ViewType.Isometric when stage?.Invoke(x, z) is { } ground => new Pos(ground.x, ground.y - (int)y),
            ViewType.Isometric => new Pos((int)(x - z), (int)((x + z) * 0.5f - y)),
            ViewType.Side => new Pos((int)(z - 0.5f * x), (int)(x - y + offsetY)),
            _ => new Pos(0, 0),
        };
        if (!offsetsByCamera) return pos;
        PositionComponent camera = world_.camera.position;
        return new Pos(pos.x - (int)camera.x, pos.y - (int)camera.y);
    }

    /// <summary>What stands still is drawn into the still layer, if the player has chosen so.</summary>
    private int GetListType(Entity e) => apdat_.sysSave.ints![AppData.SYSSAVEI_DRAW] != 0
        && !(e.hasSyncAnimation && viewType == ViewType.Side || e.hasAnimation || e.hasSpeed || e.hasModifyAnimation || e.hasConstruction
            || e.hasFukidashi || e.hasGauge)
        ? AppData.ZSOP_TYPE_STATIC : AppData.ZSOP_TYPE_DYNAMIC;

    private void UpdateDepth(Entity e)
    {
        PositionComponent p = e.position;
        (int x, int y, int z, int xi, int yi, int add) = ((int)p.x, (int)p.y, (int)p.z, e.cell.xi, e.cell.yi, 0);
        if (e.hasSpeed)
        {
            // Whoever walks from one cell to the next counts as standing on the closer one, so that neither cell's wall is drawn over them.
            (xi, yi) = ((x + map_.stepX / 2) / map_.stepX, (z + map_.stepZ / 2) / map_.stepZ);
            if (MapSystem.GetMapChipBuild(map_, xi, yi) is { isDestroyed: false, hasMapChipRect: true, cell.parent: not null } chip)
                (xi, yi) = GetFrontCell(chip.mapChipRect, x, z);
            add = OnChipDepth;
        }
        if (e.hasFukidashi || e.hasGauge) add = UI_RENDER_DEPTH;
        int depth = calcDepth(x, y, z, xi, yi, map_.width, e.depth.extra * extraDepthRate_ / 100, add);
        e.depth.depth = e.hasMapChip && IsFlat(e) ? depth / 2 : depth;
    }

    /// <summary>
    /// Somebody on a large chip is drawn as if they stood on this cell of its front edge: over the chip, but behind whatever stands in front of the chip.
    /// </summary>
    private (int Xi, int Yi) GetFrontCell(MapChipRectComponent rect, int x, int z)
    {
        (int right, int bottom) = (rect.xi + rect.width - 1, rect.yi + rect.height - 1);
        // How far to the right of the chip's front corner somebody stands. To the left of it the number is negative.
        int aside = x - z - (right - bottom) * map_.stepX;
        int strips = Math.Max(Math.Abs(aside) - HalfBodyWidth, 0) / map_.stepX;
        return aside < 0 ? (Math.Max(right - strips, rect.xi), bottom) : (right, Math.Max(bottom - strips, rect.yi));
    }

    /// <summary>
    /// Whether a chip is flat, like ground and roads. Flat chips are drawn below all that stands on the map: otherwise the next cell's floor would cut off
    /// people's feet.
    /// </summary>
    public static bool IsFlat(Entity chip) => chip.cell.parent == null
        || chip.mapChip.data.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY or MapChipData.TYPE_TOWNHALL_BOUNDARY
            or MapChipData.TYPE_ROAD
        || chip.mapChip.data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE);

    public void InsertZSortObject(Entity e)
    {
        if (e.hasInvisible || !e.hasPosition || !e.hasSeb || !e.hasDepth) return;
        if (e.hasCell) UpdateDepth(e);
        SebComponent sprite = e.seb;
        if (IsOut(sprite) || apdat_.GetResourceManager(sprite.res) is not { } resource || (uint)sprite.id >= (uint)resource.seb.Length) return;
        Seb seb = resource.seb[sprite.id];
        int frame = e.hasSyncAnimation ? seb.GetCurFrame() : sprite.frame, layers = seb.GetLayersNum();
        if (e.hasSyncAnimation && GetListType(e) == AppData.ZSOP_TYPE_STATIC) stepping_.Add(seb);
        if (frame >= seb.GetMaxFrame())
        {
            if (Config.DEBUG) Log.Info($"Frame is out of range. frame = {frame}, maxFrame = {seb.GetMaxFrame()}, Entity ID = {e.id}");
            frame = seb.GetMaxFrame() - 1;
        }
        Pos pos = ToScreenPos(e.position.x, e.position.y, e.position.z, offsetsByCamera: false);
        if (darkness_ > 0 && IsLamp(e)) InsertLight(e, GetListType(e), pos);
        var drawing = new Drawing(this, e, pos, seb, frame);
        if (sprite.layers is [-1])
            for (int layer = 0; layer < layers; layer++) drawing.InsertLayer(layer);
        else
            foreach (int layer in sprite.layers)
                if (layer >= 0 && layer < layers) drawing.InsertLayer(layer);
    }
}
