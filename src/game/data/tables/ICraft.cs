namespace data;

/// <summary>A table's row for something that residents can make in a studio.</summary>
public interface ICraft
{
    int CraftTimeSec { get; }

    int CraftTermStudioLevel { get; }

    int CraftTermIntelligence { get; }

    bool IsCraftable { get; }

    bool IsCrafted { get; }

    void AddCraftCount(int value);
}
