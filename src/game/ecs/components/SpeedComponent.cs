/*
 * Stores a velocity as three floats and saves them in the order x, y, z.
 */
namespace ecs;

/// <summary>Velocity in world units per frame.</summary>
[ComponentKind(ComponentType.Speed)]
public sealed class SpeedComponent : IComponent
{
    public float vx;
    public float vy;
    public float vz;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteFloat(stream, vx);
        StreamUtil.WriteFloat(stream, vy);
        StreamUtil.WriteFloat(stream, vz);
    }

    /// <summary>
    /// Must read in the order that Serialize writes, or the axes would be swapped unnoticed.
    /// </summary>
    public override void Deserialize(InputStream stream)
    {
        vx = StreamUtil.ReadFloat(stream);
        vy = StreamUtil.ReadFloat(stream);
        vz = StreamUtil.ReadFloat(stream);
    }
}
