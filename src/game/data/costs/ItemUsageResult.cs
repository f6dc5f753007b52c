namespace data;

/// <summary>What came of using an item: whom it reached, or the event that tells why it didn't work.</summary>
public readonly record struct ItemUsageResult(bool Succeeded, int UsedAmount, int FailedEventId, ICollection<Entity>? Residents);
