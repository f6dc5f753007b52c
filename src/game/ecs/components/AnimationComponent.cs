namespace ecs;

[ComponentKind(ComponentType.Animation)]
public sealed class AnimationComponent : IComponent
{
    /// <summary>Speed; 1 is normal.</summary>
    [Bytes(1)] public int rate;
    /// <summary>The behaviour to go back to after an animation that plays once; -1 for none.</summary>
    [Bytes(2)] public int backupBehavior;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)rate);
        StreamUtil.WriteShort(stream, (short)backupBehavior);
    }

    public override void Deserialize(InputStream stream)
    {
        rate = StreamUtil.ReadByte(stream);
        backupBehavior = StreamUtil.ReadShort(stream);
    }
}
