namespace data;

/// <summary>A row that is sold.</summary>
public interface IPrice
{
    int GetPrice(SellTarget target);
}
