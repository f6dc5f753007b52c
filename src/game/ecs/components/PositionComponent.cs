/*
 * Holds an entity's coordinates, an offset and an optional parent entity, and saves them as six
 * floats followed by a reference to the parent.
 */
namespace ecs;

/// <summary>World position: x and z span the ground, y is the height.</summary>
[ComponentKind(ComponentType.Position)]
public sealed class PositionComponent : IComponent
{
    public float x;
    public float y;
    public float z;
    public float offsetX;
    public float offsetY;
    public float offsetZ;
    /// <summary>The entity that the position is relative to, if any.</summary>
    public Entity? parent;

    /// <summary>
    /// The order of the writes is the format. Deserialize reads by position, with nothing to mark
    /// the fields, so a field added or moved here must be added or moved there too.
    /// </summary>
    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteFloat(stream, x);
        StreamUtil.WriteFloat(stream, y);
        StreamUtil.WriteFloat(stream, z);
        StreamUtil.WriteFloat(stream, offsetX);
        StreamUtil.WriteFloat(stream, offsetY);
        StreamUtil.WriteFloat(stream, offsetZ);
        EntityUtil.SerializeEntityRef(stream, parent);
    }

    public override void Deserialize(InputStream stream)
    {
        x = StreamUtil.ReadFloat(stream);
        y = StreamUtil.ReadFloat(stream);
        z = StreamUtil.ReadFloat(stream);
        offsetX = StreamUtil.ReadFloat(stream);
        offsetY = StreamUtil.ReadFloat(stream);
        offsetZ = StreamUtil.ReadFloat(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
    }
}
