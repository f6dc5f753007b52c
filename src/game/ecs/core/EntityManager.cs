namespace lumet.tarn.ecs;

/// <summary>Hands out ids, keeps the table of a world's living entities and leads every change of components to the subsets.</summary>
public partial class EntityManager
{
    private const int MostSpareMarks = 1024;

    private readonly int componentTypesCount_;
    private readonly World world_;
    private readonly EntitySet entities_ = new(restartsWhenEmpty: false);
    private readonly Dictionary<IFilter, Subset> subsets_ = [];
    private readonly List<Subset> subsetList_ = [];
    private readonly Subset?[] subsetOfType_;
    /// <summary>
    /// For each kind of component the subsets that an entity may join or leave when it gets or loses such a component, each with
    /// the kinds that the subset demands. Null until it's needed.
    /// </summary>
    private readonly (ulong Demanded, Subset Subset)[]?[] concerned_;
    /// <summary>
    /// The subsets that a destroyed entity leaves, by the kinds of its components (<c>componentMask</c>). Null where a listener must be told that the entity
    /// leaves.
    /// </summary>
    private readonly Dictionary<ulong, Subset[]?> unheard_ = [];
    private readonly Stack<BaseEntity> spareMarks_ = [];
    private readonly List<BaseEntity> endedMarks_ = [];
    private long createdEntitesNum_;
    private List<Entity>? serializationEntities_;

    public EntityManager(int componentTypesCount, World world)
    {
        componentTypesCount_ = componentTypesCount;
        world_ = world;
        subsetOfType_ = new Subset?[componentTypesCount];
        concerned_ = new (ulong, Subset)[]?[componentTypesCount];
    }

    protected World world => world_;

    public int componentTypesCount => componentTypesCount_;

    public int entitiesCount => entities_.Count;

    public int subsetsCount => subsetList_.Count;

    /// <summary>The next id. It only grows: no id is given twice.</summary>
    public long createdEntitesNum => createdEntitesNum_;

    public EntitySet entities => entities_;

    public Entity CreateEntity(int type, bool isDraft)
    {
        long id = isDraft ? -1 : createdEntitesNum_++;
        Entity entity = Create(type, id) ?? throw Undefined(type);
        if (!isDraft) Take(entity);
        return entity;
    }

    /// <summary>
    /// An entity that only shows something for a while. Keep its id and never the entity itself: after its end the object
    /// serves as the next mark.
    /// </summary>
    public Entity CreateMark()
    {
        if (!spareMarks_.TryPop(out BaseEntity? mark))
            mark = new BaseEntity(createdEntitesNum_, world_) { IsMark = true };
        mark.Restart(createdEntitesNum_++);
        Take(mark);
        return mark;
    }

    private void Take(Entity entity)
    {
        entities_.Add(entity);
        entity.Listen();
    }

    /// <summary>
    /// Called when an update pass begins. Marks (see <see cref="CreateMark"/>) that were destroyed in earlier passes may be used again from now on.
    /// </summary>
    internal void FreeMarks()
    {
        foreach (BaseEntity mark in endedMarks_)
            if (mark.isDestroyed && spareMarks_.Count < MostSpareMarks) spareMarks_.Push(mark);
        endedMarks_.Clear();
    }

    /// <summary>A draft, such as a candidate who hasn't been hired yet, gets no place in the table, and nobody listens to it.</summary>
    public void AddEntity(Entity entity, bool isDraft)
    {
        if (entity.world != world_)
            throw new ArgumentException("Attempted to add entity to another world. This EntityManager's world is " + world_.Name
                + ". Entity's world is " + entity.world.Name + ".", nameof(entity));
        if (isDraft) return;
        if (entities_.Get(entity.id) != null)
            throw new ArgumentException("An entity with the id " + entity.id + " is there already.", nameof(entity));
        Take(entity);
    }

    public Entity? GetEntity(long id) => entities_.Get(id);

    public bool IsNullOrDestroyed(long id) => GetEntity(id).IsNullOrDestroyed();

    /// <summary>The part of <see cref="Entity.Destroy"/> that takes the entity out of its world.</summary>
    public void DestroyEntity(Entity entity)
    {
        OnEntityDestroyed(entity);
        entity.RemoveForGood();
        entity.DisposeEvents();
        // A listener may have destroyed the entity already. The object of a mark is used again, so it mustn't be listed twice.
        if (entities_.Remove(entity) && entity is BaseEntity { IsMark: true } mark) endedMarks_.Add(mark);
    }

    public void DestroyEntity(long id) => GetEntity(id)?.Destroy();

