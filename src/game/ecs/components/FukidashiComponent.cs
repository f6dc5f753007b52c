/*
 * Holds what a balloon needs to be shown: the row it stands for, its type, two frame values, an
 * offset, and the entity it belongs to. A save is a bare run of values without names, so Serialize
 * and Deserialize must list the same fields in the same order and widths. A field added to one
 * method needs the same place in the other, or the values after it are misread.
 */
namespace ecs;

/// <summary>A speech balloon above a person or a map chip.</summary>
[ComponentKind(ComponentType.Fukidashi)]
public sealed class FukidashiComponent : IComponent
{
    public const int ID_NONE = 0;
    public const int TYPE_HUMAN = 0;
    /// <summary>
    /// The type numbers double as row numbers in DEFUALT_OFFSET, so a further type needs a row of
    /// its own there.
    /// </summary>
    public const int TYPE_MAPCHIP = 1;
    public const int FUKIDASHI_BACK_WIDTH = 72;
    public const int FUKIDASHI_BACK_HEIGHT = 21;

    /// <summary>The offset (x, y, z) of each type of balloon.</summary>
    public static readonly int[][] DEFUALT_OFFSET = [[-36, 0, -30], [-36, 0, -20]];

    [Bytes(2)] public int dataId;
    [Bytes(1)] public int type;
    [Bytes(2)] public int frame;
    [Bytes(2)] public int frameMax;
    [Bytes(2)] public int offX;
    [Bytes(2)] public int offY;
    [Bytes(2)] public int offZ;
    /// <summary>
    /// May be null; it is saved as a reference to the entity, after the plain numbers.
    /// </summary>
    public Entity? parent;

    public override void Serialize(OutputStream stream)
    {
        // The cast to short keeps 16 bits, so the value must lie within -32768 to 32767 to come
        // back unchanged.
        StreamUtil.WriteShort(stream, (short)dataId);
        StreamUtil.WriteByte(stream, (sbyte)type);
        StreamUtil.WriteShort(stream, (short)frame);
        StreamUtil.WriteShort(stream, (short)frameMax);
        StreamUtil.WriteShort(stream, (short)offX);
        StreamUtil.WriteShort(stream, (short)offY);
        StreamUtil.WriteShort(stream, (short)offZ);
        EntityUtil.SerializeEntityRef(stream, parent);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadShort(stream);
        type = StreamUtil.ReadByte(stream);
        frame = StreamUtil.ReadShort(stream);
        frameMax = StreamUtil.ReadShort(stream);
        offX = StreamUtil.ReadShort(stream);
        offY = StreamUtil.ReadShort(stream);
        offZ = StreamUtil.ReadShort(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
    }
}
