using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace lumet.tarn.ecs;

/// <summary>
/// Anything that lives in a world: an id, a flag byte and at most one component of each kind.
/// Made by the world (<see cref="World.CreateEntity"/>), never directly.
/// The typed accessors (<c>position</c>, <c>AddPosition</c>, ...) stand in one file per component.
/// </summary>
public abstract partial class Entity
{
    /// <summary>Left out of the world's save.</summary>
    public const sbyte FLAG_NOT_SERIALIZE = 1;
    public const sbyte FLAG_DESTROYED = 2;

    public event ComponentAddedEvent? OnComponentAdded
    {
        add => Listeners.Added += value;
        remove => Listeners.Added -= value;
    }

    public event ComponentRemovedEvent? OnComponentRemoved
    {
        add => Listeners.Removed += value;
        remove => Listeners.Removed -= value;
    }

    public event ComponentChangedEvent? OnComponentChanged
    {
        add => Listeners.Changed += value;
        remove => Listeners.Changed -= value;
    }

    // Few entities have listeners of their own. So these are kept here, and not in a field that every entity would have.
    private static readonly ConditionalWeakTable<Entity, EntityListeners> listeners_ = [];

    private long id_;
    private readonly World world_;
    /// <summary>The components in the order of their kinds, without gaps. <see cref="componentMask"/> tells at which place a kind stands.</summary>
    private Place<IComponent>[]? components_;
    // Nearly every entity is asked for its position and its cell in each update, so these two also have fields of their own.
    private PositionComponent? position_;
    private CellComponent? cell_;
    private sbyte flag_;
    /// <summary>Whether the world is told when a component is added, removed or changed.</summary>
    private bool isHeard_;
    private bool hasListeners_;

    protected Entity(long id, World world)
    {
        id_ = id;
        world_ = world;
    }

    private EntityListeners Listeners
    {
        get
        {
            hasListeners_ = true;
            return listeners_.GetOrCreateValue(this);
        }
    }

    public World world => world_;

    public long id => id_;

    /// <summary>One bit per held kind of component: filters test nothing else.</summary>
    public ulong componentMask { get; private set; }

    public bool isDraft => id_ == -1;

    public bool isDestroyed => (flag_ & FLAG_DESTROYED) != 0;

    public abstract int type { get; }

    public void On(sbyte bit) => flag_ |= bit;

    public void Off(sbyte bit) => flag_ &= (sbyte)~bit;

    public bool Check(sbyte bit) => (flag_ & bit) != 0;

    /// <summary>Does nothing when a component of this kind is there already.</summary>
    public Entity Add(int componentType, IComponent component)
    {
        if (Holds(componentType) || !CanHold(componentType)) return this;
        Set(componentType, component);
        OnAddComponent(componentType, component);
        return this;
    }

    public virtual Entity RemoveAll()
    {
        for (int i = 0; componentMask >> i != 0; i++) Remove(i);
        return this;
    }

    public Entity Remove(int componentType)
    {
        if (GetComponent(componentType) is not { } component) return this;
        Set(componentType, null);
        OnRemoveComponent(componentType, component);
        return this;
    }

    /// <summary>Removes all components of an entity that is being destroyed.</summary>
    internal virtual void RemoveForGood() => RemoveAll();

    public Entity Change(int componentType, IComponent newComponent)
    {
        if (GetComponent(componentType) is not { } old) return Add(componentType, newComponent);
        Set(componentType, newComponent);
        OnChangeComponent(componentType, old, newComponent);
        return this;
    }

    public bool Contains(int componentType) => Holds(componentType);

