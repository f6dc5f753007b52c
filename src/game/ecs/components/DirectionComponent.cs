/*
 * Keeps the direction that an entity faces and saves it as a single signed byte, which is ample
 * for four values.
 */
namespace ecs;

[ComponentKind(ComponentType.Direction)]
public sealed class DirectionComponent : IComponent
{
    /// <summary>One of the four of <see cref="lumet.tarn.math.Direction"/>.</summary>
    [Bytes(1)] public int dir;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteByte(stream, (sbyte)dir);

    public override void Deserialize(InputStream stream) => dir = StreamUtil.ReadByte(stream);
}
