namespace ecs;

[ComponentKind(ComponentType.Realm)]
public sealed class RealmComponent : IComponent
{
    public int peaceRate;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, peaceRate);

    public override void Deserialize(InputStream stream) => peaceRate = StreamUtil.ReadInt(stream);
}
