/*
 * Keeps the two numbers that describe a dungeon object's animation; both are saved, and must be
 * read in the order in which they are written.
 */
namespace model.conquest;

public sealed class AnimationComponent : IComponent
{
    public int sebId;
    public int resSetType;

    public ComponentType type => ComponentType.Animaiton;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, sebId);
        StreamUtil.WriteInt(stream, resSetType);
    }

    public void Deserialize(InputStream stream)
    {
        sebId = StreamUtil.ReadInt(stream);
        resSetType = StreamUtil.ReadInt(stream);
    }
}
