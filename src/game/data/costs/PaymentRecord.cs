/*
 * Carries three texts, a time, a state and two numbers through a save unchanged.
 */
namespace system.coin.ui;

/// <summary>Data that the online shop wants to have saved with the glints. The game never looks into it.</summary>
public sealed class PaymentRecord : ISerializable
{
    private readonly string?[] texts_ = new string?[3];
    private long time_;
    private sbyte state_;
    private int value1_;
    private int value2_;

    /// <summary>
    /// No names, count or version go into the stream, so the order and width of the writes are the
    /// whole format. Deserialize has to mirror them: a fourth text here would shift the time and
    /// all that follows.
    /// </summary>
    public void Serialize(OutputStream stream)
    {
        foreach (string? text in texts_) StreamUtil.WriteString(stream, text);
        StreamUtil.WriteLong(stream, time_);
        StreamUtil.WriteByte(stream, state_);
        StreamUtil.WriteInt(stream, value1_);
        StreamUtil.WriteInt(stream, value2_);
    }

    public void Deserialize(InputStream stream)
    {
        for (int i = 0; i < texts_.Length; i++) texts_[i] = StreamUtil.ReadString(stream);
        time_ = StreamUtil.ReadLong(stream);
        state_ = StreamUtil.ReadByte(stream);
        value1_ = StreamUtil.ReadInt(stream);
        value2_ = StreamUtil.ReadInt(stream);
    }
}
