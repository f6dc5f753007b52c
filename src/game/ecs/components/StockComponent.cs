namespace ecs;

/// <summary>How many units an entity stands for, such as a pile of material, and where the number is drawn.</summary>
[ComponentKind(ComponentType.Stock)]
public sealed class StockComponent : IComponent
{
    [Bytes(2)] public int num;
    [Bytes(1)] public int anchor;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)num);
        StreamUtil.WriteByte(stream, (sbyte)anchor);
    }

    public override void Deserialize(InputStream stream)
    {
        num = StreamUtil.ReadShort(stream);
        anchor = StreamUtil.ReadByte(stream);
    }
}
