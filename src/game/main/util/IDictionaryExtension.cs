/// <summary>Look-ups that answer a given value when the key isn't there.</summary>
public static class IDictionaryExtension
{
    public static TValue GetValue<TKey, TValue>(this IDictionary<TKey, TValue> source, TKey key, TValue defaultValue) =>
        source.TryGetValue(key, out TValue? value) ? value : defaultValue;

    public static TValue GetValueOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> source, TKey key, TValue defaultValue) =>
        source.GetValue(key, defaultValue);

    // Offered, but not used by this game.

    /// <summary>Removes a key and answers its value, or the default where there was none.</summary>
    public static TValue Pop<TKey, TValue>(this IDictionary<TKey, TValue> source, TKey key, TValue defaultValue)
    {
        if (!source.TryGetValue(key, out TValue? value)) return defaultValue;
        source.Remove(key);
        return value;
    }

    public static bool IsEmpty<TKey, TValue>(this IDictionary<TKey, TValue> source) => source.Count == 0;
}
