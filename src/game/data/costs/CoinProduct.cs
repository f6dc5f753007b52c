namespace system.coin.ui;

/// <summary>What the store tells of a purchase of coins.</summary>
public sealed record CoinProduct(int ItemId, string? OrderId, bool Expires);
