/*
 * Keeps the camera's angle and scale together and saves both as full ints, the angle first, so
 * reading must follow that order.
 */
namespace ecs;

[ComponentKind(ComponentType.Camera)]
public sealed class CameraComponent : IComponent
{
    /// <summary>In degrees.</summary>
    public int angle;
    public int scale;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, angle);
        StreamUtil.WriteInt(stream, scale);
    }

    public override void Deserialize(InputStream stream)
    {
        angle = StreamUtil.ReadInt(stream);
        scale = StreamUtil.ReadInt(stream);
    }
}
