namespace system.coin.ui;

/// <summary>What the store tells of a purchase of glints.</summary>
public sealed record CoinProduct(int ItemId, string? OrderId, bool Expires);
