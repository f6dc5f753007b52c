namespace ecs;

[ComponentKind(ComponentType.Realm)]
public sealed class RealmComponent : IComponent
{
    /// <summary>The highest peace rate: 100 percent, in hundredths of a percent.</summary>
    public const int FullPeace = 10000;

    public int peaceRate;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, peaceRate);

    public override void Deserialize(InputStream stream) => peaceRate = StreamUtil.ReadInt(stream);
}
