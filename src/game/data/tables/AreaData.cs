namespace data;

/// <summary>A block of the map that the player explores and opens.</summary>
public sealed partial class AreaData : BaseData;