    public bool ContainsAny(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (Holds(componentType)) return true;
        return false;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public IComponent? GetComponent(int componentType) => Holds(componentType) ? components_![PlaceOf(componentType)].Object : null;

    /// <summary>Makes the array for the entity's components.</summary>
    internal abstract Place<IComponent>[] MakeRoom();

    /// <summary>Whether entities of this class can have a component of this kind at all.</summary>
    protected virtual bool CanHold(int componentType) => true;

    /// <summary>Puts a component in its place, or takes it away, without telling any listener.</summary>
    protected void Set(int componentType, IComponent? component)
    {
        if (componentType == ComponentType.Position) position_ = component as PositionComponent;
        else if (componentType == ComponentType.Cell) cell_ = component as CellComponent;
        if (component == null) TakeAway(componentType);
        else if (Holds(componentType)) components_![PlaceOf(componentType)].Object = component;
        else PutIn(componentType, component);
    }

    private void PutIn(int componentType, IComponent component)
    {
        int count = BitOperations.PopCount(componentMask), place = PlaceOf(componentType);
        if (components_ == null) components_ = MakeRoom();
        else if (count == components_.Length) Array.Resize(ref components_, count * 2);
        Place<IComponent>[] room = components_;
        for (int i = count; i > place; i--) room[i] = room[i - 1];
        room[place].Object = component;
        componentMask |= 1UL << componentType;
    }

    private void TakeAway(int componentType)
    {
        if (!Holds(componentType)) return;
        int last = BitOperations.PopCount(componentMask) - 1;
        Place<IComponent>[] room = components_!;
        for (int i = PlaceOf(componentType); i < last; i++) room[i] = room[i + 1];
        room[last].Object = null!;
        componentMask &= ~(1UL << componentType);
    }

    /// <summary>Drops all components without telling any listener. Answers the array in which they still stand.</summary>
    internal Place<IComponent>[]? Forget()
    {
        Place<IComponent>[]? room = components_;
        components_ = null;
        componentMask = 0;
        (position_, cell_) = (null, null);
        return room;
    }

    /// <summary>Takes the entity out of all subsets at once. False, and nothing done, when a listener must be told of each single component.</summary>
    protected bool LeavesUnheard() => !hasListeners_ && (!isHeard_ || world_.entityManager.LeaveUnheard(this));

    /// <summary>The index of a kind in the array of components; for a kind that the entity lacks, the index at which it would be put in.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private int PlaceOf(int componentType) => BitOperations.PopCount(componentMask & ((1UL << componentType) - 1));

    /// <summary>Gives <paramref name="entity"/> the components of <paramref name="clone"/>, a shallow copy of this entity.</summary>
    public abstract void CopyComponents(Entity clone, Entity entity);

    public virtual void Serialize(OutputStream stream)
    {
        StreamUtil.WriteLong(stream, id_);
        StreamUtil.WriteByte(stream, flag_);
    }

    public virtual void Deserialize(InputStream stream)
    {
        id_ = StreamUtil.ReadLong(stream);
        flag_ = StreamUtil.ReadByte(stream);
    }

    public abstract void SerializeComponents(OutputStream stream);

    public abstract void DeserializeComponents(InputStream stream);

    public virtual void OnBeforeSerialize() { }

    public virtual void OnDeserializedComponents() { }

    /// <summary>The destroyed flag is set last: whoever hears of the removed components still sees a living entity.</summary>
    public void Destroy()
    {
        if (isDestroyed) return;
        world_.entityManager.DestroyEntity(this);
        flag_ |= FLAG_DESTROYED;
    }

    /// <summary>Lets a destroyed entity count as living again. It does not return to its world.</summary>
    public Entity Reuse(long id)
    {
        id_ = id;
        flag_ &= ~FLAG_DESTROYED;
        return this;
    }

    /// <summary>A destroyed entity begins again as another one, which is still to be added to its world.</summary>
    internal void Restart(long id)
    {
        id_ = id;
        flag_ = 0;
        // Somebody may have added components to the destroyed entity.
        if (componentMask != 0) Forget();
    }

    /// <summary>From now on its world hears of each change of its components, before anybody else.</summary>
    internal void Listen() => isHeard_ = true;

    public void DisposeEvents()
    {
        isHeard_ = false;
        if (hasListeners_) listeners_.Remove(this);
        hasListeners_ = false;
    }

    public Entity Clone(World world, bool isDraft)
    {
        Entity entity = world.entityManager.CreateEntity(type, isDraft);
        CopyComponents((Entity)MemberwiseClone(), entity);
        return entity;
    }

    private void OnAddComponent(int componentType, IComponent component)
    {
        if (isHeard_) world_.entityManager.OnEntityComponentAdded(this, componentType, component);
        if (hasListeners_) Listeners.Added?.Invoke(this, componentType, component);
    }

    private void OnRemoveComponent(int componentType, IComponent component)
    {
        if (isHeard_) world_.entityManager.OnEntityComponentRemoved(this, componentType, component);
        if (hasListeners_) Listeners.Removed?.Invoke(this, componentType, component);
    }

    private void OnChangeComponent(int componentType, IComponent oldComponent, IComponent newComponent)
    {
        if (isHeard_) world_.entityManager.OnEntityComponentChanged(this, componentType, oldComponent, newComponent);
        if (hasListeners_) Listeners.Changed?.Invoke(this, componentType, oldComponent, newComponent);
    }

    /// <summary>
    /// The component of a typed accessor, null when there is none. Declared as never null because callers have either
    /// asked whether it's there (<c>hasHuman</c>) or walk a subset whose filter demands it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private T Get<T>(int componentType) where T : IComponent => (GetComponent(componentType) as T)!;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool Holds(int componentType) => (componentMask & 1UL << componentType) != 0;

    /// <summary>Removes a component and keeps it for the next entity that gets one of its kind.</summary>
    private Entity Remove<T>(int componentType, ComponentSpares<T> spares) where T : IComponent, new()
    {
        var component = GetComponent(componentType) as T;
        Remove(componentType);
        if (component != null) spares.Keep(component);
        return this;
    }

    /// <summary>Two entities are equal only when they are the same object.</summary>
    public sealed class EqualityComparer : IEqualityComparer<Entity>
    {
        public static readonly EqualityComparer instance_ = new();

        public bool Equals(Entity? x, Entity? y) => ReferenceEquals(x, y);

        public int GetHashCode([DisallowNull] Entity obj) => obj.id.GetHashCode();
    }

    // Offered, but not used by this game.

    public bool ContainsAll(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (!Holds(componentType)) return false;
        return true;
    }
}
