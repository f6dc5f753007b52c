using lumet.tarn.map;

namespace ecs;

/// <summary>
/// The map of a world: which chip is the ground of each cell, what stands on it, and which cells a save must hold. The ground chip
/// is the parent of everything on its cell.
/// </summary>
public sealed partial class MapSystem(World world) : BaseSystem(world), IInitSystem
{
    public const int TYPE_WATER = 0;
    public const int TYPE_GROUND = 1;

    [NotSerialized] private Map? mapData_;
    [NotSerialized] private MapComponent map_ = null!;

    public int width => map_.width;

    public int height => map_.height;

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<Entity>(EventType.PlaceMapChip, UpdateModifyState);
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaced);
        world_.AddEventHandler<List<Entity>>(EventType.ReplaceMapChips, UpdateModifyStates);
        world_.AddEventHandler<object[]>(EventType.ChangeMapChip, args => OnChanged((Entity)args[0]));
        world_.AddEventHandler<object[]>(EventType.ChangeMapChips, args => ((List<Entity>)args[0]).ForEach(OnChanged));
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, (chips, _) => UpdateModifyStates(chips));
        world_.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, OnDestructed);
        world_.AddEventHandler<Entity>(EventType.GrowNature, UpdateModifyState);
        world_.AddEventHandler<List<Entity>>(EventType.OpenArea, UpdateModifyStates);
    }

    private void OnPlaced(List<Entity> chips)
    {
        // Buildings change the shores, too: the steps of a hall can replace water, and water replaces the building site of a jetty.
        foreach (Entity chip in chips)
            if (chip is { isDestroyed: false, hasCell: true, cell.parent: null })
                UpdateShores(chip);
        UpdateModifyStates(chips);
    }

    private void OnDestructed(IEnumerable<Location> cells)
    {
        foreach (Location cell in cells)
            if (GetMapChip(map_, cell.x, cell.y, building: false) is { } ground) UpdateModifyState(ground);
    }

    private void OnChanged(Entity chip)
    {
        if (chip.IsNullOrDestroyed()) return;
        if (chip.mapChip.data.category == MapChipData.CATEGORY_GROUND)
        {
            UpdateAroundWaterDarkness(chip);
            UpdateAroundWaterEdge(chip);
        }
        UpdateModifyState(chip);
    }

    private void UpdateModifyStates(List<Entity> chips)
    {
        for (int i = 0; i < chips.Count; i++) UpdateModifyState(chips[i]);
    }

    /// <summary>Notes for all cells of a chip whether a save holds them, or whether they're made anew as plain ground.</summary>
    internal void UpdateModifyState(Entity? e)
    {
        if (e.IsNullOrDestroyed()) return;
        (int xi, int yi, int width, int height) = e.hasMapChipRect
            ? (e.mapChipRect.xi, e.mapChipRect.yi, e.mapChipRect.width, e.mapChipRect.height)
            : (e.cell.xi, e.cell.yi, 1, 1);
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++) UpdateModifyState(x, y);
    }

    private void UpdateModifyState(int x, int y)
    {
        if (GetMapChip(map_, x, y, building: false) is not { isDestroyed: false } ground) return;
        MapChipData data = ground.mapChip.data;
        bool saved = data.type != MapChipData.TYPE_TERRAIN || data.category != MapChipData.CATEGORY_GROUND || ground.cell.HasChildren();
        SetModifyState(x, y, saved ? ModifyState.Serialized : ModifyState.NewGround);
        SetSaved(ground, saved);
        if (!ground.cell.HasChildren()) return;
        foreach (Entity child in ground.cell.children)
            if (child.type == MyEntityType.MapChip && child.hasMapChip && child.mapChip.data.type != MapChipData.TYPE_HIDE)
                SetSaved(child, saved);
    }

    private static void SetSaved(Entity chip, bool saved)
    {
        if (saved) chip.Off(Entity.FLAG_NOT_SERIALIZE);
        else chip.On(Entity.FLAG_NOT_SERIALIZE);
    }

    public static ModifyState GetModifyState(World world, int xi, int yi) => world.map.modifyStates[xi + yi * world.map.width];

    public void SetModifyState(int xi, int yi, ModifyState state) => map_.modifyStates[xi + yi * map_.width] = state;
}
