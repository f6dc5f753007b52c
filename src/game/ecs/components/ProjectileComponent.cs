/*
 * Describes a shot's path from start to end, with its speed, arc height, frame counters and
 * shooter, and saves them in a fixed order that both methods share.
 */
namespace ecs;

[ComponentKind(ComponentType.Projectile)]
public sealed class ProjectileComponent : IComponent
{
    public Vector3 start;
    public Vector3 end;
    [Bytes(2)] public int speed;
    /// <summary>The height of the arc.</summary>
    [Bytes(2)] public int maxHeight;
    [Bytes(2)] public int frame;
    [Bytes(2)] public int maxFrame;
    /// <summary>Who fired it.</summary>
    public Entity? parent;

    public override void Serialize(OutputStream stream)
    {
        start.Serialize(stream);
        end.Serialize(stream);
        // The four numbers are cast to short, so each must lie within -32768 to 32767 to come back
        // unchanged.
        StreamUtil.WriteShort(stream, (short)speed);
        StreamUtil.WriteShort(stream, (short)maxHeight);
        StreamUtil.WriteShort(stream, (short)frame);
        StreamUtil.WriteShort(stream, (short)maxFrame);
        EntityUtil.SerializeEntityRef(stream, parent);
    }

    public override void Deserialize(InputStream stream)
    {
        // Both points are read in place by their own Deserialize, start before end, as they were
        // written.
        start.Deserialize(stream);
        end.Deserialize(stream);
        speed = StreamUtil.ReadShort(stream);
        maxHeight = StreamUtil.ReadShort(stream);
        frame = StreamUtil.ReadShort(stream);
        maxFrame = StreamUtil.ReadShort(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
    }
}
