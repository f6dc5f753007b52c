namespace ecs;

/// <summary>Chips of the same kind that lie side by side in a town, such as pastures.</summary>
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
