namespace system.coin.ui;

/// <summary>Glints that came together: the free ones, or those of a purchase.</summary>
public sealed class CoinSet(int itemId, int num) : ISerializable
{
    /// <summary>The remaining days of glints that never expire.</summary>
    public const long Unlimited = -1;

    /// <summary>The product that was bought; -1 for the free glints.</summary>
    public int ItemId = itemId;
    public string? OrderId;
    public int Num = num;
    /// <summary>In milliseconds, by <see cref="ClockTime"/>.</summary>
    public long PurchaseTime = ClockTime.GetTime();
    public long RemainDays = Unlimited;
    /// <summary>Whether the glints have expired: they no longer count.</summary>
    public bool Expiration;

    public CoinSet() : this(itemId: -1, 0)
    {
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, ItemId);
        StreamUtil.WriteInt(stream, Num);
        StreamUtil.WriteLong(stream, PurchaseTime);
        StreamUtil.WriteLong(stream, RemainDays);
        StreamUtil.WriteBoolean(stream, Expiration);
        StreamUtil.WriteString(stream, OrderId);
    }

    public void Deserialize(InputStream stream)
    {
        ItemId = StreamUtil.ReadInt(stream);
        Num = StreamUtil.ReadInt(stream);
        PurchaseTime = StreamUtil.ReadLong(stream);
        RemainDays = StreamUtil.ReadLong(stream);
        Expiration = StreamUtil.ReadBoolean(stream);
        OrderId = StreamUtil.ReadString(stream);
    }
}
