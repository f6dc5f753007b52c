namespace ecs;

/// <summary>The place in the draw order: what has a higher <see cref="depth"/> is drawn later.</summary>
[ComponentKind(ComponentType.Depth)]
public sealed class DepthComponent : IComponent
{
    /// <summary>Computed anew from the position and <see cref="extra"/>, so it isn't saved.</summary>
    [NotSerialized] public int depth;
    [Bytes(2)] public int extra;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteShort(stream, (short)extra);

    public override void Deserialize(InputStream stream) => extra = StreamUtil.ReadShort(stream);
}
