namespace data.services;

/// <summary>The coins that towns keep in boxes.</summary>
public interface ICoinBoxes
{
    /// <summary>The parameter of the coins that a box collects; -1 for chips that are no coin box.</summary>
    int GetCoinParamId(MapChipData chip) => -1;
}
