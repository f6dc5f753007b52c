/*
 * Places an area of the map by a row id, a state and powId, which are saved in that order and must
 * be read back in the same one.
 */
namespace ecs;

/// <summary>An area of the map.</summary>
[ComponentKind(ComponentType.Area)]
public sealed class AreaComponent : IComponent
{
    public int dataId;
    public int state;
    /// <summary>Always -1; kept for the layout of the save.</summary>
    public long powId;

    /// <summary>
    /// Looked up again at each use and not saved, so dataId must be a valid row.
    /// </summary>
    public AreaData data => Data.areaData[dataId];

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dataId);
        StreamUtil.WriteInt(stream, state);
        StreamUtil.WriteLong(stream, powId);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadInt(stream);
        state = StreamUtil.ReadInt(stream);
        powId = StreamUtil.ReadLong(stream);
    }
}
