/*
 * Keeps int values by BKI key and saves them as a count, then each key with its value.
 */
namespace lumet.tarn.ai;

public sealed class BlackboardInt : Blackboard<BKI, int>, ISerializable
{
    public BlackboardInt() { }

    public BlackboardInt(Dictionary<BKI, int> map) : base(map) { }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, data_.Count);
        foreach ((BKI key, int value) in data_)
        {
            StreamUtil.WriteInt(stream, (int)key);
            StreamUtil.WriteInt(stream, value);
        }
    }

    public void Deserialize(InputStream stream)
    {
        int count = EntityUtil.ReadCount(stream);
        // Loading replaces the dictionary instead of clearing it, so a map passed to the
        // constructor keeps its entries.
        data_ = [];
        for (int i = 0; i < count; i++)
        {
            var key = (BKI)StreamUtil.ReadInt(stream);
            data_[key] = StreamUtil.ReadInt(stream);
        }
    }
}
