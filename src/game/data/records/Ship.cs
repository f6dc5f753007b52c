namespace game;

/// <summary>A ship or airship that brings visitors to a port.</summary>
public sealed class Ship : ISerializable
{
    public const int STATE_NONE = 0;
    public const int STATE_ARRIVAL = 1;
    public const int STATE_STAY = 2;
    public const int STATE_DEPARTURE = 3;

    public float X;
    /// <summary>The height of an airship, which sinks as it comes and rises as it leaves.</summary>
    public float Y;
    public float Z;
    public int State;
    /// <summary>Frames spent in the state.</summary>
    public int Frame;
    public long DepartureTimeMillis;
    /// <summary>The entity of the port.</summary>
    public long PortId;

    /// <summary>Below zero once the ship should have left.</summary>
    public long RemainingStayTimeMillis => DepartureTimeMillis - AppData.GetTimeMillis();

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteFloat(stream, X);
        StreamUtil.WriteFloat(stream, Y);
        StreamUtil.WriteFloat(stream, Z);
        StreamUtil.WriteInt(stream, State);
        StreamUtil.WriteInt(stream, Frame);
        StreamUtil.WriteLong(stream, PortId);
        StreamUtil.WriteLong(stream, DepartureTimeMillis);
    }

    public void Deserialize(InputStream stream)
    {
        X = StreamUtil.ReadFloat(stream);
        Y = StreamUtil.ReadFloat(stream);
        Z = StreamUtil.ReadFloat(stream);
        State = StreamUtil.ReadInt(stream);
        Frame = StreamUtil.ReadInt(stream);
        PortId = StreamUtil.ReadLong(stream);
        DepartureTimeMillis = StreamUtil.ReadLong(stream);
    }
}
