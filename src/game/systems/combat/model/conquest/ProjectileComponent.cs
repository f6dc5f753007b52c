/*
 * Holds the course of a projectile and how far it has come, and saves all of it but angle and
 * parent.
 */
using lumet.tarn.type;

namespace model.conquest;

public sealed class ProjectileComponent : IComponent
{
    public Point start;
    public Point end;
    public int speed;
    public int maxFrame;
    public int maxHeight;
    public int frame;
    /// <summary>Not saved, and neither is <see cref="parent"/>.</summary>
    public int angle;
    public GameObject? parent;

    public ComponentType type => ComponentType.Projectile;

    public void Serialize(OutputStream stream)
    {
        start.Serialize(stream);
        end.Serialize(stream);
        StreamUtil.WriteInt(stream, speed);
        // Deserialize must read in this same order; swapping two of these ints would raise no
        // error, only mix up their values.
        StreamUtil.WriteInt(stream, maxFrame);
        StreamUtil.WriteInt(stream, maxHeight);
        StreamUtil.WriteInt(stream, frame);
    }

    /// <summary>
    /// On a new component angle stays 0 and parent null after loading.
    /// </summary>
    public void Deserialize(InputStream stream)
    {
        start.Deserialize(stream);
        end.Deserialize(stream);
        speed = StreamUtil.ReadInt(stream);
        maxFrame = StreamUtil.ReadInt(stream);
        maxHeight = StreamUtil.ReadInt(stream);
        frame = StreamUtil.ReadInt(stream);
    }
}
