namespace data.services;

/// <summary>What the owned valuables do for the realm.</summary>
public interface IValuables
{
    /// <summary>The total effect of a type of <see cref="ValuableData"/>.</summary>
    int GetSpEffect(int type) => 0;

    void OnBeforeChangeValuableStock(int type)
    {
    }

    void OnAfterChangedValuableStock(int type)
    {
    }
}
