namespace ecs;

/// <summary>
/// What destroyed entities had, kept for the next ones: effects, numbers and goods come and go in every frame.
/// It's given out again only after the next pass has begun, so whoever destroys an entity may still read what it held.
/// </summary>
internal static class ComponentSpares
{
    /// <summary>Of each kind; no world has more entities.</summary>
    public const int Most = 1 << 17;

    private static readonly Action<IComponent>?[] keepers_ = new Action<IComponent>?[ComponentType.Counts];

    // Per thread: a save is read on a thread of its own, which may destroy a broken world.
    [ThreadStatic] private static List<(int Type, IComponent Component)>? left_;

    /// <summary>The spares of a kind that is used again. Its adder must set every field.</summary>
    public static Stack<T> Of<T>() where T : IComponent
    {
        var spares = new Stack<T>();
        keepers_[ComponentFactory.TypeOf<T>()] = component =>
        {
            if (spares.Count < Most) spares.Push((T)component);
        };
        return spares;
    }

    /// <summary>Takes a component of which a destroyed entity was the only holder.</summary>
    public static void Leave(int componentType, IComponent component)
    {
        if (keepers_[componentType] != null) (left_ ??= []).Add((componentType, component));
    }

    /// <summary>A pass begins: what left before it may be used again.</summary>
    public static void Free()
    {
        if (left_ == null) return;
        foreach ((int type, IComponent component) in left_)
            keepers_[type]!(component);
        left_.Clear();
    }
}
