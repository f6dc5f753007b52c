namespace java.util;

public static class JTool
{
    /// <summary>An array of arrays with the given sizes, outermost first. Levels without a size stay null.</summary>
    public static T? MakeArray<T>(int[] counts) where T : class =>
        counts.Length == 0 ? null : (T)(object)Make(typeof(T).GetElementType()!, counts);

    private static Array Make(Type elementType, ReadOnlySpan<int> counts)
    {
        var array = Array.CreateInstance(elementType, counts[0]);
        if (counts.Length > 1 && elementType.IsArray)
            for (int i = 0; i < array.Length; i++) array.SetValue(Make(elementType.GetElementType()!, counts[1..]), i);
        return array;
    }
}
