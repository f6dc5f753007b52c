namespace lumet.tarn.ai;

/// <summary>A small store of working values by key.</summary>
public class Blackboard<TKey, TValue> where TKey : notnull where TValue : struct
{
    protected Dictionary<TKey, TValue> data_;

    public Blackboard() : this([]) { }

    /// <param name="map">Used as it is, not copied.</param>
    public Blackboard(Dictionary<TKey, TValue> map) => data_ = map;

    public int Count => data_.Count;

    public Dictionary<TKey, TValue>.KeyCollection Keys => data_.Keys;

    /// <summary>Reads 0 for a key that isn't there.</summary>
    public TValue this[TKey key]
    {
        get => Get(key, default);
        set => Set(key, value);
    }

    public TValue Get(TKey key, TValue defaultValue) => data_.TryGetValue(key, out TValue value) ? value : defaultValue;

    public void Set(TKey key, TValue value) => data_[key] = value;

    public bool ContainsKey(TKey key) => data_.ContainsKey(key);

    /// <summary>Takes a value out.</summary>
    public TValue Pop(TKey key, TValue defaultValue) => data_.Remove(key, out TValue value) ? value : defaultValue;

    public bool Remove(TKey key) => data_.Remove(key);

    // Offered, but not used by this game.

    public void Clear() => data_.Clear();
}
