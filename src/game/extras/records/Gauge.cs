namespace game;

/// <summary>A value that rises in small steps: what is added flows in over some frames. A full gauge that's emptied can hold more than before.</summary>
public sealed class Gauge : ISerializable
{
    public const int BUF_VALUE = 0;
    public const int BUF_NOW = 1;
    public const int BUF_FRAME = 2;

    public const int ADD_VALUE_FRAME_LENGTH = 20;
    public const int ADD_VALUE_SHOW_FRAME_LENGTH = 50;

    private int value_;
    private int valueMax_;
    private int valueMaxAddValue_;
    private int fullCount_;
    /// <summary>For each added amount: [the amount, the part that hasn't flowed in yet, for how many frames it has been the first in this list]</summary>
    private readonly List<int[]> valueBuffer_ = [];

    public Gauge()
    {
    }

    public Gauge(int valueMax, int valueMaxAddValue)
    {
        valueMax_ = valueMax;
        valueMaxAddValue_ = valueMaxAddValue;
    }

    public int value => value_;

    public int GetValueMax() => valueMax_;

    public void AddValue(int value)
    {
        if (value != 0) valueBuffer_.Add([value, value, 0]);
    }

    /// <summary>Moves the gauge on by one frame. True when all values that were added have arrived.</summary>
    public bool Update()
    {
        if (valueBuffer_.Count == 0) return true;
        int[] first = valueBuffer_[0];
        int rest = Graph.Easing(first[BUF_VALUE], 0, ADD_VALUE_FRAME_LENGTH, first[BUF_FRAME] - 10, 80);
        value_ = Math.Min(value_ + first[BUF_NOW] - rest, valueMax_);
        first[BUF_NOW] = rest;
        if (++first[BUF_FRAME] > ADD_VALUE_SHOW_FRAME_LENGTH) valueBuffer_.RemoveAt(0);
        return valueBuffer_.Count == 0;
    }

    /// <summary>Empties a full gauge.</summary>
    public void Flush()
    {
        if (!IsFull()) return;
        fullCount_++;
        value_ -= valueMax_;
        valueMax_ += valueMaxAddValue_;
    }

    public int GetValueNumInBuffer() => valueBuffer_.Count;

    public int TotalBufferValue() => valueBuffer_.Sum(entry => entry[BUF_NOW]);

    public int GetCurrentAddValue() => valueBuffer_.Count > 0 ? valueBuffer_[0][BUF_NOW] : 0;

    public int GetRate() => IsFull() ? 100 : valueMax_ == 0 ? 0 : Math.Clamp(value_ * 100 / valueMax_, 0, 100);

    public bool IsFull() => value_ >= valueMax_;

    public bool WillFull() => value_ + TotalBufferValue() >= valueMax_;

    public void SubFullCount() => fullCount_ = Math.Max(fullCount_ - 1, 0);

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, value_);
        StreamUtil.WriteInt(stream, valueMax_);
        StreamUtil.WriteInt(stream, valueMaxAddValue_);
        StreamUtil.WriteInt(stream, fullCount_);
        StreamUtil.WriteInt(stream, valueBuffer_.Count);
        foreach (int[] entry in valueBuffer_) StreamUtil.WriteArray(stream, entry, 4);
    }

    public void Deserialize(InputStream stream)
    {
        value_ = StreamUtil.ReadInt(stream);
        valueMax_ = StreamUtil.ReadInt(stream);
        valueMaxAddValue_ = StreamUtil.ReadInt(stream);
        fullCount_ = StreamUtil.ReadInt(stream);
        valueBuffer_.Clear();
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
            valueBuffer_.Add(StreamUtil.ReadArray<int[]>(stream, 4) ?? throw new IOException("An amount of the gauge is missing."));
    }
}
