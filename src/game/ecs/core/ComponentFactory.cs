using System.Reflection;

namespace ecs;

/// <summary>Makes the empty components that a save or a copy is read into: always new ones, never spares.</summary>
public static class ComponentFactory
{
    private static readonly Func<IComponent>[] makers_ = Collect();

    /// <summary>Null when no component class has this number.</summary>
    public static IComponent? Create(int type) => (uint)type < (uint)makers_.Length ? makers_[type]() : null;

    /// <summary>The number in <see cref="ComponentType"/> under which a class is registered.</summary>
    public static int TypeOf<T>() where T : IComponent => Kind<T>.Type;

    private static Func<IComponent>[] Collect()
    {
        var makers = new Func<IComponent>[ComponentType.Counts];
        foreach (Type type in typeof(ComponentFactory).Assembly.GetTypes())
            if (type.IsSubclassOf(typeof(IComponent)) && type.GetCustomAttribute<ComponentKindAttribute>() is { } kind)
                makers[kind.Type] = typeof(ComponentBatch<>).MakeGenericType(type)
                    .GetMethod("Take")!.CreateDelegate<Func<IComponent>>();
        return makers;
    }

    private static class Kind<T> where T : IComponent
    {
        public static readonly int Type = typeof(T).GetCustomAttribute<ComponentKindAttribute>()!.Type;
    }
}
