namespace ecs;

/// <summary>A sprite animation.</summary>
[ComponentKind(ComponentType.Seb)]
public sealed class SebComponent : IComponent
{
    /// <summary>The resource set that the animation comes from.</summary>
    [Bytes(1)] public int res;
    [Bytes(2)] public int id;
    [Bytes(1)] public int frame;
    /// <summary>The layers to draw; a single -1 means all of them.</summary>
    [Bytes(1, 1)] public int[] layers = null!;
    // An array that comes from outside may belong to several components. This one belongs to this component alone.
    private int[]? own_;

    /// <summary>The first of the layers to draw. A layer that's set here replaces them all.</summary>
    public int layer
    {
        get => layers[0];
        set
        {
            if (layers.Length > 1) layers = new int[1];
            layers[0] = value;
        }
    }

    internal void SetOnly(int layer)
    {
        layers = own_ ??= new int[1];
        own_[0] = layer;
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)res);
        StreamUtil.WriteShort(stream, (short)id);
        StreamUtil.WriteByte(stream, (sbyte)frame);
        StreamUtil2.WriteIntArrayAsByteArray(stream, layers, 1);
    }

    public override void Deserialize(InputStream stream)
    {
        res = StreamUtil.ReadByte(stream);
        id = StreamUtil.ReadShort(stream);
        frame = StreamUtil.ReadByte(stream);
        layers = StreamUtil2.ReadIntArrayFromByteArray(stream, 1)!;
    }
}
