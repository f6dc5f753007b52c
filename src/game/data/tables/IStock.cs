namespace data;

/// <summary>A row of which the realm owns a number of pieces.</summary>
public interface IStock
{
    int stock { get; }

    int maxStock { get; }

    void AddStock(int value);

    void SubStock(int value);
}
