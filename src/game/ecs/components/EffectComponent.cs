/*
 * Carries the state of one visual effect: its kind, two values for that kind, its progress in
 * frames, its scale and the entity it belongs to, if any. The type number decides how the two
 * values are to be read, so they must be set to match it. The whole state is saved, so an effect
 * can go on from the same frame after loading. Both stream methods must keep to one order of
 * fields.
 */
namespace ecs;

/// <summary>A short-lived visual effect.</summary>
[ComponentKind(ComponentType.Effect)]
public sealed class EffectComponent : IComponent
{
    /// <summary>
    /// The number itself goes into the save, so giving a type another number changes what saved
    /// effects are. It is written as a signed byte, which leaves room up to 127.
    /// </summary>
    public const int TYPE_NORMAL = 0;
    public const int TYPE_DAMAGE_NUM = 1;
    public const int TYPE_TIME = 2;
    public const int TYPE_NUMBER = 3;
    public const int TYPE_LEVEL_UP = 4;
    public const int TYPE_JUMP_NUM = 5;
    public const int TYPE_WAREHOUSE_BALLOON = 6;
    public const int TYPE_COLLECT_STAMINA = 7;
    public const int TYPE_GET_POINT = 8;
    public const int TYPE_GET_EQUIP = 9;
    public const int TYPE_GET_FURNITURE = 10;
    public const int TYPE_HOWAN = 11;
    public const int TYPE_ATTACK_STR = 12;
    public const int TYPE_GET_ITEM = 13;
    public const int TYPE_GET_VALUABLE = 14;
    public const int TYPE_SKILL_BALLOON = 15;
    public const int TYPE_GET_SKILL = 16;
    public const int TYPE_TRAIL = 17;
    public const int TYPE_EQUIP_LEVEL_UP = 18;
    public const int TYPE_RECOVERY_NUM = 19;
    public const int TYPE_GET_JOB = 20;
    public const int TYPE_GET_COLLECTION = 21;
    public const int TYPE_AROUND_EFFECT = 22;

    [Bytes(1)] public int type;
    /// <summary>What this value and the next mean depends on the type of effect: a number to show, or an id.</summary>
    public int value1;
    public int value2;
    /// <summary>Whether the effect is drawn among the things of the map, sorted by depth, and not over them.</summary>
    public bool depth;
    /// <summary>
    /// Saved as a short, like maxFrame, so neither count may go beyond 32767.
    /// </summary>
    [Bytes(2)] public int frame;
    [Bytes(2)] public int maxFrame;
    /// <summary>
    /// Saved as a reference to the entity; null when the effect has no parent.
    /// </summary>
    public Entity? parent;
    /// <summary>In percent.</summary>
    [Bytes(2)] public int scale;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)type);
        StreamUtil.WriteInt(stream, value1);
        StreamUtil.WriteInt(stream, value2);
        StreamUtil.WriteBoolean(stream, depth);
        StreamUtil.WriteShort(stream, (short)frame);
        StreamUtil.WriteShort(stream, (short)maxFrame);
        EntityUtil.SerializeEntityRef(stream, parent);
        StreamUtil.WriteShort(stream, (short)scale);
    }

    public override void Deserialize(InputStream stream)
    {
        type = StreamUtil.ReadByte(stream);
        value1 = StreamUtil.ReadInt(stream);
        value2 = StreamUtil.ReadInt(stream);
        depth = StreamUtil.ReadBoolean(stream);
        frame = StreamUtil.ReadShort(stream);
        maxFrame = StreamUtil.ReadShort(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
        scale = StreamUtil.ReadShort(stream);
    }
}
