namespace ecs;

/// <summary>Knows what is on each cell, and finds in each frame what the screen can show.</summary>
public sealed class CellCullingSystem(World world) : BaseSystem(world), IInitSystem, ILateUpdateSystem
{
    public static readonly List<Entity> EmptyList = [];

    private const int FillerChip = 4;
    /// <summary>What flies higher may be in view though its cell isn't.</summary>
    private const int FlyingHeight = 20;
    /// <summary>How high something on a cell may be: its top can be in view while the cell itself still lies below the view.</summary>
    private const int Tallest = 140;

    [NotSerialized] private MapComponent map_ = null!;
    [NotSerialized] private readonly Dictionary<int, List<Entity>> entities_ = [];

    /// <summary>Whether cells beyond the map are filled with sea.</summary>
    public bool AutoFill { get; set; } = true;

    public void Init(World world)
    {
        map_ = world.map;
        Subset cells = world.GetSubSet(ComponentType.Cell);
        cells.OnEntityAdded += AddCellEntity;
        cells.OnEntityRemoved += RemoveCellEntity;
        foreach (Entity e in cells) Add(e, GetCellKey(e.cell));
        world.AddEventHandler<Entity, int>(EventType.CellChange, ChangeCellEntity);
    }

    private void AddCellEntity(Entity entity, int componentType, IComponent component)
    {
        if (componentType == ComponentType.Cell) Add(entity, GetCellKey(entity.cell));
    }

    private void RemoveCellEntity(Entity entity, int componentType, IComponent component)
    {
        if (componentType == ComponentType.Cell && component is CellComponent cell && entities_.TryGetValue(GetCellKey(cell), out List<Entity>? list))
            list.TakeOut(entity);
    }

    private void Add(Entity entity, int key)
    {
        if (!entities_.TryGetValue(key, out List<Entity>? list)) entities_[key] = list = [];
        list.Add(entity);
    }

    public void ChangeCellEntity(Entity entity, int oldCellIndex)
    {
        if (entities_.TryGetValue(oldCellIndex, out List<Entity>? list)) list.TakeOut(entity);
        if (entity is { hasCell: true }) Add(entity, GetCellKey(entity.cell));
    }

    // Each row has twice as many keys as cells, so that cells beside the map have keys of their own.

    public static int GetCellKey(MapComponent map, int xi, int yi) => xi + yi * 2 * map.width;

    public int GetCellKey(int xi, int yi) => GetCellKey(map_, xi, yi);

    public int GetCellKey(CellComponent cell) => GetCellKey(map_, cell.xi, cell.yi);

    public static int GetXiFromKey(MapComponent map, int key) => key - key / (2 * map.width) * 2 * map.width;

    public static int GetYiFromKey(MapComponent map, int key) => key / (2 * map.width);

    /// <summary>The list changes with the cell: it's to be read at once, and callers never change it.</summary>
    public List<Entity> GetCellEntities(int xi, int yi) => GetCellEntities(GetCellKey(xi, yi));

    public List<Entity> GetCellEntities(int key) => entities_.TryGetValue(key, out List<Entity>? list) ? list : EmptyList;

    private static readonly IComponentFilter moving_ = Filter.And(ComponentType.Speed, ComponentType.Depth);

    public bool NeedsLateUpdate() => enabled_;

    public void LateUpdate()
    {
        EntitySet visible = world_.visibleEntities_;
        visible.Clear();
        if (world_.GetSystem<RenderSystem>().viewType == ViewType.Side)
            foreach (Entity e in world_.GetSubSet(ComponentType.Cell)) visible.Add(e);
        else AddCellsInView(visible);
        foreach (Entity e in world_.GetSubSet(moving_))
            if (e.hasPosition && e.position.y > FlyingHeight) visible.Add(e);
        world_.lastDrawCounts_ = visible.Count;
    }

    private void AddCellsInView(EntitySet visible)
    {
        GameForm screen = apdat_.frmGame;
        (int, int, int, int) view = (0, 0, screen.GetGameWidth(), screen.GetGameHeight());
        // Only the view at rest fills cells beyond the map with sea. What a moving view shows for a moment mustn't add entities to the world: many
        // rules depend on their order.
        AddCells(screen.Painted == view ? visible : null, view, fills: true);
        if (screen.Painted != view) AddCells(visible, screen.Painted, fills: false);
    }

    /// <summary>Walks the cells in a part of the map, counted from the camera, row by row. Each second row lies half a cell to the side.</summary>
    private void AddCells(EntitySet? visible, (int X, int Y, int Width, int Height) part, bool fills)
    {
        PositionComponent camera = world_.camera.position;
        int half = Math.Max(map_.stepZ / 2, 1);
        int[] start = apdat_.GetCellLocation((int)camera.x + part.X, (int)camera.y + part.Y, map_.stepX, half);
        (int x0, int y0) = (start[0], start[1]);
        int rows = part.Height / half + 6, columns = part.Width / map_.sizeW + 3;
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                (int x, int y) = (x0 + row / 2 + column, y0 + (row + 1) / 2 - column);
                List<Entity> there = fills ? GetOrFill(x, y) : GetCellEntities(x, y);
                if (visible == null) continue;
                foreach (Entity e in there)
                    if (!e.hasInvisible) visible.Add(e);
            }
        if (visible == null) return;
        for (int row = rows; row < rows + Tallest / half; row++)
            for (int column = 0; column < columns; column++)
                foreach (Entity e in GetCellEntities(x0 + row / 2 + column, y0 + (row + 1) / 2 - column))
                    if (!e.hasInvisible && (!e.hasMapChip || e.cell.parent != null)) visible.Add(e);
        AddLamps(visible, x0, y0, rows, columns);
    }

    /// <summary>The lamps' light reaches into the view before they do.</summary>
    private void AddLamps(EntitySet visible, int x0, int y0, int rows, int columns)
    {
        const int Above = RenderSystem.LampRange + 1;
        for (int row = -Above; row < rows; row++)
            for (int column = -1; column <= columns; column++)
            {
                bool isInView = row >= 0 && column >= 0 && column < columns;
                if (isInView) continue;
                foreach (Entity e in GetCellEntities(x0 + (row >> 1) + column, y0 + (row + 1 >> 1) - column))
                    if (!e.hasInvisible && RenderSystem.IsLamp(e)) visible.Add(e);
            }
    }

    private List<Entity> GetOrFill(int xi, int yi)
    {
        int key = GetCellKey(xi, yi);
        if (entities_.TryGetValue(key, out List<Entity>? list)) return list;
        if (!AutoFill) return entities_[key] = [];
        MapChipData sea = Data.mapChipData[FillerChip];
        // The new chip adds itself to the list of its cell.
        world_.CreateMapChip(xi, yi, 0, AppData.RSRES_CHIP, sea.seb, 0, 0, sea.img, map_.stepX, map_.stepZ, animation: true, dataId: sea.id)
            .On(Entity.FLAG_NOT_SERIALIZE);
        return entities_[key];
    }
}
