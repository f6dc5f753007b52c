namespace system.coin.ui;

/// <summary>An entry of the ledger: glints that came or went.</summary>
public sealed class CoinLogRecord : ISerializable
{
    /// <summary>What the glints came or went for: one of the ledger's log types.</summary>
    public int Type;
    public int Before;
    public int After;
    /// <summary>In milliseconds, by <see cref="ClockTime"/>.</summary>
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
