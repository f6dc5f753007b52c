namespace system.coin.ui;

/// <summary>A change of the balance.</summary>
public sealed class CoinLogRecord : ISerializable
{
    /// <summary>Why: one of the ledger's log types.</summary>
    public int Type;
    public int Before;
    public int After;
    /// <summary>By the trusted clock, in milliseconds.</summary>
    public long Time;
    public int[]? Params;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, Type);
        StreamUtil.WriteInt(stream, Before);
        StreamUtil.WriteInt(stream, After);
        StreamUtil.WriteLong(stream, Time);
        StreamUtil.WriteArray(stream, Params, 4);
    }

    public void Deserialize(InputStream stream)
    {
        Type = StreamUtil.ReadInt(stream);
        Before = StreamUtil.ReadInt(stream);
        After = StreamUtil.ReadInt(stream);
        Time = StreamUtil.ReadLong(stream);
        Params = StreamUtil.ReadArray<int[]>(stream, 4);
    }
}
