namespace lumet.tarn.reflection;

public static class AssemblyUtil
{
    /// <summary>The game's types that derive from T or implement it.</summary>
    public static IEnumerable<Type> FindTypesBasedOn<T>()
    {
        foreach (Type type in typeof(AssemblyUtil).Assembly.GetTypes())
            if (type != typeof(T) && typeof(T).IsAssignableFrom(type)) yield return type;
    }
}
