namespace ecs;

/// <summary>
/// A tile, building, floor, plant or wall of the map. Chips are by far the most numerous entities, so they can have
/// only some kinds of component, and save only what can't be rebuilt.
/// </summary>
public sealed class MapChip : EntityLite
{
    /// <summary>All kinds of component that a chip can have, in the order in which they are removed and copied.</summary>
    private static readonly int[] Kinds =
    [
        ComponentType.MapChip, ComponentType.Position, ComponentType.Cell, ComponentType.Depth, ComponentType.Seb,
        ComponentType.Image, ComponentType.Color, ComponentType.Parameter, ComponentType.SyncAnimation, ComponentType.Garbage,
        ComponentType.ModifyAnimation, ComponentType.Gatherable, ComponentType.Direction, ComponentType.Construction,
        ComponentType.MapChipRect, ComponentType.Invisible, ComponentType.Mining, ComponentType.Facility, ComponentType.Trigger,
    ];

    private static readonly ulong Known = Kinds.Aggregate(0UL, (mask, kind) => mask | 1UL << kind);

    /// <summary>
    /// The kinds of component that are saved, each at the place of its bit in the saved mask. Position, colour and synchronous
    /// animation are rebuilt.
    /// </summary>
    private static readonly int[] SavedKinds =
    [
        ComponentType.MapChip, ComponentType.Cell, ComponentType.Seb, ComponentType.Image, ComponentType.Parameter,
        ComponentType.Garbage, ComponentType.ModifyAnimation, ComponentType.Gatherable, ComponentType.Direction,
        ComponentType.Construction, ComponentType.MapChipRect, ComponentType.Invisible, ComponentType.Depth,
        ComponentType.Mining, ComponentType.Facility, ComponentType.Trigger,
    ];

    /// <summary>Not saved until the map system finds its cell changed.</summary>
    public MapChip(long id, World world) : base(id, world) => On(FLAG_NOT_SERIALIZE);

    public override int type => MyEntityType.MapChip;

    internal override Place<IComponent>[] MakeRoom() => new Place<IComponent>[8];

    public override string ToString() => id.ToString();

    protected override bool CanHold(int componentType) => (Known & 1UL << componentType) != 0;

    public override Entity RemoveAll()
    {
        foreach (int kind in Kinds) Remove(kind);
        return this;
    }

    /// <summary>The copy shares the components of this chip.</summary>
    public override void CopyComponents(Entity clone, Entity entity)
    {
        foreach (int kind in Kinds)
            if (Contains(kind)) entity.Add(kind, clone.GetComponent(kind)!);
    }

    public override void SerializeComponents(OutputStream stream)
    {
        int mask = 0;
        for (int i = 0; i < SavedKinds.Length; i++)
            if (Contains(SavedKinds[i])) mask |= 1 << i;
        StreamUtil.WriteShort(stream, (ushort)mask);
        foreach (int kind in SavedKinds)
            if (GetComponent(kind) is { } component) EntityUtil.SerializeComponent(stream, kind, component);
    }

    public override void DeserializeComponents(InputStream stream)
    {
        int mask = StreamUtil.ReadUnsignedShort(stream);
        for (int i = 0; i < SavedKinds.Length; i++)
            if ((mask & 1 << i) != 0) Add(SavedKinds[i], EntityUtil.DeserializeComponent(stream));
        Add(ComponentType.Position, new PositionComponent { x = (cell?.xi ?? 0) * 24, z = (cell?.yi ?? 0) * 24 });
        if (hasMapChip && mapChip.data.Check(MapChipData.FLAG_SYNC_ANIMATION)) AddSyncAnimation();
    }

    /// <summary>Stacks what stands on this chip. Each chip lays out its own children, so the order of the chips doesn't matter.</summary>
    public override void OnDeserializedComponents()
    {
        if (cell == null) return;
        cell.OnDeserialized();
        int height = mapChip?.data.height ?? 0;
        foreach (Entity child in cell.children)
        {
            if (!child.hasPosition || !child.hasMapChip) continue;
            child.position.y = height;
            height += child.mapChip.data.height;
        }
    }
}
