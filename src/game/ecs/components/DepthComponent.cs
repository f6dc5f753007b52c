namespace ecs;

/// <summary>The place in the draw order: entities are sorted by the sum of <see cref="depth"/> and <see cref="extra"/>.</summary>
[ComponentKind(ComponentType.Depth)]
public sealed class DepthComponent : IComponent
{
    /// <summary>Computed anew from the position, so it isn't saved.</summary>
    [NotSerialized] public int depth;
    [Bytes(2)] public int extra;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteShort(stream, (short)extra);

    public override void Deserialize(InputStream stream) => extra = StreamUtil.ReadShort(stream);
}
