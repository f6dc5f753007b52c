/*
 * Holds the settings and progress of one animation: its type, position, scale, angle, frames,
 * anchor and alpha, and what happens at its end. The class only stores and saves these values and
 * sets no defaults, so whoever creates one must fill in what the animation needs. Being saved, an
 * animation can go on from its stored frame after a load, provided that both methods below keep
 * the same order.
 */
namespace ecs;

/// <summary>A short animated change laid over an entity's drawing.</summary>
[ComponentKind(ComponentType.ModifyAnimation)]
public sealed class ModifyAnimationComponent : IComponent
{
    /// <summary>
    /// Saved by number, so inserting or reordering entries would turn saved animations into others;
    /// a further type belongs after Jump, which is 11.
    /// </summary>
    public enum Type
    {
        Pop,
        Swing,
        Fold,
        Blink,
        Shake,
        FadeOut,
        FadeIn,
        Rotate,
        FadeOutAndHide,
        ShowAndFadeIn,
        /// <summary>
        /// This is 10, not 0: a component whose type was never set counts as Pop, so None must be
        /// set explicitly.
        /// </summary>
        None,
        Jump,
    }

    [Bytes(1)] public Type type;
    public float x;
    public float y;
    public float z;
    /// <summary>
    /// Both scales start at 0 in a new component, not at 1.
    /// </summary>
    public float scaleX;
    public float scaleY;
    /// <summary>
    /// A short has room for a full turn of 360, which a signed byte, ending at 127, has not.
    /// </summary>
    [Bytes(2)] public int angle;
    [Bytes(2)] public int frame;
    [Bytes(2)] public int maxFrame;
    [Bytes(1)] public int anchor;
    /// <summary>Whether the entity is destroyed when the animation ends.</summary>
    public bool destroy;
    public bool loop;
    [Bytes(2)] public int alpha;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)type);
        StreamUtil.WriteFloat(stream, x);
        StreamUtil.WriteFloat(stream, y);
        StreamUtil.WriteFloat(stream, z);
        StreamUtil.WriteFloat(stream, scaleX);
        StreamUtil.WriteFloat(stream, scaleY);
        StreamUtil.WriteShort(stream, (short)angle);
        StreamUtil.WriteShort(stream, (short)frame);
        StreamUtil.WriteShort(stream, (short)maxFrame);
        StreamUtil.WriteByte(stream, (sbyte)anchor);
        StreamUtil.WriteBoolean(stream, destroy);
        StreamUtil.WriteBoolean(stream, loop);
        StreamUtil.WriteShort(stream, (short)alpha);
    }

    public override void Deserialize(InputStream stream)
    {
        // The cast accepts any number, even one that has no entry in the enum.
        type = (Type)StreamUtil.ReadByte(stream);
        x = StreamUtil.ReadFloat(stream);
        y = StreamUtil.ReadFloat(stream);
        z = StreamUtil.ReadFloat(stream);
        scaleX = StreamUtil.ReadFloat(stream);
        scaleY = StreamUtil.ReadFloat(stream);
        angle = StreamUtil.ReadShort(stream);
        frame = StreamUtil.ReadShort(stream);
        maxFrame = StreamUtil.ReadShort(stream);
        anchor = StreamUtil.ReadByte(stream);
        destroy = StreamUtil.ReadBoolean(stream);
        loop = StreamUtil.ReadBoolean(stream);
        alpha = StreamUtil.ReadShort(stream);
    }
}
