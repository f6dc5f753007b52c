namespace data;

/// <summary>An amount to pay in a currency. The point type says which points, where the currency is points.</summary>
public record struct Cost(int Value, int Currency, int PointType);
