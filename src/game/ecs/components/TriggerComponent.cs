namespace ecs;

/// <summary>A floor that notices who stands on it.</summary>
[ComponentKind(ComponentType.Trigger)]
public sealed class TriggerComponent : IComponent
{
    /// <summary>What the trigger belongs to, such as a door.</summary>
    public Entity? dependencyEntity;
    [Bytes(1)] public int stayingEntitiesNum;

    public override void Serialize(OutputStream stream)
    {
        EntityUtil.SerializeEntityRef(stream, dependencyEntity);
        StreamUtil.WriteByte(stream, (sbyte)stayingEntitiesNum);
    }

    public override void Deserialize(InputStream stream)
    {
        dependencyEntity = EntityUtil.DeserializeEntityRef(stream);
        stayingEntitiesNum = StreamUtil.ReadByte(stream);
    }
}
