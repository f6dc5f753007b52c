namespace ecs;

/// <summary>A block of like chips in a town.</summary>
[ComponentKind(ComponentType.Block)]
public sealed class BlockComponent : IComponent
{
    public int townId;
    public List<Entity> entities = null!;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, townId);
        EntityUtil.SerializeEntityList(stream, entities);
    }

    public override void Deserialize(InputStream stream)
    {
        townId = StreamUtil.ReadInt(stream);
        entities = EntityUtil.DeserializeEntityList(stream)!;
    }
}
