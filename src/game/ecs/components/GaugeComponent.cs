/*
 * Describes a gauge by its type, the amounts it moves between, two frame values and an offset from
 * its parent. The type selects the row of DEFUALT_OFFSET and decides how the two option values are
 * to be read, while flag is a set of bits tested through the Check extension method. Serialize and
 * Deserialize mirror each other field by field, so a change to the order or width of one must be
 * made in the other too.
 */
namespace ecs;

/// <summary>A gauge floating above an entity. Its reading moves from one amount to another.</summary>
[ComponentKind(ComponentType.Gauge)]
public sealed class GaugeComponent : IComponent
{
    /// <summary>
    /// The types count from 0 to 6 and match the seven rows of DEFUALT_OFFSET by position:
    /// TYPE_RECOVERY is 3 and so gets [-75, 0, -50].
    /// </summary>
    public const int TYPE_SATISFACTIOM = 0;
    public const int TYPE_TIME = 1;
    public const int TYPE_INVEST = 2;
    public const int TYPE_RECOVERY = 3;
    public const int TYPE_EXP = 4;
    public const int TYPE_STAMINA = 5;
    public const int TYPE_EQUIP_EXP = 6;

    /// <summary>
    /// Flags are single bits, unlike the types above, so both can be set at once: 1 | 2 gives 3. A
    /// further flag would have to be 4.
    /// </summary>
    public const int FLAG_PARAMETER = 1;
    public const int FLAG_LINKAGE = 2;

    public const int DISP_TIME_BUFF = 15;

    /// <summary>The offset (x, y, z) of each type of gauge.</summary>
    public static readonly int[][] DEFUALT_OFFSET =
        [[-50, 0, -20], [-50, 0, -50], [-50, 0, -50], [-75, 0, -50], [-60, 0, -35], [-60, 0, -35], [-60, 0, -35]];

    [Bytes(1)] public int gaugeType;
    /// <summary>
    /// The three amounts are saved as full ints, so they may exceed the 16-bit range that limits
    /// the frames and offsets below.
    /// </summary>
    public int fromPt;
    public int toPt;
    public int maxPt;
    [Bytes(2)] public int frame;
    [Bytes(2)] public int frameMax;
    [Bytes(2)] public int offX;
    [Bytes(2)] public int offY;
    [Bytes(2)] public int offZ;
    public int flag;
    /// <summary>What this value and the next mean depends on the type of gauge.</summary>
    public int option;
    public int option2;
    public Entity? parent;

    public override void Serialize(OutputStream stream)
    {
        // The type goes out as a signed byte, which holds numbers up to 127.
        StreamUtil.WriteByte(stream, (sbyte)gaugeType);
        StreamUtil.WriteInt(stream, fromPt);
        StreamUtil.WriteInt(stream, toPt);
        StreamUtil.WriteInt(stream, maxPt);
        StreamUtil.WriteShort(stream, (short)frame);
        StreamUtil.WriteShort(stream, (short)frameMax);
        StreamUtil.WriteShort(stream, (short)offX);
        StreamUtil.WriteShort(stream, (short)offY);
        StreamUtil.WriteShort(stream, (short)offZ);
        StreamUtil.WriteInt(stream, flag);
        StreamUtil.WriteInt(stream, option);
        StreamUtil.WriteInt(stream, option2);
        EntityUtil.SerializeEntityRef(stream, parent);
    }

    public override void Deserialize(InputStream stream)
    {
        gaugeType = StreamUtil.ReadByte(stream);
        fromPt = StreamUtil.ReadInt(stream);
        toPt = StreamUtil.ReadInt(stream);
        maxPt = StreamUtil.ReadInt(stream);
        frame = StreamUtil.ReadShort(stream);
        frameMax = StreamUtil.ReadShort(stream);
        offX = StreamUtil.ReadShort(stream);
        offY = StreamUtil.ReadShort(stream);
        offZ = StreamUtil.ReadShort(stream);
        flag = StreamUtil.ReadInt(stream);
        option = StreamUtil.ReadInt(stream);
        option2 = StreamUtil.ReadInt(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
    }
}
