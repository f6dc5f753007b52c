namespace ecs;

/// <summary>The cell of the map that an entity is on, and its place in the stack there.</summary>
[ComponentKind(ComponentType.Cell)]
public sealed class CellComponent : IComponent
{
    [Bytes(2)] public int xi;
    [Bytes(2)] public int yi;
    /// <summary>What this entity stands on; null at the bottom of a stack.</summary>
    public Entity? parent;
    /// <summary>What stands on this entity, bottom first.</summary>
    public List<Entity> children = null!;

    /// <summary>Gives the component an empty list of children. A component that is used again empties its old list.</summary>
    internal void TakeList()
    {
        if (children == null) children = [];
        else children.Clear();
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)xi);
        StreamUtil.WriteShort(stream, (short)yi);
        EntityUtil.SerializeEntityRef(stream, parent);
        EntityUtil.SerializeEntityList(stream, children);
    }

    public override void Deserialize(InputStream stream)
    {
        xi = StreamUtil.ReadShort(stream);
        yi = StreamUtil.ReadShort(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
        children = EntityUtil.DeserializeEntityList(stream)!;
    }

    /// <summary>Children that weren't saved, or were destroyed during the save, disappear.</summary>
    public override void OnDeserialized() => children?.RemoveAll(child => child.IsNullOrDestroyed());
}
