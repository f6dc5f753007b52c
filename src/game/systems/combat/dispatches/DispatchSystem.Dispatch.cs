/*
 * Pairs a goal cell with its explorers and saves itself by hand as xi, yi and the entity list, an
 * order that Deserialize must keep.
 */
namespace ecs;

public sealed partial class DispatchSystem
{
    /// <summary>A place and the residents who explore it.</summary>
    public sealed class Dispatch : ISerializable
    {
        [NotSerialized] public int xi;
        [NotSerialized] public int yi;
        [NotSerialized] public List<Entity> explorers = [];

        public void Serialize(OutputStream stream)
        {
            StreamUtil.WriteInt(stream, xi);
            StreamUtil.WriteInt(stream, yi);
            EntityUtil.SerializeEntityList(stream, explorers);
        }

        public void Deserialize(InputStream stream)
        {
            xi = StreamUtil.ReadInt(stream);
            yi = StreamUtil.ReadInt(stream);
            // A null list becomes an empty one, as other code counts and loops without a check.
            explorers = EntityUtil.DeserializeEntityList(stream) ?? [];
        }
    }
}
