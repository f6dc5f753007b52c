using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace lumet.tarn.ecs;

/// <summary>
/// Anything that lives in a world: an id, a flag byte and one slot per kind of component.
/// Made by the world (<see cref="World.CreateEntity"/>), never directly.
/// The typed accessors (<c>position</c>, <c>AddPosition</c>, ...) stand in one file per component.
/// </summary>
public abstract partial class Entity
{
    /// <summary>Left out of the world's save.</summary>
    public const sbyte FLAG_NOT_SERIALIZE = 1;
    public const sbyte FLAG_DESTROYED = 2;

    public event ComponentAddedEvent? OnComponentAdded;
    public event ComponentRemovedEvent? OnComponentRemoved;
    public event ComponentChangedEvent? OnComponentChanged;

    private long id_;
    private readonly World world_;
    private sbyte flag_;

    protected Entity(long id, World world)
    {
        id_ = id;
        world_ = world;
    }

    public World world => world_;

    public long id => id_;

    /// <summary>One bit per held kind of component. Whoever keeps the slots keeps this in step: filters test nothing else.</summary>
    public ulong componentMask { get; protected set; }

    public bool isDraft => id_ == -1;

    public bool isDestroyed => (flag_ & FLAG_DESTROYED) != 0;

    public abstract int type { get; }

    public void On(sbyte bit) => flag_ |= bit;

    public void Off(sbyte bit) => flag_ &= (sbyte)~bit;

    public bool Check(sbyte bit) => (flag_ & bit) != 0;

    /// <summary>Does nothing when a component of this kind is there already.</summary>
    public abstract Entity Add(int componentType, IComponent component);

    public abstract Entity RemoveAll();

    public abstract Entity Remove(int componentType);

    /// <summary>Removes all components of an entity that is being destroyed.</summary>
    internal virtual void RemoveForGood() => RemoveAll();

    /// <summary>The entity is gone for good, and holds nothing any more.</summary>
    internal virtual void ReleaseSlots() { }

    public abstract Entity Change(int componentType, IComponent newComponent);

    public virtual bool Contains(int componentType) => GetComponent(componentType) != null;

    public virtual bool ContainsAll(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (!Contains(componentType)) return false;
        return true;
    }

    public virtual bool ContainsAny(int[] componentTypes)
    {
        foreach (int componentType in componentTypes)
            if (Contains(componentType)) return true;
        return false;
    }

    public abstract IComponent? GetComponent(int componentType);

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

    /// <summary>The flag is set last: whoever hears of the removed components still sees a living entity.</summary>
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
    }

    public void DisposeEvents()
    {
        OnComponentRemoved = null;
        OnComponentChanged = null;
        OnComponentAdded = null;
    }

    public Entity Clone(World world, bool isDraft)
    {
        Entity entity = world.entityManager.CreateEntity(type, isDraft);
        CopyComponents((Entity)MemberwiseClone(), entity);
        return entity;
    }

    protected void OnAddComponent(int componentType, IComponent component) =>
        OnComponentAdded?.Invoke(this, componentType, component);

    protected void OnRemoveComponent(int componentType, IComponent component) =>
        OnComponentRemoved?.Invoke(this, componentType, component);

    protected void OnChangeComponent(int componentType, IComponent oldComponent, IComponent newComponent) =>
        OnComponentChanged?.Invoke(this, componentType, oldComponent, newComponent);

    /// <summary>
    /// The component of a typed accessor, null when there is none. Declared as present because callers
    /// either asked for it (<c>hasHuman</c>) or walk a subset whose filter demands it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private T Get<T>(int componentType) where T : IComponent => (GetComponent(componentType) as T)!;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool Holds(int componentType) => (componentMask & 1UL << componentType) != 0;

    /// <summary>The spare given back last, or a new component. A spare keeps what its adder does not set.</summary>
    private static T Take<T>(Stack<T> spares) where T : IComponent, new() =>
        spares.TryPop(out T? spare) ? spare : ComponentBatch<T>.Take();

    /// <summary>Removes a component and keeps it for the next adder of its kind.</summary>
    private Entity Remove<T>(int componentType, Stack<T> spares) where T : IComponent
    {
        var component = GetComponent(componentType) as T;
        Remove(componentType);
        if (component != null) spares.Push(component);
        return this;
    }

    /// <summary>Two entities are equal only when they are the same object.</summary>
    public sealed class EqualityComparer : IEqualityComparer<Entity>
    {
        public static readonly EqualityComparer instance_ = new();

        public bool Equals(Entity? x, Entity? y) => ReferenceEquals(x, y);

        public int GetHashCode([DisallowNull] Entity obj) => obj.id.GetHashCode();
    }
}
