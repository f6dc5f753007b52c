namespace data;

/// <summary>An amount to pay: of a currency, and of which points when the currency is points.</summary>
public record struct Cost(int Value, int Currency, int PointType);
