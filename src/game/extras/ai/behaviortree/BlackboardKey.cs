namespace lumet.tarn.ai.behaviortree;

/// <summary>Describes a key of a blackboard. Two descriptions are equal if they have the same key, whatever their types and comments.</summary>
public sealed class BlackboardKey(string key, BlackboardKeyType keyType, string comment)
{
    public string Key { get; set; } = key;

    public BlackboardKeyType KeyType { get; set; } = keyType;

    public string Comment { get; set; } = comment;

    public override bool Equals(object? obj) => obj is BlackboardKey other && other.Key == Key;

    public override int GetHashCode() => Key.GetHashCode();
}
