namespace data;

/// <summary>Who pays: the index into a row's prices.</summary>
public enum SellTarget
{
    Customer = 0,
    User = 1,
}
