namespace ecs;

/// <summary>
/// What destroyed entities had, kept for the next ones: effects, numbers and goods come and go in every frame.
/// It's given out again only after the next pass has begun, so whoever destroys an entity may still read what it held.
/// </summary>
internal abstract class ComponentSpares
{
    /// <summary>Of each kind; no world has more entities.</summary>
    public const int Most = 1 << 17;

    private static readonly ComponentSpares?[] kinds_ = new ComponentSpares?[ComponentType.Counts];

    // The thread whose passes free them. A save is read on another one, which may destroy a broken world.
    [ThreadStatic] private static bool hasPasses_;

    /// <summary>The spares of a kind that is used again. Its adder must set every field.</summary>
    public static ComponentSpares<T> Of<T>() where T : IComponent, new()
    {
        var spares = new ComponentSpares<T>();
        kinds_[ComponentFactory.TypeOf<T>()] = spares;
        return spares;
    }

    /// <summary>Takes a component of which a destroyed entity was the only holder.</summary>
    public static void Leave(int componentType, IComponent component)
    {
        if (hasPasses_) kinds_[componentType]?.Leave(component);
    }

    /// <summary>A pass begins: what left before it may be used again.</summary>
    public static void Free()
    {
        hasPasses_ = true;
        foreach (ComponentSpares? kind in kinds_) kind?.FreeLeft();
    }

    protected abstract void Leave(IComponent component);

    protected abstract void FreeLeft();
}

/// <summary>The spares of one kind.</summary>
internal sealed class ComponentSpares<T> : ComponentSpares where T : IComponent, new()
{
    /// <summary>Written into an array of their own, components would be asked for their type each time.</summary>
    private struct Place
    {
        public T Component;
    }

    private Place[] free_ = [], left_ = [];
    private int freeCount_, leftCount_;

    /// <summary>The spare that was given back last, or a new component. A spare keeps what its adder doesn't set.</summary>
    public T Take() => freeCount_ == 0 ? ComponentBatch<T>.Take() : Pop(free_, ref freeCount_);

    /// <summary>Keeps what nobody has any more.</summary>
    public void Keep(T component) => Push(ref free_, ref freeCount_, component);

    protected override void Leave(IComponent component) => Push(ref left_, ref leftCount_, (T)component);

    protected override void FreeLeft()
    {
        if (freeCount_ < leftCount_)
        {
            (free_, left_) = (left_, free_);
            (freeCount_, leftCount_) = (leftCount_, freeCount_);
        }
        while (leftCount_ > 0) Keep(Pop(left_, ref leftCount_));
    }

    private static T Pop(Place[] room, ref int count)
    {
        ref Place last = ref room[--count];
        T component = last.Component;
        last = default;
        return component;
    }

    private static void Push(ref Place[] room, ref int count, T component)
    {
        if (count == Most) return;
        if (count == room.Length) Array.Resize(ref room, Math.Max(4, count * 2));
        room[count++].Component = component;
    }
}
