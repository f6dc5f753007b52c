using System.Numerics;
using System.Runtime.CompilerServices;

namespace ecs;

/// <summary>
/// Components of destroyed entities, kept to be used again by new ones: effects, numbers and goods come and go in every frame. A
/// component is given out again only after the next pass has begun, so whoever destroys an entity may still read what it held.
/// </summary>
internal abstract class ComponentSpares
{
    /// <summary>The length with which an entity's array of components begins. Only arrays that still have this length are used again.</summary>
    private const int RoomSize = 4;

    private static readonly List<ComponentSpares> all_ = [];
    private static readonly ComponentSpares?[] kinds_ = new ComponentSpares?[ComponentType.Counts];

    // Only the game's thread has spare arrays. When another thread reads a save and destroys entities, nothing of them is kept as a spare.
    [ThreadStatic] private static Pile<Place<IComponent>[]>? rooms_;

    protected Pile<IComponent> free_ = new();
    private Pile<IComponent> left_ = new();

    protected ComponentSpares() => all_.Add(this);

    /// <summary>Lets the components of a kind be used again after the end of their entities. Whoever adds one must then set every field.</summary>
    public static ComponentSpares<T> Of<T>() where T : IComponent, new()
    {
        var spares = new ComponentSpares<T>();
        kinds_[ComponentFactory.TypeOf<T>()] = spares;
        return spares;
    }

    /// <summary>An array for the components of an entity.</summary>
    public static Place<IComponent>[] TakeRoom() => rooms_ is { Count: > 0 } rooms ? rooms.Pop() : new Place<IComponent>[RoomSize];

    /// <summary>Takes back the array of a destroyed entity, with the components in it. Nobody else may hold these.</summary>
    public static void Leave(ulong kinds, Place<IComponent>[] room)
    {
        if (rooms_ is not { } rooms) return;
        for (int i = 0; kinds != 0; i++, kinds &= kinds - 1)
        {
            kinds_[BitOperations.TrailingZeroCount(kinds)]?.left_.Push(room[i].Object);
            room[i].Object = null!;
        }
        if (room.Length == RoomSize) rooms.Push(room);
    }

    /// <inheritdoc cref="Leave(ulong, Place{IComponent}[])"/>
    public static void Leave(int componentType, IComponent component)
    {
        if (rooms_ != null) kinds_[componentType]?.left_.Push(component);
    }

    /// <summary>Called when an update pass begins. Components that were given back in earlier passes may be used again from now on.</summary>
    public static void Free()
    {
        rooms_ ??= new();
        foreach (ComponentSpares? kind in kinds_) kind?.FreeLeft();
    }

    /// <summary>Drops all spares. Their fields still refer to entities, and so keep in memory a whole world that has ended.</summary>
    public static void Forget()
    {
        foreach (ComponentSpares kind in all_) (kind.free_, kind.left_) = (new(), new());
    }

    private void FreeLeft()
    {
        if (free_.Count < left_.Count) (free_, left_) = (left_, free_);
        while (left_.Count > 0) free_.Push(left_.Pop());
    }
}

/// <summary>The spares of one kind.</summary>
internal sealed class ComponentSpares<T> : ComponentSpares where T : IComponent, new()
{
    /// <summary>A spare, or a new component when there's none. Fields of a spare that nobody sets anew keep their old values.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Take() => free_.Count == 0 ? ComponentBatch<T>.Take() : Unsafe.As<T>(free_.Pop());

    /// <summary>Keeps a component that no entity has any more.</summary>
    public void Keep(T component) => free_.Push(component);
}
