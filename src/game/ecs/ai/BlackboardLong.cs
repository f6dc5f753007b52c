/*
 * Keeps long values by BKL key and saves them as a count, then an int key and a long value for
 * each entry.
 */
namespace lumet.tarn.ai;

public sealed class BlackboardLong : Blackboard<BKL, long>, ISerializable
{
    public BlackboardLong() { }

    public BlackboardLong(Dictionary<BKL, long> map) : base(map) { }

    /// <summary>The low 32 bits of a value.</summary>
    public int GetInt(BKL key, long defaultValue) => (int)Get(key, defaultValue);

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, data_.Count);
        foreach ((BKL key, long value) in data_)
        {
            StreamUtil.WriteInt(stream, (int)key);
            StreamUtil.WriteLong(stream, value);
        }
    }

    public void Deserialize(InputStream stream)
    {
        int count = EntityUtil.ReadCount(stream);
        data_ = [];
        for (int i = 0; i < count; i++)
        {
            var key = (BKL)StreamUtil.ReadInt(stream);
            // The read must match the written width, or all later reads shift. A repeated key
            // keeps its last value.
            data_[key] = StreamUtil.ReadLong(stream);
        }
    }
}
