namespace data;

/// <summary>A row that belongs to a group.</summary>
public interface IGroup
{
    int group { get; }
}
