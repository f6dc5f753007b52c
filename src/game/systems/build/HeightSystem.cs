namespace ecs;

/// <summary>Knows what one stands on at each cell, and lifts those who move onto it.</summary>
public sealed class HeightSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    /// <summary>Each cell is looked at anew after so many updates, as no event tells of some changes.</summary>
    private const int Round = 5 * Define.UPDATES_PER_SECOND;

    private const float Any = float.NegativeInfinity;

    /// <summary>What is known of a cell. Finding it out anew for everybody would be the slowest part of a large realm.</summary>
    private struct Surface
    {
        public static readonly Surface Unknown = new() { Height = float.NaN, HeightForPeople = float.NaN, ChipId = -1 };

        /// <summary>HeightForPeople leaves out furniture.</summary>
        public float Height, HeightForPeople;
        public int ChipId;
    }

    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private MapComponent map_ = null!;
    [NotSerialized] private Surface[] surfaces_ = [];
    [NotSerialized] private int step_;

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Position, ComponentType.Cell, ComponentType.Speed)
            .Nor(ComponentType.MapChip, ComponentType.Projectile, ComponentType.Effect, ComponentType.Product, ComponentType.Treasure));
        map_ = world.map;
        surfaces_ = [];
        world.GetSubSet(Filter.And(ComponentType.Cell, ComponentType.MapChip)).OnEntityRemoved += (e, _, component) =>
            Forget(component as CellComponent ?? e.cell);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        ForgetSome();
        ReadOnlySpan<CellComponent> cells = subset_.Components<CellComponent>();
        ReadOnlySpan<PositionComponent> positions = subset_.Components<PositionComponent>();
        ReadOnlySpan<HumanComponent?> humans = subset_.Components<HumanComponent>();
        for (int i = 0; i < cells.Length; i++)
        {
            if (humans[i] is { } human && (human.Check(HumanComponent.FLAG_HEIGHT_NO_EFFECT) && IsOnLadder(subset_.Span[i])
                || human.Check(HumanComponent.FLAG_HORSE) && AISystem.CanMoveInAir(subset_.Span[i]))) continue;
            float height = GetHeight(cells[i], humans[i] != null);
            if (height != Any) positions[i].y = height;
        }
    }

    /// <summary>Who was called away from a ladder has forgotten its end, and walks on the ground like everybody.</summary>
    private static bool IsOnLadder(Entity e) => e.ai?.HasCommand(AISystem.SCR_FLAG_OFF) == true;

    private void ForgetSome()
    {
        if (surfaces_.Length == 0)
        {
            surfaces_ = new Surface[map_.width * map_.height];
            Array.Fill(surfaces_, Surface.Unknown);
        }
        int part = surfaces_.Length / Round + 1, first = step_++ % Round * part;
        if (first < surfaces_.Length) surfaces_.AsSpan(first, Math.Min(part, surfaces_.Length - first)).Fill(Surface.Unknown);
    }

    /// <summary>Lets the system measure a cell anew. To be called when something was put on the cell, taken away or turned into something else.</summary>
    public void Forget(CellComponent cell)
    {
        if (Knows(cell.xi, cell.yi)) surfaces_[cell.yi * map_.width + cell.xi] = Surface.Unknown;
    }

    private bool Knows(int xi, int yi) => surfaces_.Length > 0 && (uint)xi < (uint)map_.width && (uint)yi < (uint)map_.height;

    /// <summary>
    /// What <see cref="MapSystem.GetMapChipBuild"/> finds on a cell, remembered so that nobody has to search the cell again; null for nothing.
    /// </summary>
    public static MapChipData? GetSurface(World world, int xi, int yi)
    {
        HeightSystem? system = world.GetSystem<HeightSystem>();
        bool isKept = system?.Knows(xi, yi) == true;
        if (isKept && system!.surfaces_[yi * system.map_.width + xi].ChipId is var known and >= 0) return Data.mapChipData[known];
        if (MapSystem.GetMapChipBuild(world.map, xi, yi) is not { isDestroyed: false } chip) return null;
        if (isKept) system!.surfaces_[yi * system.map_.width + xi].ChipId = chip.mapChip.dataId;
        return chip.mapChip.data;
    }

    private float GetHeight(CellComponent cell, bool human)
    {
        if (!Knows(cell.xi, cell.yi)) return 0;
        ref Surface surface = ref surfaces_[cell.yi * map_.width + cell.xi];
        ref float height = ref human ? ref surface.HeightForPeople : ref surface.Height;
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
            // Furniture doesn't count for people: the animations of sitting and lying lift them already.
            if (!(human && data.type == MapChipData.TYPE_FURNITURE) && !data.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE)) height += data.height;
        }
        return height;
    }
}
