/*
 * Pairs a skill's number with the uses it has left, and saves the two as ints that must be read
 * back in the same order.
 */
namespace model.skill;

/// <summary>A skill in use.</summary>
public struct InvokingSkill(int dataId, int remainingUseCount) : ISerializable
{
    public int DataId = dataId;
    public int RemainingUseCount = remainingUseCount;

    public readonly void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, DataId);
        StreamUtil.WriteInt(stream, RemainingUseCount);
    }

    public void Deserialize(InputStream stream)
    {
        DataId = StreamUtil.ReadInt(stream);
        RemainingUseCount = StreamUtil.ReadInt(stream);
    }
}
