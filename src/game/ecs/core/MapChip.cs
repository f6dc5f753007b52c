namespace ecs;

/// <summary>
/// A tile, building, floor, plant or wall of the map. Chips are by far the most numerous entities, so they hold
/// the few kinds of component they can have in fields and save only what can't be rebuilt.
/// </summary>
public sealed class MapChip : EntityLite
{
    private MapChipComponent? mapChip_;
    private PositionComponent? position_;
    private CellComponent? cell_;
    private DepthComponent? depth_;
    private SebComponent? seb_;
    private ImageComponent? image_;
    private ColorComponent? color_;
    private ParameterComponent? parameter_;
    private SyncAnimationComponent? syncAnimation_;
    private GarbageComponent? garbage_;
    private ModifyAnimationComponent? modifyAnimation_;
    private GatherableComponent? gatherable_;
    private DirectionComponent? direction_;
    private ConstructionComponent? construction_;
    private MapChipRectComponent? mapChipRect_;
    private InvisibleComponent? invisible_;
    private MiningComponent? mining_;
    private FacilityComponent? facility_;
    private TriggerComponent? trigger_;

    /// <summary>The kinds in the order of the fields: the order in which they are removed and copied.</summary>
    private static readonly int[] Kinds =
    [
        ComponentType.MapChip, ComponentType.Position, ComponentType.Cell, ComponentType.Depth, ComponentType.Seb,
        ComponentType.Image, ComponentType.Color, ComponentType.Parameter, ComponentType.SyncAnimation, ComponentType.Garbage,
        ComponentType.ModifyAnimation, ComponentType.Gatherable, ComponentType.Direction, ComponentType.Construction,
        ComponentType.MapChipRect, ComponentType.Invisible, ComponentType.Mining, ComponentType.Facility, ComponentType.Trigger,
    ];

    /// <summary>The kind of each bit in the saved mask. Position, colour and synchronous animation are rebuilt.</summary>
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

    public override IComponent? GetComponent(int componentType) => componentType switch
    {
        ComponentType.MapChip => mapChip_,
        ComponentType.Position => position_,
        ComponentType.Cell => cell_,
        ComponentType.Depth => depth_,
        ComponentType.Seb => seb_,
        ComponentType.Image => image_,
        ComponentType.Color => color_,
        ComponentType.Parameter => parameter_,
        ComponentType.SyncAnimation => syncAnimation_,
        ComponentType.Garbage => garbage_,
        ComponentType.ModifyAnimation => modifyAnimation_,
        ComponentType.Gatherable => gatherable_,
        ComponentType.Direction => direction_,
        ComponentType.Construction => construction_,
        ComponentType.MapChipRect => mapChipRect_,
        ComponentType.Invisible => invisible_,
        ComponentType.Mining => mining_,
        ComponentType.Facility => facility_,
        ComponentType.Trigger => trigger_,
        _ => null,
    };

    public override bool SetComponent(int componentType, IComponent? component)
    {
        switch (componentType)
        {
            case ComponentType.MapChip: mapChip_ = (MapChipComponent?)component; break;
            case ComponentType.Position: position_ = (PositionComponent?)component; break;
            case ComponentType.Cell: cell_ = (CellComponent?)component; break;
            case ComponentType.Depth: depth_ = (DepthComponent?)component; break;
            case ComponentType.Seb: seb_ = (SebComponent?)component; break;
            case ComponentType.Image: image_ = (ImageComponent?)component; break;
            case ComponentType.Color: color_ = (ColorComponent?)component; break;
            case ComponentType.Parameter: parameter_ = (ParameterComponent?)component; break;
            case ComponentType.SyncAnimation: syncAnimation_ = (SyncAnimationComponent?)component; break;
            case ComponentType.Garbage: garbage_ = (GarbageComponent?)component; break;
            case ComponentType.ModifyAnimation: modifyAnimation_ = (ModifyAnimationComponent?)component; break;
            case ComponentType.Gatherable: gatherable_ = (GatherableComponent?)component; break;
            case ComponentType.Direction: direction_ = (DirectionComponent?)component; break;
            case ComponentType.Construction: construction_ = (ConstructionComponent?)component; break;
            case ComponentType.MapChipRect: mapChipRect_ = (MapChipRectComponent?)component; break;
            case ComponentType.Invisible: invisible_ = (InvisibleComponent?)component; break;
            case ComponentType.Mining: mining_ = (MiningComponent?)component; break;
            case ComponentType.Facility: facility_ = (FacilityComponent?)component; break;
            case ComponentType.Trigger: trigger_ = (TriggerComponent?)component; break;
            default: return false;
        }
        ulong bit = 1UL << componentType;
        componentMask = component != null ? componentMask | bit : componentMask & ~bit;
        return true;
    }

    public override Entity Add(int componentType, IComponent component)
    {
        if (component != null && !Contains(componentType) && SetComponent(componentType, component))
            OnAddComponent(componentType, component);
        return this;
    }

    public override Entity RemoveAll()
    {
        foreach (int kind in Kinds) Remove(kind);
        return this;
    }

    public override Entity Remove(int componentType)
    {
        if (GetComponent(componentType) is { } component)
        {
            SetComponent(componentType, null);
            OnRemoveComponent(componentType, component);
        }
        return this;
    }

    public override Entity Change(int componentType, IComponent newComponent)
    {
        if (GetComponent(componentType) is not { } old) return Add(componentType, newComponent);
        SetComponent(componentType, newComponent);
        OnChangeComponent(componentType, old, newComponent);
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
        Add(ComponentType.Position, new PositionComponent { x = (cell_?.xi ?? 0) * 24, z = (cell_?.yi ?? 0) * 24 });
        if (mapChip_ != null && mapChip_.data.Check(MapChipData.FLAG_SYNC_ANIMATION)) AddSyncAnimation();
    }

    /// <summary>Stacks what stands on this chip. Each chip lays out its own children, so the order of the chips doesn't matter.</summary>
    public override void OnDeserializedComponents()
    {
        if (cell_ == null) return;
        cell_.OnDeserialized();
        int height = mapChip_?.data.height ?? 0;
        foreach (Entity child in cell_.children)
        {
            if (!child.hasPosition || !child.hasMapChip) continue;
            child.position.y = height;
            height += child.mapChip.data.height;
        }
    }
}