    /// <param name="entities">Not a set that destruction changes: pass a copy.</param>
    public void DestroyEntities(IEnumerable<Entity?> entities, Entity? exclude)
    {
        foreach (Entity? entity in entities)
            if (entity != exclude && entity.IsAlive()) entity.Destroy();
    }

    /// <summary>Empties the tables. The subsets go first, so their listeners aren't told of the entities' end.</summary>
    internal void Clear()
    {
        DropSubsets();
        DestroyAllEntities();
        serializationEntities_ = null;
    }

    public void DestroyAllEntities()
    {
        DestroyEntities(entities_.ToArray(), null);
        DropSubsets();
        entities_.Clear();
    }

    /// <summary>The living subset of a filter. Equal filters share one.</summary>
    public Subset GetSubSet(IFilter filter)
    {
        if (subsets_.TryGetValue(filter, out Subset? subset)) return subset;
        subset = new Subset(filter, ForgetConcerned);
        foreach (Entity entity in entities_.Span) subset.Add(entity);
        subsets_.Add(filter, subset);
        subsetList_.Add(subset);
        ForgetConcerned();
        return subset;
    }

    public Subset GetSubSet(int componentType) => subsetOfType_[componentType] ??= GetSubSet(Filter.And(componentType));

    public void OnEntityComponentAdded(Entity entity, int componentType, IComponent component) =>
        Route(entity, componentType, component);

    public void OnEntityComponentRemoved(Entity entity, int componentType, IComponent component) =>
        Route(entity, componentType, component);

    public void OnEntityComponentChanged(Entity entity, int componentType, IComponent oldComponent, IComponent newComponent)
    {
        for (int i = 0; i < subsetList_.Count; i++)
            subsetList_[i].ChangeComponent(entity, componentType, oldComponent, newComponent);
    }

    public void PrintSubsets()
    {
        foreach (Subset subset in subsetList_) Log.Println(subset.ToString());
    }

    /// <summary>Makes an entity of a type; null for a type that this manager doesn't know.</summary>
    protected virtual Entity? Create(int type, long id) =>
        type == EntityType.Base ? new BaseEntity(id, world_) : null;

    /// <summary>Called on the game thread when the entities of the next save are taken: the last chance to repair them.</summary>
    protected virtual void OnBeforeSerialize() { }

    protected virtual void OnAfterDeserialize() { }

    /// <summary>The entity still has all its components.</summary>
    protected virtual void OnEntityDestroyed(Entity e) { }

    private void DropSubsets()
    {
        subsets_.Clear();
        subsetList_.Clear();
        Array.Clear(subsetOfType_);
        ForgetConcerned();
    }

    private void ForgetConcerned()
    {
        Array.Clear(concerned_);
        unheard_.Clear();
    }

    private static InvalidOperationException Undefined(int type) => new("Entity type (" + type + ") is undefined.");

    /// <summary>
    /// Removing a component can let an entity join a subset whose filter excludes that kind, and adding one can make it leave: so
    /// both are handled alike.
    /// </summary>
    private void Route(Entity entity, int componentType, IComponent component)
    {
        ulong before = entity.componentMask ^ 1UL << componentType;
        foreach ((ulong demanded, Subset subset) in concerned_[componentType] ?? FindConcerned(componentType))
        {
            // Most changes don't concern the subset: before and after them, the entity lacks a component that the subset demands.
            if (((before | entity.componentMask) & demanded) != demanded || subset.IsSettled(before, entity.componentMask)) continue;
            if (!subset.Add(entity, componentType, component)) subset.Remove(entity, componentType, component);
        }
    }

    /// <summary>
    /// Takes an entity out of all subsets, as if it lost one component after the other. False, and nothing done, when a listener
    /// must be told of that.
    /// </summary>
    internal bool LeaveUnheard(Entity entity)
    {
        ulong kinds = entity.componentMask;
        if (!unheard_.TryGetValue(kinds, out Subset[]? subsets)) unheard_.Add(kinds, subsets = FindUnheard(kinds));
        if (subsets == null) return false;
        foreach (Subset subset in subsets) subset.Leave(entity);
        return true;
    }

    private Subset[]? FindUnheard(ulong kinds) =>
        subsetList_.TrueForAll(subset => subset.IsLeftUnheard(kinds)) ? [.. subsetList_.Where(subset => subset.Holds(kinds))] : null;

    private (ulong Demanded, Subset Subset)[] FindConcerned(int componentType) =>
        concerned_[componentType] = [.. from subset in subsetList_ where subset.CaresFor(componentType) select (subset.Demanded, subset)];
}
