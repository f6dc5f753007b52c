namespace ecs;

/// <summary>Lifts those who move onto what they stand on.</summary>
public sealed class HeightSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    /// <summary>In updates: a height that changed otherwise than by what was put on a cell or taken away is found after so many at the latest.</summary>
    private const int Round = Define.UPDATES_PER_SECOND;

    private const float Unknown = float.NaN, Any = float.NegativeInfinity;

    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private MapComponent map_ = null!;
    /// <summary>Of each cell, for others and for people, who pass through furniture. To ask for them anew would be the dearest part of a large realm.</summary>
    [NotSerialized] private float[] heights_ = [];
    [NotSerialized] private int step_;

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Position, ComponentType.Cell, ComponentType.Speed)
            .Nor(ComponentType.MapChip, ComponentType.Projectile, ComponentType.Effect));
        map_ = world.map;
        heights_ = [];
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        ForgetSome();
        foreach (Entity e in subset_)
        {
            if (e.hasProduct || e.hasTreasure || e.hasHuman && e.human.Check(HumanComponent.FLAG_HEIGHT_NO_EFFECT) || AISystem.CanMoveInAir(e)) continue;
            float height = GetHeight(e.cell, e.hasHuman);
            if (height != Any) e.position.y = height;
        }
    }

    private void ForgetSome()
    {
        if (heights_.Length == 0)
        {
            heights_ = new float[map_.width * map_.height * 2];
            Array.Fill(heights_, Unknown);
        }
        int part = heights_.Length / Round + 1, first = step_++ % Round * part;
        if (first < heights_.Length) heights_.AsSpan(first, Math.Min(part, heights_.Length - first)).Fill(Unknown);
    }

    /// <summary>Something was put onto this or taken away from it.</summary>
    public void Forget(CellComponent cell)
    {
        if (heights_.Length > 0 && IsInside(cell)) heights_.AsSpan(IndexOf(cell), 2).Fill(Unknown);
    }

    private bool IsInside(CellComponent cell) => (uint)cell.xi < (uint)map_.width && (uint)cell.yi < (uint)map_.height;

    private int IndexOf(CellComponent cell) => (cell.yi * map_.width + cell.xi) * 2;

    private float GetHeight(CellComponent cell, bool human)
    {
        if (!IsInside(cell)) return 0;
        ref float height = ref heights_[IndexOf(cell) + (human ? 1 : 0)];
        if (float.IsNaN(height)) height = Measure(map_.mapChips[cell.yi][cell.xi], human);
        return height;
    }

    private static float Measure(Entity? ground, bool human)
    {
        if (ground.IsNullOrDestroyed()) return 0;
        if (ground.mapChip.data.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE)) return Any;
        float height = ground.position.y + ground.mapChip.data.height;
        foreach (Entity child in ground.cell.children)
        {
            if (child is not { isDestroyed: false, hasMapChip: true }) continue;
            MapChipData data = child.mapChip.data;
            // People sit and lie on furniture; their animations lift them.
            if (!(human && data.type == MapChipData.TYPE_FURNITURE) && !data.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE)) height += data.height;
        }
        return height;
    }
}
