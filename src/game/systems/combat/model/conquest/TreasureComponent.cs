/*
 * Places a treasure on a floor and names its table row by id.
 */
namespace model.conquest;

public sealed class TreasureComponent : IComponent
{
    public int dataId;
    /// <summary>Its place on the floor, in percent.</summary>
    public int distanceRate;

    public ComponentType type => ComponentType.Treasure;

    /// <summary>
    /// Looked up at each use; only the id is saved, so a changed table also changes treasures from
    /// older saves.
    /// </summary>
    public TreasureData data => Data.treasureData[dataId];

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dataId);
        StreamUtil.WriteInt(stream, distanceRate);
    }

    public void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadInt(stream);
        distanceRate = StreamUtil.ReadInt(stream);
    }
}
