namespace ecs;

/// <summary>Turns what is visible into entries of the draw list, each with its depth.</summary>
[NotSerialized]
public sealed partial class RenderSystem : BaseSystem, IInitSystem, ILateUpdateSystem
{
    public delegate int CalcDepth(int x, int y, int z, int xi, int yi, int mapWidth, int extraDepth, int add);

    /// <summary>Lifts balloons and gauges above the world.</summary>
    public const int UI_RENDER_DEPTH = 9999999;

    public static int extraDepthRate_ = 100;

    private MapComponent map_ = null!;

    public RenderSystem(World world) : base(world) =>
        calcDepth = (x, y, z, xi, yi, mapWidth, extraDepth, add) => (xi + yi * mapWidth) * 100 + x + y + z + extraDepth + add;

    public CalcDepth calcDepth { get; set; }

    public ViewType viewType { get; set; }

    /// <summary>Where a world shows the points of its ground (x, z), if not where they lie.</summary>
    public Func<float, float, Pos>? stage { get; set; }

    /// <summary>The ground line of the side view.</summary>
    public int offsetY { get; set; }

    public void Init(World world) => map_ = world.map;

    public bool NeedsLateUpdate() => enabled_;

    public void LateUpdate()
    {
        foreach (Entity e in world_.visibleEntities_)
            try
            {
                InsertZSortObject(e);
            }
            catch (Exception error)
            {
                // One that can't be drawn must not hide the others.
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
    private static int GetListType(Entity e) => apdat_.sysSave.ints![AppData.SYSSAVEI_DRAW] != 0
        && !(e.hasSyncAnimation || e.hasAnimation || e.hasSpeed || e.hasModifyAnimation || e.hasConstruction || e.hasFukidashi || e.hasGauge)
        ? AppData.ZSOP_TYPE_STATIC : AppData.ZSOP_TYPE_DYNAMIC;

    private void UpdateDepth(Entity e)
    {
        PositionComponent p = e.position;
        (int x, int y, int z, int xi, int yi, int add) = ((int)p.x, (int)p.y, (int)p.z, e.cell.xi, e.cell.yi, 0);
        if (e.hasSpeed)
        {
            (xi, yi) = ((x + 4 + map_.stepX / 2) / map_.stepX, (z + 4 + map_.stepZ / 2) / map_.stepZ);
            // Whoever stands on a large chip is in front of all of it.
            if (MapSystem.GetMapChipBuild(map_, xi, yi) is { isDestroyed: false, hasMapChipRect: true } chip)
            {
                (xi, yi) = (chip.mapChipRect.xi + chip.mapChipRect.width - 1, chip.mapChipRect.yi + chip.mapChipRect.height - 1);
                add = 100;
            }
        }
        if (e.hasFukidashi || e.hasGauge) add = UI_RENDER_DEPTH;
        int depth = calcDepth(x, y, z, xi, yi, map_.width, e.depth.extra * extraDepthRate_ / 100, add);
        e.depth.depth = e.hasMapChip && IsFlat(e.mapChip.data) ? depth / 2 : depth;
    }

    private static bool IsFlat(MapChipData data) =>
        data.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY or MapChipData.TYPE_TOWNHALL_BOUNDARY or MapChipData.TYPE_ROAD
        || data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE);

    public void InsertZSortObject(Entity e)
    {
        if (e.hasInvisible || !e.hasPosition || !e.hasSeb || !e.hasDepth) return;
        if (e.hasCell) UpdateDepth(e);
        SebComponent sprite = e.seb;
        if (apdat_.GetResourceManager(sprite.res) is not { } resource || (uint)sprite.id >= (uint)resource.seb.Length) return;
        Seb seb = resource.seb[sprite.id];
        int frame = e.hasSyncAnimation ? seb.GetCurFrame() : sprite.frame, layers = seb.GetLayersNum();
        if (frame >= seb.GetMaxFrame())
        {
            if (Config.DEBUG) Log.Info($"Frame is out of range. frame = {frame}, maxFrame = {seb.GetMaxFrame()}, Entity ID = {e.id}");
            frame = seb.GetMaxFrame() - 1;
        }
        var drawing = new Drawing(this, e, ToScreenPos(e.position.x, e.position.y, e.position.z, offsetsByCamera: false), seb, frame);
        if (sprite.layers is [-1])
            for (int layer = 0; layer < layers; layer++) drawing.InsertLayer(layer);
        else
            foreach (int layer in sprite.layers)
                if (layer >= 0 && layer < layers) drawing.InsertLayer(layer);
    }
}
