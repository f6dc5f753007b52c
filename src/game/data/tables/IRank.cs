namespace data;

/// <summary>A row with a rank.</summary>
public interface IRank
{
    int rank { get; }
}
