namespace lumet.tarn.math;

/// <summary>Where an area lies in the grid of areas: its column and its row.</summary>
public struct Index(int x, int y) : ISerializable
{
    public int x = x;
    public int y = y;

    public readonly void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, x);
        StreamUtil.WriteInt(stream, y);
    }

    public void Deserialize(InputStream stream)
    {
        x = StreamUtil.ReadInt(stream);
        y = StreamUtil.ReadInt(stream);
    }
}
