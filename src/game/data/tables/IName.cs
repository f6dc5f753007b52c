namespace data;

/// <summary>A row with a name.</summary>
public interface IName
{
    string name { get; }
}
