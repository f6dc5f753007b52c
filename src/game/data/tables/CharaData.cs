namespace data;

/// <summary>A character who speaks in talk scenes.</summary>
public sealed partial class CharaData : BaseData
{
    public bool isAnimation => Check(FLAG_ANIMATION);
}
