namespace main;

/// <summary>The rest of a script that has paused.</summary>
public sealed class DelayEvent : ISerializable
{
    /// <summary>Half a minute. Shorter pauses only separate one screen from the next.</summary>
    internal const int LongPause = 600;

    private int line_;
    private int wait_;
    private int[][]? script_;
    private int[]? argi_;

    /// <summary>For loading.</summary>
    public DelayEvent()
    {
    }

    /// <param name="script">The whole script; it is shared with its table row.</param>
    /// <param name="line">Where it goes on.</param>
    /// <param name="wait">How many updates the script waits before it goes on.</param>
    public DelayEvent(int[][]? script, int line, int wait, int[]? argi)
    {
        script_ = script;
        line_ = line;
        wait_ = wait;
        argi_ = (int[]?)argi?.Clone();
    }

    public int line => line_;

    public int wait => wait_;

    public int[][]? script => script_;

    public int[]? argi => argi_;

    /// <summary>Whether the script goes on after a long pause: what follows such a pause is a gift or news.</summary>
    public bool isGift => line_ > 0 && line_ <= script_?.Length && script_[line_ - 1] is [(int)Script.Type.Delay, >= LongPause];

    public bool isDue => wait_ <= 1;

    /// <summary>Counts an update of waiting. True when it was the last one.</summary>
    public bool CountDown() => wait_-- <= 1;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, line_);
        StreamUtil.WriteInt(stream, wait_);
        Lib.WriteIntDoubleArray(stream, script_);
        StreamUtil.WriteArray(stream, argi_, 4);
    }

    public void Deserialize(InputStream stream)
    {
        line_ = StreamUtil.ReadInt(stream);
        wait_ = StreamUtil.ReadInt(stream);
        script_ = Lib.ReadIntDoubleArray(stream);
        argi_ = StreamUtil.ReadArray<int[]>(stream, 4);
    }
}
