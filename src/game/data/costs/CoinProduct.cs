namespace system.coin.ui;

/// <summary>What the online shop reports of a purchase of glints with real money.</summary>
public sealed record CoinProduct(int ItemId, string? OrderId, bool Expires);
