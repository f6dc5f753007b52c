namespace lumet.tarn.ecs;

/// <summary>The ordinary entity: an array with one slot per kind of component.</summary>
public sealed class BaseEntity : Entity
{
    private const int MostSpares = 4096;

    /// <summary>What all destroyed entities share: one slot for each bit of the mask, none ever filled.</summary>
    private static readonly IComponent?[] gone_ = new IComponent?[64];

    // Small things come and go in every frame, so slots are used again. Per thread: a save is read on a thread of its own.
    [ThreadStatic] private static Stack<IComponent?[]>? spares_;

    private IComponent?[] components_;

    public BaseEntity(long id, int componentTypesCount, World world) : base(id, world) => components_ = TakeSlots(componentTypesCount);

    private static IComponent?[] TakeSlots(int count) =>
        spares_ != null && spares_.TryPop(out IComponent?[]? slots) && slots.Length == count ? slots : new IComponent?[count];

    internal override void RemoveForGood()
    {
        for (int i = 0; i < components_.Length; i++)
        {
            if (components_[i] is not { } component) continue;
            Remove(i);
            ComponentSpares.Leave(i, component);
        }
    }

    internal override void ReleaseSlots()
    {
        if (components_ == gone_) return;
        spares_ ??= new Stack<IComponent?[]>();
        if (spares_.Count < MostSpares) spares_.Push(components_);
        components_ = gone_;
    }

    /// <summary>Nobody remembers it once it's destroyed, so the object may live again as another entity.</summary>
    internal bool IsMark { get; init; }

    public override int type => EntityType.Base;

    public override Entity Add(int componentType, IComponent component)
    {
        if (components_[componentType] != null) return this;
        if (components_ == gone_) components_ = TakeSlots(world.entityManager.componentTypesCount);
        components_[componentType] = component;
        componentMask |= 1UL << componentType;
        OnAddComponent(componentType, component);
        return this;
    }

    public override Entity RemoveAll()
    {
        for (int i = 0; i < components_.Length; i++) Remove(i);
        return this;
    }

    public override Entity Remove(int componentType)
    {
        IComponent? component = components_[componentType];
        if (component == null) return this;
        components_[componentType] = null;
        componentMask &= ~(1UL << componentType);
        OnRemoveComponent(componentType, component);
        return this;
    }

    public override Entity Change(int componentType, IComponent newComponent)
    {
        IComponent? old = components_[componentType];
        if (old == null) return Add(componentType, newComponent);
        components_[componentType] = newComponent;
        OnChangeComponent(componentType, old, newComponent);
        return this;
    }

    public override bool Contains(int componentType) => components_[componentType] != null;

    public override bool ContainsAll(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (components_[componentType] == null) return false;
        return true;
    }

    public override bool ContainsAny(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (components_[componentType] != null) return true;
        return false;
    }

    public override IComponent? GetComponent(int componentType) => components_[componentType];

    public override void CopyComponents(Entity clone, Entity entity)
    {
        for (int i = 0; i < components_.Length; i++)
        {
            if (components_[i] == null) continue;
            var written = new ByteArrayOutputStream();
            IComponent source = clone.GetComponent(i)!;
            source.Serialize(written);
            source.SerializeExtra(written);
            IComponent copy = ComponentFactory.Create(i)!;
            var read = new ByteArrayInputStream(written.ToByteArray());
            copy.Deserialize(read);
            copy.DeserializeExtra(read);
            entity.Add(i, copy);
        }
    }

    public override void SerializeComponents(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)components_.Length);
        // Of the many kinds an entity has few: the zeros between them are written at once.
        ReadOnlySpan<byte> zeros = stackalloc byte[components_.Length];
        int absent = 0;
        foreach (IComponent? component in components_)
        {
            if (component == null)
            {
                absent++;
                continue;
            }
            stream.Write(zeros[..absent]);
            absent = 0;
            StreamUtil.WriteBoolean(stream, true);
            component.OnBeforeSerialize();
            component.Serialize(stream);
            component.SerializeExtra(stream);
        }
        stream.Write(zeros[..absent]);
    }

    public override void DeserializeComponents(InputStream stream)
    {
        int slots = StreamUtil.ReadByte(stream);
        components_ = new IComponent?[world.entityManager.componentTypesCount];
        componentMask = 0;
        for (int i = 0; i < slots; i++)
        {
            if (!StreamUtil.ReadBoolean(stream)) continue;
            IComponent? component = ComponentFactory.Create(i);
            if (component == null)
            {
                Log.Println(ToString());
                throw new InvalidDataException("Component type (" + i + ") is undefined.");
            }
            component.Deserialize(stream);
            component.DeserializeExtra(stream);
            Add(i, component);
        }
    }

    public override void OnDeserializedComponents()
    {
        foreach (IComponent? component in components_) component?.OnDeserialized();
    }

    public override string ToString() => "BaseEntity id : " + id;
}
