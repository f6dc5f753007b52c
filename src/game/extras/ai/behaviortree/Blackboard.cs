namespace lumet.tarn.ai.behaviortree;

/// <summary>What behaviour trees know about one entity: their own values and the status of every node.</summary>
public sealed class Blackboard
{
    private readonly Dictionary<string, object?> dictionary_ = [];

    public object? this[string key]
    {
        get => GetValue(key);
        set => SetValue(key, value);
    }

    public object? GetValue(string key) => dictionary_.GetValueOrDefault(key);

    public void SetValue(string key, object? value) => dictionary_[key] = value;

    public bool Contains(string key) => dictionary_.ContainsKey(key);

    public int GetIntOrDefault(string key, int defaultValue) => GetValue(key) is int value ? value : defaultValue;

    public T GetValue<T>(string key) => (T)dictionary_[key]!;

    /// <summary>The key must be new.</summary>
    public void Add(string key, object? value) => dictionary_.Add(key, value);

    public bool Remove(string key) => dictionary_.Remove(key);

    public bool GetBoolOrDefault(string key, bool defaultValue) => GetValue(key) is bool value ? value : defaultValue;
}
