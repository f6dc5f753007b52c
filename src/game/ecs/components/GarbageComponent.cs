namespace ecs;

/// <summary>Counts the frames until the entity is destroyed.</summary>
[ComponentKind(ComponentType.Garbage)]
public sealed class GarbageComponent : IComponent
{
    public int frame;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, frame);

    public override void Deserialize(InputStream stream) => frame = StreamUtil.ReadInt(stream);
}
